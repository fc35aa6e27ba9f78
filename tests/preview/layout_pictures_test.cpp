// What the page-layout preview shows of the settings.
#include <set>

#include "blocks/field_text.h"
#include "preview/layout_picture.h"
#include "preview/paper_settings.h"
#include "tests/preview/preview_desk.h"

using namespace PreviewFeature;

namespace {

// Each test draws the preview with a few settings changed and compares the pixels with those of
// another drawing. Draw starts from the same base every time, and the rectangles in Dims belong to
// the drawing made last, so a test that needs an earlier one must copy it first.
class LayoutPictures : public PreviewTest {
protected:
    void SetUp() override {
        PreviewTest::SetUp();
        settings = Settings();
        base = ReadPreviewSettings(*settings.Get(), printer);
        // The paper settings are one instance shared by the whole program, so they are loaded for
        // this test's printer before anything is drawn.
        CPaperSettings::GetInstance().Load(settings.Get(), &printer);
        preview.emplace();
        // Paper sizes are in tenths of a millimetre; this is A3 upright.
        Dims().largestPaper = {2970, 4200};
        Dims().lowerPanelShown = true;
        Dims().Calculate({10, 20, 260, 500});
        preview->SetPicturePath(GetSamplePicturePath(printer));
        preview->CreateInDims(Window(), 11, u"");
    }
    void TearDown() override {
        // The preview goes before the settings and the base's window, in the reverse order of
        // SetUp.
        preview.reset();
        settings.Release();
        PreviewTest::TearDown();
    }

    // The change is applied to a copy of the base settings, so one drawing has no effect on the
    // next. The pixels are copied too, since the preview draws into the same buffer again.
    template <class Change>
    Surface Draw(const Change& change, const PreviewSettings* hovered = nullptr) {
        PreviewSettings changed = base;
        change(changed);
        preview->DrawLayout(changed, hovered);
        const Surface& pixels = PixelsOf(*preview);
        Surface copy(pixels.Width(), pixels.Height(), 24);
        CopyPixels(copy, {0, 0}, pixels, pixels.Bounds());
        return copy;
    }
    Surface Draw() {
        return Draw([](PreviewSettings&) {});
    }

    CLayoutPreviewDims& Dims() { return preview->GetDims(); }
    // Of a grid on the sheet that was drawn last.
    RECT Cell(int column, int row, int columns, int rows) {
        // Whole-number division makes the cells equal and leaves any remainder at the right and
        // bottom edges. A sheet 100 wide in three columns has cells of 33, the last beginning at
        // 66 and ending at 99.
        const SIZE size{Width(Dims().sheetRect) / columns, Height(Dims().sheetRect) / rows};
        return Moved({0, 0, size.cx, size.cy}, Dims().sheetRect.left + column * size.cx,
                     Dims().sheetRect.top + row * size.cy);
    }
    // Returns the area with its sides swapped, its ends swapped or both; both together are a half
    // turn. The result starts at 0, 0, so it is compared with a part of a drawing and not with the
    // whole.
    static Surface Mirrored(const Surface& pixels, const RECT& area, bool sides, bool ends) {
        Surface turned(Width(area), Height(area), 24);
        for (int y = 0; y < turned.Height(); ++y)
            for (int x = 0; x < turned.Width(); ++x)
                turned.Set(sides ? turned.Width() - 1 - x : x, ends ? turned.Height() - 1 - y : y,
                           pixels.At(area.left + x, area.top + y));
        return turned;
    }
    // Of the pixels in an area that pass a test.
    template <class Test>
    static RECT BoundsOf(const Surface& pixels, const RECT& area, const Test& counts) {
        // Starts empty and grows by one pixel at a time, so an area in which nothing passes the
        // test gives an empty rectangle.
        RECT found{};
        for (int y = area.top; y < area.bottom; ++y)
            for (int x = area.left; x < area.right; ++x)
                if (counts(pixels.At(x, y))) found = Bounds(found, {x, y, x + 1, y + 1});
        return found;
    }
    // The head of the sample page, and arrows.
    static bool IsBlue(Pixel pixel) { return pixel.red < 60 && pixel.blue > 170; }
    // Searches a given area because arrows are blue as well; a test that wants the head alone has
    // to leave them out.
    static RECT Blue(const Surface& pixels, const RECT& area) {
        return BoundsOf(pixels, area, IsBlue);
    }

