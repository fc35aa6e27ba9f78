// Rows of one height in a window: which of them show, where each lies, and scrolling through them.
// For the files of this folder only.
#pragma once

#include "platform/types/basic_types.h"

class RowView {
public:
    explicit RowView(HWND window) : window_(window) {}

    int Count() const { return count_; }
    int RowHeight() const { return height_; }
    int Top() const { return top_; }
    bool Has(int row) const { return row >= 0 && row < count_; }

    void SetCount(int count);
    void SetRowHeight(int height);
    // After the window's size has changed.
    void Update();

    RECT RowRect(int row) const;
    // -1 where no row is.
    int RowAt(POINT point) const;
    int WholeRows() const;  // that fit into the window

    void ScrollTo(int top);
    void MakeVisible(int row);
    void OnScroll(WPARAM wParam);
    // False when there is nothing to scroll: the wheel is the parent's then.
    bool OnWheel(WPARAM wParam);

    // The row that a key moves to from the given one, or -1 for other keys.
    int RowForKey(int key, int from) const;

private:
    HWND window_;
    int count_ = 0;
    int height_ = 16;
    int top_ = 0;
};
