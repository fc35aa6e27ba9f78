// What the program says to the person at the terminal. Standard output is for documents alone.
#pragma once

#include <string>
#include <string_view>

// Exit codes.
inline constexpr int kDone = 0;
inline constexpr int kFailed = 1;
inline constexpr int kNotUnderstood = 2;  // a wrong word on the command line

void Say(std::string_view line);
void Say(std::u16string_view line);

// Says why something failed, and answers with the exit code.
int Fail(std::string_view line, int exitCode = kFailed);

std::string Quoted(std::string_view text);
