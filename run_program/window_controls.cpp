/*
 * Finds and describes controls by walking the tree of windows and asking each one what it is. The
 * searches for buttons start at the active window, so their answers change when a question opens
 * or closes. Finding and listing share one filter and one way of reading text, so a listed name
 * can also be found.
 */
#include "run_program/window_controls.h"

#include <algorithm>

#include "platform/scripted_user/queries.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/visible_text.h"
#include "platform/windows/window_tree.h"

namespace {

void AddControls(HWND parent, std::vector<HWND>& controls) {
    for (const HWND child : ChildWindows(parent)) {
        // A control comes before its own children, and these before its next sibling.
        controls.push_back(child);
        AddControls(child, controls);
    }
}

LRESULT GetKind(HWND control) {
    return SendMessageW(control, WM_GETDLGCODE, 0, 0);
}

bool CanBeChecked(HWND control) {
    constexpr LRESULT kPushButton = DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON;
    const LRESULT kind = GetKind(control);
    // Push buttons report one of the two excluded bits besides DLGC_BUTTON; check boxes and radio
    // buttons don't.
    return kind & DLGC_BUTTON && !(kind & kPushButton);
}

bool HasRows(HWND control) {
    return !RowsOf(control).empty();
}

std::string ReadText(HWND control) {
    std::u16string text = VisibleText(control);
    // Every ampersand goes: "&Apply" reads "Apply", and "R&&D" reads "RD".
    std::erase(text, u'&');
    return ToUtf8(text);
}

std::vector<HWND> ListShownButtons() {
    std::vector<HWND> buttons = ListControls(GetActiveWindow());
    std::erase_if(buttons, [](HWND control) {
        return !IsWindowVisible(control) || !(GetKind(control) & DLGC_BUTTON);
    });
    return buttons;
}

}  // namespace

std::vector<HWND> ListControls(HWND window) {
    std::vector<HWND> controls;
    AddControls(window, controls);
    return controls;
}

HWND FindButton(const std::string& text) {
    std::vector<HWND> buttons = ListShownButtons();
    // Enabled buttons move to the front and keep their order, so the search meets a greyed one
    // only when no enabled one has the text.
    std::ranges::stable_partition(buttons,
                                  [](HWND button) { return IsWindowEnabled(button) != 0; });
    const auto found = std::ranges::find(buttons, text, ReadText);
    return found == buttons.end() ? nullptr : *found;
}

std::vector<std::string> ListButtons() {
    std::vector<std::string> texts;
    for (const HWND button : ListShownButtons()) texts.push_back(ReadText(button));
    return texts;
}

std::string DescribeControl(HWND control) {
    std::string words = '"' + ReadText(control) + '"';
    words += IsWindowEnabled(control) ? ", enabled" : ", disabled";
    words += IsWindowVisible(control) ? ", visible" : ", hidden";
    if (CanBeChecked(control)) words += IsChecked(control) ? ", checked" : ", not checked";
    if (HasRows(control)) words += ", row \"" + ToUtf8(SelectedText(control)) + '"';
    return words;
}
