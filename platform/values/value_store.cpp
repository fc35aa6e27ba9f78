#include "platform/values/value_store.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>

#include "platform/text/wide_text.h"

namespace {

// How long a call waits for another process that writes.
constexpr int kBusyMilliseconds = 5000;

// A key is a row as well: without name and bytes. The key's own, unnamed value fills the same row.
//
// With a write-ahead log a write is one append that nobody waits for on the disk: the driver stamps
// its caches at every look. What was appended is in the system's hands and outlives a killed
// process; only a power cut can take the last values, and it leaves the file sound.
constexpr char kSetUp[] =
    "PRAGMA journal_mode = WAL;"
    "PRAGMA synchronous = NORMAL;";
// The version is written at every start: that shows a file that can only be read.
constexpr char kCreateTable[] =
    "PRAGMA user_version = 1;"
    "CREATE TABLE IF NOT EXISTS stored_values ("
    " tree TEXT NOT NULL, key TEXT NOT NULL, name TEXT NOT NULL, type INTEGER, bytes BLOB,"
    " PRIMARY KEY (tree, key, name))";

// In the order of ValueStore::Statement.
constexpr const char* kStatements[] = {
    "SELECT 1 FROM stored_values WHERE tree = ?1 AND key = ?2 AND name = ''",
    "INSERT OR IGNORE INTO stored_values (tree, key, name) VALUES (?1, ?2, '')",
    "DELETE FROM stored_values WHERE tree = ?1 AND key = ?2",
    "SELECT type, bytes FROM stored_values"
    " WHERE tree = ?1 AND key = ?2 AND name = ?3 AND bytes IS NOT NULL",
    "INSERT OR REPLACE INTO stored_values VALUES (?1, ?2, ?3, ?4, ?5)",
    "DELETE FROM stored_values"
    " WHERE tree = ?1 AND key = ?2 AND name = ?3 AND bytes IS NOT NULL",
};

std::u16string Folded(std::u16string_view text) {
    std::u16string folded(text);
    for (char16_t& unit : folded) unit = LowerUnit(unit);
    return folded;
}

// One use of a prepared statement; it is free for the next use at the end.
class Query {
public:
    Query(sqlite3_stmt* statement, std::u16string_view tree, std::u16string_view key)
        : statement_(statement) {
        BindFolded(1, tree);
        BindFolded(2, key);
    }
    ~Query() {
        sqlite3_reset(statement_);
        sqlite3_clear_bindings(statement_);
    }

    void BindFolded(int place, std::u16string_view text) {
        const std::u16string folded = Folded(text);
        sqlite3_bind_text16(statement_, place, folded.data(),
                            static_cast<int>(folded.size() * sizeof(char16_t)), SQLITE_TRANSIENT);
    }
    void BindValue(DWORD type, std::span<const BYTE> bytes) {
        sqlite3_bind_int64(statement_, 4, type);
        const void* data = bytes.empty() ? "" : static_cast<const void*>(bytes.data());
        sqlite3_bind_blob64(statement_, 5, data, bytes.size(), SQLITE_STATIC);
    }

    DWORD Find() {
        const int result = sqlite3_step(statement_);
        if (result == SQLITE_ROW) return ERROR_SUCCESS;
        return result == SQLITE_DONE ? ERROR_FILE_NOT_FOUND : ERROR_READ_FAULT;
    }
    DWORD Write() {
        return sqlite3_step(statement_) == SQLITE_DONE ? ERROR_SUCCESS : ERROR_WRITE_FAULT;
    }
    DWORD Delete() {
        if (const DWORD error = Write()) return error;
        return sqlite3_changes(sqlite3_db_handle(statement_)) > 0 ? ERROR_SUCCESS
                                                                  : ERROR_FILE_NOT_FOUND;
    }

    StoredValue Value() const {
        const BYTE* bytes = static_cast<const BYTE*>(sqlite3_column_blob(statement_, 1));
        const int size = sqlite3_column_bytes(statement_, 1);
        return {static_cast<DWORD>(sqlite3_column_int64(statement_, 0)), {bytes, bytes + size}};
    }

private:
    sqlite3_stmt* statement_;
};

// The values hold a printer's accounting password, so nobody else may read them. The database gives
// its side files the rights of this one.
bool MakePrivateFile(const std::filesystem::path& file) {
    std::error_code error;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), error);
    // An existing file is never opened here: closing it would drop the locks that another store of
    // this process holds on it.
    const int created = open(file.c_str(), O_CREAT | O_EXCL | O_RDWR | O_CLOEXEC, 0600);
    if (created >= 0) return close(created) == 0;
    return chmod(file.c_str(), 0600) == 0;
}

// Reading doesn't notice all damage: the end of a long value comes as it stands in the file.
bool IsDamaged(sqlite3* database) {
    const auto endAtFault = [](void*, int, char** verdict, char**) {
        return verdict[0] && std::string_view(verdict[0]) == "ok" ? 0 : 1;
    };
    const int result =
        sqlite3_exec(database, "PRAGMA quick_check(1)", endAtFault, nullptr, nullptr);
    return result == SQLITE_ABORT || result == SQLITE_CORRUPT;
}

}  // namespace

bool StoredValue::CopyTo(BYTE* buffer, DWORD room) const {
    if (bytes.size() > room || (!buffer && !bytes.empty())) return false;
    std::copy(bytes.begin(), bytes.end(), buffer);
    return true;
}

