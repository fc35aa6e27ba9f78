#include "printticket/keyword_map.h"

#include <array>

#include "interfaces/feature_ids.h"
#include "printticket/option_tables.h"

namespace {

struct KeywordRow {
    constexpr KeywordRow(DWORD id, PSKeyword keyword) : id(id), keyword(keyword) {}
    constexpr KeywordRow(DWORD id, PSKeyword keyword, CDMOptionConverter converter)
        : id(id), keyword(keyword), converter(converter), hasConverter(true) {}

    DWORD id;
    PSKeyword keyword;
    CDMOptionConverter converter{{}};
    bool hasConverter = false;
};

// Stored tickets know these names, so each stays as it is, "JobEncription" included.
constexpr KeywordRow kKeywords[] = {
    {kFeatureAdjustmentLevels, Private(u"DocumentColorAdjust")},
    {kFeatureAdjustmentColorMatching, Private(u"DocumentColorMatching")},
    {kFeatureBannerSheet, Public(u"DocumentBannerSheet"), {kDocumentBannerSheet}},
    {kFeatureBlackOnly, Private(u"DocumentBlackInkOnly"), {kPrivateSwitch}},
    {kFeatureColorMode, Public(u"PageOutputColor"), {kPageOutputColor}},
    {kFeatureCopies, Private(u"DocumentCopiesSetting")},
    {kFeatureColorCopies, Private(u"DocumentCopiesSetting"), {kNoOptions, u"ColorCopies"}},
    {kFeatureCollate, Public(u"DocumentCollate"), {kDocumentCollate}},
    {kFeatureDarkenText, Private(u"DocumentDarkenText"), {kPrivateSwitch}},
    {kFeatureDuplex, Public(u"DocumentDuplex"), {kDocumentDuplex}},
    {kFeatureDuplexManual, Public(u"DocumentDuplex"), {kDocumentDuplex}},
    {kFeatureDuplexUnit, Private(u"JobDuplexUnit"), {kPrivateSwitch}},
    {kFeatureDryTime, Private(u"DocumentDryTime")},
    {kFeatureInkVolume, Private(u"DocumentInkVolume")},
    {kFeatureOverspray, Private(u"DocumentOverspray")},
    {kFeatureEmulationLanguage, Public(u"JobDeviceLanguage"), {kJobDeviceLanguage, u""}},
    {kFeatureFinisher, Private(u"JobFinisher")},
    {kFeatureFirstPage,
     Private(u"DocumentFirstPageInputBin"),
     {kNoOptions, u"DocumentFirstPageInputBinID"}},
    {kFeatureLastPage, Private(u"DocumentLastPageInputBin"), {kNoOptions}},
    {kFeatureGrayCopies, Private(u"DocumentCopiesSetting"), {kNoOptions, u"MonoCopies"}},
    {kFeatureGrayscaleAlways, Private(u"JobGrayscaleAlways"), {kPrivateSwitch}},
    {kFeatureGrayscaleEnhancement, Private(u"DocumentGrayscaleEnhancement"), {kPrivateSwitch}},
    {kFeatureHighAltitude, Private(u"JobHighAltitude"), {kPrivateSwitch}},
    {kFeatureJobAccounting, Private(u"JobAccounting"), {kPageJobAccounting}},
    {kFeatureLayoutOptions, Public(u"DocumentBinding"), {kDocumentBinding, u"BindingGutter"}},
    {kFeatureScaling, Public(u"PageScaling")},
    {kFeatureOffset, Private(u"DocumentOffsetOutput"), {kPrivateSwitch, u"DocumentOffsetOutputID"}},
    {kFeatureOptionalHDD, Private(u"JobOptionalHDD"), {kPrivateSwitch}},
    {kFeatureOptionalTray, Private(u"DocumentOptionalTray")},
    {kFeatureOrientation, Public(u"PageOrientation")},
    {kFeatureOutputForm, Private(u"DocumentSaveAsForm")},
    {kFeatureOverlay, Private(u"DocumentOverlay"), {kDocumentOverlay}},
    {kFeatureJamReprint, Private(u"DocumentJamReprint"), {kPrivateSwitch}},
    {kFeaturePaperSize, Public(u"PageMediaSize"), {kPageMediaSize}},
    {kFeaturePaperSource, Public(u"PageInputBin"), {kNoOptions, u"PageInputBinID", true}},
    {kFeaturePaperType, Public(u"PageMediaType"), {kNoOptions, u"MediaID", true}},
    {kFeaturePowerSave, Private(u"JobPowerSave")},
    {kFeatureAllTextBlack, Private(u"DocumentAllTextToBlack"), {kPrivateSwitch}},
    {kFeaturePrintDensity, Private(u"DocumentPrintDensity")},
    {kFeaturePrintHold, Private(u"DocumentJobRetention"), {kDocumentPrintHold}},
    {kFeaturePrintOrder, Public(u"JobPageOrder"), {kJobPageOrder}},
    {kFeatureQuality, Public(u"PageResolution")},
    {kFeatureRasterCompression, Private(u"DocumentRasterCompression")},
    {kFeatureBriskRasterCompression, Private(u"DocumentRasterCompression")},
    {kFeatureOutputBin, Public(u"DocumentOutputBin")},
    {kFeatureOptionalOutputBin, Private(u"JobOptionalOutputBin")},
    {kFeatureOptionalInnerOutputBin, Private(u"JobOptionalInnerOutputBin")},
    {kFeatureFineEdgeTrapping, Private(u"DocumentFineEdgeTrapping")},
    {kFeatureHighCoverageMode, Private(u"DocumentHighCoverageMode"), {kPrivateSwitch}},
    {kFeatureStapler, Public(u"DocumentStaple")},
    {kFeatureTonerSave, Private(u"DocumentTonerSave"), {kNoOptions, u""}},
    {kFeatureTransparencySeparator, Private(u"DocumentSeparator"), {kNoOptions, u"SourceID"}},
    {kFeatureTrueTypeMode, Private(u"PageTrueTypeFontMode"), {kPageTrueTypeFontMode}},
    {kFeaturePrinterFonts, Public(u"PageDeviceFontSubstitution"), {kPublicSwitch}},
    {kFeatureWatermark, Public(u"PageWatermark")},
    {kFeaturePrinterMemory, Private(u"JobPrinterMemory")},
    {kFeatureOutputOption, Private(u"DocumentOutputOption")},
    {kFeatureSubstitutionTable, Private(u"JobSubstitutionTable")},
    {kFeatureAvailableMemory, Private(u"JobAvailableMemory")},
    {kFeatureOutputProtocol, Private(u"JobOutputProtocol")},
    {kFeatureJobTimeout, Private(u"JobTimeout")},
    {kFeatureWaitTimeout, Private(u"JobWaitTimeout")},
    {kFeatureMaxFontSize, Private(u"JobMaxFontSize")},
    {kFeatureMinFontSize, Private(u"JobMinFontSize")},
    {kFeatureErrorHandler, Private(u"DocumentErrorHandler"), {kPrivateSwitch}},
    {kFeatureNegativeOutput, Private(u"DocumentNegativeOutput"), {kPrivateSwitch}},
    {kFeatureSendCTRLDBefore, Private(u"DocumentSendCTRLDBefore"), {kPrivateSwitch}},
    {kFeatureSendCTRLDAfter, Private(u"DocumentSendCTRLDAfter"), {kPrivateSwitch}},
    {kFeatureConvertGrayText, Private(u"DocumentConvertGrayText"), {kPrivateSwitch}},
    {kFeatureConvertGrayGraphics, Private(u"DocumentConvertGrayGraphics"), {kPrivateSwitch}},
    {kFeatureAddEuroCurrency, Private(u"DocumentAddEuroCurrency"), {kPrivateSwitch}},
    {kFeaturePassThrough, Private(u"DocumentPassThrough"), {kPrivateSwitch}},
    {kFeatureImageMode, Private(u"DocumentImageMode"), {kDocumentImageMode}},
    {kFeaturePageColorMono, Private(u"PageColorMono"), {kPageOutputColor}},
    {kFeaturePostScriptLanguage, Private(u"DocumentPostScriptLanguage")},
    {kFeatureHolePunching, Private(u"DocumentHolePunch")},
    {kFeatureBookletFinishing, Public(u"DocumentBinding"), {kDocumentBinding, u""}},
    {kFeatureOptionalHolePunch, Private(u"JobOptionalHolePunch")},
    {kFeatureHalftoneScreen, Private(u"DocumentHalftoneScreen")},
    {kFeatureSkipBlankPages, Private(u"DocumentSkipBlankPages"), {kPrivateSwitch}},
    {kFeaturePrintMode, Private(u"DocumentJobRetention"), {kDocumentPrintHold}},
    {kFeatureSortOptions, Private(u"DocumentSortOptions")},
    {kFeatureAdvancedTrayOptions, Private(u"JobAdvancedTrayOptions")},
    {kFeatureManualMargin, Private(u"DocumentManualMargin")},
    {kFeatureCopySetNumbering, Private(u"DocumentCopySetNumbering")},
    {kFeatureDriverTonerSave, Private(u"DocumentDriverTonerSave")},
    {kFeatureSpecialPages, Private(u"DocumentSpecialPages")},
    {kFeatureMultiBinMode, Private(u"DocumentMultiBinMode"), {kNoOptions, u""}},
    {kFeatureMailBox, Private(u"JobMailBox")},
    {kFeatureGraphicsMode, Private(u"DocumentGraphicsMode"), {kPrivateSwitch}},
    {kFeaturePrintOptimizations, Private(u"DocumentPrintOptimizations"), {kPrivateSwitch}},
    {kFeatureEcoPrinting, Private(u"JobEcoType"), {kJobEcoType, u"AdminForcedPassword"}},
    {kFeatureJobEncryption, Private(u"JobEncription"), {kPrivateSwitch}},
    {kFeatureRAMDisk, Private(u"JobRAMDisk"), {kPrivateSwitch}},
    {kFeatureInternalUSBMemory, Private(u"JobInternalUSBMemory"), {kPrivateSwitch}},
    {kFeatureEcoPrintingPreview, Private(u"DocumentEcoPreview"), {kEcoPreview}},
    {kFeatureFineEdge, Private(u"DocumentFineEdge")},
    {kFeatureFineTrapping, Private(u"DocumentFineTrapping")},
    {kFeatureAutoConfiguration, Private(u"JobAutoConfiguration"), {kPrivateSwitch}},
    {kFeatureDocumentType, Private(u"DocumentDocumentType"), {kDocumentType, u"TypeID"}},
    {kFeaturePatternOptimizer, Private(u"DocumentPatternOptimizer"), {kPrivateSwitch}},
    {kFeatureApplicationColorMode, Private(u"JobApplicationColorMode"), {kPrivateSwitch}},
    {kFeatureOptionalTray2, Private(u"DocumentOptionalTray2")},
    {kFeatureOptionalTray3, Private(u"DocumentOptionalTray3")},
    {kFeatureOptionalTray4, Private(u"DocumentOptionalTray4")},
    {kFeatureOptionalTray5, Private(u"DocumentOptionalTray5")},
    {kFeatureOptionalTray6, Private(u"DocumentOptionalTray6")},
    {kFeatureNupBorder, Private(u"PageBorder")},
    {kFeatureHolePunchingPosition, Private(u"DocumentHolePunchingPosition")},
    {kFeatureStaplePosition, Private(u"DocumentStaplePosition")},
    {kFieldEcoDeviceStatus, Private(u"JobEcoDeviceStatus"), {kJobEcoDeviceStatus}},
};

// All colour-management settings share one feature.
constexpr KeywordRow kColorValues = {0, Private(u"DocumentCMS"), {kPrivateSwitch}};
constexpr DWORD kFirstColorValue = kFeatureCMS01;
constexpr DWORD kLastColorValue = kFeatureCMS40;

// Rows by feature id; 0: none, else the row's place + 1.
constexpr auto kRowOfFeature = [] {
    std::array<BYTE, 256> rows = {};
    for (std::size_t i = 0; i < std::size(kKeywords); ++i)
        rows[kKeywords[i].id] = static_cast<BYTE>(i + 1);
    return rows;
}();

const KeywordRow* FindRow(DWORD id) {
    if (id >= kFirstColorValue && id <= kLastColorValue) return &kColorValues;
    if (id >= kRowOfFeature.size() || kRowOfFeature[id] == 0) return nullptr;
    return &kKeywords[kRowOfFeature[id] - 1];
}

}  // namespace

const PSKeyword* CPSMap::GetPrintSchemaName(DWORD featureId) {
    const KeywordRow* row = FindRow(featureId);
    return row ? &row->keyword : nullptr;
}

const CDMOptionConverter* CPSMap::GetConverter(DWORD featureId) {
    const KeywordRow* row = FindRow(featureId);
    return row && row->hasConverter ? &row->converter : nullptr;
}
