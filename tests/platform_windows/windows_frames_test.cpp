/*
 * Feeds mouse moves and button presses into the input queue and checks what the frame around a
 * client area does with them: the scroll bar, the title and the close box. Each helper delivers
 * messages right after feeding, so one event is handled before the next is fed. The scrolling
 * tests read the WM_VSCROLL codes that the page's answer collects, while the window test reads the
 * messages noted in the list that the probe windows share.
 */
#include <gmock/gmock.h>

#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/screen.h"
#include "platform/windows/scrolling.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

void MoveTo(POINT point) {
    FeedMouseMove(point);
    DeliverMessages();
}

void Press(bool down) {
    FeedMouseButton(MouseButton::Left, down);
    DeliverMessages();
}

void ClickAt(POINT point) {
    MoveTo(point);
    Press(true);
    Press(false);
}

// A page that scrolls over 300 pixels, 100 of which it shows.
class ScrollingPage : public testing::Test {
protected:
    ScrollingPage() {
        page_.Open(desktop_.root, {0, 0, 200, 134});
        page_.answer = [this](UINT message, WPARAM wParam,
                              LPARAM lParam) -> std::optional<LRESULT> {
            if (message != WM_VSCROLL) return std::nullopt;
            EXPECT_EQ(lParam, 0);
            heard_.push_back({LOWORD(wParam), static_cast<SHORT>(HIWORD(wParam))});
            return 0;
        };
        // The range counts both ends, so 0 to 299 is 300 pixels, and the furthest position is 299
        // - 100 + 1 = 200.
        const SCROLLINFO info{sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS, 0, 299, 100, 0, 0};
        SetScrollInfo(page_, SB_VERT, &info, TRUE);
        ShowScrollBar(page_, SB_VERT, TRUE);
    }

    ProbeDesktop desktop_;
    ProbeWindow page_{"page"};
    std::vector<std::pair<int, int>> heard_;
};

TEST_F(ScrollingPage, HasItsBarInTheStyleAndOutsideTheClientAreaWhileItIsNeeded) {
    RECT client{};
    GetClientRect(page_, &client);
    EXPECT_EQ(client.right, 200 - GetSystemMetrics(SM_CXVSCROLL));
    EXPECT_TRUE(WindowStyle(page_) & WS_VSCROLL);
    // 0 to 99 is 100 pixels, exactly one page, so nothing is left to scroll and the bar must go,
    // giving its width back to the client area.
    const SCROLLINFO fits{sizeof fits, SIF_RANGE | SIF_PAGE, 0, 99, 100, 0, 0};
    EXPECT_EQ(SetScrollInfo(page_, SB_VERT, &fits, TRUE), 0);
    EXPECT_FALSE(WindowStyle(page_) & WS_VSCROLL);
    GetClientRect(page_, &client);
    EXPECT_EQ(client.right, 200);
}

TEST_F(ScrollingPage, HearsWhatTheMouseDoesWithTheBar) {
    ClickAt({190, 130});
    ClickAt({190, 5});
    // The page answers without moving, so the thumb is still at the top and this click falls below
    // it.
    ClickAt({190, 110});
    EXPECT_THAT(heard_,
                ElementsAre(Pair(SB_LINEDOWN, 0), Pair(SB_ENDSCROLL, 0), Pair(SB_LINEUP, 0),
                            Pair(SB_ENDSCROLL, 0), Pair(SB_PAGEDOWN, 0), Pair(SB_ENDSCROLL, 0)));
    heard_.clear();
    MoveTo({190, 20});
    Press(true);
    MoveTo({350, 250});  // far outside, and still dragged to the end
    Press(false);
    EXPECT_THAT(heard_, ElementsAre(Pair(SB_THUMBTRACK, 200), Pair(SB_THUMBPOSITION, 200),
                                    Pair(SB_ENDSCROLL, 0)));
    // The page itself decides where it stands.
    SCROLLINFO info{sizeof info, SIF_POS, 0, 0, 0, -1, 0};
    // nPos starts at -1, so the 0 has to come from the call.
    GetScrollInfo(page_, SB_VERT, &info);
    EXPECT_EQ(info.nPos, 0);
}

TEST(WindowFrame, IsMovedByItsTitleAndClosedByItsBox) {
    ProbeWindow window("window");
    ProbeWindow::Heard().clear();
    window.noting = {{WM_CLOSE, "close"}};
    window.Open(nullptr, {10, 10, 210, 110}, 0, WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_VISIBLE);
    MoveTo({50, 20});
    Press(true);
    MoveTo({80, 60});
    Press(false);
    RECT place{};
    GetWindowRect(window, &place);
    // The window follows the mouse by 80 - 50 = 30 and 60 - 20 = 40, from 10, 10 to 40, 50.
    EXPECT_THAT((std::array{place.left, place.top}), ElementsAre(40, 50));

    const POINT box{place.right - 10, place.top + 10};
    MoveTo(box);
    Press(true);
    MoveTo({box.x, box.y + 80});
    Press(false);
    EXPECT_TRUE(IsWindow(window)) << "the mouse was let go elsewhere";
    ClickAt(box);
    EXPECT_FALSE(IsWindow(window));
    // One close only, so the press that was let go elsewhere sent none.
    EXPECT_THAT(TakeHeard(), ElementsAre("window close"));
}

}  // namespace
