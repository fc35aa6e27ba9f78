// The part of a DEVMODE that is the driver's own: a head, then one block for each feature.
//
// Blocks hold job passwords and PINs. Nothing of them is ever logged or dumped.
#pragma once

#include <array>
#include <cstddef>

#include "blocks/colour_blocks.h"
#include "blocks/cover_blocks.h"
#include "blocks/device_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/finishing_blocks.h"
#include "blocks/job_blocks.h"
#include "blocks/layout_blocks.h"
#include "blocks/watermark_blocks.h"
#include "interfaces/feature_ids.h"

inline constexpr DWORD kPrivateSignature = 0x4D445348;
inline constexpr WORD kPrivateVersion = 1;

#pragma pack(push, 2)
struct PrivateHead {
    DWORD Signature;
    WORD Version;
    WORD Preinstalled;
    DWORD Checksum;
    DWORD CapabilityFlags;
    DWORD SecureReleaseMode;
    DuplexData Duplex;  // of both duplex features, also while the other one is in effect
    DuplexData DuplexManual;
    WORD FontTableSize;
};
#pragma pack(pop)

struct PrivateBlock {
    CapabilityType first;
    CapabilityType last;
    WORD size;
};

constexpr WORD kLongestFontTable = 4096;

// Stored DEVMODEs and presets rely on this order and these sizes.
constexpr PrivateBlock kPrivateBlocks[] = {
    {kFeatureAdjustmentLevels, kFeatureAdjustmentLevels, sizeof(AdjustmentLevelsData)},
    {kFeatureBannerSheet, kFeatureBlackOnly, sizeof(WORD)},
    {kFeatureColorCopies, kFeatureColorCopies, sizeof(WORD)},
    // Filled by earlier releases only: the cover is the end of the special pages.
    {kFeatureCoverPage, kFeatureCoverPage, sizeof(CoverPageData)},
    {kFeatureDarkenText, kFeatureDarkenText, sizeof(WORD)},
    {kFeatureDuplexUnit, kFeatureFinisher, sizeof(WORD)},
    {kFeatureFirstPage, kFeatureLastPage, sizeof(EndPageData)},
    {kFeatureGrayCopies, kFeatureHighAltitude, sizeof(WORD)},
    {kFeatureJobAccounting, kFeatureJobAccounting, sizeof(JobAccountingData)},
    {kFeatureLayoutOptions, kFeatureLayoutOptions, sizeof(LayoutOptionsData)},
    {kFeatureScaling, kFeatureScaling, sizeof(ScalingData)},
    {kFeatureOffset, kFeatureOptionalHDD, sizeof(WORD)},
    {kFeatureOptionalTray, kFeatureOptionalTray, sizeof(OptionalTrayData)},
    {kFeatureOutputForm, kFeatureOutputForm, sizeof(OutputFormData)},
    {kFeatureOverlay, kFeatureOverlay, sizeof(OverlayData)},
    {kFeatureJamReprint, kFeatureJamReprint, sizeof(WORD)},
    {kFeaturePowerSave, kFeaturePreviewLayout, sizeof(WORD)},
    {kFeatureAllTextBlack, kFeaturePrintDensity, sizeof(WORD)},
    {kFeaturePrintOrder, kFeaturePrintOrder, sizeof(WORD)},
    {kFeatureQuality, kFeatureQuality, sizeof(QualityData)},
    {kFeatureRasterCompression, kFeatureCMS40, sizeof(WORD)},
    {kFeatureStapler, kFeatureStapler, sizeof(StaplerData)},
    {kFeatureTonerSave, kFeatureTonerSave, sizeof(WORD)},
    {kFeatureTransparencySeparator, kFeatureTransparencySeparator, sizeof(SeparatorData)},
    {kFeatureTrueTypeMode, kFeatureTrueTypeMode, sizeof(WORD)},
    {kFeatureWatermark, kFeatureWatermark, sizeof(WatermarkData)},
    {kFeaturePrinterMemory, kFeatureOutputOption, sizeof(WORD)},
    {kFeatureSubstitutionTable, kFeatureSubstitutionTable, kLongestFontTable},
    {kFeatureAvailableMemory, kFeatureAvailableMemory, sizeof(AvailableMemoryData)},
    {kFeatureOutputProtocol, kFeaturePassThrough, sizeof(WORD)},
    {kFeaturePageColorMono, kFeaturePageColorMono, sizeof(PageColorMonoData)},
    {kFeaturePostScriptLanguage, kFeaturePostScriptLanguage, sizeof(WORD)},
    {kFeatureHolePunching, kFeatureHolePunching, sizeof(PunchData)},
    {kFeatureBookletFinishing, kFeatureSkipBlankPages, sizeof(WORD)},
    {kFeaturePrintMode, kFeaturePrintMode, sizeof(PrintModeData)},
    {kFeatureSortOptions, kFeatureSortOptions, sizeof(WORD)},
    {kFeatureManualMargin, kFeatureManualMargin, sizeof(ManualMarginData)},
    {kFeatureCopySetNumbering, kFeatureCopySetNumbering, sizeof(CopySetNumberingData)},
    {kFeatureDriverTonerSave, kFeatureDriverTonerSave, sizeof(WORD)},
    {kFeatureSpecialPages, kFeatureSpecialPages, sizeof(SpecialPagesData)},
    {kFeatureMultiBinMode, kFeatureMailBox, sizeof(WORD)},
    {kFeatureGraphicsMode, kFeaturePrintOptimizations, sizeof(WORD)},
    {kFeatureJobEncryption, kFeatureInternalUSBMemory, sizeof(WORD)},
    {kFeatureEcoPrintingPreview, kFeatureEcoPrintingPreview, sizeof(DWORD)},
    {kFeatureFineEdge, kFeatureFineTrapping, sizeof(WORD)},
    {kFeatureEcoPrintingConfirm, kFeatureEcoPrintingConfirm, sizeof(DWORD)},
    {kFeatureEMFSpooling, kFeatureAutoConfiguration, sizeof(DWORD)},
    {kFeatureDocumentType, kFeaturePatternOptimizer, sizeof(WORD)},
    {kFeatureApplicationColorMode, kFeatureApplicationColorMode, sizeof(WORD)},
    {kFeatureTemperature, kFeatureTemperature, sizeof(WORD)},
    {kFeatureXLDPrinterModelAutoSelect, kFeatureXLDPrinterModelAutoSelect, sizeof(WORD)},
};

