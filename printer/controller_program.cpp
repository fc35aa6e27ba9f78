#include "printer/controller_program.h"

#include "core/log.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "platform/programs/process_start.h"
#include "platform/programs/shell_start.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"
#include "platform/values/registry.h"
#include "printer/model_controller.h"

namespace {

constexpr const char16_t* kFunction = u"RunProcess";
constexpr int kKeyAttempts = 100;

// The key of the user whom the thread represents.
class CurrentUser {
public:
    CurrentUser() {
        if (RegOpenCurrentUser(KEY_ALL_ACCESS, &m_opened) != ERROR_SUCCESS) m_opened = nullptr;
    }
    ~CurrentUser() {
        if (m_opened) RegCloseKey(m_opened);
    }
    CurrentUser(const CurrentUser&) = delete;
    CurrentUser& operator=(const CurrentUser&) = delete;

    HKEY Key() const { return m_opened ? m_opened : HKEY_CURRENT_USER; }

private:
    HKEY m_opened = nullptr;
};

bool ReportFailedStart(const std::u16string& program, const std::u16string& commandLine) {
    LogLastError();
    LogFunctionLine(kInsideFunction, kFunction, u"Failed to start process '%s' with cmd line '%s'",
                    program, commandLine);
    return false;
}

bool StartElevated(const std::u16string& program, const std::u16string& arguments, bool wait,
                   HANDLE* process) {
    SHELLEXECUTEINFOW start{};
    start.cbSize = sizeof(start);
    start.fMask = wait ? SEE_MASK_NOCLOSEPROCESS : 0;
    start.lpVerb = IsWindowsVistaOrLater() ? u"runas" : u"open";
    start.lpFile = program.c_str();
    start.lpParameters = arguments.c_str();
    start.nShow = SW_SHOWDEFAULT;
    if (!ShellExecuteExW(&start)) return ReportFailedStart(program, arguments);
    *process = start.hProcess;
    return true;
}

bool StartHidden(const std::u16string& program, const std::u16string& arguments, HANDLE* process) {
    // The whole line: a cut one would name another queue or model.
    std::u16string commandLine = Format(u"\"%s\" %s", program, arguments);
    STARTUPINFOW startup{};
    startup.cb = sizeof(startup);
    startup.dwFlags = STARTF_USESHOWWINDOW;
    startup.wShowWindow = SW_HIDE;
    PROCESS_INFORMATION started{};
    if (!CreateProcessW(nullptr, commandLine.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr,
                        &startup, &started))
        return ReportFailedStart(program, commandLine);
    CloseHandle(started.hThread);
    *process = started.hProcess;
    return true;
}

bool WaitForEnd(HANDLE process, DWORD* exitCode) {
    const DWORD ended = WaitForSingleObject(process, INFINITE);
    if (ended != WAIT_OBJECT_0) {
        LogLastError();
        LogFunctionLine(kInsideFunction, kFunction,
                        u"Waiting for EXE completion failed. Error 0x%x", ended);
        return false;
    }
    if (!exitCode || GetExitCodeProcess(process, exitCode)) return true;
    LogLastError();
    LogFunctionLine(kInsideFunction, kFunction, u"Failed to get exit code for process");
    return false;
}

}  // namespace

std::u16string QuoteArgument(std::u16string_view text) {
    std::u16string quoted = u"\"";
    std::size_t backslashes = 0;  // right before this place; before a quote they count double
    for (const char16_t unit : text) {
        if (unit == u'"') quoted.append(backslashes + 1, u'\\');
        backslashes = unit == u'\\' ? backslashes + 1 : 0;
        quoted += unit;
    }
    return quoted.append(backslashes, u'\\') + u'"';
}

bool RunProcess(const std::u16string& program, const std::u16string& arguments, DWORD* exitCode,
                bool elevated, bool wait) {
    HANDLE process = nullptr;
    const bool started = elevated ? StartElevated(program, arguments, wait, &process)
                                  : StartHidden(program, arguments, &process);
    if (!started) return false;
    const bool succeeded = !wait || WaitForEnd(process, exitCode);
    if (process) CloseHandle(process);
    return succeeded;
}

XldTempKey::XldTempKey(IConfigurator* configurator) {
    const CurrentUser user;
    for (int attempt = 0; attempt < kKeyAttempts && !m_key; ++attempt) {
        m_path = Format(u"SOFTWARE\\Quoris\\%s\\%s\\Temp_%d", configurator->GetRegistryKeyName(),
                        configurator->GetControllerKeyWord(), RandomNumber());
        if (RegCreateKeyExW(user.Key(), m_path.c_str(), 0, nullptr, REG_OPTION_NON_VOLATILE,
                            KEY_ALL_ACCESS, nullptr, &m_key, nullptr) != ERROR_SUCCESS)
            m_key = nullptr;
    }
    if (!m_key) m_path.clear();
}

std::u16string XldTempKey::ReadString(LPCWSTR name) const {
    return m_key ? ReadRegistryText(m_key, name) : std::u16string();
}

void XldTempKey::Delete() {
    if (!m_key) return;
    RegCloseKey(m_key);
    m_key = nullptr;
    RegDeleteKeyW(CurrentUser().Key(), m_path.c_str());
}
