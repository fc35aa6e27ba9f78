// The editor of presets: a list in which a name can be typed, and buttons that add, change and
// delete the preset of that name.
#pragma once

#include "controls/combo_box.h"
#include "controls/tooltip_button.h"
#include "features/presets/preset_control.h"

class CPreset;

class CPresetCombobox : public CPresetControl {
public:
    using CPresetControl::CPresetControl;

    void SelectPreset() override;
    void Enable(bool enable) override;
    bool OnCommand(WORD code, HWND control) override;

protected:
    void CreateBox(const ControlParent& parent, const SummaryPlacement& placement) override;
    void ShowPreset() override;

private:
    struct Button {
        ImageListHolder pictures;  // outlive the button
        CPresetButton window;
    };
    void CreateButton(Button& button, const ControlParent& parent, ControlDesc description,
                      WORD picture, const RECT& rect, UINT id);

    std::u16string GetName() const;  // as the field shows it
    void FillRows();
    void UpdateButtons();

    void OnChoose();
    void OnType();
    void AddPreset();
    void UpdatePreset();  // its settings and its name
    void DeletePreset();
    // Whether the name can be taken; the preset that has it goes when the user agrees.
    bool TakeName(const std::u16string& name, const CPreset* edited);

    CFComboBox m_box;
    Button m_add;
    Button m_update;
    Button m_delete;
    bool m_isFilling = false;
};
