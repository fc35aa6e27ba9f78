// A text file that is written line by line, as UTF-16 with its mark.
#pragma once

#include <string_view>

#include "platform/types/basic_types.h"

class TextStream {
public:
    TextStream() = default;
    ~TextStream() { Close(); }
    TextStream(const TextStream&) = delete;
    TextStream& operator=(const TextStream&) = delete;

    bool Open(LPCWSTR path);  // an existing file is emptied
    void Close();
    bool IsOpen() const { return file_ >= 0; }

    // A line feed is written as CR LF. Each call reaches the file whole before it returns.
    bool Write(std::u16string_view text);

private:
    int file_ = -1;
};
