// What the device has and can do: installed options, custom papers, staples, copies.
#include "blocks/field_text.h"
#include "core/registry.h"
#include "tests/settings/settings_fixture.h"

namespace {

// The tests cover what passes between settings and device: a record of installed options in both
// directions, papers known by number or by measure, warnings about staples, and the bits of colour
// values. The class adds nothing to the fixture and only gives the suite its name. Change
// describes the machine first and settings are made after it, so a test that changes the machine
// again also makes new settings.
class DeviceFacts : public SettingsTest {};

TEST_F(DeviceFacts, OnlyReportedOptionsAreExchanged) {
    DeviceOptionsRecord record{};
    Make()->StoreDeviceOptions(&record);
    EXPECT_EQ(record.Finisher, 0);  // the model asks for none

    // An entry of 1 asks for the option to be exchanged and 0 leaves it out, as for DuplexUnit.
    // The last list holds the features that the printer fixes.
    Change({{u"<feature name='AutoConfiguration'><default name='Finisher' value='1'/>"
             u"<default name='OptionalTray' value='1'/><default name='Temperature' value='1'/>"
             u"<default name='OptionalHDD' value='1'/><default name='DuplexUnit' "
             u"value='0'/></feature>"},
            {},
            {},
            {kFeatureOptionalHDD, kFeatureTemperature}});
    const CDevModeHolder settings = Make({{kFeatureFinisher, 2}});
    // Twenty entries of 8 bytes make the 160 bytes passed below, four entries more than the record
    // can take.
    const std::vector<AdvancedTrayOptionEntry> trays(20, {1, 9, 0, 0});
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, trays.data(), 160);
    settings->StoreDeviceOptions(&record);
    EXPECT_EQ(record.Finisher, 2);
    // 0xFFFF marks an option that is not exchanged, so that it cannot be mistaken for a real value
    // such as 0.
    EXPECT_EQ(record.DuplexUnit, 0xFFFF);
    EXPECT_EQ(record.TrayOptionCount, 16);

    record.Finisher = 1;  // reported without its kind
    // A 7 that turns up in the settings afterwards can only have come from this record.
    record.OptionalHdd = record.Temperature = record.DuplexUnit = 7;
    // A count from the device may exceed the room in the record. It has to be limited to 16 before
    // the entries are read, which leaves the 16 * 8 = 128 bytes expected at the end.
    record.TrayOptionCount = 300;
    settings->ApplyDeviceOptions(&record);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureFinisher), 4);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureOptionalHDD), 0);  // the printer fixes it
    EXPECT_EQ(ReadField(settings.Get(), kFeatureTemperature), 7);  // always measured
    // The profile has 0 for this option, so the reported 7 is passed over.
    EXPECT_EQ(ReadField(settings.Get(), kFeatureDuplexUnit), 1);
    EXPECT_EQ(settings->GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0), 128u);
}

// The model forbids stapling custom papers, but for those within its limits.
TEST_F(DeviceFacts, CustomPapersHaveLimits) {
    Change({{u"<forbid name='Stapler' values='1' by='PaperSizeLEF' when='256' CUSTOMPAPER='1'/>"}});
    CRegistryHandler papers(&printer, u"UI", 0, nullptr);
    papers.SetSection(u"PaperSizeCustom");
    // Measures are in tenths of a millimetre with the length first: 3000 by 900 is 300 by 90 mm.
    // The block is stored as it lies in memory, so its layout is also the format in the registry.
    const PaperSizeData stored{kUserCustomPaper + 5, 3000, 900, u"Narrow", 0};
    papers.SetBinary(u"Data", &stored, sizeof(stored), 0);

    // Detach takes the object from the temporary holder, which would otherwise release it at the
    // end of the line; the next holder becomes its one owner.
    auto* settings = static_cast<CHostDevMode*>(Make().Detach());
    CDevModeHolder holder(settings);
    const auto isForbidden = [&](WORD size) {
        return settings->IsValueConstrainedByPaperSize(kFeatureStapler, 1, size,
                                                       kFeaturePaperSizeLEF);
    };
    EXPECT_FALSE(isForbidden(9));
    EXPECT_TRUE(isForbidden(kUserCustomPaper + 5));  // narrower than 100 mm
    EXPECT_TRUE(isForbidden(kUserCustomPaper + 6));  // unknown: the model's answer stays
    // Both limits belong to the allowed range: 1000 and 2500 pass, 999 and 2501 do not. A free
    // custom paper has no entry in the registry, so its width is read from the settings and has to
    // be written anew for each turn.
    for (const WORD width : {999, 1000, 2500, 2501}) {
        WriteBlock(settings, kFeaturePaperSize,
                   PaperSizeData{kFreeCustomPaper, 3000, width, {}, 0});
        EXPECT_EQ(isForbidden(kFreeCustomPaper), width == 999 || width == 2501) << width;
    }
}

