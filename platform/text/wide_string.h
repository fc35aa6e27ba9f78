// CString: a growable wide text.
#pragma once

#include <compare>
#include <concepts>
#include <string>
#include <string_view>

#include "platform/text/wide_format.h"
#include "platform/types/basic_types.h"

// Everything that reads as wide text: literals, buffers, pointers, strings, views, CString.
template <class T>
concept WideText = std::convertible_to<const T&, std::u16string_view>;

inline std::u16string_view ViewOf(LPCWSTR text) {
    return text ? text : u"";
}
inline std::u16string_view ViewOf(std::u16string_view text) {
    return text;
}

// The object is one pointer to a shared buffer that is copied before it changes. Arrays compute
// their limits from its size and move it as plain bytes.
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

    int GetLength() const { return static_cast<int>(View().size()); }
    bool IsEmpty() const { return View().empty(); }
    void Empty() { *this = CString(); }
    std::u16string_view View() const;
    LPCWSTR GetString() const { return View().data(); }
    operator LPCWSTR() const { return GetString(); }
    operator std::u16string_view() const { return View(); }
    explicit operator bool() const = delete;  // would ask the pointer, not the text
    WCHAR operator[](int index) const { return GetString()[index]; }

    // For calls that fill a buffer: room for that many units, then the length that came out, or
    // -1 to look for the terminator.
    LPWSTR GetBuffer(int room);
    void ReleaseBuffer(int length = -1);

    template <class... Arguments>
    void Format(std::u16string_view format, const Arguments&... arguments) {
        *this = FormatArguments(format, {FormatArgument(arguments)...});
    }
    CString& Append(std::u16string_view text);
    CString& operator+=(const CString& text) { return Append(text.View()); }
    CString& operator+=(const WideText auto& text) { return Append(ViewOf(text)); }
    CString& operator+=(WCHAR unit) { return Append({&unit, 1}); }

    // Places are counted in code units; -1 means "not found".
    int Find(std::u16string_view text, int start = 0) const;
    int Find(WCHAR unit, int start = 0) const { return Find({&unit, 1}, start); }
    int ReverseFind(WCHAR unit) const;
    int Replace(std::u16string_view old, std::u16string_view text);  // how often
    int Delete(int index, int count = 1);                            // the new length
    CString Left(int count) const { return Mid(0, count); }
    CString Mid(int first) const { return Mid(first, GetLength()); }
    CString Mid(int first, int count) const;
    CString Right(int count) const;
    CString& MakeLower();
    CString& MakeUpper();

    int Compare(std::u16string_view other) const { return View().compare(other); }
    int CompareNoCase(std::u16string_view other) const;

    // Members by friendship, so that two texts of other kinds are never compared through them.
    friend bool operator==(const CString& a, const CString& b) { return a.View() == b.View(); }
    friend auto operator<=>(const CString& a, const CString& b) { return a.View() <=> b.View(); }
    friend bool operator==(const CString& a, const WideText auto& b) {
        return a.View() == ViewOf(b);
    }

private:
    struct Buffer;
    std::u16string& Own();  // the text of a buffer that nobody shares

    Buffer* buffer_ = nullptr;
};
static_assert(sizeof(CString) == 8);

inline CString operator+(CString a, const CString& b) {
    return a += b;
}
inline CString operator+(CString a, const WideText auto& b) {
    return a += b;
}
inline CString operator+(CString a, WCHAR b) {
    return a += b;
}
inline CString operator+(const WideText auto& a, const CString& b) {
    return CString(a) += b;
}
inline CString operator+(WCHAR a, const CString& b) {
    return CString(std::u16string_view(&a, 1)) += b;
}
