// May a setting be changed now, and if not, why? Here: the question itself, and what constrains
// colour, quality, eco printing, jobs and storage.
#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "settings/states/device_support.h"
#include "settings/states/state_checks.h"

namespace {

using S = CDevModeStates;

constexpr WORD kTrueTypeAsGraphics = 2;

// Gray copies beside colour ones need a printer that holds the job.
bool IsRefusedInColor(StateQuestion& q) {
    return q.settings.IsColorOn() && DeviceSupport(&q.model, ValueList()).HasAnswered();
}

// The colour value has no place in the current colour mode.
bool HasNoColorValue(StateQuestion& q) {
    const bool color = q.settings.IsColorOn();
    if (q.settings.GetFeatureBitCode(q.id, color) > 10) return false;
    q.reasons.Add(color ? kReasonSetGrayscale : kReasonSetColor);
    return true;
}

bool IsConstrainedByColorMode(StateQuestion& q) {
    const WORD color = q.settings.Value(kFeatureColorMode);
    if (!q.settings.IsFeatureConstrained(q.id, kFeatureColorMode, color)) return false;
    q.reasons.Add(color ? kReasonSetGrayscale : kReasonSetColor);
    return true;
}

template <ColorManagerState state>
bool IsColorManager(StateQuestion& q) {
    DWORD found = kManagerNotSupported;
    DWORD unused = 0;
    q.model.GetColorManagerState(true, &found, false, &unused);
    return found == state;
}

// The administrator's settings are guarded by a password that these settings don't hold. While the
// printer doesn't tell it, nobody holds it.
bool IsEcoForcedByAdmin(StateQuestion& q) {
    if (!q.model.IsEcoForcedByAdmin()) return false;
    EcoPrintingData device{};
    if (!q.model.GetDeviceEcoSettings(&device)) return true;
    const auto settings = ReadBlock<EcoPrintingData>(&q.settings, kFeatureEcoPrinting);
    return FieldText(settings.Password) != FieldText(device.Password);
}

// Nothing to confirm unless the device itself prints economically.
bool IsEcoOffAtDevice(StateQuestion& q) {
    if (!q.settings.IsEcoPrinterDefault()) return true;
    EcoPrintingData device{};
    return !q.model.GetDeviceEcoSettings(&device) || device.EcoType != kEcoDevicePrinting;
}

bool NeedsPrintProcessor(StateQuestion& q) {
    return !q.settings.HasCapability(kCapabilityPrivateSchema) && !q.model.IsOwnPrintProcessor();
}

bool CheckSecurityManager(StateQuestion& q) {
    WORD manager = 0;
    if (!q.settings.IsConstrainedBySecurityManager(q.id, &manager)) return false;
    q.reasons.Add(manager == kSecurityManagerPullPrint ? kReasonQsmPullPrint : kReasonQsmInstalled);
    return true;
}

bool CheckStorage(StateQuestion& q) {
    StorageFlags related;
    if (!q.settings.IsConstrainedByStorage(q.id, &related)) return false;
    for (std::size_t i = 0; i < kStorages.size(); ++i)
        if (related[i]) q.reasons.Add(kStorages[i].reason);
    return true;
}

constexpr auto IsDocumentTypeSet = IsSet<kFeatureDocumentType>;
constexpr auto IsAlwaysGrayscale = IsSet<kFeatureGrayscaleAlways>;

// Checks of a feature stand together and run in this order.
constexpr StateCheck kChecks[] = {
    // --- Colour and quality ---
    {kFeatureAdjustmentLevels, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureRasterCompression, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureBriskRasterCompression, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureFineEdgeTrapping, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureHalftoneScreen, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeaturePatternOptimizer, IsDocumentTypeSet, kReasonSetStandardDocumentType},

    {kFeatureAdjustmentColorMatching, IsNot<&S::IsColorOn>, kReasonSetColor},
    {kFeatureAdjustmentColorMatching, IsDocumentTypeSet, kReasonSetStandardDocumentType},

    {kFeatureBlackOnly, Is<&S::IsColorOn>, kReasonSetGrayscale},
    {kFeatureGrayscaleEnhancement, Is<&S::IsColorOn>, kReasonSetGrayscale},
    {kFeatureNegativeOutput, Is<&S::IsColorOn>, kReasonSetGrayscale},

    {kFeatureColorMode, IsPreinstalled<kFixesColorMode>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeatureColorMode, IsEcoForced, kReasonEcoAdminForcedOn},
    {kFeatureColorMode, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureColorMode, IsAlwaysGrayscale, kReasonSwitchOffGrayscaleAlways},

    {kFeatureColorCopies, IsNot<&S::IsColorOn>, kReasonSetColor},
    {kFeatureGrayCopies, IsRefusedInColor, kReasonSetGrayscale},

    {kFeatureAllTextBlack, Holds<kFeatureTrueTypeMode, kTrueTypeAsGraphics>,
     kReasonSwitchOffTtGraphics},
    {kFeatureAllTextBlack, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},

    {kFeaturePrintDensity, Holds<kFeatureTonerSave, kTonerSaveOn>, kReasonSwitchOffTonerSave},

    {kFeatureQuality, IsEcoForced, kReasonEcoAdminForcedOn},
    {kFeatureQuality, IsDocumentTypeSet, kReasonSetStandardDocumentType},

    {kFeatureCMS01, HasNoColorValue, kToldByCheck},  // to CMS40

    {kFeatureTonerSave, IsPreinstalled<kFixesTonerSave>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeatureTonerSave, IsEcoForced, kReasonEcoAdminForcedOn},
    {kFeatureDriverTonerSave, IsPreinstalled<kFixesTonerSave>, kReasonPreinstalledFeature,
     Step::kEnd},

    {kFeatureFineEdge, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureFineEdge, By<kFeatureQuality>, kReasonChangeQuality},
    {kFeatureFineTrapping, IsDocumentTypeSet, kReasonSetStandardDocumentType},
    {kFeatureFineTrapping, IsConstrainedByColorMode, kToldByCheck},

    {kFeatureBriskColorManager, IsColorManager<kManagerNotSupported>,
     kReasonSystemNotSupportTintra3},
    {kFeatureBriskColorManager, IsColorManager<kManagerWithoutPrinter>, kReasonDeviceNotConnected},
    {kFeatureBriskColorManager, IsDocumentTypeSet, kReasonSetStandardDocumentType},

    {kFeatureDocumentType, IsAlwaysGrayscale, kReasonSwitchOffGrayscaleAlways},
    {kFeatureApplicationColorMode, IsAlwaysGrayscale, kReasonSwitchOffGrayscaleAlways},

    // --- Eco printing ---
    {kFeatureEcoPrinting, IsEcoForcedByAdmin, kReasonEcoAdminForcedOn},
    {kFeatureEcoPrintingSimulator, Is<&S::GetEcoPreview>, kToldByCheck, Step::kHide},

    {kFeatureEcoPrintingPreview, IsOverlayCreated, kReasonCancelCreateOL},
    {kFeatureEcoPrintingPreview, Host<&IConfigurator::IsFilePort>, kReasonChangeFilePort},
    {kFeatureEcoPrintingPreview, NeedsPrintProcessor, kReasonChangePrintProc},
    {kFeatureEcoPrintingPreview, Is<&S::IsPosterLayout>, kReasonSwitchOffPoster},
    {kFeatureEcoPrintingPreview, Host<&IConfigurator::IsNetworkPort>, kReasonChangeNWPort},
    {kFeatureEcoPrintingPreview, HostNot<&IConfigurator::IsNetFrameworkSupported>,
     kReasonSystemNotSupportNetFramework, Step::kEnd},
    {kFeatureEcoPrintingPreview, HostNot<&IConfigurator::IsNetFrameworkInstalled>,
     kReasonNoNetFramework},
    {kFeatureEcoPrintingPreview, Is<&S::IsPreformattedBookletLayout>,
     kReasonSwitchOffPreFormattedBooklet},

    {kFeatureEcoPrintingConfirm, Host<&IConfigurator::IsNetworkPort>, kReasonChangeNWPort},
    {kFeatureEcoPrintingConfirm, IsEcoOffAtDevice, kReasonEcoTurnOn},

    // --- Paper that the printer fixes ---
    {kFeaturePaperSize, IsPreinstalled<kFixesPaperSize>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeaturePaperSource, IsPreinstalled<kFixesPaperSource>, kReasonPreinstalledFeature,
     Step::kEnd},
    {kFeaturePaperType, IsPreinstalled<kFixesPaperType>, kReasonPreinstalledFeature, Step::kEnd},

    // --- Jobs ---
    {kFeatureEmulationLanguage, HostNot<&IConfigurator::SupportsEmulation>, kReasonZQLOnlyDevice},
    {kFeatureOutputForm, IsOff<kFeatureOptionalHDD>, kReasonSetHDD},
    {kFeatureOverlay, Host<&IConfigurator::IsNetworkPort>, kReasonChangeNWPort},
    {kFeatureJobEncryption, HostNot<&IConfigurator::HasPublicKey>, kReasonNoPubKey},

    {kFeatureJobAccounting, CheckSecurityManager, kToldByCheck, Step::kEnd},
    {kFeatureJobAccounting, IsSet<field::kAdminAccounting>, kReasonSwitchOffAdminJobAccounting},
    {kFeatureAdminJobAccounting, CheckSecurityManager, kToldByCheck, Step::kEnd},
    {kFeatureMonivex, CheckSecurityManager, kToldByCheck, Step::kEnd},

    {kFeaturePrintHold, IsPreinstalled<kFixesJobKind>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeaturePrintHold, CheckSecurityManager, kToldByCheck, Step::kEnd},
    {kFeaturePrintHold, CheckStorage, kToldByCheck},
    {kFeaturePrintHold, Is<&S::AreColorAndGrayCopiesSet>, kReasonSwitchOffMixedCopies},
    {kFeaturePrintMode, IsPreinstalled<kFixesJobKind>, kReasonPreinstalledFeature, Step::kEnd},
    {kFeaturePrintMode, CheckSecurityManager, kToldByCheck, Step::kEnd},
    {kFeaturePrintMode, CheckStorage, kToldByCheck},
    {kFeaturePrintMode, Is<&S::AreColorAndGrayCopiesSet>, kReasonSwitchOffMixedCopies},

    // --- Storage: a printer has room for one kind ---
    {kFeatureOptionalHDD, By<kFeatureInternalUSBMemory>, kReasonSwitchOffInternalUSBMemory},
    {kFeatureOptionalHDD, By<kFeatureRAMDisk>, kReasonSwitchOffRAMDisk},
    {kFeatureRAMDisk, By<kFeatureOptionalHDD>, kReasonSwitchOffHDD},
    {kFeatureRAMDisk, By<kFeatureInternalUSBMemory>, kReasonSwitchOffInternalUSBMemory},
    {kFeatureInternalUSBMemory, By<kFeatureOptionalHDD>, kReasonSwitchOffHDD},
    {kFeatureInternalUSBMemory, By<kFeatureRAMDisk>, kReasonSwitchOffRAMDisk},
};

constexpr CheckIndex kIndex(kChecks);

DWORD RunChecks(std::span<const StateCheck> checks, StateQuestion& q) {
    DWORD state = kStateEnabled;
    bool chainApplied = false;
    for (const StateCheck& check : checks) {
        if (check.step == Step::kElse && chainApplied) continue;
        chainApplied = check.applies(q);
        if (!chainApplied) continue;
        if (check.step == Step::kHide) return kStateHidden;
        state = kStateDisabled;
        if (check.reason != kToldByCheck) q.reasons.Add(check.reason);
        if (check.step == Step::kEnd) break;
    }
    return state;
}

// What can constrain any feature: the user's rights, the printer language, a lock.
FeatureReason FindGeneralReason(CDevModeStates& settings, DWORD id) {
    if (settings.GetMode() != 0) return kReasonNotEnoughPrivileges;

    WORD language = 0;
    const DWORD read = settings.GetFeatureData(kFeatureEmulationLanguage, &language, sizeof(WORD));
    if (settings.IsFeatureConstrained(id, kFeatureEmulationLanguage, read ? language : ~DWORD{0}))
        return kReasonIncompatibleLanguage;

    return settings.HasModelFlag(id, u"LOCK") ? kReasonPreinstalledFeature : FeatureReason{};
}

constexpr bool IsColorValue(DWORD id) {
    return id >= kFeatureCMS01 && id <= kFeatureCMS40;
}

}  // namespace

