// The data part of every feature: id → maker. An id without a row is a feature without one.

#include <algorithm>

#include "features/colour/colour_levels_core.h"
#include "features/colour/colour_matching_core.h"
#include "features/colour/colour_mode_core.h"
#include "features/colour/colour_values_core.h"
#include "features/colour/page_colours_core.h"
#include "features/colour/quality_core.h"
#include "features/colour/raster_compression_core.h"
#include "features/covers/cover_page_core.h"
#include "features/covers/first_last_page_core.h"
#include "features/covers/separator_core.h"
#include "features/covers/special_pages_core.h"
#include "features/device/font_table_core.h"
#include "features/device/optional_trays_core.h"
#include "features/device/power_save_core.h"
#include "features/eco/eco_preview_core.h"
#include "features/eco/eco_printing_core.h"
#include "features/finishing/copy_numbering_core.h"
#include "features/finishing/manual_margin_core.h"
#include "features/finishing/staple_punch_core.h"
#include "features/jobsecurity/job_accounting_core.h"
#include "features/jobsecurity/print_hold_core.h"
#include "features/jobsecurity/print_mode_core.h"
#include "features/layout/copies_core.h"
#include "features/layout/duplex_core.h"
#include "features/layout/layout_options_core.h"
#include "features/layout/orientation_core.h"
#include "features/layout/scaling_core.h"
#include "features/paper/device_custom_paper_core.h"
#include "features/paper/paper_size_core.h"
#include "features/paper/paper_source_core.h"
#include "features/paper/tray_options_core.h"
#include "features/watermark/output_form_core.h"
#include "features/watermark/overlay_core.h"
#include "features/watermark/watermark_core.h"
#include "framework/radio_core.h"
#include "framework/slider_core.h"
#include "framework/spin_field_core.h"
#include "interfaces/feature_ids.h"

