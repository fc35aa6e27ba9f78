/*
 * Stores a typed number in the settings and carries it to and from print tickets and capabilities.
 * The conversions and the comparison go through the virtual ReadValue and StoreValue, so they work
 * in the user's units however the number is stored. The memory variant overrides these two to
 * convert between megabytes and kilobytes, and takes its maximum from the settings. A ticket holds
 * the number itself, while capabilities hold a reference to a parameter that states the limits.
 */
#include "framework/spin_field_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/device_blocks.h"
#include "printer/model_records.h"
#include "printticket/scored_values.h"

namespace {

constexpr int kUsualMaximum = 32767;

// Names of the value in an option, and of the parameter that stands for it in capabilities.
PrintSchemaName RangeName(PSKeyword feature) {
    return {std::u16string(feature.name) + u"Range", true};
}
PrintSchemaName DataName(PSKeyword feature) {
    return {std::u16string(feature.name) + u"Data", true};
}

// 64 megabytes are 65536 kilobytes.
constexpr DWORD KilobytesOf(int megabytes) {
    return static_cast<DWORD>(megabytes) << 10;
}
// Rounds down: 65535 kilobytes are 63 megabytes.
constexpr int MegabytesOf(DWORD kilobytes) {
    return static_cast<int>(kilobytes >> 10);
}

}  // namespace

CFeatureSpinEditCoreT::CFeatureSpinEditCoreT(IConfigurator* configurator, DWORD featureId)
    : CFeatureCore(configurator, featureId), m_minimum(0), m_maximum(kUsualMaximum) {
    // Without a profile the limits stay 0 and 32767. With one, a limit it doesn't state keeps that
    // default.
    const ConfigElement* element = GetProfile();
    if (!element) return;
    m_minimum = element->GetIntAttribute(u"MIN", m_minimum);
    m_maximum = element->GetIntAttribute(u"MAX", m_maximum);
}

bool CFeatureSpinEditCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetPrintSchemaName()) return false;
    const PSKeyword name = *GetPrintSchemaName();
    const auto value = GetScoredNumber<WORD>(ticket->GetOption(name), RangeName(name));
    // Only a missing number fails here; a 0 is stored like any other.
    return value && StoreValue(target, *value);
}

bool CFeatureSpinEditCoreT::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetPrintSchemaName()) return false;
    const PSKeyword name = *GetPrintSchemaName();
    // Read before the ticket is touched, so that settings without a number leave the ticket's
    // feature in place.
    const auto value = ReadValue(source);
    if (!value) return false;
    // The former feature goes first, or the ticket would hold two of the same name.
    ticket->GetFeature(name).Remove();
    const CPSFeature feature = CPSFeature::Create(*ticket, name, GetName());
    const CPSOption option = CPSOption::Create(*ticket);
    AddScoredInt(option, RangeName(name), *value);
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

bool CFeatureSpinEditCoreT::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!capabilities || !GetPrintSchemaName()) return false;
    const PSKeyword name = *GetPrintSchemaName();
    capabilities->GetFeature(name).Remove();
    const CPSFeature feature = CPSFeature::Create(*capabilities, name, GetName());
    const CPSOption option = CPSOption::Create(*capabilities);
    // The option names the parameter instead of giving a number. The definition further down must
    // use the same DataName, or the reference leads nowhere.
    AddScoredParameter(option, RangeName(name), DataName(name));
    feature.AppendChild(option);

    // What the model states holds for all its printers, whatever memory this one can have.
    const int own = GetMaximum(source);
    const int stated = GetProfile() ? GetProfile()->GetIntAttribute(u"MAX", own) : own;
    // std::clamp below requires a maximum that isn't under the minimum: a stated 0 with a minimum
    // of 8 becomes 8.
    const int maximum = std::max(stated, m_minimum);
    // The default is the present number, held to the limits: with 0 to 999, a stored 1200 gives
    // 999. Settings without a number give the minimum.
    CPSParameterDef::ReplaceInteger(
        *capabilities,
        {.name = DataName(name),
         .defaultValue = std::clamp(ReadValue(source).value_or(m_minimum), m_minimum, maximum),
         .maxValue = maximum,
         .minValue = m_minimum,
         .unit = kUnitCopies});
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureSpinEditCoreT::Compare(IDevMode* first, IDevMode* second) {
    const auto old = ReadValue(first);
    const auto value = ReadValue(second);
    // Compared in the user's units: 65536 and 66000 kilobytes are both 64 megabytes, so they count
    // as equal.
    if (!old || !value || *old == *value) return {};
    return Format(u"%d %s", *value, GetControlText(GetID() + u"InfoStatic"));
}

std::optional<int> CFeatureSpinEditCoreT::ReadValue(IDevMode* settings) const {
    WORD value = 0;
    // An unread block gives no value, which callers can tell from a stored 0.
    if (!ReadBlock(settings, GetFeatureId(), value)) return {};
    return value;
}

bool CFeatureSpinEditCoreT::StoreValue(IDevMode* settings, int value) const {
    // Callers must keep the number within a WORD, as the usual range up to 32767 does; of a larger
    // one only the low 16 bits would remain.
    return WriteBlock(settings, GetFeatureId(), static_cast<WORD>(value));
}

std::optional<int> CFeatureAvailableMemoryCore::ReadValue(IDevMode* settings) const {
    AvailableMemoryData memory;
    if (!ReadBlock(settings, GetFeatureId(), memory)) return {};
    return MegabytesOf(memory.Available);
}

bool CFeatureAvailableMemoryCore::StoreValue(IDevMode* settings, int value) const {
    return WriteBlock(settings, GetFeatureId(), AvailableMemoryData{KilobytesOf(value), 0});
}

int CFeatureAvailableMemoryCore::GetMaximum(IDevMode* settings) const {
    // The limit is in the same block as the number, not in the profile's MAX. 70000 kilobytes
    // allow 68 megabytes.
    return MegabytesOf(ReadBlock<AvailableMemoryData>(settings, GetFeatureId()).Largest);
}
