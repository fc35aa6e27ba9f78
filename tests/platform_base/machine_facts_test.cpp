// The clock, the locale, and what else of the machine a test sets.
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/machine/clipboard.h"
#include "platform/machine/clock.h"
#include "platform/machine/installed_fonts.h"
#include "platform/machine/last_error.h"
#include "platform/machine/locale.h"
#include "platform/machine/machine.h"
#include "platform/machine/memory.h"
#include "platform/machine/threads.h"
#include "platform/types/arithmetic.h"

TEST(MachineFacts, OneClockDrivesAllTimes) {
    // Kept from outside the inner block, to show at the end that the scope has put the old machine
    // back.
    const std::u16string before = ThisMachine().modulePath;
    {
        MachineScope machine;
        machine->modulePath = u"other";
        // A tenth of a second before the end of a leap day, so the next 100 milliseconds change
        // each part of the date but the year.
        StopClock({.wYear = 2024,
                   .wMonth = 2,
                   .wDay = 29,
                   .wHour = 23,
                   .wMinute = 59,
                   .wSecond = 59,
                   .wMilliseconds = 900});
        // The counter is 16 steps from its end. After 100 it stands at 84, and the unsigned
        // difference is still 100.
        machine->clock.ticks = 0xFFFFFFF0;
        machine->clock.utcToLocal = 90;
        const DWORD start = GetTickCount();
        AdvanceClock(100);
        EXPECT_EQ(GetTickCount() - start, 100u);  // across the wrap

        SYSTEMTIME utc;
        SYSTEMTIME local;
        GetSystemTime(&utc);
        GetLocalTime(&local);
        // Month and day are joined into one number: 301 is the first of March. Days of the week
        // count from Sunday as 0, so 5 is Friday.
        EXPECT_EQ(utc.wMonth * 100 + utc.wDay, 301);
        EXPECT_EQ(utc.wDayOfWeek, 5);
        EXPECT_EQ(utc.wHour * 100 + utc.wMinute, 0);
        // Local time is 90 minutes ahead of the midnight in UTC, so 1:30.
        EXPECT_EQ(local.wHour * 100 + local.wMinute, 130);

        WCHAR text[260];
        // The count includes the closing zero: ten characters and one more, and below eight and
        // one more.
        EXPECT_EQ(
            GetDateFormatW(LOCALE_USER_DEFAULT, LOCALE_NOUSEROVERRIDE, &local, nullptr, text, 260),
            11);
        EXPECT_EQ(std::u16string_view(text), u"01/03/2024");
        EXPECT_EQ(
            GetTimeFormatW(LOCALE_USER_DEFAULT, LOCALE_NOUSEROVERRIDE, &local, nullptr, text, 260),
            9);
        EXPECT_EQ(std::u16string_view(text), u"01:30:00");

        FILETIME now;
        FILETIME later;
        // One millisecond is the smallest step that SYSTEMTIME can show, and it must survive the
        // conversion.
        AdvanceClock(1);
        SYSTEMTIME next;
        GetSystemTime(&next);
        ASSERT_TRUE(SystemTimeToFileTime(&utc, &now) && SystemTimeToFileTime(&next, &later));
        EXPECT_EQ(CompareFileTime(&now, &later), -1);
        EXPECT_EQ(CompareFileTime(&later, &now), 1);
        // 2023 has no 29 February, so the date is refused rather than moved to March.
        const SYSTEMTIME impossible{.wYear = 2023, .wMonth = 2, .wDay = 29};
        EXPECT_FALSE(SystemTimeToFileTime(&impossible, &now));
    }
    EXPECT_EQ(ThisMachine().modulePath, before);
    EXPECT_TRUE(ThisMachine().clock.running);
}

TEST(MachineFacts, LocaleIsText) {
    MachineScope machine;
    machine->userLocale.decimalSeparator = u",";
    machine->systemLocale.country = u"";
    WCHAR text[4];
    // The answer counts the closing zero, so a comma gives 2. An empty value, as the system's
    // country below, gives 0 and not 1.
    EXPECT_EQ(GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_SDECIMAL, text, 4), 2);
    EXPECT_EQ(std::u16string_view(text), u",");
    EXPECT_EQ(GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_ICOUNTRY, text, 4), 3);
    EXPECT_EQ(GetLocaleInfoW(LOCALE_SYSTEM_DEFAULT, LOCALE_ICOUNTRY, text, 4), 0);
    EXPECT_EQ(GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_IDEFAULTLANGUAGE, text, 4), 0);  // no room
}

