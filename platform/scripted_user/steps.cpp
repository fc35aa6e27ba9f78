/*
 * Turns a test's calls into a queue of named steps and plays them as mouse, keyboard and clock
 * input to the open windows. The public calls only append a description and a function; nothing
 * touches a window until TakeStep runs the front step. That happens either from Run, or from
 * OnIdle when a message loop has nothing left to do. The helpers at the top do the longer gestures
 * and throw Impossible when one can't be done, which TakeStep turns into a StepFailed with the
 * step's number and the open windows. Input and clock are shared by the whole machine, so both
 * constructor and destructor reset the input.
 */
#include "platform/scripted_user/steps.h"

#include <algorithm>

#include "platform/controls/track_bar.h"
#include "platform/dialogs/property_sheet.h"
#include "platform/drawing/regions.h"
#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/combo_steps.h"
#include "platform/scripted_user/hand.h"
#include "platform/scripted_user/list_rows.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/screen.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

// Longer than a hover and than the wait before a tip.
DWORD RestingTime() {
    // With a hover time of 400 this gives 600, with 800 it gives 900.
    return std::max<DWORD>(ThisMachine().screen.hoverTime, 500) + 100;
}

// Moves the clock from timer to timer rather than in one leap, so that each timer's messages are
// handled at its own time and may set further timers. With a timer every 100 ms, 250 ms pass as
// 100, 100 and 50.
void LetTimePass(DWORD milliseconds) {
    // Messages that wait already may start timers, which must exist before the first step is
    // measured.
    DeliverMessages();
    while (milliseconds > 0) {
        const int next = TimeToNextTimer();
        // Without a timer the rest passes at once. The lower bound of 1 keeps a timer that is
        // already due from holding the loop in place; the upper bound keeps the unsigned remainder
        // from wrapping below zero.
        const DWORD step =
            next < 0 ? milliseconds : std::clamp<DWORD>(static_cast<DWORD>(next), 1, milliseconds);
        AdvanceClock(step);
        milliseconds -= step;
        DeliverMessages();
    }
}

// Scrolls by the list's own bar until the row can be clicked. A row of a list view may lie under
// the header, where a click selects nothing.
void PickListRow(HWND list, const RowName& row) {
    // Ends the search with a failure when scrolling never brings the row into reach.
    constexpr int kMostTries = 10000;
    const int index = FindRow(list, row);
    const bool hasHeader = IsOfKind(list, u"SysListView32");
    for (int tries = 0; tries < kMostTries; ++tries) {
        const RECT place = RowPlace(list, index);
        const POINT middle = Middle(place);
        RECT client{};
        GetClientRect(list, &client);
        // A text that has no room for all of its height doesn't show.
        const bool above = middle.y < 0;
        // A row cut off at the bottom counts as below only if a whole row fits above it. In a
        // client area 30 high, a row from 15 to 35 is clicked as it is, since scrolling on could
        // push it out at the top.
        const bool below = middle.y >= client.bottom ||
                           (place.bottom > client.bottom && place.top >= Height(place));
        if (!above && !below) {
            // The middle of a row wider than the list may lie outside the client area, so the
            // click goes no further right than the list's middle.
            ClickAt(list, {std::min(middle.x, client.right / 2), middle.y});
            if (!hasHeader) return;
            // The click must be handled before the selection can tell whether it reached the row
            // or the header.
            DeliverMessages();
            if (ReadSelection(list) == index) return;
        }
        // A row hidden by the header gets here with below false, so the list scrolls the same way
        // as for a row above the top.
        ClickScrollArrow(list, below);
    }
    throw Impossible("the list does not scroll to it");
}

// The tab control is looked up by its class, so a script names just the tab.
void PickTabRow(const RowName& row) {
    const HWND tabs = Need(ControlName(u"SysTabControl32", 0));
    ClickAt(tabs, Middle(RowPlace(tabs, FindRow(tabs, row))));
}

// Clicks the middle of the upper or the lower half: in a control 20 high, y is 5 for up and 15 for
// down.
void PressArrow(HWND upDown, bool up, int times) {
    RECT client{};
    GetClientRect(upDown, &client);
    const POINT arrow{client.right / 2, up ? client.bottom / 4 : client.bottom * 3 / 4};
    for (int i = 0; i < times; ++i) ClickAt(upDown, arrow);
}

