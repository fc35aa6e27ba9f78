// The dialogs for accounting, held and stored jobs, and how pages open them.
#include "features/jobsecurity/job_accounting_dialog.h"
#include "features/jobsecurity/print_hold_dialog.h"
#include "features/jobsecurity/print_mode_dialog.h"
#include "tests/jobsecurity/job_records.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Accounting = CJobAccountingDlg;
using Hold = CPrintHoldDlg;
using Mode = CPrintModeDlg;

constexpr int kPageControl = 11;  // the button of a page, and the caption before its list

// Gives the control of the feature at place 0, which is enough for a page with a single feature.
// The caption is kPageControl, so On(kPageControl + 1), or On(12), is the list behind it.
int On(int control) {
    return FeatureShelf::Control(0, control);
}

// The calls on user only queue steps. They are played when an Edit method runs its dialog, so they
// stand before that call and have to end with Ok or Cancel, or the dialog would stay open. Checks
// inside Do run at that time too, so whatever their lambdas capture must still be there.
class JobDialogs : public KitTest {
protected:
    // This template hides the method of the same name in KitTest, so the call below has to name
    // the base class to get the plain settings of the printer.
    template <class Record>
    CDevModeHolder Settings(DWORD id, const Record& record) {
        CDevModeHolder settings = KitTest::Settings();
        WriteBlock(settings.Get(), id, record);
        return settings;
    }
    // The accounting after the steps, which come before.
    std::string EditAccount(JobAccountingData account, DWORD id = kFeatureJobAccounting) {
        // The record goes in twice: as a block in the settings, and as the object that the dialog
        // edits. The result is read from that object. The block is written under
        // kFeatureJobAccounting even when id is the administrator's feature; id only picks the
        // node and how the dialog behaves.
        const CDevModeHolder settings = Settings(kFeatureJobAccounting, account);
        Accounting(&printer, *printer.GetFeatureNode(id), id, settings.Get(), account).Run(nullptr);
        // Describe leaves AdminAccounting out, so it is added here.
        return Describe(account) + (account.AdminAccounting != 0 ? " for all" : "");
    }
    // Job is a copy, so the caller's record stays as it was and the same record can start several
    // runs.
    std::string EditMode(PrintModeData job, bool isForPreset = false) {
        const CDevModeHolder settings = Settings(kFeaturePrintMode, job);
        Mode(&printer, settings.Get(), job, isForPreset).Run(nullptr);
        return Describe(job);
    }
    std::string EditHold(const PrintModeData& before) {
        // Print hold belongs to the simpler printer m1, not to the one of the fixture, so the
        // settings are created for m1 here. The job isn't written into them; the dialog gets it
        // only as its own argument.
        PrinterConfigurator& simple = *host.FindPrinter(u"m1");
        const CDevModeHolder settings(host.CreateDevMode(&simple, nullptr, true));
        PrintModeData job = before;
        Hold(&simple, settings.Get(), job).Run(nullptr);
        return Describe(job);
    }
    // What the device says when it is asked for kinds of job.
    void Answer(LPCWSTR name, DeviceAnswer answer, int kind, int response) {
        // An answer is made of three parts: the device is connected, it reports how far it
        // supports the question, and it responds for one kind of job. Call this before the dialog
        // runs. The name is that of the control to change, c1 or m1.
        control.Override(name, u"device@connected", u"1");
        control.Override(name, u"device@support", Format(u"%d", int{answer}));
        control.Override(name, u"device/response",
                         Format(u"<response kind='%d' value='%d'/>", kind, response));
    }
    // Both fields get the same text. A test that wants them to differ changes one of them
    // afterwards.
    void EnterPasswords(int password, int repeat, const char16_t* text) {
        user.Enter(password, text);
        user.Enter(repeat, text);
    }
    // OK says why not, and the dialog stays.
    void ExpectRefusal(const char* text) {
        // The answer to the message box has to be queued before OK, because the box opens while OK
        // is still being handled. The text is captured as a pointer, so it must outlive the run,
        // as string literals do.
        user.AnswerBox(IDOK);
        user.Ok();
        user.Do([=, this] { EXPECT_EQ(ToUtf8(user.ShownBoxes().back().text), text); });
    }
};

