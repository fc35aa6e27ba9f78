#include "features/eco/eco_printing.h"

#include <cstring>

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "features/eco/eco_layout_dialogs.h"
#include "features/eco/eco_lists.h"
#include "features/eco/eco_password_dialog.h"
#include "features/eco/eco_type_change.h"
#include "features/layout/layout_flags_core.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "printer/model_records.h"

namespace {

// Dialog units.
constexpr int kLineHeight = 14;
constexpr int kLineStep = 17;
constexpr int kPasswordHeight = 19;

bool IsPasswordWanted(IConfigurator* configurator) {
    const ConfigElement* model = GetModelElement(configurator, kFeatureEcoPrinting);
    return !model || model->GetBoolAttribute(u"SUPPORTADMINFORCED", true);
}

bool MakesBooklets(const CFeatureEcoPrintingCore& eco) {
    return eco.IsEcoLayoutSupported() && eco.IsEcoOptionEnabled(kEcoBooklet);
}

bool FinishesBooklets(IConfigurator* configurator) {
    const ConfigElement* finishing = GetModelElement(configurator, kFeatureBookletFinishing);
    return finishing && finishing->IsOn();
}

}  // namespace

const CFeatureEcoPrinting::ListRow CFeatureEcoPrinting::kLists[] = {
    {kType, kTypeCaption, &CFeatureEcoPrinting::m_type, kEcoTypeList},
    {kDuplex, kDuplexCaption, &CFeatureEcoPrinting::m_duplex, kEcoDuplexList},
    {kLayout, kLayoutCaption, &CFeatureEcoPrinting::m_layout, kEcoLayoutList},
    {kColor, kColorCaption, &CFeatureEcoPrinting::m_color, kEcoColorList},
    {kQuality, kQualityCaption, &CFeatureEcoPrinting::m_quality, kEcoQualityList},
    {kSkipBlanks, kSkipBlanksCaption, &CFeatureEcoPrinting::m_skipBlanks, kEcoSkipBlanksList},
    {kToner, kTonerCaption, &CFeatureEcoPrinting::m_toner, kEcoTonerList},
};

CFeatureEcoPrinting::CFeatureEcoPrinting(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId),
      m_core(configurator, featureId),
      m_hasFoldMethod(MakesBooklets(m_core) && ReadLayoutFlags(configurator).foldMethodAvailable),
      m_hasBookletFinishing(MakesBooklets(m_core) && FinishesBooklets(configurator)),
      m_hasPassword(IsPasswordWanted(configurator)) {}

// --- Controls ---

std::span<const SettingRow> CFeatureEcoPrinting::GetRows() const {
    using Self = CFeatureEcoPrinting;
    static constexpr Place kFirst = {kColumn, 0, kRight, kLineHeight};
    static constexpr Place kInner = {kColumn + 12, 0, kRight, kLineHeight};
    static constexpr Place kButtonPlace = {kRight - 92, 0, kRight, kLineHeight};
    static constexpr SettingRow kRows[] = {
        {kType,
         u"EcoPrintingTypesCombo",
         kInto<&Self::m_type>,
         kFirst,
         {kTypeCaption, u"EcoPrintingTypesStatic"}},
        {kDuplex, u"DuplexCombo", kInto<&Self::m_duplex>, kInner, {kDuplexCaption, u"Duplex", 12}},
        {kLayout, u"NUPCombo", kInto<&Self::m_layout>, kInner, {kLayoutCaption, u"TypeCombo", 12}},
        {kLayoutButton, u"NUPButton", kButton, kButtonPlace},
        {kColor,
         u"ColorModeCombo",
         kInto<&Self::m_color>,
         kInner,
         {kColorCaption, u"ColorMode", 12}},
        {kQuality,
         u"QualityCombo",
         kInto<&Self::m_quality>,
         kInner,
         {kQualityCaption, u"Quality", 12}},
        {kSkipBlanks,
         u"SkipBlanksCombo",
         kInto<&Self::m_skipBlanks>,
         kInner,
         {kSkipBlanksCaption, u"SkipBlankPages", 12}},
        {kToner,
         u"TonerSaveCombo",
         kInto<&Self::m_toner>,
         kInner,
         {kTonerCaption, u"TonerSave", 12}},
        {kPasswordButton, u"PasswordButton", kButton, {kRight - 92, kBottom - 14, kRight, kBottom}},
    };
    return kRows;
}

