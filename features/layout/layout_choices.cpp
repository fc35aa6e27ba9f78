/*
 * Fills the lists for page layouts and knows which page orders suit a sheet. FindPageOrders is the
 * one source of these orders: FillPageOrderCombo lists them and FitPageOrder corrects an order by
 * them, so that list and value agree.
 */
#include "features/layout/layout_choices.h"

#include <algorithm>

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "printer/feature_description.h"

namespace {

struct PageOrder {
    PageOrderCode code;
    std::u16string_view item;
};

constexpr PageOrder kTwoUpright[] = {{kOrderRightThenDown, u"LeftThenRight"},
                                     {kOrderLeftThenDown, u"RightThenLeft"}};
constexpr PageOrder kTwoAcross[] = {{kOrderRightThenDown, u"Down"}, {kOrderUp, u"Up"}};
constexpr PageOrder kMore[] = {{kOrderRightThenDown, u"RightThenDown"},
                               {kOrderDownThenRight, u"DownThenRight"},
                               {kOrderLeftThenDown, u"LeftThenDown"},
                               {kOrderDownThenLeft, u"DownThenLeft"}};

// Index 0 gives the first order alone, index 1 both orders for two pages, and higher ones all
// four. The result is never empty, which FitPageOrder needs for its fallback.
std::span<const PageOrder> FindPageOrders(WORD orientation, WORD pagesPerSideIndex) {
    if (pagesPerSideIndex > 1) return kMore;
    const std::span two = orientation == kPortrait ? kTwoUpright : kTwoAcross;
    return two.first(pagesPerSideIndex + 1);
}

// Comparing the counts first keeps the row within the list.
bool Offers(const CComboBoxExt& list, std::span<const PageOrder> orders) {
    if (list.GetCount() != static_cast<int>(orders.size())) return false;
    int row = 0;
    return std::ranges::all_of(
        orders, [&](const PageOrder& order) { return list.GetItemData(row++) == order.code; });
}

}  // namespace

// Each row keeps its value as item data, because rows and values can differ: from value 1 on, row
// 0 stands for 1.
void FillLayoutCombo(CComboBoxExt& list, const CFeatureDescriptor& texts,
                     std::u16string_view control, LayoutItems items, WORD first) {
    for (WORD value = first; value < items.size(); ++value)
        list.AddItem(texts.GetItemText(control, items[value]), value);
}

void FillPagesPerSideCombo(CComboBoxExt& list, const CFeatureDescriptor& texts, bool includeOne) {
    FillLayoutCombo(list, texts, u"PagesPSideCombo", kPagesPerSideItems, includeOne ? 0 : 1);
}

void FillPageOrderCombo(CComboBoxExt& list, const CFeatureDescriptor& texts, WORD orientation,
                        WORD pagesPerSideIndex) {
    const std::span orders = FindPageOrders(orientation, pagesPerSideIndex);
    if (Offers(list, orders)) return;
    list.ResetContent();
    for (const PageOrder& order : orders)
        list.AddItem(texts.GetItemText(u"PageOrderCombo", order.item), order.code);
}

// For example, kOrderUp with two pages on a portrait sheet isn't offered and becomes
// kOrderRightThenDown.
WORD FitPageOrder(WORD order, WORD orientation, WORD pagesPerSideIndex) {
    const std::span orders = FindPageOrders(orientation, pagesPerSideIndex);
    const auto isIt = [order](const PageOrder& offered) { return offered.code == order; };
    return std::ranges::any_of(orders, isIt) ? order : WORD{orders.front().code};
}
