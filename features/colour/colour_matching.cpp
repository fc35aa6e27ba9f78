#include "features/colour/colour_matching.h"

#include <algorithm>
#include <optional>

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "features/colour/colour_matching_core.h"
#include "features/colour/colour_profiles.h"
#include "framework/feature_core.h"
#include "framework/link_notice.h"
#include "framework/page_interface.h"
#include "framework/picture_column.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "printer/model_records.h"
#include "settings/states/conflict_messages.h"

namespace {

enum : BYTE {
    kFrame = 11,
    kDefault,
    kIcm,
    kRgb,
    kRegional,
    kIcmMethodCaption,
    kIcmMethod,
    kIntentCaption,
    kIntent,
    kCmykBypass,
    kSimulationCaption,
    kSimulation,
    kRgbTableCaption,
    kRgbTable,
    kRegionalTable,
    kDelete,
    kAdd,
};

// Dialog units.
constexpr int kGap = 5;
constexpr int kButtonHeight = 10;
constexpr int kFieldHeight = 14;
constexpr int kIndent = 12;
constexpr int kDeepIndent = 29;  // as far as the text of a button above

constexpr LONGLONG kNoTable = -1;  // of profiles in the list of tables

// The buttons that choose a method.
constexpr struct {
    BYTE id;
    WORD method;
} kMethodButtons[] = {
    {kDefault, kMatchingDefault},
    {kIcm, kMatchingIcm},
    {kRgb, kMatchingRgbTable},
    {kRegional, kMatchingRegionalTable},
};

// Nothing for other controls.
std::optional<WORD> MethodOfButton(BYTE id) {
    for (const auto& button : kMethodButtons)
        if (button.id == id) return button.method;
    return std::nullopt;
}

// A profile takes the place of an RGB table.
WORD ShownMethod(WORD method) {
    return method == kMatchingUserProfile ? WORD{kMatchingRgbTable} : method;
}

}  // namespace

// --- Controls ---

// What belongs to each method, from top to bottom.
struct CFeatureAdjustmentColorMatching::Line {
    WORD method;
    int height;  // 0: stands beside the one before
    SettingRow row;
    DWORD setting = 0;  // that the model must have
};

std::span<const CFeatureAdjustmentColorMatching::Line> CFeatureAdjustmentColorMatching::GetLines() {
    using Self = CFeatureAdjustmentColorMatching;
    constexpr Place kButtonPlace{kIndent, 0, kRight - kFrameMargin};
    constexpr Place kFieldPlace{kColumn, 0, kRight - kFrameMargin};
    static constexpr Line kLines[] = {
        {kMatchingDefault,
         kButtonHeight,
         {kDefault, u"DefaultRadio", MakeRadio<&Self::m_default, kMatchingDefault>, kButtonPlace}},

        {kMatchingIcm,
         kButtonHeight,
         {kIcm, u"ICMRadio", MakeRadio<&Self::m_icm, kMatchingIcm>, kButtonPlace}},
        {kMatchingIcm,
         kFieldHeight,
         {kIcmMethod,
          u"ICMCombo",
          kInto<&Self::m_icmMethod>,
          kFieldPlace,
          {kIcmMethodCaption, u"MethodByStatic", kDeepIndent}},
         kFeatureICMMethod},
        {kMatchingIcm,
         kFieldHeight,
         {kIntent,
          u"IntentCombo",
          kInto<&Self::m_intent>,
          kFieldPlace,
          {kIntentCaption, u"IntentStatic", kDeepIndent}}},
        {kMatchingIcm,
         kButtonHeight,
         {kCmykBypass,
          u"CMYKbypassCheck",
          kInto<&Self::m_cmykBypass>,
          {kDeepIndent, 0, kRight - kFrameMargin}},
         kFeatureCMYKbypass},

        {kMatchingRgbTable,
         kButtonHeight,
         {kRgb, u"RGBRadio", MakeRadio<&Self::m_rgb, kMatchingRgbTable>, kButtonPlace}},
        {kMatchingRgbTable,
         kFieldHeight,
         {kSimulation,
          u"RGBColorSimulationCombo",
          kInto<&Self::m_simulation>,
          kFieldPlace,
          {kSimulationCaption, u"RGBColorSimStatic", kDeepIndent}},
         kFeatureRGBColorSimulator},
        {kMatchingRgbTable,
         kFieldHeight,
         {kRgbTable,
          u"RGBCombo",
          kInto<&Self::m_rgbTable>,
          kFieldPlace,
          {kRgbTableCaption, u"IntentStatic", kDeepIndent}}},

        {kMatchingRegionalTable,
         kButtonHeight,
         {kRegional, u"RegionalRadio", MakeRadio<&Self::m_regional, kMatchingRegionalTable>,
          kButtonPlace}},
        {kMatchingRegionalTable,
         kFieldHeight,
         {kRegionalTable, u"RegionalCombo", kInto<&Self::m_regionalTable>, kFieldPlace}},

        {kMatchingUserProfile,
         kFieldHeight,
         {kDelete, u"DeleteButton", kButton, {kRight - 56, 0, kRight - kFrameMargin}}},
        {kMatchingUserProfile,
         0,
         {kAdd, u"AddButton", kButton, {kRight - 109, 0, kRight - 59}},
         kFeatureBriskColorManager},
    };
    return kLines;
}

