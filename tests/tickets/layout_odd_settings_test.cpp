// Settings come from applications and files: whatever a record holds, tickets say something sound.
#include "tests/tickets/core_fixture.h"

namespace {

using testing::HasSubstr;
using testing::Not;

struct Case {
    SettingWords setting;
    std::vector<const char*> says;       // none: the ticket can't say it
    const char* isSilentOn = "no such";  // what must not stand there
    DWORD flags = 0;
    std::vector<SettingWords> context = {};
};

const Case kCases[] = {
    {{kFeatureLayoutOptions, {7}}, {"psk:None"}},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 7, 5}}, {"DivideInToSets", ">5<"}},
    {{kFeatureLayoutOptions, {4, 1, 0, 0, 1, 40, 1}},
     {"PreFormattedBooklet"},
     "DocumentFoldMethod"},
    {{kFeatureLayoutOptions, {2, 5, 8}}, {"PagesPerSheet", "SheetsPerPage"}, "PageBorder"},
    {{kFeatureLayoutOptions, {1, 1, 0, 4}}, {"psk:RightTop"}},
    {{kFeatureLayoutOptions, {1, 99, 0, 99}}, {"psk:RightBottom"}},
    {{kFeatureDuplex, {9}}, {"psk:OneSided"}},
    {{kFeatureDuplex, {0, 1}}, {"psk:OneSided", "ns0000:Off"}, "DocumentDuplexReverse"},
    // Booklets are two-sided, whatever the setting says.
    {{kFeatureDuplex, {0}},
     {"psk:TwoSidedLongEdge"},
     "psk:OneSided",
     0,
     {{kFeatureLayoutOptions, {3}}}},
    {{kFeatureDuplex, {1}},
     {"psk:TwoSidedShortEdge"},
     "psk:TwoSidedLongEdge",
     0,
     {{kFeatureLayoutOptions, {3}}, {kFeatureOrientation, {2}}}},
    {{kFeatureOrientation, {1, 45}}, {"psk:Portrait"}},
    {{kFeatureOrientation, {1, 45}}, {"psk:Portrait", "ns0000:Rotate0"}, "90", 4},
    {{kFeatureOrientation, {0}}, {}},
    {{kFeatureScaling, {2}}, {}},
    {{kFeatureScaling, {0, 100, 0, 0, 0}}, {}},
    {{kFeatureColorMode, {2}}, {}},
    {{kFeatureAdjustmentColorMatching, {2, 2, 9}}, {"DocumentRGBColor\"/>"}},
    {{kFeatureAdjustmentColorMatching, {4, 2, 0, 0, 1, u'x', u'\\', u'y'}}, {">None<"}},
    {{kFeatureAdjustmentColorMatching, {4, 2, 0, 0, 1, u'x', u'\t'}}, {">None<"}},
    {{kFeatureCopies, {0}}, {"JobCopiesAllDocuments", ">1<"}},
    {{kFeaturePaperSize, {300, 3000, 2000}}, {"psk:CustomMediaSize", ">300<", ">200000<"}},
    // A size alone can be that of a known paper.
    {{kFeaturePaperSize, {0, 4200, 2970, 0}}, {"psk:ISOA3", ">8<"}},
    {{kFeaturePaperSize, {0, 4000, 2970, 0}}, {"psk:CustomMediaSize", ">400000<"}},
};

using LayoutOddSettings = TicketTest;

TEST_F(LayoutOddSettings, SaidSoundly) {
    for (const Case& row : kCases) {
        SCOPED_TRACE(NameOf(row.setting.id) + testing::PrintToString(row.setting.words));
        SamplePrinter printer(host, u"c1");
        printer.configurator.SetCapabilityFlags(row.flags);
        const CDevModeHolder settings = printer.Defaults();
        for (const SettingWords& other : row.context) PutWords(*settings.Get(), other);
        PutWords(*settings.Get(), row.setting);
        TicketText ticket;
        const bool isWritten = CreateFeatureCore(&printer.configurator, row.setting.id)
                                   ->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser());
        EXPECT_EQ(isWritten, !row.says.empty());
        for (const char* text : row.says) EXPECT_THAT(ticket.Text(), HasSubstr(text));
        EXPECT_THAT(ticket.Text(), Not(HasSubstr(row.isSilentOn)));
        EXPECT_TRUE(isWritten || ticket.Text() == TicketText().Text());
    }
}

// Nothing is read beyond a table, in no conversion.
TEST_F(LayoutOddSettings, AnyFieldOutOfRange) {
    SamplePrinter printer(host, u"c1");
    for (DWORD id : {kFeatureLayoutOptions, kFeatureDuplex, kFeatureOrientation, kFeatureScaling,
                     kFeaturePaperSize, kFeatureColorMode, kFeatureDocumentType}) {
        const auto core = CreateFeatureCore(&printer.configurator, id);
        const CDevModeHolder defaults = printer.Defaults();
        const std::vector<WORD> usual = ReadWords(*defaults.Get(), id);
        for (std::size_t i = 0; i < usual.size(); ++i) {
            for (WORD first = 0; first < 5; ++first) {
                SCOPED_TRACE(NameOf(id) + " " + std::to_string(i));
                std::vector<WORD> words = usual;
                words[0] = first;
                words[i] = 0xFFFF;
                const CDevModeHolder settings = printer.Defaults();
                PutWords(*settings.Get(), {id, words});
                TicketText document;
                core->Compare(defaults.Get(), settings.Get());
                core->GetPrintCapabilities(settings.Get(), document.Parser());
                EXPECT_TRUE(!core->ConvertDevModeToPrintTicket(settings.Get(), document.Parser()) ||
                            core->ConvertPrintTicketToDevMode(document.Parser(), defaults.Get()));
            }
        }
    }
}

}  // namespace
