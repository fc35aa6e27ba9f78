// Answers the driver's questions about one printer queue, from the printer's files.
#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "host/host_journal.h"
#include "host/loaded_printer.h"
#include "host/printer_facts.h"
#include "interfaces/configurator_interface.h"

// Only a pointer to it is kept, so the declaration is enough here.
class HostWindows;

// A value of printer.xml that was changed: "device/eco@status" names an attribute, "device/box"
// stands for all elements of that name and takes new ones as XML.
struct FactOverride {
    // The steps before the last one lead to a single element each; without "@" the last step
    // stands for all children of that name.
    std::u16string path;
    // The attribute's new text, or the XML of any number of elements: two box elements in a row
    // replace all former boxes by these two, and an empty value just removes them.
    std::u16string value;
};

// Three layers lie behind the answers: the loaded files, the facts derived from them, and what the
// driver itself has set, such as flags and the handle. Most short getters below only read the
// facts, so a new one usually takes a field in PrinterFacts, a place where its constructor reads
// it, and a getter. The getters defined here take no lock of their own.
class PrinterConfigurator final : public IConfigurator {
public:
    // The journal is held by reference and must outlive this object. Files that can't be used
    // don't make the constructor fail: GetProblem tells of them afterwards.
    PrinterConfigurator(PrinterSource source, HostJournal& journal);
    ~PrinterConfigurator();

    // --- For the host ---
    // What the next load reads.
    PrinterSource& Source() { return m_source; }
    // Records and nodes stay where they are when nothing changed.
    bool LoadIfChanged();
    // Why the files couldn't be used when they were read last; empty when all is well.
    const std::u16string& GetProblem() const { return m_problem; }
    // Replaces the whole list, so an empty one brings back the values of the file. The facts are
    // derived again at once, but the files are not read.
    void SetOverrides(std::vector<FactOverride> overrides);
    // The windows stay the caller's, and the pointer is null until this is called.
    void SetWindows(HostWindows* windows) { m_windows = windows; }
    // A queue added for a model has a name of its own.
    void SetQueueName(std::u16string_view name);
    // The model that a universal queue's own data name, now or when it is locked again: who
    // switched it may still be reading. With another model the queue gets that one's DEVMODE.
    void SelectStoredModel();
    // Only sets a flag: records and nodes stay as they are until the next Lock, which runs
    // SelectStoredModel. Calling that directly clears the flag as well.
    void SelectStoredModelLater() { m_hasNewModel = true; }
    // Don't keep the reference, or a text pointer from one of the getters that read the facts: a
    // newly accepted load, SetOverrides and SetQueueName each build a new object and destroy the
    // old one.
    const PrinterFacts& GetFacts() const { return *m_facts; }
    // After a failed reload these are still the older files, and their source differs from
    // Source().
    const PrinterFiles& GetFiles() const { return m_loaded->files; }
    // The model can be changed through a const configurator, because m_loaded is a plain pointer
    // and passes no constness on.
    PrinterModel& GetModel() const { return m_loaded->model; }
    // Features of the device sheet that the printer keeps for all its users.
    const std::vector<DWORD>& GetInstalledOptionIds();
    // Takes over what the device reports, if that is wanted; true when an option changed.
    bool TakeDeviceReport(IDevMode& settings, bool force) const;
    // Kilobytes, of the memory that is installed.
    DWORD GetLargestMemory(WORD installedMemory) const;

    // --- Binding ---
    bool Load() override;
    void SelectPrinterByHandle(HANDLE printer) override;
    // The name only goes to the journal. The queue stays the same, and a handle that was selected
    // before is dropped.
    void SelectPrinterByName(LPCWSTR name) override;
    // The same thread may lock again while it holds the lock, and each call needs its own Unlock.
    void Lock() override;
    void Unlock() override;
    // Null selects the model that the queue's own data name. A folder given here only changes what
    // is loaded: unlike SelectStoredModel, this doesn't reset the queue's DEVMODE.
    void SelectModel(LPCWSTR model) override;
    void SetSheetActive(bool active) override;
    // Recorded in the journal only; no model is loaded or marked for loading.
    void SetModelChangeFlag(bool changed) override;
    // True only if the call was forced and an option changed. Without force the settings aren't
    // touched.
    bool PreparePrinterData(IDevMode* devMode, bool force) override;
    void PrinterDataStored(IDevMode* devMode) override;
    bool ExportQueueSettings(ByteList* settings) override;
    bool ImportQueueSettings(const ByteList& settings) override;

