#include "controls/dialog_template.h"

#include <cstring>
#include <string_view>
#include <vector>

#include "interfaces/configurator_interface.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/fonts.h"
#include "platform/machine/memory.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/window_tree.h"

namespace {

constexpr DWORD kPageStyle =
    WS_CHILD | WS_VISIBLE | WS_TABSTOP | DS_CONTROL | DS_SETFONT | DS_FIXEDSYS | DS_3DLOOK;
constexpr DWORD kNoOwnSurface = 0x00200000;  // the system keeps no picture of the dialog
constexpr WORD kStaticClass = 0x0082;

// Fields follow one another without gaps, except where the format says so.
class TemplateWriter {
public:
    template <class Field>
    void Put(Field field) {
        const auto* bytes = reinterpret_cast<const BYTE*>(&field);
        m_bytes.insert(m_bytes.end(), bytes, bytes + sizeof field);
    }
    void PutText(std::u16string_view text) {
        for (const WCHAR unit : text) Put(unit);
        Put(WCHAR{0});
    }
    void Align() { m_bytes.resize((m_bytes.size() + 3) / 4 * 4); }

    DialogTemplateHolder Finish() const {
        void* block = LocalAlloc(LMEM_ZEROINIT, m_bytes.size());
        if (block) std::memcpy(block, m_bytes.data(), m_bytes.size());
        return DialogTemplateHolder(static_cast<const DLGTEMPLATE*>(block));
    }

private:
    std::vector<BYTE> m_bytes;
};

void PutFont(TemplateWriter& writer) {
    LOGFONTW font{};
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof font, &font);
    const HDC screen = CreateCompatibleDC(nullptr);
    const int points = MulDiv(std::abs(font.lfHeight), 72, GetDeviceCaps(screen, LOGPIXELSY));
    DeleteDC(screen);
    writer.Put(static_cast<WORD>(points));
    writer.Put(WORD{0});  // usual weight
    writer.Put(BYTE{0});  // upright
    writer.Put(DEFAULT_CHARSET);
    writer.PutText(font.lfFaceName);
}

// A template needs an item; this one is never seen.
void PutHiddenItem(TemplateWriter& writer) {
    writer.Align();
    writer.Put(DWORD{0});  // help
    writer.Put(DWORD{0});  // extended style
    writer.Put(DWORD{WS_CHILD | WS_GROUP});
    for (const WORD length : {0, 0, 8, 8}) writer.Put(length);
    writer.Put(DWORD{0xFFFFFFFF});  // id
    writer.Put(WORD{0xFFFF});
    writer.Put(kStaticClass);
    writer.PutText(u"Static");
    writer.Put(WORD{0});  // no data
}

}  // namespace

void DialogTemplateEnder::operator()(const DLGTEMPLATE* bytes) const {
    LocalFree(const_cast<DLGTEMPLATE*>(bytes));
}

DialogTemplateHolder CreateDialogTemplate(SIZE size, DWORD style, DWORD exStyle) {
    TemplateWriter writer;
    writer.Put(WORD{1});
    writer.Put(WORD{0xFFFF});
    writer.Put(DWORD{0});  // help
    writer.Put(exStyle == kUsualStyle ? WS_EX_CONTROLPARENT : exStyle);
    writer.Put(style == kUsualStyle ? kPageStyle : style | DS_SETFONT | DS_FIXEDSYS);
    writer.Put(WORD{1});  // items
    writer.Put(WORD{0});
    writer.Put(WORD{0});
    writer.Put(static_cast<WORD>(size.cx));
    writer.Put(static_cast<WORD>(size.cy));
    writer.Put(WORD{0});  // no menu
    writer.Put(WORD{0});  // the usual class
    writer.PutText({});
    PutFont(writer);
    PutHiddenItem(writer);
    return writer.Finish();
}

DialogTemplateHolder BuildDialogTemplate(IConfigurator* configurator, SIZE size, DWORD style,
                                         DWORD exStyle) {
    DWORD wanted = (exStyle == kUsualStyle ? WS_EX_CONTROLPARENT : exStyle) | kNoOwnSurface;
    if (configurator && configurator->IsRightToLeft()) wanted |= WS_EX_LAYOUTRTL;
    return CreateDialogTemplate(size, style, wanted);
}
