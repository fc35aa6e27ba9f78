// The watermark of a document: chosen from the user's list, and the dialog that keeps the list.
#include "blocks/field_text.h"
#include "core/registry.h"
#include "features/watermark/watermark_dialog.h"
#include "features/watermark/watermark_list.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const int kWatermark = FeatureShelf::Control(0, 13);

// The list is in the registry, apart from the settings of a document. Tests fill it with Store,
// run a page or the dialog, and compare both as lines from Describe.
class Watermarks : public KitTest {
protected:
    // A fixed set of fonts, so that the choice of a face doesn't depend on the machine.
    Watermarks() { machine->fonts = {u"Arial", u"DejaVu Sans", u"DejaVu Serif"}; }

    // "Sample 200 at 30, ff, 1, Arial" for size, angle, colour, style and font.
    static std::string Describe(const WatermarkData& watermark) {
        // Even four numbers of full length need no more than 53 characters with the closing zero.
        char numbers[60];
        std::snprintf(numbers, sizeof numbers, " %d at %d, %x, %d, ", watermark.FontSize,
                      watermark.Angle, watermark.Color, watermark.Style);
        return ToUtf8(FieldText(watermark.Text)) + numbers + ToUtf8(FieldText(watermark.Face)) +
               (watermark.FirstPageOnly ? ", first page" : "");
    }
    std::vector<std::string> Stored() {
        std::vector<std::string> lines;
        for (const WatermarkData& watermark : ListWatermarks(&printer))
            lines.push_back(Describe(watermark));
        return lines;
    }
    void Store(std::initializer_list<LPCWSTR> texts) {
        std::vector<WatermarkData> watermarks;
        for (const LPCWSTR text : texts) {
            // The text is a field of fixed size, so it is filled in after the rest.
            watermarks.push_back({100, 45, 0, 0, 0x808080, u"", u"Arial", 1});
            SetFieldText(watermarks.back().Text, text);
        }
        // The last argument is the list as it can be read now. Saving uses it to tell entries that
        // were removed from entries that couldn't be seen.
        SaveWatermarkList(&printer, watermarks, ListWatermarks(&printer));
    }
};

// --- On the page ---

TEST_F(Watermarks, AreChosenFromTheUsersList) {
    Store({u"<draft>", u"Mine"});
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureWatermark});
    user.Do([] {
        // None, the two stored ones, and the row that opens the dialog.
        EXPECT_EQ(RowsOf(kWatermark).size(), 4u);
        EXPECT_EQ(SelectedText(kWatermark), u"None");
    });
    user.OpenCombo(kWatermark);
    user.Highlight(kWatermark, u"Mine");
    // Resting on a row shows it as a trial, which is reported with a question mark. Escape takes
    // it back with an empty report, and only the choice after it is reported with a colon.
    user.Rest();
    user.Press(VK_ESCAPE);
    user.Choose(kWatermark, u"Draft");
    user.Ok();
    EXPECT_TRUE(page.Run());
    const std::string look =
        ", Colour: Grey, Shade: Medium, First page only: Off, Angle: 45 degrees, Size: 100, "
        "Style: Regular, Font: Arial";
    EXPECT_THAT(page.TakeReports(),
                ElementsAre("Watermark? Mine" + look, "Watermark?", "Watermark: Draft" + look));
    const auto chosen = ReadBlock<WatermarkData>(settings.Get(), kFeatureWatermark);
    // The row says "Draft", but the setting must keep the key in angle brackets.
    EXPECT_EQ(FieldText(chosen.Text), u"<draft>") << "each language has its own text";
}

// Tickets bring what was printed, and other programs' watermarks.
TEST_F(Watermarks, AreFoundByWhatTheyPrint) {
    Store({u"<draft>", u"Mine", u"<copy>", u"COPY"});
    for (const auto& [text, row] : {std::pair(u"DRAFT", 1), std::pair(u"Mine", 2),
                                    std::pair(u"mine", -1), std::pair(u"COPY", 4)}) {
        const CDevModeHolder settings = Settings();
        // Apart from the text everything is zero, unlike the stored ones, so a match shows that
        // the text alone decides.
        WatermarkData watermark{};
        SetFieldText(watermark.Text, text);
        WriteBlock(settings.Get(), kFeatureWatermark, watermark);
        ScriptedPage page(printer, *settings.Get(), {kFeatureWatermark});
        user.Do([row] { EXPECT_EQ(SelectedRow(kWatermark), row); });
        user.Ok();
        EXPECT_TRUE(page.Run());
        // Finding a row is no change, even though the look differs from that of the stored one.
        EXPECT_THAT(page.TakeReports(), IsEmpty());
    }
}

