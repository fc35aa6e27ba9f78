// The one look of all controls: its colours, and its shapes, drawn smoothly at any resolution.
#pragma once

#include "platform/types/basic_types.h"

struct Palette {
    COLORREF window;  // dialogs and pages
    COLORREF field;   // edits and lists
    COLORREF text;
    COLORREF disabled_text;
    COLORREF border;  // fields and buttons
    COLORREF hot_border;
    COLORREF line;  // group frames and separators
    COLORREF button;
    COLORREF hot_button;
    COLORREF pressed_button;
    COLORREF disabled_face;  // buttons and fields
    COLORREF accent;         // ticks, focus, default button, slider thumb
    COLORREF hot_accent;
    COLORREF pressed_accent;
    COLORREF on_accent;  // ticks and text on the accent colour
    COLORREF selection;  // chosen rows, with ordinary text on them
    COLORREF hot_row;
    COLORREF link;
    COLORREF tip;
    COLORREF caption;  // title bars
};
// Changes show with the next painting.
Palette& Colors();

// The same colours by the platform's COLOR_ numbers.
COLORREF SystemColor(int index);

// A length given for 96 dpi, at the screen's dpi.
int Scaled(int length);

// What a part of a control looks like at the moment.
struct Look {
    bool hot = false;
    bool pressed = false;
    bool focused = false;
    bool disabled = false;
    bool is_default = false;  // the button that Enter presses
};

// Faces fill their rectangle, whose corners keep what was there. None of them draws text.
void DrawButtonFace(HDC context, const RECT& rect, Look look);
// Border and ground of edits, lists and closed combo boxes.
void DrawField(HDC context, const RECT& rect, Look look);
// Only the border of the same, for fields with a ground of their own.
void DrawFieldBorder(HDC context, const RECT& rect, Look look);

// Side of a check box and of a radio button. Both are drawn in the middle of their rectangle.
int MarkSize();
void DrawCheckMark(HDC context, const RECT& rect, bool checked, Look look);
void DrawRadioMark(HDC context, const RECT& rect, bool checked, Look look);

enum class Direction { up, down, left, right };  // as seen
// A small arrow in the middle of the rectangle: combo boxes, up-downs, scroll bars.
void DrawArrow(HDC context, const RECT& rect, Direction direction, Look look);
void DrawScrollTrack(HDC context, const RECT& rect);
void DrawScrollThumb(HDC context, const RECT& rect, Look look);

// A group's frame, open between `gap_left` and `gap_right` for its caption; the line runs along
// the rectangle's top.
void DrawGroupFrame(HDC context, const RECT& rect, int gap_left, int gap_right);

// The ring round what has the focus: along the rectangle's edge.
void DrawFocusRing(HDC context, const RECT& rect);
// Ground of a row in a list.
void DrawRow(HDC context, const RECT& rect, bool selected, Look look);

// A tab, and the frame of the page below. Paint the frame first: the selected tab is open at its
// bottom and, when it reaches one line into the page, joins it.
void DrawTab(HDC context, const RECT& rect, bool selected, Look look);
void DrawTabPage(HDC context, const RECT& rect);

void DrawSliderChannel(HDC context, const RECT& rect, Look look);
void DrawSliderThumb(HDC context, const RECT& rect, Look look);

void DrawTipFrame(HDC context, const RECT& rect);
// Frame and title bar of a dialog, without its text; and the cross of its close box.
void DrawDialogFrame(HDC context, const RECT& rect, int caption_height);
void DrawCloseBox(HDC context, const RECT& rect, Look look);

// Symbols of message boxes, balloons and buttons that ask for higher rights.
enum class Symbol { information, question, warning, error, shield };
void DrawSymbol(HDC context, const RECT& rect, Symbol symbol);

// Platform calls of controls that draw themselves in the old way.
inline constexpr UINT EDGE_RAISED = 0x5;
inline constexpr UINT EDGE_SUNKEN = 0xA;
inline constexpr UINT BF_RECT = 0xF;
BOOL DrawEdge(HDC context, RECT* rect, UINT edge, UINT flags);
BOOL DrawFocusRect(HDC context, const RECT* rect);
