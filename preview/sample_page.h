// The page of a document that all previews print: a head, texts, a photo and the watermark.
#pragma once

#include <string>

#include "blocks/watermark_blocks.h"
#include "preview/off_screen_picture.h"

class IConfigurator;

namespace PreviewFeature {

struct SamplePage {
    std::u16string picturePath;  // of the head, a .bmp file
    HFONT font = nullptr;        // not owned; without it the page has no text
    float contentScale = 0;      // pixels for a tenth of a millimetre
    WatermarkData watermark{};
    bool isFirst = false;  // of its document
    bool isPortrait = true;
    bool isColor = true;
    WORD border = 0;  // value of the model's border item, 0: none
};

std::u16string GetSamplePicturePath(IConfigurator& configurator);

// A page as wide and as high as the proportions say. Its shorter side always has the same length.
void DrawSamplePage(CGraphicRectangle& picture, const SamplePage& page, SIZE proportions);

// The borders that can be printed around pages, by the value of their item.
void DrawPageBorder(HDC context, SIZE page, WORD border);

}  // namespace PreviewFeature
