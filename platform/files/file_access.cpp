/*
 * Carries out the platform's file calls with the host's, taking paths through HostPath and turning
 * errno into the last error. CreateFileW puts an OpenedFile behind a handle, where ReadFile finds
 * it again. ReadHostFile uses the same class without a handle, so its file closes on return.
 */
#include "platform/files/file_access.h"

#include <errno.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "platform/files/path_map.h"
#include "platform/machine/last_error.h"

namespace {

class OpenedFile : public SystemObject {
public:
    explicit OpenedFile(int file) : file_(file) {}
    ~OpenedFile() override { close(file_); }

    // -1 for what is no ordinary file.
    LONGLONG Size() const {
        struct stat status;
        return fstat(file_, &status) == 0 && S_ISREG(status.st_mode) ? status.st_size : -1;
    }

    // How much was read; -1 on an error.
    LONGLONG Read(BYTE* buffer, std::size_t size) {
        // read() may deliver less than asked, so the loop goes on until the buffer is full or the
        // file ends. With 60 bytes left and 100 wanted, it gets 60, then 0, and returns 60. An
        // interrupted call is repeated.
        std::size_t done = 0;
        while (done < size) {
            const ssize_t count = read(file_, buffer + done, size - done);
            if (count < 0 && errno != EINTR) return -1;
            if (count == 0) break;
            if (count > 0) done += count;
        }
        return done;
    }

private:
    int file_;
};

BOOL Fail(DWORD code) {
    SetLastError(code);
    return FALSE;
}

// Tells the reason of a host system's failed call.
BOOL Done(bool success) {
    if (success) return TRUE;
    // Relies on errno, so no other call may come between the failed one and this. Whatever isn't a
    // missing path counts as denied access.
    return Fail(errno == ENOENT || errno == ENOTDIR ? ERROR_FILE_NOT_FOUND : ERROR_ACCESS_DENIED);
}

std::shared_ptr<OpenedFile> OpenFile(const std::string& hostPath) {
    // Without blocking: a pipe in the place of a file would wait for its writer.
    const int opened = open(hostPath.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
    if (!Done(opened >= 0)) return nullptr;
    // The object owns the descriptor before the test below, so a folder or pipe that is turned
    // down is closed as well.
    auto file = std::make_shared<OpenedFile>(opened);
    if (file->Size() >= 0) return file;
    SetLastError(ERROR_ACCESS_DENIED);
    return nullptr;
}

}  // namespace

HANDLE CreateFileW(LPCWSTR path, DWORD access, DWORD, void*, DWORD disposition, DWORD, HANDLE) {
    if (!path || access != GENERIC_READ || disposition != OPEN_EXISTING) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return INVALID_HANDLE_VALUE;
    }
    auto file = OpenFile(HostPath(path));
    return file ? OpenHandle(std::move(file)) : INVALID_HANDLE_VALUE;
}

BOOL ReadFile(HANDLE handle, void* buffer, DWORD size, DWORD* read, void*) {
    // Set first, so that a failed call reports 0 bytes. At the end of the file the call succeeds,
    // also with 0.
    if (read) *read = 0;
    const auto file = FindObject<OpenedFile>(handle);
    if (!file) return Fail(ERROR_INVALID_HANDLE);
    const LONGLONG count = file->Read(static_cast<BYTE*>(buffer), size);
    if (count < 0) return Fail(ERROR_INVALID_DATA);
    if (read) *read = static_cast<DWORD>(count);
    return TRUE;
}

std::optional<std::vector<BYTE>> ReadHostFile(const std::string& hostPath) {
    const auto file = OpenFile(hostPath);
    if (!file) return std::nullopt;
    std::vector<BYTE> bytes(file->Size());
    const LONGLONG read = file->Read(bytes.data(), bytes.size());
    if (read < 0) return std::nullopt;
    // The file may have shrunk since its size was taken; the unread tail is cut off. Bytes added
    // since then are not read.
    bytes.resize(read);
    return bytes;
}

std::optional<std::vector<BYTE>> ReadWholeFile(LPCWSTR path) {
    return path ? ReadHostFile(HostPath(path)) : std::nullopt;
}

DWORD GetFileAttributesW(LPCWSTR path) {
    struct stat status;
    // stat follows links, so a link counts as its target, and one without a target as missing.
    if (!path || !Done(stat(HostPath(path).c_str(), &status) == 0)) return INVALID_FILE_ATTRIBUTES;
    return S_ISDIR(status.st_mode) ? FILE_ATTRIBUTE_DIRECTORY : FILE_ATTRIBUTE_NORMAL;
}

BOOL PathFileExistsW(LPCWSTR path) {
    return GetFileAttributesW(path) != INVALID_FILE_ATTRIBUTES;
}

BOOL DeleteFileW(LPCWSTR path) {
    return path && Done(unlink(HostPath(path).c_str()) == 0);
}

BOOL CreateDirectoryW(LPCWSTR path, void*) {
    // Makes one level only: a missing parent gives ERROR_FILE_NOT_FOUND. The process's umask
    // narrows the rights.
    return path && Done(mkdir(HostPath(path).c_str(), 0777) == 0);
}
