// Colour and quality: adjustment, matching, mode, quality, compression, colour of single pages.
#pragma once

#include "platform/types/basic_types.h"

enum ColorMatchingMethod : WORD {
    kMatchingDefault = 0,
    kMatchingIcm = 1,
    kMatchingRgbTable = 2,
    kMatchingRegionalTable = 3,
    kMatchingUserProfile = 4,
};

enum RenderingIntent : WORD {
    kIntentSaturation = 1,
    kIntentPerceptual = 2,
    kIntentColorimetric = 3,
};

enum RasterCompressionLevel : WORD {
    kCompressionAuto = 0,
    kCompressionMinimum = 1,
    kCompressionMiddle = 2,
    kCompressionMaximum = 3,
    kCompressionWithoutColor = 4,  // the default of printers without colour, and theirs alone
};

inline constexpr WORD kNeutralLevel = 50;
inline constexpr WORD kMaxLevel = 100;

#pragma pack(push, 2)

// Levels from 0 to 100.
struct AdjustmentLevelsData {
    WORD Brightness;
    WORD Contrast;
    WORD Saturation;
    WORD Red;    // against cyan
    WORD Green;  // against magenta
    WORD Blue;   // against yellow
    WORD Mode;   // carried along
};
static_assert(sizeof(AdjustmentLevelsData) == 14);

struct ColorMatchingData {
    WORD Method;
    WORD Intent;
    WORD RgbTable;
    WORD RegionalTable;
    WORD IcmMethod;
    WCHAR ProfileName[33];  // without folder and extension
    WORD CmykBypass;
    WORD RgbSimulation;
    WORD ProfileFolderKind;
};
static_assert(sizeof(ColorMatchingData) == 82);

struct ColorModeData {
    WORD Color;  // 0: grayscale
    WORD BlackOptimization;
};
static_assert(sizeof(ColorModeData) == 4);

struct QualityData {
    WORD Quality;  // value of the model's quality item
    WORD Glossy;
};
static_assert(sizeof(QualityData) == 4);

// The pages that print in colour, or in grayscale. No range: all of them.
struct PageColorMonoData {
    WORD Mode;  // 1 colour, 0 grayscale
    WCHAR Range[128];
};
static_assert(sizeof(PageColorMonoData) == 258);

#pragma pack(pop)

using RasterCompressionData = WORD;  // a RasterCompressionLevel, or a value of the model's item
