// Which window owns a dialog that the host asks for.
#include "entry/dialog_owner.h"
#include "platform/windows/input.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/probe_window.h"

namespace {

// Checks that a dialog of the host is owned by the foreground window, and by none if that window's
// program has 32 bits or can't be asked. One window goes through the cases while the simulated
// machine changes what it says of its process.
class DialogOwner : public KitTest {};

TEST_F(DialogOwner, IsTheUsersWindowUnlessItsProgramHas32Bits) {
    EXPECT_EQ(OwnerWindowForHostDialog(), nullptr);
    ProbeWindow program("program");
    program.Open(nullptr, {0, 0, 100, 100}, 0, WS_POPUP | WS_VISIBLE);
    SetForegroundWindow(program);
    EXPECT_EQ(OwnerWindowForHostDialog(), program.m_hWnd);

    machine->otherProcesses = {{program, true, true}};
    EXPECT_EQ(OwnerWindowForHostDialog(), nullptr);
    // The process entry from above still stands; the missing function alone brings the window back
    // as owner.
    machine->isWow64ProcessMissing = true;
    EXPECT_EQ(OwnerWindowForHostDialog(), program.m_hWnd) << "on a system without such programs";
    machine->otherProcesses = {{program, false, false}};
    EXPECT_EQ(OwnerWindowForHostDialog(), nullptr) << "nobody may ask";
}

}  // namespace
