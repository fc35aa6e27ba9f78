/*
 * Serves edits that check text before showing it. InsertIntoEdit only computes the new text and
 * caret from the present selection, the caller judges the result, and ShowEditedText puts it into
 * the window.
 */
#include "controls/refusal_tip.h"

#include <algorithm>

#include "platform/controls/edit.h"
#include "platform/controls/tooltip.h"
#include "platform/machine/clipboard.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

void RefusalTip::Show(HWND edit) const {
    if (title.empty() && text.empty()) return;
    const EDITBALLOONTIP tip{sizeof tip, title.c_str(), text.c_str(), TTI_ERROR};
    SendMessageW(edit, EM_SHOWBALLOONTIP, 0, reinterpret_cast<LPARAM>(&tip));
}

std::optional<std::u16string> ReadClipboardText(HWND owner) {
    if (!OpenClipboard(owner)) return std::nullopt;
    std::optional<std::u16string> text;
    // Copied before CloseClipboard, after which the data may vanish.
    if (const auto data = static_cast<LPCWSTR>(GetClipboardData(CF_UNICODETEXT))) text = data;
    CloseClipboard();
    // Without a line break find_first_of gives npos and the size wins; "ab\r\ncd" is cut to 2.
    if (text) text->resize(std::min(text->size(), text->find_first_of(u"\r\n")));
    return text;
}

EditedText InsertIntoEdit(HWND edit, std::u16string_view inserted) {
    DWORD start = 0, end = 0;
    SendMessageW(edit, EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    std::u16string text = WindowText(edit);
    // Text 1234 with 1 to 3 selected and 9 inserted becomes 194, caret 2.
    text.replace(start, end - start, inserted);
    return {std::move(text), static_cast<int>(start + inserted.size())};
}

void ShowEditedText(HWND edit, const EditedText& edited) {
    SetWindowTextW(edit, edited.text.c_str());
    // Setting the text has put the caret at the start.
    SendMessageW(edit, EM_SETSEL, static_cast<WPARAM>(edited.caret), edited.caret);
    SendMessageW(edit, EM_SCROLLCARET, 0, 0);
}

bool IsAltKey(LPARAM keyData) {
    const UINT scanCode = HIWORD(keyData) & 0xFF;
    return scanCode == MapVirtualKeyW(VK_LMENU, MAPVK_VK_TO_VSC) ||
           scanCode == MapVirtualKeyW(VK_RMENU, MAPVK_VK_TO_VSC);
}
