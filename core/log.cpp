/*
 * Builds log lines and sends them to the debugger, to one file, or to both. LogOpen sets these
 * targets, which the writers share, and the header's templates ask IsLogOn before they format
 * anything. Log output ends in WriteLogString, whichever function built the line. The two change
 * functions are apart from this: they fill a caller's buffer and write nothing to the log.
 */
#include "core/log.h"

#include <algorithm>
#include <cstring>

#include "core/error_text.h"
#include "platform/files/text_stream.h"
#include "platform/machine/clock.h"
#include "platform/machine/debug_output.h"
#include "platform/machine/last_error.h"
#include "platform/machine/threads.h"

namespace {

constexpr std::size_t kLongestMessage = 2047;

// A change report needs this much room for a whole line; below it only a mark is written.
constexpr DWORD kRoomForTextChange = 512;
constexpr DWORD kRoomForBinaryChange = 128;
constexpr DWORD kRoomForMark = 3;

bool toDebugger = false;

// The stream is made on first use, so even a call during the start of other globals finds it
// ready.
TextStream& LogFile() {
    static TextStream file;
    return file;
}

std::u16string Stamp() {
    SYSTEMTIME now;
    // This is UTC, so the stamps can differ from local time.
    GetSystemTime(&now);
    return Format(u"[Thread: %.4d  Time: %.2d:%.2d:%.2d:%.3d]  ", GetCurrentThreadId(), now.wHour,
                  now.wMinute, now.wSecond, now.wMilliseconds);
}

// What a text field holds: it may fill its field to the last character, without a terminator.
std::u16string_view FieldText(LPCWSTR text, DWORD length) {
    return {text, static_cast<std::size_t>(std::find(text, text + length, u'\0') - text)};
}

DWORD WriteChange(std::u16string_view line, DWORD roomForLine, LPWSTR buffer, DWORD room) {
    // With less than three characters of room the buffer stays untouched and the answer is 0.
    if (room < kRoomForMark) return 0;
    // The room must exceed the reserve: for a text change 512 gives only the mark, while 513 lets
    // the line be tried. A line can be longer than its reserve, so the copy may still fail and end
    // in the mark.
    if (room <= roomForLine || !CopyText(buffer, room, line)) {
        CopyText(buffer, room, u".");
        return 1;
    }
    return static_cast<DWORD>(line.size());
}

}  // namespace

bool LogOpen(LPCWSTR path, bool writeToDebugger) {
    toDebugger = writeToDebugger;
    // A file that is already open stays, and the new path is ignored; the debugger setting changes
    // in any case.
    if (!LogFile().IsOpen() && path) LogFile().Open(path);
    return LogFile().IsOpen();
}

void LogClose() {
    // Only the file closes. Debugger output goes on until LogOpen turns it off.
    LogFile().Close();
}

bool IsLogOn() {
    return toDebugger || LogFile().IsOpen();
}

void WriteLogString(std::u16string_view line) {
    // A view need not end in a terminator, which the debugger call requires, hence the copy.
    if (toDebugger) OutputDebugStringW(std::u16string(line).c_str());
    if (LogFile().IsOpen()) LogFile().Write(line);
}

void WriteLogLine(std::u16string_view message) {
    WriteLogString(Stamp().append(CutLogMessage(message)) + u'\n');
}

void WriteFunctionLine(std::u16string_view prefix, std::u16string_view function,
                       std::u16string_view message) {
    WriteLogString(Format(u"%s%s%s : %s\n", Stamp(), prefix, function, CutLogMessage(message)));
}

std::u16string_view CutLogMessage(std::u16string_view message) {
    return message.substr(0, kLongestMessage);
}

void LogErrorCode(DWORD code) {
    if (!IsLogOn()) return;
    const std::u16string text = GetSystemErrorText(code);
    if (text.empty()) return LogLine(u"Last error code: %d", code);
    WriteLogLine(text);
}

void LogLastError() {
    // The code is read before any logging work, which could overwrite it.
    LogErrorCode(GetLastError());
}

Logger::Logger(LPCWSTR function, bool timed) : m_function(function), m_timed(timed) {
    LogFunctionLine(u"<<< Function ", m_function, u"enter");
    if (m_timed) m_start = GetTickCount();
}

Logger::~Logger() {
    if (!m_timed) {
        LogFunctionLine(u">>> Function ", m_function, u"leave\n");
        return;
    }
    // Unsigned subtraction stays right when the tick count wraps once between start and end. 12034
    // milliseconds are written as 12.034.
    const DWORD elapsed = GetTickCount() - m_start;
    LogFunctionLine(u">>> Function ", m_function, u"leave after %d.%.3d sec.\n", elapsed / 1000,
                    elapsed % 1000);
}

DWORD FormatStringChange(LPCWSTR first, LPCWSTR second, DWORD length, LPCWSTR field, LPWSTR buffer,
                         DWORD room) {
    const std::u16string_view before = FieldText(first, length);
    const std::u16string_view after = FieldText(second, length);
    // Characters behind a terminator don't count, so leftovers after equal texts make no change.
    if (before == after) return 0;
    return WriteChange(Format(u"%s: %s -> %s\n", field, before, after), kRoomForTextChange, buffer,
                       room);
}

DWORD FormatBinaryChange(const void* first, const void* second, DWORD size, LPCWSTR field,
                         LPWSTR buffer, DWORD room) {
    if (std::memcmp(first, second, size) == 0) return 0;
    return WriteChange(Format(u"%s: binary differs\n", field), kRoomForBinaryChange, buffer, room);
}
