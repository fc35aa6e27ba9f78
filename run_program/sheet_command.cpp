// Shows a property sheet: to a person, to a script, or as pictures.
#include <optional>

#include "platform/live_window/live_window.h"
#include "platform/scripted_user/steps.h"
#include "run_program/changed_settings.h"
#include "run_program/command_line.h"
#include "run_program/commands.h"
#include "run_program/driver_sheet.h"
#include "run_program/feature_controls.h"
#include "run_program/messages.h"
#include "run_program/page_pictures.h"
#include "run_program/printer_session.h"
#include "run_program/step_player.h"

namespace {

constexpr const char* kUsualPictures = PROJECT_FOLDER "/build/pictures/";
constexpr const char* kDocument = "document";
constexpr const char* kDevice = "device";

SheetOutcome OpenSheet(PrinterSession& session, const CommandLine& line, IDevMode* settings) {
    return line.argument == kDevice ? OpenDeviceSheet(session)
                                    : OpenDocumentSheet(session, settings);
}

// Whatever still lies over the sheet is closed first. A window that stays open in spite of all ends
// the loop with a message.
void CloseAll(ScriptedUser& user, int tries = 20) {
    user.CloseBox();
    if (tries > 0) user.Do([&user, tries] { CloseAll(user, tries - 1); });
}

int TellOutcome(PrinterSession& session, const SheetOutcome& outcome, IDevMode* before) {
    if (!outcome.isShown) return Fail("The driver doesn't open this sheet.");
    if (!outcome.settings) {
        Say("Cancelled: nothing was changed.");
        return kDone;
    }
    const auto changes = ListChanges(&session.Configurator(), before, outcome.settings.Get());
    Say(changes.empty() ? "Nothing was changed." : "Changed:");
    for (const ChangedSetting& change : changes) Say(u"  " + change.words);
    return kDone;
}

int ShowToPerson(PrinterSession& session, const CommandLine& line) {
    HostMessages windows;
    session.Host().SetWindows(&windows);
    const CDevModeHolder settings = session.GetDefaults();
    const SheetOutcome outcome = OpenSheet(session, line, settings.Get());
    session.Host().SetWindows(nullptr);
    return TellOutcome(session, outcome, settings.Get());
}

// Plays the steps, if any. When the sheet is open then, its pages are drawn if a folder is given,
// and it is closed.
int ShowToScript(PrinterSession& session, const CommandLine& line, std::vector<ScriptStep> steps) {
    ScriptedUser user;
    // Questions are drawn, and answered by steps.
    SetMessageBoxAnswers(nullptr);
    SetFileDialogAnswers(nullptr);
    FeatureControls controls(session.Host(), session.Configurator());
    StepPlayer player(user, controls, std::move(steps));
    player.Start([&] {
        if (line.pictures.empty()) return CloseAll(user);
        DrawPages(user, line.pictures, [&user] { CloseAll(user); });
    });

    const auto tellWhere = [&line](int number) {
        return number == 0 ? std::string() : line.steps + ", line " + std::to_string(number) + ": ";
    };
    const CDevModeHolder settings = session.GetDefaults();
    SheetOutcome outcome;
    try {
        outcome = OpenSheet(session, line, settings.Get());
    } catch (const StepFailed& failure) {
        return Fail(tellWhere(player.GetLine()) + failure.Reason() + ".");
    } catch (const std::runtime_error& problem) {
        return Fail(tellWhere(player.GetLine()) + problem.what() + ".");
    }
    if (const int missed = player.GetMissedLine(); missed && outcome.isShown)
        return Fail(tellWhere(missed) + "the sheet is closed.");
    const bool tellsChanges = !line.steps.empty() || !outcome.isShown;
    return tellsChanges ? TellOutcome(session, outcome, settings.Get()) : kDone;
}

}  // namespace

int RunSheet(const CommandLine& words) {
    CommandLine line = words;
    if (line.argument.empty()) line.argument = kDocument;
    if (line.argument != kDocument && line.argument != kDevice)
        return Fail("There is no sheet " + Quoted(line.argument) + ", only document and device.",
                    kNotUnderstood);
    std::optional<std::vector<ScriptStep>> steps(std::in_place);
    if (!line.steps.empty()) steps = ReadSteps(line.steps);
    if (!steps) return kFailed;
    PrinterSession session(line.printer);
    if (session.GetProblem()) return session.GetProblem();

    if (line.steps.empty() && line.pictures.empty()) {
        if (const auto window = LiveWindow::Open("Printer driver"))
            return ShowToPerson(session, line);
        line.pictures = kUsualPictures + line.printer + "-" + line.argument;
    }
    return ShowToScript(session, line, std::move(*steps));
}
