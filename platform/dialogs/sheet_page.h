// What stands behind the handle of a property-sheet page. For the files of this folder only.
#pragma once

#include <memory>

#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/property_sheet.h"

struct SheetPage {
    explicit SheetPage(const PROPSHEETPAGEW& page);
    ~SheetPage();
    SheetPage(const SheetPage&) = delete;
    SheetPage& operator=(const SheetPage&) = delete;

    HPROPSHEETPAGE Handle() { return reinterpret_cast<HPROPSHEETPAGE>(this); }
    bool Has(DWORD flag) const { return (data.dwFlags & flag) != 0; }
    std::u16string Title() const;
    UINT Tell(UINT event);  // the page's callback, 1 without one

    PROPSHEETPAGEW data;
    DialogTemplate layout;
    HWND window = nullptr;
};

// Takes a page over from its handle: the caller is then its only owner. Null for a dead handle, and
// for a page that has an owner already.
std::shared_ptr<SheetPage> TakeSheetPage(HPROPSHEETPAGE handle);
