// The dialog in which the user keeps overlay files: existing ones, and one that the next job makes.
#pragma once

#include "blocks/watermark_blocks.h"
#include "controls/hover_buttons.h"
#include "features/watermark/chosen_file.h"
#include "features/watermark/overlay_list.h"
#include "framework/feature_dialog.h"

class COverlayDlg : public CFeatureDialog {
public:
    COverlayDlg(IConfigurator* configurator, const OverlayList& list, OverlayData& overlay);

    // After OK the list is stored, and the setting is what was chosen in it.
    bool Run();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;
    void OnHelp() override;

private:
    int GetChosen() const;  // 0 and less: none
    void Choose(int row);
    void ShowStatus();
    FileChoice GetFileChoice() const;
    void AddOverlay(const std::u16string& path);
    void RemoveChosen();

    void OnCreateButton();
    void OnCancelButton();
    void OnLoadButton();
    void OnDeleteButton();

    CFCheckBox m_confirm;
    OverlayList m_list;
    OverlayData& m_overlay;
    std::vector<std::u16string> m_paths;  // from row 1 on
    std::vector<std::u16string> m_deleted;
    // Named with Create in this dialog. Settings can come with any file as the one to be made, and
    // nobody has agreed to lose that.
    std::optional<std::u16string> m_replaced;
    bool m_isCreating;  // the chosen one is still to be made
};
