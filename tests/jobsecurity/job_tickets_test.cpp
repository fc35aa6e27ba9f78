// Accounting, held and stored jobs in tickets, in capabilities and in words.
#include "blocks/block_access.h"
#include "tests/jobsecurity/job_records.h"
#include "tests/tickets/core_fixture.h"

namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::Eq;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Most tests put a record into settings, pass it through a feature core as a ticket, and compare
// the description of what comes out. Submit takes the longer way through the print system's own
// calls.
class JobTickets : public TicketTest {
protected:
    template <class Record>
    CDevModeHolder Settings(SamplePrinter& printer, DWORD id, const Record& record) {
        CDevModeHolder settings = printer.Defaults();
        EXPECT_TRUE(WriteBlock(settings.Get(), id, record));
        return settings;
    }
    // What a job gets whose ticket the print system validates and converts.
    PrintModeData Submit(SamplePrinter& printer, const std::string& content) {
        // Validation works on the same document that is converted afterwards, as it does when the
        // print system handles a job. Even odd values must come through it without a conflict.
        const Document ticket = LoadDocument(TicketText(content).Text());
        EXPECT_EQ(core.PSValidatePrintTicket(printer.handle, ticket.Get()), S_PT_NO_CONFLICT);
        const CDevModeHolder defaults = printer.Defaults();
        DWORD size = 0;
        // The conversion allocates this buffer and the caller has to free it with CoTaskMemFree.
        DEVMODEW* converted = nullptr;
        EXPECT_EQ(
            core.PSConvertPrintTicketToDevMode(printer.handle, ticket.Get(), defaults->GetSize(),
                                               defaults->GetDevModePtr(), &size, &converted),
            S_OK);
        const CDevModeHolder settings(host.CreateDevMode(&printer.configurator, converted, false));
        CoTaskMemFree(converted);
        return ReadBlock<PrintModeData>(settings.Get(), kFeaturePrintMode);
    }
    // Each call creates a new core. Used within one expression, it lives until the end of that
    // expression.
    std::unique_ptr<IFeatureCore> Core(SamplePrinter& printer, DWORD id) {
        return CreateFeatureCore(&printer.configurator, id);
    }
    // The setting after a ticket; "refused" when nothing was read.
    template <class Record>
    std::string Read(SamplePrinter& printer, DWORD id, const Record& before,
                     const std::string& content) {
        // The record before the ticket matters, because values that the ticket leaves out or gets
        // wrong are mostly taken from it.
        const CDevModeHolder settings = Settings(printer, id, before);
        TicketText ticket(content);
        const bool isRead =
            Core(printer, id)->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get());
        const std::string after = Describe(ReadBlock<Record>(settings.Get(), id));
        if (isRead) return after;
        // A refusal must not leave a half-changed setting behind, so the record is compared as
        // well.
        EXPECT_EQ(after, Describe(before));
        return "refused";
    }
    template <class Record>
    void ExpectRoundTrip(SamplePrinter& printer, DWORD id, const Record& record) {
        // An assertion that fails here only leaves this method. The caller's loop goes on with the
        // next record, and the trace tells which one failed.
        SCOPED_TRACE(NameOf(id) + " " + Describe(record));
        const CDevModeHolder settings = Settings(printer, id, record);
        TicketText ticket;
        const auto core = Core(printer, id);
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
        // Reading starts from the defaults and not from the settings just written. A value that
        // the ticket lost can't be hidden by the old one.
        const CDevModeHolder read = printer.Defaults();
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), read.Get()))
            << ticket.Text();
        // Tickets leave out what the kind of job doesn't use, and so do the words.
        EXPECT_THAT(core->Compare(settings.Get(), read.Get()),
                    AnyOf(IsEmpty(), Eq(kChangedWithoutText)))
            << ticket.Text();
    }

    SamplePrinter color{host, u"c1"};
    SamplePrinter simple{host, u"m1"};  // user IDs alone; kinds of jobs without boxes
};

