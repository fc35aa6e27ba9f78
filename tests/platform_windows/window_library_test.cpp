// Pages, tips and links as objects.
#include <gtest/gtest.h>

#include "platform/machine/machine.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/window_library/hyperlink.h"
#include "platform/window_library/property_page.h"
#include "platform/window_library/tooltip_dialog.h"
#include "platform/windows/input.h"
#include "tests/support/control_page.h"
#include "tests/support/dialog_bytes.h"

namespace {

// A page whose four overrides give one common answer, so a test can switch it between agreeing and
// refusing.
class StubbornPage : public CPropertyPageImpl {
public:
    StubbornPage() : CPropertyPageImpl(u"Page") {
        m_psp.dwFlags |= PSP_DLGINDIRECT;
        m_psp.pResource = bytes_.Get();
    }
    // Sends the notification as the sheet would and returns the number the page class made of the
    // override's answer.
    LRESULT Notify(UINT code) {
        PSHNOTIFY record{{GetPropertySheet(), 0, code}, 0};
        return SendMessageW(m_hWnd, WM_NOTIFY, 0, reinterpret_cast<LPARAM>(&record));
    }
    bool agrees = true;

private:
    bool OnSetActive() override { return agrees; }
    bool OnKillActive() override { return agrees; }
    bool OnApply() override { return agrees; }
    bool OnQueryCancel() override { return agrees; }

    const TemplateBytes bytes_ = DialogBytes(100, 50);
};

// Blocks until the sheet ends. The page is used only to create the handle, before the sheet opens,
// so a step may destroy the object meanwhile.
LONG_PTR RunSheet(StubbornPage& page) {
    HPROPSHEETPAGE handle = page.Create();
    PROPSHEETHEADERW header{};
    header.dwSize = sizeof header;
    header.nPages = 1;
    header.phpage = &handle;
    return PropertySheetW(&header);
}

TEST(PropertyPage, TurnsItsAnswersIntoTheSheetsNumbers) {
    StubbornPage page;
    ScriptedUser user;
    user.Do([&] {
        for (const UINT code : {PSN_SETACTIVE, PSN_KILLACTIVE, PSN_APPLY, PSN_QUERYCANCEL})
            EXPECT_EQ(page.Notify(code), 0);
        // The same refusal has a different number for each question: -1 for entering, 1 for
        // leaving and for cancelling, and PSNRET_INVALID_NOCHANGEPAGE for applying.
        page.agrees = false;
        EXPECT_EQ(page.Notify(PSN_SETACTIVE), -1);
        EXPECT_EQ(page.Notify(PSN_KILLACTIVE), 1);
        EXPECT_EQ(page.Notify(PSN_APPLY), PSNRET_INVALID_NOCHANGEPAGE);
        EXPECT_EQ(page.Notify(PSN_QUERYCANCEL), 1);
        // Without this the OK that follows would be refused and the sheet would stay open.
        page.agrees = true;
    });
    user.Ok();
    EXPECT_EQ(RunSheet(page), 1);
    EXPECT_EQ(page.m_hWnd, nullptr);
}

TEST(PropertyPage, MayEndBeforeItsWindow) {
    auto page = std::make_unique<StubbornPage>();
    ScriptedUser user;
    user.Do([&] {
        // Were the destroyed object still asked, it would refuse. OK ends the sheet with 1, so the
        // window no longer depends on it.
        page->agrees = false;
        page.reset();
    });
    user.Ok();
    EXPECT_EQ(RunSheet(*page), 1);
}

class TipPage : public ControlPage, public CToolTipDialog {
public:
    TipPage() {
        StartToolTips(root);
        // Shows the page's messages to the tip code first. Those it does not take get an empty
        // answer and are handled as usual.
        root.answer = [this](UINT message, WPARAM wParam, LPARAM lParam) -> std::optional<LRESULT> {
            return HandleTipMessage(message, wParam, lParam) ? std::optional<LRESULT>(0)
                                                             : std::nullopt;
        };
    }
};

TEST(TrackingTip, EndsByItselfByAClickOrWithTheNextOne) {
    MachineScope machine;
    machine->clock.running = false;
    TipPage page;
    // Gives an empty text unless a tip is visible and is a tracking one.
    const auto shown = [&] {
        const auto tip = ShownTipOf(page.Tips());
        return tip && tip->tracking ? tip->text : u"";
    };
    ScriptedUser user;
    page.ShowTrackingTip(u"first");
    // Replaces the first tip at once, with no step in between.
    page.ShowTrackingTip(u"second");
    user.Wait(9900);
    user.Run();
    EXPECT_EQ(shown(), u"second");
    // The tip is still there after 9900 milliseconds and gone after 10100, so its time runs out
    // between the two.
    user.Wait(200);
    user.Run();
    EXPECT_EQ(shown(), u"");

    page.ShowTrackingTip(u"third");
    user.Click(page.root.m_hWnd);
    user.Run();
    EXPECT_EQ(shown(), u"");
    // Ending a tip also removes its tool; otherwise the list would grow with each one shown.
    EXPECT_EQ(TipTools(page.Tips()).size(), 0u);
}

TEST(HyperLink, TakesTheMouseOnItsTextOnly) {
    ControlPage page;
    CHyperLink link;
    const RECT place{20, 20, 220, 40};
    link.Create(page.root, &place, u"link", WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0, 1);
    // The control is 200 wide but its text ends before 60, which leaves an area inside the control
    // where no link is.
    EXPECT_LT(link.GetTextRect().right, 60);
    ScriptedUser user;
    // A press counts as taken when the link captures the mouse. The capture is released again so
    // that the next press starts without it.
    const auto press = [&](int x) {
        SendMessageW(link, WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(x, 5));
        const bool taken = GetCapture() == link;
        ReleaseCapture();
        return taken;
    };
    EXPECT_TRUE(press(5));
    // 150 lies inside the control but to the right of its text.
    EXPECT_FALSE(press(150));
    user.MoveTo(link.m_hWnd, {5, 5});
    user.Run();
    EXPECT_EQ(GetCursor(), LoadCursorW(nullptr, IDC_HAND));
}

}  // namespace
