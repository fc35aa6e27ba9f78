// Which values of a setting are offered now.
#include "core/arrays.h"
#include "printer/model_records.h"
#include "settings/states/dev_mode_states.h"
#include "settings/states/device_support.h"

namespace {

// Fields of larger blocks that pages ask for by numbers of their own. They offer what the setting
// of the same kind offers.
constexpr struct {
    BYTE id;
    CapabilityType setting;
} kFieldOptions[] = {
    {kFieldCoverSize, kFeaturePaperSize},
    {kFieldTrayEntrySize, kFeaturePaperSize},
    {kFieldCoverType, kFeaturePaperType},
    {kFieldFirstPageType, kFeaturePaperType},
    {kFieldLastPageType, kFeaturePaperType},
    {kFieldOtherPaperType, kFeaturePaperType},
    {kFieldTrayEntryType, kFeaturePaperType},
    {kFieldExceptionType, kFeaturePaperType},
    {kFieldInsertType, kFeaturePaperType},
    {kFieldCoverSource, kFeaturePaperSource},
    {kFieldFirstPageSource, kFeaturePaperSource},
    {kFieldLastPageSource, kFeaturePaperSource},
    {kFeatureTransparencySeparatorSource, kFeaturePaperSource},
    {kFieldExceptionSource, kFeaturePaperSource},
    {kFieldInsertSource, kFeaturePaperSource},
    {kFeatureAdvancedTrayOptions, kFeaturePaperSource},
};

DWORD FindSetting(CDevModeStates& settings, DWORD id) {
    if (id == kFieldExceptionDuplex) return settings.GetDuplexFeatureId();
    for (const auto& field : kFieldOptions)
        if (field.id == id) return field.setting;
    return id;
}

constexpr bool IsOptionalTray(DWORD id) {
    return id == kFeatureOptionalTray ||
           (id >= kFeatureOptionalTray2 && id <= kFeatureOptionalTray6);
}

constexpr WORD kNoSource = 0xFFFF;

// One request. Where every option shows with its lock, only what has to be hidden is left out.
class OptionList {
public:
    OptionList(CDevModeStates& settings, DWORD id, ValueList* values)
        : m_settings(settings),
          m_id(id),
          m_values(values),
          m_showsAll(settings.HasCapability(kCapabilityLockMode)) {}

    bool ShowsAll() const { return m_showsAll; }
    bool IsExcludedByLanguage(const ConfigItem& item) const {
        return m_settings.IsItemExcludedByLanguage(m_id, item.GetValueText().c_str());
    }

    // Leaves out what the language excludes and what the caller does.
    template <class IsExcluded>
    void Add(IsExcluded isExcluded) const {
        AddUnless([&](const ConfigItem& item, WORD value) {
            return !m_showsAll && (IsExcludedByLanguage(item) || isExcluded(value));
        });
    }

    template <class IsHidden>
    void AddUnless(IsHidden isHidden) const {
        const ConfigElement* element = m_settings.GetConfigurator()->GetFeatureNode(m_id);
        if (!element) return;
        for (const ConfigItem* item : element->GetItems())
            if (!isHidden(*item, static_cast<WORD>(item->GetValue())))
                m_values->Add(item->GetValue());
    }

private:
    CDevModeStates& m_settings;
    DWORD m_id;
    ValueList* m_values;
    bool m_showsAll;
};

// --- Settings with rules of their own ---

void AddPaperSources(CDevModeStates& settings, const OptionList& options, WORD excluded) {
    const PaperSourceContext context = settings.GetPaperSourceContext(0, 0);
    options.AddUnless([&](const ConfigItem& item, WORD source) {
        if (source == excluded || item.GetBoolAttribute(u"HIDDEN")) return true;
        return !options.ShowsAll() &&
               (options.IsExcludedByLanguage(item) ||
                settings.IsConstrainedByOptionalTrays(kFeaturePaperSource, source, context.trays) ||
                settings.IsValueConstrained(kFeaturePaperSource, source, kFeatureOptionalMPManual,
                                            context.manualFeeder));
    });
}

void AddJobKinds(CDevModeStates& settings, const OptionList& options, DWORD id) {
    const StorageValues storage = settings.GetStorageValues();
    const DeviceSupport device(settings.GetConfigurator(), settings.GetItemValues(id));
    int index = 0;
    options.AddUnless([&](const ConfigItem& item, WORD kind) {
        const LONGLONG response = device.GetResponse(index++);
        return !options.ShowsAll() &&
               (options.IsExcludedByLanguage(item) ||
                settings.IsValueConstrainedByStorage(id, kind, storage) ||
                (device.HasAnswered() && settings.IsStoreValueRefused(kind, response)));
    });
}

void AddOutputBins(CDevModeStates& settings, const OptionList& options) {
    options.Add([&](WORD bin) {
        for (const CapabilityType option :
             {kFeatureOptionalOutputBin, kFeatureOptionalInnerOutputBin, kFeatureMailBox,
              kFeatureFinisher})
            if (settings.IsValueConstrainedByFeature(kFeatureOutputBin, bin, option)) return true;
        return false;
    });
}

// The language always counts here, and a missing puncher hides nothing where all options show.
void AddPunchKinds(CDevModeStates& settings, const OptionList& options) {
    options.AddUnless([&](const ConfigItem& item, WORD kind) {
        return options.IsExcludedByLanguage(item) ||
               (!options.ShowsAll() && settings.IsValueConstrainedByFeature(
                                           kFeatureHolePunching, kind, kFeatureOptionalHolePunch));
    });
}

}  // namespace

ValueList CDevModeStates::GetItemValues(DWORD id) const {
    ValueList values;
    if (const ConfigElement* element = m_configurator->GetFeatureNode(id))
        for (const ConfigItem* item : element->GetItems()) values.Add(item->GetValue());
    return values;
}

DWORD CDevModeStates::GetVisibleOptions(DWORD id, ValueList* values) {
    values->RemoveAll();
    const DWORD setting = FindSetting(*this, id);
    const OptionList options(*this, setting, values);
    switch (setting) {
        case kFeaturePaperSource:
            // What a tray holds can't be said of "automatic".
            AddPaperSources(*this, options,
                            id == kFeatureAdvancedTrayOptions ? GetAutoSource() : kNoSource);
            break;
        case kFeaturePrintHold:
        case kFeaturePrintMode:
            AddJobKinds(*this, options, setting);
            break;
        case kFeatureOutputBin:
            AddOutputBins(*this, options);
            break;
        case kFeatureStapler:
            options.Add([this](WORD kind) {
                return IsValueConstrainedByFeature(kFeatureStapler, kind, kFeatureFinisher);
            });
            break;
        case kFeatureHolePunching:
            AddPunchKinds(*this, options);
            break;
        case kFeatureCoverOption:
            options.AddUnless([&](const ConfigItem& item, WORD option) {
                return option == 0 || (!options.ShowsAll() && options.IsExcludedByLanguage(item));
            });
            break;
        default:
            if (!IsOptionalTray(setting) || !IsConstrainedByFeature(setting, kFeatureOptionalTray))
                options.AddUnless([&](const ConfigItem& item, WORD) {
                    return options.IsExcludedByLanguage(item);
                });
            break;
    }
    return static_cast<DWORD>(values->GetSize());
}