    CDevModeHolder settings;
    PreviewSettings base;
    std::optional<CPreviewBufferLayout> preview;
};

TEST_F(LayoutPictures, PlaceSheetAndPageForTwoPapersOrAPercentage) {
    constexpr SIZE a3{2970, 4200}, a4{2100, 2970}, a5{1480, 2100}, wide{4200, 2100},
        asHigh{4200, 2970};
    const SIZE large = Dims().ScalePaperSize(a3);
    const SIZE own = Dims().ScalePaperSize(a4);
    const SIZE across = Dims().ScalePaperSize(wide);
    const SIZE broad = Dims().ScalePaperSize(asHigh);
    // A null second paper means that there is none, and 0 that no percentage is set. In page,
    // right and bottom hold width and height and not coordinates.
    const struct {
        const SIZE* second;
        int percentage;
        SIZE sheet;
        RECT page;  // corner and size
    } cases[] = {
        {nullptr, 0, own, {}},
        {nullptr, 50, {own.cx / 2, own.cy / 2}, {0, 0, own.cx, own.cy}},
        {nullptr, 200, own, {0, 0, own.cx / 2, own.cy / 2}},
        {&a3,
         0,
         large,
         {large.cx * 15 / 100, large.cy * 15 / 100, large.cx * 7 / 10, large.cy * 7 / 10}},
        {&a5, 0, {own.cx * 7 / 10, own.cy * 7 / 10}, {0, 0, own.cx, own.cy}},
        {&wide, 0, across, {across.cx / 4, 0, across.cx / 2, across.cy}},
        {&asHigh, 0, broad, {broad.cx / 4, 0, broad.cx / 2, broad.cy}},
    };
    // At 50 per cent the sheet shrinks and the page keeps its size; at 200 the sheet keeps its
    // size and the page is half as large. On A3 an A4 page takes 70 per cent with 15 left at
    // either side, and on the two broad papers it takes the middle half.
    for (const auto& test : cases) {
        Dims().CalculatePaperRect(a4, test.second, test.percentage);
        // Scaling rounds to whole pixels, hence the tolerance of 2 here and below.
        EXPECT_NEAR(Width(Dims().sheetRect), test.sheet.cx, 2);
        EXPECT_NEAR(Height(Dims().sheetRect), test.sheet.cy, 2);
        EXPECT_NEAR(Dims().pageRect.left, test.page.left, 2);
        EXPECT_NEAR(Dims().pageRect.top, test.page.top, 2);
        EXPECT_NEAR(Width(Dims().pageRect), test.page.right, 2);
        EXPECT_NEAR(Height(Dims().pageRect), test.page.bottom, 2);
        EXPECT_EQ(Dims().reflectionBand.left, Dims().sheetRect.left);
    }
}

TEST_F(LayoutPictures, EnlargeSmallPapersByTheLargestOne) {
    // With a largest paper 2970 high, one of 1485 is shown at 75 per cent of its height instead of
    // 50, so that it stays readable. A largest side of 4000 gives the true half, and from there
    // the figure rises again.
    const struct {
        SIZE largest;
        int percent;  // how high a paper half as high as the largest one is shown
    } cases[] = {{{2100, 2970}, 75}, {{2970, 4000}, 50}, {{4200, 2970}, 87}, {{2970, 12000}, 93}};
    for (const auto& [largest, percent] : cases) {
        Dims().largestPaper = largest;
        // The longer side counts whichever way the paper lies, as the third case shows, where it
        // is the width.
        const int side = std::max(largest.cx, largest.cy);
        EXPECT_NEAR(
            100 * Dims().ScalePaperSize({1, side / 2}).cy / Dims().ScalePaperSize({1, side}).cy,
            percent, 1);
    }
    // A model without custom papers has a largest paper all the same.
    EXPECT_GT(GetLargestPaper(*host.FindPrinter(u"m1")).cy, 2900);
}

TEST_F(LayoutPictures, NumberPagesInTheirOrder) {
    // Draws four pages on a sheet and returns a checksum for each cell, row by row from the upper
    // left.
    const auto draw = [&](WORD order) {
        const Surface pixels = Draw([&](PreviewSettings& changed) {
            changed.layout.Type = kLayoutNup;
            changed.layout.PagesPerSideIndex = 2;
            changed.layout.PageOrder = order;
        });
        std::vector<std::uint32_t> pages;
        for (const int row : {0, 1})
            for (const int column : {0, 1}) pages.push_back(Part(pixels, Cell(column, row, 2, 2)));
        return pages;
    };
    // In this order the cells read 1, 2, 3, 4, so numbered[n - 1] is the look of page n. The cells
    // are equally large, so a page gives the same checksum wherever it stands.
    const std::vector<std::uint32_t> numbered = draw(kOrderRightThenDown);
    const struct {
        WORD order;
        // The page expected in each cell, again row by row. Going down first puts page 2 below
        // page 1, hence 1, 3, 2, 4.
        int numbers[4];
    } cases[] = {{kOrderDownThenRight, {1, 3, 2, 4}},
                 {kOrderLeftThenDown, {2, 1, 4, 3}},
                 {kOrderDownThenLeft, {3, 1, 4, 2}},
                 {kOrderUp, {3, 4, 1, 2}}};
    for (const auto& [order, numbers] : cases) {
        std::vector<std::uint32_t> expected;
        for (const int number : numbers) expected.push_back(numbered[number - 1]);
        EXPECT_EQ(draw(order), expected) << order;
    }
}

TEST_F(LayoutPictures, PutPagesInRowsAndColumns) {
    // The index stands for a number of pages: 1 for 2, 3 for 6, 4 for 9 and 5 for 16. Landscape
    // swaps columns and rows, so two pages lie side by side upright and one above the other
    // across.
    const struct {
        WORD pagesPerSideIndex;
        WORD orientation;
        int columns;
        int rows;
    } cases[] = {{1, kPortrait, 2, 1},  {1, kLandscape, 1, 2}, {3, kPortrait, 3, 2},
                 {3, kLandscape, 2, 3}, {4, kPortrait, 3, 3},  {5, kLandscape, 4, 4}};
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        const Surface pixels = Draw([&](PreviewSettings& changed) {
            changed.layout.Type = kLayoutNup;
            changed.layout.PagesPerSideIndex = test.pagesPerSideIndex;
            changed.orientation.Orientation = test.orientation;
        });
        // Each cell has one head, in its upper half, and a number of its own.
        std::set<std::uint32_t> pages;
        for (int row = 0; row < test.rows; ++row)
            for (int column = 0; column < test.columns; ++column) {
                const RECT cell = Cell(column, row, test.columns, test.rows);
                const RECT head = Blue(pixels, cell);
                EXPECT_FALSE(IsEmpty(head));
                EXPECT_LT(head.bottom, cell.top + Height(cell) / 2);
                // The page numbers make the cells differ. A page drawn twice would give the same
                // checksum, and the set would end up smaller than the grid.
                pages.insert(Part(pixels, cell));
            }
        EXPECT_EQ(std::ssize(pages), test.columns * test.rows);
    }
}

