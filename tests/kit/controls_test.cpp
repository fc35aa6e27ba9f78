// Controls of the kit by themselves.
#include "controls/combo_box.h"
#include "controls/dialog_template.h"
#include "controls/dialog_units.h"
#include "controls/hover_list_box.h"
#include "controls/picture_track_bar.h"
#include "controls/status_icon.h"
#include "controls/tooltip_button.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/drawing/device_context.h"
#include "tests/support/control_page.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;

class Controls : public KitTest, public CHoverHandler {
protected:
    ControlParent Parent() { return {page->root, GetStockObject(DEFAULT_GUI_FONT)}; }
    void OnHover(UINT code) override { heard.push_back(HIWORD(code)); }
    void OnHoverLeave(UINT) override { heard.push_back(-1); }
    void TearDown() override {
        page.reset();
        KitTest::TearDown();
    }

    std::unique_ptr<ControlPage> page = std::make_unique<ControlPage>();
    std::vector<int> heard;
};

TEST_F(Controls, ListsKeepTheAlphabetAndNoDoubles) {
    CFComboBox fonts;
    fonts.Create(Parent(), {}, {0, 0, 100, 20}, 1);
    for (std::u16string name : {u"Mono", u"arial", u"Serif", u"MONO", u"Mono", u"Bold"}) {
        COMBOBOXEXITEMW item{};
        item.mask = CBEIF_TEXT;
        item.pszText = name.data();
        fonts.InsertItemSorted(item);
    }
    std::vector<std::u16string> names;
    for (const Row& row : RowsOf(HWND(fonts))) names.push_back(row.text);
    EXPECT_THAT(names, ElementsAre(u"arial", u"Bold", u"Mono", u"MONO", u"Serif"));
}

TEST_F(Controls, ASecondPictureBlinksOverTheFirst) {
    CFBlinkIcon icon;
    icon.Create(Parent(), {}, {10, 10, 74, 74}, 1);
    const auto look = [&] {
        DeliverMessages();
        return PictureChecksum(page->root);
    };
    const auto nothing = look();
    icon.SetIcon(2073);
    const auto steady = look();
    EXPECT_NE(steady, nothing);
    icon.SetBlinkIcon(2074);
    EXPECT_EQ(look(), steady);
    user.Wait(130);
    user.Run();
    const auto first = look();
    EXPECT_NE(first, steady);
    user.Wait(120);
    user.Run();
    EXPECT_NE(look(), first);
    icon.SetIcon(2073);
    EXPECT_EQ(look(), steady);
    icon.SetIcon(9999);
    EXPECT_EQ(look(), nothing);
    EXPECT_EQ(CountObjects().timers, before.timers);
}

TEST_F(Controls, ASliderShowsThePictureInItsChannel) {
    // The page sends notifications back, as pages and dialogs do.
    page->root.answer = [&](UINT message, WPARAM wParam, LPARAM lParam) {
        LRESULT result = 0;
        const bool sent = message == WM_NOTIFY &&
                          ReflectNotification(page->root, message, wParam, lParam, result);
        return sent ? std::optional(result) : std::nullopt;
    };
    CFTrackBar bar;
    bar.Create(Parent(), {}, {0, 0, 150, 30}, 1);
    const auto plain = PictureChecksum(bar);
    bar.SetBitmap(4325);
    InvalidateRect(bar, nullptr, TRUE);
    EXPECT_NE(PictureChecksum(bar), plain);
    bar.SetBitmap(9999);
    InvalidateRect(bar, nullptr, TRUE);
    EXPECT_EQ(PictureChecksum(bar), plain);
}

TEST_F(Controls, AListReportsTheRowUnderTheMouse) {
    CFListBoxEx list;
    list.Create(Parent(), {}, {0, 0, 100, 100}, 1);
    list.SetHoverHandler(this);
    list.AddString(u"One");
    list.AddString(u"Two");
    RECT second{};
    list.GetItemRect(1, &second);
    for (const POINT point : {POINT{5, 2}, POINT{5, second.top + 2}, POINT{5, 90}}) {
        user.MoveTo(HWND(list), point);
        user.Rest();
    }
    user.MoveTo(HWND(page->root), {200, 200});
    user.Run();
    EXPECT_THAT(heard, ElementsAre(0, 1, -1)) << "nothing below the last row";
}

TEST_F(Controls, AButtonHasItsOwnQuickTip) {
    CPresetButton button;
    button.Create(Parent(), {.text = u"+"}, {0, 0, 30, 20}, 1);
    TOOLINFOW tool{kToolInfoSize, TTF_IDISHWND, page->root,
                   reinterpret_cast<UINT_PTR>(HWND(button))};
    tool.lpszText = u"Saves the settings";
    CToolTipCtrl(button.GetTips()).AddTool(tool);
    user.MoveTo(HWND(button));
    user.Wait(60);
    user.Do([] { EXPECT_EQ(TipNow().value().text, u"Saves the settings"); });
    user.Run();
}

// A page is measured before it has a window, and must come out as it is then made.
TEST_F(Controls, DialogUnitsAreTheSameBeforeAndAfter) {
    for (const int dpi : {96, 120, 144, 192}) {
        machine->screen.dpi = dpi;
        const DialogTemplateHolder layout = BuildDialogTemplate(&printer, {100, 80});
        const HWND dialog = CreateDialogIndirectParamW(
            nullptr, layout.get(), page->root,
            [](HWND, UINT, WPARAM, LPARAM) -> LONG_PTR { return 0; }, 0);
        const RECT there = DLURectToPixels(dialog, {0, 0, 100, 80});
        const RECT before = DLURectToPixels(nullptr, {0, 0, 100, 80});
        EXPECT_EQ(there.right, before.right) << dpi;
        EXPECT_EQ(there.bottom, before.bottom) << dpi;
        EXPECT_EQ(PixelsToDLUY(nullptr, before.bottom), 80) << dpi;
        DestroyWindow(dialog);
    }
    EXPECT_EQ(DLUToPixelsX(page->root, 100), 100) << "a window that is no dialog has no units";
}

}  // namespace
