#include "platform/controls/tab_control.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/controls/control.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"

namespace {

// Lengths at 96 dpi.
constexpr int kTabMargin = 9;
constexpr int kTabHeight = 9;  // more than the text's
constexpr int kImageGap = 4;
constexpr int kRaise = 2;  // the selected tab stands higher than the others
constexpr int kPageFrame = 2;

class TabControl : Control {
public:
    explicit TabControl(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        const int index = static_cast<int>(wParam);
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_SETFONT:
            case WM_SIZE: {
                const LRESULT result = OnCommonMessage(message, wParam, lParam);
                LayOut();
                return result;
            }
            case WM_GETDLGCODE:
                return DLGC_WANTARROWS;
            case WM_LBUTTONDOWN:
                OnPress(PointIn(lParam));
                return 0;
            case WM_MOUSEMOVE:
                PointAt(TabAt(PointIn(lParam)));
                break;
            case WM_MOUSELEAVE:
                PointAt(-1);
                break;
            case WM_KEYDOWN:
                if (wParam == VK_LEFT || wParam == VK_RIGHT) {
                    const bool mirrored = WindowExStyle(window_) & WS_EX_LAYOUTRTL;
                    Choose(current_ + ((wParam == VK_RIGHT) != mirrored ? 1 : -1));
                }
                return 0;
            case TCM_SETIMAGELIST: {
                const HIMAGELIST earlier =
                    std::exchange(images_, reinterpret_cast<HIMAGELIST>(lParam));
                LayOut();
                return reinterpret_cast<LRESULT>(earlier);
            }
            case TCM_GETITEMCOUNT:
                return Count();
            case TCM_INSERTITEMW:
                return Insert(index, *reinterpret_cast<const TCITEMW*>(lParam));
            case TCM_SETITEMW:
                if (!Has(index)) return FALSE;
                Fill(tabs_[index], *reinterpret_cast<const TCITEMW*>(lParam));
                LayOut();
                return TRUE;
            case TCM_GETITEMW:
                return GetItem(index, *reinterpret_cast<TCITEMW*>(lParam));
            case TCM_DELETEITEM:
                return Delete(index);
            case TCM_DELETEALLITEMS:
                tabs_.clear();
                current_ = -1;
                LayOut();
                return TRUE;
            case TCM_GETITEMRECT:
                if (!Has(index)) return FALSE;
                *reinterpret_cast<RECT*>(lParam) = tabs_[index].place;
                return TRUE;
            case TCM_GETCURSEL:
                return current_;
            case TCM_SETCURSEL:
                return Has(index) || index == -1 ? Select(index) : -1;
            case TCM_ADJUSTRECT:
                AdjustRect(wParam != 0, *reinterpret_cast<RECT*>(lParam));
                return 0;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    struct Tab {
        std::u16string text;
        int image = -1;
        LPARAM data = 0;
        RECT place{};
        int row = 0;
    };

    int Count() const { return static_cast<int>(tabs_.size()); }
    bool Has(int index) const { return index >= 0 && index < Count(); }

    // ---- items

    static void Fill(Tab& tab, const TCITEMW& item) {
        if (item.mask & TCIF_TEXT) tab.text = item.pszText ? item.pszText : u"";
        if (item.mask & TCIF_IMAGE) tab.image = item.iImage;
        if (item.mask & TCIF_PARAM) tab.data = item.lParam;
    }

    LRESULT Insert(int index, const TCITEMW& item) {
        if (index < 0) return -1;
        index = std::min(index, Count());
        Fill(*tabs_.insert(tabs_.begin() + index, Tab{}), item);
        if (current_ >= index) ++current_;
        if (current_ < 0) current_ = 0;
        LayOut();
        return index;
    }

    LRESULT GetItem(int index, TCITEMW& item) const {
        if (!Has(index)) return FALSE;
        const Tab& tab = tabs_[index];
        if (item.mask & TCIF_TEXT && item.pszText && item.cchTextMax > 0)
            item.pszText[tab.text.copy(item.pszText,
                                       static_cast<std::size_t>(item.cchTextMax) - 1)] = 0;
        if (item.mask & TCIF_IMAGE) item.iImage = tab.image;
        if (item.mask & TCIF_PARAM) item.lParam = tab.data;
        return TRUE;
    }

    LRESULT Delete(int index) {
        if (!Has(index)) return FALSE;
        tabs_.erase(tabs_.begin() + index);
        if (current_ == index) current_ = -1;
        if (current_ > index) --current_;
        LayOut();
        return TRUE;
    }

    // ---- selection

    int Select(int index) {
        const int before = std::exchange(current_, index);
        if (before != index) LayOut();
        return before;
    }

    // The user's choice, which the parent may refuse.
    void Choose(int index) {
        if (!Has(index) || index == current_) return;
        if (SendNotify(TCN_SELCHANGING)) return;
        Select(index);
        SendNotify(TCN_SELCHANGE);
    }

    void OnPress(POINT point) {
        const int index = TabAt(point);
        if (index < 0) return;
        // A click on the present tab takes the focus, one on another leaves it to the new page.
        if (index == current_)
            SetFocus(window_);
        else
            Choose(index);
    }

    int TabAt(POINT point) const {
        for (int i = 0; i < Count(); ++i)
            if (Contains(tabs_[i].place, point)) return i;
        return -1;
    }

    void PointAt(int index) {
        if (std::exchange(pointed_, index) != index)
            Repaint({0, 0, ClientRect().right, TabsHeight()});
    }

    // ---- places

    int RowHeight() const {
        int width = 0, height = 0;
        ImageList_GetIconSize(images_, &width, &height);
        return std::max(LineHeight(Font()), height) + Scaled(kTabHeight);
    }
    int TabsHeight() const { return Scaled(kRaise) + rows_ * RowHeight(); }

    int TabWidth(const Tab& tab) const {
        int width = 0, height = 0;
        if (tab.image >= 0) ImageList_GetIconSize(images_, &width, &height);
        const int text = tab.text.empty() ? 0 : TextWidth(Font(), tab.text);
        return 2 * Scaled(kTabMargin) + width + (width && text ? Scaled(kImageGap) : 0) + text;
    }

    // Tabs that don't fit side by side go into further rows; the row of the selected tab comes
    // last, next to the page.
    void LayOut() {
        const int right = ClientRect().right - Scaled(kRaise);
        int x = Scaled(kRaise);
        int row = 0;
        for (Tab& tab : tabs_) {
            const int width = TabWidth(tab);
            if (x + width > right && x > Scaled(kRaise)) {
                ++row;
                x = Scaled(kRaise);
            }
            tab.row = row;
            tab.place = {x, 0, x + width, 0};
            x += width;
        }
        rows_ = row + 1;
        const int front = Has(current_) ? tabs_[current_].row : rows_ - 1;
        for (Tab& tab : tabs_) {
            const int level = (tab.row - front - 1 + 2 * rows_) % rows_;
            tab.place.top = Scaled(kRaise) + level * RowHeight();
            tab.place.bottom = tab.place.top + RowHeight();
        }
        Repaint();
    }

    void AdjustRect(bool larger, RECT& rect) const {
        const int frame = Scaled(kPageFrame);
        const int sign = larger ? -1 : 1;
        rect.left += sign * frame;
        rect.top += sign * (TabsHeight() + frame);
        rect.right -= sign * frame;
        rect.bottom -= sign * frame;
    }

    // ---- drawing

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        RECT page = ClientRect();
        FillRect(context, &page, AskColors(window_, WM_CTLCOLORSTATIC, context));
        page.top = TabsHeight() - Scaled(1);
        DrawTabPage(context, page);
        for (int i = 0; i < Count(); ++i)
            if (i != current_) PaintTab(context, i);
        if (Has(current_)) PaintTab(context, current_);
    }

