// The two forms of the accounting dialog: the full one, and that of printers that know user IDs
// alone.
#include "features/jobsecurity/job_accounting_dialog.h"
#include "printer/feature_names.h"

namespace {

// Looked up in the description of the administrator's feature, not in the dialog's own.
constexpr LPCWSTR kAdminBox = u"AdminAccountingCheckbox";

constexpr int kField = 99;  // dialog units from the content's left
constexpr int kInner = 12;  // within the frame
// kButtonPlace runs from kRight - 56 to this edge, so it is 50 units wide. Controls that share a
// line with such a button end at kRight - 59, which leaves a gap of 3.
constexpr Edge kInnerRight = kRight - 6;
constexpr Place kButtonPlace = {kRight - 56, 0, kInnerRight, 14};

// The single form has three columns: what, value, rule.
constexpr int kSimpleField = 134;
// The fields are 253 - 134 = 119 units wide, and the hints begin 3 units further right.
constexpr Edge kSimpleFieldRight = 253;
constexpr int kSimpleHint = 256;

// What belongs together, in either form.
using enum CJobAccountingDlg::Control;
// These sets are used for unlocking as well as in HasRow() and IsNeeded(), so a control added to
// one changes all three. A set with an unlock button contains that button, which makes it come and
// go with its controls.
constexpr ControlSet kPermissionControls = {kPersonal, kShared, kPermissionButton};
// kUserIdHint has a row in the simple form only; in the full form its id in the set has no effect.
constexpr ControlSet kUserIdControls = {kNameListCaption, kNameList,   kUserIdCaption,
                                        kUserId,          kUserIdHint, kUserIdButton};
constexpr ControlSet kPasswordControls = {kPasswordCaption, kPassword, kPasswordHint,
                                          kRepeatCaption,   kRepeat,   kRepeatHint,
                                          kPasswordButton};
constexpr ControlSet kEncryptControls = {kEncrypt, kEncryptButton};
// No unlock button and no entry in GetParts(): this group can't be opened by itself.
constexpr ControlSet kPinCodeControls = {kPinCodeCaption, kPinCode, kPinCodeHint};
// One box for each accounting type that can be confirmed, so IsNeeded() tells the two apart
// instead of asking for the whole set.
constexpr ControlSet kConfirmControls = {kConfirmUserId, kConfirmPinCode, kConfirmButton};

}  // namespace

// The administrator's feature describes this control; its texts stand with the dialog's others.
HWND CJobAccountingDlg::MakeAdminBox(CControlOwner& owner, const ControlParent& parent,
                                     const ControlDesc&, const RECT& rect, UINT id) {
    // The unnamed parameter is the description from the dialog's row, which is ignored; this
    // descriptor supplies the real one.
    const CFeatureDescriptor admin(owner.GetConfigurator(),
                                   FeatureIdNameMap::GetName(kFeatureAdminJobAccounting));
    ControlDesc box = admin.GetControlDesc(kAdminBox);
    // Texts are loaded through the dialog. A missing key leaves the text that came with the
    // description.
    if (!box.textKey.empty()) box.text = owner.LoadText(box.textKey);
    if (!box.tooltipKey.empty()) box.tooltip = owner.LoadText(box.tooltipKey);
    // Makes the control as a usual row would, tied to m_admin, but with the description put
    // together here.
    return setting_rows::Make(&CJobAccountingDlg::m_admin, owner, parent, box, rect, id);
}

