#include "host/queue_values.h"

#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/device_blocks.h"
#include "blocks/job_blocks.h"
#include "blocks/secret_fields.h"
#include "core/arrays.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "core/numbered_list.h"
#include "core/owned_lists.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "host/config_tree.h"
#include "platform/text/wide_format.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "settings/store/printer_features.h"

namespace {

constexpr LPCWSTR kOptionsValue = u"HostOptions";
constexpr LPCWSTR kPaperValue = u"Data";

// Settings of the printer that the driver stores by itself.
constexpr DWORD kKeptByDriver[] = {
    kFeatureAdvancedTrayOptions, kFeatureEcoPrintingPreview, kFeatureEcoPrintingConfirm,
    kFeatureEMFSpooling,         kFeatureLiveUpdate,         kFeatureMonivex,
    kFeatureAMPVCollector,       kFeatureAutoConfiguration,
};

struct ReportedOption {
    LPCWSTR feature;
    WORD DeviceOptionsRecord::*field;
};

constexpr ReportedOption kReportedOptions[] = {
    {u"DuplexUnit", &DeviceOptionsRecord::DuplexUnit},
    {u"OptionalHDD", &DeviceOptionsRecord::OptionalHdd},
    {u"Finisher", &DeviceOptionsRecord::Finisher},
    {u"PrinterMemory", &DeviceOptionsRecord::PrinterMemory},
    {u"OptionalOutputBin", &DeviceOptionsRecord::OptionalOutputBin},
    {u"OptionalInnerOutputBin", &DeviceOptionsRecord::OptionalInnerOutputBin},
    {u"OptionalHolePunch", &DeviceOptionsRecord::OptionalHolePunch},
    {u"MailBox", &DeviceOptionsRecord::MailBox},
    {u"RAMDisk", &DeviceOptionsRecord::RamDisk},
    {u"InternalUSBMemory", &DeviceOptionsRecord::InternalUsbMemory},
    {u"Temperature", &DeviceOptionsRecord::Temperature},
};

constexpr LPCWSTR kReportedTrays[kOptionalTrays] = {u"OptionalTray",  u"OptionalTray2",
                                                    u"OptionalTray3", u"OptionalTray4",
                                                    u"OptionalTray5", u"OptionalTray6"};

// Values of a queue that another one may take over.
constexpr LPCWSTR kQueueValues[] = {u"AdvTrayOptionsSize", u"AdvTrayOptions",    u"EMFSpooling",
                                    u"StatusMonitor",      u"AutoConfiguration", u"LiveUpdate",
                                    u"AMPVCollector",      kOptionsValue};
constexpr LPCWSTR kNumberedQueueValues[] = {u"Preset", u"UIPaperSizeCustomData",
                                            u"UIPaperSizeDeviceCustomData"};

LPCWSTR PaperSection(bool device) {
    return device ? u"PaperSizeDeviceCustom" : u"PaperSizeCustom";
}

struct RecordHead {
    WORD id;
    WORD size;
};

void AddBytes(std::vector<BYTE>& bytes, const void* data, std::size_t size) {
    const auto* first = static_cast<const BYTE*>(data);
    bytes.insert(bytes.end(), first, first + size);
}

// Takes a record from the front; false when the rest is too short.
template <class Record>
bool TakeRecord(const BYTE*& place, const BYTE* end, Record& record) {
    if (static_cast<std::size_t>(end - place) < sizeof(record)) return false;
    std::memcpy(&record, place, sizeof(record));
    place += sizeof(record);
    return true;
}

// An administrator's accounting is the printer's. All others are the user's own: of them only the
// word that says so is kept.
void ClearUserAccounting(std::vector<BYTE>& block) {
    JobAccountingData accounting;
    if (block.size() != sizeof(accounting)) return;
    std::memcpy(&accounting, block.data(), sizeof(accounting));
    if (accounting.AdminAccounting == 0) std::fill(block.begin(), block.end(), BYTE{0});
}

void ApplyAdminAccounting(IDevMode& settings, JobAccountingData accounting) {
    if (accounting.AdminAccounting == 0) {
        ClearAdminCredentials(&settings);
        accounting = ReadBlock<JobAccountingData>(&settings, kFeatureJobAccounting);
        accounting.AdminAccounting = 0;
    }
    WriteBlock(&settings, kFeatureJobAccounting, accounting);
}

}  // namespace

DWORD ProbePrinterValue(CPrinterRegistryHandler& printer, LPCWSTR name) {
    DWORD type = 0;
    DWORD size = 0;
    const DWORD error = printer.GetData(name, &type, nullptr, 0, &size);
    return error == ERROR_MORE_DATA ? ERROR_SUCCESS : error;
}

bool IsKeptByDriver(DWORD id) {
    return std::ranges::find(kKeptByDriver, id) != std::end(kKeptByDriver);
}

bool IsInstalledOption(DWORD id) {
    return IsPrinterFeature(id) && !IsKeptByDriver(id);
}

void StoreInstalledOptions(IConfigurator& configurator, IDevMode& settings,
                           const std::vector<DWORD>& ids) {
    std::vector<BYTE> options;
    for (const DWORD id : ids) {
        std::vector<BYTE> block = ReadFeatureBlock(id, &settings);
        if (block.empty()) continue;
        if (id == kFeatureAdminJobAccounting) ClearUserAccounting(block);
        const RecordHead head{static_cast<WORD>(id), static_cast<WORD>(block.size())};
        AddBytes(options, &head, sizeof(head));
        AddBytes(options, block.data(), block.size());
    }
    CPrinterRegistryHandler printer(&configurator, true);
    // The settings would hold defaults in place of the options that are there.
    if (const DWORD error = ProbePrinterValue(printer, kOptionsValue);
        error != ERROR_SUCCESS && error != ERROR_FILE_NOT_FOUND) {
        LogLine(u"The installed options can't be read and stay as they are: error %d", error);
        return;
    }
    printer.Store(kOptionsValue, REG_BINARY, options.data(), static_cast<DWORD>(options.size()));
}

