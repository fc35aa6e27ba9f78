// Tells before a choice is made whether it would last.
#include "settings/rules/value_trial.h"

#include <algorithm>
#include <iterator>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "settings/rules/dev_mode.h"
#include "settings/rules/field_copies.h"

namespace {

constexpr std::size_t kWord = sizeof(WORD);

constexpr ConstraintField kFirstException{kFeatureSpecialPages,
                                          offsetof(SpecialPagesData, Exceptions)};
constexpr ConstraintField kExceptionSource{kFeatureSpecialPages, kFirstException.offset + kWord};
// The size of 1 narrows this field to a single byte of the record.
constexpr ConstraintField kExceptionDuplex{
    kFeatureSpecialPages, kFirstException.offset + offsetof(ExceptionRecord, Duplex), 1};
// The offset within the record serves as the offset within the block, which works for the first
// insert because it stands at the start. The tray fields below reach the first entry in the same
// way.
constexpr ConstraintField kInsertSource{kFeatureSpecialPages, offsetof(InsertRecord, Source)};
constexpr ConstraintField kSpecialCover{kFeatureSpecialPages, offsetof(SpecialPagesData, Cover)};
constexpr ConstraintField kSpecialCoverOption{kFeatureSpecialPages, kSpecialCover.offset + kWord};
constexpr ConstraintField kTraySize{kFeatureAdvancedTrayOptions,
                                    offsetof(AdvancedTrayOptionEntry, Size)};
constexpr ConstraintField kTrayType{kFeatureAdvancedTrayOptions,
                                    offsetof(AdvancedTrayOptionEntry, Type)};

// Trays count from 0 here: the second one is TrayField(1) and stands one word, 2 bytes, into the
// block.
constexpr ConstraintField TrayField(std::size_t tray) {
    return {kFeatureOptionalTray, tray * kWord};
}

// Ids that pages try values for, and the field that takes the value. Some ids stand for one field
// of a larger block.
constexpr struct {
    WORD id;
    // Probe passes this field's feature on as the trigger, not the id of the row. A trial of
    // kFieldCoverType is thus validated as a change of the feature that field::kCoverType belongs
    // to.
    ConstraintField field;
} kTrialFields[] = {
    {kFeatureColorMode, kFeatureColorMode},
    {kFeatureCoverPage, kFeatureCoverPage},
    {kFeatureDuplex, kFeatureDuplex},
    {kFeatureLayoutOptions, kFeatureLayoutOptions},
    {kFeatureOffset, kFeatureOffset},
    {kFeatureOptionalTray, kFeatureOptionalTray},
    {kFeatureOrientation, field::kRotation},
    {kFeaturePaperSize, kFeaturePaperSize},
    {kFeaturePaperSource, kFeaturePaperSource},
    {kFeaturePaperType, kFeaturePaperType},
    {kFeaturePrintHold, kFeaturePrintHold},
    {kFeaturePrintOrder, kFeaturePrintOrder},
    {kFeatureQuality, kFeatureQuality},
    {kFeatureOutputBin, kFeatureOutputBin},
    {kFeatureOptionalOutputBin, kFeatureOptionalOutputBin},
    {kFeatureStapler, kFeatureStapler},
    {kFeatureTonerSave, kFeatureTonerSave},
    {kFeatureHolePunching, kFeatureHolePunching},
    {kFeatureSkipBlankPages, kFeatureSkipBlankPages},
    {kFeatureSortOptions, kFeatureSortOptions},
    {kFieldCoverSize, field::kCoverSize},
    {kFieldCoverType, field::kCoverType},
    {kFieldCoverSource, field::kCoverSource},
    {kFieldFirstPageType, field::PageType(kFeatureFirstPage)},
    {kFieldFirstPageSource, field::PageSource(kFeatureFirstPage)},
    {kFieldLastPageType, field::PageType(kFeatureLastPage)},
    {kFieldLastPageSource, field::PageSource(kFeatureLastPage)},
    {kFeatureTransparencySeparatorSource, field::kSeparatorSource},
    {kFeatureOptionalTray2, TrayField(1)},
    {kFeatureOptionalTray3, TrayField(2)},
    {kFeatureOptionalTray4, TrayField(3)},
    {kFeatureOptionalTray5, TrayField(4)},
    {kFeatureOptionalTray6, TrayField(5)},
    {kFieldExceptionType, kFirstException},  // its paper type
    {kFieldSpecialCoverMode, kSpecialCover},
    {kFieldExceptionSource, kExceptionSource},
    {kFieldExceptionDuplex, kExceptionDuplex},
    {kFieldInsertType, kFeatureSpecialPages},  // the paper type of the first insert
    {kFieldInsertSource, kInsertSource},
    {kFeatureHolePunchingPosition, field::kPunchPosition},
    {kFeatureStaplePosition, field::kStaplePosition},
    {kFieldBindingSame, field::kBindingSame},
    {kFieldShiftSame, field::kShiftSame},
};

// One trial on a copy that is used up by it: what is written to prepare the trial, and what
// validation corrects, stays in the copy. The original is only asked about the model and the
// automatic source, so a Trial should serve for a single Run.
class Trial {
public:
    Trial(IDevMode* copy, CDevModeStates& original, FeatureReasonList* reasons)
        : m_copy(copy), m_original(original), m_reasons(reasons) {}

