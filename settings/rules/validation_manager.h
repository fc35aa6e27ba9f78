// Every correction that validation makes goes through this object. It puts fields back, and keeps
// the caller's account of what changed, why, and for whose sake.
#pragma once

#include "interfaces/lists.h"
#include "settings/states/setting_fields.h"

class IDevMode;
class Reasons;
struct MediaConflicts;

// The caller's lists; each may be missing.
struct ValidationReport {
    FeatureIdList* changed;      // features whose data changed
    FeatureIdList* reset;        // those of them that gave way to another
    FeatureIdList* marked;       // both sides: those, and what they gave way to
    FeatureReasonList* reasons;  // what to tell the user
    IDevMode* counters;          // a copy of the settings, in which marked fields are counted up
};

class CDmValidationMgr {
public:
    // The defaults and the settings to fall back to are copies, made for this run alone: rules
    // write into them what a field shall become.
    CDmValidationMgr(IDevMode* settings, IDevMode* defaults, IDevMode* scratch,
                     const ValidationReport& report);

    // Puts a field back. False when it was so already, or when there is nothing to put back.
    bool Reset(const ConstraintField& field, bool mark, bool fromScratch);
    // The same with a value that is given. What the field falls back to stays.
    bool Impose(const ConstraintField& field, const void* value, bool mark);
    // Names the field that made a rule correct another one.
    void Mark(const ConstraintField& field);
    // The settings behind the reasons, the last one first.
    void MarkReasons(const Reasons& reasons);
    void RecordReason(FeatureReason reason);

    // A paper, given by the field of its number, goes back with its measures and name.
    bool ResetPaper(const ConstraintField& number);
    // The paper that the job prints on: the document's, or the one that it is fitted to.
    bool ResetPaperSize(bool fitted);
    bool ResetMediaFields(const MediaConflicts& conflicts, bool fitted);
    void MarkMediaFields(const MediaConflicts& conflicts, bool fitted);

    bool TakeChangedFlag();

    IDevMode* GetScratchCopy() const { return m_scratch; }
    IDevMode* GetDefaultCopy() const { return m_defaults; }

private:
    void NoteChange(const ConstraintField& field, bool mark);
    // A caller that doesn't want the whole account gets only the list of changes.
    bool IsMarking() const {
        return m_report.reset && m_report.marked && m_report.reasons && m_report.counters;
    }

    IDevMode* m_settings;
    IDevMode* m_defaults;
    IDevMode* m_scratch;
    ValidationReport m_report;
    bool m_changed = false;
};

// Where the size of the paper stands that the job prints on.
constexpr ConstraintField GetPaperField(bool fitted) {
    return fitted ? field::kFittedSize : ConstraintField(kFeaturePaperSize);
}
