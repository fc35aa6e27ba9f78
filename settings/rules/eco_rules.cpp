// Eco printing: its preview, the values that the device prescribes, and a type that must save
// something. The settings that it imposes are the ordinary ones; their values in its block are
// another view of them.
#include <optional>

#include "core/arrays.h"
#include "printer/model_records.h"
#include "settings/rules/rule_terms.h"

namespace {

// All but the password, which only the eco dialog changes.
constexpr ConstraintField kEcoValues{kFeatureEcoPrinting, 0, offsetof(EcoPrintingData, Password)};

// The user isn't told: the type follows from the values. What the settings behind the block fall
// back to stays, so that a rule can take an imposed value away again.
void ImposeEcoValues(const RuleTerms& rule, const EcoPrintingData& eco) {
    rule.manager.Impose(kEcoValues, &eco, false);
}

void ImposeEcoType(const RuleTerms& rule, WORD type) {
    rule.manager.Impose(kFeatureEcoPrinting, &type, false);
}

// Other settings leave the feature no choice, as an envelope does with duplex.
bool IsRuledOut(const RuleTerms& rule, DWORD id) {
    Reasons reasons;
    return rule.IsConstrainedBySettings(id, reasons) && !reasons.IsEmpty();
}

}  // namespace

// --- Preview and the printer's default ---

namespace {

// The preview goes off. What it may become again depends on the settings to fall back to.
void CheckPreview(const RuleTerms& rule) {
    Reasons reasons;
    if (!rule.IsConstrainedBySettings(kFeatureEcoPrintingPreview, reasons)) return;

    bool canReturn = false;
    if (rule.ScratchValue(kFeatureEcoPrintingPreview) != 0) {
        FeatureReasonList list;
        const DWORD state = rule.manager.GetScratchCopy()->GetFeatureState(
            kFeatureEcoPrintingPreview, &list, kAllChecks);
        reasons.Clear();
        for (const FeatureReason reason : list) reasons.Add(reason);
        canReturn = state != kStateEnabled && reasons.Single() < kReasonIncompatibleLanguage &&
                    reasons.Single() != kReasonPreinstalledFeature;
    }
    if (rule.Force(kFeatureEcoPrintingPreview, 0)) rule.manager.MarkReasons(reasons);
    if (canReturn) {
        const bool hasFullPreview = rule.settings.HasModelFlag(kFeatureEcoPrintingPreview, u"FPPT");
        WriteFeatureWord(rule.manager.GetScratchCopy(), kFeatureEcoPrintingPreview,
                         hasFullPreview ? 2 : 1);
    }
}

// The device prescribes nothing: what came from it goes back, the user's own values stay.
void TakeOwnValues(const RuleTerms& rule, const EcoPrintingData& own, EcoPrintingData& device) {
    const auto scratch = rule.ScratchBlock<EcoPrintingData>(kFeatureEcoPrinting);
    const auto take = [&](CapabilityType id, WORD& value, WORD mine, WORD fallback) {
        value = value == mine && !rule.IsLocked(id) ? fallback : mine;
    };
    device.Duplex.Mode = IsTwoSided(own.Duplex.Mode) && !rule.IsLocked(kFeatureDuplex)
                             ? scratch.Duplex.Mode
                             : own.Duplex.Mode;
    take(kFeatureLayoutOptions, device.Layout.PagesPerSideIndex, own.Layout.PagesPerSideIndex,
         scratch.Layout.PagesPerSideIndex);
    take(kFeatureLayoutOptions, device.Layout.Type, own.Layout.Type, scratch.Layout.Type);
    take(kFeatureColorMode, device.ColorMode, own.ColorMode, scratch.ColorMode);
    take(kFeatureQuality, device.Quality, own.Quality, scratch.Quality);
    take(kFeatureSkipBlankPages, device.SkipBlankPages, own.SkipBlankPages, scratch.SkipBlankPages);
    take(kFeatureTonerSave, device.TonerSave, own.TonerSave, scratch.TonerSave);
}

// Where eco printing has no page of its own, duplex and layout that save already are kept.
void KeepSavingValues(const EcoPrintingData& own, EcoPrintingData& device) {
    if (IsTwoSided(own.Duplex.Mode)) device.Duplex = own.Duplex;
    if (own.Layout.PagesPerSideIndex != 0 || own.Layout.Type == kLayoutBooklet)
        device.Layout = own.Layout;
}

// The device's values become the job's, as far as its other settings allow. Of a layout it tells
// only the kind and the pages per side; how these are arranged is the user's choice.
void ImposeDeviceValues(const RuleTerms& rule, const EcoPrintingData& own, EcoPrintingData device) {
    if (IsRuledOut(rule, kFeatureDuplex)) device.Duplex = own.Duplex;
    const LayoutOptionsData prescribed = device.Layout;
    device.Layout = own.Layout;
    if (!IsRuledOut(rule, kFeatureLayoutOptions)) {
        device.Layout.Type = prescribed.Type;
        device.Layout.PagesPerSideIndex = prescribed.PagesPerSideIndex;
    }
    if (IsRuledOut(rule, kFeatureColorMode)) device.ColorMode = own.ColorMode;
    if (IsRuledOut(rule, kFeatureQuality)) device.Quality = own.Quality;
    if (IsRuledOut(rule, kFeatureTonerSave)) device.TonerSave = own.TonerSave;
    if (IsRuledOut(rule, kFeatureSkipBlankPages)) device.SkipBlankPages = own.SkipBlankPages;
    device.EcoType = kEcoPrinterDefault;
    ImposeEcoValues(rule, device);
}

void TakePrinterDefault(const RuleTerms& rule, const EcoPrintingData& own, EcoPrintingData device) {
    const bool mayDiffer = own.DeviceStatus == 1 && rule.changedId == 0;
    if (own.DeviceStatus == device.DeviceStatus && !mayDiffer) return;

    if (device.EcoType == kEcoDeviceNone)
        TakeOwnValues(rule, own, device);
    else if (rule.settings.HasEcoOptionsOnly())
        KeepSavingValues(own, device);
    ImposeDeviceValues(rule, own, device);
}

// Where the user has no choice, the device decides, and only while its eco printing is on.
void FollowDevice(const RuleTerms& rule, EcoPrintingData own,
                  std::optional<EcoPrintingData> device) {
    if (device && IsDeviceEcoOn(device->EcoType)) return ImposeDeviceValues(rule, own, *device);

    // An administrator who fixes settings keeps the type that he chose.
    if (own.EcoType != kEcoPrinterDefault) {
        if (!rule.settings.HasCapability(kCapabilityLockMode))
            ImposeEcoType(rule, kEcoPrinterDefault);
    } else if (device && IsDeviceEcoOn(own.DeviceStatus)) {
        device->EcoType = kEcoDeviceNone;  // what it imposed before goes back
        TakePrinterDefault(rule, own, *device);
    } else if (device) {
        own.DeviceStatus = device->DeviceStatus;
        ImposeEcoValues(rule, own);
    }
}

}  // namespace

