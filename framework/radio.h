// Features that are a column of radio buttons beside a picture, in a frame.
#pragma once

#include "controls/control_interfaces.h"
#include "framework/feature.h"
#include "framework/picture_column.h"

class CFeatureRadioCap : public CFeatureOf<WORD>, public CHoverHandler {
public:
    using CFeatureOf::CFeatureOf;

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
    virtual WORD GetPicture(int index) const;  // of a choice; 0: none

private:
    void OnCommand(WORD code, WORD id, HWND);

    PictureColumn m_column;
};

// Its pictures depend on whether whole copies are printed one after the other.
class CFeatureSortOptions : public CFeatureRadioCap {
public:
    using CFeatureRadioCap::CFeatureRadioCap;

    bool LoadFromSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;

protected:
    WORD GetPicture(int index) const override;

private:
    bool m_isCollated = false;
};