TEST_F(Watermarks, TheLastRowOpensTheDialog) {
    Store({u"Mine"});
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureWatermark});
    user.Choose(kWatermark, u"Edit the list…");
    user.PickRow(12, u"Mine");
    user.Click(u"First page only");
    // Closes the dialog. The changed watermark goes into the list and onto the document, as the
    // last check shows.
    user.Ok();
    user.Do([] { EXPECT_EQ(SelectedText(kWatermark), u"Mine"); });
    user.Choose(kWatermark, u"Edit the list…");  // too soon: the list repeats itself
    user.Wait(100);
    user.Choose(kWatermark, u"Edit the list…");
    user.Cancel();
    user.Ok();
    EXPECT_TRUE(page.Run());
    // One report for the first visit; the cancelled second one adds none.
    EXPECT_EQ(page.TakeReports().size(), 1u);
    EXPECT_EQ(Describe(ReadBlock<WatermarkData>(settings.Get(), kFeatureWatermark)),
              "Mine 100 at 45, 808080, 0, Arial, first page");
}

// --- The dialog ---

enum { kList = 12, kAdd, kUpdate, kDelete, kMessage = 17, kFlat = 20, kTurned = 22, kAngle = 23 };
enum { kFace = 28, kStyle = 30, kColor = 32, kSize = 34, kShade = 38 };

void ExpectButtons(ScriptedUser& user, bool add, bool update, bool remove) {
    // The check runs later, when the dialog plays the script, so the values are captured as
    // copies.
    user.Do([=] {
        EXPECT_EQ(IsEnabled(kAdd), add);
        EXPECT_EQ(IsEnabled(kUpdate), update);
        EXPECT_EQ(IsEnabled(kDelete), remove);
    });
}

struct Editing {
    // Becomes part of the test's name, so only letters, digits and underscores will do.
    std::string name;
    std::function<void(ScriptedUser&)> act;  // with "Draft", "One" and "Two", which is chosen
    std::vector<std::string> stored;         // none: as before
    // The document's watermark after the dialog, as Describe writes it.
    std::string chosen;
};

// GoogleTest finds this by the type of its argument, so it must stay in the same namespace as
// Editing. Without it, failures would show the raw bytes of a row.
void PrintTo(const Editing& editing, std::ostream* out) {
    *out << editing.name;
}

constexpr const char* kDraftLine = "<draft> 100 at 45, 808080, 0, Arial";
constexpr const char* kOneLine = "One 100 at 45, 808080, 0, Arial";
constexpr const char* kTwoLine = "Two 100 at 45, 808080, 0, Arial";

// Adds the parameter to the fixture, so that the rows of kEditings share Store and Stored with the
// tests above.
class WatermarkDialog : public Watermarks, public testing::WithParamInterface<Editing> {};

TEST_P(WatermarkDialog, KeepsTheList) {
    Store({u"<draft>", u"One", u"Two"});
    const CDevModeHolder settings = Settings();
    std::vector<WatermarkData> watermarks = ListWatermarks(&printer);
    // A copy of Two, taken before the insertion below moves the entries.
    WatermarkData chosen = watermarks.back();
    // The entry in front is what the None row stands for. Its size of 120 tells it apart from the
    // stored ones, which have 100.
    watermarks.insert(watermarks.begin(), {120, 45, 0, 0, 0x808080, u"", u"Arial", 1});
    // Only queues the steps. This has to come before Run, which doesn't return until the dialog is
    // closed.
    GetParam().act(user);
    CWatermarkDlg(&printer, watermarks, chosen, *settings.Get()).Run();
    EXPECT_TRUE(user.AllUsed());
    EXPECT_EQ(Describe(chosen), GetParam().chosen);
    // Read from the registry again, so this shows what was really saved and not what the dialog
    // was given.
    EXPECT_EQ(Stored(), GetParam().stored);
}

