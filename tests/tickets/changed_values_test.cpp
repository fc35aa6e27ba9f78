// Changed settings in the driver's own words.
#include "blocks/block_access.h"
#include "blocks/job_blocks.h"
#include "tests/tickets/core_fixture.h"

namespace {

std::string Describe(SamplePrinter& printer, DWORD id, IDevMode& before, IDevMode& now) {
    return ToUtf8(CreateFeatureCore(&printer.configurator, id)->Compare(&before, &now));
}

TEST_F(TicketTest, ChangedValues) {
    const struct {
        DWORD id;
        WORD before;
        WORD now;
        const char* words;
    } kCases[] = {
        {kFeatureDarkenText, 0, 1, "On"},     {kFeatureDarkenText, 1, 0, "Off"},
        {kFeatureDarkenText, 1, 1, ""},       {kFeaturePaperType, 0, 3, "Thick"},
        {kFeaturePrintDensity, 0, 1, "Dark"}, {kFeaturePrintDensity, 0, 9, ""},
        {kFeatureDryTime, 5, 1, "Automatic"}, {kFeatureDryTime, 1, 5, "5"},
        {kFeatureDriverTonerSave, 3, 0, "0"}, {kFeatureJobTimeout, 30, 45, "45 seconds"},
        {kFeatureCMS01, 0, 3, "High"},        {kFeatureCMS05, 1, 2, "On"},
        {kFeatureCMS05, 2, 1, "Off"},
    };
    SamplePrinter printer(host, u"c1");
    for (const auto& row : kCases) {
        const CDevModeHolder before = printer.Defaults();
        const CDevModeHolder now = printer.Defaults();
        PutWords(*before.Get(), {row.id, {row.before}});
        PutWords(*now.Get(), {row.id, {row.now}});
        EXPECT_EQ(Describe(printer, row.id, *before.Get(), *now.Get()), row.words)
            << NameOf(row.id);
    }
}

TEST_F(TicketTest, ChangedCredentialsStayHidden) {
    SamplePrinter printer(host, u"c1");
    const CDevModeHolder before = printer.Defaults();
    const CDevModeHolder now = printer.Defaults();
    JobAccountingData accounting = {kAccountingUserId, u"anna", u"secret", u"8431", 1, 1, 1, 1};
    WriteBlock(now.Get(), kFeatureJobAccounting, accounting);
    for (DWORD id : {kFeatureJobAccounting, kFeatureAdminJobAccounting}) {
        const std::string words = Describe(printer, id, *before.Get(), *now.Get());
        EXPECT_THAT(words, testing::StartsWith("anna, "));
        EXPECT_THAT(words, testing::Not(testing::HasSubstr("secret")));
        EXPECT_THAT(words, testing::Not(testing::HasSubstr("8431")));
    }
    // What stands behind a text's end is no part of it.
    accounting.UserId[20] = u'x';
    WriteBlock(before.Get(), kFeatureJobAccounting, accounting);
    EXPECT_EQ(Describe(printer, kFeatureJobAccounting, *before.Get(), *now.Get()), "");
}

}  // namespace
