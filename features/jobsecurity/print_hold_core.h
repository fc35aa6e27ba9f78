// Data part of print hold: what the printer does with a job, and whether it keeps it on its disk.
#pragma once

#include "features/jobsecurity/job_retention_core.h"

class CFeaturePrintHoldCore : public CJobRetentionCore {
public:
    CFeaturePrintHoldCore(IConfigurator* configurator, DWORD featureId)
        : CJobRetentionCore(configurator, featureId, {u"JobNameStatic", u"UserIDStatic"}) {}

protected:
    bool HasPassword(WORD kind) const override { return kind == kJobPrivate || kind == kJobStore; }
    bool IsKnown(IDevMode* settings, WORD kind) const override { return IsOffered(settings, kind); }

    void ReadMore(const CPSFeature& feature, bool isStored, PrintModeData& job) const override;
    PSKeyword GetOptionName(const PrintModeData& job) const override;
    void OfferKind(const CPSFeature& feature, WORD kind, const PrintModeData& job) const override;
    void DescribeStoring(ChangeText& text, const PrintModeData& old,
                         const PrintModeData& now) const override;
};
