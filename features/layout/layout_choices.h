// Lists that offer how pages lie on one side of a sheet, for the page layout and for booklets.
#pragma once

#include "features/layout/layout_items_core.h"
#include "platform/types/basic_types.h"

class CComboBoxExt;
class CFeatureDescriptor;

// Pictures of the resource library, by FoldMethod.
inline constexpr WORD kFoldPictures[] = {2100, 2101};

// Appends the items from a value on. The texts are those of the page layout.
void FillLayoutCombo(CComboBoxExt& list, const CFeatureDescriptor& texts,
                     std::u16string_view control, LayoutItems items, WORD first = 0);
void FillPagesPerSideCombo(CComboBoxExt& list, const CFeatureDescriptor& texts, bool includeOne);
// The orders that so many pages can have on a sheet that lies this way. A list that offers them
// already stays as it is, open or not.
void FillPageOrderCombo(CComboBoxExt& list, const CFeatureDescriptor& texts, WORD orientation,
                        WORD pagesPerSideIndex);

// What that list shows for an order: itself, or else its first one.
WORD FitPageOrder(WORD order, WORD orientation, WORD pagesPerSideIndex);
