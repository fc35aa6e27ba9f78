// The page part of every feature: id → maker. An id without a row is a feature without one.

#include <algorithm>

#include "features/colour/colour_levels.h"
#include "features/colour/colour_manager.h"
#include "features/colour/colour_matching.h"
#include "features/colour/colour_mode.h"
#include "features/colour/page_colours.h"
#include "features/colour/quality.h"
#include "features/colour/raster_compression.h"
#include "features/covers/cover_page.h"
#include "features/covers/first_last_page.h"
#include "features/covers/separator.h"
#include "features/covers/special_pages.h"
#include "features/device/about_help.h"
#include "features/device/about_info.h"
#include "features/device/about_links.h"
#include "features/device/about_logo.h"
#include "features/device/font_table.h"
#include "features/device/optional_trays.h"
#include "features/device/power_save.h"
#include "features/device/printer_model.h"
#include "features/eco/eco_preview.h"
#include "features/eco/eco_printing.h"
#include "features/eco/eco_savings.h"
#include "features/finishing/check_with_dialog.h"
#include "features/finishing/copy_numbering_dialog.h"
#include "features/finishing/manual_margin_dialog.h"
#include "features/finishing/staple_punch.h"
#include "features/jobsecurity/job_accounting.h"
#include "features/jobsecurity/print_hold.h"
#include "features/jobsecurity/print_mode.h"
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
#include "features/presets/preset_selector.h"
#include "features/previews/adjustment_preview.h"
#include "features/previews/device_preview.h"
#include "features/previews/layout_preview.h"
#include "features/previews/preset_details.h"
#include "features/previews/preview_tabs.h"
#include "features/previews/printer_preview.h"
#include "features/watermark/output_form.h"
#include "features/watermark/overlay.h"
#include "features/watermark/watermark.h"
#include "framework/check_combo.h"
#include "framework/radio.h"
#include "framework/slider.h"
#include "framework/spin_field.h"

