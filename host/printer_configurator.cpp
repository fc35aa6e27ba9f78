/*
 * Keeps one printer's description loaded and answers the driver from it. LoadIfChanged reads the
 * files into a LoadedPrinter, and UpdateFacts then derives m_facts from a copy of that tree, the
 * host's overrides and the queue name. The constructor has to load first, because the other
 * methods use m_loaded and m_facts without a check. A change of source, whether by SelectModel or
 * SelectStoredModel, ends in LoadIfChanged, and one that was put off takes effect in Lock.
 */
#include "host/printer_configurator.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "core/timed_cache.h"
#include "host/buffer_text.h"
#include "host/change_stamp.h"
#include "host/queue_setup.h"
#include "host/queue_values.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/handles.h"
#include "platform/machine/machine.h"
#include "printer/feature_names.h"
#include "printer/model_controller.h"

namespace {

// Changes one place of printer.xml: "device/eco@status", or all elements "device/box".
void ChangeFact(ConfigNode& printer, const FactOverride& change) {
    std::u16string_view path = change.path;
    // "device/eco@status" splits into the path device/eco and the attribute status. Without a mark
    // the attribute is empty and the path stays whole, as substr with npos takes everything.
    const std::size_t mark = path.find(u'@');
    const std::u16string_view attribute = mark == path.npos ? u"" : path.substr(mark + 1);
    path = path.substr(0, mark);

    ConfigNode* node = &printer;
    while (!path.empty()) {
        const std::u16string_view element = path.substr(0, path.find(u'/'));
        // The slash goes with its element, but the last element has none: for "eco" the size plus
        // 1 is 4 with 3 characters left, and min keeps the cut in range.
        path.remove_prefix(std::min(element.size() + 1, path.size()));
        if (path.empty() && attribute.empty()) {
            std::erase_if(node->children,
                          [&](const ConfigNode& child) { return child.name == element; });
            // The wrapper gives the text a single root, so a value may hold several elements in a
            // row or none. Only the root's children are inserted.
            const auto added = ReadConfigText(u"<x>" + change.value + u"</x>");
            if (added)
                node->children.insert(node->children.end(), added->children.begin(),
                                      added->children.end());
            return;
        }
        node = &node->Child(element);
    }
    // A path such as "@queue" skips the loop, so the attribute is set on the root itself.
    node->Set(attribute, change.value);
}

// The driver's own defaults may differ in a new build, and are part of this program.
ULONGLONG GetBuildTime() {
    std::error_code error;
    // Read once per process. With an error code the call doesn't throw but yields the smallest
    // file time, so a failure still gives a constant.
    static const auto time = std::filesystem::last_write_time("/proc/self/exe", error);
    return static_cast<ULONGLONG>(time.time_since_epoch().count());
}

}  // namespace

PrinterConfigurator::PrinterConfigurator(PrinterSource source, HostJournal& journal)
    : m_journal(journal), m_source(std::move(source)) {
    LoadIfChanged();
}

PrinterConfigurator::~PrinterConfigurator() = default;

// --- Binding ---

bool PrinterConfigurator::Load() {
    m_journal.Add(u"Load", m_facts->queue);
    // A failure that the journal demands comes first, and the files are then not looked at.
    return !m_journal.MustFail(u"Load") && LoadIfChanged();
}

bool PrinterConfigurator::LoadIfChanged() {
    if (m_loaded && m_loaded->files.GetSource() == m_source && !m_loaded->files.HaveChanged())
        return m_loaded->files.GetProblem().empty();

    // Built beside the current load, which stays in use until the new one is accepted.
    auto loaded = std::make_unique<LoadedPrinter>(m_source);
    m_problem = loaded->files.GetProblem();
    const bool isSound = m_problem.empty();
    // A description with a problem never replaces an earlier load. The very first one is kept all
    // the same, since the getters need something to read.
    if (!isSound && m_loaded) return false;
    m_loaded = m_loads.emplace_back(std::move(loaded)).get();
    // These came from the old load's layout; an empty list makes GetInstalledOptionIds collect
    // them again.
    m_installedOptionIds.clear();
    UpdateFacts();
    for (const ChangedAttribute& attribute : m_attributes) ApplyAttribute(attribute);
    // The driver keeps the printer's defaults for a moment: these were another description's.
    if (m_loads.size() > 1) CRegistryDevMode(this).Forget();
    return isSound;
}