void ApplyInstalledOptions(IConfigurator& configurator, IDevMode& settings, IDevMode& defaults) {
    auto accounting = ReadBlock<JobAccountingData>(&defaults, kFeatureJobAccounting);
    const std::vector<BYTE> options =
        CPrinterRegistryHandler(&configurator, false).GetBinary(kOptionsValue);
    const BYTE* place = options.data();
    const BYTE* end = place + options.size();
    for (RecordHead head; TakeRecord(place, end, head) && head.size <= end - place;
         place += head.size) {
        // A universal queue may have had another model then.
        if (!configurator.GetFeatureNode(head.id)) continue;
        if (head.id != kFeatureAdminJobAccounting)
            settings.SetFeatureData(head.id, place, head.size);
        else if (head.size == sizeof(accounting))
            std::memcpy(&accounting, place, sizeof(accounting));
    }
    ApplyAdminAccounting(settings, accounting);
}

bool TakeReportedOptions(IDevMode& settings, const ConfigNode& report) {
    constexpr WORD kNotCovered = 0xFFFF;
    DeviceOptionsRecord before{};
    settings.StoreDeviceOptions(&before);
    DeviceOptionsRecord reported = before;
    const auto take = [&](WORD& field, LPCWSTR feature) {
        if (field != kNotCovered) field = static_cast<WORD>(report.GetInt(feature, field));
    };
    for (const ReportedOption& option : kReportedOptions)
        take(reported.*option.field, option.feature);
    for (int tray = 0; tray < kOptionalTrays; ++tray)
        take(reported.OptionalTray.Trays[tray], kReportedTrays[tray]);
    settings.ApplyDeviceOptions(&reported);

    DeviceOptionsRecord after{};
    settings.StoreDeviceOptions(&after);
    return std::memcmp(&before, &after, sizeof(after)) != 0;
}

// --- Custom papers ---

void StoreCustomPapersForUser(IConfigurator& configurator, const CustomPaperList& papers,
                              bool device) {
    CRegistryHandler registry(&configurator, u"UI", 0, nullptr);
    registry.SetSection(PaperSection(device));
    const auto write = [&](int index) {
        return registry.SetBinary(kPaperValue, papers[index], sizeof(PaperSizeData), index);
    };
    const auto remove = [&](int index) { return registry.DeleteValue(kPaperValue, index); };
    WriteNumberedList(
        {.name = PaperSection(device), .size = papers.GetSize(), .write = write, .remove = remove});
}

void StoreCustomPapersForPrinter(IConfigurator& configurator, const CustomPaperList& papers,
                                 bool device) {
    CPrinterRegistryHandler printer(&configurator, true);
    const auto set = [&](int index, const PaperSizeData* paper) {
        const std::u16string name = Format(u"UI%s%s%d", PaperSection(device), kPaperValue, index);
        return static_cast<LONG>(printer.SetData(name.c_str(), REG_BINARY, paper, sizeof(*paper)));
    };
    WriteNumberedList({.name = PaperSection(device),
                       .size = papers.GetSize(),
                       .write = [&](int index) { return set(index, papers[index]); },
                       .remove = [&](int index) { return set(index, nullptr); }});
}

// --- From queue to queue ---

namespace {

// Stands before each value: its name and its bytes follow.
struct ValueHead {
    DWORD nameLength;
    DWORD type;
    DWORD size;
};

bool ExportValue(CPrinterRegistryHandler& printer, const std::u16string& name, ByteList& values) {
    const std::vector<BYTE> value = printer.GetBinary(name.c_str());
    if (value.empty()) return false;
    DWORD type = 0;
    DWORD size = 0;
    printer.GetData(name.c_str(), &type, nullptr, 0, &size);
    const ValueHead head{static_cast<DWORD>(name.size()), type, static_cast<DWORD>(value.size())};
    std::vector<BYTE> bytes;
    AddBytes(bytes, &head, sizeof(head));
    AddBytes(bytes, name.data(), name.size() * sizeof(WCHAR));
    AddBytes(bytes, value.data(), value.size());
    for (const BYTE byte : bytes) values.Add(byte);
    return true;
}

}  // namespace

bool ExportQueueValues(IConfigurator& configurator, ByteList& values) {
    CPrinterRegistryHandler printer(&configurator, false);
    for (const LPCWSTR name : kQueueValues) ExportValue(printer, name, values);
    for (const LPCWSTR name : kNumberedQueueValues)
        for (int i = 0; ExportValue(printer, Format(u"%s%d", name, i), values);) ++i;
    return true;
}

bool ImportQueueValues(IConfigurator& configurator, const ByteList& values) {
    CPrinterRegistryHandler printer(&configurator, true);
    const BYTE* place = values.begin();
    const BYTE* end = values.end();
    for (ValueHead head; TakeRecord(place, end, head);) {
        const std::size_t nameBytes = std::size_t{head.nameLength} * sizeof(WCHAR);
        if (nameBytes + head.size > static_cast<std::size_t>(end - place)) return false;
        std::u16string name(head.nameLength, u'\0');
        std::memcpy(name.data(), place, nameBytes);
        if (!printer.Store(name.c_str(), head.type, place + nameBytes, head.size)) return false;
        place += nameBytes + head.size;
    }
    return place == end;
}
