// Quality, adjustment levels, colour mode and document type against one another.
#include "settings/rules/rule_terms.h"

// --- Quality ---

void CheckQuality(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const bool isLocked = rule.IsLocked(kFeatureQuality);
    Reasons reasons;
    if (!isLocked && rule.IsConstrained(kFeatureGlossyPrinting, reasons) &&
        rule.Restore(field::kGlossy))
        rule.manager.MarkReasons(reasons);

    const WORD layout = settings.Value(kFeatureLayoutOptions);
    auto quality = ReadBlock<QualityData>(&settings, kFeatureQuality);
    if (!settings.IsValueConstrained(kFeatureQuality, quality.Quality, kFeatureLayoutOptions,
                                     layout))
        return;
    if (isLocked) {
        if (rule.Restore(kFeatureLayoutOptions)) rule.Mark(kFeatureQuality);
        return;
    }
    const auto picked = settings.PickQualityAllowedByLayout(layout);
    if (!picked) return;
    quality.Quality = *picked;
    if (!rule.ForceBlock(kFeatureQuality, quality)) return;
    rule.Mark(kFeatureLayoutOptions);
    rule.RecordFor(kFeatureQuality, GetLayoutReason(layout));
}

// --- Adjustment levels ---

namespace {

constexpr int kBrightness = 0;
constexpr int kFirstColorLevel = 2;
constexpr int kLevels = 6;

constexpr ConstraintField Level(int level) {
    return {kFeatureAdjustmentLevels, level * sizeof(WORD)};
}

void MarkAdjustedLevels(const RuleTerms& rule, int first) {
    for (int level = first; level < kLevels; ++level)
        rule.MarkIf(rule.settings.IsLevelAdjusted(level), Level(level));
}

// A gray job has no colours to adjust.
void CheckColorLevels(const RuleTerms& rule, bool areLevelsLocked) {
    if (rule.settings.IsColorOn() || !rule.settings.AreColorLevelsAdjusted()) return;
    if (areLevelsLocked) {
        if (!rule.Force(kFeatureColorMode, 1)) return;
        MarkAdjustedLevels(rule, kFirstColorLevel);
        rule.RecordFor(kFeatureColorMode, kReasonChangeColorAdjustmentSettings);
        return;
    }
    bool changed = false;
    for (int level = kFirstColorLevel; level < kLevels; ++level)
        changed |= rule.Restore(Level(level));
    if (!changed) return;
    rule.Mark(kFeatureColorMode);
    rule.RecordFor(kFeatureAdjustmentLevels, kReasonSetColor);
}

}  // namespace

void CheckColorAdjustment(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const bool isLocked = rule.IsLocked(kFeatureAdjustmentLevels);
    // Saving toner is done by brightness.
    if (settings.Value(kFeatureDriverTonerSave) != 0 && settings.IsLevelAdjusted(kBrightness) &&
        rule.RestoreOneOf(Level(kBrightness), kFeatureDriverTonerSave) && !isLocked)
        rule.RecordFor(kFeatureAdjustmentLevels, kReasonSwitchOffTonerSave);

    CheckColorLevels(rule, isLocked);

    if (isLocked && settings.Value(kFeatureDocumentType) != 0 && settings.AreLevelsAdjusted() &&
        rule.Force(kFeatureDocumentType, 0))
        MarkAdjustedLevels(rule, kBrightness);
}

// --- Colour mode ---

// While a job must print in grey, its colour mode stands without its bit, and nobody else sets that
// again. Nor may an older colour come back when the job no longer must. Programs change the fields
// before a validation, and rules during one.
void CompleteColorMode(CDevModeStates& settings) {
    DEVMODEW* const devMode = settings.GetDevModePtr();
    if (!devMode || !settings.HasFeature(kFeatureColorMode) || devMode->dmFields & DM_COLOR ||
        devMode->dmColor < 1 || devMode->dmColor > 2)
        return;
    if (settings.Value(kFeatureGrayscaleAlways) == 0)
        devMode->dmFields |= DM_COLOR;
    else
        devMode->dmColor = 1;
}

namespace {

// The box would make a job gray that the printer fixes at colour.
void LiftGrayscaleAlways(const RuleTerms& rule) {
    if (rule.settings.HasCapability(kCapabilityLockMode) ||
        rule.IsLocked(kFeatureGrayscaleAlways) ||
        ReadField(rule.manager.GetDefaultCopy(), kFeatureColorMode) == 0)
        return;
    if (rule.Force(kFeatureGrayscaleAlways, 0)) rule.Mark(kFeatureColorMode);
}

}  // namespace

void CheckColorMode(const RuleTerms& rule) {
    Reasons reasons;
    if (!rule.IsConstrained(kFeatureColorMode, reasons)) return;
    if (rule.IsLocked(kFeatureColorMode)) {
        LiftGrayscaleAlways(rule);
        rule.RestoreConstrained(kFeatureColorMode, reasons);
        return;
    }

    const bool byDocumentType = reasons.Contains(kReasonSetStandardDocumentType);
    if (reasons.Contains(kReasonSwitchOffGrayscaleAlways)) {
        if (byDocumentType && rule.IsLocked(kFeatureDocumentType)) {
            if (rule.Restore(kFeatureGrayscaleAlways)) rule.Mark(kFeatureDocumentType);
        } else {
            WriteFeatureWord(rule.manager.GetScratchCopy(), kFeatureColorMode, 0);
            // While the user is ticking the box, colour mode and document type keep their values.
            // They follow at the next validation, at the latest with OK.
            const bool waits = rule.changedId == kFeatureGrayscaleAlways &&
                               !rule.settings.HasCapability(kCapabilityLockMode);
            if (!waits && rule.Restore(kFeatureColorMode)) {
                rule.RecordFor(kFeatureColorMode, kReasonSwitchOffGrayscaleAlways);
                if (byDocumentType) rule.Restore(kFeatureDocumentType);
            }
        }
    }
    if (byDocumentType && rule.Force(kFeatureColorMode, 1))
        rule.RecordFor(kFeatureColorMode, kReasonSetStandardDocumentType);
}

// --- Document type ---

namespace {

// A document type sets these itself, so one that the printer fixes must have the right value.
constexpr struct {
    ConstraintField field;
    WORD required;
} kPrerequisites[] = {
    {kFeatureFineEdgeTrapping, 1},
    {kFeatureFineEdge, 1},
    {kFeatureFineTrapping, 1},
    {kFeaturePatternOptimizer, 0},
    {kFeatureRasterCompression, 0},
    {kFeatureBriskRasterCompression, 1},
    {kFeatureHalftoneScreen, 0},
    {kFeatureQuality, 0},
    {field::kGlossy, 0},
    {kFeatureAdjustmentColorMatching, 0},
};

// Puts the document type back and at once returns it: the account shows the change, and the other
// prerequisites are still judged by the user's choice.
bool TryReset(const RuleTerms& rule) {
    const WORD chosen = rule.settings.Value(kFeatureDocumentType);
    const bool changed = rule.Force(kFeatureDocumentType, 0);
    WriteBlock(&rule.settings, kFeatureDocumentType, chosen);
    return changed;
}

}  // namespace

void CheckDocumentType(const RuleTerms& rule) {
    if (rule.changedId != kFeatureDocumentType) return;
    bool hasConflict = false;
    for (const auto& [field, required] : kPrerequisites) {
        if (rule.settings.Value(field) == required || !rule.IsLocked(field.feature)) continue;
        if (!TryReset(rule)) continue;
        rule.Mark(field);
        hasConflict = true;
    }
    if (hasConflict) rule.Restore(kFeatureDocumentType);
}
