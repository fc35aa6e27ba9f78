#include "features/watermark/watermark_core.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "features/watermark/watermark_colours_core.h"
#include "printer/printer_texts.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kText = Public(u"Text");  // the option, and its property

constexpr PSKeyword kColor = Public(u"FontColor");
constexpr PSKeyword kSize = Public(u"FontSize");
constexpr PSKeyword kAngle = Public(u"Angle");
constexpr PSKeyword kFace = Private(u"FontFace");
constexpr PSKeyword kCharSet = Private(u"FontCharset");
constexpr PSKeyword kWeight = Private(u"FontWeight");
constexpr PSKeyword kItalic = Private(u"FontItalic");
constexpr int kRegularWeight = 400;
constexpr int kBoldWeight = 700;
constexpr std::u16string_view kIsItalic = u"True";
constexpr std::u16string_view kIsUpright = u"False";

constexpr PSKeyword kPages = Private(u"PageApply");
constexpr PSKeyword kAllPages = Private(u"AllPage");
constexpr PSKeyword kFirstPageOnly = Private(u"FirstPageOnly");

constexpr PSKeyword kLayering = Public(u"Layering");
constexpr PSKeyword kUnderlay = Public(u"Underlay");
constexpr PSKeyword kOverlay = Public(u"Overlay");

}  // namespace

// --- Tickets ---

// Fonts and colours are those that a first watermark starts from.
WatermarkData CFeatureWatermarkCore::GetNoWatermark() const {
    const CDevModeHolder defaults(AcquireDefaultDevMode(GetConfigurator()));
    auto watermark = ReadBlock<WatermarkData>(defaults.Get(), GetFeatureId());
    SetFieldText(watermark.Text, {});
    return watermark;
}

// Pages show the text itself, so tickets have no keys but those that others put there.
bool CFeatureWatermarkCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption option = feature.GetOption();
    if (!option) return false;
    if (option.GetName().name != kText.name) return true;  // of other kinds we know nothing
    std::u16string text = GetScoredText(option, kText).value_or(u"");
    if (text.empty()) return WriteBlock(target, GetFeatureId(), GetNoWatermark());
    if (text.starts_with(u'<')) text = LoadText(text);

    auto watermark = ReadBlock<WatermarkData>(target, GetFeatureId());
    const auto number = [&](PSKeyword name) { return GetScoredInt(option, name).value_or(0); };
    SetFieldText(watermark.Text, text);
    watermark.Color = ParseWatermarkColor(GetScoredText(option, kColor).value_or(u""));
    watermark.FontSize = static_cast<WORD>(number(kSize));
    watermark.Angle = static_cast<SHORT>(number(kAngle));
    watermark.CharSet = static_cast<BYTE>(number(kCharSet));
    SetFieldText(watermark.Face, GetScoredText(option, kFace).value_or(u""));
    watermark.Style = 0;
    if (number(kWeight) == kBoldWeight) watermark.Style |= kWatermarkBold;
    if (GetScoredText(option, kItalic) == kIsItalic) watermark.Style |= kWatermarkItalic;
    if (const CPSOption pages = feature.GetSubFeature(kPages).GetOption())
        watermark.FirstPageOnly = pages.GetName().name == kFirstPageOnly.name;
    return WriteBlock(target, GetFeatureId(), watermark);
}

std::u16string CFeatureWatermarkCore::GetPrintedText(const WatermarkData& watermark) const {
    return GetWatermarkPrintText(GetConfigurator(), FieldText(watermark.Text));
}

// An option that says nothing stands for no watermark.
bool CFeatureWatermarkCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const CPSOption option = CPSOption::Create(*ticket, kText);
    const auto watermark = ReadBlock<WatermarkData>(source, GetFeatureId());
    if (const std::u16string text = GetPrintedText(watermark); !text.empty()) {
        AddScoredText(option, kColor, FormatWatermarkColor(watermark.Color));
        AddScoredInt(option, kSize, watermark.FontSize);
        AddScoredText(option, kText, text);
        AddScoredInt(option, kAngle, watermark.Angle);
        AddScoredText(option, kFace, FieldText(watermark.Face));
        AddScoredInt(option, kCharSet, watermark.CharSet);
        AddScoredInt(option, kWeight,
                     watermark.Style & kWatermarkBold ? kBoldWeight : kRegularWeight);
        AddScoredText(option, kItalic, watermark.Style & kWatermarkItalic ? kIsItalic : kIsUpright);
        feature.AppendChild(CPSFeature::CreateChoice(
            *ticket, kPages, watermark.FirstPageOnly != 0 ? kFirstPageOnly : kAllPages));
    }
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

bool CFeatureWatermarkCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    static constexpr struct {
        PSKeyword property;
        PSNumberParameter parameter;
    } kNumbers[] = {
        {kSize, {Public(u"PageWatermarkTextFontSize"), 120, 400, 8, kUnitPoints}},
        {kAngle, {Public(u"PageWatermarkTextAngle"), 45, 90, -90, kUnitDegrees}},
        {kCharSet, {Private(u"PageWatermarkTextFontCharset"), 1, 255, 0, u"FontCharset"}},
        {kWeight,
         {Private(u"PageWatermarkTextFontWeight"), kRegularWeight, kBoldWeight, kRegularWeight,
          u"FontWeight"}},
    };
    static constexpr struct {
        PSKeyword property;
        PSTextParameter parameter;
    } kTexts[] = {
        {kColor,
         {Private(u"PageWatermarkTextColor"), u"#00000000", 9, 0, PSMandatory::Conditional,
          kUnitSRGB}},
        {kText, {Public(u"PageWatermarkTextText"), u"CONFIDENTIAL", 256}},
        {kFace, {Private(u"PageWatermarkTextFontFace"), u"Arial", 64, 1}},
        {kItalic, {Private(u"PageWatermarkTextFontItalic"), kIsUpright, 10, 1}},
    };
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const CPSOption option = CPSOption::CreateConstrained(*capabilities, kText);
    for (const auto& [property, parameter] : kTexts) {
        AddScoredParameter(option, property, parameter.name);
        CPSParameterDef::ReplaceString(*capabilities, parameter);
    }
    for (const auto& [property, parameter] : kNumbers) {
        AddScoredParameter(option, property, parameter.name);
        CPSParameterDef::ReplaceInteger(*capabilities, parameter);
    }
    feature.AppendChild(option);
    const auto offer = [&](PSKeyword name, std::initializer_list<PSKeyword> options) {
        const CPSFeature own = capabilities->RecreateOffer(name);
        own.OfferOptions(options);
        feature.AppendChild(own);
    };
    offer(kLayering, {kUnderlay, kOverlay});
    offer(kPages, {kAllPages, kFirstPageOnly});
    return capabilities->AppendToRoot(feature);
}
