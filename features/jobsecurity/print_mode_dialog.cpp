/*
 * Runs the modal dialog on m_job, a working copy of the caller's record, and writes it back only
 * when OnOK accepts everything. OnInitDialog first fits the copy to the other settings through
 * m_trial and then fills the controls from it. Kind, box and access go into m_job as soon as the
 * user changes them, and UpdateControls follows; password, time and confirmation are collected at
 * OK. For a feature that is fixed, m_unlocked keeps which parts are open and stores that at OK.
 */
#include "features/jobsecurity/print_mode_dialog.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "features/jobsecurity/print_mode_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/machine/clock.h"
#include "platform/text/wide_format.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"
#include "printer/model_records.h"

namespace {

constexpr int kWidth = 375;  // dialog units
constexpr int kEnhancedWidth = 250;

constexpr std::u16string_view kNotInNames = u"/\\\"\n";  // unless the model says otherwise

// The third field of SYSTEMTIME is the day of the week, left at 0, and the fourth is the day. The
// range thus runs from 1 January 2000 to the last second of 31 December 2100.
constexpr SYSTEMTIME kEarliest = {2000, 1, 0, 1, 0, 0, 0, 0};
constexpr SYSTEMTIME kLatest = {2100, 12, 0, 31, 23, 59, 59, 0};

// The first source gives an empty name. NameJob later replaces an empty job name with the one from
// the default settings.
constexpr NameSource kJobNameSources[] = {
    {u"JobNameComboboxDocumentName", nullptr, [](IConfigurator*) -> LPCWSTR { return u""; }},
    {u"JobNameComboboxComputerName", nullptr,
     [](IConfigurator* configurator) { return configurator->GetComputerName(); }},
    {u"JobNameComboboxEnterName", nullptr, nullptr},
};

// How the description and the messages call a kind of password.
struct PasswordTexts {
    // The start of a text name, to which ShowTexts may add "Alt".
    std::u16string hint;
    // Only the end of a text name; ReadPassword puts the beginning before it. Empty for passwords
    // of digits.
    std::u16string message;
};
PasswordTexts GetPasswordTexts(const ConfigRecord& model) {
    if (!model.GetBoolAttribute(u"ALPHANUMPASS")) return {u"PasswordInfoStatic", u""};
    // ALPHANUMEXT counts only together with ALPHANUMPASS.
    if (!model.GetBoolAttribute(u"ALPHANUMEXT"))
        return {u"PasswordInfoAlphaNumStatic", u"Alphanumeric"};
    return {u"PasswordInfoAlphaNumExtStatic", u"AlphanumericExtended"};
}

// The box that every printer has. Others are told by the device.
constexpr UserBoxRecord kCommonBox = {1, 0, u""};

}  // namespace

// The caller's job is copied to m_job and also kept by reference for OnOK, so it has to outlive
// the dialog. The model must have a record for print mode. The name fields get one character less
// than their arrays, which leaves room for the closing zero.
CPrintModeDlg::CPrintModeDlg(IConfigurator* configurator, IDevMode* settings, PrintModeData& job,
                             bool isForPreset)
    : CJobDialog(configurator, FeatureIdNameMap::GetName(kFeaturePrintMode)),
      m_model(*GetModelElement(configurator, kFeaturePrintMode)),
      m_settings(settings),
      m_result(job),
      m_job(job),
      m_isForPreset(isForPreset),
      m_isEnhanced(m_model.GetBoolAttribute(u"ENHANCEDDLG")),
      m_hasBoxes(HasDocumentBoxes(configurator)),
      m_kinds(configurator, kFeaturePrintMode, settings),
      m_length(GetJobPasswordLength(configurator, kFeaturePrintMode)),
      m_trial(configurator, kFeaturePrintMode, settings),
      m_unlocked(configurator, kFeaturePrintMode, settings, GetParts(), isForPreset),
      m_notInJobName(m_model.GetTextAttribute(u"JOBINVALIDTKN", kNotInNames)),
      m_notInUserName(m_model.GetTextAttribute(u"UIDINVALIDTKN", kNotInNames)),
      m_notInPassword(m_model.GetTextAttribute(u"PWINVALIDTKN")),
      m_jobName(kJobNameSources, m_jobList, m_jobEdit, std::size(job.JobName) - 1),
      m_userName(kUserNameSources, m_userList, m_userEdit, std::size(job.UserName) - 1) {
    m_languages.m_hasKorean = m_model.GetBoolAttribute(u"KOREANSUPPORT");
    m_languages.m_hasAllLanguages = m_model.GetBoolAttribute(u"ALLLANGUAGESUPPORT");
    m_letters.m_isExtended = m_model.GetBoolAttribute(u"ALPHANUMEXT");
}

