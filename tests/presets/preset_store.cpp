// Presets that outlive the sheet: in the registry, with the printer, and in files.
#include "presets/preset_store.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/finishing_blocks.h"
#include "blocks/job_blocks.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "platform/text/base64.h"
#include "platform/values/registry.h"
#include "presets/preset_matching.h"
#include "presets/preset_record.h"
#include "presets/stored_names.h"
#include "printer/paper_lists.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Gives each test a loaded printer and a way to play through the life of the presets. Load() reads
// a new list from the registry each time, so Store() followed by Load() shows what really was
// written. Changes to a list that wasn't stored are gone with the next Load().
class Presets : public KitTest {
protected:
    Presets() {
        printer.Load();
        for (const DWORD id : {kFeatureDuplex, kFeaturePaperSize, kFeaturePrintMode,
                               kFeatureLayoutOptions, kFeatureTonerSave})
            ids.Add(static_cast<CapabilityType>(id));
    }

    std::unique_ptr<CPresetData> Load() {
        // The settings are made at the first Load() and then kept, so a test can change them
        // between two calls. Save() clones them and therefore needs a Load() before it.
        if (!settings) settings = Settings();
        auto presets = std::make_unique<CPresetData>(&printer, defaults.Get());
        EXPECT_TRUE(presets->LoadFromRegistry(settings.Get(), ids));
        return presets;
    }
    // The first name is usually empty: it belongs to the entry for the last used settings.
    static std::vector<std::string> Names(const CPresetData& presets) {
        std::vector<std::string> names;
        for (const auto& preset : presets.m_presets) names.push_back(ToUtf8(preset->m_name));
        return names;
    }
    // A preset as a user saves it.
    CPreset& Save(CPresetData& presets, const char16_t* name, const SettingWords& setting) {
        // The setting goes into a copy, so that the settings shared by the whole test stay as they
        // were.
        const CDevModeHolder changed(settings->Clone(settings.Get(), 0));
        PutWords(*changed.Get(), setting);
        presets.m_presets.push_back(std::make_unique<CPreset>());
        // The list owns the preset through a pointer, so this reference stays valid when the list
        // grows. It ends when the preset is erased or the list is replaced by another Load().
        CPreset& preset = *presets.m_presets.back();
        preset.m_name = preset.m_storedName = name;
        preset.SetDevMode(changed.Get());
        return preset;
    }
    void TearDown() override {
        // The settings are let go before the base class takes down what they were made with. The
        // member's own destructor would run too late for that.
        settings.Release();
        KitTest::TearDown();
    }

    FeatureIdList ids;
    CDevModeHolder settings;
};

const SettingWords kTwoSided{kFeatureDuplex, {1}};

TEST_F(Presets, BeginWithThoseOfTheModelAndThenAreTheUsers) {
    std::unique_ptr<CPresetData> presets = Load();
    EXPECT_THAT(Names(*presets), ElementsAre("", "Draft", "Handout", "Confidential"));
    // Presets are found by position in these tests: 0 is the last used one, 1 Draft, 2 Handout and
    // 3 Confidential.
    EXPECT_EQ(presets->m_presets[1]->m_icon, 2069);
    EXPECT_TRUE(presets->m_presets[1]->m_isReadOnly);
    EXPECT_FALSE(presets->m_presets[2]->m_isReadOnly);
    EXPECT_TRUE(presets->m_presets[3]->m_showsWarning);
    EXPECT_EQ(presets->m_presets[3]->GetWarningState(&printer, defaults.Get()),
              PresetWarning::SecurePrint);

    Save(*presets, u"Mine", kTwoSided);
    // Handout is erased. Once the list has been stored, the model's presets must not be added
    // again, or Handout would be back after the next Load().
    presets->m_presets.erase(presets->m_presets.begin() + 2);
    presets->Store();
    presets = Load();
    EXPECT_THAT(Names(*presets), ElementsAre("", "Draft", "Confidential", "Mine"));
    EXPECT_EQ(ReadWords(*presets->m_presets[3]->m_applicable.Get(), kFeatureDuplex)[0], 1);

    // The list shrinks from four to two. Store() has to clear the records beyond the new end, or
    // the two dropped presets would come back.
    presets->m_presets.resize(2);
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft"));
}

