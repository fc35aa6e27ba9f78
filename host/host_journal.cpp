/*
 * Keeps recorded calls as text lines and hands out ordered failures, where each question to
 * MustFail uses up one step of the matching order.
 */
#include "host/host_journal.h"

#include <algorithm>

void HostJournal::AddCall(std::u16string_view operation,
                          std::initializer_list<FillArgument> arguments) {
    std::u16string call(operation);
    call += u'(';
    for (const FillArgument& argument : arguments) {
        if (call.back() != u'(') call += u", ";
        call += argument.Text();
    }
    m_calls.push_back(call + u')');
}

std::vector<std::u16string> HostJournal::GetCalls(std::u16string_view operation) const {
    std::vector<std::u16string> calls;
    // Comparing the part before the bracket keeps "Lock" from also finding "LockPage(1)".
    for (const std::u16string& call : m_calls)
        if (operation.empty() || call.substr(0, call.find(u'(')) == operation)
            calls.push_back(call);
    return calls;
}

void HostJournal::FailNext(std::u16string_view operation, int count, int after) {
    m_failures.push_back({std::u16string(operation), count, after});
}

bool HostJournal::CountFailure(std::u16string_view operation) {
    const auto failure =
        std::find_if(m_failures.begin(), m_failures.end(),
                     [&](const Failure& next) { return next.operation == operation; });
    // With count 2 and after 1, the first question passes, the next two fail, and the order is
    // then erased. A second order for the same operation waits until then.
    if (failure == m_failures.end() || failure->after-- > 0) return false;
    if (--failure->count == 0) m_failures.erase(failure);
    return true;
}

void HostJournal::Clear() {
    m_calls.clear();
    m_failures.clear();
    m_isRecording = false;
}
