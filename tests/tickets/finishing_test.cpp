// Staples, holes, margins and numbered copies in tickets, and in words.
#include "tests/tickets/core_fixture.h"

namespace {

using testing::ElementsAreArray;
using testing::HasSubstr;
using Words = std::vector<WORD>;

// Tests the conversions of single features without the entry points. Settings puts words into a
// feature's block, a core made for the feature id turns them into a ticket or back, and ReadWords
// shows what is in the block afterwards.
class Finishing : public TicketTest {
protected:
    // The words go over the start of the block. A row may give fewer than the block has, and the
    // rest then stays as the printer's defaults have it.
    static CDevModeHolder Settings(SamplePrinter& printer, DWORD id, const Words& words) {
        CDevModeHolder settings = printer.Defaults();
        PutWords(*settings.Get(), {id, words});
        return settings;
    }
    // What a ticket makes of settings that have 2 staples at the top; empty when it is ignored.
    Words Read(DWORD id, std::string_view content, const Words& before = {2, 2}) {
        // This core belongs to one feature and hides the fixture's member of the same name.
        const auto core = CreateFeatureCore(&color.configurator, id);
        const CDevModeHolder settings = Settings(color, id, before);
        // Read back from the settings instead of taken from before, which may be shorter than the
        // block.
        const Words stored = ReadWords(*settings.Get(), id);
        TicketText ticket(content);
        if (core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()))
            return ReadWords(*settings.Get(), id);
        // A refused ticket may not change a single word, not even those it had understood by then.
        // The empty answer stands for the refusal.
        EXPECT_EQ(ReadWords(*settings.Get(), id), stored);
        return {};
    }

    SamplePrinter color{host, u"c1"};
    SamplePrinter simple{host, u"m1"};  // whose staples and holes have no choice of edges
};

// Margins: on, type, unit; edge, reduced, same, front, back; same, and four directions with their
// lengths. What a ticket doesn't say stays as the defaults have it.
TEST_F(Finishing, RoundTrips) {
    // The column words goes in and again is what must come back. Front 70 and back 40 with "same"
    // set come back as 70 and 70, while 125 and 40 without it stay apart. In the last row for
    // margins the back directions 0, 30, 0, 40 become 1, 10, 1, 20 like the front. Rows for a
    // binding margin get the default image shift, as the ticket is silent about it. Numbering that
    // is off loses its position 9 and takes the default 0.
    const struct {
        bool isSimple;
        DWORD id;
        Words words;
        Words again;
    } kCases[] = {
        {false, kFeatureStapler, {0, 0}, {0, 0}},
        {false, kFeatureStapler, {2, 1}, {2, 1}},
        {false, kFeatureHolePunching, {3, 2}, {3, 2}},
        {true, kFeatureStapler, {1, 0}, {1, 0}},
        {true, kFeatureHolePunching, {1, 0}, {1, 0}},
        {false,
         kFeatureManualMargin,
         {1, 1, 0, 2, 1, 0, 125, 40},
         {1, 1, 0, 2, 1, 0, 125, 40, 1, 0, 100, 0, 100, 0, 100, 0, 100}},
        {false,
         kFeatureManualMargin,
         {1, 1, 0, 1, 0, 1, 70, 40},
         {1, 1, 0, 1, 0, 1, 70, 70, 1, 0, 100, 0, 100, 0, 100, 0, 100}},
        {false,
         kFeatureManualMargin,
         {1, 2, 0, 0, 0, 1, 100, 100, 0, 1, 10, 0, 20, 0, 300, 1, 40},
         {1, 2, 0, 0, 0, 1, 100, 100, 0, 1, 10, 0, 20, 0, 300, 1, 40}},
        {false,
         kFeatureManualMargin,
         {1, 2, 0, 0, 0, 1, 100, 100, 1, 1, 10, 1, 20, 0, 30, 0, 40},
         {1, 2, 0, 0, 0, 1, 100, 100, 1, 1, 10, 1, 20, 1, 10, 1, 20}},
        {false, kFeatureCopySetNumbering, {1, 9}, {1, 9}},
        {false, kFeatureCopySetNumbering, {1, 0}, {1, 4}},  // no position chosen yet
        {false, kFeatureCopySetNumbering, {0, 9}, {0, 0}},
    };
    for (const auto& [isSimple, id, words, again] : kCases) {
        SamplePrinter& printer = isSimple ? simple : color;
        const auto core = CreateFeatureCore(&printer.configurator, id);
        TicketText ticket;
        ASSERT_TRUE(
            core->ConvertDevModeToPrintTicket(Settings(printer, id, words).Get(), ticket.Parser()));
        // Reading starts from new defaults and not from the settings that were written, so a value
        // that differs from the defaults can only have come through the ticket.
        const CDevModeHolder settings = printer.Defaults();
        EXPECT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
        Words read = ReadWords(*settings.Get(), id);
        // Cuts off the words that the row says nothing about, since a block may be longer.
        read.resize(again.size());
        EXPECT_EQ(read, again) << ticket.Text();
    }
}