bool CFeatureAdjustmentColorMatching::IsOffered(const Line& line) const {
    if (line.setting == kFeatureICMMethod) return IsIcmMethodOffered(GetConfigurator());
    return line.setting == 0 || GetModelElement(GetConfigurator(), line.setting);
}

// The methods come in the model's order.
CFeatureAdjustmentColorMatching::CFeatureAdjustmentColorMatching(IConfigurator* configurator,
                                                                 DWORD featureId)
    : CFeatureOf(configurator, featureId) {
    m_rows.push_back({kFrame, u"*", kGroup, {}});
    const ConfigElement* element = GetModelElement(configurator, featureId);
    if (!element) return;
    int top = kFrameTop;
    int bottom = kFrameTop - kGap;
    for (const ConfigItem* item : element->GetItems()) {
        for (const Line& line : GetLines()) {
            if (line.method != item->GetValue() || !IsOffered(line)) continue;
            if (line.height != 0) top = bottom + kGap;
            if (line.height != 0) bottom = top + line.height;
            SettingRow& row = m_rows.emplace_back(line.row);
            row.place.top = top;
            row.place.bottom = bottom;
        }
    }
    m_height = bottom + kFrameMargin;
    // Arrow keys go round buttons that were made one after the other; Tab then leads to the lists.
    std::ranges::stable_partition(
        m_rows, [](const SettingRow& row) { return row.id == kFrame || MethodOfButton(row.id); });
}

// The model's items name the methods.
template <auto radio, WORD method>
HWND CFeatureAdjustmentColorMatching::MakeRadio(CControlOwner& owner, const ControlParent& parent,
                                                const ControlDesc&, const RECT& rect, UINT id) {
    auto& feature = static_cast<CFeatureAdjustmentColorMatching&>(owner);
    const ConfigElement* element =
        GetModelElement(feature.GetConfigurator(), feature.GetFeatureId());
    return setting_rows::Make(radio, owner, parent,
                              DescribeItem(feature, *element->FindItemByValue(method)), rect, id);
}

// --- Lists ---

struct CFeatureAdjustmentColorMatching::List {
    BYTE id;
    CFComboBox CFeatureAdjustmentColorMatching::*list;
    DWORD setting;  // whose values it has
    WORD ColorMatchingData::*field;
};

std::span<const CFeatureAdjustmentColorMatching::List> CFeatureAdjustmentColorMatching::GetLists() {
    using Self = CFeatureAdjustmentColorMatching;
    static constexpr List kLists[] = {
        {kIcmMethod, &Self::m_icmMethod, kFeatureICMMethod, &ColorMatchingData::IcmMethod},
        {kIntent, &Self::m_intent, kFeatureICMSetting, &ColorMatchingData::Intent},
        {kSimulation, &Self::m_simulation, kFeatureRGBColorSimulator,
         &ColorMatchingData::RgbSimulation},
        {kRgbTable, &Self::m_rgbTable, kFeatureRGBColor, &ColorMatchingData::RgbTable},
        {kRegionalTable, &Self::m_regionalTable, kFeatureRegionalTable,
         &ColorMatchingData::RegionalTable},
    };
    return kLists;
}

bool CFeatureAdjustmentColorMatching::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    for (const List& list : GetLists()) {
        if (!GetControl(list.id)) continue;
        CCoreArrayEx<std::int64_t> values;
        working->GetVisibleOptions(list.setting, &values);
        (this->*list.list).FillWithValues(GetConfigurator(), list.setting, values);
    }
    m_tableCount = m_rgbTable.GetCount();
    m_start = GetStart();
    return true;
}

