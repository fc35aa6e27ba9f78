// The sample printers' files: nothing in them is misspelt, left without a text, or missing.
#include <fstream>

#include <gmock/gmock.h>

#include "blocks/block_access.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "host/host_control.h"
#include "host/loaded_printer.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/machine.h"
#include "platform/text/text_conversion.h"
#include "platform/values/value_store.h"
#include "printer/attribute_names.h"
#include "printer/feature_names.h"
#include "settings/states/conflict_messages.h"

namespace {

namespace fs = std::filesystem;
using testing::IsEmpty;

// Loads each sample printer folder, plain and with each of its variants, and looks for names that
// lead nowhere, missing texts and first values that the model doesn't offer. The samples are the
// parameters of one fixture, whose recursive checks walk the nodes of model and layout and add
// what they find to a shared list; each of its tests ends by expecting that list to be empty. Two
// further tests stand outside the fixture: one swaps rival options of the printer c1 under
// validation, the other compares picture files with a table of sizes.
const fs::path kPrinters = PROJECT_FOLDER "/host/printers";

struct Sample {
    std::u16string folder;
    std::u16string variant;  // empty: none
};

// googletest finds this by its argument, and PrintToStringParamName makes the test's name of it,
// so the result may hold only letters, digits and underscores and must not occur twice. The folder
// c1 without a variant becomes c1_.
void PrintTo(const Sample& sample, std::ostream* out) {
    *out << ToUtf8(sample.folder + u"_" + sample.variant);
}

std::vector<Sample> ListSamples() {
    std::vector<Sample> samples;
    for (const std::u16string& folder : ListPrinterFolders(kPrinters)) {
        samples.push_back({folder, u""});
        const PrinterFiles files({.root = kPrinters, .folder = folder});
        for (const std::u16string& variant : files.ListVariants())
            samples.push_back({folder, variant});
    }
    return samples;
}

LoadedPrinter LoadSample(const Sample& sample) {
    PrinterSource source{.root = kPrinters, .folder = sample.folder, .modelFolder = u"c1"};
    // An empty name must not get into the list: it would ask for a variant without a name instead
    // of for none.
    if (!sample.variant.empty()) source.variants = {sample.variant};
    return LoadedPrinter(source);
}

// Items that pictures, presets and the driver find by their names; nobody reads them.
bool HasHiddenItems(std::u16string_view feature) {
    constexpr std::u16string_view kNames[] = {u"Orientation",  u"CustomPaper", u"PrinterImages",
                                              u"DeviceImages", u"EcoOptions",  u"DefaultDEVMODE"};
    return feature.starts_with(u"Preset") || std::ranges::count(kNames, feature) != 0;
}

// Their first word switches them on or off, or their items name something else.
bool BeginsWithOtherWord(DWORD id) {
    constexpr DWORD kIds[] = {kFeatureOrientation, kFeaturePowerSave, kFeatureManualMargin,
                              kFeatureCopySetNumbering, kFeatureSubstitutionTable};
    return std::ranges::count(kIds, id) != 0;
}

class SamplePrinterFiles : public testing::TestWithParam<Sample> {
protected:
    // The parameter is set before googletest builds the fixture, so the printer is loaded before a
    // test's body starts, and anew for each test.
    LoadedPrinter printer = LoadSample(GetParam());
    std::vector<std::string> problems;

