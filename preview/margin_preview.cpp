/*
 * Shows one sample sheet with either its margin marks or its numbering mark. CreateInDims reads
 * the settings, calculates the shared geometry and then creates the base class's preview from it.
 * Both drawing methods go through DrawMarks, which hands the base class one function per sheet
 * that sizes the sheet and marks it.
 */
#include "preview/margin_preview.h"

#include "preview/paper_settings.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kFill = 0xB9B9B9;
constexpr COLORREF kFrame = 0;

}  // namespace

void CPreviewMargin::CreateInDims(HWND parent, const RECT& area, IDevMode& settings,
                                  IConfigurator& configurator) {
    m_settings = ReadPreviewSettings(settings, configurator);
    const WORD orientation = m_settings.orientation.Orientation;
    m_settings.orientation = {orientation, 0, 0};  // the marks belong to the page as it is read
    CPaperSettings::GetInstance().Load(&settings, &configurator);
    SetPicturePath(GetSamplePicturePath(configurator));
    CBindingMarginPreviewDims& dims = CBindingMarginPreviewDims::GetInstance();
    // Calculated before the base class is created, which is given these dimensions. An orientation
    // other than kLandscape counts as upright.
    dims.Calculate(area, orientation != kLandscape,
                   {m_settings.paperSize.Width, m_settings.paperSize.Length},
                   GetLargestPaper(configurator));
    CSheetPreview::CreateInDims(parent, dims, kFill, kFrame);
}

void CPreviewMargin::DrawMargins(const ManualMarginData& margin, const ManualMarginData* faded) {
    DrawMarks(&CGraphicPaper2::DrawMarginMarks, margin, faded);
}

void CPreviewMargin::DrawNumbering(const CopySetNumberingData& numbering,
                                   const CopySetNumberingData* faded) {
    DrawMarks(&CGraphicPaper2::DrawNumberingMark, numbering, faded);
}

template <class Record>
void CPreviewMargin::DrawMarks(void (CGraphicPaper2::*draw)(const Record&), const Record& record,
                               const Record* faded) {
    // Without a record the maker is empty, which stands for no faded sheet. The others hold a
    // pointer to the caller's record, not a copy, so the record has to live as long as its maker
    // is used.
    const auto makerFor = [&](const Record* marks) -> SheetMaker {
        if (!marks) return {};
        return [this, draw, marks](CGraphicPaper2& sheet, SIZE size) {
            sheet.CreateForSize(m_settings, size);
            (sheet.*draw)(*marks);
        };
    };
    DrawSheet(makerFor(&record), makerFor(faded));
}

}  // namespace PreviewFeature
