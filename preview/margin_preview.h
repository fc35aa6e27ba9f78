// The preview beside the settings of manual margins and of copy-set numbering.
#pragma once

#include "preview/preview_settings.h"
#include "preview/sheet_preview.h"

namespace PreviewFeature {

class CPreviewMargin : public CSheetPreview {
public:
    // Shows the sheet that the settings print on in an area of the parent. Before that, drawing
    // does nothing.
    void Create(HWND parent, const RECT& area, IDevMode& settings, IConfigurator& configurator);

    // With the choice under the mouse, if any, at half strength over the current one.
    void DrawMargins(const ManualMarginData& current, const ManualMarginData* hovered = nullptr);
    void DrawNumbering(const CopySetNumberingData& current,
                       const CopySetNumberingData* hovered = nullptr);

private:
    template <class Record>
    void DrawMarks(void (CGraphicPaper2::*draw)(const Record&), const Record& current,
                   const Record* hovered);

    PreviewSettings m_settings;
};

}  // namespace PreviewFeature