ValueStore& ValueStore::Shared() {
    // Never destroyed: objects that end after everything else still read and write.
    static ValueStore& store = *new ValueStore;
    return store;
}

ValueStore::ValueStore() {
    Open(":memory:");
}

ValueStore::~ValueStore() {
    Close();
}

bool ValueStore::UseFile(const std::filesystem::path& file) {
    const std::lock_guard lock(mutex_);
    Close();
    file_ = file;
    hasFailed_ = false;
    if (MakePrivateFile(file) && Open(file.c_str())) {
        if (IsDamaged(database_)) Fail("The settings in " + file.string() + " are damaged.");
        return true;
    }
    StartInMemory();
    Fail("Settings can't be kept in " + file.string() + "; they last until the program ends.");
    return false;
}

void ValueStore::UseMemory() {
    const std::lock_guard lock(mutex_);
    StartInMemory();
}

bool ValueStore::HasFailed() const {
    const std::lock_guard lock(mutex_);
    return hasFailed_;
}

bool ValueStore::Open(const char* file) {
    if (sqlite3_open(file, &database_) != SQLITE_OK) return false;
    sqlite3_busy_timeout(database_, kBusyMilliseconds);
    // A file system that can't do this keeps the slower journal, which is as safe.
    sqlite3_exec(database_, kSetUp, nullptr, nullptr, nullptr);
    if (sqlite3_exec(database_, kCreateTable, nullptr, nullptr, nullptr) != SQLITE_OK) return false;
    for (int i = 0; i < kStatementCount; ++i) {
        if (sqlite3_prepare_v3(database_, kStatements[i], -1, SQLITE_PREPARE_PERSISTENT,
                               &statements_[i], nullptr) != SQLITE_OK)
            return false;
    }
    return true;
}

void ValueStore::StartInMemory() {
    Close();
    Open(":memory:");
}

void ValueStore::Close() {
    for (sqlite3_stmt*& statement : statements_)
        sqlite3_finalize(std::exchange(statement, nullptr));
    sqlite3_close(std::exchange(database_, nullptr));
    file_.clear();
    userKey_.reset();
}

DWORD ValueStore::Checked(DWORD result) {
    if (result == ERROR_READ_FAULT || result == ERROR_WRITE_FAULT)
        Fail(std::string("Settings can't be ") +
             (result == ERROR_READ_FAULT ? "read from " : "written to ") + file_.string() + ": " +
             sqlite3_errmsg(database_) + ".");
    return result;
}

// A full disk or a damaged file fails many calls in a row.
void ValueStore::Fail(const std::string& message) {
    if (!std::exchange(hasFailed_, true)) std::fprintf(stderr, "%s\n", message.c_str());
}

DWORD ValueStore::FindKey(std::u16string_view tree, std::u16string_view key) {
    const std::lock_guard lock(mutex_);
    return Checked(Query(statements_[kFindKey], tree, key).Find());
}

DWORD ValueStore::CreateKey(std::u16string_view tree, std::u16string_view key) {
    const std::lock_guard lock(mutex_);
    for (std::size_t end = 0; end != key.npos;) {
        end = key.find(u'\\', end + 1);
        Query query(statements_[kCreateKey], tree, key.substr(0, end));
        if (const DWORD error = Checked(query.Write())) return error;
    }
    return ERROR_SUCCESS;
}

DWORD ValueStore::DeleteKey(std::u16string_view tree, std::u16string_view key) {
    const std::lock_guard lock(mutex_);
    return Checked(Query(statements_[kDeleteKey], tree, key).Delete());
}

DWORD ValueStore::Read(std::u16string_view tree, std::u16string_view key, std::u16string_view name,
                       StoredValue& value) {
    const std::lock_guard lock(mutex_);
    Query query(statements_[kRead], tree, key);
    query.BindFolded(3, name);
    if (const DWORD error = Checked(query.Find())) return error;
    value = query.Value();
    return ERROR_SUCCESS;
}

DWORD ValueStore::Write(std::u16string_view tree, std::u16string_view key, std::u16string_view name,
                        DWORD type, std::span<const BYTE> bytes) {
    const std::lock_guard lock(mutex_);
    Query query(statements_[kWrite], tree, key);
    query.BindFolded(3, name);
    query.BindValue(type, bytes);
    return Checked(query.Write());
}

DWORD ValueStore::Delete(std::u16string_view tree, std::u16string_view key,
                         std::u16string_view name) {
    const std::lock_guard lock(mutex_);
    Query query(statements_[kDelete], tree, key);
    query.BindFolded(3, name);
    if (const DWORD error = Checked(query.Delete())) return error;
    // The unnamed value stood in the row of the key itself, which stays.
    return name.empty() ? Checked(Query(statements_[kCreateKey], tree, key).Write())
                        : ERROR_SUCCESS;
}

std::optional<UserKey> ValueStore::GetUserKey() {
    const std::lock_guard lock(mutex_);
    if (userKey_) return userKey_;
    if (file_.empty()) return userKey_ = MakeUserKey();
    const auto keyFile = std::filesystem::path(file_).replace_extension(".key");
    userKey_ = LoadUserKey(keyFile);
    if (!userKey_)
        Fail("The key in " + keyFile.string() + " can't be used; passwords aren't remembered.");
    return userKey_;
}
