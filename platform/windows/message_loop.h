// Sending, posting and the loops that deliver. All windows live on one thread.
#pragma once

#include <functional>
#include <stdexcept>

#include "platform/windows/messages.h"

LRESULT SendMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
BOOL SendNotifyMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
// Delivered after the running handler has returned. Order of a loop: posted messages, input,
// painting, timers.
BOOL PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// Delivers what waits now, timers that are due included. It never waits and asks no idle source.
void DeliverMessages();

// What a loop asks when it has nothing left to do: the next step of a script, or the real input of
// a live window.
class IdleSource {
public:
    virtual ~IdleSource() = default;
    // Does one thing or waits for one; false when there will never be another.
    virtual bool OnIdle() = 0;
};
// Answers the earlier source.
IdleSource* SetIdleSource(IdleSource* source);

// Thrown out of a modal loop that would wait for ever. Its text lists the open windows. The loops
// on its way destroy their windows and enable their owners again, so that a test fails at once and
// the next one starts clean.
class UnansweredLoop : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A filter takes a message before it is delivered (IsDialogMessageW does) and answers whether it
// has dealt with it.
using MessageFilter = BOOL (*)(HWND window, MSG* message);

// The one modal loop, for sheets, dialogs, message and file boxes. Runs until ended() or until the
// window is gone. The owner is disabled meanwhile and active again afterwards. Loops nest.
void RunModalLoop(HWND window, HWND owner, const std::function<bool()>& ended,
                  MessageFilter filter = nullptr);

// For filters that deliver by themselves.
BOOL TranslateMessage(const MSG* message);  // adds the characters that keys stand for
LRESULT DispatchMessageW(const MSG* message);
