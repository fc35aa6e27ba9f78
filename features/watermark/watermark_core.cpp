/*
 * Carries the watermark between the settings block and print tickets, and describes to hosts what
 * can be asked for. Both conversions use the same keywords: one option named Text holds the scored
 * properties, and a nested feature tells the pages. An option without text means no watermark in
 * either direction. The capabilities come from one table, which first names the parameters within
 * the option and then defines them at the root.
 */
#include "features/watermark/watermark_core.h"

#include <variant>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "features/watermark/watermark_colours_core.h"
#include "interfaces/configurator_interface.h"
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
// Weights are written as one of these two, and reading takes only exactly 700 for bold: 600 would
// give a regular font.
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
    // The holder keeps the default settings for as long as the block is read from them; what is
    // returned is a copy.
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
    // Without an option the ticket says nothing about watermarks. The target stays as it is, and
    // the caller is told so by false.
    if (!option) return false;
    if (option.GetName().name != kText.name) return true;  // of other kinds we know nothing
    std::u16string text = GetScoredText(option, kText).value_or(u"");
    // Missing and empty text are the same here. The block is replaced by the defaults without a
    // text, so nothing of an earlier watermark stays in the target.
    if (text.empty()) return WriteBlock(target, GetFeatureId(), GetNoWatermark());
    // What a host answers for a key that it doesn't know is its own affair.
    if (text.starts_with(u'<') && GetConfigurator()->IsPredefinedWatermark(text.c_str()))
        text = LoadText(text);

    // Starts from the target's own block, so that what the ticket leaves out below, such as the
    // pages, keeps its value.
    auto watermark = ReadBlock<WatermarkData>(target, GetFeatureId());
    SetFieldText(watermark.Text, text);
    // Properties that are missing don't keep the target's values but fall back to zero or empty
    // text; for the colour that is black.
    watermark.Color = ParseWatermarkColor(GetScoredText(option, kColor).value_or(u""));
    watermark.FontSize = GetScoredNumber<WORD>(option, kSize).value_or(0);
    watermark.Angle = GetScoredNumber<SHORT>(option, kAngle).value_or(0);
    watermark.CharSet = GetScoredNumber<BYTE>(option, kCharSet).value_or(0);
    SetFieldText(watermark.Face, GetScoredText(option, kFace).value_or(u""));
    // Cleared first, since the two lines below only add bits. A ticket without weight and italic
    // thus gives a regular style.
    watermark.Style = 0;
    if (GetScoredNumber(option, kWeight) == kBoldWeight) watermark.Style |= kWatermarkBold;
    if (GetScoredText(option, kItalic) == kIsItalic) watermark.Style |= kWatermarkItalic;
    // Without the nested feature FirstPageOnly stays untouched. With it, an option other than
    // kFirstPageOnly means all pages.
    if (const CPSOption pages = feature.GetSubFeature(kPages).GetOption())
        watermark.FirstPageOnly = pages.GetName().name == kFirstPageOnly.name;
    return WriteBlock(target, GetFeatureId(), watermark);
}

// Gives the text as it is printed, not as it is stored, so a ticket can be read without knowing
// this printer's predefined keys.
std::u16string CFeatureWatermarkCore::GetPrintedText(const WatermarkData& watermark) const {
    return GetWatermarkPrintText(GetConfigurator(), FieldText(watermark.Text));
}

// An option that says nothing stands for no watermark.
bool CFeatureWatermarkCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    // Made before the text is known, because the option goes into the feature even when it stays
    // without properties. Reading such a ticket back ends in GetNoWatermark.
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
        // The pages are told within the same condition as the properties, so a ticket without a
        // watermark has no word on them.
        feature.AppendChild(CPSFeature::CreateChoice(
            *ticket, kPages, watermark.FirstPageOnly != 0 ? kFirstPageOnly : kAllPages));
    }
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

bool CFeatureWatermarkCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    using Text = PSTextParameter;
    using Number = PSNumberParameter;
    // A row ties a property of the option to the parameter that fills it. The limits of size and
    // angle, 8 to 400 and -90 to 90, are also those of the dialog's fields and have to change
    // together with them.
    static constexpr struct {
        PSKeyword property;
        std::variant<Text, Number> parameter;
    } kParameters[] = {
        {kColor, Text{Private(u"PageWatermarkTextColor"), u"#00000000", 9, 0,
                      PSMandatory::Conditional, kUnitSRGB}},
        {kSize, Number{Public(u"PageWatermarkTextFontSize"), 120, 400, 8, kUnitPoints}},
        {kText, Text{Public(u"PageWatermarkTextText"), u"CONFIDENTIAL", 256}},
        {kAngle, Number{Public(u"PageWatermarkTextAngle"), 45, 90, -90, kUnitDegrees}},
        {kFace, Text{Private(u"PageWatermarkTextFontFace"), u"Arial", 64, 1}},
        {kCharSet, Number{Private(u"PageWatermarkTextFontCharset"), 1, 255, 0, u"FontCharset"}},
        {kWeight, Number{Private(u"PageWatermarkTextFontWeight"), kRegularWeight, kBoldWeight,
                         kRegularWeight, u"FontWeight"}},
        {kItalic, Text{Private(u"PageWatermarkTextFontItalic"), kIsUpright, 10, 1}},
    };
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const CPSOption option = CPSOption::CreateConstrained(*capabilities, kText);
    // The option gets just the names of the parameters, which both kinds have, so one visitor does
    // for Text and Number.
    for (const auto& [property, parameter] : kParameters)
        AddScoredParameter(option, property,
                           std::visit([](const auto& any) { return any.name; }, parameter));
    feature.AppendChild(option);
    // Builds a feature nested within the watermark's own and fills it with its options, in the way
    // that the pages are nested in tickets.
    const auto offer = [&](PSKeyword name, std::initializer_list<PSKeyword> options) {
        const CPSFeature own = CPSFeature::Create(*capabilities, name);
        own.OfferOptions(options);
        feature.AppendChild(own);
    };
    offer(kLayering, {kUnderlay, kOverlay});
    offer(kPages, {kAllPages, kFirstPageOnly});
    if (!capabilities->AppendToRoot(feature)) return false;

    // The definitions follow at the root, and only once the feature that refers to them is in
    // place.
    for (const auto& row : kParameters) {
        // The variant holds one of two kinds, so what isn't a Text must be a Number and std::get
        // can't fail.
        if (const Text* text = std::get_if<Text>(&row.parameter))
            CPSParameterDef::ReplaceString(*capabilities, *text);
        else
            CPSParameterDef::ReplaceInteger(*capabilities, std::get<Number>(row.parameter));
    }
    return true;
}
