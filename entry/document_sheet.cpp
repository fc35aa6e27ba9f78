/*
 * Answers the print system's calls about a document's property sheet. Start builds the pages, and
 * their settings travel back through HandOver into the caller's output buffer, both when the
 * result is OK and when the sheet ends. The end also reports whether the settings were applied and
 * stores the presets. The page data hangs on the sheet info between calls, and the configurator is
 * locked while settings are handed over.
 */
#include "entry/document_sheet.h"

#include "core/configurator_lock.h"
#include "entry/sheet_frame.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/last_error.h"
#include "presets/preset_store.h"
#include "printer/model_agent.h"
#include "settings/store/document_request.h"

namespace {

// Returns the 0 that means failure, so that a caller can set the error and leave in one statement.
LONG FailWith(DWORD error) {
    SetLastError(error);
    return 0;
}

LONG Start(PROPSHEETUI_INFO& info, const DOCUMENTPROPERTYHEADER& header,
           IConfigurator* configurator, LONG_PTR documentDataArg1, LONG_PTR documentDataArg2) {
    info.Result = 0;
    return StartSheet(info, {.kind = SheetKind::Document,
                             .configurator = configurator,
                             .printer = header.hPrinter,
                             .readOnly = header.fMode & DM_NOPERMISSION,
                             .header = &header,
                             .documentDataArg1 = documentDataArg1,
                             .documentDataArg2 = documentDataArg2});
}

// Needs the flag, a buffer and at least one page. A caller that sets DM_OUT_BUFFER but passes a
// null pdmOut counts as not asking, which HandOver treats as success.
bool IsAskedFor(const CCommonPageData& data, const DOCUMENTPROPERTYHEADER& header) {
    return header.fMode & DM_OUT_BUFFER && header.pdmOut && !data.m_pages.empty();
}

// False when the caller asks for the settings and can't get them.
bool HandOver(const CCommonPageData& data, const DOCUMENTPROPERTYHEADER& header) {
    if (!IsAskedFor(data, header)) return true;
    if (!CopyToCaller(data.GetDocument(), header)) return false;
    // The document data is stored after the copy has succeeded, so a failed copy leaves it as it
    // was. The two host values were kept in the request since the sheet started.
    const SheetRequest& request = data.GetRequest();
    data.GetDocument()->StoreDocumentData(request.documentDataArg1, request.documentDataArg2);
    return true;
}

LONG TakeResult(const PROPSHEETUI_INFO& info, const DOCUMENTPROPERTYHEADER& header,
                IConfigurator* configurator, const SETRESULT_INFO& result) {
    const CCommonPageData* data = GetSheetData(info);
    // A cancelled sheet or a caller that wants nothing back is no failure: the answer is 1 and no
    // buffer is touched.
    if (result.Result != CPSUI_OK || !data || !IsAskedFor(*data, header)) return 1;
    const CConfiguratorLock lock(configurator, nullptr, nullptr);
    // The order counts: the configurator must be loaded before its capabilities are asked for, and
    // both must hold before anything is copied.
    return configurator->Load() && configurator->AreCapabilitiesAvailable() &&
           HandOver(*data, header);
}

LONG End(PROPSHEETUI_INFO& info, DOCUMENTPROPERTYHEADER& header, IConfigurator* configurator) {
    CallXldAgent(configurator, header.hPrinter, header.pszPrinterName, nullptr,
                 kEventDocumentSheetEnds, nullptr, nullptr);
    const CConfiguratorLock lock(configurator, nullptr, nullptr);
    // Ownership moves here, so the pages are freed on each way out below, and before the lock
    // declared above is released.
    const std::unique_ptr<CCommonPageData> data = TakeSheetData(info);
    if (!data) return 1;
    // Callers may pass the shorter header, which has no dwApplyState; cbSize tells which one it
    // is. Writing the field into the shorter one would run past its end.
    if (header.cbSize >= sizeof(DocumentPropertyHeaderWithState))
        static_cast<DocumentPropertyHeaderWithState&>(header).dwApplyState =
            data->m_wasApplied ? CPSUI_OK : CPSUI_CANCEL;
    if (!configurator->Load() || !HasCapabilities(configurator, u"CoreDocumentPropertySheets"))
        return 0;
    // A failed hand-over shows in the last error alone; the presets are still stored and the
    // result is still 1.
    if (!HandOver(*data, header)) SetLastError(ERROR_INVALID_DATA);
    if (const CPresetData* presets = data->GetPresets()) presets->Store();
    return 1;
}

}  // namespace

LONG CoreDocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter, LONG_PTR documentDataArg1,
                                LONG_PTR documentDataArg2) {
    if (!info) return 0;
    const bool isStart = info->Reason == PROPSHEETUI_REASON_INIT;
    // On the first call the parameter is the header itself; on later calls it belongs to the
    // reason, and the header comes from lParamInit.
    auto* header =
        reinterpret_cast<DOCUMENTPROPERTYHEADER*>(isStart ? parameter : info->lParamInit);
    if (!header) return FailWith(ERROR_INVALID_PARAMETER);
    IConfigurator* configurator =
        FindSheetConfigurator(*info, header->hPrinter, header->pszPrinterName);
    if (!configurator) return 0;
    LogPropSheetReason(info);
    const ReportDocumentPropertySheets report(header);

    if (isStart) return Start(*info, *header, configurator, documentDataArg1, documentDataArg2);
    if (info->Reason == PROPSHEETUI_REASON_DESTROY) return End(*info, *header, configurator);
    // Later reasons, such as PROPSHEETUI_REASON_BEFORE_INIT, leave here before the null test, so
    // they get 0 without a changed last error.
    if (info->Reason > PROPSHEETUI_REASON_GET_ICON) return 0;
    if (!parameter) return FailWith(ERROR_INVALID_PARAMETER);
    switch (info->Reason) {
        case PROPSHEETUI_REASON_GET_INFO_HEADER:
            FillSheetHeader(configurator, *reinterpret_cast<PROPSHEETUI_INFO_HEADER*>(parameter));
            return 1;
        case PROPSHEETUI_REASON_GET_ICON:
            return LoadSheetIcon(*reinterpret_cast<PROPSHEETUI_GETICON_INFO*>(parameter));
        case PROPSHEETUI_REASON_SET_RESULT:
            return TakeResult(*info, *header, configurator,
                              *reinterpret_cast<const SETRESULT_INFO*>(parameter));
    }
    return 0;
}
