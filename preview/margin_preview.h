// The preview beside the settings of manual margins and of copy-set numbering.
#pragma once

#include "preview/preview_settings.h"
#include "preview/sheet_preview.h"

namespace PreviewFeature {

class CPreviewMargin : public CSheetPreview {
public:
    // Shows the sheet that the settings print on in an area of the parent. Before that, drawing
    // does nothing.
    void CreateInDims(HWND parent, const RECT& area, IDevMode& settings,
                      IConfigurator& configurator);

    // While the mouse is on another choice, the faded one lies at half strength over the first.
    void DrawMargins(const ManualMarginData& margin, const ManualMarginData* faded = nullptr);
    void DrawNumbering(const CopySetNumberingData& numbering,
                       const CopySetNumberingData* faded = nullptr);

private:
    template <class Record>
    void DrawMarks(void (CGraphicPaper2::*draw)(const Record&), const Record& record,
                   const Record* faded);

    PreviewSettings m_settings;
};

}  // namespace PreviewFeature
