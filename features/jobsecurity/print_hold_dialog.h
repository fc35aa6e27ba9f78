// The dialog for held jobs: what the printer does with a job, under which name, and when.
#pragma once

#include "controls/combo_box.h"
#include "controls/edit_rules.h"
#include "controls/hover_buttons.h"
#include "controls/parse_edit.h"
#include "features/jobsecurity/job_dialog.h"
#include "features/jobsecurity/job_kinds.h"
#include "features/jobsecurity/job_retention_core.h"
#include "features/jobsecurity/record_trial.h"

class CPrintHoldDlg : public CJobDialog {
public:
    enum Control : BYTE {
        kFrame = 11,
        kKindCaption,
        kKind,
        kStore,
        kStorePublic,
        kTimeCaption,
        kDate,
        kTime,
        kUserCaption,
        kUser,
        kUserHint,
        kJobNameCaption,
        kJobName,
        kJobNameHint,
        kPasswordCaption,
        kPassword,
        kPasswordHint,
        kRepeatCaption,
        kRepeat,
        kRepeatHint,
    };

    // The job changes when the user presses OK.
    CPrintHoldDlg(IConfigurator* configurator, IDevMode* settings, PrintHoldData& job);

    bool Run(HWND parent);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool IsNeeded(BYTE id) const override;
    bool IsUsable(BYTE id) const override;
    void UpdateControls() override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    bool IsNeededFor(WORD kind, BYTE id) const;
    bool HasPasswords() const;
    bool CanStore() const;
    void ShowJob();
    bool ReadPassword(PrintHoldData& job) const;

    void OnKindList();
    void OnKind();

    IDevMode* const m_settings;
    PrintHoldData& m_result;
    PrintHoldData m_job;
    const JobKinds m_kinds;
    const PasswordLength m_length;
    RecordTrial m_trial;
    bool m_isDisabled = false;

    CDigitEditHandler m_digits;
    CKoreanSupportHandler m_languages;
    const CRestrictedSymbolsHandler m_symbols{u"/\\\""};

    CFComboBox m_kind;
    CFCheckBox m_store;
    CFCheckBox m_storePublic;
    CFParseEdit m_user;
    CFParseEdit m_jobName;
    CFPassEdit m_password;
    CFPassEdit m_repeat;
};
