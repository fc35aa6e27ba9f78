#include "platform/controls/combo_box.h"

#include <algorithm>
#include <utility>

#include "platform/controls/combo_rows.h"
#include "platform/controls/control.h"
#include "platform/controls/drop_list.h"
#include "platform/controls/edit.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kArrowWidth = 20;  // at 96 dpi
constexpr int kFieldMargin = 2;

class ComboBox;
ComboBox* openCombo = nullptr;  // at most one list is open

class ComboBox : Control, DropListOwner {
public:
    explicit ComboBox(HWND window) : Control(window) {}
    ~ComboBox() {
        if (openCombo == this) openCombo = nullptr;
    }

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        const int row = static_cast<int>(wParam);
        switch (message) {
            case WM_CREATE:
                return OnCreate();
            case WM_DESTROY:
                DestroyWindow(listWindow_);
                return 0;
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_WINDOWPOSCHANGING:
                TakeDropHeight(*reinterpret_cast<WINDOWPOS*>(lParam));
                return 0;
            case WM_SIZE:
                PlaceEdit();
                Repaint();
                return 0;
            case WM_SETFONT:
                SendMessageW(edit_, message, wParam, lParam);
                return OnCommonMessage(message, wParam, lParam);
            case WM_ENABLE:
                EnableWindow(edit_, wParam != 0);
                break;
            case WM_GETDLGCODE:
                return DialogCode(reinterpret_cast<const MSG*>(lParam));
            case WM_SETFOCUS:
                Repaint();
                SetFocus(edit_ ? edit_ : window_);
                return 0;
            case WM_KILLFOCUS:
                Repaint();
                if (reinterpret_cast<HWND>(wParam) != edit_ || !edit_) Cancel();
                return 0;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                SetFocus(edit_ ? edit_ : window_);
                dropped_ ? Cancel() : Open();
                return 0;
            case WM_MOUSEWHEEL:
                if (dropped_) return SendMessageW(listWindow_, message, wParam, lParam);
                // Straight to the page: the outer window would pass it on there once more.
                return SendMessageW(GetParent(GetParent(window_)), message, wParam, lParam);
            case WM_KEYDOWN:
            case WM_SYSKEYDOWN:
                if (OnKey(row, message == WM_SYSKEYDOWN)) return 0;
                break;
            case WM_CHAR:
                OnLetter(static_cast<WCHAR>(wParam));
                return 0;
            case WM_CTLCOLORSTATIC:  // of the edit while nothing can be typed there
                return reinterpret_cast<LRESULT>(
                    StockSolidBrush(IsDisabled() ? Colors().disabled_face : Colors().field));
            case WM_COMMAND:
                if (HIWORD(wParam) == EN_CHANGE && !filling_) SendCommand(CBN_EDITCHANGE);
                return 0;
            case WM_SETTEXT:
                if (edit_) return SendMessageW(edit_, message, wParam, lParam);
                break;
            case WM_GETTEXT:
            case WM_GETTEXTLENGTH:
                if (edit_) return SendMessageW(edit_, message, wParam, lParam);
                break;

            case kGetComboRows:
                return reinterpret_cast<LRESULT>(&rows_);
            case CB_ADDSTRING:
                return Insert(-1, reinterpret_cast<LPCWSTR>(lParam));
            case CB_INSERTSTRING:
                return Insert(row, reinterpret_cast<LPCWSTR>(lParam));
            case CB_DELETESTRING:
                return Delete(row);
            case CB_RESETCONTENT:
                rows_.clear();
                current_ = closedRow_ = -1;
                ShowSelection();
                RowsChanged();
                return 0;
            case CB_GETCOUNT:
                return Count();
            case CB_GETCURSEL:
                return current_;
            case CB_SETCURSEL:
                Select(Has(row) ? row : -1);
                closedRow_ = current_;
                return current_;
            case CB_GETITEMDATA:
                return Has(row) ? rows_[row].data : CB_ERR;
            case CB_SETITEMDATA:
                if (!Has(row)) return CB_ERR;
                rows_[row].data = lParam;
                return 0;
            case CB_GETLBTEXT:
                return GetText(row, reinterpret_cast<LPWSTR>(lParam));
            case CB_GETLBTEXTLEN:
                return Has(row) ? static_cast<LRESULT>(rows_[row].text.size()) : CB_ERR;
            case CB_FINDSTRINGEXACT:
                return Find(row, reinterpret_cast<LPCWSTR>(lParam));
            case CB_GETITEMHEIGHT:
                return row == -1 ? fieldHeight_ : rowHeight_;
            case CB_SETITEMHEIGHT:
                (row == -1 ? fieldHeight_ : rowHeight_) = static_cast<int>(lParam);
                return 0;
            case CB_GETDROPPEDSTATE:
                return dropped_;
            case CB_SHOWDROPDOWN:
                if (wParam && !dropped_) Open();
                if (!wParam) Cancel();
                return TRUE;
            case CB_LIMITTEXT:
                return SendMessageW(edit_, EM_LIMITTEXT, wParam, lParam);
            case CB_GETEDITSEL:
                return SendMessageW(edit_, EM_GETSEL, wParam, lParam);
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    int Count() const { return static_cast<int>(rows_.size()); }
    bool Has(int row) const { return row >= 0 && row < Count(); }
    bool IsEditable() const { return (Style() & CBS_DROPDOWNLIST) == CBS_DROPDOWN; }

    LRESULT OnCreate() {
        if (!IsEditable()) return 0;
        edit_ = CreateWindowExW(0, u"Edit", nullptr, WS_CHILD | WS_VISIBLE | ES_AUTOHSCROLL, 0, 0,
                                0, 0, window_, ChildId(static_cast<UINT>(GetDlgCtrlID(window_))),
                                nullptr, nullptr);
        // Arrows and the keys of the open list are the combo box's, all others the edit's.
        SetWindowSubclass(edit_, EditLink, 0, reinterpret_cast<DWORD_PTR>(this));
        return 0;
    }

    static LRESULT EditLink(HWND edit, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR,
                            DWORD_PTR data) {
        auto& combo = *reinterpret_cast<ComboBox*>(data);
        const auto held = HoldObject(combo.window_);  // a handler may end it
        const bool alt = message == WM_SYSKEYDOWN;
        if ((message == WM_KEYDOWN || alt) && combo.OnKey(static_cast<int>(wParam), alt)) return 0;
        if (message == WM_SETFOCUS || message == WM_KILLFOCUS) combo.Repaint();  // the border
        if (message == WM_KILLFOCUS && reinterpret_cast<HWND>(wParam) != combo.window_)
            combo.Cancel();
        if (message == WM_GETDLGCODE)
            return combo.DialogCode(reinterpret_cast<const MSG*>(lParam)) | DLGC_HASSETSEL;
        return DefSubclassProc(edit, message, wParam, lParam);
    }

    // ---- rows

    LRESULT Insert(int place, LPCWSTR text) {
        if (place < 0 || place > Count()) place = Count();
        rows_.insert(rows_.begin() + place, ComboRow{text ? text : u""});
        if (current_ >= place) ++current_;
        if (closedRow_ >= place) ++closedRow_;
        RowsChanged();
        return place;
    }

    LRESULT Delete(int row) {
        if (!Has(row)) return CB_ERR;
        rows_.erase(rows_.begin() + row);
        for (int* selected : {&current_, &closedRow_}) {
            if (*selected == row) *selected = -1;
            if (*selected > row) --*selected;
        }
        RowsChanged();
        return Count();
    }

    void RowsChanged() const {
        Repaint();
        if (DropList* list = OpenList()) list->rows.SetCount(Count());
    }

    LRESULT GetText(int row, LPWSTR buffer) const {
        if (!Has(row) || !buffer) return CB_ERR;
        rows_[row].text.copy(buffer, rows_[row].text.size());
        buffer[rows_[row].text.size()] = 0;
        return static_cast<LRESULT>(rows_[row].text.size());
    }

    LRESULT Find(int after, LPCWSTR text) const {
        for (int i = 1; i <= Count(); ++i) {
            const int row = (std::max(after, -1) + i) % Count();
            if (EqualNoCase(rows_[row].text, text ? text : u"")) return row;
        }
        return CB_ERR;
    }

    // ---- selection

    void ShowSelection() {
        Repaint();
        if (!edit_) return;
        const bool before = std::exchange(filling_, true);
        SetWindowTextW(edit_, Has(current_) ? rows_[current_].text.c_str() : u"");
        filling_ = before;
    }

    // By code, or the highlight of the open list. Notifies nobody.
    void Select(int row) {
        const int before = std::exchange(current_, row);
        if (before == row) return;
        DropList* list = OpenList();
        if (!list) return ShowSelection();
        list->rows.MakeVisible(row);
        list->DrawNow(before, ODA_SELECT);
        list->DrawNow(row, ODA_SELECT);
    }

    // The user's choice. The list is out of sight before anybody hears of it, because a handler
    // may ask something back, but it counts as open until all have heard.
    void Choose(int row) {
        if (!Has(row)) return;
        current_ = closedRow_ = row;
        choosing_ = true;
        DestroyWindow(listWindow_);
        SendCommand(CBN_SELENDOK);
        if (edit_) {
            SetWindowTextW(edit_, Has(current_) ? rows_[current_].text.c_str() : u"");
            SendMessageW(edit_, EM_SETSEL, 0, -1);
        }
        SendCommand(CBN_SELCHANGE);
        choosing_ = false;
        SetDropped(false);
        Repaint();
    }

    void OnPointedRow(int row) override { Select(row); }
    void OnPickedRow(int row) override {
        const auto held = HoldObject(window_);  // a handler may end it
        Choose(row);
    }

    // ---- the list

    void Open() {
        SendCommand(CBN_DROPDOWN);
        if (!IsWindowVisible(window_)) return;
        [[maybe_unused]] static const bool watching = (WatchInput(CloseOnClickElsewhere), true);
        listWindow_ = CreateDropList(window_, *this);
        closedRow_ = current_;
        SetDropped(true);
        DropList* list = OpenList();
        list->rows.SetRowHeight(rowHeight_);
        list->rows.SetCount(Count());
        RECT field{};
        GetWindowRect(window_, &field);
        list->Open(field, dropHeight_);
        list->rows.MakeVisible(current_);
        Repaint();
    }

    // Closes the list without a choice.
    void Cancel() {
        if (!dropped_ || choosing_) return;
        DestroyWindow(listWindow_);
        SetDropped(false);
        current_ = closedRow_;
        Repaint();
    }

    void SetDropped(bool dropped) {
        dropped_ = dropped;
        if (dropped)
            openCombo = this;
        else if (openCombo == this)
            openCombo = nullptr;
    }

    // Null while the list isn't on the screen.
    DropList* OpenList() const { return static_cast<DropList*>(BoundObject(listWindow_)); }

    static void CloseOnClickElsewhere(const MSG& message) {
        ComboBox* combo = openCombo;
        if (!combo || message.message < WM_LBUTTONDOWN || message.message == WM_LBUTTONUP ||
            message.message >= WM_MOUSEWHEEL)
            return;
        const HWND target = message.hwnd;
        if (target != combo->window_ && !IsChild(combo->window_, target) &&
            target != combo->listWindow_)
            combo->Cancel();
    }

    // The height that a combo box is given reaches down to the end of its open list.
    void TakeDropHeight(WINDOWPOS& place) {
        if (place.flags & SWP_NOSIZE || !fieldHeight_) return;
        if (place.cy > fieldHeight_) dropHeight_ = place.cy - fieldHeight_;
        place.cy = fieldHeight_;
    }

    // ---- keys

    // Enter and Esc are the dialog's while the list is closed.
    LRESULT DialogCode(const MSG* message) const {
        const bool ends = message && message->message == WM_KEYDOWN &&
                          (message->wParam == VK_RETURN || message->wParam == VK_ESCAPE);
        return DLGC_WANTARROWS | DLGC_WANTCHARS | (dropped_ && ends ? DLGC_WANTALLKEYS : 0);
    }

    // With Alt the arrows open and close the list, as F4 does without.
    bool OnKey(int key, bool alt) {
        if (alt ? key == VK_DOWN || key == VK_UP : key == VK_F4) {
            dropped_ ? Choose(current_) : Open();
            if (dropped_ && !Has(current_)) Cancel();
            return true;
        }
        if (alt) return false;
        if (dropped_ && (key == VK_RETURN || key == VK_ESCAPE)) {
            key == VK_RETURN&& Has(current_) ? Choose(current_) : Cancel();
            return true;
        }
        if (edit_ && (key == VK_HOME || key == VK_END)) return false;
        const int row = RowForKey(key);
        if (row < 0) return false;
        if (dropped_)
            Select(row);
        else if (row != current_)
            Choose(row);
        return true;
    }

    int RowForKey(int key) const {
        if (const DropList* list = OpenList()) return list->rows.RowForKey(key, current_);
        if (!Count()) return -1;
        const int last = Count() - 1;
        switch (key) {
            case VK_UP:
                return std::max(current_ - 1, 0);
            case VK_DOWN:
                return std::min(current_ + 1, last);
            case VK_HOME:
                return 0;
            case VK_END:
                return last;
        }
        return -1;
    }

    void OnLetter(WCHAR letter) {
        for (int i = 1; i <= Count(); ++i) {
            const int row = (current_ + i) % Count();
            const std::u16string& text = rows_[row].text;
            if (text.empty() || LowerUnit(text[0]) != LowerUnit(letter)) continue;
            if (dropped_)
                Select(row);
            else if (row != current_)
                Choose(row);
            return;
        }
    }

    // ---- drawing

    RECT FieldRect() const {
        RECT rect = Shrunk(ClientRect(), Scaled(kFieldMargin));
        rect.right = std::max(rect.left, rect.right - Scaled(kArrowWidth));
        return rect;
    }

    void PlaceEdit() const {
        RECT field = FieldRect();
        field.left += Scaled(kFieldMargin);
        MoveWindow(edit_, field.left, field.top, Width(field), Height(field), TRUE);
    }

    void Paint(WPARAM given) {
        const ControlPaint context(window_, given, Font());
        Look look = PresentLook();
        look.focused = look.focused || (edit_ && GetFocus() == edit_);
        look.pressed = dropped_;
        const RECT client = ClientRect();
        PaintGroundBelow(window_, context);
        DrawField(context, client, look);
        const RECT field = FieldRect();
        DrawArrow(context,
                  {field.right, field.top, client.right - Scaled(kFieldMargin), field.bottom},
                  Direction::down, look);
        // While the list is open the highlight moves there, and the field keeps its row.
        const int row = dropped_ ? closedRow_ : current_;
        if (!edit_)
            DrawRowIn(context, row, field, ODA_DRAWENTIRE,
                      ODS_COMBOBOXEDIT | (look.focused || dropped_ ? ODS_FOCUS : 0));
    }

    void DrawDroppedRow(HDC context, int row, const RECT& place, UINT action) override {
        DrawRowIn(context, row, place, action, row == current_ ? ODS_SELECTED : 0);
    }

    void DrawRowIn(HDC context, int row, const RECT& place, UINT action, UINT state) const {
        const auto id = static_cast<UINT>(GetDlgCtrlID(window_));
        const HGDIOBJ font = SelectObject(context, Font());
        const DRAWITEMSTRUCT item{ODT_COMBOBOX,
                                  id,
                                  static_cast<UINT>(row),
                                  action,
                                  state | (IsDisabled() ? ODS_DISABLED : 0),
                                  window_,
                                  context,
                                  place,
                                  Has(row) ? static_cast<ULONG_PTR>(rows_[row].data) : 0};
        SendMessageW(GetParent(window_), WM_DRAWITEM, id, reinterpret_cast<LPARAM>(&item));
        SelectObject(context, font);
    }

    ComboRows rows_;
    int current_ = -1;    // the highlight while the list is open
    int closedRow_ = -1;  // the selection that a cancelled list goes back to
    bool dropped_ = false;
    bool choosing_ = false;
    bool filling_ = false;  // the edit's text is set by the selection, not by the user
    int fieldHeight_ = 0;
    int rowHeight_ = 16;
    int dropHeight_ = 0;
    HWND edit_ = nullptr;
    HWND listWindow_ = nullptr;
};

const bool registered = RegisterControl<ComboBox>(u"ComboBox", CS_DBLCLKS);

}  // namespace
