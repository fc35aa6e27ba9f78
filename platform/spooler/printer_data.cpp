/*
 * Keeps a printer's values in the shared ValueStore, in a tree named after the handle's queue, so
 * all handles to one queue see the same values. Changing them needs a handle opened for writing.
 * Errors are returned, not set as the last error.
 */
#include "platform/spooler/printer_data.h"

#include "platform/spooler/open_printer.h"
#include "platform/text/wide_string.h"
#include "platform/values/value_store.h"

namespace {

// A queue "Office" has the tree "printer: Office"; the prefix sets it apart from other trees of
// the store.
std::u16string TreeOf(const OpenPrinter& printer) {
    return u"printer: " + printer.queue;
}

}  // namespace

DWORD GetPrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name, DWORD* type, BYTE* data,
                        DWORD size, DWORD* needed) {
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open) return ERROR_INVALID_HANDLE;
    StoredValue value;
    if (const DWORD error =
            ValueStore::Shared().Read(TreeOf(*open), ViewOf(key), ViewOf(name), value))
        return error;
    if (type) *type = value.type;
    // Type and size are told before the copy is tried, so a caller that gets ERROR_MORE_DATA knows
    // how much room to bring.
    if (needed) *needed = static_cast<DWORD>(value.bytes.size());
    return value.CopyTo(data, size) ? ERROR_SUCCESS : ERROR_MORE_DATA;
}

DWORD SetPrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name, DWORD type, const BYTE* data,
                        DWORD size) {
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open) return ERROR_INVALID_HANDLE;
    if (!open->mayWrite) return ERROR_ACCESS_DENIED;
    return ValueStore::Shared().Write(TreeOf(*open), ViewOf(key), ViewOf(name), type, {data, size});
}

DWORD DeletePrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name) {
    const auto open = FindObject<OpenPrinter>(printer);
    if (!open) return ERROR_INVALID_HANDLE;
    if (!open->mayWrite) return ERROR_ACCESS_DENIED;
    return ValueStore::Shared().Delete(TreeOf(*open), ViewOf(key), ViewOf(name));
}