TEST(MachineFacts, ClipboardIsHeldByOneAtATime) {
    MachineScope machine;
    EXPECT_TRUE(OpenClipboard(nullptr));
    // Even the one who holds the clipboard can't open it a second time.
    EXPECT_FALSE(OpenClipboard(nullptr));
    EXPECT_FALSE(GetClipboardData(CF_UNICODETEXT));
    machine->clipboard.text = u"pasted";
    EXPECT_EQ(std::u16string_view(static_cast<LPCWSTR>(GetClipboardData(CF_UNICODETEXT))),
              u"pasted");
    EXPECT_TRUE(CloseClipboard());
    // Stands for another program that holds it: opening fails although it was closed here.
    machine->clipboard.busy = true;
    EXPECT_FALSE(OpenClipboard(nullptr));
}

TEST(MachineFacts, BlocksAreCountedAndGrownWithZeros) {
    LPWSTR text = nullptr;
    constexpr DWORD kFlags = FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM;
    // With this flag the function makes the buffer itself and writes its address where the text
    // would go, hence the cast of a pointer to the pointer. The caller owns the block and frees it
    // with LocalFree, which answers null when it succeeds.
    const DWORD length = FormatMessageW(kFlags, nullptr, ERROR_INVALID_DATA, 0,
                                        reinterpret_cast<LPWSTR>(&text), 0, nullptr);
    EXPECT_EQ(std::u16string_view(text).size(), length);
    EXPECT_TRUE(std::u16string_view(text).ends_with(u"\r\n"));
    EXPECT_EQ(LocalBlockCount(), 1);
    EXPECT_FALSE(LocalFree(text));
    EXPECT_EQ(LocalBlockCount(), 0);
    EXPECT_EQ(
        FormatMessageW(kFlags, nullptr, 12345, 0, reinterpret_cast<LPWSTR>(&text), 0, nullptr), 0u);

    auto* bytes = static_cast<BYTE*>(_recalloc(nullptr, 3, 1));
    bytes[2] = 7;
    // The block grows from 3 bytes to 2000. The 7 is kept and the rest is zero, which makes 1999
    // zeros.
    bytes = static_cast<BYTE*>(_recalloc(bytes, 1000, 2));
    EXPECT_EQ(bytes[2], 7);
    EXPECT_EQ(std::count(bytes, bytes + 2000, 0), 1999);
    free(bytes);
}

TEST(MachineFacts, ThreadsEndBeforeTheirWait) {
    DWORD seen[2] = {GetCurrentThreadId(), 0};
    // It captures nothing, so it can be passed as a plain function. The array comes through the
    // parameter and lives until the wait is over.
    const auto function = [](void* parameter) -> DWORD {
        static_cast<DWORD*>(parameter)[1] = GetCurrentThreadId();
        return 1;
    };
    DWORD id = 0;
    const HANDLE thread = CreateThread(nullptr, 0, function, seen, 0, &id);
    // Only after this wait may seen[1] be read, as the other thread writes it.
    EXPECT_EQ(WaitForSingleObject(thread, INFINITE), WAIT_OBJECT_0);
    EXPECT_TRUE(CloseHandle(thread));
    EXPECT_EQ(seen[1], id);
    EXPECT_NE(seen[0], id);
    EXPECT_EQ(WaitForSingleObject(thread, INFINITE), WAIT_FAILED);
}

TEST(MachineFacts, FontsAreNamedOnce) {
    const std::vector<std::u16string> fonts = InstalledFontFaces();
    EXPECT_EQ(std::ranges::count(fonts, u"DejaVu Sans Condensed"), 1);
    // A LOGFONT has room for 32 characters with the closing zero, so longer names could not be
    // used.
    for (const std::u16string& face : fonts) EXPECT_LT(face.size(), 32u);
    MachineScope machine;
    machine->fonts = {u"Only"};
    EXPECT_EQ(InstalledFontFaces().size(), 1u);
}

TEST(MulDiv, RoundsHalvesAwayFromZero) {
    const struct {
        int number, numerator, denominator, result;
    } rows[] = {
        {5, 1, 2, 3}, {-5, 1, 2, -3}, {5, -1, 2, -3},        {5, 1, -2, -3},
        {7, 1, 3, 2}, {1, 1, 0, -1},  {INT32_MAX, 4, 2, -1}, {INT32_MAX, 254, 254, INT32_MAX},
    };
    // The product needs more than 32 bits: INT32_MAX times 254 over 254 comes back whole. Halves
    // go away from zero, 2.5 to 3 and -2.5 to -3. A zero denominator or a result that does not fit
    // gives -1.
    for (const auto& row : rows)
        EXPECT_EQ(MulDiv(row.number, row.numerator, row.denominator), row.result);
}
