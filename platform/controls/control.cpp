#include "platform/controls/control.h"

#include <algorithm>

#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"

bool Control::IsFocused() const {
    return GetFocus() == window_;
}

HFONT Control::Font() const {
    return font_ ? font_ : GetStockObject(DEFAULT_GUI_FONT);
}

RECT Control::ClientRect() const {
    RECT rect{};
    GetClientRect(window_, &rect);
    return rect;
}

bool Control::TakePress(HWND focus) const {
    SetCapture(window_);
    SetFocus(focus);
    return GetCapture() == window_;
}

void Control::Repaint() const {
    InvalidateRect(window_, nullptr, TRUE);
}
void Control::Repaint(const RECT& area) const {
    InvalidateRect(window_, &area, TRUE);
}

LRESULT Control::SendCommand(WORD code) const {
    return SendMessageW(GetParent(window_), WM_COMMAND,
                        MAKELONG(static_cast<WORD>(GetDlgCtrlID(window_)), code),
                        reinterpret_cast<LPARAM>(window_));
}

LRESULT Control::SendNotify(UINT code) const {
    NMHDR record{};
    return SendNotify(code, record);
}

LRESULT Control::SendNotify(UINT code, NMHDR& record) const {
    record = {window_, static_cast<UINT_PTR>(GetDlgCtrlID(window_)), code};
    return SendMessageW(GetParent(window_), WM_NOTIFY, record.idFrom,
                        reinterpret_cast<LPARAM>(&record));
}

LRESULT Control::OnCommonMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_SETFONT:
            font_ = reinterpret_cast<HFONT>(wParam);
            if (lParam) Repaint();
            return 0;
        case WM_GETFONT:
            return reinterpret_cast<LRESULT>(font_);
        case WM_ERASEBKGND:
            return 1;  // all is painted at once
        case WM_SETTEXT: {
            const LRESULT result = DefWindowProcW(window_, message, wParam, lParam);
            Repaint();
            return result;
        }
        case WM_SETFOCUS:
        case WM_KILLFOCUS:
        case WM_ENABLE:
        case WM_STYLECHANGED:
            Repaint();
            return 0;
        case WM_MOUSEMOVE:
            if (!hot_) {
                hot_ = true;
                TRACKMOUSEEVENT request{sizeof request, TME_LEAVE, window_, 0};
                TrackMouseEvent(&request);
                Repaint();
            }
            return 0;
        case WM_MOUSELEAVE:
            hot_ = false;
            Repaint();
            return 0;
    }
    return DefWindowProcW(window_, message, wParam, lParam);
}

ControlPaint::ControlPaint(HWND window, WPARAM given, HFONT font)
    : window_(window), context_(reinterpret_cast<HDC>(given)), begun_(!given) {
    if (begun_) {
        PAINTSTRUCT paint{};
        context_ = BeginPaint(window, &paint);
        area_ = paint.rcPaint;
    } else {
        GetClientRect(window, &area_);
    }
    earlierFont_ = SelectObject(context_, font ? font : GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(context_, TRANSPARENT);
}

ControlPaint::~ControlPaint() {
    SelectObject(context_, earlierFont_);
    if (!begun_) return;
    PAINTSTRUCT paint{};
    paint.hdc = context_;
    EndPaint(window_, &paint);
}

std::vector<HWND> ControlGroup(HWND control) {
    const std::vector<HWND> siblings = ChildWindows(GetParent(control));
    const auto startsGroup = [](HWND sibling) { return (WindowStyle(sibling) & WS_GROUP) != 0; };
    const auto self = std::find(siblings.begin(), siblings.end(), control);
    if (self == siblings.end()) return {};
    auto first = self;
    while (first != siblings.begin() && !startsGroup(*first)) --first;
    return {first, std::find_if(self + 1, siblings.end(), startsGroup)};
}

HBRUSH AskColors(HWND control, UINT message, HDC context) {
    const bool disabled = !IsWindowEnabled(control);
    SetTextColor(context, Colors().text);
    const LRESULT answer =
        SendMessageW(GetParent(control), message, reinterpret_cast<WPARAM>(context),
                     reinterpret_cast<LPARAM>(control));
    if (disabled) SetTextColor(context, Colors().disabled_text);
    const auto brush = reinterpret_cast<HBRUSH>(answer);
    const DWORD exStyle = WindowExStyle(control);
    // Without a ground the old picture would shine through the new one, unless what lies below is
    // painted first.
    if (brush == GetStockObject(NULL_BRUSH) && !(exStyle & WS_EX_TRANSPARENT))
        SetWindowLongPtrW(control, GWL_EXSTYLE, exStyle | WS_EX_TRANSPARENT);
    if (brush) return brush;
    const bool isField = message == WM_CTLCOLOREDIT || message == WM_CTLCOLORLISTBOX;
    return StockSolidBrush(!isField   ? Colors().window
                           : disabled ? Colors().disabled_face
                                      : Colors().field);
}