TEST_F(Finishing, OddTickets) {
    const auto option = [](std::string_view name, std::string_view content = {}) {
        return "<psf:Option name='" + std::string(name) + "'>" + std::string(content) +
               "</psf:Option>";
    };
    const auto feature = [](std::string_view name, const std::string& content) {
        return "<psf:Feature name='" + std::string(name) + "'>" + content + "</psf:Feature>";
    };
    const auto length = [&](std::string_view name, int microns) {
        return option("ns0000:" + std::string(name),
                      "<psf:ScoredProperty name='ns0000:Length'><psf:Value>" +
                          std::to_string(microns) + "</psf:Value></psf:ScoredProperty>");
    };
    const std::string edge = feature("ns0000:DocumentStaplePosition", option("ns0000:Right"));
    // Read starts with 2 staples at edge 2. The ticket names only a count, so that becomes 1 and
    // the edge isn't touched.
    EXPECT_EQ(Read(kFeatureStapler, feature("psk:DocumentStaple", option("ns0000:OneStaple"))),
              (Words{1, 2}))
        << "the edge stays";
    // One unknown option is enough to have the feature ignored: the edge is sound here, but may
    // not be taken alone.
    EXPECT_EQ(Read(kFeatureStapler, feature("psk:DocumentStaple", option("ns0000:Rivet")) + edge),
              Words{});
    EXPECT_EQ(
        Read(kFeatureStapler, feature("psk:DocumentStaple", option("ns0000:OneStaple")) + edge),
        (Words{1, 1}));

    // Says everything about a binding margin but its widths, which the caller gives. The names are
    // put into the markup as they are, without escaping.
    const auto binding = [&](const std::string& widths) {
        return feature("ns0000:DocumentManualMargin",
                       option("ns0000:Binding") + feature("ns0000:DocumentMarginBinding", widths) +
                           feature("ns0000:DocumentMarginBindingPosition", option("ns0000:Auto")) +
                           feature("ns0000:DocumentMarginBindingReduction", option("ns0000:Off")));
    };
    // Off, an image shift, edge 2, and 10 for both sides. It differs from what the binding ticket
    // asks for, so a word that wasn't written shows.
    const Words margin = {0, 2, 0, 2, 1, 0, 10, 10};
    const auto widthOf = [&](int microns) {
        const Words read =
            Read(kFeatureManualMargin, binding(length("FrontSide", microns)), margin);
        // An ignored ticket gives no words, and picking single ones would then read past the end.
        // Otherwise type, edge, same, front and back are compared.
        return read.size() < 8 ? Words{} : Words{read[1], read[3], read[5], read[6], read[7]};
    };
    // Tickets count in microns and the words in tenths of a millimetre, rounded to the nearest.
    // 10049 is 100.49 and becomes 100, while 10050 is 100.5 and becomes 101. 70000 would be 700
    // and is held at 500, and a negative length becomes 0. With only FrontSide given, "same" is
    // set and the back takes the front's width.
    EXPECT_EQ(widthOf(10049), (Words{1, 2, 1, 100, 100}));
    EXPECT_EQ(widthOf(10050), (Words{1, 2, 1, 101, 101}));
    EXPECT_EQ(widthOf(70000), (Words{1, 2, 1, 500, 500}));
    EXPECT_EQ(widthOf(-5000), (Words{1, 2, 1, 0, 0}));

    const auto shift = [&](const std::string& lengths) {
        return feature(
            "ns0000:DocumentManualMargin",
            option("ns0000:ImageShift") + feature("ns0000:DocumentMarginImageShift", lengths));
    };
    const std::string front = length("FrontSideBottom", 2000) + length("FrontSideLeft", 1000);
    // Left 1000 becomes direction 0 with 10, and bottom 2000 becomes direction 1 with 20. The
    // horizontal pair comes first in the words, although the ticket names the bottom first.
    // Nothing is said of the back, so "same" is 1 and both pairs are repeated, while the binding
    // words 2, 1, 0, 10, 10 stay.
    EXPECT_THAT(Read(kFeatureManualMargin, shift(front), margin),
                ElementsAreArray({1, 2, 0, 2, 1, 0, 10, 10, 1, 0, 10, 1, 20, 0, 10, 1, 20}));
    // A single length for the back, or a name that isn't known, spoils the whole ticket even
    // though the front is complete.
    for (const char* other : {"BackSideTop", "Middle"})
        EXPECT_EQ(Read(kFeatureManualMargin, shift(front + length(other, 1000)), margin), Words{});

    EXPECT_EQ(Read(kFeatureCopySetNumbering,
                   feature("ns0000:DocumentCopySetNumbering", option("ns0000:Outside"))),
              Words{});
}

