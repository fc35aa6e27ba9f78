// What each setting is called in documents.
#pragma once

#include "platform/types/basic_types.h"
#include "printticket/option_converters.h"

class CPSMap {
public:
    // Null for settings that documents don't know.
    static const PSKeyword* GetPrintSchemaName(DWORD featureId);
    // Null for settings whose options don't come from a fixed table.
    static const CDMOptionConverter* GetConverter(DWORD featureId);
};
