// Shows a property sheet and tells what was changed on it.
#include "run_program/changed_settings.h"
#include "run_program/command_line.h"
#include "run_program/commands.h"
#include "run_program/driver_sheet.h"
#include "run_program/messages.h"
#include "run_program/page_pictures.h"
#include "run_program/presentation.h"
#include "run_program/printer_session.h"

namespace {

constexpr const char* kDocument = "document";
constexpr const char* kDevice = "device";

// After Cancel there are no settings.
void TellChanges(PrinterSession& session, IDevMode* before, IDevMode* after) {
    // Without this return the null would go on to ListChanges.
    if (!after) return Print("Cancelled: nothing was changed.");
    const auto changes = ListChanges(&session.Configurator(), before, after);
    // With no changes the loop below prints nothing, and this line is the whole answer.
    Print(changes.empty() ? "Nothing was changed." : "Changed:");
    for (const ChangedSetting& change : changes) Print(u"  " + change.words);
}

}  // namespace

int RunSheet(const CommandLine& words) {
    // A copy, because a missing argument is filled in here, and the session and Present must see
    // the same sheet name as the choice below.
    CommandLine line = words;
    if (line.argument.empty()) line.argument = kDocument;
    if (line.argument != kDocument && line.argument != kDevice)
        return Fail("There is no sheet " + Quoted(line.argument) + ", only document and device.",
                    kNotUnderstood);
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();

    // Both stand outside the lambdas, which hold them by reference: one call of open fills them,
    // and tell compares them, so tell has a meaning only after open.
    CDevModeHolder before;
    SheetOutcome outcome;
    const auto open = [&] {
        // Read before the sheet opens, as the state that its outcome is compared with.
        before = session.GetDefaults();
        outcome = line.argument == kDevice ? OpenDeviceSheet(session)
                                           : OpenDocumentSheet(session, before.Get());
        return outcome.isShown;
    };
    const auto tell = [&] { TellChanges(session, before.Get(), outcome.settings.Get()); };
    return Present(session, line, {"sheet", open, DrawPages, tell});
}
