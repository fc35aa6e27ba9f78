// The previews of dialogs, and the picture of the printer.
#include "platform/drawing/text_drawing.h"
#include "preview/margin_preview.h"
#include "preview/printer_picture.h"
#include "tests/preview/preview_desk.h"

using namespace PreviewFeature;

namespace {

// Judges drawn previews by their pixels, and a label by the size it is given. The margin and
// printer tests take a copy of the picture in a plain state, draw something, copy again, and look
// at the rectangle in which the two copies differ. That rectangle must lie in the part of the
// picture where the drawing belongs, so no reference images are needed. The label test works
// without a picture and measures rectangles and fonts instead.
class SheetPictures : public PreviewTest {
protected:
    // Takes a snapshot with the size of the picture. The preview object is drawn over again and
    // again, so an earlier state can be compared with a later one only if its pixels were copied
    // before.
    static Surface Copy(const CGraphicPrimitive& picture) {
        Surface copy(picture.GetSize().cx, picture.GetSize().cy, 24);
        CopyPixels(copy, {0, 0}, PixelsOf(picture), copy.Bounds());
        return copy;
    }
};

TEST_F(SheetPictures, ShowMarginsAndNumbersAtTheirEdge) {
    const CDevModeHolder settings = Settings();
    CPreviewMargin preview;
    preview.DrawMargins({});  // not there yet
    preview.CreateInDims(Window(), {0, 0, 180, 300}, *settings.Get(), printer);
    const RECT& sheet = CBindingMarginPreviewDims::GetInstance().sheetRect;
    EXPECT_TRUE(LiesIn(sheet, {0, 0, 180, 300}));
    // The halves and the lower right quarter below are cut at this point, which integer division
    // rounds down.
    const POINT middle{(sheet.left + sheet.right) / 2, (sheet.top + sheet.bottom) / 2};
    preview.DrawMargins({});
    const Surface plain = Copy(preview);

    const RECT left{sheet.left, sheet.top, middle.x, sheet.bottom};
    const RECT right{middle.x, sheet.top, sheet.right, sheet.bottom};
    const RECT top{sheet.left, sheet.top, sheet.right, middle.y};
    const RECT corner{middle.x, middle.y, sheet.right, sheet.bottom};
    const struct {
        ManualMarginData margin;
        RECT place;
    } cases[] = {
        {{.MarginType = kMarginBinding, .BindingPosition = kBindingLeft}, left},
        {{.MarginType = kMarginBinding, .BindingPosition = kBindingRight}, right},
        {{.MarginType = kMarginBinding, .BindingPosition = kBindingTop}, top},
        {{.MarginType = kMarginImageShift,
          .ShiftSame = 1,
          .FrontHorizontalDirection = 1,
          .FrontVerticalDirection = 1},
         corner},
    };
    // Each margin is compared with the plain sheet and not with the case before it, so it must
    // also wipe the earlier marks. If the marks of the left binding stayed while the right one is
    // drawn, the difference would span both halves and leave its place.
    for (const auto& [margin, place] : cases) {
        preview.DrawMargins(margin);
        const RECT marks = Difference(plain, Copy(preview));
        EXPECT_TRUE(!IsEmpty(marks) && LiesIn(marks, place))
            << margin.MarginType << margin.BindingPosition;
    }

    preview.DrawNumbering({.Position = 6});
    const Surface numbered = Copy(preview);
    EXPECT_TRUE(LiesIn(Difference(plain, numbered), corner));
    // The other place shows at half strength, and the present one fades.
    const CopySetNumberingData hovered{.Position = 5};
    preview.DrawNumbering({.Position = 6}, &hovered);
    // The old number fades in the right half while the other place appears. The changed rectangle
    // therefore has to be wider than half the sheet, which is the width of the corner.
    EXPECT_GT(Width(Difference(numbered, Copy(preview))), Width(corner));
}

TEST_F(SheetPictures, FitALabelAboveItsList) {
    const HFONT pageFont = GetStockObject(DEFAULT_GUI_FONT);
    const int line = LineHeight(pageFont);
    const struct {
        LPCWSTR text;
        int height;
        int fittedHeight;
        bool isSmaller;
    } cases[] = {{u"Short", 30, 30, false},
                 {u"Short", 8, line, false},
                 {u"Far too long for this place", line, line, true}};
    // A label lower than one line grows to the line's height and pushes the list down, always
    // keeping the gap of 5: with a height of 8 the list starts at 13 and ends up at the line's
    // height plus 5. A text too wide for 120 pixels gets a smaller font instead, and the label
    // keeps its height.
    for (const auto& [text, height, fittedHeight, isSmaller] : cases) {
        LabeledList panel{{0, 0, 120, height}, {0, height + 5, 120, 200}};
        const DrawingHolder font = panel.FitLabel(text, pageFont);
        EXPECT_EQ(panel.label.bottom, fittedHeight);
        EXPECT_EQ(panel.list.top, fittedHeight + 5);
        EXPECT_LE(TextWidth(font.get(), text), 120);
        EXPECT_TRUE(isSmaller ? LineHeight(font.get()) < line : LineHeight(font.get()) == line);
    }
}

TEST_F(SheetPictures, ShowThePrinterWithItsOptions) {
    // Keeps what follows the last hyphen of each file name. Without a hyphen rfind gives npos, and
    // adding 1 wraps to 0, so the whole name stays. An empty list gives an empty string.
    const auto pictures = [&](const InstalledOptions& options) {
        std::string names;
        for (const std::u16string& file : GetPictureList(options, printer))
            names += ToUtf8(file.substr(file.rfind(u'-') + 1)) + " ";
        return names;
    };
    const InstalledOptions none{};
    const InstalledOptions trays{.trays = {1, 1}};
    const InstalledOptions booklet{.trays = {1}, .finisher = 2, .mailBox = 1};
    const InstalledOptions unknown{.trays = {1}, .finisher = 9};
    // The key has an order of its own, finisher before tray before mailbox, which isn't the order
    // of the members above.
    EXPECT_EQ(ToUtf8(BuildOptionKey(booklet, printer)),
              "OPTIONALFINISHER=2;OPTIONALTRAY=1;MAILBOX=1");
    EXPECT_EQ(pictures(none), "c1.bmp ");
    EXPECT_EQ(pictures(trays), "c1.bmp c1trays.bmp ");
    EXPECT_EQ(pictures(booklet), "c1.bmp c1trays.bmp c1cabinet.bmp c1booklet.bmp ");
    // One unknown option leaves no pictures at all, not even that of the bare printer.
    EXPECT_EQ(pictures(unknown), "");

    CPreviewBufferPrinterHalcyra preview;
    // CreateInDims gets no rectangle here, so the places are calculated beforehand.
    preview.GetDims().Calculate({0, 0, 250, 460});
    preview.SetContext(&printer);
    preview.CreateInDims(Window(), 11, u"");
    const Surface ground = Copy(preview);
    preview.ShowImage(trays);
    const Surface shown = Copy(preview);
    const RECT printerPlace = Difference(ground, shown);
    EXPECT_TRUE(LiesIn(printerPlace, preview.GetDims().pictureArea));
    preview.ShowImageWithGhost(trays, booklet);
    EXPECT_LT(Difference(ground, Copy(preview)).left, printerPlace.left);  // the finisher
    // An unknown ghost is left out and the real printer stays, pixel for pixel. An unknown
    // printer, below, leaves the bare ground.
    preview.ShowImageWithGhost(trays, unknown);
    EXPECT_EQ(Checksum(Copy(preview)), Checksum(shown));
    preview.ShowImage(unknown);
    EXPECT_EQ(Checksum(Copy(preview)), Checksum(ground));
}

}  // namespace
