// Dialog templates as bytes, from the same description that the platform reads them into.
#pragma once

#include "platform/dialogs/dialog_template.h"

class TemplateBytes {
public:
    explicit TemplateBytes(const DialogTemplate& layout) {
        Put(WORD{1}), Put(WORD{0xFFFF}), Put(DWORD{0}), Put(layout.exStyle);
        Put(layout.style | DS_SETFONT), Put(static_cast<WORD>(layout.items.size()));
        Put(layout.x), Put(layout.y), Put(layout.cx), Put(layout.cy);
        Put(WORD{0}), Put(WORD{0}), Put(layout.title);
        Put(static_cast<WORD>(layout.pointSize)), Put(static_cast<WORD>(layout.weight));
        Put(static_cast<WORD>(0x100 | (layout.italic ? 1 : 0))), Put(layout.face);
        for (const DialogItem& item : layout.items) PutItem(item);
    }
    const DLGTEMPLATE* Get() const { return reinterpret_cast<const DLGTEMPLATE*>(bytes_.data()); }

private:
    void PutItem(const DialogItem& item) {
        bytes_.resize((bytes_.size() + 3) / 4 * 4);
        Put(DWORD{0}), Put(item.exStyle), Put(item.style);
        Put(item.x), Put(item.y), Put(item.cx), Put(item.cy);
        Put(item.id), Put(item.className), Put(item.text), Put(WORD{0});
    }
    template <class T>
    void Put(T value) {
        const auto* from = reinterpret_cast<const BYTE*>(&value);
        bytes_.insert(bytes_.end(), from, from + sizeof value);
    }
    void Put(const std::u16string& text) {
        for (const char16_t unit : text) Put<char16_t>(unit);
        Put(WORD{0});
    }

    std::vector<BYTE> bytes_;
};
