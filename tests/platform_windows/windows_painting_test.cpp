/*
 * Checks which windows get WM_PAINT, in which order, and what the picture of the desktop shows
 * afterwards. The fixture opens three controls, paints everything once and throws away what was
 * heard, so a test starts with nothing outstanding. The tests then invalidate, hide, lock or
 * scroll, and compare the noted paint messages or single pixels from WindowPicture. Several take
 * the picture without delivering messages first and still expect it to be up to date.
 */
#include <gmock/gmock.h>

#include "platform/drawing/device_context.h"
#include "platform/windows/scrolling.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr COLORREF kRed = RGB(200, 0, 0);
constexpr COLORREF kBlue = RGB(0, 0, 200);

// A page with a low and a high control that overlap, and one apart from them.
class Painting : public testing::Test {
protected:
    Painting() {
        low_.Open(desktop_.root, {10, 10, 60, 60});
        // low_ and high_ share the columns 40 to 59, so a pixel at 50, 30 shows which of them is
        // on top.
        high_.Open(desktop_.root, {40, 10, 90, 60});
        apart_.Open(desktop_.root, {200, 10, 250, 60});
        for (ProbeWindow* window : {&desktop_.root, &low_, &high_, &apart_})
            window->noting = {{WM_PAINT, "paints"}};
        DeliverMessages();
        TakeHeard();
    }

    ProbeDesktop desktop_;
    ProbeWindow low_{"low", kRed}, high_{"high", kBlue}, apart_{"apart", kRed};
};

TEST_F(Painting, OnlyWhatChangedAndWhatLiesOverItIsPaintedFromBelowToAbove) {
    // The areas count from the window's own corner. The third, 20 wide, ends at 30 on the desktop,
    // short of high_ at 40; the fourth reaches 45 and so touches both; the fifth starts at 100,
    // below all controls.
    const struct {
        HWND window;
        RECT area;
        std::vector<std::string> painted;
    } cases[] = {
        {high_, {0, 0, 50, 50}, {"high paints"}},
        {low_, {0, 0, 50, 50}, {"low paints", "high paints"}},
        {low_, {0, 0, 20, 50}, {"low paints"}},
        {desktop_.root, {0, 0, 45, 100}, {"root paints", "low paints", "high paints"}},
        {desktop_.root, {0, 100, 400, 300}, {"root paints"}},
    };
    for (const auto& row : cases) {
        InvalidateRect(row.window, &row.area, TRUE);
        DeliverMessages();
        EXPECT_EQ(TakeHeard(), row.painted);
    }
}

TEST_F(Painting, HidingAWindowShowsWhatIsBelowIt) {
    ShowWindow(high_, SW_HIDE);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("root paints", "low paints"));
    EXPECT_EQ(ToColor(WindowPicture(desktop_.root).At(50, 30)), kRed);
    ShowWindow(high_, SW_SHOW);
    EXPECT_EQ(ToColor(WindowPicture(desktop_.root).At(50, 30)), kBlue);
}

TEST_F(Painting, AnUpdateAtOnceIsPaintedOverByWhatLiesAbove) {
    InvalidateRect(low_, nullptr, TRUE);
    // This paints low_ alone and at once, without a turn for high_, yet the shared pixel must not
    // stay red.
    UpdateWindow(low_);
    EXPECT_THAT(TakeHeard(), ElementsAre("low paints"));
    EXPECT_EQ(ToColor(WindowPicture(desktop_.root).At(50, 30)), kBlue);
}

TEST_F(Painting, TheParentIsPaintedUnderATransparentWindow) {
    SetWindowLongPtrW(apart_, GWL_EXSTYLE, WS_EX_TRANSPARENT);
    DeliverMessages();
    TakeHeard();
    InvalidateRect(apart_, nullptr, TRUE);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("root paints", "apart paints"));
}

TEST_F(Painting, NothingIsPaintedInALockedWindowUntilItsRelease) {
    ASSERT_TRUE(LockWindowUpdate(low_));
    // Only one window at a time can be locked.
    EXPECT_FALSE(LockWindowUpdate(high_));
    low_.color = RGB(0, 200, 0);
    InvalidateRect(low_, nullptr, TRUE);
    InvalidateRect(desktop_.root, nullptr, TRUE);
    // Column 20 belongs to low_ and not to high_; it keeps its old colour although low_ and its
    // parent are both invalid.
    EXPECT_EQ(ToColor(WindowPicture(desktop_.root).At(20, 30)), kRed);
    EXPECT_TRUE(LockWindowUpdate(nullptr));
    EXPECT_EQ(ToColor(WindowPicture(desktop_.root).At(20, 30)), low_.color);
    EXPECT_FALSE(IsUpdateLocked());
}

TEST_F(Painting, RedrawSwitchedOffKeepsTheOldPicture) {
    SendMessageW(apart_, WM_SETREDRAW, FALSE, 0);
    InvalidateRect(apart_, nullptr, TRUE);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), IsEmpty());
    // Switching redraw off does not hide the window, and what was invalidated meanwhile is kept
    // and painted once redraw is on again.
    EXPECT_TRUE(IsWindowVisible(apart_));
    SendMessageW(apart_, WM_SETREDRAW, TRUE, 0);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("apart paints"));
}

TEST_F(Painting, AWindowThatPaintsForEverDoesNotStopTheLoop) {
    apart_.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        // Each WM_PAINT asks for another, so DeliverMessages has to stop by itself; how often it
        // paints before that is left open.
        if (message == WM_PAINT) InvalidateRect(apart_, nullptr, TRUE);
        return std::nullopt;
    };
    InvalidateRect(apart_, nullptr, TRUE);
    DeliverMessages();
    EXPECT_FALSE(TakeHeard().empty());
}

TEST_F(Painting, ScrollingMovesChildrenAndPixelsAlike) {
    ASSERT_NE(ScrollWindowEx(desktop_.root, 0, -20, nullptr, nullptr, nullptr, nullptr,
                             SW_SCROLLCHILDREN | SW_INVALIDATE | SW_ERASE),
              0);
    EXPECT_EQ(RectInParent(high_).top, -10);
    const Surface scrolled = WindowPicture(desktop_.root);
    // Only what came into sight is painted; the picture is as if all had been.
    EXPECT_THAT(TakeHeard(), ElementsAre("root paints"));
    InvalidateRect(desktop_.root, nullptr, TRUE);
    EXPECT_EQ(Checksum(scrolled), Checksum(WindowPicture(desktop_.root)));
}

TEST_F(Painting, ContextsAreGivenBack) {
    const DrawingCounts before = CountDrawingObjects();
    for (const HWND window : {low_.m_hWnd, HWND{nullptr}}) {
        const HDC context = GetDC(window);
        EXPECT_NE(context, nullptr);
        EXPECT_EQ(ReleaseDC(window, context), 1);
        // A second release of the same context fails with 0 and must not upset the counts compared
        // below.
        EXPECT_EQ(ReleaseDC(window, context), 0);
    }
    EXPECT_EQ(CountDrawingObjects(), before);
}

}  // namespace
