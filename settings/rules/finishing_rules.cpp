// Stapling, offset, punching, sorting and margins against media and installed options.
#include <algorithm>
#include <initializer_list>

#include "settings/rules/rule_terms.h"
#include "settings/states/value_pickers.h"

namespace {

// Something besides the media that a setting conflicts with.
struct Cause {
    bool applies;
    ConstraintField restored;
    // Left out, it takes the value of restored, so a cause of two members puts back and marks the
    // same field. Only the staples in CheckHolePunching need the third one: their kind goes back,
    // but the whole block is marked.
    ConstraintField marked = restored;
};

// Puts back the setting, or, when the printer fixes it, all that it conflicts with.
void Settle(const RuleTerms& rule, const ConstraintField& own, const MediaConflicts& media,
            bool fitted, std::initializer_list<Cause> others = {}) {
    // The others are looked at before anything is touched, because the locked branch must know
    // whether there is a conflict at all.
    const bool anyOther =
        std::any_of(others.begin(), others.end(), [](const Cause& cause) { return cause.applies; });
    if (!media.Any() && !anyOther) return;
    // With a lock the setting itself stays. It is marked only if at least one opponent really
    // changed, so a conflict that nothing could solve leaves no mark.
    if (rule.IsLocked(own.feature)) {
        bool changed = rule.manager.ResetMediaFields(media, fitted);
        // No early exit: each cause that applies goes back, even after an earlier one has changed
        // something. The |= keeps the answers together.
        for (const Cause& cause : others)
            if (cause.applies) changed |= rule.Restore(cause.restored);
        rule.MarkIf(changed, own);
    } else if (rule.Restore(own)) {
        // Reached only when the setting itself changed. The causes are then just marked and keep
        // their values.
        rule.manager.MarkMediaFields(media, fitted);
        for (const Cause& cause : others) rule.MarkIf(cause.applies, cause.marked);
    }
}

// Staples and holes suit a paper when it can be fed in one direction at least; which one counts
// for a position depends on how the sheet lies.
struct FeedConflicts {
    // A flag that is true means that the kind is ruled out for that feed direction. Both true rule
    // out the paper for this kind altogether, while a single one concerns certain positions only.
    FeedConflicts(CDevModeStates& settings, DWORD id, WORD kind, WORD size)
        : longEdge(settings.IsValueConstrainedByPaperSize(id, kind, size, kFeaturePaperSizeLEF)),
          shortEdge(settings.IsValueConstrainedByPaperSize(id, kind, size, kFeaturePaperSizeSEF)) {}
    // Maps the position on the sheet to a feed direction and answers the flag for it. With
    // shortEdge true and longEdge false, only positions that lead to the SEF id conflict.
    bool AtPosition(WORD position, WORD orientation) const {
        return GetFeedPaperId(position, orientation) == kFeaturePaperSizeSEF ? shortEdge : longEdge;
    }

