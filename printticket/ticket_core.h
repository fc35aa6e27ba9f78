// The only way by which print tickets and print capabilities enter or leave the driver.
#pragma once

#include "interfaces/core_interface.h"

// Has no data members; every call finds and locks the configurator of the printer it is given.
class CPrintTicketCore final : public IPrintTicketCore {
public:
    HRESULT PSConvertDevModeToPrintTicket(HANDLE printer, DWORD size, const DEVMODEW* devMode,
                                          IXMLDOMDocument2* ticket) override;
    // On success the caller owns the output buffer.
    HRESULT PSConvertPrintTicketToDevMode(HANDLE printer, IXMLDOMDocument2* ticket, DWORD inputSize,
                                          const DEVMODEW* input, DWORD* outputSize,
                                          DEVMODEW** output) override;
    // The ticket may be null, the capabilities pointer may not.
    HRESULT PSGetPrintCapabilities(HANDLE printer, IXMLDOMDocument2* ticket,
                                   IXMLDOMDocument2** capabilities) override;
    // Rewrites the ticket in place, unlike PSCheckPrintTicket, which only looks for content.
    HRESULT PSValidatePrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) override;
    HRESULT PSCheckPrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) override;
};
