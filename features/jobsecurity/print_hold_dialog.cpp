#include "features/jobsecurity/print_hold_dialog.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"

namespace {

constexpr SIZE kSize = {300, 101};  // dialog units
constexpr int kPasswordsHeight = 35;

constexpr Edge kFieldRight = 243;
constexpr int kHint = 248;
constexpr Edge kHintRight = kRight - 5;

using enum CPrintHoldDlg::Control;
constexpr ControlSet kPasswordControls = {kPasswordCaption, kPassword, kPasswordHint,
                                          kRepeatCaption,   kRepeat,   kRepeatHint};

}  // namespace

CPrintHoldDlg::CPrintHoldDlg(IConfigurator* configurator, IDevMode* settings, PrintHoldData& job)
    : CJobDialog(configurator, FeatureIdNameMap::GetName(kFeaturePrintHold)),
      m_settings(settings),
      m_result(job),
      m_job(job),
      m_kinds(configurator, kFeaturePrintHold, settings),
      m_length(GetJobPasswordLength(configurator, kFeaturePrintHold)),
      m_trial(configurator, kFeaturePrintHold, settings) {
    m_languages.m_hasKorean = HasModelFlag(configurator, kFeaturePrintHold, u"KOREANSUPPORT");
    m_languages.m_hasAllLanguages =
        HasModelFlag(configurator, kFeaturePrintHold, u"ALLLANGUAGESUPPORT");
}

bool CPrintHoldDlg::Run(HWND parent) {
    const int more = HasPasswords() ? kPasswordsHeight : 0;
    return DoModal({kSize.cx, kSize.cy + more}, parent, DialogButtons::OkCancelHelp) == IDOK;
}

// --- Controls ---

std::span<const SettingRow> CPrintHoldDlg::GetRows() const {
    using Dialog = CPrintHoldDlg;
    static constexpr auto kPicker = kPlain<ControlKind::DateTimePicker>;
    static constexpr SettingRow kRows[] = {
        {kFrame, u"OptionsGroup", kGroup, {}},
        {kKind,
         u"PrintModeCombo",
         kInto<&Dialog::m_kind>,
         {kColumn, 13, kFieldRight, 27},
         {kKindCaption, u"PrintModeStatic", 12}},
        {kStore, u"StoreHDDCheck", kInto<&Dialog::m_store>, {24, 35, kRight - 6, 45}},
        {kStorePublic,
         u"StorePublicHDDCheck",
         kInto<&Dialog::m_storePublic>,
         {24, 35, kRight - 6, 45}},
        {kDate,
         u"ScheduleDate",
         kPicker,
         {kColumn, 32, kFieldRight, 47},
         {kTimeCaption, u"ScheduleStatic", 24}},
        {kTime, u"ScheduleTime", kPicker, {kHint, 32, kHintRight, 47}},
        {kUser,
         u"UserIDStatic",
         kInto<&Dialog::m_user>,
         {kColumn, 52, kFieldRight, 67},
         {kUserCaption, u"UserIDStatic", 24}},
        {kUserHint, u"UserIDInfoStatic", kText, {kHint, 55, kHintRight, 63}},
        {kJobName,
         u"JobNameEdit",
         kInto<&Dialog::m_jobName>,
         {kColumn, 72, kFieldRight, 87},
         {kJobNameCaption, u"JobNameStatic", 24}},
        {kJobNameHint, u"JobNameInfoStatic", kText, {kHint, 75, kHintRight, 83}},
        {kPassword,
         u"PasswordEdit",
         kInto<&Dialog::m_password>,
         {kColumn, 92, kFieldRight, 107},
         {kPasswordCaption, u"PasswordStatic", 24}},
        {kPasswordHint, nullptr, kText, {kHint, 95, kHintRight, 103}},
        {kRepeat,
         u"CfrmEdit",
         kInto<&Dialog::m_repeat>,
         {kColumn, 112, kFieldRight, 127},
         {kRepeatCaption, u"CfrmStatic", 24}},
        {kRepeatHint, nullptr, kText, {kHint, 115, kHintRight, 123}},
    };
    return kRows;
}