TEST_F(LayoutPictures, TurnAndMirrorThePagesOfABooklet) {
    // Returns where the head lies on the left page and a checksum of the whole drawing, as a
    // mirrored page is told from a plain one only by the latter.
    const auto findHead = [&](WORD rotation, WORD mirror) {
        const Surface pixels = Draw([=](PreviewSettings& changed) {
            changed.layout.Type = kLayoutBooklet;
            changed.orientation = {kPortrait, rotation, mirror};
        });
        return std::pair(Blue(pixels, Cell(0, 0, 2, 1)), Checksum(pixels));
    };
    const auto [head, plain] = findHead(0, 0);
    // The head lies in the upper quarter of the left page. Half a turn brings it to the lowest
    // quarter, and 90 degrees to the outer half of that page, which is the first quarter of the
    // sheet's width.
    EXPECT_TRUE(LiesIn(head, Cell(0, 0, 2, 4)));
    EXPECT_NE(findHead(0, 1).second, plain);
    EXPECT_TRUE(LiesIn(findHead(180, 0).first, Cell(0, 3, 2, 4)));
    EXPECT_TRUE(LiesIn(findHead(90, 0).first, Cell(0, 0, 4, 1)));
}

TEST_F(LayoutPictures, StapleABookletOnItsFold) {
    for (const WORD orientation : {kPortrait, kLandscape}) {
        const auto draw = [&](WORD finishing) {
            return Draw([=](PreviewSettings& changed) {
                changed.layout.Type = kLayoutBooklet;
                changed.orientation.Orientation = orientation;
                changed.bookletFinishing = finishing;
            });
        };
        // The two drawings differ in the stitching alone, so their difference is the staples
        // without the fold line.
        const RECT staples = Difference(draw(kBookletFold), draw(kBookletFoldStitch));
        // The fold runs through the middle of the sheet, the fifth of nine strips: upright for a
        // portrait booklet and level for a landscape one.
        const RECT fold = orientation == kPortrait ? Cell(4, 0, 9, 1) : Cell(0, 4, 1, 9);
        EXPECT_TRUE(!IsEmpty(staples) && LiesIn(staples, fold)) << orientation;
    }
}

