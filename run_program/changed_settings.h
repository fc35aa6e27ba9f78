// Differences between two sets of settings, in the driver's own words.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

class IConfigurator;
class IDevMode;

struct ChangedSetting {
    DWORD id;
    std::u16string words;  // "Print on both sides: Turn over the long edge"
};

std::vector<ChangedSetting> ListChanges(IConfigurator* configurator, IDevMode* before,
                                        IDevMode* after);

// "Duplex 01 00 00 00"; passwords and PINs are zeros.
std::u16string DescribeBlock(DWORD id, IDevMode* settings);
