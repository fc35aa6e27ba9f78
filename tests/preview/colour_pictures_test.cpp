// The picture of the colour adjustment.
#include <cstring>

#include "core/registry.h"
#include "preview/adjustment_picture.h"
#include "preview/colour_adjuster.h"
#include "tests/preview/preview_desk.h"

using namespace PreviewFeature;

namespace {

// The first case below shows that 50 in all six levels leaves a colour as it is. The later cases
// leave out the seventh value, which is then 0.
constexpr AdjustmentLevelsData kNeutral{50, 50, 50, 50, 50, 50, 1};

// Sends a single pixel through the adjuster. A row holds three bytes per pixel in the order blue,
// green, red, and since it has no alpha, 255 is filled in for the comparison.
Pixel Adjust(const AdjustmentLevelsData& levels, Pixel color) {
    Pixels pixels(SIZE{1, 1});
    const BYTE parts[] = {color.blue, color.green, color.red};
    std::ranges::copy(parts, pixels.GetRow(0).begin());
    const Pixels adjusted = CColorAdjuster(levels).Apply(pixels);
    const auto row = adjusted.GetRow(0);
    return {row[0], row[1], row[2], 255};
}

TEST(ColorAdjuster, ChangesTonesAndColors) {
    // Colours are written blue, green, red. The first level shifts a tone: at 100, 0 becomes 51
    // and 204 becomes 255. The second stretches tones around the middle, 64 to 48 and 192 to 207,
    // or at 0 draws them together. The last case shows that results stay within 0 and 255 however
    // large a level is.
    const struct {
        AdjustmentLevelsData levels;
        Pixel before;
        Pixel after;
    } cases[] = {
        {kNeutral, {0, 100, 255}, {0, 100, 255}},
        {{100, 50, 50, 50, 50, 50}, {0, 0, 0}, {51, 51, 51}},
        {{100, 50, 50, 50, 50, 50}, {204, 204, 204}, {255, 255, 255}},
        {{50, 100, 50, 50, 50, 50}, {64, 64, 64}, {48, 48, 48}},
        {{50, 100, 50, 50, 50, 50}, {192, 192, 192}, {207, 207, 207}},
        {{50, 0, 50, 50, 50, 50}, {0, 0, 0}, {25, 25, 25}},
        {{50, 0, 50, 50, 50, 50}, {255, 255, 255}, {230, 230, 230}},
        {{50, 50, 50, 100, 50, 50}, {100, 100, 100}, {84, 84, 132}},
        {{50, 50, 100, 50, 50, 50}, {100, 100, 200}, {94, 94, 214}},
        {{50, 50, 0, 50, 50, 50}, {100, 100, 200}, {106, 106, 186}},
        // Settings from elsewhere may hold any number.
        {{65535, 65535, 65535, 65535, 0, 0}, {100, 100, 100}, {0, 0, 255}},
    };
    for (const auto& test : cases) {
        Pixel expected = test.after;
        expected.alpha = 255;
        EXPECT_EQ(Adjust(test.levels, test.before), expected) << &test - cases;
    }
}

// A colour library that turns every picture red, and writes down what it was asked for.
std::vector<std::string> asked;
// Lives outside Process because that function hands out only the address of these bytes, and the
// caller reads them after it has returned.
std::vector<BYTE> converted;
// The address of the list serves as the handle, so ReleaseHandle can tell whether it gets back the
// one given out here.
void* CreateHandle(const char* settings, int*) {
    asked.push_back(settings);
    return &asked;
}
void InitializeConversion(void*, const char* conversion, int*) {
    asked.push_back(conversion);
}
// Takes the size in bytes from offset 16 of the source and leaves the pointer to its own pixels at
// offset 24 of the target. Setting bytes 2, 5, 8 and so on to 255 makes each pixel pure red,
// whatever the source showed.
void Process(void*, int, const void* from, void* to) {
    DWORD size = 0;
    std::memcpy(&size, static_cast<const BYTE*>(from) + 16, sizeof size);
    converted.assign(size, 0);
    for (DWORD i = 2; i < size; i += 3) converted[i] = 255;
    const BYTE* pixels = converted.data();
    std::memcpy(static_cast<BYTE*>(to) + 24, &pixels, sizeof pixels);
}
void ReleaseHandle(void* handle) {
    asked.push_back(handle == &asked ? "released" : "?");
}

// Tests change the settings through Show, which updates and repaints, and then judge the result by
// its pixels. Middle is enough where the whole picture has one colour.
class ColorPictures : public PreviewTest {
protected:
    void SetUp() override {
        PreviewTest::SetUp();
        settings = Settings();
        preview.emplace();
        preview->GetDims().Calculate({0, 0, 200, 300});
        preview->SetContext(&printer);
        preview->CreateInDims(Window(), 11, 0x626262);
    }
    void TearDown() override {
        // Taken down in the reverse order of SetUp, so the preview is gone before the settings and
        // the base's window and printer.
        preview.reset();
        settings.Release();
        PreviewTest::TearDown();
    }

    Pixel Middle() const {
        const RECT& area = preview->GetPictureRect();
        return PixelsOf(*preview).At((area.left + area.right) / 2, (area.top + area.bottom) / 2);
    }
    // Returns what Update says about the settings being new, and repaints in either case.
    bool Show(const AdjustmentSettings& next) {
        const bool isNew = preview->Update(next, *settings.Get());
        preview->RefreshImage();
        return isNew;
    }

