#include "features/paper/tray_options.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "core/owned_lists.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/window_place.h"
#include "printer/paper_lists.h"

namespace {

enum : BYTE {
    kTraysFrame = 11,
    kTrays,
    kTrayFrame,
    kSizeCaption,
    kSize,
    kTypeCaption,
    kType,
};

// The pictures stand in the first column, beside the paper that they show; the tray is read first.
enum Column { kSizeColumn, kSourceColumn, kTypeColumn, kColumnCount };
constexpr struct {
    LPCWSTR title;
    int share;  // of the width, in percent
} kColumns[kColumnCount] = {{u"PaperSize", 44}, {u"PaperSource", 32}, {u"PaperType", 24}};
constexpr int kColumnOrder[] = {kSourceColumn, kSizeColumn, kTypeColumn};

constexpr WORD kFeedIcons[] = {400, 401};  // long edge first, short edge first

}  // namespace

struct CFeatureAdvancedTrayOptions::Property {
    BYTE id;  // of its list
    LPCWSTR any;
    WORD AdvancedTrayOptionEntry::*value;
    CFComboBox CFeatureAdvancedTrayOptions::*list;
    std::u16string (*describe)(IConfigurator*, WORD, const std::u16string&);
    int column;
    DWORD tried;
};
constexpr CFeatureAdvancedTrayOptions::Property CFeatureAdvancedTrayOptions::kProperties[] = {
    {kSize, u"PSAny", &AdvancedTrayOptionEntry::Size, &CFeatureAdvancedTrayOptions::m_size,
     GetPaperSizeText, kSizeColumn, kFieldTrayEntrySize},
    {kType, u"PTAny", &AdvancedTrayOptionEntry::Type, &CFeatureAdvancedTrayOptions::m_type,
     GetPaperTypeText, kTypeColumn, kFieldTrayEntryType},
};

const CFeatureAdvancedTrayOptions::Property& CFeatureAdvancedTrayOptions::FindProperty(UINT id) {
    return kProperties[LocalId(id) == kType];
}

std::u16string CFeatureAdvancedTrayOptions::Describe(const Property& property, WORD value) const {
    return property.describe(GetConfigurator(), value,
                             GetItemText(GetControlName(property.id), property.any));
}

// --- Controls ---

std::span<const SettingRow> CFeatureAdvancedTrayOptions::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kTraysFrame, u"*TrayInfoGroup", kGroup, {0, 0, kRight, 79}},
        {kTrays, u"*TrayInfoList", kPlain<ControlKind::ListView>, {12, 13, kRight - 6, 73}},
        {kTrayFrame, u"*TrayOptionsGroup", kGroup, {0, 84}},
        {kSize,
         u"*TrayOptionsPSCombo",
         kInto<&CFeatureAdvancedTrayOptions::m_size>,
         {kColumn, 97, kRight - 6, 111},
         {kSizeCaption, u"*TrayOptionsPSLabel", 12}},
        {kType,
         u"*TrayOptionsPTCombo",
         kInto<&CFeatureAdvancedTrayOptions::m_type>,
         {kColumn, 116, kRight - 6, 130},
         {kTypeCaption, u"*TrayOptionsPTLabel", 12}},
    };
    return kRows;
}

bool CFeatureAdvancedTrayOptions::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    CListViewCtrl list(GetControl(kTrays));
    for (int column = 0; column < kColumnCount; ++column)
        list.InsertColumn(column,
                          GetItemText(GetControlName(kTrays), kColumns[column].title).c_str(), 0);
    FitColumns();
    list.SetColumnOrder(kColumnCount, kColumnOrder);
    list.AddExtendedStyle(LVS_EX_FULLROWSELECT);
    m_feedIcons = CreateImageListFromIcons({20, 16}, kFeedIcons);
    list.SetImageList(m_feedIcons.get(), LVSIL_SMALL);

    CustomPaperList papers;
    BuildPaperSizeLists(GetConfigurator(), working, &papers, nullptr, true);
    std::vector<WORD> sizes;
    for (const PaperSizeData* paper : papers) sizes.push_back(paper->Value);
    FillList(kProperties[0], sizes);
    CCoreArrayEx<std::int64_t> types;
    working->GetVisibleOptions(kFieldTrayEntryType, &types);
    FillList(kProperties[1], {types.begin(), types.end()});

    m_first = BuildTrays(working);
    return true;
}

void CFeatureAdvancedTrayOptions::FillList(const Property& property,
                                           const std::vector<WORD>& values) {
    CFComboBox& list = this->*property.list;
    list.AddItem(Describe(property, kAnyPaper), kAnyPaper);
    for (const WORD value : values) list.AddItem(Describe(property, value), value);
}

// --- The trays ---

TrayOptions CFeatureAdvancedTrayOptions::BuildTrays(IDevMode* settings) const {
    CCoreArrayEx<std::int64_t> sources;
    settings->GetVisibleOptions(GetFeatureId(), &sources);
    const TrayOptions known = ReadTrayOptions(settings);
    TrayOptions trays;
    for (const LONGLONG source : sources)
        trays.push_back(FindTray(known, static_cast<WORD>(source)));
    return trays;
}

