// What the driver tells about itself and the printer, and where it leads.
#include "features/device/about_help.h"
#include "host/host_windows.h"
#include "platform/drawing/surface.h"
#include "platform/spooler/print_jobs.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_class.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/probe_window.h"
#include "tests/support/setting_words.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class AboutPages : public KitTest {
protected:
    // Once more for every change of the model.
    std::vector<std::string> Show(DWORD feature) {
        // Attributes set since the last page count only once the model is loaded again.
        printer.Load();
        return ShowPage(Settings(), {feature});
    }
};

TEST_F(AboutPages, TellTheVersion) {
    user.Do([] {
        std::vector<std::string> lines;
        for (int line = 11; line <= 13; ++line)
            lines.push_back(ToUtf8(TextOf(FeatureShelf::Control(0, line))));
        EXPECT_THAT(lines, ElementsAre("Sample C1", "Driver version 1.0 (31/01/2026)",
                                       "© 2026 Sample printers. All rights reserved."));
    });
    Show(kFeatureAboutInfo);
}

// --- The picture with the printer's name ---

// Rows of pixels, each from its first to behind its last one.
using Lines = std::vector<std::pair<int, int>>;

// What stands on the white part of the logo.
Lines FindLines() {
    // A band's end is the row behind its last dot. If that dot is in row 45, the end is 46: a dot
    // in row 49 still belongs to the band, one in row 50 starts the next.
    constexpr int kGap = 3;  // between the dots of letters and the letters
    const Surface logo = WindowPicture(GetDlgItem(ActivePage(), FeatureShelf::Control(0, 11)));
    Lines lines;
    for (int y = 0; y < logo.Height(); ++y) {
        bool isEmpty = true;
        // Each row is compared with one pixel of the background, from x = 310 up to five pixels
        // before the right edge. Rows without any other colour are skipped.
        for (int x = 310; x < logo.Width() - 5; ++x) isEmpty &= logo.At(x, y) == logo.At(305, 0);
        if (isEmpty) continue;
        if (lines.empty() || y > lines.back().second + kGap) lines.push_back({y, y});
        lines.back().second = y + 1;
    }
    return lines;
}

TEST_F(AboutPages, ShowTheNameAsTheModelWants) {
    const Lines names = {{30, 46}, {50, 74}, {84, 95}};
    const Lines version = {{128, 139}, {149, 160}};
    // The places run from the top down, the name before the version, because FindLines returns its
    // bands in that order.
    Lines all = names;
    all.insert(all.end(), version.begin(), version.end());
    const struct {
        std::vector<std::pair<const char16_t*, const char16_t*>> attributes;
        Lines places;
        bool isUniversal = false;
    } kCases[] = {
        {{}, all},
        {{{u"IMAGEALIGNEDRIGHT", u"true"}}, all},
        {{{u"HIDEMODELNAME", u"true"}}, version},
        {{{u"HIDEMODELNAME", u"true"}}, all, true},
        {{{u"SHOWVERSIONINLOGO", u"false"}}, {{70, 89}, {101, 131}, {142, 158}}},
        {{{u"SHOWVERSIONINLOGO", u"false"}, {u"LAYOUTVERSION", u"3"}}, {{104, 116}}},
    };
    for (const auto& [attributes, places, isUniversal] : kCases) {
        // Attributes of the case before must not reach this one.
        control.Reset();
        for (const auto& [name, value] : attributes)
            control.SetAttribute(u"AboutLogo", u"", name, value);
        // The flag is written in every case, also as 0. With it set, HIDEMODELNAME no longer hides
        // the name, as the fourth case shows.
        control.Override(u"c1", u"flags@universal", isUniversal ? u"1" : u"0");
        Lines lines;
        // Capturing by reference works because Show plays this step before the variables of the
        // loop end.
        user.Do([&] { lines = FindLines(); });
        Show(kFeatureAboutLogo);
        // The loop below uses the same index for both lists, so the test must stop here if their
        // sizes differ.
        ASSERT_EQ(lines.size(), places.size());
        for (std::size_t i = 0; i < lines.size(); ++i) {
            // Bands need only lie inside their places, so fonts may differ a little. For {50, 74}
            // a band from 52 to 77 passes, and one from 49 on fails.
            EXPECT_GE(lines[i].first, places[i].first) << i;
            EXPECT_LE(lines[i].second, places[i].second + 4) << i << ", letters below the line";
        }
    }
}

// The sample picture has a palette without this colour.
TEST_F(AboutPages, WriteTheNameInTheModelsColor) {
    // The number is a COLORREF, with red in the lowest byte: 8388863 is 0x8000FF, so red 255,
    // green 0 and blue 128.
    control.SetAttribute(u"AboutLogo", u"", u"PRINTERNAMECOLOR", u"8388863");
    user.Do([] {
        const Surface logo = WindowPicture(GetDlgItem(ActivePage(), FeatureShelf::Control(0, 11)));
        int pixels = 0;
        for (int y = 0; y < logo.Height(); ++y)
            for (int x = 0; x < logo.Width(); ++x)
                pixels += logo.At(x, y) == ToPixel(RGB(255, 0, 128));
        // Only pixels of exactly this colour count, so a replacement from the palette, however
        // near, would leave the sum at 0.
        EXPECT_GT(pixels, 50);
    });
    Show(kFeatureAboutLogo);
}

// --- Help ---

