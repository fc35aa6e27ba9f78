// Thin classes over the controls: a member for each message that the driver sends.
//
// Each is a template over what holds the handle. CButton is a plain handle to a button; a window of
// one's own derives from CButtonT<CWindowImpl>.
#pragma once

#include <string>

#include "platform/controls/button.h"
#include "platform/controls/combo_box_ex.h"
#include "platform/controls/date_time_picker.h"
#include "platform/controls/edit.h"
#include "platform/controls/list_box.h"
#include "platform/controls/list_view.h"
#include "platform/controls/static_text.h"
#include "platform/controls/tab_control.h"
#include "platform/controls/tooltip.h"
#include "platform/controls/track_bar.h"
#include "platform/controls/up_down.h"
#include "platform/window_library/window_object.h"
#include "platform/windows/message_loop.h"

// Keeps no state of its own: each member sends a message, and what it sets or reads lives in the
// control. The base depends on the template parameter, so inherited names need this-> here and in
// the classes below.
template <class Base>
class CControlT : public Base {
public:
    using Base::Base;

protected:
    // SendMessageW returns when the message has been handled, so members may pass the address of a
    // local record.
    LRESULT Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const {
        return SendMessageW(this->m_hWnd, message, wParam, lParam);
    }
    // For messages whose lParam is an address. The const is dropped on the way, and some controls
    // write into the record: getters must pass one that isn't const itself. A bare 0 as third
    // argument would fit both overloads and not compile.
    LRESULT Send(UINT message, WPARAM wParam, const void* record) const {
        return Send(message, wParam, reinterpret_cast<LPARAM>(record));
    }
};

template <class Base>
class CStaticT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    // By the Windows convention the answer is the icon shown before, as it is the former bitmap
    // for SetBitmap.
    HICON SetIcon(HICON icon) {
        return reinterpret_cast<HICON>(this->Send(STM_SETICON, reinterpret_cast<WPARAM>(icon)));
    }
    // Unlike the icon, the bitmap travels in lParam; wParam tells which kind of picture it is.
    HBITMAP SetBitmap(HBITMAP bitmap) {
        return reinterpret_cast<HBITMAP>(this->Send(STM_SETIMAGE, 0 /* IMAGE_BITMAP */, bitmap));
    }
};

template <class Base>
class CButtonT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    // A third, undetermined state counts as not checked.
    bool IsChecked() const { return this->Send(BM_GETCHECK) == BST_CHECKED; }
    void SetCheck(bool checked) { this->Send(BM_SETCHECK, checked ? BST_CHECKED : BST_UNCHECKED); }
    SIZE GetIdealSize() const {
        // Stays 0 by 0 if the control fills nothing in.
        SIZE size{};
        this->Send(BCM_GETIDEALSIZE, 0, &size);
        return size;
    }
    void SetImageList(HIMAGELIST list, UINT align) {
        // The empty braces make all margins zero. The record lives only as long as this call.
        const BUTTON_IMAGELIST images{list, {}, align};
        this->Send(BCM_SETIMAGELIST, 0, &images);
    }
    void SetShield(bool shown) { this->Send(BCM_SETSHIELD, 0, LPARAM{shown}); }
};

template <class Base>
class CEditT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    void GetSel(int& start, int& end) const {
        // Both ends come through pointers, because the answer of EM_GETSEL has just 16 bits for
        // each.
        DWORD from = 0, to = 0;
        this->Send(EM_GETSEL, reinterpret_cast<WPARAM>(&from), &to);
        start = static_cast<int>(from);
        end = static_cast<int>(to);
    }
    void SetLimitText(UINT limit) { this->Send(EM_LIMITTEXT, limit); }
    UINT GetLimitText() const { return static_cast<UINT>(this->Send(EM_GETLIMITTEXT)); }
    void SetReadOnly(bool readOnly) { this->Send(EM_SETREADONLY, readOnly); }
};

