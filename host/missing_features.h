// A queue also gets DEVMODEs that were made for another model: by programs, and by itself if it is
// universal.
#pragma once

class CDevModeStates;
class IDevMode;

// What the model lacks takes its defaults: no page would show another value, or take it away.
void ResetMissingFeatures(CDevModeStates& settings, IDevMode& defaults);
