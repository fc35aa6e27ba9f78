// The driver's settings: a DEVMODE that is read and written by feature id.
#pragma once

#include "interfaces/lists.h"
#include "platform/types/structures.h"

struct AdvancedTrayOptionEntry;
struct DeviceOptionsRecord;
struct OverlayFileHeader;
struct PaperSizeData;
struct TrayFeedEntry;

// What GetFeatureState answers.
inline constexpr DWORD kStateEnabled = 1;
inline constexpr DWORD kStateDisabled = 3;
inline constexpr DWORD kStateHidden = 4;

// Its last argument. The general checks are those of rights, printer language and locks.
inline constexpr DWORD kAllChecks = 0;
inline constexpr DWORD kSkipGeneralChecks = 1;

// What TryFeatureValue answers for a value.
inline constexpr DWORD kValueFree = 1;
inline constexpr DWORD kValueChangesOthers = 2;
inline constexpr DWORD kValueRefused = 3;
inline constexpr DWORD kValueRuledByEco = 5;

// The last argument of Clone. A host may treat both alike.
inline constexpr DWORD kPlainCopy = 0;
inline constexpr DWORD kCopyOfDefaults = 1;  // the one that Validate resets settings from

// What GetStaplePositionWarning and GetTrayStapleWarning answer.
inline constexpr DWORD kNoStapleWarning = 0;
inline constexpr DWORD kLongEdgeFeedWarning = 1;
inline constexpr DWORD kShortEdgeFeedWarning = 2;

// Bits of the preinstalled flags: the settings that the printer fixes itself.
inline constexpr BYTE kFixesColorMode = 1;
inline constexpr BYTE kFixesDuplex = 2;
inline constexpr BYTE kFixesPaperSource = 4;
inline constexpr BYTE kFixesPaperType = 8;
inline constexpr BYTE kFixesTonerSave = 16;
inline constexpr BYTE kFixesLayout = 32;
inline constexpr BYTE kFixesJobKind = 64;
inline constexpr BYTE kFixesPaperSize = 128;

class IDevMode {
public:
    virtual void PrepareStamp() = 0;

    // The whole DEVMODE: its size; copied when the buffer holds it.
    virtual DWORD GetDevMode(DEVMODEW* buffer, DWORD size) = 0;
    virtual DWORD SetDevMode(const DEVMODEW* devMode) = 0;
    virtual DWORD CopyFrom(IDevMode* source) = 0;
    // A new object with the source's settings; a null source gives one that reads 0 everywhere. Who
    // asked for it deletes it, or gives it back to the host.
    virtual IDevMode* Clone(IDevMode* source, DWORD flag) = 0;
    virtual DEVMODEW* GetDevModePtr() = 0;
    virtual void SetMode(DWORD mode) = 0;
    virtual DWORD GetMode() = 0;
    // Only referred to: both must outlive this object or be taken away before.
    virtual void SetDefaultDevMode(IDevMode* devMode) = 0;
    virtual void SetScratchDevMode(IDevMode* devMode) = 0;
    virtual DWORD GetSize() = 0;

    // kState…, with the reasons when the feature isn't free.
    virtual DWORD GetFeatureState(DWORD id, FeatureReasonList* reasons, DWORD skip) = 0;
    // kValue…, with the reasons. For the ids of tray options the value is an entry's address.
    virtual DWORD TryFeatureValue(DWORD id, LONGLONG value, FeatureReasonList* reasons) = 0;
    // Both answer the size of the feature's block, or 0 when it has no value here. Without room for
    // the whole block, reading only tells the size. Data that is missing or too short isn't
    // written: the answer is 0, except for blocks with public fields.
    virtual DWORD SetFeatureData(DWORD id, const void* data, DWORD size) = 0;
    virtual DWORD GetFeatureData(DWORD id, void* buffer, DWORD size) = 0;
    virtual DWORD GetVisibleOptions(DWORD id, ValueList* values) = 0;

