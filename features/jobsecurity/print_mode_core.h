// Data part of print mode: what the printer does with a job, and the box in which it keeps it.
#pragma once

#include "features/jobsecurity/job_retention_core.h"

// Whether stored jobs go to boxes of the printer; else they are only secure or not.
bool HasDocumentBoxes(IConfigurator* configurator);

class CFeaturePrintModeCore : public CJobRetentionCore {
public:
    CFeaturePrintModeCore(IConfigurator* configurator, DWORD featureId);

protected:
    bool HasPassword(WORD kind) const override { return kind == kJobPrivate || IsKeptInBox(kind); }
    // Also kinds that the device refuses at the moment.
    bool IsKnown(IDevMode*, WORD kind) const override { return !DescribeValue(kind).empty(); }

    bool ReadMore(const CPSFeature& feature, bool isStored, PrintModeData& job) const override;
    bool WriteMore(const CPSFeature& feature, const CPSOption& option,
                   const PrintModeData& job) const override;
    void OfferKind(const CPSFeature& feature, WORD kind, const PrintModeData& job) const override;
    void OfferMore(const CPSFeature& feature) const override;
    void DescribeStoring(ChangeText& text, const PrintModeData& job) const override;
};
