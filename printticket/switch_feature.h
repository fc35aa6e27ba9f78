// Settings that are on or off, as features of the driver's own with the options "On" and "Off".
#pragma once

#include <optional>

#include "printticket/ps_nodes.h"

inline constexpr PSKeyword kOn = Private(u"On");
inline constexpr PSKeyword kOff = Private(u"Off");

// Nothing when no option is chosen, or one that isn't the driver's own.
std::optional<bool> ReadSwitch(const CPSFeature& feature);
CPSFeature CreateSwitch(CPSParser& ticket, PSKeyword name, bool on);
// For capabilities, with both options.
CPSFeature CreateSwitchOffer(CPSParser& capabilities, PSKeyword name);
