// Plays the steps of a file on the open sheet, by a scripted user.
#pragma once

#include <functional>
#include <stdexcept>

#include "platform/types/basic_types.h"
#include "run_program/step_script.h"

class FeatureControls;
class ScriptedUser;

// Thrown through the sheet's loop. Its text says why the step can't be done.
class StepProblem : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class StepPlayer {
public:
    // Unlike a sheet, a host's dialog is itself a question that a step can answer.
    StepPlayer(ScriptedUser& user, FeatureControls& controls, std::vector<ScriptStep> steps,
               bool isDialog)
        : m_user(user), m_controls(controls), m_steps(std::move(steps)), m_isDialog(isDialog) {}

    // The sheet's loop plays the steps whenever it waits. When the sheet is still open after the
    // last one, the rest is done.
    void Start(std::function<void()> rest);

    // The line of the step that was begun last; 0 before the first one.
    int GetLine() const { return m_next == 0 ? 0 : m_steps[m_next - 1].line; }
    // The line of the first step that wasn't begun; 0 when there is none.
    int GetMissedLine() const { return m_next == m_steps.size() ? 0 : m_steps[m_next].line; }

private:
    void PlayNext();
    void Play(const ScriptStep& step);
    void Choose(HWND list, const std::string& row);
    HWND FindControl(const std::string& name, LPCWSTR windowClass = nullptr);
    // One that can be used.
    HWND NeedControl(const std::string& name, LPCWSTR windowClass = nullptr);

    ScriptedUser& m_user;
    FeatureControls& m_controls;
    const std::vector<ScriptStep> m_steps;
    const bool m_isDialog;
    std::function<void()> m_rest;
    std::size_t m_next = 0;
};