// --- Accounting ---

TEST_F(JobDialogs, AccountsHaveTwoWays) {
    // There are three runs, each from a fresh record. Account(1, …) starts with the group
    // permission, hence "group" wherever the permission isn't changed.
    const std::u16string logon = printer.GetLogonUserName();
    user.Choose(Accounting::kNameList, u"Sign-in name");
    user.Do([=] {
        EXPECT_EQ(TextOf(Accounting::kUserId), logon);
        EXPECT_FALSE(IsEnabled(Accounting::kUserId));
    });
    // The sign-in name was only shown in the field. Going back to the other way brings back the
    // name of the record, ada.
    user.Choose(Accounting::kNameList, u"Another one");
    user.Do([] { EXPECT_EQ(TextOf(Accounting::kUserId), u"ada"); });
    // The spaces around the name are dropped when OK stores it: " bob " becomes "bob".
    user.Enter(Accounting::kUserId, u" bob ");
    user.Ok();
    EXPECT_EQ(EditAccount(Account(1, u"ada", u"1234")), "0 group encrypted: bob, 1234, pin ");

    user.Choose(Accounting::kType, u"PIN");
    user.Do([] {
        EXPECT_FALSE(IsShown(Accounting::kUserId));
        EXPECT_TRUE(IsShown(Accounting::kPinCode));
        EXPECT_FALSE(IsEnabled(Accounting::kVerify));
    });
    user.Enter(Accounting::kPinCode, u"56b78");  // only digits are taken
    // The personal choice takes the permission from 1 to 0, so "group" is missing from the result.
    // The name and password of the other type stay in the record although the PIN is now used.
    user.Click(Accounting::kPersonal);
    user.Click(Accounting::kConfirmPinCode);
    user.Ok();
    EXPECT_EQ(EditAccount(Account(1, u"ada", u"1234")),
              "1 encrypted confirmed: ada, 1234, pin 5678");

    user.Choose(Accounting::kType, u"PIN");
    user.Cancel();
    EXPECT_EQ(EditAccount(Account(1, u"ada", u"1234")), "0 group encrypted: ada, 1234, pin ");
}

TEST_F(JobDialogs, CredentialsNeedTheRightForm) {
    // Only the first field changes, so the text is too short and also differs from the repetition.
    // The complaint about the length comes first.
    user.Enter(Accounting::kPassword, u"123");
    ExpectRefusal("The password needs 4 to 32 characters.");
    EnterPasswords(Accounting::kPassword, Accounting::kRepeat, u"abcd");
    // Upper and lower case count: abcd and abcD have the right length but aren't the same.
    user.Enter(Accounting::kRepeat, u"abcD");
    ExpectRefusal("The two passwords aren’t the same. Enter the password again in both fields.");
    // Empty passwords are no reason to complain here, which leaves the name as the next reason.
    // "office\" has a domain, but a name of 0 characters where at least 1 is needed.
    EnterPasswords(Accounting::kPassword, Accounting::kRepeat, u"");
    user.Enter(Accounting::kUserId, u"office\\");
    ExpectRefusal(
        "Enter a name, or a domain and a name with a backslash between them. The domain can have 0 "
        "to 32 characters, the name 1 to 31.");
    // The wrong name is still in its field, but with this type the refusal is about the PIN: 3
    // digits, where 4 are the least.
    user.Choose(Accounting::kType, u"PIN");
    user.Enter(Accounting::kPinCode, u"123");
    ExpectRefusal("The PIN needs 4 to 8 digits.");
    user.Cancel();
    EXPECT_EQ(EditAccount(Account(0, u"ada", u"1234")), "0 encrypted: ada, 1234, pin ");
}