bool CPrintHoldDlg::IsNeededFor(WORD kind, BYTE id) const {
    const bool isTimed = kind == kJobDelay;
    const bool hasPassword = kind == kJobPrivate || kind == kJobStore;
    switch (id) {
        case kStore:
            return kind != kJobStore && !GetStoreKeyword(kind).name.empty();
        case kStorePublic:
            return kind == kJobStore;
        case kTimeCaption:
        case kDate:
        case kTime:
            return isTimed;
        case kUserHint:
        case kJobNameHint:
            return !m_languages.m_hasAllLanguages;
        default:
            return !kPasswordControls.Contains(id) || hasPassword;
    }
}

// Rows that no offered kind needs aren't made.
bool CPrintHoldDlg::HasRow(BYTE id) const {
    if ((id == kStore || id == kStorePublic) && m_job.HardDiskFlag == 0) return false;
    return std::ranges::any_of(m_kinds.GetOffered(), [&](LONGLONG kind) {
        return IsNeededFor(static_cast<WORD>(kind), id);
    });
}

bool CPrintHoldDlg::HasPasswords() const {
    return HasRow(kPassword);
}

bool CPrintHoldDlg::IsNeeded(BYTE id) const {
    return IsNeededFor(m_job.Mode, id);
}

// Whether the device also keeps the job on its disk.
bool CPrintHoldDlg::CanStore() const {
    const LONGLONG response = m_kinds.GetResponse(m_job.Mode);
    switch (m_kinds.GetAnswer()) {
        case kDeviceAnswered:
            return response != kResponseRefused && response != kResponseBlocked;
        case kDeviceLimitsDisk:
            return m_job.Mode != kJobNormal;
        case kDeviceLimitsStore:
            return m_job.Mode != kJobPrivate;
    }
    return true;
}

bool CPrintHoldDlg::IsUsable(BYTE id) const {
    if (m_isDisabled) return false;
    if (id == kStore) return CanStore();
    // Everybody may fetch a public job.
    if (kPasswordControls.Contains(id))
        return m_job.Mode == kJobStore ? !m_storePublic.IsChecked()
                                       : m_kinds.CanHavePassword(m_job.Mode);
    return true;
}

void CPrintHoldDlg::UpdateControls() {
    CJobDialog::UpdateControls();
    const auto explain = [&](std::initializer_list<BYTE> ids, bool isBlocked) {
        ExplainControls(ids, isBlocked ? LoadMessageText(u"SecureDisableMessage") : u"");
    };
    const bool hasAnswered = m_kinds.GetAnswer() == kDeviceAnswered;
    if (m_store.m_hWnd) explain({kStore}, hasAnswered && IsNeeded(kStore) && !CanStore());
    if (m_password.m_hWnd)
        explain({kPasswordCaption, kRepeat, kRepeatHint},
                m_kinds.IsBlocked(kJobPrivate) && m_job.Mode == kJobPrivate);
}

// --- Values ---

bool CPrintHoldDlg::OnInitDialog() {
    CJobDialog::OnInitDialog();
    SetTitle(GetControlText(u"PrintHoldDlg"));
    m_kind.FillWithValues(GetConfigurator(), kFeaturePrintHold, m_kinds.GetOffered());
    SelectComboItemOrFirst(m_kind, m_job.Mode);
    ShowJob();

    CCoreArrayEx<FeatureReason> reasons;
    m_isDisabled =
        m_settings->GetFeatureState(kFeaturePrintHold, &reasons, kAllChecks) != kStateEnabled;
    if (m_isDisabled) DisableAll(reasons);
    UpdateControls();
    return true;
}

