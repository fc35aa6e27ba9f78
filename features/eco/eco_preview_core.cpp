#include "features/eco/eco_preview_core.h"

#include "blocks/block_access.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/word_conversion.h"

bool CFeatureEcoPreviewCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    return ticket && target &&
           WORDCapConvertPTToDM(GetConfigurator(), ticket, target, GetFeatureId());
}

bool CFeatureEcoPreviewCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    return source && ticket &&
           WORDCapConvertDMToPT(GetConfigurator(), source, ticket, GetFeatureId());
}

// All kinds, whichever the model has.
bool CFeatureEcoPreviewCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature =
        capabilities->RecreateOffer(*GetPrintSchemaName(), GetDescription().text);
    const CDMOptionConverter& kinds = *CPSMap::GetConverter(GetFeatureId());
    for (const DMOption& kind : kinds) {
        const CPSOption option = CPSOption::CreateConstrained(*capabilities, kind.keyword);
        AddScoredInt(option, {kinds.GetValueName(), true}, kind.value);
        feature.AppendChild(option);
    }
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureEcoPreviewCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const WORD kind = ReadBlock<WORD>(second, GetFeatureId());
    return kind == ReadBlock<WORD>(first, GetFeatureId()) ? u"" : GetOnOffText(kind != 0);
}
