#include "blocks/secret_fields.h"

#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"

namespace {

template <std::size_t room>
void CopyField(WCHAR (&target)[room], const WCHAR (&source)[room]) {
    std::ranges::copy(source, target);
}

// A record that stays the same isn't written, so that the settings stay so to the last byte.
template <class Record>
bool ChangeRecord(IDevMode* settings, DWORD id, const auto& change) {
    Record record;
    if (!ReadBlock(settings, id, record)) return false;
    Record changed = record;
    change(changed);
    if (std::memcmp(&record, &changed, sizeof(record)) == 0) return false;
    return WriteBlock(settings, id, changed);
}

// Writing the eco record writes the layout too, of which it doesn't hold everything.
void WriteEcoPassword(IDevMode* settings, const SecretFields& secrets) {
    LayoutOptionsData layout;
    const bool hasLayout = ReadBlock(settings, kFeatureLayoutOptions, layout);
    const bool written = ChangeRecord<EcoPrintingData>(
        settings, kFeatureEcoPrinting,
        [&](EcoPrintingData& eco) { CopyField(eco.Password, secrets.EcoPassword); });
    if (written && hasLayout) WriteBlock(settings, kFeatureLayoutOptions, layout);
}

}  // namespace

SecretFields ReadSecretFields(IDevMode* settings) {
    SecretFields secrets;
    const auto accounting = ReadBlock<JobAccountingData>(settings, kFeatureJobAccounting);
    CopyField(secrets.AccountingPassword, accounting.Password);
    CopyField(secrets.AccountingPinCode, accounting.PinCode);
    CopyField(secrets.PrintHoldPassword,
              ReadBlock<PrintHoldData>(settings, kFeaturePrintHold).Password);
    CopyField(secrets.PrintModePassword,
              ReadBlock<PrintModeData>(settings, kFeaturePrintMode).Password);
    CopyField(secrets.EcoPassword,
              ReadBlock<EcoPrintingData>(settings, kFeatureEcoPrinting).Password);
    return secrets;
}

void WriteSecretFields(IDevMode* settings, const SecretFields& secrets) {
    ChangeRecord<JobAccountingData>(settings, kFeatureJobAccounting, [&](auto& accounting) {
        CopyField(accounting.Password, secrets.AccountingPassword);
        CopyField(accounting.PinCode, secrets.AccountingPinCode);
    });
    ChangeRecord<PrintHoldData>(settings, kFeaturePrintHold, [&](auto& job) {
        CopyField(job.Password, secrets.PrintHoldPassword);
    });
    ChangeRecord<PrintModeData>(settings, kFeaturePrintMode, [&](auto& job) {
        CopyField(job.Password, secrets.PrintModePassword);
    });
    WriteEcoPassword(settings, secrets);
}

void ClearSecretFields(IDevMode* copy) {
    WriteSecretFields(copy, {});
}

void ClearAdminCredentials(IDevMode* settings) {
    ChangeRecord<JobAccountingData>(settings, kFeatureJobAccounting, [](auto& accounting) {
        if (accounting.AdminAccounting == 0) return;
        SetFieldText(accounting.UserId, {});
        SetFieldText(accounting.Password, {});
        SetFieldText(accounting.PinCode, {});
    });
}
