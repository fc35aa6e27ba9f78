// Overlay files and form files: lists, dialogs, and what happens to the files themselves.
#include "blocks/field_text.h"
#include "features/watermark/overlay_list.h"
#include "platform/files/file_access.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The pages in these tests show one feature each, hence the fixed 0.
int Id(int localId) {
    return FeatureShelf::Control(0, localId);
}
const int kCombo = Id(13);

// In the dialog.
enum { kFiles = 12, kCallOff, kCreate, kLoad, kDelete, kStatus = 18, kConfirm };

// Tests queue what the user does, then call Edit, which runs the page and plays the queue. Drive c
// is a temporary folder, so one.ovs and two.ovs are real files that a test may lose.
class Overlays : public KitTest {
protected:
    Overlays() {
        machine->drives[u'c'] = {folder.Path(), true};
        folder.Write("one.ovs", "1");
        folder.Write("two.ovs", "2");
    }
    void Store(const std::vector<std::u16string>& paths) { list.Save(paths); }
    std::vector<std::string> Stored() {
        std::vector<std::string> paths;
        for (const std::u16string& path : list.Load({})) paths.push_back(ToUtf8(path));
        return paths;
    }
    // Also true for a folder, which TheFolderIsRemembered relies on.
    static bool Exists(LPCWSTR path) { return PathFileExistsW(path) != 0; }

    // The setting afterwards: "1 ask c:\one.ovs".
    std::string Edit(const OverlayData& overlay = {}) {
        const CDevModeHolder settings = Settings();
        // The overlay has to be in the settings before the page is run on them.
        WriteBlock(settings.Get(), kFeatureOverlay, overlay);
        ScriptedPage page(printer, *settings.Get(), {kFeatureOverlay});
        // Comes after the steps that the test has queued, and closes the page. A test that opens
        // the dialog must therefore queue an OK or Cancel of its own for it.
        user.Ok();
        EXPECT_TRUE(page.Run());
        // A step left over would mean that the page closed before the script was through.
        EXPECT_TRUE(user.AllUsed());
        // Kept in a member, because the page ends with this call.
        reports = page.TakeReports();
        const auto now = ReadBlock<OverlayData>(settings.Get(), kFeatureOverlay);
        return std::to_string(now.Mode) + (now.Confirm ? " ask " : " ") +
               ToUtf8(FieldText(now.Path));
    }
    // This only queues the choice; the dialog opens once Edit runs the page.
    void OpenDialog() { user.Choose(kCombo, u"Edit the list…"); }

    TemporaryFolder folder;
    OverlayList list{&printer, 0};
    std::vector<std::string> reports;
};

TEST_F(Overlays, AreChosenFromTheUsersList) {
    // There is no file gone.ovs, so its entry must not get a row, although it is in the stored
    // list.
    Store({u"c:\\gone.ovs", u"c:\\one.ovs", u"c:\\two.ovs"});
    user.Do([] { EXPECT_EQ(RowsOf(kCombo).size(), 4u) << "none, two files and the dialog"; });
    user.Choose(kCombo, u"two.ovs");
    EXPECT_EQ(Edit(), "1 c:\\two.ovs");
    EXPECT_THAT(reports, ElementsAre("Overlay: Printed over an overlay: two.ovs, Ask before each "
                                     "job: Off"));
    user.Choose(kCombo, u"None");
    // None clears the path but keeps the wish to be asked: mode 1 with the flag set becomes "0 ask
    // " with nothing behind it.
    EXPECT_EQ(Edit({kOverlayLoad, 1, u"C:\\ONE.ovs"}), "0 ask ");
}

