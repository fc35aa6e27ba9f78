// Settings that keep whole blocks and offer listed values, and know no rules.
#pragma once

#include <cstring>
#include <map>
#include <vector>

#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"

// Stores feature data as byte blocks by feature id and lists the option values that a test has put
// in. SetFeatureData and GetFeatureData share `blocks`, GetVisibleOptions reads `options`, and
// both maps are public so that tests can fill or inspect them directly. The remaining methods do
// nothing or answer false, 0 or null, so no feature influences another and nothing is validated.
class PlainDevMode : public IDevMode {
public:
    void PrepareStamp() override {}
    DWORD GetDevMode(DEVMODEW*, DWORD) override { return 0; }
    DWORD SetDevMode(const DEVMODEW*) override { return 0; }
    DWORD CopyFrom(IDevMode*) override { return 0; }
    // There is no copy to be had: code that works on a clone gets null here and needs a derived
    // class that makes one.
    IDevMode* Clone(IDevMode*, DWORD) override { return nullptr; }
    DEVMODEW* GetDevModePtr() override { return nullptr; }
    void SetMode(DWORD) override {}
    DWORD GetMode() override { return 0; }
    void SetDefaultDevMode(IDevMode*) override {}
    void SetScratchDevMode(IDevMode*) override {}
    DWORD GetSize() override { return 0; }
    DWORD GetFeatureState(DWORD, FeatureReasonList*, DWORD) override { return 0; }
    DWORD TryFeatureValue(DWORD, LONGLONG, FeatureReasonList*) override { return 0; }
    // A block is replaced as a whole, not merged: 8 bytes written over a block of 12 leave a block
    // of 8. Null data leaves an empty block.
    DWORD SetFeatureData(DWORD id, const void* data, DWORD size) override {
        const auto* bytes = static_cast<const BYTE*>(data);
        blocks[id].assign(bytes, bytes + (data ? size : 0));
        return size;
    }
    // Returns the size of the block whether or not it was copied, so a caller can ask with a null
    // buffer first. For a block of 12 bytes, a buffer of 4 stays untouched and the result is 12.
    // An unknown id gives 0, as an empty block does.
    DWORD GetFeatureData(DWORD id, void* buffer, DWORD size) override {
        const auto block = blocks.find(id);
        if (block == blocks.end()) return 0;
        const DWORD needed = static_cast<DWORD>(block->second.size());
        // A block is copied whole or not at all; the rest of a larger buffer keeps its contents.
        if (buffer && size >= needed) std::memcpy(buffer, block->second.data(), needed);
        return needed;
    }
    // The values are added behind those already in the list, in the order the test gave them. An
    // id without options adds none, but still counts as enabled, and the lookup leaves an empty
    // entry for it in the map.
    DWORD GetVisibleOptions(DWORD id, ValueList* values) override {
        for (const LONGLONG value : options[id]) values->Add(value);
        return kStateEnabled;
    }

    bool ApplyPrinterData() override { return false; }
    bool StorePrinterData(bool) override { return false; }
    bool ApplyDocumentData() override { return false; }
    bool StoreDocumentData(LONGLONG, LONGLONG) override { return false; }
    bool IsFeatureSupported(DWORD) override { return false; }
    void ApplyDeviceOptions(DeviceOptionsRecord*) override {}
    void StoreDeviceOptions(DeviceOptionsRecord*) override {}
    bool InitAndStore() override { return false; }
    bool ValidateExtra(FeatureIdList*, DWORD, IDevMode*) override { return false; }
    // The result is false without a look at the lists, which stay as the caller passed them.
    bool Validate(FeatureIdList*, FeatureIdList*, FeatureIdList*, FeatureReasonList*, IDevMode*,
                  DWORD, IDevMode*) override {
        return false;
    }
    bool ValidateDevMode(bool) override { return false; }
    DWORD GetPrivateData() override { return 0; }
    bool ComparePaperFields(const OverlayFileHeader*, FeatureIdList*) override { return false; }
    DWORD CompareDevMode(const DEVMODEW*, LPWSTR, DWORD) override { return 0; }
    bool GetFeatureBits(DWORD, const WORD*, WORD*) override { return false; }
    bool SetFeatureBits(DWORD, WORD*, WORD) override { return false; }
    bool IsDuplexUnitMissing() override { return false; }
    bool IsDuplexOn(bool) override { return false; }
    bool IsColorOn() override { return false; }
    bool CanDuplex(bool) override { return false; }
    bool CanStaple() override { return false; }
    bool IsBookletLayout() override { return false; }
    bool IsNupLayout() override { return false; }
    bool IsPosterLayout() override { return false; }
    bool IsNormalLayout() override { return false; }
    bool IsFitToOtherPaper(WORD*) override { return false; }
    bool IsPercentScaling() override { return false; }
    bool IsRotated90() override { return false; }
    bool IsEcoPrintingOn() override { return false; }
    DWORD GetEcoPreview() override { return 0; }
    DWORD GetDuplexFeatureId() override { return 0; }
    void HostOperation47() override {}
    bool IsFeaturePreinstalled(DWORD) override { return false; }
    AdvancedTrayOptionEntry* FindAdvancedTrayOption(WORD) override { return nullptr; }
    bool NeedValidate(bool) override { return false; }
    void Stamp() override {}
    void DoInit(DWORD) override {}
    DWORD GetPreinstalledFlags() override { return 0; }
    void SetPreinstalledFlags(BYTE) override {}
    DWORD GetStaplePositionWarning() override { return 0; }
    bool CheckCustomPaperSize(PaperSizeData*) override { return false; }
    DWORD ComputeChecksum() override { return 0; }
    // The value is dropped, so GetChecksum goes on returning 0.
    void SetChecksum(DWORD) override {}
    DWORD GetChecksum() override { return 0; }
    void SetCapabilityFlags(DWORD) override {}
    void HostOperation61() override {}
    void HostOperation62() override {}
    void HostOperation63() override {}
    void SetSecureReleaseMode(DWORD) override {}
    void HostOperation65() override {}
    DWORD GetDefaultSize() override { return 0; }
    DWORD GetRequiredSize(const DEVMODEW*) override { return 0; }
    DWORD GetTrayStapleWarning(const TrayFeedEntry*, int, BYTE*) override { return 0; }

    std::map<DWORD, std::vector<BYTE>> blocks;
    std::map<DWORD, std::vector<LONGLONG>> options;
};
