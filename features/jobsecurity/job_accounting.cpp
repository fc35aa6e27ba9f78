#include "features/jobsecurity/job_accounting.h"

#include "features/jobsecurity/job_accounting_dialog.h"
#include "platform/windows/input.h"

// The dialog opens in any case: it shows what is set, and tells why that can't be changed.
bool CFeatureJobAccounting::UpdateState(IDevMode* settings) {
    const bool hasChanged = CDialogButton::UpdateState(settings);
    if (GetState() == kStateDisabled) EnableControls(true);
    return hasChanged;
}

bool CFeatureJobAccounting::Edit(JobAccountingData& accounting) {
    const ConfigElement* model = GetModelElement(GetConfigurator(), m_offerId);
    return model &&
           CJobAccountingDlg(GetConfigurator(), *model, m_offerId, GetWorkingDevMode(), accounting)
               .Run(GetActiveWindow());
}