void CheckEcoPreview(const RuleTerms& rule) {
    CheckPreview(rule);
    const auto own = ReadBlock<EcoPrintingData>(&rule.settings, kFeatureEcoPrinting);
    const bool isUnavailable = rule.settings.IsEcoPrintingUnavailable();
    if (!isUnavailable && own.EcoType != kEcoPrinterDefault) return;

    EcoPrintingData device = isUnavailable ? EcoPrintingData{} : own;
    const bool answers = rule.settings.GetConfigurator()->GetDeviceEcoSettings(&device);
    if (isUnavailable)
        FollowDevice(rule, own, answers ? std::optional(device) : std::nullopt);
    else if (answers)
        TakePrinterDefault(rule, own, device);
}

// --- What the device prescribes ---

namespace {

bool IsControlled(const RuleTerms& rule, DWORD id) {
    return rule.settings.IsEcoControlledFeature(id) && !rule.IsLocked(id) && !IsRuledOut(rule, id);
}

bool ImposeLayout(const RuleTerms& rule, const EcoPrintingData* device) {
    if (!IsControlled(rule, kFeatureLayoutOptions)) return false;
    auto layout = ReadBlock<LayoutOptionsData>(&rule.settings, kFeatureLayoutOptions);
    const bool usesAny = rule.settings.DoesEcoUseLayout(kLayoutNup) ||
                         rule.settings.DoesEcoUseLayout(kLayoutBooklet);
    if (!usesAny || rule.settings.DoesEcoUseLayout(layout.Type)) return false;

    if (rule.target) {
        layout = ReadBlock<LayoutOptionsData>(rule.target, kFeatureLayoutOptions);
    } else if (device) {
        layout.Type = kLayoutNup;
        layout.PagesPerSideIndex = device->Layout.PagesPerSideIndex;
    } else {
        return false;
    }
    return rule.ForceBlock(WholeBlock<LayoutOptionsData>(kFeatureLayoutOptions), layout);
}

bool ImposeValues(const RuleTerms& rule, const EcoPrintingData& device) {
    CDevModeStates& settings = rule.settings;
    bool changed = false;
    if (IsControlled(rule, kFeatureDuplex) && settings.GetDuplexFeatureId() == kFeatureDuplex &&
        !settings.IsDuplexOn(false))
        changed |= rule.ForceBlock(WholeBlock<DuplexData>(kFeatureDuplex), device.Duplex);

    // A value that saves already may differ from the device's.
    constexpr int kNoOther = -1;
    const struct {
        CapabilityType id;
        WORD prescribed;
        int alsoSaves;
    } values[] = {
        {kFeatureQuality, device.Quality, kNoOther},
        {kFeatureTonerSave, device.TonerSave, kTonerSaveOn},
        {kFeatureColorMode, device.ColorMode, 0},
    };
    for (const auto& value : values) {
        if (!IsControlled(rule, value.id)) continue;
        const WORD current = settings.Value(value.id);
        if (current != value.prescribed && current != value.alsoSaves)
            changed |= rule.Force(value.id, value.prescribed);
    }
    if (IsControlled(rule, kFeatureSkipBlankPages) && device.SkipBlankPages != 0 &&
        settings.Value(kFeatureSkipBlankPages) == 0)
        changed |= rule.Force(kFeatureSkipBlankPages, device.SkipBlankPages);
    return changed;
}

}  // namespace

