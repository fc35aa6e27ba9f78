#include "blocks/secret_fields.h"

#include <cstring>

#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"

namespace {

// A record without secrets isn't written, so that the copy stays as it is to the last byte.
template <class Record>
bool ClearRecord(IDevMode* copy, DWORD id, void (*clear)(Record&)) {
    Record record;
    if (!ReadBlock(copy, id, record)) return false;
    Record cleared = record;
    clear(cleared);
    if (std::memcmp(&record, &cleared, sizeof(record)) == 0) return false;
    return WriteBlock(copy, id, cleared);
}

// Writing the eco record writes the layout too, of which it doesn't hold everything.
void ClearEcoPassword(IDevMode* copy) {
    LayoutOptionsData layout;
    const bool hasLayout = ReadBlock(copy, kFeatureLayoutOptions, layout);
    const bool cleared = ClearRecord<EcoPrintingData>(
        copy, kFeatureEcoPrinting, [](auto& eco) { SetFieldText(eco.Password, {}); });
    if (cleared && hasLayout) WriteBlock(copy, kFeatureLayoutOptions, layout);
}

}  // namespace

void ClearSecretFields(IDevMode* copy) {
    ClearRecord<JobAccountingData>(copy, kFeatureJobAccounting, [](auto& accounting) {
        SetFieldText(accounting.Password, {});
        SetFieldText(accounting.PinCode, {});
    });
    ClearRecord<PrintHoldData>(copy, kFeaturePrintHold,
                               [](auto& job) { SetFieldText(job.Password, {}); });
    ClearRecord<PrintModeData>(copy, kFeaturePrintMode,
                               [](auto& job) { SetFieldText(job.Password, {}); });
    ClearEcoPassword(copy);
}
