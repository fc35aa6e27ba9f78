// Covers and special pages in tickets, in capabilities and in words.
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/cover_blocks.h"
#include "tests/tickets/core_fixture.h"

namespace {

using Words = std::vector<WORD>;

class CoverTickets : public TicketTest {
protected:
    // One setting's data part, with settings of the printer to try it on.
    struct Tried {
        // The core gets a pointer to the printer's configurator. Members are built in the order of
        // their declaration, so printer has to stay above core: it must exist first and be
        // destroyed last.
        Tried(CoreHost& host, LPCWSTR printerName, DWORD id)
            : printer(host, printerName), core(CreateFeatureCore(&printer.configurator, id)) {}

        SamplePrinter printer;
        std::unique_ptr<IFeatureCore> core;
    };
};

// --- Settings travel without a loss ---

template <class Record>
Words WordsOf(const Record& record) {
    // The record's size has to be even: half of an odd size is rounded down, and the copy would
    // then run past the last word.
    Words words(sizeof(record) / sizeof(WORD));
    std::memcpy(words.data(), &record, sizeof(record));
    return words;
}

// Entries that aren't given stay zero, which marks the end of a list. The copies don't check the
// arrays' bounds, so callers may pass at most kMaxInserts and kMaxExceptions records.
SpecialPagesData MakePages(const std::vector<InsertRecord>& inserts,
                           const std::vector<ExceptionRecord>& exceptions, CoverPageData cover) {
    SpecialPagesData pages{};
    std::ranges::copy(inserts, pages.Inserts);
    std::ranges::copy(exceptions, pages.Exceptions);
    pages.Cover = cover;
    return pages;
}

constexpr PaperSizeData kA3{8, 4200, 2970, u"A3 (297 x 420 mm)", 0};

TEST_F(CoverTickets, RoundTrips) {
    // The cases reach for the edges: details without the setting they belong to, two equal inserts
    // that must both survive, empty lists, and full lists whose pages go up to 65535, the largest
    // a word can hold.
    const struct {
        LPCWSTR printer;
        DWORD id;
        Words words;
    } cases[] = {
        {u"c1", kFeatureFirstPage, {2, 3}},
        {u"c1", kFeatureFirstPage, {0, 0}},
        {u"c1", kFeatureLastPage, {6, 0}},
        {u"c1", kFeatureTransparencySeparator, {1, 3}},
        {u"c1", kFeatureTransparencySeparator, {2, 7}},
        {u"c1", kFeatureTransparencySeparator, {0, 1}},
        {u"c1", kFeatureCoverPage, WordsOf(CoverPageData{kCoverFrontAndBack, 4, 3, 2, kA3})},
        {u"m1", kFeatureCoverPage, {kCoverBack, 1, 3, 2}},
        {u"m1", kFeatureCoverPage, {kCoverFront, 3, 0, 7}},
        {u"c1", kFeatureSpecialPages, WordsOf(SpecialPagesData{})},
        {u"c1", kFeatureSpecialPages,
         WordsOf(MakePages({{3, 2, 0}, {0, 7, 9}, {0, 7, 9}},
                           {{2, 1, 1, 1, 1}, {0, 7, 3, 500, 2}, {0, 7, 501, 502, 3}},
                           {kCoverFront, 3, 3, 6, kA3}))},
        {u"c1", kFeatureSpecialPages,
         WordsOf(MakePages(std::vector(kMaxInserts, InsertRecord{3, 2, 65535}),
                           std::vector(kMaxExceptions, ExceptionRecord{3, 2, 1, 1, 0}),
                           {kCoverFrontAndBack, 1, 0, 7, kA3}))},
    };
    // Both schemas have to carry the same settings, so each case runs with and without the private
    // one.
    for (const DWORD flags : {0u, kCapabilityPrivateSchema}) {
        for (const auto& [name, id, words] : cases) {
            SCOPED_TRACE(NameOf(id) + " with flags " + std::to_string(flags));
            Tried tried(host, name, id);
            tried.printer.configurator.SetCapabilityFlags(flags);
            // Two separate sets of defaults: one is changed and written, the other takes what is
            // read. Whatever the ticket loses remains at its default there, and Compare names it.
            const CDevModeHolder changed = tried.printer.Defaults();
            const CDevModeHolder read = tried.printer.Defaults();
            PutWords(*changed.Get(), {id, words});
            TicketText ticket;
            ASSERT_TRUE(tried.core->ConvertDevModeToPrintTicket(changed.Get(), ticket.Parser()));
            ASSERT_TRUE(tried.core->ConvertPrintTicketToDevMode(ticket.Parser(), read.Get()))
                << ticket.Text();
            EXPECT_EQ(tried.core->Compare(changed.Get(), read.Get()), u"") << ticket.Text();

            // Nothing of it stays in a ticket that is written again.
            const CDevModeHolder defaults = tried.printer.Defaults();
            // Writing the defaults into the used ticket must give the very text of a fresh one, so
            // the writer has to remove its older entries and not just add to them.
            tried.core->ConvertDevModeToPrintTicket(defaults.Get(), ticket.Parser());
            EXPECT_EQ(ticket.Text(), WriteTicket(*tried.core, *defaults.Get()));
        }
    }
}

// --- What other programs write ---

std::string Feature(const std::string& name, const std::string& options) {
    // The helpers from here on paste names and values in as they are, without escaping, so they
    // may hold no markup characters.
    return "<psf:Feature name='ns0000:" + name + "'>" + options + "</psf:Feature>";
}
// An empty name leaves the attribute out altogether. The lists of inserts and exceptions are made
// of such nameless options.
std::string Option(const std::string& name, const std::string& properties = {}) {
    const std::string attribute = name.empty() ? "" : " name='ns0000:" + name + "'";
    return "<psf:Option" + attribute + ">" + properties + "</psf:Option>";
}
std::string Property(const std::string& name, const std::string& value) {
    return "<psf:ScoredProperty name='ns0000:" + name + "'><psf:Value>" + value +
           "</psf:Value></psf:ScoredProperty>";
}
// A ticket describes the two sides as separate features, while the settings hold one mode for
// both.
std::string Covers(const std::string& front, const std::string& back) {
    return Feature("DocumentVMCFrontCover", Option(front)) +
           Feature("DocumentVMCBackCover", Option(back));
}

TEST_F(CoverTickets, OddTickets) {
    // The words are mode, printing, paper type and paper source.
    const Words cover = {kCoverFront, 4, 3, 2};
    // What a ticket leaves out keeps its value: Tray3 alone turns {2, 3} into {3, 3}. An unknown
    // tray becomes 0, but an unknown number such as source 99 is passed over. Type 65538 must not
    // wrap round to 65538 - 65536 = 2, so the type stays 3.
    const struct {
        DWORD id;
        Words before;
        std::string ticket;
        // For covers, an unknown back counts as none beside a known front, while an unknown front,
        // a missing back or sides that are printed differently make the whole ticket unread.
        Words after;  // empty: not read, and nothing changes
    } cases[] = {
        {kFeatureFirstPage, {2, 3}, "", {}},
        {kFeatureFirstPage, {2, 3}, Feature("DocumentFirstPageInputBin", Option("Tray3")), {3, 3}},
        {kFeatureFirstPage, {2, 3}, Feature("DocumentFirstPageInputBin", Option("Cellar")), {0, 3}},
        {kFeatureFirstPage,
         {2, 3},
         Feature("DocumentFirstPageInputBin",
                 Option("Tray3",
                        Property("PageDefaultSourceID", "99") + Property("MediaTypeID", "65538"))),
         {3, 3}},
        {kFeatureTransparencySeparator,
         {1, 3},
         Feature("DocumentSeparator", Option("None")),
         {0, 3}},
        {kFeatureTransparencySeparator, {1, 3}, Feature("DocumentSeparator", Option("Some")), {}},
        {kFeatureTransparencySeparator,
         {0, 3},
         Feature("DocumentSeparator", Option("BlankSheet")),
         {1, 3}},

        {kFeatureCoverPage, cover, Covers("None", "None"), {kCoverNone, 4, 3, 2}},
        {kFeatureCoverPage, cover, Covers("None", "BlankCover"), {kCoverBack, 1, 3, 2}},
        {kFeatureCoverPage, cover, Covers("BlankCover", "Golden"), {kCoverFront, 1, 3, 2}},
        {kFeatureCoverPage,
         cover,
         Feature("DocumentVMCFrontCover",
                 Option("BlankCover",
                        Property("CoverMediaTypeID", "5") + Property("CoverMediaSourceID", "99"))) +
             Feature("DocumentVMCBackCover", Option("None")),
         {kCoverFront, 1, 5, 2}},
        {kFeatureCoverPage, cover, Covers("BlankCover", "PrintBoth"), {}},
        {kFeatureCoverPage, cover, Covers("Golden", "None"), {}},
        {kFeatureCoverPage, cover, Feature("DocumentVMCFrontCover", Option("None")), {}},
    };
    for (const auto& [id, before, content, after] : cases) {
        SCOPED_TRACE(content);
        Tried tried(host, u"c1", id);
        const CDevModeHolder settings = tried.printer.Defaults();
        PutWords(*settings.Get(), {id, before});
        TicketText ticket(content);
        // A ticket that isn't read must both return false and leave the settings alone, which the
        // comparison with before checks.
        EXPECT_EQ(tried.core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()),
                  !after.empty());
        // The stored block can be longer than the case describes, so just as many words are
        // compared as were put in.
        Words read = ReadWords(*settings.Get(), id);
        read.resize(before.size());
        EXPECT_EQ(read, after.empty() ? before : after);
    }
}

