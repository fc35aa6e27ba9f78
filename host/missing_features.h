// A queue also gets DEVMODEs that were made for another model: by programs, and by itself if it is
// universal.
#pragma once

#include <vector>

#include "platform/types/basic_types.h"

class CDevModeStates;
class IDevMode;

// What the model lacks takes its defaults: no page would show another value, or take it away.
void ResetMissingFeatures(CDevModeStates& settings, IDevMode& defaults);
// For settings of another model: these options are this printer's, and no list would show a value
// that only the other one offers.
void TakeModelFrom(CDevModeStates& settings, IDevMode& defaults, const std::vector<DWORD>& options);
