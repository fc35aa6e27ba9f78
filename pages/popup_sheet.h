// The sheet behind a popup button: its own copy of the settings, which OK gives to the page.
#pragma once

#include <string>

class CCommonPageData;
class CPage;

// No page of the popup has anything to show. A popup that isn't described has a button all the
// same.
bool IsPopupPageEmpty(CCommonPageData& data, const std::u16string& popupId);

void ShowPopupSheet(CPage& parent, const std::u16string& popupId);
