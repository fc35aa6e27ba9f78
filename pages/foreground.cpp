#include "pages/foreground.h"

#include "platform/machine/processes.h"
#include "platform/machine/threads.h"
#include "platform/windows/input.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_tree.h"

namespace {

// A program in the background may come to the front only as long as nobody else holds the input.
class ForegroundRight {
public:
    explicit ForegroundRight(DWORD holder) : m_holder(holder) {
        AttachThreadInput(GetCurrentThreadId(), m_holder, TRUE);
        SystemParametersInfoW(SPI_GETFOREGROUNDLOCKTIMEOUT, 0, &m_timeout, 0);
        SetTimeout(0);
        AllowSetForegroundWindow(ASFW_ANY);
    }
    ~ForegroundRight() {
        SetTimeout(m_timeout);
        AttachThreadInput(GetCurrentThreadId(), m_holder, FALSE);
    }
    ForegroundRight(const ForegroundRight&) = delete;
    ForegroundRight& operator=(const ForegroundRight&) = delete;

private:
    static void SetTimeout(ULONG_PTR timeout) {
        SystemParametersInfoW(SPI_SETFOREGROUNDLOCKTIMEOUT, 0, reinterpret_cast<void*>(timeout),
                              SPIF_UPDATEINIFILE | SPIF_SENDCHANGE);
    }

    const DWORD m_holder;
    DWORD m_timeout = 0;
};

}  // namespace

bool ForceForegroundWindow(HWND window) {
    if (!IsWindow(window)) return false;
    const DWORD holder = GetWindowThreadProcessId(GetForegroundWindow(), nullptr);
    if (holder == 0 || holder == GetCurrentThreadId()) return SetForegroundWindow(window);
    const ForegroundRight right(holder);
    return SetForegroundWindow(window);
}