namespace {

using Maker = std::unique_ptr<IFeatureCore> (*)(IConfigurator*, DWORD);

// Each class named in the table yields its own instance of this function, all of one signature.
// The new object is returned as a pointer to IFeatureCore, so the class has to derive from it, and
// deleting through that pointer relies on the base having a virtual destructor. The unnamed
// namespace keeps this template apart from the one of the same name for the page parts.
template <class Core>
std::unique_ptr<IFeatureCore> Make(IConfigurator* configurator, DWORD id) {
    // Both arguments go to the constructor unchanged. Classes that appear in several rows can tell
    // their features apart only by the id: the two timeouts and the two font size limits are all
    // CFeatureSpinEditCoreT.
    return std::make_unique<Core>(configurator, id);
}

// Pairs an id with the class that keeps its data. The choice is independent of the page part:
// kFeaturePaperType has a core class of its own although its page is a plain check combo, and for
// kFeatureSortOptions it is the other way round. Changing one table doesn't call for the same
// change in the other.
struct CoreRow {
    // Sorted and searched by this number alone; the maker plays no part in the order.
    DWORD id;
    // A bare function pointer without state, so whatever a core needs to know has to come through
    // the configurator or the id.
    Maker make;
};

// By ascending id.
constexpr CoreRow kCores[] = {
    {kFeatureAdjustmentLevels, Make<CFeatureAdjustmentLevelsCore>},
    {kFeatureAdjustmentColorMatching, Make<CFeatureAdjustmentColorMatchingCore>},
    {kFeatureBannerSheet, Make<CFeatureCheckComboCore>},
    {kFeatureBlackOnly, Make<CFeatureCheckComboCore>},
    {kFeatureColorMode, Make<CFeatureColorModeCore>},
    {kFeatureCopies, Make<CFeatureCopiesCore>},
    {kFeatureColorCopies, Make<CFeatureCopiesCore>},
    {kFeatureCollate, Make<CFeatureCheckComboCore>},
    {kFeatureCoverPage, Make<CFeatureFrontBackCoverCore>},
    {kFeatureDarkenText, Make<CFeatureCheckComboCore>},
    {kFeatureDuplex, Make<CFeatureDuplexCore>},
    {kFeatureDuplexManual, Make<CFeatureDuplexCore>},
    {kFeatureDuplexUnit, Make<CFeatureCheckComboCore>},
    {kFeatureDryTime, Make<CFeatureTrackBarCore>},
    {kFeatureInkVolume, Make<CFeatureTrackBarCore>},
    {kFeatureOverspray, Make<CFeatureTrackBarCore>},
    {kFeatureEmulationLanguage, Make<CFeatureCheckComboCore>},
    {kFeatureFinisher, Make<CFeatureCheckComboCore>},
    {kFeatureFirstPage, Make<CFeatureFirstLastPageCore>},
    {kFeatureLastPage, Make<CFeatureFirstLastPageCore>},
    {kFeatureGrayCopies, Make<CFeatureCopiesCore>},
    {kFeatureGrayscaleAlways, Make<CFeatureCheckCore>},
    {kFeatureGrayscaleEnhancement, Make<CFeatureCheckComboCore>},
    {kFeatureHighAltitude, Make<CFeatureCheckComboCore>},
    {kFeatureJobAccounting, Make<CFeatureJobAccountingCoreT>},
    {kFeatureAdminJobAccounting, Make<CFeatureJobAccountingCoreT>},
    {kFeatureLayoutOptions, Make<CFeatureLayoutOptionsCore>},
    {kFeatureScaling, Make<CFeatureScalingOptionsCore>},
    {kFeatureOffset, Make<CFeatureCheckComboCore>},
    {kFeatureOptionalHDD, Make<CFeatureCheckComboCore>},
    {kFeatureOptionalTray, Make<CFeatureOptionalTrayCore>},
    {kFeatureOrientation, Make<CFeatureOrientationCore>},
    {kFeatureOutputForm, Make<CFeatureOutputFormCore>},
    {kFeatureOverlay, Make<CFeatureOverlayCore>},
    {kFeatureJamReprint, Make<CFeatureCheckComboCore>},
    {kFeaturePaperSize, Make<CFeaturePSizeCore>},
    {kFeaturePaperSource, Make<CFeaturePaperSourceCore>},
    {kFeaturePaperType, Make<CFeaturePaperTypeCore>},
    {kFeaturePowerSave, Make<CFeaturePowerSaveCore>},
    {kFeatureAllTextBlack, Make<CFeatureCheckComboCore>},
    {kFeaturePrintDensity, Make<CFeatureRadioCapCore>},
    {kFeaturePrintHold, Make<CFeaturePrintHoldCore>},
    {kFeaturePrintOrder, Make<CFeatureCheckComboCore>},
    {kFeatureQuality, Make<CFeatureQualityCore>},
    {kFeatureRasterCompression, Make<CFeatureRasterCompressionCore>},
    {kFeatureBriskRasterCompression, Make<CFeatureRasterCompressionCore>},
    {kFeatureOutputBin, Make<CFeatureCheckComboCore>},
    {kFeatureOptionalOutputBin, Make<CFeatureCheckComboCore>},
    {kFeatureOptionalInnerOutputBin, Make<CFeatureCheckComboCore>},
    {kFeatureFineEdgeTrapping, Make<CFeatureCheckComboCore>},
    {kFeatureHighCoverageMode, Make<CFeatureCheckComboCore>},
    {kFeatureStapler, Make<CFeatureStaplerCoreT>},
    {kFeatureStapler2, Make<CFeatureStaplerCoreT>},
    {kFeatureTonerSave, Make<CFeatureRadioCapCore>},
    {kFeatureTransparencySeparator, Make<CFeatureOhpSeparatorCore>},
    {kFeatureTrueTypeMode, Make<CFeatureRadioCapCore>},
    {kFeaturePrinterFonts, Make<CFeatureCheckComboCore>},
    {kFeatureWatermark, Make<CFeatureWatermarkCore>},
    {kFeaturePrinterMemory, Make<CFeatureCheckComboCore>},
    {kFeatureOutputOption, Make<CFeatureCheckComboCore>},
    {kFeatureSubstitutionTable, Make<CFeatureSubstitutionTableCore>},
    {kFeatureAvailableMemory, Make<CFeatureAvailableMemoryCore>},
    {kFeatureOutputProtocol, Make<CFeatureCheckComboCore>},
    {kFeatureJobTimeout, Make<CFeatureSpinEditCoreT>},
    {kFeatureWaitTimeout, Make<CFeatureSpinEditCoreT>},
    {kFeatureMaxFontSize, Make<CFeatureSpinEditCoreT>},
    {kFeatureMinFontSize, Make<CFeatureSpinEditCoreT>},
    {kFeatureErrorHandler, Make<CFeatureCheckComboCore>},
    {kFeatureNegativeOutput, Make<CFeatureCheckComboCore>},
    {kFeatureSendCTRLDBefore, Make<CFeatureCheckComboCore>},
    {kFeatureSendCTRLDAfter, Make<CFeatureCheckComboCore>},
    {kFeatureConvertGrayText, Make<CFeatureCheckComboCore>},
    {kFeatureConvertGrayGraphics, Make<CFeatureCheckComboCore>},
    {kFeatureAddEuroCurrency, Make<CFeatureCheckComboCore>},
    {kFeaturePassThrough, Make<CFeatureCheckComboCore>},
    {kFeaturePageColorMono, Make<CFeaturePageColorMonoCore>},
    {kFeaturePostScriptLanguage, Make<CFeatureCheckComboCore>},
    {kFeatureHolePunching, Make<CFeatureHolePunchCoreT>},
    {kFeatureHolePunching2, Make<CFeatureHolePunchCoreT>},
    {kFeatureBookletFinishing, Make<CFeatureCheckComboCore>},
    {kFeatureOptionalHolePunch, Make<CFeatureCheckComboCore>},
    {kFeatureHalftoneScreen, Make<CFeatureRadioCapCore>},
    {kFeatureSkipBlankPages, Make<CFeatureCheckComboCore>},
    {kFeaturePrintMode, Make<CFeaturePrintModeCore>},
    {kFeatureSortOptions, Make<CFeatureRadioCapCore>},
    {kFeatureAdvancedTrayOptions, Make<CFeatureAdvancedTrayOptionsCore>},
    {kFeatureManualMargin, Make<CFeatureManualMarginCoreT>},
    {kFeatureCopySetNumbering, Make<CFeatureCopySetNumberingCoreT>},
    {kFeatureDriverTonerSave, Make<CFeatureTrackBarCore>},
    {kFeatureSpecialPages, Make<CFeatureSpecialPagesCore>},
    {kFeatureMultiBinMode, Make<CFeatureCheckComboCore>},
    {kFeatureMailBox, Make<CFeatureCheckComboCore>},
    {kFeatureGraphicsMode, Make<CFeatureCheckComboCore>},
    {kFeaturePrintOptimizations, Make<CFeatureCheckComboCore>},
    {kFeatureEcoPrinting, Make<CFeatureEcoPrintingCore>},
    {kFeatureJobEncryption, Make<CFeatureCheckComboCore>},
    {kFeatureRAMDisk, Make<CFeatureCheckComboCore>},
    {kFeatureInternalUSBMemory, Make<CFeatureCheckComboCore>},
    {kFeatureEcoPrintingPreview, Make<CFeatureEcoPreviewCore>},
    {kFeatureFineEdge, Make<CFeatureCheckComboCore>},
    {kFeatureFineTrapping, Make<CFeatureCheckComboCore>},
    {kFeatureEcoPrintingConfirm, Make<CFeatureCheckComboCore>},
    {kFeatureEMFSpooling, Make<CFeatureCheckComboCore>},
    {kFeatureLiveUpdate, Make<CFeatureCheckCore>},
    {kFeatureMonivex, Make<CFeatureCheckComboCore>},
    {kFeatureAMPVCollector, Make<CFeatureCheckComboCore>},
    {kFeatureAutoConfiguration, Make<CFeatureCheckCore>},
    {kFeatureDocumentType, Make<CFeatureRadioCapCore>},
    {kFeaturePatternOptimizer, Make<CFeatureCheckComboCore>},
    {kFeatureDeviceCustomPaper, Make<CFeatureDeviceCustomPaperCore>},
    {kFeatureApplicationColorMode, Make<CFeatureCheckCore>},
};
// Checked at compile time, so an unsorted table can't reach a running driver. The usual cause of a
// failure is a row added beside a related feature instead of at its number. For ids 10, 20 and 30,
// a new 25 belongs between the last two, whatever it is called. A doubled id isn't caught, because
// sorting allows equal neighbours.
static_assert(std::ranges::is_sorted(kCores, {}, &CoreRow::id));

}  // namespace

