// Data part of print mode: what the printer does with a job, and the box in which it keeps it.
#pragma once

#include "features/jobsecurity/job_retention_core.h"

// Whether stored jobs go to boxes of the printer; else they are only secure or not.
bool HasDocumentBoxes(IConfigurator* configurator);

class CFeaturePrintModeCore : public CJobRetentionCore {
public:
    CFeaturePrintModeCore(IConfigurator* configurator, DWORD featureId);

    std::u16string Compare(IDevMode* first, IDevMode* second) override;

protected:
    bool HasPassword(WORD kind) const override { return kind == kJobPrivate || IsKeptInBox(kind); }
    // Also kinds that the device refuses at the moment.
    bool IsKnown(IDevMode*, WORD kind) const override { return !DescribeValue(kind).empty(); }

    void ReadMore(const CPSFeature& feature, bool isStored, PrintModeData& job) const override;
    void WriteMore(const CPSFeature& feature, const CPSOption& option,
                   const PrintModeData& job) const override;
    void OfferKind(const CPSFeature& feature, WORD kind, const PrintModeData& job) const override;
    void OfferMore(const CPSFeature& feature) const override;
    void DescribeStoring(ChangeText& text, const PrintModeData& old,
                         const PrintModeData& now) const override;

private:
    static void ReadBox(const CPSOption& option, PrintModeData& job);
};
