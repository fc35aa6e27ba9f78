// The keyboard of dialogs: which control comes next, and what Tab, arrows, Enter, Esc and access
// keys do.
#include <algorithm>
#include <vector>

#include "platform/controls/button.h"
#include "platform/controls/control.h"
#include "platform/controls/edit.h"
#include "platform/controls/static_text.h"
#include "platform/dialogs/dialog_record.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"

namespace {

bool CanTakeFocus(HWND window) {
    return IsWindowVisible(window) && IsWindowEnabled(window);
}

// Asks in general, without a key. OnKey asks again with the key itself, so that a control can want
// just that one.
LRESULT CodeOf(HWND window) {
    return SendMessageW(window, WM_GETDLGCODE, 0, 0);
}
bool IsPushButton(HWND window) {
    return CodeOf(window) & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON);
}
bool IsRadioButton(HWND window) {
    return CodeOf(window) & DLGC_RADIOBUTTON;
}
bool IsChecked(HWND window) {
    return SendMessageW(window, BM_GETCHECK, 0, 0) == BST_CHECKED;
}

bool Holds(HWND control, HWND window) {
    return control == window || IsChild(control, window);
}

// All controls in the order of the Tab key; that of `now` also when it can't be used any more.
// Pages inside the dialog count by their own controls.
void CollectControls(HWND parent, HWND now, std::vector<HWND>& controls) {
    for (const HWND child : ChildWindows(parent)) {
        const bool isPage = WindowExStyle(child) & WS_EX_CONTROLPARENT;
        // A page that is hidden or disabled drops out with everything in it, even when `now` is
        // inside. A single control that can't be used stays only if it holds `now`, because
        // ControlsBehind needs it to find the place.
        if (!CanTakeFocus(child) && (isPage || !Holds(child, now))) continue;
        if (isPage)
            CollectControls(child, now, controls);
        else
            controls.push_back(child);
    }
}

// The Tab key visits a group of radio buttons once, at the one that is checked.
bool IsTabStop(HWND control) {
    if (!(WindowStyle(control) & WS_TABSTOP)) return false;
    if (!IsRadioButton(control) || IsChecked(control)) return true;
    // While no usable button of the group is checked, each radio button with WS_TABSTOP is a stop;
    // otherwise Tab couldn't reach the group.
    const std::vector<HWND> group = ControlGroup(control);
    return std::none_of(group.begin(), group.end(), [](HWND other) {
        return IsRadioButton(other) && IsChecked(other) && CanTakeFocus(other);
    });
}

// All usable controls once, from the one behind `now` round to `now` itself.
std::vector<HWND> ControlsBehind(HWND dialog, HWND now, bool backwards) {
    std::vector<HWND> controls;
    CollectControls(dialog, now, controls);
    if (backwards) std::reverse(controls.begin(), controls.end());
    const auto place = std::find_if(controls.begin(), controls.end(),
                                    [&](HWND control) { return Holds(control, now); });
    // From A B C D with `now` in B comes C D A B, or backwards A D C B. Without a place, as for
    // null, nothing is turned round and the list begins at the first control, or backwards at the
    // last.
    if (place != controls.end()) std::rotate(controls.begin(), place + 1, controls.end());
    // Only now may unusable controls go: `now` may be one of them and had to mark the place.
    std::erase_if(controls, [](HWND control) { return !CanTakeFocus(control); });
    return controls;
}

// The letter behind a single & in a text, small; 0 without one.
WCHAR AccessKey(HWND control) {
    const std::u16string text = WindowText(control);
    // In "A && &B" the pair at 2 is skipped as a plain & and the one at 5 gives b. An & at the
    // very end is no key.
    for (std::size_t i = 0; i + 1 < text.size(); ++i) {
        if (text[i] != u'&') continue;
        if (text[i + 1] != u'&') return LowerUnit(text[i + 1]);
        ++i;
    }
    return 0;
}

// The focus goes along: a field that it leaves brings its text in order.
void PressButton(HWND button) {
    FocusControl(button);
    SendMessageW(button, BM_CLICK, 0, 0);
}

// A letter presses a button, or moves to the control that a caption stands before.
bool PressAccessKey(HWND dialog, WCHAR letter) {
    // The search starts behind the focus, so a letter that several controls share takes them in
    // turn.
    for (const HWND control : ControlsBehind(dialog, GetFocus(), false)) {
        const LRESULT code = CodeOf(control);
        const bool isCaption = code & DLGC_STATIC;
        // An & in the text of any other control, such as a field, is plain text and no access key.
        if (!isCaption && !(code & DLGC_BUTTON)) continue;
        if (isCaption && WindowStyle(control) & SS_NOPREFIX) continue;
        if (AccessKey(control) != LowerUnit(letter)) continue;
        if (isCaption)
            FocusControl(GetNextDlgTabItem(dialog, control, FALSE));
        else
            PressButton(control);
        return true;
    }
    return false;
}

void SetLit(HWND button, bool lit) {
    if (IsPushButton(button))
        SendMessageW(button, BM_SETSTYLE, lit ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON, TRUE);
}

// The button that Enter would press now looks like it.
void LightDefaultButton(HWND dialog) {
    DialogRecord* record = FindDialog(dialog);
    if (!record) return;
    const HWND focus = GetFocus();
    const bool pressed = IsChild(dialog, focus) && IsPushButton(focus);
    const HWND button = pressed ? focus : GetDlgItem(dialog, record->defaultButton);
    // This runs after each dialog message, so it ends here unless the button has changed;
    // otherwise both styles would be set and drawn again each time.
    if (button == record->litButton) return;
    SetLit(record->litButton, false);
    SetLit(button, true);
    record->litButton = button;
}