void CheckEcoPrinting(const RuleTerms& rule) {
    if (!rule.settings.IsEcoPrintingOn() || !rule.settings.HasEcoOptionsOnly()) return;
    EcoPrintingData device{};
    const bool answers = rule.settings.GetConfigurator()->GetDeviceEcoSettings(&device);
    bool changed = ImposeLayout(rule, answers ? &device : nullptr);
    if (answers) changed |= ImposeValues(rule, device);
    if (!changed) return;
    rule.Mark(kFeatureEcoPrinting);
    rule.Record(kReasonEcoTurnOff);
}

// --- The type follows from the values ---

namespace {

using Eco = EcoPrintingData;

// For each setting that eco printing can impose: does its value save, and is it another's?
constexpr struct {
    CapabilityType feature;
    bool (*saves)(const Eco&, int cheapestQuality);
    bool (*isSame)(const Eco&, const Eco&);
} kEcoSettings[] = {
    {kFeatureDuplex, [](const Eco& eco, int) { return IsTwoSided(eco.Duplex.Mode); },
     [](const Eco& a, const Eco& b) {
         return a.Duplex.Mode == b.Duplex.Mode && a.Duplex.Reverse == b.Duplex.Reverse;
     }},
    {kFeatureLayoutOptions,
     [](const Eco& eco, int) {
         return eco.Layout.PagesPerSideIndex != 0 || eco.Layout.Type == kLayoutBooklet;
     },
     [](const Eco& a, const Eco& b) {
         return a.Layout.Type == b.Layout.Type &&
                (a.Layout.Type != kLayoutNup ||
                 a.Layout.PagesPerSideIndex == b.Layout.PagesPerSideIndex);
     }},
    {kFeatureColorMode, [](const Eco& eco, int) { return eco.ColorMode == 0; },
     [](const Eco& a, const Eco& b) { return a.ColorMode == b.ColorMode; }},
    {kFeatureQuality, [](const Eco& eco, int cheapest) { return eco.Quality == cheapest; },
     [](const Eco& a, const Eco& b) { return a.Quality == b.Quality; }},
    {kFeatureTonerSave, [](const Eco& eco, int) { return eco.TonerSave == kTonerSaveOn; },
     [](const Eco& a, const Eco& b) { return a.TonerSave == b.TonerSave; }},
    {kFeatureSkipBlankPages, [](const Eco& eco, int) { return eco.SkipBlankPages == 1; },
     [](const Eco& a, const Eco& b) { return a.SkipBlankPages == b.SkipBlankPages; }},
};

// The model lists qualities from the best to the cheapest.
int GetCheapestQuality(IConfigurator* configurator) {
    const ConfigElement* element = configurator->GetFeatureNode(kFeatureQuality);
    if (!element || element->GetItems().IsEmpty()) return 0xFFFF;
    const ConfigItemList& items = element->GetItems();
    return items[items.GetSize() - 1]->GetValue();
}

}  // namespace

void CheckEcoType(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    IConfigurator* configurator = settings.GetConfigurator();
    const auto eco = ReadBlock<EcoPrintingData>(&settings, kFeatureEcoPrinting);
    EcoPrintingData device{};
    const bool answers = configurator->GetDeviceEcoSettings(&device);

    const int cheapest = GetCheapestQuality(configurator);
    bool saves = false;
    bool isSame = true;
    for (const auto& setting : kEcoSettings) {
        if (!settings.IsEcoControlledFeature(setting.feature)) continue;
        saves |= setting.saves(eco, cheapest);
        isSame = isSame && setting.isSame(eco, device);
    }

    if (eco.EcoType == kEcoPrinting) {
        // A silent device has nothing to propose, so the user has yet to choose what saves.
        if (saves || !answers) return;
    } else if (eco.EcoType != kEcoPrinterDefault || settings.IsEcoPrintingUnavailable() ||
               device.EcoType == kEcoDeviceNone || isSame) {
        return;
    }
    ImposeEcoType(rule, saves ? kEcoPrinting : kEcoNone);
}
