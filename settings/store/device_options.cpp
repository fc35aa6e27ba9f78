// Installed options, as device and host exchange them with the settings.
#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "settings/store/dev_mode_store.h"

namespace {

// The device reports a finisher without its kind as 1; settings know it as 4.
constexpr WORD kReportedFinisher = 1;
// Used only on the way into the settings. ApplyDeviceOptions turns a finisher value of 1 into 4,
// while StoreDeviceOptions passes the settings' own value on unchanged.
constexpr WORD kInstalledFinisher = 4;

// Options that are a single word in the record. The optional tray has no row, because it brings a
// block and a list of entries and is handled by itself. Both directions walk this table, so a new
// row is stored and applied alike.
constexpr struct {
    CapabilityType feature;
    WORD DeviceOptionsRecord::*field;
} kOptions[] = {
    {kFeatureFinisher, &DeviceOptionsRecord::Finisher},
    {kFeatureDuplexUnit, &DeviceOptionsRecord::DuplexUnit},
    {kFeatureOptionalHDD, &DeviceOptionsRecord::OptionalHdd},
    {kFeatureOptionalOutputBin, &DeviceOptionsRecord::OptionalOutputBin},
    {kFeatureOptionalInnerOutputBin, &DeviceOptionsRecord::OptionalInnerOutputBin},
    {kFeaturePrinterMemory, &DeviceOptionsRecord::PrinterMemory},
    {kFeatureRAMDisk, &DeviceOptionsRecord::RamDisk},
    {kFeatureInternalUSBMemory, &DeviceOptionsRecord::InternalUsbMemory},
    {kFeatureTemperature, &DeviceOptionsRecord::Temperature},
    {kFeatureMailBox, &DeviceOptionsRecord::MailBox},
    {kFeatureOptionalHolePunch, &DeviceOptionsRecord::OptionalHolePunch},
};

// The model says which options its devices report.
bool IsReported(IConfigurator* configurator, ConfigElement* options, DWORD id) {
    WORD reported = 0;
    return configurator->GetProfileDefault(options, id, &reported) && reported != 0;
}

}  // namespace

void CDevModeStore::StoreDeviceOptions(DeviceOptionsRecord* record) {
    ConfigElement* options = GetConfigurator()->GetFeatureNode(kFeatureAutoConfiguration);
    if (!options) return;
    // Runs only once the model is known to have the node; without it the record stays as it came.
    // An option in kOptions that isn't reported then keeps 0xFFFF, which differs from a reported
    // 0.
    std::memset(static_cast<void*>(record), 0xFF, sizeof(*record));

    if (IsReported(GetConfigurator(), options, kFeatureOptionalTray)) {
        record->OptionalTray = ReadBlock<OptionalTrayData>(this, kFeatureOptionalTray);
        const std::vector<AdvancedTrayOptionEntry> entries = GetTrayOptions();
        // Entries beyond the record's room are dropped, and the stored count is that of the
        // entries really copied.
        const std::size_t count = std::min<std::size_t>(entries.size(), kMaxDeviceTrayEntries);
        std::copy_n(entries.begin(), count, record->TrayOptions);
        record->TrayOptionCount = static_cast<SHORT>(count);
    }
    for (const auto& option : kOptions)
        if (IsReported(GetConfigurator(), options, option.feature))
            record->*option.field = Value(option.feature);
}

// What the printer fixes itself stays, except for the temperature, which is only measured.
void CDevModeStore::ApplyDeviceOptions(DeviceOptionsRecord* record) {
    ConfigElement* options = GetConfigurator()->GetFeatureNode(kFeatureAutoConfiguration);
    if (!options) return;
    const auto isTaken = [&](DWORD id) {
        return IsReported(GetConfigurator(), options, id) &&
               (id == kFeatureTemperature || !IsFeaturePreinstalled(id));
    };

    if (isTaken(kFeatureOptionalTray)) {
        WriteBlock(this, kFeatureOptionalTray, record->OptionalTray);
        // The count comes with the record, so it is bounded before it becomes a length in bytes. A
        // negative count gives 0, which empties the stored list.
        const int count = std::clamp<int>(record->TrayOptionCount, 0, kMaxDeviceTrayEntries);
        SetFeatureData(kFeatureAdvancedTrayOptions, record->TrayOptions,
                       static_cast<DWORD>(count * sizeof(AdvancedTrayOptionEntry)));
    }
    for (const auto& option : kOptions) {
        // An option that is not taken keeps its present value in the settings, whatever the record
        // holds for it.
        if (!isTaken(option.feature)) continue;
        WORD value = record->*option.field;
        if (option.feature == kFeatureFinisher && value == kReportedFinisher)
            value = kInstalledFinisher;
        WriteBlock(this, option.feature, value);
    }
}
