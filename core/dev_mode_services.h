// Obtains, compares and copies settings objects. The caller owns what is returned, usually in a
// CDevModeHolder.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/types/structures.h"

class IConfigurator;
class IDevMode;

// The one check of bytes from outside (registry, files, tickets, applications) that claim to be a
// DEVMODE: null unless they hold all that its size words promise.
const DEVMODEW* CheckDevModeBytes(const void* bytes, std::size_t length);

// Null without a host, or when it refuses.
IDevMode* CreateDevMode(IConfigurator* configurator, const DEVMODEW* devMode, bool useDefault);
IDevMode* CreateDevModeObject(IConfigurator* configurator);  // the driver's own defaults

// A copy of the DEVMODE, else the printer's defaults, else the driver's own: with the data that the
// printer and the user keep outside of a DEVMODE.
IDevMode* AcquireDevMode(IConfigurator* configurator, const DEVMODEW* devMode, bool useDefault);
IDevMode* AcquireDefaultDevMode(IConfigurator* configurator);

namespace PrinterData {
// The printer's defaults, validated. Calls that follow one another closely share the work.
IDevMode* GetDefaultDM(IConfigurator* configurator);
}  // namespace PrinterData

void ApplyDevModeData(IConfigurator* configurator, IDevMode* devMode, bool force);
bool ApplyPrinterDataToDevMode(IConfigurator* configurator, IDevMode* devMode, bool force);

// A queue that can change its printer model.
bool HasXldPrinterModel(IConfigurator* configurator);

bool IsSameDevMode(IDevMode* first, IDevMode* second);

// The bytes of a feature's block; none when the feature has no value.
std::vector<BYTE> ReadFeatureBlock(DWORD id, IDevMode* devMode);
int CompareFeatureData(DWORD id, IDevMode* first, IDevMode* second);  // as memcmp answers

// The size that the target took, or 0 when the source has no value for the feature; the target
// then stays as it is, but for tray options, which become none.
DWORD CopyFeatureData(DWORD id, IDevMode* target, IDevMode* source);