// Rows count from 0. The int results pass LB_ERR, which is -1, on to the caller, for instance from
// GetCurSel when nothing is selected.
template <class Base>
class CListBoxT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    int AddString(LPCWSTR text) { return static_cast<int>(this->Send(LB_ADDSTRING, 0, text)); }
    int InsertString(int row, LPCWSTR text) {
        return static_cast<int>(this->Send(LB_INSERTSTRING, row, text));
    }
    int DeleteString(int row) { return static_cast<int>(this->Send(LB_DELETESTRING, row)); }
    void ResetContent() { this->Send(LB_RESETCONTENT); }
    int GetCount() const { return static_cast<int>(this->Send(LB_GETCOUNT)); }
    int GetCurSel() const { return static_cast<int>(this->Send(LB_GETCURSEL)); }
    int SetCurSel(int row) { return static_cast<int>(this->Send(LB_SETCURSEL, row)); }
    std::u16string GetText(int row) const {
        const LRESULT length = this->Send(LB_GETTEXTLEN, row);
        // LB_ERR for a row that doesn't exist is negative and gives an empty text. The length
        // leaves out the final null, which LB_GETTEXT writes too: for 4 characters it fills 5
        // units, the fifth being the string's own terminator.
        std::u16string text(length > 0 ? length : 0, u'\0');
        if (length > 0) this->Send(LB_GETTEXT, row, text.data());
        return text;
    }
    // A stored value of -1 looks the same as LB_ERR.
    LPARAM GetItemData(int row) const { return this->Send(LB_GETITEMDATA, row); }
    void SetItemData(int row, LPARAM data) { this->Send(LB_SETITEMDATA, row, data); }
    void SetItemHeight(int row, UINT height) { this->Send(LB_SETITEMHEIGHT, row, LPARAM{height}); }
    bool GetItemRect(int row, RECT* rect) const {
        return this->Send(LB_GETITEMRECT, row, rect) != LB_ERR;
    }
    // The answer packs the nearest row into the low word and a flag into the high one: 0x10003
    // means row 3 with the point outside. The coordinates are cut to 16 bits each as well.
    int ItemFromPoint(POINT point, bool& outside) const {
        const LRESULT answer = this->Send(LB_ITEMFROMPOINT, 0, MAKELPARAM(point.x, point.y));
        outside = HIWORD(answer) != 0;
        return LOWORD(answer);
    }
};

// Items go in and out as records through CBEM messages; rows, selection and count use the CB
// messages of a plain combo box.
template <class Base>
class CComboBoxExT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    int InsertItem(const COMBOBOXEXITEMW& item) {
        return static_cast<int>(this->Send(CBEM_INSERTITEMW, 0, &item));
    }
    // The record is read and written: the caller sets its mask and row first, and the control
    // fills in the fields that the mask names.
    bool GetItem(COMBOBOXEXITEMW& item) const { return this->Send(CBEM_GETITEMW, 0, &item) != 0; }
    bool SetItem(const COMBOBOXEXITEMW& item) { return this->Send(CBEM_SETITEMW, 0, &item) != 0; }
    int DeleteItem(int row) { return static_cast<int>(this->Send(CB_DELETESTRING, row)); }
    void ResetContent() { this->Send(CB_RESETCONTENT); }
    int GetCount() const { return static_cast<int>(this->Send(CB_GETCOUNT)); }
    int GetCurSel() const { return static_cast<int>(this->Send(CB_GETCURSEL)); }
    int SetCurSel(int row) { return static_cast<int>(this->Send(CB_SETCURSEL, row)); }
    LPARAM GetItemData(int row) const { return this->Send(CB_GETITEMDATA, row); }
    int GetItemHeight(int row) const { return static_cast<int>(this->Send(CB_GETITEMHEIGHT, row)); }
    bool GetDroppedState() const { return this->Send(CB_GETDROPPEDSTATE) != 0; }
    // The search starts behind the row given, so -1 begins with the first row.
    int FindStringExact(int after, LPCWSTR text) const {
        return static_cast<int>(this->Send(CB_FINDSTRINGEXACT, after, text));
    }
    void SetImageList(HIMAGELIST list) { this->Send(CBEM_SETIMAGELIST, 0, list); }
    // This window and the edit field belong to the control, so the caller doesn't destroy them.
    HWND GetComboCtrl() const { return reinterpret_cast<HWND>(this->Send(CBEM_GETCOMBOCONTROL)); }
    HWND GetEditCtrl() const { return reinterpret_cast<HWND>(this->Send(CBEM_GETEDITCONTROL)); }
};

template <class Base>
class CTabCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    int InsertItem(int index, const TCITEMW& item) {
        return static_cast<int>(this->Send(TCM_INSERTITEMW, index, &item));
    }
    int GetItemCount() const { return static_cast<int>(this->Send(TCM_GETITEMCOUNT)); }
    bool GetItemRect(int index, RECT* rect) const {
        // Failure is 0 here, not -1 as with the list box.
        return this->Send(TCM_GETITEMRECT, index, rect) != 0;
    }
    int GetCurSel() const { return static_cast<int>(this->Send(TCM_GETCURSEL)); }
    // Answers the tab selected before. By the Windows convention the parent gets no notice of a
    // change made this way.
    int SetCurSel(int index) { return static_cast<int>(this->Send(TCM_SETCURSEL, index)); }
    void SetImageList(HIMAGELIST list) { this->Send(TCM_SETIMAGELIST, 0, list); }
};

