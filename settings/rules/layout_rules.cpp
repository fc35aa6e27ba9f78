// Pages on sheets: layout, duplex and scaling against one another and against the paper.
#include "settings/rules/rule_terms.h"

namespace {

// What changes with the kind of layout, behind the kind itself.
constexpr ConstraintField kLayoutStart{kFeatureLayoutOptions, 0,
                                       offsetof(LayoutOptionsData, PageOrder)};
// Covers the exceptions alone, so that putting them back leaves covers and inserts as they are.
constexpr ConstraintField kExceptions{kFeatureSpecialPages, offsetof(SpecialPagesData, Exceptions),
                                      sizeof(SpecialPagesData::Exceptions)};
// Ends before MinimizeMargins, so a forced type and percentage don't touch that member.
constexpr ConstraintField kScalingStart{kFeatureScaling, 0, offsetof(ScalingData, MinimizeMargins)};

// Answers whether the layout went back; the reasons then tell why.
bool RestoreLayout(const RuleTerms& rule, Reasons& reasons) {
    // Tries the layout's own conflicts, then those of duplex, then the paper for duplex, and
    // returns at the first that applies. The order matters, since reasons has to hold what belongs
    // to the step that put the layout back.
    CDevModeStates& settings = rule.settings;
    if (rule.IsConstrainedBySettings(kFeatureLayoutOptions, reasons))
        return rule.Restore(kLayoutStart);

    const bool isLocked = rule.IsLocked(kFeatureLayoutOptions);
    const DWORD duplex = settings.GetDuplexFeatureId();
    if (rule.IsConstrained(duplex, reasons) && !isLocked) {
        // A booklet needs duplex, unless it is the booklet itself that rules it out.
        if (reasons.Single() != kReasonSwitchOffBooklet && settings.IsBookletLayout())
            return rule.Restore(kFeatureLayoutOptions);
        // A poster gives way only if the printer fixes duplex as well. With duplex free, the
        // layout stays here.
        if (reasons.Single() != kReasonSwitchOffPoster && settings.IsPosterLayout() &&
            rule.IsLocked(duplex))
            return rule.Restore(kFeatureLayoutOptions);
    }
    // Here a true answer of CheckDuplexPaper means that the paper rules duplex out, which no kind
    // of booklet can do without.
    return settings.CheckDuplexPaper(reasons) && !isLocked && settings.IsAnyBookletLayout() &&
           rule.Restore(kFeatureLayoutOptions);
}

// Two pages stand side by side on a sheet or one above the other, as it lies.
WORD TurnPageOrder(WORD order, WORD pagesPerSideIndex, WORD orientation) {
    if (pagesPerSideIndex != 1)
        return order <= kOrderDownThenLeft ? order : WORD{kOrderRightThenDown};
    if (orientation != kPortrait && orientation != kLandscape) return order;
    const WORD reversed = orientation == kPortrait ? kOrderLeftThenDown : kOrderUp;
    return order == kOrderLeftThenDown || order == kOrderUp ? reversed : WORD{kOrderRightThenDown};
}

}  // namespace

void CheckLayout(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    Reasons reasons;
    // The reasons are marked only if the layout really went back; otherwise they are dropped.
    if (RestoreLayout(rule, reasons)) rule.manager.MarkReasons(reasons);

    // Read only now, after the layout may have gone back, so that the order is turned for the
    // layout that stays.
    auto layout = ReadBlock<LayoutOptionsData>(&settings, kFeatureLayoutOptions);
    // Nothing that the user chose is lost, so it isn't told as a change.
    const WORD orientation = settings.Value(kFeatureOrientation);
    if (layout.Type == kLayoutNup)
        layout.PageOrder = TurnPageOrder(layout.PageOrder, layout.PagesPerSideIndex, orientation);
    if (layout.Type == kLayoutBooklet)
        layout.BookletPageOrder =
            TurnPageOrder(layout.BookletPageOrder, layout.BookletPagesPerSideIndex, orientation);
    // Written straight into the settings rather than through the manager, which is what keeps the
    // change unmarked.
    WriteBlock(&settings, kFeatureLayoutOptions, layout);

    if (settings.Value(kFeatureSkipBlankPages) != 0 &&
        settings.IsConstrainedByFeature(kFeatureSkipBlankPages, field::kLayoutBorder))
        rule.RestoreOneOf(kFeatureSkipBlankPages, field::kLayoutBorder);
}

