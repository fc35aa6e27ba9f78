/*
 * Queues posted messages and delivers them one step at a time, in turn with input, painting,
 * hovers and timers. DeliverNext picks each step. RunModalLoop repeats it until its window has
 * ended and asks the idle source when nothing is left, while DeliverMessages simply stops there.
 * Input is shown to the watchers first; then the running loop's filter may take the message, and
 * what it leaves is translated and dispatched. Nested loops share the queue, and the innermost one
 * supplies the filter.
 */
#include "platform/windows/message_loop.h"

#include <deque>
#include <utility>

#include "platform/machine/clock.h"
#include "platform/windows/input.h"
#include "platform/windows/input_state.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

std::deque<MSG>& posted = *new std::deque<MSG>;  // never destroyed: windows may end at exit
IdleSource* idle_source = nullptr;

struct RunningLoop {
    HWND window = nullptr;
    MessageFilter filter = nullptr;
};
RunningLoop running_loop;

// A window that asks for more painting each time it paints must not keep the loop from its steps.
constexpr int kMostPaintRounds = 100;
// Painting rounds since the last other step. At 100 DeliverNext passes painting by, so that hovers
// and timers get their turn.
int paint_rounds = 0;

bool IsInput(UINT message) {
    return (message >= WM_KEYFIRST && message <= WM_KEYLAST) ||
           (message >= WM_MOUSEFIRST && message <= WM_MOUSELAST);
}

void AskForHelp() {
    const HWND target = GetFocus() ? GetFocus() : GetActiveWindow();
    HELPINFO help{sizeof(HELPINFO), HELPINFO_WINDOW, GetDlgCtrlID(target), target, 0, {}};
    GetCursorPos(&help.MousePos);
    SendMessageW(target, WM_HELP, 0, reinterpret_cast<LPARAM>(&help));
}

void Deliver(MSG message) {
    if (IsInput(message.message)) TellWatchers(message);
    const RunningLoop loop = running_loop;
    if (!loop.filter || !loop.filter(loop.window, &message)) {
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
    // Also reached when the filter has dealt with the message, so F1 asks for help inside a dialog
    // too.
    if (message.message == WM_KEYDOWN && message.wParam == VK_F1) AskForHelp();
}

bool DeliverNext() {
    MSG message{};
    if (!posted.empty()) {
        message = posted.front();
        posted.pop_front();
        Deliver(message);
    } else if (const Input input = TakeInput(message); input != Input::None) {
        // Input that a frame dealt with has no message, but it still counts as a step.
        if (input == Input::Message) Deliver(message);
    } else if (paint_rounds < kMostPaintRounds && PaintWindows()) {
        ++paint_rounds;
        // Returns early, because the end of the function would set the count of rounds back to 0.
        return true;
    } else if (!FireHover() && !FireDueTimer()) {
        return false;
    }
    paint_rounds = 0;
    return true;
}

// While a loop runs its owner is disabled, and its filter sees the messages.
class LoopScope {
public:
    LoopScope(HWND window, HWND owner, MessageFilter filter)
        : window_(window),
          owner_(GetAncestor(owner, GA_ROOT)),
          outer_(std::exchange(running_loop, RunningLoop{window, filter})) {
        // EnableWindow answers nonzero for a window that was disabled already. Such an owner is
        // forgotten here, so that an inner loop does not enable it while an outer one still needs
        // it disabled.
        if (owner_ && (owner_ == window || EnableWindow(owner_, FALSE))) owner_ = nullptr;
    }
    ~LoopScope() {
        running_loop = outer_;
        if (!owner_) return;
        EnableWindow(owner_, TRUE);
        if (!IsWindow(window_) && IsWindowVisible(owner_)) SetActiveWindow(owner_);
    }
    LoopScope(const LoopScope&) = delete;
    LoopScope& operator=(const LoopScope&) = delete;

private:
    HWND window_;
    HWND owner_;
    RunningLoop outer_;
};

void Run(HWND window, const std::function<bool()>& ended) {
    while (!ended() && IsWindow(window)) {
        if (DeliverNext()) continue;
        paint_rounds = 0;
        if (!idle_source || !idle_source->OnIdle())
            throw UnansweredLoop(
                "A window waits for its user, and no step is left. Open windows:\n" +
                ListOpenWindows());
    }
}

// The character of a key that stands for a control character, or for a letter pressed with Alt.
WPARAM CharacterOf(const MSG& message) {
    const WPARAM key = message.wParam;
    const bool isLetter = key >= 'A' && key <= 'Z';
    if (message.message == WM_SYSKEYDOWN) {
        if (isLetter) return key + ('a' - 'A');
        return key >= '0' && key <= '9' ? key : 0;
    }
    // Ctrl+C: 'C' is 67, less 65 and plus 1 gives character 3. A negative key state means held
    // down.
    if (isLetter && GetKeyState(VK_CONTROL) < 0) return key - 'A' + 1;
    return key == VK_BACK || key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE ? key : 0;
}

}  // namespace

BOOL PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (!IsWindow(window)) return FALSE;
    POINT mouse{};
    GetCursorPos(&mouse);
    posted.push_back({window, message, wParam, lParam, GetTickCount(), mouse});
    return TRUE;
}

void ForgetMessages(HWND window) {
    std::erase_if(posted, [&](const MSG& message) { return message.hwnd == window; });
}

BOOL TranslateMessage(const MSG* message) {
    if (!message || (message->message != WM_KEYDOWN && message->message != WM_SYSKEYDOWN))
        return FALSE;
    const WPARAM character = CharacterOf(*message);
    if (!character) return FALSE;
    MSG next = *message;
    next.message = message->message == WM_KEYDOWN ? WM_CHAR : WM_SYSCHAR;
    next.wParam = character;
    // At the front, so that the character comes before everything posted earlier and before the
    // next input.
    posted.push_front(next);
    return TRUE;
}

LRESULT DispatchMessageW(const MSG* message) {
    return message ? CallWindow(message->hwnd, message->message, message->wParam, message->lParam)
                   : 0;
}

void DeliverMessages() {
    while (DeliverNext()) {
    }
    paint_rounds = 0;
}

IdleSource* SetIdleSource(IdleSource* source) {
    return std::exchange(idle_source, source);
}

void RunModalLoop(HWND window, HWND owner, const std::function<bool()>& ended,
                  MessageFilter filter) {
    // Stands outside the try: on an exception the window is destroyed first, and only then does
    // the destructor enable the owner and, finding the window gone, activate it.
    const LoopScope scope(window, owner, filter);
    try {
        Run(window, ended);
    } catch (...) {
        // Nobody will end the window any more, and what follows must not meet it.
        try {
            DestroyWindow(window);
        } catch (...) {
        }
        throw;
    }
}
