// Orientation and paper type against the paper.
#include "settings/rules/rule_terms.h"

void CheckOrientation(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const auto orientation = ReadBlock<OrientationData>(&settings, kFeatureOrientation);
    // Tests the paper size setting itself, not the output paper, so a fitted job is judged by the
    // size of its pages.
    if (settings.IsValueConstrainedByPaperSize(kFeatureOrientation, orientation.Rotation,
                                               settings.Value(kFeaturePaperSize))) {
        if (rule.IsLocked(kFeatureOrientation))
            rule.MarkIf(rule.RestorePaper(kFeaturePaperSize), field::kRotation);
        else
            rule.MarkIf(rule.Restore(field::kRotation), kFeaturePaperSize);
    }

    // Some printers turn only landscape pages upside down.
    const bool isUpsideDown = orientation.Orientation == kPortrait && orientation.Rotation == 180;
    if (isUpsideDown && settings.HasModelFlag(kFeatureOrientation, u"LSROTATE") &&
        !rule.IsLocked(kFeatureOrientation) && rule.Restore(field::kRotation))
        rule.Mark(kFeatureOrientation);
}

void CheckPaperType(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    // The output paper is the one that counts for the type: for a fitted job the target, not the
    // size of its pages.
    const OutputPaper paper = settings.GetOutputPaper();
    if (!settings.IsValueConstrainedByPaperSize(kFeaturePaperType,
                                                settings.Value(kFeaturePaperType), paper.size))
        return;
    if (rule.IsLocked(kFeaturePaperType)) {
        if (rule.manager.ResetPaperSize(paper.fitted)) rule.Mark(kFeaturePaperType);
        return;
    }
    const auto type = settings.PickPaperType(paper.size, rule.ScratchValue(kFeaturePaperType));
    // If no type suits the paper, nothing is changed or marked. A picked type also becomes the
    // fallback for later resets.
    if (type && rule.ForceBlock(kFeaturePaperType, *type)) rule.Mark(GetPaperField(paper.fitted));
}
