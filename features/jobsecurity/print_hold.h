// Page part of print hold: a button for what the printer does with a job.
#pragma once

#include "blocks/job_blocks.h"
#include "features/jobsecurity/dialog_button.h"

class CFeaturePrintHold : public CDialogButton<PrintHoldData> {
public:
    using CDialogButton::CDialogButton;

    int GetHeight(IDevMode* working) override;
    // The button is always there: its dialog tells why the setting can't be changed.
    bool UpdateState(IDevMode*) override { return true; }

protected:
    bool Edit(PrintHoldData& job) override;
};
