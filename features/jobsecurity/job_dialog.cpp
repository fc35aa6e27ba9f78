#include "features/jobsecurity/job_dialog.h"

#include <algorithm>
#include <optional>

#include "controls/edit_rules.h"
#include "controls/parse_edit.h"
#include "framework/questions.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/fill_text.h"

namespace {

int HeightOf(const SettingRow& row) {
    return row.place.bottom.units - row.place.top.units;
}

}  // namespace

// --- Lines ---

std::vector<const SettingRow*> CJobDialog::GetRowsOf(const Line& line) const {
    std::vector<const SettingRow*> rows;
    for (const SettingRow& row : GetRows())
        if (line.controls.Contains(row.id) && HasRow(row.id) && (KeepsPlaces() || IsNeeded(row.id)))
            rows.push_back(&row);
    return rows;
}

std::vector<CJobDialog::PlacedLine> CJobDialog::PlaceLines() const {
    std::vector<PlacedLine> lines;
    std::optional<std::size_t> frame;
    int bottom = 0;
    bool isFirst = true;  // of the dialog, or of its frame
    for (const Line& line : GetLines()) {
        if (line.controls.IsEmpty()) {
            if (!frame) continue;
            bottom += line.gap;
            lines[*frame].height = bottom - lines[*frame].top;
            frame.reset();
            isFirst = false;
            continue;
        }
        const std::vector<const SettingRow*> rows = GetRowsOf(line);
        if (rows.empty()) continue;
        const int height =
            HeightOf(*std::ranges::max(rows, {}, [](auto row) { return HeightOf(*row); }));
        if (!isFirst) bottom += line.gap;
        isFirst = rows.front()->make == kGroup;
        if (isFirst) frame = lines.size();
        lines.push_back({&line, bottom, height});
        bottom += height;
    }
    return lines;
}

int CJobDialog::GetLinesHeight() const {
    int bottom = 0;
    for (const PlacedLine& placed : PlaceLines())
        bottom = std::max(bottom, placed.top + placed.height);
    return bottom;
}

void CJobDialog::MoveLine(const PlacedLine& placed, int areaTop) const {
    for (const SettingRow* row : GetRowsOf(*placed.line)) {
        const HWND control = GetControl(row->id);
        const RECT place = RectInParent(control);
        const bool isFrame = row->make == kGroup;
        const int drop = isFrame ? 0 : (placed.height - HeightOf(*row)) / 2;
        const int height = isFrame ? DLUToPixelsY(placed.height) : Height(place);
        MoveWindow(control, place.left, areaTop + DLUToPixelsY(placed.top + drop), Width(place),
                   height, TRUE);
    }
}

// --- Controls ---

void CJobDialog::CreateRows(const RECT& area) {
    CFeatureDialog::CreateRows(area);
    UpdateControls();
}

void CJobDialog::UpdateControls() {
    const auto update = [this](BYTE id) {
        const HWND control = GetControl(id);
        if (!control) return;
        const bool isUsable = IsUsable(id);
        ShowControl(id, IsNeeded(id));
        EnableWindow(control, isUsable);
        ShowTool(control, isUsable);
    };
    for (const SettingRow& row : GetRows()) {
        update(row.id);
        if (row.caption.id) update(row.caption.id);
    }
    for (const PlacedLine& placed : PlaceLines()) MoveLine(placed, GetContentRect().top);
}

void CJobDialog::ShowTime(BYTE date, BYTE time, const SYSTEMTIME& moment) const {
    const HWND clock = GetControl(time);
    AddWindowStyle(clock, DTS_TIMEFORMAT);
    for (const BYTE picker : {date, time})
        CDateTimePickerCtrl(GetControl(picker)).SetSystemTime(moment);
}

void CJobDialog::ReadTime(BYTE date, BYTE time, SYSTEMTIME& moment) const {
    const SYSTEMTIME day = CDateTimePickerCtrl(GetControl(date)).GetSystemTime();
    const SYSTEMTIME clock = CDateTimePickerCtrl(GetControl(time)).GetSystemTime();
    moment.wYear = day.wYear;
    moment.wMonth = day.wMonth;
    moment.wDay = day.wDay;
    moment.wHour = clock.wHour;
    moment.wMinute = clock.wMinute;
    moment.wSecond = clock.wSecond;
}

void CJobDialog::SetRules(CParseEdit& edit, int mostCharacters,
                          std::initializer_list<const CEditHandler*> rules,
                          std::u16string_view balloon) {
    if (!edit.m_hWnd) return;
    edit.SetLimitText(static_cast<UINT>(mostCharacters));
    for (const CEditHandler* rule : rules) edit.AddHandler(rule);
    edit.SetBalloonTip(LoadMessageText(std::u16string(balloon) + u"BaloonTitle"),
                       LoadMessageText(std::u16string(balloon) + u"BaloonMessage"));
}

void CJobDialog::ShowHint(BYTE id, std::u16string_view control, int least, int most) {
    const ControlDesc hint = GetControlDesc(control);
    SetWindowTextW(GetControl(id), FillText(hint.text, least, most).c_str());
    UpdateTool(GetControl(id), FillText(hint.tooltip, least, most).c_str());
}

bool CJobDialog::IsSettled(BYTE edit, std::u16string_view stored) const {
    return !IsUsable(edit) && WindowText(GetControl(edit)) == stored;
}

bool CJobDialog::Refuse(const std::u16string& text, const std::u16string& title) const {
    ShowQuestion(GetConfigurator(), m_hWnd, text, title, MB_OK | MB_ICONEXCLAMATION);
    return false;
}
