// Dialog templates in memory, as the driver builds them.
#pragma once

#include <string_view>
#include <vector>

#include "platform/dialogs/dialog_template.h"

// An empty dialog of the given size in dialog units, with one hidden text.
inline std::vector<BYTE> DialogBytes(SHORT width, SHORT height, DWORD exStyle = 0) {
    std::vector<BYTE> bytes;
    const auto put = [&](auto... fields) {
        const auto one = [&](const auto& field) {
            const auto* start = reinterpret_cast<const BYTE*>(&field);
            bytes.insert(bytes.end(), start, start + sizeof field);
        };
        (one(fields), ...);
    };
    const auto text = [&](std::u16string_view units) {
        for (const char16_t unit : units) put(unit);
        put(u'\0');
    };
    put(WORD{1}, WORD{0xFFFF}, DWORD{0}, DWORD{0x10000} | exStyle, DWORD{0x5001044C}, WORD{1});
    put(SHORT{0}, SHORT{0}, width, height, WORD{0}, WORD{0});
    text(u"");
    put(WORD{8}, WORD{0}, BYTE{0}, BYTE{1});
    text(u"MS Shell Dlg");
    while (bytes.size() % 4) put(BYTE{0});
    put(DWORD{0}, DWORD{0}, DWORD{0x40020000}, SHORT{0}, SHORT{0}, SHORT{8}, SHORT{8});
    put(DWORD{0xFFFFFFFF}, WORD{0xFFFF}, WORD{0x82});
    text(u"Static");
    put(WORD{0});
    return bytes;
}

inline const DLGTEMPLATE* TemplateIn(const std::vector<BYTE>& bytes) {
    return reinterpret_cast<const DLGTEMPLATE*>(bytes.data());
}
