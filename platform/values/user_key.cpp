#include "platform/values/user_key.h"

#include <fcntl.h>
#include <sodium.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <string>

namespace {

std::optional<UserKey> ReadKeyFile(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    UserKey key;
    if (!stream.read(reinterpret_cast<char*>(key.data()), key.size())) return std::nullopt;
    if (stream.peek() != std::ifstream::traits_type::eof()) return std::nullopt;
    return key;
}

// The key gets its name when it is whole and on the disk. A link, unlike a renaming, leaves a file
// alone that another process has made meanwhile.
void MakeKeyFile(const std::filesystem::path& file) {
    const std::optional<UserKey> key = MakeUserKey();
    if (!key) return;
    std::string draft = file.string() + ".XXXXXX";
    const int descriptor = mkostemp(draft.data(), O_CLOEXEC);  // with the rights 0600
    if (descriptor < 0) return;
    const bool isWhole =
        write(descriptor, key->data(), key->size()) == std::ssize(*key) && fsync(descriptor) == 0;
    close(descriptor);
    std::error_code error;
    if (isWhole) std::filesystem::create_hard_link(draft, file, error);
    std::filesystem::remove(draft, error);
}

}  // namespace

std::optional<UserKey> MakeUserKey() {
    if (sodium_init() < 0) return std::nullopt;
    UserKey key;
    randombytes_buf(key.data(), key.size());
    return key;
}

std::optional<UserKey> LoadUserKey(const std::filesystem::path& file) {
    std::error_code error;
    if (!std::filesystem::exists(file, error)) MakeKeyFile(file);
    // It may have been copied from elsewhere with other rights.
    using std::filesystem::perms;
    std::filesystem::permissions(file, perms::owner_read | perms::owner_write, error);
    return ReadKeyFile(file);
}
