// Objects made by class id: the XML document under all the ids and names it is known by.
#pragma once

#include "platform/automation/com_pointer.h"

struct CLSID {
    DWORD Data1;
    WORD Data2;
    WORD Data3;
    BYTE Data4[8];
    friend constexpr bool operator==(const CLSID&, const CLSID&) = default;
};

inline constexpr CLSID CLSID_DOMDocument60 = {
    0x88D96A05, 0xF192, 0x11D4, {0xA6, 0x5F, 0x00, 0x40, 0x96, 0x32, 0x51, 0xE5}};
inline constexpr CLSID CLSID_DOMDocument40 = {
    0x88D969C0, 0xF192, 0x11D4, {0xA6, 0x5F, 0x00, 0x40, 0x96, 0x32, 0x51, 0xE5}};
inline constexpr CLSID CLSID_DOMDocument30 = {
    0xF5078F32, 0xC551, 0x11D3, {0x89, 0xB9, 0x00, 0x00, 0xF8, 0x1F, 0xE2, 0x21}};
inline constexpr CLSID CLSID_DOMDocument26 = {
    0xF5078F1B, 0xC551, 0x11D3, {0x89, 0xB9, 0x00, 0x00, 0xF8, 0x1F, 0xE2, 0x21}};
inline constexpr CLSID CLSID_DOMDocument = {
    0xF6D90F11, 0x9C73, 0x11D3, {0xB3, 0x2E, 0x00, 0xC0, 0x4F, 0x99, 0x0B, 0xB4}};

inline constexpr DWORD CLSCTX_INPROC_SERVER = 1;

struct IClassFactory : IUnknown {
    static constexpr IID kId = InterfaceId("IClassFactory");

    virtual HRESULT CreateInstance(IUnknown* outer, const IID& id, void** object) = 0;

protected:
    ~IClassFactory() = default;
};

// REGDB_E_CLASSNOTREG for a class that is unknown or that the machine's facts take away.
HRESULT CoCreateInstance(const CLSID& class_id, IUnknown* outer, DWORD context, const IID& id,
                         void** object);

// Knows "MSXML.DOMDocument"; CO_E_CLASSSTRING otherwise.
HRESULT CLSIDFromProgID(LPCWSTR name, CLSID* class_id);

// The libraries "msxml6.dll", "msxml4.dll", "msxml3.dll" and "msxml2.dll", whose entry
// "DllGetClassObject" (a DllGetClassObjectFunction) GetProcAddress finds. Null for others.
HINSTANCE CoLoadLibrary(LPWSTR name, BOOL free_automatically);
void CoFreeLibrary(HINSTANCE library);
using DllGetClassObjectFunction = HRESULT (*)(const CLSID& class_id, const IID& id, void** object);

// The room of XML documents fulfils this.
HRESULT CreateXmlDocument(const IID& id, void** object);
