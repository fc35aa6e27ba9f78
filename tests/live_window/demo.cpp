// Shows the sample dialog in a real window and prints what its user has set.
#include <cstdio>

#include "platform/live_window/live_window.h"
#include "tests/support/sample_dialog.h"

int main() {
    const auto window = LiveWindow::Open("Sample dialog");
    if (!window) {
        std::fputs("There is no display.\n", stderr);
        return 2;
    }
    SampleDialog dialog;
    const LONG_PTR result = dialog.Run();
    std::printf("%s: %s\n", result == IDOK ? "OK" : "Cancel", dialog.settings.c_str());
    return 0;
}
