#include "features/presets/preset_short_list.h"

#include <algorithm>

#include "pages/page.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/regions.h"
#include "presets/preset_store.h"

namespace {

constexpr SIZE kMark{20, 17};
constexpr int kGap = 5;

}  // namespace

CPresetListConcise::CPresetListConcise() : CPresetListBase({16, 0xD9B79E, 0xE9E9E9, 0xE9E9E9, 1}) {}

CPresetListConcise::~CPresetListConcise() = default;

void CPresetListConcise::Start(CPage& page) {
    m_presets = std::make_unique<CPresetData>(*page.GetData().GetPresets());
    m_sharedMark = LoadIconImage(kSharedPresetIcon, IconStore::Module);
    Refill();
}

void CPresetListConcise::Refill() {
    const int row = std::max(GetCurSel(), 0);
    ClearRows();
    for (const auto& preset : m_presets->GetList()) AddString(preset->m_name.c_str());
    SetCurSel(row);
}

CPreset* CPresetListConcise::GetSelected() const {
    return m_presets->GetPreset(GetCurSel());
}

bool CPresetListConcise::CanShare() const {
    const CPreset* preset = GetSelected();
    return preset && !preset->m_isReadOnly;
}

bool CPresetListConcise::CanMove(int rows) const {
    const int row = GetCurSel();
    return m_presets->CanExchange(row, row + rows);
}

void CPresetListConcise::ToggleShared() {
    if (!CanShare()) return;
    GetSelected()->m_isShared = !GetSelected()->m_isShared;
    m_presets->NoteChange();
    RepaintRow(GetCurSel());
}

void CPresetListConcise::MoveSelected(int rows) {
    if (!CanMove(rows)) return;
    const int from = GetCurSel();
    const int to = from + rows;
    m_presets->Exchange(from, to);
    Refill();
    SetCurSel(to);
}

void CPresetListConcise::DrawRow(HDC context, int row, const RECT& area, bool) {
    const CPreset* preset = m_presets->GetPreset(row);
    if (!preset) return;
    const int margin = (Height(area) - kMark.cy) / 2;
    if (preset->m_isShared)
        DrawIconEx(context, area.left + margin, area.top + margin, m_sharedMark.get(), kMark.cx,
                   kMark.cy, 0, nullptr, DI_NORMAL);
    const LONG left = area.left + margin + kMark.cx + kGap;
    DrawRowText(context, preset->m_name, {left, area.top, area.right, area.bottom}, 0);
}

CPresetListBase::RowTip CPresetListConcise::GetTip(int row) const {
    const CPreset* preset = m_presets->GetPreset(row);
    return preset ? RowTip{preset->m_name, preset->m_description} : RowTip{};
}
