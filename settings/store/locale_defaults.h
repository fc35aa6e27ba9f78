// What the locale implies for a new printer: paper, unit, fonts and colours.
#pragma once

#include "platform/types/basic_types.h"

class IConfigurator;

// Both ask the system's locale where there is no user, as in a service.
WORD GetLocalePaperSize(IConfigurator* configurator);  // 0 when it can't be read
bool IsMetricLocale(IConfigurator* configurator);

// Language ids: the primary language in the low ten bits, its variant above.
DWORD GetUserLanguage();  // 0 when it can't be read
bool IsCJKUserLanguage();

// The colour table that suits the region of a language.
WORD GetDefaultRegionalTable(DWORD language);
