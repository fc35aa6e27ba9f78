// The two forms of the print mode dialog. The enhanced one takes names from the system too.
#include "features/jobsecurity/print_mode_dialog.h"
#include "printer/model_records.h"

namespace {

constexpr int kField = 99;  // dialog units from the content's left
constexpr int kInner = 12;  // within the frame
constexpr Edge kInnerRight = kRight - 6;
constexpr Place kButtonPlace = {kRight - 56, 0, kInnerRight, 14};
constexpr ControlMaker kPicker = kPlain<ControlKind::DateTimePicker>;
constexpr ControlMaker kTable = kPlain<ControlKind::ListView>;

// The older form has hints beside the fields.
constexpr Edge kFieldRight = 293;
constexpr int kHint = 298;
constexpr Place kFieldButtonPlace = {243, 0, kFieldRight, 14};

// What belongs together, in either form.
using enum CPrintModeDlg::Control;
constexpr ControlSet kKindControls = {kKindCaption, kKind};
constexpr ControlSet kTimeControls = {kTimeCaption, kDate, kTime};
constexpr ControlSet kJobControls = {kJobListCaption, kJobList,  kJobCaption, kJob,
                                     kJobHint,        kJobButton};
constexpr ControlSet kUserControls = {kUserListCaption, kUserList,  kUserCaption, kUser,
                                      kUserHint,        kUserButton};
constexpr ControlSet kPasswordControls = {kPasswordCaption, kPassword, kPasswordHint,
                                          kRepeatCaption,   kRepeat,   kRepeatHint,
                                          kPasswordButton};
constexpr ControlSet kConfirmControls = {kConfirm, kConfirmButton};
constexpr ControlSet kBoxControls = {kBoxFrame, kBoxes};

}  // namespace

const SettingRow CPrintModeDlg::kEnhancedRows[] = {
    {kKindCaption, u"PrintModeStatic", kText, {0, 0, kField, 8}},
    {kKind, u"PrintModeCombo", kInto<&CPrintModeDlg::m_kind>, {kField, 0, kRight, 14}},
    {kFrame, u"FileGroup", kGroup, {0, 0, kRight, 13}},
    {kTimeCaption, u"ScheduleStatic", kText, {kInner, 0, kField, 8}},
    {kDate, u"ScheduleDate", kPicker, {kField, 0, 168, 15}},
    {kTime, u"ScheduleTime", kPicker, {173, 0, kInnerRight, 15}},
    {kStore, u"StoreCheck", kInto<&CPrintModeDlg::m_store>, {kInner, 0, kInnerRight, 10}},
    {kJobListCaption, u"JobNameComboboxLabel", kText, {kInner, 0, kField, 8}},
    {kJobList, u"JobNameCombobox", kInto<&CPrintModeDlg::m_jobList>, {kField, 0, kInnerRight, 14}},
    {kJobCaption, u"JobNameEditboxLabel", kText, {kInner + 12, 0, kField, 8}},
    {kJob, u"FileNameEdit", kInto<&CPrintModeDlg::m_jobEdit>, {kField + 12, 0, kInnerRight, 15}},
    {kJobButton, nullptr, kButton, kButtonPlace},
    {kUserListCaption, u"UserNameComboboxLabel", kText, {kInner, 0, kField, 8}},
    {kUserList, kUserNameList, kInto<&CPrintModeDlg::m_userList>, {kField, 0, kInnerRight, 14}},
    {kUserCaption, u"UserNameEditboxLabel", kText, {kInner + 12, 0, kField, 8}},
    {kUser, u"UserIDEdit", kInto<&CPrintModeDlg::m_userEdit>, {kField + 12, 0, kInnerRight, 15}},
    {kUserButton, nullptr, kButton, kButtonPlace},
    {kPasswordCaption, u"PasswordStatic", kText, {kInner, 0, kField, 8}},
    {kPassword, u"PasswordEdit", kInto<&CPrintModeDlg::m_password>, {kField, 0, kInnerRight, 15}},
    {kPasswordHint, nullptr, kText, {kField, 0, kInnerRight, 8}},
    {kRepeatCaption, u"CfrmPasswordStatic", kText, {kInner, 0, kField, 8}},
    {kRepeat, u"CfrmPasswordEdit", kInto<&CPrintModeDlg::m_repeat>, {kField, 0, kInnerRight, 15}},
    {kRepeatHint, nullptr, kText, {kField, 0, kInnerRight, 8}},
    {kPasswordButton, nullptr, kButton, kButtonPlace},
    {kConfirm, u"ConfirmationCheckbox", kInto<&CPrintModeDlg::m_confirm>, {0, 0, kRight - 53, 10}},
    {kConfirmButton, nullptr, kButton, {kRight - 50, 0, kRight, 14}},
    {kBoxFrame, u"LocationGroup", kGroup, {0, 0, kRight, 13}},
    {kBoxes, u"InboxList", kTable, {kInner, 0, kInnerRight, 60}},
};

