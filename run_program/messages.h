// What the program says to the person at the terminal.
#pragma once

#include <string>
#include <string_view>

// Exit codes.
inline constexpr int kDone = 0;
inline constexpr int kFailed = 1;
inline constexpr int kNotUnderstood = 2;  // a wrong word on the command line

// What was asked for, to standard output.
void Print(std::string_view line);
void Print(std::u16string_view line);
// False when some of it couldn't be written.
bool FlushOutput();

// To standard error.
void Complain(std::string_view line);
// Complains, and answers with the exit code.
int Fail(std::string_view line, int exitCode = kFailed);

std::string Quoted(std::string_view text);