bool CFeatureEcoPrinting::HasRow(BYTE id) const {
    switch (id) {
        case kType:
            return true;
        case kDuplex:
            return m_hasDuplexUnit && m_core.IsEcoFeature(kFeatureDuplex);
        case kLayout:
        case kLayoutButton:
            return m_core.IsEcoLayoutSupported();
        case kPasswordButton:
            return m_hasPassword;
    }
    for (const ListRow& row : kLists)
        if (row.id == id) return m_core.IsEcoFeature(row.offers.feature);
    return false;
}

int CFeatureEcoPrinting::GetHeight(IDevMode* working) {
    m_hasDuplexUnit = CFeatureEcoPrintingCore::IsEcoValueApplicable(kFeatureDuplex, working);
    int height = kLineHeight - kLineStep;
    for (const SettingRow& row : GetRows())
        if (HasRow(row.id)) height += row.id == kPasswordButton ? kPasswordHeight : kLineStep;
    return height;
}

// Lines that the model doesn't need leave no gap.
void CFeatureEcoPrinting::CreateRows(const RECT& area) {
    RECT line = area;
    for (const SettingRow& row : GetRows()) {
        if (!HasRow(row.id)) continue;
        CreateRow(row, row.id == kPasswordButton ? area : line);
        line = Moved(line, 0, DLUToPixelsY(kLineStep));
    }
}

bool CFeatureEcoPrinting::OnCreate(IDevMode* working) {
    m_hasDuplexUnit = CFeatureEcoPrintingCore::IsEcoValueApplicable(kFeatureDuplex, working);
    CFeatureOf::OnCreate(working);
    for (const auto& [id, caption, list, offers] : kLists) {
        if (!HasRow(id)) continue;
        offers.fill(this->*list, m_core, working);
        if (id == kType) continue;
        const ControlDesc texts = offers.GetCaption(m_core);
        const HWND label = GetControl(caption);
        SetWindowTextW(label, texts.text.c_str());
        GetToolTips()->UpdateTool(label, texts.tooltip.c_str());
    }
    m_printer = AskPrinterHowItSaves(GetConfigurator());
    return true;
}

// --- Values ---

EcoPrintingData CFeatureEcoPrinting::FitToOffer(EcoPrintingData value, IDevMode*) const {
    if (value.EcoType > kEcoPrinterDefault) value.EcoType = kEcoNone;
    return value;
}

void CFeatureEcoPrinting::ShowValue(IDevMode* settings) {
    if (settings && m_hasBookletFinishing)
        m_finishing = ReadBlock<WORD>(settings, kFeatureBookletFinishing);
    for (const auto& [id, caption, list, offers] : kLists)
        if (HasRow(id) && (this->*list).SelectItemByData(offers.getRow(m_value)) < 0 &&
            id == kLayout)
            m_layout.SetCurSel(0);  // the page of layouts has more than eco printing offers
}

bool CFeatureEcoPrinting::SaveToSettings(IDevMode* settings) {
    if (m_hasBookletFinishing) WriteBlock(settings, kFeatureBookletFinishing, m_finishing);
    return CFeatureOf::SaveToSettings(settings);
}

// --- What can be changed ---

bool CFeatureEcoPrinting::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    if (!settings) return hasChanged;
    if (GetState() != kStateHidden) UpdateLists(settings);
    if (m_hasPassword) UpdatePasswordButton(settings);
    return hasChanged;
}

bool CFeatureEcoPrinting::CanHaveDetails() const {
    return m_value.Layout.Type == kLayoutNup ||
           (m_value.Layout.Type == kLayoutBooklet && m_hasFoldMethod);
}

// While the whole feature can't be changed, that is explained over all of it.
void CFeatureEcoPrinting::UpdateLists(IDevMode* settings) {
    const bool isFree = GetState() == kStateEnabled;
    const bool isOn = isFree && IsEcoInForce(ClassifyEcoType(GetConfigurator(), m_value.EcoType));
    const std::u16string off =
        isFree && !isOn ? LoadMessageText(u"DisabledDueToEcoTypeTooltip") : u"";
    for (const auto& [id, caption, list, offers] : kLists) {
        if (id == kType || !HasRow(id)) continue;
        const bool isUsable = isOn && !settings->IsFeaturePreinstalled(offers.feature);
        for (const BYTE control : {caption, id}) EnableWindow(GetControl(control), isUsable);
        ExplainControls({caption, id}, off);
    }
    if (!HasRow(kLayoutButton)) return;
    const bool isUsable = isOn && !settings->IsFeaturePreinstalled(kFeatureLayoutOptions);
    EnableWindow(GetControl(kLayoutButton), isUsable && CanHaveDetails());
    ExplainControls({kLayoutButton}, isUsable && !CanHaveDetails()
                                         ? LoadMessageText(u"EcoNupButtonDisabledTooltip")
                                         : off);
}

