// All presets by name alone, to be put in order. It works on a copy of the sheet's presets.
#pragma once

#include <memory>

#include "controls/pictures.h"
#include "features/presets/row_list_box.h"

class CPage;
class CPreset;
class CPresetData;

class CPresetListConcise : public CPresetListBase {
public:
    CPresetListConcise();
    ~CPresetListConcise();

    void Start(CPage& page);  // once the window is there
    CPresetData& GetStore() const { return *m_presets; }
    void Refill();
    CPreset* GetSelected() const;

    // The last-used preset stays in its place and for its user.
    bool CanShare() const;
    bool CanMove(int rows) const;  // 1: down, -1: up
    void ToggleShared();
    void MoveSelected(int rows);

protected:
    void DrawRow(HDC context, int row, const RECT& area, bool isSelected) override;
    RowTip GetTip(int row) const override;

private:
    std::unique_ptr<CPresetData> m_presets;
    IconHolder m_sharedMark;
};
