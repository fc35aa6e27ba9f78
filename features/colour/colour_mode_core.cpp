/*
 * Converts the colour mode and black optimisation between a DEVMODE and a print ticket, offers
 * both to clients and words their changes. The names of the colour options come from the shared
 * converter in CPSMap, while black optimisation is a switch of its own below the colour feature.
 */
#include "features/colour/colour_mode_core.h"

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "printer/change_text.h"
#include "printticket/keyword_map.h"
#include "printticket/switch_feature.h"

namespace {

constexpr PSKeyword kBlackOptimization = Private(u"DocumentBlackOptimization");

// The converter is dereferenced without a test, so CPSMap must have one for this feature.
const CDMOptionConverter& Colors() {
    return *CPSMap::GetConverter(kFeatureColorMode);
}

}  // namespace

bool CFeatureColorModeCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const int color = Colors().IndexOf(feature.GetOption().GetName());
    // Without a known colour the conversion fails before anything is written to the target.
    if (color < 0) return false;
    auto mode = ReadBlock<ColorModeData>(target, kFeatureColorMode);
    mode.Color = static_cast<WORD>(Colors()[color].value);
    // Other clients know colour and grey alone: black optimisation then stays as it is.
    if (const CPSFeature own = feature.GetSubFeature(kBlackOptimization)) {
        // A switch that is there but can't be read fails the whole conversion, and the colour read
        // above is dropped with it.
        const auto black = ReadSwitch(own);
        if (!black) return false;
        mode.BlackOptimization = *black;
    }
    return WriteBlock(target, kFeatureColorMode, mode);
}

bool CFeatureColorModeCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto mode = ReadBlock<ColorModeData>(source, kFeatureColorMode);
    const PSKeyword color = Colors().GetOption(mode.Color);
    // A value that the converter has no name for can't be told in a ticket.
    if (color.name.empty()) return false;
    feature.AppendChild(CPSOption::Create(*ticket, color));
    feature.AppendChild(CreateSwitch(*ticket, kBlackOptimization, mode.BlackOptimization != 0));
    return ticket->AppendToRoot(feature);
}

// Also for printers without colour: every client expects to be told.
bool CFeatureColorModeCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    // Without a profile only the option with value 0, grey, is offered.
    for (const DMOption& color : Colors())
        if (color.value == 0 || GetProfile()) feature.OfferOptions({color.keyword});
    const CPSFeature black = capabilities->RecreateOffer(kBlackOptimization);
    for (PSKeyword option : {kOff, kOn})
        black.AppendChild(CPSOption::Create(*capabilities, option));
    feature.AppendChild(black);
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureColorModeCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<ColorModeData>(first, kFeatureColorMode);
    const auto now = ReadBlock<ColorModeData>(second, kFeatureColorMode);
    ChangeText text;
    if (now.Color != old.Color) text.Add(GetControlText(now.Color != 0 ? u"Color" : u"Grayscale"));
    // Told only while the new mode is colour. Going from colour with black optimisation to grey
    // without it gives just the line for greyscale.
    if (now.Color != 0 && now.BlackOptimization != old.BlackOptimization)
        text.Add(GetControlText(u"BlackOptimization"), GetOnOffText(now.BlackOptimization != 0));
    return text.Text();
}