TEST_F(DeviceFacts, PapersAreRecognisedByTheirMeasures) {
    const CDevModeHolder settings = Make();
    PaperSizeData paper{kFreeCustomPaper, 2970, 2100, u"Mine", 0};
    EXPECT_TRUE(settings->CheckCustomPaperSize(&paper));
    EXPECT_EQ(paper.Value, 9);
    EXPECT_EQ(FieldText(paper.Name), u"A4");
    // 279.4 by 215.9 mm is Letter, paper 1.
    paper = {kFreeCustomPaper, 2794, 2159, u"Mine", 0};
    EXPECT_TRUE(settings->CheckCustomPaperSize(&paper));
    EXPECT_EQ(paper.Value, 1);
    // A tenth of a millimetre too wide is no match: the measures must agree exactly, and a paper
    // that is not recognised keeps its name.
    paper = {kFreeCustomPaper, 2970, 2101, u"Mine", 0};
    EXPECT_FALSE(settings->CheckCustomPaperSize(&paper));
    EXPECT_EQ(FieldText(paper.Name), u"Mine");
    EXPECT_FALSE(settings->CheckCustomPaperSize(nullptr));
}

// Feeding a sheet the other way puts the staple at another corner.
TEST_F(DeviceFacts, StaplesDependOnTheFeed) {
    constexpr WORD kLong = 1;
    constexpr WORD kShort = 0;
    // Mode 1 warns when a long feed meets landscape or a short feed meets portrait, and mode 4 the
    // other way round. The warning is 1 for the long feed and 2 for the short one; the row with
    // mode 3 expects none.
    const struct {
        int mode;
        WORD feed;
        WORD orientation;
        DWORD warning;
    } cases[] = {
        {1, kLong, kLandscape, 1},  {1, kLong, kPortrait, 0},  {1, kShort, kPortrait, 2},
        {1, kShort, kLandscape, 0}, {4, kLong, kPortrait, 1},  {4, kLong, kLandscape, 0},
        {4, kShort, kLandscape, 2}, {4, kShort, kPortrait, 0}, {3, kLong, kLandscape, 0},
    };
    for (const auto& test : cases) {
        const CDevModeHolder settings = Make({{kFeatureOrientation, test.orientation}});
        const TrayFeedEntry tray{1, 9, 0, test.feed};
        // Starts at 0 to show that the call sets it, and it must be set even when there is no
        // warning.
        BYTE matched = 0;
        EXPECT_EQ(settings->GetTrayStapleWarning(&tray, test.mode, &matched), test.warning)
            << test.mode << " " << test.feed << " " << test.orientation;
        EXPECT_EQ(matched, 1);
    }

    // One tray that staples well is enough where the device chooses.
    const LPCWSTR feeds =
        u"device/feed=<feed source='1' paper='9' short='1'/>"
        u"<feed source='2' paper='9' short='0'/>";
    Change({{}, {u"device@staple=1", feeds}, {u"StapleModeVerification X=1"}});
    // New settings are made at each call, so the same lambda also serves after the second Change.
    const auto warning = [this](WORD source) {
        return Make({{kFeatureStapler, 1}, {kFeaturePaperSource, source}})
            ->GetStaplePositionWarning();
    };
    // The number in the attribute is the feed of the table above: 0 for source 2 gives warning 2,
    // and 1 for source 1 gives none. Source 7 has no entry of its own, so all trays with the right
    // paper count, and source 1 is enough to silence the warning.
    EXPECT_EQ(warning(2), 2u);
    EXPECT_EQ(warning(1), 0u);
    EXPECT_EQ(warning(7), 0u);
    EXPECT_EQ(warning(4), 0u);

    // A tray with other paper has no say.
    Change({{},
            {u"device@staple=1",
             u"device/feed=<feed source='2' paper='9' short='0'/>"
             u"<feed source='4' paper='11' short='1'/>"},
            {u"StapleModeVerification X=1"}});
    // Source 4 would staple well but holds paper 11, so only source 2 is left to judge by.
    EXPECT_EQ(warning(7), 2u);
}

// Two bits for each colour value, at other places for colour and for gray.
TEST_F(DeviceFacts, ColorValuesHaveTheirBits) {
    const CDevModeHolder settings = Make();
    WORD words[5] = {};
    // Two bits hold 0 to 3, so a 9 that is still there would show that nothing was read.
    WORD value = 9;
    EXPECT_TRUE(settings->SetFeatureBits(kFeatureCMS01, words, 3));  // codes 25 and 11
    // The value 3 sets both bits of its pair: 3 << 14 is 0xC000 for one code and 3 << 6 is 0x00C0
    // for the other.
    EXPECT_EQ(words[0], 0xC000);
    EXPECT_EQ(words[1], 0x00C0);
    EXPECT_TRUE(settings->GetFeatureBits(kFeatureCMS01, words, &value));
    EXPECT_EQ(value, 3);
    EXPECT_FALSE(settings->GetFeatureBits(kFeatureCMS02, words, &value));  // gray only
    // A failed read leaves the caller's value alone.
    EXPECT_EQ(value, 3);
    // Other codes for the same feature: with 61 for colour the write has to report failure,
    // although a code for gray is given too.
    Change({{}, {}, {u"CMS01 COLOR=61", u"CMS01 GRAY=10"}});
    EXPECT_FALSE(Make()->SetFeatureBits(kFeatureCMS01, words, 1));
}

}  // namespace
