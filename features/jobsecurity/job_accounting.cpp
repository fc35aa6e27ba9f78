#include "features/jobsecurity/job_accounting.h"

#include "features/jobsecurity/job_accounting_dialog.h"

bool CFeatureJobAccounting::Edit(JobAccountingData& accounting) {
    const ConfigElement* model = GetModelElement(GetConfigurator(), m_offerId);
    return model &&
           CJobAccountingDlg(GetConfigurator(), *model, m_offerId, GetWorkingDevMode(), accounting)
               .Run(GetActiveWindow());
}
