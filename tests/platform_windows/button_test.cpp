/*
 * Checks buttons, and the repainting of other controls, on a test page. Two tests look at the
 * state after scripted clicks and at the ideal size. The last one compares checksums of the page's
 * picture before and after changes that cancel out, for several kinds of controls and parents with
 * or without a ground.
 */
#include "platform/controls/button.h"

#include <gmock/gmock.h>

#include "platform/controls/list_box.h"
#include "platform/controls/static_text.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/text_drawing.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/scripted_user/window_picture.h"
#include "platform/text/text_conversion.h"
#include "tests/support/control_page.h"

using testing::ElementsAre;

namespace {

// Asks each direct child of the page, so the ids come in the order of the child windows.
std::vector<int> Checked(HWND page) {
    std::vector<int> ids;
    for (const HWND child : ChildWindows(page))
        if (IsChecked(child)) ids.push_back(GetDlgCtrlID(child));
    return ids;
}

// A group reaches from one mark to the next in the order of creation, whatever stands between.
TEST(Button, RadioButtonsExcludeEachOtherWithinTheirGroup) {
    ControlPage page;
    struct {
        const char16_t* className;
        DWORD style;
    } const controls[] = {
        {u"Button", BS_AUTORADIOBUTTON | WS_GROUP},
        {u"Static", SS_LEFT},
        {u"Button", BS_AUTOCHECKBOX},
        {u"Button", BS_AUTORADIOBUTTON},
        {u"Static", SS_LEFT | WS_GROUP},
        {u"Button", BS_AUTORADIOBUTTON},
    };
    int id = 1;
    for (const auto& [className, style] : controls) {
        page.Add(className, u"", style, {0, id * 20, 90, id * 20 + 20}, id);
        ++id;
    }
    ScriptedUser user;
    // Button 1 loses its mark to 4, as both are before the group mark at 5. The check box 3
    // between them and button 6 keep theirs.
    for (const int clicked : {1, 3, 6, 4}) user.Click(clicked);
    user.Run();
    EXPECT_THAT(Checked(page.root), ElementsAre(3, 4, 6));

    // The range covers 4 to 6, so both radio buttons are cleared whatever their group, and 1
    // outside it isn't checked.
    CheckRadioButton(page.root, 4, 6, 1);  // by their ids alone
    EXPECT_THAT(Checked(page.root), ElementsAre(3));
}

TEST(Button, IdealWidthHoldsMarkAndText) {
    ControlPage page;
    const HWND check = page.Add(u"Button", u"&Collate", BS_AUTOCHECKBOX, {0, 0, 90, 20}, 1);
    SIZE size{};
    EXPECT_TRUE(Tell(check, BCM_GETIDEALSIZE, 0, &size));
    // The & marks the access key and takes no width; the 19 pixels are added to the text for the
    // mark.
    EXPECT_EQ(size.cx, TextWidth(GetStockObject(DEFAULT_GUI_FONT), u"Collate") + 19);
}

// Where the parent shows through, text may not be drawn over its own earlier picture.
TEST(Button, LooksAsBeforeAfterChangesThereAndBack) {
    struct {
        const char16_t* className;
        DWORD style;
        DWORD exStyle;
        bool hollow;  // the parent gives it no ground
    } const kinds[] = {{u"Button", BS_AUTOCHECKBOX, WS_EX_TRANSPARENT, false},
                       {u"Button", BS_AUTORADIOBUTTON, 0, true},
                       {u"Button", BS_AUTOCHECKBOX, 0, false},
                       {u"Button", BS_GROUPBOX, 0, false},
                       {u"Static", SS_LEFT, 0, true},
                       {u"ListBox", 0, 0, true}};
    // Each change has to end in the state it began with, since all are measured against one
    // picture. They run on all kinds, also where a control has no use for the message.
    constexpr void (*kChanges[])(HWND control) = {
        [](HWND control) {
            EnableWindow(control, FALSE);
            // Lets the disabled look be painted, or the two calls could cancel out without any
            // drawing between them.
            DeliverMessages();
            EnableWindow(control, TRUE);
        },
        [](HWND control) {
            Tell(control, BM_SETCHECK, BST_CHECKED);
            UpdateWindow(control);
            Tell(control, BM_SETCHECK, BST_UNCHECKED);
        },
        [](HWND control) {
            SetWindowTextW(control, u"Another text");
            UpdateWindow(control);
            // Has to be the text that the control was created with.
            SetWindowTextW(control, u"Sorting");
        },
        [](HWND control) {
            Tell(control, LB_ADDSTRING, 0, u"Row");
            DeliverMessages();
            Tell(control, LB_RESETCONTENT);
        },
        [](HWND control) {
            RedrawWindow(control, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
        },
    };
    for (const auto& [className, style, exStyle, hollow] : kinds) {
        ControlPage page;
        page.root.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            const bool asked = message == WM_CTLCOLORSTATIC || message == WM_CTLCOLORLISTBOX;
            if (!hollow || !asked) return std::nullopt;
            // An empty brush paints nothing, so the control has to bring back the parent's picture
            // before it draws.
            return reinterpret_cast<LRESULT>(GetStockObject(NULL_BRUSH));
        };
        const HWND control = page.Add(className, u"Sorting", style, {10, 10, 190, 60}, 1, exStyle);
        // Taken once for each control, so anything left behind by one change also shows in those
        // after it.
        const std::uint32_t before = PictureChecksum(page.root);
        for (std::size_t i = 0; i < std::size(kChanges); ++i) {
            kChanges[i](control);
            EXPECT_EQ(PictureChecksum(page.root), before)
                << ToUtf8(className) << " " << style << ", change " << i;
        }
    }
}

}  // namespace
