#include "controls/hyperlink.h"

#include "platform/drawing/regions.h"
#include "platform/windows/input.h"

void CHyperLinkBase::SetTargetCallback(TargetCallback callback, void* context) {
    m_callback = callback;
    m_context = context;
}

bool CHyperLinkBase::Execute() {
    const HWND owner = GetParent(GetWindow());
    std::u16string target = m_target;
    if (m_callback && m_context) {
        // It comes from outside: it may name a page, never a program.
        std::u16string answer = m_callback(m_context, owner, target.c_str());
        if (IsWebAddress(answer)) target = std::move(answer);
    }
    return m_links.Follow(owner, target);
}

HWND CFHyperLink::Create(const ControlParent& parent, const ControlDesc& description,
                         const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"STATIC", WS_CHILD | WS_VISIBLE | WS_TABSTOP,
                                  WS_EX_NOPARENTNOTIFY};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

BOOL CFHyperLink::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                       LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CFHyperLink::OnLButtonUp>(WM_LBUTTONUP),
        MessageTo<&CFHyperLink::OnChar>(WM_CHAR),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CHyperLink::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFHyperLink::OnLButtonUp(WPARAM, LPARAM point) {
    if (GetCapture() != m_hWnd) return;
    ReleaseCapture();
    if (Contains(GetTextRect(),
                 {static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))}))
        Follow();
}

void CFHyperLink::OnChar(WPARAM character, LPARAM) {
    if (character == VK_RETURN || character == VK_SPACE) Follow();
}

void CFHyperLink::Follow() {
    if (Execute()) SetVisited(true);
}

HWND CFHyperLinkButton::Create(const ControlParent& parent, const ControlDesc& description,
                               const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"BUTTON", WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_PUSHBUTTON,
                                  WS_EX_NOPARENTNOTIFY};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

BOOL CFHyperLinkButton::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        ReflectedCommandTo<&CFHyperLinkButton::OnClick>(BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}
