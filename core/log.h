// The driver's diagnostic log: lines for the debugger, and for a file when one is open.
//
// Nothing is formatted while the log is off. No password, PIN or settings block may go into a line.
#pragma once

#include <string_view>

#include "platform/text/wide_format.h"

// True when a file is open afterwards. The running driver gives none.
bool LogOpen(LPCWSTR path, bool toDebugger);
void LogClose();
bool IsLogOn();

void WriteLogString(std::u16string_view line);
void WriteLogLine(std::u16string_view message);  // with thread and time
void WriteFunctionLine(std::u16string_view prefix, std::u16string_view function,
                       std::u16string_view message);
// What a message of more than 2047 characters keeps.
std::u16string_view CutLogMessage(std::u16string_view message);

inline constexpr std::u16string_view kInsideFunction = u"=== Function ";

// "[Thread: 0007  Time: 09:05:01:250]  === Function CPage::OnApply : message"
template <class... Arguments>
void LogFunctionLine(std::u16string_view prefix, std::u16string_view function,
                     std::u16string_view format, const Arguments&... arguments) {
    if (IsLogOn()) WriteFunctionLine(prefix, function, Format(format, arguments...));
}

template <class... Arguments>
void LogLine(std::u16string_view format, const Arguments&... arguments) {
    if (IsLogOn()) WriteLogLine(Format(format, arguments...));
}

// Without thread and time.
template <class... Arguments>
void LogText(std::u16string_view format, const Arguments&... arguments) {
    if (!IsLogOn()) return;
    const std::u16string message = Format(format, arguments...);
    WriteLogString(std::u16string(CutLogMessage(message)) + u'\n');
}

// A piece of a line.
template <class... Arguments>
void LogRaw(std::u16string_view format, const Arguments&... arguments) {
    if (!IsLogOn()) return;
    const std::u16string message = Format(format, arguments...);
    WriteLogString(CutLogMessage(message));
}

void LogErrorCode(DWORD code);
void LogLastError();

// Marks where a function begins and ends, and how long it took. The text must outlive it.
class Logger {
public:
    explicit Logger(LPCWSTR function, bool timed = true);
    ~Logger();
    Logger(const Logger&) = delete;
    Logger& operator=(const Logger&) = delete;

private:
    LPCWSTR m_function;
    bool m_timed;
    DWORD m_start = 0;
};

// Describe a difference for a report that is put together in one buffer. Each answers how many
// characters it wrote: 0 when there is no difference, and a single "." when the room runs out.
DWORD FormatStringChange(LPCWSTR first, LPCWSTR second, DWORD length, LPCWSTR field, LPWSTR buffer,
                         DWORD room);
DWORD FormatBinaryChange(const void* first, const void* second, DWORD size, LPCWSTR field,
                         LPWSTR buffer, DWORD room);