// With special pages or without, a cover is checked, and constrains others.
TEST_F(CoverTickets, TheCoverOfATicketIsValidated) {
    control.Override(u"m1", u"flags@capability", u"0");  // the same namespace for both
    // The two printers stand for the two ways in which a cover is kept, and both must yield it
    // through the special pages block.
    for (const LPCWSTR name : {u"c1", u"m1"}) {
        SamplePrinter printer(host, name);
        // Transparencies from a tray that isn't installed.
        const std::string paper =
            Property("CoverMediaTypeID", "5") + Property("CoverMediaSourceID", "3");
        TicketText given(Feature("DocumentVMCFrontCover", Option("BlankCover", paper)) +
                         Feature("DocumentVMCBackCover", Option("None")));
        // This goes through the whole reading of a ticket and not through one setting's core,
        // because the check against installed trays spans several settings.
        const CDevModeHolder read = printer.ReadTicket(host, core, LoadDocument(given.Text()));
        const auto cover = ReadBlock<SpecialPagesData>(read.Get(), kFeatureSpecialPages).Cover;
        EXPECT_EQ(cover.Mode, kCoverFront);
        // Tray 3 was asked for; since it isn't installed, the source falls back to 7, which means
        // automatic.
        EXPECT_EQ(cover.Source, 7);
        // The cover has to reach the constraints as well: with one on, collating is disabled.
        EXPECT_EQ(read->GetFeatureState(kFeatureCollate, nullptr, kAllChecks), kStateDisabled);

        const Document ticket = NewTicket();
        ASSERT_EQ(core.PSConvertDevModeToPrintTicket(printer.handle, read->GetSize(),
                                                     read->GetDevModePtr(), ticket.Get()),
                  S_OK);
        // A paper size for the cover is written for c1 alone.
        EXPECT_EQ(TextOf(ticket).find("CoverMediaSizeWidth") != std::string::npos,
                  name == std::u16string_view(u"c1"));
    }
}

