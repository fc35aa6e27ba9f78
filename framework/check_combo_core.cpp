/*
 * Carries a one-number setting between the device settings, print tickets and capabilities, and
 * tells its changes in words. UseComboBox decides between two ways of writing it. The list form is
 * left to the general WORD conversions; the check box form goes through the feature's converter
 * between values and keywords. The public methods check their pointers before they call
 * UseComboBox, which uses the settings unchecked.
 */
#include "framework/check_combo_core.h"

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/word_conversion.h"

bool ShowsAsComboBox(int valueCount, bool checkBoxWanted) {
    // Three values give a list whatever the model wants, and none gives a check box. One or two
    // give a check box only if it is wanted.
    return valueCount > 2 || (valueCount > 0 && !checkBoxWanted);
}

bool IsCheckBoxWanted(IConfigurator* configurator, DWORD featureId) {
    return HasModelFlag(configurator, featureId, u"CHECKBOX");
}

bool CFeatureCheckComboCore::UseComboBox(IDevMode* settings) {
    // The settings of the first call decide for good, and even an empty answer isn't asked for
    // again.
    if (!m_offered) settings->GetVisibleOptions(GetFeatureId(), &m_offered.emplace());
    return ShowsAsComboBox(m_offered->GetSize(),
                           IsCheckBoxWanted(GetConfigurator(), GetFeatureId()));
}

bool CFeatureCheckComboCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetConfigurator()) return false;
    if (UseComboBox(target))
        return WORDCapConvertPTToDM(GetConfigurator(), ticket, target, GetFeatureId());
    const PSKeyword* name = GetPrintSchemaName();
    if (!name) return false;
    // A ticket that doesn't mention the feature, or a feature without a converter, ends here with
    // false and the target unchanged.
    const CPSOption option = ticket->GetOption(*name);
    if (!option) return false;
    const CDMOptionConverter* converter = CPSMap::GetConverter(GetFeatureId());
    if (!converter) return false;
    return WriteBlock(target, GetFeatureId(),
                      static_cast<WORD>(converter->GetValue(option.GetName())));
}

bool CFeatureCheckComboCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetConfigurator()) return false;
    if (UseComboBox(source))
        return WORDCapConvertDMToPT(GetConfigurator(), source, ticket, GetFeatureId());
    if (!GetPrintSchemaName()) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const CDMOptionConverter* converter = CPSMap::GetConverter(GetFeatureId());
    if (!converter) return false;
    // A value without a keyword can't be said in a ticket: it stays as the settings have it.
    const PSKeyword option = converter->GetOption(ReadBlock<WORD>(source, GetFeatureId()));
    if (option.name.empty()) return false;
    feature.AppendChild(CPSOption::Create(*ticket, option));
    // The feature joins the root last, when its option is in it, so a value without a keyword
    // doesn't leave an empty feature there.
    return ticket->AppendToRoot(feature);
}

bool CFeatureCheckComboCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities || !GetConfigurator()) return false;
    if (UseComboBox(source)) return WORDCapGetPC(GetConfigurator(), capabilities, GetFeatureId());
    const CDMOptionConverter* converter = CPSMap::GetConverter(GetFeatureId());
    if (!converter) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    // The check box form offers the keywords that the converter knows; the values counted for the
    // choice of form play no part.
    for (const DMOption& option : *converter) feature.OfferOptions({option.keyword});
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureCheckComboCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second || !GetConfigurator()) return {};
    const WORD value = ReadBlock<WORD>(second, GetFeatureId());
    if (value == ReadBlock<WORD>(first, GetFeatureId())) return {};
    // Asked before m_offered is read below, because this call fills it. CFeatureCheckCore answers
    // without filling it, and its values are then judged as zero or not.
    if (UseComboBox(second)) return DescribeValue(static_cast<SHORT>(value));
    // As on the page, a box that stands for two values is ticked for the second one.
    const int item = m_offered && m_offered->GetSize() == 2 ? m_offered->Find(value) : -1;
    // If 3 and 7 are offered, 7 is on and 3 is off. A value outside the pair, such as 5, has no
    // place in it and counts as on because it isn't 0.
    return GetOnOffText(item < 0 ? value != 0 : item == 1);
}