bool PressEnter(HWND dialog, HWND focus) {
    // A push button with the focus comes before the default one. Enter counts as done even without
    // a usable button, so it isn't passed on to the control.
    const HWND button = IsPushButton(focus) ? focus : GetDlgItem(dialog, DefaultButton(dialog));
    if (!button || !CanTakeFocus(button)) return true;
    PressButton(button);
    // Who isn't through yet goes on in the field.
    if (GetFocus() == button && !DialogResult(dialog) && CanTakeFocus(focus)) SetFocus(focus);
    return true;
}

bool PressEscape(HWND dialog) {
    // Without a Cancel button the command is sent all the same, with 0 for the window; a disabled
    // one swallows the key.
    const HWND cancel = GetDlgItem(dialog, IDCANCEL);
    if (!cancel || IsWindowEnabled(cancel))
        SendMessageW(dialog, WM_COMMAND, IDCANCEL, reinterpret_cast<LPARAM>(cancel));
    return true;
}

bool PressArrow(HWND dialog, HWND focus, bool previous) {
    const HWND next = GetNextDlgGroupItem(dialog, focus, previous);
    if (!next || next == focus) return true;
    FocusControl(next);
    // The choice goes along with the focus: a radio button is clicked, other controls just get the
    // focus.
    if (IsRadioButton(next)) SendMessageW(next, BM_CLICK, 0, 0);
    return true;
}

bool OnKey(HWND dialog, const MSG& message) {
    const HWND focus = message.hwnd;
    const LRESULT code =
        SendMessageW(focus, WM_GETDLGCODE, message.wParam, reinterpret_cast<LPARAM>(&message));
    // The answer false hands the key on to the control. This test comes first, so such a control
    // also gets Tab, Enter and Esc.
    if (code & DLGC_WANTALLKEYS) return false;
    switch (message.wParam) {
        case VK_TAB:
            if (code & DLGC_WANTTAB || GetKeyState(VK_CONTROL) < 0) return false;
            FocusControl(GetNextDlgTabItem(dialog, focus, GetKeyState(VK_SHIFT) < 0));
            return true;
        case VK_LEFT:
        case VK_UP:
        case VK_RIGHT:
        case VK_DOWN:
            if (code & DLGC_WANTARROWS) return false;
            return PressArrow(dialog, focus, message.wParam == VK_LEFT || message.wParam == VK_UP);
        case VK_RETURN:
            return PressEnter(dialog, focus);
        case VK_ESCAPE:
            return PressEscape(dialog);
    }
    return false;
}

bool OnCharacter(HWND dialog, const MSG& message) {
    // A control that takes text needs Alt for access keys.
    if (message.message == WM_CHAR && CodeOf(message.hwnd) & (DLGC_WANTCHARS | DLGC_WANTALLKEYS))
        return false;
    // Control characters and the space stop here; 0 would equal what AccessKey gives for a control
    // without a key.
    return message.wParam > u' ' && PressAccessKey(dialog, static_cast<WCHAR>(message.wParam));
}

}  // namespace

// A control that is the only tab stop finds itself, as ControlsBehind puts it last. Null means
// there is none.
HWND GetNextDlgTabItem(HWND dialog, HWND control, BOOL previous) {
    const std::vector<HWND> controls = ControlsBehind(dialog, control, previous);
    const auto next = std::find_if(controls.begin(), controls.end(), IsTabStop);
    return next == controls.end() ? nullptr : *next;
}

// Goes round as ControlsBehind does, but only within the group of the control, and passes over
// captions.
HWND GetNextDlgGroupItem(HWND, HWND control, BOOL previous) {
    std::vector<HWND> group = ControlGroup(control);
    if (previous) std::reverse(group.begin(), group.end());
    const auto now = std::find(group.begin(), group.end(), control);
    if (now != group.end()) std::rotate(group.begin(), now + 1, group.end());
    const auto next = std::find_if(group.begin(), group.end(), [](HWND other) {
        return CanTakeFocus(other) && !(CodeOf(other) & DLGC_STATIC);
    });
    return next == group.end() ? nullptr : *next;
}

void FocusControl(HWND control) {
    if (!control) return;
    SetFocus(control);
    // The selection goes to the window that has the focus now, as the control may have handed it
    // on to one inside.
    if (CodeOf(control) & DLGC_HASSETSEL) SendMessageW(GetFocus(), EM_SETSEL, 0, -1);
}

void SetDefaultButton(HWND dialog, int id) {
    if (DialogRecord* record = FindDialog(dialog)) record->defaultButton = id;
    LightDefaultButton(dialog);
}

int DefaultButton(HWND dialog) {
    const DialogRecord* record = FindDialog(dialog);
    return record ? record->defaultButton : 0;
}

BOOL IsDialogMessageW(HWND dialog, MSG* message) {
    if (!message || (message->hwnd != dialog && !IsChild(dialog, message->hwnd))) return FALSE;
    bool done = false;
    if (message->message == WM_KEYDOWN) done = OnKey(dialog, *message);
    if (message->message == WM_CHAR || message->message == WM_SYSCHAR)
        done = OnCharacter(dialog, *message);
    // A key that was handled isn't translated, so no WM_CHAR follows it. The rest is dispatched
    // here, so after TRUE the caller must not dispatch the message again.
    if (!done) {
        TranslateMessage(message);
        DispatchMessageW(message);
    }
    LightDefaultButton(dialog);
    return TRUE;
}