// Pixel by pixel towards the position: several of them may stand for the same one.
void DragThumb(HWND bar, int position) {
    // Asks the bar anew each time, as the position changes while the thumb is dragged.
    const auto now = [&] { return static_cast<int>(SendMessageW(bar, TBM_GETPOS, 0, 0)); };
    RECT thumb{};
    RECT client{};
    SendMessageW(bar, TBM_GETTHUMBRECT, 0, reinterpret_cast<LPARAM>(&thumb));
    GetClientRect(bar, &client);
    POINT mouse = Middle(thumb);
    const int way = position > now() ? 1 : -1;
    MoveMouseTo(bar, mouse);
    FeedMouseButton(MouseButton::Left, true);
    DeliverMessages();
    // Multiplying by the direction makes one test serve both ways: from 7 to 3 the distance left
    // is (3 - 7) * -1 = 4. The loop also ends when the position is passed or the mouse leaves the
    // client area. If the bar stands there already, the thumb is just pressed and released.
    while ((position - now()) * way > 0 && mouse.x >= 0 && mouse.x < client.right) {
        mouse.x += way;
        MoveMouseTo(bar, mouse);
        // Without this the bar would not have moved yet when its position is read again.
        DeliverMessages();
    }
    // Released before the check, so that a failure doesn't leave the button down.
    FeedMouseButton(MouseButton::Left, false);
    if (now() != position) throw Impossible("the slider stops at " + std::to_string(now()));
}

// Aims half a caption's height in from the corner, in screen coordinates: with a caption of 20 and
// a right edge at 300, x is 290. In a mirrored window the box is at the left.
void ClickCloseBox() {
    const HWND window = GetActiveWindow();
    RECT box{};
    if (!GetWindowRect(window, &box)) throw Impossible("no window is active");
    const int bar = GetSystemMetrics(SM_CYCAPTION);
    const bool mirrored = WindowExStyle(window) & WS_EX_LAYOUTRTL;
    FeedMouseMove({mirrored ? box.left + bar / 2 : box.right - bar / 2, box.top + bar / 2});
    ClickMouse(1);
}

}  // namespace

// The clock is held only if nobody else was the idle source. A user made while another source is
// in place leaves time to that one.
ScriptedUser::ScriptedUser() : earlier_(SetIdleSource(this)) {
    if (!earlier_) clock_.emplace();
    ResetInput();
}

// Puts back the source found at the start, so users that overlap must end in the reverse order of
// their making.
ScriptedUser::~ScriptedUser() {
    SetIdleSource(earlier_);
    ResetInput();
}

void ScriptedUser::Add(std::string description, std::function<void()> work) {
    steps_.push_back({std::move(description), std::move(work)});
}

// Answers whether there was something to do. The script's own steps go before the earlier source,
// which is asked only when the queue is empty.
bool ScriptedUser::OnIdle() {
    if (!steps_.empty()) {
        TakeStep();
        return true;
    }
    if (!earlier_) return false;
    // The script is over, and somebody sits at a live window.
    StepBack();
    return earlier_->OnIdle();
}

void ScriptedUser::TakeStep() {
    const Step step = std::move(steps_.front());
    // The step leaves the queue before it runs, because its work may open a modal loop that comes
    // back here through OnIdle for the next step.
    steps_.pop_front();
    // Kept apart from taken_, which goes on counting if further steps run inside this one.
    const int number = ++taken_;
    try {
        step.work();
    } catch (const Impossible& reason) {
        // Only Impossible is reworded. A StepFailed from a step nested in this one passes through
        // and keeps the name of the step that failed.
        throw StepFailed("Step " + std::to_string(number) + ", " + step.description + ": " +
                             reason.what() + ". Open windows:\n" + ListOpenWindows(),
                         reason.what());
    }
}

// Messages are delivered before the first step and after each one, so every step meets windows
// that have handled the input before it. If a step opens a modal loop, that loop may use up the
// steps that follow.
void ScriptedUser::Run() {
    DeliverMessages();
    while (HasSteps()) {
        TakeStep();
        DeliverMessages();
    }
}

void ScriptedUser::MoveTo(ControlName control) {
    // Need looks for the control when the step runs, not now, so a script can name controls of
    // windows that aren't open yet. The other steps do the same.
    Add("move to " + control.Description(), [=] { MoveMouseTo(Need(control)); });
}

void ScriptedUser::MoveTo(ControlName control, POINT point) {
    Add("move to " + control.Description(), [=] { MoveMouseTo(Need(control), point); });
}

void ScriptedUser::Rest() {
    Add("rest", [] { LetTimePass(RestingTime()); });
}

void ScriptedUser::Click(ControlName control) {
    Add("click " + control.Description(), [=] { ClickAt(Need(control)); });
}

void ScriptedUser::Click(ControlName control, POINT point) {
    Add("click " + control.Description(), [=] { ClickAt(Need(control), point); });
}

