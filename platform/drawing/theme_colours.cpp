#include "platform/drawing/device_context.h"
#include "platform/drawing/theme.h"
#include "platform/types/arithmetic.h"

Palette& Colors() {
    static Palette colors{
        .window = RGB(0xF6, 0xF7, 0xF9),
        .field = RGB(0xFF, 0xFF, 0xFF),
        .text = RGB(0x1C, 0x20, 0x27),
        .disabled_text = RGB(0x9A, 0xA1, 0xAC),
        .border = RGB(0xB9, 0xC0, 0xCB),
        .hot_border = RGB(0x7E, 0x8C, 0xA3),
        .line = RGB(0xD5, 0xDA, 0xE2),
        .button = RGB(0xFF, 0xFF, 0xFF),
        .hot_button = RGB(0xEC, 0xF3, 0xFC),
        .pressed_button = RGB(0xD5, 0xE4, 0xF8),
        .disabled_face = RGB(0xF1, 0xF2, 0xF5),
        .accent = RGB(0x2A, 0x6B, 0xCB),
        .hot_accent = RGB(0x22, 0x5C, 0xB3),
        .pressed_accent = RGB(0x1B, 0x4B, 0x94),
        .on_accent = RGB(0xFF, 0xFF, 0xFF),
        .selection = RGB(0xCF, 0xE1, 0xF8),
        .hot_row = RGB(0xEA, 0xF1, 0xFB),
        .link = RGB(0x1F, 0x5F, 0xBF),
        .tip = RGB(0xFF, 0xFF, 0xFF),
        .caption = RGB(0xE6, 0xEA, 0xF1),
    };
    return colors;
}

COLORREF SystemColor(int index) {
    // The platform's numbers, each with the palette's colour of that meaning.
    static constexpr struct {
        int index;
        COLORREF Palette::*color;
    } kMeanings[] = {
        {0, &Palette::disabled_face},                          // scroll bars
        {1, &Palette::line},                                   // desktop
        {2, &Palette::caption},                                // active title bar
        {3, &Palette::window},                                 // inactive title bar
        {5, &Palette::field},                                  // windows
        {6, &Palette::border},                                 // window frames
        {8, &Palette::text},                                   // text in windows
        {9, &Palette::text},                                   // text in title bars
        {13, &Palette::selection},                             // chosen items
        {14, &Palette::text},                                  // text of chosen items
        {15, &Palette::window},                                // button faces, and so dialogs
        {16, &Palette::border},                                // button shadows
        {17, &Palette::disabled_text}, {18, &Palette::text},   // text on buttons
        {19, &Palette::disabled_text}, {20, &Palette::field},  // lit edges
        {23, &Palette::text},                                  // text of tips
        {24, &Palette::tip},           {26, &Palette::link},
    };
    for (const auto& meaning : kMeanings)
        if (meaning.index == index) return Colors().*meaning.color;
    return 0;
}

int Scaled(int length) {
    return MulDiv(length, ScreenDpi(), 96);
}
