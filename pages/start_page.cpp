#include "pages/start_page.h"

#include <algorithm>

#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"

namespace {

constexpr LPCWSTR kStartupTab = u"StartupTab";

CPage* FindPage(const PageList& pages, std::u16string_view id) {
    const auto found =
        std::ranges::find_if(pages, [&](const auto& page) { return page->GetName() == id; });
    return found == pages.end() ? nullptr : found->get();
}

}  // namespace

std::u16string GetStartupTab(IConfigurator* configurator) {
    return CRegistryHandlerEx(configurator).GetString(kStartupTab);
}

void StoreStartupTab(IConfigurator* configurator, std::u16string_view pageId) {
    CRegistryHandlerEx(configurator).SetString(kStartupTab, std::u16string(pageId).c_str());
}

CPage& FindStartupPage(IConfigurator* configurator, const PageList& pages, bool selector) {
    DWORD length = 0;
    configurator->GetNamedValue(u"STARTUP", selector, nullptr, &length);
    std::u16string id(length, u'\0');
    configurator->GetNamedValue(u"STARTUP", selector, id.data(), &length);
    CPage* page = FindPage(pages, id.c_str());
    return page ? *page : *pages.front();
}

CPage& FindStartTab(IConfigurator* configurator, const PageList& pages) {
    if (CPage* chosen = FindPage(pages, GetStartupTab(configurator))) return *chosen;
    return **std::ranges::find_if(pages, [](const auto& page) { return page->m_defaultStartPage; });
}