const Editing kEditings[] = {
    {"ANewTextIsAdded",
     [](ScriptedUser& user) {
         // Two is chosen and unchanged: there is nothing to add or update, but it can be deleted.
         ExpectButtons(user, false, false, true);
         user.PickRow(kList, u"None");
         ExpectButtons(user, false, false, false);
         user.Enter(kMessage, u"One");
         // One is in the list already, so it can't be added again.
         ExpectButtons(user, false, false, false);
         user.Enter(kMessage, u"Three<");  // a sign of keys
         // The sign is dropped when the text is added, as the stored line shows: it begins with
         // "Three ".
         ExpectButtons(user, true, false, false);
         user.Click(kTurned);
         user.Enter(kAngle, u"-30");
         user.Choose(kFace, u"DejaVu Serif");
         user.Choose(kStyle, u"Bold italic");
         user.Choose(kColor, u"Blue");
         // Blue in this shade is 0xffe0e0, as the highest byte of a colour is blue and the lowest
         // is red.
         user.Choose(kShade, u"Very light");
         user.Enter(kSize, u"250");
         user.Click(kAdd);
         // The new entry is now the selected one, and it has no changes left to add.
         ExpectButtons(user, false, false, true);
         user.Ok();
     },
     {kDraftLine, kOneLine, kTwoLine, "Three 250 at -30, ffe0e0, 3, DejaVu Serif"},
     "Three 250 at -30, ffe0e0, 3, DejaVu Serif"},
    {"OkTakesWhatWasTyped",
     [](ScriptedUser& user) {
         user.Enter(kMessage, u"2");
         user.Click(kFlat);
         user.Do([] { EXPECT_FALSE(IsEnabled(kAngle)); });
         // Nobody has pressed Add, so OK itself must store the typed text as a new entry. The rest
         // comes from Two, apart from the angle, which is 0 when the text lies flat.
         user.Ok();
     },
     {kDraftLine, kOneLine, kTwoLine, "2 100 at 0, 808080, 0, Arial"},
     "2 100 at 0, 808080, 0, Arial"},
    {"WhatARowShowsCanBeAText",
     [](ScriptedUser& user) {
         user.Enter(kMessage, u"Draft");
         user.Click(kAdd);
         user.Enter(kMessage, u"None");
         user.Ok();
     },
     {kDraftLine, kOneLine, kTwoLine, "Draft 100 at 45, 808080, 0, Arial",
      "None 100 at 45, 808080, 0, Arial"},
     "None 100 at 45, 808080, 0, Arial"},
    {"PredefinedOnesKeepTheirText",
     [](ScriptedUser& user) {
         user.PickRow(kList, u"Draft");
         user.Do([] { EXPECT_FALSE(IsEnabled(kMessage)); });
         // A predefined one can't be deleted, and there is nothing to update before a change.
         ExpectButtons(user, false, false, false);
         user.Choose(kColor, u"Red");
         ExpectButtons(user, false, true, false);
         user.Click(kUpdate);
         ExpectButtons(user, false, false, false);
         user.Ok();
     },
     {"<draft> 100 at 45, 8080ff, 0, Arial", kOneLine, kTwoLine},
     "<draft> 100 at 45, 8080ff, 0, Arial"},
    {"DeletingAnotherLeavesTheDocumentItsOwn",
     [](ScriptedUser& user) {
         user.PickRow(kList, u"One");
         user.AnswerBox(IDNO);
         // Answered with no, so One stays. Had it gone, the second click would take another entry,
         // and the stored list would be too short.
         user.Click(kDelete);
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         // Two is the document's own watermark and must be the selected one again, so that OK
         // leaves it there.
         user.Do([] { EXPECT_EQ(SelectedText(kList), u"Two"); });
         user.Ok();
     },
     {kDraftLine, kTwoLine},
     kTwoLine},
    {"CancelDropsWhatWasTyped",
     [](ScriptedUser& user) {
         user.PickRow(kList, u"One");
         user.Enter(kMessage, u"Three");
         // No answer is queued: a text that was merely typed is dropped without a question.
         user.Cancel();
     },
     {kDraftLine, kOneLine, kTwoLine},
     kTwoLine},
    {"CancelAsksForAChangedList",
     [](ScriptedUser& user) {
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         // This yes is for the question whether to keep the changed list. The deletion is stored
         // although the dialog is cancelled, and since Two is gone, the document gets the None
         // entry with its size of 120.
         user.AnswerBox(IDYES);
         user.Cancel();
     },
     {kDraftLine, kOneLine},
     " 120 at 45, 808080, 0, Arial"},
};
// There is no prefix, so the names consist of the test and the name of the row.
INSTANTIATE_TEST_SUITE_P(, WatermarkDialog, testing::ValuesIn(kEditings),
                         [](const auto& info) { return info.param.name; });

