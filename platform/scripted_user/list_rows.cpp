/*
 * Reads rows, selections and places of several kinds of list through one table. KindOf finds the
 * entry whose class the window belongs to; the entry holds the messages to send and the function
 * that reads a row. A window of no known kind has no rows, an empty row at any index and the
 * selection -1. A new kind of list needs an entry in the table and a function that reads its row.
 */
#include "platform/scripted_user/list_rows.h"

#include <algorithm>

#include "platform/controls/combo_box_ex.h"
#include "platform/controls/list_box.h"
#include "platform/controls/list_view.h"
#include "platform/controls/tab_control.h"
#include "platform/windows/message_loop.h"

namespace {

constexpr int kLongestText = 1024;

LRESULT Ask(HWND list, UINT message, WPARAM wParam, LPARAM lParam = 0) {
    return SendMessageW(list, message, wParam, lParam);
}

// Of a list box or a plain combo box.
Row ReadPlainRow(HWND list, int index, UINT lengthMessage, UINT textMessage, UINT dataMessage) {
    const auto row = static_cast<WPARAM>(index);
    // The control answers -1 for a row it doesn't have. Raised to 0, this gives an empty text
    // instead of a string of enormous size.
    const LRESULT length = std::max<LRESULT>(0, Ask(list, lengthMessage, row));
    std::u16string text(static_cast<std::size_t>(length), u'\0');
    // The message also writes a closing zero, which falls on the string's own terminator just
    // behind the requested length.
    if (length) Ask(list, textMessage, row, reinterpret_cast<LPARAM>(text.data()));
    return {text, -1, Ask(list, dataMessage, row)};
}

Row ReadListBoxRow(HWND list, int index) {
    return ReadPlainRow(list, index, LB_GETTEXTLEN, LB_GETTEXT, LB_GETITEMDATA);
}

Row ReadComboRow(HWND combo, int index) {
    return ReadPlainRow(combo, index, CB_GETLBTEXTLEN, CB_GETLBTEXT, CB_GETITEMDATA);
}

// Of a control whose rows are records that it fills.
template <class Item>
Row ReadItem(HWND list, UINT message, WPARAM wParam, Item item, UINT mask) {
    // Starts out empty, so a request that the control refuses yields an empty text. The item is a
    // copy that already carries the row and column where the control expects them inside the
    // record.
    WCHAR text[kLongestText] = u"";
    item.mask = mask;
    item.pszText = text;
    item.cchTextMax = kLongestText;
    Ask(list, message, wParam, reinterpret_cast<LPARAM>(&item));
    return {text, item.iImage, item.lParam};
}

Row ReadComboExRow(HWND combo, int index) {
    COMBOBOXEXITEMW item{};
    item.iItem = index;
    return ReadItem(combo, CBEM_GETITEMW, 0, item, CBEIF_TEXT | CBEIF_IMAGE | CBEIF_LPARAM);
}

Row ReadTab(HWND tabs, int index) {
    return ReadItem(tabs, TCM_GETITEMW, static_cast<WPARAM>(index), TCITEMW{},
                    TCIF_TEXT | TCIF_IMAGE | TCIF_PARAM);
}

// A row is called by what stands in its leftmost column.
Row ReadViewRow(HWND view, int index) {
    LVITEMW item{};
    item.iItem = index;
    // Asks for just the first entry of the column order and has it written straight into iSubItem.
    // If the columns were dragged into the order 2, 0, 1, the text comes from column 2; if the
    // control doesn't answer, the 0 from the initialization stands.
    Ask(view, LVM_GETCOLUMNORDERARRAY, 1, reinterpret_cast<LPARAM>(&item.iSubItem));
    return ReadItem(view, LVM_GETITEMW, 0, item, LVIF_TEXT | LVIF_IMAGE | LVIF_PARAM);
}

// The messages by which a kind of list tells its rows.
struct ListKind {
    LPCWSTR className;
    UINT count;
    UINT selection;
    // 0 where no message tells a row's place; RowPlace then returns an empty rectangle.
    UINT place;
    Row (*row)(HWND list, int index);
};
constexpr ListKind kLists[] = {
    {u"ComboBoxEx32", CB_GETCOUNT, CB_GETCURSEL, 0, ReadComboExRow},
    {u"COMBOBOX", CB_GETCOUNT, CB_GETCURSEL, 0, ReadComboRow},
    {u"SysTabControl32", TCM_GETITEMCOUNT, TCM_GETCURSEL, TCM_GETITEMRECT, ReadTab},
    {u"SysListView32", LVM_GETITEMCOUNT, LVM_GETNEXTITEM, LVM_GETITEMRECT, ReadViewRow},
    {u"LISTBOX", LB_GETCOUNT, LB_GETCURSEL, LB_GETITEMRECT, ReadListBoxRow},
};

const ListKind* KindOf(HWND list) {
    const auto kind = std::ranges::find_if(
        kLists, [&](const ListKind& known) { return IsOfKind(list, known.className); });
    return kind == std::end(kLists) ? nullptr : kind;
}

}  // namespace

int CountRows(HWND list) {
    const ListKind* kind = KindOf(list);
    return kind ? static_cast<int>(Ask(list, kind->count, 0)) : 0;
}

Row ReadRow(HWND list, int index) {
    const ListKind* kind = KindOf(list);
    return kind ? kind->row(list, index) : Row{};
}

int ReadSelection(HWND list) {
    const ListKind* kind = KindOf(list);
    if (!kind) return -1;
    // A list view has no message for the current selection, so it is searched from before the
    // first row. If several rows are selected, the first one is returned.
    const bool isView = kind->selection == LVM_GETNEXTITEM;  // the selected row behind row -1
    return static_cast<int>(isView
                                ? Ask(list, kind->selection, static_cast<WPARAM>(-1), LVNI_SELECTED)
                                : Ask(list, kind->selection, 0));
}

RECT RowPlace(HWND list, int index) {
    const ListKind* kind = KindOf(list);
    // Must be zero on the way in: LVM_GETITEMRECT reads from left which part of the row is wanted,
    // and 0 means the whole row.
    RECT place{};
    if (kind && kind->place)
        Ask(list, kind->place, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(&place));
    return place;
}

// Goes past the table and so works for list views only. The column is the index it was created
// with, wherever it now stands on the screen.
std::u16string ReadCell(HWND listView, int row, int column) {
    LVITEMW item{};
    item.iItem = row;
    item.iSubItem = column;
    return ReadItem(listView, LVM_GETITEMW, 0, item, LVIF_TEXT).text;
}