// The system's help viewer, whose field for searches stands in one of two places.
class HelpViewer : public HostWindows {
public:
    explicit HelpViewer(bool hasTabs) : m_hasTabs(hasTabs) {
        static constexpr LPCWSTR kPane = u"HH Child";
        WNDCLASSEXW data{};
        data.cbSize = sizeof data;
        data.lpfnWndProc = DefWindowProcW;
        data.lpszClassName = kPane;
        // The second viewer finds the class registered already. Its call fails without harm, since
        // the class of the first is still there to use.
        RegisterClassExW(&data);
        // WM_COMMAND is kept for the test and answered here; an empty result leaves other messages
        // to the window.
        m_window.answer = [this](UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
            if (message != WM_COMMAND) return {};
            command = wParam;
            return 0;
        };
        m_window.Open(nullptr, {0, 0, 100, 100}, 0, WS_POPUP);
        // An empty pane of the same class comes first, so a search that looks only into the first
        // one finds no field.
        Make(kPane, m_window);
        const HWND pane = Make(kPane, m_window);
        if (m_hasTabs) {
            const HWND tabs = Make(u"SysTabControl32", pane);
            // An empty child comes before the one that holds the field, so here too the first
            // match is not enough.
            Make(u"Static", tabs);
            m_field = Make(u"ComboBox", Make(u"Static", tabs));
        } else {
            // Without tabs the field is an Edit right in the pane, next to a disabled button.
            EnableWindow(Make(u"Button", pane), FALSE);
            m_field = Make(u"Edit", pane);
        }
    }

    HWND ShowHelp(HWND, LPCWSTR, DWORD, LPARAM) override { return m_window; }
    bool ShowStatusMonitor(bool) override { return false; }
    std::string GetWords() const { return ToUtf8(WindowText(m_field)); }

    WPARAM command = 0;

private:
    static HWND Make(LPCWSTR kind, HWND parent) {
        return CreateWindowExW(0, kind, u"", WS_CHILD | WS_VISIBLE, 0, 0, 50, 50, parent, nullptr,
                               nullptr, nullptr);
    }

    const bool m_hasTabs;
    ProbeWindow m_window{"viewer"};
    HWND m_field = nullptr;
};

TEST_F(AboutPages, SearchTheHelp) {
    using Help = CFeatureAboutHelp;
    control.Record();
    for (const bool hasTabs : {false, true}) {
        HelpViewer viewer(hasTabs);
        // The host gets a pointer to a viewer that lives for one round of the loop. The next round
        // replaces it, and behind the loop it must be set to null before another page opens.
        host.SetWindows(&viewer);
        user.Click(FeatureShelf::Control(0, Help::kText));
        user.Type(u"paper jam");
        user.Click(FeatureShelf::Control(0, Help::kSearch));
        Show(kFeatureAboutHelp);
        EXPECT_EQ(viewer.GetWords(), "paper jam");
        // The command depends on the viewer's layout, so both kinds are tried.
        EXPECT_EQ(viewer.command, hasTabs ? 1006u : 3015u);
    }
    host.SetWindows(nullptr);
    // Without this feature another help file is asked for, the third call in the record.
    control.RemoveFeature(u"HtmlHelp");
    user.Click(FeatureShelf::Control(0, Help::kSearch));  // and no viewer
    Show(kFeatureAboutHelp);
    EXPECT_EQ(control.GetCalls(u"ShowHelp"),
              (std::vector<std::u16string>{u"ShowHelp(Html\\index.htm, 3)",
                                           u"ShowHelp(Html\\index.htm, 3)",
                                           u"ShowHelp(Html\\Printer driver help.htm, 3)"}));
}

// --- Links ---

TEST_F(AboutPages, LeadToServices) {
    const TemporaryFolder folder;
    // Drive C of the test's machine is this folder, so files written to "Windows/" below it are
    // what the page finds. It is still empty, and the demo page is disabled.
    machine->drives[u'c'].folder = folder.Path();
    // Jobs left from before are thrown away, so that the count of one further down is right.
    TakeFinishedJobs();
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Print a demo page")); });
    ExpectTip(u"Print a demo page", u"The demo page isn’t installed on this computer.");
    user.Click(u"Buy supplies", {5, 5});
    user.Click(u"Newer drivers", {5, 5});
    Show(kFeatureAboutService);
    std::vector<std::string> opened;
    // Starts are recorded by the test's machine, which lets the test read the addresses in the
    // order of the clicks.
    for (const ShellStart& start : machine->shellStarts) opened.push_back(ToUtf8(start.file));
    EXPECT_THAT(opened,
                ElementsAre("https://supplies.example.com/c1", "https://updates.example.com/c1"));

    control.SetAttribute(u"AboutService", u"Support", u"URL", u"");
    user.Do([] {
        for (const int link : {13, 15}) EXPECT_FALSE(IsEnabled(FeatureShelf::Control(0, link)));
    });
    Show(kFeatureAboutService);

    // The files hold just their paper's name, so the bytes of a job tell which of them was
    // printed.
    folder.Write("Windows/SampleC1A4.prn", "A4");
    folder.Write("Windows/SampleC1Ltr.prn", "Letter");
    control.SetAttribute(u"AboutService", u"", u"USELINKS", u"false");
    // These are the numbers Windows gives to A4 (9) and Letter (1). Each paper must send its own
    // file.
    for (const WORD paper : {9, 1}) {
        printer.Load();
        const CDevModeHolder settings = Settings();
        PutWords(*settings.Get(), {kFeaturePaperSize, {paper}});
        user.Click(u"Print a demo page");
        ShowPage(settings, {kFeatureAboutService});
        // Taking the jobs also empties the list, so the second paper starts from none again.
        const std::vector<PrintJob> jobs = TakeFinishedJobs();
        ASSERT_EQ(jobs.size(), 1u);
        EXPECT_EQ(std::string(jobs[0].bytes.begin(), jobs[0].bytes.end()),
                  paper == 9 ? "A4" : "Letter");
    }
}

}  // namespace
