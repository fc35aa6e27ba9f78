// The one page of a dialog, and every page of a popup, fills its sheet: no tabs and no margins.
#pragma once

struct WINDOWPOS;

// For the page's WM_WINDOWPOSCHANGING. When the sheet places the page for the first time, the page
// keeps its height and the sheet, with all that stands on it, shrinks round it.
void KeepPageInPlace(WINDOWPOS& proposed);
