#include "controls/control_creation.h"

#include <iterator>

#include "controls/control_interfaces.h"
#include "core/module_state.h"
#include "platform/controls/button.h"
#include "platform/controls/edit.h"
#include "platform/controls/list_box.h"
#include "platform/controls/static_text.h"
#include "platform/controls/up_down.h"
#include "platform/machine/system_version.h"
#include "platform/window_library/window_object.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_description.h"

namespace {

constexpr DWORD kChild = WS_CHILD | WS_VISIBLE;
constexpr DWORD kStop = kChild | WS_TABSTOP;
constexpr DWORD kQuiet = WS_EX_NOPARENTNOTIFY;
constexpr DWORD kFramed = WS_EX_NOPARENTNOTIFY | WS_EX_CLIENTEDGE;

// 1: list of columns, 4: one row selected, 8: also without the focus, 0x8000: headers don't sort.
constexpr DWORD kReportView = 0x800D;
// 1: changed by arrows, 0x20: at the right end.
constexpr DWORD kDateWithArrows = 0x21;

// By ControlKind.
constexpr ControlStyle kStyles[] = {
    {u"STATIC", kChild | WS_GROUP | SS_LEFT, kQuiet},
    {u"STATIC", kChild | WS_BORDER | SS_LEFT, kQuiet},
    {u"BUTTON", kChild | BS_GROUPBOX, kQuiet},
    {u"BUTTON", kStop | BS_PUSHBUTTON, kQuiet},
    {u"EDIT", kStop | ES_AUTOHSCROLL, kFramed},
    {u"EDIT", kStop | ES_MULTILINE, kQuiet},
    {u"EDIT", kStop | ES_MULTILINE, kFramed},
    {u"EDIT", kStop | ES_MULTILINE | ES_AUTOVSCROLL, kFramed},
    {u"msctls_updown32", kChild | UDS_ALIGNRIGHT | UDS_AUTOBUDDY | UDS_ARROWKEYS, kQuiet},
    {u"LISTBOX", kStop | WS_VSCROLL | LBS_NOINTEGRALHEIGHT | LBS_HASSTRINGS | LBS_NOTIFY, kFramed},
    {u"SysListView32", kStop | WS_BORDER | WS_VSCROLL | kReportView, kQuiet | WS_EX_TRANSPARENT},
    {u"SysDateTimePick32", kStop | kDateWithArrows, kQuiet},
};
static_assert(std::size(kStyles) ==
              std::size_t{static_cast<BYTE>(ControlKind::DateTimePicker)} + 1);

}  // namespace

HWND CreateControl(const ControlStyle& type, const ControlParent& parent,
                   const ControlDesc& description, const RECT& rect, UINT id) {
    const HWND control =
        CreateWindowExW(type.exStyle, type.className, description.text.c_str(), type.style,
                        rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top,
                        parent.window, ChildId(id), Module().instance, nullptr);
    if (!control) return nullptr;
    SendMessageW(control, WM_SETFONT, reinterpret_cast<WPARAM>(parent.font), TRUE);
    if (parent.tips) parent.tips->AddTool(control, description.tooltip.c_str());
    return control;
}

HWND CreateControl(ControlKind kind, const ControlParent& parent, const ControlDesc& description,
                   const RECT& rect, UINT id) {
    return CreateControl(kStyles[static_cast<BYTE>(kind)], parent, description, rect, id);
}

HWND CreateControl(CWindowImpl& object, const ControlStyle& type, const ControlParent& parent,
                   const ControlDesc& description, const RECT& rect, UINT id) {
    const HWND control = CreateControl(type, parent, description, rect, id);
    object.SubclassWindow(control);
    return control;
}

bool IsSystemAtLeast(DWORD major, DWORD minor) {
    OSVERSIONINFOW version{};
    version.dwOSVersionInfoSize = sizeof version;
    GetVersionExW(&version);
    return version.dwMajorVersion > major ||
           (version.dwMajorVersion == major && version.dwMinorVersion >= minor);
}
