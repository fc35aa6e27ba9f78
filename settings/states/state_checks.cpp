#include "settings/states/state_checks.h"

bool IsOverlayCreated(StateQuestion& q) {
    return q.settings.IsOverlayActive(false);
}

// The printer's default forces nothing while the printer itself doesn't print economically.
bool IsEcoForced(StateQuestion& q) {
    return q.settings.IsEcoControlledFeature(q.id) && q.settings.IsEcoPrinterDefault() &&
           q.settings.IsEcoPrintingUnavailable() && q.settings.IsEcoPrintingOn();
}

// Only the driver's own way through the spooler can arrange the pages of a job.
bool CheckSpooler(StateQuestion& q) {
    const struct {
        bool applies;
        FeatureReason reason;
    } checks[] = {
        {q.model.IsFilePort(), kReasonChangeFilePort},
        {!q.model.IsOwnPrintProcessor(), kReasonChangePrintProc},
        {q.model.IsDirectPrinting(), kReasonChangePrintDirect},
        {q.model.IsRawDatatype(), kReasonChangePrintRaw},
    };
    bool any = false;
    for (const auto& check : checks) {
        if (check.applies) q.reasons.Add(check.reason);
        any |= check.applies;
    }
    return any;
}

bool CheckFinisher(StateQuestion& q) {
    const WORD finisher = q.settings.Value(kFeatureFinisher);
    if (!q.settings.IsFeatureConstrained(q.id, kFeatureFinisher, finisher)) return false;
    q.reasons.Add(finisher ? kReasonSwitchOffFinisher : kReasonSetMPFinisher);
    return true;
}
