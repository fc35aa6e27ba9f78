// Covers against duplex, layout, and the paper, type and source that they have of their own.
#include "settings/rules/rule_terms.h"
#include "settings/rules/source_causes.h"

namespace {

// Values of the cover option: which sides of a cover are printed.
constexpr WORD kOptionOutside = 3;
constexpr WORD kOptionBothSides = 4;

// The whole cover block as one field, so that mode, option, size, type and source can be restored,
// marked or reset together.
constexpr ConstraintField kCovers = WholeBlock<CoverPageData>(kFeatureCoverPage);

bool HasBackCover(WORD mode) {
    return mode == kCoverBack || mode == kCoverFrontAndBack;
}

// Names the setting to mark as the cause of a size conflict: the covers' own size, or else the
// job's paper field, which depends on whether the output is fitted.
ConstraintField SizeCause(bool isOwn, bool fitted) {
    return isOwn ? field::kCoverSize : GetPaperField(fitted);
}
ConstraintField TypeCause(bool isOwn) {
    return isOwn ? field::kCoverType : ConstraintField(kFeaturePaperType);
}

// The paper of the covers: their own, or that of the job.
struct CoverPaper {
    // Reads everything once. The checks build it before they restore anything, so size and
    // GetCause still describe the paper that caused the conflict after the covers or the paper
    // have changed.
    explicit CoverPaper(CDevModeStates& settings) {
        const OutputPaper paper = settings.GetOutputPaper();
        const auto own = settings.GetCoverSize();
        fitted = paper.fitted;
        hasOwnSize = own.has_value();
        size = own.value_or(paper.size);
    }
    ConstraintField GetCause() const { return SizeCause(hasOwnSize, fitted); }

