// Passwords and PINs in presets: never in the clear, and a job that needs one asks for it.
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "features/jobsecurity/print_hold_dialog.h"
#include "features/jobsecurity/print_mode_dialog.h"
#include "presets/preset_record.h"
#include "tests/presets/preset_fixture.h"
#include "tests/support/temporary_folder.h"
#include "tests/tickets/ticket_fixture.h"

namespace {

using testing::HasSubstr;

// 4711 is also the password that PutJob writes, so searching a record for it finds a job's
// password in the clear.
constexpr SecretFields kSecrets{u"pass-1357", u"97531864", u"4711", u"4711", u"8642"};
constexpr int kMine = 4;  // behind the last-used preset and those of the model

// Looks for the text as it lies in memory, two bytes a character, at any offset: 4711 is the eight
// bytes 34 00 37 00 31 00 31 00. An empty text counts as not held, because search then returns an
// empty range.
bool Holds(std::span<const BYTE> bytes, std::u16string_view text) {
    return !std::ranges::search(bytes, std::span(reinterpret_cast<const BYTE*>(text.data()),
                                                 text.size() * sizeof(WCHAR)))
                .empty();
}

void PutJob(IDevMode* settings, JobKind kind) {
    auto job = ReadBlock<PrintModeData>(settings, kFeaturePrintMode);
    job.Mode = kind;
    job.StoreFlag = 0;
    job.UserBoxIndex = 5;
    SetFieldText(job.JobName, u"Report");
    SetFieldText(job.UserName, u"Ada");
    SetFieldText(job.Password, u"4711");
    WriteBlock(settings, kFeaturePrintMode, job);
}

void PutAccounting(IDevMode* settings, AccountingMode mode, bool isAdministrators = false) {
    // Starts from zero, while PutJob changes the block that is there, so nothing of earlier
    // accounting survives. Password and PIN are both written whatever the mode.
    JobAccountingData accounting{};
    accounting.Mode = mode;
    SetFieldText(accounting.UserId, u"office");
    SetFieldText(accounting.Password, kSecrets.AccountingPassword);
    SetFieldText(accounting.PinCode, kSecrets.AccountingPinCode);
    accounting.AdminAccounting = isAdministrators;
    WriteBlock(settings, kFeatureJobAccounting, accounting);
}

// Stores a preset named Mine with secrets, which then get lost in one of three ways: ImportMine,
// ShareMine or DamageSecrets. SecretsOfMine loads the presets afresh, so it shows what was really
// stored and can be opened.
class PresetSecrets : public PresetSheets {
protected:
    // Drive C leads to the temporary folder, so kFile is written there.
    PresetSecrets() { machine->drives[u'c'].folder = folder.Path(); }

    void StoreMine() {
        StorePreset(u"Mine", [](CPreset& preset) {
            PutJob(preset.m_applicable.Get(), kJobPrivate);
            WriteSecretFields(preset.m_applicable.Get(), kSecrets);
        });
    }
    SecretFields SecretsOfMine() {
        return ReadSecretFields(LoadPresets()->FindPreset(u"Mine")->m_applicable.Get());
    }
    void ForgetMine() {
        const auto presets = LoadPresets();
        presets->Remove(*presets->FindPreset(u"Mine"));
        presets->Store();
    }
    // The preset reaches this user from another one.
    void ImportMine() {
        // Mine is removed between export and import, so the copy found afterwards is the one from
        // the file.
        ASSERT_EQ(LoadPresets()->ExportToFile(kFile), ERROR_SUCCESS);
        ForgetMine();
        const auto presets = LoadPresets();
        presets->ImportFromFile(kFile);
        presets->Store();
    }
    void ShareMine() {
        // Needs a Mine that was stored with m_isShared. Once the user's own copy is forgotten, the
        // shared one is left to pick.
        control.Variant(u"c1", u"offline");
        printer.Load();
        ForgetMine();
    }
    void DamageSecrets(int index) {
        PresetRegistry registry(on);
        std::vector<BYTE> record = registry.Get(index);
        // Flips the lowest bit of the last byte, which the tests rely on as part of the protected
        // secrets. A second call flips it back, 5A to 5B to 5A, and so shows whether the bytes
        // were kept. The record must not be empty.
        record.back() ^= 1;
        registry.Set(index, record);
    }
    void EnterPassword(int field, int repeat, const char16_t* password) {
        user.Enter(field, password);
        user.Enter(repeat, password);
        user.Ok();
    }
    // Converts the settings that the last sheet left into a print ticket, which shows what the job
    // would ask for.
    std::string TicketText() {
        CPrintTicketCore core;
        const SamplePrinter queue(host, on->GetQueueName());
        const Document ticket = NewTicket();
        EXPECT_EQ(core.PSConvertDevModeToPrintTicket(queue.handle, settings->GetSize(),
                                                     settings->GetDevModePtr(), ticket.Get()),
                  S_OK);
        return TextOf(ticket);
    }

