// The page with its watermark, beside the settings of the watermark dialog.
#pragma once

#include "blocks/watermark_blocks.h"
#include "preview/sheet_preview.h"

class IDevMode;

namespace PreviewFeature {

class CWMPreviewDims : public CSheetPreviewDims {
public:
    void Calculate(const RECT& area, bool portrait, SIZE paper);
};

}  // namespace PreviewFeature

class CPreviewWatermark : public PreviewFeature::CSheetPreview {
public:
    // Shows a page of the settings in an area of the parent. Before that, drawing does nothing.
    void Create(HWND parent, const RECT& area, IDevMode& settings, IConfigurator& configurator);
    // With the choice under the mouse, if any, at half strength over the current one.
    void Draw(const WatermarkData& current, const WatermarkData* hovered = nullptr);
};