// Only the sheet's area is painted anew, so whatever lay outside would stay on the screen.
TEST_F(LayoutPictures, CutAPosterIntoSheetsThatAllShow) {
    Dims().Calculate({10, 20, 170, 500});  // narrow, as on the pages
    // Drawn with a paper that has no size, so the sheet is missing and the difference from it
    // covers the whole poster.
    const Surface ground = Draw([](PreviewSettings& changed) { changed.paperSize = {}; });
    for (const int columns : {2, 3, 4}) {
        const Surface pixels = Draw([=](PreviewSettings& changed) {
            changed.layout.Type = kLayoutPoster;
            // The index is one less than the number of columns: 1 for two sheets across, 3 for
            // four.
            changed.layout.PosterIndex = columns - 1;
            changed.orientation.Orientation = kLandscape;
        });
        const RECT poster = Difference(ground, pixels);
        EXPECT_TRUE(LiesIn(poster, Dims().sheetArea)) << columns;
        // Along the upper margin: a frame at both sides of each sheet.
        int frames = 0;
        // Counts the frame pixels in a single row, two below the poster's top. Each sheet crosses
        // that row with a left and a right line one pixel wide, so three sheets give 6.
        for (int x = poster.left; x < poster.right; ++x)
            frames += ToColor(pixels.At(x, poster.top + 2)) == 0x7F7F7F;
        EXPECT_EQ(frames, 2 * columns);
    }
}

