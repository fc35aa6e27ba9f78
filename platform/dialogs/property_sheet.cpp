#include "platform/dialogs/property_sheet.h"

#include "platform/dialogs/sheet_window.h"

LONG_PTR PropertySheetW(const PROPSHEETHEADERW* header) {
    if (!header || header->dwSize < sizeof *header || !header->phpage) return -1;
    std::vector<std::shared_ptr<SheetPage>> pages;
    for (UINT i = 0; i < header->nPages; ++i)
        if (auto page = TakeSheetPage(header->phpage[i])) pages.push_back(std::move(page));
    return pages.empty() ? -1 : SheetWindow(*header, std::move(pages)).Run();
}
