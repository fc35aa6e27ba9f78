// The rows of a list view: texts by column, picture, data and state. For the files of this folder
// only.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/controls/list_view.h"

struct ListItem {
    std::vector<std::u16string> texts;  // by column; missing ones are empty
    int image = -1;
    LPARAM data = 0;
    UINT state = 0;
    POINT place{};  // in the icon view

    std::u16string_view Text(int column) const;
    void SetText(int column, LPCWSTR text);
    // Takes over, or gives out, the fields that the record's mask names; not the state.
    void Take(const LVITEMW& record);
    void Give(LVITEMW& record) const;
};

class ListItems {
public:
    int Count() const { return static_cast<int>(items_.size()); }
    bool Has(int index) const { return index >= 0 && index < Count(); }
    ListItem& operator[](int index) { return items_[static_cast<std::size_t>(index)]; }
    const ListItem& operator[](int index) const { return items_[static_cast<std::size_t>(index)]; }

    // At the record's place, or where the first column's text belongs. Answers the index.
    int Insert(const LVITEMW& record, bool sorted);
    void Delete(int index) { items_.erase(items_.begin() + index); }
    void Clear() { items_.clear(); }
    void Sort(PFNLVCOMPARE compare, LPARAM value);
    // The next item with one of these state bits, any item for 0; -1 without one.
    int Next(int after, UINT state) const;

private:
    std::vector<ListItem> items_;
};
