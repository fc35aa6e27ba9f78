/*
 * Stops the machine's clock for the life of an object and then lets it run on, ahead by as much as
 * the script has moved it. An object made while the clock already stands does nothing, so of
 * nested ones only the outermost counts.
 */
#include "platform/scripted_user/held_clock.h"

#include "platform/machine/clock.h"
#include "platform/machine/machine.h"

HeldClock::HeldClock() {
    ClockFacts& clock = ThisMachine().clock;
    if (!clock.running) return;
    holds_ = true;
    start_ = GetTickCount64();
    ticksAhead_ = clock.ticks;
    utcAhead_ = clock.utc;
    const auto zone = clock.utcToLocal;
    SYSTEMTIME now;
    GetSystemTime(&now);
    StopClock(now);
    clock.utcToLocal = zone;
}

HeldClock::~HeldClock() {
    ClockFacts& clock = ThisMachine().clock;
    if (!holds_ || clock.running) return;
    // While stopped, ticks is the time itself; while running, it is a lead. With a saved lead of
    // 500 and 200 moved, the clock goes on with 700.
    const ULONGLONG moved = clock.ticks - start_;
    clock.running = true;
    clock.ticks = ticksAhead_ + moved;
    clock.utc = utcAhead_ + static_cast<LONGLONG>(moved);
}
