#include "features/jobsecurity/job_accounting_dialog.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "features/jobsecurity/record_trial.h"
#include "interfaces/configurator_interface.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"
#include "printer/model_records.h"

namespace {

constexpr int kWidth = 250;  // dialog units
constexpr int kSimpleWidth = 384;

std::u16string Trimmed(const std::u16string& text) {
    constexpr std::u16string_view kBlanks = u" \t\r\n\u00A0\u3000";
    const std::size_t first = text.find_first_not_of(kBlanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

}  // namespace

// Both features are described as the user's one.
CJobAccountingDlg::CJobAccountingDlg(IConfigurator* configurator, const ConfigElement& model,
                                     DWORD featureId, IDevMode* settings,
                                     JobAccountingData& accounting)
    : CJobDialog(configurator, FeatureIdNameMap::GetName(kFeatureJobAccounting)),
      m_model(model),
      m_featureId(featureId),
      m_settings(settings),
      m_result(accounting),
      m_accounting(accounting),
      m_offer(&model),
      m_rules(model),
      m_unlocked(configurator, featureId, settings, GetParts()),
      m_name(kUserNameSources, m_nameList, m_userId, std::size(accounting.UserId) - 1) {
    // The settings can come from a model that knows PINs.
    if (m_rules.isSimple)
        m_accounting.Mode = kAccountingUserId;
    else
        settings->GetVisibleOptions(featureId, &m_types);
}

bool CJobAccountingDlg::Run(HWND parent) {
    const int width = m_rules.isSimple ? kSimpleWidth : kWidth;
    return DoModal({width, GetHeight()}, parent, DialogButtons::OkCancelHelp) == IDOK;
}

// Room for the type that needs most.
int CJobAccountingDlg::GetHeight() {
    const WORD chosen = m_accounting.Mode;
    int height = GetLinesHeight();
    for (const LONGLONG type : m_types) {
        m_accounting.Mode = static_cast<WORD>(type);
        height = std::max(height, GetLinesHeight());
    }
    m_accounting.Mode = chosen;
    return height;
}

// --- What is shown ---

bool CJobAccountingDlg::OnInitDialog() {
    CJobDialog::OnInitDialog();
    SetTitle(GetControlText(u"JobAccountingDlg"));
    ImmAssociateContext(m_hWnd, nullptr);
    if (!m_rules.isSimple) {
        m_type.FillWithValues(GetConfigurator(), m_featureId, m_types);
        SelectComboItemOrFirst(m_type, m_accounting.Mode);
    }
    ShowCredentials();
    m_admin.SetCheck(m_accounting.AdminAccounting != 0);
    m_personal.SetCheck(m_accounting.Permission == 0);
    m_shared.SetCheck(m_accounting.Permission != 0);
    m_encrypt.SetCheck(m_accounting.PasswordEncryption != 0);
    for (CFCheckBox* confirm : {&m_confirmUserId, &m_confirmPinCode})
        confirm->SetCheck(m_accounting.Confirm != 0);

    CCoreArrayEx<FeatureReason> reasons;
    m_isDisabled = m_settings->GetFeatureState(m_featureId, &reasons, kAllChecks) == kStateDisabled;
    if (m_isDisabled) DisableAll(reasons);
    if (m_offer.hasConfirmation && !m_rules.isSimple) TryConfirmation();
    UpdateControls();
    m_unlocked.ShowButtons(m_hWnd);
    return true;
}

void CJobAccountingDlg::ShowCredentials() {
    const CredentialRule& password = m_rules.password;
    const CredentialRule& pinCode = m_rules.pinCode;
    SetRules(m_userId, m_rules.userId.most,
             {&m_rules.GetUserIdCharacters(), &m_rules.userId.forbidden}, u"UserID");
    for (CFPassEdit* edit : {&m_password, &m_repeat}) {
        SetRules(*edit, password.most, {&m_rules.GetCharacters(password), &password.forbidden},
                 u"Pass");
        edit->SetText(std::u16string(FieldText(m_accounting.Password)));
    }
    for (const BYTE hint : {kPasswordHint, kRepeatHint})
        ShowHint(hint, GetRuleHint(password), password.least, password.most);
    SetRules(m_pinCode, pinCode.most, {&m_rules.GetCharacters(pinCode), &pinCode.forbidden},
             u"PinCode");
    m_pinCode.SetText(std::u16string(FieldText(m_accounting.PinCode)));
    ShowHint(kPinCodeHint, GetRuleHint(pinCode), pinCode.least, pinCode.most);
    m_name.Show(*this, kUserNameList, &m_model, FieldText(m_accounting.UserId));
}

// Not every printer can ask its user to confirm.
void CJobAccountingDlg::TryConfirmation() {
    JobAccountingData confirmed = m_accounting;
    confirmed.Confirm = 1;
    m_confirmObstacle =
        RecordTrial(GetConfigurator(), m_featureId, m_settings).FindObstacle(confirmed);
}

// --- What the user does ---

BOOL CJobAccountingDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CJobAccountingDlg::OnAdmin>(kAdmin, BN_CLICKED),
        CommandTo<&CJobAccountingDlg::OnType>(kType, CBN_SELCHANGE),
        CommandRangeTo<&CJobAccountingDlg::OnPermission>(kPersonal, kShared, BN_CLICKED),
        CommandTo<&CJobAccountingDlg::OnNameSource>(kNameList, CBN_SELCHANGE),
        CommandTo<&CJobAccountingDlg::OnCheck>(kEncrypt, BN_CLICKED),
        CommandRangeTo<&CJobAccountingDlg::OnConfirm>(kConfirmUserId, kConfirmPinCode, BN_CLICKED),
        CommandRangeTo<&CJobAccountingDlg::OnUnlock>(kPermissionButton, kConfirmButton, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CJobDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CJobAccountingDlg::OnAdmin() {
    m_accounting.AdminAccounting = m_admin.IsChecked();
    UpdateControls();
}

void CJobAccountingDlg::OnType() {
    m_accounting.Mode = GetSelectedWord(m_type);
    UpdateControls();
}

void CJobAccountingDlg::OnPermission(WORD, WORD id, HWND) {
    m_accounting.Permission = id == kShared;
}

void CJobAccountingDlg::OnNameSource() {
    m_name.OnSource();
    UpdateControls();
}

void CJobAccountingDlg::OnCheck() {
    m_accounting.PasswordEncryption = m_encrypt.IsChecked();
}

void CJobAccountingDlg::OnConfirm(WORD, WORD id, HWND) {
    const bool isOn = (id == kConfirmUserId ? m_confirmUserId : m_confirmPinCode).IsChecked();
    m_accounting.Confirm = isOn;
    for (CFCheckBox* confirm : {&m_confirmUserId, &m_confirmPinCode}) confirm->SetCheck(isOn);
}

void CJobAccountingDlg::OnUnlock(WORD, WORD id, HWND) {
    m_unlocked.Toggle(static_cast<BYTE>(id));
    m_unlocked.ShowButtons(m_hWnd);
    UpdateControls();
}

bool CJobAccountingDlg::OnOK() {
    if (IsAdmin() && m_accounting.AdminAccounting == 0) {
        m_result.AdminAccounting = 0;
        return true;
    }
    JobAccountingData accounting = m_accounting;
    if (!CheckCredentials(accounting)) return false;
    // What was chosen for the other type is none of this one's settings.
    if (!IsNeeded(kPersonal)) accounting.Permission = m_result.Permission;
    if (!IsNeeded(kEncrypt)) accounting.PasswordEncryption = m_result.PasswordEncryption;
    m_result = accounting;
    m_unlocked.Save();
    return true;
}

// --- Credentials ---

bool CJobAccountingDlg::CheckCredentials(JobAccountingData& accounting) const {
    if (accounting.Mode == kAccountingPinCode) return CheckPinCode(accounting);
    return accounting.Mode != kAccountingUserId ||
           (CheckUserId(accounting) && CheckPassword(accounting));
}

// Names from the system pass as they are.
bool CJobAccountingDlg::CheckUserId(JobAccountingData& accounting) const {
    if (!m_userId.m_hWnd || IsSettled(kUserId, FieldText(m_result.UserId))) return true;
    const std::u16string userId = Trimmed(m_name.GetName());
    SetFieldText(accounting.UserId, userId);
    return !m_name.IsTyped() ||
           (m_rules.userId.HasLength(userId) &&
            m_rules.GetUserIdCharacters().IsValidText(userId)) ||
           RefuseLength(m_rules.userId);
}

// No password at all is one, too.
bool CJobAccountingDlg::CheckPassword(JobAccountingData& accounting) const {
    const std::u16string_view stored = FieldText(m_result.Password);
    if (IsSettled(kPassword, stored) && IsSettled(kRepeat, stored)) return true;
    const CredentialRule& rule = m_rules.password;
    const std::u16string password = m_password.GetText();
    const auto length = static_cast<int>(password.size());
    SetFieldText(accounting.Password, password);
    if ((length != 0 && length < rule.least) || length > rule.most ||
        !m_rules.GetCharacters(rule).IsValidText(password))
        return Warn(FillText(LoadMessageText(u"MessageText" + GetPasswordMessage(rule)), rule.least,
                             rule.most),
                    LoadMessageText(u"MessageTitle" + GetPasswordMessage(rule)));
    return password == m_repeat.GetText() ||
           Warn(LoadMessageText(u"ErrorMessageTextPasswordsDiffer"),
                LoadMessageText(u"MessageTitle" + GetRepetitionMessage(rule)));
}

bool CJobAccountingDlg::CheckPinCode(JobAccountingData& accounting) const {
    if (IsSettled(kPinCode, FieldText(m_result.PinCode))) return true;
    const std::u16string pinCode = Trimmed(m_pinCode.GetText());
    SetFieldText(accounting.PinCode, pinCode);
    return (m_rules.pinCode.HasLength(pinCode) &&
            m_rules.GetCharacters(m_rules.pinCode).IsValidText(pinCode)) ||
           RefuseLength(m_rules.pinCode);
}

bool CJobAccountingDlg::RefuseLength(const CredentialRule& rule) const {
    const std::u16string message = GetLengthMessage(rule);
    const std::u16string text = LoadMessageText(u"ErrorMessageText" + message);
    return Warn(rule.domain > 0 ? FillText(text, 0, rule.domain, rule.least, rule.name)
                                : FillText(text, rule.least, rule.name),
                LoadMessageText(u"ErrorMessageTitle" + message));
}

// False. A description need not have words for each of the many cases.
bool CJobAccountingDlg::Warn(const std::u16string& text, const std::u16string& title) const {
    return !text.empty() && !title.empty() && Refuse(text, title);
}
