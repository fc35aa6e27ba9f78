// Paths and files of the platform, on a drive of their own.
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>

#include <set>

#include "platform/files/file_access.h"
#include "platform/files/file_search.h"
#include "platform/files/path_map.h"
#include "platform/files/text_stream.h"
#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"
#include "tests/support/child_process.h"
#include "tests/support/temporary_folder.h"

namespace {

// Drive d is a folder inside the temporary one, and secret.txt lies beside that folder, where no
// path on the drive may reach it. The names mix upper and lower case because the tests look them
// up in other spellings.
class Files : public testing::Test {
protected:
    Files() {
        machine_->drives[u'd'] = {folder_.Path("drive"), false};
        folder_.Write("secret.txt", "outside");
        folder_.Write("drive/Profiles/b.UCS", "bb");
        folder_.Write("drive/Profiles/A.ucs", "a");
        folder_.Write("drive/Profiles/c.ucs.bak", "c");
        // The length is given because the content begins with a zero byte, where a plain C string
        // would end.
        folder_.Write("drive/Profiles/Größe/x.bin", {"\0\r\n", 3});
    }
    // Runs after each test, so a handle that a test or the platform leaves open fails that very
    // test.
    ~Files() override { EXPECT_EQ(OpenHandleCount(), 0); }

    // Members are destroyed in reverse order: the machine with its drive goes first, and only then
    // the folder that the drive lies in.
    TemporaryFolder folder_;
    MachineScope machine_;
};

// Joins the names found, each followed by a space, in the order of the search. The first name
// comes with opening the search, hence the loop that tests at its end.
std::u16string FoundNames(LPCWSTR pattern) {
    std::u16string names;
    WIN32_FIND_DATAW found;
    const HANDLE search = FindFirstFileW(pattern, &found);
    if (search == INVALID_HANDLE_VALUE) return u"nothing";
    do names += std::u16string(found.cFileName) + u' ';
    while (FindNextFileW(search, &found));
    FindClose(search);
    return names;
}

}  // namespace

TEST_F(Files, LieWhereTheirPathsSay) {
    // With 249 backslashes the path has 2 + 249 + 8 = 259 characters, which with the closing zero
    // just fills MAX_PATH. One more is too long. The repeated backslashes count as one, so the
    // shorter path still leads to the folder.
    const std::u16string longest = u"d:" + std::u16string(249, u'\\') + u"Profiles";
    const std::u16string tooLong = u"d:" + std::u16string(250, u'\\') + u"Profiles";
    const struct {
        LPCWSTR path;
        DWORD attributes;
    } rows[] = {
        {u"D:\\profiles\\GRÖßE\\X.BIN", FILE_ATTRIBUTE_NORMAL},
        {u"d:/Profiles//Größe/", FILE_ATTRIBUTE_DIRECTORY},
        {u"d:\\Profiles\\.\\Größe\\..\\a.ucs", FILE_ATTRIBUTE_NORMAL},
        {u"d:", FILE_ATTRIBUTE_DIRECTORY},
        {u"d:\\..\\..\\drive\\..\\Profiles", FILE_ATTRIBUTE_DIRECTORY},
        {u"d:\\..\\secret.txt", INVALID_FILE_ATTRIBUTES},
        {u"d:\\missing\\a.ucs", INVALID_FILE_ATTRIBUTES},
        {u"e:\\", INVALID_FILE_ATTRIBUTES},
        {u"Profiles\\a.ucs", INVALID_FILE_ATTRIBUTES},
        {u"d:Profiles", INVALID_FILE_ATTRIBUTES},
        {u"", INVALID_FILE_ATTRIBUTES},
        {longest.c_str(), FILE_ATTRIBUTE_DIRECTORY},
        {tooLong.c_str(), INVALID_FILE_ATTRIBUTES},
        {u"c:\\windows", FILE_ATTRIBUTE_DIRECTORY},
        {u"c:\\drivers", FILE_ATTRIBUTE_DIRECTORY},
    };
    // Case, slashes and dots are evened out first. Going up from the root stays at the root, so
    // "d:\..\secret.txt" is looked for on the drive and not found. Paths without a drive or
    // without a slash after it are refused.
    for (const auto& row : rows)
        EXPECT_EQ(GetFileAttributesW(row.path), row.attributes) << HostPath(row.path);

    WCHAR full[MAX_PATH];
    LPWSTR name = nullptr;
    // The answer is the length without the closing zero, 17 for "D:\Profiles\a.ucs". The folder x
    // need not exist, since the path is worked out as text.
    EXPECT_EQ(GetFullPathNameW(u"D:/Profiles/x/..\\a.ucs", MAX_PATH, full, &name), 17u);
    EXPECT_EQ(std::u16string_view(full), u"D:\\Profiles\\a.ucs");
    EXPECT_EQ(std::u16string_view(name), u"a.ucs");
    // A buffer of 4 is too small, so the answer is the room needed: 11 characters and the zero.
    EXPECT_EQ(GetFullPathNameW(u"d:\\Profiles", 4, full, nullptr), 12u);
    EXPECT_EQ(GetWindowsDirectoryW(full, MAX_PATH), 10u);
    EXPECT_EQ(std::u16string_view(full), u"C:\\Windows");

    EXPECT_EQ(GetDriveTypeW(u"c:\\"), DRIVE_FIXED);
    EXPECT_EQ(GetDriveTypeW(u"d:\\"), DRIVE_REMOVABLE);
    EXPECT_EQ(GetDriveTypeW(u"e:\\"), DRIVE_NO_ROOT_DIR);
}

