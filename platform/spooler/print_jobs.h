// Documents sent to a printer as they are, and what became of them.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

struct DOC_INFO_1W {
    LPWSTR pDocName;
    LPWSTR pOutputFile;
    LPWSTR pDatatype;
};

// Level 1. Answers the job's number, 0 on failure. A printer handle has one document at a time.
DWORD StartDocPrinterW(HANDLE printer, DWORD level, BYTE* document);
BOOL WritePrinter(HANDLE printer, const void* data, DWORD size, DWORD* written);
BOOL EndDocPrinter(HANDLE printer);

struct PrintJob {
    std::u16string queue;
    std::u16string name;
    std::u16string dataType;
    std::vector<BYTE> bytes;
};

// The jobs that were ended, oldest first, since the last call.
std::vector<PrintJob> TakeFinishedJobs();
