// A real window that shows the desktop, for trying things by hand. Mouse, wheel, keys and clipboard
// of the machine go into the same loop that a scripted user feeds, so nothing else knows about it.
// Addresses that the driver opens go to the desktop's own programs.
#pragma once

#include <memory>

// Lives as long as the sheets and dialogs that are to be used by hand.
class LiveWindow {
public:
    // Null where there is no display.
    static std::unique_ptr<LiveWindow> Open(const char* title);
    virtual ~LiveWindow() = default;
};
