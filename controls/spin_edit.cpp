/*
 * Keeps the edit's text, the number held by m_handler and the arrows' position in step. Typing
 * goes through Type, so the owner's EN_CHANGE arrives while m_isTyping is set; Follow then only
 * notes a differing number in m_due, and OnKillFocus shows it later. Arrows go through Step and
 * pastes through Apply, which rewrite the text at once by Show. The handler must be set before a
 * range, a value or input arrives, as these use it directly.
 */
#include "controls/spin_edit.h"

#include <algorithm>
#include <utility>

#include "controls/edit_rules.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "printer/feature_description.h"

HWND CSpinEdit::Create(const ControlParent& parent, const ControlDesc& description,
                       const RECT& rect, UINT id, UINT arrowsId) {
    constexpr ControlStyle kEditStyle{u"EDIT", WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_AUTOHSCROLL,
                                      WS_EX_NOPARENTNOTIFY | WS_EX_CLIENTEDGE};
    constexpr ControlStyle kArrowsStyle{
        u"msctls_updown32", WS_CHILD | WS_VISIBLE | UDS_ALIGNRIGHT | UDS_AUTOBUDDY | UDS_ARROWKEYS,
        WS_EX_NOPARENTNOTIFY};
    // The arrows take the edit that was made just before them.
    if (!CreateControl(*this, kEditStyle, parent, description, rect, id)) return nullptr;
    ImmAssociateContext(m_hWnd, nullptr);  // digits need no composing
    if (arrowsId) CreateControl(m_arrows, kArrowsStyle, parent, {}, rect, arrowsId);
    return m_hWnd;
}

void CSpinEdit::SetRange(int minimum, int maximum) {
    // The rule comes first, because the text limit is then asked of it.
    m_handler->SetRange(minimum, maximum);
    UpdateTextLimit();
    m_arrows.SetRange32(minimum, maximum);
}

void CSpinEdit::UpdateTextLimit() {
    m_textLimit = m_handler->GetMaxTextLength();
    SetLimitText(static_cast<UINT>(m_textLimit));
}

void CSpinEdit::SetBalloonTip(std::u16string title, std::u16string text) {
    m_tip = {std::move(title), std::move(text)};
}

int CSpinEdit::SetValue(int value) {
    const std::u16string text = m_handler->Format(value);
    // Set before Show, whose EN_CHANGE would otherwise let TakeChange report the program's own
    // value as the user's.
    m_taken = m_handler->GetValue();
    Show(text);
    return m_taken;
}

int CSpinEdit::Follow(int value) {
    // A number that already agrees with the focused text leaves it alone, caret included.
    if (GetFocus() == m_hWnd && GetValue() == value) {
        m_due.reset();
        return value;
    }
    if (!m_isTyping) return SetValue(value);
    // With a range of 1 to 100, a value of 150 becomes 100. The text isn't touched, so the user
    // can go on typing.
    m_due = std::min(std::max(value, m_handler->GetMin()), m_handler->GetMax());
    return *m_due;
}

int CSpinEdit::GetValue() {
    const std::u16string text = WindowText(m_hWnd);
    // An empty field gives the handler's last number, so it can be cleared and retyped. Other text
    // is passed to the handler first.
    return text.empty() ? m_handler->GetValue() : m_handler->SetText(text);
}

int CSpinEdit::Step(int steps) {
    // Called for its effect: the handler takes over typed text, and the step starts from there.
    GetValue();
    Show(m_handler->Step(steps));
    return m_handler->GetValue();
}

bool CSpinEdit::TakeChange() {
    const int value = GetValue();
    // With 5 taken and 7 typed this is true once; a second call finds 7 and is false.
    if (std::exchange(m_taken, value) == value) return false;
    m_due.reset();
    return true;
}

void CSpinEdit::Show(const std::u16string& text) {
    m_due.reset();
    ShowEditedText(m_hWnd, {text, static_cast<int>(text.size())});
    m_arrows.SetPos(m_handler->GetValue());
}

BOOL CSpinEdit::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                     LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CSpinEdit::OnPaste>(WM_PASTE),
        MessageTo<&CSpinEdit::OnChar>(WM_CHAR),
        MessageTo<&CSpinEdit::OnKeyDown>(WM_KEYDOWN),
        MessageTo<&CSpinEdit::OnKillFocus>(WM_KILLFOCUS),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CSpinEdit::OnChar(WPARAM character, LPARAM keyData) {
    const auto unit = static_cast<WCHAR>(character);
    // Not checked by the rule, but inside Type so that the owner's answer doesn't rewrite the
    // text.
    if (unit == VK_BACK) return Type([&] { DefWindowProc(WM_CHAR, character, keyData); });
    if (!iswprint(unit)) return SetMsgHandled(IsAltKey(keyData));
    const EditedText edited = InsertIntoEdit(m_hWnd, {&unit, 1});
    // Too long a text is ignored without a balloon.
    if (static_cast<int>(edited.text.size()) > m_textLimit) return;
    if (m_handler->IsValidText(edited.text))
        Type([&] { ShowEditedText(m_hWnd, edited); });
    else
        Refuse();
}

void CSpinEdit::OnKeyDown(WPARAM key, LPARAM keyData) {
    // Delete brings no WM_CHAR, so it's caught here.
    if (key != VK_DELETE) return SetMsgHandled(FALSE);
    Type([&] { DefWindowProc(WM_KEYDOWN, key, keyData); });
}

void CSpinEdit::Type(const std::function<void()>& edit) {
    m_isTyping = true;
    edit();
    m_isTyping = false;
}

void CSpinEdit::OnPaste() {
    if (const auto pasted = ReadClipboardText(m_hWnd)) Apply(InsertIntoEdit(m_hWnd, *pasted).text);
}

void CSpinEdit::OnKillFocus() {
    // The edit still has to handle the loss of focus itself.
    SetMsgHandled(FALSE);
    const std::u16string text = WindowText(m_hWnd);
    // Empty shows the minimum, a due number replaces the text, and other text is reformatted if
    // valid.
    if (text.empty())
        Show(m_handler->Format(m_handler->GetMin()));
    else if (m_due)
        SetValue(*m_due);
    else
        Apply(text);
}

void CSpinEdit::Apply(const std::u16string& text) {
    if (m_handler->IsValidText(text))
        Show(m_handler->Format(m_handler->SetText(text)));
    else
        Refuse();
}

void CSpinEdit::Refuse() const {
    if (!m_tip.title.empty() && !m_tip.text.empty() && IsSystemAtLeast(5, 1)) m_tip.Show(m_hWnd);
}

BOOL CSpinEdit::Arrows::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        ReflectedNotifyTo<&CSpinEdit::Arrows::OnDeltaPos>(UDN_DELTAPOS),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

// Not 0: the arrows leave their own position alone, which follows the text.
LRESULT CSpinEdit::Arrows::OnDeltaPos(const NMUPDOWN& step) {
    m_edit.Step(step.iDelta);
    return 1;
}
