// Page part of the colour of single pages: the mode, and the pages that it is for.
#pragma once

#include "blocks/colour_blocks.h"
#include "controls/edit_rules.h"
#include "controls/hover_buttons.h"
#include "controls/parse_edit.h"
#include "framework/feature.h"

class CFeaturePageColorMono : public CFeatureOf<PageColorMonoData> {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 78; }
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    void OnMode(WORD, WORD id, HWND);
    void OnRange();

    CFRadio m_color;
    CFRadio m_grayscale;
    CFParseEdit m_range;
    CPageRangeHandler m_rangeRule;
};
