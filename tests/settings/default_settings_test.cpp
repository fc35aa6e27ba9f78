// What a new printer starts with, and what the model's presets change of it.
#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "tests/settings/settings_fixture.h"

namespace {

// Each test sets up a machine through the fixture, builds settings from it and reads single blocks
// or fields back. MakeAnew runs DoInit over settings that Make has built, so the defaults are
// worked out again from the locale and profile in force at that moment. Any change to either
// therefore has to come before the call. The test of presets starts from Make instead, calls
// DoInit with a preset's id and compares the result with a clone taken before.
class DefaultSettingsTest : public SettingsTest {
protected:
    // Without the cache, which knows nothing of the locale.
    CDevModeHolder MakeAnew() {
        CDevModeHolder settings = Make();
        settings->DoInit(kFeatureDefaultDEVMODE);
        return settings;
    }
};

TEST_F(DefaultSettingsTest, PaperFollowsProfileThenLocale) {
    // Paper and country are what the locale answers, as text. Locale paper 8 shows both rules at
    // once: where the model lacks it, country 49 leads to paper 9 and the metric layout 0, while
    // country 1 leads to paper 1 and the inch layout 1. A locale with two empty answers ends at 9
    // and 0.
    const struct {
        LPCWSTR paper;
        LPCWSTR country;
        Texts profile;
        Texts facts;
        WORD size;
        WORD inch;
    } cases[] = {
        {u"1", u"49", {}, {}, 9, 0},  // the profile of the tests says A4
        {u"11", u"49", {u"<feature name='DefaultDEVMODE'/>"}, {}, 11, 0},
        {u"8", u"49", {u"<feature name='DefaultDEVMODE'/>"}, {}, 9, 0},  // not of this model
        {u"8", u"1", {u"<feature name='DefaultDEVMODE'/>"}, {}, 1, 1},
        {u"", u"591", {u"<remove name='DefaultDEVMODE'/>"}, {}, 1, 1},
        {u"", u"", {u"<remove name='DefaultDEVMODE'/>"}, {}, 9, 0},
        {u"9",
         u"49",
         {u"<feature name='PaperSize'><item name='Legal' value='5' WIDTH='2550'/></feature>"},
         {},
         5,
         0},
        {u"8", u"49", {u"<remove name='DefaultDEVMODE'/>"}, {u"flags@capability=1"}, 0, 0},
    };
    // The rows have no names, so the index in the trace is what tells which of them failed.
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& test = cases[i];
        SCOPED_TRACE(i);
        machine->userLocale.paper = test.paper;
        machine->userLocale.country = test.country;
        // Locale and model must both be in place here, because MakeAnew takes the paper from them
        // once and later changes would not reach it.
        Change({test.profile, test.facts});
        const CDevModeHolder settings = MakeAnew();
        const auto paper = ReadBlock<PaperSizeData>(settings.Get(), kFeaturePaperSize);
        EXPECT_EQ(paper.Value, test.size);
        // Asked of the last row too, where the paper's value is 0: even then the block must carry
        // a measure.
        EXPECT_NE(paper.Width, 0);
        EXPECT_EQ(ReadField(settings.Get(), kFeaturePreviewLayout), test.inch);
    }
}

