// The page layout with its types, and the options of booklets.
#include "features/layout/layout_options.h"
#include "features/layout/booklet_fold_dialog.h"
#include "settings/rules/field_copies.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

using Layout = CFeatureLayoutOptions;
using Options = CBookletFoldMethodDlg;

// Radio buttons of the finishing.
constexpr int kUnfolded = Layout::kFinishingPicture + 1;
constexpr int kFolded = kUnfolded + 1;
constexpr int kStapled = kFolded + 1;
constexpr int kFoldAndStaple = Options::kFinishingPicture + 3;

int On(int control) {
    return FeatureShelf::Control(0, control);
}

class LayoutPage : public KitTest {
protected:
    CDevModeHolder Settings(WORD type) {
        CDevModeHolder settings = KitTest::Settings();
        Set(settings, kFeatureLayoutOptions, type);
        return settings;
    }
    static void Set(const CDevModeHolder& settings, ConstraintField field, WORD value) {
        WriteFeatureField(settings.Get(), field, &value);
    }
    static LayoutOptionsData LayoutOf(const CDevModeHolder& settings) {
        return ReadBlock<LayoutOptionsData>(settings.Get(), kFeatureLayoutOptions);
    }
    static WORD FinishingOf(const CDevModeHolder& settings) {
        return ReadBlock<WORD>(settings.Get(), kFeatureBookletFinishing);
    }

    // The user's steps come before; answers what the page reports of the layout.
    std::vector<std::string> Show(const CDevModeHolder& settings) {
        ScriptedPage page(printer, *settings.Get(), {kFeatureLayoutOptions});
        user.Ok();
        EXPECT_TRUE(page.Run());
        std::vector<std::string> reports = page.TakeReports();
        for (std::string& report : reports)
            report.erase(0, std::string_view("LayoutOptions").size());
        return reports;
    }
};

struct Use {
    std::string name;
    WORD type;
    std::function<void(ScriptedUser&)> act;
    std::vector<std::string> reports;
};

void PrintTo(const Use& use, std::ostream* out) {
    *out << use.name;
}

class LayoutUses : public LayoutPage, public testing::WithParamInterface<Use> {};

TEST_P(LayoutUses, AreReported) {
    GetParam().act(user);
    EXPECT_THAT(Show(Settings(GetParam().type)), ElementsAreArray(GetParam().reports));
}

const Use kUses[] = {
    {"SeveralPages",
     kLayoutNup,
     [](ScriptedUser& user) {
         user.Choose(On(Layout::kPageCount), u"4");
         user.Choose(On(Layout::kOrder), u"Down, then left");
         user.Choose(On(Layout::kPageCount), u"2");  // which know no such order
         user.Choose(On(Layout::kBorderList), u"Double line");
     },
     {": Pages per side: 4", ": Pages per side: 4, Page order: Down, then left", ":",
      ": Page border: Double line"}},
    {"Poster",
     kLayoutPoster,
     [](ScriptedUser& user) {
         user.OpenCombo(On(Layout::kPoster));
         user.Highlight(On(Layout::kPoster), u"3 x 3 sheets");
         user.Rest();
         user.Press(VK_ESCAPE);
         user.Press(VK_TAB);
         user.Type(u"x");
         user.Do([] { EXPECT_EQ(BalloonOf(On(Layout::kOverlap)).value().title, u"Not a length"); });
         user.Type(u"19");
         user.StepDown(On(Layout::kOverlapArrows));
     },
     {"? Poster size: 3 x 3 sheets", "?", ": Overlap: 1", ": Overlap: 19", ": Overlap: 18"}},
    {"BookletInSets",
     kLayoutBooklet,
     [](ScriptedUser& user) {
         user.Do([] { EXPECT_FALSE(IsEnabled(On(Layout::kSheets))); });
         user.Choose(On(Layout::kFold), u"In sets");
         user.StepDown(On(Layout::kSheetsArrows), 2);
     },
     {": Fold: In sets", ": Fold: In sets, Sheets per set: 14",
      ": Fold: In sets, Sheets per set: 13"}},
    {"BookletOfTheApplication",
     kLayoutPreformattedBooklet,
     [](ScriptedUser& user) {
         user.Click(On(kStapled));
         user.Click(On(Layout::kFinishingPicture));
         user.Click(On(Layout::kFinishingPicture));
     },
     {": Finishing: Fold and staple", ":", ": Finishing: Fold"}},
    {"AllByKeyboard",
     kLayoutNup,
     [](ScriptedUser& user) {
         for (int list = 0; list < 3; ++list) {
             user.Press(VK_TAB);
             user.Press(VK_DOWN);
         }
     },
     {": Page border: Line", ": Page border: Line, Pages per side: 4",
      ": Page border: Line, Pages per side: 4, Page order: Down, then right"}},
};
INSTANTIATE_TEST_SUITE_P(, LayoutUses, testing::ValuesIn(kUses),
                         [](const auto& test) { return test.param.name; });

