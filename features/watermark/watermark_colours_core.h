// The colours in which watermarks are offered: a list of colours, and one of their shades.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

// Items of the lists, in their order.
inline constexpr LPCWSTR kWatermarkColors[] = {u"Gray", u"Red",  u"Yellow", u"Green",
                                               u"Cyan", u"Blue", u"Magenta"};
inline constexpr LPCWSTR kWatermarkShades[] = {u"ExtraDark", u"Dark", u"Medium", u"Light",
                                               u"ExtraLight"};

// Rows of both lists; -1 stands for a colour that they don't have.
struct WatermarkTone {
    int color = -1;
    int shade = -1;
};
// What isn't chosen is a grey, and dark.
COLORREF GetWatermarkColor(WatermarkTone tone);
WatermarkTone FindWatermarkTone(COLORREF color);

// As tickets have them: "#00" and two digits each for red, green and blue.
std::u16string FormatWatermarkColor(COLORREF color);
COLORREF ParseWatermarkColor(std::u16string text);