TEST_F(Overlays, EachLanguageHasItsOwn) {
    Store({u"c:\\one.ovs"});
    // The second argument is the language; the list of the fixture is that of language 0.
    OverlayList(&printer, 1).Save({u"c:\\two.ovs"});
    for (const auto& [language, file] : {std::pair(1, u"two.ovs"), std::pair(0, u"one.ovs")}) {
        const CDevModeHolder settings = Settings();
        PutWords(*settings.Get(), {kFeatureEmulationLanguage, {static_cast<WORD>(language)}});
        ScriptedPage page(printer, *settings.Get(), {kFeatureOverlay});
        // Row 0 is None, so the first file of the language is in row 1.
        user.Do([file] { EXPECT_EQ(RowsOf(kCombo).at(1).text, file); });
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
}

// Nothing happens to a file before OK.
TEST_F(Overlays, TheNextJobCanBecomeOne) {
    // Three rounds: a new overlay is called off and the dialog cancelled, called off and
    // confirmed, and at last confirmed as it is.
    Store({u"c:\\one.ovs", u"c:\\two.ovs"});
    OpenDialog();
    // Answers are queued before the click that asks for them, since the click doesn't return until
    // its boxes are closed.
    user.AnswerFile(u"c:\\one.ovs");
    user.AnswerBox(IDYES);  // replace it?
    user.Click(kCreate);
    user.Do([] {
        EXPECT_EQ(TextOf(kStatus), u"Saved as an overlay\r\nc:\\one.ovs");
        EXPECT_EQ(RowsOf(kFiles).size(), 3u);
        EXPECT_FALSE(IsEnabled(kFiles) || IsEnabled(kLoad) || IsEnabled(kDelete));
        EXPECT_FALSE(IsShown(kCreate));
    });
    user.AnswerBox(IDYES);
    user.Click(kCallOff);
    // Calling off doesn't go back to one.ovs, whose replacement was agreed to, but leaves two.ovs
    // chosen.
    user.Do([] { EXPECT_EQ(TextOf(kStatus), u"Printed over an overlay\r\nc:\\two.ovs"); });
    user.Cancel();
    EXPECT_EQ(Edit(), "0 ");
    EXPECT_THAT(Stored(), ElementsAre("c:\\one.ovs", "c:\\two.ovs"));

    OpenDialog();
    user.AnswerFile(u"c:\\one.ovs");
    user.AnswerBox(IDYES);
    user.Click(kCreate);
    user.AnswerBox(IDYES);
    user.Click(kCallOff);
    user.Ok();
    EXPECT_EQ(Edit(), "1 c:\\two.ovs");
    // The replacement was called off before OK, so the old file must survive.
    EXPECT_TRUE(Exists(u"c:\\one.ovs"));

    OpenDialog();
    user.AnswerFile(u"c:\\one.ovs");
    user.AnswerBox(IDYES);
    user.Click(kCreate);
    user.Ok();
    user.Do([] { EXPECT_EQ(RowsOf(kCombo).size(), 2u) << "only the dialog can call it off"; });
    EXPECT_EQ(Edit(), "2 c:\\one.ovs");
    // This time OK confirms the replacement, and the old file goes at once, before a job has
    // written the new one.
    EXPECT_FALSE(Exists(u"c:\\one.ovs"));
}

// The last job has made it, or a ticket names just any file.
TEST_F(Overlays, AFileThatSettingsAreToMakeStays) {
    // The dialog is opened and closed without a change. Only a choice made in it may delete the
    // file, not a mode 2 that was there before.
    OpenDialog();
    user.Ok();
    EXPECT_EQ(Edit({kOverlayCreate, 0, u"c:\\one.ovs"}), "2 c:\\one.ovs");
    EXPECT_TRUE(Exists(u"c:\\one.ovs"));
}

TEST_F(Overlays, AFailingRegistryCostsNone) {
    Store({u"c:\\one.ovs", u"", u"c:\\two.ovs"});
    machine->registryFaults.writes = true;
    // All writes fail here, so this must leave the three stored entries alone.
    Store({u"c:\\two.ovs"});
    machine->registryFaults = {};

    machine->registryFaults
        .reads[u"UI" + std::u16string(printer.GetConfigurationKey()) + u"OverlayZQLData1"] = true;
    // Reading stops at the entry that fails, and two.ovs, which comes later, isn't seen.
    EXPECT_THAT(Stored(), ElementsAre("c:\\one.ovs"));
    machine->registryFaults = {};
    Store({u"c:\\one.ovs"});
    // The list was last loaded without two.ovs, so saving it can't mean that two.ovs is to go. The
    // empty entry stored above isn't listed.
    EXPECT_THAT(Stored(), ElementsAre("c:\\one.ovs", "c:\\two.ovs"));
}

TEST_F(Overlays, FilesAreAddedAndDeleted) {
    OpenDialog();
    // The list is empty at first, so there is nothing to delete or to ask about.
    user.Do([] { EXPECT_FALSE(IsEnabled(kDelete) || IsEnabled(kConfirm)); });
    for (const LPCWSTR path : {u"c:\\one.ovs", u"c:\\two.ovs"}) {
        user.AnswerFile(path);
        user.Click(kLoad);
    }
    // Both entries are removed, with a question for each.
    for (int i = 0; i < 2; ++i) {
        user.AnswerBox(IDYES);
        user.Click(kDelete);
    }
    user.AnswerFile(u"c:\\two.ovs");  // it was deleted by mistake
    user.Click(kLoad);
    user.Click(kConfirm);
    user.Ok();
    EXPECT_EQ(Edit(), "1 ask c:\\two.ovs");
    EXPECT_FALSE(Exists(u"c:\\one.ovs"));
    // Files are deleted at OK, and by then this one is in the list again.
    EXPECT_TRUE(Exists(u"c:\\two.ovs"));
    EXPECT_THAT(Stored(), ElementsAre("c:\\two.ovs"));
}

// Settings of another user, or from a ticket.
TEST_F(Overlays, AFileThatTheListLacksIsShown) {
    // The fixture stores no list, so the row comes from the settings alone.
    user.Do([] { EXPECT_EQ(SelectedText(kCombo), u"one.ovs"); });
    Edit({kOverlayLoad, 0, u"c:\\one.ovs"});
    user.Do([] { EXPECT_EQ(SelectedRow(kCombo), -1) << "its file is gone"; });
    // With no row selected, OK must leave the path as it was and report no change.
    EXPECT_EQ(Edit({kOverlayLoad, 0, u"c:\\gone.ovs"}), "1 c:\\gone.ovs");
    EXPECT_THAT(reports, IsEmpty());
}

TEST_F(Overlays, TheFolderIsRemembered) {
    EXPECT_EQ(list.GetEntryDir(), u"c:\\FormOver");
    EXPECT_TRUE(Exists(u"c:\\FormOver"));
    folder.Write("letters/head.ovs", "1");
    OpenDialog();
    user.AnswerFile(u"c:\\letters\\head.ovs");
    user.Click(kLoad);
    user.Cancel();
    Edit();
    // The folder is kept although the dialog was cancelled.
    EXPECT_EQ(list.GetEntryDir(), u"c:\\letters");
    EXPECT_EQ(user.ShownFileDialogs().at(0).initialFolder, u"c:\\FormOver");
    // The filter has a zero between its two parts. With the length given, 16 + 1 + 5 = 22, the
    // string doesn't end there.
    EXPECT_EQ(user.ShownFileDialogs().at(0).filter, std::u16string(u"Overlays (*.OVS)\0*.OVS", 22));
}

TEST_F(Overlays, AJobCanBecomeAForm) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureOutputForm});
    user.Do([] { EXPECT_FALSE(IsEnabled(Id(13))); });
    user.Click(Id(11));
    user.AnswerFile(u"c:\\bill.fom");
    user.Click(Id(13));
    // Leaving the file dialog without a choice keeps the name and makes no report: there are three
    // reports for switching on, naming and switching off.
    user.CancelFile();
    user.Click(Id(13));
    user.Do([] { EXPECT_EQ(TextOf(Id(12)), u"c:\\bill.fom"); });
    user.Click(Id(11));
    user.Do([] { EXPECT_FALSE(IsEnabled(Id(13))); });
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(page.TakeReports(),
                ElementsAre("OutputForm: On", "OutputForm: On: c:\\bill.fom", "OutputForm:"));
    const auto form = ReadBlock<OutputFormData>(settings.Get(), kFeatureOutputForm);
    EXPECT_EQ(FieldText(form.Path), u"c:\\bill.fom") << "the name waits for the next time";
    using namespace std::string_literals;
    // The suffix keeps the zeros inside the literal, where a plain pointer would end at the first.
    EXPECT_EQ(user.ShownFileDialogs().at(0).filter, u"Forms (*.FOM)\0*.FOM\0All files (*.*)\0*.*"s);
}

}  // namespace
