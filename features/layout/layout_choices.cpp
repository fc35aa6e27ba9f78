#include "features/layout/layout_choices.h"

#include <algorithm>
#include <optional>

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "interfaces/configurator_interface.h"
#include "printer/feature_description.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Lines around a page.
constexpr SIZE kBorderSize = {18, 16};
constexpr WORD kBorderPictures[] = {321, 327, 323, 324, 322, 328, 329, 326, 325};
constexpr WORD kBordersWithPicture[] = {1, 2, 3, 4, 5, 7, 8, 9, 10};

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

std::span<const PageOrder> FindPageOrders(WORD orientation, WORD pagesPerSideIndex) {
    if (pagesPerSideIndex > 1) return kMore;
    const std::span two = orientation == kPortrait ? kTwoUpright : kTwoAcross;
    return two.first(pagesPerSideIndex + 1);
}

bool Offers(const CComboBoxExt& list, std::span<const PageOrder> orders) {
    if (list.GetCount() != static_cast<int>(orders.size())) return false;
    int row = 0;
    return std::ranges::all_of(
        orders, [&](const PageOrder& order) { return list.GetItemData(row++) == order.code; });
}

}  // namespace

void FillLayoutCombo(CComboBoxExt& list, const CFeatureDescriptor& texts,
                     std::u16string_view control, LayoutItems items, WORD first) {
    for (WORD value = first; value < items.size(); ++value)
        list.AddItem(texts.GetItemText(control, items[value]), value);
}

void FillPageBorderCombo(CComboBoxExt& list, IConfigurator* configurator) {
    const ConfigElement* element = configurator->GetFeatureNode(kFeatureNupBorder);
    if (!element) return;
    list.SetPictures(kBorderSize, kBorderPictures);
    for (const ConfigItem* item : element->GetItems()) {
        const int border = item->GetValue();
        const auto* picture = std::ranges::find(kBordersWithPicture, border);
        const bool hasPicture = picture != std::end(kBordersWithPicture);
        list.AddItemWithImage(
            GetValueText(configurator, FeatureIdNameMap::GetName(kFeatureNupBorder), border),
            border, hasPicture ? static_cast<int>(picture - kBordersWithPicture) : -1);
    }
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

WORD FitPageBorder(IConfigurator* configurator, WORD border) {
    const ConfigElement* element = configurator->GetFeatureNode(kFeatureNupBorder);
    if (!element) return border;
    std::optional<WORD> first;
    for (const ConfigItem* item : element->GetItems()) {
        if (item->GetValue() == border) return border;
        if (!first) first = static_cast<WORD>(item->GetValue());
    }
    return first.value_or(border);
}

WORD FitPageOrder(WORD order, WORD orientation, WORD pagesPerSideIndex) {
    const std::span orders = FindPageOrders(orientation, pagesPerSideIndex);
    const auto isIt = [order](const PageOrder& offered) { return offered.code == order; };
    return std::ranges::any_of(orders, isIt) ? order : WORD{orders.front().code};
}

void SelectComboItemOrFirst(CComboBoxExt& list, WORD& value) {
    if (list.GetCount() == 0 || list.SelectItemByData(value) >= 0) return;
    list.SetCurSel(0);
    value = static_cast<WORD>(list.GetItemData(0));
}

WORD GetSelectedWord(const CComboBoxExt& list) {
    return static_cast<WORD>(list.GetSelectedItemData());
}
