// How every control of the driver is made: text and tip from its description, at a place in pixels.
#pragma once

#include "platform/types/basic_types.h"

class CWindowImpl;
class IToolTipSupport;
struct ControlDesc;

// What all controls of a page or dialog share.
struct ControlParent {
    HWND window = nullptr;
    HFONT font = nullptr;
    IToolTipSupport* tips = nullptr;  // null: the controls have no tips
};

// Controls that need no object: a handle does.
enum class ControlKind : BYTE {
    StaticText,
    FramedStatic,
    GroupBox,
    PushButton,
    Edit,
    MultiLineEdit,  // without a frame
    MultiLineEditFramed,
    MultiLineEditScroll,
    UpDown,  // takes the edit made just before
    ListBox,
    ListView,
    DateTimePicker,
};
// Null when the window can't be made.
HWND CreateControl(ControlKind kind, const ControlParent& parent, const ControlDesc& description,
                   const RECT& rect, UINT id);

// For the classes of this folder: a standard control, and an object that answers its messages.
struct ControlStyle {
    LPCWSTR className;
    DWORD style;
    DWORD exStyle;
};
HWND CreateControl(const ControlStyle& type, const ControlParent& parent,
                   const ControlDesc& description, const RECT& rect, UINT id);
HWND CreateControl(CWindowImpl& object, const ControlStyle& type, const ControlParent& parent,
                   const ControlDesc& description, const RECT& rect, UINT id);

// Whether the system's version is that one or a later one.
bool IsSystemAtLeast(DWORD major, DWORD minor);
