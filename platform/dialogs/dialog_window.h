// Dialogs: windows of class "#32770", made from a template, run by a dialog procedure and fully
// usable by keyboard.
#pragma once

#include <optional>

#include "platform/types/basic_types.h"

struct DialogTemplate;
struct DLGTEMPLATE;
struct MSG;

inline constexpr int IDOK = 1;
inline constexpr int IDCANCEL = 2;
inline constexpr int IDYES = 6;
inline constexpr int IDNO = 7;
inline constexpr int IDHELP = 9;

// A result other than 0 means "handled" and is the answer, unless the procedure has set
// DWLP_MSGRESULT. For WM_INITDIALOG it means "set the default focus"; for messages that ask for a
// value, such as WM_CTLCOLOR…, it is the value itself.
using DLGPROC = LONG_PTR (*)(HWND dialog, UINT message, WPARAM wParam, LPARAM lParam);
bool DialogAnswersDirectly(UINT message);  // whether it is such a message

// Window longs of a dialog.
inline constexpr int DWLP_MSGRESULT = 0;
inline constexpr int DWLP_DLGPROC = 8;
inline constexpr int DWLP_USER = 16;

// Without a window, or nullptr for a template that can't be read.
HWND CreateDialogIndirectParamW(HINSTANCE instance, const DLGTEMPLATE* bytes, HWND parent,
                                DLGPROC procedure, LPARAM parameter);

// The same from a template taken apart, for dialogs of the layer's own; and the loop that runs a
// dialog which is still hidden.
HWND CreateDialogFrom(const DialogTemplate& layout, HWND parent, DLGPROC procedure,
                      LPARAM parameter);
LONG_PTR RunDialog(HWND dialog, HWND owner);

// Runs a dialog until EndDialog and gives back its result; -1 when it couldn't be made.
LONG_PTR DialogBoxIndirectParamW(HINSTANCE instance, const DLGTEMPLATE* bytes, HWND owner,
                                 DLGPROC procedure, LPARAM parameter);

// Ends a dialog or a property sheet, also from inside one of its notifications. The window goes
// once the handler that is running has returned.
BOOL EndDialog(HWND dialog, LONG_PTR result);

// The keyboard of dialogs: Tab, arrows, Enter, Esc and access keys. True when the message is done.
BOOL IsDialogMessageW(HWND dialog, MSG* message);

// The result of EndDialog, once that was called.
std::optional<LONG_PTR> DialogResult(HWND dialog);

// Puts a window into the middle of another, of its parent or owner, or of the screen.
BOOL CenterWindow(HWND window, HWND around = nullptr);

// Neighbours in the order of the Tab key and of the arrow keys.
HWND GetNextDlgTabItem(HWND dialog, HWND control, BOOL previous);
HWND GetNextDlgGroupItem(HWND dialog, HWND control, BOOL previous);

// Gives the focus as the Tab key does: the text of an edit is then selected.
void FocusControl(HWND control);

// The push button that Enter presses while no other push button has the focus; 0 for none.
void SetDefaultButton(HWND dialog, int id);
int DefaultButton(HWND dialog);