TEST_F(JobTickets, RoundTrips) {
    // The two features share one record but not one printer: print mode runs on the printer with
    // boxes, print hold on the simple one. Box 65535 is the greatest number that fits in the
    // field.
    for (const PrintModeData& job :
         {Job(kJobNormal), Job(kJobProof), Job(kJobPrivate, u"1234"), Job(kJobStore, u"", 1, 2),
          Job(kJobStore, u"1234", 0, 5), Job(kJobDelay), Job(kJobSpool),
          Job(kJobStorePrint, u"1234", 0, 65535)})
        ExpectRoundTrip(color, kFeaturePrintMode, job);
    for (const PrintModeData& job : {Job(kJobProof, u"", 1), Job(kJobPrivate, u"1234", 1),
                                     Job(kJobStore, u"1234"), Job(kJobDelay)})
        ExpectRoundTrip(simple, kFeaturePrintHold, job);
    for (const JobAccountingData& account :
         {Account(0, u"", u""), Account(1, u"office\\ada", u"1234"), Pin(1, u"5678")})
        ExpectRoundTrip(color, kFeatureJobAccounting, account);
    ExpectRoundTrip(simple, kFeatureJobAccounting, Account(1, u"ada", u"1234"));
}

// --- What other programs write ---

using Properties = std::vector<std::pair<std::string, std::string>>;

// Names and values are put into the text as they are, so they must not contain characters that XML
// would need escaped.
std::string Option(const std::string& name, const Properties& properties = {}) {
    std::string text = "<psf:Option name='ns0000:" + name + "'>";
    for (const auto& [property, value] : properties)
        text += "<psf:ScoredProperty name='ns0000:" + property + "'><psf:Value>" + value +
                "</psf:Value></psf:ScoredProperty>";
    return text + "</psf:Option>";
}
// Properties stand inside the option here, as scored properties, unlike the parameters of
// accounting.
std::string Kept(const std::string& name, const Properties& properties = {}) {
    return "<psf:Feature name='ns0000:DocumentJobRetention'>" + Option(name, properties) +
           "</psf:Feature>";
}
// The parameters follow after the feature and carry its name as a prefix: {"PinCode", "5678"}
// becomes ns0000:JobAccountingPinCode. Whatever is given as more goes inside the feature, next to
// the option.
std::string Accounted(const std::string& option, const Properties& parameters,
                      const std::string& more = {}) {
    std::string text =
        "<psf:Feature name='ns0000:JobAccounting'>" + Option(option) + more + "</psf:Feature>";
    for (const auto& [name, value] : parameters)
        text += "<psf:ParameterInit name='ns0000:JobAccounting" + name + "'><psf:Value>" + value +
                "</psf:Value></psf:ParameterInit>";
    return text;
}

