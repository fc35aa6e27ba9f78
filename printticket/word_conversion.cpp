#include "printticket/word_conversion.h"

#include <set>

#include "core/arrays.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/feature_description.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/option_name.h"
#include "printticket/scored_values.h"
#include "settings/store/printer_features.h"

namespace {

const PSKeyword* FindFeatureName(const PSKeyword* given, DWORD id, std::u16string_view function) {
    const PSKeyword* name = given ? given : CPSMap::GetPrintSchemaName(id);
    if (!name)
        LogText(u"%s() Error: Wrong feature name in print schema for %s", function,
                FeatureIdNameMap::GetName(id));
    return name;
}

PSKeyword FindValueProperty(const PSKeyword* given, DWORD id) {
    if (given) return *given;
    const CDMOptionConverter* converter = CPSMap::GetConverter(id);
    return Private(converter ? converter->GetValueName() : u"Value");
}

// Whether the item forbids itself while another setting is as it is.
bool IsItemConstrained(IConfigurator* configurator, IDevMode* settings, DWORD id, WORD value,
                       const ConfigItem& item) {
    std::set<std::u16string_view> others;
    for (const ConfigConstraint* constraint : item.GetConstraints())
        others.insert(constraint->GetName());
    for (std::u16string_view name : others) {
        const DWORD other = FindFeatureIdByName(name);
        WORD current = 0;
        if (IsPrinterFeature(other) &&
            settings->GetFeatureData(other, &current, sizeof(current)) == sizeof(current) &&
            configurator->IsValueConstrained(id, value, other, current, nullptr))
            return true;
    }
    return false;
}

// Several items can share a name. The first one counts, unless a later one has no conflict with the
// settings.
std::optional<WORD> FindValueByName(IConfigurator* configurator, IDevMode* settings, DWORD id,
                                    const PrintSchemaName& option) {
    const ConfigElement* element = configurator->GetFeatureNode(id);
    if (!element) return {};
    const bool digitPrefix = !IsPrivateNamespaceOff(configurator);
    std::optional<WORD> found;
    bool isGiven = false;
    for (const ConfigItem* item : element->GetItems()) {
        const ItemKeyword keyword = GetPrintSchemaName(item, digitPrefix);
        if (keyword != option) continue;
        const WORD value = static_cast<WORD>(item->GetValue());
        if (found && !settings) break;
        const bool isBetter = found && !IsItemConstrained(configurator, settings, id, value, *item);
        if (found && !isBetter) continue;
        found = value;
        isGiven = keyword.isGiven;
        if (isBetter) break;
    }
    if (found && isGiven) return found;
    // A name that only happens to be the item's own yields to the fixed keywords.
    const CDMOptionConverter* converter = CPSMap::GetConverter(id);
    const int index = converter ? converter->IndexOf(option) : -1;
    if (index >= 0) return static_cast<WORD>((*converter)[index].value);
    return found;
}

bool IsKnownValue(IConfigurator* configurator, DWORD id, WORD value) {
    const CDMOptionConverter* converter = CPSMap::GetConverter(id);
    return configurator->FindItem(id, u"VALUE=%d", value) ||
           (converter && !converter->GetOption(value).name.empty());
}

// A value that the option carries wins over its name, unless this printer has no such value.
// Only the driver's own properties count: those of other origin describe the option.
std::optional<WORD> ReadValue(IConfigurator* configurator, CPSParser* ticket, IDevMode* settings,
                              DWORD id, const PSKeyword* feature) {
    if (!configurator || !ticket) return {};
    const PSKeyword* name = FindFeatureName(feature, id, u"WORDCapConvertPTToDMEx");
    if (!name) return {};
    const CPSOption option = ticket->GetOption(*name);
    if (!option) return {};
    if (const CPSScoredProperty property = option.GetOwnProperty()) {
        const CPSValue carried = property.GetValue();
        if (!carried) return {};
        const std::optional<WORD> value = carried.GetNumber<WORD>();
        if (value && IsKnownValue(configurator, id, *value)) return value;
    }
    return FindValueByName(configurator, settings, id, option.GetName());
}

}  // namespace

