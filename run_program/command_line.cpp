#include "run_program/command_line.h"

#include <algorithm>
#include <iterator>

#include "run_program/commands.h"
#include "run_program/messages.h"
#include "run_program/step_script.h"
#include "run_program/user_data.h"

namespace {

struct Call {
    std::string_view name;
    std::string_view argument;  // in brackets when it can be left out
    std::string_view options;
    std::string_view does;
    int (*run)(const CommandLine& line);
    bool hasUserData = true;  // else it starts as on a new computer, and nothing is kept
};

constexpr Call kCalls[] = {
    {"sheet", "[document|device]", "--printer --variant --pictures --steps",
     "shows a property sheet and tells what was changed", RunSheet},
    {"dialog", "NAME", "--printer --variant --pictures --steps",
     "shows a message or question that a host asks for", RunDialog, false},
    {"ticket", "", "--printer --variant --set", "prints the print ticket of the printer's defaults",
     PrintTicket},
    {"capabilities", "", "--printer --variant", "prints what the printer can do",
     PrintCapabilities},
    {"settings", "TICKET", "--printer --variant --blocks",
     "lists where a ticket differs from the defaults", ListTicketSettings},
    {"check", "TICKET", "--printer --variant", "checks and validates a print ticket", CheckTicket},
    {"printers", "", "", "lists the sample printers and their variants", ListPrinters},
    {"help", "", "", "shows this page", PrintHelp, false},
};

struct Option {
    std::string_view name;
    std::string_view value;  // empty: it takes none
    std::string_view does;   // empty: help tells it elsewhere
    void (*take)(CommandLine& line, const std::string& value);
};

constexpr Option kOptions[] = {
    {"--printer", "NAME", "",
     [](CommandLine& line, const std::string& value) { line.printer = value; }},
    {"--variant", "NAME", "",
     [](CommandLine& line, const std::string& value) { line.variant = value; }},
    {"--pictures", "FOLDER", "no window: draws it to PNG files",
     [](CommandLine& line, const std::string& value) { line.pictures = value; }},
    {"--steps", "FILE", "no window: does the steps in the file",
     [](CommandLine& line, const std::string& value) { line.steps = value; }},
    {"--set", "Feature=VALUE", "with this setting, such as Duplex=LongEdge or Copies=2",
     [](CommandLine& line, const std::string& value) { line.settings.push_back(value); }},
    {"--blocks", "", "with the bytes of each setting",
     [](CommandLine& line, const std::string&) { line.blocks = true; }},
};

constexpr std::size_t kLeftColumn = 33;

void PrintRow(std::string left, std::string_view right) {
    left.resize(std::max(left.size() + 1, kLeftColumn), ' ');
    Print(left.append(right));
}

template <class Row>
const Row* Find(std::string_view name, const Row* begin, const Row* end) {
    const Row* row = std::find_if(begin, end, [&](const Row& each) { return each.name == name; });
    return row == end ? nullptr : row;
}

bool IsOption(std::string_view word) {
    return word.starts_with("--");
}

bool AsksForHelp(std::string_view word) {
    return word == "--help" || word == "-h";
}

int Misunderstood(std::string_view problem) {
    return Fail(std::string(problem) + " ./run help tells more.", kNotUnderstood);
}

}  // namespace

int RunCall(const std::vector<std::string>& words) {
    if (std::ranges::any_of(words, AsksForHelp)) return PrintHelp({});
    const bool hasCommand = !words.empty() && !IsOption(words.front());
    const std::string name = hasCommand ? words.front() : "sheet";
    const Call* call = Find(name, std::begin(kCalls), std::end(kCalls));
    if (!call) return Misunderstood("There is no command " + Quoted(name) + ".");

    CommandLine line;
    for (std::size_t i = hasCommand ? 1 : 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (!IsOption(word)) {
            if (!hasCommand && Find(std::string_view(word), std::begin(kCalls), std::end(kCalls)))
                return Misunderstood("The command " + Quoted(word) + " must come first.");
            if (call->argument.empty() || !line.argument.empty())
                return Misunderstood("./run " + name + " can't use the word " + Quoted(word) + ".");
            line.argument = word;
            continue;
        }
        const Option* option =
            Find(std::string_view(word), std::begin(kOptions), std::end(kOptions));
        if (!option || call->options.find(word) == std::string_view::npos)
            return Misunderstood("./run " + name + " has no option " + Quoted(word) + ".");
        const bool hasValue = !option->value.empty();
        if (hasValue && i + 1 == words.size())
            return Misunderstood(word + " needs " + std::string(option->value) + " behind it.");
        option->take(line, hasValue ? words[++i] : std::string());
    }
    if (line.argument.empty() && call->argument.starts_with("TICKET"))
        return Misunderstood("./run " + name +
                             " needs the file of a print ticket, or - for standard input.");
    if (line.argument.empty() && call->argument == "NAME")
        return Misunderstood("./run " + name + " needs a name.");
    if (call->hasUserData) OpenUserData();
    return call->run(line);
}

int PrintHelp(const CommandLine&) {
    PrintRow("./run", "shows the document sheet of printer c1, or draws it");
    for (const Call& call : kCalls) {
        PrintRow("./run " + std::string(call.name) + " " + std::string(call.argument), call.does);
        for (const Option& option : kOptions)
            if (!option.does.empty() && call.options.find(option.name) != std::string_view::npos)
                PrintRow("  " + std::string(option.name) + " " + std::string(option.value),
                         option.does);
    }
    Print("\nOther printers than c1: --printer NAME. A variant of a printer: --variant NAME.");
    Print("\nThe names of dialogs:");
    for (const DialogForm& form : GetDialogForms())
        PrintRow("  " + std::string(form.name), form.tells);
    Print("\nEach line of a file with steps is one of these:");
    for (const StepForm& form : GetStepForms()) PrintRow("  " + std::string(form.usage), form.does);
    return kDone;
}
