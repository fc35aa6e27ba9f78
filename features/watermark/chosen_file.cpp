#include "features/watermark/chosen_file.h"

#include "platform/dialogs/file_dialogs.h"
#include "platform/text/wide_format.h"
#include "platform/windows/input.h"
#include "printer/feature_description.h"
#include "printer/fill_text.h"

namespace {

std::optional<std::u16string> ChooseFile(const CFeatureDescriptor& asker, const FileChoice& choice,
                                         BOOL (*ask)(OPENFILENAMEW*), DWORD flags) {
    const std::u16string extension(choice.extension);
    std::u16string filter = FillText(asker.LoadMessageText(u"FilterText"), extension);
    filter += u'\0';
    filter.append(u"*.").append(extension).append(2, u'\0');

    WCHAR path[MAX_PATH] = {};
    CopyText(path, MAX_PATH, choice.current);
    OPENFILENAMEW request{};
    request.lStructSize = sizeof(request);
    request.hwndOwner = GetActiveWindow();
    request.lpstrFilter = filter.c_str();
    request.lpstrFile = path;
    request.nMaxFile = MAX_PATH;
    request.lpstrInitialDir = choice.folder.empty() ? nullptr : choice.folder.c_str();
    request.lpstrDefExt = extension.c_str();
    request.Flags = flags | OFN_HIDEREADONLY;
    if (!ask(&request)) return {};
    return path;
}

}  // namespace

std::optional<std::u16string> ChooseFileToOpen(const CFeatureDescriptor& asker,
                                               const FileChoice& choice) {
    return ChooseFile(asker, choice, GetOpenFileNameW, OFN_FILEMUSTEXIST);
}

std::optional<std::u16string> ChooseFileToSave(const CFeatureDescriptor& asker,
                                               const FileChoice& choice) {
    return ChooseFile(asker, choice, GetSaveFileNameW, OFN_OVERWRITEPROMPT);
}