template <class Base>
class CTrackBarCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    // Both ends share lParam with 16 bits each: 0 to 100 is sent as 0x640000. TRUE, here and in
    // SetPos, has the control redrawn.
    void SetRange(int low, int high) { this->Send(TBM_SETRANGE, TRUE, MAKELPARAM(low, high)); }
    void SetPos(int position) { this->Send(TBM_SETPOS, TRUE, LPARAM{position}); }
    int GetPos() const { return static_cast<int>(this->Send(TBM_GETPOS)); }
    void SetTicFreq(int distance) { this->Send(TBM_SETTICFREQ, distance); }
    void SetPageSize(int size) { this->Send(TBM_SETPAGESIZE, 0, LPARAM{size}); }
};

template <class Base>
class CUpDownCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    // Each end has a parameter to itself, so the range isn't limited to 16 bits as it is for the
    // track bar.
    void SetRange32(int low, int high) { this->Send(UDM_SETRANGE32, low, LPARAM{high}); }
    void SetPos(int position) { this->Send(UDM_SETPOS, 0, LPARAM{position}); }
};

// The control recognises a tool by the window and id in its TOOLINFOW, so later calls must carry
// the same two that AddTool was given.
template <class Base>
class CToolTipCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    void Activate(bool active) { this->Send(TTM_ACTIVATE, active); }
    bool AddTool(const TOOLINFOW& tool) { return this->Send(TTM_ADDTOOLW, 0, &tool) != 0; }
    void DelTool(const TOOLINFOW& tool) { this->Send(TTM_DELTOOLW, 0, &tool); }
    void RelayEvent(const MSG& message) { this->Send(TTM_RELAYEVENT, 0, &message); }
    void TrackActivate(const TOOLINFOW& tool, bool active) {
        this->Send(TTM_TRACKACTIVATE, active, &tool);
    }
    // Screen coordinates, cut to 16 bits each. This moves a tip that TrackActivate has shown.
    void TrackPosition(int x, int y) { this->Send(TTM_TRACKPOSITION, 0, MAKELPARAM(x, y)); }
    void SetTipBkColor(COLORREF color) { this->Send(TTM_SETTIPBKCOLOR, color); }
    COLORREF GetTipBkColor() const { return static_cast<COLORREF>(this->Send(TTM_GETTIPBKCOLOR)); }
    // By the Windows convention, setting a width is also what lets long tips break into lines.
    void SetMaxTipWidth(int width) { this->Send(TTM_SETMAXTIPWIDTH, 0, LPARAM{width}); }
    void SetDelayTime(WPARAM which, int milliseconds) {
        this->Send(TTM_SETDELAYTIME, which, LPARAM{milliseconds});
    }
    void SetTitle(int icon, LPCWSTR title) { this->Send(TTM_SETTITLEW, icon, title); }
};

