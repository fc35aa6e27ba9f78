#include "platform/controls/list_view.h"

#include <gmock/gmock.h>

#include "platform/scripted_user/steps.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/input.h"
#include "tests/support/control_page.h"

using testing::ElementsAre;

namespace {

constexpr int kId = 11;

class ListView : public testing::Test {
protected:
    ListView() {
        page_.root.answer = [this](UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
            const auto* change = reinterpret_cast<const NMLISTVIEW*>(lParam);
            if (message == WM_NOTIFY && change->hdr.code == LVN_ITEMCHANGED)
                heard_.push_back(std::to_string(change->lParam) +
                                 (change->uNewState & LVIS_SELECTED ? " selected" : " left"));
            return std::nullopt;
        };
        list_.m_hWnd = page_.Add(u"SysListView32", u"",
                                 LVS_REPORT | LVS_SINGLESEL | LVS_SHOWSELALWAYS | WS_VSCROLL,
                                 {20, 20, 220, 140}, kId);
        list_.InsertColumn(0, u"Name", 120);
        list_.InsertColumn(1, u"Value", 60);
    }
    int AddRow(LPCWSTR text, LPARAM data, int place = 99) {
        LVITEMW item{};
        item.mask = LVIF_TEXT | LVIF_PARAM;
        item.iItem = place;
        item.pszText = const_cast<LPWSTR>(text);
        item.lParam = data;
        return list_.InsertItem(item);
    }
    std::vector<LPARAM> Data() const {
        std::vector<LPARAM> data;
        for (int i = 0; i < list_.GetItemCount(); ++i) data.push_back(list_.GetItemData(i));
        return data;
    }

    std::vector<std::string> heard_;
    ControlPage page_;
    CListViewCtrl list_;
};

// Handlers keep what they hear last, so the row that gains the selection has to come last.
TEST_F(ListView, TellsOfRealChangesOfStateOnly) {
    for (int i = 0; i < 3; ++i) AddRow(u"row", 10 + i);
    list_.SetItemText(0, 1, u"new");
    list_.SetItemData(0, 10);
    EXPECT_THAT(heard_, ElementsAre());
    list_.SelectItem(0);
    list_.SelectItem(0);
    list_.SelectItem(2);
    EXPECT_THAT(std::exchange(heard_, {}), ElementsAre("10 selected", "10 left", "12 selected"));

    ScriptedUser user;
    user.Click(kId, {30, 45});
    user.Press(VK_UP);
    user.Run();
    EXPECT_THAT(std::exchange(heard_, {}),
                ElementsAre("12 left", "11 selected", "11 left", "10 selected"));
    list_.DeleteItem(0);
    EXPECT_THAT(heard_, ElementsAre());
    EXPECT_EQ(list_.GetSelectedIndex(), -1);
}

TEST_F(ListView, ALetterLeadsToTheNextRowThatBeginsWithIt) {
    for (const LPCWSTR name : {u"Tray 1", u"Manual", u"Tray 2"}) AddRow(name, 0);
    EXPECT_TRUE(SendMessageW(list_, WM_GETDLGCODE, 0, 0) & DLGC_WANTCHARS);
    ScriptedUser user;
    user.Click(kId, {30, 45});
    std::vector<int> selected;
    for (const char16_t letter : std::u16string_view(u"ttMx")) {
        user.Type({letter});
        user.Do([&] { selected.push_back(list_.GetSelectedIndex()); });
    }
    user.Run();
    EXPECT_THAT(selected, ElementsAre(2, 0, 1, 1));
}

// The driver's callbacks answer -1 for equal rows and 0 for rows that must stay where they are.
TEST_F(ListView, ExchangesRowsOnlyForAGreaterEarlierOne) {
    for (const LPARAM data : {30, 10, 0, 31, 20}) AddRow(u"row", data);
    list_.SortItems(
        [](LPARAM earlier, LPARAM later, LPARAM) {
            if (!earlier || !later) return 0;
            return earlier / 10 > later / 10 ? 1 : -1;
        },
        0);
    EXPECT_THAT(Data(), ElementsAre(10, 30, 0, 20, 31));
}

TEST_F(ListView, MaySortWhatIsInserted) {
    SetWindowLongPtrW(list_, GWL_STYLE, WindowStyle(list_) | LVS_SORTASCENDING);
    EXPECT_EQ(AddRow(u"beta", 1), 0);
    EXPECT_EQ(AddRow(u"Alpha", 2), 0);
    EXPECT_EQ(AddRow(u"gamma", 3, 0), 2);
    EXPECT_EQ(AddRow(u"BETA", 4, 0), 2);
}

TEST_F(ListView, ShowsInItsStyleThatTheColumnsAreTooWide) {
    EXPECT_FALSE(WindowStyle(list_) & WS_HSCROLL);
    list_.SetColumnWidth(1, 160);
    EXPECT_TRUE(WindowStyle(list_) & WS_HSCROLL);

    // Each bar makes the other necessary, but not both themselves.
    list_.SetColumnWidth(1, 75);
    constexpr DWORD kBars = WS_HSCROLL | WS_VSCROLL;
    while (!(WindowStyle(list_) & kBars)) AddRow(u"row", 0);
    EXPECT_EQ(WindowStyle(list_) & kBars, kBars);
    list_.DeleteItem(0);
    EXPECT_EQ(WindowStyle(list_) & kBars, 0u);
}

SYSTEMTIME Moment(WORD year, WORD month, WORD day, WORD hour = 0) {
    return {year, month, 0, day, hour, 0, 0, 0};
}
std::string Text(const SYSTEMTIME& moment) {
    return std::to_string(moment.wYear) + "-" + std::to_string(moment.wMonth) + "-" +
           std::to_string(moment.wDay) + " " + std::to_string(moment.wHour);
}

TEST(DateTimePicker, KeepsToMomentsThatExistAndToItsRange) {
    ControlPage page;
    CDateTimePickerCtrl picker(
        page.Add(u"SysDateTimePick32", u"", DTS_UPDOWN, {20, 20, 140, 44}, kId));
    EXPECT_TRUE(picker.SetSystemTime(Moment(2024, 3, 31, 7)));
    EXPECT_FALSE(picker.SetSystemTime({}));
    EXPECT_FALSE(picker.SetSystemTime(Moment(2024, 2, 30)));
    picker.SetRange(Moment(2000, 1, 1), Moment(2024, 12, 31));
    EXPECT_FALSE(picker.SetSystemTime(Moment(2025, 1, 1)));
    EXPECT_EQ(Text(picker.GetSystemTime()), "2024-3-31 7");

    ScriptedUser user;
    user.Do([&] { SetFocus(picker); });
    user.Press(VK_RIGHT);
    user.Press(VK_DOWN);  // February has no 31st
    user.Run();
    EXPECT_EQ(Text(picker.GetSystemTime()), "2024-2-29 7");
    user.Press(VK_RIGHT);
    user.Type(u"1999");  // before the range
    user.Type(u"2001");
    user.Run();
    EXPECT_EQ(Text(picker.GetSystemTime()), "2001-2-28 7");
}

}  // namespace