    // --- Identity ---
    DWORD GetPrinterLanguage() override { return m_facts->language; }
    LPCWSTR GetRegistryKeyName() override { return m_facts->registryKey.c_str(); }
    LPCWSTR GetControllerKeyWord() override { return m_facts->controllerKey.c_str(); }
    LPCWSTR GetQueueName() override { return m_facts->queue.c_str(); }
    LPCWSTR GetPrinterName() override { return m_facts->name.c_str(); }
    LPCWSTR GetConfigurationKey() override { return m_facts->configurationKey.c_str(); }
    DWORD GetConfigurationStamp() override;
    // Null if no printer was selected by handle, or if the handle no longer names an object.
    HANDLE GetPrinterHandle() override;
    LPCWSTR GetLanguageValue() override { return m_loaded->texts.GetLanguage().c_str(); }
    LPCWSTR GetModulePrefix() override { return m_facts->modulePrefix.c_str(); }
    LPCWSTR GetDataFolder() override { return m_facts->dataFolder.c_str(); }
    void GetColorProfileFolder(LPWSTR buffer, DWORD room, DWORD kind) override;
    LPCWSTR GetLogonUserName() override { return m_facts->logonName.c_str(); }
    LPCWSTR GetComputerName() override { return m_facts->computerName.c_str(); }
    LPCWSTR GetDomainLogonName() override { return m_facts->domainName.c_str(); }
    LPCWSTR GetAgentLibraryPath() override { return m_facts->agentLibrary.c_str(); }

    // --- Flags ---
    DWORD GetCapabilityFlags() override { return m_capabilityFlags; }
    // Overwrites all bits, so a caller that wants to change one must start from
    // GetCapabilityFlags.
    void SetCapabilityFlags(DWORD flags) override { m_capabilityFlags = flags; }
    bool AreCapabilitiesAvailable() override;
    bool IsUniversalMode() override { return m_facts->isUniversal; }
    bool IsOfflineMode() override { return m_facts->isOffline; }
    bool IsRightToLeft() override { return m_loaded->texts.IsRightToLeft(); }
    bool UseXpsPassThrough() override { return m_facts->usesXps; }

    // --- Environment ---
    bool IsFilePort() override { return m_facts->isFilePort; }
    bool IsNetworkPort() override { return m_facts->isNetworkPort; }
    bool IsNetworkPortRestricted() override { return m_facts->isNetworkPortRestricted; }
    bool IsOwnPrintProcessor() override { return m_facts->hasOwnPrintProcessor; }
    bool IsDirectPrinting() override { return m_facts->isDirectPrinting; }
    bool IsRawDatatype() override { return m_facts->isRawDatatype; }
    bool IsSystemContext() override { return m_facts->isSystemContext; }
    bool HasPublicKey() override { return m_facts->hasPublicKey; }
    bool IsEcoForcedByAdmin() override { return m_facts->isEcoForced; }
    bool IsNetFrameworkInstalled() override { return m_facts->isNetInstalled; }
    bool IsNetFrameworkSupported() override { return m_facts->isNetSupported; }
    bool SupportsEmulation() override { return m_facts->hasEmulation; }
    bool IsQsmInstalled() override { return m_facts->isQsmInstalled; }
    bool IsQsmPullPrint() override { return m_facts->isQsmPullPrint; }
    bool RequiresPortraitCustomSize() override { return m_facts->needsPortraitCustomSize; }
    bool HasOptionalDADF() override { return m_facts->hasOptionalDadf; }
    int GetOptionalImage() override { return m_facts->optionalImage; }

    // --- Model ---
    ConfigElement* GetFeatureNode(DWORD id) override { return m_loaded->model.GetFeature(id); }
    ConfigElement* GetProfile(LPCWSTR name) override;
    ConfigItem* FindItem(DWORD id, LPCWSTR spec, LONGLONG value) override;
    bool GetElementFlag(ConfigElement* element, LPCWSTR name, WORD* flag) override;
    bool GetProfileDefault(ConfigElement* element, DWORD id, WORD* value) override;
    void SetFeatureAttribute(DWORD id, LPCWSTR name, bool value) override;
    void GetFeatureValues(ValueList* values, LPCWSTR name) override;
    bool CompletePaperSize(PaperSizeData* paper) override;
    bool GetPaperGeometry(DWORD code, PaperGeometry* geometry) override;
    WORD GetManualFeederValue() override { return m_facts->manualFeeder; }
    void StoreCustomPaperList(CustomPaperList* papers, bool device) override;
    void StoreCustomPaperData(CustomPaperList* papers, bool device) override;

    // --- Constraints ---
    bool IsFeatureConstrained(DWORD a, DWORD b, LONGLONG bValue,
                              ConfigConstraint** record) override;
    bool IsValueConstrained(DWORD a, LONGLONG aValue, DWORD b, LONGLONG bValue,
                            ConfigConstraint** record) override;
    bool IsFeatureConstrainedByKeyword(DWORD a, DWORD b, LPCWSTR keyword) override;
    bool IsValueConstrainedByKeyword(DWORD a, LPCWSTR aValue, DWORD b, LPCWSTR keyword) override;
    bool IsValueConstrainedByName(LPCWSTR a, LPCWSTR aValue, LPCWSTR b, LPCWSTR bValue) override;
    bool HasConstraint(DWORD a, DWORD b) override;
    bool HasValueConstraint(DWORD a, LONGLONG aValue, DWORD b) override;
    bool IsEcoControlled(DWORD id) override;

