// Compares settings feature by feature, and makes foreign ones fit for this printer.
#pragma once

#include <vector>

#include "interfaces/lists.h"
#include "platform/types/basic_types.h"

class IConfigurator;
class IDevMode;

// Over the listed features; without a list every byte counts.
bool DevModesMatch(IConfigurator* configurator, IDevMode* first, IDevMode* second,
                   const FeatureIdList* ids);

std::vector<DWORD> CollectDifferingFeatures(IConfigurator* configurator, IDevMode* first,
                                            IDevMode* second);

// Replaces values that the model doesn't offer by those of the defaults. False when it had to.
bool FitDevModeToConfiguration(IConfigurator* configurator, IDevMode* settings, IDevMode* defaults);
