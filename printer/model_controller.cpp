#include "printer/model_controller.h"

#include "core/arrays.h"
#include "core/configurator_lock.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "core/module_state.h"
#include "core/printer_data.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/host_interface.h"
#include "platform/machine/system_version.h"
#include "printer/controller_program.h"

namespace {

constexpr DWORD kDeviceIdRoom = 520;

// The controller program answers success with any exit code but 0.
bool RunController(IConfigurator* configurator, const std::u16string& arguments, bool elevated) {
    const std::u16string program = std::u16string(configurator->GetModulePrefix()) + u"a.exe";
    DWORD exitCode = 0;
    return RunProcess(program, arguments, &exitCode, elevated, true) && exitCode != 0;
}

// What the new queue needs so that it behaves like the one that it was made from.
void HandOverSettings(IConfigurator* from, IConfigurator* to, const std::u16string& queue,
                      IDevMode* settings) {
    to->SetCapabilityFlags(kCapabilityUserInterface);
    const CConfiguratorLock lock(to, nullptr, queue.c_str());
    if (!from->Load()) return;
    const CDevModeHolder copy(CreateDevModeObject(to));
    if (!copy) return;
    copy->CopyFrom(settings);
    copy->StorePrinterData(true);
    CCoreArrayEx<std::uint8_t> queueSettings;
    if (from->ExportQueueSettings(&queueSettings)) to->ImportQueueSettings(queueSettings);
    to->PrinterDataStored(copy.Get());
}

}  // namespace

std::u16string GetDeviceIdValue(std::u16string_view deviceId, std::u16string_view key) {
    const std::size_t place = deviceId.find(std::u16string(key) + u':');
    if (place == deviceId.npos || (place > 0 && deviceId[place - 1] != u';')) return {};
    const std::u16string_view value = deviceId.substr(place + key.size() + 1);
    return std::u16string(value.substr(0, value.find(u';')));
}

std::u16string ReadPrinterModelFromDevice(IConfigurator* configurator, bool* color) {
    constexpr const char16_t* function = u"ReadPrinterModelFromDevice";
    WCHAR deviceId[kDeviceIdRoom] = {};
    bool isColor = true;
    if (!configurator->GetDeviceModelInfo(deviceId, kDeviceIdRoom, &isColor)) {
        LogFunctionLine(kInsideFunction, function, u"Failed to get ModelInfo");
        return {};
    }
    LogFunctionLine(kInsideFunction, function, u"ModelInfo = '%s'", deviceId);
    if (color) *color = isColor;
    return StripSeriesSuffix(GetDeviceIdValue(deviceId, u"MDL"));
}

std::u16string ReadModelFromPrinterData(IConfigurator* configurator) {
    return CPrinterRegistryHandler(configurator, false).GetString(u"MDL");
}

std::u16string DetermineXldModel(IConfigurator* configurator, bool fromDevice, LPCWSTR model) {
    bool color = false;
    std::u16string candidate;
    if (fromDevice) {
        candidate = ReadPrinterModelFromDevice(configurator, &color);
        if (candidate.empty()) candidate = ReadModelFromPrinterData(configurator);
    } else if (model) {
        candidate = model;
    }

    XldModelList models;
    if (!candidate.empty()) LoadXldModelList(configurator, &models);
    if (models.contains(candidate)) return candidate;
    return color ? kUnsupportedColorModel : kUnsupportedMonoModel;
}

int XldConroller_AddStaticQueue(IConfigurator* configurator, std::u16string_view model,
                                std::u16string* newQueue) {
    const XldTempKey answer(configurator);
    const std::u16string arguments =
        Format(u"-static %s %s %s", QuoteArgument(configurator->GetQueueName()),
               QuoteArgument(model), QuoteArgument(answer.GetPath()));
    if (!RunController(configurator, arguments, true)) {
        LogFunctionLine(kInsideFunction, u"XldConroller_AddStaticQueue",
                        u"Failed to add printer for model '%s'", model);
        return 0;
    }
    if (newQueue) *newQueue = answer.ReadString(u"QueueName");
    return 1;
}

int XldConroller_SetPrinterModel(IConfigurator* configurator, std::u16string_view model) {
    const std::u16string arguments =
        Format(u"-switch %s %s", QuoteArgument(configurator->GetQueueName()), QuoteArgument(model));
    if (RunController(configurator, arguments, false)) return 1;
    LogFunctionLine(kInsideFunction, u"XldConroller_SetPrinterModel",
                    u"Failed to switch model to '%s'", model);
    return 0;
}

int AddQueueForModel(IConfigurator* configurator, bool fromDevice, LPCWSTR model,
                     IDevMode* settings) {
    std::u16string queue;
    const int result = XldConroller_AddStaticQueue(
        configurator, DetermineXldModel(configurator, fromDevice, model), &queue);
    if (result != 1) return result;
    ICoreHost* host = Module().host;
    IConfigurator* added =
        host && !queue.empty() ? host->CreateConfigurator(queue.c_str()) : nullptr;
    if (added)
        HandOverSettings(configurator, added, queue, settings);
    else
        LogFunctionLine(kInsideFunction, u"AddQueueForModel",
                        u"No configurator for the new queue '%s': it gets no settings", queue);
    return result;
}

bool IsWindowsVistaOrLater() {
    OSVERSIONINFOW version{};
    version.dwOSVersionInfoSize = sizeof(version);
    return GetVersionExW(&version) && version.dwMajorVersion >= 6;
}
