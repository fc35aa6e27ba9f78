#include "platform/text/wide_string.h"

#include <algorithm>
#include <atomic>

#include "platform/text/wide_text.h"

struct CString::Buffer {
    std::atomic<int> users{1};
    std::u16string text;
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

std::u16string& CString::Own() {
    if (!buffer_ || buffer_->users > 1) {
        const CString shared = std::move(*this);
        buffer_ = new Buffer{.text = std::u16string(shared.View())};
    }
    return buffer_->text;
}

LPWSTR CString::GetBuffer(int room) {
    std::u16string& text = Own();
    text.resize(std::max<std::size_t>(text.size(), std::max(room, 0)));
    return text.data();
}

void CString::ReleaseBuffer(int length) {
    std::u16string& text = Own();
    text.resize(length < 0 ? std::u16string_view(text.c_str()).size() : length);
}

CString& CString::Append(std::u16string_view text) {
    if (!text.empty()) Own() += text;
    return *this;
}

int CString::Find(std::u16string_view text, int start) const {
    if (start < 0 || start > GetLength()) return -1;
    const std::size_t place = View().find(text, start);
    return place == std::u16string_view::npos ? -1 : static_cast<int>(place);
}

int CString::ReverseFind(WCHAR unit) const {
    const std::size_t place = View().rfind(unit);
    return place == std::u16string_view::npos ? -1 : static_cast<int>(place);
}

int CString::Replace(std::u16string_view old, std::u16string_view text) {
    if (old.empty()) return 0;
    int count = 0;
    std::u16string result;
    int done = 0;
    for (int place; (place = Find(old, done)) >= 0; ++count) {
        result += View().substr(done, place - done);
        result += text;
        done = place + static_cast<int>(old.size());
    }
    if (count > 0) *this = result += View().substr(done);
    return count;
}

int CString::Delete(int index, int count) {
    if (index >= 0 && index < GetLength() && count > 0) Own().erase(index, count);
    return GetLength();
}

CString CString::Mid(int first, int count) const {
    first = std::clamp(first, 0, GetLength());
    return View().substr(first, std::max(count, 0));
}

CString CString::Right(int count) const {
    return Mid(GetLength() - std::max(count, 0));
}

CString& CString::MakeLower() {
    if (!IsEmpty()) std::ranges::transform(Own(), Own().begin(), LowerUnit);
    return *this;
}

CString& CString::MakeUpper() {
    if (!IsEmpty()) std::ranges::transform(Own(), Own().begin(), UpperUnit);
    return *this;
}

int CString::CompareNoCase(std::u16string_view other) const {
    return ::CompareNoCase(View(), other);
}