// Passwords and their hints are the same in both forms, at other places.
const SettingRow CJobAccountingDlg::kRows[] = {
    {kAdmin, kAdminBox, MakeAdminBox, {0, 0, kRight, 10}},
    {kTypeCaption, u"AccountingTypeComboboxLabel", kText, {0, 0, kField, 8}},
    {kType, u"AccountingTypeCombobox", kInto<&CJobAccountingDlg::m_type>, {kField, 0, kRight, 14}},
    {kFrame, u"SettingsGroup", kGroup, {0, 0, kRight, 13}},
    {kPersonal, u"PersonalRadio", kInto<&CJobAccountingDlg::m_personal>, {kInner, 0, 128, 10}},
    {kShared, u"GroupRadio", kInto<&CJobAccountingDlg::m_shared>, {128, 0, kInnerRight, 10}},
    {kPermissionButton, nullptr, kButton, kButtonPlace},
    {kNameListCaption, u"UserNameComboboxLabel", kText, {kInner, 0, kField, 8}},
    {kNameList, kUserNameList, kInto<&CJobAccountingDlg::m_nameList>, {kField, 0, kInnerRight, 14}},
    {kUserIdCaption, u"UserNameEditboxLabel", kText, {kInner + 12, 0, kField, 8}},
    {kUserId,
     u"UserIDEdit",
     kInto<&CJobAccountingDlg::m_userId>,
     {kField + 12, 0, kInnerRight, 15}},
    {kUserIdButton, nullptr, kButton, kButtonPlace},
    {kPasswordCaption, u"PasswordStatic", kText, {kInner, 0, kField, 8}},
    {kPassword,
     u"PasswordEdit",
     kInto<&CJobAccountingDlg::m_password>,
     {kField, 0, kInnerRight, 15}},
    {kPasswordHint, nullptr, kText, {kField, 0, kInnerRight, 8}},
    {kRepeatCaption, u"PasswordConfirmStatic", kText, {kInner, 0, kField, 8}},
    {kRepeat,
     u"PasswordConfirmEdit",
     kInto<&CJobAccountingDlg::m_repeat>,
     {kField, 0, kInnerRight, 15}},
    {kRepeatHint, nullptr, kText, {kField, 0, kInnerRight, 8}},
    {kPasswordButton, nullptr, kButton, kButtonPlace},
    {kEncrypt, u"EncryptCheck", kInto<&CJobAccountingDlg::m_encrypt>, {kInner, 0, kRight - 59, 10}},
    {kEncryptButton, nullptr, kButton, kButtonPlace},
    {kPinCodeCaption, u"PinCodeEditboxLabel", kText, {kInner, 0, kField, 8}},
    {kPinCode,
     u"PinCodeEditbox",
     kInto<&CJobAccountingDlg::m_pinCode>,
     {kField, 0, kInnerRight, 15}},
    {kPinCodeHint, nullptr, kText, {kField, 0, kInnerRight, 8}},
    {kVerify, u"VerifyButton", kButton, kButtonPlace},
    {kConfirmUserId,
     u"ConfirmationCheckboxJobAccounting",
     kInto<&CJobAccountingDlg::m_confirmUserId>,
     {0, 0, kRight - 53, 10}},
    {kConfirmPinCode,
     u"ConfirmationCheckboxPinCode",
     kInto<&CJobAccountingDlg::m_confirmPinCode>,
     {0, 0, kRight - 53, 10}},
    {kConfirmButton, nullptr, kButton, {kRight - 50, 0, kRight, 14}},
};

