// Presets that outlive the sheet: in the registry, with the printer, and in files.
#include "presets/preset_store.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "platform/text/base64.h"
#include "presets/preset_matching.h"
#include "presets/preset_record.h"
#include "tests/presets/preset_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Each test loads presets with Load, changes the list or the registry behind it, calls Store and
// loads again, because only a fresh load shows what was really written. Save clones the settings
// that the first Load creates, so a test must call Load before Save.
class Presets : public KitTest {
protected:
    // The printer is loaded before any preset data is built on it. The five features collected
    // here go into every LoadFromRegistry call of these tests.
    Presets() {
        printer.Load();
        for (const DWORD id : {kFeatureDuplex, kFeaturePaperSize, kFeaturePrintMode,
                               kFeatureLayoutOptions, kFeatureTonerSave})
            ids.Add(static_cast<CapabilityType>(id));
    }

    // Creates the settings on the first call and keeps them afterwards, so changes that a test
    // makes to them reach the later loads too. A failed load is reported here but still returns
    // the object, which is why the test of a failing load calls LoadFromRegistry itself.
    std::unique_ptr<CPresetData> Load() {
        if (!settings) settings = Settings();
        auto presets = std::make_unique<CPresetData>(&printer, defaults.Get());
        EXPECT_TRUE(presets->LoadFromRegistry(settings.Get(), ids));
        return presets;
    }
    // A preset as a user saves it.
    CPreset& Save(CPresetData& presets, const char16_t* name, const SettingWords& setting) {
        // The words go into a clone, so the shared settings stay as they are for the next Save or
        // Load.
        const CDevModeHolder changed(settings->Clone(settings.Get(), kPlainCopy));
        PutWords(*changed.Get(), setting);
        presets.Add(std::make_unique<CPreset>(name, changed.Get()));
        // Add puts the new preset last, so the back of the list is the one just made. The
        // reference is good only while this list still holds the preset; assigning a fresh Load to
        // the same variable ends it.
        return *presets.GetList().back();
    }
    // As a member the holder would live until the fixture is destroyed, which is after TearDown.
    // Releasing it here gives the settings back before KitTest takes its own things down.
    void TearDown() override {
        settings.Release();
        KitTest::TearDown();
    }

    FeatureIdList ids;
    CDevModeHolder settings;
};

// Puts 1 into the first word of the duplex feature; the tests read the same word back after a
// reload.
const SettingWords kTwoSided{kFeatureDuplex, {1}};

TEST_F(Presets, BeginWithThoseOfTheModelAndThenAreTheUsers) {
    // Nothing has been stored yet, so these four come from the model. The entry at index 0 has an
    // empty name, which makes Draft 1, Handout 2 and Confidential 3 in the calls below.
    std::unique_ptr<CPresetData> presets = Load();
    EXPECT_THAT(Names(*presets), ElementsAre("", "Draft", "Handout", "Confidential"));
    EXPECT_EQ(presets->GetPreset(1)->m_icon, 2069);
    EXPECT_TRUE(presets->GetPreset(1)->m_isReadOnly);
    EXPECT_FALSE(presets->GetPreset(2)->m_isReadOnly);
    EXPECT_TRUE(presets->GetPreset(3)->m_showsWarning);
    EXPECT_EQ(presets->GetPreset(3)->GetWarningState(&printer, defaults.Get()),
              PresetWarning::SecurePrint);

    // Mine is appended at index 4. Removing Handout closes the gap, so after the reload
    // Confidential stands at 2 and Mine at 3, where its duplex word is checked.
    Save(*presets, u"Mine", kTwoSided);
    presets->Remove(*presets->GetPreset(2));
    presets->Store();
    presets = Load();
    EXPECT_THAT(Names(*presets), ElementsAre("", "Draft", "Confidential", "Mine"));
    EXPECT_EQ(ReadWords(*presets->GetPreset(3)->m_applicable.Get(), kFeatureDuplex)[0], 1);

    while (const CPreset* last = presets->GetPreset(2)) presets->Remove(*last);
    // The loop above takes out index 2 until GetPreset returns null, here Confidential and then
    // Mine. The reload must not bring the model's own presets back once a list has been stored.
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft"));
}