std::span<const StateCheck> FindGeneralChecks(DWORD id) {
    return kIndex.Find(IsColorValue(id) ? DWORD{kFeatureCMS01} : id);
}

DWORD CDevModeStates::GetFeatureState(DWORD id, FeatureReasonList* list, DWORD skip) {
    Reasons reasons;
    const DWORD state = StateOf(id, reasons, skip != kAllChecks);
    if (list) {
        list->RemoveAll();
        for (const FeatureReason reason : reasons) list->Add(reason);
    }
    return state;
}

DWORD CDevModeStates::StateOf(DWORD id, Reasons& reasons, bool skipGeneralChecks) {
    reasons.Clear();
    if (id <= kFeatureAboutService && id != 0) return kStateEnabled;
    if (!skipGeneralChecks) {
        if (const FeatureReason reason = FindGeneralReason(*this, id); reason != FeatureReason{}) {
            reasons.Add(reason);
            return kStateDisabled;
        }
    }
    if (id == kFeatureDuplex || id == kFeatureDuplexManual || id == kFeatureGlossyPrinting)
        return GetDuplexState(id, Value(kFeaturePaperType), Value(kFeaturePaperSource), reasons);

    StateQuestion question{*this, *GetConfigurator(), static_cast<CapabilityType>(id), reasons};
    const std::span<const StateCheck> checks = FindGeneralChecks(id);
    return RunChecks(checks.empty() ? FindLayoutChecks(id) : checks, question);
}

bool CDevModeStates::IsFree(DWORD id) {
    Reasons reasons;
    return StateOf(id, reasons) == kStateEnabled;
}

bool CDevModeStates::IsFeaturePreinstalled(DWORD id) {
    if (!HasFeature(id)) return false;
    Reasons reasons;
    return StateOf(id, reasons) != kStateEnabled && reasons.First() == kReasonPreinstalledFeature;
}
