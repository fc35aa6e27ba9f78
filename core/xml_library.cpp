/*
 * Gets an object out of a COM library without the registry: load the file, ask its exported
 * DllGetClassObject for a class factory, let the factory create the object. One library is held at
 * a time, and a failed attempt leaves none loaded.
 */
#include "core/xml_library.h"

#include <string>
#include <utility>

#include "platform/modules/module_table.h"

HRESULT CComHelper::CreateInstance(LPCWSTR library, const CLSID& classId, IUnknown* outer,
                                   const IID& id, void** object) {
    // A second call unloads the first library, so objects made from it must be released before.
    FreeLibrary();
    std::u16string name(library);
    m_library = CoLoadLibrary(name.data(), TRUE);
    if (!m_library) return REGDB_E_CLASSNOTREG;

    const auto getClassObject =
        reinterpret_cast<DllGetClassObjectFunction>(GetProcAddress(m_library, "DllGetClassObject"));
    ComPtr<IClassFactory> factory;
    HRESULT result = REGDB_E_CLASSNOTREG;
    if (getClassObject)
        result = getClassObject(classId, IClassFactory::kId,
                                reinterpret_cast<void**>(factory.Receive()));
    if (SUCCEEDED(result)) result = factory->CreateInstance(outer, id, object);
    // The factory's code lives in the library, so it must be released before FreeLibrary can
    // unload that code.
    factory.Reset();
    if (FAILED(result)) FreeLibrary();
    return result;
}

void CComHelper::FreeLibrary() {
    if (m_library) CoFreeLibrary(std::exchange(m_library, nullptr));
}