// The caller owns the result, and each call builds a separate object, so two calls with the same
// id give two cores that don't share an identity. Null says that the feature keeps no data part
// here, as with kFeaturePreviewLayout or kFeatureXLDPrinterModel, whose page parts do exist. Code
// that goes through feature ids must therefore expect null for ids that are perfectly valid.
std::unique_ptr<IFeatureCore> CreateFeatureCore(IConfigurator* configurator, DWORD featureId) {
    // The bounds are the same as in CreateFeature, but the class differs: here these ids get one
    // made for them, while their pages are ordinary check combos. If the range grows, both
    // functions have to be changed together, or the new ids would have one part without the other.
    // The test relies on the ids between the two ends belonging to this group.
    if (featureId >= kFeatureCMS01 && featureId <= kFeatureCMS40)
        return Make<CFeatureCMSCore>(configurator, featureId);
    // A binary search, which halves the rows left at each step: a table of 100 rows takes about 7
    // comparisons. The empty braces choose the default less-than order, the same one that the
    // compile-time check uses; changing one of them means changing the other.
    const CoreRow* row = std::ranges::lower_bound(kCores, featureId, {}, &CoreRow::id);
    // Two different misses end here. An id above the last row gives the end, which must not be
    // read, so that test stands first. An id in a gap gives the next larger row: for rows 10 and
    // 20, a search for 15 arrives at 20 and is refused because 20 isn't 15.
    if (row == std::end(kCores) || row->id != featureId) return nullptr;
    // Reached only with an exact match. The maker's result is passed on as it is; an exception
    // from a constructor goes through to the caller.
    return row->make(configurator, featureId);
}