    TemporaryFolder folder;
    static constexpr const char16_t* kFile = u"C:\\mine.qtx";
};

// --- In the registry ---

TEST_F(PresetSecrets, AreStoredProtectedAndComeBack) {
    WriteSecretFields(settings.Get(), kSecrets);
    // The new preset starts from settings, so it has the secrets without any change.
    StorePreset(u"Mine", [](CPreset&) {});
    const std::vector<BYTE> record = PresetRegistry(on).Get(kMine);
    for (const WCHAR* secret : {+kSecrets.AccountingPassword, +kSecrets.AccountingPinCode,
                                +kSecrets.PrintModePassword, +kSecrets.EcoPassword})
        EXPECT_FALSE(Holds(record, secret)) << ToUtf8(secret);
    EXPECT_TRUE(IsSameDevMode(LoadPresets()->GetPreset(kMine)->m_stored.Get(), settings.Get()));
}

TEST_F(PresetSecrets, ThatAnEarlierVersionStoredInTheClearAreTakenOver) {
    StoreMine();
    PresetRegistry registry(on);
    // Rebuilds the record in the old form: the loaded settings with their secrets opened, and no
    // protected part.
    PresetRecord old = *ReadPresetRecord(registry.Get(kMine));
    old.settings = BytesOf(*LoadPresets()->GetPreset(kMine)->m_stored.Get());
    old.secrets.clear();
    registry.Set(kMine, WritePresetRecord(old));
    // Without this the later check that 4711 is gone would prove nothing.
    ASSERT_TRUE(Holds(registry.Get(kMine), u"4711"));
    EXPECT_EQ(SecretsOfMine(), kSecrets);

    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_FALSE(Holds(registry.Get(kMine), u"4711"));
    EXPECT_EQ(SecretsOfMine(), kSecrets);
}

TEST_F(PresetSecrets, ThatCannotBeOpenedAreLeftOutButKept) {
    StoreMine();
    DamageSecrets(kMine);
    EXPECT_TRUE(SecretsOfMine().IsEmpty());
    // The sheet stores the preset again without being able to open its secrets, and must write the
    // unopened bytes back unchanged.
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    DamageSecrets(kMine);  // which mends them
    EXPECT_EQ(SecretsOfMine(), kSecrets);
}

TEST_F(PresetSecrets, OfTheAdministratorEndWithHisAccounting) {
    const auto setAccounting = [&](bool isOn) {
        const CDevModeHolder device(AcquireDefaultDevMode(on));
        PutAccounting(device.Get(), kAccountingPinCode, isOn);
        on->PrinterDataStored(device.Get());
    };
    const auto chooseLastUsed = [&] {
        user.PickTab(u"Favourites");
        // Draft comes first so that picking Last used is a change and applies that preset.
        user.PickRow(kPresets, u"Draft");
        user.PickRow(kPresets, u"Last used");
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        return ReadBlock<JobAccountingData>(settings.Get(), kFeatureJobAccounting);
    };
    setAccounting(true);
    // Chosen twice, because the first OK stores the last-used preset that the second round picks.
    chooseLastUsed();
    EXPECT_EQ(FieldText(chooseLastUsed().PinCode), kSecrets.AccountingPinCode);
    EXPECT_FALSE(Holds(PresetRegistry(on).Get(0), u"office"));

    // The device keeps the user, password and PIN and loses only the administrator's flag; that
    // alone must empty them in the settings that come out.
    setAccounting(false);
    const JobAccountingData after = chooseLastUsed();
    EXPECT_FALSE(after.UserId[0] || after.Password[0] || after.PinCode[0] || after.AdminAccounting);
}

// --- A password that is missing ---

enum class Loss { Imported, Shared, Damaged };

class PresetWithoutPassword : public PresetSecrets,
                              public testing::WithParamInterface<std::tuple<JobKind, Loss>> {};

TEST_P(PresetWithoutPassword, AsksForOneAndNeverPrintsInTheOpen) {
    const auto [kind, loss] = GetParam();
    StorePreset(u"Mine", [&](CPreset& preset) {
        PutJob(preset.m_applicable.Get(), kind);
        PutAccounting(preset.m_applicable.Get(), kAccountingPinCode);  // has a warning of its own
        preset.m_isShared = true;
    });
    if (loss == Loss::Imported) ImportMine();
    if (loss == Loss::Shared) ShareMine();
    if (loss == Loss::Damaged) DamageSecrets(kMine);

    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Mine");
    // Cancel in the password dialog goes back to the row chosen before.
    user.Cancel();
    ExpectChosen(u"Last used");
    user.PickRow(kPresets, u"Mine");
    user.AnswerBox(IDOK);
    user.Ok();  // not without a password
    EnterPassword(CPrintModeDlg::kPassword, CPrintModeDlg::kRepeat, u"2468");
    ExpectChosen(u"Mine");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeaturePrintMode), kind);
    const std::string ticket = TicketText();
    EXPECT_THAT(ticket, HasSubstr("DocumentJobRetention"));
    EXPECT_THAT(ticket, HasSubstr(">2468<"));
    if (kind == kJobStore) {
        EXPECT_THAT(ticket, HasSubstr(">Secure<"));
    }
    // The new password is stored with the preset, so it is there for the next sheet.
    EXPECT_EQ(FieldText(SecretsOfMine().PrintModePassword), u"2468");
}