    void Report(const char* what, std::u16string_view name) {
        problems.push_back(what + (" " + ToUtf8(name)));
    }
    void CheckText(std::u16string_view section, std::u16string_view key) {
        // An empty key has nothing to show and passes, so callers can hand in attributes without
        // looking at them first.
        if (key.empty() || printer.texts.Find(section, key)) return;
        const std::u16string place = section.empty() ? u"" : u" in section ";
        Report("no text for", std::u16string(key) + place + std::u16string(section));
    }
    void CheckModel(const ConfigNode& node);
    void CheckDescription(std::u16string_view section, const ConfigNode& node);
    void CheckPage(std::u16string_view page, const ConfigNode& node);
    void CheckPageFeature(std::u16string_view name);
};

void SamplePrinterFiles::CheckModel(const ConfigNode& node) {
    for (const auto& [name, value] : node.attributes) {
        // An item's name is its own, so on an item only "by" refers to a feature; on other nodes
        // "name" does so as well.
        const bool isFeature = name == u"by" || (name == u"name" && node.name != u"item");
        if (isFeature && FindFeatureIdByName(value) == 0) Report("no feature", value);
        // Only names with a capital are looked up among the driver's attributes; "by" and "name"
        // begin small and pass.
        const bool isForDriver = name.front() >= u'A' && name.front() <= u'Z';
        if (isForDriver && !IsAttributeName(name)) Report("no attribute", name);
    }
    // Pictures are chosen by installed options, whose names the driver puts together.
    if (node.Get(u"name").ends_with(u"Images")) return;
    for (const ConfigNode& child : node.children) CheckModel(child);
}

void SamplePrinterFiles::CheckDescription(std::u16string_view section, const ConfigNode& node) {
    // The section stays the feature's id all the way down. The text of a Help node isn't looked
    // up, yet its NAME and its children are.
    if (node.name != u"Help") CheckText(section, node.text);
    CheckText(section, node.Get(u"NAME"));
    for (const ConfigNode& child : node.children) CheckDescription(section, child);
}

void SamplePrinterFiles::CheckPage(std::u16string_view page, const ConfigNode& node) {
    for (const char16_t* attribute : {u"NAME", u"RESET", u"STARTUPCHECK"})
        CheckText(page, node.Get(attribute));
    const std::u16string_view id = node.name == u"Button" ? node.Get(u"POPUP") : node.Get(u"ID");
    if (node.name == u"Feature") CheckPageFeature(id);
    // Whatever is neither Feature nor Group has to lead to a page, including the Page node that
    // the walk starts from. A new kind of node without a page has to be excepted here.
    if (node.name != u"Feature" && node.name != u"Group" && !printer.GetLayout().GetPage(id))
        Report("no page", id);
    for (const ConfigNode& child : node.children) CheckPage(page, child);
}

void SamplePrinterFiles::CheckPageFeature(std::u16string_view name) {
    // One leaves a popup empty, the other is taken away where the model is fixed.
    if (name == u"ImageMode" || name == u"XLDPrinterModel") return;
    // Lists of changes name each setting by its own description.
    if (!printer.GetLayout().GetDescription(name)) Report("no description of", name);
    // Stapler2 has a description under its full name but belongs to the model's Stapler, so the
    // last character goes only after the description was looked up.
    if (name == u"Stapler2" || name == u"HolePunching2") name.remove_suffix(1);
    if (!printer.model.GetFeature(FindFeatureIdByName(name))) Report("the model lacks", name);
}

TEST_P(SamplePrinterFiles, NameOnlyWhatExists) {
    EXPECT_EQ(printer.files.GetProblem(), u"");
    CheckModel(printer.files.ReadModel());
    EXPECT_THAT(problems, IsEmpty());
}

TEST_P(SamplePrinterFiles, HaveWhatPagesShow) {
    for (const ConfigNode& node : printer.GetLayout().GetTree().children) {
        if (node.name == u"Feature") CheckDescription(node.Get(u"ID"), node);
        if (node.name == u"Page") CheckPage(node.Get(u"ID"), node);
        // A small "page" refers to a page by its text, unlike the "Page" node above, which carries
        // an ID; the comparison depends on the case.
        for (const ConfigNode& page : node.children)
            if (page.name == u"page" && !printer.GetLayout().GetPage(page.text))
                Report("no page", page.text);
    }
    for (const ConfigNode& feature : printer.files.ReadModel().children)
        for (const ConfigNode& item : feature.children)
            if (item.name == u"item" && !HasHiddenItems(feature.Get(u"name")))
                CheckText(feature.Get(u"name"), item.Get(u"name"));
    // The first empty key ends the loop, so reasons have to be numbered from 1 without a gap: what
    // follows a gap would go unchecked.
    for (DWORD reason = 1; *GetFeatureReasonKey(reason); ++reason)
        CheckText(u"", GetFeatureReasonKey(reason));
    EXPECT_THAT(problems, IsEmpty());
}

TEST_P(SamplePrinterFiles, BeginWithSoundSettings) {
    ValueStore::Shared().UseMemory();
    const MachineScope machine;
    CoreHost host{kPrinters};
    HostControl control{host};
    PrinterConfigurator& configurator = *host.FindPrinter(GetParam().folder);
    control.Variant(GetParam().folder, GetParam().variant);
    ASSERT_TRUE(configurator.Load());
    const CDevModeHolder settings(host.CreateDevMode(&configurator, nullptr, true));
    EXPECT_FALSE(settings->ValidateDevMode(true));
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id) {
        const ConfigElement* feature = configurator.GetFeatureNode(id);
        // Passes over features that this model lacks, those without items, and those whose first
        // word is no item's value.
        if (!feature || feature->GetItems().IsEmpty() || BeginsWithOtherWord(id)) continue;
        const std::vector<BYTE> block = ReadFeatureBlock(id, settings.Get());
        // The first word is put together low byte first: the bytes 2 and 1 give 2 + 256 = 258. A
        // block of fewer than two bytes has no such word and is passed over.
        if (block.size() >= 2 && !feature->FindItemByValue(block[0] | block[1] << 8))
            Report("it begins with a value that the model doesn't offer:",
                   FeatureIdNameMap::GetName(id));
    }
    EXPECT_THAT(problems, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, SamplePrinterFiles, testing::ValuesIn(ListSamples()),
                         testing::PrintToStringParamName());

// Validation goes back to the driver's defaults: they must not bring back what was just taken out.
TEST(SampleColorPrinter, LetsOneOptionTakeThePlaceOfAnother) {
    ValueStore::Shared().UseMemory();
    const MachineScope machine;
    CoreHost host{kPrinters};
    IConfigurator* printer = host.FindPrinter(u"c1");
    constexpr struct {
        DWORD out;
        DWORD in;
    } kRivals[] = {{kFeatureOptionalHDD, kFeatureRAMDisk},
                   {kFeatureOptionalHDD, kFeatureInternalUSBMemory},
                   {kFeatureFinisher, kFeatureOptionalInnerOutputBin},
                   {kFeatureFinisher, kFeatureMailBox}};
    for (const auto& rivals : kRivals) {
        // Each pair starts from new settings, so one swap can't affect the next. The settings get
        // bare pointers to the other two, which are therefore declared first and destroyed last.
        const CDevModeHolder defaults(AcquireDefaultDevMode(printer));
        const CDevModeHolder scratch(CreateDevModeObject(printer));
        const CDevModeHolder settings(AcquireDevMode(printer, nullptr, false));
        settings->SetDefaultDevMode(defaults.Get());
        settings->SetScratchDevMode(scratch.Get());
        // Only a default that is on can be brought back, so without this the check after
        // validation would prove nothing.
        EXPECT_NE(ReadBlock<WORD>(defaults.Get(), rivals.out), 0) << rivals.out;
        EXPECT_EQ(settings->GetFeatureState(rivals.in, nullptr, kAllChecks), kStateDisabled)
            << rivals.in;
        WriteBlock(settings.Get(), rivals.out, WORD{0});
        WriteBlock(settings.Get(), rivals.in, WORD{1});
        settings->ValidateDevMode(true);
        EXPECT_EQ(ReadBlock<WORD>(settings.Get(), rivals.out), 0) << rivals.out;
        EXPECT_EQ(ReadBlock<WORD>(settings.Get(), rivals.in), 1) << rivals.in;
    }
}

// --- Pictures ---

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Width and height as the file's head tells them; nothing without the file.
std::pair<int, int> GetPictureSize(const fs::path& path) {
    const std::string file = ReadFile(path);
    // The height of a BMP takes the bytes 22 to 25, hence 26. A shorter or missing file gives 0 by
    // 0, which no row of the table asks for, so the test fails on it.
    if (file.size() < 26) return {};
    // Without the cast, a signed char would turn the width 144 into -112.
    const auto byte = [&](int at) { return static_cast<unsigned char>(file[at]); };
    // A BMP keeps both numbers low byte first, and the lower two bytes are enough here: 144 is 144
    // + 256 * 0. Other files are read as icons, where the first image's width and height are
    // single bytes after a head of six.
    if (file.starts_with("BM")) return {byte(18) + 256 * byte(19), byte(22) + 256 * byte(23)};
    return {byte(6), byte(7)};
}

TEST(DriverPictures, HaveTheSizesThatTheirPlacesNeed) {
    // Both first and last belong to the range, and each number between them needs a file. Numbers
    // that need none are left out by splitting the range: 311 to 312 and then 314 skip 313.
    constexpr struct {
        const char* folder;
        int first, last, width, height;
    } kPictures[] = {
        {"module/icon", 321, 329, 18, 16},     {"module/icon", 331, 331, 20, 16},
        {"module/icon", 337, 338, 20, 16},     {"module/icon", 400, 401, 20, 16},
        {"module/icon", 340, 343, 16, 16},     {"module/icon", 4312, 4312, 20, 17},
        {"module/icon", 4313, 4324, 15, 15},   {"module/icon", 4328, 4329, 64, 64},
        {"module/bitmap", 286, 286, 13, 17},   {"module/bitmap", 287, 288, 17, 13},
        {"module/bitmap", 289, 289, 13, 17},   {"module/bitmap", 290, 290, 10, 13},
        {"module/bitmap", 291, 292, 13, 10},   {"module/bitmap", 293, 293, 10, 13},
        {"module/bitmap", 259, 259, 18, 18},   {"module/bitmap", 283, 283, 18, 18},
        {"module/bitmap", 296, 297, 18, 18},   {"module/bitmap", 298, 298, 63, 42},
        {"module/bitmap", 299, 302, 36, 36},   {"module/bitmap", 303, 306, 26, 26},
        {"module/bitmap", 307, 307, 25, 11},   {"module/bitmap", 308, 309, 11, 25},
        {"module/bitmap", 317, 317, 20, 5},    {"module/bitmap", 318, 318, 5, 20},
        {"module/bitmap", 311, 312, 144, 23},  {"module/bitmap", 314, 314, 144, 23},
        {"module/bitmap", 332, 332, 98, 55},   {"module/bitmap", 4304, 4309, 120, 16},
        {"module/bitmap", 4325, 4327, 130, 4}, {"library/icon", 2001, 2140, 64, 64},
        {"library/icon", 2501, 2564, 64, 64},
    };
    const fs::path resources = PROJECT_FOLDER "/resources";
    for (const auto& row : kPictures) {
        const char* extension = std::string_view(row.folder).ends_with("icon") ? ".ico" : ".bmp";
        for (int id = row.first; id <= row.last; ++id)
            EXPECT_EQ(GetPictureSize(resources / row.folder / (std::to_string(id) + extension)),
                      std::pair(row.width, row.height))
                << row.folder << " " << id;
    }
}

}  // namespace
