#include "run_program/page_pictures.h"

#include <filesystem>

#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/scripted_user/window_picture.h"
#include "platform/text/text_conversion.h"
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
    return std::to_string(page + 1) + "-" + ToUtf8(title) + ".png";
}

void DrawPage(const fs::path& folder) {
    const int page = ActivePageIndex();
    const std::u16string title = RowsOf({u"SysTabControl32", 0}).at(page).text;
    const fs::path file = folder / GetFileName(page, title);
    if (!SavePicture(CurrentSheet(), file)) throw StepProblem(file.string() + " can't be written");
    Say(file.string());
}

}  // namespace

void DrawPages(ScriptedUser& user, const std::string& folder, std::function<void()> rest) {
    user.Do([&user, folder, rest = std::move(rest)] {
        std::error_code error;
        fs::create_directories(folder, error);
        for (int page = 0; page < PageCount(); ++page) {
            user.PickTab(page);
            user.Do([folder] { DrawPage(folder); });
        }
        user.Do(rest);
    });
}