TEST_F(Presets, ADamagedRecordIsKeptBehindTheOthers) {
    // Storing the untouched list first puts the model's presets into the registry, so that there
    // are whole records to copy and damage.
    Load()->Store();
    PresetRegistry registry(&printer);
    const std::vector<BYTE> handout = registry.Get(2);
    const std::vector<BYTE> confidential = registry.Get(3);
    std::vector<std::vector<BYTE>> damages;
    // Cuts the Handout record to 1 byte, to 20 bytes and to one byte less than its full length, so
    // that reading breaks off at different depths.
    for (const std::size_t length : {std::size_t{1}, std::size_t{20}, handout.size() - 1})
        damages.emplace_back(handout.begin(), handout.begin() + length);
    // Settings that claim to be longer than they are.
    const std::size_t devMode = handout.size() - settings->GetSize();
    // The settings are the tail of the record, so they begin at the record's size less their own.
    // emplace_back returns the new copy, and the increment raises the low byte of its
    // dmDriverExtra, so that it announces more driver data than follows.
    ++damages.emplace_back(handout)[devMode + offsetof(DEVMODEW, dmDriverExtra)];

    // The Store of one round leaves Confidential at 2, Mine at 3 and the damaged record at 4. The
    // three registry calls undo that, so each damage starts from the same state.
    for (const std::vector<BYTE>& damaged : damages) {
        registry.Set(2, damaged);
        registry.Set(3, confidential);
        registry.DeleteValue(kPresetValue, 4);
        const std::unique_ptr<CPresetData> presets = Load();
        Save(*presets, u"Mine", kTwoSided);
        presets->Store();
        EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Confidential", "Mine"));
        // The readable presets have closed up, and the damaged record has moved from 2 to 4 with
        // its bytes unchanged.
        EXPECT_TRUE(registry.Get(4) == damaged) << damaged.size();
    }
}

// An empty value in the place of Handout must not be taken for the end of the list: Confidential,
// which stands behind it, is still loaded and then stored again.
TEST_F(Presets, AnEmptyValueEndsNothing) {
    Load()->Store();
    PresetRegistry(&printer).Set(2, {});
    const std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Mine", kTwoSided);
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Confidential", "Mine"));
}

// While one value can't be read, the user deletes all presets that are shown.
TEST_F(Presets, WhatCannotBeReadIsNotOverwritten) {
    // Each case names the registry value whose reading fails, the names shown meanwhile, and the
    // names found once reading works again. With Preset1 failing, Draft is not shown, so the user
    // can't have meant to delete it and it survives. If the count itself can't be read, nothing is
    // deleted.
    const struct {
        const char16_t* value;
        std::vector<std::string> shown;
        std::vector<std::string> afterwards;
    } cases[] = {
        {u"Preset0", {"", "Draft", "Handout", "Confidential"}, {"Last"}},
        {u"Preset1", {"Last", "Handout", "Confidential"}, {"Last", "Draft"}},
        {u"Preset3", {"Last", "Draft", "Handout"}, {"Last", "Confidential"}},
        {u"PresetNumber",
         {"Last", "Draft", "Handout", "Confidential"},
         {"Last", "Draft", "Handout", "Confidential"}},
    };
    const std::unique_ptr<CPresetData> first = Load();
    // Gives the first entry a name of its own. Without it the Preset0 case could not tell a value
    // that was read from one that was not.
    first->NameLastUsed(u"Last");
    for (const auto& each : cases) {
        SCOPED_TRACE(ToUtf8(each.value));
        // The first list still holds all the presets, so storing it repairs what the previous case
        // deleted. The faults have been cleared by then.
        first->Store();
        // The fault is set for one full path, made of the sub path, the printer's configuration
        // key, the section and the value's name, so the other values stay readable.
        machine->registryFaults.reads = {{kPresetSubPath +
                                              std::u16string(printer.GetConfigurationKey()) +
                                              kPresetSection + each.value,
                                          true}};
        const std::unique_ptr<CPresetData> presets = Load();
        EXPECT_EQ(Names(*presets), each.shown);
        while (const CPreset* preset = presets->GetPreset(1)) presets->Remove(*preset);
        // The fault is still on while storing, as it would be for the user. It is cleared only
        // afterwards, for the load that checks the result.
        presets->Store();
        machine->registryFaults = {};
        EXPECT_EQ(Names(*Load()), each.afterwards);
    }
}

