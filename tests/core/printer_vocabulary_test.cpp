// Names, numbers and texts that come from descriptions of printers and from translations.
#include <gtest/gtest.h>

#include "platform/machine/machine.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"
#include "printer/length_text.h"
#include "printer/model_records.h"

namespace {

TEST(PrinterVocabulary, NamesFeaturesBothWays) {
    int named = 0;
    // Ids without a name are gaps and are skipped. Every named one must lead back to itself, which
    // also rules out two ids sharing a name.
    for (DWORD id = 0; id < 300; ++id) {
        const std::u16string_view name = FeatureIdNameMap::GetName(id);
        if (name.empty()) continue;
        ++named;
        EXPECT_EQ(FindFeatureIdByName(name), id);
    }
    // A feature that is added or removed below 300 changes this count, so the number has to be
    // kept in step.
    EXPECT_EQ(named, 229);
    EXPECT_EQ(FindFeatureIdByName(u"CMS07"), 65u);
    EXPECT_EQ(FindFeatureIdByName(u"Preset10"), 239u);
    // Zero means unknown. Names must match exactly, so lower case and a trailing blank both fail.
    for (const std::u16string_view unknown :
         {u"", u"stapler", u"PreviewPresetDetails", u"Stapler "})
        EXPECT_EQ(FindFeatureIdByName(unknown), 0u);
}

// Translators get placeholders wrong; the text must neither lose what is given nor read what isn't.
TEST(PrinterVocabulary, FillsPlaceholdersOfTranslations) {
    // Values are given out by position, not by kind: the first placeholder takes the text even
    // when it is %u, and the second takes the number even when it is %s. Later ones, and kinds
    // that aren't supported, stay as written. A doubled percent sign becomes one and uses up no
    // value.
    const struct {
        std::u16string_view pattern;
        std::u16string_view filled;
    } cases[] = {
        {u"%s has %d pages", u"Report has -3 pages"},
        {u"%u%% of %ld", u"Report% of -3"},
        {u"%s, %s, %s", u"Report, -3, %s"},
        {u"%n %x %S %5d %l %", u"%n %x %S %5d %l %"},
        {u"%%s %s", u"%s Report"},
        {u"", u""},
    };
    for (const auto& test : cases) EXPECT_EQ(FillText(test.pattern, u"Report", -3), test.filled);
    // The value must stay unsigned on its way; squeezed into 32 signed bits it would read -1.
    EXPECT_EQ(FillText(u"%u", 0xFFFFFFFFu), u"4294967295");
}

TEST(PrinterVocabulary, FindsItemsBySpec) {
    ConfigElement element;
    element.AddItem(u"Off", u"0");
    element.AddItem(u"Left", u"1").SetAttribute(u"NOTE", u"a=b");
    element.AddItem(u"Also1", u"1").SetAttribute(u"MAX", u"9");
    // Pairs are split at semicolons and at their first equals sign, so NOTE=a=b looks for a=b. All
    // pairs must fit, and the first fitting item wins: Left comes before Also1. Values compare as
    // text, so 01 isn't 1, and a spec without a pair demands nothing and yields the first item.
    const struct {
        std::u16string_view spec;
        LONGLONG number;
        std::u16string_view item;  // empty: none
    } cases[] = {
        {u"VALUE=%ld", 1, u"Left"}, {u"VALUE=%ld;MAX=9", 1, u"Also1"},
        {u"NOTE=a=b", 0, u"Left"},  {u"VALUE=01", 0, u""},
        {u"value=%d", 1, u""},      {u"no pair;", 0, u"Off"},
        {u"VALUE=%u", 7, u""},
    };
    for (const auto& test : cases) {
        const ConfigItem* item = FindItemBySpec(element, test.spec, test.number);
        EXPECT_EQ(item ? item->GetName() : u"", test.item);
    }
    EXPECT_EQ(FindItemBySpec(ConfigElement(), u""), nullptr);
}

TEST(PrinterVocabulary, ReadsParametersOnlyWithinTheirBytes) {
    const CParameter parameter(u"VALUE", u"12");
    // VALUE with its terminator is 6 units or 12 bytes, and 12 with its terminator is 3 units or 6
    // bytes: 18 together.
    BYTE bytes[18];
    EXPECT_EQ(parameter.Serialize(nullptr, 0), sizeof(bytes));
    ASSERT_EQ(parameter.Serialize(bytes, sizeof(bytes)), sizeof(bytes));
    // Up to 11 bytes nothing is taken and the old contents stay. From 12 to 17 the name is read
    // and the old value 7 remains. At 18 both are new.
    for (UINT size = 0; size <= sizeof(bytes); ++size) {
        // A copy of that very size lets the sanitizer see a byte too many.
        const std::vector<BYTE> cut(bytes, bytes + size);
        CParameter read(u"old", u"7");
        const UINT taken = read.Deserialize(cut.data(), size);
        EXPECT_EQ(taken, size == sizeof(bytes) ? 18u : size >= 12 ? 12u : 0u);
        EXPECT_EQ(read.GetName(), size >= 12 ? u"VALUE" : u"old");
        EXPECT_EQ(read.GetInt(), size == sizeof(bytes) ? 12 : 7);
    }
}

TEST(PrinterVocabulary, WritesLengthsAsPeopleReadThem) {
    // Tenths of a millimetre are rounded, not cut: 14 gives 1 and 15 gives 2. In inches, 253 / 254
    // is 0.996 and shows as 1,00.
    const struct {
        int tenths;
        LPCWSTR millimetres;
        LPCWSTR inches;
    } cases[] = {{0, u"0", u"0,00"},    {14, u"1", u"0,06"},   {15, u"2", u"0,06"},
                 {253, u"25", u"1,00"}, {254, u"25", u"1,00"}, {2970, u"297", u"11,69"}};
    MachineScope machine;
    // The separator comes from the user's locale and isn't fixed; with a comma here, a hard-coded
    // point would be noticed.
    machine->userLocale.decimalSeparator = u",";
    for (const auto& test : cases) {
        EXPECT_EQ(FormatLength(test.tenths, false), test.millimetres);
        EXPECT_EQ(FormatLength(test.tenths, true), test.inches);
    }
}

}  // namespace
