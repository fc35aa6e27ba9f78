// Settings as rows of a label and a value.
#pragma once

#include <vector>

#include "controls/pictures.h"
#include "features/presets/row_list_box.h"
#include "pages/changes_list.h"

class CPage;

class CSettingList : public CPresetListBase {
public:
    void Clear();
    void AddItem(const CChangesData& setting);

protected:
    CSettingList();
    void DrawRow(HDC context, int row, const RECT& area, bool isSelected) override;
    RowTip GetTip(int row) const override;
    const CChangesData& GetSetting(int row) const { return m_settings[row]; }

private:
    std::vector<CChangesData> m_settings;  // by row
};

// What a preview says in words beside its picture. Rows can't be chosen.
class CSummaryControl : public CSettingList {
public:
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnClick();
};

// What the user has changed on a sheet. A row leads to the page of its setting; the button in the
// row's corner gives the setting back its value from before.
class CPresetListOptions : public CSettingList {
public:
    void SetPage(CPage& page) { m_page = &page; }
    void Refresh();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    void DrawRow(HDC context, int row, const RECT& area, bool isSelected) override;

private:
    int FindButton(LPARAM point) const;  // the row whose button lies there; -1: none
    void SetHotButton(int row);
    void OnChoose();
    void FocusSameList() const;
    void OnMouseMove(WPARAM keys, LPARAM point);
    void OnMouseLeave();
    void OnClick(WPARAM keys, LPARAM point);
    void OnRelease(WPARAM keys, LPARAM point);
    void OnDoubleClick(WPARAM keys, LPARAM point);

    CPage* m_page = nullptr;
    ImageListHolder m_buttons;
    int m_hotButton = -1;  // row
};

// Of the two settings for printing on both sides only the one that the printer uses counts.
bool IsSettingInUse(DWORD featureId, IDevMode* settings);