void ScriptedUser::DoubleClick(ControlName control) {
    Add("double click " + control.Description(), [=] {
        MoveMouseTo(Need(control));
        ClickMouse(2);
    });
}

void ScriptedUser::Drag(ControlName control, POINT from, POINT to) {
    Add("drag on " + control.Description(), [=] {
        const HWND window = Need(control);
        MoveMouseTo(window, from);
        FeedMouseButton(MouseButton::Left, true);
        // A stop halfway gives the window a move between press and end: from (10, 10) to (30, 50)
        // it passes (20, 30).
        MoveMouseTo(window, {(from.x + to.x) / 2, (from.y + to.y) / 2});
        MoveMouseTo(window, to);
        FeedMouseButton(MouseButton::Left, false);
    });
}

void ScriptedUser::Wheel(int notches) {
    Add("turn the wheel", [=] {
        // Each notch is an input of its own, so -3 feeds three turns of -WHEEL_DELTA.
        for (int i = 0; i < std::abs(notches); ++i)
            FeedMouseWheel(notches > 0 ? WHEEL_DELTA : -WHEEL_DELTA);
    });
}

void ScriptedUser::Type(std::u16string text) {
    // Built first, since the next line moves the text away.
    const std::string description = "type \"" + ToUtf8(text) + "\"";
    Add(description, [text = std::move(text)] { TypeText(text); });
}

void ScriptedUser::Press(int key, Modifiers modifiers) {
    Add("press key " + std::to_string(key), [=] { PressKey(key, modifiers); });
}

void ScriptedUser::Paste(std::u16string text) {
    Add("paste", [text = std::move(text)] {
        // The clipboard is filled when the step runs and keeps the text afterwards.
        ThisMachine().clipboard.text = text;
        PressKey('V', {.control = true});
    });
}

// Adds four steps: click, Home, Shift+End to select, then the text. A failure therefore names one
// of these, such as "press key 36", and not the call.
void ScriptedUser::Enter(ControlName edit, std::u16string text) {
    Click(edit);
    Press(VK_HOME);
    Press(VK_END, {.shift = true});
    // Typing nothing would leave the selected text in place, so an empty text needs the Delete
    // key.
    text.empty() ? Press(VK_DELETE) : Type(std::move(text));
}

void ScriptedUser::OpenCombo(ControlName combo) {
    Add("open " + combo.Description(), [=] { OpenList(Need(combo)); });
}

void ScriptedUser::Highlight(ControlName combo, RowName row) {
    Add("highlight " + row.Description() + " of " + combo.Description(),
        [=] { HighlightRow(Need(combo), row); });
}

void ScriptedUser::Choose(ControlName combo, RowName row) {
    Add("choose " + row.Description() + " of " + combo.Description(),
        [=] { ChooseRow(Need(combo), row); });
}

void ScriptedUser::PickRow(ControlName list, RowName row) {
    Add("pick " + row.Description() + " of " + list.Description(),
        [=] { PickListRow(Need(list), row); });
}

void ScriptedUser::PickTab(RowName tab) {
    Add("pick tab " + tab.Description(), [=] { PickTabRow(tab); });
}

// All the clicks together are one step, and so count once in the numbers of failures.
void ScriptedUser::StepUp(ControlName upDown, int times) {
    Add("step up " + upDown.Description(), [=] { PressArrow(Need(upDown), true, times); });
}

void ScriptedUser::StepDown(ControlName upDown, int times) {
    Add("step down " + upDown.Description(), [=] { PressArrow(Need(upDown), false, times); });
}

void ScriptedUser::Slide(ControlName trackBar, int position) {
    Add("slide " + trackBar.Description() + " to " + std::to_string(position),
        [=] { DragThumb(Need(trackBar), position); });
}

void ScriptedUser::Ok() {
    Click(IDOK);
}
void ScriptedUser::Cancel() {
    Click(IDCANCEL);
}
void ScriptedUser::Apply() {
    Click(ID_APPLY_NOW);
}
void ScriptedUser::Help() {
    Click(IDHELP);
}

void ScriptedUser::CloseBox() {
    // Meant for whichever window is active when the step's turn comes.
    Add("click the close box", ClickCloseBox);
}

void ScriptedUser::Wait(DWORD milliseconds) {
    Add("wait", [=] { LetTimePass(milliseconds); });
}

// Runs between the inputs of its neighbours. Exceptions other than Impossible leave it as they
// are, without the step's name.
void ScriptedUser::Do(std::function<void()> work) {
    Add("run code of the test", std::move(work));
}