// While all jobs are counted for the administrator, nothing else is to be set; and the other way
// round.
TEST_F(JobDialogs, AdministratorsCountForAll) {
    user.Do([] { EXPECT_FALSE(IsEnabled(Accounting::kPassword)); });
    user.Click(Accounting::kAdmin);
    user.Do([] { EXPECT_TRUE(IsEnabled(Accounting::kPassword)); });
    // The result has two spaces before "for all": one ends "pin " with its empty PIN, the other
    // begins the text that EditAccount adds.
    EnterPasswords(Accounting::kPassword, Accounting::kRepeat, u"abcd");
    user.Ok();
    EXPECT_EQ(EditAccount(Account(0, u"ada", u"1234"), kFeatureAdminJobAccounting),
              "0 encrypted: ada, abcd, pin  for all");

    JobAccountingData counted = Account(0, u"ada", u"1234");
    counted.AdminAccounting = 1;
    // One character would be too short, but once the switch is off OK doesn't refuse it. The typed
    // text is dropped and the record keeps 1234.
    user.Enter(Accounting::kPassword, u"1");
    user.Click(Accounting::kAdmin);
    user.Ok();
    EXPECT_EQ(EditAccount(counted, kFeatureAdminJobAccounting), "0 encrypted: ada, 1234, pin ");
}

// Printers that know user IDs alone have no switch for all jobs, and no PINs, whatever settings
// say.
TEST_F(JobDialogs, AdministratorsHaveTheSingleFormToo) {
    PrinterConfigurator& simple = *host.FindPrinter(u"m1");
    JobAccountingData account = Account(0, u"ada", u"1234");
    // The record asks for a PIN, which this printer doesn't have. The dialog opens with the
    // password fields all the same, and OK sets the mode back to 0.
    account.Mode = kAccountingPinCode;
    const CDevModeHolder settings(host.CreateDevMode(&simple, nullptr, true));
    EnterPasswords(Accounting::kPassword, Accounting::kRepeat, u"abcd");
    user.Ok();
    // The node is that of the ordinary accounting while the id is the administrator's. EditAccount
    // looks up the node by the same id, so it can't be used here.
    Accounting(&simple, *simple.GetFeatureNode(kFeatureJobAccounting), kFeatureAdminJobAccounting,
               settings.Get(), account)
        .Run(nullptr);
    EXPECT_EQ(Describe(account), "0 encrypted: ada, abcd, pin ");
}

// Not every port can ask its user.
TEST_F(JobDialogs, ConfirmationsNeedAPort) {
    control.Override(u"c1", u"environment@networkPort", u"1");
    control.Override(u"c1", u"environment@networkPortRestricted", u"1");
    user.Do([] { EXPECT_FALSE(IsEnabled(Accounting::kConfirmUserId)); });
    // The control is disabled, and resting on it has to show the tip that explains why.
    user.MoveTo(Accounting::kConfirmUserId);
    user.Rest();
    user.Do([] { EXPECT_TRUE(TipNow()); });
    user.Ok();
    EditAccount(Account(0, u"ada", u"1234"));
}

// The administrator opens and closes the parts of a setting that is fixed for everybody else.
TEST_F(JobDialogs, FixedSettingsHaveOpenParts) {
    // The variant is set before Load, so that the printer is read again with the fixed settings.
    control.Variant(u"c1", u"lock");
    printer.Load();
    user.Do([] {
        // The button names what a click will do, so "Lock" means that the part is open now. The
        // type has no open part and stays disabled.
        EXPECT_EQ(TextOf(Accounting::kPasswordButton), u"Lock");
        EXPECT_TRUE(IsEnabled(Accounting::kPassword));
        EXPECT_TRUE(IsEnabled(Accounting::kConfirmUserId));
        EXPECT_FALSE(IsEnabled(Accounting::kType));
    });
    user.Click(Accounting::kPasswordButton);
    user.Do([] {
        EXPECT_EQ(TextOf(Accounting::kPasswordButton), u"Unlock");
        EXPECT_FALSE(IsEnabled(Accounting::kPassword));
    });
    user.Ok();
    EditAccount(Account(0, u"ada", u"1234"));

    // Now as somebody else.
    printer.SetCapabilityFlags(0);
    // Without the capability flags the button isn't even created, and the password stays as the
    // administrator locked it. The user ID was left open and can still be changed.
    user.Do([] {
        EXPECT_FALSE(GetDlgItem(ActivePage(), Accounting::kPasswordButton));
        EXPECT_FALSE(IsEnabled(Accounting::kPassword));
        EXPECT_TRUE(IsEnabled(Accounting::kUserId));
    });
    user.Enter(Accounting::kUserId, u"bob");
    user.Ok();
    // A password of 2 characters would be refused if it were typed. It is locked here, so OK lets
    // it pass and doesn't hold up a user who can't change it.
    EXPECT_EQ(EditAccount(Account(0, u"ada", u"12")), "0 encrypted: bob, 12, pin ");
}