    bool fitted;
    bool hasOwnSize;
    WORD size;
};

// --- The option against duplex and layout ---

void CheckOptionWithoutDuplex(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    Reasons reasons;
    // On success, reasons holds why duplex is ruled out. The same reasons are told for the option
    // further down, unless a booklet is the cause.
    if (!rule.IsConstrained(settings.GetDuplexFeatureId(), reasons)) return;
    WORD option = 0;
    WORD mode = 0;
    if (!settings.IsCoverPageOn(kOptionOutside, &option, &mode)) return;

    const bool byBooklet = option == kOptionOutside && settings.IsBookletLayout();
    // Options 3 and 4 are judged by the mode alone: with kCoverFrontAndBack both conflict, in a
    // mode without a back cover neither does, though 3 can still fail through byBooklet. Other
    // options depend on the layout.
    const bool byDuplex = option == kOptionOutside || option == kOptionBothSides
                              ? HasBackCover(mode)
                              : settings.IsCoverOptionConstrainedByLayout(option);
    if (!byBooklet && !byDuplex) return;

    // A locked cover can't give way, so the booklet does where it is a cause. A conflict with
    // duplex alone changes nothing here.
    if (rule.IsLocked(kFeatureCoverPage)) {
        if (byBooklet && rule.Restore(kFeatureLayoutOptions)) rule.Mark(field::kCoverOption);
        return;
    }
    // Nothing is marked or told unless the option could be restored. If both causes hold, only the
    // booklet is told.
    if (!rule.Restore(field::kCoverOption)) return;
    if (byBooklet) {
        rule.Mark(kFeatureLayoutOptions);
        rule.RecordFor(kFeatureCoverOption, kReasonSwitchOffBooklet);
    } else {
        rule.manager.MarkReasons(reasons);
        rule.RecordFor(kFeatureCoverOption, reasons);
    }
}

// --- Covers against booklets, manual duplex and large paper ---

void CheckCoversAtAll(const RuleTerms& rule, WORD mode) {
    CDevModeStates& settings = rule.settings;
    const CoverPaper paper(settings);
    // A booklet accepts covers at both ends only; a front or back cover alone conflicts with it.
    const bool byBooklet = mode != kCoverFrontAndBack && settings.IsBookletLayout();
    const bool byDuplex = settings.IsDuplexOn(false) && settings.IsDuplexUnitMissing();
    const bool byPaper = settings.IsLargePaper(paper.size);
    if (!byBooklet && !byDuplex && !byPaper) return;

    if (rule.IsLocked(kFeatureCoverPage)) {
        // The causes are independent, so each one that holds is tried, and |= doesn't stop at the
        // first success. A size of the covers' own is locked with them, so only the job's paper is
        // reset.
        bool changed = byBooklet && rule.Restore(kFeatureLayoutOptions);
        if (byDuplex) changed |= rule.Restore(kFeatureDuplexManual);
        if (byPaper && !paper.hasOwnSize) changed |= rule.manager.ResetPaperSize(paper.fitted);
        rule.MarkIf(changed, kCovers);
        return;
    }
    // One restore of the block answers up to three causes, and each that held is then marked. Only
    // the booklet also records a reason.
    if (!rule.Restore(kCovers)) return;
    if (byBooklet) {
        rule.Mark(kFeatureLayoutOptions);
        rule.RecordFor(kFeatureSpecialPages, kReasonSwitchOffBooklet);
    }
    rule.MarkIf(byDuplex, kFeatureDuplexManual);
    rule.MarkIf(byPaper, paper.GetCause());
}

// --- The covers' own type and source ---

// The type that the covers print on, after it was made to suit their paper.
WORD CheckCoverType(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const auto type = settings.GetCoverType();
    // Without a type of their own the covers need no correction, but the caller still needs the
    // job's type to check the source.
    if (!type) return settings.Value(kFeaturePaperType);
    const CoverPaper paper(settings);
    if (!settings.IsValueConstrainedByPaperSize(kFeaturePaperType, *type, paper.size)) return *type;

    // The locked type stays and the job's paper size gives way, unless the covers have their own
    // size, which is locked as well.
    if (rule.IsLocked(kFeatureCoverPage)) {
        if (!paper.hasOwnSize && rule.manager.ResetPaperSize(paper.fitted))
            rule.Mark(field::kCoverType);
        return *type;
    }
    // The search starts from the type in the scratch copy, not from the one that failed. If
    // nothing fits, the old type stays and is returned.
    auto cover = rule.ScratchBlock<CoverPageData>(kFeatureCoverPage);
    const auto picked = settings.PickPaperType(paper.size, cover.Type);
    if (!picked) return *type;
    cover.Type = *picked;
    if (rule.ForceBlock(field::kCoverType, cover)) rule.Mark(paper.GetCause());
    return *picked;
}

// The type comes from CheckCoverType, so the source is judged against the corrected one. The paper
// is read afresh, because that check may have reset the job's size.
void CheckCoverSource(const RuleTerms& rule, WORD type) {
    CDevModeStates& settings = rule.settings;
    const auto source = settings.GetCoverSource();
    if (!source) return;
    const CoverPaper paper(settings);
    const bool hasOwnType = settings.GetCoverType().has_value();
    const PaperSourceContext context = settings.GetPaperSourceContext(paper.size, type);
    SourceConflicts conflicts = settings.FindSourceConflicts(*source, context);
    if (!conflicts.Any()) return;

    if (rule.IsLocked(kFeatureCoverPage)) {
        // What the covers have of their own is locked with them.
        conflicts.paper = conflicts.paper && !paper.hasOwnSize;
        conflicts.type = conflicts.type && !hasOwnType;
        rule.MarkIf(RestoreSourceCauses(rule, conflicts, paper.fitted), field::kCoverSource);
        return;
    }
    // Picks within the context that showed the conflict, starting from the scratch copy's source.
    // Without a pick the source stays and nothing is marked.
    auto cover = rule.ScratchBlock<CoverPageData>(kFeatureCoverPage);
    const auto picked = settings.PickPaperSource(context, cover.Source);
    if (!picked) return;
    cover.Source = *picked;
    if (rule.ForceBlock(field::kCoverSource, cover))
        MarkSourceCauses(rule, conflicts, paper.GetCause(), TypeCause(hasOwnType));
}

// --- The option against the mode, and against paper that can't be turned ---

bool IsTurned(CDevModeStates& settings, const CoverPageData& cover) {
    // Counts only while the duplex feature is kFeatureDuplex itself. Then option 4 turns the sheet
    // in any mode, and option 3 only with a back cover.
    return settings.GetDuplexFeatureId() == kFeatureDuplex &&
           (cover.Option == kOptionBothSides ||
            (cover.Option == kOptionOutside && HasBackCover(cover.Mode)));
}

// Probes with kDuplexShortEdge: a size that rules out this value counts as one-sided.
// IsOneSidedType asks the same of a paper type.
bool IsOneSidedSize(CDevModeStates& settings, WORD size) {
    return settings.IsValueConstrainedByPaperSize(kFeatureDuplex, kDuplexShortEdge, size);
}
bool IsOneSidedType(CDevModeStates& settings, WORD type) {
    return settings.IsValueConstrained(kFeatureDuplex, kDuplexShortEdge, kFeaturePaperType, type);
}

void CheckOptionWithPaper(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    // Reads the block directly, since CheckCovers calls this even when IsCoverPageOn answered no.
    const auto cover = ReadBlock<CoverPageData>(&settings, kFeatureCoverPage);
    const CoverPaper paper(settings);
    const auto ownType = settings.GetCoverType();
    const WORD type = ownType.value_or(settings.Value(kFeaturePaperType));

    const bool byMode =
        settings.IsValueConstrainedByFeature(kFeatureCoverOption, cover.Option, kFeatureCoverPage);
    const bool isTurned = IsTurned(settings, cover);
    const bool bySize = isTurned && IsOneSidedSize(settings, paper.size);
    const bool byType = isTurned && IsOneSidedType(settings, type);
    if (!byMode && !bySize && !byType) return;

    // Tries the mode, then the size, then the type. The || stops at the first that changes, so the
    // later ones keep their values.
    if (rule.IsLocked(kFeatureCoverPage)) {
        // One of them is enough.
        const bool changed = rule.Restore(kFeatureCoverPage) ||
                             (paper.hasOwnSize ? rule.RestorePaper(field::kCoverSize)
                                               : rule.manager.ResetPaperSize(paper.fitted)) ||
                             rule.Restore(TypeCause(ownType.has_value()));
        rule.MarkIf(changed, field::kCoverOption);
        return;
    }
    if (rule.Restore(field::kCoverOption)) {
        rule.MarkIf(byMode, kFeatureCoverPage);
        rule.MarkIf(bySize, paper.GetCause());
        rule.MarkIf(byType, TypeCause(ownType.has_value()));
    }
    // Unlike the marks, the reasons are recorded even if the restore changed nothing. A conflict
    // with the mode is told alone; otherwise size and type may both be told.
    if (byMode) {
        rule.RecordFor(kFeatureCoverOption, kReasonResetBackCover);
        return;
    }
    if (bySize)
        rule.RecordFor(kFeatureCoverOption, paper.hasOwnSize ? kReasonChangeCoverPageSize
                                            : paper.fitted   ? kReasonChangeFitToPageSize
                                                             : kReasonChangePaperSize);
    if (byType)
        rule.RecordFor(kFeatureCoverOption,
                       ownType ? kReasonChangeCoverPageType : kReasonChangePaperType);
}

// Type, source and option as the rules above would choose them.
void SuitPaper(CDevModeStates& settings, CoverPageData& cover) {
    // The caller must have set cover.Size. The order matters: the source is picked for the type
    // chosen just before, and the option is judged by that type too. Where nothing can be picked,
    // the old value stays.
    const WORD size = cover.Size.Value;
    if (settings.IsValueConstrainedByPaperSize(kFeaturePaperType, cover.Type, size))
        cover.Type = settings.PickPaperType(size, cover.Type).value_or(cover.Type);
    const PaperSourceContext context = settings.GetPaperSourceContext(size, cover.Type);
    cover.Source = settings.PickPaperSource(context, cover.Source).value_or(cover.Source);
    if (IsTurned(settings, cover) &&
        (IsOneSidedSize(settings, size) || IsOneSidedType(settings, cover.Type)))
        cover.Option = kCoverBlank;
}

}  // namespace

