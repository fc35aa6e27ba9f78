// What the driver did with the host: calls, and objects that must come back. Failures are ordered
// here too.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "printer/fill_text.h"

// Things that are handed out and taken back, or switched on and off again.
struct HostCounters {
    int locks = 0;
    int devModes = 0;
    int registryHandlers = 0;
    int memoryBlocks = 0;
    int textLists = 0;
    int activeSheets = 0;

    bool operator==(const HostCounters&) const = default;
};

class HostJournal {
public:
    // --- Calls, as lines "Operation(argument, argument)" ---
    // Passwords and whole blocks are never among the arguments.
    template <class... Arguments>
    void Add(std::u16string_view operation, const Arguments&... arguments) {
        if (m_isRecording) AddCall(operation, {FillArgument(arguments)...});
    }
    void Record(bool on) { m_isRecording = on; }
    // Those of one operation, or all of them.
    std::vector<std::u16string> GetCalls(std::u16string_view operation = {}) const;

    // --- Failures ---
    // The operation fails `count` times after it was done `after` times more.
    void FailNext(std::u16string_view operation, int count = 1, int after = 0);
    bool MustFail(std::u16string_view operation) {
        return !m_failures.empty() && CountFailure(operation);
    }
    bool HasFailures() const { return !m_failures.empty(); }

    void Clear();

    // --- Objects ---
    HostCounters counters;
    int highestLock = 0;
    int unlocksWithoutLock = 0;
    int devModesMade = 0;

private:
    struct Failure {
        std::u16string operation;
        int count;
        int after;
    };

    void AddCall(std::u16string_view operation, std::initializer_list<FillArgument> arguments);
    bool CountFailure(std::u16string_view operation);

    std::vector<std::u16string> m_calls;
    std::vector<Failure> m_failures;
    bool m_isRecording = false;
};
