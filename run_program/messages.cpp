#include "run_program/messages.h"

#include <iostream>

#include "platform/text/text_conversion.h"

void Say(std::string_view line) {
    std::cerr << line << '\n';
}

void Say(std::u16string_view line) {
    Say(ToUtf8(line));
}

int Fail(std::string_view line, int exitCode) {
    Say(line);
    return exitCode;
}

std::string Quoted(std::string_view text) {
    return std::string("“").append(text).append("”");
}
