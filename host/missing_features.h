// A universal queue gets DEVMODEs that were made while it stood for another model.
#pragma once

class CDevModeStates;
class IDevMode;

// What the model lacks takes its defaults: no page would show another value, or take it away.
void ResetMissingFeatures(CDevModeStates& settings, IDevMode& defaults);
