/*
 * Answers the print system's calls about a printer's property sheet, one reason per call. The
 * first call builds the pages through StartSheet; later ones find the same header in lParamInit
 * and fill in the title data, the icon or the result. The destroy call takes the page data back,
 * raises a counter in the registry and, after a trial of another model, returns to the queue's
 * own.
 */
#include "entry/device_sheet.h"

#include "core/configurator_lock.h"
#include "core/registry.h"
#include "entry/sheet_frame.h"
#include "interfaces/configurator_interface.h"
#include "platform/machine/last_error.h"
#include "platform/values/registry.h"
#include "printer/model_agent.h"

namespace {

constexpr WORD DPS_NOPERMISSION = 1;

// Other programs of the driver watch this number, which whoever installs them has put there.
bool IncrementReloadConfiguration(IConfigurator* configurator) {
    // A stored 4 becomes 5. If the value is missing or can't be read, the query's error stays in
    // result and nothing is written, so this never creates the value.
    constexpr LPCWSTR kName = u"ReloadConfiguration";
    const HKEY key = OpenDriverKeyOfUser(configurator);
    if (!key) return false;
    DWORD count = 0;
    DWORD size = sizeof count;
    auto* const bytes = reinterpret_cast<BYTE*>(&count);
    LONG result = RegQueryValueExW(key, kName, nullptr, nullptr, bytes, &size);
    ++count;
    if (result == ERROR_SUCCESS)
        result = RegSetValueExW(key, kName, 0, REG_DWORD, bytes, sizeof count);
    RegCloseKey(key);
    return result == ERROR_SUCCESS;
}

// The data is declared after the lock and therefore destroyed before it, so the pages go away
// while the configurator is still held.
LONG EndPages(PROPSHEETUI_INFO& info, IConfigurator* configurator) {
    const CConfiguratorLock lock(configurator, nullptr, nullptr);
    const std::unique_ptr<CCommonPageData> data = TakeSheetData(info);
    IncrementReloadConfiguration(configurator);
    if (!configurator->Load()) return E_OUTOFMEMORY;
    if (HasCapabilities(configurator, u"CoreDevicePropertySheets")) return 1;
    SetLastError(ERROR_BAD_ENVIRONMENT);
    return 0;
}

LONG End(PROPSHEETUI_INFO& info, const DEVICEPROPERTYHEADER& header, IConfigurator* configurator) {
    CallXldAgent(configurator, header.hPrinter, nullptr, nullptr, kEventDeviceSheetEnds, nullptr,
                 nullptr);
    // Without page data there is nothing to tear down: the active mark is cleared, and neither the
    // counter nor the model is touched.
    const CCommonPageData* data = GetSheetData(info);
    if (!data) {
        configurator->SetSheetActive(false);
        return 1;
    }
    // Copied now because EndPages destroys the data this pointer leads to.
    const bool isModelOnTrial = data->m_isModelOnTrial;
    const LONG result = EndPages(info, configurator);
    // Back to the queue's own model, now that nothing holds the configurator.
    if (isModelOnTrial) configurator->SelectModel(nullptr);
    return result;
}

}  // namespace

LONG CoreDevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter) {
    LogPropSheetReason(info);
    if (!info) return 0;
    const bool isStart = info->Reason == PROPSHEETUI_REASON_INIT;
    // The parameter is the header on the first call alone; afterwards it means something else for
    // each reason. A first call without a parameter falls back to lParamInit, and asksAgent is
    // then false.
    const auto* header = reinterpret_cast<const DEVICEPROPERTYHEADER*>(
        isStart && parameter ? parameter : info->lParamInit);
    if (!header) return 0;
    IConfigurator* configurator =
        FindSheetConfigurator(*info, header->hPrinter, header->pszPrinterName);
    if (!configurator) return 0;

    if (isStart)
        return StartSheet(*info, {.kind = SheetKind::Device,
                                  .configurator = configurator,
                                  .printer = header->hPrinter,
                                  .readOnly = DWORD{header->Flags} & DPS_NOPERMISSION,
                                  .asksAgent = parameter != 0,
                                  .header = nullptr});
    // Stands before the null test because ending a sheet needs no parameter, while the reasons
    // below read or write through it.
    if (info->Reason == PROPSHEETUI_REASON_DESTROY) return End(*info, *header, configurator);
    if (!parameter) return 0;
    switch (info->Reason) {
        case PROPSHEETUI_REASON_GET_INFO_HEADER: {
            auto& sheet = *reinterpret_cast<PROPSHEETUI_INFO_HEADER*>(parameter);
            sheet = {};
            FillSheetHeader(configurator, sheet);
            return 1;
        }
        case PROPSHEETUI_REASON_GET_ICON:
            return LoadSheetIcon(*reinterpret_cast<PROPSHEETUI_GETICON_INFO*>(parameter));
        case PROPSHEETUI_REASON_SET_RESULT:
            info->Result =
                static_cast<DWORD_PTR>(reinterpret_cast<const SETRESULT_INFO*>(parameter)->Result);
            return 1;
    }
    return 0;
}
