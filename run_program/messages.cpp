/*
 * Writes lines to the standard streams, with UTF-16 text turned into UTF-8 first.
 */
#include "run_program/messages.h"

#include <iostream>

#include "platform/text/text_conversion.h"

void Print(std::string_view line) {
    std::cout << line << '\n';
}

void Print(std::u16string_view line) {
    Print(ToUtf8(line));
}

bool FlushOutput() {
    // Output is buffered, so a failed write may show only at the flush.
    return std::cout.flush().good();
}

void Complain(std::string_view line) {
    std::cerr << line << '\n';
}

int Fail(std::string_view line, int exitCode) {
    Complain(line);
    return exitCode;
}

std::string Quoted(std::string_view text) {
    return std::string("“").append(text).append("”");
}
