// Default settings, for a printer and for the presets of its model. A value is built in, replaced
// by the printer's default when it is for a preset, and then by what the model's profile says.
#include "settings/store/defaults.h"

#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "core/log.h"
#include "settings/store/defaults_table.h"
#include "settings/store/locale_defaults.h"

namespace {

constexpr WORD kSpecVersion = 0x401;

constexpr std::u16string_view kWatermarkFace = u"Arial";

// Fields that a profile sets by ids of their own.
constexpr ConstraintField kBlackOptimization{kFeatureColorMode,
                                             offsetof(ColorModeData, BlackOptimization), kWordSize,
                                             kFeatureBlackOptimization};

constexpr ConstraintField MatchingWord(std::size_t offset, CapabilityType id) {
    return {kFeatureAdjustmentColorMatching, offset, kWordSize, id};
}
constexpr ConstraintField TrayWord(std::size_t tray) {
    return {kFeatureOptionalTray, tray * kWordSize, kWordSize, kTrayFeatures[tray]};
}

constexpr ItemWord kOrientationItem[] = {
    {nullptr},
    {u"ROTATE", offsetof(OrientationData, Rotation)},
    {u"MIRROR", offsetof(OrientationData, Mirror)},
};

constexpr ItemWord kLayoutItem[] = {
    {nullptr},
    {u"NUPCOUNT", offsetof(LayoutOptionsData, PagesPerSideIndex)},
    {u"NUPBORDER", offsetof(LayoutOptionsData, Border)},
    {u"NUPLAYOUT", offsetof(LayoutOptionsData, PageOrder)},
    {u"POSTERCOUNT", offsetof(LayoutOptionsData, PosterIndex)},
    {u"POSTEROVERLAP", offsetof(LayoutOptionsData, PosterOverlap)},
    {u"FOLDMETHOD", offsetof(LayoutOptionsData, FoldMethod)},
    {u"BOOKLETSHEETSPERSET", offsetof(LayoutOptionsData, SheetsPerSet)},
    {u"NONREDUCEDBOOKLET", offsetof(LayoutOptionsData, NonReducedBooklet), true},
    {u"BOOKLETGUTTER", offsetof(LayoutOptionsData, Gutter)},
    {u"BOOKLETRIGHTPAGE", offsetof(LayoutOptionsData, PassRightPage), true},
    {u"BOOKLETNUPCOUNT", offsetof(LayoutOptionsData, BookletPagesPerSideIndex)},
    {u"BOOKLETNUPBORDER", offsetof(LayoutOptionsData, BookletBorder)},
    {u"BOOKLETNUPLAYOUT", offsetof(LayoutOptionsData, BookletPageOrder)},
};

constexpr ItemWord kScalingItem[] = {
    {nullptr},
    {u"FITPAGE", offsetof(ScalingData, Target)},
    {u"ERRATIO", offsetof(ScalingData, Percentage)},
};

constexpr ItemWord kLevelsItem[] = {
    {u"BRIGHTNESS", offsetof(AdjustmentLevelsData, Brightness)},
    {u"CONTRAST", offsetof(AdjustmentLevelsData, Contrast)},
    {u"SATURATION", offsetof(AdjustmentLevelsData, Saturation)},
    {u"RED", offsetof(AdjustmentLevelsData, Red)},
    {u"GREEN", offsetof(AdjustmentLevelsData, Green)},
    {u"BLUE", offsetof(AdjustmentLevelsData, Blue)},
    {u"MODE", offsetof(AdjustmentLevelsData, Mode)},
};

constexpr ItemWord kEndPageItem[] = {
    {u"PAPERSOURCE", offsetof(EndPageData, Source)},
    {u"PAPERTYPE", offsetof(EndPageData, Type)},
};

constexpr ItemWord kCoverItem[] = {
    {u"COVER", offsetof(CoverPageData, Mode)},
    {u"MODE", offsetof(CoverPageData, Option)},
    {u"PAPERTYPE", offsetof(CoverPageData, Type)},
    {u"PAPERSOURCE", offsetof(CoverPageData, Source)},
    {u"PAPERSIZE", offsetof(CoverPageData, Size) + offsetof(PaperSizeData, Value)},
    {u"PAPERLENGTH", offsetof(CoverPageData, Size) + offsetof(PaperSizeData, Length)},
    {u"PAPERWIDTH", offsetof(CoverPageData, Size) + offsetof(PaperSizeData, Width)},
};

constexpr ItemWord kSeparatorItem[] = {
    {u"MODE", offsetof(SeparatorData, Mode)},
    {u"PAPERSOURCE", offsetof(SeparatorData, Source)},
};

// Fonts of documents, each with the printer's font that stands in for it.
constexpr WCHAR kFontSubstitutes[] =
    u"Arial\0Helvetica\0"
    u"Arial Narrow\0Helvetica-Narrow\0"
    u"Book Antiqua\0Palatino\0"
    u"Bookman Old Style\0Bookman\0"
    u"Century Gothic\0AvantGarde\0"
    u"Courier New\0Courier\0"
    u"Monotype Corsiva\0ZapfChancery\0"
    u"Symbol\0Symbol\0"
    u"Times New Roman\0Times\0";
static_assert(sizeof(kFontSubstitutes) == kDefaultFontTableSize);

}  // namespace

