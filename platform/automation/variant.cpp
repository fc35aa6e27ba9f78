#include "platform/automation/variant.h"

#include <cstdlib>
#include <cstring>

namespace {

// The length in bytes stands directly in front of the text, which stays aligned.
struct TextHead {
    DWORD padding;
    DWORD bytes;
};

TextHead* HeadOf(BSTR text) {
    return reinterpret_cast<TextHead*>(text) - 1;
}

}  // namespace

BSTR SysAllocString(LPCWSTR text) {
    if (!text) return nullptr;
    return SysAllocStringLen(text, static_cast<UINT>(std::u16string_view(text).size()));
}

BSTR SysAllocStringLen(LPCWSTR text, UINT length) {
    const std::size_t bytes = std::size_t{length} * sizeof(WCHAR);
    auto* head = static_cast<TextHead*>(std::malloc(sizeof(TextHead) + bytes + sizeof(WCHAR)));
    if (!head) return nullptr;
    *head = {0, static_cast<DWORD>(bytes)};
    const BSTR copy = reinterpret_cast<BSTR>(head + 1);
    if (text && bytes) std::memcpy(copy, text, bytes);
    copy[length] = 0;
    return copy;
}

void SysFreeString(BSTR text) {
    if (text) std::free(HeadOf(text));
}

UINT SysStringLen(BSTR text) {
    return text ? HeadOf(text)->bytes / sizeof(WCHAR) : 0;
}

void VariantInit(VARIANT* value) {
    *value = {.vt = VT_EMPTY, .ullVal = 0};
}

HRESULT VariantClear(VARIANT* value) {
    if (value->vt == VT_BSTR) SysFreeString(value->bstrVal);
    if (value->vt == VT_DISPATCH && value->pdispVal) value->pdispVal->Release();
    VariantInit(value);
    return S_OK;
}