namespace {

using Maker = std::unique_ptr<IFeature> (*)(IConfigurator*, DWORD);

// Turns a class into a plain function of the Maker type, so that classes with different
// constructors' owners fit in one table. A class used here must derive from IFeature and have a
// constructor that accepts the configurator and the id; otherwise its row doesn't compile.
template <class Feature>
std::unique_ptr<IFeature> Make(IConfigurator* configurator, DWORD id) {
    // The id is handed on because one class can serve several rows. CFeatureCopies, for example,
    // is made for kFeatureCopies, kFeatureColorCopies and kFeatureGrayCopies, and the id is the
    // only argument that differs between them. A change to such a class therefore reaches every
    // feature whose row names it.
    return std::make_unique<Feature>(configurator, id);
}

// Holds just a number and a function address, both known at compile time. The table can therefore
// be constexpr: it needs no code at startup and is ready even for a call made while other static
// objects are still being built.
struct FeatureRow {
    // The key of the search. It should occur once in the table: with two rows of the same id the
    // search stops at the first, and the second is never used.
    DWORD id;
    // Set in every row and called without a null test, so a feature without a page part is
    // expressed by leaving its row out, not by a null maker.
    Maker make;
};

// By ascending id.
constexpr FeatureRow kFeatures[] = {
    {kFeatureAboutLogo, Make<CFeatureAboutLogo>},
    {kFeatureAboutInfo, Make<CFeatureAboutInfo>},
    {kFeatureAboutHelp, Make<CFeatureAboutHelp>},
    {kFeatureAboutService, Make<CFeatureAboutService>},
    {kFeatureAdjustmentLevels, Make<CFeatureAdjustmentLevels>},
    {kFeatureAdjustmentColorMatching, Make<CFeatureAdjustmentColorMatching>},
    {kFeatureBannerSheet, Make<CFeatureCheckCombo>},
    {kFeatureBlackOnly, Make<CFeatureCheckCombo>},
    {kFeatureColorMode, Make<CFeatureColorMode>},
    {kFeatureCopies, Make<CFeatureCopies>},
    {kFeatureColorCopies, Make<CFeatureCopies>},
    {kFeatureCollate, Make<CFeatureCheckCombo>},
    {kFeatureCoverPage, Make<CFeatureFrontBackCover>},
    {kFeatureDarkenText, Make<CFeatureCheckCombo>},
    {kFeatureDuplex, Make<CFeatureDuplex>},
    {kFeatureDuplexManual, Make<CFeatureDuplex>},
    {kFeatureDuplexUnit, Make<CFeatureCheckCombo>},
    {kFeatureDryTime, Make<CFeatureTrackbar>},
    {kFeatureInkVolume, Make<CFeatureTrackbar>},
    {kFeatureOverspray, Make<CFeatureTrackbar>},
    {kFeatureEmulationLanguage, Make<CFeatureCheckCombo>},
    {kFeatureFinisher, Make<CFeatureCheckCombo>},
    {kFeatureFirstPage, Make<CFeatureFirstLastPage>},
    {kFeatureLastPage, Make<CFeatureFirstLastPage>},
    {kFeatureGrayCopies, Make<CFeatureCopies>},
    {kFeatureGrayscaleAlways, Make<CFeatureCheck>},
    {kFeatureGrayscaleEnhancement, Make<CFeatureCheckCombo>},
    {kFeatureHighAltitude, Make<CFeatureCheckCombo>},
    {kFeatureJobAccounting, Make<CFeatureJobAccounting>},
    {kFeatureAdminJobAccounting, Make<CFeatureJobAccounting>},
    {kFeatureLayoutOptions, Make<CFeatureLayoutOptions>},
    {kFeatureScaling, Make<CFeatureScalingOptions>},
    {kFeatureOffset, Make<CFeatureCheckCombo>},
    {kFeatureOptionalHDD, Make<CFeatureCheckCombo>},
    {kFeatureOptionalTray, Make<CFeatureOptionalTray>},
    {kFeatureOrientation, Make<CFeatureOrientation>},
    {kFeatureOutputForm, Make<CFeatureOutputForm>},
    {kFeatureOverlay, Make<CFeatureOverlay>},
    {kFeatureJamReprint, Make<CFeatureCheckCombo>},
    {kFeaturePaperSize, Make<CFeaturePaperSize>},
    {kFeaturePaperSource, Make<CFeaturePaperSource>},
    {kFeaturePaperType, Make<CFeatureCheckCombo>},
    {kFeaturePowerSave, Make<CFeaturePowerSave>},
    {kFeaturePreviewLayout, Make<CFeaturePreviewLayout>},
    {kFeaturePreviewPrinter, Make<CFeaturePreviewPrinter>},
    {kFeaturePreviewAdjustment, Make<CFeaturePreviewAdjustment>},
    {kFeatureAllTextBlack, Make<CFeatureCheckCombo>},
    {kFeaturePrintDensity, Make<CFeatureRadioCap>},
    {kFeaturePrintHold, Make<CFeaturePrintHold>},
    {kFeaturePrintOrder, Make<CFeatureCheckCombo>},
    {kFeatureQuality, Make<CFeatureQuality>},
    {kFeatureRasterCompression, Make<CFeatureRasterCompression>},
    {kFeatureBriskRasterCompression, Make<CFeatureRasterCompression>},
    {kFeatureOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureOptionalOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureOptionalInnerOutputBin, Make<CFeatureCheckCombo>},
    {kFeatureFineEdgeTrapping, Make<CFeatureCheckCombo>},
    {kFeatureHighCoverageMode, Make<CFeatureCheckCombo>},
    {kFeatureStapler, Make<CFeatureStapler>},
    {kFeatureStapler2, Make<CFeatureComboCombo>},
    {kFeatureTonerSave, Make<CFeatureRadioCap>},
    {kFeatureTransparencySeparator, Make<CFeatureOhpSeparator>},
    {kFeatureTrueTypeMode, Make<CFeatureRadioCap>},
    {kFeaturePrinterFonts, Make<CFeatureCheckCombo>},
    {kFeatureWatermark, Make<CFeatureWatermark>},
    {kFeaturePrinterMemory, Make<CFeatureCheckCombo>},
    {kFeatureOutputOption, Make<CFeatureCheckCombo>},
    {kFeatureSubstitutionTable, Make<CFeatureSubstitutionTable>},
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
    {kFeaturePageColorMono, Make<CFeaturePageColorMono>},
    {kFeaturePostScriptLanguage, Make<CFeatureCheckCombo>},
    {kFeatureHolePunching, Make<CFeatureComboCombo>},
    {kFeatureHolePunching2, Make<CFeatureComboCombo>},
    {kFeatureBookletFinishing, Make<CFeatureCheckCombo>},
    {kFeatureOptionalHolePunch, Make<CFeatureCheckCombo>},
    {kFeatureHalftoneScreen, Make<CFeatureRadioCap>},
    {kFeatureSkipBlankPages, Make<CFeatureCheckCombo>},
    {kFeaturePrintMode, Make<CFeaturePrintMode>},
    {kFeatureSortOptions, Make<CFeatureSortOptions>},
    {kFeatureAdvancedTrayOptions, Make<CFeatureAdvancedTrayOptions>},
    {kFeatureManualMargin, Make<CFeatureCheckButtonT<CManualMarginDlg, ManualMarginData>>},
    {kFeatureCopySetNumbering,
     Make<CFeatureCheckButtonT<CCopySetNumberingDlg, CopySetNumberingData>>},
    {kFeaturePreviewManager, Make<CTabbedPreviewMngr>},
    {kFeaturePreviewManager2, Make<CTabbedPreviewMngr>},
    {kFeatureDriverTonerSave, Make<CFeatureTrackbar>},
    {kFeatureSpecialPages, Make<CFeatureSpecialPages>},
    {kFeatureMultiBinMode, Make<CFeatureCheckCombo>},
    {kFeatureMailBox, Make<CFeatureCheckCombo>},
    {kFeaturePreviewDevice, Make<CFeaturePreviewDevice>},
    {kFeatureGraphicsMode, Make<CFeatureCheckCombo>},
    {kFeaturePrintOptimizations, Make<CFeatureCheckCombo>},
    {kFeatureEcoPrinting, Make<CFeatureEcoPrinting>},
    {kFeatureEcoPrintingSimulator, Make<CFeatureEcoSimulation>},
    {kFeatureJobEncryption, Make<CFeatureCheckCombo>},
    {kFeatureRAMDisk, Make<CFeatureCheckCombo>},
    {kFeatureInternalUSBMemory, Make<CFeatureCheckCombo>},
    {kFeatureEcoPrintingPreview, Make<CFeatureEcoPreview>},
    {kFeatureFineEdge, Make<CFeatureCheckCombo>},
    {kFeatureFineTrapping, Make<CFeatureCheckCombo>},
    {kFeatureEcoPrintingConfirm, Make<CFeatureCheckCombo>},
    {kFeatureBriskColorManager, Make<CFeatureBriskColorManager>},
    {kFeatureEMFSpooling, Make<CFeatureCheckCombo>},
    {kFeatureLiveUpdate, Make<CFeatureCheck>},
    {kFeatureMonivex, Make<CFeatureCheckCombo>},
    {kFeatureAMPVCollector, Make<CFeatureCheckCombo>},
    {kFeatureAutoConfiguration, Make<CFeatureCheck>},
    {kFeaturePresets, Make<CFeaturePresets>},
    {kFeaturePreviewPreset, Make<CFeaturePreviewLayout>},
    {kFeaturePreviewPresetDetailes, Make<CFeaturePreviewPresetDetails>},
    {kFeatureDocumentType, Make<CFeatureDocumentType>},
    {kFeaturePatternOptimizer, Make<CFeatureCheckCombo>},
    {kFeatureDeviceCustomPaper, Make<CFeatureDeviceCustomPaper>},
    {kFeatureXLDPrinterModel, Make<CFeatureXLDPrinterModel>},
    {kFeatureApplicationColorMode, Make<CFeatureCheck>},
};
// The binary search in CreateFeature works only on sorted rows; on others it could miss an id that
// is present. A row in the wrong place stops the build here instead. What counts is the numeric
// value of the constants, not their names, so a new row goes where its number belongs. Equal
// neighbours pass: ids 4, 7, 7 are accepted, while 4, 9, 7 are not.
static_assert(std::ranges::is_sorted(kFeatures, {}, &FeatureRow::id));

}  // namespace

