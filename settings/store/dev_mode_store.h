// Keeps a printer's settings: the DEVMODE itself and the two blocks that stand beside it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "settings/states/dev_mode_states.h"

// The host derives its class from CDevMode, which derives from this one. It overrides
// GetFeatureData and SetFeatureData for every block that it keeps in the private part.
class CDevModeStore : public CDevModeStates {
public:
    explicit CDevModeStore(IConfigurator* configurator);
    ~CDevModeStore() override;

    // --- IDevMode: the object ---
    DEVMODEW* GetDevModePtr() override { return m_devMode; }
    void SetMode(DWORD mode) override { m_mode = mode; }
    DWORD GetMode() override { return m_mode; }
    void SetDefaultDevMode(IDevMode* devMode) override { m_default = devMode; }
    void SetScratchDevMode(IDevMode* devMode) override { m_scratch = devMode; }
    DWORD GetSize() override;
    DWORD GetPrivateData() override { return m_privateData; }

    // --- IDevMode: features and whole copies (feature_data) ---
    DWORD GetDevMode(DEVMODEW* buffer, DWORD size) override;
    DWORD SetDevMode(const DEVMODEW* devMode) override;
    DWORD CopyFrom(IDevMode* source) override;
    DWORD GetFeatureData(DWORD id, void* buffer, DWORD size) override;
    DWORD SetFeatureData(DWORD id, const void* data, DWORD size) override;
    AdvancedTrayOptionEntry* FindAdvancedTrayOption(WORD paperSource) override;

    // --- IDevMode: the stamp (checksum_stamp) ---
    bool NeedValidate(bool log) override;
    void Stamp() override;
    DWORD ComputeChecksum() override;

    // --- IDevMode: what is kept outside the DEVMODE (stored_data) ---
    bool ApplyPrinterData() override;
    bool StorePrinterData(bool unused) override;
    bool ApplyDocumentData() override;
    bool StoreDocumentData(LONGLONG unused1, LONGLONG unused2) override;
    bool InitAndStore() override;

    // --- IDevMode: installed options (device_options) ---
    void ApplyDeviceOptions(DeviceOptionsRecord* options) override;
    void StoreDeviceOptions(DeviceOptionsRecord* options) override;

    // --- IDevMode: comparison (field_differences) ---
    bool ComparePaperFields(const OverlayFileHeader* header, FeatureIdList* differing) override;
    DWORD CompareDevMode(const DEVMODEW* other, LPWSTR text, DWORD room) override;

    // --- Defaults ---
    // For the printer's default settings, or for one of the model's presets.
    void DoInit(DWORD id) override;
    // The printer's default settings, from the cache while the configuration is unchanged.
    void DoInit();

protected:
    // Makes room for a DEVMODE of this size; its contents are undefined. False without memory.
    bool AllocDevModeBuffer(DWORD size);
    // The private part follows the public one. Null while there is no DEVMODE.
    BYTE* GetPrivatePart() { return m_privatePart; }

    IDevMode* GetDefaultDevMode() { return m_default; }
    IDevMode* GetScratchDevMode() { return m_scratch; }
    void SetPrivateData(DWORD data) { m_privateData = data; }

private:
    void LocatePrivatePart();
    DWORD WriteAdvancedTrayOptions(const void* data, DWORD size);
    void WriteColorMode(WORD color);
    void ReadEcoPrinting(void* buffer);
    void WriteEcoPrinting(EcoPrintingData eco);

    bool LoadDefaultsCache();
    void StoreDefaultsCache();
    DWORD ComputeCapabilityFlags();
    DWORD ComputeSecureReleaseMode();

    std::unique_ptr<BYTE[]> m_buffer;
    DEVMODEW* m_devMode = nullptr;
    BYTE* m_privatePart = nullptr;
    std::vector<BYTE> m_trayOptions;  // entries of AdvancedTrayOptionEntry
    std::u16string m_modelName;
    DWORD m_privateData = 0;  // how the last validation ended
    DWORD m_mode = 0;         // not 0: the user may look, but change nothing
    IDevMode* m_default = nullptr;
    IDevMode* m_scratch = nullptr;
};
