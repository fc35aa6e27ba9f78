// The dialog in which the user says who pays for a job: by a user ID with its password, or a PIN.
#pragma once

#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "controls/parse_edit.h"
#include "core/arrays.h"
#include "features/jobsecurity/job_accounting_core.h"
#include "features/jobsecurity/job_accounting_rules.h"
#include "features/jobsecurity/job_dialog.h"
#include "features/jobsecurity/name_choice.h"
#include "features/jobsecurity/unlock_settings.h"

class CJobAccountingDlg : public CJobDialog {
public:
    enum Control : BYTE {
        kAdmin = 11,
        kTypeCaption,
        kType,
        kFrame,
        kPersonal,
        kShared,
        kPermissionButton,
        kNameListCaption,
        kNameList,
        kUserIdCaption,
        kUserId,
        kUserIdHint,
        kUserIdButton,
        kPasswordCaption,
        kPassword,
        kPasswordHint,
        kRepeatCaption,
        kRepeat,
        kRepeatHint,
        kPasswordButton,
        kEncrypt,
        kEncryptButton,
        kPinCodeCaption,
        kPinCode,
        kPinCodeHint,
        kVerify,
        kConfirmUserId,
        kConfirmPinCode,
        kConfirmButton,
    };

    // For the user's feature or the administrator's, who can also switch accounting on for all. The
    // accounting changes when the user presses OK.
    CJobAccountingDlg(IConfigurator* configurator, const ConfigElement& model, DWORD featureId,
                      IDevMode* settings, JobAccountingData& accounting);

    bool Run(HWND parent);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    std::span<const Line> GetLines() const override;
    bool HasRow(BYTE id) const override;
    bool IsNeeded(BYTE id) const override;
    bool IsUsable(BYTE id) const override;
    void UpdateControls() override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    static const SettingRow kRows[];  // job_accounting_controls.cpp
    static const SettingRow kSimpleRows[];
    static std::span<const UnlockPart> GetParts();
    static HWND MakeAdminBox(CControlOwner& owner, const ControlParent& parent, const ControlDesc&,
                             const RECT& rect, UINT id);

    // The single form has no switch for all jobs.
    bool IsAdmin() const { return m_featureId == kFeatureAdminJobAccounting && !m_rules.isSimple; }
    int GetHeight();
    void ShowCredentials();
    void TryConfirmation();

    bool CheckCredentials(JobAccountingData& accounting) const;
    bool CheckUserId(JobAccountingData& accounting) const;
    bool CheckPassword(JobAccountingData& accounting) const;
    bool CheckPinCode(JobAccountingData& accounting) const;
    bool RefuseLength(const CredentialRule& rule) const;
    bool Warn(const std::u16string& text, const std::u16string& title) const;

    void OnAdmin();
    void OnType();
    void OnPermission(WORD code, WORD id, HWND);
    void OnNameSource();
    void OnCheck();
    void OnConfirm(WORD code, WORD id, HWND);
    void OnUnlock(WORD code, WORD id, HWND);

    const ConfigElement& m_model;
    const DWORD m_featureId;
    IDevMode* const m_settings;
    JobAccountingData& m_result;
    JobAccountingData m_accounting;

    const AccountingOffer m_offer;
    const AccountingRules m_rules;
    CCoreArrayEx<std::int64_t> m_types;
    UnlockSettings m_unlocked;
    bool m_isDisabled = false;
    std::optional<std::u16string> m_confirmObstacle;

    CFCheckBox m_admin;
    CFComboBox m_type;
    CFRadio m_personal;
    CFRadio m_shared;
    CFComboBox m_nameList;
    CFParseEdit m_userId;
    CFPassEdit m_password;
    CFPassEdit m_repeat;
    CFCheckBox m_encrypt;
    CFPassEdit m_pinCode;
    CFCheckBox m_confirmUserId;
    CFCheckBox m_confirmPinCode;
    NameChoice m_name;
};