void CDevModeStore::DoInit(DWORD id) {
    LogLine(u"CDevMode::DoInit(0x%x) - set default values", GetDevModePtr());
    const bool isPreset = id >= kFeaturePreset1 && id <= kFeaturePreset15;
    if ((id != kFeatureDefaultDEVMODE && !isPreset) || !GetDevModePtr()) return;
    DefaultSettings(*this, id).Write();
}

DefaultSettings::DefaultSettings(CDevModeStore& settings, DWORD profileId)
    : m_settings(settings),
      m_configurator(settings.GetConfigurator()),
      m_profile(m_configurator, profileId),
      m_isPreset(profileId != kFeatureDefaultDEVMODE),
      m_isMetric(IsMetricLocale(m_configurator)) {}

void DefaultSettings::Write() {
    if (!m_isPreset) {
        DEVMODEW& devMode = *m_settings.GetDevModePtr();
        SetFieldText(devMode.dmDeviceName, m_configurator->GetQueueName());
        devMode.dmSpecVersion = kSpecVersion;
    }
    WriteWords();
    WritePairs();
    WritePaper();
    WriteLayout();
    WriteColors();
    WriteExtraSheets();
    WriteFinishing();
    WritePrintMode();
    WriteJobAccounting();
    WriteEcoPrinting();
    if (m_configurator->GetPrinterLanguage() == kLanguageWithFontTable)
        m_settings.SetFeatureData(kFeatureSubstitutionTable, kFontSubstitutes,
                                  sizeof(kFontSubstitutes));
}

// --- Settings of one word ---

WORD DefaultSettings::ReadWord(DWORD id, WORD builtIn) {
    WORD value = Start(id, builtIn);
    m_profile.ReadDefault(id, &value);
    return value;
}

void DefaultSettings::WriteWords() {
    for (DWORD id = kFeatureCMS01; id <= kFeatureCMS40; ++id)
        WriteBlock(&m_settings, id, ReadWord(id, 0));

    const bool hasColor = m_settings.HasFeature(kFeatureColorMode);
    for (const DefaultValue& row : DevModeDefaultsTable) {
        WORD builtIn = row.value;
        if (row.feature == kFeatureRasterCompression && !hasColor)
            builtIn = kCompressionWithoutColor;
        if (row.feature == kFeatureTrueTypeMode) builtIn = IsCJKUserLanguage();

        const WORD value = ReadWord(row.feature, builtIn);
        if (row.feature == kFeaturePaperSource) m_source = value;
        if (row.feature == kFeaturePaperType) m_type = value;
        WORD ignored = 0;
        const bool isKnown = row.feature != kFeatureBriskRasterCompression ||
                             m_settings.HasFeature(row.feature) ||
                             m_profile.ReadDefault(row.feature, &ignored);
        if (isKnown) WriteBlock(&m_settings, row.feature, value);
    }
}

// --- Settings of a few words, each with a default of its own ---