    CDevModeHolder settings;
    std::optional<CAdjPreviewBuffer> preview;
};

TEST_F(ColorPictures, ShowTheUsersPictureWhileThereIsOne) {
    const AdjustmentSettings neutral{kNeutral, {}};
    EXPECT_TRUE(Show(neutral));
    EXPECT_TRUE(preview->IsDefaultPicture());
    EXPECT_FALSE(Show(neutral));

    const int height = Height(preview->GetPictureRect());
    // A file that can't be opened leaves the current picture, and with it the height, as it was.
    EXPECT_FALSE(preview->ImportImage(u"C:\\Pictures\\gone.jpg"));
    EXPECT_EQ(Height(preview->GetPictureRect()), height);
    EXPECT_TRUE(preview->ImportImage(std::u16string(printer.GetDataFolder()) + u"xc.bmp"));
    // The settings are the same as before; the new picture alone makes Update report a change.
    EXPECT_TRUE(Show(neutral));
    EXPECT_EQ(Height(preview->GetPictureRect()), 34);  // its own size

    // The next sheet remembers it, as long as the file is there.
    CAdjPreviewBuffer next;
    // This buffer has no window, so it gets its measures from the first preview before it is
    // updated.
    next.GetDims() = preview->GetDims();
    next.SetContext(&printer);
    next.Update(neutral, *settings.Get());
    EXPECT_FALSE(next.IsDefaultPicture());
    CRegistryHandler registry(&printer, u"UI", 0, nullptr);
    registry.SetSection(u"ColorPreview");
    // Overwrites the remembered name with that of a file that isn't there, which must lead back to
    // the default picture.
    registry.SetString(u"FileName", u"C:\\Pictures\\gone.jpg");
    CAdjPreviewBuffer last;
    last.GetDims() = preview->GetDims();
    last.SetContext(&printer);
    last.Update(neutral, *settings.Get());
    EXPECT_TRUE(last.IsDefaultPicture());
    preview->ReturnToDefaultImage();
    EXPECT_EQ(Height(preview->GetPictureRect()), height);
    // Going back to the default picture also clears the remembered name, so the next sheet won't
    // look for it.
    EXPECT_EQ(registry.GetString(u"FileName"), u"");
}

TEST_F(ColorPictures, MoveOnlyAsFarAsThePictureGoes) {
    Show({kNeutral, {}});
    // Compares the picture's own area by checksum, so nothing around it can disturb the result.
    const auto shown = [&] { return Part(PixelsOf(*preview), preview->GetPictureRect()); };
    const auto start = shown();
    preview->MoveImage({10, 50});  // as high as its pane
    const auto moved = shown();
    EXPECT_NE(moved, start);
    // Only the 10 to the side have to be undone: the 50 downwards had no effect, since the picture
    // has no room to move that way.
    preview->MoveImage({-10, 0});
    EXPECT_EQ(shown(), start);
    // The move stops at the edge, so one further step must change nothing.
    preview->MoveImage({-1000, 0});
    const auto atLeftEdge = shown();
    preview->MoveImage({-1, 0});
    EXPECT_EQ(shown(), atLeftEdge);
}

TEST_F(ColorPictures, MatchThePrintersColors) {
    AdjustmentSettings next{kNeutral, {.Method = kMatchingUserProfile}};
    // Copies three characters without a terminator; the zeros of the initialised array end the
    // name.
    std::ranges::copy(std::u16string_view(u"abc"), next.matching.ProfileName);
    // With no library registered yet the picture is shown unconverted, which gives the colour that
    // matching by ICM is compared with below.
    Show(next);  // without the library
    const Pixel original = Middle();

    const std::u16string prefix = printer.GetModulePrefix();
    machine->libraries[prefix + u"cl.dll"].functions = {
        {"Tintra_CreateHandle", reinterpret_cast<NativeFunction>(CreateHandle)},
        {"Tintra_InitializeConversion", reinterpret_cast<NativeFunction>(InitializeConversion)},
        {"Tintra_Process", reinterpret_cast<NativeFunction>(Process)},
        {"Tintra_ReleaseHandle", reinterpret_cast<NativeFunction>(ReleaseHandle)},
    };
    // A changed intent makes the settings new, so that the picture is converted now that the
    // library exists.
    next.matching.Intent = 1;
    Show(next);
    EXPECT_EQ(Middle(), (Pixel{0, 0, 255, 255}));
    // One handle, one conversion and one release are noted, as Process adds nothing. The count is
    // asserted because the entries are read by index next.
    ASSERT_EQ(asked.size(), 3u);
    EXPECT_THAT(asked[0], testing::HasSubstr("abc.ucs\", s_LibFullPath="));
    EXPECT_THAT(asked[1], testing::HasSubstr("id_RGBColor=USER"));
    EXPECT_EQ(asked[2], "released");

    // The first two cases fill in both tables, so it is the method that decides which one is used.
    const struct {
        ColorMatchingData matching;
        const char* mode;
    } tables[] = {
        {{.Method = kMatchingRgbTable, .RgbTable = 1, .RegionalTable = 2}, "=Vivid,"},
        {{.Method = kMatchingRegionalTable, .RgbTable = 1, .RegionalTable = 2}, "=European,"},
        {{.Method = kMatchingRegionalTable, .RegionalTable = 4}, "=Standard,"},
    };
    for (const auto& [matching, mode] : tables) {
        // Without this a string from an earlier round could satisfy the check.
        asked.clear();
        Show({kNeutral, matching});
        EXPECT_THAT(asked, testing::Contains(testing::HasSubstr(mode)));
    }

    next.matching.Method = kMatchingIcm;
    Show(next);
    // With ICM the pixels stay as they were and the device context is switched on instead; the
    // default method switches it off again.
    EXPECT_EQ(Middle(), original);
    EXPECT_EQ(ColorMatchingOf(preview->GetDC()).mode, ICM_ON);
    next.matching.Method = kMatchingDefault;
    Show(next);
    EXPECT_EQ(ColorMatchingOf(preview->GetDC()).mode, ICM_OFF);
}

}  // namespace
