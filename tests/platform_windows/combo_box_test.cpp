/*
 * Drives a drop-down list of three rows with a scripted user and checks what is drawn, what stays
 * chosen, how texts are found and how high the list opens. The fixture builds the page and the
 * combo box afresh for each test. Steps called on the user are queued and take effect in Run(), so
 * the results are inspected after it. The drawing test runs once to open the list and attaches its
 * watcher only then, which keeps the opening itself out of the record.
 */
#include "platform/controls/combo_box_ex.h"

#include <gmock/gmock.h>

#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "tests/support/control_page.h"

using testing::ElementsAre;

namespace {

constexpr int kId = 100;

// Sees what a window derived from the combo box sees of its drawing.
class DrawingWatcher : public CWindowImpl {
public:
    std::vector<std::string> drawn;

private:
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM, LPARAM lParam, LRESULT&,
                              DWORD) override {
        if (message != WM_DRAWITEM) return FALSE;
        const auto& item = *reinterpret_cast<const DRAWITEMSTRUCT*>(lParam);
        const bool open = Tell(window, CB_GETDROPPEDSTATE) != 0;
        // While the list is open only changes of selection count, so a repaint of whole rows adds
        // nothing. Once it is closed, any drawing of the field is recorded.
        if (open && item.itemAction != ODA_SELECT) return FALSE;
        std::string event =
            (open ? "row " : "field ") + std::to_string(static_cast<int>(item.itemID));
        if (item.itemState & ODS_SELECTED) event += " selected";
        if (open && item.itemState & ODS_FOCUS) event += " focus";
        // The selection is asked for during the drawing itself, which shows that it has already
        // moved on when the row left is redrawn.
        drawn.push_back(event + ", selection " + std::to_string(Tell(window, CB_GETCURSEL)));
        return FALSE;
    }
};

class ComboBox : public testing::Test {
protected:
    ComboBox() {
        combo_ = page_.Add(u"ComboBoxEx32", u"", CBS_DROPDOWNLIST, {20, 20, 180, 44}, kId);
        for (const char16_t* text : {u"Plain", u"thick", u"Thick"}) {
            COMBOBOXEXITEMW item{};
            item.mask = CBEIF_TEXT | CBEIF_LPARAM;
            item.iItem = -1;
            item.pszText = const_cast<LPWSTR>(text);
            // The value needs more than 32 bits, so item data cut short on its way would show. The
            // count is taken before the insertion, which gives row 2 the value 0x1'0000'0002.
            item.lParam = 0x1'0000'0000 + Tell(combo_, CB_GETCOUNT);
            Tell(combo_, CBEM_INSERTITEMW, 0, &item);
        }
        Tell(combo_, CB_SETCURSEL, 0);
    }

    ControlPage page_;
    HWND combo_;
};

// Hover reports are built on this order: the row left, then the new one, and the field when the
// list has closed.
TEST_F(ComboBox, DrawsTheRowLeftBeforeTheNewOne) {
    ScriptedUser user;
    user.OpenCombo(kId);
    user.Run();
    DrawingWatcher watcher;
    watcher.SubclassWindow(combo_);
    user.Press(VK_DOWN);
    user.Press(VK_DOWN);
    user.Press(VK_ESCAPE);
    user.Run();
    // Escape gives back row 0, the selection from before the list opened, and the field is drawn
    // with it.
    EXPECT_THAT(watcher.drawn, ElementsAre("row 0, selection 1", "row 1 selected, selection 1",
                                           "row 1, selection 2", "row 2 selected, selection 2",
                                           "field 0, selection 0"));
}

TEST_F(ComboBox, ClosesWithoutAChoiceWhenTheUserGoesElsewhere) {
    page_.Add(u"Edit", u"", 0, {20, 200, 180, 220}, 7);
    ScriptedUser user;
    user.Highlight(kId, 2);
    user.Click(7);
    user.Run();
    EXPECT_FALSE(Tell(combo_, CB_GETDROPPEDSTATE));
    EXPECT_EQ(SelectedText(kId), u"Plain");
    // The open list is a top-level window of its own, so a count of one means that it is gone.
    EXPECT_EQ(TopLevelWindows().size(), 1u);
}

TEST_F(ComboBox, FindsTextsBehindARowRoundToIt) {
    // The search ignores case, starts behind the given row and comes to that row last: from 2 it
    // passes 0 and finds 1. With -1 it starts at the top, and a mere beginning such as "Thic"
    // doesn't match.
    EXPECT_EQ(Tell(combo_, CB_FINDSTRINGEXACT, static_cast<WPARAM>(-1), u"THICK"), 1);
    EXPECT_EQ(Tell(combo_, CB_FINDSTRINGEXACT, 1, u"THICK"), 2);
    EXPECT_EQ(Tell(combo_, CB_FINDSTRINGEXACT, 2, u"THICK"), 1);
    EXPECT_EQ(Tell(combo_, CB_FINDSTRINGEXACT, 0, u"Plain"), 0);
    EXPECT_EQ(Tell(combo_, CB_FINDSTRINGEXACT, 0, u"Thic"), CB_ERR);
    EXPECT_EQ(Tell(combo_, CB_GETITEMDATA, 2), 0x1'0000'0002);
}

// The height given to the inner window reaches down to the end of the open list.
TEST_F(ComboBox, OpensAsHighAsItsInnerWindowWasMade) {
    const HWND inner = reinterpret_cast<HWND>(Tell(combo_, CBEM_GETCOMBOCONTROL));
    const int row = static_cast<int>(Tell(combo_, CB_GETITEMHEIGHT));
    // 24 pixels for the closed field plus room for two of the three rows.
    SetWindowPos(inner, nullptr, 0, 0, 160, 24 + 2 * row, SWP_NOMOVE | SWP_NOZORDER);
    ScriptedUser user;
    user.OpenCombo(kId);
    user.Run();
    RECT field{}, list{};
    GetWindowRect(combo_, &field);
    GetWindowRect(TopLevelWindows().front(), &list);
    EXPECT_EQ(Height(field), 24);
    EXPECT_EQ(Height(list), 2 * row + 2);  // with its border
    EXPECT_EQ(list.top, field.bottom);
}

}  // namespace
