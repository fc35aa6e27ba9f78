// The program that adds and switches printer queues: how it is started, and how it answers.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class IConfigurator;

// One argument of a command line, whatever quotes and backslashes it holds.
std::u16string QuoteArgument(std::u16string_view text);

// Starts a program and waits for its end; false when it can't be started or its exit code isn't
// known. The exit code may be null.
bool RunProcess(const std::u16string& program, const std::u16string& arguments, DWORD* exitCode,
                bool elevated, bool wait);

// A registry key of the user's that lasts for one exchange with the program.
class XldTempKey {
public:
    // Below the driver's own key. After many failures the object has no key.
    explicit XldTempKey(IConfigurator* configurator);
    ~XldTempKey() { Delete(); }
    XldTempKey(const XldTempKey&) = delete;
    XldTempKey& operator=(const XldTempKey&) = delete;

    const std::u16string& GetPath() const { return m_path; }
    std::u16string ReadString(LPCWSTR name) const;

private:
    void Delete();

    std::u16string m_path;
    HKEY m_key = nullptr;
};