// It opens what the administrator has closed, and nothing else.
void CFeatureEcoPrinting::UpdatePasswordButton(IDevMode* settings) {
    CCoreArrayEx<FeatureReason> reasons;
    settings->GetFeatureState(GetFeatureId(), &reasons, kAllChecks);
    const bool isUsable =
        GetState() != kStateEnabled && !reasons.Contains(kReasonNotEnoughPrivileges);
    EnableWindow(GetControl(kPasswordButton), isUsable);
    ExplainControls({kPasswordButton},
                    isUsable ? u"" : LoadMessageText(u"PasswordButtonDisabledTooltip"));
}

// --- What the user does ---

BOOL CFeatureEcoPrinting::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                               LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureEcoPrinting::OnType>(kType, CBN_SELCHANGE),
        CommandRangeTo<&CFeatureEcoPrinting::OnListChosen>(kDuplex, kToner, CBN_SELCHANGE),
        CommandTo<&CFeatureEcoPrinting::OnDuplexDropDown>(kDuplex, CBN_DROPDOWN),
        CommandTo<&CFeatureEcoPrinting::OnLayoutDropDown>(kLayout, CBN_DROPDOWN),
        CommandTo<&CFeatureEcoPrinting::OnLayoutDetails>(kLayoutButton, BN_CLICKED),
        CommandTo<&CFeatureEcoPrinting::OnPassword>(kPasswordButton, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

EcoPrintingData CFeatureEcoPrinting::GetOffered(UINT id, int row) const {
    EcoPrintingData eco = m_value;
    for (const ListRow& list : kLists)
        if (list.id == LocalId(id) && row >= 0)
            list.offers.takeRow(eco, (this->*list.list).GetItemData(row));
    return eco;
}

// Shown first: a new type changes the other settings too.
void CFeatureEcoPrinting::Take(const EcoPrintingData& eco) {
    m_value = eco;
    ShowValue(nullptr);
    if (IDevMode* working = GetWorkingDevMode()) UpdateLists(working);
    Choose(m_value);
}

void CFeatureEcoPrinting::OnType() {
    EcoPrintingData eco = GetOffered(kType, m_type.GetCurSel());
    if (eco.EcoType == m_value.EcoType) return;
    // Between two types that are both off, the other settings are the user's.
    const auto isInForce = [this](WORD type) {
        return IsEcoInForce(ClassifyEcoType(GetConfigurator(), type));
    };
    if (isInForce(m_value.EcoType) || isInForce(eco.EcoType))
        ApplyEcoType(GetConfigurator(), eco.EcoType, m_hasDuplexUnit, m_printer, eco);
    Take(eco);
}

void CFeatureEcoPrinting::OnListChosen(WORD, WORD id, HWND list) {
    const EcoPrintingData eco = GetOffered(id, CComboBoxExT<CWindow>(list).GetCurSel());
    if (std::memcmp(&eco, &m_value, sizeof(eco)) != 0) Take(eco);
}

void CFeatureEcoPrinting::OnDuplexDropDown() {
    MarkEcoDuplexRows(m_duplex, GetWorkingDevMode());
}

void CFeatureEcoPrinting::OnLayoutDropDown() {
    MarkEcoBookletRow(m_layout, GetWorkingDevMode());
}

void CFeatureEcoPrinting::OnLayoutDetails() {
    EcoPrintingData eco = m_value;
    const bool isBooklet = eco.Layout.Type == kLayoutBooklet;
    const bool isTaken = isBooklet
                             ? CEcoBookletDialog(GetConfigurator(), GetWorkingDevMode(), eco.Layout,
                                                 m_hasBookletFinishing, m_finishing)
                                   .Run(GetActiveWindow())
                             : CEcoLayoutDialog(GetConfigurator(), GetWorkingDevMode(), eco.Layout)
                                   .Run(GetActiveWindow());
    if (isTaken) Take(eco);
}

void CFeatureEcoPrinting::OnPassword() {
    CEcoPasswordDialog dialog(GetConfigurator(), GetWorkingDevMode(), m_value);
    if (!dialog.Run(GetActiveWindow())) return;
    EcoPrintingData eco = m_value;
    SetFieldText(eco.Password, dialog.GetPassword());
    Take(eco);
}

void CFeatureEcoPrinting::OnHover(UINT code) {
    Hover(GetOffered(LOWORD(code), HIWORD(code)));
}

void CFeatureEcoPrinting::OnHoverLeave(UINT) {
    Hover(m_value);
}
