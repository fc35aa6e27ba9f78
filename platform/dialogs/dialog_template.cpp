/*
 * Takes an extended dialog template apart into a DialogTemplate with its items. ReadDialogTemplate
 * checks the head, then reads the fixed fields, the font if there is one, and the items. All of
 * them share one Reader whose position moves with each field, so the order of the reads is the
 * layout of the data and even fields without use must be read or skipped.
 */
#include "platform/dialogs/dialog_template.h"

#include <cstring>

namespace {

constexpr WORD kExtendedVersion = 1;
constexpr WORD kExtendedSignature = 0xFFFF;
constexpr WORD kIsNumber = 0xFFFF;  // in place of a text: a number follows

// Classes that templates name by a number, from 0x80 on.
constexpr LPCWSTR kClasses[] = {u"Button",  u"Edit",      u"Static",
                                u"ListBox", u"ScrollBar", u"ComboBox"};

// Reads one field after the other.
class Reader {
public:
    explicit Reader(const void* start) : start_(static_cast<const BYTE*>(start)), next_(start_) {}

    template <class Field>
    Field Read() {
        Field field;
        // Copied by bytes, because texts of any length come before and a field may lie at an odd
        // place for its type.
        std::memcpy(&field, next_, sizeof field);
        next_ += sizeof field;
        return field;
    }
    void Skip(std::size_t bytes) { next_ += bytes; }
    // Counts from the start of the template: at offset 30 it skips 2 bytes, at 32 none.
    void Align() { next_ += (4 - (next_ - start_) % 4) % 4; }

    std::u16string ReadText() {
        std::u16string text;
        while (const auto unit = Read<char16_t>()) text += unit;
        return text;
    }
    // A text, or a number that stands for one.
    std::u16string ReadTextOrNumber(WORD& number) {
        const auto first = Read<WORD>();
        number = 0;
        if (first == kIsNumber) {
            number = Read<WORD>();
            return {};
        }
        // The word was already the first letter, or the end of an empty text, so it is read again.
        next_ -= sizeof first;
        return ReadText();
    }

private:
    const BYTE* start_;
    const BYTE* next_;
};

DialogItem ReadItem(Reader& reader) {
    DialogItem item{};
    reader.Align();
    reader.Skip(sizeof(DWORD));  // help id
    item.exStyle = reader.Read<DWORD>();
    item.style = reader.Read<DWORD>();
    item.x = reader.Read<SHORT>();
    item.y = reader.Read<SHORT>();
    item.cx = reader.Read<SHORT>();
    item.cy = reader.Read<SHORT>();
    item.id = reader.Read<DWORD>();
    WORD number = 0;
    item.className = reader.ReadTextOrNumber(number);
    // 0x82 gives kClasses[2], "Static". A number outside the table leaves the class name empty.
    if (number >= 0x80 && number - 0x80u < std::size(kClasses))
        item.className = kClasses[number - 0x80];
    item.text = reader.ReadTextOrNumber(number);
    reader.Skip(reader.Read<WORD>());  // creation data
    return item;
}

}  // namespace

std::optional<DialogTemplate> ReadDialogTemplate(const DLGTEMPLATE* bytes) {
    if (!bytes || bytes->dlgVer != kExtendedVersion || bytes->signature != kExtendedSignature)
        return std::nullopt;
    Reader reader(bytes);
    reader.Skip(sizeof *bytes + sizeof(DWORD));  // help id
    DialogTemplate dialog{};
    dialog.exStyle = reader.Read<DWORD>();
    dialog.style = reader.Read<DWORD>();
    const auto count = reader.Read<WORD>();
    dialog.x = reader.Read<SHORT>();
    dialog.y = reader.Read<SHORT>();
    dialog.cx = reader.Read<SHORT>();
    dialog.cy = reader.Read<SHORT>();
    WORD number = 0;
    // No menu is a single zero word, which reads as an empty text. The call only moves the reader
    // on.
    reader.ReadTextOrNumber(number);  // menu
    reader.ReadTextOrNumber(number);  // class: always the standard one
    dialog.title = reader.ReadText();
    // Without the flag these fields aren't in the data, and the items follow at once.
    if (dialog.style & DS_SETFONT) {
        dialog.pointSize = reader.Read<WORD>();
        dialog.weight = reader.Read<WORD>();
        dialog.italic = reader.Read<BYTE>() != 0;
        reader.Skip(sizeof(BYTE));  // character set
        dialog.face = reader.ReadText();
    }
    for (WORD i = 0; i < count; ++i) dialog.items.push_back(ReadItem(reader));
    return dialog;
}