    bool longEdge;
    bool shortEdge;
};

// The user is told to choose another position only when he changed what decides on it.
bool ConcernsPosition(const RuleTerms& rule, DWORD id, bool fitted) {
    // For a fitted job the paper comes from the scaling, otherwise from the paper size. So
    // changing the paper size of a fitted job doesn't count here, but changing the scaling does.
    return rule.changedId == id || rule.changedId == kFeatureOrientation ||
           rule.changedId == (fitted ? kFeatureScaling : kFeaturePaperSize);
}

// A place that doesn't suit the paper or the kind: when another one would, that is left to the
// user.
void CheckPosition(const RuleTerms& rule, const ConstraintField& field, const FeedConflicts& feed,
                   const OutputPaper& paper) {
    // Must run after Settle, since it reads the block again and so sees a kind that has just been
    // put back. The punching block is read through StaplerData as well, so kind and position have
    // to lie at the same places in both.
    CDevModeStates& settings = rule.settings;
    const CapabilityType id = field.feature;
    if (rule.IsLocked(id)) return;
    const auto current = ReadBlock<StaplerData>(&settings, id);
    const WORD orientation = settings.GetSheetOrientation();
    // With kind 0 there is nothing to place, so the paper can't conflict with the position.
    const bool byPaper = current.Kind != 0 && feed.AtPosition(current.Position, orientation);
    const bool byKind = id == kFeatureStapler &&
                        settings.IsStaplePositionConstrained(current.Position, current.Kind);
    if (!byPaper && !byKind) return;

    const auto other =
        settings.PickFinishingPosition(field, {current.Kind, paper.size, orientation});
    // No other place is left, so the whole feature goes back, not only its position. If that
    // changes nothing, nothing is marked either.
    if (!other || *other == current.Position) {
        if (!rule.Restore(id)) return;
        rule.MarkIf(byPaper, GetPaperField(paper.fitted));
        rule.MarkIf(byKind, id);
    } else if (ConcernsPosition(rule, id, paper.fitted)) {
        if (byPaper)
            rule.Record(paper.fitted ? kReasonNotSupportedFitPaperSizeOrOrientation
                                     : kReasonNotSupportedPaperSizeOrOrientation);
        if (byKind) rule.Record(kReasonNotSupportedStaplerForPosition);
        rule.Mark(WholeBlock<StaplerData>(id));
    }
}

}  // namespace

// --- Stapling ---

void CheckStapler(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const WORD kind = settings.Value(kFeatureStapler);
    if (kind == 0) return;
    const JobMedia job = settings.GetJobMedia();
    const FeedConflicts feed(settings, kFeatureStapler, kind, job.paper.size);
    MediaConflicts media = settings.FindMediaConflicts(kFeatureStapler, kind, job);
    // Replaces the answer on paper from FindMediaConflicts: only a kind ruled out in both
    // directions conflicts with the paper as such. With just one of them blocked this is false,
    // Settle leaves the paper alone, and CheckPosition decides by the place of the staples.
    media.paper = feed.longEdge && feed.shortEdge;
    const bool byFinisher =
        settings.IsValueConstrainedByFeature(kFeatureStapler, kind, kFeatureFinisher);

    Settle(rule, kFeatureStapler, media, job.paper.fitted, {{byFinisher, kFeatureFinisher}});
    CheckPosition(rule, field::kStaplePosition, feed, job.paper);
}

// --- Offset ---

void CheckOffset(const RuleTerms& rule) {
    const WORD offset = rule.settings.Value(kFeatureOffset);
    if (offset == 0) return;
    const JobMedia job = rule.settings.GetJobMedia();
    // Offset has no position, so the media conflicts are used as they were found.
    Settle(rule, kFeatureOffset, rule.settings.FindMediaConflicts(kFeatureOffset, offset, job),
           job.paper.fitted);
}

// --- Hole punching ---

namespace {

// These kinds of holes and staples need the same places of an edge.
constexpr WORD kHolesAtStaples = 3;
constexpr WORD kStaplesAtHoles = 2;

// True only for holes of kind 3 together with staples of kind 2. In portrait they meet with the
// staples at the top; in other orientations with the staples at the left or right. Holes of kind 3
// and staples of kind 1 never meet.
bool MeetStaples(CDevModeStates& settings, WORD holes) {
    const auto stapler = ReadBlock<StaplerData>(&settings, kFeatureStapler);
    if (holes != kHolesAtStaples || stapler.Kind != kStaplesAtHoles) return false;
    return settings.GetSheetOrientation() == kPortrait
               ? stapler.Position == kBindingTop
               : stapler.Position == kBindingLeft || stapler.Position == kBindingRight;
}

}  // namespace

