#include "features/device/about_help.h"

#include "framework/feature_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/window_library/control_wrappers.h"
#include "printer/model_records.h"

namespace {

constexpr LPCWSTR kUsualHelpFile = u"Html\\Printer driver help.htm";

// What the help viewer is asked for: its pane for searches, without a search of our own.
constexpr DWORD kDisplaySearch = 3;
struct SearchRequest {
    int size = sizeof(SearchRequest);
    BOOL isWide = TRUE;
    LPCWSTR query = nullptr;
    LONG proximity = -1;
    BOOL isStemmed = FALSE;
    BOOL isTitleOnly = FALSE;
    BOOL isStarted = FALSE;
    LPCWSTR window = nullptr;
};
static_assert(sizeof(SearchRequest) == 40);

// Commands of the viewer that list what was found, in its two forms.
constexpr WPARAM kListTopics = 3015;
constexpr WPARAM kListTopicsOfTab = 1006;

constexpr int kMostPanes = 19;

HWND FindChild(HWND parent, LPCWSTR className) {
    return parent ? FindWindowExW(parent, nullptr, className, nullptr) : nullptr;
}

// The pane with the search is the last one.
HWND FindSearchPane(HWND viewer) {
    HWND pane = nullptr;
    for (int i = 0; i < kMostPanes; ++i) {
        const HWND next = FindWindowExW(viewer, pane, u"HH Child", nullptr);
        if (!next) break;
        pane = next;
    }
    return pane;
}

// A dialog's class is a number, "#32770".
HWND FindTabDialog(HWND pane) {
    const HWND tabs = FindChild(pane, u"SysTabControl32");
    const HWND first = GetWindow(tabs, GW_CHILD);
    WCHAR name[MAX_PATH] = {};
    GetClassNameW(first, name, MAX_PATH);
    return name[0] == u'#' ? first : GetWindow(first, GW_HWNDNEXT);
}

void Search(HWND viewer, const std::u16string& text) {
    const auto enter = [&text](HWND field) {
        SendMessageW(field, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text.c_str()));
    };
    const HWND pane = FindSearchPane(viewer);
    if (const HWND button = FindChild(pane, u"Button")) {
        const HWND field = FindChild(pane, u"Edit");
        if (!field) return;
        enter(field);
        SendMessageW(field, EM_SETSEL, 0, static_cast<LPARAM>(text.size()));
        EnableWindow(button, TRUE);
        SendMessageW(viewer, WM_COMMAND, kListTopics, 0);
    } else if (const HWND list = FindChild(FindTabDialog(pane), u"ComboBox")) {
        enter(list);
        SendMessageW(viewer, WM_COMMAND, kListTopicsOfTab, 0);
    }
}

}  // namespace

std::span<const SettingRow> CFeatureAboutHelp::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kText, u"AboutHelpEdit", kPlain<ControlKind::Edit>, {6, 13, kRight - 62, 27}},
        {kSearch, u"AboutHelpButton", kButton, {kRight - 56, 13, kRight - 6, 27}},
    };
    return kRows;
}

BOOL CFeatureAboutHelp::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureAboutHelp::OnSearch>(kSearch, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CAboutFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureAboutHelp::OnSearch() {
    const ConfigElement* help = GetModelElement(GetConfigurator(), kFeatureHtmlHelp);
    const std::u16string file = help ? help->GetTextAttribute(u"DEFAULTPAGE") : std::u16string();
    SearchRequest request;
    const HWND viewer =
        GetConfigurator()->ShowHelp(GetOwnerWindow(), file.empty() ? kUsualHelpFile : file.c_str(),
                                    kDisplaySearch, reinterpret_cast<LPARAM>(&request));
    if (viewer) Search(viewer, WindowText(GetControl(kText)));
}
