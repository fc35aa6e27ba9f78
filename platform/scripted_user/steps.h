// A user made of steps. Each step is real input to the open windows; a modal loop that has nothing
// left to do takes the next one:
//
//     ScriptedUser user;
//     user.Choose(kPaperSize, u"A4");
//     user.Do([] { EXPECT_TRUE(IsEnabled(kApply)); });
//     user.Ok();
//     EXPECT_EQ(PropertySheetW(&header), 1);
//
// In a live window the script goes first, then the person takes over.
#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>

#include "platform/scripted_user/answers.h"
#include "platform/scripted_user/controls.h"
#include "platform/scripted_user/held_clock.h"
#include "platform/windows/message_loop.h"

// Thrown through the running loops when a step can't be done. Its text names the step, the reason
// and the open windows.
class StepFailed : public std::runtime_error {
public:
    StepFailed(const std::string& whole, std::string reason)
        : std::runtime_error(whole), reason_(std::move(reason)) {}
    // The reason alone, such as "there is no such row".
    const std::string& Reason() const { return reason_; }

private:
    std::string reason_;
};

struct Modifiers {
    bool control = false;
    bool shift = false;
    bool alt = false;
};

class ScriptedUser : public ScriptedAnswers, private IdleSource {
public:
    ScriptedUser();
    ~ScriptedUser();

    // Mouse. Points are in the control's client area; without one it is the control's middle.
    void MoveTo(ControlName control);
    void MoveTo(ControlName control, POINT point);
    void Rest();  // for the hover time, and as long as tips wait
    void Click(ControlName control);
    void Click(ControlName control, POINT point);
    void DoubleClick(ControlName control);
    void Drag(ControlName control, POINT from, POINT to);
    void Wheel(int notches);  // positive away from the user

    // Keyboard, to the control that has the focus
    void Type(std::u16string text);
    void Press(int key, Modifiers modifiers = {});
    void Paste(std::u16string text);  // from the clipboard, by Ctrl+V

    // Controls
    void Enter(ControlName edit, std::u16string text);  // in place of what stands there
    void OpenCombo(ControlName combo);
    void Highlight(ControlName combo, RowName row);  // in the open list, without choosing it
    void Choose(ControlName combo, RowName row);
    void PickRow(ControlName list, RowName row);
    void PickTab(RowName tab);
    void StepUp(ControlName upDown, int times = 1);
    void StepDown(ControlName upDown, int times = 1);
    void Slide(ControlName trackBar, int position);  // drags the thumb there

    // Buttons of a sheet or dialog
    void Ok();
    void Cancel();
    void Apply();
    void Help();
    void CloseBox();

    // Time stands still but for this and Rest. Timers, hovers and tips fire in their order.
    void Wait(DWORD milliseconds);
    void Do(std::function<void()> work);
    // A step of one's own, named in failures. It may feed input (windows/input_events.h).
    void Add(std::string description, std::function<void()> work);

    // Takes the steps now, for windows that no modal loop runs.
    void Run();
    bool HasSteps() const { return !steps_.empty(); }

private:
    struct Step {
        std::string description;
        std::function<void()> work;
    };
    bool OnIdle() override;
    void TakeStep();

    std::deque<Step> steps_;
    int taken_ = 0;
    IdleSource* earlier_;
    std::optional<HeldClock> clock_;  // not in a live window, whose clock goes on
};