// Each type has its rows, in the same place.
TEST_F(LayoutPage, ShowsWhatBelongsToTheType) {
    const struct {
        WORD type;
        std::vector<int> shown;
    } cases[] = {
        {kLayoutSinglePage, {Layout::kBorderCaption, Layout::kBorderList}},
        {kLayoutNup,
         {Layout::kBorderCaption, Layout::kBorderList, Layout::kPageCountCaption,
          Layout::kPageCount, Layout::kOrderCaption, Layout::kOrder}},
        {kLayoutPoster,
         {Layout::kPosterCaption, Layout::kPoster, Layout::kOverlapCaption, Layout::kOverlap,
          Layout::kOverlapArrows, Layout::kOverlapRange}},
        {kLayoutBooklet,
         {Layout::kFoldCaption, Layout::kFold, Layout::kSheets, Layout::kSheetsArrows,
          Layout::kSheetsRange, Layout::kFoldPicture, Layout::kUndo, Layout::kOptions}},
        {kLayoutPreformattedBooklet,
         {Layout::kFinishingCaption, Layout::kFinishingPicture, kUnfolded, kFolded, kStapled}},
    };
    for (const auto& [type, shown] : cases) {
        user.Do([&] {
            std::vector<int> found;
            for (int id = Layout::kType + 1; id <= kStapled; ++id)
                if (IsShown(On(id))) found.push_back(id);
            EXPECT_EQ(found, shown) << type;
        });
        EXPECT_THAT(Show(Settings(type)), IsEmpty());
    }
}

// They can be cancelled in their dialog, and undone on the page.
TEST_F(LayoutPage, BookletsHaveFurtherOptions) {
    const CDevModeHolder settings = Settings(kLayoutBooklet);
    const auto change = [&] {
        user.Click(On(Layout::kOptions));
        user.Do([] {
            EXPECT_FALSE(IsShown(Options::kOrder)) << "a single page has no order";
            EXPECT_EQ(TextOf(Options::kGutterRange), u"0 to 50 mm");
        });
        user.Click(kFoldAndStaple);
        user.Press(VK_TAB);
        user.Type(u"12");
        user.Click(Options::kFullSize);
        user.Click(Options::kRightBinding);
        user.Choose(Options::kBorderList, u"Line");
        user.Choose(Options::kPageCount, u"4");
        user.Choose(Options::kOrder, u"Down, then right");
    };
    change();
    user.Cancel();
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Layout::kUndo))); });
    change();
    user.Ok();
    for (const int answer : {IDNO, IDYES}) {
        user.Do([] { EXPECT_TRUE(IsEnabled(On(Layout::kUndo))); });
        user.AnswerBox(answer);
        user.Click(On(Layout::kUndo));
    }
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Layout::kUndo))); });
    EXPECT_THAT(Show(settings),
                ElementsAre(": Finishing: Fold and staple, Keep the size of the pages: On, Bind on "
                            "the right: On, Binding margin: 12, Page border: Line, Pages per side: "
                            "4, Page order: Down, then right",
                            ":"));
}

