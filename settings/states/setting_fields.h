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
struct SettingField {
    constexpr SettingField(CapabilityType id) : feature(id), model(id) {}
    constexpr SettingField(CapabilityType id, std::size_t place, std::size_t bytes = sizeof(WORD))
        : SettingField(id, place, bytes, id) {}
    constexpr SettingField(CapabilityType id, std::size_t place, std::size_t bytes,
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
WORD ReadField(IDevMode* settings, const SettingField& field);

// The whole record of a feature.
template <class Record>
constexpr SettingField WholeBlock(CapabilityType id) {
    return {id, 0, sizeof(Record)};
}

namespace field {

inline constexpr std::size_t kWord = sizeof(WORD);

// Covers
inline constexpr SettingField kCoverOption{kFeatureCoverPage, offsetof(CoverPageData, Option),
                                           kWord, kFeatureCoverOption};
inline constexpr SettingField kCoverType{kFeatureCoverPage, offsetof(CoverPageData, Type), kWord,
                                         kFeaturePaperType};
inline constexpr SettingField kCoverSource{kFeatureCoverPage, offsetof(CoverPageData, Source),
                                           kWord, kFeaturePaperSource};
inline constexpr SettingField kCoverSize{kFeatureCoverPage, offsetof(CoverPageData, Size), kWord,
                                         kFeaturePaperSize};
inline constexpr SettingField kSeparatorSource{kFeatureTransparencySeparator,
                                               offsetof(SeparatorData, Source)};

// First and last page
constexpr SettingField PageSource(CapabilityType id) {
    return {id, offsetof(EndPageData, Source), kWord, kFeaturePaperSource};
}
constexpr SettingField PageType(CapabilityType id) {
    return {id, offsetof(EndPageData, Type), kWord, kFeaturePaperType};
}

// Pages on sheets
inline constexpr SettingField kDuplexReverse{kFeatureDuplex, offsetof(DuplexData, Reverse), kWord,
                                             kFeatureDuplexReverse};
inline constexpr SettingField kLayoutBorder{
    kFeatureLayoutOptions, offsetof(LayoutOptionsData, Border), kWord, kFeatureNupBorder};
inline constexpr SettingField kFoldMethod{
    kFeatureLayoutOptions, offsetof(LayoutOptionsData, FoldMethod), kWord, kFeatureFoldMethod};
inline constexpr SettingField kRotation{kFeatureOrientation, offsetof(OrientationData, Rotation)};
inline constexpr SettingField kScalingPercentage{kFeatureScaling,
                                                 offsetof(ScalingData, Percentage)};
// Paper size and type follow what the chosen tray holds.
inline constexpr SettingField kTrayPaper{kFeatureScaling, offsetof(ScalingData, Automatic)};
inline constexpr SettingField kFittedSize{kFeatureScaling, offsetof(ScalingData, Target)};

// Colour and quality
inline constexpr SettingField kGlossy{kFeatureQuality, offsetof(QualityData, Glossy), kWord,
                                      kFeatureGlossyPrinting};

// Finishing
inline constexpr SettingField kStaplePosition{kFeatureStapler, offsetof(StaplerData, Position),
                                              kWord, kFeatureStaplePosition};
inline constexpr SettingField kPunchPosition{kFeatureHolePunching, offsetof(PunchData, Position),
                                             kWord, kFeatureHolePunchingPosition};
inline constexpr SettingField kBindingSame{kFeatureManualMargin,
                                           offsetof(ManualMarginData, BindingSame)};
inline constexpr SettingField kShiftSame{kFeatureManualMargin,
                                         offsetof(ManualMarginData, ShiftSame)};
inline constexpr SettingField kNumberingPosition{kFeatureCopySetNumbering,
                                                 offsetof(CopySetNumberingData, Position)};

// Jobs. The print mode's own fields follow those that it shares with held jobs.
inline constexpr SettingField kUserBox{kFeaturePrintMode, sizeof(PrintHoldData)};
inline constexpr SettingField kConfirmPrint{kFeaturePrintMode, sizeof(PrintHoldData) + kWord};
inline constexpr SettingField kAccountingConfirm{kFeatureJobAccounting,
                                                 offsetof(JobAccountingData, Confirm)};
inline constexpr SettingField kAdminAccounting{kFeatureJobAccounting,
                                               offsetof(JobAccountingData, AdminAccounting)};

}  // namespace field
