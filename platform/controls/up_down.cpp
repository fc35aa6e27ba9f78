#include "platform/controls/up_down.h"

#include <algorithm>
#include <utility>

#include "platform/controls/control.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kWidth = 18;  // at 96 dpi

// A held arrow steps again and again.
constexpr UINT_PTR kRepeatTimer = 1;
constexpr UINT kFirstRepeat = 500;
constexpr UINT kNextRepeat = 60;

class UpDown : Control {
public:
    explicit UpDown(HWND window) : Control(window) {}
    ~UpDown() { RemoveWindowSubclass(buddy_, BuddyLink, 0); }

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_CREATE:
                if (HasStyle(UDS_AUTOBUDDY)) TakeBuddy(GetWindow(window_, GW_HWNDPREV));
                return 0;
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                if (!TakePress(buddy_)) return 0;
                pressed_ = ArrowAt(lParam);
                SetTimer(window_, kRepeatTimer, kFirstRepeat, nullptr);
                Repaint();
                Step(pressed_);
                return 0;
            case WM_TIMER:
                SetTimer(window_, kRepeatTimer, kNextRepeat, nullptr);
                Step(pressed_);
                return 0;
            case WM_MOUSEMOVE:
                if (const int arrow = ArrowAt(lParam); arrow != over_) {
                    over_ = arrow;
                    Repaint();
                }
                break;
            case WM_LBUTTONUP:
                if (GetCapture() == window_) ReleaseCapture();
                return 0;
            case WM_CAPTURECHANGED:
            case WM_CANCELMODE:
                KillTimer(window_, kRepeatTimer);
                pressed_ = 0;
                Repaint();
                return 0;
            case UDM_SETRANGE:
                low_ = static_cast<SHORT>(HIWORD(lParam));
                high_ = static_cast<SHORT>(LOWORD(lParam));
                return 0;
            case UDM_SETRANGE32:
                low_ = static_cast<int>(wParam);
                high_ = static_cast<int>(lParam);
                return 0;
            case UDM_SETPOS:
                return std::exchange(position_, Limited(static_cast<SHORT>(LOWORD(lParam))));
            case UDM_GETPOS:
                return MAKELPARAM(position_, 0);
            case UDM_GETBUDDY:
                return reinterpret_cast<LRESULT>(buddy_);
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    // Stands at the end of the edit, which gives up the room.
    void TakeBuddy(HWND edit) {
        if (!edit) return;
        buddy_ = edit;
        RECT place = RectInParent(edit);
        const int width = Scaled(kWidth);
        MoveWindow(edit, place.left, place.top, Width(place) - width, Height(place), TRUE);
        MoveWindow(window_, place.right - width, place.top, width, Height(place), TRUE);
        if (HasStyle(UDS_ARROWKEYS))
            SetWindowSubclass(edit, BuddyLink, 0, reinterpret_cast<DWORD_PTR>(this));
    }

    static LRESULT BuddyLink(HWND edit, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR,
                             DWORD_PTR data) {
        if (message == WM_KEYDOWN && (wParam == VK_UP || wParam == VK_DOWN)) {
            auto* arrows = reinterpret_cast<UpDown*>(data);
            const auto held = HoldObject(arrows->window_);  // a handler may end it
            arrows->Step(wParam == VK_UP ? 1 : -1);
            return 0;
        }
        return DefSubclassProc(edit, message, wParam, lParam);
    }

    // 1 for the upper arrow, -1 for the lower one.
    int ArrowAt(LPARAM point) const {
        return static_cast<SHORT>(HIWORD(point)) < ClientRect().bottom / 2 ? 1 : -1;
    }

    int Limited(int position) const {
        return std::clamp(position, std::min(low_, high_), std::max(low_, high_));
    }

    void Step(int delta) {
        if (!delta || IsDisabled()) return;
        NMUPDOWN record{{}, position_, delta};
        if (SendNotify(UDN_DELTAPOS, record.hdr) == 0)
            position_ = Limited(position_ + record.iDelta);
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const RECT client = ClientRect();
        PaintGroundBelow(window_, context);
        const LONG middle = client.bottom / 2;
        PaintArrow(context, {0, 0, client.right, middle}, 1);
        PaintArrow(context, {0, middle, client.right, client.bottom}, -1);
    }

    void PaintArrow(HDC context, const RECT& place, int arrow) const {
        const Look look{
            .hot = hot_ && over_ == arrow, .pressed = pressed_ == arrow, .disabled = IsDisabled()};
        DrawButtonFace(context, place, look);
        DrawArrow(context, place, arrow > 0 ? Direction::up : Direction::down, look);
    }

    HWND buddy_ = nullptr;
    int low_ = 100;  // the platform's first range counts down
    int high_ = 0;
    int position_ = 0;
    int pressed_ = 0;
    int over_ = 0;
};

const bool registered = RegisterControl<UpDown>(u"msctls_updown32");

}  // namespace
