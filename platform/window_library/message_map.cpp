/*
 * Finds the handler for a message and runs it, and sends notifications back to the controls they
 * came from. Dispatch walks a table in order and calls the entries that Fits accepts until one
 * leaves the handled flag set. ReflectNotification asks SenderOf for the control and sends it the
 * message raised by OCM__BASE; the control's own table then matches it through its reflected
 * entries.
 */
#include "platform/window_library/message_map.h"

#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

namespace {

bool FitsCommand(const MessageEntry& entry, const MessageCall& call) {
    // The low word is the id and the high word the code: 0x00010064 is code 1 from id 100. kAny
    // needs its own test, as no 16-bit code can equal it.
    const UINT id = LOWORD(call.wParam);
    return id >= entry.first && id <= entry.last &&
           (entry.code == MessageEntry::kAny || entry.code == HIWORD(call.wParam));
}

bool FitsNotification(const MessageEntry& entry, const MessageCall& call) {
    const auto* header = reinterpret_cast<const NMHDR*>(call.lParam);
    return header && header->code == entry.code && header->idFrom >= entry.first &&
           header->idFrom <= entry.last;
}

bool Fits(const MessageEntry& entry, const MessageCall& call) {
    // Takes the offset off again: a reflected WM_NOTIFY comes as 0x204E and is compared as 0x4E. A
    // plain 0x4E would wrap to 0xFFFFE04E here and fit no reflected entry.
    const UINT message = entry.reflected ? call.message - OCM__BASE : call.message;
    switch (entry.kind) {
        case MessageEntry::Kind::Message:
            return message >= entry.first && message <= entry.last;
        case MessageEntry::Kind::Command:
            return message == WM_COMMAND && FitsCommand(entry, call);
        case MessageEntry::Kind::Notify:
            return message == WM_NOTIFY && FitsNotification(entry, call);
    }
    return false;
}

template <class Record>
HWND ItemOwner(LPARAM record) {
    return reinterpret_cast<const Record*>(record)->hwndItem;
}

// The control that a notification came from. Items of menus have no control: their wParam is 0.
HWND SenderOf(HWND parent, UINT message, WPARAM wParam, LPARAM lParam) {
    const auto control = reinterpret_cast<HWND>(lParam);
    switch (message) {
        case WM_NOTIFY:
            return reinterpret_cast<const NMHDR*>(lParam)->hwndFrom;
        case WM_COMMAND:
        case WM_VKEYTOITEM:
        case WM_CHARTOITEM:
        case WM_HSCROLL:
        case WM_VSCROLL:
            // Null for a window's own scroll bars, menus and accelerators, so these are not
            // reflected.
            return control;
        case WM_DRAWITEM:
            return wParam ? ItemOwner<DRAWITEMSTRUCT>(lParam) : nullptr;
        case WM_DELETEITEM:
            return wParam ? ItemOwner<DELETEITEMSTRUCT>(lParam) : nullptr;
        case WM_COMPAREITEM:
            return wParam ? ItemOwner<COMPAREITEMSTRUCT>(lParam) : nullptr;
        case WM_MEASUREITEM: {
            // This record has no window handle, only the id, so the control is looked up in the
            // parent.
            const auto* item = reinterpret_cast<const MEASUREITEMSTRUCT*>(lParam);
            return wParam ? GetDlgItem(parent, static_cast<int>(item->CtlID)) : nullptr;
        }
        case WM_PARENTNOTIFY: {
            // On creation and destruction lParam is the child's handle. On a mouse press it holds
            // a position and must not be read as a handle.
            const WORD event = LOWORD(wParam);
            return event == WM_CREATE || event == WM_DESTROY ? control
                                                             : GetDlgItem(parent, HIWORD(wParam));
        }
    }
    return message >= WM_CTLCOLORMSGBOX && message <= WM_CTLCOLORSTATIC ? control : nullptr;
}

}  // namespace

BOOL CMessageMap::Dispatch(std::span<const MessageEntry> map, HWND window, UINT message,
                           WPARAM wParam, LPARAM lParam, LRESULT& result, DWORD mapId) {
    if (mapId != 0) return FALSE;
    // A handler may send messages that come back to this object and run Dispatch again. Each call
    // puts the flag back on leaving, so the outer handler finds its own value.
    const struct Restore {
        BOOL& handled;
        BOOL before;
        ~Restore() { handled = before; }
    } restore{handled_, handled_};
    const MessageCall call{window, message, wParam, lParam};
    for (const MessageEntry& entry : map) {
        if (!Fits(entry, call)) continue;
        // Set anew before each handler, so one that says nothing counts as having handled the
        // message.
        handled_ = TRUE;
        result = entry.call(*this, call);
        if (handled_) return TRUE;
    }
    return FALSE;
}

BOOL ReflectNotification(HWND parent, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    const HWND control = SenderOf(parent, message, wParam, lParam);
    if (!control) return FALSE;
    result = SendMessageW(control, message + OCM__BASE, wParam, lParam);
    // True means that the control was asked, not that it had a handler; the result is whatever it
    // answered.
    return TRUE;
}