void CFeatureAdvancedTrayOptions::AddRow(int row) {
    const AdvancedTrayOptionEntry& tray = m_trays[row];
    CListViewCtrl list(GetControl(kTrays));
    LVITEMW item{};
    item.mask = LVIF_IMAGE;
    item.iItem = row;
    item.iImage = tray.ShortEdgeFeed != 0;
    list.InsertItem(item);
    list.SetItemText(row, kSourceColumn,
                     GetPaperSourceText(GetConfigurator(), tray.Source).c_str());
    for (const Property& property : kProperties)
        list.SetItemText(row, property.column, Describe(property, tray.*property.value).c_str());
}

void CFeatureAdvancedTrayOptions::FitColumns() {
    CListViewCtrl list(GetControl(kTrays));
    RECT room{};
    GetClientRect(list, &room);
    for (int column = 0; column < kColumnCount; ++column)
        list.SetColumnWidth(column, Width(room) * kColumns[column].share / 100);
}

// The same tray stays chosen, wherever it stands now.
bool CFeatureAdvancedTrayOptions::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    const AdvancedTrayOptionEntry* chosen = GetChosenTray();
    const WORD source = chosen ? chosen->Source : WORD{0};
    m_trays = BuildTrays(settings);
    CListViewCtrl list(GetControl(kTrays));
    list.DeleteAllItems();
    for (int row = 0; row < static_cast<int>(m_trays.size()); ++row) AddRow(row);
    const auto again = std::ranges::find(m_trays, source, &AdvancedTrayOptionEntry::Source);
    // Rows that need a scroll bar leave less room to the columns.
    if (WindowStyle(list) & WS_HSCROLL) FitColumns();
    list.SelectItem(again == m_trays.end() ? 0 : static_cast<int>(again - m_trays.begin()));
    ShowChosenTray();
    return !m_trays.empty();
}

// Trays without any fixed paper need no entry.
bool CFeatureAdvancedTrayOptions::SaveToSettings(IDevMode* settings) {
    if (!settings || m_trays.empty()) return false;
    TrayOptions fixed;
    std::ranges::copy_if(m_trays, std::back_inserter(fixed), [](const auto& tray) {
        return tray.Size != kAnyPaper || tray.Type != kAnyPaper || tray.ShortEdgeFeed != 0;
    });
    return WriteTrayOptions(settings, fixed);
}

// On the same page the user can tell which trays there are.
bool CFeatureAdvancedTrayOptions::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeature::UpdateState(settings);
    const auto source = &AdvancedTrayOptionEntry::Source;
    if (settings && !std::ranges::equal(BuildTrays(settings), m_trays, {}, source, source))
        LoadFromSettings(settings);
    else
        ShowChosenTray();
    return hasChanged;
}

// --- The chosen tray ---

AdvancedTrayOptionEntry* CFeatureAdvancedTrayOptions::GetChosenTray() {
    const int row = CListViewCtrl(GetControl(kTrays)).GetSelectedIndex();
    return row >= 0 && row < static_cast<int>(m_trays.size()) ? &m_trays[row] : nullptr;
}

// Where the device tells what is in it, what was known of a tray when the page was opened stands.
// Elsewhere a person said so, and may correct it.
void CFeatureAdvancedTrayOptions::ShowChosenTray() {
    const AdvancedTrayOptionEntry* tray = GetChosenTray();
    const bool isDetected = GetConfigurator()->GetFeatureNode(kFeatureAutoConfiguration) &&
                            ReadBlock<DWORD>(GetWorkingDevMode(), kFeatureAutoConfiguration) != 0;
    for (const Property& property : kProperties) {
        CFComboBox& list = this->*property.list;
        const WORD value = tray ? tray->*property.value : kAnyPaper;
        if (list.SelectItemByData(value) < 0) list.SetCurSel(-1);
        const bool isKnown = isDetected && tray && value != kAnyPaper &&
                             FindTray(m_first, tray->Source).*property.value != kAnyPaper;
        EnableWindow(list, tray && !isKnown && GetState() != kStateDisabled);
    }
}

BOOL CFeatureAdvancedTrayOptions::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                       LPARAM lParam, LRESULT& result,
                                                       DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        NotifyTo<&CFeatureAdvancedTrayOptions::ShowChosenTray>(kTrays, LVN_ITEMCHANGED),
        CommandRangeTo<&CFeatureAdvancedTrayOptions::OnDropDown>(kSize, kType, CBN_DROPDOWN),
        CommandRangeTo<&CFeatureAdvancedTrayOptions::OnSelectionChanged>(kSize, kType,
                                                                         CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureAdvancedTrayOptions::OnDropDown(WORD, WORD id, HWND) {
    const AdvancedTrayOptionEntry* tray = GetChosenTray();
    if (!tray) return;
    const Property& property = FindProperty(id);
    CFComboBox& list = this->*property.list;
    AdvancedTrayOptionEntry tried = *tray;
    for (int row = 0; row < list.GetCount(); ++row) {
        tried.*property.value = static_cast<WORD>(list.GetItemData(row));
        list.UpdateItemState(GetWorkingDevMode(), property.tried, row,
                             reinterpret_cast<LONGLONG>(&tried));
    }
}

void CFeatureAdvancedTrayOptions::OnSelectionChanged(WORD, WORD id, HWND) {
    AdvancedTrayOptionEntry* tray = GetChosenTray();
    const Property& property = FindProperty(id);
    const WORD value = GetSelectedWord(this->*property.list);
    if (!tray || tray->*property.value == value) return;
    tray->*property.value = value;
    CListViewCtrl list(GetControl(kTrays));
    list.SetItemText(list.GetSelectedIndex(), property.column, Describe(property, value).c_str());
    ReportChange();
}
