/*
 * Stores list rows and moves their fields to and from LVITEMW records, touching only what the
 * record's mask names. Insert builds a row with Take and finds its place, Give copies one out, and
 * Sort and Next work on the rows by data and by state.
 */
#include "platform/controls/list_items.h"

#include <algorithm>

#include "platform/text/wide_text.h"

std::u16string_view ListItem::Text(int column) const {
    return column >= 0 && column < static_cast<int>(texts.size())
               ? std::u16string_view(texts[column])
               : u"";
}

void ListItem::SetText(int column, LPCWSTR text) {
    if (column < 0) return;
    // Columns skipped on the way become empty texts.
    if (static_cast<int>(texts.size()) <= column) texts.resize(column + 1);
    texts[column] = text ? text : u"";
}

void ListItem::Take(const LVITEMW& record) {
    if (record.mask & LVIF_TEXT) SetText(record.iSubItem, record.pszText);
    if (record.mask & LVIF_IMAGE) image = record.iImage;
    if (record.mask & LVIF_PARAM) data = record.lParam;
}

void ListItem::Give(LVITEMW& record) const {
    if (record.mask & LVIF_TEXT && record.pszText && record.cchTextMax > 0) {
        // One unit is kept for the closing 0: cchTextMax 10 copies at most 9 units. A longer text
        // is cut.
        const auto room = static_cast<std::size_t>(record.cchTextMax) - 1;
        record.pszText[Text(record.iSubItem).copy(record.pszText, room)] = 0;
    }
    if (record.mask & LVIF_IMAGE) record.iImage = image;
    if (record.mask & LVIF_PARAM) record.lParam = data;
    if (record.mask & LVIF_STATE) record.state = state & record.stateMask;
}

int ListItems::Insert(const LVITEMW& record, bool sorted) {
    ListItem item;
    item.Take(record);
    // Take leaves the state out, so a new row gets it here.
    if (record.mask & LVIF_STATE) item.state = record.state & record.stateMask;
    // A place out of range means the nearest end; sorting overrides the place.
    auto place = items_.begin() + std::clamp(record.iItem, 0, Count());
    if (sorted)
        place = std::upper_bound(items_.begin(), items_.end(), item,
                                 [](const ListItem& a, const ListItem& b) {
                                     // The search needs rows already in this order. Equal texts go
                                     // behind those present.
                                     return CompareNoCase(a.Text(0), b.Text(0)) < 0;
                                 });
    // Computed before the insertion, which makes the iterator invalid.
    const auto index = place - items_.begin();
    items_.insert(place, std::move(item));
    return static_cast<int>(index);
}

// Callbacks answer in ways that only this order copes with: any answer but "greater" leaves two
// rows as they stand.
void ListItems::Sort(PFNLVCOMPARE compare, LPARAM value) {
    for (std::size_t i = 1; i < items_.size(); ++i)
        for (std::size_t j = i; j > 0; --j) {
            if (compare(items_[j - 1].data, items_[j].data, value) <= 0) break;
            std::swap(items_[j - 1], items_[j]);
        }
}

int ListItems::Next(int after, UINT state) const {
    // Any start below 0 begins at row 0.
    for (int i = std::max(after, -1) + 1; i < Count(); ++i)
        if (!state || (*this)[i].state & state) return i;
    return -1;
}
