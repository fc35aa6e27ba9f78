// A DEVMODE that was validated carries a stamp; one that comes back unchanged needs no validation.
// The words on the surroundings are part of what is stamped.
#include "settings/store/checksum_stamp.h"

#include <algorithm>

#include "core/log.h"
#include "printer/model_records.h"
#include "settings/states/device_support.h"
#include "settings/store/dev_mode_store.h"

namespace {

constexpr DWORD kAdlerModulus = 65521;
constexpr std::size_t kBytesBeforeOverflow = 5552;

// Two bits for the device's answer to each kind of held job, behind the answer itself.
constexpr int kJobKinds = 11;
constexpr int kFirstResponseBit = 5;
constexpr LONGLONG kLargestResponse = 3;

}  // namespace

DWORD Adler32(const void* bytes, std::size_t length) {
    const auto* next = static_cast<const BYTE*>(bytes);
    DWORD low = 1;
    DWORD high = 0;
    while (length > 0) {
        const std::size_t run = std::min(length, kBytesBeforeOverflow);
        for (const BYTE* end = next + run; next != end; ++next) {
            low += *next;
            high += low;
        }
        low %= kAdlerModulus;
        high %= kAdlerModulus;
        length -= run;
    }
    return high << 16 | low;
}

DWORD CDevModeStore::ComputeChecksum() {
    return m_devMode ? Adler32(m_devMode, GetSize()) : Adler32(nullptr, 0);
}

void CDevModeStore::Stamp() {
    SetCapabilityFlags(ComputeCapabilityFlags());
    SetSecureReleaseMode(ComputeSecureReleaseMode());
    SetChecksum(0);  // the stamp lies inside of what it is computed from
    const DWORD checksum = ComputeChecksum();
    SetChecksum(checksum);
    LogLine(u"CDevMode::Stamp(0x%x) - new CRC: %x", m_devMode, checksum);
}

bool CDevModeStore::NeedValidate(bool log) {
    if (GetConfigurator()->IsUniversalMode()) {
        if (log)
            LogLine(
                u"CDevMode::NeedValidate(0x%x) - full validation is required because of XLD "
                u"(TO DO: improve!)",
                m_devMode);
        return false;
    }
    const DWORD stamped = GetChecksum();
    SetChecksum(0);
    const DWORD found = ComputeChecksum();
    SetChecksum(stamped);
    if (stamped == found) return true;
    if (log)
        LogLine(
            u"CDevMode::NeedValidate(0x%x) - full validation is required because of wrong CRC: %x "
            u"-> %x",
            m_devMode, stamped, found);
    return false;
}

DWORD CDevModeStore::ComputeCapabilityFlags() {
    IConfigurator& model = *GetConfigurator();
    const bool flags[] = {
        true,                              // 1
        EcoDiffersFromDevice(),            // 2
        IsEcoPrintingUnavailable(),        // 4
        model.IsNetworkPort(),             // 8
        model.IsFilePort(),                // 16
        !model.IsOwnPrintProcessor(),      // 32
        model.IsDirectPrinting(),          // 64
        model.IsRawDatatype(),             // 128
        !model.IsNetFrameworkInstalled(),  // 256
    };
    DWORD word = 0;
    for (std::size_t bit = 0; bit < std::size(flags); ++bit) word |= DWORD{flags[bit]} << bit;
    return word;
}

// 0 unless the model releases held jobs securely.
DWORD CDevModeStore::ComputeSecureReleaseMode() {
    IConfigurator* model = GetConfigurator();
    ConfigElement* options = model->GetFeatureNode(kFeatureAutoConfiguration);
    WORD secure = 0;
    if (!options || !model->GetElementFlag(options, u"SecureReleaseMode", &secure) || secure == 0)
        return 0;
    const ConfigElement* jobs = model->GetFeatureNode(kFeaturePrintMode);
    if (!jobs) jobs = model->GetFeatureNode(kFeaturePrintHold);
    if (!jobs || jobs->GetItems().IsEmpty()) return 0;

    ValueList kinds;
    for (LONGLONG kind = 0; kind < kJobKinds; ++kind) kinds.Add(kind);
    const DeviceSupport device(model, kinds);
    LONGLONG word = static_cast<SHORT>(device.GetAnswer());
    for (int kind = 0; kind < kJobKinds; ++kind)
        word += std::min(device.GetResponse(kind), kLargestResponse) *
                (LONGLONG{1} << (2 * kind + kFirstResponseBit));
    return static_cast<DWORD>(word);
}
