#include <gmock/gmock.h>

#include "platform/controls/static_text.h"
#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/windows/hooks.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

void MoveTo(int x, int y) {
    FeedMouseMove({x, y});
    DeliverMessages();
}

void Press(bool down, int clicks = 1) {
    FeedMouseButton(MouseButton::Left, down, clicks);
    DeliverMessages();
}

class Mouse : public testing::Test {
protected:
    Mouse() {
        machine_->clock.running = false;
        left_.Open(desktop_.root, {0, 0, 100, 100}, 1);
        right_.Open(desktop_.root, {100, 0, 200, 100}, 2);
        MoveTo(300, 250);
        for (ProbeWindow* window : {&desktop_.root, &left_, &right_})
            window->noting = kMouseMessages;
    }

    MachineScope machine_;
    ProbeDesktop desktop_;
    ProbeWindow left_{"left"}, right_{"right"};
};

TEST_F(Mouse, ADisabledWindowLeavesTheMouseToItsParent) {
    EnableWindow(left_, FALSE);
    MoveTo(50, 50);
    Press(true);
    Press(false);
    EXPECT_THAT(TakeHeard(), ElementsAre("root move", "root down", "root up"));
    EnableWindow(desktop_.root, FALSE);
    MoveTo(150, 50);
    EXPECT_THAT(TakeHeard(), IsEmpty());
}

TEST_F(Mouse, TextsLetTheMouseThroughToWhatLiesBelow) {
    for (const DWORD style : {SS_LEFT, SS_LEFT | SS_NOTIFY}) {
        const HWND text =
            CreateWindowExW(WS_EX_NOPARENTNOTIFY, u"STATIC", u"", WS_CHILD | WS_VISIBLE | style, 50,
                            0, 100, 100, desktop_.root, ChildId(3), nullptr, nullptr);
        const HWND hit = style & SS_NOTIFY ? text : left_.m_hWnd;
        EXPECT_EQ(WindowFromPoint({60, 10}), hit);
        // Pages route by the child that lies there, whatever it does with the mouse.
        EXPECT_EQ(ChildWindowFromPointEx(desktop_.root, {60, 10}, CWP_SKIPINVISIBLE), text);
        DestroyWindow(text);
    }
}

TEST_F(Mouse, CaptureKeepsTheMouseAndAPlainDragHoldsExactlyTheLeftButton) {
    std::vector<WPARAM> held;
    left_.answer = [&](UINT message, WPARAM wParam, LPARAM lParam) -> std::optional<LRESULT> {
        if (message == WM_LBUTTONDOWN) SetCapture(left_);
        if (message == WM_MOUSEMOVE) held.push_back(wParam);
        if (message == WM_MOUSEMOVE && held.size() == 2) {
            EXPECT_EQ(static_cast<SHORT>(LOWORD(lParam)), 150);
        }
        if (message == WM_LBUTTONUP) ReleaseCapture();
        return std::nullopt;
    };
    MoveTo(50, 50);
    Press(true);
    MoveTo(150, 50);
    Press(false);
    EXPECT_THAT(held, ElementsAre(0, MK_LBUTTON));
    EXPECT_THAT(TakeHeard(), ElementsAre("left move", "left down", "left move", "left up",
                                         "left capture changed", "right move"));
}

TEST_F(Mouse, ADialogThatOpensDuringAPressTakesTheMouseOver) {
    ProbeWindow dialog("dialog");
    bool clicked = false;
    dialog.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        clicked = clicked || message == WM_LBUTTONDOWN;
        return std::nullopt;
    };
    left_.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        if (message != WM_LBUTTONDOWN) return std::nullopt;
        SetCapture(left_);
        dialog.Open(desktop_.root, {200, 100, 300, 200}, 0, WS_POPUP | WS_VISIBLE);
        RunModalLoop(dialog, desktop_.root, [&] { return clicked; });
        return 0;
    };
    MoveTo(50, 50);
    FeedMouseButton(MouseButton::Left, true);
    FeedMouseMove({250, 150});
    FeedMouseButton(MouseButton::Left, false);
    FeedMouseButton(MouseButton::Left, true);
    DeliverMessages();
    EXPECT_TRUE(clicked);
    EXPECT_FALSE(GetCapture());
}

TEST_F(Mouse, ASecondClickIsDoubleWhereTheClassWantsIt) {
    MoveTo(50, 50);
    for (const int clicks : {1, 2}) {
        Press(true, clicks);
        Press(false, clicks);
    }
    EXPECT_THAT(TakeHeard(),
                ElementsAre("left move", "left down", "left up", "left double", "left up"));
}

TEST_F(Mouse, RestingAndLeavingAreToldOnceForEachRequest) {
    const auto track = [this] {
        TRACKMOUSEEVENT request{sizeof request, TME_HOVER | TME_LEAVE, left_, HOVER_DEFAULT};
        TrackMouseEvent(&request);
    };
    MoveTo(50, 50);
    track();
    AdvanceClock(399);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("left move"));
    MoveTo(60, 50);  // the time begins anew
    AdvanceClock(399);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("left move"));
    AdvanceClock(1);
    DeliverMessages();
    AdvanceClock(5000);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("left hover"));

    MoveTo(150, 50);
    EXPECT_THAT(TakeHeard(), ElementsAre("left leave", "right move"));
    MoveTo(50, 50);
    MoveTo(150, 50);
    EXPECT_THAT(TakeHeard(), ElementsAre("left move", "right move"));
}

TEST_F(Mouse, AWindowThatGoesUncoversTheOneBelowForARestingMouse) {
    ProbeWindow cover("cover");
    cover.Open(desktop_.root, {0, 0, 100, 100});
    MoveTo(50, 50);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    ShowWindow(cover, SW_HIDE);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(), ElementsAre("left move"));
}

int wheels_seen = 0;
LRESULT CountWheels(int code, WPARAM wParam, LPARAM lParam) {
    if (reinterpret_cast<const CWPSTRUCT*>(lParam)->message == WM_MOUSEWHEEL) ++wheels_seen;
    return CallNextHookEx(nullptr, code, wParam, lParam);
}

TEST_F(Mouse, TheWheelGoesToTheFocusAndIsSentOnToTheParentWhereAHookSeesIt) {
    SetFocus(left_);
    const HHOOK hook = SetWindowsHookExW(WH_CALLWNDPROC, CountWheels, nullptr, 0);
    FeedMouseWheel(-WHEEL_DELTA);
    DeliverMessages();
    EXPECT_TRUE(UnhookWindowsHookEx(hook));
    FeedMouseWheel(-WHEEL_DELTA);
    DeliverMessages();
    EXPECT_EQ(wheels_seen, 1);
    EXPECT_THAT(TakeHeard(), ElementsAre("left wheel", "root wheel", "left wheel", "root wheel"));
}

}  // namespace
