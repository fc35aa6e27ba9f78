// The growable lists that driver and host exchange.
#pragma once

#include <cstdint>
#include <new>
#include <type_traits>
#include <utility>

#include "interfaces/lists.h"
#include "platform/machine/memory.h"
#include "platform/types/result_codes.h"

class ICoreAllocator;

class IList {
public:
    virtual int GetSize() const = 0;
    virtual bool RemoveAt(int index) = 0;
    virtual void RemoveAll() = 0;
    virtual ~IList() = default;
};

// Storage from the host's allocator, or from the heap when there is none. Resizing keeps the old
// contents; on failure it answers null and the old storage stays.
void* AllocListStorage(ICoreAllocator* allocator, int count, std::size_t elementSize);
void* ResizeListStorage(ICoreAllocator* allocator, void* old, int count, std::size_t elementSize);
void FreeListStorage(ICoreAllocator* allocator, void* storage);
ICoreAllocator* HostAllocator();

// Growing moves the elements as plain bytes. A text is one handle and stands that.
template <class T>
inline constexpr bool kMovesAsBytes = std::is_trivially_copyable_v<T>;
template <>
inline constexpr bool kMovesAsBytes<CString> = true;

template <class T>
class CSimpleArrayEx : public IList {
public:
    using value_type = T;
    using const_iterator = const T*;

    explicit CSimpleArrayEx(ICoreAllocator* allocator = nullptr) : m_allocator(allocator) {}

    CSimpleArrayEx(const CSimpleArrayEx& other) : m_allocator(other.m_allocator) {
        if (other.m_size == 0) return;
        m_data = static_cast<T*>(AllocListStorage(m_allocator, other.m_size, sizeof(T)));
        if (!m_data) return;
        m_capacity = other.m_size;
        for (const T& element : other) Add(element);
    }

    CSimpleArrayEx& operator=(CSimpleArrayEx other) {
        std::swap(m_allocator, other.m_allocator);
        std::swap(m_data, other.m_data);
        std::swap(m_size, other.m_size);
        std::swap(m_capacity, other.m_capacity);
        return *this;
    }

    ~CSimpleArrayEx() override { CSimpleArrayEx::RemoveAll(); }

    int GetSize() const override { return m_size; }
    bool IsEmpty() const { return m_size == 0; }

    T& operator[](int index) { return m_data[Checked(index)]; }
    const T& operator[](int index) const { return m_data[Checked(index)]; }

    T* begin() { return m_data; }
    T* end() { return m_data + m_size; }
    const T* begin() const { return m_data; }
    const T* end() const { return m_data + m_size; }

    // False when there is no more memory; the list is then as before. An element of this very list
    // can't be added while the list has to grow.
    bool Add(const T& element) {
        if (m_size == m_capacity) {
            if (&element >= m_data && &element < m_data + m_capacity) throw E_FAIL;
            if (m_size > kMostElements / 2 || !Reserve(m_capacity == 0 ? 1 : m_size * 2))
                return false;
        }
        new (m_data + m_size) T(element);
        ++m_size;
        return true;
    }

    // The first equal element, or -1.
    int Find(const T& element) const {
        for (int i = 0; i < m_size; ++i)
            if (m_data[i] == element) return i;
        return -1;
    }
    bool Contains(const T& element) const { return Find(element) >= 0; }

    bool RemoveAt(int index) override {
        if (index < 0 || index >= m_size) return false;
        for (int i = index; i + 1 < m_size; ++i) m_data[i] = std::move(m_data[i + 1]);
        m_data[--m_size].~T();
        return true;
    }

    void RemoveAll() override {
        for (T& element : *this) element.~T();
        if (m_data) FreeListStorage(m_allocator, m_data);
        m_data = nullptr;
        m_size = m_capacity = 0;
    }

private:
    static_assert(kMovesAsBytes<T>);
    static constexpr int kMostElements = static_cast<int>(0x7FFFFFFF / sizeof(T));

    bool Reserve(int capacity) {
        void* storage = ResizeListStorage(m_allocator, m_data, capacity, sizeof(T));
        if (!storage) return false;
        m_data = static_cast<T*>(storage);
        m_capacity = capacity;
        return true;
    }

    int Checked(int index) const {
        if (index < 0 || index >= m_size) RaiseArrayBoundsExceeded();
        return index;
    }

    ICoreAllocator* m_allocator;
    T* m_data = nullptr;
    int m_size = 0;
    int m_capacity = 0;
};

template <class T>
using CSimpleArray2 = CSimpleArrayEx<T>;

// A list whose memory comes from the bound host.
template <class T>
class CCoreArrayEx : public CSimpleArrayEx<T> {
public:
    CCoreArrayEx() : CSimpleArrayEx<T>(HostAllocator()) {}
};
