#include "features/paper/device_custom_paper.h"

#include "features/paper/custom_papers_dialog.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "printer/paper_lists.h"

namespace {

constexpr BYTE kAddPaper = 11;
constexpr bool kOfDevice = true;

}  // namespace

std::span<const SettingRow> CFeatureDeviceCustomPaper::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kAddPaper, u"AddPaperButton", kButton, {kRight - 92, 0, kRight, 14}},
    };
    return kRows;
}

bool CFeatureDeviceCustomPaper::OnCreate(IDevMode* working) {
    LoadCustomPaperList(GetConfigurator(), &m_papers, kOfDevice);
    return CFeature::OnCreate(working);
}

BOOL CFeatureDeviceCustomPaper::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                     LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureDeviceCustomPaper::OnButton>(kAddPaper, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// The document's own paper only tells where to begin.
void CFeatureDeviceCustomPaper::OnButton() {
    auto current = ReadBlock<PaperSizeData>(GetWorkingDevMode(), kFeaturePaperSize);
    CCustomPapersDlg dialog(GetConfigurator(), m_papers, current, GetPage()->GetDefaultDevMode(),
                            kOfDevice);
    if (dialog.Run()) m_isEdited = true;
}

// The dialog has stored the list already, but by now the sheet can stand for another queue. A list
// that wasn't edited isn't written: somebody else may have changed it since.
bool CFeatureDeviceCustomPaper::Apply() {
    if (m_isEdited) GetConfigurator()->StoreCustomPaperData(&m_papers, kOfDevice);
    return true;
}
