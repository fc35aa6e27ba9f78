// The balloon by which an edit tells why it didn't take a character, and the reading of what is
// pasted. For the edits of this folder only.
#pragma once

#include <optional>
#include <string>

#include "platform/types/basic_types.h"

struct RefusalTip {
    std::u16string title;
    std::u16string text;

    void Show(HWND edit) const;
};

// The first line of the clipboard's text; nothing when there is none or another program holds it.
std::optional<std::u16string> ReadClipboardText(HWND owner);

// The edit's text with `inserted` in place of the selection, and where the caret then stands.
struct EditedText {
    std::u16string text;
    int caret;
};
EditedText InsertIntoEdit(HWND edit, std::u16string_view inserted);
void ShowEditedText(HWND edit, const EditedText& edited);

// Alt with digits types characters: the key that ends it must not count as one itself.
bool IsAltKey(LPARAM keyData);