INSTANTIATE_TEST_SUITE_P(, PresetWithoutPassword,
                         testing::Combine(testing::Values(kJobPrivate, kJobStore),
                                          testing::Values(Loss::Imported, Loss::Shared,
                                                          Loss::Damaged)));

TEST_F(PresetSecrets, TheLastUsedPresetIsNoWayRoundThePassword) {
    PutJob(settings.Get(), kJobPrivate);
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    DamageSecrets(0);

    // The sheet left the private job in settings, so the next one is given fresh settings.
    settings = Settings();
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Draft");
    // Both lack a password: the damage took it from Last used, and nobody has given Confidential
    // one. Cancel returns to Draft because that was the row before.
    for (const char16_t* name : {u"Last used", u"Confidential"}) {
        user.PickRow(kPresets, name);
        user.Cancel();
        ExpectChosen(u"Draft");
    }
    user.Cancel();
    ShowDocument();
}

TEST_F(PresetSecrets, TheEditorAsksToo) {
    UsePrinter(u"m1");
    StoreMine();
    // On this printer Mine is stored in slot 1, right behind the last-used preset, and not at
    // kMine.
    DamageSecrets(1);
    user.Choose(Part(kName), u"Mine");
    user.Cancel();
    user.Do([] { EXPECT_EQ(TextOf(Part(kName)), u"Standard settings"); });
    user.Choose(Part(kName), u"Mine");
    EnterPassword(CPrintHoldDlg::kPassword, CPrintHoldDlg::kRepeat, u"2468");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_THAT(TicketText(), HasSubstr(">2468<"));
}

TEST_F(PresetSecrets, WithoutPrintModesTheDialogOfHeldJobsAsks) {
    control.RemoveFeature(u"PrintMode");
    control.SetAttribute(u"PrintHold", u"Normal", u"value", u"0");
    control.SetAttribute(u"PrintHold", u"Private", u"value", u"4");
    // 4 is the value just given to Private, so this preset now holds its jobs as private ones. The
    // printer is loaded after all the changes so that it sees them.
    control.SetAttribute(u"Preset3", u"PrintHold", u"value", u"4");
    printer.Load();
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Confidential");
    user.Cancel();
    ExpectChosen(u"Last used");
    user.PickRow(kPresets, u"Confidential");
    EnterPassword(CPrintHoldDlg::kPassword, CPrintHoldDlg::kRepeat, u"1111");
    ExpectTip(u"Details…",
              u"Changes the password and the names that this favourite gives its jobs.");
    user.Click(u"Details…");
    // Details opens the same dialog, and the password entered there replaces 1111.
    EnterPassword(CPrintHoldDlg::kPassword, CPrintHoldDlg::kRepeat, u"2468");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    const auto job = ReadBlock<PrintHoldData>(settings.Get(), kFeaturePrintHold);
    EXPECT_EQ(job.Mode, kJobPrivate);
    EXPECT_EQ(FieldText(job.Password), u"2468");
}

TEST_F(PresetSecrets, AccountingThatLostThemSaysWhatItNeeds) {
    for (const auto& [mode, warning] :
         {std::pair{kAccountingUserId, PresetWarning::AccountingByPassword},
          {kAccountingPinCode, PresetWarning::AccountingByPin}}) {
        StorePreset(u"Mine",
                    [&](CPreset& preset) { PutAccounting(preset.m_applicable.Get(), mode); });
        // Without its secrets the preset warns; flipping the bit back after a sheet has stored it
        // again must end the warning too.
        DamageSecrets(kMine);
        EXPECT_TRUE(LoadPresets()->FindPreset(u"Mine")->m_showsWarning);
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        DamageSecrets(kMine);  // which mends them
        EXPECT_FALSE(LoadPresets()->FindPreset(u"Mine")->m_showsWarning);

        ImportMine();
        const auto presets = LoadPresets();
        CPreset& imported = *presets->FindPreset(u"Mine");
        EXPECT_TRUE(imported.m_showsWarning);
        // The kind of warning follows the mode: accounting by user ID misses its password,
        // accounting by PIN code its PIN.
        EXPECT_EQ(imported.GetWarningState(on, settings.Get()), warning);
        // The next round needs its own Mine to be the only one, and at kMine again.
        ForgetMine();
    }
}

}  // namespace
