// Answers of a script to message boxes and file dialogs, and what these showed.
#pragma once

#include <deque>
#include <vector>

#include "platform/dialogs/file_dialogs.h"
#include "platform/dialogs/message_box.h"

struct ShownFileDialog {
    bool save = false;
    std::u16string filter;  // pairs parted by single zeros
    std::u16string initialFolder;
    std::u16string proposedPath;
    DWORD flags = 0;
};

// Answers are queued before the step that opens the box. One that finds no answer ends the test
// with UnansweredLoop.
class ScriptedAnswers : public MessageBoxAnswers, public FileDialogAnswers {
public:
    ScriptedAnswers();
    ~ScriptedAnswers();
    ScriptedAnswers(const ScriptedAnswers&) = delete;
    ScriptedAnswers& operator=(const ScriptedAnswers&) = delete;

    void AnswerBox(int button) { buttons_.push_back(button); }
    void AnswerFile(std::u16string path) { files_.push_back(std::move(path)); }
    void CancelFile() { files_.push_back(std::nullopt); }
    bool AllUsed() const { return buttons_.empty() && files_.empty(); }

    const std::vector<MessageBoxRequest>& ShownBoxes() const { return boxes_; }
    const std::vector<ShownFileDialog>& ShownFileDialogs() const { return dialogs_; }

    int Answer(const MessageBoxRequest& request) override;
    std::optional<std::u16string> Answer(const OPENFILENAMEW& request, bool save) override;

protected:
    // Leaves the answers to whoever gave them before, such as the person at a live window.
    void StepBack();

private:
    std::deque<int> buttons_;
    std::deque<std::optional<std::u16string>> files_;
    std::vector<MessageBoxRequest> boxes_;
    std::vector<ShownFileDialog> dialogs_;
    MessageBoxAnswers* earlierBoxes_;
    FileDialogAnswers* earlierFiles_;
};
