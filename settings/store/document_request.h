// Which settings a property sheet starts from, and how they get back to its caller.
#pragma once

#include <memory>

#include "platform/types/structures.h"

class CDevModeHolder;
class IConfigurator;
class IDevMode;

// The settings that the caller gave, else the printer's, else its defaults. A DEVMODE that has only
// the public part is laid over the printer's settings; public fields that the model doesn't offer
// are corrected. False, with the last error set, when there is no object at all. The flag tells
// whether the settings are other than the defaults.
bool GetDocumentDevMode(IConfigurator* configurator, HANDLE printer, CDevModeHolder* holder,
                        const DEVMODEW* input, DWORD mode, bool* fromNonDefault);

// Copies the settings into the caller's buffer, if the request asks for it and the whole of them
// fits. False when nothing was copied.
bool CopyToCaller(IDevMode* settings, const DOCUMENTPROPERTYHEADER& header);

// What the print system knows of a queue.
class PrinterInfo2Buffer {
public:
    // Does nothing when the information is already there.
    void Load(HANDLE printer);
    const PRINTER_INFO_2W* Get() const {
        return reinterpret_cast<const PRINTER_INFO_2W*>(m_buffer.get());
    }

private:
    std::unique_ptr<BYTE[]> m_buffer;
};

// Writes a request to the log when it comes in and when it is done.
class ReportDocumentPropertySheets {
public:
    explicit ReportDocumentPropertySheets(const DOCUMENTPROPERTYHEADER* header);
    ~ReportDocumentPropertySheets();
    ReportDocumentPropertySheets(const ReportDocumentPropertySheets&) = delete;
    ReportDocumentPropertySheets& operator=(const ReportDocumentPropertySheets&) = delete;

private:
    const DOCUMENTPROPERTYHEADER* m_header;
};
