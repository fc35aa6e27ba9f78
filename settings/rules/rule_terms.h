// What a rule works with, and the few things that rules do to settings.
//
// When two settings exclude each other, the one that the rule is about gives way and the other is
// marked as the cause. When the printer fixes it ("locked"), the other one gives way instead.
#pragma once

#include "blocks/block_access.h"
#include "settings/rules/field_copies.h"
#include "settings/rules/validation_manager.h"
#include "settings/states/dev_mode_states.h"
#include "settings/states/reasons.h"

struct RuleTerms {
    CDevModeStates& settings;
    CDmValidationMgr& manager;
    const DWORD changedId;   // what the user changed, or 0
    IDevMode* const target;  // the settings that the result is meant for, or null

    bool IsLocked(DWORD id) const { return settings.IsFeaturePreinstalled(id); }

    // The model has the feature, it isn't free, and other settings can help it: reasons from 96 on
    // lie outside of them.
    bool IsConstrained(DWORD id, Reasons& reasons) const {
        return settings.HasFeature(id) && settings.StateOf(id, reasons) != kStateEnabled &&
               reasons.Single() < kReasonIncompatibleLanguage;
    }
    // The same, and the printer doesn't fix it.
    bool IsConstrainedBySettings(DWORD id, Reasons& reasons) const {
        return IsConstrained(id, reasons) && reasons.Single() != kReasonPreinstalledFeature;
    }

    // The settings to fall back to.
    WORD ScratchValue(const ConstraintField& field) const;
    template <class Record>
    Record ScratchBlock(DWORD id) const {
        return ReadBlock<Record>(manager.GetScratchCopy(), id);
    }

    // Each answers whether the settings changed.
    bool Restore(const ConstraintField& field) const { return manager.Reset(field, true, true); }
    bool RestorePaper(const ConstraintField& number) const { return manager.ResetPaper(number); }
    // The value is also what the field falls back to from now on, as far as those settings take it:
    // while they are always gray, they hold no colour.
    bool Force(const ConstraintField& field, WORD value) const {
        WriteFeatureWord(manager.GetScratchCopy(), field, value);
        return manager.Impose(field, &value, true);
    }
    // Takes a field from a whole block that a rule made up.
    template <class Record>
    bool ForceBlock(const ConstraintField& field, const Record& block) const {
        return WriteBlock(manager.GetScratchCopy(), field.feature, block) && Restore(field);
    }
    // Marks the reasons too. A feature that the printer fixes goes back to the printer's default;
    // where every option shows with its lock, it keeps what it has.
    bool RestoreConstrained(const ConstraintField& field, const Reasons& reasons) const;
    // Of two settings that exclude each other, one goes back.
    bool RestoreOneOf(const ConstraintField& own, const ConstraintField& other) const;

    void Mark(const ConstraintField& field) const { manager.Mark(field); }
    void MarkIf(bool applies, const ConstraintField& field) const {
        if (applies) manager.Mark(field);
    }
    void Record(FeatureReason reason) const { manager.RecordReason(reason); }
    // The user is told only of what he just did.
    void RecordFor(DWORD id, FeatureReason reason) const {
        if (changedId == id) manager.RecordReason(reason);
    }
    void RecordFor(DWORD id, const Reasons& reasons) const {
        for (const FeatureReason reason : reasons) RecordFor(id, reason);
    }
};

// What to change when a layout excludes something.
constexpr FeatureReason GetLayoutReason(WORD layoutType) {
    return layoutType == kLayoutBooklet  ? kReasonSwitchOffBooklet
           : layoutType == kLayoutPoster ? kReasonSwitchOffPoster
                                         : kReasonSwitchOffNup;
}

using Rule = void (*)(const RuleTerms&);

// paper_rules.cpp
void CheckOrientation(const RuleTerms& rule);
void CheckPaperType(const RuleTerms& rule);
// tray_rules.cpp
void CheckOptionalTrays(const RuleTerms& rule);
void CheckTrayOptions(const RuleTerms& rule);
// source_rules.cpp
void CheckSeparator(const RuleTerms& rule);
void CheckPaperSource(const RuleTerms& rule);
void CheckEndPages(const RuleTerms& rule);
// special_pages_rule.cpp
void CheckSpecialPages(const RuleTerms& rule);
// cover_rule.cpp
void FitCoversToPaper(const RuleTerms& rule);
void CheckCovers(const RuleTerms& rule);
// layout_rules.cpp
void CheckLayout(const RuleTerms& rule);
void CheckDuplex(const RuleTerms& rule);
void CheckScaling(const RuleTerms& rule);
// finishing_rules.cpp
void CheckStapler(const RuleTerms& rule);
void CheckOffset(const RuleTerms& rule);
void CheckHolePunching(const RuleTerms& rule);
void CheckSorting(const RuleTerms& rule);
void CheckManualMargins(const RuleTerms& rule);
// output_rules.cpp
void CheckOutputBin(const RuleTerms& rule);
void CheckOutputOption(const RuleTerms& rule);
// copies_rule.cpp
void CheckCopies(const RuleTerms& rule);
// colour_rules.cpp
void CompleteColorMode(CDevModeStates& settings);
void CheckQuality(const RuleTerms& rule);
void CheckColorAdjustment(const RuleTerms& rule);
void CheckColorMode(const RuleTerms& rule);
void CheckDocumentType(const RuleTerms& rule);
// storage_rules.cpp
void CheckPrinterMemory(const RuleTerms& rule);
void CheckStoredJobs(const RuleTerms& rule);
void CheckAccountingPort(const RuleTerms& rule);
// eco_rules.cpp
void CheckEcoPreview(const RuleTerms& rule);
void CheckEcoPrinting(const RuleTerms& rule);
void CheckEcoType(const RuleTerms& rule);
