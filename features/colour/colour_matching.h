// Page part of colour matching: a button for each method that the model offers, each with its lists
// below. Colour profiles of the user's own stand in the list of the RGB colours.
#pragma once

#include "blocks/colour_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "controls/hover_buttons.h"
#include "framework/feature.h"

class CFeatureAdjustmentColorMatching : public CFeatureOf<ColorMatchingData>, public CHoverHandler {
public:
    CFeatureAdjustmentColorMatching(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode*) override { return m_height; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override { Hover(GetOffered(LOWORD(code), HIWORD(code))); }
    void OnHoverLeave(UINT) override { Hover(m_value); }

protected:
    std::span<const SettingRow> GetRows() const override { return m_rows; }
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    struct Line;
    struct List;
    static std::span<const Line> GetLines();
    static std::span<const List> GetLists();
    template <auto radio, WORD method>
    static HWND MakeRadio(CControlOwner& owner, const ControlParent& parent, const ControlDesc&,
                          const RECT& rect, UINT id);

    bool IsOffered(const Line& line) const;
    ColorMatchingData GetStart() const;
    void LoadProfiles();
    int FindChosenProfile() const;
    void SelectRgbTable();
    void EnableLines();
    void UpdateAddButton();
    DWORD GetManagerState() const;

    // What a click on a button, or on that row of a list, gives.
    ColorMatchingData GetOffered(UINT id, int row) const;
    void Take(const ColorMatchingData& value);
    void OnClicked(WORD, WORD id, HWND);
    void OnChosen(WORD, WORD id, HWND);
    void OnDropDown();
    void OnDeleteProfile();
    void OnAddProfile();

    std::vector<SettingRow> m_rows;  // those that the model needs
    int m_height = 0;
    ColorMatchingData m_start{};  // what a method begins with when it is chosen
    std::vector<std::u16string> m_profiles;
    int m_tableCount = 0;  // rows before the profiles

    CFRadio m_default, m_icm, m_rgb, m_regional;
    CFComboBox m_icmMethod, m_intent, m_rgbTable, m_simulation, m_regionalTable;
    CFCheckBox m_cmykBypass;
};
