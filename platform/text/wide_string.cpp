#include "platform/text/wide_string.h"

#include <atomic>
#include <utility>

struct CString::Buffer {
    std::atomic<int> users{1};
    const std::u16string text;
};

CString::CString(std::u16string_view text) {
    if (!text.empty()) buffer_ = new Buffer{.text = std::u16string(text)};
}

CString::CString(const CString& other) : buffer_(other.buffer_) {
    if (buffer_) ++buffer_->users;
}

CString& CString::operator=(CString other) noexcept {
    std::swap(buffer_, other.buffer_);
    return *this;
}

CString::~CString() {
    if (buffer_ && --buffer_->users == 0) delete buffer_;
}

std::u16string_view CString::View() const {
    return buffer_ ? std::u16string_view(buffer_->text) : std::u16string_view(u"");
}