// --- Print mode ---

TEST_F(JobDialogs, KindsAskForWhatTheyNeed) {
    // Choosing a kind that needs more opens the dialog of print modes on top of the page, and the
    // next steps belong to that dialog. Cancel there puts the list back to the kind before. Normal
    // opens no dialog, so the last OK closes the page itself.
    const CDevModeHolder settings = Settings(kFeaturePrintMode, Job(kJobNormal));
    const int kind = On(kPageControl + 1);
    user.Choose(kind, u"Private job");
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"1234");
    user.Ok();
    user.Choose(kind, u"Proof copy first");
    user.Cancel();
    user.Do([=] { EXPECT_EQ(SelectedText(kind), u"Private job"); });
    user.Choose(kind, u"Normal");
    user.Ok();
    ScriptedPage page(printer, *settings.Get(), {kFeaturePrintMode});
    EXPECT_TRUE(page.Run());
    // Reports compare with the settings at the start, not with the step before. Back at Normal
    // only the password 1234 differs, which this kind doesn't use, so there are no words for it.
    // The cancelled proof copy makes no report.
    EXPECT_THAT(page.TakeReports(), ElementsAre("PrintMode: Print mode: Private job, New password",
                                                "PrintMode: DEFAULT_COMPARE"));
}

TEST_F(JobDialogs, SecureBoxesNeedAPassword) {
    const auto expectPassword = [&](bool isNeeded) {
        // The value is captured by copy, because the step runs long after expectPassword has
        // returned.
        user.Do([=] { EXPECT_EQ(IsEnabled(Mode::kPassword), isNeeded); });
    };
    expectPassword(false);
    user.PickRow(Mode::kBoxes, u"5");
    expectPassword(true);
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"abc");
    ExpectRefusal("Enter the same password in both fields. It needs 4 to 16 characters.");
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"abcd");
    user.Ok();
    // The job starts in box 99 with StoreFlag 1, which needs no password. Picking the secure box 5
    // sets the flag to 0, so "stored" is missing from the result.
    EXPECT_EQ(EditMode(Job(kJobStore, u"", 1, 99)),
              "6, box 5: Minutes, ada, abcd, 2026-03-25 14:05:09");

    // The other way round: box 12 needs no password, so StoreFlag becomes 1, while the old
    // password stays in the record. An empty job name is replaced by "Untitled".
    user.PickRow(Mode::kBoxes, u"12");
    user.Enter(Mode::kJob, u"");
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobStore, u"1234", 0, 5)),
              "6 stored, box 12: Untitled, ada, 1234, 2026-03-25 14:05:09");
}

// Some models only say how long a password can be.
TEST_F(JobDialogs, ShortPasswordsCanBeEntered) {
    // The limit of 3 lies below the usual minimum of 4. The minimum has to give way, or no
    // password could be entered at all.
    control.SetAttribute(u"PrintMode", {}, u"MAXPASS", u"3");
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"abc");
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobPrivate)), "4, box 0: Minutes, ada, abc, 2026-03-25 14:05:09");
}

TEST_F(JobDialogs, FixedBoxesStay) {
    control.Variant(u"c1", u"lock");
    printer.Load();
    // OK without any change must hand back box 99 and its password, and not some other box from
    // the list.
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobStore, u"1234", 0, 99)),
              "6, box 99: Minutes, ada, 1234, 2026-03-25 14:05:09");
}

