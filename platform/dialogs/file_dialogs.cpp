#include "platform/dialogs/file_dialogs.h"

#include <algorithm>
#include <utility>

#include "platform/dialogs/dialog_window.h"
#include "platform/dialogs/file_chooser.h"
#include "platform/dialogs/message_box.h"
#include "platform/files/file_access.h"

namespace {

FileDialogAnswers* answerSource = nullptr;

std::size_t NameStart(const std::u16string& path) {
    return path.rfind(u'\\') + 1;
}

// A name without a folder lies in the initial one, a name without an extension gets the default.
std::u16string Complete(std::u16string path, const OPENFILENAMEW& request) {
    std::ranges::replace(path, u'/', u'\\');
    if (path.find(u':') == path.npos && request.lpstrInitialDir && *request.lpstrInitialDir) {
        std::u16string folder = request.lpstrInitialDir;
        if (folder.back() != u'\\') folder += u'\\';
        path.insert(0, folder);
    }
    const bool hasExtension = path.find(u'.', NameStart(path)) != path.npos;
    if (!hasExtension && request.lpstrDefExt && *request.lpstrDefExt)
        path.append(u".").append(request.lpstrDefExt);
    return path;
}

// Asks or complains as the flags say; false: the user is to pick again.
bool IsAccepted(const std::u16string& path, const OPENFILENAMEW& request, bool save) {
    const bool exists = PathFileExistsW(path.c_str());
    const std::u16string name = path.substr(NameStart(path));
    const LPCWSTR caption = request.lpstrTitle ? request.lpstrTitle : save ? u"Save As" : u"Open";
    if (!save && !exists && request.Flags & OFN_FILEMUSTEXIST) {
        MessageBoxW(request.hwndOwner, (name + u"\nFile not found.").c_str(), caption,
                    MB_OK | MB_ICONEXCLAMATION);
        return false;
    }
    if (!save || !exists || !(request.Flags & OFN_OVERWRITEPROMPT)) return true;
    return MessageBoxW(request.hwndOwner,
                       (name + u" already exists.\nDo you want to replace it?").c_str(), caption,
                       MB_YESNO | MB_ICONEXCLAMATION) == IDYES;
}

bool Store(const std::u16string& path, OPENFILENAMEW& request) {
    if (!request.lpstrFile || path.size() >= request.nMaxFile) return false;
    request.lpstrFile[path.copy(request.lpstrFile, path.size())] = 0;
    request.nFileOffset = static_cast<WORD>(NameStart(path));
    const std::size_t dot = path.rfind(u'.');
    const bool hasExtension = dot != path.npos && dot >= request.nFileOffset;
    request.nFileExtension = hasExtension ? static_cast<WORD>(dot + 1) : 0;
    return true;
}

BOOL AskForFile(OPENFILENAMEW* request, bool save) {
    if (!request || request->lStructSize < sizeof *request) return FALSE;
    for (;;) {
        const std::optional<std::u16string> answer =
            answerSource ? answerSource->Answer(*request, save) : ChooseFile(*request, save);
        if (!answer) return FALSE;
        const std::u16string path = Complete(*answer, *request);
        if (IsAccepted(path, *request, save)) return Store(path, *request);
    }
}

}  // namespace

FileDialogAnswers* SetFileDialogAnswers(FileDialogAnswers* answers) {
    return std::exchange(answerSource, answers);
}

BOOL GetOpenFileNameW(OPENFILENAMEW* request) {
    return AskForFile(request, false);
}
BOOL GetSaveFileNameW(OPENFILENAMEW* request) {
    return AskForFile(request, true);
}