    // Ids with a case here need the settings prepared, or a value of their own.
    DWORD Run(DWORD id, LONGLONG value) {
        // The value is wide because the tray entry ids pass a pointer in it. For the other ids the
        // low word is enough.
        const WORD word = static_cast<WORD>(value);
        switch (id) {
            case kFeatureScaling:
                // Zero asks for scaling by percentage; any other value is the number of a paper to
                // fit to.
                return word == 0 ? Probe(kFeatureScaling, kScalingPercentage) : TryFitToPage(word);
            case kFieldLargestScaling:
                // The type has to be set first. If the copy were still fitted to a page, the
                // largest percentage would be validated under the wrong kind of scaling.
                WriteFeatureWord(m_copy, kFeatureScaling, kScalingPercentage);
                return Probe(field::kScalingPercentage, kMaxScalingPercentage);
            case kFeaturePrintMode:
                // A store flag left over from the current settings would otherwise be validated
                // together with a mode that doesn't store.
                if (word != kJobStorePrint)
                    WriteFeatureWord(m_copy,
                                     {kFeaturePrintMode, offsetof(PrintHoldData, StoreFlag)}, 0);
                return Probe(kFeaturePrintMode, word);
            case kFeatureCoverOption:
                SwitchCoversOn();
                return Probe(field::kCoverOption, word);
            case kFieldSpecialCoverOption:
                SwitchCoversOn();
                // The field lies in the special pages, but validation is told that the cover
                // option changed, so the trigger is given here.
                return Probe(kSpecialCoverOption, word, kFeatureCoverOption);
            case kFieldTrayEntrySize:
            case kFieldTrayEntryType:
                // For these two ids the caller must pass the address of an entry that lives until
                // the call returns.
                return TryTrayEntry(id, reinterpret_cast<const AdvancedTrayOptionEntry*>(value));
            case kFeatureSpecialPages:
                return TrySpecialPages(value);
            case kFieldFullBrightness:
                return Probe(kFeatureAdjustmentLevels, kMaxLevel);
            case kFieldFullSaturation:
                return Probe({kFeatureAdjustmentLevels, offsetof(AdjustmentLevelsData, Saturation)},
                             kMaxLevel);
        }
        const auto* trial = std::find_if(std::begin(kTrialFields), std::end(kTrialFields),
                                         [id](const auto& row) { return row.id == id; });
        // An id without a case or a row is reported as free, and nothing is validated for it.
        return trial == std::end(kTrialFields) ? kValueFree : Probe(trial->field, word);
    }

private:
    DWORD Probe(const ConstraintField& field, WORD value, DWORD trigger = 0) {
        // A trigger of 0 stands for the feature that the field belongs to.
        return ProbeFeatureValue(m_copy, field, &value, m_reasons,
                                 trigger ? trigger : DWORD{field.feature});
    }

    DWORD TryFitToPage(WORD paper) {
        WriteFeatureWord(m_copy, kFeatureScaling, kScalingFitToPage);
        return Probe(field::kFittedSize, paper);
    }

    // An option means nothing while there are no covers.
    void SwitchCoversOn() {
        // Covers that are already on keep their mode, so the option is tried with the mode the
        // user has.
        if (ReadField(m_copy, kFeatureCoverPage) == kCoverNone)
            WriteFeatureWord(m_copy, kFeatureCoverPage, kCoverFront);
    }