// True only after OK, and then the caller's job already holds the new values.
bool CPrintModeDlg::Run(HWND parent) {
    const int width = m_isEnhanced ? kEnhancedWidth : kWidth;
    return DoModal({width, GetHeight()}, parent, DialogButtons::OkCancelHelp) == IDOK;
}

// Room for the kind of job that needs most.
int CPrintModeDlg::GetHeight() {
    // The height is measured by putting each offered kind into m_job in turn, so the chosen one is
    // saved here and has to be put back before returning.
    const WORD chosen = m_job.Mode;
    // Starting with the present kind makes it count even when it isn't among the offered ones.
    int height = GetLinesHeight();
    for (const LONGLONG kind : m_kinds.GetOffered()) {
        m_job.Mode = static_cast<WORD>(kind);
        height = std::max(height, GetLinesHeight());
    }
    m_job.Mode = chosen;
    return height;
}

// --- What is shown ---

bool CPrintModeDlg::OnInitDialog() {
    CJobDialog::OnInitDialog();
    SetTitle(GetControlText(u"PrintModeDlg"));
    // Tries the job with confirmation switched on, whatever it is now, to learn beforehand what
    // would stand against it.
    if (HasRow(kConfirm) && m_isEnhanced) {
        PrintModeData confirmed = m_job;
        confirmed.ConfirmPrint = 1;
        m_confirmObstacle = m_trial.FindObstacle(confirmed);
    }
    // Has to follow the test above: the trial keeps the record that was tried last, and its
    // settings should hold the real job. It also has to precede the filling of the controls, since
    // it may change the kind or the names.
    m_trial.Fit(m_job);

    m_kind.FillWithValues(GetConfigurator(), kFeaturePrintMode, m_kinds.GetOffered());
    SelectComboItemOrFirst(m_kind, m_job.Mode);
    for (const BYTE picker : {kDate, kTime})
        CDateTimePickerCtrl(GetControl(picker)).SetRange(kEarliest, kLatest);
    ShowTime(kDate, kTime, m_job.PrintingTime);
    ShowTexts();
    m_confirm.SetCheck(m_job.ConfirmPrint != 0);
    if (m_hasBoxes) FillBoxes();
    // Brings StoreFlag and the box number in line with what the controls now show. If SelectBox
    // has left no row selected, both stay as they are.
    TakeBox();

    if (m_unlocked.IsFixed()) {
        CCoreArrayEx<FeatureReason> reasons;
        reasons.Add(kReasonPreinstalledFeature);
        DisableAll(reasons);
    }
    UpdateControls();
    m_unlocked.ShowButtons(m_hWnd);
    if (NeedsSecurityTip()) ShowTrackingTip(LoadMessageText(u"SecureDisableMessage").c_str());
    return true;
}

void CPrintModeDlg::ShowTexts() {
    SetRules(m_jobEdit, std::size(m_job.JobName) - 1, {&m_languages, &m_notInJobName}, u"JobID");
    SetRules(m_userEdit, std::size(m_job.UserName) - 1, {&m_languages, &m_notInUserName},
             u"UserID");
    m_jobName.Show(*this, u"JobNameCombobox", &m_model, FieldText(m_job.JobName));
    m_userName.Show(*this, kUserNameList, &m_model, FieldText(m_job.UserName));

    const bool hasLetters = m_model.GetBoolAttribute(u"ALPHANUMPASS");
    const CEditHandler* characters = &m_digits;
    if (hasLetters) characters = &m_letters;
    // Both fields start with the stored password, so they agree until the user edits one of them.
    for (CFPassEdit* edit : {&m_password, &m_repeat}) {
        SetRules(*edit, m_length.most, {characters, &m_notInPassword}, u"Pass");
        edit->SetText(std::u16string(FieldText(m_job.Password)));
    }
    // A range of lengths needs another wording than a single length. With digits only, 4 to 4
    // takes "PasswordInfoStatic" and 4 to 8 takes "PasswordInfoStaticAlt".
    const LPCWSTR form = m_length.least == m_length.most ? u"" : u"Alt";
    for (const BYTE hint : {kPasswordHint, kRepeatHint})
        ShowHint(hint, GetPasswordTexts(m_model).hint + form, m_length.least, m_length.most);
}

