// A number that is typed or stepped by arrows, kept within a range by a rule.
#pragma once

#include <functional>
#include <optional>

#include "controls/control_creation.h"
#include "controls/refusal_tip.h"
#include "platform/window_library/control_wrappers.h"

class CEditHandler;

// The arrows work by themselves as long as the parent reflects notifications. The owner only hears
// EN_CHANGE and asks TakeChange.
class CSpinEdit : public CEditT<CWindowImpl> {
public:
    // Without an id for the arrows there are none.
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id, UINT arrowsId = 0);

    void SetEditHandler(CEditHandler* handler) { m_handler = handler; }  // stays its owner's
    void SetRange(int minimum, int maximum);
    void UpdateTextLimit();  // after the rule's unit has changed
    void SetBalloonTip(std::u16string title, std::u16string text);

    int SetValue(int value);  // shows it, brought into the range
    // For values that may come back while the user types: the text then stays as it is, and a
    // number that differs from it is shown when the field is left.
    int Follow(int value);
    int GetValue();  // of the text as it stands
    int Step(int steps);

    // For EN_CHANGE: whether the user has changed the number since it was shown or last taken.
    bool TakeChange();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    class Arrows : public CUpDownCtrlT<CWindowImpl> {
    public:
        explicit Arrows(CSpinEdit& edit) : m_edit(edit) {}
        BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                  LRESULT& result, DWORD mapId) override;

    private:
        LRESULT OnDeltaPos(const NMUPDOWN& step);

        CSpinEdit& m_edit;
    };

    void OnChar(WPARAM character, LPARAM keyData);
    void OnKeyDown(WPARAM key, LPARAM keyData);
    void Type(const std::function<void()>& edit);
    void OnPaste();
    void OnKillFocus();
    void Apply(const std::u16string& text);
    void Refuse() const;
    void Show(const std::u16string& text);

    CEditHandler* m_handler = nullptr;
    Arrows m_arrows{*this};
    RefusalTip m_tip;
    int m_textLimit = 0;
    int m_taken = 0;
    bool m_isTyping = false;   // the owner is hearing of a key that changed the text
    std::optional<int> m_due;  // what the owner made of the typed number
};