// Has no rows for the administrator's box, the type, the name list, the PIN code, verification or
// confirmation. Here the hints stand to the right of the fields, where the full form puts them
// below.
const SettingRow CJobAccountingDlg::kSimpleRows[] = {
    {kFrame, u"SettingsGroup", kGroup, {0, 0, kRight, 13}},
    {kPersonal, u"PersonalRadio", kInto<&CJobAccountingDlg::m_personal>, {kInner, 0, 195, 10}},
    {kShared, u"GroupRadio", kInto<&CJobAccountingDlg::m_shared>, {195, 0, kRight - 59, 10}},
    {kPermissionButton, nullptr, kButton, kButtonPlace},
    {kUserIdCaption, u"UserIDStatic", kText, {kInner, 0, kSimpleField, 8}},
    {kUserId,
     u"UserIDEdit",
     kInto<&CJobAccountingDlg::m_userId>,
     {kSimpleField, 0, kSimpleFieldRight, 15}},
    {kUserIdHint, u"UserIDInfoStatic", kText, {kSimpleHint, 0, kInnerRight, 8}},
    {kUserIdButton, nullptr, kButton, {203, 0, kSimpleFieldRight, 14}},
    {kPasswordCaption, u"PasswordStatic", kText, {kInner, 0, kSimpleField, 8}},
    {kPassword,
     u"PasswordEdit",
     kInto<&CJobAccountingDlg::m_password>,
     {kSimpleField, 0, kSimpleFieldRight, 15}},
    {kPasswordHint, nullptr, kText, {kSimpleHint, 0, kInnerRight, 8}},
    {kRepeatCaption, u"PasswordConfirmStatic", kText, {kInner, 0, kSimpleField, 8}},
    {kRepeat,
     u"PasswordConfirmEdit",
     kInto<&CJobAccountingDlg::m_repeat>,
     {kSimpleField, 0, kSimpleFieldRight, 15}},
    {kRepeatHint, nullptr, kText, {kSimpleHint, 0, kInnerRight, 8}},
    {kPasswordButton, nullptr, kButton, {203, 0, kSimpleFieldRight, 14}},
    {kEncrypt, u"EncryptCheck", kInto<&CJobAccountingDlg::m_encrypt>, {kInner, 0, kRight - 59, 10}},
    {kEncryptButton, nullptr, kButton, kButtonPlace},
};

std::span<const SettingRow> CJobAccountingDlg::GetRows() const {
    // GetLines() goes by the same flag, and the two must agree: otherwise lines would name
    // controls that have no row. The flag therefore has to be settled before either is called.
    if (m_rules.isSimple) return kSimpleRows;
    return kRows;
}

// The rows all have a top of 0, so these lines decide what stands beside what. kConfirmUserId and
// kConfirmPinCode share a line and even the same place, which works because IsNeeded() never wants
// both for one type.
std::span<const CJobDialog::Line> CJobAccountingDlg::GetLines() const {
    static constexpr Line kLines[] = {
        {{kAdmin}},
        {{kTypeCaption, kType}},
        {{kFrame}},
        {{kPersonal, kShared}},
        {{kPermissionButton}, 3},
        {{kNameListCaption, kNameList}},
        {{kUserIdCaption, kUserId}, 3},
        {{kUserIdButton}, 3},
        {{kPasswordCaption, kPassword}},
        {{kPasswordHint}, 3},
        {{kRepeatCaption, kRepeat}},
        {{kRepeatHint}, 3},
        {{kPasswordButton}, 3},
        {{kEncrypt, kEncryptButton}},
        {{kPinCodeCaption, kPinCode}},
        {{kPinCodeHint}, 3},
        {{kVerify}},
        kFrameEnd,
        {{kConfirmUserId, kConfirmPinCode, kConfirmButton}},
    };
    // The permission button fits beside the radio buttons here because kShared ends at kRight -
    // 59. In the full form kShared reaches kInnerRight, and the button has a line of its own.
    static constexpr Line kSimpleLines[] = {
        {{kFrame}},
        {{kPersonal, kShared, kPermissionButton}},
        {{kUserIdCaption, kUserId, kUserIdHint}},
        {{kUserIdButton}, 3},
        {{kPasswordCaption, kPassword, kPasswordHint}},
        {{kRepeatCaption, kRepeat, kRepeatHint}},
        {{kPasswordButton}, 3},
        {{kEncrypt, kEncryptButton}},
        kFrameEnd,
    };
    if (m_rules.isSimple) return kSimpleLines;
    return kLines;
}

// --- Which of them exist, are needed now, and can be used ---

std::span<const UnlockPart> CJobAccountingDlg::GetParts() {
    // Ties each group to the button that opens it. The administrator's box, the type and the PIN
    // code are in no part.
    static constexpr UnlockPart kParts[] = {
        {kPermissionControls, kPermissionButton, u"UnlockPermission", u"UNLOCKPERMISSION"},
        {kUserIdControls, kUserIdButton, u"UnlockUserName", u"UNLOCKUSERID"},
        {kPasswordControls, kPasswordButton, u"UnlockPassword", u"UNLOCKPASSWORD"},
        {kEncryptControls, kEncryptButton, u"UnlockPasswordEncryption", u"UNLOCKPASSENCRYPTION"},
        {kConfirmControls, kConfirmButton, u"UnlockConfirmation", u"UNLOCKCONFIRM"},
    };
    return kParts;
}

