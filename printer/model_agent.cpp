#include "printer/model_agent.h"

#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "core/module_state.h"
#include "core/printer_data.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/host_interface.h"
#include "platform/modules/module_table.h"
#include "platform/types/result_codes.h"
#include "printer/feature_names.h"
#include "printer/model_controller.h"

namespace {

constexpr const char16_t* kFunction = u"CallXldAgent";

using ModelChangedCallback = LONGLONG(PRINTERINFO*, DEVMODEW*);
using AgentEntry = LONGLONG(PRINTERINFO*, DEVMODEW*, ModelChangedCallback*);

class CLibrary {
public:
    explicit CLibrary(LPCWSTR path) : m_module(LoadLibraryW(path)) {}
    ~CLibrary() {
        if (m_module) FreeLibrary(m_module);
    }
    CLibrary(const CLibrary&) = delete;
    CLibrary& operator=(const CLibrary&) = delete;

    explicit operator bool() const { return m_module != nullptr; }
    template <class Function>
    Function* GetProcAddress(const char* name) const {
        return reinterpret_cast<Function*>(::GetProcAddress(m_module, name));
    }

private:
    HMODULE m_module;
};

// True when the settings fitted as they were.
bool ValidateSettings(IDevMode* settings) {
    return !settings->ValidateDevMode(true);
}

bool IsAutoSelectDefault(IConfigurator* configurator) {
    WORD automatic = 1;
    ConfigElement* defaults =
        configurator->GetProfile(FeatureIdNameMap::GetName(kFeatureDefaultDEVMODE));
    if (defaults)
        configurator->GetProfileDefault(defaults, kFeatureXLDPrinterModelAutoSelect, &automatic);
    return automatic != 0;
}

// Remembers how the model is chosen, and switches the queue when that gives another one.
bool ApplyDeviceModel(IConfigurator* configurator, bool automatic, LPCWSTR model) {
    CPrinterRegistryHandler(configurator, true).SetAutoSelect(automatic);
    const std::u16string stored = ReadModelFromPrinterData(configurator);
    if (!automatic && !model && !stored.empty()) return false;  // nobody names another one
    const std::u16string chosen = DetermineXldModel(configurator, automatic, model);
    return chosen != stored && XldConroller_SetPrinterModel(configurator, chosen) != 0;
}

LONGLONG SelectModel(IConfigurator* configurator) {
    const bool automatic = IsAutoSelectDefault(configurator);
    if (!ApplyDeviceModel(configurator, automatic, nullptr)) return kAgentDone;
    if (!automatic) return kAgentModelChanged;

    // Between the two calls the host may take up the new model.
    configurator->Unlock();
    configurator->Lock();
    const CDevModeHolder defaults(CreateDevMode(configurator, nullptr, true));
    if (!defaults) return kAgentModelChanged;
    defaults->ApplyPrinterData();
    configurator->PreparePrinterData(defaults.Get(), true);
    defaults->StorePrinterData(true);
    configurator->PrinterDataStored(defaults.Get());
    return kAgentModelChanged;
}

void CopyDefaultStateMask(IConfigurator* configurator, IDevMode* settings) {
    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator));
    if (defaults)
        settings->SetPreinstalledFlags(static_cast<BYTE>(defaults->GetPreinstalledFlags()));
}

// The model is a feature of ours: no agent is needed.
LONGLONG HandleEvent(IConfigurator* configurator, DWORD event, IDevMode* settings,
                     bool* compatible) {
    if (event == kEventSelectModel) return SelectModel(configurator);
    if (event == kEventPresetMade && settings) {
        CopyDefaultStateMask(configurator, settings);
        const bool fits = ValidateSettings(settings);
        if (compatible) *compatible = *compatible && fits;
    }
    return kAgentDone;
}

LONGLONG AskAgent(IConfigurator* configurator, PRINTERINFO request, IDevMode* settings,
                  bool* compatible) {
    const CLibrary library(configurator->GetAgentLibraryPath());
    if (!library) {
        LogFunctionLine(kInsideFunction, kFunction, u"can't load agent dll!");
        return E_FAIL;
    }
    AgentEntry* const agent = library.GetProcAddress<AgentEntry>("ProcessXLDAgent");
    if (!agent) {
        LogFunctionLine(kInsideFunction, kFunction,
                        u"can't get ProcessXLDAgent method of xld agent!");
        return kAgentDone;
    }
    const LONGLONG result =
        agent(&request, settings ? settings->GetDevModePtr() : nullptr, DrvModelChangedEvent);
    if (!settings) return result;
    if (result == kAgentModelChanged) {
        LogFunctionLine(kInsideFunction, kFunction, u"model changed");
        ApplyDevModeData(configurator, settings, false);
    }
    const bool fits = ValidateSettings(settings);
    if (compatible) *compatible = *compatible || fits;
    return result;
}

}  // namespace

LONGLONG CallXldAgent(IConfigurator* configurator, HANDLE printer, LPCWSTR text1, LPCWSTR text2,
                      DWORD event, IDevMode* settings, bool* compatible) {
    const Logger logger(
        u"__int64 __cdecl CallXldAgent(struct IConfigurator *,void *,const wchar_t *,const wchar_t "
        u"*,enum PrinterDriverEventType,class IDevMode *,bool *)");
    if (settings) {
        const bool fits = ValidateSettings(settings);
        if (compatible) *compatible = fits;
        if (event == kEventStamp1 || event == kEventStamp2) {
            settings->PrepareStamp();
            settings->Stamp();
        }
    }
    if (!configurator || !configurator->IsUniversalMode()) return kAgentDone;
    if (HasXldPrinterModel(configurator))
        return HandleEvent(configurator, event, settings, compatible);
    return AskAgent(configurator, {0, printer, text1, text2, event}, settings, compatible);
}

LONGLONG DrvModelChangedEvent(PRINTERINFO* info, DEVMODEW* devMode) {
    const Logger logger(
        u"__int64 __cdecl DrvModelChangedEvent(struct tagPRINTERINFO *const ,struct _devicemodeW "
        u"*)");
    ICoreHost* host = Module().host;
    if (!info || info->Event == 0 || info->Reserved != 0 || !host) return 0;
    return host->ModelChanged(info->Printer, info->Text1, devMode);
}
