// The settings that are one word, with their defaults, in the order in which they are set and
// validated.
#pragma once

#include <iterator>

#include "interfaces/feature_ids.h"
#include "platform/types/basic_types.h"

struct DefaultValue {
    CapabilityType feature;
    WORD value;
};

inline constexpr DefaultValue DevModeDefaultsTable[] = {
    {kFeatureCollate, 1},
    {kFeatureRasterCompression, 0},  // kCompressionWithoutColor without colour
    {kFeatureTemperature, 0},
    {kFeatureCopies, 1},
    {kFeatureColorCopies, 1},
    {kFeatureGrayCopies, 0},
    {kFeatureOverspray, 5},
    {kFeatureDryTime, 6},
    {kFeatureInkVolume, 4},
    {kFeatureJobTimeout, 0},
    {kFeatureWaitTimeout, 300},
    {kFeatureMaxFontSize, 600},
    {kFeatureMinFontSize, 100},
    {kFeatureDriverTonerSave, 0},
    {kFeaturePowerSave, 0},
    {kFeatureEcoPrintingPreview, 0},
    {kFeatureBriskRasterCompression, 1},
    {kFeatureDuplexUnit, 0},
    {kFeatureHighAltitude, 0},
    {kFeatureOptionalHDD, 0},
    {kFeatureErrorHandler, 1},
    {kFeatureNegativeOutput, 0},
    {kFeatureConvertGrayGraphics, 0},
    {kFeatureSendCTRLDBefore, 0},
    {kFeatureSendCTRLDAfter, 1},
    {kFeatureConvertGrayText, 0},
    {kFeatureAddEuroCurrency, 0},
    {kFeaturePassThrough, 1},
    {kFeatureHighCoverageMode, 0},
    {kFeatureDarkenText, 0},
    {kFeatureBannerSheet, 0},
    {kFeatureAllTextBlack, 0},
    {kFeaturePrinterFonts, 1},
    {kFeatureJamReprint, 0},
    {kFeatureBlackOnly, 0},
    {kFeatureGrayscaleEnhancement, 0},
    {kFeatureJobEncryption, 0},
    {kFeaturePrinterMemory, 0},
    {kFeatureOptionalOutputBin, 0},
    {kFeatureFinisher, 0},
    {kFeatureOffset, 0},
    {kFeaturePrintOrder, 0},
    {kFeaturePaperSource, 7},
    {kFeaturePaperType, 0},
    {kFeatureOutputBin, 0},
    {kFeatureTrueTypeMode, 0},  // 1 for Chinese, Japanese and Korean
    {kFeaturePrintDensity, 0},
    {kFeatureTonerSave, 0},
    {kFeatureEmulationLanguage, 0xFFFF},
    {kFeaturePostScriptLanguage, 3},
    {kFeatureOutputProtocol, 0},
    {kFeatureOutputOption, 0},
    {kFeatureFineEdgeTrapping, 1},
    {kFeatureFineEdge, 1},
    {kFeatureFineTrapping, 1},
    {kFeatureOptionalHolePunch, 0},
    {kFeatureSortOptions, 0},
    {kFeatureBookletFinishing, 0},
    {kFeatureHalftoneScreen, 0},
    {kFeatureMailBox, 0},
    {kFeatureMultiBinMode, 0},
    {kFeatureGraphicsMode, 0},
    {kFeaturePrintOptimizations, 1},
    {kFeatureSkipBlankPages, 0},
    {kFeatureOptionalInnerOutputBin, 0},
    {kFeatureRAMDisk, 0},
    {kFeatureInternalUSBMemory, 0},
    {kFeatureEcoPrintingConfirm, 0},
    {kFeatureEMFSpooling, 1},
    {kFeatureAMPVCollector, 1},
    {kFeatureMonivex, 1},
    {kFeatureAutoConfiguration, 1},
    {kFeatureLiveUpdate, 1},
    {kFeatureDocumentType, 0},
    {kFeaturePatternOptimizer, 0},
    {kFeatureGrayscaleAlways, 0},
    {kFeatureApplicationColorMode, 1},
    {kFeatureXLDPrinterModelAutoSelect, 1},
};
static_assert(std::size(DevModeDefaultsTable) == 78);
