/*
 * Makes dialogs out of templates, passes their messages to the dialog procedure and runs them
 * until they have a result. CreateDialogFrom needs the font first, since the units are measured by
 * it and all places depend on the units; then come the window, its controls and WM_INITDIALOG.
 * DialogWindow holds the state as a DialogRecord, which the other functions reach through
 * FindDialog. EndDialog only stores a result there; the loop in RunDialog notices it, and the
 * window is destroyed after that.
 */
#include "platform/dialogs/dialog_window.h"

#include <algorithm>

#include "platform/controls/control.h"
#include "platform/dialogs/dialog_record.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_units.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"

namespace {

constexpr LPCWSTR kDialogClass = u"#32770";
constexpr int kExtraBytes = 24;  // DWLP_MSGRESULT, DWLP_DLGPROC, DWLP_USER

class DialogWindow : public DialogRecord {
public:
    explicit DialogWindow(HWND window) : window_(window) {}
    // The font goes with the dialog; the controls only use it.
    ~DialogWindow() { DeleteObject(font); }

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        if (const auto procedure =
                reinterpret_cast<DLGPROC>(GetWindowLongPtrW(window_, DWLP_DLGPROC))) {
            // Messages may come inside one another, each with a result of its own.
            const LONG_PTR outer = SetWindowLongPtrW(window_, DWLP_MSGRESULT, 0);
            // A procedure that sets DWLP_MSGRESULT to 5 and returns 1 answers 5. If it returns 0,
            // the 5 is dropped and the default handling follows.
            const LONG_PTR answer = procedure(window_, message, wParam, lParam);
            const LONG_PTR result = SetWindowLongPtrW(window_, DWLP_MSGRESULT, outer);
            if (answer) return DialogAnswersDirectly(message) ? answer : result;
        }
        return OnUnhandled(message, wParam, lParam);
    }

private:
    LRESULT OnUnhandled(UINT message, WPARAM wParam, LPARAM lParam) const {
        switch (message) {
            case WM_ERASEBKGND: {
                RECT client{};
                GetClientRect(window_, &client);
                FillRect(reinterpret_cast<HDC>(wParam), &client, StockSolidBrush(Colors().window));
                return 1;
            }
            case WM_GETFONT:
                return reinterpret_cast<LRESULT>(font);
            case WM_SETFOCUS:
                // Null as the control starts the search at the first one, so the dialog hands its
                // focus on to its first tab stop.
                FocusControl(GetNextDlgTabItem(window_, nullptr, FALSE));
                return 0;
            // Ends here in any case, because DefWindowProcW would destroy the window without a
            // result. The command is posted, so it runs after this message.
            case WM_CLOSE:
                // The close box is Cancel, as long as the user may cancel.
                if (const HWND cancel = GetDlgItem(window_, IDCANCEL);
                    !cancel || IsWindowEnabled(cancel))
                    PostMessageW(window_, WM_COMMAND, IDCANCEL, reinterpret_cast<LPARAM>(cancel));
                return 0;
        }
        return DefWindowProcW(window_, message, wParam, lParam);
    }

    HWND window_;
};

bool Register() {
    WNDCLASSEXW data{};
    data.cbSize = sizeof data;
    data.style = CS_DBLCLKS;
    data.lpfnWndProc = ObjectProcedure<DialogWindow>;
    data.cbWndExtra = kExtraBytes;
    data.lpszClassName = kDialogClass;
    return RegisterClassExW(&data) != 0;
}
// Exists for its initialisation, which registers the class while the program starts.
const bool registered = Register();

HFONT CreateTemplateFont(const DialogTemplate& layout) {
    LOGFONTW font{};
    // Whatever the template doesn't name stays as in the default font.
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof font, &font);
    if (layout.pointSize) {
        // 9 points at 96 dpi give -(9 * 96 / 72) = -12. Negative means the height of the letters
        // without the leading above them.
        font.lfHeight = -MulDiv(layout.pointSize, ScreenDpi(), 72);
        font.lfWeight = layout.weight;
        font.lfItalic = layout.italic;
        // A longer name is cut to leave room for the ending zero, which copy doesn't write.
        const std::size_t length = layout.face.copy(font.lfFaceName, LF_FACESIZE - 1);
        font.lfFaceName[length] = 0;
    }
    return CreateFontIndirectW(&font);
}

SIZE UnitsOf(HFONT font) {
    const HDC context = CreateCompatibleDC(nullptr);
    SelectObject(context, font);
    const SIZE units = MeasureBaseUnits(context);
    DeleteDC(context);
    return units;
}

void CreateItems(HWND dialog, const DialogTemplate& layout, const DialogRecord& record) {
    for (const DialogItem& item : layout.items) {
        // Edges are converted, not sizes, so neighbours that share an edge in units also share it
        // in pixels despite rounding.
        const RECT place =
            ToPixels({item.x, item.y, item.x + item.cx, item.y + item.cy}, record.units);
        const HWND control = CreateWindowExW(
            item.exStyle | WS_EX_NOPARENTNOTIFY, item.className.c_str(), item.text.c_str(),
            item.style | WS_CHILD, place.left, place.top, Width(place), Height(place), dialog,
            ChildId(item.id), nullptr, nullptr);
        SendMessageW(control, WM_SETFONT, reinterpret_cast<WPARAM>(record.font), FALSE);
    }
}

}  // namespace

bool DialogAnswersDirectly(UINT message) {
    // The WM_CTLCOLOR messages have consecutive numbers, so a range covers them.
    return message == WM_INITDIALOG || message == WM_COMPAREITEM || message == WM_VKEYTOITEM ||
           message == WM_CHARTOITEM ||
           (message >= WM_CTLCOLORMSGBOX && message <= WM_CTLCOLORSTATIC);
}