// Drives without a folder lie in one that ends with its process, or with the next one.
TEST_F(Files, OfAKilledProcessAreRemoved) {
    // The time is set back after the file is written, because writing into the folder would make
    // it new again.
    const auto addOld = [&](const std::string& name) {
        folder_.Write(name + "/c/file", "");
        std::filesystem::last_write_time(
            folder_.Path(name),
            std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    };
    addOld("platform-folder-left");
    addOld("platform-folder-used");
    addOld("another");
    // The lock stands for a process that still uses its folder. It is closed on exec, so the child
    // does not inherit it.
    const int lock = open(folder_.Path("platform-folder-used").c_str(), O_RDONLY | O_CLOEXEC);
    ASSERT_EQ(flock(lock, LOCK_EX), 0);
    // Runs this same program again with one test, and with its temporary files in this folder, so
    // that its start finds the old ones.
    ChildProcess next({"env", "TMPDIR=" + folder_.Path(),
                       std::filesystem::read_symlink("/proc/self/exe"),
                       "--gtest_filter=Files.LieWhereTheirPathsSay"});
    while (!next.ReadLine().empty()) {
    }
    EXPECT_EQ(next.Wait(), 0);
    close(lock);
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder_.Path()))
        names.insert(entry.path().filename());
    // Only the unlocked folder with the platform's prefix is gone. The locked one stays, "another"
    // stays because of its name, and the child has left no folder of its own.
    EXPECT_THAT(names,
                testing::ElementsAre("another", "drive", "platform-folder-used", "secret.txt"));
}

TEST_F(Files, AreFoundByNameAndPattern) {
    const struct {
        LPCWSTR pattern;
        std::u16string_view names;
    } rows[] = {
        {u"d:\\Profiles\\*.ucs", u"A.ucs b.UCS "},
        {u"d:\\profiles\\*", u"A.ucs b.UCS c.ucs.bak Größe "},
        {u"d:\\profiles\\B.ucs", u"b.UCS "},
        {u"d:\\Profiles\\*.icc", u"nothing"},
        {u"d:\\missing\\*", u"nothing"},
        {u"d:\\Profiles\\", u"nothing"},
    };
    // Names come sorted without regard to case, A before b, and in their stored spelling. "*.ucs"
    // must match to the end of the name, so c.ucs.bak is left out.
    for (const auto& row : rows) EXPECT_EQ(FoundNames(row.pattern), row.names);
}

TEST_F(Files, AreReadMadeAndDeleted) {
    const HANDLE file = CreateFileW(u"d:\\profiles\\größe\\x.bin", GENERIC_READ, FILE_SHARE_READ,
                                    nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    ASSERT_NE(file, INVALID_HANDLE_VALUE);
    BYTE bytes[8] = {};
    DWORD read = 0;
    EXPECT_TRUE(ReadFile(file, bytes, sizeof bytes, &read, nullptr));
    EXPECT_EQ(read, 3u);
    EXPECT_EQ(bytes[1], '\r');
    EXPECT_TRUE(CloseHandle(file));
    // A closed handle is refused for reading and for closing again, and does not bring the program
    // down.
    EXPECT_FALSE(ReadFile(file, bytes, sizeof bytes, &read, nullptr));
    EXPECT_FALSE(CloseHandle(file));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);

    EXPECT_FALSE(ReadWholeFile(u"d:\\Profiles"));
    EXPECT_FALSE(ReadWholeFile(u"d:\\none"));
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);

    EXPECT_TRUE(CreateDirectoryW(u"d:\\FormOver", nullptr));
    EXPECT_FALSE(CreateDirectoryW(u"d:\\formover", nullptr));
    // A folder is no file to be deleted, and its name is taken in each spelling.
    EXPECT_FALSE(DeleteFileW(u"d:\\FormOver"));
    EXPECT_TRUE(DeleteFileW(u"d:\\profiles\\a.UCS"));
    EXPECT_FALSE(DeleteFileW(u"d:\\profiles\\a.UCS"));
}

TEST_F(Files, TextStreamsHoldEveryLineAtOnce) {
    folder_.Write("drive/log.txt", "an older and longer log");
    TextStream stream;
    ASSERT_TRUE(stream.Open(u"d:\\LOG.txt"));
    EXPECT_TRUE(stream.Write(u"é\n"));
    // Read while the stream is still open, so the line must already be in the file. Nothing of the
    // longer old log is left: there is the byte order mark, é as E9 00, and the line feed with a
    // carriage return put before it.
    EXPECT_EQ(ReadWholeFile(u"d:\\log.txt"),
              (std::vector<BYTE>{0xFF, 0xFE, 0xE9, 0, '\r', 0, '\n', 0}));
    stream.Close();
    EXPECT_FALSE(stream.Write(u"x"));
    EXPECT_FALSE(stream.Open(u"d:\\missing\\log.txt"));
}
