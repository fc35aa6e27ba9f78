#include "preview/margin_preview.h"

#include "preview/paper_settings.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kFill = 0xB9B9B9;
constexpr COLORREF kFrame = 0;

}  // namespace

void CPreviewMargin::Create(HWND parent, const RECT& area, IDevMode& settings,
                            IConfigurator& configurator) {
    m_settings = ReadPreviewSettings(settings, configurator);
    const WORD orientation = m_settings.orientation.Orientation;
    m_settings.orientation = {orientation, 0, 0};  // the marks belong to the page as it is read
    CPaperSettings::GetInstance().Load(&settings, &configurator);
    SetPicturePath(GetSamplePicturePath(configurator));
    CBindingMarginPreviewDims& dims = CBindingMarginPreviewDims::GetInstance();
    dims.Calculate(area, orientation != kLandscape,
                   {m_settings.paperSize.Width, m_settings.paperSize.Length},
                   GetLargestPaper(configurator));
    CreateInDims(parent, dims, kFill, kFrame);
}

void CPreviewMargin::DrawMargins(const ManualMarginData& current, const ManualMarginData* hovered) {
    DrawMarks(&CGraphicPaper2::DrawMarginMarks, current, hovered);
}

void CPreviewMargin::DrawNumbering(const CopySetNumberingData& current,
                                   const CopySetNumberingData* hovered) {
    DrawMarks(&CGraphicPaper2::DrawNumberingMark, current, hovered);
}

template <class Record>
void CPreviewMargin::DrawMarks(void (CGraphicPaper2::*draw)(const Record&), const Record& current,
                               const Record* hovered) {
    const auto makerFor = [&](const Record* record) -> SheetMaker {
        if (!record) return {};
        return [this, draw, record](CGraphicPaper2& sheet, SIZE size) {
            sheet.CreateForSize(m_settings, size);
            (sheet.*draw)(*record);
        };
    };
    DrawSheet(makerFor(&current), makerFor(hovered));
}

}  // namespace PreviewFeature
