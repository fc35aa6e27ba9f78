// Where the picture of the colour adjustment lies, and the buttons below it.
#pragma once

#include "preview/preview_geometry.h"

namespace PreviewFeature {

class CAdjPreviewDims : public CDims {
public:
    void Calculate(const RECT& area);

    RECT importButtonRect{};   // in the parent's pixels
    RECT defaultButtonRect{};  // likewise
    RECT picturePane{};        // inside the preview
};

}  // namespace PreviewFeature
