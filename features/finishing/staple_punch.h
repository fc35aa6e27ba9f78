// Stapling and hole punching: a list of kinds and, on models that let the user choose, one of the
// edges below it.
#pragma once

#include "blocks/finishing_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "core/arrays.h"
#include "framework/feature.h"

class CFeatureComboCombo : public CFeatureOf<StaplerData>, public CHoverHandler {
public:
    enum Control : BYTE { kKindCaption = 11, kPositionCaption, kKind, kPosition };

    CFeatureComboCombo(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;
    virtual void OnKindChosen();

private:
    void OnKindDropDown();
    void OnPositionDropDown();
    void OnPositionChosen();
    void EnablePosition();

    const DWORD m_positionId;  // 0: the edge isn't asked for
    CFComboBox m_kind;
    CFComboBox m_position;
};

class CFeatureStapler : public CFeatureComboCombo {
public:
    using CFeatureComboCombo::CFeatureComboCombo;

protected:
    void OnKindChosen() override;
};
