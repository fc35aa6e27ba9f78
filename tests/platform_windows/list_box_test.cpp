#include "platform/controls/list_box.h"

#include <gmock/gmock.h>

#include "platform/scripted_user/steps.h"
#include "tests/support/control_page.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ListBox : public testing::Test {
protected:
    ListBox() {
        list_ = page_.Add(u"ListBox", u"", LBS_OWNERDRAWFIXED | LBS_NOTIFY | WS_VSCROLL,
                          {20, 20, 180, 100}, 1);
        Tell(list_, LB_SETITEMHEIGHT, static_cast<WPARAM>(-1), 30);
        page_.root.answer = [this](UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
            if (message == WM_DELETEITEM)
                heard_.push_back(
                    "delete " +
                    std::to_string(reinterpret_cast<DELETEITEMSTRUCT*>(lParam)->itemData));
            if (message == WM_DRAWITEM) {
                const auto& item = *reinterpret_cast<const DRAWITEMSTRUCT*>(lParam);
                heard_.push_back("draw " + std::to_string(item.itemData) + " action " +
                                 std::to_string(item.itemAction) + " state " +
                                 std::to_string(item.itemState));
            }
            return std::nullopt;
        };
    }
    void AddRows(int count) {
        for (int i = 0; i < count; ++i)
            Tell(list_, LB_SETITEMDATA, static_cast<WPARAM>(Tell(list_, LB_ADDSTRING, 0, u"")),
                 10 + i);
        DeliverMessages();
        heard_.clear();
    }

    std::vector<std::string> heard_;
    ControlPage page_;
    HWND list_;
};

TEST_F(ListBox, EndsTheDataOfEachRowOnce) {
    AddRows(4);
    Tell(list_, LB_DELETESTRING, 1);
    EXPECT_THAT(heard_, ElementsAre("delete 11"));
    heard_.clear();
    Tell(list_, LB_RESETCONTENT);
    EXPECT_THAT(heard_, ElementsAre("delete 13", "delete 12", "delete 10"));
    AddRows(1);
    DestroyWindow(list_);
    EXPECT_THAT(heard_, ElementsAre("delete 10"));
}

TEST_F(ListBox, DrawsOnlyTheRowsWhoseStateChanges) {
    AddRows(3);
    Tell(list_, LB_SETCURSEL, 0);
    Tell(list_, LB_SETCURSEL, 1);
    EXPECT_THAT(heard_, ElementsAre("draw 10 action 2 state 1", "draw 10 action 2 state 0",
                                    "draw 11 action 2 state 1"));
    heard_.clear();
    DeliverMessages();
    EXPECT_THAT(heard_, IsEmpty());
}

TEST_F(ListBox, TellsWhichRowLiesWhere) {
    RECT first{};
    EXPECT_EQ(Tell(list_, LB_GETITEMRECT, 0, &first), 1);  // also without any row
    EXPECT_EQ(first.bottom, 30);
    EXPECT_EQ(Tell(list_, LB_GETITEMRECT, 1, &first), LB_ERR);
    AddRows(2);
    struct {
        POINT point;
        int row;
        int outside;
    } const cases[] = {
        {{5, 5}, 0, 0}, {{5, 31}, 1, 0}, {{5, 70}, 1, 1}, {{5, 200}, 1, 1}, {{500, 5}, 0, 1}};
    for (const auto& [point, row, outside] : cases) {
        const LRESULT answer = Tell(list_, LB_ITEMFROMPOINT, 0, MAKELPARAM(point.x, point.y));
        EXPECT_EQ(LOWORD(answer), row) << point.x << ", " << point.y;
        EXPECT_EQ(HIWORD(answer), outside) << point.x << ", " << point.y;
    }
}

}  // namespace
