#include "features/jobsecurity/print_hold.h"

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "features/jobsecurity/print_hold_dialog.h"
#include "framework/page_interface.h"
#include "platform/windows/input.h"

// A printer that offers no kinds of job needs no button.
int CFeaturePrintHold::GetHeight(IDevMode* working) {
    CCoreArrayEx<std::int64_t> kinds;
    working->GetVisibleOptions(GetFeatureId(), &kinds);
    return kinds.IsEmpty() ? 0 : kHeight;
}

// A job always has a name.
bool CFeaturePrintHold::Edit(PrintHoldData& job) {
    if (!CPrintHoldDlg(GetConfigurator(), GetWorkingDevMode(), job).Run(GetActiveWindow()))
        return false;
    if (!job.JobName[0]) {
        const auto usual = ReadBlock<PrintHoldData>(GetPage()->GetDefaultDevMode(), GetFeatureId());
        SetFieldText(job.JobName, FieldText(usual.JobName));
    }
    return true;
}
