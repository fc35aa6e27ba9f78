#include "features/device/optional_trays.h"

#include "core/arrays.h"
#include "features/device/optional_trays_core.h"
#include "printer/model_records.h"

namespace {

// Dialog units.
constexpr int kRowHeight = 14;
constexpr int kRowStep = 19;

template <int tray>
constexpr SettingRow RowOf(ControlMaker make) {
    constexpr BYTE id = CFeatureOptionalTray::ListId(tray);
    return {id,
            kOptionalTrayFeatures[tray].list,
            make,
            {kColumn, 0, kRight, kRowHeight},
            {id - 1, kOptionalTrayFeatures[tray].caption, tray == 0 ? 0 : 12}};
}

}  // namespace

template <int tray>
HWND CFeatureOptionalTray::MakeList(CControlOwner& owner, const ControlParent& parent,
                                    const ControlDesc& description, const RECT& rect, UINT id) {
    auto& feature = static_cast<CFeatureOptionalTray&>(owner);
    feature.m_lists[tray].SetHoverHandler(&feature);
    return feature.m_lists[tray].Create(parent, description, rect, id);
}

std::span<const SettingRow> CFeatureOptionalTray::GetRows() const {
    static constexpr SettingRow kRows[] = {
        RowOf<0>(MakeList<0>), RowOf<1>(MakeList<1>), RowOf<2>(MakeList<2>),
        RowOf<3>(MakeList<3>), RowOf<4>(MakeList<4>), RowOf<5>(MakeList<5>),
    };
    return kRows;
}

bool CFeatureOptionalTray::HasRow(BYTE id) const {
    return GetModelElement(GetConfigurator(), kOptionalTrayFeatures[TrayOf(id)].feature);
}

int CFeatureOptionalTray::GetHeight(IDevMode*) {
    int rows = 0;
    for (const SettingRow& row : GetRows()) rows += HasRow(row.id);
    return rows == 0 ? 0 : rows * kRowStep - (kRowStep - kRowHeight);
}

// Trays that the model can't have take no room.
void CFeatureOptionalTray::CreateRows(const RECT& area) {
    RECT rest = area;
    for (const SettingRow& row : GetRows()) {
        if (!HasRow(row.id)) continue;
        CreateRow(row, rest);
        rest.top += DLUToPixelsY(kRowStep);
    }
}

// All items are there from the start: which trays there can be depends on the first one.
bool CFeatureOptionalTray::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    for (int tray = 0; tray < kOptionalTrays; ++tray) {
        const DWORD feature = kOptionalTrayFeatures[tray].feature;
        const ConfigElement* element = GetModelElement(GetConfigurator(), feature);
        if (!element) continue;
        CCoreArrayEx<LONGLONG> values;
        for (const ConfigItem* item : element->GetItems()) values.Add(item->GetValue());
        m_lists[tray].FillWithValues(GetConfigurator(), feature, values);
    }
    return true;
}

void CFeatureOptionalTray::ShowValue(IDevMode* settings) {
    for (int tray = 0; tray < kOptionalTrays; ++tray) {
        const BYTE id = ListId(tray);
        if (!HasRow(id)) continue;
        const DWORD feature = kOptionalTrayFeatures[tray].feature;
        CCoreArrayEx<LONGLONG> offered;
        settings->GetVisibleOptions(feature, &offered);
        m_lists[tray].SelectItemByData(m_value.Trays[tray]);
        m_lists[tray].UpdateSelectedItemState(settings, feature);
        for (const int control : {id - 1, +id})
            ShowControl(static_cast<BYTE>(control), !offered.IsEmpty());
    }
}

BOOL CFeatureOptionalTray::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&CFeatureOptionalTray::OnDropDown>(ListId(0), ListId(kOptionalTrays - 1),
                                                          CBN_DROPDOWN),
        CommandRangeTo<&CFeatureOptionalTray::OnChosen>(ListId(0), ListId(kOptionalTrays - 1),
                                                        CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureOptionalTray::OnDropDown(WORD, WORD id, HWND) {
    const int tray = TrayOf(id);
    m_lists[tray].UpdateAllItemStates(GetWorkingDevMode(), kOptionalTrayFeatures[tray].feature);
}

void CFeatureOptionalTray::OnChosen(WORD, WORD id, HWND) {
    OptionalTrayData trays = m_value;
    trays.Trays[TrayOf(id)] = GetSelectedWord(m_lists[TrayOf(id)]);
    Choose(trays);
    ShowValue(GetWorkingDevMode());
}

void CFeatureOptionalTray::OnHover(UINT code) {
    OptionalTrayData trays = m_value;
    const int tray = TrayOf(LOWORD(code));
    trays.Trays[tray] = static_cast<WORD>(m_lists[tray].GetItemData(HIWORD(code)));
    Hover(trays);
}

void CFeatureOptionalTray::OnHoverLeave(UINT) {
    Hover(m_value);
}