// Makes a new object on each call and gives it to the caller; nothing is cached. Null is an
// ordinary answer that means no page part exists for the id, so a caller has to test for it. The
// same id goes to CreateFeatureCore for the data part, and the two tables don't match row by row:
// kFeatureAboutLogo and kFeaturePresets have a page part only. A feature that needs both parts
// needs a row in each table.
std::unique_ptr<IFeature> CreateFeature(IConfigurator* configurator, DWORD featureId) {
    // The whole range from the first to the last of these ids, both ends included, shares one
    // class, which saves a row for each. It is tested before the table, so a row with an id inside
    // the range would have no effect. It also means that any id later given a number between the
    // two ends becomes a check combo here.
    if (featureId >= kFeatureCMS01 && featureId <= kFeatureCMS40)
        return Make<CFeatureCheckCombo>(configurator, featureId);
    // Finds the first row whose id isn't less than the one wanted, comparing ids alone through the
    // projection, so no dummy row has to be built. With rows 3, 5 and 9, a search for 5 stops at
    // 5, a search for 6 stops at 9, and a search for 10 gives the end.
    const FeatureRow* row = std::ranges::lower_bound(kFeatures, featureId, {}, &FeatureRow::id);
    // The end is tested first because there is no row to read there. The second test is needed
    // since the search also stops at the next larger id: the 6 that landed on row 9 is turned away
    // here.
    if (row == std::end(kFeatures) || row->id != featureId) return nullptr;
    // The id from the call equals the row's at this point, so the object gets the exact id that
    // was asked for. Running out of memory throws from make_unique and doesn't come back as null,
    // which leaves null with its single meaning.
    return row->make(configurator, featureId);
}
