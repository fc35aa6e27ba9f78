// Settings that are one number, with an item of the model for each value: in tickets and
// capabilities.
//
// A feature's name in the document is that of the keyword map, unless another one is given. The
// same holds for the scored property that carries the value.
#pragma once

#include <optional>

#include "platform/types/basic_types.h"
#include "printticket/ps_nodes.h"

class IDevMode;

// False, and nothing stored, when the ticket doesn't choose a value of the setting.
bool WORDCapConvertPTToDM(IConfigurator* configurator, CPSParser* ticket, IDevMode* target,
                          DWORD id, const PSKeyword* feature = nullptr);
bool WORDCapConvertPTToWORD(IConfigurator* configurator, CPSParser* ticket, WORD* value, DWORD id,
                            const PSKeyword* feature = nullptr);

// Puts the feature anew. False for a value that neither the model nor the keyword map names: the
// ticket then doesn't have the feature.
bool WORDCapConvertDMToPT(IConfigurator* configurator, IDevMode* source, CPSParser* ticket,
                          DWORD id, const PSKeyword* feature = nullptr,
                          const PSKeyword* valueProperty = nullptr);
bool WORDCapConvertWORDToPT(IConfigurator* configurator, WORD value, CPSParser* ticket, DWORD id,
                            const PSKeyword* feature = nullptr,
                            const PSKeyword* valueProperty = nullptr);

// The feature with an option for each item that the settings offer, or for all without settings.
// False when the model doesn't have the setting.
bool WORDCapGetPC(IConfigurator* configurator, CPSParser* capabilities, DWORD id,
                  IDevMode* settings = nullptr, const PSKeyword* feature = nullptr,
                  const PSKeyword* valueProperty = nullptr);

// Appends only the options. Values can be moved by an offset, so that two settings share a feature.
bool AppendValueOptions(IConfigurator* configurator, const CPSFeature& feature, DWORD id,
                        IDevMode* settings, const PSKeyword* valueProperty = nullptr,
                        int offset = 0);
