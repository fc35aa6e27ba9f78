/*
 * Keeps tips in two maps, by control window and by area id, and mirrors them into the tooltip
 * control. The stored texts let a tip be shown again or moved without asking the caller.
 * StartToolTips must come before area tips, because their tools are registered on the dialog that
 * it stores.
 */
#include "controls/tooltips.h"

#include "platform/drawing/regions.h"
#include "platform/windows/window_tree.h"

void CToolTips::StartToolTips(HWND dialog) {
    m_dialog = dialog;
    CToolTipDialog::StartToolTips(dialog);
}

bool CToolTips::AddTool(HWND control, LPCWSTR text) {
    if (!control || !text || !*text) return false;
    m_ownTips[control] = text;
    PutOwnTip(control, text);
    return true;
}

bool CToolTips::UpdateTool(HWND control, LPCWSTR text) {
    // The old tip goes first, so a null or empty text leaves the control without one.
    RemoveWindowTool(control);
    return AddTool(control, text);
}

void CToolTips::ShowTool(HWND control, bool visible) {
    const auto tip = m_ownTips.find(control);
    // Hiding leaves the stored text in the map, ready for the next call that shows it.
    if (tip != m_ownTips.end()) PutOwnTip(control, visible ? tip->second.c_str() : u"");
}

void CToolTips::RemoveWindowTool(HWND control) {
    if (m_ownTips.erase(control) == 0) return;
    // Parent and control together identify the tool, so they must be the same pair that PutOwnTip
    // registered.
    CToolTipCtrl(Tips()).DelTool(ToolOf(GetParent(control), reinterpret_cast<UINT_PTR>(control)));
}

bool CToolTips::AddRectTool(UINT_PTR id, const RECT& area, LPCWSTR text) {
    if (!text || !*text) return false;
    PutAreaTip(id, m_areaTips[id] = {area, text});
    return true;
}

void CToolTips::RemoveTool(UINT_PTR id) {
    if (m_areaTips.erase(id) > 0) CToolTipCtrl(Tips()).DelTool(ToolOf(m_dialog, id));
}

void CToolTips::MoveAreas(int x, int y) {
    for (auto& [id, tip] : m_areaTips) {
        tip.area = Moved(tip.area, x, y);
        PutAreaTip(id, tip);
    }
}

// Of the tools under the mouse the one that came last shows, so the areas' tips come again.
void CToolTips::PutOwnTip(HWND control, LPCWSTR text) {
    TOOLINFOW tool = ToolOf(GetParent(control), reinterpret_cast<UINT_PTR>(control), text);
    tool.uFlags |= TTF_IDISHWND;
    CToolTipCtrl(Tips()).AddTool(tool);
    for (const auto& [id, tip] : m_areaTips) PutAreaTip(id, tip);
}

void CToolTips::PutAreaTip(UINT_PTR id, const AreaTip& tip) {
    TOOLINFOW tool = ToolOf(m_dialog, id, tip.text.c_str());
    tool.rect = tip.area;
    CToolTipCtrl tips = Tips();
    // Deleting first moves the tool to the end of the order and keeps a repeated id from making a
    // second tool.
    tips.DelTool(tool);
    tips.AddTool(tool);
}
