// Memory, held and stored jobs, and what a restricted network port forbids.
#include "printer/model_records.h"
#include "settings/rules/rule_terms.h"
#include "settings/states/device_support.h"

// --- Memory ---

// The amount for printing follows the installed memory when the user chooses that, and never
// exceeds it.
void CheckPrinterMemory(const RuleTerms& rule) {
    AvailableMemoryData memory;
    if (!ReadBlock(&rule.settings, kFeatureAvailableMemory, memory)) return;
    const bool isChosen = rule.changedId == kFeaturePrinterMemory;
    const bool isTooMuch = memory.Available > memory.Largest;
    if (!isChosen && !isTooMuch) return;
    constexpr ConstraintField available{kFeatureAvailableMemory, 0, sizeof(DWORD)};

    if (rule.IsLocked(kFeatureAvailableMemory)) {
        if (isChosen && isTooMuch && rule.Restore(kFeaturePrinterMemory)) rule.Mark(available);
        return;
    }
    const ConfigItem* installed = rule.settings.GetConfigurator()->FindItem(
        kFeaturePrinterMemory, u"VALUE=%u", rule.settings.Value(kFeaturePrinterMemory));
    memory.Available = memory.Largest;
    if (installed)
        memory.Available = static_cast<DWORD>(
            installed->GetIntAttribute(u"AVAILABLEMEMORY", static_cast<int>(memory.Largest)));
    WriteBlock(rule.manager.GetScratchCopy(), kFeatureAvailableMemory, memory);
    if (rule.manager.Reset(available, isTooMuch, true) && isTooMuch)
        rule.Mark(kFeaturePrinterMemory);
}

// --- Jobs that the printer keeps ---

namespace {

// What the device says against a kind of job.
struct DeviceVerdict {
    bool isRefused = false;
    bool refusesStoring = false;  // the job may not also be kept on the disk
    bool refusesPassword = false;
};

DeviceVerdict AskDevice(IConfigurator* configurator, const PrintModeData& job) {
    // Kinds that can also be stored have a number of their own for that.
    const bool canBeStored = job.Mode <= kJobStore && job.Mode % 2 == 0;
    const DeviceSupport device(configurator,
                               job.Mode + (job.StoreFlag != 0 && canBeStored ? 1 : 0));
    DeviceVerdict verdict;
    switch (device.GetAnswer()) {
        case kDeviceLimitsDisk:
            verdict.refusesStoring = job.Mode == kJobNormal;
            verdict.isRefused = job.Mode != kJobNormal && job.Mode != kJobStore;
            break;
        case kDeviceLimitsStore:
            verdict.refusesStoring = job.Mode == kJobPrivate;
            break;
        case kDeviceAnswered: {
            const LONGLONG response = device.GetResponse(0);
            const bool isBlocked = response == kResponseBlocked;
            verdict.refusesPassword = isBlocked && job.Mode == kJobPrivate;
            verdict.isRefused =
                response == kResponseRefused || (isBlocked && job.Mode == kJobStore);
            break;
        }
    }
    return verdict;
}

// A setting that a restricted network port doesn't allow.
void CheckPort(const RuleTerms& rule, const ConstraintField& field) {
    IConfigurator* configurator = rule.settings.GetConfigurator();
    if (configurator->IsNetworkPortRestricted() && rule.settings.Value(field) != 0 &&
        configurator->IsNetworkPort() && rule.Restore(field))
        rule.Record(kReasonChangeNWPort);
}

void CheckStoredJob(const RuleTerms& rule, CapabilityType id) {
    CDevModeStates& settings = rule.settings;
    auto job = ReadBlock<PrintModeData>(&settings, id);
    const DeviceVerdict verdict = AskDevice(settings.GetConfigurator(), job);
    if (verdict.isRefused) {
        if (const auto picked = settings.PickValueAllowedByStorage(id, job.Mode)) {
            job.Mode = *picked;
            // Only with this kind the flag doesn't mean that the job stays: it tells whose box it
            // goes to.
            if (job.Mode != kJobStorePrint) job.StoreFlag = 0;
            WriteBlock(rule.manager.GetScratchCopy(), id, job);
        }
    }

    // Of the disk only counts whether there is one.
    StorageValues storage = settings.GetStorageValues();
    for (std::size_t i = 0; i < kStorages.size(); ++i)
        if (kStorages[i].feature == kFeatureOptionalHDD) storage[i] = storage[i] != 0;
    StorageFlags related;
    const bool byStorage = settings.IsValueConstrainedByStorage(id, job.Mode, storage, &related);
    const ConstraintField storeFlag{id, offsetof(PrintHoldData, StoreFlag)};
    if (byStorage || verdict.isRefused) {
        if (rule.Restore({id, 0, offsetof(PrintHoldData, JobName)})) {
            for (std::size_t i = 0; i < kStorages.size(); ++i)
                rule.MarkIf(byStorage && related[i], kStorages[i].feature);
            if (verdict.isRefused) rule.Record(kReasonSwitchOffSecureMode);
        }
    } else if (verdict.refusesStoring && rule.Restore(storeFlag)) {
        rule.Record(kReasonSwitchOffSecureMode);
    }

    const ConstraintField password{id, offsetof(PrintHoldData, Password),
                                   sizeof(PrintHoldData::Password)};
    if (verdict.refusesPassword && rule.Restore(password)) rule.Mark(password);
}

}  // namespace

void CheckStoredJobs(const RuleTerms& rule) {
    for (const CapabilityType id : {kFeaturePrintHold, kFeaturePrintMode})
        if (rule.settings.HasFeature(id)) CheckStoredJob(rule, id);
    if (rule.settings.HasFeature(kFeaturePrintMode)) CheckPort(rule, field::kConfirmPrint);
}

void CheckAccountingPort(const RuleTerms& rule) {
    CheckPort(rule, field::kAccountingConfirm);
}