void PrinterConfigurator::UpdateFacts() {
    // The overrides change a copy, so taking one back restores the value from the file.
    ConfigNode printer = m_loaded->printer;
    for (const FactOverride& change : m_overrides) ChangeFact(printer, change);
    const DWORD flagsBefore = m_facts ? m_facts->capabilityFlags : 0;
    m_facts = std::make_unique<PrinterFacts>(printer);
    if (!m_queueName.empty() && m_queueName != m_facts->queue)
        m_facts->queue = m_facts->name = m_queueName;
    // Flags that the driver set survive as long as the described value stays the same. If that
    // goes from 4 to 8, the result is 8 plus the user interface bits that were set before.
    if (m_facts->capabilityFlags != flagsBefore)
        m_capabilityFlags =
            m_facts->capabilityFlags | (m_capabilityFlags & kCapabilityUserInterface);
}

void PrinterConfigurator::SetOverrides(std::vector<FactOverride> overrides) {
    m_overrides = std::move(overrides);
    UpdateFacts();
}

void PrinterConfigurator::SetQueueName(std::u16string_view name) {
    m_queueName = name;
    UpdateFacts();
}

void PrinterConfigurator::SelectPrinterByHandle(HANDLE printer) {
    m_journal.Add(u"SelectPrinterByHandle", m_facts->queue);
    m_printer = printer;
}

void PrinterConfigurator::SelectPrinterByName(LPCWSTR name) {
    m_journal.Add(u"SelectPrinterByName", name);
    m_printer = nullptr;
}

void PrinterConfigurator::Lock() {
    m_mutex.lock();
    ++m_lockDepth;
    ++m_journal.counters.locks;
    m_journal.highestLock = std::max(m_journal.highestLock, m_lockDepth);
    m_journal.Add(u"Lock", m_facts->queue);
    // Comes last, so that the model is switched with the mutex held.
    if (m_hasNewModel) SelectStoredModel();
}

void PrinterConfigurator::Unlock() {
    m_journal.Add(u"Unlock", m_facts->queue);
    // Unlocking a mutex that isn't held is undefined, so a surplus call is only counted.
    if (m_lockDepth == 0) {
        ++m_journal.unlocksWithoutLock;
        return;
    }
    --m_journal.counters.locks;
    --m_lockDepth;
    m_mutex.unlock();
}

void PrinterConfigurator::SelectModel(LPCWSTR model) {
    m_journal.Add(u"SelectModel", model ? model : u"");
    if (!model) return SelectStoredModel();
    m_source.modelFolder = model;
    LoadIfChanged();
}

void PrinterConfigurator::SelectStoredModel() {
    // Cleared before the load, so that a Lock during the steps below doesn't start the switch
    // again.
    m_hasNewModel = false;
    m_source.modelFolder = FindStoredModelFolder();
    LoadIfChanged();
    // An optional without a value equals no string, not even an empty one, so the first call goes
    // on to reset the DEVMODE whatever the folder is.
    if (m_queueModel == m_source.modelFolder) return;
    m_queueModel = m_source.modelFolder;
    ResetQueueDevMode(*this, m_journal);
}

std::u16string PrinterConfigurator::FindStoredModelFolder() {
    XldModelList models;
    LoadXldModelList(this, &models);
    const auto model =
        models.find(DetermineXldModel(this, false, ReadModelFromPrinterData(this).c_str()));
    // A model that isn't in the list gives an empty folder name.
    return model == models.end() ? std::u16string() : model->second.OEMID;
}

void PrinterConfigurator::SetSheetActive(bool active) {
    m_journal.Add(u"SetSheetActive", active);
    // A sheet that never opened says that it has ended, too.
    auto& sheets = m_journal.counters.activeSheets;
    if (active || sheets > 0) sheets += active ? 1 : -1;
}

void PrinterConfigurator::SetModelChangeFlag(bool changed) {
    m_journal.Add(u"SetModelChangeFlag", changed);
}

