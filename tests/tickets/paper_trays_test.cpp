// What the trays hold: any number of entries, each an option of its own in tickets.
#include "features/paper/tray_options_core.h"
#include "tests/tickets/core_fixture.h"

namespace {

using testing::ElementsAre;
using Words = std::vector<WORD>;

// Takes lists of tray entries from settings to tickets and back, and has changes between two lists
// put into words. An entry is four words long, and the feature's data is as long as the list. Read
// starts from settings that already hold an entry for tray 1, which tells a ticket that leaves the
// list alone from one that empties it.
class PaperTrays : public TicketTest {
protected:
    CDevModeHolder Settings(const Words& trays) {
        CDevModeHolder settings = printer.Defaults();
        // The size is in bytes: one entry of four words takes 8. Odd lengths go in as they are,
        // which the round trips use for half an entry.
        settings->SetFeatureData(kFeatureAdvancedTrayOptions, trays.data(),
                                 static_cast<DWORD>(trays.size() * sizeof(WORD)));
        return settings;
    }
    // What a ticket makes of settings that know tray 1.
    Words Read(std::string_view content, bool isRead = true) {
        const CDevModeHolder settings = Settings({1, 9, 0, 1});
        TicketText ticket(content);
        EXPECT_EQ(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()), isRead);
        return ReadWords(*settings.Get(), kFeatureAdvancedTrayOptions);
    }

    SamplePrinter printer{host, u"c1"};
    // Has to follow the printer, whose configurator it is created from.
    const std::unique_ptr<IFeatureCore> core =
        CreateFeatureCore(&printer.configurator, kFeatureAdvancedTrayOptions);
};

// Source, size, type, short edge first; 65535 is any size and any type.
TEST_F(PaperTrays, RoundTrips) {
    // An entry for the unknown source 99 is dropped, while size and type 999 at the known tray 2
    // turn into 65535. The lone 7 after a full entry is no entry and disappears.
    const struct {
        Words trays;
        Words again;
    } kCases[] = {
        {{2, 9, 3, 1, 1, 65535, 0, 0}, {2, 9, 3, 1, 1, 65535, 0, 0}},
        {{3, 65535, 65535, 0}, {3, 65535, 65535, 0}},
        {{99, 9, 0, 0, 2, 999, 999, 1}, {2, 65535, 65535, 1}},  // not of this printer
        {{2, 9, 0, 0, 7}, {2, 9, 0, 0}},
    };
    for (const auto& [trays, again] : kCases) {
        TicketText ticket;
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(Settings(trays).Get(), ticket.Parser()));
        const CDevModeHolder settings = Settings({});
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
        EXPECT_EQ(ReadWords(*settings.Get(), kFeatureAdvancedTrayOptions), again) << ticket.Text();

        // A ticket that had entries loses them with the settings that had them, or that know no
        // tray.
        for (const Words& none : {Words{}, Words{99, 9, 0, 0}}) {
            // Writes into the ticket that already has the feature, which must be removed and not
            // just left out of the new content.
            ASSERT_TRUE(core->ConvertDevModeToPrintTicket(Settings(none).Get(), ticket.Parser()));
            EXPECT_FALSE(ticket.Parser()->GetFeature());
        }
    }
}

TEST_F(PaperTrays, OddTickets) {
    const auto feature = [](const std::string& options) {
        return "<psf:Feature name='ns0000:JobAdvancedTrayOptions'>" + options + "</psf:Feature>";
    };
    // Each option is called Tray2 whatever its source, so an entry for tray 3 shows that the ID
    // counts and not the name.
    const auto tray = [](const char* source, const char* size, const char* feed) {
        const auto property = [](const char* name, const char* value) {
            return std::string("<psf:ScoredProperty name='ns0000:") + name + "'><psf:Value>" +
                   value + "</psf:Value></psf:ScoredProperty>";
        };
        return "<psf:Option name='ns0000:Tray2'>" + property("MediaSourceID", source) +
               property("MediaSizeID", size) + property("ShortEdgeFeed", feed) + "</psf:Option>";
    };
    // Without the feature the conversion reports false and keeps the old entry; a feature without
    // options is read and empties the list.
    EXPECT_THAT(Read("", false), ElementsAre(1, 9, 0, 1));
    EXPECT_THAT(Read(feature("")), ElementsAre());
    // "A3" is no number and becomes any size, the absent type any type, and the lower-case "on"
    // doesn't count as "On".
    EXPECT_THAT(Read(feature(tray("2", "8", "Off") + tray("3", "A3", "on"))),
                ElementsAre(2, 8, 65535, 0, 3, 65535, 65535, 0));
    // 65545 is 65536 + 9, so cutting it to 16 bits would give the valid size 9.
    EXPECT_THAT(Read(feature(tray("2", "65545", "On"))), ElementsAre(2, 65535, 65535, 1));
    // An option that names no tray, and more of them than settings can keep.
    EXPECT_THAT(Read(feature(tray("65537", "9", "On"))), ElementsAre(0, 0, 0, 0));
    std::string many;
    for (int i = 0; i < 8200; ++i) many += "<psf:Option/>";
    // 8191 entries take 65528 bytes; one more would make 65536, which 16 bits can't hold.
    EXPECT_EQ(Read(feature(many)).size(), 4u * 8191);
}

TEST_F(PaperTrays, ChangesInWords) {
    // A tray without an entry counts as any size, any type and Off. Removing {2, 9, 0, 1} is
    // therefore told as a change to these values, and adding {3, 65535, 65535, 0} isn't mentioned
    // at all. Only the parts that differ are named, and four spaces separate the trays.
    const struct {
        Words before;
        Words after;
        const char* words;
    } kCases[] = {
        {{2, 9, 0, 0}, {2, 9, 0, 0}, ""},
        {{2, 9, 0, 0},
         {2, 8, 0, 1},
         "Tray: Tray 2, Paper size: A3 (297 x 420 mm), Short edge first: On"},
        {{2, 9, 0, 1},
         {},
         "Tray: Tray 2, Paper size: Any size, Paper type: Any type, Short edge first: Off"},
        {{}, {1, 65535, 3, 0, 3, 65535, 65535, 0}, "Tray: Tray 1, Paper type: Thick"},
        {{1, 9, 0, 0},
         {3, 9, 65535, 0},
         "Tray: Tray 1, Paper size: Any size, Paper type: Any type    Tray: Tray 3, Paper size: A4 "
         "(210 x 297 mm)"},
    };
    for (const auto& [before, after, words] : kCases)
        EXPECT_EQ(ToUtf8(core->Compare(Settings(before).Get(), Settings(after).Get())), words);
}

}  // namespace
