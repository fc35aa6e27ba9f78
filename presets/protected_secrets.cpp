/*
 * Seals the secret fields of settings into a block of bytes and opens such a block again.
 * ProtectSecrets puts a head with signature and length before what CryptProtectData returns, and
 * RestoreSecrets checks that head before it decrypts. Both treat the fields as raw memory, so a
 * change to the layout of SecretFields affects blocks already stored.
 */
#include "presets/protected_secrets.h"

#include <cstring>

#include "core/log.h"
#include "platform/machine/memory.h"
#include "platform/values/data_protection.h"

namespace {

constexpr DWORD kSignature = 0x31434553;  // "SEC1"

struct SecretsHead {
    DWORD Signature;
    DWORD Length;
};
static_assert(sizeof(SecretsHead) == 8);

}  // namespace

std::optional<std::vector<BYTE>> ProtectSecrets(const SecretFields& secrets) {
    if (secrets.IsEmpty()) return std::vector<BYTE>();
    // DATA_BLOB takes a pointer to bytes that aren't const, hence the copy.
    SecretFields copy = secrets;
    const DATA_BLOB plain{sizeof(copy), reinterpret_cast<BYTE*>(&copy)};
    DATA_BLOB sealed{};
    if (!CryptProtectData(&plain, nullptr, nullptr, nullptr, nullptr, CRYPTPROTECT_UI_FORBIDDEN,
                          &sealed)) {
        LogLastError();
        return std::nullopt;
    }
    const SecretsHead head{kSignature, sealed.cbData};
    std::vector<BYTE> bytes(sizeof(head) + sealed.cbData);
    std::memcpy(bytes.data(), &head, sizeof(head));
    std::memcpy(bytes.data() + sizeof(head), sealed.pbData, sealed.cbData);
    LocalFree(sealed.pbData);
    return bytes;
}

bool RestoreSecrets(std::span<const BYTE> bytes, IDevMode* settings) {
    if (bytes.empty()) return true;
    SecretsHead head;
    if (bytes.size() < sizeof(head)) return false;
    std::memcpy(&head, bytes.data(), sizeof(head));
    // The size was compared with the head before, so the subtraction can't wrap. Of 308 bytes up
    // to 300 may be sealed, and bytes behind them are ignored.
    if (head.Signature != kSignature || head.Length > bytes.size() - sizeof(head)) return false;

    const DATA_BLOB sealed{head.Length, const_cast<BYTE*>(bytes.data()) + sizeof(head)};
    DATA_BLOB plain{};
    if (!CryptUnprotectData(&sealed, nullptr, nullptr, nullptr, nullptr, CRYPTPROTECT_UI_FORBIDDEN,
                            &plain)) {
        LogLastError();
        return false;
    }
    SecretFields secrets;
    // A block sealed with another size of SecretFields opens but is refused, before the settings
    // are touched.
    const bool fits = plain.cbData == sizeof(secrets);
    if (fits) {
        std::memcpy(&secrets, plain.pbData, sizeof(secrets));
        WriteSecretFields(settings, secrets);
    }
    LocalFree(plain.pbData);
    return fits;
}
