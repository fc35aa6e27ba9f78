// Texts and values as automation interfaces pass them.
#pragma once

#include <string_view>

#include "platform/automation/com_pointer.h"

// A text with its length stored in front of it. Null is a valid empty text. Only these functions
// make one: a plain character pointer has no length and must not be passed as a BSTR.
using BSTR = WCHAR*;

BSTR SysAllocString(LPCWSTR text);  // null for null
BSTR SysAllocStringLen(LPCWSTR text, UINT length);
void SysFreeString(BSTR text);
UINT SysStringLen(BSTR text);
inline std::u16string_view ViewOfBstr(BSTR text) {
    return {text, SysStringLen(text)};
}

using VARIANT_BOOL = SHORT;
inline constexpr VARIANT_BOOL VARIANT_TRUE = -1;
inline constexpr VARIANT_BOOL VARIANT_FALSE = 0;

using VARTYPE = WORD;
inline constexpr VARTYPE VT_EMPTY = 0;
inline constexpr VARTYPE VT_NULL = 1;
inline constexpr VARTYPE VT_I2 = 2;
inline constexpr VARTYPE VT_I4 = 3;
inline constexpr VARTYPE VT_R4 = 4;
inline constexpr VARTYPE VT_R8 = 5;
inline constexpr VARTYPE VT_BSTR = 8;
inline constexpr VARTYPE VT_DISPATCH = 9;
inline constexpr VARTYPE VT_BOOL = 11;
inline constexpr VARTYPE VT_I1 = 16;
inline constexpr VARTYPE VT_UI1 = 17;
inline constexpr VARTYPE VT_UI2 = 18;
inline constexpr VARTYPE VT_UI4 = 19;
inline constexpr VARTYPE VT_I8 = 20;
inline constexpr VARTYPE VT_UI8 = 21;
inline constexpr VARTYPE VT_INT = 22;
inline constexpr VARTYPE VT_UINT = 23;

// vt says which member holds the value.
struct VARIANT {
    VARTYPE vt;
    union {
        std::int8_t cVal;      // VT_I1
        SHORT iVal;            // VT_I2
        LONG lVal;             // VT_I4
        LONGLONG llVal;        // VT_I8
        INT intVal;            // VT_INT
        BYTE bVal;             // VT_UI1
        USHORT uiVal;          // VT_UI2
        ULONG ulVal;           // VT_UI4
        ULONGLONG ullVal;      // VT_UI8
        UINT uintVal;          // VT_UINT
        float fltVal;          // VT_R4
        double dblVal;         // VT_R8
        VARIANT_BOOL boolVal;  // VT_BOOL
        BSTR bstrVal;          // VT_BSTR
        IDispatch* pdispVal;   // VT_DISPATCH
    };
};

void VariantInit(VARIANT* value);
// Frees the text or gives the object back; the value is VT_EMPTY then.
HRESULT VariantClear(VARIANT* value);

// A BSTR with an owner.
class OwnedBstr {
public:
    OwnedBstr() = default;
    explicit OwnedBstr(std::u16string_view text)
        : text_(SysAllocStringLen(text.data(), static_cast<UINT>(text.size()))) {}
    OwnedBstr(OwnedBstr&& other) noexcept : text_(std::exchange(other.text_, nullptr)) {}
    OwnedBstr& operator=(OwnedBstr other) noexcept {
        std::swap(text_, other.text_);
        return *this;
    }
    ~OwnedBstr() { SysFreeString(text_); }

    BSTR Get() const { return text_; }
    std::u16string_view View() const { return ViewOfBstr(text_); }
    BSTR* Receive() {
        SysFreeString(std::exchange(text_, nullptr));
        return &text_;
    }

private:
    BSTR text_ = nullptr;
};

// A VARIANT that is cleared at its end. It can be passed wherever a VARIANT is taken: the callee
// only reads it.
struct OwnedVariant : VARIANT {
    OwnedVariant() { VariantInit(this); }
    explicit OwnedVariant(LONG number) {
        vt = VT_I4;
        lVal = number;
    }
    explicit OwnedVariant(std::u16string_view text) {
        vt = VT_BSTR;
        bstrVal = SysAllocStringLen(text.data(), static_cast<UINT>(text.size()));
    }
    explicit OwnedVariant(IDispatch* object) {
        vt = VT_DISPATCH;
        pdispVal = object;
        if (object) object->AddRef();
    }
    OwnedVariant(const OwnedVariant&) = delete;
    OwnedVariant& operator=(const OwnedVariant&) = delete;
    ~OwnedVariant() { VariantClear(this); }

    // For out-parameters: what was held is freed first.
    VARIANT* Receive() {
        VariantClear(this);
        return this;
    }
};