// The value behind the last one might have been there, so the new preset leaves its place free.
TEST_F(Presets, AMissingValueBelowTheCountEndsNothing) {
    // Four presets fill the values 0 to 3. Making Preset4 unreadable during the load puts the
    // doubt just behind the last one.
    Load()->Store();
    machine->registryFaults.reads = {{kPresetSubPath +
                                          std::u16string(printer.GetConfigurationKey()) +
                                          kPresetSection + u"Preset4",
                                      true}};
    std::unique_ptr<CPresetData> presets = Load();
    // Store works without the fault, so the place kept free comes from what the load met.
    machine->registryFaults = {};
    Save(*presets, u"Mine", kTwoSided);
    presets->Store();
    // The names don't show the gap: Mine stands at value 5 and nothing at 4. Loading has to go on
    // past the empty place to find it.
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential", "Mine"));

    PresetRegistry registry(&printer);
    registry.SetDword(kPresetNumberValue, 0xFFFFFFFF);  // a damaged count stalls nothing
    presets = Load();
    // An assertion, because the next statement dereferences the result of the same search.
    ASSERT_NE(presets->FindPreset(u"Mine"), nullptr);
    presets->Remove(*presets->FindPreset(u"Mine"));
    presets->Store();
    // With Mine removed, its value behind the gap must be gone too, although the count that was
    // read was useless.
    EXPECT_TRUE(registry.Get(5).empty());
}

TEST_F(Presets, AFailedWriteDeletesNothing) {
    Load()->Store();
    const std::unique_ptr<CPresetData> presets = Load();
    presets->Remove(*presets->GetPreset(1));
    // The writes keep failing to the end of the test, while reading still works for the two
    // checks.
    machine->registryFaults.writes = true;
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential"));
    // Preset0 in the printer's own data is the shared copy of Draft, the preset just removed. It
    // has to outlast the failed Store as well.
    EXPECT_FALSE(CPrinterRegistryHandler(&printer, false).GetBinary(u"Preset0").empty());
}

TEST_F(Presets, AreNotWrittenWhenTheyCouldNotBeRead) {
    Load()->Store();
    CPresetData unread(&printer, defaults.Get());
    // Makes the next CreateDevMode fail and with it the load. The object then knows nothing of the
    // four stored presets, so a Store that trusted its list would wipe them.
    control.FailNext(u"CreateDevMode");
    EXPECT_FALSE(unread.LoadFromRegistry(settings.Get(), ids));
    unread.Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential"));
}

TEST_F(Presets, FollowADefaultThatTheyStoodAt) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Mine", kTwoSided);
    presets->Store();
    // Loads anew on each call, so the value is what a fresh load makes of the stored presets and
    // of the old defaults at that moment.
    const auto tonerSave = [&](int index) {
        return ReadWords(*Load()->GetPreset(index)->m_applicable.Get(), kFeatureTonerSave)[0];
    };
    const WORD before = tonerSave(4);
    const WORD draft = tonerSave(1);

    // As if toner had been saved by default when the presets were stored.
    const CDevModeHolder old(AcquireDefaultDevMode(&printer));
    // The toner word is put in after the initialisation, which might otherwise set it back.
    old->DoInit(kFeatureDefaultDEVMODE);
    PutWords(*old.Get(), {kFeatureTonerSave, {draft}});
    PresetRegistry(&printer).SetBinary(kOldDefaultsValue, old->GetDevModePtr(), old->GetSize());
    // The two values must differ, or the checks below would hold without any change. Draft equals
    // the old default, so it moves to the current one; Mine differs from the old default, so it
    // keeps its value.
    EXPECT_NE(before, draft);
    EXPECT_EQ(tonerSave(1), before);
    EXPECT_EQ(tonerSave(4), before);
}

// --- What others can read ---

void PutPassword(IDevMode& settings, const char16_t* password) {
    // The block is read, changed and written back as a whole, so its other fields keep their
    // values.
    auto job = ReadBlock<PrintModeData>(&settings, kFeaturePrintMode);
    job.Mode = kJobPrivate;
    SetFieldText(job.Password, password);
    WriteBlock(&settings, kFeaturePrintMode, job);
}