    DWORD TryTrayEntry(DWORD id, const AdvancedTrayOptionEntry* entry) {
        // The entry is set as a whole first, so that the size or type is validated beside the
        // entry's other fields and not beside those of an older entry.
        m_copy->SetFeatureData(kFeatureAdvancedTrayOptions, entry, sizeof(*entry));
        return id == kFieldTrayEntrySize ? Probe(kTraySize, entry->Size)
                                         : Probe(kTrayType, entry->Type);
    }

    // Each kind of special page is possible when one of its simplest forms is.
    DWORD TrySpecialPages(LONGLONG kind) {
        const WORD source = m_original.GetAutoSource();
        // A kind other than 0, 1 or 2 keeps this result and counts as possible.
        DWORD result = kValueFree;
        if (kind == 0) {
            result = Probe(kInsertSource, source);
        } else if (kind == 2) {
            result = Probe(kExceptionSource, source);
        } else if (kind == 1) {
            if (!m_original.HasFeature(kFeatureCoverPage) ||
                !m_original.HasFeature(kFeatureCoverOption))
                return kValueRefused;
            // A refused mode may be followed by one that passes, and its reasons would then stand
            // beside a good result. So none are collected for covers.
            m_reasons = nullptr;
            result = kValueRefused;
            // The first mode that isn't refused ends the trials: if the front cover is refused and
            // the back cover passes, both together are no longer tried.
            for (const WORD mode : {kCoverFront, kCoverBack, kCoverFrontAndBack})
                if (result == kValueRefused) result = Probe(kSpecialCover, mode);
        }
        // That other settings would have to change is no obstacle here, so kValueChangesOthers is
        // reported as free.
        return result == kValueRefused ? kValueRefused : kValueFree;
    }

    IDevMode* m_copy;
    CDevModeStates& m_original;
    FeatureReasonList* m_reasons;
};

// --- Eco printing ---

// Is the value the one that eco printing uses for the setting?
bool IsEcoValue(CDevModeStates& settings, DWORD id, WORD value) {
    switch (id) {
        case kFeatureColorMode:
            return value == 0;
        case kFeatureDuplex:
            return IsTwoSided(value);
        case kFeatureTonerSave:
            return value == kTonerSaveOn;
        case kFeatureLayoutOptions:
            return settings.DoesEcoUseLayout(value);
        case kFeatureQuality: {
            const ValueList qualities = settings.GetItemValues(kFeatureQuality);
            // Eco printing goes with the last quality that the model lists: of three values it is
            // the one at index 2. An empty list matches nothing, and testing for it first keeps
            // the index from running below 0.
            return !qualities.IsEmpty() && value == qualities[qualities.GetSize() - 1];
        }
        case kFeatureSkipBlankPages:
            // Either state of this setting counts as ruled by eco printing, so the value isn't
            // looked at.
            return true;
        default:
            return false;
    }
}

}  // namespace

DWORD ProbeFeatureValue(IDevMode* settings, const ConstraintField& field, const void* value,
                        FeatureReasonList* reasons, DWORD trigger) {
    // Where the settings have no block for the feature, there is nothing to write or to validate,
    // and the value counts as free.
    if (settings->GetFeatureData(field.feature, nullptr, 0) == 0) return kValueFree;
    WriteFeatureField(settings, field, value);
    if (!settings->Validate(nullptr, nullptr, nullptr, reasons, nullptr, trigger, nullptr))
        return kValueFree;
    // Validation has corrected something. If the field still holds the value, other settings gave
    // way to it; if not, the value itself was put back.
    return HoldsField(settings, field, value) ? kValueChangesOthers : kValueRefused;
}

DWORD CDevMode::TryFeatureValue(DWORD id, LONGLONG value, FeatureReasonList* reasons) {
    // Cleared before anything is tried, so that reasons of an earlier call can't remain when this
    // one ends without validating.
    if (reasons) reasons->RemoveAll();
    const std::unique_ptr<IDevMode> copy(Clone(this, kPlainCopy));
    // The copy gets the same fallback settings as this object, so that corrections in the trial
    // end where real ones would.
    copy->SetScratchDevMode(GetScratchDevMode());
    copy->SetDefaultDevMode(GetDefaultDevMode());
    const DWORD result = Trial(copy.get(), *this, reasons).Run(id, value);
    // A refusal outweighs eco printing. Otherwise the answer for a value that eco printing uses
    // replaces both kValueFree and kValueChangesOthers.
    if (result != kValueRefused && IsEcoPrintingOn() && IsEcoControlledFeature(id) &&
        IsEcoValue(*this, id, static_cast<WORD>(value)))
        return kValueRuledByEco;
    return result;
}