// Old staples go, also when the printer has no name for the new ones.
TEST_F(Finishing, TicketsSayOnlyWhatIsSet) {
    const auto stapler = CreateFeatureCore(&color.configurator, kFeatureStapler);
    // The same ticket goes through the following steps, because each has to remove or replace what
    // an earlier one left.
    TicketText ticket;
    ASSERT_TRUE(stapler->ConvertDevModeToPrintTicket(Settings(color, kFeatureStapler, {2, 1}).Get(),
                                                     ticket.Parser()));
    const CPSOption staples = ticket.Parser()->GetOption(Public(u"DocumentStaple"));
    std::vector<std::string> properties;
    for (const XmlNode& node : CDomParser::GetChildNodes(staples.GetNode()))
        properties.push_back(ToUtf8(CDomParser::GetAttributeValue(node, u"name")));
    // The list is exact in order and number, so a property without anything to say may not appear.
    EXPECT_THAT(properties, ElementsAreArray({"ns0000:Value", "psk:Angle", "psk:SheetCapacity"}));
    EXPECT_FALSE(stapler->ConvertDevModeToPrintTicket(
        Settings(color, kFeatureStapler, {99, 1}).Get(), ticket.Parser()));
    EXPECT_FALSE(ticket.Parser()->GetFeature(Public(u"DocumentStaple")));

    const auto margin = CreateFeatureCore(&color.configurator, kFeatureManualMargin);
    // Off is stated in the ticket and counts as written. Type 3 has no name, so nothing is
    // written, and the option from the round before must be gone. The sound words therefore have
    // to come first.
    for (const Words& words : {Words{0, 2}, Words{1, 3}}) {
        const bool isWritten = margin->ConvertDevModeToPrintTicket(
            Settings(color, kFeatureManualMargin, words).Get(), ticket.Parser());
        EXPECT_EQ(isWritten, words[0] == 0);
        EXPECT_EQ(ticket.Parser()->GetOption(Private(u"DocumentManualMargin")).IsValid(),
                  words[0] == 0);
    }

    // Drivers of another make know stapling by another name.
    TicketText others("<psf:Feature name='psk:JobStapleAllDocuments'/>");
    // The first ticket decides whether the feature is wanted and the last one receives it. The
    // refused 99 staples had left no DocumentStaple there, so finding one now proves that it was
    // written.
    EXPECT_TRUE(stapler->ConvertDevModeToPrintTicketIfSupported(
        others.Parser(), Settings(color, kFeatureStapler, {2, 1}).Get(), ticket.Parser()));
    EXPECT_TRUE(ticket.Parser()->GetFeature(Public(u"DocumentStaple")));
}

