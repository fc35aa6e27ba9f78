// Labels on previews: fonts that fit their places, and places that fit their texts.
#pragma once

#include <string_view>

#include "preview/drawing_tools.h"

namespace PreviewFeature {

// Gives a label the largest font of a face in which its text fits. The label's owner keeps it.
DrawingHolder FitControlFont(HWND label, HFONT face);

// Gives a rectangle the size that a text needs, within limits; its corner stays. Answers the font
// or, where the text is cut, the largest one in which it fits.
DrawingHolder FitRectToText(std::u16string_view text, RECT& rect, SIZE least, SIZE most,
                            HFONT font);

}  // namespace PreviewFeature
