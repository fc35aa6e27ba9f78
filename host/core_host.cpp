/*
 * Serves the driver's requests for configurators, settings objects, registry handlers and list
 * memory, for printers that are described in folders. The constructor binds the object to the
 * shared module state and makes a queue for each folder. OpenQueue builds a queue's configurator
 * at the first request and returns the same one afterwards, so these pointers stay the host's
 * property. m_source is the template for new configurators; the setters for language and changes
 * update it and the open ones alike. The journal counts what is handed out and decides which
 * requests have to fail.
 */
#include "host/core_host.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "core/module_state.h"
#include "core/registry.h"
#include "host/companions.h"
#include "host/host_dev_mode.h"
#include "host/queue_setup.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_queues.h"
#include "printer/printer_info.h"

namespace {

// Stands before each block.
struct alignas(std::max_align_t) BlockHead {
    // The bytes that were asked for, without this head. The alignment keeps the storage behind the
    // head fit for any ordinary type.
    std::size_t size;
};

std::u16string QueueOf(HANDLE printer) {
    const auto info = ReadPrinterInfo(printer, 5);
    if (!info) return {};
    return reinterpret_cast<const PRINTER_INFO_5W*>(info.get())->pPrinterName;
}

}  // namespace

// --- Memory ---

void* ListMemory::Alloc(std::size_t count, std::size_t elementSize) {
    return Realloc(nullptr, count, elementSize);
}

void* ListMemory::Realloc(void* old, std::size_t count, std::size_t elementSize) {
    // The limit keeps the product at no more than half of SIZE_MAX, so that adding the head can't
    // wrap around. Here, as when realloc fails, the old block stays valid and the counter
    // unchanged.
    if (m_journal.MustFail(u"Realloc") || (elementSize != 0 && count > SIZE_MAX / 2 / elementSize))
        return nullptr;
    BlockHead* oldBlock = old ? static_cast<BlockHead*>(old) - 1 : nullptr;
    const std::size_t oldSize = oldBlock ? oldBlock->size : 0;
    const std::size_t size = count * elementSize;
    auto* block = static_cast<BlockHead*>(std::realloc(oldBlock, sizeof(BlockHead) + size));
    if (!block) return nullptr;
    block->size = size;
    // Growing from 3 to 5 elements of 8 bytes clears bytes 24 to 39; shrinking clears nothing.
    if (size > oldSize)
        std::memset(reinterpret_cast<BYTE*>(block + 1) + oldSize, 0, size - oldSize);
    m_journal.counters.memoryBlocks += old ? 0 : 1;
    return block + 1;
}

void ListMemory::Free(void* storage) {
    if (!storage) return;
    BlockHead* block = static_cast<BlockHead*>(storage) - 1;
    --m_journal.counters.memoryBlocks;
    std::free(block);
}

// --- Printers ---

CoreHost::CoreHost(std::filesystem::path printers) {
    m_source.root = std::move(printers);
    m_printers = ListPrinterFolders(m_source.root);
    Module().host = this;
    Module().provider = this;
    ThisMachine().drives[kPrinterDrive] = {m_source.root.string(), true};

    for (const std::u16string& folder : m_printers) {
        PrinterSource source = m_source;
        source.folder = folder;
        const PrinterFacts facts(PrinterFiles(source).ReadPrinter());
        // A copied folder may still name the queue of the printer that it comes from.
        const std::u16string queue =
            m_queues.contains(facts.queue) ? Format(u"%s (%s)", facts.queue, folder) : facts.queue;
        // The spooler and m_queues must get the same name, since the destructor removes the
        // spooler's queues by the keys of the map.
        AddPrinterQueue({queue, facts.port, {}, true});
        m_queues[queue].folder = folder;
    }
}

CoreHost::~CoreHost() {
    for (const auto& [name, queue] : m_queues) RemovePrinterQueue(name);
    // Configurators go while the module state is still bound; its pointers to this host are
    // dropped last.
    m_queues.clear();
    ThisMachine().drives.erase(kPrinterDrive);
    Module() = {};
}

// Folders come before queue names. When several queues share a folder, as after AddQueue, the
// first in the map's order is taken.
PrinterConfigurator* CoreHost::FindPrinter(std::u16string_view name) {
    for (const auto& [queueName, queue] : m_queues)
        if (queue.folder == name) return OpenQueue(queueName);
    return OpenQueue(name);
}

PrinterConfigurator* CoreHost::OpenQueue(std::u16string_view name) {
    const auto found = m_queues.find(name);
    if (found == m_queues.end()) return nullptr;
    Queue& queue = found->second;
    if (queue.configurator) return queue.configurator.get();

    PrinterSource source = m_source;
    source.folder = queue.folder;
    // Stored in the queue before the steps below, so that a request for the same queue in the
    // meantime gets this object and not a second one.
    queue.configurator = std::make_unique<PrinterConfigurator>(source, m_journal);
    PrinterConfigurator& printer = *queue.configurator;
    printer.SetQueueName(found->first);
    printer.SetWindows(m_windows);
    InstallCompanions(printer);
    SetUpQueue(printer);
    if (printer.GetFacts().isUniversal)
        printer.SelectStoredModel();
    else
        ResetQueueDevMode(printer, m_journal);
    return &printer;
}

