/*
 * Plays the person who answers message boxes and file dialogs: each request is recorded, then the
 * oldest queued answer of its kind is used up. Construction puts the object in charge of both
 * kinds and remembers who was before; destruction puts those back. Objects that overlap must
 * therefore end in reverse order of their construction.
 */
#include "platform/scripted_user/answers.h"

#include "platform/text/text_conversion.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

namespace {

template <class Answer>
Answer TakeFirst(std::deque<Answer>& answers, const std::string& question) {
    if (answers.empty())
        throw UnansweredLoop(question + " waits for an answer. Open windows:\n" +
                             ListOpenWindows());
    Answer answer = std::move(answers.front());
    answers.pop_front();
    return answer;
}

// Pairs of text and pattern, ended by two zeros.
std::u16string FilterOf(LPCWSTR filter) {
    if (!filter) return {};
    // A single zero only parts two strings, so the scan stops at a zero followed by another.
    // "Text\0*.txt\0\0" yields "Text\0*.txt", with the inner zero kept and both final ones left
    // out.
    LPCWSTR end = filter;
    while (end[0] || end[1]) ++end;
    return {filter, end};
}

std::u16string TextOrNothing(LPCWSTR text) {
    return text ? text : u"";
}

}  // namespace

ScriptedAnswers::ScriptedAnswers()
    : earlierBoxes_(SetMessageBoxAnswers(this)), earlierFiles_(SetFileDialogAnswers(this)) {}

ScriptedAnswers::~ScriptedAnswers() {
    StepBack();
}

void ScriptedAnswers::StepBack() {
    SetMessageBoxAnswers(earlierBoxes_);
    SetFileDialogAnswers(earlierFiles_);
}

int ScriptedAnswers::Answer(const MessageBoxRequest& request) {
    // Recorded before an answer is sought, so a box that finds none still shows up in ShownBoxes
    // after the throw.
    boxes_.push_back(request);
    return TakeFirst(buttons_, "The message box \"" + ToUtf8(request.caption) + "\" with \"" +
                                   ToUtf8(request.text) + "\"");
}

std::optional<std::u16string> ScriptedAnswers::Answer(const OPENFILENAMEW& request, bool save) {
    dialogs_.push_back({save, FilterOf(request.lpstrFilter), TextOrNothing(request.lpstrInitialDir),
                        TextOrNothing(request.lpstrFile), request.Flags});
    return TakeFirst(files_, save ? "A dialog that saves a file" : "A dialog that opens a file");
}
