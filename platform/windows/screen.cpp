#include "platform/windows/screen.h"

#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/theme.h"
#include "platform/machine/machine.h"

namespace {

struct Metric {
    int number;
    int pixels;  // at 96 dpi
};
constexpr Metric kMetrics[] = {
    {SM_CXVSCROLL, 17}, {SM_CYHSCROLL, 17}, {SM_CYCAPTION, 28},  {SM_CYVTHUMB, 17},
    {SM_CXICON, 32},    {SM_CYICON, 32},    {SM_CXDOUBLECLK, 4}, {SM_CXEDGE, 2},
    {SM_CYEDGE, 2},     {SM_CXSMICON, 16},  {SM_CYSMICON, 16},   {SM_CYSMCAPTION, 23},
};

// Milliseconds in which a program that is in use keeps others from the foreground. Kept for those
// who set it and put it back.
DWORD foreground_lock = 200000;

}  // namespace

int GetSystemMetrics(int metric) {
    const ScreenFacts& screen = ThisMachine().screen;
    if (const auto given = screen.metrics.find(metric); given != screen.metrics.end())
        return given->second;
    switch (metric) {
        case SM_CXSCREEN:
        case SM_CXFULLSCREEN:
            return screen.size.cx;
        case SM_CYSCREEN:
            return screen.size.cy;
        case SM_CYFULLSCREEN:
            return screen.size.cy - GetSystemMetrics(SM_CYCAPTION);
    }
    for (const Metric& known : kMetrics)
        if (known.number == metric) return Scaled(known.pixels);
    return 0;
}

BOOL SystemParametersInfoW(UINT action, UINT, void* data, UINT) {
    switch (action) {
        case SPI_GETMOUSEHOVERTIME:
            if (!data) return FALSE;
            *static_cast<DWORD*>(data) = ThisMachine().screen.hoverTime;
            return TRUE;
        case SPI_GETFOREGROUNDLOCKTIMEOUT:
            if (!data) return FALSE;
            *static_cast<DWORD*>(data) = foreground_lock;
            return TRUE;
        case SPI_SETFOREGROUNDLOCKTIMEOUT:
            // The value itself stands in the place of the pointer.
            foreground_lock = static_cast<DWORD>(reinterpret_cast<std::uintptr_t>(data));
            return TRUE;
    }
    return FALSE;
}

HBRUSH GetSysColorBrush(int index) {
    return StockSolidBrush(SystemColor(index));
}
