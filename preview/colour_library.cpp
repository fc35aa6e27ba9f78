#include "preview/colour_library.h"

#include <cstring>
#include <memory>

#include "core/narrow_text.h"
#include "interfaces/configurator_interface.h"
#include "platform/modules/module_table.h"
#include "platform/text/wide_format.h"

namespace PreviewFeature {

namespace {

constexpr LPCWSTR kLibraryName = u"cl.dll";  // behind the stem of the driver's files

constexpr DWORD kFormatBgr24 = 21;
constexpr int kConvertImage = 3;

struct ImageRecord {
    DWORD format;
    DWORD width;
    DWORD height;
    DWORD rowBytes;
    DWORD imageBytes;
    DWORD unused;
    const BYTE* pixels;
    BYTE reserved[40];
};
static_assert(sizeof(ImageRecord) == 72);

using Text = CWideCharToMultiByteT<CP_ACP>;

struct LibraryEnder {
    using pointer = HMODULE;
    void operator()(HMODULE library) const { FreeLibrary(library); }
};

template <class Function>
bool Find(HMODULE library, const char* name, Function*& function) {
    function = reinterpret_cast<Function*>(GetProcAddress(library, name));
    return function != nullptr;
}

struct EntryPoints {
    void* (*createHandle)(const char* settings, int* status);
    void (*initializeConversion)(void* handle, const char* conversion, int* status);
    void (*process)(void* handle, int task, const ImageRecord* source, ImageRecord* target);
    void (*releaseHandle)(void* handle);

    bool FindIn(HMODULE library) {
        return Find(library, "Tintra_CreateHandle", createHandle) &&
               Find(library, "Tintra_InitializeConversion", initializeConversion) &&
               Find(library, "Tintra_Process", process) &&
               Find(library, "Tintra_ReleaseHandle", releaseHandle);
    }
};

std::u16string DescribeLibrary(std::u16string_view prefix, std::u16string_view profilePath) {
    const std::size_t nameStart = prefix.rfind(u'\\') + 1;
    return Format(u"s_UCSFullname=\"%s\", s_LibFullPath=\"%s\", s_LibPrefixName=\"%s\"",
                  profilePath, prefix.substr(0, nameStart ? nameStart - 1 : 0),
                  prefix.substr(nameStart));
}

}  // namespace

Pixels ConvertWithLibrary(IConfigurator& configurator, std::u16string_view mode,
                          std::u16string_view profilePath, const Pixels& source) {
    const std::u16string prefix = configurator.GetModulePrefix();
    const std::unique_ptr<void, LibraryEnder> library(
        LoadLibraryW((prefix + kLibraryName).c_str()));
    EntryPoints entries;
    if (!library || !entries.FindIn(library.get())) return {};

    int status = 0;
    void* const handle =
        entries.createHandle(Text(DescribeLibrary(prefix, profilePath).c_str()), &status);
    if (!handle) return {};
    const std::u16string conversion = Format(
        u"id_inputFormat=BGR24, id_outputFormat=BGR24, id_RGBColor=%s, id_ConversionMode=Preview",
        mode);
    entries.initializeConversion(handle, Text(conversion.c_str()), &status);

    const std::span<const BYTE> bytes = source.GetBytes();
    ImageRecord from{.format = kFormatBgr24,
                     .width = static_cast<DWORD>(source.GetSize().cx),
                     .height = static_cast<DWORD>(source.GetSize().cy),
                     .rowBytes = static_cast<DWORD>(source.RowBytes()),
                     .imageBytes = static_cast<DWORD>(bytes.size())};
    ImageRecord to = from;
    from.pixels = bytes.data();
    entries.process(handle, kConvertImage, &from, &to);
    Pixels converted;
    if (to.pixels) {
        converted = source;
        std::memcpy(converted.GetBytes().data(), to.pixels, bytes.size());
    }
    entries.releaseHandle(handle);
    return converted;
}

}  // namespace PreviewFeature