TEST_F(DefaultSettingsTest, ValuesComeFromTheProfilesItems) {
    machine->userLocale.language = u"040C";
    // A default entry carries one plain value, while an item carries attributes that fill the
    // fields of a block: NUPCOUNT='3' arrives as PagesPerSideIndex 3.
    Change({{u"<remove name='ColorMode'/>", u"<remove name='BriskRasterCompression'/>",
             u"<feature name='DefaultDEVMODE' merge='true'>"
             u"<default name='StaplePosition' value='2'/><default name='OptionalTray3' value='1'/>"
             u"<default name='Encryption' value='1'/><default name='Permission' value='1'/>"
             u"<item name='LayoutOptions' value='1' NUPCOUNT='3' NONREDUCEDBOOKLET='true'/>"
             u"<item name='CoverPage' COVER='3' PAPERSIZE='11'/>"
             u"<item name='JobAccounting' TYPE='1' PERMISSION='false' PIN='12345'/>"
             u"<item name='PrintMode' value='4' PASS='123456789012345678901234567890'"
             u" DEFAULTUSERNAME='user' TIME='2031 02 03 04 05'/></feature>"}});
    const CDevModeHolder holder = MakeAnew();
    IDevMode* settings = holder.Get();

    EXPECT_EQ(ReadField(settings, kFeatureRasterCompression), 4);  // a printer without colour
    EXPECT_EQ(ReadField(settings, field::kStaplePosition), 2);
    // The profile counts trays from 1 and the array from 0, so OptionalTray3 lands in entry 2.
    EXPECT_EQ(ReadBlock<OptionalTrayData>(settings, kFeatureOptionalTray).Trays[2], 1);
    const auto layout = ReadBlock<LayoutOptionsData>(settings, kFeatureLayoutOptions);
    EXPECT_EQ(layout.Type, kLayoutNup);
    EXPECT_EQ(layout.PagesPerSideIndex, 3);
    EXPECT_EQ(layout.NonReducedBooklet, 1);
    // The item names no overlap; a field left out keeps its own default instead of becoming zero.
    EXPECT_EQ(layout.PosterOverlap, 40);
    const auto cover = ReadBlock<CoverPageData>(settings, kFeatureCoverPage);
    EXPECT_EQ(cover.Mode, kCoverFrontAndBack);
    EXPECT_EQ(cover.Option, 1);
    EXPECT_EQ(cover.Size.Value, 11);
    EXPECT_EQ(ReadBlock<ColorMatchingData>(settings, kFeatureAdjustmentColorMatching).RegionalTable,
              2);

    // Where a default entry and an item speak of the same field, the item wins. Permission is 1 by
    // its default entry and 0 by PERMISSION='false', so 0 is expected; Encryption has only its
    // default entry and stays 1.
    const auto accounting = ReadBlock<JobAccountingData>(settings, kFeatureJobAccounting);
    EXPECT_EQ(FieldText(accounting.PinCode), u"12345");
    EXPECT_EQ(accounting.Permission, 0);          // the item says so
    EXPECT_EQ(accounting.PasswordEncryption, 1);  // the item says nothing
    const auto job = ReadBlock<PrintModeData>(settings, kFeaturePrintMode);
    EXPECT_EQ(job.Mode, kJobPrivate);
    EXPECT_EQ(FieldText(job.JobName), u"Untitled");
    // The profile gives 30 digits and the first 20 are kept: a text that is too long is cut, not
    // refused.
    EXPECT_EQ(FieldText(job.Password), u"12345678901234567890");
    // The numbers follow the order of SYSTEMTIME: year, month, day of the week, day, hour. So 03
    // is the weekday, 04 the day and 05 the hour, and the minute, which is not given, stays 0.
    EXPECT_EQ(job.PrintingTime.wYear, 2031);
    EXPECT_EQ(job.PrintingTime.wDay, 4);
    EXPECT_EQ(job.PrintingTime.wHour, 5);
    EXPECT_EQ(job.PrintingTime.wMinute, 0);
}

// The number waits for the user who chooses several pages a side.
TEST_F(DefaultSettingsTest, SinglePagesKeepTheNumberOfPagesPerSide) {
    Change({{u"<feature name='EcoOptions'><default name='LayoutOptions' value='1'/></feature>",
             u"<feature name='DefaultDEVMODE' merge='true'>"
             u"<item name='LayoutOptions' value='0' NUPCOUNT='2'/></feature>"}});
    // The temporary holder lives to the end of the whole expression, so the pointer from Get is
    // still valid while the block is read.
    EXPECT_EQ(
        ReadBlock<LayoutOptionsData>(MakeAnew().Get(), kFeatureLayoutOptions).PagesPerSideIndex, 2);
}

// Ticking the margin is enough to get one; the dialog with the kinds may never be opened.
TEST_F(DefaultSettingsTest, TheMarginIsOfAKindThatThePrinterHas) {
    // The profile offers a single kind and marks no default, so the kind has to be found among the
    // items.
    Change({{u"<feature name='ManualMargin'><item name='Shift' value='2'/></feature>"}});
    const CDevModeHolder settings = MakeAnew();
    EXPECT_EQ(ReadBlock<ManualMarginData>(settings.Get(), kFeatureManualMargin).MarginType,
              kMarginImageShift);
}

// A preset is the printer's default but for what its profile names.
TEST_F(DefaultSettingsTest, PresetsChangeOnlyWhatTheyName) {
    Change(
        {{u"<feature name='Preset2'><default name='Copies' value='3'/>"
          u"<item name='Scaling' value='1' ERRATIO='70'/></feature>"}});
    // The preset names neither of these values. They are part of the clone below, so a preset that
    // touched them would make the dumps differ.
    const CDevModeHolder settings = Make({{kFeaturePaperType, 3}, {kFeatureWatermark, 99}});
    // DoInit works in place, so the state before it has to be copied first.
    const CDevModeHolder before(settings->Clone(settings.Get(), kPlainCopy));
    settings->DoInit(kFeaturePreset2);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureCopies), 3);
    EXPECT_EQ(ReadField(settings.Get(), field::kScalingPercentage), 70);
    // Undoing the two named values leaves the dumps to differ only in what the preset changed
    // without naming it.
    Put(*settings.Get(), {{kFeatureCopies, 1}, {field::kScalingPercentage, 100}});
    EXPECT_EQ(HostControl::Dump(*settings.Get()), HostControl::Dump(*before.Get()));

    // One id below the default and one above the last preset: DoInit must ignore both, and the
    // equal checksum shows that nothing was written.
    const DWORD unchanged = settings->ComputeChecksum();
    settings->DoInit(kFeatureDefaultDEVMODE - 1);
    settings->DoInit(kFeaturePreset15 + 1);
    EXPECT_EQ(settings->ComputeChecksum(), unchanged);
}

}  // namespace
