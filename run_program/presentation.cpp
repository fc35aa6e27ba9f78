/*
 * Decides who gets to see a window of the driver and turns the outcome into an exit code. Steps or
 * a picture folder on the command line lead to a scripted run; otherwise a person gets the window
 * if a live one can be opened, and if not, it is drawn into the usual folder. As window.open
 * returns only when the window is closed, a script has to be set up before that call.
 */
#include "run_program/presentation.h"

#include <filesystem>
#include <optional>

#include "platform/live_window/live_window.h"
#include "platform/scripted_user/dismissal.h"
#include "platform/scripted_user/steps.h"
#include "run_program/command_line.h"
#include "run_program/feature_controls.h"
#include "run_program/messages.h"
#include "run_program/printer_session.h"
#include "run_program/step_player.h"

namespace {

std::string GetUsualPictureFolder(const CommandLine& line) {
    // Printer "a" with variant "b" and argument "sheet" gives "a-b-sheet", without a variant
    // "a-sheet".
    const std::string variant = line.variant.empty() ? "" : line.variant + "-";
    return PROJECT_FOLDER "/build/pictures/" + line.printer + "-" + variant + line.argument;
}

// Whatever still lies on top is closed first. A window that stays open in spite of all ends the
// loop with a message.
void CloseAll(ScriptedUser& user, int tries = kMostDismissals) {
    // Each step adds the next one only when it runs, until the tries are used up.
    user.Do([&user, tries] {
        DismissActiveWindow();
        if (tries > 1) CloseAll(user, tries - 1);
    });
}

int FailUnshown(const Presentation& window) {
    return Fail("The driver doesn't open this " + window.kind + ".");
}

int ShowToPerson(PrinterSession& session, const Presentation& window) {
    HostMessages windows;
    session.Host().SetWindows(&windows);
    const bool wasShown = window.open();
    // The host must let go of the local object before this function returns.
    session.Host().SetWindows(nullptr);
    if (!wasShown) return FailUnshown(window);
    window.tellOutcome();
    return kDone;
}

// Plays the steps, if any. When the window is open then, it is drawn if a folder is given, and
// closed.
int ShowToScript(PrinterSession& session, const Presentation& window, const std::string& stepFile,
                 const std::string& pictures) {
    // Starts as an empty list, so that a run without a step file differs from one whose file
    // couldn't be read, which leaves nothing here.
    std::optional<std::vector<ScriptStep>> steps(std::in_place);
    if (!stepFile.empty()) steps = ReadSteps(stepFile);
    if (!steps) return kFailed;

    ScriptedUser user;
    // Questions are drawn, and answered by steps.
    SetMessageBoxAnswers(nullptr);
    SetFileDialogAnswers(nullptr);
    FeatureControls controls(session.Host(), session.Configurator());
    StepPlayer player(user, controls, std::move(*steps), window.kind == "dialog");
    // The callback refers to locals of this function. They are still there when it runs, because
    // that happens inside window.open below.
    player.Start([&] {
        if (!pictures.empty()) {
            std::error_code error;  // the first picture tells that the folder is missing
            std::filesystem::create_directories(pictures, error);
            window.draw(user, pictures);
        }
        CloseAll(user);
    });

    const auto tellWhere = [&stepFile](int number) {
        return number == 0 ? std::string() : stepFile + ", line " + std::to_string(number) + ": ";
    };
    try {
        if (!window.open()) return FailUnshown(window);
    } catch (const StepFailed& failure) {
        return Fail(tellWhere(player.GetLine()) + failure.Reason() + ".");
    } catch (const std::runtime_error& problem) {
        return Fail(tellWhere(player.GetLine()) + problem.what() + ".");
    }
    // Not 0 when the window was closed while steps were still waiting for it.
    if (const int missed = player.GetMissedLine())
        return Fail(tellWhere(missed) + "the " + window.kind + " is closed.");
    if (!stepFile.empty()) window.tellOutcome();
    return kDone;
}

}  // namespace

int Present(PrinterSession& session, const CommandLine& line, const Presentation& window) {
    if (!line.steps.empty() || !line.pictures.empty())
        return ShowToScript(session, window, line.steps, line.pictures);
    // The name isn't used again, but it keeps the live window open until ShowToPerson has
    // returned.
    if (const auto desktop = LiveWindow::Open("Printer driver"))
        return ShowToPerson(session, window);
    return ShowToScript(session, window, {}, GetUsualPictureFolder(line));
}