// The colour profiles' own settings can have a default although another method is chosen from the
// start.
ColorMatchingData CFeatureAdjustmentColorMatching::GetStart() const {
    auto start = ReadBlock<ColorMatchingData>(GetPage()->GetScratchDevMode(), GetFeatureId());
    IConfigurator& model = *GetConfigurator();
    ConfigElement* defaults = model.GetFeatureNode(kFeatureDefaultDEVMODE);
    WORD method = kMatchingDefault;
    model.GetProfileDefault(defaults, GetFeatureId(), &method);
    if (method == kMatchingIcm) return start;
    model.GetProfileDefault(defaults, kFeatureICMMethod, &start.IcmMethod);
    model.GetProfileDefault(defaults, kFeatureICMSetting, &start.Intent);
    return start;
}

// Behind the tables. The user can make new ones while the page is open.
void CFeatureAdjustmentColorMatching::LoadProfiles() {
    if (!GetControl(kDelete) || !GetControl(kRgbTable)) return;
    std::vector<std::u16string> profiles =
        ListColorProfiles(GetConfigurator(), m_value.ProfileFolderKind);
    if (profiles == m_profiles) return;
    m_profiles = std::move(profiles);
    while (m_rgbTable.GetCount() > m_tableCount) m_rgbTable.DeleteItem(m_tableCount);
    for (const std::u16string& profile : m_profiles) m_rgbTable.AddItem(profile, kNoTable);
}

// Among the listed ones; -1 while the settings have another method, or a profile that is gone. Like
// all names of files, these are the same in any letter case.
int CFeatureAdjustmentColorMatching::FindChosenProfile() const {
    if (m_value.Method != kMatchingUserProfile) return -1;
    const auto profile = std::ranges::find_if(m_profiles, [this](const std::u16string& name) {
        return EqualNoCase(name, FieldText(m_value.ProfileName));
    });
    return profile == m_profiles.end() ? -1 : static_cast<int>(profile - m_profiles.begin());
}

// Nothing is chosen while the settings have a profile that is gone.
void CFeatureAdjustmentColorMatching::SelectRgbTable() {
    if (m_value.Method != kMatchingUserProfile) return;
    const int profile = FindChosenProfile();
    m_rgbTable.SetCurSel(profile < 0 ? -1 : m_tableCount + profile);
}

// --- What is shown ---

void CFeatureAdjustmentColorMatching::ShowValue(IDevMode* settings) {
    // Each printer language has profiles of its own.
    m_start.ProfileFolderKind = ReadBlock<WORD>(settings, kFeatureEmulationLanguage);
    m_value.ProfileFolderKind = m_start.ProfileFolderKind;
    if (m_value.Method != kMatchingIcm) {
        m_value.IcmMethod = m_start.IcmMethod;
        m_value.Intent = m_start.Intent;
    }
    m_hovered = m_value;

    const WORD method = ShownMethod(m_value.Method);
    m_default.SetCheck(method == kMatchingDefault);
    m_icm.SetCheck(method == kMatchingIcm);
    m_rgb.SetCheck(method == kMatchingRgbTable);
    m_regional.SetCheck(method == kMatchingRegionalTable);
    m_cmykBypass.SetCheck(m_value.CmykBypass != 0);
    LoadProfiles();
    for (const List& list : GetLists()) (this->*list.list).SelectItemByData(m_value.*list.field);
    SelectRgbTable();
}

bool CFeatureAdjustmentColorMatching::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    EnableLines();
    UpdateAddButton();
    return hasChanged;
}

// What belongs to a method can be used, and explains itself, while that method is chosen.
void CFeatureAdjustmentColorMatching::EnableLines() {
    const bool isEnabled = GetState() == kStateEnabled;
    const auto enable = [&](BYTE id, bool isFree) {
        const HWND control = GetControl(id);
        if (!control) return;
        EnableWindow(control, isEnabled && isFree);
        GetToolTips()->ShowTool(control, isFree);
    };
    for (const Line& line : GetLines()) {
        if (MethodOfButton(line.row.id) || line.method == kMatchingUserProfile) continue;
        // Simulations are for tables alone.
        const WORD method =
            line.row.id == kSimulation ? m_value.Method : ShownMethod(m_value.Method);
        enable(line.row.id, line.method == method);
        if (line.row.caption.id) enable(line.row.caption.id, line.method == method);
    }
    enable(kDelete, FindChosenProfile() >= 0);
}

