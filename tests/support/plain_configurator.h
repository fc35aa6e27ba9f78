// A configurator that knows nothing. A test derives from it and answers what it is about.
#pragma once

#include "interfaces/configurator_interface.h"
#include "platform/text/wide_format.h"

// Answers configurator calls with neutral values: false, 0, null or a constant text, while setters
// drop what they get. Two text lookups hand back the key they were asked for, and the two layout
// node getters write null. Other output arguments stay as the caller left them, so the return
// value must be looked at first. No state is kept, so calls may come in any order, and a derived
// test overrides just the answers it needs.
class PlainConfigurator : public IConfigurator {
public:
    bool Load() override { return false; }
    void SelectPrinterByHandle(HANDLE) override {}
    void SelectPrinterByName(LPCWSTR) override {}
    // Locking holds nothing here, so nested or unpaired calls can't block a test.
    void Lock() override {}
    void Unlock() override {}
    void SelectModel(LPCWSTR) override {}
    void SetSheetActive(bool) override {}
    void SetModelChangeFlag(bool) override {}
    // The settings object is not touched, so a caller finds it after the refusal as it was before.
    bool PreparePrinterData(IDevMode*, bool) override { return false; }
    void PrinterDataStored(IDevMode*) override {}
    bool ExportQueueSettings(ByteList*) override { return false; }
    bool ImportQueueSettings(const ByteList&) override { return false; }
    DWORD GetPrinterLanguage() override { return 0; }
    // The text getters return literals, so the pointer is not null, stays valid for the whole run
    // and must not be freed.
    LPCWSTR GetRegistryKeyName() override { return u""; }
    LPCWSTR GetControllerKeyWord() override { return u""; }
    LPCWSTR GetQueueName() override { return u""; }
    LPCWSTR GetPrinterName() override { return u""; }
    LPCWSTR GetConfigurationKey() override { return u""; }
    DWORD GetConfigurationStamp() override { return 0; }
    HANDLE GetPrinterHandle() override { return nullptr; }
    LPCWSTR GetLanguageValue() override { return u""; }
    LPCWSTR GetModulePrefix() override { return u""; }
    LPCWSTR GetDataFolder() override { return u""; }
    void GetColorProfileFolder(LPWSTR, DWORD, DWORD) override {}
    LPCWSTR GetLogonUserName() override { return u""; }
    LPCWSTR GetComputerName() override { return u""; }
    LPCWSTR GetDomainLogonName() override { return u""; }
    LPCWSTR GetAgentLibraryPath() override { return u""; }
    DWORD GetCapabilityFlags() override { return 0; }
    // The flags are dropped: after SetCapabilityFlags(4), GetCapabilityFlags still returns 0. A
    // test that needs them to last must override both.
    void SetCapabilityFlags(DWORD) override {}
    bool AreCapabilitiesAvailable() override { return false; }
    bool IsUniversalMode() override { return false; }
    bool IsOfflineMode() override { return false; }
    bool IsRightToLeft() override { return false; }
    bool UseXpsPassThrough() override { return false; }
    bool IsFilePort() override { return false; }
    bool IsNetworkPort() override { return false; }
    bool IsNetworkPortRestricted() override { return false; }
    bool IsOwnPrintProcessor() override { return false; }
    bool IsDirectPrinting() override { return false; }
    bool IsRawDatatype() override { return false; }
    bool IsSystemContext() override { return false; }
    bool HasPublicKey() override { return false; }
    bool IsEcoForcedByAdmin() override { return false; }
    bool IsNetFrameworkInstalled() override { return false; }
    bool IsNetFrameworkSupported() override { return false; }
    bool SupportsEmulation() override { return false; }
    bool IsQsmInstalled() override { return false; }
    bool IsQsmPullPrint() override { return false; }
    bool RequiresPortraitCustomSize() override { return false; }
    bool HasOptionalDADF() override { return false; }
    int GetOptionalImage() override { return 0; }
    // The lookups for nodes, profiles and items return null, so code under test takes its path for
    // a missing element unless a test overrides them.
    ConfigElement* GetFeatureNode(DWORD) override { return nullptr; }
    ConfigElement* GetProfile(LPCWSTR) override { return nullptr; }
    ConfigItem* FindItem(DWORD, LPCWSTR, LONGLONG) override { return nullptr; }
    bool GetElementFlag(ConfigElement*, LPCWSTR, WORD*) override { return false; }
    bool GetProfileDefault(ConfigElement*, DWORD, WORD*) override { return false; }
    void SetFeatureAttribute(DWORD, LPCWSTR, bool) override {}
    void GetFeatureValues(ValueList*, LPCWSTR) override {}
    bool CompletePaperSize(PaperSizeData*) override { return false; }
    bool GetPaperGeometry(DWORD, PaperGeometry*) override { return false; }
    WORD GetManualFeederValue() override { return 0; }
    void StoreCustomPaperList(CustomPaperList*, bool) override {}
    void StoreCustomPaperData(CustomPaperList*, bool) override {}
    // No feature or value is constrained, whatever pair is asked about, and the output pointer for
    // the constraint is not written.
    bool IsFeatureConstrained(DWORD, DWORD, LONGLONG, ConfigConstraint**) override { return false; }
    bool IsValueConstrained(DWORD, LONGLONG, DWORD, LONGLONG, ConfigConstraint**) override {
        return false;
    }
    bool IsFeatureConstrainedByKeyword(DWORD, DWORD, LPCWSTR) override { return false; }
    bool IsValueConstrainedByKeyword(DWORD, LPCWSTR, DWORD, LPCWSTR) override { return false; }
    bool IsValueConstrainedByName(LPCWSTR, LPCWSTR, LPCWSTR, LPCWSTR) override { return false; }
    bool HasConstraint(DWORD, DWORD) override { return false; }
    bool HasValueConstraint(DWORD, LONGLONG, DWORD) override { return false; }
    bool IsEcoControlled(DWORD) override { return false; }
    WORD QueryDeviceSupport(const ValueList&, ValueList*) override { return 0; }
    bool GetDeviceEcoSettings(EcoPrintingData*) override { return false; }
    int GetStapleMode() override { return 0; }
    // Neither the table nor the count is written, so the count that the caller passed in is no
    // result.
    bool GetTrayFeedTable(TrayFeedEntry*, WORD*) override { return false; }
    bool GetDeviceModelInfo(LPWSTR, DWORD, bool*) override { return false; }
    DWORD GetUserBoxes(UserBoxRecord*, DWORD) override { return 0; }
    bool GetEcoSimulationParameters(EcoSimulationParameters*) override { return false; }
    // The key itself comes back as the text, so a test can tell which string was asked for without
    // a string table. The unnamed argument plays no part: the same key gives the same text
    // whatever stands there.
    void GetString(LPWSTR buffer, DWORD room, LPCWSTR, LPCWSTR key) override {
        CopyText(buffer, room, key);
    }
    // Works as GetString does, with the message's id in place of the key.
    void GetMessageKey(LPWSTR buffer, DWORD room, LPCWSTR, LPCWSTR id) override {
        CopyText(buffer, room, id);
    }
    // Unlike GetString this writes nothing, so a caller that reads the buffer afterwards sees its
    // own earlier contents.
    void GetValueText(LPWSTR, DWORD, LPCWSTR, LONGLONG) override {}
    // No list is made: the count is 0 and the caller's pointer keeps its value.
    DWORD GetValueTexts(TextList**, LPCWSTR, const ValueList&) override { return 0; }
    bool GetWatermark(DWORD, WatermarkData*) override { return false; }
    bool IsPredefinedWatermark(LPCWSTR) override { return false; }
    void GetWatermarkText(LPCWSTR, LPWSTR, DWORD*) override {}
    void GetWatermarkPrintText(LPCWSTR, LPWSTR, DWORD*) override {}
    bool FormatDate(WORD, WORD, WORD, LPWSTR, DWORD*) override { return false; }
    LPCWSTR GetBuySuppliesLink() override { return u""; }
    // There is no return value to tell of a missing node, so null has to be written; a caller
    // would otherwise go on with whatever its pointer held.
    void GetLayoutNode(IXMLDOMNode** node, LPCWSTR) override { *node = nullptr; }
    void GetPageNode(IXMLDOMNode** node, LPCWSTR) override { *node = nullptr; }
    bool GetPageSetSelector(IDevMode*) override { return false; }
    // The calls that hand out page lists leave the pointer alone, so a caller has to start it at
    // null to recognise that there is no list.
    void GetDocumentPageIds(TextList**, bool) override {}
    void GetLeadingDocumentPageIds(TextList**, bool) override {}
    void GetDevicePageIds(TextList**, bool) override {}
    void GetPageFeatureNames(TextList**, LPCWSTR, bool) override {}
    void GetCapabilityTypes(FeatureIdList*, const TextList&) override {}
    void GetFeaturePageId(LPWSTR, DWORD, LPCWSTR) override {}
    bool GetNamedValue(LPCWSTR, bool, LPWSTR, DWORD*) override { return false; }
    // No list is handed out here, so there is nothing to free. A derived class that allocates
    // lists has to override this as well, or they leak.
    void ReleaseList(TextList**) override {}
    HWND ShowHelp(HWND, LPCWSTR, DWORD, LPARAM) override { return nullptr; }
    bool GetStatusMonitorInfo(LPWSTR, DWORD, bool*) override { return false; }
    bool FindStatusMonitor(LPWSTR, DWORD, bool*) override { return false; }
    bool LaunchStatusMonitor(bool) override { return false; }
    void OnStatusMonitorFailed() override {}
    // Neither of the two DWORDs is written.
    void GetColorManagerState(bool, DWORD*, bool, DWORD*) override {}
    void StartColorManager(bool) override {}
};
