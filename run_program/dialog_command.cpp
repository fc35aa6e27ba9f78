// The messages and questions that a host has the driver show while a job prints or a printer is
// added, each with a made-up occasion.
#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "core/registry.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/scripted_user/steps.h"
#include "run_program/command_line.h"
#include "run_program/commands.h"
#include "run_program/messages.h"
#include "run_program/page_pictures.h"
#include "run_program/presentation.h"
#include "run_program/printer_session.h"

namespace {

// Among the printers' files. It was made for A3 in landscape, which no sample printer starts with.
constexpr std::u16string_view kSampleOverlay = u"Z:\\common\\a3-landscape.ovp";

template <HostDialogType type>
LONG ShowMessage(PrinterSession& session) {
    return session.Core().UIShowMessage(session.Handle(), session.Configurator().GetQueueName(),
                                        type, reinterpret_cast<LPARAM>(u"Letterhead"));
}

LONG Confirm(PrinterSession& session, HostDialogType type, const void* parameter) {
    return session.Core().ShowConfirmDlg(session.Handle(), session.Configurator().GetQueueName(),
                                         type, reinterpret_cast<LPARAM>(parameter));
}

LONG AskAboutOtherPaper(PrinterSession& session) {
    const CDevModeHolder job = session.GetDefaults();
    OverlayData overlay{kOverlayLoad};
    SetFieldText(overlay.Path, kSampleOverlay);
    WriteBlock(job.Get(), kFeatureOverlay, overlay);
    return Confirm(session, kDialogOverlayLoaded, job->GetDevModePtr());
}

// The driver asks only users who have said that they want to be asked.
LONG AskAboutEcoPrinting(PrinterSession& session) {
    CRegistryHandlerEx(&session.Configurator()).SetDword(u"ShowConfirmDlg", 1);
    EcoConfirmData savings{
        .NupIndex = 1, .TonerSave = kTonerSaveOn, .Duplex = kDuplexLongEdge, .SkipBlankPages = 1};
    return Confirm(session, kDialogEcoPrinting, &savings);
}

struct Dialog {
    DialogForm form;
    LONG (*show)(PrinterSession& session);
};

constexpr Dialog kDialogs[] = {
    {{"manual-duplex", "how to turn the sheets over by hand"}, ShowMessage<kDialogManualDuplex>},
    {{"eco", "whether a job may save paper and toner"}, AskAboutEcoPrinting},
    {{"overlay-created", "whether to make an overlay"}, ShowMessage<kDialogOverlayCreated>},
    {{"overlay-loaded", "whether to print with an overlay"}, ShowMessage<kDialogOverlayLoaded>},
    {{"overlay-mismatch", "the same for one that was made for other paper"}, AskAboutOtherPaper},
    {{"printer-added", "that a printer was added"}, ShowMessage<kDialogPrinterAdded>},
    {{"printer-added-twice", "whether to add it again"}, ShowMessage<kDialogPrinterAddedTwice>},
};

const char* NameAnswer(LONG answer) {
    if (answer == IDOK) return "OK";
    if (answer == IDYES) return "Yes";
    return answer == IDNO ? "No" : "Cancel";
}

}  // namespace

std::vector<DialogForm> GetDialogForms() {
    std::vector<DialogForm> forms;
    for (const Dialog& dialog : kDialogs) forms.push_back(dialog.form);
    return forms;
}

int RunDialog(const CommandLine& line) {
    const Dialog* dialog = std::ranges::find(kDialogs, std::string_view(line.argument),
                                             [](const Dialog& each) { return each.form.name; });
    if (dialog == std::end(kDialogs))
        return Fail("There is no dialog " + Quoted(line.argument) + ". ./run help lists them.",
                    kNotUnderstood);
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();

    LONG answer = 0;
    const auto open = [&] { return (answer = dialog->show(session)) > 0; };
    const auto draw = [&](ScriptedUser& user, const std::string& folder) {
        user.Do([&line, folder] { DrawActiveWindow(folder + "/" + line.argument + ".png"); });
    };
    const auto tell = [&] { Print(std::string("Answer: ") + NameAnswer(answer)); };
    return Present(session, line, {"dialog", open, draw, tell});
}