    // --- Device ---
    WORD QueryDeviceSupport(const ValueList& values, ValueList* responses) override;
    bool GetDeviceEcoSettings(EcoPrintingData* settings) override;
    int GetStapleMode() override;
    bool GetTrayFeedTable(TrayFeedEntry* entries, WORD* count) override;
    bool GetDeviceModelInfo(LPWSTR buffer, DWORD room, bool* color) override;
    DWORD GetUserBoxes(UserBoxRecord* boxes, DWORD size) override;
    bool GetEcoSimulationParameters(EcoSimulationParameters* parameters) override;

    // --- Texts ---
    void GetString(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR key) override;
    void GetMessageKey(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR id) override;
    void GetValueText(LPWSTR buffer, DWORD room, LPCWSTR feature, LONGLONG value) override;
    DWORD GetValueTexts(TextList** texts, LPCWSTR feature, const ValueList& values) override;
    bool GetWatermark(DWORD index, WatermarkData* watermark) override;
    bool IsPredefinedWatermark(LPCWSTR text) override;
    void GetWatermarkText(LPCWSTR text, LPWSTR buffer, DWORD* length) override;
    void GetWatermarkPrintText(LPCWSTR text, LPWSTR buffer, DWORD* length) override;
    bool FormatDate(WORD year, WORD month, WORD day, LPWSTR buffer, DWORD* length) override;
    LPCWSTR GetBuySuppliesLink() override;

    // --- Layout ---
    void GetLayoutNode(IXMLDOMNode** node, LPCWSTR id) override;
    void GetPageNode(IXMLDOMNode** node, LPCWSTR pageId) override;
    bool GetPageSetSelector(IDevMode* devMode) override;
    void GetDocumentPageIds(TextList** ids, bool selector) override;
    void GetLeadingDocumentPageIds(TextList** ids, bool selector) override;
    void GetDevicePageIds(TextList** ids, bool selector) override;
    void GetPageFeatureNames(TextList** names, LPCWSTR pageId, bool withPopups) override;
    void GetCapabilityTypes(FeatureIdList* ids, const TextList& names) override;
    void GetFeaturePageId(LPWSTR buffer, DWORD room, LPCWSTR feature) override;
    bool GetNamedValue(LPCWSTR name, bool selector, LPWSTR buffer, DWORD* length) override;
    void ReleaseList(TextList** list) override;

    // --- Companions ---
    HWND ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) override;
    bool GetStatusMonitorInfo(LPWSTR textKey, DWORD room, bool* enabled) override;
    bool FindStatusMonitor(LPWSTR textKey, DWORD room, bool* enabled) override;
    bool LaunchStatusMonitor(bool show) override;
    void OnStatusMonitorFailed() override;
    void GetColorManagerState(bool first, DWORD* firstState, bool second,
                              DWORD* secondState) override;
    void StartColorManager(bool fromLauncher) override;

private:
    // A change to one feature's attribute, kept apart from the model so that it can be repeated on
    // the next load.
    struct ChangedAttribute {
        DWORD id;
        std::u16string name;
        bool value;
    };

    // Must run after each change of what the facts follow from: the load, the overrides or the
    // queue name. It needs m_loaded to be set.
    void UpdateFacts();
    void ApplyAttribute(const ChangedAttribute& attribute);
    std::u16string FindStoredModelFolder();
    bool Answer(ConstraintEntry* entry, ConfigConstraint** record) const;
    std::u16string_view TextOf(LPCWSTR section, LPCWSTR key) const;
    TextList* MakeList(const std::vector<std::u16string>& texts);
    bool DescribeMonitor(LPWSTR textKey, DWORD room, bool* enabled);

    HostJournal& m_journal;
    HostWindows* m_windows = nullptr;
    // Compared with the source that the current files were read from; a difference is enough for
    // LoadIfChanged to read again.
    PrinterSource m_source;
    // Applied in this order, so of two changes to the same place the later one wins.
    std::vector<FactOverride> m_overrides;
    std::vector<ChangedAttribute> m_attributes;  // by the driver
    // Empty as long as the name in printer.xml holds. Otherwise it replaces both the queue's name
    // and the one that people see.
    std::u16string m_queueName;

    // LoadIfChanged only adds to this, so nodes that the driver got from an older load stay valid
    // after a switch. The loads are held by pointer and don't move when the vector grows.
    std::vector<std::unique_ptr<LoadedPrinter>> m_loads;
    std::u16string m_problem;
    // Points into m_loads and is set from the constructor on.
    LoadedPrinter* m_loaded = nullptr;  // the newest one
    std::unique_ptr<PrinterFacts> m_facts;
    // A cache that each accepted load empties.
    std::vector<DWORD> m_installedOptionIds;

    // Recursive, because calls of Lock may nest on one thread.
    std::recursive_mutex m_mutex;
    // Counts the nested locks and changes only while the mutex is held.
    int m_lockDepth = 0;
    bool m_hasNewModel = false;
    // Has no value until SelectStoredModel first runs, which differs from the empty folder of an
    // unknown model.
    std::optional<std::u16string> m_queueModel;  // the folder that the queue's DEVMODE was made for
    // Not owned, and never closed by the configurator's selection methods.
    HANDLE m_printer = nullptr;
    // Starts from the described flags, but the driver may replace it, so it can differ from the
    // value in m_facts.
    DWORD m_capabilityFlags = 0;
};