    virtual bool ApplyPrinterData() = 0;
    virtual bool StorePrinterData(bool unused) = 0;
    virtual bool ApplyDocumentData() = 0;
    virtual bool StoreDocumentData(LONGLONG unused1, LONGLONG unused2) = 0;
    virtual bool IsFeatureSupported(DWORD id) = 0;
    virtual void ApplyDeviceOptions(DeviceOptionsRecord* options) = 0;
    virtual void StoreDeviceOptions(DeviceOptionsRecord* options) = 0;
    virtual bool InitAndStore() = 0;

    // Settings that follow from a changed one: writes them and lists whom to load again.
    virtual bool ValidateExtra(FeatureIdList* changed, DWORD changedId, IDevMode* other) = 0;
    // Makes the settings consistent, in passes. Every argument may be missing.
    virtual bool Validate(FeatureIdList* changed, FeatureIdList* reset, FeatureIdList* marked,
                          FeatureReasonList* reasons, IDevMode* counters, DWORD changedId,
                          IDevMode* other) = 0;
    // True when settings had to change.
    virtual bool ValidateDevMode(bool flag) = 0;
    // How the last validation ended: 0 when nothing had to change, 5023 when it corrected settings,
    // 1003 when it gave up because they never settled.
    virtual DWORD GetPrivateData() = 0;
    virtual bool ComparePaperFields(const OverlayFileHeader* header, FeatureIdList* differing) = 0;
    // Describes differing public fields for the log; the count of characters written.
    virtual DWORD CompareDevMode(const DEVMODEW* other, LPWSTR text, DWORD room) = 0;

    // Two-bit values of colour features, kept in a word array of the caller's.
    virtual bool GetFeatureBits(DWORD id, const WORD* words, WORD* value) = 0;
    virtual bool SetFeatureBits(DWORD id, WORD* words, WORD value) = 0;

    virtual bool IsDuplexUnitMissing() = 0;
    virtual bool IsDuplexOn(bool requireReverse) = 0;
    virtual bool IsColorOn() = 0;
    virtual bool CanDuplex(bool ignoreFeaturesAttribute) = 0;
    virtual bool CanStaple() = 0;
    virtual bool IsBookletLayout() = 0;
    virtual bool IsNupLayout() = 0;
    virtual bool IsPosterLayout() = 0;
    virtual bool IsNormalLayout() = 0;
    virtual bool IsFitToOtherPaper(WORD* paper) = 0;
    virtual bool IsPercentScaling() = 0;
    virtual bool IsRotated90() = 0;
    virtual bool IsEcoPrintingOn() = 0;
    virtual DWORD GetEcoPreview() = 0;
    virtual DWORD GetDuplexFeatureId() = 0;
    virtual void HostOperation47() = 0;
    virtual bool IsFeaturePreinstalled(DWORD id) = 0;
    virtual AdvancedTrayOptionEntry* FindAdvancedTrayOption(WORD paperSource) = 0;

    // True when the stamp matches, so that no validation is needed.
    virtual bool NeedValidate(bool log) = 0;
    virtual void Stamp() = 0;
    virtual void DoInit(DWORD id) = 0;
    virtual DWORD GetPreinstalledFlags() = 0;
    virtual void SetPreinstalledFlags(BYTE flags) = 0;

    virtual DWORD GetStaplePositionWarning() = 0;
    virtual bool CheckCustomPaperSize(PaperSizeData* paper) = 0;

    virtual DWORD ComputeChecksum() = 0;
    virtual void SetChecksum(DWORD checksum) = 0;
    virtual DWORD GetChecksum() = 0;
    virtual void SetCapabilityFlags(DWORD flags) = 0;
    virtual void HostOperation61() = 0;
    virtual void HostOperation62() = 0;
    virtual void HostOperation63() = 0;
    virtual void SetSecureReleaseMode(DWORD mode) = 0;
    virtual void HostOperation65() = 0;
    virtual DWORD GetDefaultSize() = 0;
    virtual DWORD GetRequiredSize(const DEVMODEW* devMode) = 0;
    virtual DWORD GetTrayStapleWarning(const TrayFeedEntry* entry, int stapleMode,
                                       BYTE* matched) = 0;

    virtual ~IDevMode() = default;
};
