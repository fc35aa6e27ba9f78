// The page part of every feature: id → maker. An id without a row is a feature without one.

#include <algorithm>

#include "features/colour/colour_mode.h"
#include "features/layout/copies.h"
#include "features/layout/document_type.h"
#include "features/layout/duplex.h"
#include "features/layout/layout_options.h"
#include "features/layout/orientation.h"
#include "features/layout/scaling.h"
#include "features/paper/device_custom_paper.h"
#include "features/paper/paper_size.h"
#include "features/paper/paper_source.h"
#include "features/paper/tray_options.h"
#include "framework/check_combo.h"
#include "framework/radio.h"
#include "framework/slider.h"
#include "framework/spin_field.h"

namespace {

using Maker = std::unique_ptr<IFeature> (*)(IConfigurator*, DWORD);

template <class Feature>
std::unique_ptr<IFeature> Make(IConfigurator* configurator, DWORD id) {
    return std::make_unique<Feature>(configurator, id);
}

struct FeatureRow {
    DWORD id;
    Maker make;
};

// By ascending id.
constexpr FeatureRow kFeatures[] = {
    {kFeatureBannerSheet, Make<CFeatureCheckCombo>},
    {kFeatureBlackOnly, Make<CFeatureCheckCombo>},
    {kFeatureColorMode, Make<CFeatureColorMode>},
    {kFeatureCopies, Make<CFeatureCopies>},
    {kFeatureColorCopies, Make<CFeatureCopies>},
    {kFeatureCollate, Make<CFeatureCheckCombo>},
    {kFeatureDarkenText, Make<CFeatureCheckCombo>},
    {kFeatureDuplex, Make<CFeatureDuplex>},
    {kFeatureDuplexManual, Make<CFeatureDuplex>},
    {kFeatureDuplexUnit, Make<CFeatureCheckCombo>},
    {kFeatureDryTime, Make<CFeatureTrackbar>},
    {kFeatureInkVolume, Make<CFeatureTrackbar>},
    {kFeatureOverspray, Make<CFeatureTrackbar>},
    {kFeatureEmulationLanguage, Make<CFeatureCheckCombo>},
    {kFeatureFinisher, Make<CFeatureCheckCombo>},
    {kFeatureGrayCopies, Make<CFeatureCopies>},
    {kFeatureGrayscaleAlways, Make<CFeatureCheck>},
    {kFeatureGrayscaleEnhancement, Make<CFeatureCheckCombo>},
    {kFeatureHighAltitude, Make<CFeatureCheckCombo>},
    {kFeatureLayoutOptions, Make<CFeatureLayoutOptions>},
    {kFeatureScaling, Make<CFeatureScalingOptions>},
    {kFeatureOffset, Make<CFeatureCheckCombo>},
    {kFeatureOptionalHDD, Make<CFeatureCheckCombo>},
    {kFeatureOrientation, Make<CFeatureOrientation>},
    {kFeatureJamReprint, Make<CFeatureCheckCombo>},
    {kFeaturePaperSize, Make<CFeaturePaperSize>},
    {kFeaturePaperSource, Make<CFeaturePaperSource>},
    {kFeaturePaperType, Make<CFeatureCheckCombo>},
    {kFeatureAllTextBlack, Make<CFeatureCheckCombo>},
    {kFeaturePrintDensity, Make<CFeatureRadioCap>},
    {kFeaturePrintOrder, Make<CFeatureCheckCombo>},
    {kFeatureOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureOptionalOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureOptionalInnerOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureFineEdgeTrapping, Make<CFeatureCheckCombo>},
    {kFeatureHighCoverageMode, Make<CFeatureCheckCombo>},
    {kFeatureTonerSave, Make<CFeatureRadioCap>},
    {kFeatureTrueTypeMode, Make<CFeatureRadioCap>},
    {kFeaturePrinterFonts, Make<CFeatureCheckCombo>},
    {kFeaturePrinterMemory, Make<CFeatureCheckCombo>},
    {kFeatureOutputOption, Make<CFeatureCheckCombo>},
    {kFeatureAvailableMemory, Make<CFeatureAvailableMemory>},
    {kFeatureOutputProtocol, Make<CFeatureCheckCombo>},
    {kFeatureJobTimeout, Make<CSimpleSpinEdit>},
    {kFeatureWaitTimeout, Make<CSimpleSpinEdit>},
    {kFeatureMaxFontSize, Make<CSimpleSpinEdit>},
    {kFeatureMinFontSize, Make<CSimpleSpinEdit>},
    {kFeatureErrorHandler, Make<CFeatureCheckCombo>},
    {kFeatureNegativeOutput, Make<CFeatureCheckCombo>},
    {kFeatureSendCTRLDBefore, Make<CFeatureCheckCombo>},
    {kFeatureSendCTRLDAfter, Make<CFeatureCheckCombo>},
    {kFeatureConvertGrayText, Make<CFeatureCheckCombo>},
    {kFeatureConvertGrayGraphics, Make<CFeatureCheckCombo>},
    {kFeatureAddEuroCurrency, Make<CFeatureCheckCombo>},
    {kFeaturePassThrough, Make<CFeatureCheckCombo>},
    {kFeaturePostScriptLanguage, Make<CFeatureCheckCombo>},
    {kFeatureBookletFinishing, Make<CFeatureCheckCombo>},
    {kFeatureOptionalHolePunch, Make<CFeatureCheckCombo>},
    {kFeatureHalftoneScreen, Make<CFeatureRadioCap>},
    {kFeatureSkipBlankPages, Make<CFeatureCheckCombo>},
    {kFeatureSortOptions, Make<CFeatureSortOptions>},
    {kFeatureAdvancedTrayOptions, Make<CFeatureAdvancedTrayOptions>},
    {kFeatureDriverTonerSave, Make<CFeatureTrackbar>},
    {kFeatureMultiBinMode, Make<CFeatureCheckCombo>},
    {kFeatureMailBox, Make<CFeatureCheckCombo>},
    {kFeatureGraphicsMode, Make<CFeatureCheckCombo>},
    {kFeaturePrintOptimizations, Make<CFeatureCheckCombo>},
    {kFeatureJobEncryption, Make<CFeatureCheckCombo>},
    {kFeatureRAMDisk, Make<CFeatureCheckCombo>},
    {kFeatureInternalUSBMemory, Make<CFeatureCheckCombo>},
    {kFeatureFineEdge, Make<CFeatureCheckCombo>},
    {kFeatureFineTrapping, Make<CFeatureCheckCombo>},
    {kFeatureEcoPrintingConfirm, Make<CFeatureCheckCombo>},
    {kFeatureEMFSpooling, Make<CFeatureCheckCombo>},
    {kFeatureLiveUpdate, Make<CFeatureCheck>},
    {kFeatureMonivex, Make<CFeatureCheckCombo>},
    {kFeatureAMPVCollector, Make<CFeatureCheckCombo>},
    {kFeatureAutoConfiguration, Make<CFeatureCheck>},
    {kFeatureDocumentType, Make<CFeatureDocumentType>},
    {kFeaturePatternOptimizer, Make<CFeatureCheckCombo>},
    {kFeatureDeviceCustomPaper, Make<CFeatureDeviceCustomPaper>},
    {kFeatureApplicationColorMode, Make<CFeatureCheck>},
};
static_assert(std::ranges::is_sorted(kFeatures, {}, &FeatureRow::id));

}  // namespace

std::unique_ptr<IFeature> CreateFeature(IConfigurator* configurator, DWORD featureId) {
    if (featureId >= kFeatureCMS01 && featureId <= kFeatureCMS40)
        return Make<CFeatureCheckCombo>(configurator, featureId);
    const FeatureRow* row = std::ranges::lower_bound(kFeatures, featureId, {}, &FeatureRow::id);
    if (row == std::end(kFeatures) || row->id != featureId) return nullptr;
    return row->make(configurator, featureId);
}
