/*
 * Tests the tooltip control on a page with a button and a static text. Tools are added by message,
 * the scripted user rests the mouse at a point, and the text of the tip shown there is compared.
 * The cases cover overlapping, replaced and deleted tools, a disabled control, the ways a tip
 * disappears, relayed mouse messages and a tracking tip placed by hand. The fixture stops the
 * clock, so that time depends on the user's steps.
 */
#include "platform/controls/tooltip.h"

#include <gmock/gmock.h>

#include "platform/controls/static_text.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/timers.h"
#include "tests/support/control_page.h"

namespace {

class Tooltip : public testing::Test {
protected:
    Tooltip() {
        machine_->clock.running = false;
        button_ = page_.Add(u"Button", u"", 0, {20, 20, 100, 40}, 1);
        text_ = page_.Add(u"Static", u"", SS_LEFT, {20, 60, 100, 80}, 2);
        tip_ = CreateWindowExW(0, u"tooltips_class32", nullptr, WS_POPUP | TTS_NOPREFIX, 0, 0, 0, 0,
                               page_.root, nullptr, nullptr, nullptr);
    }
    // Runs before the members are destroyed, so the tip goes while its owner page and the machine
    // still exist.
    ~Tooltip() { DestroyWindow(tip_); }

    // Messages that take no wParam ignore the TRUE; for TTM_TRACKACTIVATE it is what turns the tip
    // on.
    LRESULT Send(UINT message, UINT_PTR id, const RECT& rect, LPCWSTR text,
                 UINT flags = TTF_SUBCLASS) {
        TOOLINFOW tool{kToolInfoSize, flags, page_.root, id, rect, nullptr, text, 0, nullptr};
        return Tell(tip_, message, TRUE, &tool);
    }
    std::u16string TipAt(POINT point) {
        ScriptedUser user;
        // Starts in a far corner, so that the mouse really enters the point again and a tip left
        // from an earlier call does not count.
        user.MoveTo(page_.root.m_hWnd, {390, 290});
        user.MoveTo(page_.root.m_hWnd, point);
        user.Rest();
        user.Run();
        const auto shown = ShownTipOf(tip_);
        return shown ? shown->text : u"";
    }

    MachineScope machine_;
    ControlPage page_;
    HWND button_, text_, tip_;
};

TEST_F(Tooltip, ShowsTheLastToolAddedWhereTheMouseRests) {
    Send(TTM_ADDTOOLW, 1, {20, 20, 100, 40}, u"button");
    // With TTF_IDISHWND the id is a window and its area counts, so the rectangle stays empty.
    Send(TTM_ADDTOOLW, reinterpret_cast<UINT_PTR>(text_), {}, u"text", TTF_SUBCLASS | TTF_IDISHWND);
    EXPECT_EQ(TipAt({30, 30}), u"button");
    EXPECT_EQ(TipAt({30, 70}), u"text");  // though the text lets the mouse through
    // Between the button, which ends at 40, and the text, which starts at 60.
    EXPECT_EQ(TipAt({30, 50}), u"");

    Send(TTM_ADDTOOLW, 7, {0, 0, 200, 100}, u"area");
    EXPECT_EQ(TipAt({30, 30}), u"area");
    // An empty rectangle takes the tool out of the mouse's way without deleting it, so it is still
    // among the three counted below.
    Send(TTM_NEWTOOLRECTW, 7, {}, nullptr);
    EXPECT_EQ(TipAt({30, 30}), u"button");

    Send(TTM_ADDTOOLW, 1, {20, 20, 100, 40}, u"new");  // replaces the one of the same id
    EXPECT_EQ(TipAt({30, 30}), u"new");
    EXPECT_EQ(TipTools(tip_).size(), 3u);
    Send(TTM_DELTOOLW, 1, {}, nullptr);
    // The id is already gone, so this second call has to change nothing.
    Send(TTM_DELTOOLW, 1, {}, nullptr);
    EXPECT_EQ(TipAt({30, 30}), u"");
}

TEST_F(Tooltip, ExplainsADisabledControl) {
    EnableWindow(button_, FALSE);
    Send(TTM_ADDTOOLW, 1, {20, 20, 100, 40}, u"why");
    EXPECT_EQ(TipAt({30, 30}), u"why");
}

TEST_F(Tooltip, GoesWithAClickOrByItself) {
    Send(TTM_ADDTOOLW, 1, {20, 20, 100, 40}, u"button");
    EXPECT_EQ(TipAt({30, 30}), u"button");
    ScriptedUser user;
    user.Click(1);
    user.Run();
    EXPECT_FALSE(ShownTipOf(tip_));
    EXPECT_EQ(TipAt({31, 31}), u"button");
    user.Wait(5000);
    user.Run();
    // After 5000 milliseconds the tip has left by itself, and it must not leave a timer running.
    EXPECT_FALSE(ShownTipOf(tip_));
    EXPECT_EQ(TimerCount(), 0);
}

// A tool without TTF_SUBCLASS waits until its owner relays the mouse.
TEST_F(Tooltip, FollowsRelayedMessages) {
    Send(TTM_ADDTOOLW, 1, {20, 20, 100, 40}, u"relayed", 0);
    EXPECT_EQ(TipAt({30, 30}), u"");
    page_.root.answer = [&](UINT message, WPARAM wParam, LPARAM lParam) -> std::optional<LRESULT> {
        const MSG relayed{page_.root, message, wParam, lParam, 0, {}};
        if (message == WM_MOUSEMOVE) Tell(tip_, TTM_RELAYEVENT, 0, &relayed);
        // An empty answer lets the page go on with its normal handling after the relay.
        return std::nullopt;
    };
    // The button would receive the mouse itself. Without it the moves at this point reach the
    // page, which relays them.
    DestroyWindow(button_);
    EXPECT_EQ(TipAt({30, 30}), u"relayed");
}

TEST_F(Tooltip, CanStandAtAPointUntilItIsTakenAway) {
    Send(TTM_ADDTOOLW, 1, {0, 0, 400, 300}, u"point", TTF_TRACK);
    Tell(tip_, TTM_SETTITLEW, TTI_WARNING, u"Title");
    Tell(tip_, TTM_TRACKPOSITION, 0, MAKELPARAM(150, 120));
    // The position was set beforehand, so the tip appears at 150, 120 without any mouse movement.
    Send(TTM_TRACKACTIVATE, 1, {}, nullptr);
    const auto shown = ShownTipOf(tip_);
    ASSERT_TRUE(shown);
    EXPECT_TRUE(shown->tracking);
    EXPECT_EQ(shown->title, u"Title");
    RECT place{};
    GetWindowRect(tip_, &place);
    EXPECT_EQ(place.left, 150);
    EXPECT_EQ(place.top, 120);
    Tell(tip_, TTM_TRACKACTIVATE, FALSE);
    EXPECT_FALSE(ShownTipOf(tip_));
}

}  // namespace
