// What constrains layout, paper handling and finishing.
#include "settings/states/state_checks.h"

namespace {

using S = CDevModeStates;

// The checks of the spooler don't concern a user who may see every option.
bool IsInSystemContext(StateQuestion& q) {
    return q.model.IsSystemContext() && !q.settings.HasCapability(kCapabilityLockMode);
}
bool CheckSpoolerInSystemContext(StateQuestion& q) {
    return IsInSystemContext(q) && CheckSpooler(q);
}

bool IsScaledInSystemContext(StateQuestion& q) {
    return q.model.IsSystemContext() && q.settings.IsPercentScaling();
}

bool IsFitted(S& settings) {
    return settings.IsFitToOtherPaper(nullptr);
}

// --- Duplex ---

bool HasManualDuplex(StateQuestion& q) {
    return q.settings.IsDuplexUnitMissing() && q.settings.IsDuplexOn(false);
}
bool HasUnitDuplex(StateQuestion& q) {
    return !q.settings.IsDuplexUnitMissing() && q.settings.IsDuplexOn(false);
}
bool HasReverseDuplex(StateQuestion& q) {
    return q.settings.IsDuplexOn(true);
}
bool IsBookletWithoutDuplexUnit(StateQuestion& q) {
    return q.settings.IsDuplexUnitMissing() && q.settings.IsBookletLayout();
}

bool IsConstrainedByManualDuplex(StateQuestion& q) {
    return q.settings.GetDuplexFeatureId() == kFeatureDuplexManual &&
           q.settings.IsConstrainedByFeature(q.id, kFeatureDuplexManual);
}

// --- Layout ---

bool IsConstrainedByBooklet(StateQuestion& q) {
    return q.settings.IsBookletLayout() &&
           q.settings.IsFeatureConstrained(q.id, kFeatureLayoutOptions, kLayoutBooklet);
}

// These layouts scale the pages themselves, on papers of ordinary size.
bool IsPosterOnSmallPaper(StateQuestion& q) {
    return !q.settings.IsLargePaper() && q.settings.IsPosterLayout();
}
template <auto layout>
bool ScalesItself(StateQuestion& q) {
    return !q.settings.IsLargePaper() && !q.settings.HasFitPage() && (q.settings.*layout)();
}

bool CannotFitLayout(StateQuestion& q) {
    return !q.settings.HasFitPage() && IsFitted(q.settings);
}
bool IsFittedByDriver(StateQuestion& q) {
    return q.settings.HasPsFitPage() && IsFitted(q.settings) && q.settings.IsNormalLayout();
}

// What a scaled job needs of the spooler depends on the printer's language.
bool CheckSpoolerForScaling(StateQuestion& q) {
    if (q.settings.HasCapability(kCapabilityLockMode)) return false;
    const DWORD language = q.model.GetPrinterLanguage();
    if (language == kLanguageWithDefaultDuplex) return CheckSpooler(q);
    if (language != kLanguageWithFontTable || !q.model.IsFilePort()) return false;
    q.reasons.Add(kReasonChangeFilePort);
    return true;
}

bool CheckBackMargins(StateQuestion& q) {
    bool binding = false;
    if (!q.settings.HasDifferentBackMargins(&binding)) return false;
    q.reasons.Add(binding ? kReasonSetSameFrontBackBindMargins
                          : kReasonSetSameFrontBackShiftMargins);
    return true;
}

// --- Covers ---

template <WORD minimumOption>
bool HasCover(StateQuestion& q) {
    return q.settings.IsCoverPageOn(minimumOption);
}
bool HasSeparator(StateQuestion& q) {
    return q.settings.IsOhpSeparatorOn();
}

// --- Finishing ---

bool CheckFinisherForBooklet(StateQuestion& q) {
    return q.settings.IsAnyBookletLayout() && CheckFinisher(q);
}

bool IsConstrainedByBookletFinishing(StateQuestion& q) {
    return q.settings.IsConstrainedByBookletFinishing(q.id);
}
bool IsConstrainedByFoldMethod(StateQuestion& q) {
    return q.settings.IsConstrainedByFoldMethod(q.id);
}

bool CheckMultiBinMode(StateQuestion& q) {
    if (!q.settings.IsMultiBinModeConstrained()) return false;
    if (q.model.HasConstraint(kFeatureMultiBinMode, kFeatureMailBox))
        q.reasons.Add(kReasonChangeMailBox);
    if (q.model.HasConstraint(kFeatureMultiBinMode, kFeatureFinisher))
        q.reasons.Add(q.settings.Value(kFeatureFinisher) ? kReasonSwitchOffFinisher
                                                         : kReasonSetMPFinisher);
    return true;
}

constexpr auto HasSorting = IsSet<kFeatureSortOptions>;
constexpr auto HasPrintOrder = IsSet<kFeaturePrintOrder>;

// Checks of a feature stand together and run in this order.
constexpr StateCheck kChecks[] = {
    // --- Copies, covers, separators ---
    {kFeatureCollate, IsOverlayCreated, kReasonCancelCreateOL},
    {kFeatureCollate, Is<&S::AreColorAndGrayCopiesSet>, kReasonSwitchOffMixedCopies},
    {kFeatureCollate, Is<&S::IsBookletLayout>, kReasonSwitchOffBooklet},
    {kFeatureCollate, IsSet<kFeatureStapler>, kReasonSwitchOffStapler},
    {kFeatureCollate, IsSet<kFeatureHolePunching>, kReasonSwitchOffHolePunching},
    {kFeatureCollate, HasSorting, kReasonSwitchOffSortOptions},
    {kFeatureCollate, HasCover<1>, kReasonSwitchOffCoverPage},
    {kFeatureCollate, IsSet<kFeatureCopySetNumbering>, kReasonSwitchOffCopySetNumbering},
    {kFeatureCollate, By<kFeaturePrintMode>, kReasonChangePrintMode},
    {kFeatureCollate, By<kFeaturePrintHold>, kReasonChangePrintHold, Step::kElse},
    {kFeatureCollate, CheckSpoolerInSystemContext, kToldByCheck},

    {kFeatureCoverPage, IsConstrainedByBooklet, kReasonSwitchOffBooklet},
    {kFeatureCoverPage, IsConstrainedByFoldMethod, kReasonChangeFoldMethod},
    {kFeatureCoverPage, HasSeparator, kReasonSwitchOffOhpSeparator},

    {kFeatureFirstPage, HasCover<2>, kReasonSetCoverLessPrinted},
    {kFeatureFirstPage, HasSeparator, kReasonSwitchOffOhpSeparator},
    {kFeatureFirstPage, IsBookletWithoutDuplexUnit, kReasonSwitchOffBooklet},
    {kFeatureFirstPage, HasManualDuplex, kReasonSwitchOffManualDuplex},

    {kFeatureLastPage, HasCover<2>, kReasonSetCoverLessPrinted},
    {kFeatureLastPage, HasSeparator, kReasonSwitchOffOhpSeparator},
    {kFeatureLastPage, Is<&S::IsBookletLayout>, kReasonSwitchOffBooklet},
    {kFeatureLastPage, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster, Step::kElse},
    {kFeatureLastPage, HasManualDuplex, kReasonSwitchOffManualDuplex},

    {kFeatureTransparencySeparator, By<kFeaturePaperType>, kReasonSetOhpPaper},
    {kFeatureTransparencySeparator, HasSorting, kReasonSwitchOffSortOptions},

    {kFeaturePageColorMono, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},
    {kFeaturePageColorMono, Is<&S::IsBookletLayout>, kReasonSwitchOffBooklet, Step::kElse},
    {kFeaturePageColorMono, Is<&S::IsNupLayout>, kReasonSwitchOffNup, Step::kElse},
    {kFeaturePageColorMono, HasManualDuplex, kReasonSwitchOffManualDuplex},
    {kFeaturePageColorMono, IsNot<&S::IsColorOn>, kReasonSetColor},
    {kFeaturePageColorMono, Is<&S::AreColorAndGrayCopiesSet>, kReasonSwitchOffMixedCopies},
    {kFeaturePageColorMono, HasPrintOrder, kReasonSwitchOffPrintOrder},

    {kFeatureSpecialPages, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},
    {kFeatureSpecialPages, Is<&S::IsNupLayout>, kReasonSwitchOffNup, Step::kElse},
    {kFeatureSpecialPages, HasReverseDuplex, kReasonSwitchOffReverseDuplex},
    {kFeatureSpecialPages, IsSet<kFeatureSkipBlankPages>, kReasonSwitchOffSkipBlankPages},
    {kFeatureSpecialPages, HasPrintOrder, kReasonSwitchOffPrintOrder},
    {kFeatureSpecialPages, HasSeparator, kReasonSwitchOffOhpSeparator},
    {kFeatureSpecialPages, HasSorting, kReasonSwitchOffSortOptions},
    {kFeatureSpecialPages, By<kFeatureLayoutOptions>, kReasonSwitchOffPreFormattedBooklet},

    // --- Layout and scaling ---
    {kFeatureLayoutOptions, IsPreinstalled<kFixesLayout>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeatureLayoutOptions, Is<&S::IsRotated90>, kReasonSwitchOffRotate90},
    {kFeatureLayoutOptions, Is<&S::IsPercentScaling>, kReasonSwitchOffEnlargeReduce},
    {kFeatureLayoutOptions, CannotFitLayout, kReasonSwitchOffFitToPage, Step::kElse},
    {kFeatureLayoutOptions, IsOverlayCreated, kReasonCancelCreateOL},
    {kFeatureLayoutOptions, CheckSpoolerInSystemContext, kToldByCheck},
    {kFeatureLayoutOptions, IsEcoForced, kReasonEcoAdminForcedOn},

    {kFeatureScaling, Is<&S::IsRotated90>, kReasonSwitchOffRotate90},
    {kFeatureScaling, IsPosterOnSmallPaper, kReasonSwitchOffPoster},
    {kFeatureScaling, ScalesItself<&S::IsBookletLayout>, kReasonSwitchOffBooklet, Step::kElse},
    {kFeatureScaling, ScalesItself<&S::IsNupLayout>, kReasonSwitchOffNup, Step::kElse},
    {kFeatureScaling, ScalesItself<&S::IsPageBorderOn>, kReasonSwitchOffBorder, Step::kElse},
    {kFeatureScaling, IsOverlayCreated, kReasonCancelCreateOL},
    {kFeatureScaling, CheckSpoolerForScaling, kToldByCheck},

    {kFeaturePrintOrder, Is<&S::IsBookletLayout>, kReasonSwitchOffBooklet},
    {kFeaturePrintOrder, HasManualDuplex, kReasonSwitchOffManualDuplex},
    {kFeaturePrintOrder, HasUnitDuplex, kReasonSwitchOffDuplex},
    {kFeaturePrintOrder, IsOverlayCreated, kReasonCancelCreateOL},
    {kFeaturePrintOrder, By<field::kGlossy>, kReasonSwitchOffGlossy},
    {kFeaturePrintOrder, CheckSpoolerInSystemContext, kToldByCheck},

    {kFeatureWatermark, IsScaledInSystemContext, kReasonSwitchOffEnlargeReduce},
    {kFeatureOutputOption, IsFittedByDriver, kReasonSwitchOffFitToPage},

    {kFeatureSkipBlankPages, IsEcoForced, kReasonEcoAdminForcedOn},
    {kFeatureSkipBlankPages, IsConstrainedByManualDuplex, kReasonSwitchOffManualDuplex},
    {kFeatureSkipBlankPages, IsConstrainedByBooklet, kReasonSwitchOffBooklet},
    {kFeatureSkipBlankPages, CheckBackMargins, kToldByCheck},
    {kFeatureSkipBlankPages, By<field::kLayoutBorder>, kReasonSwitchOffBorder},

    {kFeatureManualMargin, Is<&S::IsBookletLayout>, kReasonSwitchOffBooklet, Step::kEnd},
    {kFeatureManualMargin, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster, Step::kEnd},
    {kFeatureManualMargin, IsScaledInSystemContext, kReasonSwitchOffEnlargeReduce},

    // --- Output bins and finishing ---
    {kFeatureFinisher, By<kFeatureOptionalInnerOutputBin>, kReasonSwitchOffOptionalInnerOutputBin},
    {kFeatureOffset, CheckFinisher, kToldByCheck},

    {kFeatureOutputBin, By<kFeatureMultiBinMode>, kReasonChangeMultiBinMode},
    {kFeatureOutputBin, By<kFeatureOptionalOutputBin>, kReasonSetOutputBin},
    {kFeatureOutputBin, By<kFeatureMailBox>, kReasonChangeMailBox},
    {kFeatureOutputBin, CheckFinisher, kToldByCheck},
    {kFeatureOptionalOutputBin, By<kFeatureMailBox>, kReasonChangeMailBox},
    {kFeatureOptionalInnerOutputBin, CheckFinisher, kToldByCheck},
    {kFeatureOptionalHolePunch, CheckFinisher, kToldByCheck},
    {kFeatureMailBox, CheckFinisher, kToldByCheck},

    {kFeatureStapler, IsConstrainedByBookletFinishing, kReasonChangeBookletFinishing},
    {kFeatureStapler, By<kFeatureOutputBin>, kReasonChangeOutputBin},
    {kFeatureStapler, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},
    {kFeatureStapler, CheckFinisher, kToldByCheck},

    {kFeatureHolePunching, IsConstrainedByBookletFinishing, kReasonChangeBookletFinishing},
    {kFeatureHolePunching, By<kFeatureOptionalHolePunch>, kReasonSetHolePuncher},
    {kFeatureHolePunching, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},
    {kFeatureHolePunching, By<kFeatureOutputBin>, kReasonChangeOutputBin},

    {kFeatureBookletFinishing, CheckFinisherForBooklet, kToldByCheck},
    {kFeatureBookletFinishing, IsConstrainedByFoldMethod, kReasonChangeFoldMethod},

    {kFeatureSortOptions, By<kFeatureOutputBin>, kReasonChangeOutputBin},

    {kFeatureMultiBinMode, By<kFeatureStapler>, kReasonSwitchOffStapler},
    {kFeatureMultiBinMode, By<kFeatureOffset>, kReasonSwitchOffOffset},
    {kFeatureMultiBinMode, CheckMultiBinMode, kToldByCheck},
};

constexpr CheckIndex kIndex(kChecks);

}  // namespace

std::span<const StateCheck> FindLayoutChecks(DWORD id) {
    return kIndex.Find(id);
}
