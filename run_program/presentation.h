// Shows a window of the driver: to a person, to a script, or as pictures.
#pragma once

#include <functional>
#include <string>

struct CommandLine;
class PrinterSession;
class ScriptedUser;

struct Presentation {
    std::string kind;  // "sheet" or "dialog"; messages call it so
    // Returns when the window is closed; false when the driver doesn't show it.
    std::function<bool()> open;
    // Adds the steps that draw the open window into the folder.
    std::function<void(ScriptedUser& user, const std::string& folder)> draw;
    // Prints how it ended; not after a run that only drew it.
    std::function<void()> tellOutcome;
};

// In a real window, unless the line has steps or pictures or there is no display. Answers with the
// exit code.
int Present(PrinterSession& session, const CommandLine& line, const Presentation& window);