TEST_F(LayoutPictures, ScalePagesByAPercentage) {
    const struct {
        WORD type;
        int columns;
        int rows;
    } cases[] = {{kLayoutSinglePage, 1, 1}, {kLayoutNup, 2, 2}, {kLayoutBooklet, 2, 1}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.type);
        const auto draw = [&](WORD percentage) {
            return Draw([&](PreviewSettings& changed) {
                changed.layout.Type = test.type;
                changed.layout.PagesPerSideIndex = 2;
                changed.scaling = {kScalingPercentage, percentage};
            });
        };
        const Surface plain = draw(100);
        const RECT page = Cell(0, 0, test.columns, test.rows);
        // The search at 50 per cent is kept to the upper eighth of the page, because a blue arrow
        // may lie beyond the lower right corner of a page that shrinks.
        const RECT top = Cell(0, 0, test.columns, 8 * test.rows);
        // At 200 per cent the page's original size is half as wide and half as high, which is the
        // upper left quarter.
        const RECT quarter = Cell(0, 0, 2 * test.columns, 2 * test.rows);
        // The head's right edge moves halfway to the page's left edge. If the page starts at 20
        // and the head ends at 100, it must now end at 60.
        EXPECT_NEAR(Blue(draw(50), top).right, (page.left + Blue(plain, page).right) / 2, 4);
        // An enlarged page fills the paper, and dots tell how large it was.
        const RECT dots = BoundsOf(draw(200), Moved(quarter, 2, 2),
                                   [](Pixel pixel) { return ToColor(pixel) == 0; });
        // The area searched was shifted by 2, so that it takes in dots drawn on the quarter's own
        // right and lower edges.
        EXPECT_NEAR(dots.right, quarter.right, 3);
        EXPECT_NEAR(dots.bottom, quarter.bottom, 3);
    }
}

// Arrows lie inside a page that grows, and outside one that shrinks.
TEST_F(LayoutPictures, PointTheWayInWhichAPageIsScaled) {
    // The first target paper is half the size of A4 and the second twice that size, so they shrink
    // and enlarge the page as the two percentages do.
    const struct {
        ScalingData scaling;
        bool grows;
    } cases[] = {
        {{kScalingPercentage, 50}, false},
        {{kScalingPercentage, 200}, true},
        {{.Type = kScalingFitToPage, .Target = {11, 2100, 1480}}, false},
        {{.Type = kScalingFitToPage, .Target = {8, 4200, 2970}}, true},
    };
    for (const auto& test : cases) {
        const Surface pixels =
            Draw([&](PreviewSettings& changed) { changed.scaling = test.scaling; });
        const RECT& sheet = Dims().sheetRect;
        const RECT& own = Dims().pageRect;
        // A smaller paper lies in the middle of the page's own.
        const bool isCentered = test.scaling.Type == kScalingFitToPage && !test.grows;
        // The page's rectangle counts from the sheet's corner, so it is moved there before the
        // smaller paper is centred in it.
        const RECT page =
            isCentered ? Centred({Width(sheet), Height(sheet)}, Moved(own, sheet.left, sheet.top))
                       : sheet;
        // Searched beyond the sheet, since the arrows of a shrinking page lie outside it. They
        // reach 10 pixels past its right and lower edges, while those of a growing page end at the
        // edges.
        const RECT blue = Blue(pixels, Dims().sheetArea);
        const int arrow = test.grows ? 0 : 10;
        EXPECT_NEAR(blue.right, page.right + arrow, 2) << &test - cases;
        EXPECT_NEAR(blue.bottom, page.bottom + arrow, 2) << &test - cases;
    }
}

TEST_F(LayoutPictures, DrawEachBorderFurtherInOnAFinerScreen) {
    std::set<std::uint32_t> pictures;
    // The plain sheet is drawn at the same resolution as the one with a border, or their
    // difference would show more than the border. The first differing column, less the sheet's
    // left edge, is the inset.
    const auto findInset = [&](WORD border, int dpi) {
        machine->screen.dpi = dpi;
        const Surface plain = Draw();
        const Surface pixels =
            Draw([=](PreviewSettings& changed) { changed.layout.Border = border; });
        // The set is kept for the whole test, so a border has to differ from the other borders at
        // both resolutions.
        EXPECT_TRUE(pictures.insert(Checksum(pixels)).second) << "looks like another one";
        return Difference(plain, pixels).left - Dims().sheetRect.left;
    };
    for (const WORD border : {1, 2, 3, 4, 5, 7, 8, 9, 10}) {
        SCOPED_TRACE(border);
        const int usual = findInset(border, 96);
        EXPECT_GT(usual, 3);
        // 144 dots are one and a half times 96, so an inset of 4 pixels becomes 6, give or take
        // the rounding.
        EXPECT_NEAR(findInset(border, 144), 1.5 * usual, 1.5);
    }
}

