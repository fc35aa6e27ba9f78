// Settings with a number: the scale of the pages, and how many copies.
#include "blocks/layout_blocks.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

const std::vector<DWORD> kFeatures = {kFeatureScaling, kFeatureCopies, kFeatureColorCopies};
const int kPaper = FeatureShelf::Control(0, 13);
const int kScale = FeatureShelf::Control(0, 15);
const int kScaleArrows = FeatureShelf::Control(0, 16);
const int kMargins = FeatureShelf::Control(0, 18);
const int kCopiesText = FeatureShelf::Control(1, 11);
const int kCopiesArrows = FeatureShelf::Control(1, 12);
const int kCopies = FeatureShelf::Control(1, 13);
const int kColorArrows = FeatureShelf::Control(2, 12);

class ScalingAndCopies : public KitTest {
protected:
    std::vector<std::string> Show(const CDevModeHolder& settings) {
        ScriptedPage page(printer, *settings.Get(), kFeatures);
        user.Ok();
        EXPECT_TRUE(page.Run());
        return page.TakeReports();
    }
};

TEST_F(ScalingAndCopies, PagesHaveAScaleOrAPaper) {
    user.OpenCombo(kPaper);
    user.Highlight(kPaper, u"A5 (148 x 210 mm)");
    user.Rest();
    user.Press(VK_ESCAPE);
    user.Choose(kPaper, u"A3 (297 x 420 mm)");
    user.MoveTo(kScale);
    user.Rest();
    user.Do([] {
        EXPECT_FALSE(IsEnabled(kScale) || IsEnabled(kScaleArrows) || IsEnabled(kMargins));
        EXPECT_TRUE(TipNow().value().text.starts_with(u"Pages are fitted to a size of paper."));
    });
    user.Choose(kPaper, u"Don’t fit");
    user.Do([] { EXPECT_TRUE(IsEnabled(kScale) && IsEnabled(kMargins)); });
    user.MoveTo(kMargins);
    user.Rest();
    user.Click(kMargins);
    user.Press(VK_TAB);
    user.Press(VK_SPACE);
    EXPECT_THAT(Show(Settings()),
                testing::ElementsAre(
                    "Scaling? Fit to paper: A5 (148 x 210 mm)", "Scaling?",
                    "Scaling: Fit to paper: A3 (297 x 420 mm)",
                    "Scaling:", "Scaling? Smallest margins: On", "Scaling: Smallest margins: On",
                    "Scaling: Smallest margins: On, Fit to the paper in the tray: On",
                    "Scaling? Smallest margins: On, Fit to the paper in the tray: On"));
}

TEST_F(ScalingAndCopies, NumbersKeepTheirLimits) {
    control.SetAttribute(u"Copies", {}, u"MAX", u"3");
    user.Enter(kScale, u"1x");
    user.Do([] {
        EXPECT_EQ(TextOf(kScale), u"1") << "what is typed stays until it is complete";
        EXPECT_EQ(BalloonOf(kScale).value().title, u"Digits only");
    });
    user.Type(u"50");
    user.Do([] { EXPECT_EQ(TextOf(kCopiesText), u"Copies (1 to 3)"); });
    user.StepUp(kCopiesArrows, 4);
    user.Enter(kCopies, u"0");
    user.StepDown(kColorArrows, 2);
    user.Do([] { EXPECT_EQ(TextOf(kCopies), u"1"); });
    EXPECT_THAT(Show(Settings()),
                testing::ElementsAre("Scaling: Scale: 25", "Scaling: Scale: 150", "Copies: 2",
                                     "Copies: 3", "Copies:", "ColorCopies: 0"));
}

TEST_F(ScalingAndCopies, TheModelDecidesWhatScalingHas) {
    const auto height = [this] {
        return CreateFeature(&printer, kFeatureScaling)->GetHeight(nullptr);
    };
    EXPECT_EQ(height(), 58);
    control.SetAttribute(u"Scaling", {}, u"FITPAGE", u"false");
    control.SetAttribute(u"Scaling", {}, u"AUTOCHANGE", u"false");
    EXPECT_EQ(height(), 28);
    user.Do([] {
        EXPECT_EQ(PlaceOf(kScale).top, 7) << "the margin alone";
        EXPECT_EQ(PlaceOf(kScale).left, 106);
    });
    Show(Settings());
}

// Other settings can change, and the user's papers can go, while the page is open.
TEST_F(ScalingAndCopies, APaperToFitToIsAlwaysThere) {
    constexpr PaperSizeData card{kUserCustomPaper, 1500, 1000, u"Card", 0};
    const auto store = [this](const std::vector<PaperSizeData>& papers) {
        CustomPaperList list;
        for (const PaperSizeData& paper : papers) list.Add(std::make_unique<PaperSizeData>(paper));
        printer.StoreCustomPaperList(&list, false);
    };
    store({card});
    const CDevModeHolder settings = Settings();
    WriteBlock(settings.Get(), kFeatureScaling, ScalingData{kScalingFitToPage, 90, 0, 0, card});
    ScriptedPage page(printer, *settings.Get(), kFeatures);
    const auto target = [&] {
        page.features[0]->ReplaceUnoffered(settings.Get());
        const auto scaling = ReadBlock<ScalingData>(settings.Get(), kFeatureScaling);
        return std::pair{scaling.Type, scaling.Target.Value};
    };
    user.Do([&] {
        EXPECT_EQ(SelectedText(kPaper), u"Card");
        store({});
        // Settings that are only shown stay as they are.
        const CDevModeHolder document(settings->Clone(settings.Get(), kPlainCopy));
        page.features[0]->LoadFromSettings(document.Get());
        page.features[0]->UpdateState(document.Get());
        EXPECT_EQ(SelectedText(kPaper), u"Don’t fit");
        EXPECT_EQ(ReadBlock<ScalingData>(document.Get(), kFeatureScaling).Type, kScalingFitToPage);

        EXPECT_EQ(target(), std::pair(WORD{kScalingPercentage}, WORD{9}));
        PutWords(*settings.Get(), {kFeaturePaperSize, {8}});
        EXPECT_EQ(target(), std::pair(WORD{kScalingPercentage}, WORD{8}));
        PutWords(*settings.Get(), {kFeaturePaperSize, {66}});  // too large to print on
        EXPECT_EQ(target(), std::pair(WORD{kScalingPercentage}, WORD{8}));
    });
    user.Ok();
    EXPECT_TRUE(page.Run());
}

}  // namespace
