// Keeps every stored value: those of the registry and those of the printers, in one table.
#pragma once

#include <filesystem>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"
#include "platform/types/result_codes.h"
#include "platform/values/user_key.h"

struct sqlite3;
struct sqlite3_stmt;

struct StoredValue {
    DWORD type = 0;
    std::vector<BYTE> bytes;

    // False, and nothing copied, when there is no buffer or too little room.
    bool CopyTo(BYTE* buffer, DWORD room) const;
};

// Values lie in trees (a part of the registry, or one printer) below a key path. Keys and names
// match without case. Every call may come from any thread.
class ValueStore {
public:
    // The store that registry and printer data use. It starts in memory.
    static ValueStore& Shared();

    ValueStore();  // in memory
    ~ValueStore();
    ValueStore(const ValueStore&) = delete;
    ValueStore& operator=(const ValueStore&) = delete;

    // Goes on with the values of this file, which only its user can read. Other processes may use
    // the file at the same time, and what a write acknowledged outlives a killed process. When the
    // file can't be used the store starts empty in memory, says so once on standard error, and
    // answers false.
    bool UseFile(const std::filesystem::path& file);
    // Closes the file, if any, and goes on empty in memory.
    void UseMemory();
    // The last file couldn't be used, is damaged, or has failed a read or write. The first failure
    // was told on standard error.
    bool HasFailed() const;

    // These answer with an error code: 0 done, ERROR_FILE_NOT_FOUND where there is no such key or
    // value, ERROR_READ_FAULT or ERROR_WRITE_FAULT where the file fails.
    DWORD FindKey(std::u16string_view tree, std::u16string_view key);
    // With the keys above it. Fine when it exists.
    DWORD CreateKey(std::u16string_view tree, std::u16string_view key);
    DWORD DeleteKey(std::u16string_view tree, std::u16string_view key);  // with its values

    DWORD Read(std::u16string_view tree, std::u16string_view key, std::u16string_view name,
               StoredValue& value);
    DWORD Write(std::u16string_view tree, std::u16string_view key, std::u16string_view name,
                DWORD type, std::span<const BYTE> bytes);
    DWORD Delete(std::u16string_view tree, std::u16string_view key, std::u16string_view name);

    // The key that protects the user's secrets among these values. It is made when it is first
    // asked for and lasts as long as the values do: it lies beside their file, or in memory.
    // Nothing when its file can't be read or made, which counts as a failure of the store.
    std::optional<UserKey> GetUserKey();

private:
    enum Statement { kFindKey, kCreateKey, kDeleteKey, kRead, kWrite, kDelete, kStatementCount };

    bool Open(const char* file);
    void StartInMemory();
    void Close();
    DWORD Checked(DWORD result);
    void Fail(const std::string& message);

    mutable std::mutex mutex_;
    std::filesystem::path file_;  // empty in memory
    sqlite3* database_ = nullptr;
    sqlite3_stmt* statements_[kStatementCount] = {};
    std::optional<UserKey> userKey_;
    bool hasFailed_ = false;
};