// Damages the record of Handout, number 2, in several ways. Each time it alone may drop out, and
// the presets stored after it must still be read.
TEST_F(Presets, ADamagedRecordTakesNoOtherAlong) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Mine", kTwoSided);
    presets->Store();
    CRegistryHandler registry(&printer, kPresetSubPath, 0, nullptr);
    registry.SetSection(kPresetSection);
    const std::vector<BYTE> whole = registry.GetBinary(kPresetValue, 2);
    // The cuts fall at the very start, a little further on, and one byte before the end, where all
    // but the last byte of the settings is there.
    for (const std::size_t length : {std::size_t{1}, std::size_t{20}, whole.size() - 1}) {
        registry.SetBinary(kPresetValue, whole.data(), static_cast<DWORD>(length), 2);
        EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Confidential", "Mine")) << length;
    }
    // Settings that claim to be longer than they are.
    std::vector<BYTE> claiming = whole;
    // The settings stand at the end of the record, so their start is found by counting back their
    // size.
    const std::size_t devMode = whole.size() - settings->GetSize();
    // The low byte of dmDriverExtra grows by one, so the settings claim one byte more than the
    // record holds.
    ++claiming[devMode + offsetof(DEVMODEW, dmDriverExtra)];
    registry.SetBinary(kPresetValue, claiming.data(), static_cast<DWORD>(claiming.size()), 2);
    EXPECT_THAT(Names(*Load()), Not(Contains("Handout")));
    // With the whole record back Handout is there again, so its absence was due to the damage and
    // reading had not removed anything for good.
    registry.SetBinary(kPresetValue, whole.data(), static_cast<DWORD>(whole.size()), 2);
    EXPECT_THAT(Names(*Load()), Contains("Handout"));
}

// A list that failed to load is empty or incomplete. Storing it would wipe out the good records,
// so Store() has to leave the registry alone after such a failure.
TEST_F(Presets, AreNotWrittenWhenTheyCouldNotBeRead) {
    Load()->Store();
    CPresetData unread(&printer, defaults.Get());
    // The failure is set just before the call it is meant for, since it strikes the next
    // CreateDevMode and no other.
    control.FailNext(u"CreateDevMode");
    EXPECT_FALSE(unread.LoadFromRegistry(settings.Get(), ids));
    unread.Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential"));
}

TEST_F(Presets, FollowADefaultThatTheyStoodAt) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Mine", kTwoSided);
    presets->Store();
    // Loads the list anew for every value, so the calls after the registry was changed see the
    // effect of that change.
    const auto tonerSave = [&](int index) {
        return ReadWords(*Load()->m_presets[index]->m_applicable.Get(), kFeatureTonerSave)[0];
    };
    const WORD before = tonerSave(4);
    const WORD draft = tonerSave(1);

    // As if toner had been saved by default when the presets were stored.
    const CDevModeHolder old(AcquireDefaultDevMode(&printer));
    old->DoInit(kFeatureDefaultDEVMODE);
    // The old default is given the very value that Draft has. Draft then looks as if it had just
    // stood at the default, while Mine differs from it.
    PutWords(*old.Get(), {kFeatureTonerSave, {draft}});
    CRegistryHandler registry(&printer, kPresetSubPath, 0, nullptr);
    registry.SetSection(kPresetSection);
    registry.SetBinary(kOldDefaultsValue, old->GetDevModePtr(), old->GetSize());
    // If both values were equal, the two checks below would hold without anything having been
    // adjusted.
    EXPECT_NE(before, draft);
    // Draft follows the default to its present value. Mine already had that one and keeps it.
    EXPECT_EQ(tonerSave(1), before);
    EXPECT_EQ(tonerSave(4), before);
}

// --- What others can read ---

void PutPassword(IDevMode& settings, const char16_t* password) {
    // The whole block is read, changed and written back, so that its other fields keep their
    // values.
    auto job = ReadBlock<PrintModeData>(&settings, kFeaturePrintMode);
    job.Mode = kJobPrivate;
    SetFieldText(job.Password, password);
    WriteBlock(&settings, kFeaturePrintMode, job);
}

std::u16string PasswordOf(IDevMode* settings) {
    // The text is copied into a string of its own, because the block it is read from is gone at
    // the end of this statement.
    return std::u16string(
        FieldText(ReadBlock<PrintModeData>(settings, kFeaturePrintMode).Password));
}

