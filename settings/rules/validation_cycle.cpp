// Makes the settings consistent: passes over all features and rules, until one changes nothing.
#include "blocks/watermark_blocks.h"
#include "core/arrays.h"
#include "core/log.h"
#include "settings/rules/dev_mode.h"
#include "settings/rules/rule_terms.h"
#include "settings/store/defaults_table.h"

namespace {

constexpr int kMostPasses = 9;

// How a validation ended; GetPrivateData tells it.
constexpr DWORD kNothingChanged = 0;
constexpr DWORD kCorrected = 5023;     // ERROR_INVALID_STATE
constexpr DWORD kNeverSettled = 1003;  // ERROR_CAN_NOT_COMPLETE

// --- Features of one word ---

// These wait for a rule of their own, unless the printer fixes them.
constexpr bool HasOwnRule(DWORD id) {
    return id == kFeatureColorCopies || id == kFeatureOutputOption ||
           id == kFeatureEcoPrintingConfirm;
}

void CheckWords(const RuleTerms& rule) {
    Reasons reasons;
    for (const DefaultValue& row : DevModeDefaultsTable) {
        const bool isLeftAlone =
            row.feature == kFeatureEcoPrintingPreview ||
            (row.feature == kFeatureDocumentType && rule.changedId == kFeatureGrayscaleAlways);
        if (isLeftAlone || !rule.IsConstrained(row.feature, reasons)) continue;
        if (HasOwnRule(row.feature) && reasons.Single() != kReasonPreinstalledFeature) continue;
        rule.RestoreConstrained(row.feature, reasons);
    }
}

void CheckColorValues(const RuleTerms& rule) {
    if (rule.settings.HasCapability(kCapabilityLockMode)) return;
    Reasons reasons;
    for (DWORD id = kFeatureCMS01; id <= kFeatureCMS40; ++id)
        if (rule.IsConstrained(id, reasons) && reasons.Single() == kReasonPreinstalledFeature)
            rule.Restore(static_cast<CapabilityType>(id));
}

// --- Features with larger blocks ---

constexpr ConstraintField kBlocks[] = {
    {kFeatureAdjustmentColorMatching, 0, offsetof(ColorMatchingData, ProfileFolderKind)},
    WholeBlock<OutputFormData>(kFeatureOutputForm),
    WholeBlock<PageColorMonoData>(kFeaturePageColorMono),
    WholeBlock<WatermarkData>(kFeatureWatermark),
    WholeBlock<OverlayData>(kFeatureOverlay),
    kFeatureManualMargin,
    WholeBlock<OptionalTrayData>(kFeatureOptionalTray),
    kFeatureQuality,
    WholeBlock<OrientationData>(kFeatureOrientation),
    WholeBlock<PaperSizeData>(kFeaturePaperSize),
    WholeBlock<EndPageData>(kFeatureFirstPage),
    WholeBlock<EndPageData>(kFeatureLastPage),
    WholeBlock<CoverPageData>(kFeatureCoverPage),
    WholeBlock<SeparatorData>(kFeatureTransparencySeparator),
    WholeBlock<StaplerData>(kFeatureStapler),
    kFeatureHolePunching,
    {kFeaturePrintHold, 0, offsetof(PrintHoldData, UserName)},
    kFeaturePrintMode,
    {kFeaturePrintMode, offsetof(PrintHoldData, JobName), sizeof(PrintHoldData::JobName)},
    {kFeatureAdjustmentLevels, 0, offsetof(AdjustmentLevelsData, Mode)},
    {kFeatureAvailableMemory, 0, sizeof(AvailableMemoryData::Available)},
    WholeBlock<CopySetNumberingData>(kFeatureCopySetNumbering),
    WholeBlock<DuplexData>(kFeatureDuplex),
    WholeBlock<DuplexData>(kFeatureDuplexManual),
    WholeBlock<SpecialPagesData>(kFeatureSpecialPages),
};

// Exception pages have a say in duplex, and a booklet that is one already has a rule of its own.
bool IsDuplexLeftAlone(const RuleTerms& rule, const Reasons& reasons) {
    if (reasons.First() == kReasonPreinstalledFeature) return false;
    if (reasons.Single() == kReasonSwitchOffPreFormattedBooklet) return true;
    if (rule.settings.GetConfigurator()->GetPrinterLanguage() == kLanguageWithDefaultDuplex)
        return false;
    constexpr std::size_t first = offsetof(SpecialPagesData, Exceptions);
    return rule.settings.Value({kFeatureSpecialPages, first}) != 0 ||
           rule.settings.Value({kFeatureSpecialPages, first + sizeof(WORD)}) != 0;
}

// Something rules the second side out. A booklet, a lock and eco printing don't: they only decide
// how the sides are printed.
bool AllowsOnlyOneSide(const Reasons& reasons) {
    return std::ranges::any_of(reasons, [](FeatureReason reason) {
        return reason != kReasonSwitchOffBooklet && reason != kReasonSwitchOffPreFormattedBooklet &&
               reason != kReasonPreinstalledFeature && reason != kReasonEcoAdminForcedOn;
    });
}

constexpr bool IsHeldJob(DWORD id) {
    return id == kFeaturePrintHold || id == kFeaturePrintMode;
}

// An administrator fixes what the printer does with a job and who pays for it. Names are the
// user's, and so is a password that he has.
constexpr ConstraintField kFixedOfJobs[] = {
    {kFeaturePrintHold, 0, offsetof(PrintHoldData, JobName)},
    {kFeaturePrintMode, 0, offsetof(PrintHoldData, JobName)},
    field::kUserBox,
    kFeatureJobAccounting,
    {kFeatureJobAccounting, offsetof(JobAccountingData, PinCode),
     sizeof(JobAccountingData::PinCode)},
};
constexpr ConstraintField PasswordOf(CapabilityType job) {
    return {job, offsetof(PrintHoldData, Password), sizeof(PrintHoldData::Password)};
}

// Some printers know accounts without an ID.
bool HasAccount(const JobAccountingData& accounting) {
    return accounting.UserId[0] || accounting.Password[0] || accounting.PinCode[0];
}

// Who has no account prints on the fixed one. That corrects nothing, so nobody is told, and the
// user's wish to be asked at the printer stays.
void GiveFixedAccount(const RuleTerms& rule) {
    const auto own = ReadBlock<JobAccountingData>(&rule.settings, kFeatureJobAccounting);
    auto fixed = ReadBlock<JobAccountingData>(rule.manager.GetDefaultCopy(), kFeatureJobAccounting);
    if (HasAccount(own) || !HasAccount(fixed) || rule.settings.HasCapability(kCapabilityLockMode))
        return;
    if (own.Confirm != 0) fixed.Confirm = own.Confirm;
    WriteBlock(&rule.settings, kFeatureJobAccounting, fixed);
}

void CheckFixedJobs(const RuleTerms& rule) {
    Reasons reasons;
    const auto isFixed = [&](DWORD id) {
        return rule.IsConstrained(id, reasons) && reasons.Single() == kReasonPreinstalledFeature;
    };
    if (isFixed(kFeatureJobAccounting)) GiveFixedAccount(rule);
    for (const ConstraintField& part : kFixedOfJobs)
        if (isFixed(part.feature)) rule.RestoreConstrained(part, reasons);
    for (const CapabilityType job : {kFeaturePrintHold, kFeaturePrintMode})
        if (rule.settings.Value(PasswordOf(job)) == 0 && isFixed(job))
            rule.RestoreConstrained(PasswordOf(job), reasons);
}

void CheckBlocks(const RuleTerms& rule) {
    const DWORD duplex = rule.settings.GetDuplexFeatureId();
    Reasons reasons;
    for (const ConstraintField& block : kBlocks) {
        const DWORD id = block.feature;
        const bool isDuplex = id == kFeatureDuplex || id == kFeatureDuplexManual;
        if (isDuplex && id != duplex) continue;
        if (!rule.IsConstrained(id, reasons)) continue;
        if (isDuplex && AllowsOnlyOneSide(reasons)) {
            if (rule.settings.Value(block.feature) == kDuplexOff) continue;
            // A default can be two-sided, by the model or by the device's eco printing. It is then
            // nothing to fall back to.
            if (IsTwoSided(rule.ScratchValue(block.feature)))
                WriteFeatureWord(rule.manager.GetScratchCopy(), block.feature, kDuplexOff);
        }
        if (isDuplex && IsDuplexLeftAlone(rule, reasons)) continue;
        if (IsHeldJob(id) && reasons.Single() == kReasonPreinstalledFeature) continue;
        rule.RestoreConstrained(block, reasons);
    }
    CheckFixedJobs(rule);
}

// --- Rules ---

// In the order in which they run, row by row: later rules see what the earlier ones corrected.
constexpr Rule kRules[] = {
    CheckPrinterMemory,   CheckEcoPreview,   CheckEcoPrinting,  CheckCopies,
    CheckOptionalTrays,   CheckSpecialPages, CheckDuplex,       CheckScaling,
    CheckPaperType,       CheckCovers,       CheckEndPages,     CheckPaperSource,
    CheckSeparator,       CheckTrayOptions,  CheckOutputOption, CheckStapler,
    CheckOffset,          CheckOutputBin,    CheckHolePunching, CheckStoredJobs,
    CheckOrientation,     CheckSorting,      CheckLayout,       CheckQuality,
    CheckColorAdjustment, CheckColorMode,    CheckDocumentType, CheckManualMargins,
    CheckAccountingPort,  CheckEcoType,
};
static_assert(std::size(kRules) == 30);

bool RunConstraintRules(const RuleTerms& rule) {
    FitCoversToPaper(rule);
    CheckWords(rule);
    CheckColorValues(rule);
    CheckBlocks(rule);
    for (const Rule check : kRules) check(rule);
    return rule.manager.TakeChangedFlag();
}

}  // namespace

