// Reference-counted interfaces, and the pointer that holds one for its owner.
#pragma once

#include <utility>

#include "platform/types/basic_types.h"
#include "platform/types/result_codes.h"

// Names an interface when an object is asked for it. Ids are made from the interface's name, and
// each interface carries its own as kId.
struct IID {
    std::uint64_t value;
    friend constexpr bool operator==(const IID&, const IID&) = default;
};

consteval IID InterfaceId(const char* name) {
    std::uint64_t hash = 0xCBF29CE484222325;
    for (; *name; ++name) hash = (hash ^ static_cast<unsigned char>(*name)) * 0x100000001B3;
    return {hash};
}

struct IUnknown {
    static constexpr IID kId = InterfaceId("IUnknown");

    // Gives a counted pointer, or null and E_NOINTERFACE.
    virtual HRESULT QueryInterface(const IID& id, void** object) = 0;
    virtual ULONG AddRef() = 0;
    virtual ULONG Release() = 0;

protected:
    ~IUnknown() = default;  // objects end through Release alone
};

// What a variant can hold of an object.
struct IDispatch : IUnknown {
    static constexpr IID kId = InterfaceId("IDispatch");

protected:
    ~IDispatch() = default;
};

// Holds one reference: copies add one, the end gives it back.
template <class Interface>
class ComPtr {
public:
    ComPtr() = default;
    ComPtr(std::nullptr_t) {}
    ComPtr(Interface* object) : object_(object) {
        if (object_) object_->AddRef();
    }
    ComPtr(const ComPtr& other) : ComPtr(other.object_) {}
    ComPtr(ComPtr&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    ~ComPtr() { Reset(); }

    ComPtr& operator=(ComPtr other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    // Takes over a reference that the caller holds.
    static ComPtr Adopt(Interface* object) {
        ComPtr pointer;
        pointer.object_ = object;
        return pointer;
    }

    void Reset() {
        if (object_) std::exchange(object_, nullptr)->Release();
    }

    // For out-parameters: what was held is given back first.
    Interface** Receive() {
        Reset();
        return &object_;
    }

    // Hands the reference to the caller.
    Interface* Detach() { return std::exchange(object_, nullptr); }

    // The same object by another interface; empty when it has none such.
    template <class Other>
    ComPtr<Other> As() const {
        void* other = nullptr;
        if (object_) object_->QueryInterface(Other::kId, &other);
        return ComPtr<Other>::Adopt(static_cast<Other*>(other));
    }

    Interface* Get() const { return object_; }
    Interface* operator->() const { return object_; }
    Interface& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }
    friend bool operator==(const ComPtr& a, const ComPtr& b) { return a.object_ == b.object_; }

private:
    Interface* object_ = nullptr;
};
