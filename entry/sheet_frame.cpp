/*
 * Starts a property sheet for a document or a printer and supplies what the print system asks for
 * while it is open. StartSheet may first let the agent of a universal queue choose another model,
 * then locks and loads the configurator, reads and completes the settings, and builds the pages.
 * The finished page data travels as a raw pointer in the UserData of the PROPSHEETUI_INFO, from
 * where GetSheetData borrows it and TakeSheetData takes it back for deletion. The configurator is
 * locked twice in a row on purpose: the agent's lock has to end before the second one can bring in
 * a new model.
 */
#include "entry/sheet_frame.h"

#include <algorithm>

#include "core/configurator_lock.h"
#include "core/log.h"
#include "core/module_state.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/sheet_pages.h"
#include "platform/drawing/bitmaps.h"
#include "platform/machine/last_error.h"
#include "platform/modules/module_table.h"
#include "platform/text/wide_text.h"
#include "printer/model_agent.h"
#include "printer/printer_info.h"
#include "settings/store/document_request.h"

namespace {

// Callback answers. StartSheet passes on any answer of AskAgent other than this one, including the
// negative E_OUTOFMEMORY.
constexpr LONG kStarted = 1;
constexpr LONG kFailed = 0;

// For failures that the caller is to look up with GetLastError.
LONG FailWith(DWORD error) {
    SetLastError(error);
    return kFailed;
}

// What the sheet is to show, before its pages are made.
struct FirstSettings {
    // Filled at most once. When the agent was asked, StartSheet goes on with this same DevMode,
    // including what was applied to it then.
    CDevModeHolder document;
    bool fromNonDefault = false;
    // Stays true when no agent is asked.
    bool mayShow = true;
};

// Called by AskAgent and again by StartSheet. A document that is already there ends the second
// call at once, which preserves the settings and fromNonDefault from the first. A printer's sheet
// may have no header; it then reads with no input and mode 0.
bool ReadSettings(const SheetStart& start, FirstSettings& settings) {
    const DEVMODEW* input = start.header ? start.header->pdmIn : nullptr;
    const DWORD mode = start.header ? start.header->fMode : 0;
    return settings.document ||
           GetDocumentDevMode(start.configurator, start.printer, &settings.document, input, mode,
                              &settings.fromNonDefault);
}

// The manager of universal queues may give this one another model, which the configurator gets when
// it is locked the next time.
LONG AskAgent(const SheetStart& start, FirstSettings& settings) {
    // Lives only as long as this function, so it is gone when StartSheet takes its own lock and
    // the new model can take effect.
    const CConfiguratorLock lock(start.configurator, nullptr, nullptr);
    if (!start.configurator->Load()) return E_OUTOFMEMORY;
    if (!ReadSettings(start, settings)) return kFailed;
    const bool isDocument = start.kind == SheetKind::Document;
    if (isDocument) settings.document->ApplyDocumentData();
    const LONGLONG answer =
        CallXldAgent(start.configurator, start.printer, nullptr, nullptr,
                     isDocument ? kEventDocumentSheetOpens : kEventDeviceSheetOpens,
                     settings.document.Get(), nullptr);
    // An agent that fails doesn't stop the sheet; the failure only reaches the layout as mayShow.
    settings.mayShow = answer != kAgentFailed;
    return kStarted;
}

bool ShowPages(PROPSHEETUI_INFO& info, SheetRequest request, const SheetLayout& layout) {
    auto data = std::make_unique<CCommonPageData>();
    // Copied out, like the kind below, because the request is moved into CreateSheetPages and
    // can't be read afterwards.
    IConfigurator* configurator = request.configurator;
    const bool isDevice = request.kind == SheetKind::Device;
    CreateSheetPages(*data, std::move(request), layout);
    // Nothing has been handed over yet, so the data is freed here and UserData stays as it was.
    if (data->m_pages.empty()) return false;
    AddPagesToSheet(*data);
    // A new model may come with another port, which is then asked for its options.
    if (isDevice && configurator->GetFeatureNode(kFeatureXLDPrinterModel))
        data->m_portName = CPrinterInfo(configurator->GetQueueName()).GetPortName();
    // Taken while StartSheet still holds its local lock, so the configurator stays locked without
    // a gap for the open sheet.
    data->m_lock.Take(configurator);
    // Ownership passes to the print system's structure as the last step; until here an early exit
    // frees the data by itself.
    info.UserData = reinterpret_cast<DWORD_PTR>(data.release());
    return true;
}

// The sheets' icon is a file beside the module.
HICON LoadModuleIcon(int width, int height) {
    // One element more than the length passed on, and zeroed, so the path ends in a null even when
    // it is cut off at 256 characters.
    WCHAR path[257] = {};
    GetModuleFileNameW(Module().instance, path, 256);
    // Makes the search below find the ending in whatever case it is written: "C:\DRV\CORE.DLL"
    // becomes "c:\drv\core.dll", then "c:\drv\core.ico".
    CharLowerW(path);
    std::u16string icon = path;
    // The search resumes at the spot just replaced, which now reads ".ico" and can't match again,
    // so the loop ends.
    for (std::size_t at = 0; (at = icon.find(u".dll", at)) != icon.npos;)
        icon.replace(at, 4, u".ico");
    return static_cast<HICON>(
        LoadImageW(Module().instance, icon.c_str(), IMAGE_ICON, width, height, LR_LOADFROMFILE));
}

}  // namespace