void CheckHolePunching(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const WORD kind = settings.Value(kFeatureHolePunching);
    if (kind == 0) return;
    const JobMedia job = settings.GetJobMedia();
    const FeedConflicts feed(settings, kFeatureHolePunching, kind, job.paper.size);
    MediaConflicts media = settings.FindMediaConflicts(kFeatureHolePunching, kind, job);
    // As with staples, one blocked feed direction is a matter of the position and is left to
    // CheckPosition.
    media.paper = feed.longEdge && feed.shortEdge;
    const bool byPuncher =
        settings.IsValueConstrainedByFeature(kFeatureHolePunching, kind, kFeatureOptionalHolePunch);

    // With punching free, the holes go back and the opponents are marked. With punching locked, an
    // unsuitable hole punch option and staples at the same place go back along with the media.
    Settle(
        rule, kFeatureHolePunching, media, job.paper.fitted,
        {{byPuncher, kFeatureOptionalHolePunch},
         {MeetStaples(settings, kind), kFeatureStapler, WholeBlock<StaplerData>(kFeatureStapler)}});
    CheckPosition(rule, field::kPunchPosition, feed, job.paper);
}

// --- Sorting ---

void CheckSorting(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const WORD sorting = settings.Value(kFeatureSortOptions);
    const WORD finisher = settings.Value(kFeatureFinisher);
    const OutputPaper paper = settings.GetOutputPaper();
    // There is no early return for 0 here, unlike in the rules above: each sorting value is tested
    // against the paper and the finisher.
    const bool byPaper =
        settings.IsValueConstrainedByPaperSize(kFeatureSortOptions, sorting, paper.size);
    const bool byFinisher =
        settings.IsValueConstrained(kFeatureSortOptions, sorting, kFeatureFinisher, finisher);
    if (!byPaper && !byFinisher) return;

    if (rule.IsLocked(kFeatureSortOptions)) {
        // The paper size is reset only if it conflicts; the finisher is tried whether or not that
        // changed anything.
        bool changed = byPaper && rule.manager.ResetPaperSize(paper.fitted);
        if (byFinisher) changed |= rule.Restore(kFeatureFinisher);
        rule.MarkIf(changed, kFeatureSortOptions);
        return;
    }
    if (!rule.Restore(kFeatureSortOptions)) return;
    if (byPaper) {
        rule.Mark(GetPaperField(paper.fitted));
        rule.RecordFor(kFeatureSortOptions,
                       paper.fitted ? kReasonChangeFitToPageSize : kReasonChangePaperSize);
    }
    if (byFinisher) {
        rule.Mark(kFeatureFinisher);
        // The advice depends on the finisher: with one set, the user is told to switch it off, and
        // with value 0 to set one.
        rule.RecordFor(kFeatureSortOptions,
                       finisher ? kReasonSwitchOffFinisher : kReasonSetMPFinisher);
    }
}

// --- Margins ---

// Front and back can only differ when both sides are printed, by a unit that turns the sheets.
void CheckManualMargins(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    bool binding = false;
    // Also fills binding, which tells whether the binding margin or the shift is the one that
    // differs. That selects the field to put back and to mark.
    if (!settings.HasDifferentBackMargins(&binding)) return;
    const ConstraintField same = binding ? field::kBindingSame : field::kShiftSame;
    // Sets both flags in a copy of the fallback block, which ForceBlock stores as the new
    // fallback. Only the field chosen as same is then taken over into the settings, so the other
    // margins stay.
    const auto makeSame = [&] {
        auto margins = rule.ScratchBlock<ManualMarginData>(kFeatureManualMargin);
        margins.BindingSame = margins.ShiftSame = 1;
        return rule.ForceBlock(same, margins);
    };

    const bool isLocked = rule.IsLocked(kFeatureManualMargin);
    // Manual duplex can't be put right by switching duplex on, so the margins give way, and with
    // locked margins nothing changes.
    if (settings.GetDuplexFeatureId() == kFeatureDuplexManual) {
        if (isLocked || !makeSame()) return;
        rule.Mark(kFeatureDuplexUnit);
        rule.RecordFor(kFeatureManualMargin, kReasonSetDuplexUnit);
    } else if (!settings.IsDuplexOn(false)) {
        if (isLocked) {
            if (rule.Restore(kFeatureDuplex)) rule.Mark(same);
        } else if (makeSame()) {
            rule.Mark(kFeatureDuplex);
            rule.RecordFor(kFeatureManualMargin, kReasonSwitchOnDuplex);
        }
    }
}
