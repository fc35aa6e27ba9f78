#include "features/layout/copies.h"

#include <algorithm>

#include "features/layout/copies_core.h"
#include "platform/windows/message_loop.h"
#include "printer/fill_text.h"
#include "settings/states/dev_mode_states.h"

namespace {

enum : BYTE { kCaption = 11, kArrows, kField, kUnit };

}  // namespace

std::span<const SettingRow> CFeatureCopies::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kCaption, u"CopiesStatic", kText, {0, 3, kColumn, 11}},
        {kField,
         u"CopiesSpin",
         kInto<&CFeatureCopies::m_field, kArrows>,
         {kColumn, 0, kColumn + 44, 15}},
        {kUnit, u"InfoStatic", kText, {kColumn + 49, 3, kRight, 11}},
    };
    return kRows;
}

bool CFeatureCopies::HasRow(BYTE id) const {
    return id != kUnit || GetFeatureId() != kFeatureCopies;
}

bool CFeatureCopies::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    const int maximum = GetMaxCopies(GetConfigurator(), GetFeatureId());
    SetWindowTextW(GetControl(kCaption),
                   FillText(GetControlText(u"CopiesStatic"), maximum).c_str());
    m_field.SetRange(GetMinCopies(GetFeatureId()), maximum);
    m_field.SetBalloonTip(LoadMessageText(u"CopiesBaloonTitle"),
                          LoadMessageText(u"CopiesBaloonMessage"));
    return true;
}

WORD CFeatureCopies::FitToOffer(WORD copies, IDevMode*) const {
    const int maximum = GetMaxCopies(GetConfigurator(), GetFeatureId());
    return static_cast<WORD>(std::clamp<int>(copies, GetMinCopies(GetFeatureId()), maximum));
}

BOOL CFeatureCopies::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                          LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureCopies::OnEdit>(kField, EN_CHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureCopies::OnEdit() {
    if (m_field.TakeChange()) Choose(static_cast<WORD>(m_field.GetValue()));
}