std::u16string PasswordOf(IDevMode* settings) {
    // The string is copied within the return statement, while the temporary block that holds the
    // password still exists.
    return std::u16string(
        FieldText(ReadBlock<PrintModeData>(settings, kFeaturePrintMode).Password));
}

TEST_F(Presets, SharedOnesStandWithThePrinterWithoutPasswords) {
    std::unique_ptr<CPresetData> presets = Load();
    CPreset& secret = Save(*presets, u"Secret", kTwoSided);
    // The password goes into the preset's own settings after Save, so neither the fixture's
    // settings nor the other presets hold it.
    PutPassword(*secret.m_applicable.Get(), u"2468");
    secret.m_isShared = true;
    presets->Store();

    const CPrinterRegistryHandler reading(&printer, false);
    CPrinterRegistryHandler printerData(&printer, false);
    // Reads the printer's data on every call, so the same lambda serves before and after the
    // second Store. The index counts shared presets alone: Draft is 0 and Secret 1, although
    // Secret is number 4 in the user's list.
    const auto published = [&](int index) {
        return ReadPresetRecord(printerData.GetBinary(GetPresetValueName(index).c_str()));
    };
    ASSERT_TRUE(published(0) && published(1));
    EXPECT_EQ(published(0)->name, u"Draft");
    EXPECT_EQ(published(1)->name, u"Secret");
    const CDevModeHolder copy(CreateDevMode(&printer, published(1)->GetDevMode(), false));
    EXPECT_EQ(PasswordOf(copy.Get()), u"");
    // The password is missing from the shared copy only; the user's own record still has it.
    EXPECT_EQ(PasswordOf(Load()->GetList().back()->m_applicable.Get()), u"2468");

    secret.m_isShared = false;
    presets->Store();
    EXPECT_FALSE(published(1));
}

TEST_F(Presets, SharedOnesAreFoundWhereTheQueueWorksOffline) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Team", kTwoSided).m_isShared = true;
    presets->Store();
    control.Variant(u"c1", u"offline");
    // The printer has to be loaded again to take on the variant in which its queue works offline.
    printer.Load();
    // Team is last in the list, since Save appended it. It is deleted and the list stored, yet the
    // reload shows it again, so it comes from the shared copy written before the queue went
    // offline.
    presets->Remove(*presets->GetList().back());
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential", "Team"));
}

class PresetFiles : public Presets {
protected:
    // Drive C stands for the temporary folder, so kPath in the tests and mine.qtx in ReadFile are
    // the same file.
    PresetFiles() { machine->drives[u'c'].folder = folder.Path(); }
    std::string ReadFile() {
        std::ifstream file(folder.Path("mine.qtx"));
        return {std::istreambuf_iterator<char>(file), {}};
    }
    TemporaryFolder folder;
    static constexpr const char16_t* kPath = u"C:\\mine.qtx";
};

TEST_F(PresetFiles, CarryTheUsersPresets) {
    std::unique_ptr<CPresetData> presets = Load();
    // The name and description hold characters that mean something in XML, along with brackets, a
    // comma and a percent sign, to show that they survive the way through the file.
    CPreset& mine = Save(*presets, u"A & B (two_sided), 50 %", kTwoSided);
    mine.m_description = u"For <everyone>";
    PutPassword(*mine.m_applicable.Get(), u"2468");
    ASSERT_EQ(presets->ExportToFile(kPath), ERROR_SUCCESS);
    // Draft is read-only and belongs to the model, so it is left out of the file.
    EXPECT_THAT(ReadFile(), Not(HasSubstr("Draft")));
    // The list already holds what the file brings, so the import adds no doubles: four presets of
    // the model and Mine make five.
    EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
    EXPECT_EQ(presets->GetList().size(), 5u);

    // Mine was never stored, so a fresh load has four presets and the fifth must come from the
    // file.
    presets = Load();
    EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
    ASSERT_EQ(presets->GetList().size(), 5u);
    const CPreset& read = *presets->GetList().back();
    EXPECT_EQ(read.m_name, u"A & B (two_sided), 50 %");
    EXPECT_EQ(read.m_description, u"For <everyone>");
    EXPECT_EQ(ReadWords(*read.m_applicable.Get(), kFeatureDuplex)[0], 1);
    EXPECT_EQ(PasswordOf(read.m_applicable.Get()), u"");
    EXPECT_EQ(presets->ExportToFile(u"C:\\nowhere\\mine.qtx"), ERROR_PATH_NOT_FOUND);
}

