/*
 * Keeps a slider's number in the settings and translates it to and from print tickets and
 * capabilities. GetSliderRange is the one source of limits, for this class and for the page's
 * control. An ordinary number travels as a scored value in an unnamed option, while Auto travels
 * as an option with a name of its own. In the settings both are one WORD, and the range's
 * autoValue tells them apart.
 */
#include "framework/slider_core.h"

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "printer/model_records.h"
#include "printticket/ps_document.h"
#include "printticket/scored_values.h"

namespace {

constexpr struct {
    DWORD id;
    SliderRange range;
} kSliders[] = {
    {kFeatureDryTime, {2, 11, 1}},
    {kFeatureInkVolume, {2, 6, 1}},
    {kFeatureOverspray, {2, 5, 1}},
    {kFeatureDriverTonerSave, {0, 3, -1}},  // the maximum is the model's, if it gives one
};

constexpr PSKeyword kAuto = Private(u"Auto");

// The feature's name with "ID" behind it names the number within an option, in tickets and
// capabilities alike.
PrintSchemaName ValueName(PSKeyword feature) {
    return {std::u16string(feature.name) + u"ID", true};
}

CPSOption CreateValueOption(CPSParser& parser, PSKeyword feature, int value) {
    CPSOption option = CPSOption::Create(parser);
    AddScoredInt(option, ValueName(feature), value);
    return option;
}

}  // namespace

SliderRange GetSliderRange(IConfigurator* configurator, DWORD featureId) {
    // A feature that isn't in the table begins with the range 0 to 0 and without Auto.
    SliderRange range = {0, 0, -1};
    for (const auto& slider : kSliders)
        if (slider.id == featureId) range = slider.range;
    // Only features without Auto take their maximum from the model. An answer of 0 leaves the one
    // from the table.
    if (!range.HasAuto() && configurator)
        if (const ConfigElement* element = configurator->GetFeatureNode(featureId))
            if (const int maximum = element->GetIntAttribute(u"MAX")) range.maximum = maximum;
    return range;
}

CFeatureTrackBarCore::CFeatureTrackBarCore(IConfigurator* configurator, DWORD featureId)
    : CFeatureCore(configurator, featureId), m_range(GetSliderRange(configurator, featureId)) {}

bool CFeatureTrackBarCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetPrintSchemaName()) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    // The name Auto counts only for a feature that has it; otherwise the option is read for its
    // number.
    const bool isAuto = m_range.HasAuto() && option.GetName().name == kAuto.name;
    const auto value =
        isAuto ? static_cast<WORD>(m_range.autoValue) : GetScoredNumber<WORD>(option);
    // Tests whether there is a number, not whether it is zero: a 0 from the ticket is written too.
    return value && WriteBlock(target, GetFeatureId(), *value);
}

bool CFeatureTrackBarCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetPrintSchemaName()) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const int value = ReadBlock<WORD>(source, GetFeatureId());
    // A WORD is never negative, so this can't be true for a feature whose autoValue is -1.
    const bool isAuto = value == m_range.autoValue;
    // Auto is exempt because its number lies outside the range. With 2 to 11 and Auto as 1, a 1
    // passes and a 12 is refused.
    if (!isAuto && (value < m_range.minimum || value > m_range.maximum)) return false;
    feature.AppendChild(isAuto ? CPSOption::Create(*ticket, kAuto)
                               : CreateValueOption(*ticket, *GetPrintSchemaName(), value));
    return ticket->AppendToRoot(feature);
}

bool CFeatureTrackBarCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetPrintSchemaName()) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    // Both ends are offered: a range of 2 to 6 gives five options, and Auto follows as a sixth if
    // the feature has it.
    for (int value = m_range.minimum; value <= m_range.maximum; ++value)
        feature.AppendChild(CreateValueOption(*capabilities, *GetPrintSchemaName(), value));
    if (m_range.HasAuto()) {
        const CPSOption option = CPSOption::Create(*capabilities, kAuto);
        // In capabilities the Auto option also carries its number. In a ticket it has only its
        // name, by which ConvertPrintTicketToDevMode knows it.
        AddScoredInt(option, ValueName(*GetPrintSchemaName()), m_range.autoValue);
        feature.AppendChild(option);
    }
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureTrackBarCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const int value = ReadBlock<WORD>(second, GetFeatureId());
    if (value == ReadBlock<WORD>(first, GetFeatureId())) return {};
    // Auto is told by the caption of the page's check box, any other number by its digits.
    if (value == m_range.autoValue) return GetControlText(u"AutoCheckbox");
    return Format(u"%d", value);
}