TEST_F(Finishing, ChangesInWords) {
    // Words that have no effect are passed over: an edge that changes while stapling is off gives
    // no text, and neither does a step from position 0 to 4, because no position means 4.
    // Switching margins on names their settings too, though only the first word differs. Unit 1
    // shows inches, so 254 tenths of a millimetre read 1.00. Otherwise whole millimetres are
    // shown: 100 reads 10, and 125 is 12.5 and reads 13.
    const struct {
        DWORD id;
        Words before;
        Words now;
        const char* words;
    } kCases[] = {
        {kFeatureStapler, {0, 0}, {2, 1}, "2 staples, Edge: Right"},
        {kFeatureStapler, {2, 0}, {2, 1}, "Edge: Right"},
        {kFeatureStapler, {2, 1}, {0, 1}, "Off"},
        {kFeatureStapler, {0, 0}, {0, 1}, ""},
        {kFeatureStapler, {0, 0}, {99, 1}, "Not available on this printer"},
        {kFeatureStapler, {0, 0}, {2, 9}, "2 staples, Edge: Not available on this printer"},
        {kFeatureStapler2, {0, 0}, {2, 1}, "2 staples"},
        {kFeatureStapler2, {2, 0}, {2, 1}, ""},
        {kFeatureHolePunching, {0, 0}, {1, 2}, "2 holes, Edge: Top"},
        {kFeatureManualMargin, {0}, {0}, ""},
        {kFeatureManualMargin, {1}, {0, 2}, "Off"},
        {kFeatureManualMargin,
         {0},
         {1},
         "On, Kind: Binding margin, Edge: Left, Reduce the page to fit: Off, Same on both sides: "
         "On, Front: 10, Back: 10"},
        {kFeatureManualMargin, {1, 1, 0}, {1, 1, 1, 0, 0, 1, 254, 30}, "Front: 1.00"},
        {kFeatureManualMargin,
         {0, 2},
         {1, 2},
         "On, Kind: Move the image, Same on both sides: On, Left: 10, Up: 10, Left (back): 10, Up "
         "(back): 10"},
        {kFeatureManualMargin,
         {1, 2, 0, 0, 0, 1, 100, 100, 0},
         {1, 2, 0, 0, 0, 1, 100, 100, 0, 1, 100, 0, 100, 0, 100, 0, 125},
         "Right: 10, Up (back): 13"},
        {kFeatureManualMargin, {1, 1}, {1, 9}, "Kind: Not available on this printer"},
        {kFeatureCopySetNumbering, {0, 4}, {1, 5}, "On, Position of the number: Bottom left"},
        {kFeatureCopySetNumbering, {1, 0}, {1, 4}, ""},
        {kFeatureCopySetNumbering, {1, 4}, {0, 4}, "Off"},
    };
    for (const auto& [id, before, now, words] : kCases) {
        // kFeatureStapler2 has no block of its own here and looks at that of kFeatureStapler. It
        // names no edge, so going from {2, 0} to {2, 1} is no change for it.
        const DWORD block = id == kFeatureStapler2 ? kFeatureStapler : id;
        EXPECT_EQ(ToUtf8(CreateFeatureCore(&color.configurator, id)
                             ->Compare(Settings(color, block, before).Get(),
                                       Settings(color, block, now).Get())),
                  words);
    }
}

// Lengths go as far as the model lets them.
TEST_F(Finishing, Offers) {
    const auto offer = [](SamplePrinter& printer) {
        TicketText capabilities;
        CreateFeatureCore(&printer.configurator, kFeatureManualMargin)
            ->GetPrintCapabilities(printer.Defaults().Get(), capabilities.Parser());
        return capabilities.Text();
    };
    // The brackets belong to the search: they make 30000 a whole value and not a part of a longer
    // number.
    EXPECT_THAT(offer(color), HasSubstr(">30000<"));
    EXPECT_THAT(offer(color), HasSubstr("ns0000:DocumentMarginBinding"));
    EXPECT_THAT(offer(simple), HasSubstr(">25000<"));
    // The simple model may not offer a kind of margin that it lacks, not even by name.
    EXPECT_THAT(offer(simple), testing::Not(HasSubstr("ns0000:DocumentMarginBinding")));
}

}  // namespace
