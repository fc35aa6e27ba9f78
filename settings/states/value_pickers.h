// What an output bin and the place of a staple or hole must suit.
#pragma once

#include <array>

#include "settings/states/job_media.h"
#include "settings/states/setting_fields.h"

// Settings that can forbid a bin, in the order in which they are put back when the bin stays. The
// range is what goes back; its first word is what counts.
inline constexpr std::array<ConstraintField, 10> kBinPartners = {{
    kFeatureOptionalOutputBin,
    kFeatureOptionalInnerOutputBin,
    kFeatureFinisher,
    kFeatureMailBox,
    kFeatureBookletFinishing,
    WholeBlock<DuplexData>(kFeatureDuplex),
    kFeaturePaperSource,
    WholeBlock<StaplerData>(kFeatureStapler),
    WholeBlock<PunchData>(kFeatureHolePunching),
    kFeatureSortOptions,
}};

struct OutputBinContext {
    std::array<WORD, kBinPartners.size()> partners;
    WORD layout;  // both kinds of booklet are one
    bool percentScaling;
    JobMedia media;
};

struct BinConflicts {
    std::array<bool, kBinPartners.size()> partners;
    bool layout;
    bool percentScaling;
    bool fitToPage;
    MediaConflicts media;

    bool Any() const;
};

struct FinishingPositionContext {
    WORD kind;  // of stapling or punching
    WORD size;
    WORD orientation;  // of the sheet
};

// A paper has constraints for each way in which it is fed. Which one counts for a staple or hole
// depends on where it is and on how the sheet lies.
constexpr DWORD GetFeedPaperId(WORD position, WORD sheetOrientation) {
    return (sheetOrientation == kPortrait) == (position == kBindingTop) ? kFeaturePaperSizeSEF
                                                                        : kFeaturePaperSizeLEF;
}
