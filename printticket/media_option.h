// A paper type or a paper source inside an option.
#pragma once

#include <array>

#include "platform/types/basic_types.h"
#include "printticket/ps_nodes.h"

struct MediaOptionInfo {
    WORD value = 0;
    PrintSchemaName printSchemaName;
    bool valid = false;
};

// From the model; not valid for a value that it doesn't have.
MediaOptionInfo GetPaperTypeInfo(IConfigurator* configurator, WORD value);
MediaOptionInfo GetPaperSourceInfo(IConfigurator* configurator, WORD value);
MediaOptionInfo GetPaperSourceInfo(const ConfigItem* item);

// The properties of a type or source: its value and its name. Every feature calls them differently.
using MediaNames = std::array<PSKeyword, 2>;

// The value of kFeaturePaperType or kFeaturePaperSource. Where the option has none that the printer
// knows, it is the usual one.
WORD ReadMediaOption(IConfigurator* configurator, DWORD id, const CPSOption& option,
                     const MediaNames& names, WORD usual);
void WriteMediaOption(const CPSOption& option, const MediaNames& names,
                      const MediaOptionInfo& media);

// In capabilities: the properties refer to parameters, whose definitions have the type or source as
// default.
void AddMediaParameterRefs(const CPSOption& option, const MediaNames& names,
                           const MediaNames& parameters);
void WritePaperTypeParameterDefs(CPSParser& capabilities, const MediaNames& parameters,
                                 const MediaOptionInfo& type);
void WritePaperSourceParameterDefs(CPSParser& capabilities, const MediaNames& parameters,
                                   const MediaOptionInfo& source);
