/*
 * Leaves one kind of icon to the static control and paints the other itself, with two pictures
 * blended on a timer. SetIcon and SetBlinkIcon set up the state, OnBlinkTimer moves the opacities
 * on, Repaint asks for a new drawing, and OnPaint picks plain or blended drawing by
 * m_blinkOpacity. To blink over a new picture, call SetIcon before SetBlinkIcon, as SetIcon stops
 * the timer and sets that opacity back to 0.
 */
#include "controls/status_icon.h"

#include "platform/drawing/device_context.h"
#include "platform/drawing/icons.h"
#include "platform/windows/painting.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"

namespace {

constexpr ControlStyle kIconStyle{u"STATIC", WS_CHILD | WS_VISIBLE | SS_ICON | SS_NOTIFY,
                                  WS_EX_NOPARENTNOTIFY};

// The second picture comes and goes, percent by step.
constexpr int kBlinkOpacities[] = {30, 60, 70, 60, 30, 20};
constexpr int kBlinkSteps = std::size(kBlinkOpacities);
constexpr UINT_PTR kBlinkTimer = 1;
constexpr UINT kBlinkTime = 120;

IconHolder LoadPicture(WORD id) {
    return LoadIconImage(id, IconStore::ResourceLibrary, {CBlinkIcon::kSize, CBlinkIcon::kSize});
}

void DrawPlain(HDC target, HICON icon) {
    if (icon)
        DrawIconEx(target, 0, 0, icon, CBlinkIcon::kSize, CBlinkIcon::kSize, 0, nullptr,
                   DI_NORMAL | DI_COMPAT | DI_NOMIRROR);
}

// Only the colour bitmap is drawn, and its own alpha decides what is transparent. False means that
// nothing was blended, as for a null icon.
bool DrawBlended(HDC target, HICON icon, int opacity) {
    ICONINFO parts{};
    if (!GetIconInfo(icon, &parts)) return false;
    const HDC source = CreateCompatibleDC(target);
    SelectObject(source, parts.hbmColor);
    // Percent to byte: 70 becomes 178, 100 becomes 255.
    const BLENDFUNCTION blending{AC_SRC_OVER, 0, static_cast<BYTE>(opacity * 255 / 100),
                                 AC_SRC_ALPHA};
    const bool isDrawn = AlphaBlend(target, 0, 0, CBlinkIcon::kSize, CBlinkIcon::kSize, source, 0,
                                    0, CBlinkIcon::kSize, CBlinkIcon::kSize, blending);
    // A bitmap can't be deleted while a context holds it, so the context goes first. Both bitmaps
    // are copies made by GetIconInfo.
    DeleteDC(source);
    DeleteObject(parts.hbmColor);
    DeleteObject(parts.hbmMask);
    return isDrawn;
}

}  // namespace

HWND CFIconEx::Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                      UINT id) {
    m_hWnd = CreateControl(kIconStyle, parent, description, rect, id);
    return m_hWnd;
}

void CFIconEx::SetIcon(IconHolder icon) {
    // The control gets the new icon before the assignment destroys the old one.
    CStaticT::SetIcon(icon.get());
    m_icon = std::move(icon);
}

HWND CBlinkIcon::Create(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) {
    return CreateControl(*this, kIconStyle, parent, description, rect, id);
}

void CBlinkIcon::SetIcon(WORD id) {
    StopBlinking();
    m_steadyOpacity = 100;
    m_blinkOpacity = 0;
    m_steadyIcon = LoadPicture(id);
    Repaint();
}

void CBlinkIcon::SetBlinkIcon(WORD id) {
    StopBlinking();
    // An id that the library lacks keeps the earlier second picture.
    if (IconHolder icon = LoadPicture(id)) m_blinkIcon = std::move(icon);
    SetTimer(m_hWnd, kBlinkTimer, kBlinkTime, nullptr);
}

void CBlinkIcon::StopBlinking() {
    KillTimer(m_hWnd, kBlinkTimer);
    m_blinkStep = 0;
}

BOOL CBlinkIcon::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                      LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CBlinkIcon::OnPaint>(WM_PAINT),
        MessageTo<&CBlinkIcon::OnEraseBackground>(WM_ERASEBKGND),
        MessageTo<&CBlinkIcon::OnBlinkTimer>(WM_TIMER),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CBlinkIcon::OnBlinkTimer() {
    // 100 goes to 70, then to 50, and stays there.
    m_steadyOpacity = m_steadyOpacity == 100 ? 70 : 50;
    // The step moves before it's read, so the blinking starts at 60, and 30 comes after 20.
    m_blinkStep = (m_blinkStep + 1) % kBlinkSteps;
    m_blinkOpacity = kBlinkOpacities[m_blinkStep];
    Repaint();
}

// The ground behind the picture is the parent's.
void CBlinkIcon::Repaint() const {
    const RECT place = RectInParent(m_hWnd);
    InvalidateRect(GetParent(m_hWnd), &place, TRUE);
}

void CBlinkIcon::OnPaint(WPARAM given, LPARAM) {
    PAINTSTRUCT paint{};
    // A context that comes with the message is drawn on as it is; BeginPaint and EndPaint are a
    // pair for the other case.
    const HDC context = given ? reinterpret_cast<HDC>(given) : BeginPaint(m_hWnd, &paint);
    // Systems before 5.1 can't blend.
    if (m_blinkOpacity == 0 || !IsSystemAtLeast(5, 1))
        DrawPlain(context, m_steadyIcon.get());
    else if (DrawBlended(context, m_steadyIcon.get(), m_steadyOpacity))
        DrawBlended(context, m_blinkIcon.get(), m_blinkOpacity);
    else
        DrawPlain(context, m_blinkIcon.get());
    if (!given) EndPaint(m_hWnd, &paint);
}