// One number. Features of one value are read and written as words too, whatever they are stored as.
constexpr bool IsLongNumber(DWORD id) {
    return id == kFeatureEcoPrintingPreview || id == kFeatureEcoPrintingConfirm ||
           (id >= kFeatureEMFSpooling && id <= kFeatureAutoConfiguration);
}

// The public fields hold only a part of these features. The words that they lack are kept here.
struct AddedWords {
    CapabilityType feature;
    WORD offset;  // in the feature's block
    WORD size;
};

constexpr AddedWords kAddedWords[] = {
    {kFeatureAdjustmentColorMatching, offsetof(ColorMatchingData, Method), sizeof(WORD)},
    {kFeatureAdjustmentColorMatching, offsetof(ColorMatchingData, RgbTable), 2 * sizeof(WORD)},
    {kFeatureAdjustmentColorMatching, offsetof(ColorMatchingData, ProfileName),
     sizeof(ColorMatchingData) - offsetof(ColorMatchingData, ProfileName)},
    {kFeatureColorMode, offsetof(ColorModeData, BlackOptimization), sizeof(WORD)},
    {kFeatureOrientation, offsetof(OrientationData, Rotation), 2 * sizeof(WORD)},
    {kFeaturePaperSize, offsetof(PaperSizeData, Inch), sizeof(WORD)},
    {kFeatureEcoPrinting, offsetof(EcoPrintingData, EcoType), 2 * sizeof(WORD)},
    {kFeatureEcoPrinting, offsetof(EcoPrintingData, Password), sizeof(EcoPrintingData::Password)},
};

// Where a feature's bytes stand behind the head. Size 0: it has none there.
struct PrivatePlace {
    WORD offset;
    WORD size;
};

struct PrivateLayout {
    std::array<PrivatePlace, kLastFeatureId + 1> blocks{};
    std::array<WORD, std::size(kAddedWords)> addedWords{};
    WORD size = sizeof(PrivateHead);
};

constexpr PrivateLayout MakePrivateLayout() {
    PrivateLayout layout;
    for (const PrivateBlock& block : kPrivateBlocks) {
        for (DWORD id = block.first; id <= block.last; ++id) {
            layout.blocks[id] = {layout.size, block.size};
            layout.size += block.size;
        }
    }
    for (std::size_t i = 0; i < std::size(kAddedWords); ++i) {
        layout.addedWords[i] = layout.size;
        layout.size += kAddedWords[i].size;
    }
    layout.size = (layout.size + 3) / 4 * 4;  // whole double words
    return layout;
}

inline constexpr PrivateLayout kPrivateLayout = MakePrivateLayout();