const SettingRow CPrintModeDlg::kRows[] = {
    {kKindCaption, u"PrintModeStatic", kText, {0, 0, kField, 8}},
    {kKind, u"PrintModeCombo", kInto<&CPrintModeDlg::m_kind>, {kField, 0, kFieldRight, 14}},
    {kFrame, u"FileGroup", kGroup, {0, 0, kRight, 13}},
    {kTimeCaption, u"ScheduleStatic", kText, {kInner, 0, kField, 8}},
    {kDate, u"ScheduleDate", kPicker, {kField, 0, 193, 15}},
    {kTime, u"ScheduleTime", kPicker, {198, 0, kFieldRight, 15}},
    {kStore, u"StoreCheck", kInto<&CPrintModeDlg::m_store>, {kInner, 0, kInnerRight, 10}},
    {kJobCaption, u"FileNameStatic", kText, {kInner, 0, kField, 8}},
    {kJob, u"FileNameEdit", kInto<&CPrintModeDlg::m_jobEdit>, {kField, 0, kFieldRight, 15}},
    {kJobHint, u"FileNameInfoStatic", kText, {kHint, 0, kInnerRight, 8}},
    {kJobButton, nullptr, kButton, kFieldButtonPlace},
    {kUserCaption, u"UserIDStatic", kText, {kInner, 0, kField, 8}},
    {kUser, u"UserIDEdit", kInto<&CPrintModeDlg::m_userEdit>, {kField, 0, kFieldRight, 15}},
    {kUserHint, u"UserIdInfoStatic", kText, {kHint, 0, kInnerRight, 8}},
    {kUserButton, nullptr, kButton, kFieldButtonPlace},
    {kPasswordCaption, u"PasswordStatic", kText, {kInner, 0, kField, 8}},
    {kPassword, u"PasswordEdit", kInto<&CPrintModeDlg::m_password>, {kField, 0, kFieldRight, 15}},
    {kPasswordHint, nullptr, kText, {kHint, 0, kInnerRight, 8}},
    {kRepeatCaption, u"CfrmPasswordStatic", kText, {kInner, 0, kField, 8}},
    {kRepeat, u"CfrmPasswordEdit", kInto<&CPrintModeDlg::m_repeat>, {kField, 0, kFieldRight, 15}},
    {kRepeatHint, nullptr, kText, {kHint, 0, kInnerRight, 8}},
    {kPasswordButton, nullptr, kButton, kFieldButtonPlace},
    {kBoxFrame, u"LocationGroup", kGroup, {0, 0, kRight, 13}},
    {kBoxes, u"InboxList", kTable, {kInner, 0, kInnerRight, 60}},
};

std::span<const SettingRow> CPrintModeDlg::GetRows() const {
    if (m_isEnhanced) return kEnhancedRows;
    return kRows;
}

