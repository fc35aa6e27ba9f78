#include "platform/controls/row_view.h"

#include <algorithm>

#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "platform/windows/messages.h"
#include "platform/windows/painting.h"
#include "platform/windows/scrolling.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kRowsPerNotch = 3;

RECT ClientOf(HWND window) {
    RECT rect{};
    GetClientRect(window, &rect);
    return rect;
}

}  // namespace

void RowView::SetCount(int count) {
    count_ = count;
    Update();
    InvalidateRect(window_, nullptr, TRUE);
}

void RowView::SetRowHeight(int height) {
    height_ = std::max(1, height);
    Update();
    InvalidateRect(window_, nullptr, TRUE);
}

void RowView::Update() {
    top_ = std::clamp(top_, 0, std::max(0, count_ - WholeRows()));
    const SCROLLINFO info{sizeof info,
                          SIF_RANGE | SIF_PAGE | SIF_POS,
                          0,
                          std::max(0, count_ - 1),
                          static_cast<UINT>(WholeRows()),
                          top_,
                          0};
    SetScrollInfo(window_, SB_VERT, &info, TRUE);
}

RECT RowView::RowRect(int row) const {
    const int y = (row - top_) * height_;
    return {0, y, ClientOf(window_).right, y + height_};
}

int RowView::RowAt(POINT point) const {
    const RECT client = ClientOf(window_);
    if (!Contains(client, point)) return -1;
    const int row = top_ + point.y / height_;
    return Has(row) ? row : -1;
}

int RowView::WholeRows() const {
    return std::max(1, Height(ClientOf(window_)) / height_);
}

void RowView::ScrollTo(int top) {
    const int before = top_;
    top_ = top;
    Update();
    if (top_ != before) InvalidateRect(window_, nullptr, TRUE);
}

void RowView::MakeVisible(int row) {
    if (!Has(row)) return;
    if (row < top_) ScrollTo(row);
    if (row >= top_ + WholeRows()) ScrollTo(row - WholeRows() + 1);
}

void RowView::OnScroll(WPARAM wParam) {
    switch (LOWORD(wParam)) {
        case SB_LINEUP:
            return ScrollTo(top_ - 1);
        case SB_LINEDOWN:
            return ScrollTo(top_ + 1);
        case SB_PAGEUP:
            return ScrollTo(top_ - WholeRows());
        case SB_PAGEDOWN:
            return ScrollTo(top_ + WholeRows());
        case SB_THUMBPOSITION:
        case SB_THUMBTRACK:
            return ScrollTo(HIWORD(wParam));
        case SB_TOP:
            return ScrollTo(0);
        case SB_BOTTOM:
            return ScrollTo(count_);
    }
}

bool RowView::OnWheel(WPARAM wParam) {
    if (count_ <= WholeRows()) return false;
    ScrollTo(top_ - static_cast<SHORT>(HIWORD(wParam)) * kRowsPerNotch / WHEEL_DELTA);
    return true;
}

int RowView::RowForKey(int key, int from) const {
    int row = from;
    switch (key) {
        case VK_UP:
            row = from - 1;
            break;
        case VK_DOWN:
            row = from + 1;
            break;
        case VK_PRIOR:
            row = from - WholeRows() + 1;
            break;
        case VK_NEXT:
            row = std::max(from, 0) + WholeRows() - 1;
            break;
        case VK_HOME:
            row = 0;
            break;
        case VK_END:
            row = count_ - 1;
            break;
        default:
            return -1;
    }
    return count_ ? std::clamp(row, 0, count_ - 1) : -1;
}
