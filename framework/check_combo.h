// The page part that most settings have: one number, in a list or as a check box with a mark
// behind.
#pragma once

#include <optional>

#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "controls/hover_buttons.h"
#include "controls/status_icon.h"
#include "core/arrays.h"
#include "framework/feature.h"

class CFeatureCheckCombo : public CFeatureOf<WORD>, public CHoverHandler {
public:
    CFeatureCheckCombo(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;
    virtual bool UseComboBox() const;
    virtual bool IsOnOff() const;  // a check box for two values that need not be 0 and 1
    virtual void OnSelectionChanged();

private:
    void LoadValues(IDevMode* settings);
    WORD GetCheckValue(bool checked) const;
    void OnDropDown();
    void OnCheck();

    const bool m_checkBoxWanted;
    // Asked once: the values that were offered first count for the feature's whole life.
    std::optional<CCoreArrayEx<LONGLONG>> m_values;
    CFComboBox m_combo;
    CFCheckBox m_check;
    CFIcon m_ecoMark;
};

// Always a check box.
class CFeatureCheck : public CFeatureCheckCombo {
public:
    using CFeatureCheckCombo::CFeatureCheckCombo;

protected:
    bool UseComboBox() const override { return false; }
    bool IsOnOff() const override { return false; }
};