TEST_F(LayoutPictures, MarkEcoPrintingAtTheFootOfTheSheet) {
    const Surface plain = Draw();
    const RECT mark =
        Difference(plain, Draw([](PreviewSettings& changed) { changed.ecoMark = true; }));
    EXPECT_TRUE(!IsEmpty(mark) && LiesIn(mark, Dims().sheetArea));
    // Row 2 of three is the lowest third of the sheet, and the mark has to begin below its upper
    // edge.
    EXPECT_GT(mark.top, Cell(0, 2, 1, 3).top);
}

TEST_F(LayoutPictures, TurnAndMirrorThePage) {
    const Surface plain = Draw();
    // A copy, because the drawings in the loop calculate the rectangle anew.
    const RECT sheet = Dims().sheetRect;
    // Mirroring swaps the sides, and half a turn swaps sides and ends. With both, the sides are
    // swapped twice and so stay put, which leaves just the ends.
    const struct {
        WORD rotation;
        WORD mirror;
        bool sides;
        bool ends;
    } cases[] = {{0, 1, true, false}, {180, 0, true, true}, {180, 1, false, true}};
    for (const auto& test : cases) {
        const Surface turned = Draw([&](PreviewSettings& changed) {
            changed.orientation = {kPortrait, test.rotation, test.mirror};
        });
        EXPECT_EQ(Part(turned, sheet), Checksum(Mirrored(plain, sheet, test.sides, test.ends)))
            << test.rotation << " " << test.mirror;
    }
    Draw([](PreviewSettings& changed) { changed.orientation.Rotation = 90; });
    // A quarter turn lays the sheet on its side, so it is now as wide as the upright one was high.
    EXPECT_EQ(Width(Dims().sheetRect), Height(sheet));
}

TEST_F(LayoutPictures, AreEmptyWhileThePaperHasNoSize) {
    // The index of 1 asks for several pages or sheets, so the layouts would divide a paper of no
    // size. They must come out exactly like the single page.
    const auto draw = [&](WORD type) {
        return Draw([=](PreviewSettings& changed) {
            changed.layout.Type = type;
            changed.layout.PagesPerSideIndex = changed.layout.PosterIndex = 1;
            changed.paperSize = {};
        });
    };
    const Surface empty = draw(kLayoutSinglePage);
    for (const WORD type : {kLayoutNup, kLayoutPoster, kLayoutBooklet})
        EXPECT_TRUE(IsEmpty(Difference(empty, draw(type)))) << type;
}

TEST_F(LayoutPictures, MarkTheEdgeThatIsFinished) {
    const Surface plain = Draw();
    const RECT sheet = Dims().sheetRect;
    // Marks have to lie within a third of the sheet's width from their edge. The strip along the
    // top uses the same measure for its height.
    const int near = Width(sheet) / 3;
    const RECT left{sheet.left, sheet.top, sheet.left + near, sheet.bottom};
    const RECT right{sheet.right - near, sheet.top, sheet.right, sheet.bottom};
    const RECT top{sheet.left, sheet.top, sheet.right, sheet.top + near};
    const RECT none{};
    // The edge tells where the marks belong; an empty one means that nothing may be drawn, as for
    // counts of 7 staples and 4 holes.
    const struct {
        std::string name;
        RECT edge;
        std::function<void(PreviewSettings&)> change;
    } cases[] = {
        {"long edge", left, [](auto& changed) { changed.duplex.Mode = kDuplexLongEdge; }},
        {"short edge", top, [](auto& changed) { changed.duplex.Mode = kDuplexShortEdge; }},
        {"staples", right,
         [](auto& changed) {
             changed.staple = {2, kBindingRight};
         }},
        {"one staple", left,
         [](auto& changed) {
             changed.staple = {1, kBindingLeft};
         }},
        {"staples at the left", left,
         [](auto& changed) {
             changed.staple = {2, kBindingLeft};
         }},
        {"holes", top,
         [](auto& changed) {
             changed.punch = {3, kBindingTop};
         }},
        {"unknown staples", none,
         [](auto& changed) {
             changed.staple = {7, kBindingLeft};
         }},
        {"unknown holes", none,
         [](auto& changed) {
             changed.punch = {4, kBindingLeft};
         }},
    };
    for (const auto& [name, edge, change] : cases) {
        const RECT marks = Difference(plain, Draw(change));
        // Checked apart from the position, so that marks which were not drawn at all can't pass as
        // lying in the right place.
        EXPECT_EQ(IsEmpty(marks), IsEmpty(edge)) << name;
        EXPECT_TRUE(LiesIn(marks, edge)) << name;
    }
}

