// The list that a combo box drops: a window above all others, whose rows the combo box draws. For
// the files of this folder only.
#pragma once

#include "platform/controls/control.h"
#include "platform/controls/row_view.h"

class DropListOwner {
public:
    virtual void OnPointedRow(int row) = 0;
    virtual void OnPickedRow(int row) = 0;
    virtual void DrawDroppedRow(HDC context, int row, const RECT& place, UINT action) = 0;

protected:
    ~DropListOwner() = default;
};

class DropList : public Control {
public:
    explicit DropList(HWND window) : Control(window), rows(window) {}
    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam);

    // Shows the list at the edge of a field on the screen, where there is room. A height of 0 is
    // as much as the rows need.
    void Open(const RECT& field, int height);
    // Draws one row at once, so that the others stay as they are.
    void DrawNow(int row, UINT action) const;

    RowView rows;

private:
    void Paint(WPARAM given) const;

    DropListOwner* owner_ = nullptr;
    POINT lastMouse_{-1, -1};
};

// A window of class DropList, still hidden. The combo box ends it.
HWND CreateDropList(HWND combo, DropListOwner& owner);
