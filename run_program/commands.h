// What ./run can do; each answers with the exit code.
#pragma once

#include <string_view>
#include <vector>

struct CommandLine;

int RunSheet(const CommandLine& line);
int RunDialog(const CommandLine& line);
int PrintTicket(const CommandLine& line);
int PrintCapabilities(const CommandLine& line);
int ListTicketSettings(const CommandLine& line);
int CheckTicket(const CommandLine& line);
int ListPrinters(const CommandLine& line);
int PrintHelp(const CommandLine& line);

// The dialogs that RunDialog knows.
struct DialogForm {
    std::string_view name;
    std::string_view tells;
};
std::vector<DialogForm> GetDialogForms();