template <class Base>
class CListViewCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    int InsertColumn(int index, LPCWSTR title, int width) {
        LVCOLUMNW column{};
        // LVCF_FMT with the zeroed format makes the column left-aligned.
        column.mask = LVCF_FMT | LVCF_WIDTH | LVCF_TEXT;
        column.cx = width;
        // The cast only satisfies the record's type, which serves for reading as well; inserting
        // doesn't change the text.
        column.pszText = const_cast<LPWSTR>(title);
        return static_cast<int>(this->Send(LVM_INSERTCOLUMNW, index, &column));
    }
    void SetColumnWidth(int column, int width) {
        this->Send(LVM_SETCOLUMNWIDTH, column, LPARAM{width});
    }
    // Entry i of the array is the column shown at place i, counted from the left.
    bool SetColumnOrder(int count, const int* order) {
        return this->Send(LVM_SETCOLUMNORDERARRAY, count, order) != 0;
    }
    // The row answered can differ from the one asked for when the list sorts itself, so later
    // calls should use the answer.
    int InsertItem(const LVITEMW& item) {
        return static_cast<int>(this->Send(LVM_INSERTITEMW, 0, &item));
    }
    // This message takes the row from wParam and looks at no mask; column 0 is the item's own
    // text.
    void SetItemText(int row, int column, LPCWSTR text) {
        LVITEMW item{};
        item.iSubItem = column;
        item.pszText = const_cast<LPWSTR>(text);
        this->Send(LVM_SETITEMTEXTW, row, &item);
    }
    LPARAM GetItemData(int row) const {
        // Zeroed first, so a row that doesn't exist gives 0.
        LVITEMW item{};
        item.mask = LVIF_PARAM;
        item.iItem = row;
        this->Send(LVM_GETITEMW, 0, &item);
        return item.lParam;
    }
    void SetItemData(int row, LPARAM data) {
        LVITEMW item{};
        // The mask keeps the rest of the item, such as text and picture, as it is.
        item.mask = LVIF_PARAM;
        item.iItem = row;
        item.lParam = data;
        this->Send(LVM_SETITEMW, 0, &item);
    }
    bool DeleteItem(int row) { return this->Send(LVM_DELETEITEM, row) != 0; }
    void DeleteAllItems() { this->Send(LVM_DELETEALLITEMS); }
    int GetItemCount() const { return static_cast<int>(this->Send(LVM_GETITEMCOUNT)); }
    int GetSelectedIndex() const {
        return static_cast<int>(
            this->Send(LVM_GETNEXTITEM, static_cast<WPARAM>(-1), LPARAM{LVNI_SELECTED}));
    }
    // In the icon view.
    void SetItemPosition(int index, POINT place) {
        this->Send(LVM_SETITEMPOSITION32, index, &place);
    }
    // Selects a row, gives it the focus and scrolls to it.
    bool SelectItem(int row) {
        LVITEMW item{};
        // The mask limits the change to these two states. In a list that allows several selected
        // rows, the others stay selected.
        item.state = item.stateMask = LVIS_SELECTED | LVIS_FOCUSED;
        // Scrolls only if the state could be set; the 0 in lParam asks for the whole row to be
        // visible.
        return this->Send(LVM_SETITEMSTATE, row, &item) != 0 &&
               this->Send(LVM_ENSUREVISIBLE, row) != 0;
    }
    // The compare function gets the item data of two rows, not their numbers, and the value as its
    // third argument. The data must therefore be set before sorting.
    void SortItems(PFNLVCOMPARE compare, LPARAM value) {
        this->Send(LVM_SORTITEMS, value, reinterpret_cast<const void*>(compare));
    }
    void SetImageList(HIMAGELIST list, WPARAM kind) { this->Send(LVM_SETIMAGELIST, kind, list); }
    void AddExtendedStyle(DWORD style) {
        // The style is its own mask: its bits are switched on and other extended styles stay.
        this->Send(LVM_SETEXTENDEDLISTVIEWSTYLE, style, LPARAM{style});
    }
};

template <class Base>
class CDateTimePickerCtrlT : public CControlT<Base> {
public:
    using CControlT<Base>::CControlT;

    bool SetSystemTime(const SYSTEMTIME& moment) {
        return this->Send(DTM_SETSYSTEMTIME, GDT_VALID, &moment) != 0;
    }
    SYSTEMTIME GetSystemTime() const {
        // Whether a date is set at all isn't told apart by the answer; the moment stays zero when
        // the control fills nothing in.
        SYSTEMTIME moment{};
        this->Send(DTM_GETSYSTEMTIME, 0, &moment);
        return moment;
    }
    void SetRange(const SYSTEMTIME& earliest, const SYSTEMTIME& latest) {
        // The control expects the earliest moment first, and the two flags say that both entries
        // count.
        const SYSTEMTIME limits[] = {earliest, latest};
        this->Send(DTM_SETRANGE, GDTR_MIN | GDTR_MAX, limits);
    }
};

using CStatic = CStaticT<CWindow>;
using CButton = CButtonT<CWindow>;
using CEdit = CEditT<CWindow>;
using CListBox = CListBoxT<CWindow>;
using CComboBoxEx = CComboBoxExT<CWindow>;
using CTabCtrl = CTabCtrlT<CWindow>;
using CTrackBarCtrl = CTrackBarCtrlT<CWindow>;
using CUpDownCtrl = CUpDownCtrlT<CWindow>;
using CListViewCtrl = CListViewCtrlT<CWindow>;
using CDateTimePickerCtrl = CDateTimePickerCtrlT<CWindow>;
using CToolTipCtrl = CToolTipCtrlT<CWindow>;
