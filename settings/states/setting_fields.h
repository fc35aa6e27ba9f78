// Where a setting stands inside its feature's block, and by which id the printer's model knows it.
#pragma once

#include <cstddef>

#include "blocks/colour_blocks.h"
#include "blocks/cover_blocks.h"
#include "blocks/device_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/finishing_blocks.h"
#include "blocks/job_blocks.h"
#include "blocks/layout_blocks.h"
#include "interfaces/feature_ids.h"
#include "platform/types/basic_types.h"

// A range of bytes in a block. Most features are one word, or begin with the one that matters:
// their id alone names it.
struct ConstraintField {
    constexpr ConstraintField(CapabilityType id) : feature(id), model(id) {}
    constexpr ConstraintField(CapabilityType id, std::size_t place,
                              std::size_t bytes = sizeof(WORD))
        : ConstraintField(id, place, bytes, id) {}
    constexpr ConstraintField(CapabilityType id, std::size_t place, std::size_t bytes,
                              CapabilityType modelId)
        : feature(id),
          offset(static_cast<WORD>(place)),
          size(static_cast<WORD>(bytes)),
          model(modelId) {}

    CapabilityType feature;
    WORD offset = 0;
    WORD size = sizeof(WORD);
    CapabilityType model;  // constraints call this field by another id than its block
};

class IDevMode;

// A field of one word; 0 when the settings don't hold it.
WORD ReadField(IDevMode* settings, const ConstraintField& field);

// The whole record of a feature.
template <class Record>
constexpr ConstraintField WholeBlock(CapabilityType id) {
    return {id, 0, sizeof(Record)};
}

namespace field {

inline constexpr std::size_t kWord = sizeof(WORD);

// Covers
inline constexpr ConstraintField kCoverOption{kFeatureCoverPage, offsetof(CoverPageData, Option),
                                              kWord, kFeatureCoverOption};
inline constexpr ConstraintField kCoverType{kFeatureCoverPage, offsetof(CoverPageData, Type), kWord,
                                            kFeaturePaperType};
inline constexpr ConstraintField kCoverSource{kFeatureCoverPage, offsetof(CoverPageData, Source),
                                              kWord, kFeaturePaperSource};
inline constexpr ConstraintField kCoverSize{kFeatureCoverPage, offsetof(CoverPageData, Size), kWord,
                                            kFeaturePaperSize};
inline constexpr ConstraintField kSeparatorSource{kFeatureTransparencySeparator,
                                                  offsetof(SeparatorData, Source)};

// First and last page
constexpr ConstraintField PageSource(CapabilityType id) {
    return {id, offsetof(EndPageData, Source), kWord, kFeaturePaperSource};
}
constexpr ConstraintField PageType(CapabilityType id) {
    return {id, offsetof(EndPageData, Type), kWord, kFeaturePaperType};
}

// Pages on sheets
inline constexpr ConstraintField kDuplexReverse{kFeatureDuplex, offsetof(DuplexData, Reverse),
                                                kWord, kFeatureDuplexReverse};
inline constexpr ConstraintField kLayoutBorder{
    kFeatureLayoutOptions, offsetof(LayoutOptionsData, Border), kWord, kFeatureNupBorder};
inline constexpr ConstraintField kFoldMethod{
    kFeatureLayoutOptions, offsetof(LayoutOptionsData, FoldMethod), kWord, kFeatureFoldMethod};
inline constexpr ConstraintField kRotation{kFeatureOrientation,
                                           offsetof(OrientationData, Rotation)};
inline constexpr ConstraintField kScalingPercentage{kFeatureScaling,
                                                    offsetof(ScalingData, Percentage)};
// Paper size and type follow what the chosen tray holds.
inline constexpr ConstraintField kTrayPaper{kFeatureScaling, offsetof(ScalingData, Automatic)};
inline constexpr ConstraintField kFittedSize{kFeatureScaling, offsetof(ScalingData, Target)};

// Colour and quality
inline constexpr ConstraintField kGlossy{kFeatureQuality, offsetof(QualityData, Glossy), kWord,
                                         kFeatureGlossyPrinting};

// Finishing
inline constexpr ConstraintField kStaplePosition{kFeatureStapler, offsetof(StaplerData, Position),
                                                 kWord, kFeatureStaplePosition};
inline constexpr ConstraintField kPunchPosition{kFeatureHolePunching, offsetof(PunchData, Position),
                                                kWord, kFeatureHolePunchingPosition};
inline constexpr ConstraintField kBindingSame{kFeatureManualMargin,
                                              offsetof(ManualMarginData, BindingSame)};
inline constexpr ConstraintField kShiftSame{kFeatureManualMargin,
                                            offsetof(ManualMarginData, ShiftSame)};
inline constexpr ConstraintField kNumberingPosition{kFeatureCopySetNumbering,
                                                    offsetof(CopySetNumberingData, Position)};

// Jobs. The print mode's own fields follow those that it shares with held jobs.
inline constexpr ConstraintField kUserBox{kFeaturePrintMode, sizeof(PrintHoldData)};
inline constexpr ConstraintField kConfirmPrint{kFeaturePrintMode, sizeof(PrintHoldData) + kWord};
inline constexpr ConstraintField kAccountingConfirm{kFeatureJobAccounting,
                                                    offsetof(JobAccountingData, Confirm)};
inline constexpr ConstraintField kAdminAccounting{kFeatureJobAccounting,
                                                  offsetof(JobAccountingData, AdminAccounting)};

}  // namespace field
