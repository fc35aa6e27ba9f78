/*
 * Shows rows either as a table with a header or as pictures at free places, depending on the
 * style. OnMessage changes the items, columns or picture lists and then calls UpdateBars, which
 * measures the content, corrects the scroll position, sets both bars and repaints. Places are
 * worked out afresh by ItemRect from the scroll position, and painting, hit testing and scrolling
 * to a row all use it, so they agree. State changes run through SetState and ChangeState, which
 * keep the focus unique and notify the parent. The bars must be updated after whatever alters a
 * row's height, the number of rows or a column's width.
 */
#include "platform/controls/list_view.h"

#include <algorithm>
#include <utility>

#include "platform/controls/control.h"
#include "platform/controls/list_items.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"
#include "platform/windows/scrolling.h"

namespace {

// Lengths at 96 dpi.
constexpr int kRowMargin = 2;
constexpr int kCellMargin = 5;
constexpr int kHeaderMargin = 4;
constexpr int kIconMargin = 5;
constexpr int kLineRows = 3;  // a notch of the wheel

struct Column {
    std::u16string title;
    int width;
};

class ListView : Control {
public:
    explicit ListView(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        const int index = static_cast<int>(wParam);
        // Means something for mouse messages only; elsewhere lParam is a pointer or a number and
        // this value isn't used.
        const POINT point = PointIn(lParam);
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_SIZE:
            case WM_SETFONT: {
                // The common handling comes first, because UpdateBars measures with the font and
                // the client area.
                const LRESULT result = OnCommonMessage(message, wParam, lParam);
                UpdateBars();
                return result;
            }
            case WM_GETDLGCODE:
                return DLGC_WANTARROWS | DLGC_WANTCHARS;
            case WM_MOUSEMOVE:
            case WM_MOUSELEAVE:
                return DefWindowProcW(window_, message, wParam, lParam);
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                SetFocus(window_);
                // Beside the rows ItemAt answers -1, which Choose takes as a wish to select
                // nothing.
                Choose(ItemAt(point));
                return 0;
            case WM_KEYDOWN:
                // ItemForKey may answer an index out of range, such as -1 above the first row, so
                // Has decides whether anything happens.
                if (const int next = ItemForKey(index); Has(next)) Choose(next);
                return 0;
            case WM_CHAR:
                if (const int next = NextWith(static_cast<WCHAR>(wParam)); Has(next)) Choose(next);
                return 0;
            case WM_VSCROLL:
            case WM_HSCROLL:
                OnScroll(message == WM_VSCROLL ? SB_VERT : SB_HORZ, wParam);
                return 0;
            case WM_MOUSEWHEEL:
                if (!HasStyle(WS_VSCROLL)) break;
                // Multiplied before dividing, so parts of a notch count as well: a turn of -40
                // with rows of 20 gives 40 * 3 * 20 / 120 = 20 pixels down.
                ScrollTo({scroll_.x, scroll_.y - static_cast<SHORT>(HIWORD(wParam)) * kLineRows *
                                                     RowHeight() / WHEEL_DELTA});
                return 0;

            case LVM_SETIMAGELIST: {
                HIMAGELIST& list = wParam == LVSIL_SMALL ? smallImages_ : normalImages_;
                const HIMAGELIST earlier =
                    std::exchange(list, reinterpret_cast<HIMAGELIST>(lParam));
                // The pictures' size decides the height of the rows and with it the length of the
                // content.
                UpdateBars();
                return reinterpret_cast<LRESULT>(earlier);
            }
            case LVM_GETITEMCOUNT:
                return Count();
            case LVM_INSERTITEMW:
                return Insert(*reinterpret_cast<const LVITEMW*>(lParam));
            case LVM_SETITEMW:
                return SetItem(*reinterpret_cast<const LVITEMW*>(lParam));
            case LVM_SETITEMTEXTW:
                return SetText(index, *reinterpret_cast<const LVITEMW*>(lParam));
            case LVM_GETITEMW:
                return GetItem(*reinterpret_cast<LVITEMW*>(lParam));
            case LVM_DELETEITEM:
                if (!Has(index)) return FALSE;
                items_.Delete(index);
                UpdateBars();
                return TRUE;
            case LVM_DELETEALLITEMS:
                items_.Clear();
                UpdateBars();
                return TRUE;
            case LVM_GETNEXTITEM:
                // The search starts behind the index, so a caller passes -1 for the first one.
                // Without LVNI_SELECTED any row matches.
                return items_.Next(index, lParam & LVNI_SELECTED ? LVIS_SELECTED : 0);
            case LVM_GETITEMRECT:
                if (!Has(index)) return FALSE;
                *reinterpret_cast<RECT*>(lParam) = ItemRect(index);
                return TRUE;
            case LVM_ENSUREVISIBLE:
                // The comma lets the call stand in the expression; the answer is true whenever the
                // row exists.
                return Has(index) && (MakeVisible(index), true);
            case LVM_SETITEMSTATE: {
                const auto& item = *reinterpret_cast<const LVITEMW*>(lParam);
                // -1 means all rows and succeeds even in an empty list.
                if (index == -1)
                    for (int i = 0; i < Count(); ++i) SetState(i, item.state, item.stateMask);
                return index == -1 ||
                       (Has(index) && (SetState(index, item.state, item.stateMask), true));
            }
            case LVM_GETITEMSTATE:
                return Has(index) ? items_[index].state & static_cast<UINT>(lParam) : 0;
            case LVM_SORTITEMS:
                // The callback gets the data of two rows and the caller's value, not their
                // indices. The number and size of the rows stay the same, so repainting is enough.
                items_.Sort(reinterpret_cast<PFNLVCOMPARE>(lParam), static_cast<LPARAM>(wParam));
                Repaint();
                return TRUE;
            case LVM_SETITEMPOSITION32:
                if (!Has(index)) return FALSE;
                // Counted from the content's corner, not the window's; ItemRect subtracts the
                // scroll position.
                items_[index].place = *reinterpret_cast<const POINT*>(lParam);
                UpdateBars();
                return TRUE;
            case LVM_SETEXTENDEDLISTVIEWSTYLE: {
                // A mask of 0 means all bits. With 0x21 set, mask 0x20 and value 0 leave 0x1. The
                // answer is the style before.
                const DWORD mask = wParam ? static_cast<DWORD>(wParam) : ~0u;
                return std::exchange(
                    extendedStyle_, (extendedStyle_ & ~mask) | (static_cast<DWORD>(lParam) & mask));
            }
            case LVM_GETEXTENDEDLISTVIEWSTYLE:
                return extendedStyle_;
            case LVM_INSERTCOLUMNW:
                return InsertColumn(index, *reinterpret_cast<const LVCOLUMNW*>(lParam));
            case LVM_SETCOLUMNWIDTH:
                if (!HasColumn(index)) return FALSE;
                columns_[index].width = static_cast<SHORT>(LOWORD(lParam));
                UpdateBars();
                return TRUE;
            case LVM_SETCOLUMNORDERARRAY:
                return SetOrder(index, reinterpret_cast<const int*>(lParam));
            case LVM_GETCOLUMNORDERARRAY:
                // The caller's count may be smaller than the number of columns and then gets the
                // leftmost ones.
                if (index < 0 || index > static_cast<int>(order_.size()) || !lParam) return FALSE;
                std::copy_n(order_.begin(), index, reinterpret_cast<int*>(lParam));
                return TRUE;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    int Count() const { return items_.Count(); }
    bool Has(int index) const { return items_.Has(index); }
    bool HasColumn(int index) const {
        return index >= 0 && index < static_cast<int>(columns_.size());
    }
    bool IsReport() const { return (Style() & LVS_TYPEMASK) == LVS_REPORT; }

    // ---- items

    LRESULT Insert(const LVITEMW& record) {
        // With LVS_SORTASCENDING the first column's text decides the place, so the answer can
        // differ from the record's index.
        const int index = items_.Insert(record, HasStyle(LVS_SORTASCENDING));
        UpdateBars();
        return index;
    }

    LRESULT SetItem(const LVITEMW& record) {
        if (!Has(record.iItem)) return FALSE;
        items_[record.iItem].Take(record);
        Repaint(ItemRect(record.iItem));
        // Take doesn't touch the state. It goes through SetState, so that other rows lose what
        // must be unique and the parent is notified.
        if (record.mask & LVIF_STATE) SetState(record.iItem, record.state, record.stateMask);
        return TRUE;
    }

    LRESULT SetText(int index, const LVITEMW& record) {
        if (!Has(index) || record.iSubItem < 0) return FALSE;
        items_[index].SetText(record.iSubItem, record.pszText);
        Repaint(ItemRect(index));
        return TRUE;
    }

    LRESULT GetItem(LVITEMW& record) const {
        if (!Has(record.iItem)) return FALSE;
        items_[record.iItem].Give(record);
        return TRUE;
    }

    // ---- state

    void SetState(int index, UINT state, UINT mask) {
        // Only one row has the focus, and with a single selection only one is selected.
        const UINT unique = LVIS_FOCUSED | (HasStyle(LVS_SINGLESEL) ? LVIS_SELECTED : 0);
        // The bits being set that no other row may keep. Clearing a bit gives 0 here and leaves
        // the other rows alone.
        const UINT taken = state & mask & unique;
        // The others lose their bits first, so the parent hears of the old row before the new one.
        // Its handler may delete rows, which is why Count() and Has() are asked afresh.
        for (int i = 0; i < Count() && taken; ++i)
            if (i != index) ChangeState(i, items_[i].state & ~taken);
        // Bits outside the mask stay: a row with selection and focus, given state 0 and mask
        // LVIS_SELECTED, keeps the focus.
        if (Has(index)) ChangeState(index, (items_[index].state & ~mask) | (state & mask));
    }

    void ChangeState(int index, UINT state) {
        // Stored before the notification, so a handler that asks for the state gets the new one.
        // An equal state neither repaints nor notifies.
        const UINT before = std::exchange(items_[index].state, state);
        if (before == state) return;
        Repaint(ItemRect(index));
        NMLISTVIEW record{{}, index, 0, state, before, LVIF_STATE, {}, items_[index].data};
        SendNotify(LVN_ITEMCHANGED, record.hdr);
    }

    // The user's choice; a click beside all rows takes the selection away.
    void Choose(int index) {
        constexpr UINT kBoth = LVIS_SELECTED | LVIS_FOCUSED;
        if (Has(index)) {
            // Scrolled first, so that the repainting in SetState hits the row's final place.
            MakeVisible(index);
            SetState(index, kBoth, kBoth);
        } else if (const int selected = items_.Next(-1, LVIS_SELECTED); selected >= 0) {
            // The focus stays where it is, so the keys go on from that row.
            SetState(selected, 0, LVIS_SELECTED);
        }
    }

    // The row that keys start from: the focused one, or else the first selected one, or -1.
    int Current() const {
        const int focused = items_.Next(-1, LVIS_FOCUSED);
        return focused >= 0 ? focused : items_.Next(-1, LVIS_SELECTED);
    }

    int ItemForKey(int key) const {
        const int now = Current();
        // One row less than fits, so that a row of the old page stays in sight: a client height of
        // 200, a header of 20 and rows of 20 give 9 - 1 = 8. At least 1, or the key would do
        // nothing in a low window.
        const int page = std::max(1, (ClientRect().bottom - HeaderHeight()) / RowHeight() - 1);
        switch (key) {
            case VK_HOME:
                // Also the answer for an empty list; the caller's Has sorts that out.
                return 0;
            case VK_END:
                return Count() - 1;
            case VK_PRIOR:
                return std::max(0, now - page);
            case VK_NEXT:
                return std::min(Count() - 1, now + page);
            case VK_LEFT:
            case VK_RIGHT:
                // Pictures are passed in the order of their indices, whatever their places. A
                // table has no use for these keys.
                return IsReport() ? -1 : now + (key == VK_RIGHT ? 1 : -1);
            case VK_UP:
            case VK_DOWN:
                return IsReport() ? now + (key == VK_DOWN ? 1 : -1)
                                  : NeighbourInColumn(now, key == VK_DOWN);
        }
        return -1;
    }

    int NextWith(WCHAR letter) const {
        for (int i = 1; i <= Count(); ++i) {
            // Begins behind the current row and ends with it. Without one, -1 + 1 starts at row 0.
            // Count() can't be 0 inside the loop.
            const int row = (Current() + i) % Count();
            const std::u16string_view text = items_[row].Text(0);
            if (!text.empty() && LowerUnit(text[0]) == LowerUnit(letter)) return row;
        }
        return -1;
    }

    // The nearest picture above or below at the same distance from the side.
    int NeighbourInColumn(int from, bool below) const {
        // With no current picture the first one is taken.
        if (!Has(from)) return 0;
        int best = -1;
        for (int i = 0; i < Count(); ++i) {
            // Positive in the wanted direction: from y = 100 upwards, a picture at 40 gives -60 *
            // -1 = 60. Values of 0 or less lie on the wrong side or at the same height.
            const int way = (items_[i].place.y - items_[from].place.y) * (below ? 1 : -1);
            if (items_[i].place.x != items_[from].place.x || way <= 0) continue;
            // At equal distances the lower index stays.
            if (best < 0 || way < std::abs(items_[best].place.y - items_[from].place.y)) best = i;
        }
        return best;
    }

    // ---- columns

    LRESULT InsertColumn(int index, const LVCOLUMNW& column) {
        index = std::clamp(index, 0, static_cast<int>(columns_.size()));
        columns_.insert(columns_.begin() + index,
                        Column{column.mask & LVCF_TEXT && column.pszText ? column.pszText : u"",
                               column.mask & LVCF_WIDTH ? column.cx : 0});
        order_.resize(columns_.size());
        // A new column puts all columns back into the order of their indices, so an order of the
        // caller's must be set after the last insertion.
        for (std::size_t i = 0; i < order_.size(); ++i) order_[i] = static_cast<int>(i);
        UpdateBars();
        return index;
    }

    LRESULT SetOrder(int count, const int* order) {
        if (count != static_cast<int>(order_.size()) || !order) return FALSE;
        // Only a permutation is accepted: sorted, it must read 0, 1, 2 and so on. {2, 0, 1} passes
        // and {0, 0, 2} doesn't. ForEachCell uses these numbers as indices without checking them.
        std::vector<int> sorted(order, order + count);
        std::sort(sorted.begin(), sorted.end());
        for (int i = 0; i < count; ++i)
            if (sorted[i] != i) return FALSE;
        order_.assign(order, order + count);
        Repaint();
        return TRUE;
    }

    int ColumnsWidth() const {
        int width = 0;
        for (const Column& column : columns_) width += column.width;
        return width;
    }

    // ---- places

    SIZE ImageSize() const {
        // A size of 0 stands for no pictures: the text alone then decides the row height, and
        // PaintCells leaves no room for one.
        int width = 0, height = 0;
        ImageList_GetIconSize(IsReport() ? smallImages_ : normalImages_, &width, &height);
        return {width, height};
    }
    int RowHeight() const {
        // The taller of text and picture counts: at 96 dpi, a line of 16 and a picture of 32 give
        // 32 + 4 = 36.
        return std::max<int>(LineHeight(Font()), ImageSize().cy) + 2 * Scaled(kRowMargin);
    }
    int HeaderHeight() const {
        // 0 without a header, so callers can subtract it in both views without asking.
        return IsReport() && !columns_.empty() ? LineHeight(Font()) + 2 * Scaled(kHeaderMargin) : 0;
    }

    RECT ItemRect(int index) const {
        if (IsReport()) {
            // With a header of 24, rows of 20 and a scroll position of 40, row 5 starts at 24 +
            // 100 - 40 = 84.
            const int top = HeaderHeight() + index * RowHeight() - scroll_.y;
            // Reaches the window's right edge even if the columns are narrower, so the mark and
            // the clickable area span the full width.
            return {-scroll_.x, top, std::max<LONG>(ColumnsWidth() - scroll_.x, ClientRect().right),
                    top + RowHeight()};
        }
        const POINT place = items_[index].place;
        const SIZE size = ImageSize();
        const RECT picture{place.x - scroll_.x, place.y - scroll_.y, place.x - scroll_.x + size.cx,
                           place.y - scroll_.y + size.cy};
        // The negative margin widens the picture's area on each side, and the move brings its
        // corner back to the item's place: 10 to 42 becomes 5 to 47 and then 10 to 52, with the
        // picture in the middle.
        return Moved(Shrunk(picture, -Scaled(kIconMargin)), Scaled(kIconMargin),
                     Scaled(kIconMargin));
    }

    // The last row of a table is never cut either, unless it is the only one.
    bool IsShown(int index) const {
        const RECT place = ItemRect(index);
        return !IsReport() || place.bottom <= ClientRect().bottom || place.top <= HeaderHeight();
    }

    int ItemAt(POINT point) const {
        // Rows that are scrolled up lie beneath the header, where a click mustn't reach them.
        if (point.y < HeaderHeight()) return -1;
        for (int i = 0; i < Count(); ++i)
            if (Contains(ItemRect(i), point) && IsShown(i)) return i;
        return -1;
    }

    SIZE ContentSize() const {
        if (IsReport()) return {ColumnsWidth(), HeaderHeight() + Count() * RowHeight()};
        SIZE size{};
        for (int i = 0; i < Count(); ++i) {
            // Moving back by the scroll position makes the size independent of it; otherwise the
            // content would seem to shrink while scrolling.
            const RECT rect = Moved(ItemRect(i), scroll_.x, scroll_.y);
            size = {std::max(size.cx, rect.right), std::max(size.cy, rect.bottom)};
        }
        return size;
    }

    // ---- scrolling

    // The client area as it will be with the bars that the content needs. Each bar takes room that
    // may make the other necessary.
    SIZE RoomFor(const SIZE& content) const {
        const int width = GetSystemMetrics(SM_CXVSCROLL);
        const int height = GetSystemMetrics(SM_CYHSCROLL);
        const RECT client = ClientRect();
        // Adds the bars that are there now, so the result doesn't depend on them.
        SIZE room{client.right + (HasStyle(WS_VSCROLL) ? width : 0),
                  client.bottom + (HasStyle(WS_HSCROLL) ? height : 0)};
        // Room of 300 by 200, bars of 17 and content of 290 by 250: the vertical bar leaves 283,
        // so 290 is too wide. The height falls to 183 and the room ends as 283 by 183.
        const bool isWide = content.cx > room.cx - (content.cy > room.cy ? width : 0);
        if (isWide) room.cy -= height;
        // Compared after the height was lowered, since the horizontal bar alone can make the
        // vertical one necessary.
        if (content.cy > room.cy) room.cx -= width;
        return room;
    }

    void UpdateBars() {
        // Both sizes are taken before the loop, because setting a bar can change the client area
        // and the loop changes the scroll position.
        const SIZE content = ContentSize();
        const SIZE space = RoomFor(content);
        for (const int bar : {SB_VERT, SB_HORZ}) {
            const LONG length = bar == SB_VERT ? content.cy : content.cx;
            const LONG room = bar == SB_VERT ? space.cy : space.cx;
            LONG& position = bar == SB_VERT ? scroll_.y : scroll_.x;
            // Content of 500 in a room of 190 allows 310 at most, and a position left too far down
            // by deleted rows comes back. In a table it is then rounded up to a whole row, so with
            // rows of 20 it becomes 320 and the last row fits entirely.
            position = std::clamp(position, LONG{0}, std::max(LONG{0}, length - room));
            // The first row of a table is never cut.
            if (bar == SB_VERT && IsReport())
                position = (position + RowHeight() - 1) / RowHeight() * RowHeight();
            // The range's end is inclusive, hence length - 1. With the page as large as the room,
            // a bar whose content fits isn't needed and Windows hides it.
            const SCROLLINFO info{sizeof info,
                                  SIF_RANGE | SIF_PAGE | SIF_POS,
                                  0,
                                  std::max(0, length - 1),
                                  static_cast<UINT>(room),
                                  position,
                                  0};
            SetScrollInfo(window_, bar, &info, TRUE);
        }
        Repaint();
    }

    void ScrollTo(POINT place) {
        // May be out of range here; UpdateBars corrects it at once.
        scroll_ = place;
        UpdateBars();
    }

    void OnScroll(int bar, WPARAM wParam) {
        POINT place = scroll_;
        LONG& position = bar == SB_VERT ? place.y : place.x;
        // The header doesn't scroll, so it takes no part in a vertical page.
        const int page = bar == SB_VERT ? ClientRect().bottom - HeaderHeight() : ClientRect().right;
        switch (LOWORD(wParam)) {
            case SB_LINEUP:
                position -= RowHeight();
                break;
            case SB_LINEDOWN:
                position += RowHeight();
                break;
            case SB_PAGEUP:
                position -= page;
                break;
            case SB_PAGEDOWN:
                position += page;
                break;
            case SB_THUMBPOSITION:
            case SB_THUMBTRACK:
                position = HIWORD(wParam);
                break;
        }
        ScrollTo(place);
    }

    void MakeVisible(int index) {
        const RECT item = ItemRect(index);
        const int top = HeaderHeight();
        const int bottom = ClientRect().bottom;
        POINT place = scroll_;
        // With a bottom edge at 200, a row from 210 to 230 moves the position by 30.
        if (item.bottom > bottom) place.y += item.bottom - bottom;
        // Checked last, so that the top wins where a row is higher than the room below the header.
        if (item.top - (place.y - scroll_.y) < top) place.y = scroll_.y + item.top - top;
        if (place.y != scroll_.y) ScrollTo(place);
    }

    // ---- drawing

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const HBRUSH ground = AskColors(window_, WM_CTLCOLORLISTBOX, context);
        SetFieldGround(window_, ground);
        const RECT client = ClientRect();
        FillRect(context, &client, ground);
        for (int i = 0; i < Count(); ++i) {
            const RECT place = ItemRect(i);
            if (IsEmpty(Common(place, context.Area())) || !IsShown(i)) continue;
            const bool selected =
                items_[i].state & LVIS_SELECTED && (IsFocused() || HasStyle(LVS_SHOWSELALWAYS));
            if (selected) DrawRow(context, place, true, PresentLook());
            IsReport() ? PaintCells(context, items_[i], place)
                       : PaintIcon(context, items_[i], place);
            if (items_[i].state & LVIS_FOCUSED && IsFocused()) DrawFocusRing(context, place);
        }
        // Drawn last, to cover the rows that are scrolled beneath it.
        if (HeaderHeight()) PaintHeader(context);
    }

