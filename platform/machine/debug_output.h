// The debugger's output. Its lines are kept in the machine's record.
#pragma once

#include "platform/types/basic_types.h"

void OutputDebugStringW(LPCWSTR line);
