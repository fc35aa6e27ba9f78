#include "platform/controls/button.h"

#include <algorithm>

#include "platform/controls/control.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"

namespace {

// Lengths at 96 dpi. Mark, gap and the room for the focus ring are 19 pixels together.
constexpr int kMarkGap = 4;
constexpr int kTextEnd = 2;
constexpr int kFaceMargin = 6;
constexpr int kCaptionStart = 8;
constexpr int kCaptionGap = 3;

bool IsRadioButton(HWND window) {
    return SendMessageW(window, WM_GETDLGCODE, 0, 0) & DLGC_RADIOBUTTON;
}

class Button : Control {
public:
    explicit Button(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        if (Kind() == BS_GROUPBOX) return OnGroupMessage(message, wParam, lParam);
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_GETDLGCODE:
                return DialogCode();
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                if (TakePress()) SetPressed(true);
                return 0;
            case WM_MOUSEMOVE:
                if (GetCapture() == window_) SetPressed(IsInside(lParam));
                break;
            case WM_LBUTTONUP:
                OnRelease(lParam);
                return 0;
            case WM_CAPTURECHANGED:
            case WM_CANCELMODE:
                SetPressed(false);
                break;
            case WM_KEYDOWN:
                if (wParam != VK_SPACE) break;
                SetPressed(true);
                return 0;
            case WM_KEYUP:
                if (wParam != VK_SPACE || !pressed_) break;
                SetPressed(false);
                Click();
                return 0;
            case WM_KILLFOCUS:
                SetPressed(false);
                break;
            case BM_GETCHECK:
                return static_cast<LRESULT>(checked_ ? BST_CHECKED : BST_UNCHECKED);
            case BM_SETCHECK:
                SetChecked(wParam != BST_UNCHECKED);
                return 0;
            case BM_GETSTATE:
                return static_cast<LRESULT>((checked_ ? BST_CHECKED : 0) |
                                            (pressed_ ? BST_PUSHED : 0) |
                                            (IsFocused() ? BST_FOCUS : 0));
            case BM_SETSTYLE:
                SetWindowLongPtrW(window_, GWL_STYLE,
                                  (Style() & ~BS_TYPEMASK) | (wParam & BS_TYPEMASK));
                if (lParam) Repaint();
                return 0;
            case BM_CLICK:
                if (!IsDisabled()) Click();
                return 0;
            case BCM_GETIDEALSIZE:
                *reinterpret_cast<SIZE*>(lParam) = IdealSize();
                return TRUE;
            case BCM_SETIMAGELIST:
                images_ = *reinterpret_cast<const BUTTON_IMAGELIST*>(lParam);
                Repaint();
                return TRUE;
            case BCM_SETSHIELD:
                shield_ = lParam != 0;
                Repaint();
                return TRUE;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    DWORD Kind() const { return Style() & BS_TYPEMASK; }
    bool IsPush() const { return Kind() == BS_PUSHBUTTON || Kind() == BS_DEFPUSHBUTTON; }
    bool IsInside(LPARAM point) const { return Contains(ClientRect(), PointIn(point)); }

    LRESULT OnGroupMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_PAINT:
                PaintGroup(wParam);
                return 0;
            case WM_GETDLGCODE:
                return DLGC_STATIC;
            case WM_NCHITTEST:
                return HTTRANSPARENT;
            case WM_CREATE:
                // Frame and caption lie on the parent's ground, which is painted anew with them.
                SetWindowLongPtrW(window_, GWL_EXSTYLE, WindowExStyle(window_) | WS_EX_TRANSPARENT);
                return 0;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

    LRESULT DialogCode() const {
        switch (Kind()) {
            case BS_PUSHBUTTON:
                return DLGC_BUTTON | DLGC_UNDEFPUSHBUTTON;
            case BS_DEFPUSHBUTTON:
                return DLGC_BUTTON | DLGC_DEFPUSHBUTTON;
            case BS_AUTORADIOBUTTON:
                return DLGC_BUTTON | DLGC_RADIOBUTTON;
        }
        return DLGC_BUTTON;
    }

    void SetPressed(bool pressed) {
        if (pressed_ == pressed) return;
        pressed_ = pressed;
        Repaint();
    }

    void SetChecked(bool checked) {
        if (checked_ == checked) return;
        checked_ = checked;
        Repaint();
    }

    void OnRelease(LPARAM point) {
        if (GetCapture() != window_) return;
        const bool clicked = pressed_ && IsInside(point);
        ReleaseCapture();
        SetPressed(false);
        if (clicked) Click();
    }

    void Click() {
        if (Kind() == BS_AUTOCHECKBOX) SetChecked(!checked_);
        if (Kind() == BS_AUTORADIOBUTTON) {
            SetChecked(true);
            for (const HWND other : ControlGroup(window_))
                if (other != window_ && IsRadioButton(other))
                    SendMessageW(other, BM_SETCHECK, BST_UNCHECKED, 0);
        }
        SendCommand(BN_CLICKED);
    }

    SIZE TextSize() const {
        const std::u16string text = WindowText(window_);
        const HDC context = CreateCompatibleDC(nullptr);
        SelectObject(context, Font());
        RECT rect{};
        DrawTextW(context, text.c_str(), static_cast<int>(text.size()), &rect,
                  DT_CALCRECT | DT_SINGLELINE);
        DeleteDC(context);
        return {rect.right, rect.bottom};
    }

    SIZE IdealSize() const {
        const SIZE text = TextSize();
        if (IsPush())
            return {text.cx + 2 * Scaled(2 * kFaceMargin), text.cy + 2 * Scaled(kFaceMargin)};
        return {text.cx + MarkSize() + Scaled(kMarkGap) + Scaled(kTextEnd),
                std::max<LONG>(text.cy, MarkSize())};
    }

    Look PushLook() const {
        Look look = PresentLook();
        look.pressed = pressed_;
        look.is_default = Kind() == BS_DEFPUSHBUTTON;
        return look;
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const RECT client = ClientRect();
        PaintGround(context, client, IsPush() ? WM_CTLCOLORBTN : WM_CTLCOLORSTATIC);
        if (IsPush())
            PaintPush(context, client);
        else
            PaintMark(context, client);
    }

    // The parent shows through a transparent button, unless it gives a ground of its own.
    void PaintGround(HDC context, const RECT& place, UINT question) const {
        const HBRUSH ground = AskColors(window_, question, context);
        const bool isOwn = ground != StockSolidBrush(Colors().window);
        if (!isOwn && WindowExStyle(window_) & WS_EX_TRANSPARENT) return;
        if (!isOwn && IsPush())
            PaintGroundBelow(window_, context);
        else
            FillRect(context, &place, ground);
    }

    void PaintPush(HDC context, const RECT& client) const {
        const Look look = PushLook();
        DrawButtonFace(context, client, look);
        RECT inside = Shrunk(client, Scaled(kFaceMargin), 0);
        if (PaintImage(context, inside, look)) return;
        if (shield_) {
            const int size = GetSystemMetrics(SM_CXSMICON);
            const int top = (client.bottom - size) / 2;
            DrawSymbol(context, {inside.left, top, inside.left + size, top + size}, Symbol::shield);
            inside.left += size + Scaled(kMarkGap);
        }
        PaintText(context, inside, DT_CENTER);
    }

    // A picture beside the text takes its room from it, one in the middle replaces it: true.
    bool PaintImage(HDC context, RECT& inside, Look look) const {
        int width = 0, height = 0;
        if (!ImageList_GetIconSize(images_.himl, &width, &height)) return false;
        int image = look.disabled ? 3 : look.pressed ? 2 : look.hot ? 1 : look.is_default ? 4 : 0;
        if (image >= ImageList_GetImageCount(images_.himl)) image = 0;
        const int top = (inside.top + inside.bottom - height) / 2;
        int left = inside.left + images_.margin.left;
        if (images_.uAlign == BUTTON_IMAGELIST_ALIGN_RIGHT) {
            left = inside.right - images_.margin.right - width;
            inside.right = left - Scaled(kMarkGap);
        } else if (images_.uAlign == BUTTON_IMAGELIST_ALIGN_CENTER) {
            left = (inside.left + inside.right - width) / 2;
        } else {
            inside.left = left + width + Scaled(kMarkGap);
        }
        ImageList_Draw(images_.himl, image, context, left, top, ILD_NORMAL);
        return images_.uAlign == BUTTON_IMAGELIST_ALIGN_CENTER;
    }

    void PaintMark(HDC context, const RECT& client) const {
        Look look = PresentLook();
        look.pressed = pressed_;
        look.focused = false;  // the ring round the text says it
        const RECT mark{0, 0, MarkSize(), client.bottom};
        if (Kind() == BS_AUTORADIOBUTTON)
            DrawRadioMark(context, mark, checked_, look);
        else
            DrawCheckMark(context, mark, checked_, look);
        const RECT text{mark.right + Scaled(kMarkGap), 0, client.right, client.bottom};
        const RECT drawn = PaintText(context, text, DT_LEFT);
        if (!IsFocused() || IsEmpty(drawn)) return;
        DrawFocusRing(context, Common(Shrunk(drawn, -Scaled(kTextEnd), -1), client));
    }

    // The text in the middle of the height; gives back the place it takes.
    RECT PaintText(HDC context, const RECT& place, UINT align) const {
        const std::u16string text = WindowText(window_);
        const int length = static_cast<int>(text.size());
        const UINT format = align | (HasStyle(BS_MULTILINE) ? DT_WORDBREAK : DT_SINGLELINE);
        RECT rect = place;
        DrawTextW(context, text.c_str(), length, &rect, format | DT_CALCRECT);
        const LONG width = std::min(rect.right - rect.left, place.right - place.left);
        const LONG height = rect.bottom - rect.top;
        const LONG top = place.top + (place.bottom - place.top - height) / 2;
        const LONG left = align == DT_CENTER ? (place.left + place.right - width) / 2 : place.left;
        RECT drawn{left, top, left + width, top + height};
        DrawTextW(context, text.c_str(), length, &drawn, format);
        return drawn;
    }

    void PaintGroup(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const SIZE text = TextSize();
        RECT frame = ClientRect();
        const int start = Scaled(kCaptionStart);
        const int gap = text.cx ? Scaled(kCaptionGap) : 0;
        PaintGround(context, {start - gap, 0, start + text.cx + gap, text.cy}, WM_CTLCOLORSTATIC);
        frame.top = text.cy / 2;
        DrawGroupFrame(context, frame, start - gap, start + text.cx + gap);
        const std::u16string caption = WindowText(window_);
        RECT place{start, 0, ClientRect().right - start, text.cy};
        DrawTextW(context, caption.c_str(), static_cast<int>(caption.size()), &place,
                  DT_SINGLELINE | DT_END_ELLIPSIS);
    }

    bool checked_ = false;
    bool pressed_ = false;
    bool shield_ = false;
    BUTTON_IMAGELIST images_{};  // the list is the caller's
};

const bool registered = RegisterControl<Button>(u"Button", CS_DBLCLKS);

}  // namespace

BOOL CheckRadioButton(HWND dialog, int first, int last, int checked) {
    for (const HWND child : ChildWindows(dialog)) {
        const int id = GetDlgCtrlID(child);
        if (id >= first && id <= last)
            SendMessageW(child, BM_SETCHECK, id == checked ? BST_CHECKED : BST_UNCHECKED, 0);
    }
    return IsWindow(dialog);
}
