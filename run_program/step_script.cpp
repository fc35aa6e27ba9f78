/*
 * Turns a step file into a list of steps, or into one complaint that names the line. ReadSteps
 * takes the file line by line, SplitLine cuts a line into fields, and ReadStep checks these
 * against the table of forms. The same table gives the usage text for errors and, through
 * GetStepForms, the list for help. One bad line discards the whole list.
 */
#include "run_program/step_script.h"

#include <algorithm>
#include <fstream>

#include "run_program/messages.h"

namespace {

// The two flags decide how many fields ReadStep demands and where it puts them. A new kind also
// needs a case in StepPlayer::Play.
constexpr StepForm kForms[] = {
    // word    kind            control text   usage
    {"page", StepKind::Page, false, true, "page \"Title\"", "goes to the page of that title"},
    {"choose", StepKind::Choose, true, true, "choose Feature.Control \"text\"",
     "picks a row of a list"},
    {"click", StepKind::Click, true, false, "click Feature.Control",
     "a check box, button or other control"},
    {"type", StepKind::Type, true, true, "type Feature.Control \"text\"",
     "replaces the text of a field"},
    {"press", StepKind::Press, false, true, "press \"text\"",
     "a button: OK, Apply, Cancel, Help or any other"},
    {"answer", StepKind::Answer, false, true, "answer Yes", "a question that is open"},
    {"wait", StepKind::Wait, false, true, "wait MILLISECONDS", "lets time pass"},
    {"picture", StepKind::Picture, false, true, "picture FILE",
     "draws the sheet or dialog to a PNG file"},
    {"show", StepKind::Show, true, false, "show Feature.Control", "tells what a control shows"},
};

// The carriage return counts as a blank because getline leaves it at the end of a line that closes
// with CR LF.
constexpr std::string_view kBlanks = " \t\r";

// Fields stand between blanks; what stands in double quotes is one field. Nothing when a quote
// isn't closed.
std::optional<std::vector<std::string>> SplitLine(std::string_view line) {
    std::vector<std::string> fields;
    while (true) {
        // On a line of blanks the search gives npos; min turns that into the length, beyond which
        // remove_prefix must not go.
        line.remove_prefix(std::min(line.find_first_not_of(kBlanks), line.size()));
        if (line.empty()) return fields;
        const bool isQuoted = line.front() == '"';
        if (isQuoted) line.remove_prefix(1);
        // A quote counts only at the start of a field: press "Apply now" gives two fields, while
        // a"b c" splits at the blank into a"b and c".
        const std::size_t end = isQuoted ? line.find('"') : line.find_first_of(kBlanks);
        if (isQuoted && end == line.npos) return std::nullopt;
        // An unquoted last field has npos as its end, and substr then takes all that is left. A
        // quoted empty text is kept as an empty field.
        fields.emplace_back(line.substr(0, end));
        line.remove_prefix(std::min(end, line.size()));
        if (isQuoted) line.remove_prefix(1);
    }
}

bool IsNumber(std::string_view text) {
    return !text.empty() && text.size() < 8 && text.find_first_not_of("0123456789") == text.npos;
}

bool IsControl(std::string_view text) {
    const std::size_t dot = text.find('.');
    return dot != text.npos && dot > 0 && dot + 1 < text.size();
}

// Why the fields are no step; empty when all is well.
std::string ReadStep(const std::vector<std::string>& fields, ScriptStep& step) {
    const StepForm* form = std::ranges::find(kForms, fields.front(), &StepForm::word);
    if (form == std::end(kForms)) return "there is no step " + Quoted(fields.front());
    step.kind = form->kind;
    const std::string usage = "it must read: " + std::string(form->usage);
    // The flags count as 0 or 1: choose needs three fields, press two. So press Apply now, without
    // quotes, has three and gets the usage.
    if (fields.size() != 1u + form->hasControl + form->hasText) return usage;
    if (form->hasControl) step.control = fields[1];
    if (form->hasText) step.text = fields.back();
    if (form->hasControl && !IsControl(step.control)) return usage;
    if (form->kind == StepKind::Wait && !IsNumber(step.text)) return usage;
    return {};
}

}  // namespace

std::span<const StepForm> GetStepForms() {
    return kForms;
}

std::optional<std::vector<ScriptStep>> ReadSteps(const std::string& file) {
    std::ifstream input(file);
    std::vector<ScriptStep> steps;
    std::string line;
    for (int number = 1; std::getline(input, line); ++number) {
        const auto fields = SplitLine(line);
        // Blank lines are skipped but still counted, so the numbers in messages match the file.
        if (fields && fields->empty()) continue;
        ScriptStep step{.line = number};
        const std::string problem =
            fields ? ReadStep(*fields, step) : "a text isn't closed by a quote";
        if (!problem.empty()) {
            Complain(file + ", line " + std::to_string(number) + ": " + problem + ".");
            return std::nullopt;
        }
        steps.push_back(std::move(step));
    }
    // Reading to the end sets eof, even for an empty file. A file that didn't open fails without
    // it and goes on to the complaint.
    if (input.eof()) return steps;
    Complain(file + " can't be read.");
    return std::nullopt;
}