// The two queues share the folder but no configurator: the new one gets its own when it is first
// opened.
void CoreHost::AddQueue(std::u16string_view name, const PrinterConfigurator& like) {
    AddPrinterQueue({std::u16string(name), like.GetFacts().port, {}, true});
    m_queues[std::u16string(name)].folder = like.GetFiles().GetSource().folder;
}

void CoreHost::SetWindows(HostWindows* windows) {
    m_windows = windows;
    for (auto& [name, queue] : m_queues)
        if (queue.configurator) queue.configurator->SetWindows(windows);
}

void CoreHost::SetLanguage(std::u16string_view language) {
    m_source.language = language;
    for (auto& [name, queue] : m_queues)
        if (queue.configurator) queue.configurator->Source().language = language;
}

void CoreHost::SetChanges(const ConfigNode& changes) {
    m_source.changes = changes;
    for (auto& [name, queue] : m_queues) {
        if (!queue.configurator) continue;
        queue.configurator->Source().changes = changes;
        // Open printers take up the changes at once, whereas SetLanguage just stores its value in
        // their sources.
        queue.configurator->LoadIfChanged();
    }
}

IConfigurator* CoreHost::GetConfigurator(HANDLE printer, LPCWSTR name) {
    m_journal.Add(u"GetConfigurator", name ? name : u"");
    if (m_journal.MustFail(u"GetConfigurator")) return nullptr;
    PrinterConfigurator* found =
        OpenQueue(printer ? QueueOf(printer) : std::u16string(name ? name : u""));
    if (found && printer) found->SelectPrinterByHandle(printer);
    return found;
}

IConfigurator* CoreHost::CreateConfigurator(LPCWSTR queueName) {
    m_journal.Add(u"CreateConfigurator", queueName);
    // Nothing new is made if the queue is open already, and an unknown name gives null.
    return OpenQueue(queueName);
}

LONGLONG CoreHost::ModelChanged(HANDLE printer, LPCWSTR name, DEVMODEW*) {
    m_journal.Add(u"ModelChanged", name ? name : u"");
    if (m_journal.MustFail(u"ModelChanged")) return 0;
    PrinterConfigurator* found =
        OpenQueue(printer ? QueueOf(printer) : std::u16string(name ? name : u""));
    if (found) found->SelectStoredModel();
    // An unknown queue counts as success too; 0 comes back just for a failure that the journal
    // orders.
    return 1;
}

// --- Objects ---

void CoreHost::RegisterCore(IConfiguratorProvider** provider, ICore* core) {
    m_journal.Add(u"RegisterCore", core != nullptr);
    *provider = this;
    m_core = core;
    StartModuleLog();  // of this copy of the driver's data half
}

IDevMode* CoreHost::CreateDevMode(IConfigurator* configurator, const DEVMODEW* devMode,
                                  bool useDefault) {
    m_journal.Add(u"CreateDevMode", devMode != nullptr, useDefault);
    if (!configurator || m_journal.MustFail(u"CreateDevMode")) return nullptr;
    if (devMode && !CHostDevMode::IsOwn(*devMode)) return nullptr;

    // The cast relies on callers passing a configurator that came from this host, as those are
    // PrinterConfigurators.
    auto settings =
        std::make_unique<CHostDevMode>(*static_cast<PrinterConfigurator*>(configurator), m_journal);
    if (!devMode) {
        useDefault ? settings->InitPrinterDefaults() : settings->InitDefaults();
        return settings.release();
    }
    // The call below names CDevMode, so the longer ApplyPrinterData of CHostDevMode, which also
    // resets missing features and applies installed options, doesn't run.
    settings->SetDevMode(devMode);
    // Defaults that were kept for a moment lack only what stands beside a DEVMODE.
    if (useDefault) settings->CDevMode::ApplyPrinterData();
    return settings.release();
}

void CoreHost::ReleaseDevMode(IDevMode** devMode) {
    delete *devMode;
    *devMode = nullptr;
}

IRegistryHandlerImpl* CoreHost::CreateRegistryHandler(IConfigurator* configurator, LPCWSTR subPath,
                                                      DWORD flags, LPCWSTR keyWord) {
    if (m_journal.MustFail(u"CreateRegistryHandler")) return nullptr;
    ++m_journal.counters.registryHandlers;
    return new CRegistryHandlerV3(configurator, subPath, flags, keyWord);
}

void CoreHost::ReleaseRegistryHandler(IRegistryHandlerImpl* handler) {
    if (!handler) return;
    --m_journal.counters.registryHandlers;
    // The cast must name the class that CreateRegistryHandler makes.
    delete static_cast<CRegistryHandlerV3*>(handler);
}
