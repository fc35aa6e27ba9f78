// Shows the sample dialog in a real window and prints what its user has set. With arguments, opens
// these through the shell instead and prints for each whether that worked.
#include <cstdio>

#include "platform/live_window/live_window.h"
#include "platform/programs/shell_start.h"
#include "tests/support/sample_dialog.h"

namespace {

bool Open(const char* file) {
    const HINSTANCE answer =
        ShellExecuteW(nullptr, u"open", ToWide(file).c_str(), nullptr, nullptr, SW_SHOWNORMAL);
    return reinterpret_cast<LONG_PTR>(answer) > 32;
}

}  // namespace

int main(int count, char** arguments) {
    const auto window = LiveWindow::Open("Sample dialog");
    if (!window) {
        std::fputs("There is no display.\n", stderr);
        return 2;
    }
    if (count > 1) {
        for (int i = 1; i < count; ++i) std::fputs(Open(arguments[i]) ? "yes " : "no ", stdout);
        std::puts("");
        return 0;
    }
    SampleDialog dialog;
    const LONG_PTR result = dialog.Run();
    std::printf("%s: %s\n", result == IDOK ? "OK" : "Cancel", dialog.settings.c_str());
    return 0;
}
