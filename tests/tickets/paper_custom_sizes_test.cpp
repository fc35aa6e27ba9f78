// A custom size in a ticket can be one that the user has stored under a name.
#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/paper_blocks.h"
#include "tests/tickets/core_fixture.h"

namespace {

using PaperCustomSizes = TicketTest;

// Stores a named custom paper at the printer, then reads a ticket that gives only the same size.
// Depending on the capability flags the result is a free custom size or the stored paper. After
// that the stored paper itself is written to a ticket and read back, which has to work with either
// flag.
TEST_F(PaperCustomSizes, StoredPaperIsFound) {
    SamplePrinter printer(host, u"c1");
    auto stored = std::make_unique<PaperSizeData>(PaperSizeData{kUserCustomPaper, 3000, 2000});
    SetFieldText(stored->Name, u"Shop sign (A)");
    // Copied now, because the list takes over the pointer in the Add below.
    const PaperSizeData sign = *stored;
    CustomPaperList papers;
    papers.Add(std::move(stored));
    printer.configurator.StoreCustomPaperList(&papers, false);
    printer.configurator.StoreCustomPaperData(&papers, false);

    // Tickets count in microns and the paper data in tenths of a millimetre: the height 300000
    // becomes the Length 3000. The width is a plain value and the height goes through a parameter,
    // so both ways of giving a number are used.
    const char* const kSize =
        "<psf:Feature name='psk:PageMediaSize'><psf:Option name='psk:CustomMediaSize'>"
        "<psf:ScoredProperty name='psk:MediaSizeWidth'><psf:Value>200000</psf:Value>"
        "</psf:ScoredProperty><psf:ScoredProperty name='psk:MediaSizeHeight'>"
        "<psf:ParameterRef name='psk:PageMediaSizeMediaSizeHeight'/></psf:ScoredProperty>"
        "</psf:Option></psf:Feature><psf:ParameterInit name='psk:PageMediaSizeMediaSizeHeight'>"
        "<psf:Value>300000</psf:Value></psf:ParameterInit>";
    // Tickets without the driver's own names mean the size alone.
    for (const auto& [flags, value] : {std::pair<DWORD, WORD>{0, kFreeCustomPaper},
                                       {kCapabilityPrivateSchema, kUserCustomPaper}}) {
        printer.configurator.SetCapabilityFlags(flags);
        const auto core = CreateFeatureCore(&printer.configurator, kFeaturePaperSize);
        const CDevModeHolder settings = printer.Defaults();
        TicketText ticket(kSize);
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
        const auto paper = ReadBlock<PaperSizeData>(settings.Get(), kFeaturePaperSize);
        EXPECT_EQ(paper.Value, value);
        EXPECT_EQ(paper.Length, 3000);

        // By its name it is always the stored one.
        WriteBlock(settings.Get(), kFeaturePaperSize, sign);
        TicketText named;
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), named.Parser()));
        // Starts from the defaults, so that the paper can come from the ticket alone. An empty
        // text from Compare means that nothing differs.
        const CDevModeHolder fresh = printer.Defaults();
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(named.Parser(), fresh.Get())) << named.Text();
        EXPECT_EQ(core->Compare(settings.Get(), fresh.Get()), u"");
    }
}

}  // namespace
