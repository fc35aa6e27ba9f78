#include "platform/machine/threads.h"

#include <atomic>
#include <system_error>
#include <thread>

#include "platform/machine/last_error.h"

namespace {

std::atomic<DWORD> lastThreadId = 0;
thread_local DWORD threadId = 0;

class Thread : public SystemObject {
public:
    explicit Thread(std::thread thread) : thread_(std::move(thread)) {}
    ~Thread() override {
        if (thread_.joinable()) thread_.detach();
    }
    bool Wait() override {
        if (thread_.joinable()) thread_.join();
        return true;
    }

private:
    std::thread thread_;
};

}  // namespace

HANDLE CreateThread(void*, std::size_t, ThreadFunction function, void* parameter, DWORD,
                    DWORD* newId) {
    const DWORD id = ++lastThreadId;
    try {
        std::thread thread([=] {
            threadId = id;
            function(parameter);
        });
        if (newId) *newId = id;
        return OpenHandle(std::make_shared<Thread>(std::move(thread)));
    } catch (const std::system_error&) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
}

DWORD GetCurrentThreadId() {
    if (threadId == 0) threadId = ++lastThreadId;
    return threadId;
}
