#include "platform/machine/locale.h"

#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/text/wide_format.h"

namespace {

const std::u16string* FindFact(const LocaleFacts& locale, LCTYPE type) {
    switch (type & ~LOCALE_NOUSEROVERRIDE) {
        case LOCALE_ICOUNTRY:
            return &locale.country;
        case LOCALE_IDEFAULTLANGUAGE:
            return &locale.language;
        case LOCALE_SDECIMAL:
            return &locale.decimalSeparator;
        case LOCALE_IPAPERSIZE:
            return &locale.paper;
        default:
            return nullptr;
    }
}

// Without room the answer is the room needed.
int GiveText(std::u16string_view text, LPWSTR buffer, int room) {
    if (room != 0 && !CopyText(buffer, room, text)) return 0;
    return static_cast<int>(text.size()) + 1;
}

// Nothing for a moment that doesn't exist.
std::optional<SYSTEMTIME> Moment(const SYSTEMTIME* given) {
    SYSTEMTIME moment;
    GetLocalTime(&moment);
    if (given) moment = *given;
    FILETIME time;
    if (!SystemTimeToFileTime(&moment, &time)) return std::nullopt;
    return moment;
}

}  // namespace

int GetLocaleInfoW(LCID locale, LCTYPE type, LPWSTR buffer, int room) {
    const Machine& machine = ThisMachine();
    const std::u16string* text =
        FindFact(locale == LOCALE_SYSTEM_DEFAULT ? machine.systemLocale : machine.userLocale, type);
    return text && !text->empty() ? GiveText(*text, buffer, room) : 0;
}

int GetTimeFormatW(LCID, DWORD, const SYSTEMTIME* time, LPCWSTR, LPWSTR buffer, int room) {
    const auto moment = Moment(time);
    if (!moment) return 0;
    return GiveText(Format(u"%02u:%02u:%02u", moment->wHour, moment->wMinute, moment->wSecond),
                    buffer, room);
}

int GetDateFormatW(LCID, DWORD, const SYSTEMTIME* date, LPCWSTR, LPWSTR buffer, int room) {
    const auto moment = Moment(date);
    if (!moment) return 0;
    return GiveText(Format(u"%02u/%02u/%04u", moment->wDay, moment->wMonth, moment->wYear), buffer,
                    room);
}