// Here the number of the model's borders decides, even when they aren't switched on.
TEST_F(LayoutPage, TheBorderOfABookletFollowsTheModel) {
    const struct {
        LPCWSTR items;
        int control;  // 0: none
        WORD chosen;
    } cases[] = {
        {u"<item name='None' value='0'/>", 0, 0},
        {u"<item name='None' value='0'/><item name='Dots' value='2'/>", Options::kBorderCheck, 2},
        {u"<item name='None' value='0'/><item name='Dashes' value='1'/><item name='Dots' "
         u"value='2'/>",
         Options::kBorderList, 1},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(ToUtf8(test.items));
        control.AddConstraint(u"<feature name='NupBorder' value='FALSE'>" +
                              std::u16string(test.items) + u"</feature>");
        printer.Load();
        const CDevModeHolder settings = Settings(kLayoutBooklet);
        user.Click(On(Layout::kOptions));
        user.Do([&] {
            for (const int id : {Options::kBorderCheck, Options::kBorderList})
                EXPECT_EQ(ControlName(id).Find() != nullptr, id == test.control);
        });
        if (test.control == Options::kBorderCheck) user.Click(test.control);
        if (test.control == Options::kBorderList) user.Choose(test.control, 1);
        user.Ok();
        Show(settings);
        EXPECT_EQ(LayoutOf(settings).BookletBorder, test.chosen);
    }
}

TEST_F(LayoutPage, NoButtonLeadsToAnEmptyDialog) {
    control.AddConstraint(u"<feature name='BookletOptions' NUPLAYOUT='true'/>");
    control.RemoveFeature(u"NupBorder");
    control.RemoveFeature(u"BookletFinishing");
    printer.Load();
    user.Do([] { EXPECT_FALSE(ControlName(On(Layout::kOptions)).Find()); });
    Show(Settings(kLayoutBooklet));
}

// Help goes by the value, whatever the model calls it.
TEST_F(LayoutPage, FinishingsHaveHelpAndShowUnderTheMouse) {
    control.AddConstraint(
        u"<feature name='BookletFinishing'><item name='Loose' value='0'/>"
        u"<item name='Crease' value='1'/><item name='Saddle' value='2'/></feature>");
    printer.Load();
    const CDevModeHolder settings = Settings(kLayoutPreformattedBooklet);
    ScriptedPage page(printer, *settings.Get(), {kFeatureLayoutOptions});
    user.Do([&] {
        EXPECT_EQ(static_cast<Layout&>(*page.features[0]).GetControlName(On(kFolded)),
                  u"FoldOnlyRadio");
    });
    user.Ok();
    EXPECT_TRUE(page.Run());

    LayoutOptionsData layout = LayoutOf(settings);
    WORD finishing = kBookletUnfolded;
    Options dialog(&printer, settings.Get(), layout, finishing);
    const auto look = [] {
        return PictureChecksum(ControlName(Options::kFinishingPicture).Find());
    };
    decltype(look()) steady{};
    user.Do([&] {
        EXPECT_EQ(dialog.GetControlName(kFoldAndStaple), u"FoldStitchRadio");
        EXPECT_EQ(dialog.GetControlName(Options::kGutterArrows), u"FoldEdit");
        steady = look();
    });
    user.MoveTo(kFoldAndStaple);
    user.Rest();
    user.Wait(250);
    user.Do([&] { EXPECT_NE(look(), steady); });
    user.MoveTo(Options::kFullSize);
    user.Do([&] { EXPECT_EQ(look(), steady); });
    user.Ok();
    EXPECT_EQ(dialog.Show(nullptr), IDOK);
    EXPECT_EQ(finishing, kBookletUnfolded);
}

