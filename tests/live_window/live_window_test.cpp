#include "platform/live_window/live_window.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <thread>

#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"
#include "tests/support/child_process.h"
#include "tests/support/sample_dialog.h"
#include "tests/support/temporary_folder.h"

namespace {

// A display without a screen, whose pixels lie in a file. It mustn't start anew when a tool leaves.
class VirtualDisplay {
public:
    VirtualDisplay()
        : server_({"Xvfb", "-noreset", "-displayfd", "1", "-screen", "0", "900x700x24", "-fbdir",
                   folder_.Path()}) {
        setenv("DISPLAY", (":" + server_.ReadLine()).c_str(), 1);
    }

    // The part of the display that a rectangle covers, as the platform's own pictures are.
    Surface Picture(const RECT& area) const {
        std::ifstream file(folder_.Path() + "/Xvfb_screen0", std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(file), {});
        const auto number = [&](std::size_t index) {
            DWORD value = 0;
            for (std::size_t i = 0; i < 4; ++i)
                value = value << 8 | static_cast<BYTE>(bytes.at(index * 4 + i));
            return value;
        };
        constexpr std::size_t kHeaderSize = 0, kBytesPerLine = 12, kColors = 19;
        const std::size_t pixels = number(kHeaderSize) + number(kColors) * 12;
        Surface picture(Width(area), Height(area), 32);
        for (int y = 0; y < picture.Height(); ++y) {
            const std::size_t row = static_cast<std::size_t>(area.top + y) * number(kBytesPerLine);
            for (int x = 0; x < picture.Width(); ++x) {
                const std::size_t at = pixels + row + static_cast<std::size_t>(area.left + x) * 4;
                picture.Set(x, y,
                            {static_cast<BYTE>(bytes.at(at)), static_cast<BYTE>(bytes.at(at + 1)),
                             static_cast<BYTE>(bytes.at(at + 2)), 255});
            }
        }
        return picture;
    }

private:
    TemporaryFolder folder_;
    ChildProcess server_;
};

void Tool(std::vector<std::string> words) {
    words.insert(words.begin(), "xdotool");
    EXPECT_EQ(ChildProcess(words).Wait(), 0) << words[1];
}

// Where the sample dialog and its controls are, and how it looks, without any display.
struct Headless {
    Headless() {
        ScriptedUser user;
        user.Do([this] {
            GetWindowRect(GetActiveWindow(), &place);
            picture = Checksum(WindowPicture(GetActiveWindow()));
            for (DWORD id = SampleDialog::kName; id <= SampleDialog::kDate; ++id) Note(id);
            Note(IDOK);
        });
        user.Cancel();
        SampleDialog().Run();
    }
    void Note(DWORD id) {
        RECT box{};
        GetWindowRect(GetDlgItem(GetActiveWindow(), static_cast<int>(id)), &box);
        controls[id] = box;
    }

    RECT place{};
    std::uint32_t picture = 0;
    std::map<DWORD, RECT> controls;
};

// Waits for the demo's window, gives it the keyboard, and tells where it is on the display.
RECT FindDemo() {
    for (int tries = 0; tries < 5; ++tries) {
        ChildProcess tool({"xdotool", "search", "--sync", "--onlyvisible", "--name",
                           "Sample dialog", "windowfocus", "getwindowgeometry", "--shell"});
        // The search dies, and tells no number, when SDL replaces a hidden window under it.
        if (tool.ReadLine().empty()) continue;
        const auto next = [&] {
            const std::string line = tool.ReadLine();
            return std::stoi(line.substr(line.find('=') + 1));
        };
        const int x = next(), y = next(), width = next(), height = next();
        return {x, y, x + width, y + height};
    }
    ADD_FAILURE() << "the demo shows no window";
    return {};
}

TEST(LiveWindow, ShowsTheSameDialogAndIsOperatedByMouseAndKeys) {
    const Headless expected;
    const VirtualDisplay display;
    ChildProcess demo({LIVE_WINDOW_DEMO});
    const RECT window = FindDemo();
    EXPECT_GE(window.top, 30) << "no place for a title bar";
    EXPECT_LE(window.bottom, 700 - 30);
    Tool({"mousemove", "899", "699"});

    std::uint32_t shown = 0;
    for (int tries = 0; tries < 100 && shown != expected.picture; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        shown = Checksum(display.Picture(Moved(expected.place, window.left, window.top)));
    }
    ASSERT_EQ(shown, expected.picture);

    const auto click = [&](DWORD id, int x, int y, const char* button = "1") {
        const RECT box = Moved(expected.controls.at(id), window.left, window.top);
        Tool({"mousemove", std::to_string(box.left + x), std::to_string(box.top + y), "click",
              button});
    };
    click(SampleDialog::kName, 20, 10);
    Tool({"type", "Ada 7"});
    Tool({"key", "shift+Home", "ctrl+c", "End", "ctrl+v"});
    click(SampleDialog::kPaper, 20, 10);
    Tool({"key", "Down", "Return"});
    Tool({"key", "alt+t"});  // ticks "Staple", and types no "t"
    click(SampleDialog::kLandscape, 8, 8);
    click(SampleDialog::kArrows, 5, 3);
    click(SampleDialog::kPresets, 20, 10);
    click(SampleDialog::kPresets, 20, 10, "5");  // the wheel, towards the user
    click(SampleDialog::kPresets, 20, 30);
    click(SampleDialog::kTrays, 20, 55);
    click(SampleDialog::kDate, 10, 10);
    Tool({"key", "Up"});
    click(IDOK, 20, 10);
    EXPECT_EQ(
        demo.ReadLine(),
        "OK: name Ada 7Ada 7, paper 2, staple 1, landscape 1, copies 2, darkness 5, preset 4, "
        "tab 0, tray 1, day 31");
}

TEST(LiveWindow, EndsAtASignal) {
    const VirtualDisplay display;
    ChildProcess demo({LIVE_WINDOW_DEMO});
    FindDemo();
    demo.Terminate();
    EXPECT_EQ(demo.ReadLine(), "") << "it only closed its dialog";
}

TEST(LiveWindow, OpensAddressesOnTheDesktopAndNothingElse) {
    const VirtualDisplay display;
    const TemporaryFolder folder;
    const std::string opener = folder.Write("xdg-open", "#!/bin/sh\necho \"$1\" >> $0.log\n");
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    ChildProcess demo({"env", "PATH=" + folder.Path() + ":" + getenv("PATH"), LIVE_WINDOW_DEMO,
                       "C:\\a.exe", "file:///etc/passwd", "xterm", "", "HTTP://a.example/?$(id)"});
    EXPECT_EQ(demo.ReadLine(), "no no no no yes ");
    std::string opened;
    for (int tries = 0; tries < 100 && opened.empty(); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        std::ifstream log(opener + ".log");
        std::getline(log, opened);
    }
    EXPECT_EQ(opened, "HTTP://a.example/?$(id)");
}

TEST(LiveWindow, NeedsADisplay) {
    ChildProcess demo({"env", "-u", "DISPLAY", "-u", "WAYLAND_DISPLAY", LIVE_WINDOW_DEMO});
    EXPECT_EQ(demo.Wait(), 2);
}

}  // namespace
