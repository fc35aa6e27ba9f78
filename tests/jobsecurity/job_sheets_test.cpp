// Accounting and held jobs on the driver's own sheets, for users and for the administrator.
#include "platform/controls/edit.h"
#include "tests/jobsecurity/job_records.h"
#include "tests/support/sheet_fixture.h"

namespace {

using testing::StartsWith;

// The sheets are worked by the captions a user sees, not by control numbers, so these must match
// the texts on the sheet exactly.
constexpr LPCWSTR kUserId = u"ID to send";
constexpr LPCWSTR kPassword = u"Password";
constexpr LPCWSTR kRepeat = u"Repeat password";

// As with the dialogs, steps are queued first; ShowDocument then opens the sheet and plays them. A
// dialog opened from the sheet needs its own Ok or Cancel before the one that closes the sheet.
class JobSheets : public SheetTest {
protected:
    using SheetTest::SheetTest;

    template <class Record>
    void Begin(DWORD id, const Record& record) {
        // Each call starts from new settings, so a second round in the same test sees nothing of
        // the first. Tests that need fixed settings call Administer before this, so that the
        // printer is already loaded with them.
        settings.Attach(host.CreateDevMode(&printer, nullptr, true));
        WriteBlock(settings.Get(), id, record);
    }
    // Both settings are fixed, and the administrator is at work.
    void Administer() {
        control.Variant(u"c1", u"lock");
        printer.Load();
    }
    void EnterPasswords(LPCWSTR text) {
        user.Enter(Field(kPassword), text);
        user.Enter(Field(kRepeat), text);
    }
    // Several buttons carry the same text, so the one meant is found by its place behind the
    // caption of its field.
    void Lock(LPCWSTR caption) { user.Click(Button(u"Lock", Nearest::Behind, caption)); }
    void Unlock(LPCWSTR caption) { user.Click(Button(u"Unlock", Nearest::Behind, caption)); }
    void ExpectRefusal(const char* text) {
        user.AnswerBox(IDOK);
        user.Ok();
        user.Do([=, this] {
            // If no box was shown, its answer is left over. The assertion then ends the step
            // before back() is called on an empty list.
            ASSERT_TRUE(user.AllUsed());
            EXPECT_THAT(ToUtf8(user.ShownBoxes().back().text), StartsWith(text));
        });
    }
    std::string StoredAccount() {
        return Describe(ReadBlock<JobAccountingData>(settings.Get(), kFeatureJobAccounting));
    }
    std::string StoredJob() {
        return Describe(ReadBlock<PrintModeData>(settings.Get(), kFeaturePrintMode));
    }

