// What every test of the driver starts from: an empty store, a machine, and a host on both. At the
// end the host must have got back all that it lent.
#pragma once

#include <gmock/gmock.h>

#include "host/host_control.h"
#include "platform/machine/machine.h"
#include "platform/values/value_store.h"

// Stands before a host, which fills the store.
struct EmptyStore {
    EmptyStore() { ValueStore::Shared().UseMemory(); }
};

class HostTest : public testing::Test {
protected:
    explicit HostTest(const char* printers = PROJECT_FOLDER "/host/printers") : host(printers) {}
    void TearDown() override { EXPECT_THAT(control.Leaks(), testing::IsEmpty()); }

    EmptyStore store;
    MachineScope machine;
    CoreHost host;
    HostControl control{host};
};
