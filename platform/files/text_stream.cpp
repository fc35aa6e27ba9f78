/*
 * Writes UTF-16 straight to a file descriptor without keeping text back: Open puts the mark first,
 * and Write sends its converted text through the same loop.
 */
#include "platform/files/text_stream.h"

#include <errno.h>
#include <fcntl.h>
#include <unistd.h>

#include <string>
#include <utility>

#include "platform/files/path_map.h"

namespace {

bool WriteUnits(int file, std::u16string_view units) {
    const char* rest = reinterpret_cast<const char*>(units.data());
    std::size_t size = units.size() * sizeof(WCHAR);
    // write may take only some of the bytes, or none when a signal interrupts it, so the loop goes
    // on with the rest.
    while (size > 0) {
        const ssize_t written = write(file, rest, size);
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        rest += written;
        size -= written;
    }
    return true;
}

}  // namespace

bool TextStream::Open(LPCWSTR path) {
    Close();
    // For a path that lies nowhere HostPath is empty, which open refuses.
    file_ = open(HostPath(path).c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (IsOpen() && !WriteUnits(file_, u"\uFEFF")) Close();
    return IsOpen();
}

void TextStream::Close() {
    if (IsOpen()) close(std::exchange(file_, -1));
}

bool TextStream::Write(std::u16string_view text) {
    std::u16string units;
    units.reserve(text.size() + 2);
    for (const WCHAR unit : text) {
        if (unit == u'\n') units += u'\r';
        units += unit;
    }
    return IsOpen() && WriteUnits(file_, units);
}
