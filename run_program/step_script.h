// The steps of a file that operates a sheet, one a line:
//
//     page "Paper"
//     choose PaperSource.PaperSourceCombo "Tray 2"
//     press OK
#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class StepKind { Page, Choose, Click, Type, Press, Answer, Wait, Picture, Show };

struct StepForm {
    std::string_view word;
    StepKind kind;
    bool hasControl;
    bool hasText;
    std::string_view usage;
    std::string_view does;
};
// Every kind of step, in the order in which help lists them.
std::span<const StepForm> GetStepForms();

struct ScriptStep {
    int line = 0;
    StepKind kind{};
    std::string control;  // Feature.Control
    std::string text;
};

// Nothing, and a line on standard error, when the file can't be read or a line isn't a step.
std::optional<std::vector<ScriptStep>> ReadSteps(const std::string& file);
