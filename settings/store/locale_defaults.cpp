#include "settings/store/locale_defaults.h"

#include "interfaces/configurator_interface.h"
#include "platform/machine/locale.h"
#include "platform/text/wide_text.h"

namespace {

constexpr int kNumberRoom = 16;

bool ReadLocaleNumber(LCID locale, LCTYPE type, int base, LONG* number) {
    WCHAR text[kNumberRoom];
    if (GetLocaleInfoW(locale, type, text, kNumberRoom) == 0) return false;
    *number = wcstol(text, nullptr, base);
    return true;
}

LCID LocaleOf(IConfigurator* configurator) {
    return configurator->IsSystemContext() ? LOCALE_SYSTEM_DEFAULT : LOCALE_USER_DEFAULT;
}

constexpr DWORD PrimaryLanguage(DWORD language) {
    return language & 0x3FF;
}
constexpr DWORD SubLanguage(DWORD language) {
    return (language & 0xFFFF) >> 10;
}

constexpr DWORD kChinese = 0x04;
constexpr DWORD kJapanese = 0x11;
constexpr DWORD kKorean = 0x12;

constexpr BYTE kAnyVariant = 0;

// The first row that fits decides; a language without a row has table 0.
constexpr struct {
    BYTE language;
    BYTE variant;
    BYTE table;
} kRegionalTables[] = {
    {0x01, 14, 3},  // Arabic of the Emirates
    {kChinese, kAnyVariant, 3},
    {kKorean, kAnyVariant, 3},
    {0x39, kAnyVariant, 3},  // Hindi
    {0x05, kAnyVariant, 2},  // Czech
    {0x07, kAnyVariant, 2},  // German
    {0x08, kAnyVariant, 2},  // Greek
    {0x0E, kAnyVariant, 2},  // Hungarian
    {0x10, kAnyVariant, 2},  // Italian
    {0x13, kAnyVariant, 2},  // Dutch
    {0x15, kAnyVariant, 2},  // Polish
    {0x19, kAnyVariant, 2},  // Russian
    {0x1A, kAnyVariant, 2},  // Croatian and Serbian
    {0x1D, kAnyVariant, 2},  // Swedish
    {0x24, kAnyVariant, 2},  // Slovenian
    {0x09, 1, 1},            // English: United States
    {0x09, 4, 1},            // Canada
    {0x09, 2, 2},            // United Kingdom
    {0x09, 3, 3},            // Australia
    {0x09, 7, 3},            // South Africa
    {0x0A, 2, 1},            // Spanish: Mexico
    {0x0A, 11, 1},           // Argentina
    {0x0A, 3, 2},            // Spain
    {0x0C, 3, 1},            // French: Canada
    {0x0C, kAnyVariant, 2},  // elsewhere
    {0x16, 1, 1},            // Portuguese: Brazil
    {0x16, 2, 2},            // Portugal
};

}  // namespace

WORD GetLocalePaperSize(IConfigurator* configurator) {
    LONG paper = 0;
    ReadLocaleNumber(LocaleOf(configurator), LOCALE_IPAPERSIZE, 10, &paper);
    return static_cast<WORD>(paper);
}

// Telephone codes: North America, and Central and South America.
bool IsMetricLocale(IConfigurator* configurator) {
    LONG country = 0;
    if (!ReadLocaleNumber(LocaleOf(configurator), LOCALE_ICOUNTRY, 10, &country)) return true;
    return country != 1 && country != 2 && country / 10 != 5 && country / 100 != 5;
}

DWORD GetUserLanguage() {
    LONG language = 0;
    ReadLocaleNumber(LOCALE_USER_DEFAULT, LOCALE_IDEFAULTLANGUAGE, 16, &language);
    return static_cast<DWORD>(language);
}

bool IsCJKUserLanguage() {
    const DWORD language = PrimaryLanguage(GetUserLanguage());
    return language == kChinese || language == kJapanese || language == kKorean;
}

WORD GetDefaultRegionalTable(DWORD language) {
    for (const auto& row : kRegionalTables)
        if (row.language == PrimaryLanguage(language) &&
            (row.variant == kAnyVariant || row.variant == SubLanguage(language)))
            return row.table;
    return 0;
}
