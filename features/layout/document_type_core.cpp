/*
 * Leaves the capabilities to the shared WORD conversion, passing on no settings.
 */
#include "features/layout/document_type_core.h"

#include "printticket/word_conversion.h"

bool CFeatureDocumentTypeCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    return WORDCapGetPC(GetConfigurator(), capabilities, GetFeatureId());
}
