// Makes the pages of a sheet from the printer's description.
#pragma once

#include "pages/sheet_data.h"

struct SheetLayout {
    bool isAdvanced = false;  // a document's sheet without the pages for everyday use
    bool mayShow = true;      // false: the sheet is to close as soon as it opens
    HWND openPage = nullptr;  // of an open sheet, whose pages these are to replace
};

// Fills the data, which then owns the settings of the request, and makes its pages. Pages without
// anything to show are left out, so there may be none.
void CreateSheetPages(CCommonPageData& data, SheetRequest request, const SheetLayout& layout);

// Hands the pages to the print system.
void AddPagesToSheet(CCommonPageData& data);

// All pages of a sheet get one size, which fits the screen: what is higher scrolls.
void UnifyPageLayouts(CCommonPageData& data);
