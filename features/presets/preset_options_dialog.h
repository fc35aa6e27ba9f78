// Puts the presets in order, shares them with other users of the printer, and carries them from
// and to files. OK takes the changes over.
#pragma once

#include "controls/pictures.h"
#include "features/presets/preset_short_list.h"
#include "framework/feature_dialog.h"
#include "platform/window_library/bitmap_button.h"

// A push button with a picture in place of its text, also where buttons can't show one.
class CFImageListButton : public CBitmapButton {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    void SetPicture(WORD strip);  // a bitmap of the module with the button's states

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    ImageListHolder m_pictures;
};

class CPresetsOptionsDlg : public CFeatureDialog {
public:
    explicit CPresetsOptionsDlg(CPage& page);

    bool Run();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    enum : BYTE { kShare = 11, kUp, kDown, kImport, kExport, kCaption, kList };

    void UpdateButtons();
    void OnShare();
    void OnMove(WORD code, WORD id, HWND);
    void OnImportButtonClick();
    void OnExportButtonClick();
    std::u16string AskForFile(bool save) const;  // empty when the user cancels

    CPage& m_page;
    CPresetListConcise m_list;
    CFImageListButton m_share;
    CFImageListButton m_up;
    CFImageListButton m_down;
    CFImageListButton m_import;
    CFImageListButton m_export;
};
