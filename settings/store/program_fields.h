// Programs write the public fields of a DEVMODE as they like. Here what they wrote becomes settings
// that the printer has.
#pragma once

#include "platform/types/structures.h"

class IConfigurator;
class IDevMode;

// Takes over every field that a DEVMODE without our private part says it holds. A paper that can't
// be had leaves the one before.
void LayPublicFieldsOver(IConfigurator* configurator, IDevMode* settings, const DEVMODEW& input);

// A ticket carries a custom paper as it is, also to a computer where it isn't stored. A record that
// can't be meant as one is checked all the same.
enum class CustomPapers { kChecked, kKept };

// For whole settings of ours, in which a field without its bit keeps its value. One whose value the
// model doesn't offer takes the printer's default, and the number, measures and name of the paper
// are made to agree. The rules of validation rely on both.
void CorrectPublicFields(IConfigurator* configurator, IDevMode* settings,
                         CustomPapers customPapers = CustomPapers::kChecked);
