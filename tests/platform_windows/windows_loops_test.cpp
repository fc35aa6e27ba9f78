/*
 * Checks the order in which DeliverMessages serves its sources, how modal loops nest and give up,
 * and when hooks see a message. The nested loops are driven from inside: Steps installs itself as
 * the idle source, and when a loop has nothing left to do it runs the next step, which may open a
 * further loop or end the present one. When no step is left, OnIdle returns false and the loop
 * throws rather than wait for ever.
 */
#include <gmock/gmock.h>

#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/windows/hooks.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/timers.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Does its work step by step whenever the loop is idle.
class Steps : public IdleSource {
public:
    // The source installed before is remembered and put back by the destructor, so these objects
    // have to end in reverse order.
    explicit Steps(std::vector<std::function<void()>> steps)
        : steps_(std::move(steps)), earlier_(SetIdleSource(this)) {}
    ~Steps() { SetIdleSource(earlier_); }
    bool OnIdle() override {
        if (next_ == steps_.size()) return false;
        // next_ moves on before the step runs, since a step may run a modal loop of its own that
        // comes back to OnIdle; otherwise that loop would start the same step again.
        steps_[next_++]();
        return true;
    }

private:
    std::vector<std::function<void()>> steps_;
    std::size_t next_ = 0;
    IdleSource* earlier_;
};

class Loops : public testing::Test {
protected:
    // With the clock stopped, time moves by AdvanceClock and the timer sums come out exact.
    Loops() { machine_->clock.running = false; }

    MachineScope machine_;
    ProbeDesktop desktop_;
};

TEST_F(Loops, DeliverPostedMessagesThenInputThenPaintingThenTimers) {
    DeliverMessages();
    ProbeWindow& root = desktop_.root;
    root.noting = {
        {WM_USER, "posted"}, {WM_KEYDOWN, "key"}, {WM_PAINT, "paint"}, {WM_TIMER, "timer"}};
    root.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        // Comes after this handler has returned, but before all else.
        if (message == WM_KEYDOWN) PostMessageW(root, WM_USER, 0, 0);
        return std::nullopt;
    };
    SetTimer(root, 1, 100, nullptr);
    AdvanceClock(250);
    InvalidateRect(root, nullptr, TRUE);
    FeedKey('A', true);
    FeedKey('A', false);
    PostMessageW(root, WM_USER, 0, 0);
    DeliverMessages();
    EXPECT_THAT(TakeHeard(),
                ElementsAre("root posted", "root key", "root posted", "root paint", "root timer"));
    // At 250 the beats of 100 and 200 are past but gave one WM_TIMER; the next is due at 300, 50
    // away.
    EXPECT_EQ(TimeToNextTimer(), 50);  // missed rounds are not made up for, but the beat stays
    EXPECT_TRUE(KillTimer(root, 1));
    EXPECT_FALSE(KillTimer(root, 1));
    EXPECT_EQ(TimerCount(), 0);
}

TEST_F(Loops, NestAndDisableTheOwnerMeanwhile) {
    ProbeWindow outer("outer"), inner("inner");
    bool outerEnded = false, innerEnded = false;
    const auto openInner = [&] {
        EXPECT_FALSE(IsWindowEnabled(desktop_.root));
        inner.Open(outer, {0, 0, 50, 50}, 0, WS_POPUP | WS_VISIBLE);
        RunModalLoop(inner, outer, [&] { return innerEnded; });
        EXPECT_TRUE(IsWindowEnabled(outer));
        EXPECT_FALSE(outerEnded);
        // The inner window goes after its owner is enabled again, so that the owner can become
        // active, as the third step checks.
        DestroyWindow(inner);
    };
    // The second step runs in the inner loop, which the first one started; the third runs when the
    // outer loop is idle again. outerEnded stays false throughout, so it is the destroyed window
    // that ends that loop.
    Steps steps({openInner,
                 [&] {
                     EXPECT_FALSE(IsWindowEnabled(outer));
                     innerEnded = true;
                 },
                 [&] {
                     EXPECT_EQ(GetActiveWindow(), outer.m_hWnd);
                     DestroyWindow(outer);  // ends the loop as well
                 }});
    outer.Open(desktop_.root, {0, 0, 100, 100}, 0, WS_POPUP | WS_VISIBLE);
    RunModalLoop(outer, desktop_.root, [&] { return outerEnded; });
    EXPECT_TRUE(IsWindowEnabled(desktop_.root));
    EXPECT_EQ(GetActiveWindow(), desktop_.root.m_hWnd);
}

TEST_F(Loops, EndWithTheListOfWindowsWhenNobodyAnswers) {
    ProbeWindow dialog("dialog");
    Steps steps({});
    dialog.Open(desktop_.root, {0, 0, 100, 100}, 0, WS_POPUP | WS_VISIBLE);
    SetWindowTextW(dialog, u"Replace the file?");
    try {
        RunModalLoop(dialog, desktop_.root, [] { return false; });
        ADD_FAILURE() << "the loop ended by itself";
    } catch (const UnansweredLoop& problem) {
        EXPECT_THAT(problem.what(), HasSubstr("Replace the file?"));
    }
    EXPECT_FALSE(IsWindow(dialog));
    EXPECT_TRUE(IsWindowEnabled(desktop_.root));
}

// Hooks are plain functions without a context, so they write to a global, and the template number
// makes two distinct ones. The window writes here too, which puts all of them in one order.
std::vector<std::string> hooked;
template <int number>
LRESULT Hook(int code, WPARAM wParam, LPARAM lParam) {
    const auto& sent = *reinterpret_cast<const CWPSTRUCT*>(lParam);
    if (sent.message == WM_USER)
        hooked.push_back("hook " + std::to_string(number) + " " + std::to_string(sent.wParam));
    return CallNextHookEx(nullptr, code, wParam, lParam);
}

TEST_F(Loops, HooksSeeSentMessagesBeforeTheWindowTheLastHookFirst) {
    const HHOOK first = SetWindowsHookExW(WH_CALLWNDPROC, Hook<1>, nullptr, 0);
    const HHOOK second = SetWindowsHookExW(WH_CALLWNDPROC, Hook<2>, nullptr, 0);
    desktop_.root.answer = [&](UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
        if (message == WM_USER) hooked.push_back("window " + std::to_string(wParam));
        return std::nullopt;
    };
    SendMessageW(desktop_.root, WM_USER, 5, 0);
    PostMessageW(desktop_.root, WM_USER, 6, 0);
    DeliverMessages();
    // 6 was posted, not sent, so no hook sees it.
    EXPECT_THAT(hooked, ElementsAre("hook 2 5", "hook 1 5", "window 5", "window 6"));
    UnhookWindowsHookEx(first);
    UnhookWindowsHookEx(second);
    EXPECT_EQ(HookCount(), 0);
}

}  // namespace
