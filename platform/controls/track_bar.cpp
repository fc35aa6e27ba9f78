#include "platform/controls/track_bar.h"

#include <algorithm>
#include <utility>

#include "platform/controls/control.h"
#include "platform/controls/custom_draw.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"

namespace {

// Lengths at 96 dpi.
constexpr int kThumbWidth = 11;
constexpr int kThumbHeight = 19;
constexpr int kChannelHeight = 4;
constexpr int kTickLength = 4;
constexpr int kTickGap = 2;

class TrackBar : Control {
public:
    explicit TrackBar(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_GETDLGCODE:
                return DLGC_WANTARROWS;
            case WM_KEYDOWN:
                OnKey(static_cast<int>(wParam));
                return 0;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                OnPress(static_cast<SHORT>(LOWORD(lParam)));
                return 0;
            case WM_MOUSEMOVE:
                if (dragging_) Drag(static_cast<SHORT>(LOWORD(lParam)));
                break;
            case WM_LBUTTONUP:
                OnRelease();
                return 0;
            case WM_CAPTURECHANGED:
                dragging_ = false;
                Repaint();
                return 0;
            case TBM_GETPOS:
                return position_;
            case TBM_SETPOS:
                MoveTo(static_cast<int>(lParam));
                return 0;
            case TBM_GETRANGEMIN:
                return low_;
            case TBM_GETRANGEMAX:
                return high_;
            case TBM_SETRANGE:
                low_ = static_cast<SHORT>(LOWORD(lParam));
                high_ = std::max<int>(low_, static_cast<SHORT>(HIWORD(lParam)));
                position_ = Limited(position_);
                Repaint();
                return 0;
            case TBM_SETTICFREQ:
                tickDistance_ = std::max(1, static_cast<int>(wParam));
                Repaint();
                return 0;
            case TBM_SETPAGESIZE:
                return std::exchange(page_, static_cast<int>(lParam));
            case TBM_GETTHUMBRECT:
                *reinterpret_cast<RECT*>(lParam) = Thumb();
                return 0;
            case TBM_GETCHANNELRECT:
                *reinterpret_cast<RECT*>(lParam) = Channel();
                return 0;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    // ---- position

    int Limited(int position) const { return std::clamp(position, low_, high_); }
    int Page() const { return page_ > 0 ? page_ : std::max(1, (high_ - low_) / 5); }

    bool MoveTo(int position) {
        if (Limited(position) == position_) return false;
        position_ = Limited(position);
        Repaint();
        return true;
    }

    // WM_HSCROLL to the parent; the position only comes with dragging.
    void Report(WORD code) const {
        const bool withPosition = code == TB_THUMBTRACK || code == TB_THUMBPOSITION;
        SendMessageW(GetParent(window_), WM_HSCROLL,
                     MAKELONG(code, withPosition ? static_cast<WORD>(position_) : 0),
                     reinterpret_cast<LPARAM>(window_));
    }

    void OnKey(int key) {
        // The bar grows to where its window reads, the keys point to where they point.
        const bool mirrored = WindowExStyle(window_) & WS_EX_LAYOUTRTL;
        if (mirrored && (key == VK_LEFT || key == VK_RIGHT))
            key = key == VK_LEFT ? VK_RIGHT : VK_LEFT;
        struct Move {
            int key;
            WORD code;
            int target;
        };
        const Move moves[] = {
            {VK_LEFT, TB_LINEUP, position_ - 1},
            {VK_UP, TB_LINEUP, position_ - 1},
            {VK_RIGHT, TB_LINEDOWN, position_ + 1},
            {VK_DOWN, TB_LINEDOWN, position_ + 1},
            {VK_PRIOR, TB_PAGEUP, position_ - Page()},
            {VK_NEXT, TB_PAGEDOWN, position_ + Page()},
            {VK_HOME, TB_TOP, low_},
            {VK_END, TB_BOTTOM, high_},
        };
        for (const Move& move : moves)
            if (move.key == key && MoveTo(move.target)) return Report(move.code);
    }

    // ---- mouse

    void OnPress(int x) {
        if (!TakePress()) return;
        const RECT thumb = Thumb();
        if (x >= thumb.left && x < thumb.right) {
            dragging_ = true;
            grip_ = x - (thumb.left + thumb.right) / 2;
            Repaint();
            return;
        }
        const bool down = x >= thumb.right;
        if (MoveTo(position_ + (down ? Page() : -Page()))) Report(down ? TB_PAGEDOWN : TB_PAGEUP);
    }

    void Drag(int x) {
        const RECT channel = TravelledRange();
        if (Width(channel) <= 0) return;
        const int offset = std::clamp<int>(x - grip_ - channel.left, 0, Width(channel));
        if (MoveTo(low_ + MulDiv(offset, high_ - low_, Width(channel)))) Report(TB_THUMBTRACK);
    }

    void OnRelease() {
        if (GetCapture() != window_) return;
        const bool dragged = std::exchange(dragging_, false);
        ReleaseCapture();
        Repaint();
        if (dragged) Report(TB_THUMBPOSITION);
        SendNotify(NM_RELEASEDCAPTURE);
    }

    // ---- places

    bool HasTicks() const { return HasStyle(TBS_AUTOTICKS) && !HasStyle(TBS_NOTICKS); }

    int ThumbTop() const {
        const int ticks = HasTicks() ? Scaled(kTickLength + kTickGap) : 0;
        const int height = ClientRect().bottom;
        const int free = std::max(0, height - Scaled(kThumbHeight) - ticks) / 2;
        return free + (HasStyle(TBS_TOP) ? ticks : 0);
    }

    RECT Channel() const {
        const int middle = ThumbTop() + Scaled(kThumbHeight) / 2;
        const int top = middle - Scaled(kChannelHeight) / 2;
        return {Scaled(kThumbWidth) / 2, top, ClientRect().right - Scaled(kThumbWidth) / 2,
                top + Scaled(kChannelHeight)};
    }

    // Where the thumb's middle can be.
    RECT TravelledRange() const { return Shrunk(Channel(), Scaled(1), 0); }

    int XOf(int position) const {
        const RECT range = TravelledRange();
        return range.left +
               (high_ > low_ ? MulDiv(position - low_, Width(range), high_ - low_) : 0);
    }

    RECT Thumb() const {
        const int left = XOf(position_) - Scaled(kThumbWidth) / 2;
        return {left, ThumbTop(), left + Scaled(kThumbWidth), ThumbTop() + Scaled(kThumbHeight)};
    }

    // ---- drawing

    Look ThumbLook() const {
        Look look = PresentLook();
        look.pressed = dragging_;
        return look;
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const RECT client = ClientRect();
        FillRect(context, &client, AskColors(window_, WM_CTLCOLORSTATIC, context));
        const LRESULT wanted = AskParent(context, CDDS_PREPAINT, 0, client);
        if (wanted & CDRF_SKIPDEFAULT) return;
        const bool asksItems = wanted & CDRF_NOTIFYITEMDRAW;
        PaintPart(context, asksItems, TBCD_CHANNEL, Channel(),
                  [&] { DrawSliderChannel(context, Channel(), PresentLook()); });
        if (HasTicks())
            PaintPart(context, asksItems, TBCD_TICS, client, [&] { PaintTicks(context); });
        PaintPart(context, asksItems, TBCD_THUMB, Thumb(),
                  [&] { DrawSliderThumb(context, Thumb(), ThumbLook()); });
        if (IsFocused()) DrawFocusRing(context, client);
    }

    template <class Draw>
    void PaintPart(HDC context, bool asks, DWORD_PTR part, const RECT& place, Draw draw) const {
        const LRESULT wanted = asks ? AskParent(context, CDDS_ITEMPREPAINT, part, place) : 0;
        if (!(wanted & CDRF_SKIPDEFAULT)) draw();
        if (wanted & CDRF_NOTIFYPOSTPAINT) AskParent(context, CDDS_ITEMPOSTPAINT, part, place);
    }

    LRESULT AskParent(HDC context, DWORD stage, DWORD_PTR part, const RECT& place) const {
        NMCUSTOMDRAW record{{}, stage, context, place, part, 0, 0};
        return SendNotify(NM_CUSTOMDRAW, record.hdr);
    }

    void PaintTicks(HDC context) const {
        const int length = Scaled(kTickLength);
        const int top = HasStyle(TBS_TOP) ? ThumbTop() - Scaled(kTickGap) - length
                                          : ThumbTop() + Scaled(kThumbHeight) + Scaled(kTickGap);
        // Ticks that would touch each other are left out.
        const int room = std::max(1, Width(TravelledRange()) / Scaled(4));
        const int distance = std::max({tickDistance_, (high_ - low_ + room - 1) / room, 1});
        for (int position = low_; position <= high_; position += distance) {
            const RECT tick{XOf(position), top, XOf(position) + Scaled(1), top + length};
            FillRect(context, &tick, StockSolidBrush(Colors().border));
        }
    }

    int low_ = 0;
    int high_ = 100;
    int position_ = 0;
    int page_ = 0;  // 0: a fifth of the range
    int tickDistance_ = 1;
    bool dragging_ = false;
    int grip_ = 0;  // where the thumb was taken, seen from its middle
};

const bool registered = RegisterControl<TrackBar>(u"msctls_trackbar32", CS_DBLCLKS);

}  // namespace