    void PaintTab(HDC context, int index) const {
        const Tab& tab = tabs_[index];
        const bool selected = index == current_;
        RECT place = tab.place;
        if (selected)
            place = {place.left - Scaled(kRaise), place.top - Scaled(kRaise),
                     place.right + Scaled(kRaise), place.bottom};
        DrawTab(context, place, selected, {.hot = pointed_ == index, .disabled = IsDisabled()});
        RECT inside = Shrunk(tab.place, Scaled(kTabMargin), 0);
        int width = 0, height = 0;
        if (tab.image >= 0 && ImageList_GetIconSize(images_, &width, &height)) {
            ImageList_Draw(images_, tab.image, context, inside.left,
                           (inside.top + inside.bottom - height) / 2, ILD_NORMAL);
            inside.left += width + Scaled(kImageGap);
        }
        SetTextColor(context, IsDisabled() ? Colors().disabled_text : Colors().text);
        inside.right += Scaled(kTabMargin);
        DrawTextW(context, tab.text.c_str(), static_cast<int>(tab.text.size()), &inside,
                  DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
        if (selected && IsFocused()) DrawFocusRing(context, Shrunk(tab.place, Scaled(3)));
    }

    std::vector<Tab> tabs_;
    int current_ = -1;
    int pointed_ = -1;
    int rows_ = 1;
    HIMAGELIST images_ = nullptr;  // the caller's
};

const bool registered = RegisterControl<TabControl>(u"SysTabControl32", CS_DBLCLKS);

}  // namespace