// Lists are read whatever the ticket says of covers. An option that says nothing doesn't end them,
// and no number becomes that of another page.
TEST_F(CoverTickets, OddListsOfSpecialPages) {
    Tried tried(host, u"c1", kFeatureSpecialPages);
    // The lists and the cover start out filled, so the test shows that the ticket's lists replace
    // the old ones while the cover, of which it says nothing, stays.
    const CDevModeHolder settings = tried.printer.Defaults();
    WriteBlock(settings.Get(), kFeatureSpecialPages,
               MakePages({{1, 1, 1}, {2, 2, 2}, {3, 3, 3}}, {{1, 1, 1, 1, 1}}, {kCoverBack, 1}));
    // The first two options say nothing and leave no entry: one is empty, the other has source 0.
    // So page 65537 lands at index 0, held at 65535 and not wrapped round to 1.
    std::string inserts = Option("") + Option("", Property("InsertMediaSourceID", "0")) +
                          Option("", Property("InsertPageNumber", "65537"));
    // More options than there is room for: reading has to stop at kMaxInserts and not write behind
    // the array.
    for (int i = 0; i < 300; ++i) inserts += Option("", Property("InsertMediaTypeID", "3"));
    // The second exception has a start and an end that aren't page numbers and a duplex word in
    // the wrong case. These become 0 and off, but the entry stays because its media type can be
    // read.
    const std::string exceptions =
        Option("",
               Property("ExceptStartPage", "7") + Property("ExceptDuplex", "TwoSidedShortEdge")) +
        Option("", Property("ExceptStartPage", "x") + Property("ExceptEndPage", "-4") +
                       Property("ExceptMediaTypeID", "2") +
                       Property("ExceptDuplex", "twosidedshortedge"));
    TicketText ticket(Feature("DocumentInsertPages", inserts) +
                      Feature("DocumentExceptPages", exceptions));
    EXPECT_TRUE(tried.core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
    const auto pages = ReadBlock<SpecialPagesData>(settings.Get(), kFeatureSpecialPages);
    EXPECT_EQ(CountInserts(pages), kMaxInserts);
    EXPECT_EQ(pages.Inserts[0].Page, 65535);
    EXPECT_EQ(pages.Inserts[1].Type, 3);
    EXPECT_EQ(pages.Inserts[1].Source, 7) << "that of the document";
    EXPECT_EQ(CountExceptions(pages), 2);
    EXPECT_EQ(int{pages.Exceptions[0].FirstPage}, 7);
    EXPECT_EQ(pages.Exceptions[0].Duplex, kDuplexShortEdge);
    EXPECT_EQ(int{pages.Exceptions[1].LastPage}, 0);
    EXPECT_EQ(pages.Exceptions[1].Duplex, kDuplexOff);
    EXPECT_EQ(pages.Cover.Mode, kCoverBack);
}

// A printer that puts covers on one side only can also be told to print without.
TEST_F(CoverTickets, APrinterCanHaveFrontCoversAlone) {
    // Values 2 and 3 are the covers that include the back, so front covers are what remains.
    control.AddConstraint(u"<forbid name=\"CoverPage\" values=\"2 3\" by=\"Lang\" when=\"*\"/>");
    for (const DWORD id : {kFeatureCoverPage, kFeatureSpecialPages}) {
        Tried tried(host, u"c1", id);
        const CDevModeHolder settings = tried.printer.Defaults();
        const CDevModeHolder covered = tried.printer.Defaults();
        // Reading starts from settings with a front cover, so a ticket that says nothing of the
        // back still has something to change.
        WriteBlock(covered.Get(), kFeatureCoverPage, CoverPageData{kCoverFront, 1, 0, 7});
        TicketText ticket;
        EXPECT_TRUE(tried.core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
        // A side that the printer can't cover isn't mentioned in the ticket, not even as None.
        EXPECT_THAT(ticket.Text(), testing::Not(testing::HasSubstr("BackCover")));
        EXPECT_TRUE(tried.core->ConvertPrintTicketToDevMode(ticket.Parser(), covered.Get()));
        EXPECT_EQ(tried.core->Compare(covered.Get(), settings.Get()).find(u"cover"),
                  std::u16string::npos);
    }
}

// --- Words ---

TEST_F(CoverTickets, ChangesInWords) {
    // The words describe the second settings and name what differs. A cover that is switched on is
    // described in full, while a change between two covers names the changed parts only. Details
    // without a sheet to go on, as in {0, 1, 0, 7} against {0, 2, 3, 1}, give no words.
    const struct {
        DWORD id;
        Words before;
        Words after;
        // An unknown sheet mode ends the description, since its details would mean nothing. For
        // special pages the six words are two inserts of three words each, and the text gives
        // their number, 2.
        const char* words;
    } cases[] = {
        {kFeatureFirstPage, {0, 0}, {2, 3}, "Paper source: Tray 2, Paper type: Thick"},
        {kFeatureFirstPage, {2, 3}, {0, 3}, "Paper source: As the other pages"},
        {kFeatureLastPage, {2, 0}, {2, 3}, ""},  // has no type of its own
        {kFeatureTransparencySeparator,
         {0, 1},
         {1, 1},
         "Sheets: Blank sheets, Paper source: Tray 1"},
        {kFeatureTransparencySeparator, {1, 1}, {0, 2}, "Sheets: None"},
        {kFeatureTransparencySeparator, {0, 1}, {9, 2}, "Sheets: Not available on this printer"},
        {kFeatureCoverPage, {0, 1, 0, 7}, {0, 2, 3, 1}, ""},
        {kFeatureCoverPage,
         {0, 1, 0, 7, 9},
         {1, 1, 0, 7, 9},
         "Sheets: Front cover, Printing: Leave blank, Paper size: A4 (210 x 297 mm), Paper source: "
         "Automatic, Paper type: Plain"},
        {kFeatureCoverPage,
         {1, 1, 0, 7, 9},
         {3, 9, 0, 7, 9},
         "Sheets: Front and back cover, Printing: Not available on this printer"},
        {kFeatureCoverPage, {1, 1}, {9, 2}, "Sheets: Not available on this printer"},
        // Their size follows the paper.
        {kFeatureCoverPage, {1, 1, 0, 7, 9}, {1, 1, 3, 7, 8}, "Paper type: Thick"},
        {kFeatureSpecialPages, WordsOf(MakePages({}, {}, {kCoverFront, 1, 0, 7, {9}})),
         WordsOf(MakePages({}, {}, {kCoverFront, 1, 0, 7, kA3})), ""},
        {kFeatureSpecialPages, {}, {3, 2, 0, 3, 2, 1}, "Inserted sheet: 2"},
        {kFeatureSpecialPages, {3, 2, 0}, {0, 0, 0}, "None"},
    };
    for (const auto& [id, before, after, words] : cases) {
        Tried tried(host, u"c1", id);
        const CDevModeHolder first = tried.printer.Defaults();
        const CDevModeHolder second = tried.printer.Defaults();
        // A case without a before compares against the printer's untouched defaults.
        if (!before.empty()) PutWords(*first.Get(), {id, before});
        PutWords(*second.Get(), {id, after});
        EXPECT_EQ(ToUtf8(tried.core->Compare(first.Get(), second.Get())), words);
    }
}

}  // namespace
