/*
 * Collects the raw bytes sent to a printer handle as a job in memory. The job grows inside the
 * OpenPrinter object from StartDocPrinterW through each WritePrinter; EndDocPrinter moves it to a
 * common list, which TakeFinishedJobs empties.
 */
#include "platform/spooler/print_jobs.h"

#include <mutex>
#include <utility>

#include "platform/spooler/open_printer.h"
#include "platform/text/wide_string.h"

namespace {

// Guards the list and the counter below, but not the document of a handle.
std::mutex finished_jobs_lock;
std::vector<PrintJob> finished_jobs;
DWORD last_number = 0;

}  // namespace

DWORD StartDocPrinterW(HANDLE printer, DWORD level, BYTE* document) {
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open) return Fail(ERROR_INVALID_HANDLE);
    if (level != 1 || !document || open->document) return Fail(ERROR_INVALID_PARAMETER);
    const auto& info = *reinterpret_cast<const DOC_INFO_1W*>(document);
    open->document = PrintJob{.queue = open->queue,
                              .name = std::u16string(ViewOf(info.pDocName)),
                              .dataType = std::u16string(ViewOf(info.pDatatype)),
                              .bytes = {}};
    const std::lock_guard lock(finished_jobs_lock);
    // Counted up first, so numbers start at 1 and 0 is left for failure.
    return ++last_number;
}

BOOL WritePrinter(HANDLE printer, const void* data, DWORD size, DWORD* written) {
    *written = 0;
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open || !open->document) return Fail(ERROR_INVALID_HANDLE);
    const BYTE* bytes = static_cast<const BYTE*>(data);
    open->document->bytes.insert(open->document->bytes.end(), bytes, bytes + size);
    *written = size;
    return TRUE;
}

BOOL EndDocPrinter(HANDLE printer) {
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open || !open->document) return Fail(ERROR_INVALID_HANDLE);
    const std::lock_guard lock(finished_jobs_lock);
    finished_jobs.push_back(std::move(*open->document));
    // The move empties the job but leaves the optional set; without the reset the handle would
    // refuse its next document.
    open->document.reset();
    return TRUE;
}

std::vector<PrintJob> TakeFinishedJobs() {
    const std::lock_guard lock(finished_jobs_lock);
    return std::exchange(finished_jobs, {});
}
