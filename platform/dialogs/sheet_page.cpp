/*
 * Keeps property-sheet pages from their creation until somebody takes them over. Creation copies
 * the caller's struct, reads the dialog template and parks the page in one list; a sheet or
 * DestroyPropertySheetPage gets it out by handle, which is the page's own address.
 */
#include "platform/dialogs/sheet_page.h"

#include <algorithm>
#include <cstring>
#include <vector>

namespace {

// Pages that no sheet has taken yet.
std::vector<std::shared_ptr<SheetPage>>& LoosePages() {
    static auto* pages = new std::vector<std::shared_ptr<SheetPage>>;
    return *pages;
}

}  // namespace

SheetPage::SheetPage(const PROPSHEETPAGEW& page) : data{} {
    // The shorter size counts: fields that a smaller struct lacks stay zero.
    std::memcpy(&data, &page, std::min<std::size_t>(page.dwSize, sizeof data));
    Tell(PSPCB_ADDREF);
}

SheetPage::~SheetPage() {
    Tell(PSPCB_RELEASE);
}

std::u16string SheetPage::Title() const {
    return Has(PSP_USETITLE) && data.pszTitle ? data.pszTitle : layout.title;
}

UINT SheetPage::Tell(UINT event) {
    return Has(PSP_USECALLBACK) && data.pfnCallback ? data.pfnCallback(nullptr, event, &data) : 1;
}

HPROPSHEETPAGE CreatePropertySheetPageW(const PROPSHEETPAGEW* page) {
    if (!page || page->dwSize < offsetof(PROPSHEETPAGEW, pcRefParent)) return nullptr;
    if (!(page->dwFlags & PSP_DLGINDIRECT)) return nullptr;  // no module holds dialogs
    std::optional<DialogTemplate> layout = ReadDialogTemplate(page->pResource);
    if (!layout) return nullptr;
    auto created = std::make_shared<SheetPage>(*page);
    created->layout = std::move(*layout);
    LoosePages().push_back(created);
    return created->Handle();
}

BOOL DestroyPropertySheetPage(HPROPSHEETPAGE handle) {
    // The page dies with this temporary, so its callback hears PSPCB_RELEASE before the return.
    return TakeSheetPage(handle) != nullptr;
}

std::shared_ptr<SheetPage> TakeSheetPage(HPROPSHEETPAGE handle) {
    auto& pages = LoosePages();
    // Handles are only compared, never followed, so a dead one is simply not found.
    const auto found = std::find_if(pages.begin(), pages.end(),
                                    [&](const auto& page) { return page->Handle() == handle; });
    if (found == pages.end()) return nullptr;
    std::shared_ptr<SheetPage> page = std::move(*found);
    pages.erase(found);
    return page;
}
