/*
 * Draws a static control as a link and gives it the pointer, focus and Enter key of one.
 * ProcessWindowMessage routes each listed message to its handler and reports the others as not
 * handled, so they go on to the control beneath. The paint, press and cursor handlers share
 * GetTextRect, so the focus ring, the clickable area and the hand cursor agree. Changes of the
 * visited flag or the focus only invalidate the window, and OnPaint reads the state afresh.
 */
#include "platform/window_library/hyperlink.h"

#include "platform/controls/control.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"

namespace {

constexpr ObjectClass kClass{.name = u"HyperLink", .base = u"Static"};

// A null font stands for the stock GUI font. The caller owns the new font and has to delete it.
HFONT CreateUnderlined(HFONT font) {
    LOGFONTW description{};
    GetObjectW(font ? font : GetStockObject(DEFAULT_GUI_FONT), sizeof description, &description);
    description.lfUnderline = TRUE;
    return CreateFontIndirectW(&description);
}

}  // namespace

HWND CHyperLink::Create(HWND parent, const RECT* rect, LPCWSTR text, DWORD style, DWORD exStyle,
                        UINT id) {
    return CWindowImpl::Create(kClass, parent, rect, text, style, exStyle, id);
}

BOOL CHyperLink::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                      LRESULT& result, DWORD mapId) {
    // WM_SETFOCUS and WM_KILLFOCUS are neighbours, 7 and 8, so one range entry takes both.
    // WM_NCHITTEST is answered with HTCLIENT because a plain static control calls itself
    // transparent, and the mouse would go to the parent.
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CHyperLink::OnPaint>(WM_PAINT),
        MessageTo<&CHyperLink::OnLButtonDown>(WM_LBUTTONDOWN),
        MessageTo<&CHyperLink::OnSetCursor>(WM_SETCURSOR),
        MessageTo<&CHyperLink::OnFocusChange>(WM_SETFOCUS, WM_KILLFOCUS),
        MessageTo<&CHyperLink::OnGetDlgCode>(WM_GETDLGCODE),
        MessageTo<&CHyperLink::OnHitTest>(WM_NCHITTEST),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CHyperLink::SetVisited(bool visited) {
    visited_ = visited;
    InvalidateRect(m_hWnd, nullptr, TRUE);
}

RECT CHyperLink::GetTextRect() const {
    RECT client{};
    GetClientRect(m_hWnd, &client);
    const std::u16string text = WindowText(m_hWnd);
    const HDC context = CreateCompatibleDC(nullptr);
    // A new memory context holds the system font, which would measure the text wrongly.
    SelectObject(context, reinterpret_cast<HFONT>(SendMessageW(m_hWnd, WM_GETFONT, 0, 0)));
    RECT rect = client;
    DrawTextW(context, text.c_str(), static_cast<int>(text.size()), &rect,
              DT_CALCRECT | DT_WORDBREAK);
    DeleteDC(context);
    return Common(rect, client);
}

void CHyperLink::OnPaint(WPARAM given, LPARAM) {
    const auto font = reinterpret_cast<HFONT>(SendMessageW(m_hWnd, WM_GETFONT, 0, 0));
    const HFONT underlined = CreateUnderlined(font);
    {
        const ControlPaint context(m_hWnd, given, underlined);
        RECT client{};
        GetClientRect(m_hWnd, &client);
        FillRect(context, &client, AskColors(m_hWnd, WM_CTLCOLORSTATIC, context));
        // Set after the colours were asked for, so the link's colour has the last word. A disabled
        // link keeps the context's text colour.
        if (IsWindowEnabled(m_hWnd)) SetTextColor(context, visited_ ? m_visitedColor : m_linkColor);
        const std::u16string text = WindowText(m_hWnd);
        DrawTextW(context, text.c_str(), static_cast<int>(text.size()), &client, DT_WORDBREAK);
        if (GetFocus() == m_hWnd) DrawFocusRing(context, GetTextRect());
    }
    // The block above has ended the paint object by now; a font should not be deleted while a
    // device context still holds it.
    DeleteObject(underlined);
}

void CHyperLink::OnLButtonDown(WPARAM, LPARAM point) {
    if (!Contains(GetTextRect(), PointIn(point))) return;
    SetFocus(m_hWnd);
    // With the capture, the release arrives here even if the pointer has left the window. Nothing
    // in this class gives the capture back, so that is left to the handler of WM_LBUTTONUP.
    SetCapture(m_hWnd);
}

void CHyperLink::OnSetCursor() {
    // WM_SETCURSOR carries no position, so the pointer is asked for and turned from screen into
    // client coordinates.
    POINT mouse{};
    GetCursorPos(&mouse);
    ScreenToClient(m_hWnd, &mouse);
    SetCursor(LoadCursorW(nullptr, Contains(GetTextRect(), mouse) ? IDC_HAND : IDC_ARROW));
}

// Enter follows the link, where it would otherwise press the dialog's default button.
LRESULT CHyperLink::OnGetDlgCode(WPARAM key, LPARAM) {
    // Tab and the arrow keys are not claimed and still move through the dialog.
    return DLGC_WANTCHARS | (key == VK_RETURN ? DLGC_WANTALLKEYS : 0);
}

void CHyperLink::OnFocusChange() {
    InvalidateRect(m_hWnd, nullptr, TRUE);
}
