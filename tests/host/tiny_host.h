// A host with two tiny printers; the second one is a layer over the first.
#pragma once

#include <gmock/gmock.h>

#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "host/host_control.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/machine.h"
#include "platform/values/value_store.h"

// Stands before the host, which fills it.
struct EmptyStore {
    EmptyStore() { ValueStore::Shared().UseMemory(); }
};

class TinyHost : public testing::Test {
protected:
    void TearDown() override { EXPECT_THAT(control.Leaks(), testing::IsEmpty()); }

    CDevModeHolder Settings() { return CDevModeHolder(host.CreateDevMode(&tiny, nullptr, false)); }

    EmptyStore store;
    MachineScope machine;
    CoreHost host{PROJECT_FOLDER "/tests/host/printers"};
    HostControl control{host};
    PrinterConfigurator& tiny = *host.FindPrinter(u"tiny");
    PrinterConfigurator& tiny2 = *host.FindPrinter(u"Tiny Two");
};
