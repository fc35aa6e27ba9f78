#include "pages/model_change.h"

#include "core/dev_mode_services.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/page.h"
#include "pages/sheet_pages.h"
#include "platform/machine/last_error.h"
#include "platform/spooler/printer_queues.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/painting.h"
#include "printer/model_controller.h"
#include "printer/printer_info.h"
#include "settings/store/document_request.h"

namespace {

std::u16string LookupModelListText(IConfigurator* configurator, const std::u16string& model) {
    XldModelList models;
    LoadXldModelList(configurator, &models);
    const auto found = models.find(model);
    return found == models.end() ? std::u16string() : found->second.OEMID;
}

// What of the old sheet outlives its pages and settings.
struct OldSheet {
    CDevModeHolder document;
    CDevModeHolder working;
    std::u16string documentModel;
    std::u16string workingModel;
    DWORD mode = 0;
    bool wasReadFromDevice = false;
    std::u16string newPort;  // empty unless the queue has another port than before
};

OldSheet Remember(CCommonPageData& data) {
    IConfigurator* configurator = data.GetConfigurator();
    OldSheet old{CopySettings(configurator, data.GetDocument()),
                 CopySettings(configurator, data.GetWorking()),
                 GetModelFromDevMode(data.GetDocument()),
                 GetModelFromDevMode(data.GetWorking()),
                 data.GetDocument()->GetMode(),
                 data.m_modelChangeFlag2,
                 CPrinterInfo(configurator->GetQueueName()).GetPortName()};
    if (old.newPort == data.m_portName) old.newPort.clear();
    return old;
}

void StorePrinterData(IConfigurator* configurator, const OldSheet& old) {
    if (!old.newPort.empty()) configurator->PreparePrinterData(old.document.Get(), true);
    old.document->StorePrinterData(true);
    configurator->PrinterDataStored(old.document.Get());
}

// The host gives the configurator its new model while no sheet holds it. False: the queue kept its
// own, and the printer's data with it.
bool SwitchModel(IConfigurator* configurator, CCommonPageData& data, const OldSheet& old,
                 bool applied) {
    data.m_lock.Release();
    data.m_isModelOnTrial = !applied;
    bool isSwitched = true;
    if (applied) {
        isSwitched = XldConroller_SetPrinterModel(configurator, old.documentModel) != 0;
        configurator->SelectModel(nullptr);
    } else {
        configurator->SelectModel(LookupModelListText(configurator, old.workingModel).c_str());
    }
    data.m_lock.Take(configurator);
    if (applied && isSwitched) StorePrinterData(configurator, old);
    return isSwitched;
}

// --- New settings ---

// Those of the queue as it is now.
bool ReadQueueSettings(IConfigurator* configurator, SheetSettings& settings, DWORD mode) {
    HANDLE printer = nullptr;
    if (!OpenPrinterW(configurator->GetQueueName(), &printer, nullptr)) {
        LogFunctionLine(kInsideFunction, u"ChangeModelAndRecreatePages",
                        u"Cannot get printer info for '%s'", configurator->GetQueueName());
        return false;
    }
    bool fromNonDefault = false;
    const bool isRead =
        GetDocumentDevMode(configurator, printer, &settings.document, nullptr, 0, &fromNonDefault);
    ClosePrinter(printer);
    if (!isRead) {
        SetLastError(ERROR_INVALID_DATA);
        return false;
    }
    return CompleteSettings(configurator, settings, SheetKind::Device, fromNonDefault, mode);
}

// The picked model's defaults, before the queue has that model.
bool MakePickedSettings(IConfigurator* configurator, SheetSettings& settings, const OldSheet& old) {
    settings.scratch = CDevModeHolder(CreateDevModeObject(configurator));
    settings.defaults = CDevModeHolder(CreateDevModeObject(configurator));
    settings.document = CopySettings(configurator, old.document.Get());
    if (!settings.scratch || !settings.defaults || !settings.document) return false;
    settings.defaults->DoInit(kFeatureDefaultDEVMODE);
    CopyFeatureData(kFeatureXLDPrinterModelAutoSelect, settings.defaults.Get(), old.working.Get());
    if (!StartWorking(configurator, settings, settings.defaults.Get(), old.mode)) return false;
    if (old.wasReadFromDevice) configurator->PreparePrinterData(settings.working.Get(), true);
    return true;
}

// --- The open sheet ---

// Nothing is drawn until the new pages are there.
class FrozenSheet {
public:
    explicit FrozenSheet(HWND sheet)
        : tabs(reinterpret_cast<HWND>(SendMessageW(sheet, PSM_GETTABCONTROL, 0, 0))) {
        LockWindowUpdate(sheet);
    }
    ~FrozenSheet() {
        if (!m_isLeftFrozen) LockWindowUpdate(nullptr);
    }
    FrozenSheet(const FrozenSheet&) = delete;
    FrozenSheet& operator=(const FrozenSheet&) = delete;

