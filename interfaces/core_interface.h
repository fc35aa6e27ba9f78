// What the driver offers its host: the core object and the print-ticket operations.
#pragma once

#include "platform/types/structures.h"

struct PROPSHEETUI_INFO;
class IXMLDOMDocument2;

// Conversions between the driver's DEVMODE and the documents of the public print schema.
class IPrintTicketCore {
public:
    virtual HRESULT PSConvertDevModeToPrintTicket(HANDLE printer, DWORD size,
                                                  const DEVMODEW* devMode,
                                                  IXMLDOMDocument2* ticket) = 0;
    // The output buffer is the caller's and goes back with CoTaskMemFree.
    virtual HRESULT PSConvertPrintTicketToDevMode(HANDLE printer, IXMLDOMDocument2* ticket,
                                                  DWORD inputSize, const DEVMODEW* input,
                                                  DWORD* outputSize, DEVMODEW** output) = 0;
    virtual HRESULT PSGetPrintCapabilities(HANDLE printer, IXMLDOMDocument2* ticket,
                                           IXMLDOMDocument2** capabilities) = 0;
    virtual HRESULT PSValidatePrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) = 0;
    virtual HRESULT PSCheckPrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) = 0;

protected:
    ~IPrintTicketCore() = default;
};

class ICore {
public:
    virtual IPrintTicketCore* GetPrintTicketCore() = 0;
    virtual LONG DevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter) = 0;
    virtual LONG DocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter,
                                        LONG_PTR documentDataArg1, LONG_PTR documentDataArg2) = 0;
    virtual LONG UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) = 0;
    virtual LONG ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) = 0;
    // Bit 0 also frees the object.
    virtual void Destroy(DWORD flags) = 0;

protected:
    ~ICore() = default;
};
