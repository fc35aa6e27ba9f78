#include "platform/controls/static_text.h"

#include "platform/controls/control.h"
#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/surface.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/window_place.h"

namespace {

UINT TextFormat(DWORD style) {
    UINT format = DT_LEFT;
    if ((style & SS_TYPEMASK) == SS_CENTER) format = DT_CENTER;
    if ((style & SS_TYPEMASK) == SS_RIGHT) format = DT_RIGHT;
    if (style & SS_NOPREFIX) format |= DT_NOPREFIX;
    if (style & SS_EDITCONTROL) format |= DT_EDITCONTROL;
    const DWORD ellipsis = style & SS_WORDELLIPSIS;
    if (ellipsis == SS_WORDELLIPSIS) format |= DT_WORD_ELLIPSIS;
    if (ellipsis == SS_ENDELLIPSIS) format |= DT_END_ELLIPSIS;
    if (style & SS_CENTERIMAGE) format |= DT_VCENTER;
    return format | (ellipsis || style & SS_CENTERIMAGE ? DT_SINGLELINE : DT_WORDBREAK);
}

class StaticText : Control {
public:
    explicit StaticText(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_NCHITTEST:
                return HasStyle(SS_NOTIFY) ? HTCLIENT : HTTRANSPARENT;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                if (HasStyle(SS_NOTIFY)) SendCommand(STN_CLICKED);
                return 0;
            case WM_MOUSEMOVE:
            case WM_MOUSELEAVE:
            case WM_SETFOCUS:
            case WM_KILLFOCUS:
                return DefWindowProcW(window_, message, wParam, lParam);
            case WM_GETDLGCODE:
                return DLGC_STATIC;
            case STM_SETICON:
                return reinterpret_cast<LRESULT>(
                    TakePicture(IMAGE_ICON, reinterpret_cast<HANDLE>(wParam)));
            case STM_SETIMAGE:
                return reinterpret_cast<LRESULT>(
                    TakePicture(static_cast<UINT>(wParam), reinterpret_cast<HANDLE>(lParam)));
            case STM_GETICON:
                return reinterpret_cast<LRESULT>(pictureKind_ == IMAGE_ICON ? picture_ : nullptr);
            case STM_GETIMAGE:
                return reinterpret_cast<LRESULT>(pictureKind_ == wParam ? picture_ : nullptr);
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    SIZE PictureSize() const {
        if (pictureKind_ == IMAGE_ICON) {
            const Surface* icon = IconSurface(static_cast<HICON>(picture_));
            return icon ? SIZE{icon->Width(), icon->Height()} : SIZE{};
        }
        BITMAP bitmap{};
        GetObjectW(picture_, sizeof bitmap, &bitmap);
        return {bitmap.bmWidth, bitmap.bmHeight};
    }

    HANDLE TakePicture(UINT kind, HANDLE picture) {
        const HANDLE earlier = picture_;
        picture_ = picture;
        pictureKind_ = kind;
        const SIZE size = PictureSize();
        if (size.cx && size.cy && !HasStyle(SS_CENTERIMAGE))
            SetWindowPos(window_, nullptr, 0, 0, size.cx, size.cy,
                         SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
        Repaint();
        return earlier;
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const HBRUSH ground = AskColors(window_, WM_CTLCOLORSTATIC, context);
        const RECT client = ClientRect();
        FillRect(context, &client, ground);
        const DWORD kind = Style() & SS_TYPEMASK;
        if (kind == SS_ICON || kind == SS_BITMAP)
            PaintPicture(context, client);
        else
            PaintText(context, client);
    }

    void PaintText(HDC context, RECT client) const {
        const std::u16string text = WindowText(window_);
        DrawTextW(context, text.c_str(), static_cast<int>(text.size()), &client,
                  TextFormat(Style()));
    }

    void PaintPicture(HDC context, const RECT& client) const {
        const SIZE size = PictureSize();
        if (!size.cx || !size.cy) return;
        POINT place{};
        if (HasStyle(SS_CENTERIMAGE))
            place = {(client.right - size.cx) / 2, (client.bottom - size.cy) / 2};
        if (pictureKind_ == IMAGE_ICON) {
            DrawIconEx(context, place.x, place.y, static_cast<HICON>(picture_), size.cx, size.cy, 0,
                       nullptr, DI_NORMAL);
            return;
        }
        const HDC memory = CreateCompatibleDC(context);
        SelectObject(memory, picture_);
        BitBlt(context, place.x, place.y, size.cx, size.cy, memory, 0, 0, SRCCOPY);
        DeleteDC(memory);
    }

    HANDLE picture_ = nullptr;  // the caller's
    UINT pictureKind_ = IMAGE_ICON;
};

const bool registered = RegisterControl<StaticText>(u"Static", CS_DBLCLKS);

}  // namespace
