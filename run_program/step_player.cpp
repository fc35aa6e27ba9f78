/*
 * Plays script steps one by one as tasks of a scripted user. Each task plays one step and then
 * queues the next; the task after the last step calls the function given to Start. Names are
 * looked up only when their step plays, so they are matched against the window as it is then. A
 * step that can't be done throws StepProblem, which ends the chain because nothing further is
 * queued.
 */
#include "run_program/step_player.h"

#include <algorithm>

#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/window_tree.h"
#include "run_program/feature_controls.h"
#include "run_program/messages.h"
#include "run_program/page_pictures.h"
#include "run_program/window_controls.h"

namespace {

// What there is in place of what a step asks for.
std::string OnlyThese(const std::vector<std::string>& names) {
    // For A and B the text is ", only " and A, then ", " and B, each by way of Quoted. Without
    // names it stays empty and the message ends before it.
    std::string text;
    for (const std::string& name : names)
        text.append(text.empty() ? ", only " : ", ").append(Quoted(name));
    return text;
}

// Rows are named as they read.
std::u16string NeedRow(HWND list, const std::string& row) {
    std::vector<std::string> texts;
    for (const Row& each : RowsOf(list)) texts.push_back(ToUtf8(each.text));
    // The whole text must match, capitals included.
    if (std::ranges::find(texts, row) != texts.end()) return ToWide(row);
    throw StepProblem("there is no " + Quoted(row) + " in this list" + OnlyThese(texts));
}

HWND NeedEnabled(HWND control) {
    if (IsWindowEnabled(control)) return control;
    throw StepProblem("this control is greyed out");
}

HWND NeedButton(const std::string& text) {
    // FindButton prefers a button that is enabled, so a greyed one here means that no enabled
    // button with this text shows.
    if (const HWND button = FindButton(text)) return NeedEnabled(button);
    throw StepProblem("there is no button " + Quoted(text) + " here" + OnlyThese(ListButtons()));
}

// A question belongs to the window that raised it; the sheet itself belongs to none.
HWND NeedAnswer(const std::string& text, bool isDialog) {
    if (isDialog || GetWindow(GetActiveWindow(), GW_OWNER)) return NeedButton(text);
    throw StepProblem("no question is open");
}

}  // namespace

void StepPlayer::Start(std::function<void()> rest) {
    m_rest = std::move(rest);
    PlayNext();
}

// One at a time: what a step means depends on what the steps before have left on the screen.
void StepPlayer::PlayNext() {
    // The task holds a bare pointer to the player, which must outlive it.
    m_user.Do([this] {
        if (m_next == m_steps.size()) return m_rest();
        // The index moves on before the step plays. If the second of three steps throws, m_next is
        // 2: GetLine names the second step and GetMissedLine the third.
        Play(m_steps[m_next++]);
        PlayNext();
    });
}

void StepPlayer::Play(const ScriptStep& step) {
    switch (step.kind) {
        case StepKind::Page:
            return m_user.PickTab(NeedRow(ControlName(u"SysTabControl32", 0).Find(), step.text));
        case StepKind::Choose:
            return Choose(NeedControl(step.control), step.text);
        case StepKind::Click:
            return m_user.Click(NeedControl(step.control));
        case StepKind::Type:
            return m_user.Enter(NeedControl(step.control, u"EDIT"), ToWide(step.text));
        case StepKind::Press:
            return m_user.Click(NeedButton(step.text));
        case StepKind::Answer:
            return m_user.Click(NeedAnswer(step.text, m_isDialog));
        case StepKind::Wait:
            // ReadSteps lets through seven digits at most, so the number fits and stoul doesn't
            // throw.
            return m_user.Wait(static_cast<DWORD>(std::stoul(step.text)));
        case StepKind::Picture:
            return DrawActiveWindow(step.text);
        case StepKind::Show:
            // FindControl rather than NeedControl, so that a greyed control can be shown too.
            return Print(step.control + ": " + DescribeControl(FindControl(step.control)));
    }
}

void StepPlayer::Choose(HWND list, const std::string& row) {
    const bool isCombo = IsOfClass(list, u"ComboBoxEx32") || IsOfClass(list, u"COMBOBOX");
    // Looked up before the user acts, so a missing row throws with the list untouched.
    const std::u16string text = NeedRow(list, row);
    isCombo ? m_user.Choose(list, text) : m_user.PickRow(list, text);
}

HWND StepPlayer::FindControl(const std::string& name, LPCWSTR windowClass) {
    if (const HWND control = m_controls.Find(name, windowClass)) return control;
    throw StepProblem("there is no control " + Quoted(name) + " here" +
                      OnlyThese(m_controls.GetNames()));
}

HWND StepPlayer::NeedControl(const std::string& name, LPCWSTR windowClass) {
    return NeedEnabled(FindControl(name, windowClass));
}
