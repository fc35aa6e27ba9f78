// The host's class of settings: the driver's rules over a private part of our own layout.
#pragma once

#include "host/private_part.h"
#include "settings/rules/dev_mode.h"

class HostJournal;
class PrinterConfigurator;

class CHostDevMode final : public CDevMode {
public:
    // Without a DEVMODE: it reads 0 everywhere until it gets one.
    CHostDevMode(PrinterConfigurator& configurator, HostJournal& journal);
    ~CHostDevMode() override;

    // Size word, signature and version say that the DEVMODE is wholly ours.
    static bool IsOwn(const DEVMODEW& devMode);

    void InitDefaults();         // the driver's own
    void InitPrinterDefaults();  // with what printer and user keep outside of a DEVMODE

    // --- IDevMode ---
    void PrepareStamp() override {}
    DWORD SetDevMode(const DEVMODEW* devMode) override;
    IDevMode* Clone(IDevMode* source, DWORD flag) override;
    DWORD SetFeatureData(DWORD id, const void* data, DWORD size) override;
    DWORD GetFeatureData(DWORD id, void* buffer, DWORD size) override;
    bool ApplyPrinterData() override;
    bool ValidateDevMode(bool flag) override;

    DWORD GetPreinstalledFlags() override { return Head() ? Head()->Preinstalled : 0; }
    void SetPreinstalledFlags(BYTE flags) override;
    DWORD GetChecksum() override { return Head() ? Head()->Checksum : 0; }
    void SetChecksum(DWORD checksum) override;
    void SetCapabilityFlags(DWORD flags) override;
    void SetSecureReleaseMode(DWORD mode) override;
    DWORD GetDefaultSize() override;
    DWORD GetRequiredSize(const DEVMODEW* devMode) override;

    void HostOperation47() override {}
    void HostOperation61() override {}
    void HostOperation62() override {}
    void HostOperation63() override {}
    void HostOperation65() override {}

private:
    PrivateHead* Head() { return reinterpret_cast<PrivateHead*>(GetPrivatePart()); }
    DuplexData& StoredDuplex(DWORD id);
    bool IsOfAnotherQueue();
    void JoinCoverRecords();

    DWORD GetPrivateBlock(DWORD id, void* buffer, DWORD size);
    DWORD SetPrivateBlock(DWORD id, const void* data, DWORD size);
    DWORD GetPublicBlock(DWORD id, void* buffer, DWORD size);
    DWORD SetPublicBlock(DWORD id, const void* data, DWORD size);
    void ShowQuality();
    DWORD GetDuplex(DWORD id, void* buffer, DWORD size);
    DWORD SetDuplex(DWORD id, const void* data, DWORD size);
    void SetDuplexUnit(WORD unit);
    DWORD GetPreviewDevice(void* buffer, DWORD size);
    DWORD SetPreviewDevice(const void* data, DWORD size);
    DWORD GetFontTable(void* buffer, DWORD size);
    DWORD SetFontTable(const void* data, DWORD size);

    PrinterConfigurator& m_printer;
    HostJournal& m_journal;
};
