/*
 * Connects a number field with the settings through a data part that knows how the number is
 * stored. The field works in the units the user sees; ReadValue and StoreValue of the data part do
 * any conversion. GetRange limits both the field and the replacement of numbers that aren't
 * offered, so a derived class changes both by overriding it. Edits come back through OnEdit, which
 * reports them, and SaveToSettings stores the field's number.
 */
#include "framework/spin_field.h"

#include <algorithm>

namespace {

enum : BYTE { kCaption = 11, kField, kArrows, kUnit };

// The page takes these whatever the model advertises.
constexpr int kMinimum = 0;
constexpr int kMaximum = 32767;

}  // namespace

CSimpleSpinEdit::CSimpleSpinEdit(IConfigurator* configurator, DWORD featureId)
    : CSimpleSpinEdit(configurator,
                      std::make_unique<const CFeatureSpinEditCoreT>(configurator, featureId)) {}

// The base class is initialised before the members, so the id is read from `core` before the
// pointer is moved away.
CSimpleSpinEdit::CSimpleSpinEdit(IConfigurator* configurator,
                                 std::unique_ptr<const CFeatureSpinEditCoreT> core)
    : CFeature(configurator, core->GetFeatureId()), m_core(std::move(core)) {}

std::span<const SettingRow> CSimpleSpinEdit::GetRows() const {
    // Both `kField` and `kUnit` count from the left of the narrow part: the number takes units 0
    // to 50, and the unit begins at 55 after a gap of 5.
    static constexpr SettingRow kRows[] = {
        {kCaption, u"*Static", kText, {0, 3, kRight, 11}},
        {kField, u"*Spin", kInto<&CSimpleSpinEdit::m_field, kArrows>, {0, 0, 50, 15}},
        {kUnit, u"*InfoStatic", kText, {55, 3, kRight, 11}},
    };
    return kRows;
}

// These captions are long: they take the wide part of the row, the number what others leave to
// their caption.
void CSimpleSpinEdit::CreateRows(const RECT& area) {
    // With an area of 200 units and a column at 80, the caption gets 120 and the number with its
    // unit the last 80.
    const int middle = area.right - DLUToPixelsX(GetColumn());
    const auto rows = GetRows();
    CreateRow(rows[0], {area.left, area.top, middle, area.bottom});
    for (const SettingRow& row : rows.subspan(1))
        CreateRow(row, {middle, area.top, area.right, area.bottom});
}

bool CSimpleSpinEdit::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    m_field.SetBalloonTip(LoadMessageText(u"BaloonTitle"), LoadMessageText(u"BaloonMessage"));
    return true;
}

std::pair<int, int> CSimpleSpinEdit::GetRange(IDevMode*) const {
    return {kMinimum, kMaximum};
}

bool CSimpleSpinEdit::ReplaceUnoffered(IDevMode* settings) {
    const std::optional<int> value = m_core->ReadValue(settings);
    if (!value) return false;
    const auto [minimum, maximum] = GetRange(settings);
    // With 0 to 32767, a stored 40000 becomes 32767. Should the maximum be below the minimum, the
    // maximum wins.
    const int offered = std::min(std::max(*value, minimum), maximum);
    // True only when the number had to change and was stored, so a number within the range isn't
    // written again.
    return offered != *value && m_core->StoreValue(settings, offered);
}

bool CSimpleSpinEdit::LoadFromSettings(IDevMode* settings) {
    // The range is asked anew at each load because a derived class may take it from the settings,
    // and it is set before the number that it limits.
    const auto [minimum, maximum] = GetRange(settings);
    m_field.SetRange(minimum, maximum);
    const std::optional<int> value = m_core->ReadValue(settings);
    // The field has its new range by now, but is given no number.
    if (!value) return false;
    m_field.Follow(*value);
    return true;
}

bool CSimpleSpinEdit::SaveToSettings(IDevMode* settings) {
    return m_core->StoreValue(settings, m_field.GetValue());
}

BOOL CSimpleSpinEdit::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CSimpleSpinEdit::OnEdit>(kField, EN_CHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CSimpleSpinEdit::OnEdit() {
    // An edit control sends EN_CHANGE for text set by the program too, so only what TakeChange
    // confirms is reported.
    if (m_field.TakeChange()) ReportChange();
}

CFeatureAvailableMemory::CFeatureAvailableMemory(IConfigurator* configurator, DWORD featureId)
    : CSimpleSpinEdit(configurator, std::make_unique<const CFeatureAvailableMemoryCore>(
                                        configurator, featureId)) {}

std::pair<int, int> CFeatureAvailableMemory::GetRange(IDevMode* settings) const {
    // The minimum is fixed when the data part is made, while the maximum comes from the settings
    // and can differ from one load to the next.
    return {m_core->GetMinimum(), m_core->GetMaximum(settings)};
}

bool CFeatureAvailableMemory::LoadFromSettings(IDevMode* settings) {
    // Settings without the memory block show 0 and still count as loaded, unlike in the base
    // class, which answers false.
    if (!CSimpleSpinEdit::LoadFromSettings(settings)) m_field.SetValue(0);
    return true;
}
