// The dialog for what a print mode needs besides its kind: names, a password, a time, or a box of
// the printer.
#pragma once

#include "controls/combo_box.h"
#include "controls/edit_rules.h"
#include "controls/hover_buttons.h"
#include "controls/parse_edit.h"
#include "features/jobsecurity/job_dialog.h"
#include "features/jobsecurity/job_kinds.h"
#include "features/jobsecurity/job_retention_core.h"
#include "features/jobsecurity/name_choice.h"
#include "features/jobsecurity/record_trial.h"
#include "features/jobsecurity/unlock_settings.h"

// Meant for one showing: construct it with the job, call Run and look at the job if that returns
// true. Everything that depends on the kind asks m_job.Mode, so a change of the kind has to be
// followed by UpdateControls.
class CPrintModeDlg : public CJobDialog {
public:
    // The values are the ids of the controls, and their order matters. Clicks are routed by the
    // range from kJobButton to kConfirmButton, 23 to 38, so a new unlock button has to lie between
    // these two.
    enum Control : BYTE {
        kKindCaption = 11,
        kKind,
        kFrame,
        kTimeCaption,
        kDate,
        kTime,
        kStore,
        kJobListCaption,
        kJobList,
        kJobCaption,
        kJob,
        kJobHint,
        kJobButton,
        kUserListCaption,
        kUserList,
        kUserCaption,
        kUser,
        kUserHint,
        kUserButton,
        kPasswordCaption,
        kPassword,
        kPasswordHint,
        kRepeatCaption,
        kRepeat,
        kRepeatHint,
        kPasswordButton,
        kConfirm,
        kConfirmButton,
        kBoxFrame,
        kBoxes,
    };

    // The job changes when the user presses OK. For a preset its kind is settled, and only what the
    // preset leaves open is asked.
    CPrintModeDlg(IConfigurator* configurator, IDevMode* settings, PrintModeData& job,
                  bool isForPreset = false);

    bool Run(HWND parent);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    std::span<const Line> GetLines() const override;
    // The older, wider form has room for everything.
    bool KeepsPlaces() const override { return !m_isEnhanced; }
    bool HasRow(BYTE id) const override;
    bool IsNeeded(BYTE id) const override;
    bool IsUsable(BYTE id) const override;
    void UpdateControls() override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    static const SettingRow kRows[];  // print_mode_controls.cpp
    static const SettingRow kEnhancedRows[];
    // Static because the constructor calls it while the members are still being built.
    static std::span<const UnlockPart> GetParts();

    int GetHeight();
    bool CanHavePassword() const;
    bool CanStoreSecurely() const;
    // Answers for the kind in m_job at the moment of the call, not for the one the dialog was
    // opened with.
    bool IsBlocked() const { return m_kinds.IsBlocked(m_job.Mode); }
    bool NeedsSecurityTip() const;

    void ShowTexts();
    void FillBoxes();
    void SelectBox();
    void TakeBox();  // where the job is kept, as the controls say it

    void ReadNames(PrintModeData& job) const;
    void NameJob(PrintModeData& job) const;
    bool ReadPassword(PrintModeData& job) const;
    bool ReadPrintTime(PrintModeData& job) const;

    void OnKindList();
    void OnKind();
    void OnStore();
    void OnJobSource();
    void OnUserSource();
    void OnBox();
    void OnUnlock(WORD code, WORD id, HWND);

    const ConfigElement& m_model;
    IDevMode* const m_settings;
    // The caller's record, written only at the end of a successful OnOK.
    PrintModeData& m_result;
    // The working copy. GetHeight changes its kind for a while and puts it back.
    PrintModeData m_job;
    const bool m_isForPreset;
    const bool m_isEnhanced;
    const bool m_hasBoxes;
    const JobKinds m_kinds;
    const PasswordLength m_length;
    RecordTrial m_trial;
    UnlockSettings m_unlocked;
    // Empty when nothing stands against confirmation, but also when it wasn't tested because the
    // row is missing or the form is the older one.
    std::optional<std::u16string> m_confirmObstacle;
    // In the order of the rows in the list, with the common box first. Empty on models without
    // boxes.
    std::vector<UserBoxRecord> m_boxes;

    // The rules of the edit fields point to these handlers. Being declared before the fields, they
    // are destroyed after them.
    CKoreanSupportHandler m_languages;
    CDigitEditHandler m_digits;
    CAlfaNumericHandler m_letters;
    const CRestrictedSymbolsHandler m_notInJobName;
    const CRestrictedSymbolsHandler m_notInUserName;
    const CRestrictedSymbolsHandler m_notInPassword;

    CFComboBox m_kind;
    CFCheckBox m_store;
    CFComboBox m_jobList;
    CFParseEdit m_jobEdit;
    CFComboBox m_userList;
    CFParseEdit m_userEdit;
    CFPassEdit m_password;
    CFPassEdit m_repeat;
    CFCheckBox m_confirm;
    // Both work on the lists and fields above, so they have to be declared after them.
    NameChoice m_jobName;
    NameChoice m_userName;
};
