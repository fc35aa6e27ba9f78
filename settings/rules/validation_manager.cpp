/*
 * Puts fields of the settings back to a fallback, or writes a given value into them, and keeps the
 * account of it. Reset and Impose change one field and pass to NoteChange only what really
 * changed, so a correction without effect leaves no trace in the lists. The paper and media
 * methods choose the fields and go through Reset, which makes their result the same "did anything
 * change". Marking is separate: it can name a field that kept its value, and it needs the full set
 * of lists. The changed flag gathers over several corrections until TakeChangedFlag collects it.
 */
#include "settings/rules/validation_manager.h"

#include <iterator>
#include <utility>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "core/log.h"
#include "printer/feature_names.h"
#include "settings/rules/field_copies.h"
#include "settings/rules/reason_fields.h"
#include "settings/states/job_media.h"
#include "settings/states/reasons.h"

namespace {

// Paper types, in the order in which they are put back and marked.
constexpr struct {
    // A pointer to the member lets ResetMediaFields and MarkMediaFields walk the same table, so a
    // new row reaches both.
    bool MediaConflicts::*conflict;
    ConstraintField field;
} kTypeFields[] = {
    {&MediaConflicts::type, kFeaturePaperType},
    {&MediaConflicts::coverType, field::kCoverType},
    {&MediaConflicts::firstPageType, field::PageType(kFeatureFirstPage)},
    {&MediaConflicts::lastPageType, field::PageType(kFeatureLastPage)},
};

constexpr ConstraintField kFittedPaper{kFeatureScaling, offsetof(ScalingData, Target),
                                       sizeof(PaperSizeData)};

}  // namespace

CDmValidationMgr::CDmValidationMgr(IDevMode* settings, IDevMode* defaults, IDevMode* scratch,
                                   const ValidationReport& report)
    : m_settings(settings), m_defaults(defaults), m_scratch(scratch), m_report(report) {}

bool CDmValidationMgr::Reset(const ConstraintField& field, bool mark, bool fromScratch) {
    if (!CopyFeatureField(m_settings, fromScratch ? m_scratch : m_defaults, field)) return false;
    NoteChange(field, mark);
    return true;
}

bool CDmValidationMgr::Impose(const ConstraintField& field, const void* value, bool mark) {
    // The scratch settings are checked first, so that nothing is written when they hold no data.
    if (!m_scratch->GetDevModePtr() || !ChangeFeatureField(m_settings, field, value)) return false;
    NoteChange(field, mark);
    return true;
}

void CDmValidationMgr::NoteChange(const ConstraintField& field, bool mark) {
    LogLine(u"CDmValidationMgr::Reset(%s, nOff=%d, nSize=%d)",
            FeatureIdNameMap::GetName(field.feature), field.offset, field.size);
    m_changed = true;
    if (m_report.changed) {
        MoveIdToEnd(m_report.changed, field.feature);
        // Special pages show the covers too.
        if (field.feature == kFeatureCoverPage) MoveIdToEnd(m_report.changed, kFeatureSpecialPages);
    }
    // The change is listed above even if the caller wants no marks; only this part depends on
    // them.
    if (mark && IsMarking()) {
        MoveIdToEnd(m_report.reset, field.feature);
        Mark(field);
    }
}

void CDmValidationMgr::Mark(const ConstraintField& field) {
    if (!IsMarking()) return;
    IncrementFieldCounters(m_report.counters, field);
    MoveIdToEnd(m_report.marked, field.feature);
}

void CDmValidationMgr::MarkReasons(const Reasons& reasons) {
    if (!IsMarking()) return;
    // Mark puts each feature at the end of the list, so going backwards leaves the feature of the
    // first reason behind the others.
    for (auto reason = std::make_reverse_iterator(reasons.end());
         reason != std::make_reverse_iterator(reasons.begin()); ++reason)
        if (const auto field = GetConstraintField(*reason)) Mark(*field);
}

void CDmValidationMgr::RecordReason(FeatureReason reason) {
    if (m_report.reasons && !m_report.reasons->Contains(reason)) m_report.reasons->Add(reason);
}

// The settings to fall back to may be fitted where these aren't, or the other way round. What they
// print on is then first brought to the place from which it is taken.
bool CDmValidationMgr::ResetPaperSize(bool fitted) {
    if (m_scratch->IsFitToOtherPaper(nullptr) != fitted) {
        const auto paper = ReadBlock<PaperSizeData>(m_scratch, kFeaturePaperSize);
        const auto scaling = ReadBlock<ScalingData>(m_scratch, kFeatureScaling);
        if (fitted)
            WriteFeatureField(m_scratch, kFittedPaper, &paper);
        else
            WriteFeatureField(m_scratch, WholeBlock<PaperSizeData>(kFeaturePaperSize),
                              &scaling.Target);
    }
    return Reset(fitted ? kFittedPaper : WholeBlock<PaperSizeData>(kFeaturePaperSize), true, true);
}

bool CDmValidationMgr::ResetPaper(const ConstraintField& number) {
    // This Reset covers the number alone and does the accounting. If the number doesn't change,
    // the measures and name stay as they are too; otherwise the copy below brings the whole record
    // from the same offset.
    if (!Reset(number, true, true)) return false;
    CopyFeatureField(m_settings, m_scratch, {number.feature, number.offset, sizeof(PaperSizeData)});
    return true;
}

bool CDmValidationMgr::ResetMediaFields(const MediaConflicts& conflicts, bool fitted) {
    // The results are joined with |= and not with ||, which would skip the remaining resets after
    // the first one that changed something.
    bool changed = conflicts.paper && ResetPaperSize(fitted);
    if (conflicts.coverSize) changed |= ResetPaper(field::kCoverSize);
    for (const auto& media : kTypeFields)
        if (conflicts.*media.conflict) changed |= Reset(media.field, true, true);
    return changed;
}

void CDmValidationMgr::MarkMediaFields(const MediaConflicts& conflicts, bool fitted) {
    if (conflicts.paper) Mark(GetPaperField(fitted));
    if (conflicts.coverSize) Mark(field::kCoverSize);
    for (const auto& media : kTypeFields)
        if (conflicts.*media.conflict) Mark(media.field);
}

bool CDmValidationMgr::TakeChangedFlag() {
    // Reading clears the flag, so a second call in a row gives false until another field changes.
    return std::exchange(m_changed, false);
}
