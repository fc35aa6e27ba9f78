// The one way by which a program starts: through the machine's table.
#pragma once

#include <memory>

#include "platform/machine/handles.h"
#include "platform/machine/machine.h"

// Null, and last error 2, for a program that isn't in the table.
std::shared_ptr<SystemObject> StartTableProgram(ProgramStart start);