// --- Duplex ---

namespace {

// Exception pages say themselves how they are printed, which "printer default" leaves open.
void CheckDuplexOfExceptions(const RuleTerms& rule, CapabilityType duplex, WORD mode) {
    if (mode != kDuplexPrinterDefault ||
        rule.settings.GetConfigurator()->GetPrinterLanguage() == kLanguageWithDefaultDuplex)
        return;
    if (CountExceptions(ReadBlock<SpecialPagesData>(&rule.settings, kFeatureSpecialPages)) == 0)
        return;
    // With duplex locked, the exceptions are removed and duplex is marked as the cause.
    if (rule.IsLocked(duplex)) {
        if (rule.Restore(kExceptions)) rule.Mark(duplex);
        return;
    }
    // Takes the fallback block and changes its mode only. ForceBlock stores it as the new
    // fallback, so a later reset can't bring the open mode back.
    auto block = rule.ScratchBlock<DuplexData>(duplex);
    block.Mode = kDuplexOff;
    if (!rule.ForceBlock(duplex, block)) return;
    rule.Mark(kExceptions);
    rule.RecordFor(duplex, kReasonRemoveExceptionPages);
}

// The pages of a document that is a booklet already are in order for short-edge duplex.
void CheckDuplexOfBooklet(const RuleTerms& rule, CapabilityType duplex) {
    Reasons reasons;
    // Acts only if the booklet document is the single reason against duplex; other conflicts are
    // left to other checks.
    if (!rule.IsConstrained(duplex, reasons) ||
        reasons.Single() != kReasonSwitchOffPreFormattedBooklet)
        return;
    if (rule.IsLocked(duplex)) {
        if (rule.Restore(kFeatureLayoutOptions)) rule.Mark(duplex);
        return;
    }
    Reasons unused;
    auto block = rule.ScratchBlock<DuplexData>(duplex);
    // Short edge is set only if the paper can be printed on both sides. Otherwise the mode of the
    // fallback is used as it is.
    if (!rule.settings.CheckDuplexPaper(unused)) block.Mode = kDuplexShortEdge;
    if (rule.ForceBlock(duplex, block)) rule.Mark(kFeatureLayoutOptions);
}

void CheckDuplexMedia(const RuleTerms& rule, CapabilityType duplex, WORD mode) {
    CDevModeStates& settings = rule.settings;
    const OutputPaper paper = settings.GetOutputPaper();
    const bool bySize = settings.IsValueConstrainedByPaperSize(duplex, mode, paper.size);
    const bool byType = settings.IsValueConstrainedByFeature(duplex, mode, kFeaturePaperType);
    if (!bySize && !byType) return;

    if (rule.IsLocked(duplex)) {
        // The paper size is tried first. The paper type goes back only if that changed nothing.
        rule.MarkIf(rule.manager.ResetPaperSize(paper.fitted) || rule.Restore(kFeaturePaperType),
                    duplex);
        return;
    }
    // The fallback is tested too, because it may be ruled out by the same paper. If the user set
    // long edge and the fallback is long edge as well, restoring would solve nothing, so duplex is
    // forced off.
    const WORD usual = rule.ScratchValue(duplex);
    const bool isUsualRuledOut =
        settings.IsValueConstrainedByPaperSize(duplex, usual, paper.size) ||
        settings.IsValueConstrainedByFeature(duplex, usual, kFeaturePaperType);
    if (isUsualRuledOut ? rule.Force(duplex, kDuplexOff) : rule.Restore(duplex)) {
        rule.MarkIf(bySize, GetPaperField(paper.fitted));
        rule.MarkIf(byType, kFeaturePaperType);
    }
    if (bySize)
        rule.RecordFor(duplex, paper.fitted ? kReasonChangeFitToPageSize : kReasonChangePaperSize);
    if (byType) rule.RecordFor(duplex, kReasonChangePaperType);
}

bool HasSpecialPages(CDevModeStates& settings) {
    const auto pages = ReadBlock<SpecialPagesData>(&settings, kFeatureSpecialPages);
    return pages.Cover.Mode != kCoverNone || CountInserts(pages) > 0 || CountExceptions(pages) > 0;
}

}  // namespace

