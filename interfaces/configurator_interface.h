// The host's knowledge of one printer: model, constraints, device answers, texts and pages.
//
// Texts and records that it returns stay its own; a text is never null and is copied at once.
// Lists that it makes go back through ReleaseList. Texts written into a buffer of the caller's
// need a room of kTextRoom characters, unless a length says otherwise.
#pragma once

#include "interfaces/lists.h"
#include "platform/types/structures.h"

class ConfigConstraint;
class ConfigElement;
class ConfigItem;
class IDevMode;
class IXMLDOMNode;
struct EcoPrintingData;
struct EcoSimulationParameters;
struct PaperGeometry;
struct PaperSizeData;
struct TrayFeedEntry;
struct UserBoxRecord;
struct WatermarkData;

template <class T>
class CSimplePtrArray;
using CustomPaperList = CSimplePtrArray<PaperSizeData>;

inline constexpr DWORD kTextRoom = 256;

// Words of the capability flags.
inline constexpr DWORD kCapabilityLockMode = 1;       // every option shows, with its lock
inline constexpr DWORD kCapabilityUserInterface = 2;  // a user interface is open
inline constexpr DWORD kCapabilityPrivateSchema = 4;  // tickets use the private namespace

// What GetPrinterLanguage answers, named for what the driver does differently. Language 1 has
// nothing of its own.
inline constexpr DWORD kLanguageWithFontTable = 2;      // gets the table of font substitutes
inline constexpr DWORD kLanguageWithDefaultDuplex = 3;  // special pages know "printer default"

// What GetColorManagerState tells.
enum ColorManagerState : DWORD {
    kManagerNotSupported = 0,
    kManagerReady = 1,
    kManagerNotInstalled = 2,
    kManagerRunning = 3,
    kManagerWithoutPrinter = 5,
};

class IConfigurator {
public:
    // --- Binding ---
    // Reads what changed since the last load. False fails the entry point.
    virtual bool Load() = 0;
    virtual void SelectPrinterByHandle(HANDLE printer) = 0;
    virtual void SelectPrinterByName(LPCWSTR name) = 0;
    virtual void Lock() = 0;  // nests on one thread
    virtual void Unlock() = 0;
    virtual void SelectModel(LPCWSTR model) = 0;  // null: the queue's stored model
    virtual void SetSheetActive(bool active) = 0;
    virtual void SetModelChangeFlag(bool changed) = 0;
    // Takes over what the device reports; true when printer data must be stored.
    virtual bool PreparePrinterData(IDevMode* devMode, bool force) = 0;
    virtual void PrinterDataStored(IDevMode* devMode) = 0;
    // The queue's own driver values as bytes, to carry them to another queue.
    virtual bool ExportQueueSettings(ByteList* settings) = 0;
    virtual bool ImportQueueSettings(const ByteList& settings) = 0;

    // --- Identity ---
    virtual DWORD GetPrinterLanguage() = 0;  // 1 or kLanguage…
    virtual LPCWSTR GetRegistryKeyName() = 0;
    virtual LPCWSTR GetControllerKeyWord() = 0;
    virtual LPCWSTR GetQueueName() = 0;    // what OpenPrinterW takes
    virtual LPCWSTR GetPrinterName() = 0;  // what people see
    virtual LPCWSTR GetConfigurationKey() = 0;
    virtual DWORD GetConfigurationStamp() = 0;  // changes with the loaded configuration
    virtual HANDLE GetPrinterHandle() = 0;
    virtual LPCWSTR GetLanguageValue() = 0;
    virtual LPCWSTR GetModulePrefix() = 0;  // folder and stem; names of files are appended
    virtual LPCWSTR GetDataFolder() = 0;    // the same for pictures
    virtual void GetColorProfileFolder(LPWSTR buffer, DWORD room, DWORD kind) = 0;
    virtual LPCWSTR GetLogonUserName() = 0;
    virtual LPCWSTR GetComputerName() = 0;
    virtual LPCWSTR GetDomainLogonName() = 0;
    virtual LPCWSTR GetAgentLibraryPath() = 0;