TEST_F(LayoutPage, SaysWhyBookletsCantBeFinished) {
    const std::u16string reason =
        u"To use this setting:\n  Fold all sheets of the booklet together";
    const std::u16string noFinisher = u"To use this setting:\n  Install a finisher";
    const auto expectTip = [&](ControlName control, const std::u16string& text) {
        user.MoveTo(control);
        user.Rest();
        user.Do([=] { EXPECT_EQ(ToUtf8(TipNow() ? TipNow()->text : u""), ToUtf8(text)); });
    };
    // How the driver would fold its own booklets is no matter here.
    CDevModeHolder settings = Settings(kLayoutPreformattedBooklet);
    Set(settings, field::kFoldMethod, kFoldInSets);
    Set(settings, kFeatureFinisher, 0);
    user.Do([] { EXPECT_FALSE(IsEnabled(On(kFolded))); });
    expectTip(On(kFolded), noFinisher);
    user.Click(On(Layout::kFinishingPicture));
    // Other types have other controls in that place.
    user.Choose(On(Layout::kType), u"Poster");
    expectTip(On(Layout::kPoster), u"How many sheets make up the poster.");
    EXPECT_THAT(Show(settings), testing::SizeIs(1));

    settings = Settings(kLayoutBooklet);
    Set(settings, field::kFoldMethod, kFoldInSets);
    user.Click(On(Layout::kOptions));
    user.Do([] { EXPECT_TRUE(IsEnabled(Options::kFullSize)); });
    expectTip(kFoldAndStaple, reason);
    user.Ok();
    EXPECT_THAT(Show(settings), ElementsAre(":"));
}

TEST_F(LayoutPage, StaysDisabledAsAWhole) {
    const CDevModeHolder settings = Settings(kLayoutBooklet);
    Set(settings, field::kFoldMethod, kFoldInSets);
    Set(settings, field::kRotation, 90);
    user.Do([] {
        for (int id = Layout::kType; id <= kStapled; ++id) EXPECT_FALSE(IsEnabled(On(id))) << id;
    });
    EXPECT_THAT(Show(settings), IsEmpty());
}

TEST_F(LayoutPage, LengthsComeInTheUnitOfTheUser) {
    const CDevModeHolder settings = Settings(kLayoutPoster);
    Set(settings, kFeaturePreviewLayout, 1);
    user.Do([] {
        EXPECT_EQ(ToUtf8(TextOf(On(Layout::kOverlapRange))), "0.00 to 1.00 inches");
        EXPECT_EQ(ToUtf8(TextOf(On(Layout::kOverlap))), "0.16");
    });
    user.Press(VK_TAB);
    user.Press(VK_TAB);
    user.Type(u".5");
    user.Do(
        [] { EXPECT_EQ(ToUtf8(TextOf(On(Layout::kOverlap))), ".5") << "while it is being typed"; });
    EXPECT_THAT(Show(settings), ElementsAre(": Overlap: 0.00", ": Overlap: 0.50"));
}

// A model without duplex unit, whose border is on or off. What it doesn't offer shows as something
// that it does.
TEST_F(LayoutPage, SimpleModelsOfferLess) {
    PrinterConfigurator& simple = *host.FindPrinter(u"m1");
    const CDevModeHolder settings(host.CreateDevMode(&simple, nullptr, true));
    Set(settings, kFeatureLayoutOptions, kLayoutBooklet);
    {
        ScriptedPage page(simple, *settings.Get(), {kFeatureLayoutOptions});
        user.Do([] {
            EXPECT_EQ(ToUtf8(SelectedText(On(Layout::kType))), "One page per side");
            EXPECT_EQ(RowsOf(On(Layout::kType)).size(), 3u);
        });
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
    Set(settings, kFeatureLayoutOptions, kLayoutNup);
    ScriptedPage page(simple, *settings.Get(), {kFeatureLayoutOptions});
    user.MoveTo(On(Layout::kBorderCheck));
    user.Rest();
    user.Click(On(Layout::kBorderCheck));
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_EQ(page.TakeReports().front(), "LayoutOptions? Page border: On");
    EXPECT_EQ(LayoutOf(settings).Border, 8);
}

}  // namespace
