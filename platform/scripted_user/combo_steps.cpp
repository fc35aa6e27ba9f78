/*
 * Works a combo box by mouse and keys and checks by messages whether it followed. Opening,
 * highlighting and choosing build on each other, and each calls the step before it, so a caller
 * may begin with any of them.
 */
#include "platform/scripted_user/combo_steps.h"

#include "platform/controls/combo_box.h"
#include "platform/scripted_user/hand.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"

namespace {

bool IsOpen(HWND combo) {
    return SendMessageW(combo, CB_GETDROPPEDSTATE, 0, 0) != 0;
}

int Highlighted(HWND combo) {
    return static_cast<int>(SendMessageW(combo, CB_GETCURSEL, 0, 0));
}

}  // namespace

void OpenList(HWND combo) {
    if (IsOpen(combo)) return;
    // The click goes half the box's height in from the right end: a client area of 200 by 20 is
    // clicked at (190, 10).
    RECT client{};
    GetClientRect(combo, &client);
    // The arrow stands at the end; a field that can be typed in takes clicks elsewhere.
    ClickAt(combo, {client.right - client.bottom / 2, client.bottom / 2});
    DeliverMessages();
    if (!IsOpen(combo)) throw Impossible("its list does not open");
}

void HighlightRow(HWND combo, const RowName& row) {
    OpenList(combo);
    const int index = FindRow(combo, row);
    while (Highlighted(combo) != index) {
        // Each key press must move the highlight, or the loop would never end. Without a selection
        // the highlight is -1, below any row, so the way leads down.
        const int before = Highlighted(combo);
        PressKey(before < index ? VK_DOWN : VK_UP);
        DeliverMessages();
        if (Highlighted(combo) == before) throw Impossible("the highlight does not get there");
    }
}

void ChooseRow(HWND combo, const RowName& row) {
    HighlightRow(combo, row);
    PressKey(VK_RETURN);
}
