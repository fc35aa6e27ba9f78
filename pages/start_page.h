// The page with which a sheet opens: the user's choice, else the model's.
#pragma once

#include <string>
#include <string_view>

#include "pages/sheet_data.h"

// The id that the user chose, or an empty text.
std::u16string GetStartupTab(IConfigurator* configurator);
void StoreStartupTab(IConfigurator* configurator, std::u16string_view pageId);

// The model's start page, else the first one. The selector is that of the page ids.
CPage& FindStartupPage(IConfigurator* configurator, const PageList& pages, bool selector);
// The one that the user chose, else the start page.
CPage& FindStartTab(IConfigurator* configurator, const PageList& pages);
