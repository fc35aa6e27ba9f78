// Dialog templates in memory, as the driver builds them.
#pragma once

#include "tests/support/template_bytes.h"

// An empty page of the given size in dialog units, with one hidden text.
inline TemplateBytes DialogBytes(SHORT width, SHORT height) {
    const DialogItem hidden{0, 0x40020000, 0, 0, 8, 8, 0xFFFFFFFF, u"Static", u"Static"};
    return TemplateBytes(
        {0x10000, 0x5001044C, 0, 0, width, height, u"", 8, 0, false, u"MS Shell Dlg", {hidden}});
}