void CheckDuplex(const RuleTerms& rule) {
    // The id depends on the model: duplex by a unit and manual duplex are separate features, and
    // the checks below work on whichever this is.
    const auto duplex = static_cast<CapabilityType>(rule.settings.GetDuplexFeatureId());
    const WORD mode = rule.settings.Value(duplex);
    CheckDuplexOfExceptions(rule, duplex, mode);
    CheckDuplexOfBooklet(rule, duplex);
    CheckDuplexMedia(rule, duplex, mode);

    constexpr std::size_t reverse = offsetof(DuplexData, Reverse);
    // Only the Reverse member goes back, and only right after the user changed duplex. The special
    // pages are fixed by the printer and can't give way.
    if (rule.changedId == duplex && rule.IsLocked(kFeatureSpecialPages) &&
        HasSpecialPages(rule.settings) && rule.Restore({duplex, reverse}))
        rule.Record(kReasonRemoveSpecialPages);
}

// --- Scaling ---

namespace {

// Large papers come out on ordinary ones.
void CheckLargePaper(const RuleTerms& rule, WORD size) {
    CDevModeStates& settings = rule.settings;
    // The cover may have a size of its own or none. Either one being large is enough to fit the
    // whole job to a page.
    const auto coverSize = settings.GetCoverSize();
    const bool isLarge = settings.IsLargePaper(size);
    const bool isCoverLarge = coverSize && settings.IsLargePaper(*coverSize);
    if (!isLarge && !isCoverLarge) return;

    if (rule.IsLocked(kFeatureScaling)) {
        // Both sizes are tried, and the scaling is marked if at least one of them changed.
        bool changed = isLarge && rule.RestorePaper(kFeaturePaperSize);
        if (isCoverLarge) changed |= rule.RestorePaper(field::kCoverSize);
        rule.MarkIf(changed, kFeatureScaling);
    } else if (rule.Force(kFeatureScaling, kScalingFitToPage)) {
        rule.MarkIf(isLarge, kFeaturePaperSize);
        rule.MarkIf(isCoverLarge, field::kCoverSize);
    }
}

}  // namespace

void CheckScaling(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const OutputPaper paper = settings.GetOutputPaper();
    Reasons reasons;
    const bool isConstrained = rule.IsConstrained(kFeatureScaling, reasons);
    // Such a layout fits its pages to the sheet by itself.
    const bool byLayout = !paper.fitted && !settings.IsNormalLayout() && settings.HasFitPage();

    if (isConstrained || byLayout) {
        auto scaling = rule.ScratchBlock<ScalingData>(kFeatureScaling);
        // A scaling that the printer fixes keeps its type and percentage, unless the layout rules
        // it out too. Any other conflict ends at 100 percent.
        const bool isKept = reasons.Single() == kReasonPreinstalledFeature && !byLayout;
        const auto current = ReadBlock<ScalingData>(&settings, kFeatureScaling);
        scaling.Type = isKept ? current.Type : WORD{kScalingPercentage};
        scaling.Percentage = isKept ? current.Percentage : 100;
        // The block starts from the fallback, so members between type, percentage and
        // MinimizeMargins come from there. The reasons are marked for a conflict of the scaling
        // itself; otherwise the layout is named as the reason.
        if (rule.ForceBlock(kScalingStart, scaling)) {
            if (isConstrained)
                rule.manager.MarkReasons(reasons);
            else
                rule.Record(GetLayoutReason(settings.Value(kFeatureLayoutOptions)));
        }
    }
    // A job that is fitted already needs no further fitting, and a constrained scaling has just
    // been dealt with.
    if (!isConstrained && !paper.fitted) CheckLargePaper(rule, paper.size);
}
