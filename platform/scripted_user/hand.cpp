/*
 * Carries out a user's movements by feeding mouse and key events, once it is clear that a user
 * could make them. Need, FindRow and ClickAt throw Impossible where that isn't so, and ClickAt
 * does it before the mouse has moved. Except for ClickScrollArrow, the functions here leave the
 * delivery of messages to their callers.
 */
#include "platform/scripted_user/hand.h"

#include "platform/scripted_user/list_rows.h"
#include "platform/windows/input.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

// Each parent up the chain clips what lies in it, so the point must be inside the client area of
// all of them.
bool IsScrolledAway(HWND control, POINT screen) {
    for (HWND parent = GetAncestor(control, GA_PARENT); parent;
         parent = GetAncestor(parent, GA_PARENT)) {
        RECT client{};
        GetClientRect(parent, &client);
        MapWindowPoints(parent, nullptr, &client);
        if (!Contains(client, screen)) return true;
    }
    return false;
}

}  // namespace

HWND Need(const ControlName& control) {
    const HWND window = control.Find();
    if (!window) throw Impossible("there is no such control");
    if (!IsWindowVisible(window)) throw Impossible("the control is hidden");
    return window;
}

int FindRow(HWND control, const RowName& row) {
    // Of rows with the same text the first one wins. An index outside the list throws just like an
    // unknown text.
    for (int i = 0; i < CountRows(control); ++i)
        if (row.IsText() ? ReadRow(control, i).text == row.text() : i == row.index()) return i;
    throw Impossible("there is no such row");
}

POINT MiddleOf(HWND control) {
    RECT client{};
    GetClientRect(control, &client);
    return Middle(client);
}

void MoveMouseTo(HWND control, POINT point) {
    ClientToScreen(control, &point);
    FeedMouseMove(point);
}

void ClickMouse(int clicks) {
    // Each event carries its number in the series: a double click is press 1, release 1, press 2,
    // release 2.
    for (int i = 1; i <= clicks; ++i) {
        FeedMouseButton(MouseButton::Left, true, i);
        FeedMouseButton(MouseButton::Left, false, i);
    }
}

void ClickAt(HWND control, POINT point) {
    POINT screen = point;
    ClientToScreen(control, &screen);
    if (IsScrolledAway(control, screen)) throw Impossible("the control is scrolled out of sight");
    // Top-level windows are compared, not the controls, so another child of the same window at
    // that point is no obstacle.
    if (GetAncestor(WindowFromPoint(screen), GA_ROOT) != GetAncestor(control, GA_ROOT))
        throw Impossible("another window lies over the control, or waits to be closed first");
    MoveMouseTo(control, point);
    ClickMouse(1);
}

void ClickScrollArrow(HWND control, bool down) {
    RECT box{};
    // In screen coordinates, so the point is fed directly instead of through MoveMouseTo. For a
    // right edge at 300, a bottom at 200, a border of 2 and a bar 16 wide, the lower arrow is
    // clicked at (290, 190); a horizontal bar 16 high moves that up to (290, 174).
    GetWindowRect(control, &box);
    const int half = GetSystemMetrics(SM_CXVSCROLL) / 2;
    // A mirrored window has its vertical scroll bar on the left.
    const bool mirrored = WindowExStyle(control) & WS_EX_LAYOUTRTL;
    const int edge = GetSystemMetrics(SM_CXEDGE);
    if (WindowStyle(control) & WS_HSCROLL) box.bottom -= GetSystemMetrics(SM_CYHSCROLL);
    FeedMouseMove({mirrored ? box.left + edge + half : box.right - edge - half,
                   down ? box.bottom - edge - half : box.top + edge + half});
    ClickMouse(1);
    DeliverMessages();
}

void PressKey(int key, Modifiers modifiers) {
    const struct {
        bool held;
        int key;
    } all[] = {
        {modifiers.control, VK_CONTROL}, {modifiers.shift, VK_SHIFT}, {modifiers.alt, VK_MENU}};
    for (const auto& modifier : all)
        if (modifier.held) FeedKey(modifier.key, true);
    FeedKey(key, true);
    FeedKey(key, false);
    for (const auto& modifier : all)
        if (modifier.held) FeedKey(modifier.key, false);
}

void TypeText(const std::u16string& text) {
    for (const char16_t character : text) {
        const bool isKey = (character >= u'0' && character <= u'9') ||
                           (character >= u'A' && character <= u'Z') || character == u' ';
        const bool isSmall = character >= u'a' && character <= u'z';
        // Key codes of digits, capitals and the blank equal their characters, and a small letter
        // uses its capital's: "a" (0x61) presses 0x41. Shift is never pressed, so "a" and "A"
        // differ only in the character fed between press and release.
        const int key = isSmall ? character - 0x20 : isKey ? character : VK_PACKET;
        FeedKey(key, true);
        FeedCharacter(character);
        FeedKey(key, false);
    }
}