void CPrintHoldDlg::ShowJob() {
    m_store.SetCheck(m_job.StoreFlag != 0);
    m_storePublic.SetCheck(m_job.StoreFlag != 0);
    ShowTime(kDate, kTime, m_job.PrintingTime);

    SetRules(m_user, std::size(m_job.UserName) - 1, {&m_languages, &m_symbols}, u"UserID");
    SetRules(m_jobName, std::size(m_job.JobName) - 1, {&m_languages, &m_symbols}, u"JobID");
    m_user.SetText(std::u16string(FieldText(m_job.UserName)));
    m_jobName.SetText(std::u16string(FieldText(m_job.JobName)));

    for (CFPassEdit* edit : {&m_password, &m_repeat}) {
        SetRules(*edit, m_length.most, {&m_digits}, u"Pass");
        edit->SetText(std::u16string(FieldText(m_job.Password)));
    }
    const bool isFixed = m_length.least == m_length.most;
    ShowHint(kPasswordHint, isFixed ? u"PasswordInfoStatic" : u"PasswordInfoStaticAlt",
             m_length.least, m_length.most);
    ShowHint(kRepeatHint, isFixed ? u"CfrmInfoStatic" : u"CfrmInfoStaticAlt", m_length.least,
             m_length.most);
}

// --- What the user does ---

BOOL CPrintHoldDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CPrintHoldDlg::OnKindList>(kKind, CBN_DROPDOWN),
        CommandTo<&CPrintHoldDlg::OnKind>(kKind, CBN_SELCHANGE),
        CommandTo<&CPrintHoldDlg::UpdateControls>(kStorePublic, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CJobDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CPrintHoldDlg::OnKindList() {
    m_kind.UpdateAllItemStates(m_settings, kFeaturePrintHold);
}

// The other settings can make another kind of it.
void CPrintHoldDlg::OnKind() {
    m_job.Mode = GetSelectedWord(m_kind);
    PrintHoldData tried = m_job;
    std::u16string message;
    if (m_trial.Fit(tried, &message) && m_kinds.IsOffered(tried.Mode)) {
        m_job.Mode = tried.Mode;
        m_kind.SelectItemByData(m_job.Mode);
    }
    if (message.empty() && m_kinds.IsBlocked(m_job.Mode) && !IsKeptInBox(m_job.Mode))
        message = LoadMessageText(u"SecureDisableMessage");
    UpdateControls();
    if (!message.empty()) ShowTrackingTip(message.c_str());
}

bool CPrintHoldDlg::OnOK() {
    PrintHoldData job = m_job;
    if (m_store.m_hWnd && IsNeeded(kStore)) job.StoreFlag = m_store.IsChecked();
    if (m_storePublic.m_hWnd && IsNeeded(kStorePublic)) job.StoreFlag = m_storePublic.IsChecked();
    if (IsNeeded(kPassword) && !ReadPassword(job)) return false;
    SetFieldText(job.UserName, m_user.GetText());
    SetFieldText(job.JobName, m_jobName.GetText());
    if (IsNeeded(kDate)) ReadTime(kDate, kTime, job.PrintingTime);
    m_result = job;
    return true;
}

// A password that can't be typed isn't asked for.
bool CPrintHoldDlg::ReadPassword(PrintHoldData& job) const {
    if (job.Mode == kJobStore && m_storePublic.m_hWnd && job.StoreFlag != 0) {
        SetFieldText(job.Password, {});
        return true;
    }
    if (!IsUsable(kPassword)) return true;
    const std::u16string password = m_password.GetText();
    const auto length = static_cast<int>(password.size());
    if (length < m_length.least || length > m_length.most || password != m_repeat.GetText()) {
        const bool isFixed = m_length.least == m_length.most;
        const std::u16string text = LoadMessageText(isFixed ? u"MessageText" : u"MessageText2");
        return Refuse(FillText(text, m_length.least, m_length.most),
                      LoadMessageText(u"MessageTitle"));
    }
    SetFieldText(job.Password, password);
    return true;
}
