// Makes an object straight from a library file, for classes that nobody registered.
#pragma once

#include "platform/automation/class_factory.h"

// The library stays loaded as long as this object lives: it must outlive what it made.
class CComHelper {
public:
    CComHelper() = default;
    ~CComHelper() { FreeLibrary(); }
    CComHelper(const CComHelper&) = delete;
    CComHelper& operator=(const CComHelper&) = delete;

    HRESULT CreateInstance(LPCWSTR library, const CLSID& classId, IUnknown* outer, const IID& id,
                           void** object);

private:
    void FreeLibrary();

    HINSTANCE m_library = nullptr;
};
