// What the document's sheet and the printer's sheet have in common: how they start, their icon, and
// how they end.
//
// The print system keeps a sheet's data from INIT to DESTROY and calls for each of the reasons.
#pragma once

#include <memory>

#include "pages/sheet_data.h"

void LogPropSheetReason(const PROPSHEETUI_INFO* info);

// The sheet's data; null before it has started.
CCommonPageData* GetSheetData(const PROPSHEETUI_INFO& info);

// That of the open sheet, else the printer's; null when there is none.
IConfigurator* FindSheetConfigurator(const PROPSHEETUI_INFO& info, HANDLE printer, LPCWSTR name);

struct SheetStart {
    SheetKind kind;
    IConfigurator* configurator;
    HANDLE printer;
    DWORD readOnly;                        // not 0: the user may not change settings
    bool asksAgent = true;                 // a universal queue may get another model first
    const DOCUMENTPROPERTYHEADER* header;  // of a document
    LONG_PTR documentDataArg1 = 0;
    LONG_PTR documentDataArg2 = 0;
};
// For INIT: makes the pages and hands them to the print system. The answer is the callback's.
LONG StartSheet(PROPSHEETUI_INFO& info, const SheetStart& start);

// For GET_INFO_HEADER and GET_ICON.
void FillSheetHeader(IConfigurator* configurator, PROPSHEETUI_INFO_HEADER& header);
LONG LoadSheetIcon(PROPSHEETUI_GETICON_INFO& icon);

// For DESTROY: the data is the caller's from now on, and with it pages, settings and locks.
std::unique_ptr<CCommonPageData> TakeSheetData(PROPSHEETUI_INFO& info);
