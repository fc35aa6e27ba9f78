// The live pictures beside the settings of a document.
#include "blocks/field_text.h"
#include "blocks/paper_blocks.h"
#include "entry/device_sheet.h"
#include "platform/controls/list_box.h"
#include "platform/drawing/text_drawing.h"
#include "tests/support/document_sheet.h"

namespace {

// Checks the preview pictures, the summary list and the tips of the property sheets for a document
// and for the printer itself. A test gives its user steps first, then opens the sheet with
// ShowDocument or CommonPropertySheetUIW. Helpers look their windows up on the active page at the
// time of use. The checksum in picture links the steps: ExpectNewPicture compares and replaces it,
// while ExpectSamePicture compares and leaves it, so a check depends on the last new picture
// before it.
class PreviewFeatures : public DocumentSheetTest {
protected:
    // The first visible child of the preview's window class, or null when the page shows none.
    static HWND Picture() {
        for (const HWND child : ChildWindows(ActivePage())) {
            WCHAR name[kTextRoom] = {};
            GetClassNameW(child, name, kTextRoom);
            if (name == std::u16string_view(u"PreviewWindow") && IsShown(child)) return child;
        }
        return nullptr;
    }
    // The field behind a caption.
    static ControlName Field(LPCWSTR caption) {
        // The caption is copied into the lookup, which runs later on the page then active. The
        // field is the caption's next sibling window, so the order in which a page creates its
        // controls matters here.
        return {ToUtf8(caption), [name = ControlName(caption)](HWND) {
                    return GetWindow(name.In(ActivePage()), GW_HWNDNEXT);
                }};
    }
    void ExpectNewPicture(std::string when) {
        user.Do([=, this] {
            // The exchange hands back the old checksum and stores the new one in a single step, so
            // even a failed comparison moves on to the current picture and later checks are not
            // thrown off.
            const std::uint32_t now = PictureChecksum(Picture());
            EXPECT_NE(now, std::exchange(picture, now)) << when;
        });
    }
    void ExpectSamePicture(std::string when) {
        user.Do([=, this] { EXPECT_EQ(PictureChecksum(Picture()), picture) << when; });
    }
    // The first rows of the list that shows, each with the value that its tip tells.
    void ExpectSummary(std::vector<std::string> expected) {
        // Reads as many rows as are expected and no more: further rows in the list go unchecked,
        // while missing ones fail. With an empty expectation the loop stops at once and the
        // content of the list plays no part.
        user.Do([=] {
            HWND list = nullptr;
            for (const HWND child : ChildWindows(ActivePage()))
                if (IsOfKind(child, u"LISTBOX") && IsShown(child)) list = child;
            std::vector<std::string> rows;
            for (const Row& row : RowsOf(list)) {
                if (rows.size() == expected.size()) break;
                // The row's index is rows.size(), since the row is added further down. It is
                // scrolled to the top first, so that its rectangle lies inside the list and the
                // mouse message hits it. Sending rather than posting the message lets the list
                // handle it before the tips are read.
                SendMessageW(list, LB_SETTOPINDEX, rows.size(), 0);
                RECT place{};
                SendMessageW(list, LB_GETITEMRECT, rows.size(), reinterpret_cast<LPARAM>(&place));
                SendMessageW(list, WM_MOUSEMOVE, 0, MAKELPARAM(place.left + 1, place.top + 1));
                rows.push_back(ToUtf8(row.text));
                // The tool of the list is known by its window handle used as id. Its text is
                // joined to the row without a space, which is how "Fed withthe short edge first"
                // comes about.
                for (const TipTool& tip : TipsOf(ActivePage()))
                    if (tip.id == reinterpret_cast<UINT_PTR>(list)) rows.back() += ToUtf8(tip.text);
            }
            EXPECT_EQ(rows, expected);
        });
    }
    static int LineOf(ControlName text) {
        return LineHeight(reinterpret_cast<HFONT>(SendMessageW(text.Find(), WM_GETFONT, 0, 0)));
    }
    // As if it had been chosen on another page.
    void UseOwnPaper() {
        // Writes straight into the working settings, without any control taking part, and then
        // turns to the Job page. Callers go on from that page.
        user.Do([] {
            PaperSizeData paper{kUserCustomPaper, 2500, 1200};
            SetFieldText(paper.Name, kOwnPaper);
            WriteBlock(Data().GetWorking(), kFeaturePaperSize, paper);
        });
        user.PickTab(u"Job");
    }