// Decides which controls are created at all; IsNeeded() then picks those that matter for the
// chosen type, and IsUsable() those that can be operated.
bool CJobAccountingDlg::HasRow(BYTE id) const {
    // Only rules buttons out. If there are unlock buttons, each must still pass the test of its
    // group below: without encryption, kEncryptButton is missing as well.
    if (m_unlocked.IsButton(id) && !m_unlocked.HasButtons()) return false;
    if (id == kAdmin) return IsAdmin();
    // Either type is reason enough, since the type can change while the dialog is open; IsNeeded()
    // looks at the current one.
    if (kPermissionControls.Contains(id))
        return m_offer.ways[kAccountingUserId].hasPermission ||
               m_offer.ways[kAccountingPinCode].hasPermission;
    if (kUserIdControls.Contains(id)) return !m_rules.hidesUserId;
    if (kEncryptControls.Contains(id)) return m_offer.hasEncryption;
    if (id == kVerify) return m_rules.hasVerifyButton;
    if (kConfirmControls.Contains(id)) return m_offer.hasConfirmation;
    return true;
}

bool CJobAccountingDlg::IsNeeded(BYTE id) const {
    // Read from the edited record, so the answers change as soon as another type is chosen there.
    const WORD type = m_accounting.Mode;
    // The comparison has to come first: it keeps a type beyond the PIN code from being used as an
    // index into ways.
    if (kPermissionControls.Contains(id))
        return type <= kAccountingPinCode && m_offer.ways[type].hasPermission;
    // Passwords and encryption go with user IDs alone. Of the confirmation boxes only this one is
    // listed, as the other belongs to the PIN code.
    if (kUserIdControls.Contains(id) || kPasswordControls.Contains(id) ||
        kEncryptControls.Contains(id) || id == kConfirmUserId)
        return type == kAccountingUserId;
    if (kPinCodeControls.Contains(id) || id == kConfirmPinCode) return type == kAccountingPinCode;
    return true;
}

// The first test that applies decides, so the order is the rule: unlock buttons can always be
// used, and the obstacles after them hold even for a part that has been opened.
bool CJobAccountingDlg::IsUsable(BYTE id) const {
    if (m_unlocked.IsButton(id)) return true;
    if (id == kVerify) return false;  // models ask for it, but only the printer knows its accounts
    // The ID can be edited only while m_name counts as typed, whatever the other rules allow.
    if (id == kUserId && !m_name.IsTyped()) return false;
    // Stands before the test for unlocking, so opening the confirmation part doesn't free a box
    // that has an obstacle.
    if ((id == kConfirmUserId || id == kConfirmPinCode) && m_confirmObstacle) return false;
    // With fixed settings only the opened parts count; neither m_isDisabled nor the
    // administrator's box is looked at.
    if (m_unlocked.IsFixed()) return m_unlocked.IsOpen(id);
    if (m_isDisabled) return false;
    // For the administrator everything else waits for his box. With AdminAccounting at 0, kAdmin
    // itself stays usable, or he could never turn the settings on.
    return id == kAdmin || !IsAdmin() || m_accounting.AdminAccounting != 0;
}

void CJobAccountingDlg::UpdateControls() {
    // The base goes first, so the explanations are set on controls that are already up to date.
    CJobDialog::UpdateControls();
    if (!m_confirmObstacle) return;
    // The obstacle is explained at the box for the current type, and the other box gets an empty
    // text, so no explanation from an earlier type remains there.
    for (const BYTE id : {kConfirmUserId, kConfirmPinCode})
        ExplainControls({id}, IsNeeded(id) ? *m_confirmObstacle : u"");
}
