// Page part of forms: whether a job is saved as a form file, and as which one.
#pragma once

#include "blocks/watermark_blocks.h"
#include "controls/hover_buttons.h"
#include "framework/feature.h"

class CFeatureOutputForm : public CFeatureOf<OutputFormData> {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 28; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    static HWND MakeCheckBox(CControlOwner& owner, const ControlParent& parent,
                             const ControlDesc& own, const RECT& rect, UINT id);
    std::u16string GetFilter() const;
    void OnCheck();
    void OnBrowse();
    void OnFocus(WORD, WORD, HWND edit);

    CFCheckBox m_isSaved;
};
