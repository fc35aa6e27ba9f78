// All presets with picture, name and description. A chosen one gives the page its settings.
#pragma once

#include <map>

#include "controls/pictures.h"
#include "features/presets/row_list_box.h"
#include "preview/drawing_tools.h"

class CFeatureDescriptor;
class CPage;
class CPreset;
class CPresetData;

class CPresetListEntire : public CPresetListBase {
public:
    explicit CPresetListEntire(const CFeatureDescriptor& texts);

    void Start(CPage& page);  // once the window is there
    // Shows the presets of the sheet, and selects the one that the page's settings come from.
    void Refill();
    CPreset* GetSelected() const;

    void ApplySelection();  // some presets ask for a password first
    void DeleteSelected();  // the last-used preset is chosen then

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    void DrawRow(HDC context, int row, const RECT& area, bool isSelected) override;
    RowTip GetTip(int row) const override;

private:
    CPresetData* GetPresets() const;                   // null on sheets that have none
    std::u16string GetWarning(CPreset& preset) const;  // empty: there is none
    bool HasDetails(CPreset& preset) const;
    void DrawNote(HDC context, const RECT& text, const IconHolder& mark, const std::u16string& note,
                  COLORREF color) const;
    HICON GetIcon(WORD id);
    void UpdateDetailsButton();
    void OnKey(WPARAM key, LPARAM);
    void OnDetailsButton();

    const CFeatureDescriptor& m_texts;
    CPage* m_page = nullptr;
    HWND m_details = nullptr;  // on the selected row
    PreviewFeature::DrawingHolder m_titleFont;
    PreviewFeature::DrawingHolder m_noteFont;
    IconHolder m_sharedMark;
    IconHolder m_incompatibleMark;
    IconHolder m_warningMark;
    std::map<WORD, IconHolder> m_icons;
};
