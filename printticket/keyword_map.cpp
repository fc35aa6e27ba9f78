#include "printticket/keyword_map.h"

#include <array>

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
    {5, Private(u"DocumentColorAdjust")},
    {6, Private(u"DocumentColorMatching")},
    {7, Public(u"DocumentBannerSheet"), {kDocumentBannerSheet}},
    {8, Private(u"DocumentBlackInkOnly"), {kPrivateSwitch}},
    {9, Public(u"PageOutputColor"), {kPageOutputColor}},
    {10, Private(u"DocumentCopiesSetting")},
    {11, Private(u"DocumentCopiesSetting"), {kNoOptions, u"ColorCopies"}},
    {12, Public(u"DocumentCollate"), {kDocumentCollate}},
    {14, Private(u"DocumentDarkenText"), {kPrivateSwitch}},
    {15, Public(u"DocumentDuplex"), {kDocumentDuplex}},
    {16, Public(u"DocumentDuplex"), {kDocumentDuplex}},
    {17, Private(u"JobDuplexUnit"), {kPrivateSwitch}},
    {18, Private(u"DocumentDryTime")},
    {19, Private(u"DocumentInkVolume")},
    {20, Private(u"DocumentOverspray")},
    {21, Public(u"JobDeviceLanguage"), {kJobDeviceLanguage, u""}},
    {22, Private(u"JobFinisher")},
    {23, Private(u"DocumentFirstPageInputBin"), {kNoOptions, u"DocumentFirstPageInputBinID"}},
    {24, Private(u"DocumentLastPageInputBin"), {kNoOptions}},
    {25, Private(u"DocumentCopiesSetting"), {kNoOptions, u"MonoCopies"}},
    {26, Private(u"JobGrayscaleAlways"), {kPrivateSwitch}},
    {27, Private(u"DocumentGrayscaleEnhancement"), {kPrivateSwitch}},
    {28, Private(u"JobHighAltitude"), {kPrivateSwitch}},
    {29, Private(u"JobAccounting"), {kPageJobAccounting}},
    {31, Public(u"DocumentBinding"), {kDocumentBinding, u"BindingGutter"}},
    {32, Public(u"PageScaling")},
    {33, Private(u"DocumentOffsetOutput"), {kPrivateSwitch, u"DocumentOffsetOutputID"}},
    {34, Private(u"JobOptionalHDD"), {kPrivateSwitch}},
    {35, Private(u"DocumentOptionalTray")},
    {36, Public(u"PageOrientation")},
    {37, Private(u"DocumentSaveAsForm")},
    {38, Private(u"DocumentOverlay"), {kDocumentOverlay}},
    {39, Private(u"DocumentJamReprint"), {kPrivateSwitch}},
    {40, Public(u"PageMediaSize"), {kPageMediaSize}},
    {41, Public(u"PageInputBin"), {kNoOptions, u"PageInputBinID", true}},
    {42, Public(u"PageMediaType"), {kNoOptions, u"MediaID", true}},
    {43, Private(u"JobPowerSave")},
    {47, Private(u"DocumentAllTextToBlack"), {kPrivateSwitch}},
    {48, Private(u"DocumentPrintDensity")},
    {49, Private(u"DocumentJobRetention"), {kDocumentPrintHold}},
    {50, Public(u"JobPageOrder"), {kJobPageOrder}},
    {51, Public(u"PageResolution")},
    {52, Private(u"DocumentRasterCompression")},
    {53, Private(u"DocumentRasterCompression")},
    {54, Public(u"DocumentOutputBin")},
    {55, Private(u"JobOptionalOutputBin")},
    {56, Private(u"JobOptionalInnerOutputBin")},
    {57, Private(u"DocumentFineEdgeTrapping")},
    {58, Private(u"DocumentHighCoverageMode"), {kPrivateSwitch}},
    {99, Public(u"DocumentStaple")},
    {101, Private(u"DocumentTonerSave"), {kNoOptions, u""}},
    {102, Private(u"DocumentSeparator"), {kNoOptions, u"SourceID"}},
    {103, Private(u"PageTrueTypeFontMode"), {kPageTrueTypeFontMode}},
    {104, Public(u"PageDeviceFontSubstitution"), {kPublicSwitch}},
    {105, Public(u"PageWatermark")},
    {106, Private(u"JobPrinterMemory")},
    {107, Private(u"DocumentOutputOption")},
    {108, Private(u"JobSubstitutionTable")},
    {109, Private(u"JobAvailableMemory")},
    {110, Private(u"JobOutputProtocol")},
    {111, Private(u"JobTimeout")},
    {112, Private(u"JobWaitTimeout")},
    {113, Private(u"JobMaxFontSize")},
    {114, Private(u"JobMinFontSize")},
    {115, Private(u"DocumentErrorHandler"), {kPrivateSwitch}},
    {116, Private(u"DocumentNegativeOutput"), {kPrivateSwitch}},
    {117, Private(u"DocumentSendCTRLDBefore"), {kPrivateSwitch}},
    {118, Private(u"DocumentSendCTRLDAfter"), {kPrivateSwitch}},
    {119, Private(u"DocumentConvertGrayText"), {kPrivateSwitch}},
    {120, Private(u"DocumentConvertGrayGraphics"), {kPrivateSwitch}},
    {121, Private(u"DocumentAddEuroCurrency"), {kPrivateSwitch}},
    {122, Private(u"DocumentPassThrough"), {kPrivateSwitch}},
    {123, Private(u"DocumentImageMode"), {kDocumentImageMode}},
    {124, Private(u"PageColorMono"), {kPageOutputColor}},
    {125, Private(u"DocumentPostScriptLanguage")},
    {126, Private(u"DocumentHolePunch")},
    {128, Public(u"DocumentBinding"), {kDocumentBinding, u""}},
    {129, Private(u"JobOptionalHolePunch")},
    {130, Private(u"DocumentHalftoneScreen")},
    {131, Private(u"DocumentSkipBlankPages"), {kPrivateSwitch}},
    {132, Private(u"DocumentJobRetention"), {kDocumentPrintHold}},
    {133, Private(u"DocumentSortOptions")},
    {134, Private(u"JobAdvancedTrayOptions")},
    {135, Private(u"DocumentManualMargin")},
    {136, Private(u"DocumentCopySetNumbering")},
    {139, Private(u"DocumentDriverTonerSave")},
    {140, Private(u"DocumentSpecialPages")},
    {141, Private(u"DocumentMultiBinMode"), {kNoOptions, u""}},
    {142, Private(u"JobMailBox")},
    {144, Private(u"DocumentGraphicsMode"), {kPrivateSwitch}},
    {145, Private(u"DocumentPrintOptimizations"), {kPrivateSwitch}},
    {146, Private(u"JobEcoType"), {kJobEcoType, u"AdminForcedPassword"}},
    {148, Private(u"JobEncription"), {kPrivateSwitch}},
    {149, Private(u"JobRAMDisk"), {kPrivateSwitch}},
    {150, Private(u"JobInternalUSBMemory"), {kPrivateSwitch}},
    {151, Private(u"DocumentEcoPreview"), {kEcoPreview}},
    {152, Private(u"DocumentFineEdge")},
    {153, Private(u"DocumentFineTrapping")},
    {160, Private(u"JobAutoConfiguration"), {kPrivateSwitch}},
    {164, Private(u"DocumentDocumentType"), {kDocumentType, u"TypeID"}},
    {165, Private(u"DocumentPatternOptimizer"), {kPrivateSwitch}},
    {168, Private(u"JobApplicationColorMode"), {kPrivateSwitch}},
    {188, Private(u"DocumentOptionalTray2")},
    {189, Private(u"DocumentOptionalTray3")},
    {190, Private(u"DocumentOptionalTray4")},
    {191, Private(u"DocumentOptionalTray5")},
    {192, Private(u"DocumentOptionalTray6")},
    {198, Private(u"PageBorder")},
    {213, Private(u"DocumentHolePunchingPosition")},
    {214, Private(u"DocumentStaplePosition")},
    {251, Private(u"JobEcoDeviceStatus"), {kJobEcoDeviceStatus}},
};

// All colour-management settings share one feature.
constexpr KeywordRow kColorValues = {0, Private(u"DocumentCMS"), {kPrivateSwitch}};
constexpr DWORD kFirstColorValue = 59;
constexpr DWORD kLastColorValue = 98;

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
