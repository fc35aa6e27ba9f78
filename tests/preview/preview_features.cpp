// The live pictures beside the settings of a document.
#include "tests/support/document_sheet.h"

namespace {

// Acts as a user of the document settings sheet and checks that preview, texts and controls
// follow. Each test gives its user steps first, ending with Cancel, and calls ShowDocument after
// them. The window lookups run against the page that is active when a step needs them. Pictures
// are compared by checksum: ExpectNewPicture checks against the stored one and then replaces it,
// so the order of its calls matters.
class PreviewFeatures : public DocumentSheetTest {
protected:
    // Goes by window class and visibility, so a hidden preview is passed over. Gives null when the
    // page shows none.
    static HWND Picture() {
        for (const HWND child : ChildWindows(ActivePage())) {
            WCHAR name[kTextRoom] = {};
            GetClassNameW(child, name, kTextRoom);
            if (name == std::u16string_view(u"PreviewWindow") && IsShown(child)) return child;
        }
        return nullptr;
    }
    // The field behind a caption.
    static ControlName Field(LPCWSTR caption) {
        // Finds the caption on the active page at the time of use and takes the window after it in
        // sibling order, so a field must directly follow its caption.
        return {ToUtf8(caption), [name = ControlName(caption)](HWND) {
                    return GetWindow(name.In(ActivePage()), GW_HWNDNEXT);
                }};
    }
    void ExpectNewPicture(std::string when) {
        user.Do([=, this] {
            const std::uint32_t now = PictureChecksum(Picture());
            EXPECT_NE(now, std::exchange(picture, now)) << when;
        });
    }

    const ControlName onPicture{"the picture", [](HWND) { return Picture(); }};
    const ControlName tabs{"tabs of the pictures", [](HWND) {
                               HWND last = nullptr;
                               for (const HWND child : ChildWindows(ActivePage()))
                                   if (IsOfKind(child, u"SysTabControl32")) last = child;
                               return last;
                           }};
    // Starts at 0, so the first ExpectNewPicture of a test just shows that the checksum is not 0.
    std::uint32_t picture = 0;
};

TEST_F(PreviewFeatures, LayoutFollowsTheUser) {
    const ControlName layout = Field(u"Layout");
    ExpectNewPicture("at first");
    user.Highlight(layout, u"Booklet");
    user.Rest();
    ExpectNewPicture("the mouse rests on a choice");
    user.Choose(layout, u"Several pages per side");
    ExpectNewPicture("chosen");
    user.Choose(layout, u"One page per side");
    ExpectNewPicture("chosen again");
    user.Click(u"Landscape");
    ExpectNewPicture("turned");

    user.Do([] { EXPECT_TRUE(IsShown(u"210 x 297 mm")); });
    user.Click(u"inch");
    // 210 / 25.4 = 8.27 and 297 / 25.4 = 11.69, rounded to two places.
    user.Do([] { EXPECT_TRUE(IsShown(u"8.27 x 11.69 in")); });
    user.Apply();
    user.Do([] { EXPECT_EQ(ReadBlock<WORD>(Data().GetDocument(), kFeaturePreviewLayout), 1); });
    user.Cancel();
    ShowDocument();
}

// The picture stays as it is where pages are read from right to left.
TEST_F(PreviewFeatures, PartsOfThePrinterCanBePointedAt) {
    constexpr POINT kFinisher{40, 230}, kTray{115, 220}, kNothing{100, 70};
    const auto expectHeading = [this](LPCWSTR heading) {
        user.Do([=] { EXPECT_TRUE(IsShown(heading)); });
    };
    for (const LPCWSTR variant : {u"", u"rtl"}) {
        control.Variant(u"c1", variant);
        user.PickTab(u"Paper");
        user.PickRow(tabs, u"Printer");
        expectHeading(u"Settings of the job");
        user.MoveTo(onPicture, kFinisher);
        expectHeading(u"Finisher: Booklet finisher");
        user.MoveTo(onPicture, kTray);
        expectHeading(u"Paper source: Tray 1");
        user.MoveTo(onPicture, kNothing);
        expectHeading(u"Settings of the job");
        for (const LPCWSTR elsewhere : {u"Paper type", u"OK"}) {
            // Back to the tray before each way out, so that there is a tray heading for the move
            // to replace.
            user.MoveTo(onPicture, kTray);
            user.MoveTo(elsewhere);
            expectHeading(u"Settings of the job");
        }
        user.Click(onPicture, kTray);
        user.Do([] { EXPECT_EQ(ToUtf8(SelectedText(Field(u"Paper source"))), "Tray 1"); });
        user.PickRow(tabs, u"Layout");  // which all pages remember
        user.Cancel();
        ShowDocument();
    }
}

TEST_F(PreviewFeatures, ColoursFollowTheUser) {
    const std::u16string own = std::u16string(printer.GetDataFolder()) + u"c1.bmp";
    user.PickTab(u"Colour");
    ExpectNewPicture("at first");
    user.Drag(onPicture, {50, 300}, {80, 300});
    ExpectNewPicture("dragged");
    user.Click(u"Greyscale");
    ExpectNewPicture("grey");

    // The answer to the file dialog is arranged before the click that opens it. Cancelling must
    // leave the sample in use, hence its button stays disabled.
    user.CancelFile();
    user.Click(u"Use my own picture…");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Use the sample picture")); });
    user.AnswerFile(own);
    user.Click(u"Use my own picture…");
    ExpectNewPicture("the user's file");
    user.Click(u"Use the sample picture");
    // Compared with the user's file just before, not with the grey sample from earlier.
    ExpectNewPicture("the sample again");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Use the sample picture")); });
    user.Cancel();
    ShowDocument();
}

}  // namespace
