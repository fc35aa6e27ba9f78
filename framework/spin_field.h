// Features that are a number, typed or stepped, with its unit behind.
#pragma once

#include "framework/feature.h"
#include "framework/spin_field_core.h"
#include "framework/value_fields.h"

class CSimpleSpinEdit : public CFeature {
public:
    CSimpleSpinEdit(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode*) override { return 15; }
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool ReplaceUnoffered(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    // The data part knows how the number is kept.
    CSimpleSpinEdit(IConfigurator* configurator, std::unique_ptr<const CFeatureSpinEditCoreT> core);

    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    void CreateRows(const RECT& area) override;
    virtual std::pair<int, int> GetRange(IDevMode* settings) const;

    const std::unique_ptr<const CFeatureSpinEditCoreT> m_core;
    CValueField<> m_field;

private:
    void OnEdit();
};

// Megabytes, up to what the present memory of the printer allows.
class CFeatureAvailableMemory : public CSimpleSpinEdit {
public:
    CFeatureAvailableMemory(IConfigurator* configurator, DWORD featureId);

    bool LoadFromSettings(IDevMode* settings) override;

protected:
    std::pair<int, int> GetRange(IDevMode* settings) const override;
};
