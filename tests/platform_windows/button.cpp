/*
 * Checks buttons on a test page: which ones are checked after scripted clicks, and how wide a
 * check box wants to be. Clicks are queued on a ScriptedUser and take effect in Run, so the state
 * is read after it.
 */
#include "platform/controls/button.h"

#include <gmock/gmock.h>

#include "platform/controls/static_text.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/text_drawing.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "tests/support/control_page.h"

using testing::ElementsAre;

namespace {

// Returns the ids in the order of the child windows, which the expectations rely on.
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
    // The click on 4 clears 1, but leaves the check box 3 and the radio button 6, which is behind
    // the next mark.
    for (const int clicked : {1, 3, 6, 4}) user.Click(clicked);
    user.Run();
    EXPECT_THAT(Checked(page.root), ElementsAre(3, 4, 6));

    // Clears 4 and 6 across both groups; 1 is outside the range and stays unchecked.
    CheckRadioButton(page.root, 4, 6, 1);  // by their ids alone
    EXPECT_THAT(Checked(page.root), ElementsAre(3));
}

TEST(Button, IdealWidthHoldsMarkAndText) {
    ControlPage page;
    const HWND check = page.Add(u"Button", u"&Collate", BS_AUTOCHECKBOX, {0, 0, 90, 20}, 1);
    SIZE size{};
    EXPECT_TRUE(Tell(check, BCM_GETIDEALSIZE, 0, &size));
    EXPECT_EQ(size.cx, TextWidth(GetStockObject(DEFAULT_GUI_FONT), u"Collate") + 19);
}

}  // namespace
