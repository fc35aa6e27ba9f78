// A host with two tiny printers; the second one is a layer over the first.
#pragma once

#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "tests/support/host_fixture.h"

class TinyHost : public HostTest {
protected:
    TinyHost() : HostTest(PROJECT_FOLDER "/tests/host/printers") {}

    CDevModeHolder Settings() { return CDevModeHolder(host.CreateDevMode(&tiny, nullptr, false)); }

    PrinterConfigurator& tiny = *host.FindPrinter(u"tiny");
    PrinterConfigurator& tiny2 = *host.FindPrinter(u"Tiny Two");
};