    // --- Flags ---
    virtual DWORD GetCapabilityFlags() = 0;
    virtual void SetCapabilityFlags(DWORD flags) = 0;
    virtual bool AreCapabilitiesAvailable() = 0;
    virtual bool IsUniversalMode() = 0;  // one driver, many models
    virtual bool IsOfflineMode() = 0;
    virtual bool IsRightToLeft() = 0;
    virtual bool UseXpsPassThrough() = 0;

    // --- Environment ---
    virtual bool IsFilePort() = 0;
    virtual bool IsNetworkPort() = 0;
    virtual bool IsNetworkPortRestricted() = 0;
    virtual bool IsOwnPrintProcessor() = 0;
    virtual bool IsDirectPrinting() = 0;
    virtual bool IsRawDatatype() = 0;
    virtual bool IsSystemContext() = 0;
    virtual bool HasPublicKey() = 0;
    virtual bool IsEcoForcedByAdmin() = 0;
    virtual bool IsNetFrameworkInstalled() = 0;
    virtual bool IsNetFrameworkSupported() = 0;
    virtual bool SupportsEmulation() = 0;
    virtual bool IsQsmInstalled() = 0;
    virtual bool IsQsmPullPrint() = 0;
    virtual bool RequiresPortraitCustomSize() = 0;
    virtual bool HasOptionalDADF() = 0;
    virtual int GetOptionalImage() = 0;

    // --- Model ---
    // The same record at every call; null when the model doesn't offer the feature.
    virtual ConfigElement* GetFeatureNode(DWORD id) = 0;
    virtual ConfigElement* GetProfile(LPCWSTR name) = 0;
    // The item whose attribute has the value: (id, u"VALUE=%u", 9).
    virtual ConfigItem* FindItem(DWORD id, LPCWSTR spec, LONGLONG value) = 0;
    virtual bool GetElementFlag(ConfigElement* element, LPCWSTR name, WORD* flag) = 0;
    virtual bool GetProfileDefault(ConfigElement* element, DWORD id, WORD* value) = 0;
    virtual void SetFeatureAttribute(DWORD id, LPCWSTR name, bool value) = 0;
    virtual void GetFeatureValues(ValueList* values, LPCWSTR name) = 0;
    virtual bool CompletePaperSize(PaperSizeData* paper) = 0;
    virtual bool GetPaperGeometry(DWORD code, PaperGeometry* geometry) = 0;
    virtual WORD GetManualFeederValue() = 0;
    virtual void StoreCustomPaperList(CustomPaperList* papers, bool device) = 0;
    virtual void StoreCustomPaperData(CustomPaperList* papers, bool device) = 0;

    // --- Constraints: is A (or A = a) forbidden while B = b? ---
    // The record, when asked for, is that of the entry that decided, also for the answer false.
    virtual bool IsFeatureConstrained(DWORD a, DWORD b, LONGLONG bValue,
                                      ConfigConstraint** record) = 0;
    virtual bool IsValueConstrained(DWORD a, LONGLONG aValue, DWORD b, LONGLONG bValue,
                                    ConfigConstraint** record) = 0;
    virtual bool IsFeatureConstrainedByKeyword(DWORD a, DWORD b, LPCWSTR keyword) = 0;
    virtual bool IsValueConstrainedByKeyword(DWORD a, LPCWSTR aValue, DWORD b, LPCWSTR keyword) = 0;
    virtual bool IsValueConstrainedByName(LPCWSTR a, LPCWSTR aValue, LPCWSTR b, LPCWSTR bValue) = 0;
    virtual bool HasConstraint(DWORD a, DWORD b) = 0;
    virtual bool HasValueConstraint(DWORD a, LONGLONG aValue, DWORD b) = 0;
    virtual bool IsEcoControlled(DWORD id) = 0;