TEST_F(LayoutPictures, PrintTheWatermarkWhereItBelongs) {
    // Four pages on a sheet, differing from call to call only in the text and in whether the first
    // page alone gets it.
    const auto draw = [&](LPCWSTR text, WORD firstPageOnly) {
        return Draw([&](PreviewSettings& changed) {
            changed.layout.Type = kLayoutNup;
            changed.layout.PagesPerSideIndex = 2;
            changed.watermark = {.FontSize = 60, .FirstPageOnly = firstPageOnly, .Color = 0xFF};
            SetFieldText(changed.watermark.Text, text);
        });
    };
    const Surface without = draw(u"", 0);
    const RECT first = Cell(0, 0, 2, 2);
    // With the mark on the first page alone the change stays in the upper left cell. On all pages
    // it spreads wider than one cell.
    EXPECT_TRUE(LiesIn(Difference(without, draw(u"DRAFT", 1)), first));
    EXPECT_GT(Width(Difference(without, draw(u"DRAFT", 0))), Width(first));

    // Settings name a predefined watermark by its key.
    WatermarkData stored{.FontSize = 60};
    SetFieldText(stored.Text, u"<confidential>");
    // Written into the settings themselves, as the key is turned into its text when they are read.
    // The base was read before that and would not show it.
    WriteBlock(settings.Get(), kFeatureWatermark, stored);
    EXPECT_EQ(ToUtf8(ReadPreviewSettings(*settings.Get(), printer).watermark.Text), "Confidential");
}

TEST_F(LayoutPictures, ShowWhatAChoiceWouldChange) {
    PreviewSettings gray = base;
    gray.colorMode = 0;
    const Surface pixels = Draw([&](PreviewSettings& changed) { changed = gray; });
    // A gray pixel has equal parts of red, green and blue. The test stops at the first one that
    // does not, instead of reporting thousands.
    for (int y = Dims().sheetRect.top; y < Dims().sheetRect.bottom; ++y)
        for (int x = Dims().sheetRect.left; x < Dims().sheetRect.right; ++x) {
            const Pixel pixel = pixels.At(x, y);
            ASSERT_TRUE(pixel.red == pixel.green && pixel.green == pixel.blue);
        }

    // Both states shine through: the landscape sheet is pale where it lies alone.
    PreviewSettings landscape = base;
    landscape.orientation.Orientation = kLandscape;
    const Surface upright = Draw();
    // Nothing is changed in the first settings; the landscape sheet is passed as the choice under
    // the pointer and drawn together with them.
    const Surface both = Draw([](PreviewSettings&) {}, &landscape);
    const POINT corner{Dims().sheetRect.left, Dims().sheetRect.top};
    // The colour at the same point in the upright drawing, where no sheet covers it.
    const int ground = upright.At(corner.x, corner.y).red;
    // White paper at half strength lies midway between the ground and 255: a ground of 101 gives
    // 178.
    EXPECT_NEAR(both.At(corner.x, corner.y).red, (ground + 255) / 2, 2);
}

}  // namespace
