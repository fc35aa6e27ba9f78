// The program behind ./run: a host for the driver, to look at it and to try it out.
#include "run_program/command_line.h"

int main(int count, char** words) {
    return RunCall({words + 1, words + count});
}
