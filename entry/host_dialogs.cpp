/*
 * Shows the boxes that the host asks for by number. Both entry points go through Serve, which
 * finds, locks and loads the configurator, looks the number up in the entry point's own table and
 * calls the function in that row. The result is the function's answer, a preset answer where boxes
 * are suppressed, or kNotShown. What the request's parameter points to depends on the table and
 * the row.
 */
#include "entry/host_dialogs.h"

#include <optional>

#include "core/configurator_lock.h"
#include "entry/dialog_owner.h"
#include "entry/overlay_check.h"
#include "features/eco/eco_confirm_dialog.h"
#include "framework/picture_instructions.h"
#include "framework/questions.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/core_interface.h"
#include "platform/machine/last_error.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Negative, so it can't be mistaken for a button such as IDOK or IDNO.
constexpr LONG kNotShown = -1;

// The entry points leave the configurator null; Serve fills it in before a function from the
// tables sees the request.
struct Request {
    IConfigurator* configurator;
    LPCWSTR printerName;
    LPARAM parameter;
};

// --- Kinds ---

template <OverlayQuestion question>
LONG AskWithText(const Request& request) {
    // The parameter is cast unchecked, so this belongs in rows whose callers pass a text.
    return AskAboutOverlay(request.configurator, question,
                           reinterpret_cast<LPCWSTR>(request.parameter));
}

// The counterpart for callers that pass the settings themselves: the same parameter is read as a
// DEVMODEW.
template <OverlayQuestion question>
LONG AskWithSettings(const Request& request) {
    return CheckOverlay(request.configurator, question,
                        reinterpret_cast<const DEVMODEW*>(request.parameter));
}

LONG AskToSave(const Request& request) {
    return AskAboutEcoPrinting(request.configurator,
                               reinterpret_cast<EcoConfirmData*>(request.parameter),
                               OwnerWindowForHostDialog());
}

LONG ExplainManualDuplex(const Request& request) {
    return CShowMessageDlg(request.configurator).Show(OwnerWindowForHostDialog());
}

// The text names the printer.
LONG ShowAboutPrinter(const Request& request, LPCWSTR title, LPCWSTR text, UINT buttons) {
    // Title and text are both looked up in this section of the messages, and the printer's name is
    // then filled into the text.
    const LPCWSTR section = FeatureIdNameMap::GetName(kFeatureXLDPrinterModel);
    return ShowQuestion(
        request.configurator, nullptr,
        FillText(LookUpMessage(request.configurator, section, text), request.printerName),
        LookUpMessage(request.configurator, section, title),
        buttons | MB_SYSTEMMODAL | MB_SERVICE_NOTIFICATION);
}
LONG TellPrinterAdded(const Request& request) {
    return ShowAboutPrinter(request, u"AddPrinterTitle", u"AddPrinterText", MB_OK);
}
LONG AskToAddTwice(const Request& request) {
    return ShowAboutPrinter(request, u"ConfirmAddPrinterDuplicationTitle",
                            u"ConfirmAddPrinterDuplicationText", MB_YESNO);
}

// One row of a table: the number the host sends, the answer to give without a box, and the
// function that shows it.
struct HostDialog {
    DWORD type;
    // Where the printer's description suppresses boxes; without an answer this one shows anyway.
    std::optional<LONG> answerUnseen;
    LONG (*show)(const Request& request);
};
// For UIShowMessage. The overlay rows take a text here, while the same numbers in kConfirmations
// take a DEVMODEW, so rows can't be moved between the tables unchanged.
constexpr HostDialog kMessages[] = {
    {kDialogOverlayCreated, IDNO, AskWithText<OverlayQuestion::Created>},
    {kDialogManualDuplex, IDOK, ExplainManualDuplex},
    {kDialogOverlayLoaded, IDNO, AskWithText<OverlayQuestion::Loaded>},
    {kDialogPrinterAdded, IDCANCEL, TellPrinterAdded},
    {kDialogPrinterAddedTwice, IDNO, AskToAddTwice},
};
// For ShowConfirmDlg. The empty answer in the eco row means that this question is put to the user
// even where boxes are suppressed.
constexpr HostDialog kConfirmations[] = {
    {kDialogOverlayCreated, IDNO, AskWithSettings<OverlayQuestion::Created>},
    {kDialogManualDuplex, IDOK, ExplainManualDuplex},
    {kDialogOverlayLoaded, IDNO, AskWithSettings<OverlayQuestion::Loaded>},
    {kDialogEcoPrinting, {}, AskToSave},
};

// --- Showing them ---

bool AreBoxesSuppressed(IConfigurator* configurator) {
    // A description without this section gives null, and boxes are then shown.
    const ConfigElement* debug = configurator->GetProfile(FeatureIdNameMap::GetName(kFeatureDebug));
    return debug && debug->GetBoolAttribute(u"SUPPRESSPOPUPS");
}

LONG Serve(LPCWSTR entryPoint, std::span<const HostDialog> dialogs, HANDLE printer, DWORD type,
           Request request) {
    IConfigurator* configurator = FindConfigurator(printer, request.printerName);
    if (!configurator) return kNotShown;
    AnnounceUserInterface(configurator);
    // Held until the return, so also while a box waits for the user.
    const CConfiguratorLock lock(configurator, printer, request.printerName);
    if (!configurator->Load()) return kNotShown;
    if (!HasCapabilities(configurator, entryPoint)) {
        SetLastError(ERROR_BAD_ENVIRONMENT);
        return kNotShown;
    }
    // The functions in the tables read the configurator from the request, so it must be set before
    // the loop calls one.
    request.configurator = configurator;
    for (const HostDialog& dialog : dialogs) {
        if (dialog.type != type) continue;
        // With SUPPRESSPOPUPS on, kDialogPrinterAddedTwice gives IDNO at once, while
        // kDialogEcoPrinting has no answer to give and calls AskToSave. A number that is not in
        // the table falls out of the loop to kNotShown.
        return dialog.answerUnseen && AreBoxesSuppressed(configurator) ? *dialog.answerUnseen
                                                                       : dialog.show(request);
    }
    return kNotShown;
}

}  // namespace

LONG UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) {
    // The name must match the entry point, since HasCapabilities is asked with it; the null is the
    // configurator that Serve finds.
    return Serve(u"UIShowMessage", kMessages, printer, type, {nullptr, name, parameter});
}

LONG ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) {
    return Serve(u"ShowConfirmDlg", kConfirmations, printer, type, {nullptr, name, parameter});
}