TEST_F(PresetFiles, FromElsewhereDoNoHarm) {
    struct Case {
        const char* file;
        PresetImport result;
    };
    // A hundred bytes are fewer than a DEVMODEW has, so this text decodes well but can't hold
    // settings.
    const std::string shortSettings = EncodeBase64(std::string(100, '\1').data(), 100);
    const std::string damaged =
        "<Presets><Preset ID='A'><Devmode>" + shortSettings +
        "</Devmode></Preset><Preset ID='B'><Devmode/></Preset><Preset ID='C'/></Presets>";
    // In the damaged file preset A has settings that are too short, B has empty ones and C has
    // none. The file as a whole still counts as done, but nothing is added and the list stays at
    // four.
    for (const Case& each : std::initializer_list<Case>{
             {"<Presets TYPE='2'><Preset ID='A'/></Presets>", PresetImport::OtherDriver},
             {"<Presets TYPE='9'><Preset ID='A'/></Presets>", PresetImport::UnknownDriver},
             {"<Presets TYPE='x'/>", PresetImport::UnknownDriver},
             {damaged.c_str(), PresetImport::Done},
             {"<Presets", PresetImport::Unreadable},
             {"", PresetImport::Unreadable}}) {
        folder.Write("mine.qtx", each.file);
        std::unique_ptr<CPresetData> presets = Load();
        EXPECT_EQ(presets->ImportFromFile(kPath), each.result) << each.file;
        EXPECT_EQ(presets->GetList().size(), 4u) << each.file;
    }
}

// --- Comparing and fitting ---

TEST_F(Presets, TheOneInUseIsFoundAtTheStart) {
    const std::unique_ptr<CPresetData> presets = Load();
    EXPECT_TRUE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->GetSelectedIndex(), 0);
    // Handout's own settings lead to Handout, index 2, so the selection moves away from 0 before
    // the next step expects it back there.
    EXPECT_TRUE(presets->SelectStartupPreset(presets->GetPreset(2)->m_applicable.Get()));
    EXPECT_EQ(presets->GetSelectedIndex(), 2);

    // Without what makes it special, a preset looks like the usual settings.
    presets->GetPreset(3)->SetDevMode(settings.Get());
    // Confidential now equals the usual settings as well but is marked as incompatible, so the
    // match has to be index 0.
    presets->GetPreset(3)->m_isCompatible = false;
    EXPECT_TRUE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->GetSelectedIndex(), 0);

    // No preset has 2 as its duplex word, so the search fails and the selection becomes -1.
    PutWords(*settings.Get(), {kFeatureDuplex, {2}});
    EXPECT_FALSE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->GetSelectedIndex(), -1);
}

// A preset may come from a printer with a duplex unit or from one without.
TEST_F(PresetFiles, PrintTwoSidedAsThisPrinterDoes) {
    std::unique_ptr<CPresetData> presets = Load();
    CPreset& manual = Save(*presets, u"By hand", {kFeatureDuplex, {1}});
    // The preset says that its printer had no duplex unit, so its manual mode 2 counts and the 1
    // in its duplex word does not.
    PutWords(*manual.m_applicable.Get(), {kFeatureDuplexUnit, {0}});
    PutWords(*manual.m_applicable.Get(), {kFeatureDuplexManual, {2}});
    presets->Store();
    EXPECT_EQ(presets->ExportToFile(kPath), ERROR_SUCCESS);
    for (const WORD hasUnit : {1, 0}) {
        PutWords(*settings.Get(), {kFeatureDuplexUnit, {hasUnit}});
        PutWords(*settings.Get(), {kFeatureAutoConfiguration, {0}});
        // The changed unit is stored and reported to the printer before the reload, because
        // presets are fitted to the printer when they are loaded.
        settings->StorePrinterData(true);
        printer.PrinterDataStored(settings.Get());
        presets = Load();
        // The first pass looks at presets from the registry. It removes them, and the import at
        // its end supplies those for the second pass.
        for (const bool isImported : {false, true}) {
            SCOPED_TRACE(testing::Message() << "unit " << hasUnit << ", imported " << isImported);
            for (const auto& [name, mode] : {std::pair{u"Handout", 1}, {u"By hand", 2}}) {
                const CPreset& preset = *presets->FindPreset(name);
                IDevMode& read = *preset.m_applicable.Get();
                // The mode moves to the word that suits the printer. By hand gives duplex 2 and
                // manual 0 with a unit, and duplex 0 and manual 2 without one.
                EXPECT_EQ(ReadWords(read, kFeatureDuplex)[0], hasUnit ? mode : 0);
                EXPECT_EQ(ReadWords(read, kFeatureDuplexManual)[0], hasUnit ? 0 : mode);
                presets->Remove(preset);
            }
            EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
        }
    }
}

