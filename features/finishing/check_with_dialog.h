// A setting with a check box that switches it on, and a button that opens its details.
#pragma once

#include "controls/hover_buttons.h"
#include "framework/feature.h"
#include "platform/windows/input.h"

class CFeatureCheckButton : public CFeature {
public:
    enum Control : BYTE { kSwitch = 11, kDetails };

    using CFeature::CFeature;

    int GetHeight(IDevMode*) override { return 14; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    virtual bool IsOn() const = 0;
    virtual void SwitchOn(bool on) = 0;
    // Without anything to choose from, the button can't be pressed.
    virtual bool HasDetails(IDevMode* settings) const = 0;
    virtual bool EditDetails() = 0;  // false: nothing was taken over

    void ShowSwitch(IDevMode* settings);

private:
    void ShowSwitch();
    void OnSwitch();
    void OnDetails();

    CFCheckBox m_switch;
    bool m_hasDetails = false;
};

// The record begins with OnOff. The dialog belongs to this setting alone and has
//     Dialog(IConfigurator* configurator, Record& record, IDevMode* working);
//     bool Run(HWND parent);                      // true: the record has the new values
//     static bool HasDetails(IDevMode* settings);
// It opens for a setting that can't be changed too, and then shows why.
template <class Dialog, class Record>
class CFeatureCheckButtonT : public CFeatureCheckButton {
public:
    using CFeatureCheckButton::CFeatureCheckButton;

    bool LoadFromSettings(IDevMode* settings) override {
        if (!settings) return false;
        m_value = ReadBlock<Record>(settings, GetFeatureId());
        ShowSwitch(settings);
        return true;
    }
    bool SaveToSettings(IDevMode* settings) override {
        return WriteBlock(settings, GetFeatureId(), m_value);
    }

protected:
    bool IsOn() const override { return m_value.OnOff != 0; }
    void SwitchOn(bool on) override { m_value.OnOff = on; }
    bool HasDetails(IDevMode* settings) const override { return Dialog::HasDetails(settings); }
    bool EditDetails() override {
        return Dialog(GetConfigurator(), m_value, GetWorkingDevMode()).Run(GetActiveWindow());
    }

private:
    Record m_value{};
};