DialogRecord* FindDialog(HWND window) {
    // The class is checked first, as the cast holds only for objects bound to dialog windows.
    return IsOfClass(window, kDialogClass) ? static_cast<DialogWindow*>(BoundObject(window))
                                           : nullptr;
}

HWND CreateDialogFrom(const DialogTemplate& layout, HWND parent, DLGPROC procedure,
                      LPARAM parameter) {
    const HFONT font = CreateTemplateFont(layout);
    const SIZE units = UnitsOf(font);
    RECT place = ToPixels({layout.x, layout.y, layout.x + layout.cx, layout.y + layout.cy}, units);
    // The template gives the size of the client area; frame and title are added around it.
    AdjustWindowRectEx(&place, layout.style, FALSE, layout.exStyle);
    // Stays hidden until WM_INITDIALOG is through, so that nobody sees it half filled.
    const HWND dialog = CreateWindowExW(
        layout.exStyle, kDialogClass, layout.title.c_str(), layout.style & ~WS_VISIBLE, place.left,
        place.top, Width(place), Height(place), parent, nullptr, nullptr, nullptr);
    DialogRecord* record = FindDialog(dialog);
    if (!record) {
        // Without a record nobody owns the font yet. Once it is stored there, DialogWindow deletes
        // it.
        DeleteObject(font);
        return nullptr;
    }
    record->font = font;
    record->units = units;
    // Set before the procedure runs, so that WM_INITDIALOG can choose another button.
    record->defaultButton = IDOK;
    CreateItems(dialog, layout, *record);

    // Only now, so notifications sent while the controls are made don't reach a procedure that
    // hasn't had WM_INITDIALOG.
    SetWindowLongPtrW(dialog, DWLP_DLGPROC, reinterpret_cast<LONG_PTR>(procedure));
    const HWND first = GetNextDlgTabItem(dialog, nullptr, FALSE);
    const LRESULT defaultFocus =
        SendMessageW(dialog, WM_INITDIALOG, reinterpret_cast<WPARAM>(first), parameter);
    // The procedure may have destroyed the dialog in WM_INITDIALOG.
    if (!IsWindow(dialog)) return nullptr;
    if (!(layout.style & WS_CHILD)) SetDefaultButton(dialog, DefaultButton(dialog));
    if (layout.style & WS_VISIBLE) ShowWindow(dialog, SW_SHOW);
    // The tab stop is looked up again, because WM_INITDIALOG may have hidden, disabled or checked
    // controls. An answer of 0 leaves the focus as the procedure set it.
    if (defaultFocus && !(layout.style & WS_CHILD))
        FocusControl(GetNextDlgTabItem(dialog, nullptr, FALSE));
    return dialog;
}

HWND CreateDialogIndirectParamW(HINSTANCE, const DLGTEMPLATE* bytes, HWND parent, DLGPROC procedure,
                                LPARAM parameter) {
    const std::optional<DialogTemplate> layout = ReadDialogTemplate(bytes);
    return layout ? CreateDialogFrom(*layout, parent, procedure, parameter) : nullptr;
}

LONG_PTR DialogBoxIndirectParamW(HINSTANCE instance, const DLGTEMPLATE* bytes, HWND owner,
                                 DLGPROC procedure, LPARAM parameter) {
    const HWND dialog = CreateDialogIndirectParamW(instance, bytes, owner, procedure, parameter);
    return dialog ? RunDialog(dialog, owner) : -1;
}

LONG_PTR RunDialog(HWND dialog, HWND owner) {
    // A dialog ended in WM_INITDIALOG is never shown here. What counts is that there is a result;
    // 0 is one too.
    if (!DialogResult(dialog)) ShowWindow(dialog, SW_SHOW);
    std::optional<LONG_PTR> result;
    RunModalLoop(
        dialog, owner,
        [&] {
            // Copied out, because the record goes when the window is destroyed.
            result = DialogResult(dialog);
            return result.has_value();
        },
        IsDialogMessageW);
    DestroyWindow(dialog);
    return result.value_or(0);
}

BOOL EndDialog(HWND dialog, LONG_PTR result) {
    DialogRecord* record = FindDialog(dialog);
    if (!record) return FALSE;
    record->result = result;
    return TRUE;
}

BOOL CenterWindow(HWND window, HWND around) {
    RECT place{};
    if (!GetWindowRect(window, &place)) return FALSE;
    const bool isChild = WindowStyle(window) & WS_CHILD;
    const RECT screen{0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)};
    RECT room = screen;
    if (!around) around = GetParent(window);
    if (isChild) {
        // A child is placed in client coordinates of its parent, all others in those of the
        // screen.
        GetClientRect(GetParent(window), &room);
    } else if (around = GetAncestor(around, GA_ROOT); IsWindowVisible(around)) {
        GetWindowRect(around, &room);
    }
    // A room from 100 to 500 and a width of 200 give (100 + 500 - 200) / 2 = 200, with 100 left on
    // both sides.
    int x = (room.left + room.right - Width(place)) / 2;
    int y = (room.top + room.bottom - Height(place)) / 2;
    if (!isChild) {
        // The limit at 0 comes last, so a window larger than the screen keeps its upper left
        // corner in view.
        x = std::max(0, std::min(x, Width(screen) - Width(place)));
        y = std::max(0, std::min(y, Height(screen) - Height(place)));
    }
    return SetWindowPos(window, nullptr, x, y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

std::optional<LONG_PTR> DialogResult(HWND dialog) {
    const DialogRecord* record = FindDialog(dialog);
    return record ? record->result : std::nullopt;
}
