// Settings as rows of a label and a value.
#pragma once

#include <vector>

#include "features/presets/row_list_box.h"
#include "pages/changes_list.h"

// What a preview says in words beside its picture. Rows can't be chosen.
class CSummaryControl : public CPresetListBase {
public:
    void Clear();
    void AddItem(const CChangesData& setting);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    void DrawRow(HDC context, int row, const RECT& area, bool isSelected) override;
    RowTip GetTip(int row) const override;

private:
    void OnClick();

    std::vector<CChangesData> m_settings;  // by row
};
