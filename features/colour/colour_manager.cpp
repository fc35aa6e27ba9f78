#include "features/colour/colour_manager.h"

#include "framework/link_notice.h"
#include "interfaces/configurator_interface.h"
#include "platform/windows/input.h"

namespace {

constexpr BYTE kStart = 11;

}  // namespace

std::span<const SettingRow> CFeatureBriskColorManager::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kStart, u"BriskColorManagerButton", kButton, {kRight - 92, 0}},
    };
    return kRows;
}

BOOL CFeatureBriskColorManager::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                     LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureBriskColorManager::LaunchColorManager>(kStart, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureBriskColorManager::LaunchColorManager() {
    constexpr LPCWSTR kTitle = u"BriskColorManagerDialogCaption";
    DWORD state = kManagerNotSupported;
    DWORD unused = 0;
    GetConfigurator()->GetColorManagerState(true, &state, false, &unused);
    if (state == kManagerReady)
        GetConfigurator()->StartColorManager(true);
    else if (state == kManagerNotInstalled)
        CLinkNotice(GetConfigurator(), GetID(),
                    {kTitle, u"InstallBriskColorManagerMessage", u"BriskColorManagerLink"})
            .Show(GetActiveWindow());
    else if (state == kManagerRunning)
        CLinkNotice(GetConfigurator(), GetID(),
                    {kTitle, u"BriskColorManagerIsAlreadyRunningMessage"})
            .Show(GetActiveWindow());
}