void DefaultSettings::WritePairs() {
    const WORD color = m_settings.HasFeature(kFeatureColorMode);
    WriteDefaults(kFeatureColorMode, ColorModeData{color, 0},
                  {kFeatureColorMode, kBlackOptimization});
    WriteDefaults(kFeatureQuality, QualityData{}, {field::kGlossy, kFeatureQuality});
    WriteDefaults(kFeatureStapler, StaplerData{}, {kFeatureStapler, field::kStaplePosition});
    WriteDefaults(kFeatureHolePunching, PunchData{}, {kFeatureHolePunching, field::kPunchPosition});
    WriteDefaults(kFeatureOptionalTray, OptionalTrayData{},
                  {TrayWord(0), TrayWord(1), TrayWord(2), TrayWord(3), TrayWord(4), TrayWord(5)});
}

// --- Paper ---

void DefaultSettings::WritePaper() {
    m_paper = Start(kFeaturePaperSize, PaperSizeData{});
    m_profile.ReadDefault(kFeaturePaperSize, &m_paper.Value);
    if (!m_configurator->CompletePaperSize(&m_paper)) {
        const ConfigElement* papers = m_configurator->GetFeatureNode(kFeaturePaperSize);
        const bool hasPapers = papers && !papers->GetItems().IsEmpty();
        const LONGLONG candidates[] = {GetLocalePaperSize(m_configurator),
                                       m_isMetric ? kPaperA4 : kPaperLetter,
                                       hasPapers ? papers->GetItems()[0]->GetValue() : 0};
        for (const LONGLONG paper : candidates) {
            m_paper.Value = static_cast<WORD>(paper);
            if (m_configurator->CompletePaperSize(&m_paper)) break;
        }
        if (m_settings.HasCapability(kCapabilityLockMode)) m_paper.Value = 0;
    }
    WriteBlock(&m_settings, kFeaturePaperSize, m_paper);
}

// --- Pages on sheets ---

void DefaultSettings::WriteLayout() {
    WriteItem(kFeatureOrientation, OrientationData{kPortrait, 0, 0}, kOrientationItem);
    WriteDefaults(kFeatureDuplexManual, DuplexData{}, {kFeatureDuplexManual});
    WriteDefaults(kFeatureDuplex, DuplexData{kDuplexPrinterDefault, 0},
                  {kFeatureDuplex, field::kDuplexReverse});

    const WORD inch = m_isMetric ? 0 : 1;
    WriteBlock(&m_settings, kFeaturePreviewLayout, Start(kFeaturePreviewLayout, inch));

    LayoutOptionsData layout{};
    layout.PagesPerSideIndex = 1;
    layout.PosterIndex = 1;
    layout.PosterOverlap = 40;
    layout.SheetsPerSet = kMaxSheetsPerSet;
    WriteItem(kFeatureLayoutOptions, layout, kLayoutItem);

    auto scaling = Start(kFeatureScaling, ScalingData{kScalingPercentage, 100, 0, 0, m_paper});
    m_profile.ReadItem(kFeatureScaling, kScalingItem, &scaling);
    const ConfigItem* item = m_profile.FindItem(kFeatureScaling);
    if (item && item->FindAttribute(u"FITPAGE")) m_configurator->CompletePaperSize(&scaling.Target);
    WriteBlock(&m_settings, kFeatureScaling, scaling);
}

// --- Colour and watermark ---

void DefaultSettings::WriteColors() {
    WatermarkData watermark{};
    watermark.FontSize = 120;
    watermark.Angle = 45;
    watermark.Color = 0x808080;
    SetFieldText(watermark.Face, kWatermarkFace);
    watermark.CharSet = 1;  // the system's own
    WriteBlock(&m_settings, kFeatureWatermark, Start(kFeatureWatermark, watermark));

    constexpr WORD n = kNeutralLevel;
    WriteItem(kFeatureAdjustmentLevels, AdjustmentLevelsData{n, n, n, n, n, n, 0}, kLevelsItem);

    ColorMatchingData matching{};
    matching.Intent = kIntentPerceptual;
    matching.RegionalTable = GetDefaultRegionalTable(GetUserLanguage());
    matching.IcmMethod = 1;
    WriteDefaults(
        kFeatureAdjustmentColorMatching, matching,
        {kFeatureAdjustmentColorMatching,
         MatchingWord(offsetof(ColorMatchingData, Intent), kFeatureICMSetting),
         MatchingWord(offsetof(ColorMatchingData, RgbTable), kFeatureRGBColor),
         MatchingWord(offsetof(ColorMatchingData, RegionalTable), kFeatureRegionalTable),
         MatchingWord(offsetof(ColorMatchingData, IcmMethod), kFeatureICMMethod),
         MatchingWord(offsetof(ColorMatchingData, RgbSimulation), kFeatureRGBColorSimulator)});

    PageColorMonoData pages{};
    pages.Mode = 1;
    WriteBlock(&m_settings, kFeaturePageColorMono, Start(kFeaturePageColorMono, pages));
}