bool CDevMode::Validate(FeatureIdList* changed, FeatureIdList* reset, FeatureIdList* marked,
                        FeatureReasonList* reasons, IDevMode* counters, DWORD changedId,
                        IDevMode* other) {
    if (reset) reset->RemoveAll();
    if (marked) marked->RemoveAll();
    if (reasons) reasons->RemoveAll();
    CompleteColorMode(*this);
    if (counters) counters->CopyFrom(this);
    if (!GetScratchDevMode())
        LogLine(u"CDevMode::Validate(0x%x) - scratch DM is not set!", GetDevModePtr());
    if (!GetDefaultDevMode())
        LogLine(u"CDevMode::Validate(0x%x) - defualt DM is not set!", GetDevModePtr());

    const std::unique_ptr<IDevMode> defaults(Clone(GetDefaultDevMode(), kCopyOfDefaults));
    const std::unique_ptr<IDevMode> scratch(Clone(GetScratchDevMode(), kPlainCopy));
    CDmValidationMgr manager(this, defaults.get(), scratch.get(),
                             {changed, reset, marked, reasons, counters});
    const RuleTerms rule{*this, manager, changedId, other};

    int passes = 1;
    bool anyChanged = false;
    while (RunConstraintRules(rule)) {
        anyChanged = true;
        if (++passes > kMostPasses) break;
    }

    if (anyChanged)
        LogLine(
            u"CDevMode::Validate(0x%x) - some constrained fields have been validated (validation "
            u"cycles: %d).",
            GetDevModePtr(), passes);
    else
        LogLine(u"CDevMode::Validate(0x%x) - nothing (no constraints) to validate.",
                GetDevModePtr());
    CompleteColorMode(*this);
    Stamp();
    SetPrivateData(passes > kMostPasses ? kNeverSettled
                   : anyChanged         ? kCorrected
                                        : kNothingChanged);
    return anyChanged;
}