// Box 65541 is 65536 + 5 and would turn into box 5 if it were cut to 16 bits, so the old box 7
// stays. A store job from StoreFlag 1 becomes secure when the ticket says so or brings a password.
// Without either it keeps its flag, and an explicitly empty password makes it public even if the
// type says secure.
TEST_F(JobTickets, OddJobs) {
    // The time that Job gives each record. A result that ends with it has kept the old time.
    const std::string kRest = "2026-03-25 14:05:09";
    // The time in a ticket is year, day, month: 20271204173000 is 12 April 2027, 17:30:00. With
    // one digit missing, or with 31 February as in 20273102173000, the old time stays but the kind
    // still changes. Names are cut to their field: "a name of 25 characters.." keeps its first 20
    // characters. An empty job name stays empty here, while the dialogs would make it "Untitled".
    const struct {
        DWORD id;
        std::string ticket;
        std::string after;
        WORD storeFlag = 0;  // before
    } kCases[] = {
        {kFeaturePrintMode, "", "refused"},
        {kFeaturePrintMode, Kept("Shred"), "refused"},
        {kFeaturePrintMode, Kept("PrivateStore"), "4, box 7: Minutes, ada, 1234, " + kRest},
        {kFeaturePrintMode,
         Kept("Proof", {{"UserName", "a name of 25 characters.."}, {"JobName", ""}}),
         "2, box 7: , a name of 25 charact, 1234, " + kRest},

        // Another box would be somebody else's. In doubt, a password makes it secure.
        {kFeaturePrintMode, Kept("Store", {{"UserBoxIndex", "65541"}}),
         "6, box 7: Minutes, ada, 1234, " + kRest},
        {kFeaturePrintMode, Kept("Store", {{"UserBoxType", "secure"}}),
         "6, box 7: Minutes, ada, 1234, " + kRest, 1},
        {kFeaturePrintMode, Kept("Store", {{"Password", "4321"}}),
         "6, box 7: Minutes, ada, 4321, " + kRest, 1},
        {kFeaturePrintMode, Kept("Store"), "6 stored, box 7: Minutes, ada, 1234, " + kRest, 1},
        {kFeaturePrintMode, Kept("Store", {{"UserBoxType", "secure"}, {"Password", ""}}),
         "6 stored, box 7: Minutes, ada, , " + kRest},

        // Years, days, months: only a whole time is taken, and no day that doesn't exist.
        {kFeaturePrintMode, Kept("Delay", {{"PrintingTime", "20271204173000"}}),
         "8, box 7: Minutes, ada, 1234, 2027-04-12 17:30:00"},
        {kFeaturePrintMode, Kept("Delay", {{"PrintingTime", "2027120417300"}}),
         "8, box 7: Minutes, ada, 1234, " + kRest},
        {kFeaturePrintMode, Kept("Delay", {{"PrintingTime", "20273102173000"}}),
         "8, box 7: Minutes, ada, 1234, " + kRest},

        {kFeaturePrintHold, Kept("PrintStore"), "0 stored, box 0: Minutes, ada, 1234, " + kRest},
        {kFeaturePrintHold, Kept("StorePublic"), "6 stored, box 0: Minutes, ada, 1234, " + kRest},
        {kFeaturePrintHold, Kept("Private"), "4, box 0: Minutes, ada, 1234, " + kRest, 1},
        {kFeaturePrintHold, Kept("Store"), "6, box 0: Minutes, ada, 1234, " + kRest, 1},
        {kFeaturePrintHold, Kept("Spool"), "9 stored, box 0: Minutes, ada, 1234, " + kRest, 1},
    };
    for (const auto& [id, ticket, after, storeFlag] : kCases) {
        // The feature decides the printer. The simple one has no boxes, so its record starts with
        // box 0 instead of 7.
        const bool isSimple = id == kFeaturePrintHold;
        EXPECT_EQ(Read(isSimple ? simple : color, id,
                       Job(kJobNormal, u"1234", storeFlag, isSimple ? 0 : 7), ticket),
                  after)
            << ticket;
    }
}

// These tickets start from the defaults of the printer, not from a prepared record. Whatever is
// unreadable in them, the kind must survive, so that a held job isn't printed at once.
TEST_F(JobTickets, HeldJobsStayHeldWhateverCannotBeRead) {
    simple.configurator.SetCapabilityFlags(0);  // the namespace of these tickets
    // It has 21 characters, one more than user names and passwords can hold, so 20 remain. Job
    // names hold 64, which is why 65 letters are tried.
    const std::string tooLong = "123456789012345678901";
    const std::string cut = tooLong.substr(0, 20);
    // A password with a line break is dropped, yet the job stays secure in box 5, since an
    // unreadable password isn't the same as an empty one. With the box "five" the password alone
    // makes the job secure, and the box stays 0. A missing job name is empty on the first printer
    // and "Untitled" on the simple one.
    const struct {
        SamplePrinter& printer;
        std::string ticket;
        std::string job;  // how its description begins
    } kCases[] = {
        {color, Kept("Private", {{"Password", tooLong}}), "4, box 0: , , " + cut + ","},
        {simple, Kept("Private", {{"Password", tooLong}}), "4, box 0: Untitled, , " + cut + ","},
        {color,
         Kept("Private", {{"Password", "1234"}, {"UserBoxIndex", "-1"}, {"UserBoxType", "?"}}),
         "4, box 0: , , 1234,"},
        {color, Kept("Private", {{"UserName", tooLong}, {"JobName", std::string(65, 'j')}}),
         "4, box 0: " + std::string(64, 'j') + ", " + cut + ", ,"},
        {color, Kept("Store", {{"Password", "1234"}, {"UserBoxIndex", "five"}}),
         "6, box 0: , , 1234,"},
        {color,
         Kept("Store", {{"Password", "\n1234"}, {"UserBoxIndex", "5"}, {"UserBoxType", "Secure"}}),
         "6, box 5: , , ,"},
        {color, Kept("Store"), "6 stored, box 0:"},
        {color, Kept("Delay", {{"PrintingTime", "tomorrow"}}), "8, box 0:"},
    };
    // Only the beginning is compared, because the time at the end comes from the defaults and not
    // from the ticket.
    for (const auto& [printer, ticket, job] : kCases)
        EXPECT_THAT(Describe(Submit(printer, ticket)), testing::StartsWith(job)) << ticket;
}

