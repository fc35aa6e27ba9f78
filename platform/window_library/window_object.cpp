/*
 * Ties objects to windows by subclassing. Create makes a new window and SubclassWindow takes an
 * existing one; both install Link with the object's address as its id and data. Link offers each
 * message to ProcessWindowMessage and passes on what is not handled. At WM_NCDESTROY it parts the
 * two and calls OnFinalMessage.
 */
#include "platform/window_library/window_object.h"

#include "platform/windows/window_class.h"

namespace {

// Registers the class on first use.
bool HasClass(const ObjectClass& type) {
    WNDCLASSEXW data{};
    if (GetClassInfoExW(nullptr, type.name, &data)) return true;
    // A base lends its window procedure and the rest of its class data under the new name; without
    // one, DefWindowProcW serves. An unknown base makes the registration fail, and Create then
    // returns null.
    if (type.base) {
        if (!GetClassInfoExW(nullptr, type.base, &data)) return false;
    } else {
        data.cbSize = sizeof data;
        data.lpfnWndProc = DefWindowProcW;
    }
    data.style |= type.style;
    if (type.background) data.hbrBackground = type.background;
    data.lpszClassName = type.name;
    return RegisterClassExW(&data) != 0;
}

}  // namespace

CWindowImpl::~CWindowImpl() {
    UnsubclassWindow();
}

HWND CWindowImpl::Create(const ObjectClass& type, HWND parent, const RECT* rect, LPCWSTR text,
                         DWORD style, DWORD exStyle, UINT id, void* parameter) {
    if (m_hWnd || !HasClass(type)) return nullptr;
    const RECT place = rect ? *rect : RECT{};
    // The structure lists height before width and y before x: a rect of 10, 20, 110, 50 gives 30,
    // 100, 20, 10. A style of 0 stands for the class's own.
    const CREATESTRUCTW data{parameter,
                             nullptr,
                             ChildId(id),
                             parent,
                             place.bottom - place.top,
                             place.right - place.left,
                             place.top,
                             place.left,
                             static_cast<LONG>(style ? style : type.windowStyle),
                             text,
                             type.name,
                             exStyle ? exStyle : type.windowExStyle};
    return CreateSubclassedWindow(data, Link, reinterpret_cast<UINT_PTR>(this),
                                  reinterpret_cast<DWORD_PTR>(this));
}

BOOL CWindowImpl::SubclassWindow(HWND window) {
    // An object serves one window at a time. Its address as id keeps it apart from other objects
    // on the same window.
    if (m_hWnd || !SetWindowSubclass(window, Link, reinterpret_cast<UINT_PTR>(this),
                                     reinterpret_cast<DWORD_PTR>(this)))
        return FALSE;
    m_hWnd = window;
    return TRUE;
}

HWND CWindowImpl::UnsubclassWindow() {
    const HWND window = m_hWnd;
    m_hWnd = nullptr;
    RemoveWindowSubclass(window, Link, reinterpret_cast<UINT_PTR>(this));
    return window;
}

LRESULT CWindowImpl::DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam) {
    return DefSubclassProc(m_hWnd, message, wParam, lParam);
}

LRESULT CWindowImpl::Link(HWND window, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR id,
                          DWORD_PTR data) {
    auto* object = reinterpret_cast<CWindowImpl*>(data);
    // Set on each message, so handlers that run during creation already find the window, before
    // Create has returned.
    object->m_hWnd = window;
    LRESULT result = 0;
    if (!object->ProcessWindowMessage(window, message, wParam, lParam, result, 0))
        result = DefSubclassProc(window, message, wParam, lParam);
    // The handler may have ended the object.
    if (message != WM_NCDESTROY || !GetWindowSubclass(window, Link, id, nullptr)) return result;
    // Reached only while Link is still installed under this id; the destructor would have removed
    // it. OnFinalMessage gets the window as an argument because m_hWnd is null by then. The object
    // is not touched after that call.
    object->UnsubclassWindow();
    object->OnFinalMessage(window);
    return result;
}
