#include "features/jobsecurity/print_hold_core.h"

#include "printer/change_text.h"
#include "printticket/ps_nodes.h"

// For a kind that has two options, the plain one says that the job isn't stored.
void CFeaturePrintHoldCore::ReadMore(const CPSFeature&, bool isStored, PrintModeData& job) const {
    if (!GetStoreKeyword(job.Mode).name.empty()) job.StoreFlag = isStored;
}

PSKeyword CFeaturePrintHoldCore::GetOptionName(const PrintModeData& job) const {
    const PSKeyword stored = job.StoreFlag != 0 ? GetStoreKeyword(job.Mode) : PSKeyword{};
    return stored.name.empty() ? CJobRetentionCore::GetOptionName(job) : stored;
}

// With a disk each kind that can be stored has a second option.
void CFeaturePrintHoldCore::OfferKind(const CPSFeature& feature, WORD kind,
                                      const PrintModeData& job) const {
    CJobRetentionCore::OfferKind(feature, kind, job);
    const PSKeyword stored = GetStoreKeyword(kind);
    if (job.HardDiskFlag != 0 && !stored.name.empty())
        feature.AppendChild(CreateOffer(feature.GetParser(), stored, kind));
}

void CFeaturePrintHoldCore::DescribeStoring(ChangeText& text, const PrintModeData& old,
                                            const PrintModeData& now) const {
    if (now.StoreFlag == old.StoreFlag || GetStoreKeyword(now.Mode).name.empty()) return;
    const bool isPublic = now.Mode == kJobStore;
    text.Add(GetControlText(isPublic ? u"StorePublicHDDCheck" : u"StoreHDDCheck"),
             GetOnOffText(now.StoreFlag != 0));
}
