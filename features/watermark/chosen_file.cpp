#include "features/watermark/chosen_file.h"

#include "platform/dialogs/file_dialogs.h"
#include "platform/text/wide_format.h"
#include "platform/windows/input.h"

namespace {

std::optional<std::u16string> ChooseFile(const FileChoice& choice, BOOL (*ask)(OPENFILENAMEW*),
                                         DWORD flags) {
    const std::u16string filter = choice.filter + u'\0';  // two NULs end it
    WCHAR path[MAX_PATH] = {};
    CopyText(path, MAX_PATH, choice.current);
    OPENFILENAMEW request{};
    request.lStructSize = sizeof(request);
    request.hwndOwner = GetActiveWindow();
    request.lpstrFilter = filter.c_str();
    request.lpstrFile = path;
    request.nMaxFile = MAX_PATH;
    request.lpstrInitialDir = choice.folder.empty() ? nullptr : choice.folder.c_str();
    request.lpstrDefExt = choice.extension.c_str();
    request.Flags = flags | OFN_HIDEREADONLY;
    if (!ask(&request)) return {};
    return path;
}

}  // namespace

std::optional<std::u16string> ChooseFileToOpen(const FileChoice& choice) {
    return ChooseFile(choice, GetOpenFileNameW, OFN_FILEMUSTEXIST);
}

std::optional<std::u16string> ChooseFileToSave(const FileChoice& choice) {
    return ChooseFile(choice, GetSaveFileNameW, OFN_OVERWRITEPROMPT);
}