TEST_F(Watermarks, TidyingTheListPutsNoneOnTheDocument) {
    Store({u"Old", u"Mine"});
    const CDevModeHolder settings = Settings();
    user.Choose(kWatermark, u"Edit the list…");
    user.PickRow(kList, u"Old");
    user.AnswerBox(IDYES);
    user.Click(kDelete);
    user.Ok();
    // The document had no watermark before, so deleting Old must not bring the remaining Mine onto
    // it.
    user.Do([] { EXPECT_EQ(SelectedText(kWatermark), u"None"); });
    ShowPage(settings, {kFeatureWatermark});
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Watermarks, TheDialogBeginsWithThatOfTheDocument) {
    Store({u"<draft>", u"Mine"});
    const CDevModeHolder settings = Settings();
    // One that only the document has is stored while it is the chosen one.
    for (const auto& [text, kept, stored] :
         {std::tuple(u"DRAFT", u"<draft>", 2u), std::tuple(u"Theirs", u"", 2u),
          std::tuple(u"Theirs", u"Theirs", 3u)}) {
        std::vector<WatermarkData> watermarks = ListWatermarks(&printer);
        watermarks.insert(watermarks.begin(), WatermarkData{});
        WatermarkData chosen{};
        SetFieldText(chosen.Text, text);
        // An empty expected text stands for the user who picks None.
        if (!*kept) user.PickRow(kList, u"None");
        user.Ok();
        CWatermarkDlg(&printer, watermarks, chosen, *settings.Get()).Run();
        EXPECT_EQ(FieldText(chosen.Text), kept);
        EXPECT_EQ(Stored().size(), stored);
    }
}

TEST_F(Watermarks, AFailingRegistryCostsNone) {
    Store({u"One", u"Cut", u"Two"});
    // Taken while the registry works, to compare with after both faults.
    const std::vector<std::string> before = Stored();
    machine->registryFaults.writes = true;
    Store({u"New"});
    machine->registryFaults = {};
    // Data2 is the second record, Cut. While it can't be read, saving New must not change
    // anything, not even the first record.
    machine->registryFaults
        .reads[u"UI" + std::u16string(printer.GetConfigurationKey()) + u"WMData2"] = true;
    Store({u"New"});
    machine->registryFaults = {};
    EXPECT_EQ(Stored(), before);

    // A damaged record hides those behind it from the user, who thus can't have meant to lose them.
    CRegistryHandler registry(&printer, u"UI", 0, nullptr);
    registry.SetSection(u"WM");
    // Three bytes in place of Cut's record, which are too few for a watermark.
    registry.SetBinary(u"Data", "cut", 3, 2);
    Store({u"One"});
    // The user saw just One and saved just One. Two was hidden behind the damaged record, so it
    // must be kept.
    EXPECT_THAT(Stored(), ElementsAre(kOneLine, kTwoLine));
    // The damaged bytes aren't thrown away either. They are behind Two now, in the third place,
    // where they no longer hide it.
    EXPECT_EQ(registry.GetBinary(u"Data", 3).size(), 3u);
}

TEST_F(Watermarks, ThePreviewShowsTheChoiceUnderTheMouse) {
    Store({u"One", u"Two"});
    const CDevModeHolder settings = Settings();
    std::vector<WatermarkData> watermarks = ListWatermarks(&printer);
    WatermarkData chosen = watermarks.front();
    watermarks.insert(watermarks.begin(), WatermarkData{});
    std::uint32_t usual = 0;
    // The preview is the last child window of the dialog, so a control added after it would break
    // this.
    const auto picture = [] { return PictureChecksum(ChildWindows(ActivePage()).back()); };
    user.Do([&] { usual = picture(); });
    // The mouse rests on the button without a click. The picture must change to the flat text all
    // the same.
    user.MoveTo(kFlat);
    user.Rest();
    user.Do([&] { EXPECT_NE(picture(), usual); });
    user.MoveTo(kTurned);
    user.Rest();
    user.Do([&] { EXPECT_EQ(picture(), usual) << "it is turned so already"; });
    user.Cancel();
    // The steps above run in here and use usual and picture by reference, so both must live until
    // this returns.
    CWatermarkDlg(&printer, watermarks, chosen, *settings.Get()).Run();
}

}  // namespace