TEST_F(JobTickets, OddAccounts) {
    // Longer than the field for the user ID, which keeps 129 of the 130 letters; substr(1) gives a
    // text of that length.
    const std::string tooLong(130, 'a');
    // This switch says Off, but the expected result is still "encrypted": such a ticket must not
    // turn the encryption off.
    const std::string publicSwitch =
        "<psf:Feature name='ns0000:JobAccountingPasswordEncryption'>"
        "<psf:Option name='psk:Off'/></psf:Feature>";
    const std::string confirmed =
        "<psf:Feature name='ns0000:JobAccountingConfirm'><psf:Option name='ns0000:On'/>"
        "</psf:Feature>";
    // A password belongs to its user. A ticket with another name and no password empties it, while
    // the same name, ada, keeps 1234. A PIN option without a PIN is refused, since the record has
    // none to fall back on. The simple printer knows GroupPermission; AccountGroupPermission is
    // read there as well, but gives no group.
    const struct {
        bool isSimple;
        std::string ticket;
        std::string after;
    } kCases[] = {
        {false, "", "refused"},
        {false, Accounted("PinCodeGroupPermission", {{"PinCode", "5678"}}, confirmed),
         "1 group encrypted confirmed: ada, 1234, pin 5678"},
        {false, Accounted("PinCodeGroupPermission", {}), "refused"},
        {false, Accounted("AccountGroupPermission", {{"AccountingLogin", tooLong}}, confirmed),
         "0 group encrypted confirmed: " + tooLong.substr(1) + ", , pin "},
        {false, Accounted("Account", {{"AccountingLogin", "ada"}}), "0 encrypted: ada, 1234, pin "},
        {false, Accounted("Account", {{"AccountingPassword", "abcd"}}, publicSwitch),
         "0 encrypted: ada, abcd, pin "},
        {true, Accounted("GroupPermission", {}), "0 group encrypted: ada, 1234, pin "},
        {true, Accounted("AccountGroupPermission", {}), "0 encrypted: ada, 1234, pin "},
    };
    for (const auto& [isSimple, ticket, after] : kCases)
        EXPECT_EQ(Read(isSimple ? simple : color, kFeatureJobAccounting,
                       Account(0, u"ada", u"1234"), ticket),
                  after)
            << ticket;
}