    const ControlName kinds = Field(u"Print mode");
};

TEST_F(JobSheets, NoSecretCanBeRead) {
    Begin(kFeatureJobAccounting, Pin(0, u"97531864"));
    // The record uses a PIN, but the password fields are checked as well, since they exist in the
    // same dialog.
    user.PickTab(u"Job");
    user.Click(u"Job accounting…");
    user.Do([] {
        for (const LPCWSTR caption : {u"PIN", kPassword, kRepeat})
            EXPECT_TRUE(GetWindowLongPtrW(Field(caption).Find(), GWL_STYLE) & ES_PASSWORD)
                << ToUtf8(caption);
    });
    // The first Cancel closes the dialog, the second the sheet.
    user.Cancel();
    user.Cancel();
    ShowDocument();
}

TEST_F(JobSheets, AnAccountIsTypedAndThenLocked) {
    Administer();
    Begin(kFeatureJobAccounting, Account(0, u"ada", u"1234"));
    user.PickTab(u"Job");
    user.Click(u"Job accounting…");
    user.Enter(Field(kUserId), u"office\\");
    // Locking doesn't check the text. The unfinished name is only refused by OK, even while its
    // field is locked, so it has to be unlocked to be corrected.
    Lock(kUserId);
    EnterPasswords(u"newpass");
    Lock(kPassword);
    ExpectRefusal("Enter a name");
    Unlock(kUserId);
    user.Enter(Field(kUserId), u"office\\bob");
    Lock(kUserId);
    user.Ok();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(StoredAccount(), "0 encrypted: office\\bob, newpass, pin ");
}

TEST_F(JobSheets, AJobPasswordIsTypedAndThenLocked) {
    Administer();
    // The record starts anew in each round, but the lock on the password stays from the first
    // round to the second.
    for (const PrintModeData& job : {Job(kJobPrivate), Job(kJobStore, u"", 0, 5)}) {
        SCOPED_TRACE(job.Mode);
        Begin(kFeaturePrintMode, job);
        user.PickTab(u"Job");
        user.Do([&] { EXPECT_EQ(RowsOf(kinds).size(), 1u) << "the kind is fixed"; });
        // Choosing the only row again opens the dialog, although the kind doesn't change.
        user.Choose(kinds, 0);
        // The second time it is as the administrator left it.
        user.Do([&] { EXPECT_EQ(IsEnabled(Field(kPassword)), job.Mode == kJobPrivate); });
        // In the first round the password is still open and is locked here; in the second it is
        // locked already. Either way OK meets a locked, empty password and has to refuse it.
        if (job.Mode == kJobPrivate) Lock(kPassword);
        ExpectRefusal("Enter the same password");
        Unlock(kPassword);
        EnterPasswords(u"newpass");
        Lock(kPassword);
        user.Ok();
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        // Apart from the password nothing may change: the second job keeps box 5 and stays secure.
        EXPECT_EQ(StoredJob(), Describe(Job(job.Mode, u"newpass", 0, job.UserBoxIndex)));
    }
}

TEST_F(JobSheets, ASecureBoxStaysWhileThePrinterIsSilent) {
    Begin(kFeaturePrintMode, Job(kJobStore, u"", 0, 5));
    printer.PrinterDataStored(settings.Get());  // so the disk is still known
    control.Override(u"c1", u"device@connected", u"0");
    user.PickTab(u"Job");
    user.Choose(kinds, u"Store in the printer");
    // Box 5 is secure because StoreFlag is 0, so an empty password is refused even though the
    // printer can't be asked about its boxes now.
    ExpectRefusal("Enter the same password");
    EnterPasswords(u"abcd");
    user.Ok();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_THAT(StoredJob(), StartsWith("6, box 5: Minutes, ada, abcd"));
}

TEST_F(JobSheets, AModeThatIsNoLongerFixedCanBeUnavailable) {
    Administer();
    control.AddConstraint(u"<forbid name='PrintMode' by='OptionalHDD' when='*'/>");
    user.PickTab(u"Job");
    // While the administrator's setting is fixed, the list stays enabled in spite of the
    // constraint. Reset ends that, and then the constraint disables it.
    user.Do([&] { EXPECT_TRUE(IsEnabled(kinds)); });
    user.Click(u"Reset");
    user.Do([&] { EXPECT_FALSE(IsEnabled(kinds)); });
    user.Cancel();
    ShowDocument();
}

class HeldJobSheets : public JobSheets {
protected:
    HeldJobSheets() : JobSheets(u"m1") {}
};

TEST_F(HeldJobSheets, AJobAlwaysHasAName) {
    user.PickTab(u"Job");
    user.Click(u"Print mode…");
    user.Choose(Field(u"Kind"), u"Private job");
    EnterPasswords(u"1234");
    user.Enter(Field(u"User name"), u"ada");
    user.Enter(Field(u"Job name"), u"");
    user.Ok();
    // The second visit chooses Normal but is cancelled, so the private job of the first visit has
    // to remain. Its empty name has become "Untitled".
    user.Click(u"Print mode…");
    user.Choose(Field(u"Kind"), u"Normal");
    user.Cancel();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_THAT(StoredJob(), StartsWith("4, box 0: Untitled, ada, 1234,"));
}

}  // namespace
