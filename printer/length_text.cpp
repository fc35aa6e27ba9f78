#include "printer/length_text.h"

#include "platform/machine/locale.h"
#include "platform/text/wide_format.h"

std::u16string FormatLength(int tenths, bool inches) {
    if (!inches) return Format(u"%d", (tenths + 5) / 10);
    WCHAR separator[4] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_SDECIMAL, separator, 4);
    const int hundredths = (tenths * 100 + 127) / 254;
    return Format(u"%d%s%02d", hundredths / 100, separator, hundredths % 100);
}
