// Page part of the numbers of copies: of the job, and of those in colour and in grey.
#pragma once

#include "framework/feature.h"
#include "framework/value_fields.h"

class CFeatureCopies : public CFeatureOf<WORD> {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 15; }
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool OnCreate(IDevMode* working) override;
    WORD FitToOffer(WORD copies, IDevMode*) const override;
    void ShowValue(IDevMode*) override { m_field.Follow(m_value); }

private:
    void OnEdit();

    CValueField<> m_field;
};
