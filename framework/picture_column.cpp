/*
 * Lays out a picture with radio buttons beside it and maps between control ids, rows and setting
 * values. DescribeChoices turns the values that the settings offer into choices, and Create makes
 * a row for each of them. After that UpdateStates enables, marks and explains the rows by the
 * settings, and Select checks the current one. GetOffered reads checks and enabled states back
 * from the controls, so its answer for the picture depends on both having been called since the
 * last change.
 */
#include "framework/picture_column.h"

#include <algorithm>

#include "controls/control_interfaces.h"
#include "controls/dialog_units.h"
#include "core/arrays.h"
#include "framework/feature_core.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/windows/window_place.h"
#include "printer/model_records.h"
#include "settings/states/conflict_messages.h"

namespace {

// Dialog units.
constexpr int kRowHeight = 10;
constexpr int kRowGap = 3;
constexpr int kMarkGap = 2;

}  // namespace

int PictureColumn::GetHeight(std::size_t choices, int below) {
    // No gap follows the last row: 3 choices take 3 * 13 - 3 = 36 units. Without choices and with
    // nothing below, this is -3 and the picture's height decides.
    const int rows = static_cast<int>(choices) * (kRowHeight + kRowGap) - kRowGap;
    return std::max(rows + below, PixelsToDLUY(nullptr, CBlinkIcon::kSize));
}

void PictureColumn::Create(const Frame& frame, const std::vector<Choice>& choices) {
    const HWND window = frame.parent.window;
    // Centred between the area's left edge and the buttons: with these at 10 and 110, a picture of
    // 60 pixels would start at 30.
    const int left = (frame.area.left + frame.column - CBlinkIcon::kSize) / 2;
    const int top = frame.area.top + frame.pictureDrop;
    m_firstId = frame.firstId;
    m_picture.Create(frame.parent, {.tooltip = frame.tip},
                     {left, top, left + CBlinkIcon::kSize, top + CBlinkIcon::kSize}, m_firstId);

    RECT place{frame.column, frame.area.top, frame.area.right,
               frame.area.top + DLUToPixelsY(window, kRowHeight)};
    const int step = DLUToPixelsY(window, kRowHeight) + DLUToPixelsY(window, kRowGap);
    for (const Choice& choice : choices) {
        Row& row = *m_rows.emplace_back(std::make_unique<Row>());
        // Counted after the row was added, so the rows' ids begin one above the picture's: with
        // the picture at 0x20C, the first is 0x20D. FindRow reverses this.
        const auto id = m_firstId + static_cast<UINT>(m_rows.size());
        row.name = choice.description.id;
        row.value = choice.value;
        row.radio.Create(frame.parent, choice.description, place, id);
        row.radio.SetHoverHandler(frame.hoverHandler);
        // The first one begins the group in which they exclude one another.
        if (m_rows.size() == 1) AddWindowStyle(row.radio, WS_GROUP);

        // Measured from the button's own window, as place reaches to the right edge of the area.
        const int markLeft = RectInParent(row.radio).right + DLUToPixelsX(window, kMarkGap);
        row.ecoMark.Create({window}, {}, {markLeft, place.top, place.right, place.bottom}, 0);
        row.ecoMark.SetIcon(LoadIconImage(kEcoLeafIcon, IconStore::Module));
        ShowWindow(row.ecoMark, SW_HIDE);
        place.top += step;
        place.bottom += step;
    }
    // Arrow keys stay among the buttons: what follows belongs to another group.
    if (!m_rows.empty()) AddWindowStyle(m_rows.back()->ecoMark, WS_GROUP);
}

void PictureColumn::Select(WORD value) {
    for (const auto& row : m_rows) row->radio.SetCheck(row->value == value);
}

int PictureColumn::Find(WORD value) const {
    const auto found =
        std::ranges::find_if(m_rows, [value](const auto& row) { return row->value == value; });
    return found == m_rows.end() ? -1 : static_cast<int>(found - m_rows.begin());
}

const PictureColumn::Row* PictureColumn::FindRow(UINT id) const {
    const bool isRadio = id > m_firstId && id <= m_firstId + m_rows.size();
    return isRadio ? m_rows[id - m_firstId - 1].get() : nullptr;
}

std::optional<WORD> PictureColumn::GetOffered(UINT id) const {
    if (const Row* row = FindRow(id)) return row->value;
    if (id != m_firstId) return std::nullopt;
    const std::size_t count = m_rows.size();
    std::size_t start = 0;
    // With the second of 3 checked, start is 2 and the rows are tried as 2, 0, 1: the checked one
    // comes last and is offered if no other is free. With none checked the search begins at 0;
    // without rows the loop doesn't run, so nothing is divided by zero.
    for (std::size_t i = 0; i < count; ++i)
        if (m_rows[i]->radio.IsChecked()) start = i + 1;
    for (std::size_t next = start; next < start + count; ++next)
        if (const Row& row = *m_rows[next % count]; IsWindowEnabled(row.radio)) return row.value;
    return std::nullopt;
}

std::u16string PictureColumn::GetName(UINT id) const {
    const Row* row = FindRow(id);
    return row ? row->name : std::u16string();
}

void PictureColumn::UpdateStates(IDevMode* settings, DWORD featureId, DWORD featureState,
                                 IToolTipSupport* tips, const CFeatureDescriptor& texts) {
    const bool isEnabled = featureState == kStateEnabled;
    for (const auto& row : m_rows) {
        CCoreArrayEx<FeatureReason> reasons;
        const DWORD state = settings->TryFeatureValue(featureId, row->value, &reasons);
        // A ruled choice keeps its mark while the feature is disabled, but not when it is hidden.
        const bool isRuled = state == kValueRuledByEco && featureState != kStateHidden;
        ShowWindow(row->ecoMark, isRuled ? SW_SHOW : SW_HIDE);
        EnableWindow(row->radio, isEnabled && state != kValueRefused);

        // A feature that can't be used explains that for all of its controls.
        const auto id = static_cast<UINT>(GetDlgCtrlID(row->radio));
        const std::u16string text =
            isEnabled ? ComposeConflictMessage(reasons, texts.GetConfigurator(), texts.GetID())
                      : std::u16string();
        // Removed first, since each update adds the tool anew under the same id. A disabled button
        // gets no mouse messages, so the tip belongs to a rectangle and not to the button's
        // window.
        tips->RemoveTool(id);
        tips->AddRectTool(id, RectInParent(row->radio), text.c_str());
    }
}

ControlDesc DescribeItem(const CFeatureDescriptor& texts, const ConfigItem& item) {
    ControlDesc description;
    description.id = item.GetName();
    description.text = item.GetDisplayName();
    description.tooltipKey = description.id + u" Tooltip";
    description.tooltip = texts.LoadText(description.tooltipKey);
    // A key without a text comes back as it is.
    if (description.tooltip == description.tooltipKey) description.tooltip.clear();
    return description;
}

std::vector<PictureColumn::Choice> DescribeChoices(const CFeatureDescriptor& texts, DWORD featureId,
                                                   IDevMode* working) {
    const ConfigElement* element = GetModelElement(texts.GetConfigurator(), featureId);
    if (!working || !element) return {};
    CCoreArrayEx<std::int64_t> values;
    working->GetVisibleOptions(featureId, &values);
    std::vector<PictureColumn::Choice> choices;
    // Values that the model doesn't describe are left out; the others keep the order in which the
    // settings list them.
    for (const LONGLONG value : values)
        if (const ConfigItem* item = element->FindItemByValue(static_cast<int>(value)))
            choices.push_back({DescribeItem(texts, *item), static_cast<WORD>(value)});
    return choices;
}
