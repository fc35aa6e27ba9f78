// DEVMODEs as other programs hand them in: of other drivers, cut, or with words that lie.
#pragma once

#include <vector>

#include "platform/types/structures.h"

class IDevMode;

enum class ForeignDevMode {
    kPublicOnly,         // no private part
    kOtherDriver,        // a private part that isn't ours
    kShort,              // one byte less than its size words say
    kOversizedHeader,    // size words far beyond the bytes
    kUnterminatedTexts,  // text fields filled to their last character
    kOutOfRangeFields,   // each word of the private blocks 0xFFFF
};

// Made from settings of the printer.
std::vector<BYTE> MakeForeignDevMode(IDevMode& settings, ForeignDevMode kind);
