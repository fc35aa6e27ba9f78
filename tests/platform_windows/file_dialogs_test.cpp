/*
 * Calls the open and save dialogs and checks the path they leave in the request. Most tests put
 * the answers in a queue first, so the call returns without a real user; the last one removes the
 * script and works the drawn dialog by keys and mouse. The fixture holds the request and its
 * buffer, which a test adapts before it asks.
 */
#include "platform/dialogs/file_dialogs.h"

#include <gtest/gtest.h>

#include "platform/dialogs/dialog_window.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "tests/support/temporary_folder.h"

namespace {

class FileDialog : public testing::Test {
protected:
    FileDialog() {
        folder_.Write("presets/old.qtx", "");
        folder_.Write("presets/other.txt", "");
        machine_->drives[u'd'] = {folder_.Path(), true};
        request_.lStructSize = sizeof request_;
        request_.lpstrFile = path_;
        // The size counts characters, with the terminating zero among them.
        request_.nMaxFile = std::size(path_);
        request_.lpstrInitialDir = u"D:\\presets";
        request_.lpstrDefExt = u"qtx";
        // Pairs of name and pattern, each ended by a zero. The literal adds one more zero, which
        // ends the list.
        request_.lpstrFilter = u"Presets\0*.qtx\0";
    }
    bool Ask(bool save) { return save ? GetSaveFileNameW(&request_) : GetOpenFileNameW(&request_); }

    MachineScope machine_;
    TemporaryFolder folder_;
    WCHAR path_[MAX_PATH] = u"";
    OPENFILENAMEW request_{};
};

TEST_F(FileDialog, TestsTheAnswerAgainstItsFlags) {
    // The answers are used in order. With a missing file "new" is refused by a box, and the dialog
    // then takes "old", to which the default extension is added. After IDNO the dialog asks again
    // as well, so that case needs a Cancel to end.
    struct {
        const char* name;
        bool save;
        DWORD flags;
        std::vector<const char16_t*> files;  // one after the other; null is Cancel
        int button;                          // of the box between them, 0 for none
        const char16_t* path;                // null: nothing was chosen
    } const cases[] = {
        {"an existing file", false, OFN_FILEMUSTEXIST, {u"old.qtx"}, 0, u"D:\\presets\\old.qtx"},
        {"the default extension", false, OFN_FILEMUSTEXIST, {u"old"}, 0, u"D:\\presets\\old.qtx"},
        {"an extension of its own", true, 0, {u"D:/a.b"}, 0, u"D:\\a.b"},
        {"a missing file",
         false,
         OFN_FILEMUSTEXIST,
         {u"new", u"old"},
         IDOK,
         u"D:\\presets\\old.qtx"},
        {"a file to replace", true, OFN_OVERWRITEPROMPT, {u"old"}, IDYES, u"D:\\presets\\old.qtx"},
        {"a file to keep", true, OFN_OVERWRITEPROMPT, {u"old", nullptr}, IDNO, nullptr},
        {"cancel", true, OFN_OVERWRITEPROMPT, {nullptr}, 0, nullptr},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        ScriptedAnswers answers;
        for (const char16_t* file : row.files)
            file ? answers.AnswerFile(file) : answers.CancelFile();
        if (row.button) answers.AnswerBox(row.button);
        // The rows share one buffer. Without this the path of the row before would be offered to
        // the dialog and could hide a failure.
        path_[0] = 0;
        request_.Flags = row.flags;
        EXPECT_EQ(Ask(row.save), row.path != nullptr);
        EXPECT_EQ(std::u16string(path_), row.path ? row.path : u"");
        // An answer left over would mean that a question or a box didn't appear.
        EXPECT_TRUE(answers.AllUsed());
    }
}

TEST_F(FileDialog, GivesNothingThatDoesNotFit) {
    ScriptedAnswers answers;
    answers.AnswerFile(u"old.qtx");
    // "D:\presets\old.qtx" has 18 characters and needs 19 with its zero. The call fails and leaves
    // the buffer empty, not with a part of the path.
    request_.nMaxFile = 10;
    EXPECT_FALSE(Ask(false));
    EXPECT_EQ(path_[0], 0);
}

// Without a script the dialog is drawn, shows the files of the filter and goes through folders.
TEST_F(FileDialog, IsDrawnForARealUser) {
    constexpr int kList = 101;
    // Starting at the root makes the user open the folder first, which the list shows in brackets.
    request_.lpstrInitialDir = u"D:\\";
    request_.lpstrFilter = u"Presets\0*.ucs; *.qtx\0";
    ScriptedUser user;
    SetFileDialogAnswers(nullptr);
    user.PickRow(kList, u"[presets]");
    user.Press(VK_RETURN);
    user.PickRow(kList, u"old.qtx");
    // The control is looked up when the step runs, since the focus isn't yet on the list while the
    // steps are recorded.
    user.DoubleClick(ControlName("the picked row", [](HWND) { return GetFocus(); }));
    EXPECT_TRUE(Ask(false));
    EXPECT_EQ(std::u16string(path_), u"D:\\presets\\old.qtx");
    // The offset counts characters: "D:\presets\" has 11, so the name begins there.
    EXPECT_EQ(std::u16string(path_ + request_.nFileOffset), u"old.qtx");
}

}  // namespace