// What is left of them looks like an ordinary job.
TEST_F(PresetFiles, TellWhatThisPrinterCannotDo) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Stapled", {kFeatureStapler, {2}});
    Save(*presets, u"Private", {kFeaturePrintMode, {kJobPrivate}});
    presets->Store();
    // The file is written while the printer still has both features, so its records are whole and
    // the loss shows only when they are read.
    EXPECT_EQ(presets->ExportToFile(kPath), ERROR_SUCCESS);
    for (const auto& [name, feature] :
         {std::pair{u"Stapled", u"Stapler"}, {u"Private", u"PrintMode"}}) {
        control.RemoveFeature(feature);
        presets = Load();
        for (const bool isImported : {false, true}) {
            SCOPED_TRACE(testing::Message() << ToUtf8(name) << ", imported " << isImported);
            const CPreset* preset = presets->FindPreset(name);
            ASSERT_TRUE(preset);
            EXPECT_FALSE(preset->m_isCompatible);
            // Removed so that the second pass finds the preset from the file and not the one
            // already judged.
            presets->Remove(*preset);
            EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
        }
        // Brings the feature back, so that the next round lacks just its own.
        control.Reset();
    }
}

TEST_F(Presets, OnlyWhatTheModelDoesNotOfferIsReplaced) {
    const CDevModeHolder usual = Settings();
    CustomPaperList papers;
    // With this paper stored, 0x7000 is a size the printer knows, while 0x7001 in the last case is
    // not.
    papers.Add(std::make_unique<PaperSizeData>(PaperSizeData{0x7000, 1500, 1000, u"Card", 0}));
    printer.StoreCustomPaperList(&papers, false);
    // The setting is put into a copy of the usual settings, fitted holds the words expected
    // afterwards, and fits is the expected return value: false as soon as something was replaced.
    struct Case {
        SettingWords setting;
        std::vector<WORD> fitted;
        bool fits;
    };
    // Taken from the second item that the model lists for its stapler, so the first word of that
    // case is on offer and only the 99 beside it is replaced.
    const WORD kind =
        static_cast<WORD>(printer.GetFeatureNode(kFeatureStapler)->GetItems()[1]->GetValue());
    for (const Case& each :
         std::initializer_list<Case>{{{kFeatureStapler, {kind, 99}}, {kind, 0}, false},
                                     {{kFeatureCopySetNumbering, {1, 0}}, {1, 0}, true},
                                     {{kFeatureManualMargin, {0, 99}}, {0, 99}, true},
                                     {{kFeaturePaperSize, {0x7000}}, {0x7000}, true},
                                     {{kFeaturePaperType, {99}}, {0}, false},
                                     {{kFeaturePaperSource, {99}}, {7}, false},
                                     {{kFeatureOutputBin, {99}}, {0}, false},
                                     {{kFeaturePrintOrder, {99}}, {0}, false},
                                     {{kFeatureBookletFinishing, {99}}, {0}, false},
                                     {{kFeaturePaperSize, {0x7001}},
                                      {ReadWords(*usual.Get(), kFeaturePaperSize)[0]},
                                      false}}) {
        // Fitting changes the settings in place, so each case gets a copy of its own.
        const CDevModeHolder foreign(usual->Clone(usual.Get(), kPlainCopy));
        PutWords(*foreign.Get(), each.setting);
        EXPECT_EQ(FitDevModeToConfiguration(&printer, foreign.Get(), usual.Get()), each.fits);
        std::vector<WORD> words = ReadWords(*foreign.Get(), each.setting.id);
        // ReadWords may return more words than a case names; the rest is cut off before comparing.
        words.resize(each.fitted.size());
        EXPECT_EQ(words, each.fitted) << each.setting.id;
    }
}

}  // namespace
