#include "platform/controls/date_time_picker.h"

#include <algorithm>
#include <optional>

#include "platform/controls/control.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/machine/clock.h"
#include "platform/machine/locale.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/painting.h"

namespace {

// Lengths at 96 dpi.
constexpr int kArrowsWidth = 18;
constexpr int kTextMargin = 5;

// The numbers of a date and of a time, in the order in which the locale's formats show them.
struct Field {
    WORD SYSTEMTIME::*value;
    int low;
    int high;
};
constexpr Field kDate[] = {
    {&SYSTEMTIME::wDay, 1, 31}, {&SYSTEMTIME::wMonth, 1, 12}, {&SYSTEMTIME::wYear, 1752, 9999}};
constexpr Field kTime[] = {
    {&SYSTEMTIME::wHour, 0, 23}, {&SYSTEMTIME::wMinute, 0, 59}, {&SYSTEMTIME::wSecond, 0, 59}};

// A number that grows with time; nothing for a moment that doesn't exist.
std::optional<ULONGLONG> Ticks(const SYSTEMTIME& moment) {
    FILETIME time{};
    if (moment.wYear < 1752 || !SystemTimeToFileTime(&moment, &time)) return std::nullopt;
    return ULONGLONG{time.dwHighDateTime} << 32 | time.dwLowDateTime;
}

class DateTimePicker : Control {
public:
    explicit DateTimePicker(HWND window) : Control(window) { GetLocalTime(&moment_); }

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_GETDLGCODE:
                return DLGC_WANTARROWS | DLGC_WANTCHARS;
            case WM_LBUTTONDOWN:
            case WM_LBUTTONDBLCLK:
                SetFocus(window_);
                OnPress(PointIn(lParam));
                return 0;
            case WM_KEYDOWN:
                OnKey(static_cast<int>(wParam));
                return 0;
            case WM_CHAR:
                if (iswdigit(static_cast<WCHAR>(wParam))) OnDigit(static_cast<int>(wParam) - '0');
                return 0;
            case WM_KILLFOCUS:
                typed_ = 0;
                break;
            case DTM_GETSYSTEMTIME:
                *reinterpret_cast<SYSTEMTIME*>(lParam) = moment_;
                return static_cast<LRESULT>(GDT_VALID);
            case DTM_SETSYSTEMTIME:
                return wParam == GDT_VALID && lParam &&
                       Take(*reinterpret_cast<const SYSTEMTIME*>(lParam));
            case DTM_SETRANGE: {
                const auto* limits = reinterpret_cast<const SYSTEMTIME*>(lParam);
                earliest_ = wParam & GDTR_MIN ? std::optional(limits[0]) : std::nullopt;
                latest_ = wParam & GDTR_MAX ? std::optional(limits[1]) : std::nullopt;
                return TRUE;
            }
            case DTM_GETRANGE: {
                auto* limits = reinterpret_cast<SYSTEMTIME*>(lParam);
                limits[0] = earliest_.value_or(SYSTEMTIME{});
                limits[1] = latest_.value_or(SYSTEMTIME{});
                return static_cast<LRESULT>((earliest_ ? GDTR_MIN : 0) | (latest_ ? GDTR_MAX : 0));
            }
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    bool IsTime() const { return HasStyle(DTS_TIMEFORMAT); }
    const Field& FieldAt(int index) const { return IsTime() ? kTime[index] : kDate[index]; }

    bool Take(const SYSTEMTIME& moment) {
        const std::optional<ULONGLONG> ticks = Ticks(moment);
        if (!ticks || (earliest_ && *ticks < Ticks(*earliest_).value_or(0)) ||
            (latest_ && *ticks > Ticks(*latest_).value_or(*ticks)))
            return false;
        moment_ = moment;
        Repaint();
        return true;
    }

    // A day that the new month lacks becomes the month's last.
    bool TakeField(const Field& field, int value) {
        SYSTEMTIME moment = moment_;
        moment.*field.value = static_cast<WORD>(value);
        if (field.value != &SYSTEMTIME::wDay)
            while (moment.wDay > 28 && !Ticks(moment)) --moment.wDay;
        return Take(moment);
    }