bool PrinterConfigurator::PreparePrinterData(IDevMode* devMode, bool force) {
    m_journal.Add(u"PreparePrinterData", force);
    // Unasked, the report comes with ApplyPrinterData, and isn't stored.
    return force && TakeDeviceReport(*devMode, true);
}

bool PrinterConfigurator::TakeDeviceReport(IDevMode& settings, bool force) const {
    if (!m_facts->isConnected || !m_facts->installedOptions) return false;
    if (!force && ReadBlock<DWORD>(&settings, kFeatureAutoConfiguration) == 0) return false;
    return TakeReportedOptions(settings, *m_facts->installedOptions);
}

void PrinterConfigurator::PrinterDataStored(IDevMode* devMode) {
    m_journal.Add(u"PrinterDataStored", m_facts->queue);
    StoreInstalledOptions(*this, *devMode, GetInstalledOptionIds());
    // Follows the storing, so that the next read of the defaults finds the new options.
    CRegistryDevMode(this).Forget();
}

const std::vector<DWORD>& PrinterConfigurator::GetInstalledOptionIds() {
    // Empty also means "not collected yet", so a printer without such options is searched at each
    // call.
    if (!m_installedOptionIds.empty()) return m_installedOptionIds;
    const PageLayout& layout = m_loaded->GetLayout();
    for (const bool selector : {false, true}) {
        for (const std::u16string& page : layout.ListPages(u"device", selector)) {
            for (const std::u16string& feature : layout.ListFeatures(page, true)) {
                const DWORD id = FindFeatureIdByName(feature);
                auto& ids = m_installedOptionIds;
                // A feature that is on several pages is listed once, at its first place.
                if (IsInstalledOption(id) && std::find(ids.begin(), ids.end(), id) == ids.end())
                    ids.push_back(id);
            }
        }
    }
    return m_installedOptionIds;
}

bool PrinterConfigurator::ExportQueueSettings(ByteList* settings) {
    m_journal.Add(u"ExportQueueSettings", m_facts->queue);
    return ExportQueueValues(*this, *settings);
}

bool PrinterConfigurator::ImportQueueSettings(const ByteList& settings) {
    m_journal.Add(u"ImportQueueSettings", m_facts->queue);
    return ImportQueueValues(*this, settings);
}

// --- Identity ---

// The handle was the caller's: it may be closed by now.
HANDLE PrinterConfigurator::GetPrinterHandle() {
    return FindObject(m_printer) ? m_printer : nullptr;
}

// Cached defaults are good for one stamp: it changes with all that they follow from.
DWORD PrinterConfigurator::GetConfigurationStamp() {
    ChangeStamp stamp;
    stamp.Add(ULONGLONG{m_loaded->stamp});
    stamp.Add(GetBuildTime());
    // Overrides change the facts without a new load, so the load's stamp alone wouldn't show them.
    for (const FactOverride& change : m_overrides) {
        stamp.Add(change.path);
        stamp.Add(change.value);
    }
    for (const LocaleFacts* locale : {&ThisMachine().userLocale, &ThisMachine().systemLocale}) {
        stamp.Add(locale->paper);
        stamp.Add(locale->country);
        stamp.Add(locale->language);
    }
    stamp.Add(ULONGLONG{m_capabilityFlags & kCapabilityLockMode});
    return std::max(stamp.Get(), DWORD{1});  // 0 would match a stamp that was never stored
}

void PrinterConfigurator::GetColorProfileFolder(LPWSTR buffer, DWORD room, DWORD kind) {
    constexpr DWORD kUnknownLanguage = 0xFFFF;
    PutText(Format(u"%s%u\\", m_facts->profileFolder, kind == kUnknownLanguage ? 1 : kind), buffer,
            room);
}

bool PrinterConfigurator::AreCapabilitiesAvailable() {
    m_journal.Add(u"AreCapabilitiesAvailable", m_facts->queue);
    // Asks the load in use, not m_problem: after a failed reload the older, sound description
    // still answers, and the result stays true.
    return !m_journal.MustFail(u"AreCapabilitiesAvailable") && m_loaded->files.GetProblem().empty();
}
