// What a printer handle stands for.
#pragma once

#include <optional>
#include <string>

#include "platform/machine/handles.h"
#include "platform/machine/last_error.h"
#include "platform/spooler/print_jobs.h"

struct OpenPrinter : SystemObject {
    OpenPrinter(std::u16string name, bool write) : queue(std::move(name)), mayWrite(write) {}

    std::u16string queue;
    bool mayWrite;  // opened for it, with the rights for it
    std::optional<PrintJob> document;
};

// The answer of a call that failed.
inline BOOL Fail(DWORD error) {
    SetLastError(error);
    return FALSE;
}
