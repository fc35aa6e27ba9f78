// Base of the lists of settings and presets: rows that they draw themselves, and a tip for the row
// under the mouse.
#pragma once

#include <string>

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

class CPresetListBase : public CListBoxT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const RECT& rect, UINT id);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    // Two lines of text and what parts a row from the next one.
    static constexpr int kRowHeight = 24;  // dialog units
    static constexpr int kSeparatorHeight = 2;

    struct RowTip {
        std::u16string title;
        std::u16string text;
    };
    virtual void DrawRow(HDC context, int row, const RECT& area, bool isSelected) = 0;
    virtual RowTip GetTip(int row) const = 0;

    // On one line, with dots where it is cut.
    static void DrawRowText(HDC context, const std::u16string& text, RECT area, COLORREF colour);

private:
    LRESULT OnDrawItem(DRAWITEMSTRUCT& item);
    void OnMouse(UINT message, WPARAM keys, LPARAM point);
    void OnDestroy();
    void ShowTip(int row);

    CToolTipCtrl m_tips;
    int m_hotRow = -1;  // the row under the mouse
};