void LogPropSheetReason(const PROPSHEETUI_INFO* info) {
    // Indexed by the reason's value, so the order must follow the PROPSHEETUI_REASON constants: 2
    // gives DESTROY, and 5 is past the end and logged as unknown.
    constexpr LPCWSTR names[] = {
        u"PROPSHEETUI_REASON_INIT",     u"PROPSHEETUI_REASON_GET_INFO_HEADER",
        u"PROPSHEETUI_REASON_DESTROY",  u"PROPSHEETUI_REASON_SET_RESULT",
        u"PROPSHEETUI_REASON_GET_ICON",
    };
    if (!info) return;
    LogRaw(u"\tReason: %s",
           info->Reason < std::size(names) ? names[info->Reason] : u"PROPSHEETUI_REASON_UNKNOWN");
    LogRaw(u"\n");
}

CCommonPageData* GetSheetData(const PROPSHEETUI_INFO& info) {
    return reinterpret_cast<CCommonPageData*>(info.UserData);
}

// The exchange sets UserData to 0, so a second call yields null instead of a second owner.
std::unique_ptr<CCommonPageData> TakeSheetData(PROPSHEETUI_INFO& info) {
    return std::unique_ptr<CCommonPageData>(
        reinterpret_cast<CCommonPageData*>(std::exchange(info.UserData, 0)));
}

// A sheet whose model couldn't be changed has lost its configurator.
IConfigurator* FindSheetConfigurator(const PROPSHEETUI_INFO& info, HANDLE printer, LPCWSTR name) {
    // At INIT the sheet has no data of its own yet, so UserData isn't read.
    const CCommonPageData* data =
        info.Reason == PROPSHEETUI_REASON_INIT ? nullptr : GetSheetData(info);
    if (data && data->GetConfigurator()) return data->GetConfigurator();
    return FindConfigurator(printer, name);
}

LONG StartSheet(PROPSHEETUI_INFO& info, const SheetStart& start) {
    IConfigurator* configurator = start.configurator;
    const bool isDocument = start.kind == SheetKind::Document;
    AnnounceUserInterface(configurator);
    FirstSettings first;
    // Has to come before the lock below, which is the one that brings in a model chosen by the
    // agent.
    if (start.asksAgent && configurator->IsUniversalMode())
        if (const LONG answer = AskAgent(start, first); answer != kStarted) return answer;

    const CConfiguratorLock lock(configurator, nullptr, nullptr);
    // A document's caller gets an error code to look up; a printer's sheet just fails.
    if (!configurator->Load() || !configurator->AreCapabilitiesAvailable())
        return isDocument ? FailWith(ERROR_INVALID_DATA) : kFailed;
    if (!ReadSettings(start, first)) return FailWith(ERROR_INVALID_DATA);
    // Without the prompt flag a document call counts as successful but makes no pages and leaves
    // UserData alone. The header is read without a test here, so a document start must bring one.
    if (isDocument && !(start.header->fMode & DM_IN_PROMPT)) return kStarted;

    SheetRequest request;
    // Only the DevMode moves; fromNonDefault and mayShow are still read from first further down.
    request.settings.document = std::move(first.document);
    if (!CompleteSettings(configurator, request.settings, start.kind, first.fromNonDefault,
                          start.readOnly))
        return kFailed;
    request.configurator = configurator;
    request.kind = start.kind;
    request.readOnly = start.readOnly;
    request.header = start.header;
    request.hComPropSheet = info.hComPropSheet;
    request.pfnComPropSheet = info.pfnComPropSheet;
    request.documentDataArg1 = start.documentDataArg1;
    request.documentDataArg2 = start.documentDataArg2;
    SheetLayout layout;
    // The kind is tested first, so a printer's sheet without a header never reaches fMode.
    layout.isAdvanced = isDocument && start.header->fMode & DM_ADVANCED;
    layout.mayShow = first.mayShow;
    return ShowPages(info, std::move(request), layout) ? kStarted : kFailed;
}

void FillSheetHeader(IConfigurator* configurator, PROPSHEETUI_INFO_HEADER& header) {
    header.cbSize = sizeof header;
    header.hInst = Module().instance;
    header.Flags = PSUIHDRF_USEHICON;
    header.hIcon = LoadModuleIcon(48, 48);
    // Added after Flags has been assigned above; the other order would lose it. The flag removes
    // the Apply button.
    if (configurator->GetCapabilityFlags() & kCapabilityLockMode)
        header.Flags |= PSUIHDRF_NOAPPLYNOW;
}

// The icon is made in the size asked for; the answer is 1 when it was loaded and 0 when not.
LONG LoadSheetIcon(PROPSHEETUI_GETICON_INFO& icon) {
    icon.hIcon = LoadModuleIcon(icon.cxIcon, icon.cyIcon);
    return icon.hIcon != nullptr;
}