    void Step(int delta) {
        const Field& field = FieldAt(current_);
        const int count = field.high - field.low + 1;
        int value = moment_.*field.value;
        typed_ = 0;
        // Round the field's range, over days that the month lacks.
        for (int tries = 0; tries < 4; ++tries) {
            value = field.low + (value - field.low + delta + count) % count;
            if (TakeField(field, value)) return;
        }
    }

    void OnKey(int key) {
        const bool mirrored = WindowExStyle(window_) & WS_EX_LAYOUTRTL;
        if (key == VK_UP || key == VK_DOWN) Step(key == VK_UP ? 1 : -1);
        if (key == VK_LEFT || key == VK_RIGHT)
            GoTo(current_ + ((key == VK_RIGHT) != mirrored ? 1 : -1));
    }

    void GoTo(int field) {
        current_ = std::clamp(field, 0, 2);
        typed_ = 0;
        Repaint();
    }

    // Digits add up until the number can't grow any more.
    void OnDigit(int digit) {
        const Field& field = FieldAt(current_);
        typed_ = typed_ * 10 + digit;
        if (typed_ > field.high) typed_ = digit;
        if (typed_ >= field.low) TakeField(field, typed_);
        if (typed_ * 10 > field.high) typed_ = 0;
    }

    // ---- places

    RECT Arrows() const {
        const RECT client = ClientRect();
        return {client.right - Scaled(kArrowsWidth), 0, client.right, client.bottom};
    }

    std::u16string Text() const {
        WCHAR text[40] = u"";
        if (IsTime())
            GetTimeFormatW(LOCALE_USER_DEFAULT, 0, &moment_, nullptr, text, 40);
        else
            GetDateFormatW(LOCALE_USER_DEFAULT, 0, &moment_, nullptr, text, 40);
        return text;
    }

    // Where a field stands in the text: its run of digits.
    std::pair<int, int> RunOf(const std::u16string& text, int field) const {
        const int length = static_cast<int>(text.size());
        int place = 0;
        for (int run = 0;; ++run) {
            while (place < length && !iswdigit(text[place])) ++place;
            const int start = place;
            while (place < length && iswdigit(text[place])) ++place;
            if (run == field || place == length) return {start, place};
        }
    }

    RECT PlaceOf(int field) const {
        const std::u16string text = Text();
        const auto [start, end] = RunOf(text, field);
        const std::vector<int> places = CaretPositions(Font(), text);
        const bool mirrored = WindowExStyle(window_) & WS_EX_LAYOUTRTL;
        const int left = mirrored ? places.back() - places[end] : places[start];
        const int right = mirrored ? places.back() - places[start] : places[end];
        const int top = (ClientRect().bottom - LineHeight(Font())) / 2;
        return {Scaled(kTextMargin) + left - 1, top, Scaled(kTextMargin) + right + 1,
                top + LineHeight(Font())};
    }

    void OnPress(POINT point) {
        if (Contains(Arrows(), point)) return Step(point.y < ClientRect().bottom / 2 ? 1 : -1);
        for (int field = 0; field < 3; ++field)
            if (point.x < PlaceOf(field).right || field == 2) return GoTo(field);
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const RECT client = ClientRect();
        PaintGroundBelow(window_, context);
        const Look look = PresentLook();
        DrawField(context, client, look);
        if (IsFocused()) {
            const RECT field = PlaceOf(current_);
            FillRect(context, &field, StockSolidBrush(Colors().selection));
        }
        const std::u16string text = Text();
        SetTextColor(context, look.disabled ? Colors().disabled_text : Colors().text);
        TextOutW(context, Scaled(kTextMargin), (client.bottom - LineHeight(Font())) / 2,
                 text.c_str(), static_cast<int>(text.size()));
        const RECT arrows = Shrunk(Arrows(), Scaled(2));
        const LONG middle = client.bottom / 2;
        DrawArrow(context, {arrows.left, arrows.top, arrows.right, middle}, Direction::up, look);
        DrawArrow(context, {arrows.left, middle, arrows.right, arrows.bottom}, Direction::down,
                  look);
    }

    SYSTEMTIME moment_{};
    std::optional<SYSTEMTIME> earliest_;
    std::optional<SYSTEMTIME> latest_;
    int current_ = 0;  // field
    int typed_ = 0;    // the number that is being typed
};

const bool registered = RegisterControl<DateTimePicker>(u"SysDateTimePick32", CS_DBLCLKS);

}  // namespace
