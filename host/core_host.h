// The host module's face to the driver: printers, settings objects, memory and registry.
#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "host/host_journal.h"
#include "host/printer_configurator.h"
#include "interfaces/host_interface.h"
#include "platform/text/wide_text.h"

// Memory of the lists that driver and host exchange. Blocks know their size, so that what grows is
// zeros and what is left over can be told.
class ListMemory final : public ICoreAllocator {
public:
    explicit ListMemory(HostJournal& journal) : m_journal(journal) {}

    void* Alloc(std::size_t count, std::size_t elementSize) override;
    void* Realloc(void* old, std::size_t count, std::size_t elementSize) override;
    void Free(void* storage) override;

private:
    HostJournal& m_journal;
};

class CoreHost final : public ICoreHost, public IConfiguratorProvider {
public:
    // Makes a queue for each folder of printers. Binds its own copy of the driver's data half, so
    // there is one host at a time.
    explicit CoreHost(std::filesystem::path printers);
    ~CoreHost();
    CoreHost(const CoreHost&) = delete;
    CoreHost& operator=(const CoreHost&) = delete;

    // Folders of the printers, by which tests and the run program name them.
    const std::vector<std::u16string>& GetPrinters() const { return m_printers; }
    // By folder or by queue name; null for an unknown one.
    PrinterConfigurator* FindPrinter(std::u16string_view name);
    ICore* GetCore() const { return m_core; }
    HostJournal& GetJournal() { return m_journal; }
    void SetWindows(HostWindows* windows);

    // --- ICoreHost ---
    void RegisterCore(IConfiguratorProvider** provider, ICore* core) override;
    IDevMode* CreateDevMode(IConfigurator* configurator, const DEVMODEW* devMode,
                            bool useDefault) override;
    void ReleaseDevMode(IDevMode** devMode) override;
    ICoreAllocator* GetAllocator() override { return &m_allocator; }
    IRegistryHandlerImpl* CreateRegistryHandler(IConfigurator* configurator, LPCWSTR subPath,
                                                DWORD flags, LPCWSTR keyWord) override;
    void ReleaseRegistryHandler(IRegistryHandlerImpl* handler) override;
    LONGLONG ModelChanged(HANDLE printer, LPCWSTR name, DEVMODEW* devMode) override;
    IConfigurator* CreateConfigurator(LPCWSTR queueName) override;

    // --- IConfiguratorProvider ---
    IConfigurator* GetConfigurator(HANDLE printer, LPCWSTR name) override;

    // A printer of the same kind under a new name, as a universal queue gets them.
    void AddQueue(std::u16string_view queue, const PrinterConfigurator& like);
    // Changes how all printers are described from now on: language, and elements that lie over
    // their files.
    void SetLanguage(std::u16string_view language);
    void SetChanges(const ConfigNode& changes);

private:
    struct Queue {
        std::u16string folder;
        std::unique_ptr<PrinterConfigurator> configurator;  // made at the first question
    };

    PrinterConfigurator* OpenQueue(std::u16string_view name);

    PrinterSource m_source;  // what all printers have in common
    HostJournal m_journal;
    ListMemory m_allocator{m_journal};
    HostWindows* m_windows = nullptr;
    ICore* m_core = nullptr;
    std::vector<std::u16string> m_printers;
    std::map<std::u16string, Queue, LessNoCase> m_queues;
};
