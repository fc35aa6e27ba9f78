/*
 * Answers questions about time from the machine's clock record, which either runs or stands. While
 * it runs, its ticks and utc are added to the host's steady and system clocks; while it stands,
 * they are the time itself. AdvanceClock can therefore add to the same fields in both cases. Dates
 * are converted by way of milliseconds since 1970.
 */
#include "platform/machine/clock.h"

#include <time.h>

#include <chrono>

#include "platform/machine/machine.h"

using namespace std::chrono;

namespace {

constexpr sys_days kFileTimeStart = year{1601} / 1 / 1;

LONGLONG UtcMilliseconds() {
    const ClockFacts& clock = ThisMachine().clock;
    if (!clock.running) return clock.utc;
    return clock.utc + floor<milliseconds>(system_clock::now().time_since_epoch()).count();
}

milliseconds LocalOffset(LONGLONG utc) {
    // An offset in the record wins over the host's time zone. Otherwise the host's offset at that
    // very moment counts, with summer time if it applies.
    if (const auto& offset = ThisMachine().clock.utcToLocal) return minutes{*offset};
    const time_t seconds = utc / 1000;
    tm local{};
    localtime_r(&seconds, &local);
    return std::chrono::seconds{local.tm_gmtoff};
}

SYSTEMTIME ToSystemTime(milliseconds sinceEpoch) {
    const sys_time<milliseconds> time{sinceEpoch};
    // floor also works before 1970: -1 ms falls on 31 December 1969 and leaves 23:59:59.999, where
    // cutting towards zero would give a negative time of day.
    const sys_days day = floor<days>(time);
    const year_month_day date{day};
    const hh_mm_ss clock{time - day};
    return {static_cast<WORD>(int{date.year()}),
            static_cast<WORD>(unsigned{date.month()}),
            static_cast<WORD>(weekday{day}.c_encoding()),
            static_cast<WORD>(unsigned{date.day()}),
            static_cast<WORD>(clock.hours().count()),
            static_cast<WORD>(clock.minutes().count()),
            static_cast<WORD>(clock.seconds().count()),
            static_cast<WORD>(clock.subseconds().count())};
}

std::optional<sys_time<milliseconds>> FromSystemTime(const SYSTEMTIME& time) {
    const year_month_day date = year{time.wYear} / time.wMonth / time.wDay;
    // Refuses dates such as 30 February, and those before 1601, whose file time would be negative.
    // The day of the week isn't looked at.
    const bool valid = date.ok() && sys_days{date} >= kFileTimeStart && time.wHour < 24 &&
                       time.wMinute < 60 && time.wSecond < 60 && time.wMilliseconds < 1000;
    if (!valid) return std::nullopt;
    return sys_days{date} + hours{time.wHour} + minutes{time.wMinute} + seconds{time.wSecond} +
           milliseconds{time.wMilliseconds};
}

}  // namespace

ULONGLONG GetTickCount64() {
    const ClockFacts& clock = ThisMachine().clock;
    if (!clock.running) return clock.ticks;
    return clock.ticks + floor<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

DWORD GetTickCount() {
    return static_cast<DWORD>(GetTickCount64());
}

void GetSystemTime(SYSTEMTIME* time) {
    *time = ToSystemTime(milliseconds{UtcMilliseconds()});
}

void GetLocalTime(SYSTEMTIME* time) {
    const LONGLONG utc = UtcMilliseconds();
    *time = ToSystemTime(milliseconds{utc} + LocalOffset(utc));
}

BOOL SystemTimeToFileTime(const SYSTEMTIME* time, FILETIME* fileTime) {
    const auto moment = FromSystemTime(*time);
    if (!moment) return FALSE;
    // A file time counts steps of 100 ns, 10,000 to the millisecond: one second after the start of
    // 1601 is 10,000,000.
    const ULONGLONG steps = duration_cast<milliseconds>(*moment - kFileTimeStart).count() * 10'000;
    *fileTime = {static_cast<DWORD>(steps), static_cast<DWORD>(steps >> 32)};
    return TRUE;
}

LONG CompareFileTime(const FILETIME* first, const FILETIME* second) {
    const auto steps = [](const FILETIME& time) {
        return ULONGLONG{time.dwHighDateTime} << 32 | time.dwLowDateTime;
    };
    // The difference of two truths: 1 - 0 for later, 0 - 1 for earlier, 0 - 0 for equal.
    return (steps(*first) > steps(*second)) - (steps(*first) < steps(*second));
}

void AdvanceClock(DWORD milliseconds) {
    ThisMachine().clock.ticks += milliseconds;
    ThisMachine().clock.utc += milliseconds;
}

void StopClock(const SYSTEMTIME& utc) {
    // Read before the record is replaced, so that ticks stand where they were and don't jump back.
    const ULONGLONG ticks = GetTickCount64();
    // Throws for a date that doesn't exist, with the clock still unchanged.
    const auto moment = FromSystemTime(utc).value();
    ThisMachine().clock = {false, ticks, moment.time_since_epoch().count(), 0};
}
