#include "pages/sheet_buttons.h"

#include "controls/dialog_units.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/modules/module_resources.h"
#include "platform/modules/module_table.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kButtonWidth = 92;  // dialog units

// The print system's own word for it.
constexpr LPCWSTR kPrintSystemTexts = u"compstui.dll";
constexpr UINT kResetText = 64840;

std::u16string LoadResetText() {
    WCHAR text[64] = u"";
    if (const HMODULE library = LoadLibraryW(kPrintSystemTexts)) {
        LoadStringW(library, kResetText, text, 64);
        FreeLibrary(library);
    }
    return *text ? text : u"Reset";
}

}  // namespace

void AddStatusMonitorButton(CPage& page, HWND sheet) {
    if (GetDlgItem(sheet, kStatusMonitorButton)) return;
    WCHAR textKey[kTextRoom] = u"Monivex";
    bool enabled = false;
    IConfigurator* configurator = page.GetConfigurator();
    if (!configurator->GetStatusMonitorInfo(textKey, kTextRoom, &enabled) &&
        !configurator->FindStatusMonitor(textKey, kTextRoom, &enabled))
        return;

    const RECT tabs = RectInParent(FindWindowExW(sheet, nullptr, u"SysTabControl32", nullptr));
    const RECT ok = RectInParent(GetDlgItem(sheet, IDOK));
    const ControlParent parent{sheet, page.GetControlParent().font};
    const ControlStyle style{u"BUTTON",
                             WS_CHILD | WS_VISIBLE | WS_TABSTOP | (enabled ? 0 : WS_DISABLED), 0};
    ControlDesc description;
    description.text = page.GetPageText(textKey);
    const int width = DLUToPixelsX(page.GetPageWindow(), kButtonWidth);
    CreateControl(style, parent, description, {tabs.left, ok.top, tabs.left + width, ok.bottom},
                  kStatusMonitorButton);
}

void CustomizeHelpButton(HWND sheet) {
    const HWND help = GetDlgItem(sheet, IDHELP);
    if (!help) return;
    SetWindowTextW(help, LoadResetText().c_str());
    SetWindowLongPtrW(help, GWL_ID, kResetAllButton);
}
