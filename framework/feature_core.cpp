/*
 * Looks up what the model says of a feature and gives data parts their defaults and the words for
 * comparisons. The feature id is the key to the model's element, the name in documents and the
 * texts of values. Unless a derived class overrides them, the conversions return false and Compare
 * gives an empty text.
 */
#include "framework/feature_core.h"

#include "core/arrays.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/keyword_map.h"
#include "printticket/ps_nodes.h"

const ConfigElement* GetModelElement(IConfigurator* configurator, DWORD featureId) {
    return configurator ? configurator->GetFeatureNode(featureId) : nullptr;
}

bool HasModelFlag(IConfigurator* configurator, DWORD featureId, std::u16string_view attribute) {
    const ConfigElement* element = GetModelElement(configurator, featureId);
    // A missing configurator, a missing element and an attribute that is off all give the same
    // answer, false.
    return element && element->GetBoolAttribute(attribute);
}

bool IsModelElementOn(IConfigurator* configurator, DWORD featureId) {
    const ConfigElement* element = GetModelElement(configurator, featureId);
    return element && element->IsOn();
}

CFeatureCore::CFeatureCore(IConfigurator* configurator, DWORD featureId)
    : CFeatureDescriptor(configurator, FeatureIdNameMap::GetName(featureId)),
      m_featureId(featureId) {}

bool CFeatureCore::ConvertPrintTicketToDevMode(CPSParser*, IDevMode*) {
    return false;
}

bool CFeatureCore::ConvertDevModeToPrintTicket(IDevMode*, CPSParser*) {
    return false;
}

bool CFeatureCore::GetPrintCapabilities(IDevMode*, CPSParser*) {
    return false;
}

std::u16string CFeatureCore::Compare(IDevMode*, IDevMode*) {
    return {};
}

bool CFeatureCore::ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                          CPSParser* ticket) {
    const PSKeyword* name = GetPrintSchemaName();
    // The tested document decides whether the feature is written, while the result goes into the
    // other ticket. The name is checked before it is dereferenced, so a feature that documents
    // don't know ends here with false.
    if (!tested || !source || !ticket || !name || !tested->GetFeature(*name)) return false;
    return ConvertDevModeToPrintTicket(source, ticket);
}

const PSKeyword* CFeatureCore::GetPrintSchemaName() const {
    return CPSMap::GetPrintSchemaName(m_featureId);
}

CPSFeature CFeatureCore::RecreatePSFeature(CPSParser* ticket) const {
    return ticket->RecreateFeature(*GetPrintSchemaName());
}

CPSFeature CFeatureCore::RecreatePSOffer(CPSParser* capabilities) const {
    return capabilities->RecreateOffer(*GetPrintSchemaName(), GetName());
}

bool CFeatureCore::IsOffered(IDevMode* settings, LONGLONG value) const {
    // The options are asked for anew on each call, because they depend on the settings passed in.
    // These must not be null.
    CCoreArrayEx<std::int64_t> offered;
    settings->GetVisibleOptions(m_featureId, &offered);
    return offered.Contains(value);
}

std::u16string CFeatureCore::DescribeValue(LONGLONG value) const {
    // The text is looked up by the feature's name together with the number, so equal numbers of
    // two features can read differently.
    return GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(m_featureId), value);
}

std::u16string CFeatureCore::GetOnOffText(bool on) const {
    return LoadText(on ? u"On" : u"Off");
}

std::u16string CFeatureCore::DescribeMissingValue() const {
    return LoadUiText(GetConfigurator(), {}, u"DoesNotExistInCurrentConfiguration");
}
