/*
 * Saves windows as pictures and prints the path of each. DrawActiveWindow draws at once, whereas
 * DrawPages only adds steps, two for each page: one turns to the tab, the next draws whatever page
 * is active by then.
 */
#include "run_program/page_pictures.h"

#include <filesystem>

#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/scripted_user/window_picture.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "run_program/messages.h"
#include "run_program/step_player.h"

namespace {

namespace fs = std::filesystem;

// "2-Paper.png". Titles can hold signs that no file name has.
std::string GetFileName(int page, std::u16string title) {
    for (WCHAR& unit : title)
        if (unit <= u' ' ||
            std::u16string_view(u"/\\:*?\"<>|").find(unit) != std::u16string_view::npos)
            unit = u'-';
    // Pages count from 0, file names from 1: page 0 with the title "Page Setup" becomes
    // "1-Page-Setup.png".
    return std::to_string(page + 1) + "-" + ToUtf8(title) + ".png";
}

void Draw(HWND window, const fs::path& file) {
    if (!SavePicture(window, file)) throw StepProblem(file.string() + " can't be written");
    Print(file.string());
}

void DrawPage(const fs::path& folder) {
    const int page = ActivePageIndex();
    const std::u16string title = RowsOf({u"SysTabControl32", 0}).at(page).text;
    Draw(CurrentSheet(), folder / GetFileName(page, title));
}

}  // namespace

void DrawActiveWindow(const std::string& file) {
    Draw(GetActiveWindow(), file);
}

void DrawPages(ScriptedUser& user, const std::string& folder) {
    for (int page = 0; page < PageCount(); ++page) {
        user.PickTab(page);
        // The step runs after DrawPages has returned, so it takes its own copy of the folder's
        // name.
        user.Do([folder] { DrawPage(folder); });
    }
}
