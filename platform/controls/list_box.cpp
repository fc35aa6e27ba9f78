/*
 * Keeps rows of text and data, one current row, and a view that knows the scroll position and each
 * row's place. OnMessage sends the user's keys and clicks through Select and then tells the
 * parent, while a selection made by code stays silent. Changes to the rows update the vector, the
 * current row and the view's count together, because drawing and hit testing rely on all three.
 * Rows are drawn here as text or, with the owner-drawn style, by the parent in answer to
 * WM_DRAWITEM.
 */
#include "platform/controls/list_box.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/controls/control.h"
#include "platform/controls/row_view.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"

namespace {

constexpr int kTextMargin = 4;  // at 96 dpi

class ListBox : Control {
public:
    explicit ListBox(HWND window) : Control(window), view_(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        // The row for most LB_ messages, but the key for WM_KEYDOWN.
        const int row = static_cast<int>(wParam);
        switch (message) {
            case WM_DESTROY:
                // Goes through Clear so that the parent of an owner-drawn list gets WM_DELETEITEM
                // for the rows still there and can free their data.
                Clear();
                return 0;
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_SETFONT:
                OnCommonMessage(message, wParam, lParam);
                // Only text rows follow the font. Rows that the parent draws keep their height,
                // which LB_SETITEMHEIGHT can set.
                if (!IsOwnerDrawn()) view_.SetRowHeight(LineHeight(Font()) + Scaled(4));
                return 0;
            case WM_SIZE:
                view_.Update();
                Repaint();
                return 0;
            case WM_GETDLGCODE:
                return DLGC_WANTARROWS | DLGC_WANTCHARS;
            case WM_SETFOCUS:
            case WM_KILLFOCUS:
                DrawNow(current_, ODA_FOCUS);
                return 0;
            case WM_VSCROLL:
                view_.OnScroll(wParam);
                return 0;
            case WM_MOUSEWHEEL:
                if (view_.OnWheel(wParam)) return 0;
                return DefWindowProcW(window_, message, wParam, lParam);
            case WM_MOUSEMOVE:
                // Dragging moves the selection only while this window holds the capture.
                if (GetCapture() == window_) SelectAt(lParam);
                return 0;
            case WM_MOUSELEAVE:
                return 0;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                if (!TakePress()) return 0;
                // Must be noted before SelectAt changes the row, because the release compares with
                // it.
                beforeClick_ = current_;
                SelectAt(lParam);
                if (message == WM_LBUTTONDBLCLK) OnDoubleClick();
                return 0;
            case WM_LBUTTONUP:
                if (GetCapture() != window_) return 0;
                ReleaseCapture();
                // The parent hears of the result only: pressing on row 2, dragging to 5 and back
                // to 2 sends nothing if 2 was current before.
                if (current_ != beforeClick_) NotifyChoice();
                return 0;
            case WM_KEYDOWN:
                return Choose(view_.RowForKey(row, current_));
            case WM_CHAR:
                return Choose(NextWith(static_cast<WCHAR>(wParam)));

            case LB_ADDSTRING:
                return Insert(-1, reinterpret_cast<LPCWSTR>(lParam));
            case LB_INSERTSTRING:
                return Insert(row, reinterpret_cast<LPCWSTR>(lParam));
            case LB_DELETESTRING:
                return Delete(row);
            case LB_RESETCONTENT:
                Clear();
                return 0;
            case LB_GETCOUNT:
                return view_.Count();
            case LB_GETCURSEL:
                return current_;
            case LB_SETCURSEL:
                // A row that doesn't exist, such as -1, takes the selection away, and the answer
                // is then -1, the same as LB_ERR.
                Select(view_.Has(row) ? row : -1);
                return current_;
            case LB_GETTEXT:
                return GetText(row, reinterpret_cast<LPWSTR>(lParam));
            case LB_GETTEXTLEN:
                return view_.Has(row) ? static_cast<LRESULT>(rows_[row].text.size()) : LB_ERR;
            case LB_GETITEMDATA:
                return view_.Has(row) ? rows_[row].data : LB_ERR;
            case LB_SETITEMDATA:
                if (!view_.Has(row)) return LB_ERR;
                rows_[row].data = lParam;
                return 0;
            case LB_GETTOPINDEX:
                return view_.Top();
            case LB_SETTOPINDEX:
                view_.ScrollTo(row);
                return 0;
            case LB_GETITEMHEIGHT:
                return view_.RowHeight();
            case LB_SETITEMHEIGHT:
                view_.SetRowHeight(LOWORD(lParam));
                return 0;
            case LB_GETITEMRECT:
                if (row != 0 && !view_.Has(row)) return LB_ERR;
                *reinterpret_cast<RECT*>(lParam) = view_.RowRect(row);
                return 1;
            case LB_ITEMFROMPOINT:
                return RowFromPoint(PointIn(lParam));
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    struct Row {
        std::u16string text;
        LPARAM data;
    };

    bool IsOwnerDrawn() const { return HasStyle(LBS_OWNERDRAWFIXED); }

    // ---- rows

    LRESULT Insert(int place, LPCWSTR text) {
        // A negative place or one beyond the end appends; LB_ADDSTRING relies on this by passing
        // -1.
        if (place < 0 || place > view_.Count()) place = view_.Count();
        rows_.insert(rows_.begin() + place, Row{text ? text : u"", 0});
        // The same row stays current: with row 3 current, an insertion at 1 makes it 4. Without a
        // current row, -1 is below any place and stays.
        if (current_ >= place) ++current_;
        view_.SetCount(static_cast<int>(rows_.size()));
        return place;
    }

    LRESULT Delete(int row) {
        if (!view_.Has(row)) return LB_ERR;
        // Taken out first, since its data is still needed for the notification after the row is
        // gone.
        const Row deleted = std::move(rows_[row]);
        rows_.erase(rows_.begin() + row);
        if (current_ == row) current_ = -1;
        // Can't touch a current row that was just set to -1, as row is at least 0 here.
        if (current_ > row) --current_;
        view_.SetCount(static_cast<int>(rows_.size()));
        NotifyDeleted(row, deleted.data);
        return view_.Count();
    }

    void Clear() {
        // The rows move to a local vector, so a parent that queries the list while it handles
        // WM_DELETEITEM finds it already empty. The notifications run from the last row to the
        // first.
        const std::vector<Row> deleted = std::move(rows_);
        rows_.clear();
        current_ = -1;
        view_.SetCount(0);
        for (int row = static_cast<int>(deleted.size()) - 1; row >= 0; --row)
            NotifyDeleted(row, deleted[row].data);
    }

    void NotifyDeleted(int row, LPARAM data) const {
        if (!IsOwnerDrawn()) return;
        const DELETEITEMSTRUCT item{ODT_LISTBOX, Id(), static_cast<UINT>(row), window_,
                                    static_cast<ULONG_PTR>(data)};
        SendMessageW(GetParent(window_), WM_DELETEITEM, Id(), reinterpret_cast<LPARAM>(&item));
    }

    // The caller's buffer needs one unit more than LB_GETTEXTLEN answers, for the closing 0.
    LRESULT GetText(int row, LPWSTR buffer) const {
        if (!view_.Has(row) || !buffer) return LB_ERR;
        const std::u16string& text = rows_[row].text;
        text.copy(buffer, text.size());
        buffer[text.size()] = 0;
        return static_cast<LRESULT>(text.size());
    }

    LRESULT RowFromPoint(POINT point) const {
        const int row = view_.RowAt(point);
        // A hit has 0 in the high word. A text row that is cut off at the bottom, and so isn't
        // drawn, counts as a miss.
        if (row >= 0 && IsShown(row)) return MAKELPARAM(row, 0);
        // A miss answers the nearest row by height: with top row 3, rows of 20 and y = 95 it is 3
        // + 4 = 7, or the last row if there are fewer. An empty list gives 0.
        const int nearest = view_.Top() + std::max(0, int{point.y}) / view_.RowHeight();
        return MAKELPARAM(std::clamp(nearest, 0, std::max(0, view_.Count() - 1)), 1);
    }

    // ---- selection

    void Select(int row) {
        if (row == current_) return;
        const int before = std::exchange(current_, row);
        // Scrolls before drawing, so that both rows are drawn where they end up. The old row must
        // be redrawn too, to lose its mark.
        view_.MakeVisible(row);
        DrawNow(before, ODA_SELECT);
        DrawNow(current_, ODA_SELECT);
    }

    void SelectAt(LPARAM point) {
        const LRESULT row = RowFromPoint(PointIn(point));
        // A point outside the rows leaves the selection alone.
        if (HIWORD(row) == 0) Select(LOWORD(row));
    }

    // The user's choice by a key.
    LRESULT Choose(int row) {
        // Covers keys and letters that lead nowhere, which arrive as -1, and keeps an unchanged
        // choice from being notified.
        if (!view_.Has(row) || row == current_) return 0;
        Select(row);
        NotifyChoice();
        return 0;
    }

    void OnDoubleClick() {
        // Without the capture, the release that follows is ignored, so LBN_SELCHANGE isn't sent
        // twice. It precedes LBN_DBLCLK, so the parent knows the new row before it acts on it.
        ReleaseCapture();
        if (current_ != beforeClick_) NotifyChoice();
        if (HasStyle(LBS_NOTIFY)) SendCommand(LBN_DBLCLK);
    }

    void NotifyChoice() const {
        if (HasStyle(LBS_NOTIFY)) SendCommand(LBN_SELCHANGE);
    }

    int NextWith(WCHAR letter) const {
        for (int i = 1; i <= view_.Count(); ++i) {
            // Starts behind the current row and wraps: with row 3 of 5 current it tries 4, 0, 1,
            // 2, 3. Without a current row it begins at 0. In an empty list the loop doesn't run,
            // so nothing is divided by 0.
            const int row = (std::max(current_, -1) + i) % view_.Count();
            const std::u16string& text = rows_[row].text;
            if (!text.empty() && LowerUnit(text[0]) == LowerUnit(letter)) return row;
        }
        return -1;
    }

    // ---- drawing

    // A text is never cut; what the parent draws may be.
    bool IsShown(int row) const {
        const RECT place = view_.RowRect(row);
        const LONG end = ClientRect().bottom;
        // The top row counts even when cut, or a list lower than one row would show nothing.
        return place.top < end && (place.bottom <= end || row == view_.Top() || IsOwnerDrawn());
    }

    UINT Id() const { return static_cast<UINT>(GetDlgCtrlID(window_)); }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const HBRUSH ground = AskColors(window_, WM_CTLCOLORLISTBOX, context);
        SetFieldGround(window_, ground);
        const RECT client = ClientRect();
        FillRect(context, &client, ground);
        // Rows follow each other downwards, so the first one that isn't shown ends the loop.
        for (int row = view_.Top(); row < view_.Count() && IsShown(row); ++row)
            if (!IsEmpty(Common(view_.RowRect(row), context.Area())))
                DrawRowIn(context, row, ODA_DRAWENTIRE);
    }

    // A row whose state has changed is drawn at once, so that the others stay as they are.
    void DrawNow(int row, UINT action) const {
        if (!view_.Has(row) || !IsWindowVisible(window_)) return;
        if (IsEmpty(Common(view_.RowRect(row), ClientRect()))) return;
        // Text rows wait for the next WM_PAINT. Rows of the parent are drawn directly, because a
        // paint would report ODA_DRAWENTIRE instead of the action.
        if (!IsOwnerDrawn()) return Repaint(view_.RowRect(row));
        const HDC context = GetDC(window_);
        // A context from GetDC doesn't come with the control's font, unlike the one in Paint.
        SelectObject(context, Font());
        DrawRowIn(context, row, action);
        ReleaseDC(window_, context);
        // A parent may keep a button on its rows.
        for (const HWND child : ChildWindows(window_)) InvalidateRect(child, nullptr, TRUE);
    }

    void DrawRowIn(HDC context, int row, UINT action) const {
        const RECT place = view_.RowRect(row);
        const bool selected = row == current_;
        if (!IsOwnerDrawn()) {
            // Other rows need no ground of their own, as Paint has filled the whole area before.
            if (selected) DrawRow(context, place, true, PresentLook());
            RECT text = Shrunk(place, Scaled(kTextMargin), 0);
            DrawTextW(context, rows_[row].text.c_str(), static_cast<int>(rows_[row].text.size()),
                      &text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
            if (selected && IsFocused()) DrawFocusRing(context, place);
            return;
        }
        // The focus is reported only for the current row, and only while the list has it.
        const UINT state = (selected ? ODS_SELECTED : 0) |
                           (selected && IsFocused() ? ODS_FOCUS : 0) |
                           (IsDisabled() ? ODS_DISABLED : 0);
        const DRAWITEMSTRUCT item{ODT_LISTBOX, Id(),  static_cast<UINT>(row),
                                  action,      state, window_,
                                  context,     place, static_cast<ULONG_PTR>(rows_[row].data)};
        SendMessageW(GetParent(window_), WM_DRAWITEM, Id(), reinterpret_cast<LPARAM>(&item));
    }

    RowView view_;
    std::vector<Row> rows_;
    int current_ = -1;
    // The current row at the last press, for comparison at the release.
    int beforeClick_ = -1;
};

// Initialising this constant registers the class. Without CS_DBLCLKS the window would get no
// WM_LBUTTONDBLCLK.
const bool registered = RegisterControl<ListBox>(u"ListBox", CS_DBLCLKS);

}  // namespace
