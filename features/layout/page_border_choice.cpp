/*
 * Presents the page border as a check box or as a list, fixed at construction by the flags. Each
 * method branches on that form, since only one of the two controls gets a window. The check box
 * maps its two states to m_values, and the list takes its items from the printer's configuration.
 * Fill comes after Create and before Show, which needs the items to select from.
 */
#include "features/layout/page_border_choice.h"

#include <algorithm>
#include <optional>

#include "interfaces/configurator_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Lines around a page.
constexpr SIZE kBorderSize = {18, 16};
constexpr WORD kBorderPictures[] = {321, 327, 323, 324, 322, 328, 329, 326, 325};
// Runs parallel to kBorderPictures: border 7 is at index 5 and so has picture 328. Both tables
// have to change together.
constexpr WORD kBordersWithPicture[] = {1, 2, 3, 4, 5, 7, 8, 9, 10};

}  // namespace

PageBorderChoice::PageBorderChoice(IConfigurator* configurator, const LayoutFlags& flags)
    : m_configurator(configurator),
      m_isCheckBox(flags.borderAsCheckBox),
      m_values{flags.borderValues[0], flags.borderValues[1]} {}

HWND PageBorderChoice::Create(const ControlParent& parent, const ControlDesc& description,
                              const RECT& rect, UINT id) {
    return m_isCheckBox ? m_check.Create(parent, description, rect, id)
                        : m_list.Create(parent, description, rect, id);
}

void PageBorderChoice::SetHoverHandler(CHoverHandler* handler) {
    m_list.SetHoverHandler(handler);
    m_check.SetHoverHandler(handler);
}

void PageBorderChoice::Fill() {
    // The check box has no items to load.
    if (m_isCheckBox) return;
    const ConfigElement* element = m_configurator->GetFeatureNode(kFeatureNupBorder);
    if (!element) return;
    m_list.SetPictures(kBorderSize, kBorderPictures);
    for (const ConfigItem* item : element->GetItems()) {
        const int border = item->GetValue();
        // The position found is also the picture's index in the list. Border 6 isn't in the table
        // and gets -1, for no picture.
        const auto* picture = std::ranges::find(kBordersWithPicture, border);
        const bool hasPicture = picture != std::end(kBordersWithPicture);
        m_list.AddItemWithImage(
            GetValueText(m_configurator, FeatureIdNameMap::GetName(kFeatureNupBorder), border),
            border, hasPicture ? static_cast<int>(picture - kBordersWithPicture) : -1);
    }
}

WORD PageBorderChoice::Fit(WORD border) const {
    // Any border other than the "on" value counts as off.
    if (m_isCheckBox) return m_values[IsOn(border)];
    const ConfigElement* element = m_configurator->GetFeatureNode(kFeatureNupBorder);
    if (!element) return border;
    std::optional<WORD> first;
    for (const ConfigItem* item : element->GetItems()) {
        if (item->GetValue() == border) return border;
        if (!first) first = static_cast<WORD>(item->GetValue());
    }
    // Without any items there is no first one, and the border comes back unchanged.
    return first.value_or(border);
}

void PageBorderChoice::Show(WORD border) {
    if (m_isCheckBox)
        m_check.SetCheck(IsOn(border));
    else
        m_list.SelectItemByData(border);
}

// The check box leaves the caller's border alone, even if it is neither of the two values.
void PageBorderChoice::ShowOrFirst(WORD& border) {
    if (m_isCheckBox)
        Show(border);
    else
        SelectComboItemOrFirst(m_list, border);
}

WORD PageBorderChoice::GetChosen() const {
    return m_isCheckBox ? m_values[m_check.IsChecked()] : GetSelectedWord(m_list);
}

WORD PageBorderChoice::GetChosenOr(WORD shown) const {
    // With values 0 and 1, a border of 5 shows as off. While the box stays clear this returns 5,
    // so an unoffered border survives until the user ticks it.
    const bool hasChoice =
        m_isCheckBox ? m_check.IsChecked() != IsOn(shown) : m_list.GetCurSel() >= 0;
    return hasChoice ? GetChosen() : shown;
}

// A click flips the check box: "on" becomes off, and everything else becomes on. The row matters
// for the list alone.
WORD PageBorderChoice::GetOffered(WORD border, int row) const {
    return m_isCheckBox ? m_values[!IsOn(border)] : static_cast<WORD>(m_list.GetItemData(row));
}