    void LeaveFrozen() { m_isLeftFrozen = true; }

    CTabCtrl tabs;

private:
    bool m_isLeftFrozen = false;
};

bool ReplacePages(CCommonPageData& data, SheetRequest request, HWND page, HWND sheet) {
    FrozenSheet frozen(sheet);
    CreateSheetPages(data, std::move(request), {.openPage = page});
    if (data.m_pages.empty()) return false;
    const int selected = frozen.tabs.GetCurSel();
    for (const auto& old : data.m_deferredPages) {
        const LONG_PTR told =
            data.GetRequest().CallSheet(CPSFUNC_DELETE_HCOMPROPSHEET, old->m_hSheetPage);
        LogLastError();
        LogText(u"CPSFUNC_DELETE_HCOMPROPSHEET returned [%d]", told);
    }
    AddPagesToSheet(data);
    data.m_pendingTab = selected < frozen.tabs.GetItemCount() ? selected : 0;
    // That page selects the tab and lets the sheet be drawn.
    if (PostMessageW(data.m_pages.front()->GetPageWindow(), kPagesToBuild, 0, 0))
        frozen.LeaveFrozen();
    return true;
}

}  // namespace

bool ChangeModelAndRecreatePages(CPage& page, bool applied, bool recreate) {
    CCommonPageData& data = page.GetData();
    IConfigurator* configurator = data.GetConfigurator();
    configurator->SetModelChangeFlag(false);
    const OldSheet old = Remember(data);
    data.m_modelChanged = data.m_modelChangeFlag2 = false;
    if (!old.document || !old.working) return false;
    const auto switchModel = [&](const SheetRequest& sheet) {
        const bool isSwitched = SwitchModel(configurator, data, old, applied);
        if (applied && isSwitched && sheet.readOnly == 0) page.ReportApplied(sheet);
        return isSwitched;
    };
    if (!recreate) return switchModel(data.GetRequest());

    const HWND pageWindow = page.GetPageWindow();
    const HWND sheet = page.GetPropertySheet();
    SheetRequest request;
    request.configurator = configurator;
    request.kind = SheetKind::Device;
    request.readOnly = old.mode;
    request.hComPropSheet = data.GetRequest().hComPropSheet;
    request.pfnComPropSheet = data.GetRequest().pfnComPropSheet;
    data.RetirePages();
    const bool isSwitched = switchModel(request);
    const bool hasSettings = applied ? ReadQueueSettings(configurator, request.settings, old.mode)
                                     : MakePickedSettings(configurator, request.settings, old);
    if (hasSettings && isSwitched) {
        SetModelToDevMode(request.settings.document.Get(), old.documentModel);
        SetModelToDevMode(request.settings.working.Get(), old.workingModel);
    }
    if (!hasSettings || !ReplacePages(data, std::move(request), pageWindow, sheet)) {
        data.m_lock.Release();
        return false;
    }
    if (!old.newPort.empty()) data.m_portName = old.newPort;
    return isSwitched;
}
