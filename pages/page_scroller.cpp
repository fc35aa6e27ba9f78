#include "pages/page_scroller.h"

#include <algorithm>

#include "controls/tooltips.h"
#include "platform/windows/messages.h"
#include "platform/windows/scrolling.h"
#include "platform/windows/window_place.h"

void PageScroller::Start(HWND page, CToolTips& tips, int range, int step) {
    m_page = page;
    m_tips = &tips;
    m_range = range;
    m_step = step;
    ShowScrollBar(m_page, SB_VERT, TRUE);
    UpdateBar();
}

void PageScroller::UpdateBar() const {
    const SCROLLINFO info{sizeof info,
                          SIF_RANGE | SIF_PAGE | SIF_POS,
                          0,
                          m_range + m_step - 1,
                          static_cast<UINT>(m_step),
                          m_position,
                          0};
    SetScrollInfo(m_page, SB_VERT, &info, TRUE);
}

void PageScroller::ScrollTo(int position) {
    if (!m_page) return;
    position = std::clamp(position, 0, m_range);
    ScrollWindowEx(m_page, 0, m_position - position, nullptr, nullptr, nullptr, nullptr,
                   SW_SCROLLCHILDREN | SW_INVALIDATE | SW_ERASE);
    m_tips->MoveAreas(0, m_position - position);
    m_position = position;
    UpdateBar();
}

void PageScroller::OnScroll(WORD code, SHORT position) {
    switch (code) {
        case SB_LINEUP:
            return ScrollTo(m_position - 1);
        case SB_LINEDOWN:
            return ScrollTo(m_position + 1);
        case SB_PAGEUP:
            return ScrollTo(m_position - m_step);
        case SB_PAGEDOWN:
            return ScrollTo(m_position + m_step);
        case SB_THUMBPOSITION:
        case SB_THUMBTRACK:
            return ScrollTo(position);
        case SB_TOP:
            return ScrollTo(0);
        case SB_BOTTOM:
            return ScrollTo(m_range);
    }
}

void PageScroller::OnWheel(SHORT delta) {
    ScrollTo(m_position - delta / WHEEL_DELTA * m_step);
}

// A control that is partly in view already stays where it is.
void PageScroller::Show(HWND control) {
    RECT page{};
    RECT place{};
    GetWindowRect(m_page, &page);
    GetWindowRect(control, &place);
    if (place.top >= page.bottom) ScrollTo(m_position + place.bottom - page.bottom);
    if (place.bottom <= page.top) ScrollTo(m_position + place.top - page.top);
}
