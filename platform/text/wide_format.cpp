#include "platform/text/wide_format.h"

#include <algorithm>
#include <charconv>

#include "platform/text/wide_text.h"

FormatArgument::FormatArgument(LPCWSTR text)
    : kind_(Kind::Text), text_(text ? std::u16string_view(text) : u"(null)") {}

// Widths and precisions beyond this are taken as this.
static constexpr int kMostPadding = 4096;

// Writes one format with its arguments.
class Formatter {
public:
    Formatter(std::u16string_view format, std::initializer_list<FormatArgument> arguments)
        : rest_(format), next_(arguments.begin()), end_(arguments.end()) {}

    std::u16string Run() {
        while (!rest_.empty()) {
            const std::size_t percent = std::min(rest_.find(u'%'), rest_.size());
            result_ += rest_.substr(0, percent);
            rest_.remove_prefix(percent);
            if (!rest_.empty()) WriteConversion();
        }
        return std::move(result_);
    }

private:
    // What stands between the "%" and the letter of a conversion.
    struct Options {
        bool left = false;
        bool zeros = false;
        std::size_t width = 0;
        int precision = -1;
        int bits = 32;
    };

    bool Take(std::u16string_view word) {
        if (!rest_.starts_with(word)) return false;
        rest_.remove_prefix(word.size());
        return true;
    }

    int TakeNumber() {
        int number = 0;
        for (; !rest_.empty() && iswdigit(rest_[0]); rest_.remove_prefix(1))
            number = std::min(number * 10 + (rest_[0] - u'0'), kMostPadding);
        return number;
    }

    Options TakeOptions() {
        Options options;
        for (;;) {
            if (Take(u"-"))
                options.left = true;
            else if (Take(u"0"))
                options.zeros = true;
            else
                break;
        }
        options.width = TakeNumber();
        if (Take(u".")) options.precision = TakeNumber();
        if (Take(u"I64"))
            options.bits = 64;
        else if (Take(u"h"))
            options.bits = 16;
        else
            Take(u"l");
        return options;
    }

    void WriteConversion() {
        const std::u16string_view asWritten = rest_;
        Take(u"%");
        const Options options = TakeOptions();
        const WCHAR letter = rest_.empty() ? u'\0' : rest_[0];
        if (!rest_.empty()) rest_.remove_prefix(1);
        if (letter == u'%') {
            result_ += u'%';
        } else if (std::u16string_view(u"scduxXpf").find(letter) == std::u16string_view::npos ||
                   next_ == end_) {
            result_ += asWritten.substr(0, asWritten.size() - rest_.size());
        } else {
            WriteArgument(*next_++, letter, options);
        }
    }

    void WriteArgument(const FormatArgument& argument, WCHAR letter, const Options& options) {
        using Kind = FormatArgument::Kind;
        if (argument.kind_ == Kind::Text) {
            const std::size_t most =
                options.precision < 0 ? std::u16string::npos : options.precision;
            Pad(argument.text_.substr(0, most), options, u' ');
        } else if (argument.kind_ == Kind::Real) {
            WriteReal(argument.real_, options);
        } else if (letter == u'c') {
            const WCHAR unit = static_cast<WCHAR>(argument.bits_);
            Pad({&unit, 1}, options, u' ');
        } else {
            WriteInteger(argument.bits_, letter, options);
        }
    }

    void WriteReal(double number, const Options& options) {
        char digits[320 + kMostPadding];  // the longest number has 309 digits before its point
        const int precision = options.precision < 0 ? 6 : options.precision;
        char* end = std::to_chars(std::begin(digits), std::end(digits), number,
                                  std::chars_format::fixed, precision)
                        .ptr;
        PadNumber(std::u16string(digits, end), options);
    }

    void WriteInteger(ULONGLONG bits, WCHAR letter, const Options& options) {
        const bool hexadecimal = letter == u'x' || letter == u'X' || letter == u'p';
        const int unused = letter == u'p' ? 0 : 64 - options.bits;
        const bool negative = !hexadecimal && letter != u'u' && LONGLONG(bits << unused) < 0;
        ULONGLONG value = bits << unused >> unused;
        if (negative) value = (~value + 1) << unused >> unused;

        char digits[20];
        char* end =
            std::to_chars(std::begin(digits), std::end(digits), value, hexadecimal ? 16 : 10).ptr;
        std::u16string number(digits, end);
        if (letter == u'X' || letter == u'p')
            std::ranges::transform(number, number.begin(), UpperUnit);
        const std::size_t least = options.precision >= 0 ? options.precision
                                  : letter == u'p'       ? 16
                                                         : 1;
        if (number.size() < least) number.insert(0, least - number.size(), u'0');
        if (negative) number.insert(0, 1, u'-');
        PadNumber(number, options);
    }

    // Zeros stand between the sign and the digits.
    void PadNumber(std::u16string_view number, const Options& options) {
        const bool sign = options.zeros && !options.left && number.starts_with(u'-');
        if (!sign) return Pad(number, options, options.zeros ? u'0' : u' ');
        result_ += u'-';
        Options rest = options;
        rest.width -= rest.width > 0;
        Pad(number.substr(1), rest, u'0');
    }

    void Pad(std::u16string_view text, const Options& options, WCHAR filler) {
        const std::size_t missing = options.width - std::min(options.width, text.size());
        if (!options.left) result_.append(missing, filler);
        result_ += text;
        if (options.left) result_.append(missing, u' ');
    }

    std::u16string_view rest_;
    const FormatArgument* next_;
    const FormatArgument* end_;
    std::u16string result_;
};

std::u16string FormatArguments(std::u16string_view format,
                               std::initializer_list<FormatArgument> arguments) {
    return Formatter(format, arguments).Run();
}

bool CopyText(LPWSTR buffer, std::size_t room, std::u16string_view text) {
    if (room == 0) return false;
    const bool fits = text.size() < room;
    *std::copy_n(text.data(), fits ? text.size() : 0, buffer) = u'\0';
    return fits;
}
