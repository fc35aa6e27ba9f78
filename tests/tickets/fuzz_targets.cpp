/*
 * Turns arbitrary bytes into a ticket or into settings, sends them through the entry points and
 * returns the faults as text, one to a line. Both ways meet in ReadOver, which converts a ticket
 * over given settings and checks the size of the result. An empty string means that nothing was
 * found.
 */
#include "tests/tickets/fuzz_targets.h"

#include "tests/tickets/schema_check.h"

namespace {

// Colour matching tells a value that has no name by a feature without an option.
bool IsNamelessMatching(const std::string& fault) {
    for (const std::string feature :
         {"ICMSetting", "RGBColor", "RegionalTable", "RGBColorSimulator"})
        if (fault == "0 options: psf:Feature ns0000:Document" + feature) return true;
    return false;
}

// The root's own attributes stay as a client wrote them.
std::string ListFaults(const Document& ticket) {
    std::string faults;
    // Collects the faults that remain after those two exceptions, so a caller can take an empty
    // text for success.
    for (const std::string& fault : SchemaFaults(ticket.Get(), "PrintTicket"))
        if (!fault.starts_with("no version") && !IsNamelessMatching(fault)) faults += fault + "\n";
    return faults;
}

const DEVMODEW* AsDevMode(std::span<const BYTE> bytes) {
    return reinterpret_cast<const DEVMODEW*>(bytes.data());
}

}  // namespace

std::string FuzzTargets::ReadOver(const Document& ticket, std::span<const BYTE> settings) {
    DWORD size = 0;
    DEVMODEW* output = nullptr;
    const HRESULT result = core.PSConvertPrintTicketToDevMode(printer.handle, ticket.Get(),
                                                              static_cast<DWORD>(settings.size()),
                                                              AsDevMode(settings), &size, &output);
    if (FAILED(result)) return "a ticket isn't read\n";
    const bool isWhole = CheckDevModeBytes(output, size) != nullptr;
    CoTaskMemFree(output);
    return isWhole ? "" : "settings are cut\n";
}

std::string FuzzTargets::ReadTicket(std::span<const BYTE> bytes) {
    const Document ticket =
        LoadDocument({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    // Reading comes first because validation may rewrite the ticket, and the bytes are to be met
    // as they came. The faults are listed only after a validation that succeeds.
    const std::string fault = ReadOver(ticket, m_defaults);
    const bool isTicket = SUCCEEDED(core.PSValidatePrintTicket(printer.handle, ticket.Get()));
    return isTicket ? fault + ListFaults(ticket) : fault;
}

std::string FuzzTargets::WriteSettings(std::span<const BYTE> bytes) {
    const Document ticket = NewTicket();
    const HRESULT result = core.PSConvertDevModeToPrintTicket(
        printer.handle, static_cast<DWORD>(bytes.size()), AsDevMode(bytes), ticket.Get());
    // Refusing odd settings is a proper answer and no finding. Those that were accepted must also
    // serve as the base for reading their own ticket.
    return FAILED(result) ? "" : ListFaults(ticket) + ReadOver(ticket, bytes);
}