// --- Covers, separators, forms ---

void DefaultSettings::WriteExtraSheets() {
    WriteItem(kFeatureFirstPage, EndPageData{0, m_type}, kEndPageItem);
    WriteItem(kFeatureLastPage, EndPageData{0, m_type}, kEndPageItem);
    WriteItem(kFeatureCoverPage, CoverPageData{kCoverNone, 1, m_type, m_source, m_paper},
              kCoverItem);
    WriteBlock(&m_settings, kFeatureOutputForm, Start(kFeatureOutputForm, OutputFormData{}));
    WriteBlock(&m_settings, kFeatureOverlay, Start(kFeatureOverlay, OverlayData{}));

    auto separator = Start(kFeatureTransparencySeparator, SeparatorData{0, m_source});
    m_profile.ReadItem(kFeatureTransparencySeparator, kSeparatorItem, &separator);
    const PaperSourceContext context = m_settings.GetPaperSourceContext(m_paper.Value, 0);
    separator.Source =
        m_settings.PickSeparatorSource(context, separator.Source).value_or(separator.Source);
    WriteBlock(&m_settings, kFeatureTransparencySeparator, separator);
}

// --- Finishing and memory ---

void DefaultSettings::WriteFinishing() {
    auto memory = Start(kFeatureAvailableMemory, AvailableMemoryData{});
    if (const ConfigItem* item = m_profile.FindItem(kFeatureAvailableMemory))
        memory.Available = static_cast<DWORD>(item->GetValue());
    WriteBlock(&m_settings, kFeatureAvailableMemory, memory);

    constexpr WORD width = 100;  // tenths of a millimetre
    ManualMarginData margin{};
    margin.MarginType = kMarginBinding;
    margin.Inch = m_isMetric ? 0 : 1;
    margin.BindingSame = 1;
    margin.BindingFront = margin.BindingBack = width;
    margin.ShiftSame = 1;
    margin.FrontHorizontal = margin.FrontVertical = width;
    margin.BackHorizontal = margin.BackVertical = width;
    margin = Start(kFeatureManualMargin, margin);
    m_profile.ReadDefault(kFeatureManualMargin, &margin.MarginType);
    // Whoever only ticks the margin gets this kind, so it must be one that the printer has.
    if (const ConfigElement* kinds = m_configurator->GetFeatureNode(kFeatureManualMargin);
        kinds && !kinds->GetItems().IsEmpty() && !kinds->FindItemByValue(margin.MarginType))
        margin.MarginType = static_cast<WORD>(kinds->GetItems()[0]->GetValue());
    WriteBlock(&m_settings, kFeatureManualMargin, margin);

    WriteBlock(&m_settings, kFeatureCopySetNumbering,
               Start(kFeatureCopySetNumbering, CopySetNumberingData{}));
}

// --- Eco printing ---

// The eco block shows the layout without the number of pages that several to a side begin with, and
// would write it back so.
void DefaultSettings::WriteEcoPrinting() {
    const auto layout = ReadBlock<LayoutOptionsData>(&m_settings, kFeatureLayoutOptions);
    auto eco = ReadBlock<EcoPrintingData>(&m_settings, kFeatureEcoPrinting);
    if (!m_isPreset) {
        eco.EcoType = kEcoPrinterDefault;
        eco.DeviceStatus = 0;
        SetFieldText(eco.Password, u"");
    }
    m_profile.ReadDefault(kFeatureEcoPrinting, &eco.EcoType);
    WriteBlock(&m_settings, kFeatureEcoPrinting, eco);
    WriteBlock(&m_settings, kFeatureLayoutOptions, layout);
}