// An older job goes, also when the new one can't be said.
TEST_F(JobTickets, TicketsNeverKeepAnOlderJob) {
    const auto core = Core(color, kFeaturePrintMode);
    // The ticket already holds a private job with a password. Kind 99 can't be written, so the
    // conversion returns false, but even then the old password must be gone.
    for (const PrintModeData& job : {Job(kJobStorePrint), Job(99)}) {
        TicketText ticket(Kept("Private", {{"Password", "1234"}}));
        EXPECT_EQ(core->ConvertDevModeToPrintTicket(Settings(color, kFeaturePrintMode, job).Get(),
                                                    ticket.Parser()),
                  job.Mode == kJobStorePrint);
        EXPECT_THAT(ticket.Text(), Not(HasSubstr("1234")));
    }
    // The new account has no password. The parameter left from the older ticket has to be removed
    // and not just left unwritten, or the job would run with the wrong one.
    TicketText ticket(Accounted("Account", {{"AccountingPassword", "1234"}}));
    EXPECT_TRUE(Core(color, kFeatureJobAccounting)
                    ->ConvertDevModeToPrintTicket(
                        Settings(color, kFeatureJobAccounting, Account(0, u"ada", u"")).Get(),
                        ticket.Parser()));
    EXPECT_THAT(ticket.Text(), AllOf(HasSubstr("ada"), Not(HasSubstr("1234"))));
    // The administrator's switch for all jobs has no form in tickets, so its conversion fails by
    // design.
    EXPECT_FALSE(Core(color, kFeatureAdminJobAccounting)
                     ->ConvertDevModeToPrintTicket(color.Defaults().Get(), ticket.Parser()));
}

// --- Words ---

template <class Record>
struct Change {
    Record before;
    Record now;
    const char* words;
};

// Words name only what the kind of job uses. A new password for a normal job is a change without
// text, which gives the marker DEFAULT_COMPARE. Passwords are announced as new but not shown.
TEST_F(JobTickets, ChangesInWords) {
    PrintModeData later = Job(kJobDelay);
    // Only the hour differs from the record before, but the words give the whole time and date.
    later.PrintingTime.wHour = 17;
    PrintModeData others = Job(kJobNormal);
    SetFieldText(others.JobName, u"Plan");
    SetFieldText(others.UserName, u"bob");
    others.ConfirmPrint = 1;
    // In the third row the box number is 5 both times and only StoreFlag differs. That still
    // counts as another box, so the box is named. For the unknown kind 99 the password isn't
    // mentioned at all.
    const Change<PrintModeData> kJobs[] = {
        {Job(kJobNormal), Job(kJobNormal), ""},
        {Job(kJobNormal), Job(kJobNormal, u"1234"), "DEFAULT_COMPARE"},
        {Job(kJobStore, u"1234", 0, 5), Job(kJobStore, u"1234", 1, 5), "Box: 5"},
        {Job(kJobNormal), Job(kJobPrivate, u"1234"), "Print mode: Private job, New password"},
        {Job(kJobNormal), Job(99, u"1234"), "Print mode: Not available on this printer"},
        {Job(kJobStore, u"", 1, 1), Job(kJobStorePrint, u"", 1, 5),
         "Print mode: Store and print, Box: 5"},
        {Job(kJobNormal), others,
         "Ask at the printer before printing: On, Job name: Plan, User name: bob"},
        {Job(kJobDelay), later, "Print at: 17:05:09 25/03/2026"},
    };
    for (const auto& [before, now, words] : kJobs)
        EXPECT_EQ(ToUtf8(Core(color, kFeaturePrintMode)
                             ->Compare(Settings(color, kFeaturePrintMode, before).Get(),
                                       Settings(color, kFeaturePrintMode, now).Get())),
                  words);
    // The same StoreFlag reads differently by kind: for a proof copy it means keeping the job as
    // well, for a stored job it means that no password is needed.
    for (const auto& [kind, words] :
         {std::pair(kJobProof, "Keep the job in the printer too: On"),
          std::pair(kJobStore, "Store for everybody, without a password: On")})
        EXPECT_EQ(
            ToUtf8(Core(simple, kFeaturePrintHold)
                       ->Compare(Settings(simple, kFeaturePrintHold, Job(kind)).Get(),
                                 Settings(simple, kFeaturePrintHold, Job(kind, u"", 1)).Get())),
            words);
    // Without boxes there is no number to name, so a change of StoreFlag from 1 to 0 is put as a
    // switch for the password. This stands after the loop over kJobs, whose words need the boxes.
    control.SetAttribute(u"PrintMode", {}, u"SUPPORTDOCUMENTBOX", u"false");
    EXPECT_EQ(ToUtf8(Core(color, kFeaturePrintMode)
                         ->Compare(Settings(color, kFeaturePrintMode, Job(kJobStore, u"", 1)).Get(),
                                   Settings(color, kFeaturePrintMode, Job(kJobStore)).Get())),
              "Store with a password: On");

    // Starts from the group permission like the record it is compared with, so the PIN, the
    // encryption and the question at the printer are the only differences.
    JobAccountingData confirmed = Pin(1, u"5678");
    confirmed.Confirm = 1;
    confirmed.PasswordEncryption = 0;
    JobAccountingData counted = Account(0, u"ada", u"1234");
    counted.AdminAccounting = 1;
    // A new name is given alone, as in "bob", but an emptied one comes with its caption, so that
    // the change can still be read.
    const Change<JobAccountingData> kAccounts[] = {
        {Account(0, u"ada", u"1234"), Account(1, u"bob", u"4321"), "bob, New password, Group"},
        {Pin(1, u"1111"), confirmed,
         "New PIN, Keep the password encrypted: Off, Ask at the printer before printing: On"},
        {Account(0, u"ada", u"1234"), counted, "Count all jobs as set here: On"},
        {Account(0, u"ada", u"1234"), Account(0, u"", u"1234"), "User ID: "},
    };
    for (const auto& [before, now, words] : kAccounts)
        EXPECT_EQ(ToUtf8(Core(color, kFeatureJobAccounting)
                             ->Compare(Settings(color, kFeatureJobAccounting, before).Get(),
                                       Settings(color, kFeatureJobAccounting, now).Get())),
                  words);
}