    void PaintIcon(HDC context, const ListItem& item, const RECT& place) const {
        const SIZE size = ImageSize();
        ImageList_Draw(normalImages_, item.image, context, (place.left + place.right - size.cx) / 2,
                       (place.top + place.bottom - size.cy) / 2, ILD_NORMAL);
    }

    // Calls draw(column, place) for each column where it shows.
    template <class Draw>
    void ForEachCell(const RECT& row, Draw draw) const {
        LONG left = -scroll_.x;
        // Runs in the order shown, while draw gets the column's own index, by which texts and
        // titles are stored.
        for (const int column : order_) {
            const LONG right = left + columns_[column].width;
            draw(column, RECT{left, row.top, right, row.bottom});
            left = right;
        }
    }

    void PaintText(HDC context, std::u16string_view text, RECT cell) const {
        cell = Shrunk(cell, Scaled(kCellMargin), 0);
        // A cell narrower than its margins has no room for text.
        if (!IsEmpty(cell))
            DrawTextW(context, text.data(), static_cast<int>(text.size()), &cell,
                      DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
    }

    void PaintCells(HDC context, const ListItem& item, const RECT& row) const {
        ForEachCell(row, [&](int column, RECT cell) {
            const SIZE image = ImageSize();
            // The picture belongs to column 0, wherever the order puts it. With a margin of 5 and
            // a width of 16 it covers 5 to 21, and the text starts at 21 + 5 = 26.
            if (column == 0 && image.cx) {
                ImageList_Draw(smallImages_, item.image, context, cell.left + Scaled(kCellMargin),
                               (cell.top + cell.bottom - image.cy) / 2, ILD_NORMAL);
                cell.left += image.cx + Scaled(kCellMargin);
            }
            PaintText(context, item.Text(column), cell);
        });
    }

    void PaintHeader(HDC context) const {
        const RECT header{0, 0, ClientRect().right, HeaderHeight()};
        FillRect(context, &header, StockSolidBrush(Colors().window));
        const RECT below{0, header.bottom - 1, header.right, header.bottom};
        FillRect(context, &below, StockSolidBrush(Colors().line));
        // The same walk as for the rows keeps titles above their columns when the order or the
        // horizontal position changes.
        ForEachCell(header, [&](int column, const RECT& cell) {
            PaintText(context, columns_[column].title, cell);
            const RECT edge{cell.right - 1, cell.top + Scaled(3), cell.right,
                            cell.bottom - Scaled(3)};
            FillRect(context, &edge, StockSolidBrush(Colors().line));
        });
    }

    ListItems items_;
    std::vector<Column> columns_;
    std::vector<int> order_;  // columns from left to right
    // The content's point at the window's corner, in pixels. In a table the vertical part is a
    // multiple of the row height after UpdateBars.
    POINT scroll_{};
    DWORD extendedStyle_ = 0;
    HIMAGELIST smallImages_ = nullptr;  // the caller's
    HIMAGELIST normalImages_ = nullptr;
};

// Initialising this constant registers the class; CS_DBLCLKS makes a quick second press arrive as
// WM_LBUTTONDBLCLK, which is handled like the first.
const bool registered = RegisterControl<ListView>(u"SysListView32", CS_DBLCLKS);

}  // namespace