// Of a favourite, the administrator can only fill in the password.
TEST_F(JobDialogs, FixedFavoritesLeaveThePasswordOpen) {
    control.Variant(u"c1", u"lock");
    printer.Load();
    user.Do([] {
        EXPECT_FALSE(GetDlgItem(ActivePage(), Mode::kPasswordButton));
        EXPECT_FALSE(IsEnabled(Mode::kKind) || IsEnabled(Mode::kJob) || IsEnabled(Mode::kUser));
    });
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"abcd");
    user.Ok();
    // The second argument opens the dialog for a preset. That is why there is no lock button,
    // although the same variant shows one for accounting.
    EXPECT_EQ(EditMode(Job(kJobPrivate), true),
              "4, box 0: Minutes, ada, abcd, 2026-03-25 14:05:09");
}

TEST_F(JobDialogs, TheKindChangesWithinTheDialog) {
    Answer(u"c1", kDeviceAnswered, kJobStorePrint, kResponseBlocked);
    user.Choose(Mode::kKind, u"Store and print");
    user.Do([] {
        EXPECT_TRUE(TipNow());
        EXPECT_FALSE(IsEnabled(Mode::kBoxes));
    });
    user.Choose(Mode::kKind, u"Private job");
    user.Do([] { EXPECT_FALSE(IsShown(Mode::kBoxes)); });
    EnterPasswords(Mode::kPassword, Mode::kRepeat, u"abcd");
    user.Ok();
    // StoreFlag goes from 1 to 0 with the new kind, but box 2 stays in the record although a
    // private job shows no boxes.
    EXPECT_EQ(EditMode(Job(kJobStore, u"", 1, 2)),
              "4, box 2: Minutes, ada, abcd, 2026-03-25 14:05:09");
}

TEST_F(JobDialogs, LaterIsNotThePast) {
    machine->clock.utc = 1'774'447'510'000;  // 2026-03-25 14:05:10
    machine->clock.utcToLocal = 0;
    ExpectRefusal("This time has passed. Choose a later one.");
    // The job is set to 14:05:09, one second before the clock. The first Up raises the seconds to
    // 10, Left moves to the minutes, and the second Up raises them to 6. That gives 14:06:10, a
    // minute after the clock.
    user.Click(Mode::kTime);
    user.Press(VK_UP);
    user.Press(VK_LEFT);
    user.Press(VK_UP);
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobDelay)), "8, box 0: Minutes, ada, , 2026-03-25 14:06:10");
}

// The printer knows its users and needs no passwords.
TEST_F(JobDialogs, PrintersRefuseKinds) {
    Answer(u"c1", kDeviceAnswered, kJobPrivate, kResponseBlocked);
    user.Do([] { EXPECT_FALSE(IsEnabled(Mode::kPassword)); });
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobPrivate)), "4, box 0: Minutes, ada, , 2026-03-25 14:05:09");
}

TEST_F(JobDialogs, OlderDevicesHaveNoBoxes) {
    control.Variant(u"c1", u"standard");
    printer.Load();
    user.Do([] {
        EXPECT_FALSE(GetDlgItem(ActivePage(), Mode::kBoxes));
        EXPECT_FALSE(GetDlgItem(ActivePage(), Mode::kJobList));
        EXPECT_TRUE(IsEnabled(Mode::kPassword));
    });
    // Without boxes a single switch decides whether the job is stored for everybody. It sets
    // StoreFlag and closes the password field, but 1234 stays in the record.
    user.Click(Mode::kStore);
    user.Do([] { EXPECT_FALSE(IsEnabled(Mode::kPassword)); });
    user.Ok();
    EXPECT_EQ(EditMode(Job(kJobStore, u"1234")),
              "6 stored, box 0: Minutes, ada, 1234, 2026-03-25 14:05:09");

    // No job turns public without a word.
    Answer(u"c1", kDeviceLimitsStore, kJobStore, kResponseRefused);
    // The device takes no such stored jobs, so the switch is off and disabled although the job was
    // meant to be stored. The tip has to say so.
    user.Do([] {
        EXPECT_TRUE(TipNow());
        EXPECT_FALSE(IsEnabled(Mode::kStore) || IsChecked(Mode::kStore));
    });
    user.Cancel();
    EditMode(Job(kJobStore, u"1234"));
}

