// May pages be printed on both sides? Glossy printing shares the paper path, and its limits.
#include "interfaces/configurator_interface.h"
#include "settings/states/dev_mode_states.h"
#include "settings/states/reasons.h"
#include "settings/states/state_checks.h"

namespace {

// Collects every reason that applies.
class Findings {
public:
    // Keeps a reference to the caller's list, so that list must outlive this object.
    explicit Findings(Reasons& reasons) : m_reasons(reasons) {}

    void Check(bool applies, FeatureReason reason) {
        if (!applies) return;
        m_reasons.Add(reason);
        m_any = true;
    }
    // Disables the feature without adding a reason, for checks that receive the list themselves
    // through the StateQuestion.
    void Note(bool any) { m_any |= any; }
    DWORD GetState() const { return m_any ? kStateDisabled : kStateEnabled; }

private:
    Reasons& m_reasons;
    bool m_any = false;
};

// These are the limits of glossy printing alone; those it shares with duplex are in
// CheckPaperPath. A document type of 0 passes, which is also what Value gives when the settings
// don't hold the field.
void CheckGlossy(CDevModeStates& settings, Findings& findings) {
    findings.Check(settings.IsDuplexUnitMissing(), kReasonSetDuplexUnit);
    findings.Check(settings.Value(kFeatureDocumentType) != 0, kReasonSetStandardDocumentType);
    findings.Check(settings.IsConstrainedByFeature(kFeatureGlossyPrinting, kFeatureQuality),
                   kReasonChangeQuality);
}

void CheckDuplex(CDevModeStates& settings, CapabilityType id, Reasons& reasons,
                 Findings& findings) {
    IConfigurator& model = *settings.GetConfigurator();
    StateQuestion question{settings, model, id, reasons};
    const bool manual = id == kFeatureDuplexManual;

    // Manual duplex is meant for printers without the unit, so a missing unit counts against the
    // other kind only.
    findings.Check(!manual && settings.IsDuplexUnitMissing(), kReasonSetDuplexUnit);
    // The spooler is asked last, after the cheap tests, and not at all when the device has the
    // lock mode capability.
    if (manual && model.IsSystemContext() && !settings.HasCapability(kCapabilityLockMode))
        findings.Note(CheckSpooler(question));
    findings.Check(manual && settings.IsGrayCopiesOn(), kReasonSwitchOffGrayCopies);
    findings.Check(manual && model.IsNetworkPort(), kReasonChangeNWPort);
    findings.Check(settings.IsPosterLayout(), kReasonSwitchOffPoster);
    findings.Check(settings.IsConstrainedByFeature(id, field::kGlossy), kReasonSwitchOffGlossy);
    findings.Check(IsEcoForced(question), kReasonEcoAdminForcedOn);
}

// Type and source come from the caller, so a pair can be tested before it is set. The size and
// what covers, first and last pages use are read from the settings.
void CheckPaperPath(CDevModeStates& settings, DWORD id, WORD paperType, WORD paperSource,
                    Findings& findings) {
    const OutputPaper paper = settings.GetOutputPaper();
    // The reason points to the setting that decided the output size: the fit-to-page size when
    // pages are fitted to other paper, else the document's.
    findings.Check(settings.IsConstrainedByPaperSize(id, paper.size),
                   paper.fitted ? kReasonChangeFitToPageSize : kReasonChangePaperSize);
    findings.Check(settings.IsConstrainedByCoverSize(id), kReasonChangeCoverPageSize);

    findings.Check(settings.IsFeatureConstrained(id, kFeaturePaperType, paperType),
                   kReasonChangePaperType);
    findings.Check(settings.IsConstrainedByPageType(id, kFeatureFirstPage),
                   kReasonChangeFirstPageType);
    findings.Check(settings.IsConstrainedByPageType(id, kFeatureLastPage),
                   kReasonChangeLastPageType);
    findings.Check(settings.IsConstrainedByCoverType(id), kReasonChangeCoverPageType);

    findings.Check(settings.IsFeatureConstrained(id, kFeaturePaperSource, paperSource),
                   kReasonChangePaperSource);
    findings.Check(settings.IsConstrainedByPageSource(id, kFeatureFirstPage),
                   kReasonChangeFirstPageSource);
    findings.Check(settings.IsConstrainedByPageSource(id, kFeatureLastPage),
                   kReasonChangeLastPageSource);
    findings.Check(settings.IsConstrainedByCoverSource(id), kReasonChangeCoverPageSource);

    // A booklet rules out the feature whatever the model says, and each kind has its own reason
    // because the user has to switch off a different layout.
    findings.Check(settings.IsBookletLayout(), kReasonSwitchOffBooklet);
    findings.Check(settings.IsPreformattedBookletLayout(), kReasonSwitchOffPreFormattedBooklet);
    findings.Check(settings.IsOverlayActive(false), kReasonCancelCreateOL);
}

}  // namespace

// Reasons are added to what the list already holds, and one call may add several, since a finding
// doesn't stop the checks after it. A hidden feature adds none.
DWORD CDevModeStates::GetDuplexState(DWORD id, WORD paperType, WORD paperSource, Reasons& reasons) {
    Findings findings(reasons);
    if (id == kFeatureGlossyPrinting) {
        CheckGlossy(*this, findings);
        CheckPaperPath(*this, id, paperType, paperSource, findings);
        return findings.GetState();
    }

    // A printer offers the unit's duplex or the manual one, never both.
    const bool manual = id == kFeatureDuplexManual;
    // The manual kind is hidden when the unit is there. The unit's kind is hidden only if the unit
    // is missing and the model has the manual kind; without a manual kind it stays visible, and
    // CheckDuplex disables it with the reason to set the unit.
    if (manual ? !IsDuplexUnitMissing() : IsDuplexUnitMissing() && HasFeature(kFeatureDuplexManual))
        return kStateHidden;
    // When duplex is fixed by preinstallation, other settings can't free it, so this one reason is
    // given and the rest are skipped.
    if (GetPreinstalledFlags() & kFixesDuplex) {
        reasons.Add(kReasonPreinstalledFeature);
        return kStateDisabled;
    }
    CheckDuplex(*this, static_cast<CapabilityType>(id), reasons, findings);
    // The paper rules are asked for the feature that GetDuplexFeatureId names, which need not be
    // the id that CheckDuplex was given.
    CheckPaperPath(*this, GetDuplexFeatureId(), paperType, paperSource, findings);
    return findings.GetState();
}
