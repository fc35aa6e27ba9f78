/*
 * Holds the printer queues of the process and gives out handles to them. A handle stores the
 * queue's name and its right to write, not the queue itself, so GetPrinterW looks the queue up at
 * each call and shows its present fields. Once a queue is removed, its open handles fail there as
 * invalid.
 */
#include "platform/spooler/printer_queues.h"

#include <cstring>
#include <map>

#include "platform/spooler/open_printer.h"
#include "platform/text/wide_string.h"
#include "platform/text/wide_text.h"

namespace {

std::map<std::u16string, PrinterQueue, LessNoCase>& Queues() {
    // Never destroyed: printers are still asked while everything ends.
    static auto& queues = *new std::map<std::u16string, PrinterQueue, LessNoCase>;
    return queues;
}

// Puts the text at the place and moves the place behind it.
LPWSTR PutText(BYTE*& place, const std::u16string& text) {
    // The size includes the closing zero: "ab" takes 6 bytes.
    const std::size_t size = (text.size() + 1) * sizeof(WCHAR);
    std::memcpy(place, text.c_str(), size);
    place += size;
    return reinterpret_cast<LPWSTR>(place - size);
}

}  // namespace

PrinterQueue& AddPrinterQueue(PrinterQueue queue) {
    // An existing queue is overwritten in place, so pointers to it stay valid and show the new
    // fields.
    PrinterQueue& place = Queues()[queue.name];
    place = std::move(queue);
    return place;
}

PrinterQueue* FindPrinterQueue(std::u16string_view name) {
    const auto queue = Queues().find(name);
    return queue == Queues().end() ? nullptr : &queue->second;
}

// Pointers and references to the queue are dead after this.
void RemovePrinterQueue(std::u16string_view name) {
    const auto queue = Queues().find(name);
    if (queue != Queues().end()) Queues().erase(queue);
}

BOOL OpenPrinterW(LPCWSTR name, HANDLE* printer, const PRINTER_DEFAULTSW* defaults) {
    *printer = nullptr;
    const PrinterQueue* queue = FindPrinterQueue(ViewOf(name));
    if (!queue) return Fail(ERROR_INVALID_PRINTER_NAME);
    // Only the administer bit counts: PRINTER_ALL_ACCESS contains it, PRINTER_READ doesn't.
    const bool write = defaults && (defaults->DesiredAccess & PRINTER_ACCESS_ADMINISTER);
    if (write && !queue->mayWrite) return Fail(ERROR_ACCESS_DENIED);
    *printer = OpenHandle(std::make_shared<OpenPrinter>(queue->name, write));
    return TRUE;
}

BOOL ClosePrinter(HANDLE printer) {
    // The lookup comes first so that a handle of another kind is refused here and not closed.
    return FindObject<OpenPrinter>(printer) ? CloseHandle(printer) : Fail(ERROR_INVALID_HANDLE);
}

BOOL GetPrinterW(HANDLE printer, DWORD level, BYTE* info, DWORD size, DWORD* needed) {
    const auto open = FindObject<OpenPrinter>(printer);
    const PrinterQueue* queue = open ? FindPrinterQueue(open->queue) : nullptr;
    if (!queue) return Fail(ERROR_INVALID_HANDLE);
    if (level != 2 && level != 5) return Fail(ERROR_INVALID_PARAMETER);

    // The record, the settings, which must lie as aligned as the record, and the texts.
    const std::size_t record = level == 2 ? sizeof(PRINTER_INFO_2W) : sizeof(PRINTER_INFO_5W);
    // Rounded up to an even size because 2-byte characters follow: 221 bytes take 222.
    const std::size_t settings = level == 2 ? (queue->devMode.size() + 1) / 2 * 2 : 0;
    // The 2 stands for the closing zeros of both texts.
    const std::size_t texts = (queue->name.size() + queue->port.size() + 2) * sizeof(WCHAR);
    *needed = static_cast<DWORD>(record + settings + texts);
    if (!info || size < *needed) return Fail(ERROR_INSUFFICIENT_BUFFER);

    // Fields that aren't filled below read as zero or null.
    std::memset(info, 0, record);
    BYTE* place = info + record + settings;
    const LPWSTR name = PutText(place, queue->name);
    const LPWSTR port = PutText(place, queue->port);
    if (level == 5) {
        auto& record5 = *reinterpret_cast<PRINTER_INFO_5W*>(info);
        record5.pPrinterName = name;
        record5.pPortName = port;
        return TRUE;
    }
    auto& record2 = *reinterpret_cast<PRINTER_INFO_2W*>(info);
    record2.pPrinterName = name;
    record2.pPortName = port;
    // Without stored settings pDevMode stays null.
    if (settings == 0) return TRUE;
    std::memcpy(info + record, queue->devMode.data(), queue->devMode.size());
    record2.pDevMode = reinterpret_cast<DEVMODEW*>(info + record);
    return TRUE;
}
