// The trays that were added to the printer, one list for each.
#pragma once

#include "blocks/device_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "framework/feature.h"

class CFeatureOptionalTray : public CFeatureOf<OptionalTrayData>, public CHoverHandler {
public:
    using CFeatureOf::CFeatureOf;

    // Captions stand before their lists.
    static constexpr BYTE ListId(int tray) { return static_cast<BYTE>(12 + 2 * tray); }

    int GetHeight(IDevMode* working) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    template <int tray>
    static HWND MakeList(CControlOwner& owner, const ControlParent& parent,
                         const ControlDesc& description, const RECT& rect, UINT id);
    static int TrayOf(UINT id) { return (LocalId(id) - ListId(0)) / 2; }

    void OnDropDown(WORD code, WORD id, HWND);
    void OnChosen(WORD code, WORD id, HWND);

    CFComboBox m_lists[kOptionalTrays];
};