// --- Print hold ---

TEST_F(JobDialogs, HeldJobs) {
    // Job leaves HardDiskFlag at 0. It is set here because the dialog is to offer storing as well.
    PrintModeData job = Job(kJobNormal);
    job.HardDiskFlag = 1;
    user.Choose(Hold::kKind, u"Private job");
    user.Click(Hold::kStore);
    EnterPasswords(Hold::kPassword, Hold::kRepeat, u"12a3");
    ExpectRefusal("Enter the same password in both fields. It needs 4 digits.");
    EnterPasswords(Hold::kPassword, Hold::kRepeat, u"1234");
    // Both texts have four digits and differ only in their order, so this refusal can only come
    // from the comparison.
    user.Enter(Hold::kRepeat, u"1243");
    ExpectRefusal("Enter the same password in both fields. It needs 4 digits.");
    user.Enter(Hold::kRepeat, u"1234");
    user.Enter(Hold::kUser, u"b/ob");  // not everything can stand in names
    user.Ok();
    EXPECT_EQ(EditHold(job), "4 stored, box 0: Minutes, bob, 1234, 2026-03-25 14:05:09");

    // Public jobs need no password and keep none.
    job = Job(kJobStore, u"1234");
    // The job starts as secure, with StoreFlag 0 and a password. The public choice sets the flag
    // and empties the password, unlike the dialog of print modes, which keeps it.
    job.HardDiskFlag = 1;
    user.Click(Hold::kStorePublic);
    user.Do([] { EXPECT_FALSE(IsEnabled(Hold::kPassword)); });
    user.Ok();
    EXPECT_EQ(EditHold(job), "6 stored, box 0: Minutes, ada, , 2026-03-25 14:05:09");
}

TEST_F(JobDialogs, DevicesLimitHeldJobs) {
    // One refused kind closes both storing and the password, while another response for the same
    // kind leaves both open. kDeviceLimitsStore depends on the kind: a private job can't be stored
    // then, but a proof copy can.
    constexpr struct {
        DeviceAnswer answer;
        JobKind kind;
        int response;
        bool canStore;
        bool hasPassword;
    } kCases[] = {
        {kDeviceAnswered, kJobPrivate, kResponseBlocked, false, false},
        {kDeviceAnswered, kJobPrivate, 3, true, true},
        {kDeviceLimitsDisk, kJobNormal, kResponseFree, false, false},
        {kDeviceLimitsStore, kJobPrivate, kResponseFree, false, false},
        {kDeviceLimitsStore, kJobProof, kResponseFree, true, false},
    };
    for (const auto& row : kCases) {
        // The difference of the two pointers is the index of the row, which names the failing
        // case.
        SCOPED_TRACE(&row - kCases);
        Answer(u"m1", row.answer, row.kind, row.response);
        // Capturing by reference is enough, because EditHold plays the step before this round of
        // the loop ends.
        user.Do([&] {
            EXPECT_EQ(IsEnabled(Hold::kStore), row.canStore);
            EXPECT_EQ(IsShown(Hold::kPassword) && IsEnabled(Hold::kPassword), row.hasPassword);
        });
        user.Cancel();
        PrintModeData job = Job(row.kind);
        job.HardDiskFlag = 1;
        EditHold(job);
    }

    // A refused kind can still be chosen. The tip explains it, and OK then asks for no password.
    Answer(u"m1", kDeviceAnswered, kJobPrivate, kResponseBlocked);
    user.Choose(Hold::kKind, u"Private job");
    user.Do([] { EXPECT_TRUE(TipNow()); });
    user.Ok();
    EXPECT_EQ(EditHold(Job(kJobNormal)), "4, box 0: Minutes, ada, , 2026-03-25 14:05:09");
}

}  // namespace