std::span<const CJobDialog::Line> CPrintModeDlg::GetLines() const {
    static constexpr Line kEnhancedLines[] = {
        {{kKindCaption, kKind}},
        {{kFrame}},
        {{kTimeCaption, kDate, kTime, kStore}},
        {{kJobListCaption, kJobList}},
        {{kJobCaption, kJob}, 3},
        {{kJobButton}, 3},
        {{kUserListCaption, kUserList}},
        {{kUserCaption, kUser}, 3},
        {{kUserButton}, 3},
        {{kPasswordCaption, kPassword}},
        {{kPasswordHint}, 3},
        {{kRepeatCaption, kRepeat}},
        {{kRepeatHint}, 3},
        {{kPasswordButton}, 3},
        kFrameEnd,
        {{kConfirm, kConfirmButton}},
        {{kBoxFrame}},
        {{kBoxes}},
        kFrameEnd,
    };
    static constexpr Line kLines[] = {
        {{kKindCaption, kKind}},
        {{kFrame}},
        {{kTimeCaption, kDate, kTime, kStore}},
        {{kJobCaption, kJob, kJobHint}},
        {{kJobButton}, 3},
        {{kUserCaption, kUser, kUserHint}},
        {{kUserButton}, 3},
        {{kPasswordCaption, kPassword, kPasswordHint}},
        {{kRepeatCaption, kRepeat, kRepeatHint}},
        {{kPasswordButton}, 3},
        kFrameEnd,
        {{kBoxFrame}},
        {{kBoxes}},
        kFrameEnd,
    };
    if (m_isEnhanced) return kEnhancedLines;
    return kLines;
}

// --- Which of them exist, are needed now, and can be used ---

std::span<const UnlockPart> CPrintModeDlg::GetParts() {
    static constexpr UnlockPart kParts[] = {
        {kJobControls, kJobButton, u"UnlockJobName", u"UNLOCKJOBNAME"},
        {kUserControls, kUserButton, u"UnlockUserName", u"UNLOCKUSERID"},
        {kPasswordControls, kPasswordButton, u"UnlockPassword", u"UNLOCKPASSWORD"},
        {kConfirmControls, kConfirmButton, u"UnlockConfirmation", u"UNLOCKCONFIRM"},
    };
    return kParts;
}

bool CPrintModeDlg::HasRow(BYTE id) const {
    if (m_unlocked.IsButton(id) && !m_unlocked.HasButtons()) return false;
    if (kConfirmControls.Contains(id)) return m_model.GetBoolAttribute(u"CONFIRMPRINT");
    if (kBoxControls.Contains(id)) return m_hasBoxes;
    return id != kStore || !m_hasBoxes;
}

bool CPrintModeDlg::IsNeeded(BYTE id) const {
    const WORD kind = m_job.Mode;
    if (kKindControls.Contains(id)) return true;
    if (kTimeControls.Contains(id)) return kind == kJobDelay;
    if (id == kStore || kBoxControls.Contains(id)) return IsKeptInBox(kind);
    if (kPasswordControls.Contains(id)) return kind == kJobPrivate || IsKeptInBox(kind);
    return kind != kJobNormal;
}

bool CPrintModeDlg::IsUsable(BYTE id) const {
    if (m_unlocked.IsButton(id)) return true;
    if (id == kKind && m_isForPreset) return false;
    if (id == kJob && !m_jobName.IsTyped()) return false;
    if (id == kUser && !m_userName.IsTyped()) return false;
    if (id == kConfirm && m_confirmObstacle) return false;
    const bool isPassword = kPasswordControls.Contains(id);
    if (isPassword && !CanHavePassword()) return false;
    // What presets of the administrator leave open is the password.
    if (m_unlocked.IsFixed())
        return m_unlocked.IsOpen(id) ||
               (isPassword && m_isForPreset && m_unlocked.IsAdministrator());
    if (id == kStore) return CanStoreSecurely();
    return !kBoxControls.Contains(id) || !IsBlocked();
}

void CPrintModeDlg::UpdateControls() {
    CJobDialog::UpdateControls();
    const std::u16string blocked = IsBlocked() ? LoadMessageText(u"SecureDisableMessage") : u"";
    const auto explain = [&](std::initializer_list<BYTE> ids, const std::u16string& why) {
        if (HasRow(*ids.begin())) ExplainControls(ids, IsNeeded(*ids.begin()) ? why : u"");
    };
    explain({kPasswordCaption, kRepeat, kRepeatHint}, CanHavePassword() ? u"" : blocked);
    explain({kBoxFrame}, blocked);
    if (m_isEnhanced) explain({kConfirm}, m_confirmObstacle.value_or(u""));
}
