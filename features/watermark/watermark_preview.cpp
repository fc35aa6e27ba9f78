/*
 * Shows a sheet of the chosen paper with a watermark on it, scaled to fit the area it is given.
 * Create reads paper and orientation from the settings and fixes the dimensions of the sheet. Draw
 * then hands over recipes for the current and the hovered watermark, from which the sheets are
 * made.
 */
#include "features/watermark/watermark_preview.h"

#include <algorithm>
#include <utility>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/paper_blocks.h"
#include "controls/dialog_units.h"
#include "platform/drawing/regions.h"
#include "preview/paper_settings.h"
#include "printer/printer_texts.h"

namespace {

constexpr COLORREF kFill = 0xB9B9B9;
constexpr COLORREF kFrame = 0;
constexpr int kMargin = 5;  // dialog units

}  // namespace

// The longer side is as long as the area is high, whichever way the page lies.
void PreviewFeature::CWMPreviewDims::Calculate(const RECT& area, bool portrait, SIZE paper) {
    CDims::Calculate(area);
    // Paper without a size would make the division below fail, so the sheet stays as the base
    // calculated it.
    if (paper.cx <= 0 || paper.cy <= 0) return;
    contentScale = CalcContentScale(paper);
    // With an area of 300 by 270 pixels, margins of 10 and paper of 800 by 1000, the room is 250
    // and the scale 0.25. The page is 200 by 250 at (50, 10), or in landscape 250 by 200 at (25,
    // 35).
    const int room = Height(area) - 2 * DLUToPixelsY(nullptr, kMargin);
    const float scale = static_cast<float>(room) / std::max(paper.cx, paper.cy);
    SIZE page{static_cast<int>(paper.cx * scale), static_cast<int>(paper.cy * scale)};
    if (!portrait) std::swap(page.cx, page.cy);
    const POINT corner{(Width(area) - page.cx) / 2, (Height(area) - page.cy) / 2};
    sheetRect = {corner.x, corner.y, corner.x + page.cx, corner.y + page.cy};
}

void CPreviewWatermark::Create(HWND parent, const RECT& area, IDevMode& settings,
                               IConfigurator& configurator) {
    auto& shared = PreviewFeature::CPaperSettings::GetInstance();
    // Loaded first, because the orientation below is read from this shared object.
    shared.Load(&settings, nullptr);
    const auto paper = ReadBlock<PaperSizeData>(&settings, kFeaturePaperSize);
    PreviewFeature::CWMPreviewDims dims;
    dims.Calculate(area, shared.GetOrientationData().Orientation != kLandscape,
                   {paper.Width, paper.Length});
    SetContext(&configurator);
    SetPicturePath(PreviewFeature::GetSamplePicturePath(configurator));
    CreateInDims(parent, dims, kFill, kFrame);
}

void CPreviewWatermark::Draw(const WatermarkData& current, const WatermarkData* hovered) {
    const auto makerFor = [&](const WatermarkData* watermark) -> SheetMaker {
        if (!watermark) return {};
        return [this, watermark](PreviewFeature::CGraphicPaper2& sheet, SIZE size) {
            // Only this copy gets the readable text; the caller's watermark keeps its key. The
            // maker holds just a pointer, so the watermark must live as long as the maker is used.
            WatermarkData shown = *watermark;
            SetFieldText(shown.Text, GetWatermarkText(GetConfigurator(), FieldText(shown.Text)));
            sheet.SetWatermark(shown, true);
            sheet.CreateWithPageImage(size);
        };
    };
    DrawSheet(makerFor(&current), makerFor(hovered));
}
