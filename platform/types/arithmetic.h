// Arithmetic of the platform that pages, dialogs and pictures are measured with.
#pragma once

#include "platform/types/basic_types.h"

// number * numerator / denominator without overflow in between, rounded to the nearest (halves
// away from 0). A denominator of 0, or a result beyond 32 bits, gives -1.
constexpr int MulDiv(int number, int numerator, int denominator) {
    if (denominator == 0) return -1;
    const LONGLONG divisor = denominator < 0 ? -LONGLONG{denominator} : denominator;
    const LONGLONG product = LONGLONG{number} * numerator * (denominator < 0 ? -1 : 1);
    const LONGLONG result = (product + (product < 0 ? -divisor / 2 : divisor / 2)) / divisor;
    const bool fits = result >= INT32_MIN && result <= INT32_MAX;
    return fits ? static_cast<int>(result) : -1;
}
