// The program behind ./run: a host for the driver, to look at it and to try it out.
#include "run_program/command_line.h"
#include "run_program/messages.h"
#include "run_program/user_data.h"

int main(int count, char** words) {
    const int exitCode = RunCall({words + 1, words + count});
    const bool isKept = CloseUserData();
    if (!FlushOutput()) return Fail("Standard output can't be written.");
    return exitCode == kDone && !isKept ? kFailed : exitCode;
}
