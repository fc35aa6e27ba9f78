// Base of the lists of settings and presets: rows that they draw themselves, and a tip for the row
// under the mouse.
#pragma once

#include <string>

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

// Marks presets that all users of the printer have.
inline constexpr WORD kSharedPresetIcon = 4312;

class CPresetListBase : public CListBoxT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const RECT& rect, UINT id);
    // For tables of controls. Rows have tips of their own, so the description isn't needed.
    HWND Create(const ControlParent& parent, const ControlDesc&, const RECT& rect, UINT id) {
        return Create(parent, rect, id);
    }
    // Makes the list as high as so many rows.
    void ShowRows(int count);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    struct Look {
        int rowHeight;  // dialog units
        COLORREF selected;
        COLORREF even;  // where both are the same, the ground below the last row is another one
        COLORREF odd;
        int separator;  // pixels of a line below each row
    };
    explicit CPresetListBase(const Look& look) : m_look(look) {}

    struct RowTip {
        std::u16string title;
        std::u16string text;
    };
    virtual void DrawRow(HDC context, int row, const RECT& area, bool isSelected) = 0;
    virtual RowTip GetTip(int row) const = 0;

    void ClearRows();
    int RowAt(LPARAM point) const;  // of a mouse message; -1: none
    void RepaintRow(int row) const;

    // On one line, with dots where it is cut.
    static void DrawRowText(HDC context, const std::u16string& text, RECT area, COLORREF color);
    // On as many lines as fit.
    static void DrawParagraph(HDC context, const std::u16string& text, RECT area, COLORREF color);

private:
    COLORREF GetGround(int row) const { return row % 2 == 0 ? m_look.even : m_look.odd; }
    LRESULT OnDrawItem(DRAWITEMSTRUCT& item);
    HBRUSH OnCtlColor();
    void OnMouse(UINT message, WPARAM keys, LPARAM point);
    void OnDestroy();
    void ShowTip(int row);

    const Look m_look;
    CToolTipCtrl m_tips;
    int m_hotRow = -1;  // the row under the mouse
};
