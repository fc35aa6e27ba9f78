// Conversions of any bytes at all. Each answers what is wrong with the outcome, or nothing; faults
// of memory are the sanitizers' to report.
#pragma once

#include <span>

#include "tests/tickets/ticket_fixture.h"

class FuzzTargets {
public:
    FuzzTargets() { ValueStore::Shared().UseMemory(); }

    // The bytes as a print ticket, read over the defaults and validated.
    std::string ReadTicket(std::span<const BYTE> bytes);
    // The bytes as settings, written into a ticket and read back.
    std::string WriteSettings(std::span<const BYTE> bytes);

    CoreHost host{PROJECT_FOLDER "/host/printers"};
    SamplePrinter printer{host, u"c1"};
    CPrintTicketCore core;

private:
    std::string ReadOver(const Document& ticket, std::span<const BYTE> settings);

    const Bytes m_defaults = BytesOf(*printer.Defaults().Get());
};
