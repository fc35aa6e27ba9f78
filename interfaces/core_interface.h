// What the driver offers its host: the core object and the print-ticket operations.
//
// The module exports three functions by name. The loader calls DllMain. BOOL
// CoreInitialize(ICoreHost*) binds the module: the host gets the core through RegisterCore. FALSE
// means that there is no host, or no library of icons; the driver then works without these. BOOL
// CoreRelease() lets go of the host, once its sheets are closed. The core stays the module's own
// and lives until the module is unloaded.
//
// All work runs on the caller's thread, with the printer's configurator locked.
#pragma once

#include "platform/types/structures.h"

struct PROPSHEETUI_INFO;
class IXMLDOMDocument2;

// Conversions between the driver's DEVMODE and the documents of the public print schema, which are
// the caller's. E_INVALIDARG: something is missing, or the DEVMODE is shorter than the printer's
// defaults. E_OUTOFMEMORY: the printer has no configurator that loads.
class IPrintTicketCore {
public:
    // Writes the ticket anew; its document element stays.
    virtual HRESULT PSConvertDevModeToPrintTicket(HANDLE printer, DWORD size,
                                                  const DEVMODEW* devMode,
                                                  IXMLDOMDocument2* ticket) = 0;
    // The output buffer is the caller's and goes back with CoTaskMemFree.
    virtual HRESULT PSConvertPrintTicketToDevMode(HANDLE printer, IXMLDOMDocument2* ticket,
                                                  DWORD inputSize, const DEVMODEW* input,
                                                  DWORD* outputSize, DEVMODEW** output) = 0;
    // Without a ticket: for the defaults. Fills the document that is given, else makes one.
    virtual HRESULT PSGetPrintCapabilities(HANDLE printer, IXMLDOMDocument2* ticket,
                                           IXMLDOMDocument2** capabilities) = 0;
    // Writes the ticket anew, with settings that go together, and answers S_PT_NO_CONFLICT.
    virtual HRESULT PSValidatePrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) = 0;
    virtual HRESULT PSCheckPrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) = 0;

protected:
    ~IPrintTicketCore() = default;
};

// What the host can have shown outside of the sheets. For the two questions about an overlay the
// parameter is the image's name with UIShowMessage, and the job's DEVMODE with ShowConfirmDlg.
enum HostDialogType : DWORD {
    kDialogOverlayCreated = 0,
    kDialogManualDuplex = 1,
    kDialogOverlayLoaded = 2,
    kDialogEcoPrinting = 3,   // ShowConfirmDlg alone, with EcoConfirmData
    kDialogPrinterAdded = 4,  // UIShowMessage alone, as is the next
    kDialogPrinterAddedTwice = 5,
};

class ICore {
public:
    virtual IPrintTicketCore* GetPrintTicketCore() = 0;
    // The print system's callbacks of the two sheets, handed on as they come. The last arguments of
    // a document go to IDevMode::StoreDocumentData.
    virtual LONG DevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter) = 0;
    virtual LONG DocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter,
                                        LONG_PTR documentDataArg1, LONG_PTR documentDataArg2) = 0;
    // Both answer the button that the user pressed, or -1 when there is nothing to show.
    virtual LONG UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) = 0;
    virtual LONG ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) = 0;
    // For the module itself. Bit 0 also frees the object.
    virtual void Destroy(DWORD flags) = 0;

protected:
    ~ICore() = default;
};
