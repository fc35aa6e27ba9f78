#include "host/companions.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "core/module_state.h"
#include "core/printer_data.h"
#include "host/core_host.h"
#include "platform/machine/machine.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "printer/model_agent.h"

namespace {

constexpr DWORD kDone = 1;
constexpr DWORD kFailed = 0;

CoreHost& Host() {
    return *static_cast<CoreHost*>(Module().host);
}

// --- Controller program ---

bool WriteText(HKEY root, const std::u16string& path, LPCWSTR name, std::u16string_view text) {
    HKEY key = nullptr;
    if (RegOpenKeyExW(root, path.c_str(), 0, KEY_ALL_ACCESS, &key) != ERROR_SUCCESS) return false;
    const std::u16string value(text);
    const LONG result =
        RegSetValueExW(key, name, 0, REG_SZ, reinterpret_cast<const BYTE*>(value.c_str()),
                       static_cast<DWORD>((value.size() + 1) * sizeof(WCHAR)));
    RegCloseKey(key);
    return result == ERROR_SUCCESS;
}

bool StoreModel(PrinterConfigurator& printer, const std::u16string& model) {
    printer.SelectStoredModelLater();
    return CPrinterRegistryHandler(&printer, true)
               .SetData(u"MDL", REG_SZ, model.c_str(),
                        static_cast<DWORD>((model.size() + 1) * sizeof(WCHAR))) == ERROR_SUCCESS;
}

// "-switch QUEUE MODEL" gives a queue another model, "-static QUEUE MODEL KEY" adds a queue and
// leaves its name in the key.
DWORD RunController(const std::vector<std::u16string>& arguments) {
    CoreHost& host = Host();
    PrinterConfigurator* printer = arguments.size() > 2 ? host.FindPrinter(arguments[1]) : nullptr;
    if (!printer || host.GetJournal().MustFail(u"Controller")) return kFailed;
    if (arguments[0] == u"-switch") return StoreModel(*printer, arguments[2]) ? kDone : kFailed;
    if (arguments[0] != u"-static" || arguments.size() != 4) return kFailed;

    const std::u16string queue = Format(u"%s (%s)", arguments[1], arguments[2]);
    host.AddQueue(queue, *printer);
    PrinterConfigurator* added = host.FindPrinter(queue);
    const bool stored = added && StoreModel(*added, arguments[2]) &&
                        WriteText(HKEY_CURRENT_USER, arguments[3], u"QueueName", queue);
    return stored ? kDone : kFailed;
}

// --- Model agent ---

LONGLONG ProcessXLDAgent(PRINTERINFO* info, DEVMODEW* devMode,
                         LONGLONG (*modelChanged)(PRINTERINFO*, DEVMODEW*)) {
    CoreHost& host = Host();
    PrinterConfigurator* printer =
        static_cast<PrinterConfigurator*>(host.GetConfigurator(info->Printer, info->Text1));
    host.GetJournal().Add(u"ProcessXLDAgent", info->Event);
    if (!printer) return kAgentFailed;
    if (printer->GetFacts().agentReportsChange) {
        PRINTERINFO report = *info;
        report.Event = kEventSelectModel;
        modelChanged(&report, devMode);
    }
    return printer->GetFacts().agentResult;
}

template <class Function>
NativeFunction Native(Function function) {
    return reinterpret_cast<NativeFunction>(function);
}

}  // namespace

void InstallCompanions(const PrinterConfigurator& printer) {
    const PrinterFacts& facts = printer.GetFacts();
    Machine& machine = ThisMachine();
    if (facts.isUniversal) {
        machine.programs[facts.modulePrefix + u"a.exe"].function = RunController;
        machine.libraries[facts.agentLibrary].functions = {
            {"ProcessXLDAgent", Native(ProcessXLDAgent)}};
    }
}
