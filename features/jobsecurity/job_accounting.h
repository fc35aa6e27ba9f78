// Page part of job accounting: a button for the user's settings, or for the administrator's.
#pragma once

#include "blocks/job_blocks.h"
#include "features/jobsecurity/dialog_button.h"

class CFeatureJobAccounting : public CDialogButton<JobAccountingData> {
public:
    CFeatureJobAccounting(IConfigurator* configurator, DWORD featureId)
        : CDialogButton(configurator, featureId), m_offerId(featureId) {}

    // Both show the same settings.
    CapabilityType GetFeatureId() const override { return kFeatureJobAccounting; }
    bool UpdateState(IDevMode* settings) override;

protected:
    bool Edit(JobAccountingData& accounting) override;

private:
    const DWORD m_offerId;  // under which the model says what there is to set
};
