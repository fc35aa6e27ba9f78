// What all controls are made of. For the files of this folder, dialogs/ and window_library/ only.
#pragma once

#include <vector>

#include "platform/drawing/regions.h"
#include "platform/drawing/theme.h"
#include "platform/windows/window_class.h"
#include "platform/windows/window_tree.h"

// Registers a control's window class. Called from a static initialiser of the control's file, so
// that loading the library is enough.
template <class Object>
bool RegisterControl(LPCWSTR name, UINT style = 0) {
    WNDCLASSEXW data{};
    data.cbSize = sizeof data;
    data.style = style;
    data.lpfnWndProc = ObjectProcedure<Object>;
    data.lpszClassName = name;
    return RegisterClassExW(&data) != 0;
}

// The place that a mouse message carries.
constexpr POINT PointIn(LPARAM lParam) {
    const auto bits = static_cast<ULONG_PTR>(lParam);
    return {static_cast<SHORT>(LOWORD(bits)), static_cast<SHORT>(HIWORD(bits))};
}

class Control {
protected:
    explicit Control(HWND window) : window_(window) {}

    DWORD Style() const { return WindowStyle(window_); }
    bool HasStyle(DWORD bits) const { return (Style() & bits) == bits; }
    bool IsDisabled() const { return !IsWindowEnabled(window_); }
    bool IsFocused() const;
    HFONT Font() const;  // never null
    RECT ClientRect() const;
    // How the control looks with the mouse and the focus where they are.
    Look PresentLook() const {
        return {.hot = hot_, .focused = IsFocused(), .disabled = IsDisabled()};
    }

    // Focus and mouse for a press. False: whoever heard of the focus has taken the mouse away, as a
    // dialog does that opens.
    bool TakePress() const { return TakePress(window_); }
    bool TakePress(HWND focus) const;

    void Repaint() const;
    void Repaint(const RECT& area) const;

    // WM_COMMAND and WM_NOTIFY to the parent, and the parent's answer. The parent may end the
    // control meanwhile.
    LRESULT SendCommand(WORD code) const;
    LRESULT SendNotify(UINT code) const;
    LRESULT SendNotify(UINT code, NMHDR& record) const;

    // What all controls do alike: font, text, colours of the state, repainting.
    LRESULT OnCommonMessage(UINT message, WPARAM wParam, LPARAM lParam);

    const HWND window_;
    bool hot_ = false;  // the mouse is over the control

private:
    HFONT font_ = nullptr;  // somebody else's
};

// The context in which a control paints itself: the one that came with WM_PAINT, or that of
// BeginPaint. The control's font is selected and text is drawn without a background.
class ControlPaint {
public:
    ControlPaint(HWND window, WPARAM given, HFONT font);
    ~ControlPaint();
    ControlPaint(const ControlPaint&) = delete;
    ControlPaint& operator=(const ControlPaint&) = delete;

    operator HDC() const { return context_; }
    // The part that has to be painted.
    const RECT& Area() const { return area_; }

private:
    HWND window_;
    HDC context_;
    RECT area_{};
    HGDIOBJ earlierFont_;
    bool begun_;
};

// The controls from the last group mark (WS_GROUP) up to the next one, in the order of their
// creation. Radio buttons exclude each other within it, arrow keys move within it.
std::vector<HWND> ControlGroup(HWND control);

// Asks the parent for a control's colours by one of the WM_CTLCOLOR… messages, which also sets the
// context's text colour. Never null: a parent without an opinion gets the look of the layer.
HBRUSH AskColors(HWND control, UINT message, HDC context);
