// The sheet of a document, with the sample printer's defaults, run in the test itself: its pages
// are within reach.
#pragma once

#include "entry/document_sheet.h"
#include "entry/sheet_frame.h"
#include "pages/page.h"
#include "tests/support/kit_fixture.h"

class DocumentSheetTest : public KitTest {
protected:
    // Until the user, who has steps, closes it.
    void ShowDocument() {
        DOCUMENTPROPERTYHEADER header{sizeof header, 0,       nullptr, printer.GetQueueName(),
                                      nullptr,       nullptr, 0,       DM_IN_PROMPT};
        const auto callback = [](PROPSHEETUI_INFO* info, LPARAM parameter) {
            open = info;
            return CoreDocumentPropertySheets(info, parameter, 0, 0);
        };
        CommonPropertySheetUIW(nullptr, callback, reinterpret_cast<LPARAM>(&header), nullptr);
    }
    static CCommonPageData& Data() { return *GetSheetData(*open); }

private:
    static inline PROPSHEETUI_INFO* open = nullptr;
};
