#include "platform/controls/drop_list.h"

#include <algorithm>

#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kMostRows = 30;  // without a height of the owner's
constexpr int kFrame = 1;

const bool registered = RegisterControl<DropList>(u"ComboLBox", CS_DBLCLKS);

}  // namespace

HWND CreateDropList(HWND combo, DropListOwner& owner) {
    const DWORD layout = WindowExStyle(combo) & WS_EX_LAYOUTRTL;
    return CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE | layout, u"ComboLBox", nullptr,
                           WS_POPUP | WS_BORDER | WS_VSCROLL, 0, 0, 0, 0, combo, nullptr, nullptr,
                           &owner);
}

LRESULT DropList::OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const POINT point = PointIn(lParam);
    switch (message) {
        case WM_CREATE:
            owner_ = static_cast<DropListOwner*>(
                reinterpret_cast<CREATESTRUCTW*>(lParam)->lpCreateParams);
            return 0;
        case WM_PAINT:
            Paint(wParam);
            return 0;
        case WM_SIZE:
            rows.Update();
            return 0;
        case WM_VSCROLL:
            rows.OnScroll(wParam);
            return 0;
        case WM_MOUSEWHEEL:
            rows.OnWheel(wParam);
            return 0;
        case WM_MOUSEACTIVATE:
            return MA_NOACTIVATE;
        case WM_MOUSEMOVE:
            // A list that opens or scrolls under a resting mouse keeps its highlight.
            if (point.x == lastMouse_.x && point.y == lastMouse_.y) return 0;
            lastMouse_ = point;
            if (const int row = rows.RowAt(point); row >= 0) owner_->OnPointedRow(row);
            return 0;
        case WM_LBUTTONUP:
            if (const int row = rows.RowAt(point); row >= 0) owner_->OnPickedRow(row);
            return 0;
    }
    return OnCommonMessage(message, wParam, lParam);
}

void DropList::Open(const RECT& field, int height) {
    const int needed = std::max(1, std::min(rows.Count(), kMostRows)) * rows.RowHeight();
    const int inside = height > 0 ? std::min(height / rows.RowHeight() * rows.RowHeight(),
                                             std::max(1, rows.Count()) * rows.RowHeight())
                                  : needed;
    const int screen = GetSystemMetrics(SM_CYSCREEN);
    int outside = std::max(inside, rows.RowHeight()) + 2 * kFrame;
    int top = field.bottom;
    // Whole rows, wherever there is more room.
    const auto fit = [&](int room) {
        const int whole = (room - 2 * kFrame) / rows.RowHeight() * rows.RowHeight();
        outside = std::min(outside, std::max(whole, rows.RowHeight()) + 2 * kFrame);
    };
    if (top + outside > screen && field.top > screen - field.bottom) {
        fit(field.top);
        top = field.top - outside;
    }
    fit(screen - top);
    SetWindowPos(window_, HWND_TOP, field.left, top, Width(field), outside, SWP_NOACTIVATE);
    ShowWindow(window_, SW_SHOWNOACTIVATE);
}

void DropList::DrawNow(int row, UINT action) const {
    if (!rows.Has(row) || IsEmpty(Common(rows.RowRect(row), ClientRect()))) return;
    const HDC context = GetDC(window_);
    owner_->DrawDroppedRow(context, row, rows.RowRect(row), action);
    ReleaseDC(window_, context);
}

void DropList::Paint(WPARAM given) const {
    const ControlPaint context(window_, given, Font());
    const RECT client = ClientRect();
    FillRect(context, &client, StockSolidBrush(Colors().field));
    for (int row = rows.Top(); row < rows.Count(); ++row) {
        const RECT place = rows.RowRect(row);
        if (place.top >= client.bottom) break;
        if (!IsEmpty(Common(place, context.Area())))
            owner_->DrawDroppedRow(context, row, place, ODA_DRAWENTIRE);
    }
}
