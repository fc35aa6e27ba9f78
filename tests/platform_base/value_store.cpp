// The file in which registry and printers keep their values.
#include "platform/values/value_store.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "platform/text/wide_format.h"
#include "tests/support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

// Tests the value store with a real file in a temporary folder: what was reported as written must
// survive a killed process, two processes may write at once, the files belong to their user alone,
// and an unusable file is replaced by memory. Values are single bytes stored under their own
// decimal names, so a lost or mixed up value shows by its number. Tests with a second process open
// a store on each side of the fork.
class ValueFile : public testing::Test {
protected:
    static bool WriteNumber(ValueStore& store, std::u16string_view key, BYTE number) {
        return store.Write(u"tree", key, Format(u"%d", number), 3, {&number, 1});
    }
    static bool HasNumber(ValueStore& store, std::u16string_view key, BYTE number) {
        const auto value = store.Read(u"tree", key, Format(u"%d", number));
        return value && value->bytes == std::vector<BYTE>{number};
    }

    // Must stay before file_, whose initializer asks it for the path.
    const TemporaryFolder folder_;
    const fs::path file_ = folder_.Path("data/values.db");
};

TEST_F(ValueFile, KeepsWhatAKilledProcessWasToldIsWritten) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    const pid_t writer = fork();
    if (writer == 0) {
        ValueStore store;
        store.UseFile(file_);
        // Runs until it is killed. A number goes into the pipe only after its write has succeeded,
        // and _exit keeps the child from running the parent's cleanup.
        for (BYTE number = 0;; ++number)
            if (!WriteNumber(store, u"key", number) || write(told[1], &number, 1) != 1) _exit(1);
    }
    BYTE last = 0;
    while (last < 100) ASSERT_EQ(read(told[0], &last, 1), 1);
    // SIGKILL gives the writer no chance to finish or flush anything.
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);

    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    // The writer may have got further than last; only the numbers that were read are promised.
    for (BYTE number = 0; number <= last; ++number)
        EXPECT_TRUE(HasNumber(store, u"key", number)) << int{number};
    close(told[0]);
    close(told[1]);
}

TEST_F(ValueFile, ServesTwoProcessesAtOnce) {
    const auto fill = [this](std::u16string_view key) {
        ValueStore store;
        bool good = store.UseFile(file_);
        for (BYTE number = 0; number < 200; ++number)
            good = WriteNumber(store, key, number) && good;
        return good;
    };
    const pid_t other = fork();
    // The child's result travels as its exit status, 0 for good.
    if (other == 0) _exit(fill(u"other") ? 0 : 1);
    EXPECT_TRUE(fill(u"own"));
    int status = 1;
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);

    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    for (BYTE number = 0; number < 200; ++number)
        EXPECT_TRUE(HasNumber(store, u"own", number) && HasNumber(store, u"other", number))
            << int{number};
}

TEST_F(ValueFile, IsReadableByItsUserOnly) {
    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    ASSERT_TRUE(WriteNumber(store, u"key", 1));
    int files = 0;
    // The store is still open, so files it keeps beside the database at that time are checked as
    // well.
    for (const fs::directory_entry& file : fs::directory_iterator(file_.parent_path())) {
        EXPECT_EQ(file.status().permissions(), fs::perms(0600)) << file.path();
        ++files;
    }
    EXPECT_GT(files, 0);
}

TEST_F(ValueFile, IsDoneWithoutWhenItCannotBeWritten) {
    const fs::path text =
        folder_.Write("text", "This is no database, but a text that somebody else needs.");
    ValueStore store;
    // The first path has a file where a folder is needed, the second is a file that is no
    // database.
    for (const fs::path& file : {text / "values.db", text}) {
        testing::internal::CaptureStderr();
        EXPECT_FALSE(store.UseFile(file));
        // The refusal doesn't stop the caller: values are still kept and found.
        EXPECT_TRUE(WriteNumber(store, u"key", 1));
        EXPECT_TRUE(HasNumber(store, u"key", 1));
        const std::string said = testing::internal::GetCapturedStderr();
        EXPECT_THAT(said, testing::HasSubstr(file.string()));
        EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1);
    }
    // 57 is the length of the text, which must be left as it was.
    EXPECT_EQ(fs::file_size(text), 57u);
}

}  // namespace