void CFeatureAdjustmentColorMatching::UpdateAddButton() {
    if (!GetControl(kAdd)) return;
    CCoreArrayEx<FeatureReason> reasons;
    const bool isEnabled = GetState() == kStateEnabled;
    if (isEnabled) {
        const DWORD state = GetManagerState();
        if (state == kManagerNotSupported) reasons.Add(kReasonSystemNotSupportTintra3);
        if (state == kManagerWithoutPrinter) reasons.Add(kReasonDeviceNotConnected);
    }
    EnableWindow(GetControl(kAdd), isEnabled && reasons.GetSize() == 0 &&
                                       ShownMethod(m_value.Method) == kMatchingRgbTable);
    ExplainControls({kAdd}, ComposeConflictMessage(reasons, GetConfigurator(), GetID()));
}

// --- What the user does ---

BOOL CFeatureAdjustmentColorMatching::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                           LPARAM lParam, LRESULT& result,
                                                           DWORD mapId) {
    using Self = CFeatureAdjustmentColorMatching;
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&Self::OnClicked>(kDefault, kCmykBypass, BN_CLICKED),
        CommandRangeTo<&Self::OnChosen>(kIcmMethod, kRegionalTable, CBN_SELCHANGE),
        CommandTo<&Self::OnDropDown>(kRgbTable, CBN_DROPDOWN),
        CommandTo<&Self::OnDeleteProfile>(kDelete, BN_CLICKED),
        CommandTo<&Self::OnAddProfile>(kAdd, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// A method begins as the page found it.
ColorMatchingData CFeatureAdjustmentColorMatching::GetOffered(UINT id, int row) const {
    const BYTE control = LocalId(id);
    if (const auto method = MethodOfButton(control)) {
        ColorMatchingData value = m_start;
        value.Method = *method;
        return value;
    }
    ColorMatchingData value = m_value;
    if (control == kCmykBypass) value.CmykBypass = value.CmykBypass == 0;
    if (control == kRgbTable) {
        const bool isProfile = row >= m_tableCount;
        value.Method = isProfile ? kMatchingUserProfile : kMatchingRgbTable;
        SetFieldText(value.ProfileName,
                     isProfile ? m_profiles[row - m_tableCount] : std::u16string_view());
        if (isProfile) return value;
    }
    for (const List& list : GetLists())
        if (list.id == control)
            value.*list.field = static_cast<WORD>((this->*list.list).GetItemData(row));
    return value;
}

void CFeatureAdjustmentColorMatching::Take(const ColorMatchingData& value) {
    m_value = value;
    ShowValue(GetWorkingDevMode());
    Choose(m_value);
}

void CFeatureAdjustmentColorMatching::OnClicked(WORD, WORD id, HWND) {
    const bool isChosen = MethodOfButton(LocalId(id)) == ShownMethod(m_value.Method);
    if (!isChosen) Take(GetOffered(id, 0));
}

void CFeatureAdjustmentColorMatching::OnChosen(WORD, WORD id, HWND) {
    for (const List& list : GetLists())
        if (list.id == LocalId(id)) Take(GetOffered(id, (this->*list.list).GetCurSel()));
}

void CFeatureAdjustmentColorMatching::OnDropDown() {
    LoadProfiles();
    SelectRgbTable();
}

// The first table takes its place, if the list has tables.
void CFeatureAdjustmentColorMatching::OnDeleteProfile() {
    const int profile = FindChosenProfile();
    if (profile < 0 ||
        !DeleteColorProfile(GetConfigurator(), m_value.ProfileFolderKind, m_profiles[profile]))
        return;
    SetFocus(GetControl(kRgbTable));  // this button is about to be disabled
    ColorMatchingData value = m_value;
    value.Method = kMatchingRgbTable;
    SetFieldText(value.ProfileName, {});
    if (m_tableCount > 0) value.RgbTable = static_cast<WORD>(m_rgbTable.GetItemData(0));
    Take(value);
}

DWORD CFeatureAdjustmentColorMatching::GetManagerState() const {
    DWORD unused = 0;
    DWORD state = kManagerNotSupported;
    GetConfigurator()->GetColorManagerState(false, &unused, true, &state);
    return state;
}

void CFeatureAdjustmentColorMatching::OnAddProfile() {
    const DWORD state = GetManagerState();
    if (state == kManagerReady) GetConfigurator()->StartColorManager(false);
    if (state == kManagerNotInstalled)
        CLinkNotice(GetConfigurator(), GetID(),
                    {u"ProfileManagementDialogCaption", u"InstallBriskColorManagerMessage",
                     u"BriskColorManagerLink"})
            .Show(GetActiveWindow());
}
