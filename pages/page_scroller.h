// Scrolling of a page that is higher than the screen.
#pragma once

#include "platform/types/basic_types.h"

class CToolTips;

class PageScroller {
public:
    // The range is what doesn't fit, the step what one page-down or one notch of the wheel moves;
    // both in pixels. The page's tips move along.
    void Start(HWND page, CToolTips& tips, int range, int step);

    int GetPosition() const { return m_position; }

    void OnScroll(WORD code, SHORT position);
    void OnWheel(SHORT delta);
    // Brings a control into view that the user has reached by keyboard.
    void Show(HWND control);

private:
    void ScrollTo(int position);
    void UpdateBar() const;

    HWND m_page = nullptr;  // null: the page doesn't scroll
    CToolTips* m_tips = nullptr;
    int m_range = 0;
    int m_step = 0;
    int m_position = 0;
};