// --- Capabilities ---

TEST_F(JobTickets, Offers) {
    // The capabilities are asked for with the job in the settings, because what is offered can
    // depend on the record, as HardDiskFlag shows below.
    const auto offer = [&](SamplePrinter& printer, DWORD id, const PrintModeData& job) {
        TicketText capabilities;
        Core(printer, id)
            ->GetPrintCapabilities(Settings(printer, id, job).Get(), capabilities.Parser());
        return capabilities.Text();
    };
    const std::string boxes = offer(color, kFeaturePrintMode, Job(kJobNormal));
    EXPECT_THAT(boxes, AllOf(HasSubstr("ns0000:StorePrint"), HasSubstr("ns0000:Delay")));
    const std::string index = "ParameterDef name=\"ns0000:DocumentJobRetentionUserBoxIndex";
    // The parameter has to be defined exactly once. This line rules out that it is missing, since
    // find and rfind would then both give npos and agree.
    EXPECT_NE(boxes.find(index), boxes.npos);
    EXPECT_EQ(boxes.find(index), boxes.rfind(index));
    // The definitions must come in this order and all before the first feature. A name that isn't
    // found gives npos, the greatest value, which breaks the order as long as a later place was
    // found.
    std::vector<std::size_t> places;
    for (const std::string name :
         {"UserBoxType", "PrintingTime", "UserName", "JobName", "Password"})
        places.push_back(boxes.find("ParameterDef name=\"ns0000:DocumentJobRetention" + name));
    places.push_back(boxes.find("<psf:Feature"));
    EXPECT_TRUE(std::ranges::is_sorted(places)) << boxes;

    // Job leaves HardDiskFlag at 0, so the kinds that also store aren't offered. With the flag at
    // 1 the same printer offers them.
    PrintModeData job = Job(kJobNormal);
    EXPECT_THAT(offer(simple, kFeaturePrintHold, job), Not(HasSubstr("ns0000:ProofStore")));
    job.HardDiskFlag = 1;
    EXPECT_THAT(offer(simple, kFeaturePrintHold, job),
                AllOf(HasSubstr("ns0000:ProofStore"), HasSubstr("ns0000:StorePublic")));
}

}  // namespace