// --- Boxes ---

void CPrintModeDlg::FillBoxes() {
    // The call without a buffer tells how many bytes are needed. The second call tells how many
    // were filled, and the vector is cut to that in case there are fewer boxes by then.
    m_boxes.resize(GetConfigurator()->GetUserBoxes(nullptr, 0) / sizeof(UserBoxRecord));
    const auto size = static_cast<DWORD>(m_boxes.size() * sizeof(UserBoxRecord));
    if (size)
        m_boxes.resize(GetConfigurator()->GetUserBoxes(m_boxes.data(), size) /
                       sizeof(UserBoxRecord));
    // Goes in after the device has filled the buffer, so it doesn't disturb the count. From here
    // on, row n of the list is entry n of m_boxes, which SelectBox and TakeBox rely on; the list
    // must not be sorted on its own.
    m_boxes.insert(m_boxes.begin(), kCommonBox);

    constexpr LPCWSTR kList = u"InboxList";
    CListViewCtrl list(GetControl(kBoxes));
    list.AddExtendedStyle(LVS_EX_FULLROWSELECT);
    RECT room{};
    GetClientRect(list, &room);
    // The shares are divisors: a list 240 pixels wide gets columns of 30, 80 and 120. Their sum of
    // 230 stays below the width.
    constexpr struct {
        LPCWSTR title;
        int share;  // of the width: one part of so many
    } kColumns[] = {
        {u"InboxNumberColumn", 8}, {u"InboxPropertyColumn", 3}, {u"InboxNameColumn", 2}};
    for (int column = 0; const auto& [title, share] : kColumns)
        list.InsertColumn(column++, GetItemText(kList, title).c_str(), Width(room) / share);

    for (int row = 0; const UserBoxRecord& box : m_boxes) {
        std::u16string number = Format(u"%u", box.Number);
        LVITEMW item{};
        item.mask = LVIF_TEXT;
        item.iItem = row;
        item.pszText = number.data();
        list.InsertItem(item);
        list.SetItemText(row, 1,
                         GetItemText(kList, box.Secure ? u"SecureItem" : u"PublicItem").c_str());
        const std::u16string name(FieldText(box.Name));
        // Row 0 is the common box from above, which is labelled with a text of the dialog instead
        // of a name from its record.
        list.SetItemText(row, 2, (row == 0 ? GetItemText(kList, u"CommonItem") : name).c_str());
        ++row;
    }
    SelectBox();
}

void CPrintModeDlg::SelectBox() {
    const auto box = std::ranges::find(m_boxes, m_job.UserBoxIndex, &UserBoxRecord::Number);
    // The box that the administrator has fixed stays, also when the device doesn't tell of it.
    // So does a secure one while the device tells of none: the job mustn't become public.
    const bool stays = m_unlocked.IsFixed() || (m_boxes.size() == 1 && IsSecureUserBox(m_job));
    // Returning without a selection is what preserves the box. If box 7 is fixed but not listed,
    // TakeBox finds no selected row and leaves UserBoxIndex at 7. Number 0 is no box to preserve,
    // so it falls to the first row, as does any unknown box that needn't stay.
    if (box == m_boxes.end() && stays && m_job.UserBoxIndex != 0) return;
    CListViewCtrl(GetControl(kBoxes))
        .SelectItem(box == m_boxes.end() ? 0 : static_cast<int>(box - m_boxes.begin()));
}

// Without boxes a job is stored with a password or, where the device doesn't allow that, for
// everybody.
void CPrintModeDlg::TakeBox() {
    // The access has a meaning only for stored jobs. Clearing it keeps an old "public" from
    // clinging to another kind.
    if (!IsKeptInBox(m_job.Mode)) {
        m_job.StoreFlag = 0;
        return;
    }
    if (!m_hasBoxes) {
        // Only raises the flag. When the device can store securely, the user's own choice stands.
        if (!CanStoreSecurely()) m_job.StoreFlag = 1;
        m_store.SetCheck(m_job.StoreFlag == 0);
        return;
    }
    const int row = CListViewCtrl(GetControl(kBoxes)).GetSelectedIndex();
    // Nothing is selected when SelectBox kept an unlisted box, and also for a moment while the
    // selection moves, as LVN_ITEMCHANGED comes for the row that loses it too. The job keeps its
    // box in both cases.
    if (row < 0) return;
    m_job.StoreFlag = m_boxes[row].Secure == 0;
    m_job.UserBoxIndex = m_boxes[row].Number;
}

