/*
 * Hands the print ticket conversions of a one-number feature to the shared WORDCap functions,
 * which get the configurator and the feature's id. Only the comparison of two settings is worked
 * out here.
 */
#include "framework/radio_core.h"

#include "blocks/block_access.h"
#include "printticket/word_conversion.h"

bool CFeatureRadioCapCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    return WORDCapConvertPTToDM(GetConfigurator(), ticket, target, GetFeatureId());
}

bool CFeatureRadioCapCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    return WORDCapConvertDMToPT(GetConfigurator(), source, ticket, GetFeatureId());
}

bool CFeatureRadioCapCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    return WORDCapGetPC(GetConfigurator(), capabilities, GetFeatureId());
}

std::u16string CFeatureRadioCapCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    // The answer describes the second settings' value. It stays empty when both are equal or the
    // second settings don't offer that value.
    const WORD value = ReadBlock<WORD>(second, GetFeatureId());
    if (value == ReadBlock<WORD>(first, GetFeatureId())) return {};
    return IsOffered(second, value) ? DescribeValue(value) : std::u16string();
}