// Nobody chose this size, so its change isn't told. The covers to fall back to follow too, or each
// validation would take them and then correct them. A cover that an administrator fixed is printed
// as the paper allows it.
void FitCoversToPaper(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    // A fitted job is printed on the scaling target, so its covers follow that size and not the
    // paper size setting.
    const PaperSizeData paper = settings.GetOutputPaper().fitted
                                    ? ReadBlock<ScalingData>(&settings, kFeatureScaling).Target
                                    : ReadBlock<PaperSizeData>(&settings, kFeaturePaperSize);
    IDevMode* const defaults = rule.manager.GetDefaultCopy();
    for (IDevMode* each :
         {static_cast<IDevMode*>(&settings), defaults, rule.manager.GetScratchCopy()}) {
        auto cover = ReadBlock<CoverPageData>(each, kFeatureCoverPage);
        if (cover.Mode == kCoverNone || HasOwnCoverSize(settings.GetConfigurator(), cover))
            continue;
        cover.Size = paper;
        // In the job itself only the size is replaced here. Its type, source and option are
        // corrected by CheckCovers, which also marks the causes.
        if (each != &settings) SuitPaper(settings, cover);
        WriteBlock(each, kFeatureCoverPage, cover);
    }
    // Read after the loop, so a fixed cover without its own size already suits the paper.
    const auto fixed = ReadBlock<CoverPageData>(defaults, kFeatureCoverPage);
    if (fixed.Mode == kCoverNone || settings.HasCapability(kCapabilityLockMode) ||
        (!rule.IsLocked(kFeatureCoverPage) && !rule.IsLocked(kFeatureSpecialPages)))
        return;
    // Who has just changed it hears why it comes back, but not of what the paper alone changes.
    if (rule.changedId == kFeatureSpecialPages && rule.target) {
        // The job's cover is suited in the same way as the defaults were. What still differs at
        // the reset is then the user's change, and only that is recorded.
        auto chosen = ReadBlock<CoverPageData>(&settings, kFeatureCoverPage);
        SuitPaper(settings, chosen);
        WriteBlock(&settings, kFeatureCoverPage, chosen);
        if (rule.manager.Reset(kCovers, true, false)) rule.Record(kReasonPreinstalledFeature);
    }
    // Written whatever the reset did, so the job ends with the fixed cover in either case.
    WriteBlock(&settings, kFeatureCoverPage, fixed);
}

void CheckCovers(const RuleTerms& rule) {
    CheckOptionWithoutDuplex(rule);
    WORD mode = 0;
    if (rule.settings.IsCoverPageOn(kCoverBlank, nullptr, &mode)) {
        CheckCoversAtAll(rule, mode);
        // The type goes first because the choice of sources depends on it.
        CheckCoverSource(rule, CheckCoverType(rule));
    }
    // Comes last, so that it judges the option by the size and type that the checks above have
    // left.
    CheckOptionWithPaper(rule);
}
