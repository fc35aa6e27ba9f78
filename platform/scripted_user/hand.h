// What the steps of a script are made of: finding a control and feeding input to it. Only for the
// files of this folder.
#pragma once

#include <stdexcept>

#include "platform/drawing/regions.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input_events.h"

// Why a step can't be done.
class Impossible : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The control, if the user can see it; else the step is impossible.
HWND Need(const ControlName& control);
// The index of a row in a combo box, list box or tab control.
int FindRow(HWND control, const RowName& row);

inline POINT Middle(const RECT& rect) {
    return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
}
POINT MiddleOf(HWND control);

// Points are in the control's client area.
void MoveMouseTo(HWND control, POINT point);
inline void MoveMouseTo(HWND control) {
    MoveMouseTo(control, MiddleOf(control));
}
void ClickMouse(int clicks);
void ClickAt(HWND control, POINT point);
inline void ClickAt(HWND control) {
    ClickAt(control, MiddleOf(control));
}
void ClickScrollArrow(HWND control, bool down);

void PressKey(int key, Modifiers modifiers = {});
void TypeText(const std::u16string& text);