bool WORDCapConvertPTToDM(IConfigurator* configurator, CPSParser* ticket, IDevMode* target,
                          DWORD id, const PSKeyword* feature) {
    if (!target) return false;
    const std::optional<WORD> value = ReadValue(configurator, ticket, target, id, feature);
    if (value) target->SetFeatureData(id, &*value, sizeof(*value));
    return value.has_value();
}

bool WORDCapConvertPTToWORD(IConfigurator* configurator, CPSParser* ticket, WORD* value, DWORD id,
                            const PSKeyword* feature) {
    const std::optional<WORD> read = ReadValue(configurator, ticket, nullptr, id, feature);
    if (read) *value = *read;
    return read.has_value();
}

bool WORDCapConvertDMToPT(IConfigurator* configurator, IDevMode* source, CPSParser* ticket,
                          DWORD id, const PSKeyword* feature, const PSKeyword* valueProperty) {
    if (!source) return false;
    WORD value = 0;
    source->GetFeatureData(id, &value, sizeof(value));
    return WORDCapConvertWORDToPT(configurator, value, ticket, id, feature, valueProperty);
}

bool WORDCapConvertWORDToPT(IConfigurator* configurator, WORD value, CPSParser* ticket, DWORD id,
                            const PSKeyword* feature, const PSKeyword* valueProperty) {
    if (!configurator || !ticket) return false;
    const PSKeyword* name = FindFeatureName(feature, id, u"WORDCapConvertDMToPTEx");
    if (!name) return false;
    const CPSFeature element = ticket->RecreateFeature(*name);
    const auto optionName =
        FindOptionName(id, value, configurator->FindItem(id, u"VALUE=%d", value),
                       !IsPrivateNamespaceOff(configurator));
    if (!optionName) return false;

    const CPSOption option = CPSOption::Create(*ticket, *optionName);
    const PSKeyword property = FindValueProperty(valueProperty, id);
    if (!property.name.empty()) AddScoredInt(option, property, value);
    element.AppendChild(option);
    return ticket->AppendToRoot(element);
}

bool WORDCapGetPC(IConfigurator* configurator, CPSParser* capabilities, DWORD id,
                  IDevMode* settings, const PSKeyword* feature, const PSKeyword* valueProperty) {
    if (!configurator || !capabilities) return false;
    const PSKeyword* name = FindFeatureName(feature, id, u"WORDCapGetPCEx");
    if (!name) return false;
    const CFeatureDescriptor description(configurator, FeatureIdNameMap::GetName(id));
    const CPSFeature element =
        capabilities->RecreateOffer(*name, description.LoadText(description.GetName()));
    return AppendValueOptions(configurator, element, id, settings, valueProperty) &&
           capabilities->AppendToRoot(element);
}

bool AppendValueOptions(IConfigurator* configurator, const CPSFeature& feature, DWORD id,
                        IDevMode* settings, const PSKeyword* valueProperty, int offset) {
    const ConfigElement* element = configurator->GetFeatureNode(id);
    if (!element) return false;
    CCoreArrayEx<std::int64_t> offered;
    if (settings) settings->GetVisibleOptions(id, &offered);
    const CDMOptionConverter* converter = CPSMap::GetConverter(id);
    const bool hasDisplayNames = converter && converter->HasDisplayNames();
    const bool digitPrefix = !IsPrivateNamespaceOff(configurator);
    const PSKeyword property = FindValueProperty(valueProperty, id);

    for (const ConfigItem* item : element->GetItems()) {
        const int value = item->GetValue();
        if (settings && !offered.Contains(value)) continue;
        const auto name = FindOptionName(id, static_cast<WORD>(value), item, digitPrefix);
        const CPSOption option = CPSOption::CreateConstrained(
            feature.GetParser(), *name, hasDisplayNames ? item->GetDisplayName() : u"");
        if (!property.name.empty()) AddScoredInt(option, property, value + offset);
        feature.AppendChild(option);
    }
    return true;
}
