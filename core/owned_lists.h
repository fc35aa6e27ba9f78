// Lists of pointers that own what they point to, lists on loan, and objects that exist once.
#pragma once

#include <algorithm>
#include <memory>
#include <new>
#include <utility>
#include <vector>

#include "interfaces/configurator_interface.h"

template <class T>
class CSimplePtrArray {
public:
    CSimplePtrArray() = default;
    // A copy is a view: it shares the elements and owns none.
    CSimplePtrArray(const CSimplePtrArray& other) : m_elements(other.m_elements), m_owns(false) {}
    CSimplePtrArray(CSimplePtrArray&& other) noexcept { Swap(other); }
    CSimplePtrArray& operator=(CSimplePtrArray other) noexcept {
        Swap(other);
        return *this;
    }
    ~CSimplePtrArray() { RemoveAll(); }

    int GetSize() const { return static_cast<int>(m_elements.size()); }
    bool IsEmpty() const { return m_elements.empty(); }
    T* GetAt(int index) const { return m_elements[index]; }
    T* operator[](int index) const { return m_elements[index]; }
    auto begin() const { return m_elements.begin(); }
    auto end() const { return m_elements.end(); }

    void SetOwns(bool owns) { m_owns = owns; }

    // False when there is no more memory; the element is then still the caller's.
    bool Add(T* element) try {
        m_elements.push_back(element);
        return true;
    } catch (const std::bad_alloc&) {
        return false;
    }
    T* Add(std::unique_ptr<T> element) {
        m_elements.push_back(element.get());
        return element.release();
    }

    bool Remove(const T* element) {
        const auto found = std::find(begin(), end(), element);
        return found != end() && RemoveAt(static_cast<int>(found - begin()));
    }

    bool RemoveAt(int index) {
        if (index < 0 || index >= GetSize()) return false;
        T* element = m_elements[index];
        m_elements.erase(m_elements.begin() + index);
        if (m_owns) delete element;
        return true;
    }

    void RemoveAll() {
        const std::vector<T*> elements = std::exchange(m_elements, {});
        if (!m_owns) return;
        for (T* element : elements) delete element;
    }

private:
    void Swap(CSimplePtrArray& other) {
        std::swap(m_elements, other.m_elements);
        std::swap(m_owns, other.m_owns);
    }

    std::vector<T*> m_elements;
    bool m_owns = true;
};

// A list that the configurator makes and takes back. It may have made none: then it is empty.
template <class T>
class AutoListBaseT {
public:
    explicit AutoListBaseT(IConfigurator* configurator) : m_configurator(configurator) {}
    AutoListBaseT(const AutoListBaseT&) = delete;
    AutoListBaseT& operator=(const AutoListBaseT&) = delete;
    ~AutoListBaseT() {
        if (m_configurator) m_configurator->ReleaseList(&m_list);
    }

    T** Receive() { return &m_list; }
    T* Get() const { return m_list; }
    explicit operator bool() const { return m_list != nullptr; }

    int GetSize() const { return m_list ? m_list->GetSize() : 0; }
    auto& operator[](int index) const { return (*m_list)[index]; }
    auto begin() const { return m_list ? m_list->begin() : nullptr; }
    auto end() const { return m_list ? m_list->end() : nullptr; }

private:
    T* m_list = nullptr;
    IConfigurator* m_configurator;
};

using AutoTextList = AutoListBaseT<TextList>;

// Base of a class that exists once in each module.
template <class T>
class CSingleton {
public:
    static T& GetInstance() {
        static T instance;
        return instance;
    }

protected:
    ~CSingleton() = default;
};
