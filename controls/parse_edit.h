// An edit that takes only what its rules allow, and says so when it refuses.
#pragma once

#include <vector>

#include "controls/control_creation.h"
#include "controls/refusal_tip.h"
#include "platform/window_library/control_wrappers.h"

class CEditHandler;

class CParseEdit : public CEditT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);

    // Every rule must agree. They stay their owner's.
    void AddHandler(const CEditHandler* handler) { m_handlers.push_back(handler); }
    void SetBalloonTip(std::u16string title, std::u16string text);

    std::u16string GetText() const { return WindowText(m_hWnd); }
    void SetText(const std::u16string& text) { SetWindowTextW(m_hWnd, text.c_str()); }  // any text

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    HWND Create(DWORD style, const ControlParent& parent, const ControlDesc& description,
                const RECT& rect, UINT id);

private:
    void OnChar(WPARAM character, LPARAM keyData);
    void OnPaste();
    void Insert(std::u16string_view text);
    bool IsTextAccepted(std::u16string_view text) const;

    std::vector<const CEditHandler*> m_handlers;
    RefusalTip m_tip;
};
using CFParseEdit = CParseEdit;

// Shows dots in place of what is typed.
class CFPassEdit : public CParseEdit {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
};
