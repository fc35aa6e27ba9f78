// Stapling, hole punching, manual margins and the numbering of copy sets.
#pragma once

#include "platform/types/basic_types.h"

enum MarginType : WORD { kMarginBinding = 1, kMarginImageShift = 2 };
enum BindingPosition : WORD { kBindingLeft = 0, kBindingRight = 1, kBindingTop = 2 };

#pragma pack(push, 2)

// Both are values of the model's items. Kind 0: none; the position then means nothing.
struct StaplerData {
    WORD Kind;
    WORD Position;
};
static_assert(sizeof(StaplerData) == 4);

// Widths and shifts are tenths of a millimetre. Horizontal directions: 0 left, else right;
// vertical ones: 0 top, else bottom.
struct ManualMarginData {
    WORD OnOff;
    WORD MarginType;
    WORD Inch;
    WORD BindingPosition;
    WORD BindingReduction;
    WORD BindingSame;  // the back takes the front's width
    WORD BindingFront;
    WORD BindingBack;
    WORD ShiftSame;  // the back takes the front's shift
    WORD FrontHorizontalDirection;
    WORD FrontHorizontal;
    WORD FrontVerticalDirection;
    WORD FrontVertical;
    WORD BackHorizontalDirection;
    WORD BackHorizontal;
    WORD BackVerticalDirection;
    WORD BackVertical;
};
static_assert(sizeof(ManualMarginData) == 34);

struct CopySetNumberingData {
    WORD OnOff;
    WORD Position;  // value of the model's position item
    BYTE Reserved[76];
};
static_assert(sizeof(CopySetNumberingData) == 80);

#pragma pack(pop)

using PunchData = StaplerData;
