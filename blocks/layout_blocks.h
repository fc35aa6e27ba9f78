// How pages lie on sheets: layout, duplex, orientation, scaling.
//
// Settings come from applications and files too, so a field may hold any number. The Known…
// functions give a value that a table can be indexed with; the record itself stays as it is.
#pragma once

#include <optional>

#include "blocks/paper_blocks.h"

enum LayoutType : WORD {
    kLayoutSinglePage = 0,
    kLayoutNup = 1,
    kLayoutPoster = 2,
    kLayoutBooklet = 3,
    kLayoutPreformattedBooklet = 4,
};

// Where the next page goes on a side. Two pages on a landscape sheet know down and up only.
enum PageOrderCode : WORD {
    kOrderRightThenDown = 0,
    kOrderDownThenRight = 1,
    kOrderLeftThenDown = 2,
    kOrderDownThenLeft = 3,
    kOrderUp = 4,
};

enum FoldMethod : WORD { kFoldAllAtOnce = 0, kFoldInSets = 1 };
enum BookletFinishing : WORD { kBookletUnfolded = 0, kBookletFold = 1, kBookletFoldStitch = 2 };

enum DuplexMode : WORD {
    kDuplexOff = 0,
    kDuplexLongEdge = 1,
    kDuplexShortEdge = 2,
    kDuplexPrinterDefault = 3,
};
constexpr bool IsTwoSided(WORD duplexMode) {
    return duplexMode == kDuplexLongEdge || duplexMode == kDuplexShortEdge;
}

enum PageOrientation : WORD { kPortrait = 1, kLandscape = 2 };
enum ScalingType : WORD { kScalingFitToPage = 0, kScalingPercentage = 1 };

#pragma pack(push, 2)

// Lengths are tenths of a millimetre.
struct LayoutOptionsData {
    WORD Type;
    WORD PagesPerSideIndex;  // see PagesPerSide
    WORD Border;             // value of the model's border item
    WORD PageOrder;
    WORD PosterIndex;  // see PosterSheets
    WORD PosterOverlap;
    WORD FoldMethod;
    WORD SheetsPerSet;
    WORD NonReducedBooklet;
    WORD Gutter;
    WORD PassRightPage;             // a booklet bound on the right
    WORD BookletPagesPerSideIndex;  // these three: for the pages of a booklet
    WORD BookletBorder;
    WORD BookletPageOrder;
    WORD Inch;
};
static_assert(sizeof(LayoutOptionsData) == 30);

struct DuplexData {
    WORD Mode;
    WORD Reverse;
};
static_assert(sizeof(DuplexData) == 4);

struct OrientationData {
    WORD Orientation;
    WORD Rotation;  // degrees: 0, 90 or 180
    WORD Mirror;
};
static_assert(sizeof(OrientationData) == 6);

struct ScalingData {
    WORD Type;
    WORD Percentage;
    WORD MinimizeMargins;
    WORD Automatic;
    PaperSizeData Target;  // the paper that a page is fitted to
};
static_assert(sizeof(ScalingData) == 80);

#pragma pack(pop)

inline constexpr WORD kMaxPosterOverlap = 254;
inline constexpr WORD kMaxSheetsPerSet = 15;
inline constexpr WORD kMinScalingPercentage = 25;
inline constexpr WORD kMaxScalingPercentage = 400;

// Counts behind the stored indexes, and back: nothing for a count that can't be chosen.
inline constexpr WORD kPagesPerSide[] = {1, 2, 4, 6, 9, 16};
inline constexpr WORD kPosterSheets[] = {1, 4, 9, 16};

WORD PagesPerSide(WORD index);
WORD PosterSheets(WORD index);
std::optional<WORD> FindPagesPerSideIndex(int pages);
std::optional<WORD> FindPosterIndex(int sheets);

WORD KnownLayoutType(WORD type);
WORD KnownPagesPerSideIndex(WORD index);
WORD KnownPageOrder(WORD order);
WORD KnownPosterIndex(WORD index);
WORD KnownFoldMethod(WORD method);
WORD KnownBookletFinishing(WORD finishing);
WORD KnownDuplexMode(WORD mode);
WORD KnownOrientation(WORD orientation);
WORD KnownRotation(WORD rotation);
