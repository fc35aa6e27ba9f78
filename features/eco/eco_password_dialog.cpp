#include "features/eco/eco_password_dialog.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/arrays.h"
#include "framework/questions.h"
#include "printer/feature_names.h"

namespace {

constexpr SIZE kSize = {250, 34};  // dialog units
constexpr std::size_t kFewestDigits = 4;
constexpr std::size_t kMostDigits = std::size(EcoPrintingData{}.Password) - 1;

}  // namespace

CEcoPasswordDialog::CEcoPasswordDialog(IConfigurator* configurator, IDevMode* settings,
                                       const EcoPrintingData& eco)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureEcoPrinting)),
      m_trial(settings->Clone(settings, kPlainCopy)),
      m_eco(eco) {}

bool CEcoPasswordDialog::Run(HWND parent) {
    return DoModal(kSize, parent, DialogButtons::OkCancelHelp) == IDOK;
}

std::span<const SettingRow> CEcoPasswordDialog::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"PasswordDialogGroup", kGroup, {}},
        {kPassword,
         u"PasswordDialogEdit",
         kInto<&CEcoPasswordDialog::m_password>,
         {kColumn, 13, kRight - 6, 28},
         {kCaption, u"PasswordDialogStatic", 12}},
    };
    return kRows;
}

bool CEcoPasswordDialog::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"PasswordDialog"));
    m_password.AddHandler(&m_digits);
    m_password.SetLimitText(kMostDigits);
    return true;
}

bool CEcoPasswordDialog::OnOK() {
    m_entered = m_password.GetText();
    if (m_entered.size() < kFewestDigits || m_entered.size() > kMostDigits)
        return Refuse(u"PasswordDialogMessageText", u"PasswordDialogMessageTitle");
    return IsRight() ||
           Refuse(u"WrongPasswordDialogMessageText", u"WrongPasswordDialogMessageTitle");
}

// Other reasons may keep eco printing closed; no password changes them.
bool CEcoPasswordDialog::IsRight() {
    SetFieldText(m_eco.Password, m_entered);
    WriteBlock(m_trial.Get(), kFeatureEcoPrinting, m_eco);
    CCoreArrayEx<FeatureReason> reasons;
    return m_trial->GetFeatureState(kFeatureEcoPrinting, &reasons, kAllChecks) == kStateEnabled ||
           !reasons.Contains(kReasonEcoAdminForcedOn);
}

bool CEcoPasswordDialog::Refuse(std::u16string_view text, std::u16string_view title) {
    AskQuestion(*this, text, title, MB_OK | MB_ICONEXCLAMATION);
    return false;
}
