// Keeps every stored value: those of the registry and those of the printers, in one table.
#pragma once

#include <filesystem>
#include <mutex>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"

struct sqlite3;
struct sqlite3_stmt;

struct StoredValue {
    DWORD type;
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

    bool HasKey(std::u16string_view tree, std::u16string_view key);
    // With the keys above it. Fine when it exists.
    bool CreateKey(std::u16string_view tree, std::u16string_view key);
    // With its values; false when there was none.
    bool DeleteKey(std::u16string_view tree, std::u16string_view key);

    std::optional<StoredValue> Read(std::u16string_view tree, std::u16string_view key,
                                    std::u16string_view name);
    bool Write(std::u16string_view tree, std::u16string_view key, std::u16string_view name,
               DWORD type, std::span<const BYTE> bytes);
    // False when there was none.
    bool Delete(std::u16string_view tree, std::u16string_view key, std::u16string_view name);

private:
    enum Statement { kHasKey, kCreateKey, kDeleteKey, kRead, kWrite, kDelete, kStatementCount };

    bool Open(const char* file);
    void Close();

    std::mutex mutex_;
    sqlite3* database_ = nullptr;
    sqlite3_stmt* statements_[kStatementCount] = {};
};
