// What ./run can do; each answers with the exit code.
#pragma once

struct CommandLine;

int RunSheet(const CommandLine& line);
int PrintTicket(const CommandLine& line);
int PrintCapabilities(const CommandLine& line);
int ListTicketSettings(const CommandLine& line);
int CheckTicket(const CommandLine& line);
int ListPrinters(const CommandLine& line);
int PrintHelp(const CommandLine& line);
