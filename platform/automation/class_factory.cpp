#include "platform/automation/class_factory.h"

#include <algorithm>

#include "platform/machine/machine.h"
#include "platform/modules/module_table.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_string.h"
#include "platform/text/wide_text.h"

namespace {

// The program id stands for a class of its own, which goes on when those with ids are missing.
constexpr std::u16string_view kProgramId = u"MSXML.DOMDocument";
constexpr CLSID kProgramClass = {1, 0, 0, {}};

constexpr CLSID kDocumentClasses[] = {CLSID_DOMDocument60, CLSID_DOMDocument40, CLSID_DOMDocument30,
                                      CLSID_DOMDocument26, CLSID_DOMDocument,   kProgramClass};

constexpr std::u16string_view kLibraries[] = {u"msxml6.dll", u"msxml4.dll", u"msxml3.dll",
                                              u"msxml2.dll"};

bool IsInstalled(std::u16string_view name) {
    return !ThisMachine().missingClasses.contains(name);
}

bool IsDocumentClass(const CLSID& id) {
    return std::find(std::begin(kDocumentClasses), std::end(kDocumentClasses), id) !=
           std::end(kDocumentClasses);
}

std::u16string TextOf(const CLSID& id) {
    std::u16string text = Format(u"{%.8X-%.4X-%.4X-", id.Data1, id.Data2, id.Data3);
    for (int i = 0; i < 8; ++i) {
        if (i == 2) text += u'-';
        text += Format(u"%.2X", id.Data4[i]);
    }
    return text + u'}';
}

// There is one, for good: it has nothing that differs between users.
struct DocumentFactory final : IClassFactory {
    HRESULT QueryInterface(const IID& id, void** object) override {
        const bool known = id == IClassFactory::kId || id == IUnknown::kId;
        *object = known ? this : nullptr;
        return known ? S_OK : E_NOINTERFACE;
    }
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }
    HRESULT CreateInstance(IUnknown*, const IID& id, void** object) override {
        return CreateXmlDocument(id, object);
    }
};

HRESULT GetDocumentFactory(const CLSID& class_id, const IID& id, void** object) {
    static DocumentFactory factory;
    *object = nullptr;
    return IsDocumentClass(class_id) ? factory.QueryInterface(id, object) : REGDB_E_CLASSNOTREG;
}

}  // namespace

HRESULT CoCreateInstance(const CLSID& class_id, IUnknown*, DWORD, const IID& id, void** object) {
    *object = nullptr;
    if (!IsDocumentClass(class_id) || !IsInstalled(TextOf(class_id))) return REGDB_E_CLASSNOTREG;
    return CreateXmlDocument(id, object);
}

HRESULT CLSIDFromProgID(LPCWSTR name, CLSID* class_id) {
    *class_id = {};
    if (!EqualNoCase(ViewOf(name), kProgramId) || !IsInstalled(kProgramId)) return CO_E_CLASSSTRING;
    *class_id = kProgramClass;
    return S_OK;
}

HINSTANCE CoLoadLibrary(LPWSTR name, BOOL) {
    for (std::u16string_view library : kLibraries) {
        if (EqualNoCase(ViewOf(name), library) && IsInstalled(library))
            return OpenStandInLibrary(
                std::u16string(library),
                {{"DllGetClassObject", reinterpret_cast<NativeFunction>(&GetDocumentFactory)}});
    }
    return nullptr;
}

void CoFreeLibrary(HINSTANCE library) {
    FreeLibrary(library);
}
