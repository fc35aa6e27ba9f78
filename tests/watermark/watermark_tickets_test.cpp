// Watermarks, overlays and forms in tickets, and their changes in words.
#include "tests/tickets/core_cases.h"

namespace {

using WatermarkTickets = CoreCases;

// Settings as raw words, with texts ended by a zero. Negative angles are in two's complement:
// 0xFFA6 is -90. The low word of a colour comes first, so 0x6699, 0x33 is 0x336699. The texts
// contain characters that XML must escape.
const RoundTrip kRoundTrips[] = {
    // Size, angle, first page only, style, colour in two words, text.
    {{kFeatureWatermark, {400, 0xFFA6, 1, 3, 0x6699, 0x33, u'&', u'<', u'\x4E2D', 0}}},
    {{kFeatureWatermark, {8, 0, 0, 0, 0, 0, u'<', u'd', u'r', u'a', u'f', u't', u'>', 0}}},
    {{kFeatureOverlay, {1, 1, u'c', u':', u'\\', u'a', 0}}},
    {{kFeatureOverlay, {2, 0, u'c', u':', u'\\', u'a', 0}}},
    {{kFeatureOutputForm, {1, u'c', u':', u'\\', u'a', 0}}},
};

TEST_F(WatermarkTickets, LoseNothing) {
    ExpectRoundTrips(u"c1", kRoundTrips);
}

// The option can be replaced, to show what becomes of a watermark that isn't text.
std::string Watermark(std::string_view properties, std::string_view option = "psk:Text") {
    return Feature("psk:PageWatermark", option, properties);
}
// The nested feature goes inside the overlay's own and carries the question before each job.
std::string Overlay(std::string_view option, std::string_view path, std::string_view nested = {}) {
    return Feature("ns0000:DocumentOverlay", option, Scored("ns0000:OverlayPath", path), nested);
}
std::string Form(std::string_view path) {
    return Feature("ns0000:DocumentSaveAsForm", "ns0000:SaveAsForm",
                   Scored("ns0000:FileName", path));
}

// A row has the ticket, the words expected by position, and the words to start from; no expected
// words means a refusal. Angle -45 becomes 0xFFD3, and #FFFF8000 becomes 0x80FF, 0, with red in
// the lowest byte. Weight 701 doesn't make the style bold, so italic alone gives 2. Of 300
// characters 256 stay, in words 6 to 261, before the zero in 262. Paths aren't cut: a form's 259
// characters fill words 1 to 259, and 260 are refused.
const OddTicket kOddTickets[] = {
    // The first words are size, angle, first page only, style and colour; then comes the text.
    {kFeatureWatermark,
     Watermark(Scored("psk:Text", "A") + Scored("psk:FontColor", "#FFFF8000") +
               Scored("psk:FontSize", "12") + Scored("psk:Angle", "-45") +
               Scored("ns0000:FontCharset", "300") + Scored("ns0000:FontWeight", "701") +
               Scored("ns0000:FontItalic", "True")),
     {{0, 12}, {1, 0xFFD3}, {2, 1}, {3, 2}, {4, 0x80FF}, {5, 0}, {6, u'A'}, {7, 0}, {296, 0}},
     {1, 1, 1, 1}},
    {kFeatureWatermark, Watermark(Scored("psk:Text", "&lt;draft>")), {{6, u'D'}, {10, u't'}}},
    {kFeatureWatermark,
     Watermark(Scored("psk:Text", std::string(300, 'x'))),
     {{261, u'x'}, {262, 0}, {263, 0}}},
    // No watermark, as the printer's defaults have none.
    {kFeatureWatermark, Watermark(""), {{0, 120}, {6, 0}}, {1, 1, 1, 1, 1, 0, u'X'}},
    {kFeatureWatermark,
     Watermark("", "psk:Picture"),
     {{0, 1}, {6, u'X'}},
     {1, 1, 1, 1, 1, 0, u'X'}},

    {kFeatureOverlay, Overlay("ns0000:LoadOverlay", "c:\\a"), {{0, 1}, {1, 1}, {2, u'c'}}, {0, 1}},
    {kFeatureOverlay,
     Overlay("ns0000:LoadOverlay", "c:\\a", Feature("ns0000:ConfirmPrintOverlay", "ns0000:Off")),
     {{0, 1}, {1, 0}},
     {0, 1}},
    {kFeatureOverlay, Feature("ns0000:DocumentOverlay", "ns0000:LoadOverlay"), {}},
    {kFeatureOverlay, Overlay("ns0000:CreateOverlay", std::string(260, 'x')), {}},
    {kFeatureOverlay, Overlay("ns0000:Other", "c:\\a"), {{0, 0}, {2, u'X'}}, {1, 1, u'X'}},

    {kFeatureOutputForm,
     Feature("ns0000:DocumentSaveAsForm", "ns0000:Printer"),
     {{0, 0}, {1, u'X'}},
     {1, u'X'}},
    {kFeatureOutputForm, Feature("ns0000:DocumentSaveAsForm", "ns0000:SaveAsForm"), {}},
    {kFeatureOutputForm, Form(std::string(259, 'x')), {{0, 1}, {259, u'x'}, {260, 0}}},
    {kFeatureOutputForm, Form(std::string(260, 'x')), {}},
};

TEST_F(WatermarkTickets, AreSoundOrRefused) {
    ExpectSoundOrRefused(kOddTickets);
}

// A row has the new settings, the expected words, and the settings before, if not the defaults.
// Only what differs is said: from 45 to 0xFFE2, the angle is -30 degrees. Colours without a name
// get one too: 0x563412 is called a very dark grey. A size of 200 without a text is still no
// watermark, so it reads "None" after one and says nothing otherwise. Overlays are named by their
// file, without the folder, and once they are off neither name nor question is mentioned.
const ChangeInWords kChanges[] = {
    {{kFeatureWatermark, {120, 45, 1, 1, 0xFF, 0, u'C', u'O', u'P', u'Y'}},
     "COPY, Colour: Red, Shade: Very dark, First page only: On, Angle: 45 degrees, Size: 120, "
     "Style: Bold, Font: Arial"},
    {{kFeatureWatermark, {120, 0xFFE2, 0, 0, 0x4040, 0x40, u'A'}},
     "Colour: Grey, Shade: Dark, Angle: -30 degrees",
     {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {120, 45, 0, 0, 0x3412, 0x56, u'A'}},
     "Colour: Grey, Shade: Very dark",
     {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {200}}, "None", {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {200}}, ""},
    // What a ticket makes of a predefined one.
    {{kFeatureWatermark, {120, 45, 0, 0, 0, 0, u'D', u'R', u'A', u'F', u'T'}},
     "",
     {120, 45, 0, 0, 0, 0, u'<', u'd', u'r', u'a', u'f', u't', u'>'}},
    {{kFeatureOverlay, {1, 0, u'c', u':', u'\\', u'a', u'.', u'o'}},
     "Printed over an overlay: a.o, Ask before each job: Off"},
    {{kFeatureOverlay, {1, 1, u'b'}}, "b, Ask before each job: On", {1, 0, u'a'}},
    {{kFeatureOverlay, {2, 1, u'b'}}, "Saved as an overlay: b"},
    {{kFeatureOverlay, {0, 1, u'b'}}, "None", {2}},
    {{kFeatureOutputForm, {1, u'a'}}, "On: a"},
    {{kFeatureOutputForm, {1, u'b'}}, "b", {1, u'a'}},
    {{kFeatureOutputForm, {0, u'b'}}, "Off", {1, u'a'}},
};

TEST_F(WatermarkTickets, ChangesInWords) {
    ExpectWords(kChanges);
}

}  // namespace
