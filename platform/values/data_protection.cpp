#include "platform/values/data_protection.h"

#include <sodium.h>

#include <limits>

#include "platform/machine/last_error.h"
#include "platform/machine/memory.h"
#include "platform/values/value_store.h"

namespace {

// Protected bytes are a random nonce, then the encrypted bytes with what authenticates them.
constexpr DWORD kNonceSize = crypto_secretbox_NONCEBYTES;
constexpr DWORD kAddedSize = kNonceSize + crypto_secretbox_MACBYTES;
static_assert(sizeof(UserKey) == crypto_secretbox_KEYBYTES);

BOOL Fail(DWORD error) {
    SetLastError(error);
    return FALSE;
}

std::optional<UserKey> GetKey() {
    return sodium_init() < 0 ? std::nullopt : ValueStore::Shared().GetUserKey();
}

}  // namespace

BOOL CryptProtectData(const DATA_BLOB* plain, LPCWSTR description, const DATA_BLOB* entropy, void*,
                      void* prompt, DWORD, DATA_BLOB* sealed) {
    if (!plain || !plain->pbData || !sealed || description || entropy || prompt ||
        plain->cbData > std::numeric_limits<DWORD>::max() - kAddedSize)
        return Fail(ERROR_INVALID_PARAMETER);
    const std::optional<UserKey> key = GetKey();
    if (!key) return Fail(ERROR_ACCESS_DENIED);
    const DWORD size = plain->cbData + kAddedSize;
    auto* bytes = static_cast<BYTE*>(LocalAlloc(0, size));
    if (!bytes) return Fail(ERROR_NOT_ENOUGH_MEMORY);

    randombytes_buf(bytes, kNonceSize);
    crypto_secretbox_easy(bytes + kNonceSize, plain->pbData, plain->cbData, bytes, key->data());
    *sealed = {size, bytes};
    return TRUE;
}

BOOL CryptUnprotectData(const DATA_BLOB* sealed, LPWSTR* description, const DATA_BLOB* entropy,
                        void*, void* prompt, DWORD, DATA_BLOB* plain) {
    if (!sealed || !plain || description || entropy || prompt) return Fail(ERROR_INVALID_PARAMETER);
    if (!sealed->pbData || sealed->cbData < kAddedSize) return Fail(ERROR_INVALID_DATA);
    const std::optional<UserKey> key = GetKey();
    if (!key) return Fail(ERROR_ACCESS_DENIED);
    const DWORD size = sealed->cbData - kAddedSize;
    auto* bytes = static_cast<BYTE*>(LocalAlloc(0, size));
    if (!bytes) return Fail(ERROR_NOT_ENOUGH_MEMORY);

    if (crypto_secretbox_open_easy(bytes, sealed->pbData + kNonceSize, sealed->cbData - kNonceSize,
                                   sealed->pbData, key->data()) != 0) {
        LocalFree(bytes);
        return Fail(ERROR_INVALID_DATA);
    }
    *plain = {size, bytes};
    return TRUE;
}
