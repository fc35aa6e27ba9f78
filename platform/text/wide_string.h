// CString: a wide text as lists hold it.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

inline std::u16string_view ViewOf(LPCWSTR text) {
    return text ? text : u"";
}

// The object is one pointer to a shared buffer. Arrays compute their limits from its size and move
// it as plain bytes.
class CString {
public:
    CString() = default;
    CString(LPCWSTR text) : CString(ViewOf(text)) {}  // null gives an empty text
    CString(std::u16string_view text);
    CString(const std::u16string& text) : CString(std::u16string_view(text)) {}
    CString(const CString& other);
    CString(CString&& other) noexcept : buffer_(other.buffer_) { other.buffer_ = nullptr; }
    CString& operator=(CString other) noexcept;
    ~CString();

    std::u16string_view View() const;
    operator LPCWSTR() const { return View().data(); }
    operator std::u16string_view() const { return View(); }
    explicit operator bool() const = delete;  // would ask the pointer, not the text

    friend bool operator==(const CString& a, const CString& b) { return a.View() == b.View(); }

private:
    struct Buffer;

    Buffer* buffer_ = nullptr;
};
static_assert(sizeof(CString) == 8);
