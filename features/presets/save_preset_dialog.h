// Asks for the name and the picture under which the present settings become a preset.
#pragma once

#include "controls/hover_buttons.h"
#include "controls/pictures.h"
#include "framework/feature_dialog.h"
#include "platform/window_library/control_wrappers.h"

class CPresetControl;

class CSavePresetDlg : public CFeatureDialog {
public:
    explicit CSavePresetDlg(const CPresetControl& presets);

    bool Run();  // whether a preset was added

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    enum : BYTE {
        kNameCaption = 11,
        kName,
        kDescriptionCaption,
        kDescription,
        kPictureCaption,
        kPictures,
        kShare,
    };

    void FillPictures();

    const CPresetControl& m_presets;
    CListViewCtrl m_pictures;
    ImageListHolder m_images;
    std::vector<WORD> m_icons;  // by item
    CFCheckBox m_share;
};
