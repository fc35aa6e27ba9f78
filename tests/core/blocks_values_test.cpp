// Records with contents that no control ever wrote.
#include <gtest/gtest.h>

#include "blocks/block_access.h"
#include "blocks/cover_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "blocks/secret_fields.h"
#include "tests/support/plain_dev_mode.h"

namespace {

TEST(BlockValues, OutOfRangeReadAsTheirDefaults) {
    const struct {
        WORD (*known)(WORD);
        WORD last;
        WORD beyond;  // what every larger number reads as
    } cases[] = {
        {KnownLayoutType, 4, 0},       {KnownPagesPerSideIndex, 5, 1}, {KnownPageOrder, 4, 0},
        {KnownPosterIndex, 3, 1},      {KnownFoldMethod, 1, 1},        {KnownDuplexMode, 3, 0},
        {KnownBookletFinishing, 2, 2},
    };
    for (const auto& test : cases) {
        for (WORD value = 0; value <= test.last; ++value) EXPECT_EQ(test.known(value), value);
        EXPECT_EQ(test.known(test.last + 1), test.beyond);
        EXPECT_EQ(test.known(0xFFFF), test.beyond);
    }
    EXPECT_EQ(PagesPerSide(0xFFFF), 2);
    EXPECT_EQ(PosterSheets(4), 4);
    EXPECT_EQ(FindPagesPerSideIndex(9), 4);
    EXPECT_EQ(FindPosterIndex(2), std::nullopt);
}

// A password may stand right behind the field.
TEST(BlockValues, TextsEndWithTheirFields) {
    char16_t fields[2][4] = {{u'a', u'b', u'c', u'd'}, {u'P', u'I', u'N', u'\0'}};
    EXPECT_EQ(FieldText(fields[0]), u"abcd");
    SetFieldText(fields[0], u"long text");
    EXPECT_EQ(FieldText(fields[0]), u"lon");
    SetFieldText(fields[0], u"x");
    EXPECT_EQ(std::u16string(fields[0], 4), std::u16string(u"x\0\0\0", 4));
    EXPECT_EQ(FieldText(fields[1]), u"PIN");
}

TEST(BlockValues, ListsOfSpecialPagesEndAtTheFirstEmptySlot) {
    SpecialPagesData pages{};
    pages.Inserts[1].Page = 3;
    EXPECT_EQ(CountInserts(pages), 0);
    pages.Inserts[0].Source = 1;
    EXPECT_EQ(CountInserts(pages), 2);
    for (InsertRecord& insert : pages.Inserts) insert.Type = 1;
    EXPECT_EQ(CountInserts(pages), 250);
    pages.Exceptions[0].Duplex = 1;
    EXPECT_EQ(CountExceptions(pages), 1);
    for (ExceptionRecord& exception : pages.Exceptions) exception.LastPage = 1;
    EXPECT_EQ(CountExceptions(pages), 100);
}

TEST(BlockValues, MissingAndForeignRecordsReadAsZeros) {
    PlainDevMode settings;
    ScalingData scaling;
    EXPECT_FALSE(ReadBlock(&settings, kFeatureScaling, scaling));
    EXPECT_EQ(scaling.Percentage, 0);
    settings.blocks[kFeatureScaling].assign(sizeof(ScalingData) + 2, 0xFF);
    EXPECT_FALSE(ReadBlock(&settings, kFeatureScaling, scaling));
    EXPECT_EQ(scaling.Percentage, 0);
    scaling.Percentage = 70;
    EXPECT_TRUE(WriteBlock(&settings, kFeatureScaling, scaling));
    EXPECT_EQ(ReadBlock<ScalingData>(&settings, kFeatureScaling).Percentage, 70);
    EXPECT_FALSE(WriteBlock<WORD>(nullptr, kFeatureCopies, 1));
}

TEST(BlockValues, SharedCopiesHoldNoSecrets) {
    JobAccountingData accounting{};
    SetFieldText(accounting.UserId, u"anna");
    SetFieldText(accounting.Password, u"secret-1");
    SetFieldText(accounting.PinCode, u"secret-2");
    PrintModeData job{};
    SetFieldText(job.JobName, u"report");
    SetFieldText(job.Password, u"secret-3");
    EcoPrintingData eco{};
    eco.EcoType = kEcoPrinting;
    SetFieldText(eco.Password, u"secret-4");

    PlainDevMode settings;
    WriteBlock(&settings, kFeatureJobAccounting, accounting);
    WriteBlock<PrintHoldData>(&settings, kFeaturePrintHold, job);
    WriteBlock(&settings, kFeaturePrintMode, job);
    WriteBlock(&settings, kFeatureEcoPrinting, eco);
    ClearSecretFields(&settings);

    accounting = ReadBlock<JobAccountingData>(&settings, kFeatureJobAccounting);
    EXPECT_EQ(FieldText(accounting.UserId), u"anna");
    job = ReadBlock<PrintModeData>(&settings, kFeaturePrintMode);
    EXPECT_EQ(FieldText(job.JobName), u"report");
    EXPECT_EQ(ReadBlock<EcoPrintingData>(&settings, kFeatureEcoPrinting).EcoType, kEcoPrinting);
    for (const auto& [id, block] : settings.blocks) {
        const std::u16string_view text(reinterpret_cast<const char16_t*>(block.data()),
                                       block.size() / sizeof(char16_t));
        EXPECT_EQ(text.find(u"secret"), text.npos) << id;
    }
}

}  // namespace
