#include "platform/machine/last_error.h"

#include <algorithm>

#include "platform/machine/memory.h"
#include "platform/text/wide_format.h"

namespace {

thread_local DWORD lastError = ERROR_SUCCESS;

constexpr struct {
    DWORD code;
    LPCWSTR text;
} kErrorTexts[] = {
    {ERROR_FILE_NOT_FOUND, u"The file, key or value was not found.\r\n"},
    {ERROR_PATH_NOT_FOUND, u"The folder was not found.\r\n"},
    {ERROR_ACCESS_DENIED, u"Access was denied.\r\n"},
    {ERROR_INVALID_HANDLE, u"The handle is not valid.\r\n"},
    {ERROR_NOT_ENOUGH_MEMORY, u"There is not enough memory.\r\n"},
    {ERROR_BAD_ENVIRONMENT, u"The environment is not correct.\r\n"},
    {ERROR_INVALID_DATA, u"The data is not valid.\r\n"},
    {ERROR_WRITE_FAULT, u"The data could not be written.\r\n"},
    {ERROR_READ_FAULT, u"The data could not be read.\r\n"},
    {ERROR_INVALID_PARAMETER, u"A parameter is not correct.\r\n"},
    {ERROR_MORE_DATA, u"There is more data than fits.\r\n"},
    {DWORD(E_FAIL), u"The call failed.\r\n"},
    {DWORD(E_OUTOFMEMORY), u"There is not enough memory.\r\n"},
    {DWORD(E_INVALIDARG), u"An argument is not valid.\r\n"},
    {DWORD(REGDB_E_CLASSNOTREG), u"The class is not registered.\r\n"},
};

}  // namespace

DWORD GetLastError() {
    return lastError;
}
void SetLastError(DWORD code) {
    lastError = code;
}

DWORD FormatMessageW(DWORD flags, const void*, DWORD code, DWORD, LPWSTR text, DWORD, void*) {
    constexpr DWORD kNeeded = FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM;
    const auto found =
        std::ranges::find(kErrorTexts, code, [](const auto& row) { return row.code; });
    if ((flags & kNeeded) != kNeeded || found == std::end(kErrorTexts)) return 0;
    const std::u16string_view message = found->text;
    const auto buffer = static_cast<LPWSTR>(LocalAlloc(0, (message.size() + 1) * sizeof(WCHAR)));
    if (!buffer) return 0;
    CopyText(buffer, message.size() + 1, message);
    *reinterpret_cast<LPWSTR*>(text) = buffer;
    return static_cast<DWORD>(message.size());
}