// Only plain storing depends on the device's answer here; for the other kinds this is true.
bool CPrintModeDlg::CanStoreSecurely() const {
    return m_job.Mode != kJobStore || m_kinds.GetResponse(kJobStore) == kResponseFree;
}

// Whether the user has to hear that the device won't secure the job. Blocked boxes say so
// themselves.
bool CPrintModeDlg::NeedsSecurityTip() const {
    if (m_job.Mode == kJobStore) return !m_hasBoxes && !CanStoreSecurely();
    return m_job.Mode != kJobSpool && IsBlocked();
}

bool CPrintModeDlg::CanHavePassword() const {
    // A private job depends on the device alone. Any other kind needs a secure box, and storing
    // with printing must not be blocked as well.
    if (m_job.Mode == kJobPrivate) return m_kinds.CanHavePassword(kJobPrivate);
    return IsSecureUserBox(m_job) && !(m_job.Mode == kJobStorePrint && IsBlocked());
}

// --- What the user does ---

BOOL CPrintModeDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    // The map comes first and the base class gets what it doesn't handle. The range of button ids
    // also takes in the check box kConfirm, whose clicks therefore reach OnUnlock.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CPrintModeDlg::OnKindList>(kKind, CBN_DROPDOWN),
        CommandTo<&CPrintModeDlg::OnKind>(kKind, CBN_SELCHANGE),
        CommandTo<&CPrintModeDlg::OnStore>(kStore, BN_CLICKED),
        CommandTo<&CPrintModeDlg::OnJobSource>(kJobList, CBN_SELCHANGE),
        CommandTo<&CPrintModeDlg::OnUserSource>(kUserList, CBN_SELCHANGE),
        NotifyTo<&CPrintModeDlg::OnBox>(kBoxes, LVN_ITEMCHANGED),
        CommandRangeTo<&CPrintModeDlg::OnUnlock>(kJobButton, kConfirmButton, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CJobDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CPrintModeDlg::OnKindList() {
    // The states are worked out when the list opens, against the settings with the record that was
    // tried last.
    m_kind.UpdateAllItemStates(m_trial.GetSettings(), kFeaturePrintMode);
}

// The other settings can make another kind of it, or give the job another name.
void CPrintModeDlg::OnKind() {
    m_job.Mode = GetSelectedWord(m_kind);
    if (!IsKeptInBox(m_job.Mode)) m_job.StoreFlag = 0;
    // The names have to be in m_job before the trial. Otherwise the comparisons below would take
    // the user's own typing for a correction.
    ReadNames(m_job);
    PrintModeData tried = m_job;
    std::u16string message;
    // A correction is taken over as a whole or not at all. If it leads to a kind that isn't
    // offered, the user's choice stays, though the message is still shown.
    if (m_trial.Fit(tried, &message) && m_kinds.IsOffered(tried.Mode)) {
        // The field is set only when the correction has changed the name, so that other
        // corrections leave the chosen source of the name alone.
        if (FieldText(tried.JobName) != FieldText(m_job.JobName))
            m_jobName.SetTypedName(FieldText(tried.JobName));
        if (FieldText(tried.UserName) != FieldText(m_job.UserName))
            m_userName.SetTypedName(FieldText(tried.UserName));
        m_job = tried;
        m_kind.SelectItemByData(m_job.Mode);
    }
    m_kind.UpdateSelectedItemState(m_trial.GetSettings(), kFeaturePrintMode);
    // The message about a correction goes first; the tip about security fills in only when there
    // is none.
    if (message.empty() && NeedsSecurityTip()) message = LoadMessageText(u"SecureDisableMessage");
    TakeBox();
    UpdateControls();
    if (!message.empty()) ShowTrackingTip(message.c_str());
}

void CPrintModeDlg::OnStore() {
    // A tick means secure, which is StoreFlag 0.
    m_job.StoreFlag = !m_store.IsChecked();
    UpdateControls();
}

void CPrintModeDlg::OnJobSource() {
    m_jobName.OnSource();
    UpdateControls();
}

void CPrintModeDlg::OnUserSource() {
    m_userName.OnSource();
    UpdateControls();
}

void CPrintModeDlg::OnBox() {
    TakeBox();
    UpdateControls();
}

void CPrintModeDlg::OnUnlock(WORD, WORD id, HWND) {
    // Changes only the state in memory, and nothing for an id that is no part's button. The
    // registry is written at OK, so Cancel drops it.
    m_unlocked.Toggle(static_cast<BYTE>(id));
    m_unlocked.ShowButtons(m_hWnd);
    UpdateControls();
}

// --- OK ---

void CPrintModeDlg::ReadNames(PrintModeData& job) const {
    SetFieldText(job.JobName, m_jobName.GetName());
    SetFieldText(job.UserName, m_userName.GetName());
}

// A name that was left empty. A job without one takes that of its document.
void CPrintModeDlg::NameJob(PrintModeData& job) const {
    if (!job.UserName[0]) SetFieldText(job.UserName, m_model.GetTextAttribute(u"DEFAULTUSERNAME"));
    const bool isTyped = m_isEnhanced && m_jobName.IsTyped();
    // A typed name that was left empty tries the model's name, then the one from the default
    // settings, then "Untitled". Without a typed name only the default settings are asked, and the
    // name may stay empty.
    if (!job.JobName[0] && isTyped)
        SetFieldText(job.JobName, m_model.GetTextAttribute(u"DEFAULTJOBNAME"));
    if (!job.JobName[0]) {
        const auto usual = ReadBlock<PrintModeData>(m_trial.GetDefaults(), kFeaturePrintMode);
        SetFieldText(job.JobName, FieldText(usual.JobName));
    }
    if (!job.JobName[0] && isTyped) SetFieldText(job.JobName, LoadText(u"Untitled"));
}

bool CPrintModeDlg::OnOK() {
    // Works on another copy, so that a refusal below leaves both m_job and the caller's job
    // untouched.
    PrintModeData job = m_job;
    ReadNames(job);
    // Without a window for the check box, the job keeps the value it came with.
    if (m_confirm.m_hWnd) job.ConfirmPrint = m_confirm.IsChecked();
    // Stops at the first refusal, so the user gets one message at a time and the dialog stays
    // open.
    if (!ReadPassword(job) || !ReadPrintTime(job)) return false;
    NameJob(job);
    m_result = job;
    m_unlocked.Save();
    return true;
}

// A job that can have a password needs one, also while its fields are locked.
bool CPrintModeDlg::ReadPassword(PrintModeData& job) const {
    if (!CanHavePassword()) return true;
    const std::u16string_view stored = FieldText(job.Password);
    // A stored password passes without a look at its length as long as both fields count as
    // settled. One that no longer fits m_length therefore doesn't hold up OK.
    if (!stored.empty() && IsSettled(kPassword, stored) && IsSettled(kRepeat, stored)) return true;
    const std::u16string password = m_password.GetText();
    // Empty is tested on its own because the least length could be 0.
    if (password.empty() || static_cast<int>(password.size()) < m_length.least ||
        password != m_repeat.GetText()) {
        // The name of the text is put together from both parts: a single length with letters gives
        // "MessageTextAlphanumeric", a range with digits only gives "MessageText2".
        const LPCWSTR form = m_length.least == m_length.most ? u"MessageText" : u"MessageText2";
        const std::u16string text = LoadMessageText(form + GetPasswordTexts(m_model).message);
        return Refuse(FillText(text, m_length.least, m_length.most),
                      LoadMessageText(u"MessageTitle"));
    }
    SetFieldText(job.Password, password);
    return true;
}

bool CPrintModeDlg::ReadPrintTime(PrintModeData& job) const {
    // When no date is needed, PrintingTime stays as it was and isn't compared with the clock.
    if (!IsNeeded(kDate)) return true;
    ReadTime(kDate, kTime, job.PrintingTime);
    SYSTEMTIME now{};
    GetLocalTime(&now);
    FILETIME present{};
    FILETIME chosen{};
    SystemTimeToFileTime(&now, &present);
    SystemTimeToFileTime(&job.PrintingTime, &chosen);
    // Both times are local, so they compare directly. A job for 10:00 confirmed at 10:05 gives -1
    // and is refused; the present moment itself is accepted.
    return CompareFileTime(&chosen, &present) >= 0 ||
           Refuse(LoadMessageText(u"ErrorMessageTextPrintTimeExpired"),
                  LoadMessageText(u"ErrorMessageTitlePrintTimeExpired"));
}
