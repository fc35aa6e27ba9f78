#include "features/paper/device_custom_paper.h"

#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"

namespace {

constexpr BYTE kAddPaper = 11;

}  // namespace

std::span<const SettingRow> CFeatureDeviceCustomPaper::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kAddPaper, u"AddPaperButton", kButton, {kRight - 92, 0, kRight, 14}},
    };
    return kRows;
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
    m_papers.Load(GetConfigurator());
    CCustomPapersDlg dialog(GetConfigurator(), m_papers, current, GetPage()->GetDefaultDevMode());
    if (dialog.Run()) m_isEdited = true;
}

// By now the sheet can stand for another queue than the one that the dialog stored the list for. It
// is read again, since somebody else may have changed it meanwhile.
bool CFeatureDeviceCustomPaper::Apply() {
    if (!m_isEdited) return true;
    m_papers.Load(GetConfigurator());
    if (m_papers.MayStore())
        GetConfigurator()->StoreCustomPaperData(&m_papers.list, m_papers.isOfDevice);
    return true;
}
