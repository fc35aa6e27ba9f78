/*
 * Checks typed and pasted text against the rules before the edit shows it. OnChar and OnPaste both
 * lead to Insert, which builds the whole text as it would become and either shows it or raises the
 * balloon; on a refusal the present text stays untouched. Characters that need no check are left
 * to the edit by SetMsgHandled(FALSE).
 */
#include "controls/parse_edit.h"

#include <algorithm>

#include "controls/edit_rules.h"
#include "platform/text/wide_text.h"

HWND CParseEdit::Create(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) {
    return Create(DWORD{0}, parent, description, rect, id);
}

HWND CFPassEdit::Create(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) {
    return CParseEdit::Create(ES_PASSWORD, parent, description, rect, id);
}

HWND CParseEdit::Create(DWORD style, const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) {
    const ControlStyle type{u"EDIT", WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_AUTOHSCROLL | style,
                            WS_EX_NOPARENTNOTIFY | WS_EX_CLIENTEDGE};
    return CreateControl(*this, type, parent, description, rect, id);
}

void CParseEdit::SetBalloonTip(std::u16string title, std::u16string text) {
    m_tip = {std::move(title), std::move(text)};
}

BOOL CParseEdit::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                      LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CParseEdit::OnChar>(WM_CHAR),
        MessageTo<&CParseEdit::OnPaste>(WM_PASTE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CParseEdit::OnChar(WPARAM character, LPARAM keyData) {
    const auto unit = static_cast<WCHAR>(character);
    // Backspace and other control characters go on to the edit; one that comes from an Alt key is
    // swallowed here.
    if (!iswprint(unit)) return SetMsgHandled(IsAltKey(keyData));
    int start = 0, end = 0;
    GetSel(start, end);
    // A selection makes room even at the limit, as the character replaces it.
    const bool isFull = start == end && GetWindowTextLengthW(m_hWnd) >= int(GetLimitText());
    // The edit itself refuses what is too much.
    if (isFull || m_handlers.empty()) return SetMsgHandled(FALSE);
    Insert({&unit, 1});
}

void CParseEdit::OnPaste() {
    const std::optional<std::u16string> pasted = ReadClipboardText(m_hWnd);
    if (!pasted) return;
    int start = 0, end = 0;
    GetSel(start, end);
    // Selected characters count as free: limit 10, length 8 and 3 selected leave 5.
    const int room = int(GetLimitText()) - GetWindowTextLengthW(m_hWnd) + end - start;
    // SetText can exceed the limit, and a negative room would turn into a huge length for substr.
    Insert(std::u16string_view(*pasted).substr(0, std::max(0, room)));
}

void CParseEdit::Insert(std::u16string_view text) {
    const EditedText edited = InsertIntoEdit(m_hWnd, text);
    if (IsTextAccepted(edited.text))
        ShowEditedText(m_hWnd, edited);
    else if (IsSystemAtLeast(5, 0))
        m_tip.Show(m_hWnd);
}

// Without rules, any text passes.
bool CParseEdit::IsTextAccepted(std::u16string_view text) const {
    return std::ranges::all_of(
        m_handlers, [&](const CEditHandler* handler) { return handler->IsValidText(text); });
}