TEST_F(Presets, SharedOnesStandWithThePrinterWithoutPasswords) {
    std::unique_ptr<CPresetData> presets = Load();
    // The reference is used again after Store(), which is possible because this list is kept and
    // the checks load others beside it.
    CPreset& secret = Save(*presets, u"Secret", kTwoSided);
    PutPassword(*secret.m_applicable.Get(), u"2468");
    secret.m_isShared = true;
    presets->Store();

    const CPrinterRegistryHandler reading(&printer, false);
    CPrinterRegistryHandler printerData(&printer, false);
    // Reads the record from the printer's data at each call, so the last check sees what the
    // second Store() left there.
    const auto published = [&](int index) {
        return ReadPresetRecord(printerData.GetBinary(GetPresetValueName(index).c_str()));
    };
    // The shared ones are numbered among themselves: Draft is 0 and Secret is 1, although Secret
    // is the fifth in the user's list. The test stops here if one can't be read, as both are used
    // below.
    ASSERT_TRUE(published(0) && published(1));
    EXPECT_EQ(published(0)->name, u"Draft");
    EXPECT_EQ(published(1)->name, u"Secret");
    const CDevModeHolder copy(CreateDevMode(&printer, published(1)->GetDevMode(), false));
    EXPECT_EQ(PasswordOf(copy.Get()), u"");
    // The password is left out of the shared copy only. The user's own preset still has it.
    EXPECT_EQ(PasswordOf(Load()->m_presets.back()->m_applicable.Get()), u"2468");

    secret.m_isShared = false;
    presets->Store();
    // A preset that is no longer shared has to disappear from the printer's data too, not just
    // stop being updated.
    EXPECT_FALSE(published(1));
}

TEST_F(Presets, SharedOnesAreFoundWhereTheQueueWorksOffline) {
    std::unique_ptr<CPresetData> presets = Load();
    Save(*presets, u"Team", kTwoSided).m_isShared = true;
    presets->Store();
    control.Variant(u"c1", u"offline");
    // The printer is loaded again so that it takes up the offline variant. Team was shared before
    // that.
    printer.Load();
    // Team is taken out of the user's own list. If it is still found afterwards, it comes from
    // what was shared earlier.
    presets->m_presets.pop_back();
    presets->Store();
    EXPECT_THAT(Names(*Load()), ElementsAre("", "Draft", "Handout", "Confidential", "Team"));
}

class PresetFiles : public Presets {
protected:
    // Drive C leads to the temporary folder, so kPath and the file that ReadFile() opens directly
    // are the same.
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
    // The name and the description contain characters that have a meaning of their own in XML, and
    // both must come back unchanged.
    CPreset& mine = Save(*presets, u"A & B (two_sided), 50 %", kTwoSided);
    mine.m_description = u"For <everyone>";
    PutPassword(*mine.m_applicable.Get(), u"2468");
    ASSERT_TRUE(presets->ExportToFile(kPath));
    // Draft came with the model and is read-only, so it isn't written to the file.
    EXPECT_THAT(ReadFile(), Not(HasSubstr("Draft")));
    EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
    // Importing into the list that the file came from adds nothing: four presets of the model and
    // the user's one make five, before and after.
    EXPECT_EQ(presets->m_presets.size(), 5u);

    // The list was not stored, so this Load() brings back the model's four. The fifth one below
    // can only come from the file.
    presets = Load();
    EXPECT_EQ(presets->ImportFromFile(kPath), PresetImport::Done);
    ASSERT_EQ(presets->m_presets.size(), 5u);
    const CPreset& read = *presets->m_presets.back();
    EXPECT_EQ(read.m_name, u"A & B (two_sided), 50 %");
    EXPECT_EQ(read.m_description, u"For <everyone>");
    EXPECT_EQ(ReadWords(*read.m_applicable.Get(), kFeatureDuplex)[0], 1);
    EXPECT_EQ(PasswordOf(read.m_applicable.Get()), u"");
    EXPECT_FALSE(presets->ExportToFile(u"C:\\nowhere\\mine.qtx"));
}

