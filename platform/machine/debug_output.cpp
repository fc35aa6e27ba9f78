/*
 * Appends lines to the machine's record under one lock, dropping old ones at a limit.
 */
#include "platform/machine/debug_output.h"

#include <mutex>

#include "platform/machine/machine.h"

void OutputDebugStringW(LPCWSTR line) {
    constexpr std::size_t kMostLines = 20'000;  // a sheet can stay open for days
    static std::mutex& mutex = *new std::mutex;
    const std::scoped_lock lock(mutex);
    std::vector<std::u16string>& lines = ThisMachine().debugOutput;
    // Drops the oldest 10,000 at once, so the rest moves up only rarely.
    if (lines.size() >= kMostLines) lines.erase(lines.begin(), lines.begin() + kMostLines / 2);
    lines.emplace_back(line ? line : u"");
}