    // --- Device ---
    // One response a value: 1 free, 2 refused, 4 blocked. Result 2: the device answered.
    virtual WORD QueryDeviceSupport(const ValueList& values, ValueList* responses) = 0;
    virtual bool GetDeviceEcoSettings(EcoPrintingData* settings) = 0;
    virtual int GetStapleMode() = 0;
    virtual bool GetTrayFeedTable(TrayFeedEntry* entries, WORD* count) = 0;
    virtual bool GetDeviceModelInfo(LPWSTR buffer, DWORD room, bool* color) = 0;
    virtual DWORD GetUserBoxes(UserBoxRecord* boxes, DWORD size) = 0;  // bytes
    virtual bool GetEcoSimulationParameters(EcoSimulationParameters* parameters) = 0;

    // --- Texts ---
    // The text, or the key itself when there is none. A section without the text, or null, falls
    // back to the common ones.
    virtual void GetString(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR key) = 0;
    virtual void GetMessageKey(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR id) = 0;
    // Display name of a feature's value; empty for an unknown one.
    virtual void GetValueText(LPWSTR buffer, DWORD room, LPCWSTR feature, LONGLONG value) = 0;
    // Exactly one text a value.
    virtual DWORD GetValueTexts(TextList** texts, LPCWSTR feature, const ValueList& values) = 0;
    virtual bool GetWatermark(DWORD index, WatermarkData* watermark) = 0;
    virtual bool IsPredefinedWatermark(LPCWSTR text) = 0;
    // The length goes in and out and counts the terminator; a null buffer asks for it.
    virtual void GetWatermarkText(LPCWSTR text, LPWSTR buffer, DWORD* length) = 0;
    virtual void GetWatermarkPrintText(LPCWSTR text, LPWSTR buffer, DWORD* length) = 0;
    virtual bool FormatDate(WORD year, WORD month, WORD day, LPWSTR buffer, DWORD* length) = 0;
    virtual LPCWSTR GetBuySuppliesLink() = 0;

    // --- Layout ---
    // The element with a reference of the caller's own; null when there is none.
    virtual void GetLayoutNode(IXMLDOMNode** node, LPCWSTR id) = 0;
    virtual void GetPageNode(IXMLDOMNode** node, LPCWSTR pageId) = 0;
    virtual bool GetPageSetSelector(IDevMode* devMode) = 0;
    virtual void GetDocumentPageIds(TextList** ids, bool selector) = 0;
    virtual void GetLeadingDocumentPageIds(TextList** ids, bool selector) = 0;
    virtual void GetDevicePageIds(TextList** ids, bool selector) = 0;
    virtual void GetPageFeatureNames(TextList** names, LPCWSTR pageId, bool withPopups) = 0;
    virtual void GetCapabilityTypes(FeatureIdList* ids, const TextList& names) = 0;
    virtual void GetFeaturePageId(LPWSTR buffer, DWORD room, LPCWSTR feature) = 0;
    virtual bool GetNamedValue(LPCWSTR name, bool selector, LPWSTR buffer, DWORD* length) = 0;
    virtual void ReleaseList(TextList** list) = 0;

    // --- Companions ---
    virtual HWND ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) = 0;
    // Both write the text key of the button and whether it is enabled. The second is asked when
    // the first answers false; both false: no button.
    virtual bool GetStatusMonitorInfo(LPWSTR textKey, DWORD room, bool* enabled) = 0;
    virtual bool FindStatusMonitor(LPWSTR textKey, DWORD room, bool* enabled) = 0;
    virtual bool LaunchStatusMonitor(bool show) = 0;
    virtual void OnStatusMonitorFailed() = 0;
    // The state arrives in the value behind the flag that is set.
    virtual void GetColorManagerState(bool first, DWORD* firstState, bool second,
                                      DWORD* secondState) = 0;
    virtual void StartColorManager(bool fromLauncher) = 0;

protected:
    ~IConfigurator() = default;
};