// Whatever a file contains, the import has to answer with a result and leave the four presets as
// they are.
TEST_F(PresetFiles, FromElsewhereDoNoHarm) {
    struct Case {
        const char* file;
        PresetImport result;
    };
    // These 100 bytes can be decoded, but they are too short to be settings.
    const std::string shortSettings = EncodeBase64(std::string(100, '\1').data(), 100);
    // Three presets without usable settings: the first has too few bytes, the second an empty
    // element and the third none at all. The file itself is well formed, so the result is Done,
    // yet none of them is added.
    const std::string damaged =
        "<Presets><Preset ID='A'><Devmode>" + shortSettings +
        "</Devmode></Preset><Preset ID='B'><Devmode/></Preset><Preset ID='C'/></Presets>";
    for (const Case& each : std::initializer_list<Case>{
             {"<Presets TYPE='2'><Preset ID='A'/></Presets>", PresetImport::OtherDriver},
             {"<Presets TYPE='9'><Preset ID='A'/></Presets>", PresetImport::UnknownDriver},
             {"<Presets TYPE='x'/>", PresetImport::UnknownDriver},
             {damaged.c_str(), PresetImport::Done},
             {"<Presets", PresetImport::Unreadable},
             {"", PresetImport::Unreadable}}) {
        folder.Write("mine.qtx", each.file);
        // Every case begins with a new list, so that one file can't affect the count of the next.
        std::unique_ptr<CPresetData> presets = Load();
        EXPECT_EQ(presets->ImportFromFile(kPath), each.result) << each.file;
        EXPECT_EQ(presets->m_presets.size(), 4u) << each.file;
    }
}

// --- Comparing and fitting ---

TEST_F(Presets, TheOneInUseIsFoundAtTheStart) {
    const std::unique_ptr<CPresetData> presets = Load();
    EXPECT_TRUE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->m_selected, 0);
    // Looks with the settings of Handout and must find its position, 2, instead of staying with
    // the last used ones.
    EXPECT_TRUE(presets->SelectStartupPreset(presets->m_presets[2]->m_applicable.Get()));
    EXPECT_EQ(presets->m_selected, 2);

    // Without what makes it special, a preset looks like the usual settings.
    presets->m_presets[3]->SetDevMode(settings.Get());
    // Confidential now has exactly the settings that are looked for, but it is marked as
    // incompatible and so is no candidate. The entry at 0 is the one to be found.
    presets->m_presets[3]->m_isCompatible = false;
    EXPECT_TRUE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->m_selected, 0);

    // No preset has duplex at 2. The result is then false and the selection -1, not the one left
    // from the call before.
    PutWords(*settings.Get(), {kFeatureDuplex, {2}});
    EXPECT_FALSE(presets->SelectStartupPreset(settings.Get()));
    EXPECT_EQ(presets->m_selected, -1);
}

TEST_F(Presets, OnlyWhatTheModelDoesNotOfferIsReplaced) {
    const CDevModeHolder usual = Settings();
    CustomPaperList papers;
    // Paper 0x7000 becomes known to the printer here, while 0x7001 stays unknown. The two cases
    // below differ in nothing else.
    papers.Add(std::make_unique<PaperSizeData>(PaperSizeData{0x7000, 1500, 1000, u"Card", 0}));
    printer.StoreCustomPaperList(&papers, false);
    struct Case {
        SettingWords setting;
        std::vector<WORD> fitted;
        bool fits;
    };
    // The value is taken from the model's own list, so it is certain to be offered.
    const WORD kind =
        static_cast<WORD>(printer.GetFeatureNode(kFeatureStapler)->GetItems()[1]->GetValue());
    // In the first case the stapler keeps its valid first word and just the 99 becomes 0. The
    // known paper stays as it is, and the unknown one gives way to the usual paper.
    for (const Case& each :
         std::initializer_list<Case>{{{kFeatureStapler, {kind, 99}}, {kind, 0}, false},
                                     {{kFeaturePaperSize, {0x7000}}, {0x7000}, true},
                                     {{kFeaturePaperSize, {0x7001}},
                                      {ReadWords(*usual.Get(), kFeaturePaperSize)[0]},
                                      false}}) {
        const CDevModeHolder foreign(usual->Clone(usual.Get(), 0));
        PutWords(*foreign.Get(), each.setting);
        // The result is true only if nothing had to be replaced.
        EXPECT_EQ(FitDevModeToConfiguration(&printer, foreign.Get(), usual.Get()), each.fits);
        std::vector<WORD> words = ReadWords(*foreign.Get(), each.setting.id);
        // A block can have more words than the case names, so just as many are compared as are
        // expected.
        words.resize(each.fitted.size());
        EXPECT_EQ(words, each.fitted) << each.setting.id;
    }
}

}  // namespace