    static constexpr LPCWSTR kOwnPaper = u"Long labels (for the storeroom)";
    const ControlName onPicture{"the picture", [](HWND) { return Picture(); }};
    // Takes the last tab control among the children, so one that comes earlier on the page is not
    // mistaken for the tabs of the pictures.
    const ControlName tabs{"tabs of the pictures", [](HWND) {
                               HWND last = nullptr;
                               for (const HWND child : ChildWindows(ActivePage()))
                                   if (IsOfKind(child, u"SysTabControl32")) last = child;
                               return last;
                           }};
    std::uint32_t picture = 0;
};

TEST_F(PreviewFeatures, LayoutFollowsTheUser) {
    const ControlName layout = Field(u"Layout");
    ExpectNewPicture("at first");
    user.Highlight(layout, u"Booklet");
    // The choice is highlighted but not yet made; resting on it is what brings the trial picture.
    user.Rest();
    ExpectNewPicture("the mouse rests on a choice");
    user.Choose(layout, u"Several pages per side");
    ExpectNewPicture("chosen");
    user.Choose(layout, u"One page per side");
    ExpectNewPicture("chosen again");
    user.Click(u"Landscape");
    ExpectNewPicture("turned");

    user.Do([] { EXPECT_TRUE(IsShown(u"210 x 297 mm")); });
    ExpectTip(u"210 x 297 mm", u"Width and height of the paper in millimetres.");
    user.Click(u"inch");
    ExpectTip(u"8.27 x 11.69 in", u"Width and height of the paper in inches.");
    user.Apply();
    // 1 belongs to "One page per side", the last layout chosen. It is read from the document
    // rather than the working settings, so it shows that Apply has carried the choice over.
    user.Do([] { EXPECT_EQ(ReadBlock<WORD>(Data().GetDocument(), kFeaturePreviewLayout), 1); });
    UseOwnPaper();
    // The long name must be shown in a font with the same line height as a short text.
    user.Do([] { EXPECT_EQ(LineOf(kOwnPaper), LineOf(u"inch")); });
    user.Cancel();
    ShowDocument();
}

// The picture stays as it is where pages are read from right to left.
TEST_F(PreviewFeatures, PartsOfThePrinterCanBePointedAt) {
    // Points within the picture. Both rounds use the same ones, so a mirrored picture would put
    // other parts under them.
    constexpr POINT kFinisher{40, 230}, kTray{115, 220}, kNothing{100, 70};
    const auto expectHeading = [this](LPCWSTR heading) {
        user.Do([=] { EXPECT_TRUE(IsShown(heading)); });
    };
    for (const LPCWSTR variant : {u"", u"rtl"}) {
        control.Variant(u"c1", variant);
        user.PickTab(u"Paper");
        user.PickRow(tabs, u"Printer");
        expectHeading(u"Settings of the job");
        user.MoveTo(onPicture, kFinisher);
        expectHeading(u"Finisher");
        user.MoveTo(onPicture, kTray);
        expectHeading(u"Paper source: Tray 1");
        user.MoveTo(onPicture, kNothing);
        expectHeading(u"Settings of the job");
        // One target lies on the page and one on the frame of the sheet; leaving the picture for
        // either must bring the job's heading back.
        for (const LPCWSTR elsewhere : {u"Paper type", u"OK"}) {
            user.MoveTo(onPicture, kTray);
            user.MoveTo(elsewhere);
            expectHeading(u"Settings of the job");
        }
        user.Click(onPicture, kTray);
        user.Do([] { EXPECT_EQ(ToUtf8(SelectedText(Field(u"Paper source"))), "Tray 1"); });
        // Puts the tabs back for whatever sheet opens next, including the second round, which
        // again has to pick the printer.
        user.PickRow(tabs, u"Layout");  // which all pages remember
        user.Cancel();
        ShowDocument();
    }
}

TEST_F(PreviewFeatures, TheDeviceTellsTheJobAndItsParts) {
    constexpr POINT kFinisher{40, 230}, kFirstTray{115, 220}, kSecondTray{115, 242},
        kSideTray{168, 190}, kUpperBin{112, 180};
    constexpr WORD kA5 = 11, kThin = 4, kUnknown = 999;
    const std::string ownPaper = "Paper size: " + ToUtf8(kOwnPaper);
    user.Do([] {
        // Tray 1 has a paper size and type of its own. Tray 2 carries 999 for both, which no name
        // is expected for, so its rows must fall back to the paper of the job: the own paper and
        // "Plain".
        const AdvancedTrayOptionEntry trays[] = {{1, kA5, kThin, 1}, {2, kUnknown, kUnknown, 0}};
        Data().GetWorking()->SetFeatureData(kFeatureAdvancedTrayOptions, trays, sizeof trays);
    });
    UseOwnPaper();
    user.PickRow(tabs, u"Printer");
    ExpectSummary({ownPaper, "Output tray: Automatic", "Paper source: Automatic",
                   "Paper type: Plain", "Booklet finishing: None",
                   "Two-sided printing: Printer default", "Holes: Off", "Staples: Off",
                   "Sorting: Stacked, Collated"});
    const struct {
        POINT part;
        LPCWSTR heading;
        std::vector<std::string> rows;
    } cases[] = {
        {kFirstTray,
         u"Paper source: Tray 1",
         {"Paper size: A5 (148 x 210 mm)", "Paper type: Thin", "Fed withthe short edge first"}},
        {kSecondTray, u"Paper source: Tray 2", {ownPaper, "Paper type: Plain"}},
        {kSideTray, u"Paper source: Multi-purpose tray", {ownPaper, "Paper type: Plain"}},
        {kFinisher, u"Finisher", {"Staples: Off", "Booklet finishing: None", "Holes: Off"}},
        {kUpperBin, u"Output tray: Upper tray", {}},
    };
    for (const auto& test : cases) {
        user.MoveTo(onPicture, test.part);
        // The heading is looked up by its text, so this checks the wording as well as the line
        // height. The case is copied into the step and does not depend on the loop variable.
        user.Do([=] { EXPECT_EQ(LineOf(test.heading), LineOf(u"OK")); });
        ExpectSummary(test.rows);
    }
    user.Click(onPicture, kUpperBin);
    // The click has set the output tray of the job, so the second row changes from "Automatic" to
    // "Upper tray".
    ExpectSummary({ownPaper, "Output tray: Upper tray"});
    user.PickRow(tabs, u"Layout");
    user.Cancel();
    ShowDocument();
}

TEST_F(PreviewFeatures, ThePrinterShowsWhatIsInstalled) {
    ExpectSummary(
        {"Extra trays: Installed", "Duplex unit: Installed", "Finisher: Booklet finisher"});
    ExpectNewPicture("at first");
    user.Highlight(Field(u"Finisher"), u"Office finisher");
    user.Rest();
    ExpectNewPicture("the mouse rests on a choice");
    user.Choose(Field(u"Finisher"), u"Office finisher");
    ExpectNewPicture("chosen");
    ExpectSummary(
        {"Extra trays: Installed", "Duplex unit: Installed", "Finisher: Office finisher"});
    user.Cancel();
    // These settings belong to the printer, so the sheet is opened through the device entry with a
    // header that names the queue. The header is passed by address and has to live until the call
    // returns.
    DEVICEPROPERTYHEADER header{sizeof header, 0, nullptr, printer.GetQueueName()};
    CommonPropertySheetUIW(nullptr, CoreDevicePropertySheets, reinterpret_cast<LPARAM>(&header),
                           nullptr);
}

// The button "Why?" of the details lies where the layout has "Save…".
TEST_F(PreviewFeatures, AHiddenButtonExplainsNothing) {
    user.PickTab(u"Layout");
    // The second round shows that the tip of "Save…" comes back after the details have covered its
    // place.
    for (int round = 0; round < 2; ++round) {
        ExpectTip(u"Save…", u"These settings are already a favourite.");
        user.PickRow(tabs, u"Details");
        ExpectTip(u"Why?", u"There is nothing to explain: the favourite suits this printer.");
        user.PickRow(tabs, u"Layout");
    }
    user.Cancel();
    ShowDocument();
}

TEST_F(PreviewFeatures, PresetsNeedPermission) {
    constexpr DWORD kNoPermission = 0x20;
    user.Do([] {
        for (const HWND child : ChildWindows(ActivePage()))
            if (IsOfKind(child, u"COMBOBOX") || IsOfKind(child, u"LISTBOX")) {
                // The control's id is added to the message to tell which of the boxes was left
                // enabled.
                EXPECT_FALSE(IsEnabled(child)) << GetDlgCtrlID(child);
            }
    });
    user.Cancel();
    DOCUMENTPROPERTYHEADER header{.cbSize = sizeof header,
                                  .pszPrinterName = host.FindPrinter(u"m1")->GetQueueName(),
                                  .fMode = DM_IN_PROMPT | kNoPermission};
    // Captures nothing, so it can be passed as a plain function pointer. It adds the two further
    // arguments that the entry function takes, both zero.
    const auto callback = [](PROPSHEETUI_INFO* info, LPARAM parameter) {
        return CoreDocumentPropertySheets(info, parameter, 0, 0);
    };
    CommonPropertySheetUIW(nullptr, callback, reinterpret_cast<LPARAM>(&header), nullptr);
}

// Dragging draws the one picture that is kept: it must be the one that the choice left.
TEST_F(PreviewFeatures, ColorsAreComparedOnlyUntilTheyAreChosen) {
    // Stores the new picture, then drags 10 pixels to the right and 10 back. The view ends where
    // it began, so redrawing must give the stored checksum again.
    const auto expectOnePicture = [this](std::string when) {
        ExpectNewPicture(when);
        user.Drag(onPicture, {50, 300}, {60, 300});
        user.Drag(onPicture, {60, 300}, {50, 300});
        ExpectSamePicture(when);
    };
    user.PickTab(u"Colour");
    ExpectNewPicture("at first");
    user.MoveTo(u"Greyscale");
    user.Rest();
    // Compared by hand, because ExpectNewPicture would store the trial picture and the next check
    // needs the one from before the mouse rested.
    user.Do([this] { EXPECT_NE(PictureChecksum(Picture()), picture); });
    user.MoveTo(u"OK");
    ExpectSamePicture("the mouse has left the choice");

    user.Slide({u"msctls_trackbar32", 0}, 100);
    expectOnePicture("brighter");
    user.MoveTo(u"Greyscale");
    user.Rest();
    ExpectNewPicture("the mouse rests on grey");
    user.Click(u"Greyscale");
    // The picture while resting on grey was stored above, so the chosen grey must differ from it:
    // the comparison ends with the choice.
    expectOnePicture("grey");
    user.Cancel();
    ShowDocument();
}

TEST_F(PreviewFeatures, ColorsFollowTheUser) {
    // The file name is appended as it is, so the folder has to end with a separator.
    const std::u16string own = std::u16string(printer.GetDataFolder()) + u"c1.bmp";
    user.PickTab(u"Colour");
    ExpectNewPicture("at first");
    user.Drag(onPicture, {50, 300}, {80, 300});
    ExpectNewPicture("dragged");
    user.Click(u"Greyscale");
    ExpectNewPicture("grey");

    // First a cancelled dialog, which must leave the sample in use, then one answered with a file.
    // Each answer is arranged before the click that asks for it.
    user.CancelFile();
    user.Click(u"Use my own picture…");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Use the sample picture")); });
    user.AnswerFile(own);
    user.Click(u"Use my own picture…");
    ExpectNewPicture("the user's file");
    user.Click(u"Use the sample picture");
    ExpectNewPicture("the sample again");
    // With the sample back in use there is nothing to return to, so its button is disabled again.
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Use the sample picture")); });
    user.Cancel();
    ShowDocument();
}

}  // namespace
