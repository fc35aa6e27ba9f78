#include "platform/machine/machine.h"

Machine& ThisMachine() {
    static Machine& machine = *new Machine;  // static destructors of a module may still ask it
    return machine;
}
