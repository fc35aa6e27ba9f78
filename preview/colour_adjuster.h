// Pixels as they print with a brightness, contrast, saturation and colour balance.
#pragma once

#include <array>

#include "blocks/colour_blocks.h"
#include "preview/pixels.h"

namespace PreviewFeature {

class CColorAdjuster {
public:
    explicit CColorAdjuster(const AdjustmentLevelsData& levels);

    // Pixels of 8 bits are grey: they have no colours to change.
    Pixels Apply(const Pixels& source) const;

private:
    void SetBrightnessContrast(int brightness, int contrast);
    void SetColorBalance(int red, int green, int blue);

    std::array<BYTE, 256> m_tones{};
    int m_saturation;                // from the middle
    std::array<int, 3> m_offsets{};  // of blue, green and red, as they stand in pixels
};

}  // namespace PreviewFeature
