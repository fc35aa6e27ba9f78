#include "preview/colour_adjuster.h"

#include <algorithm>

namespace PreviewFeature {

namespace {

BYTE ToByte(int value) {
    return static_cast<BYTE>(std::clamp(value, 0, 255));
}

}  // namespace

CColorAdjuster::CColorAdjuster(const AdjustmentLevelsData& levels)
    : m_saturation(levels.Saturation - kNeutralLevel) {
    SetBrightnessContrast(levels.Brightness, levels.Contrast);
    SetColorBalance(levels.Red, levels.Green, levels.Blue);
}

// Contrast turns the line of tones around its middle: flatter below 50, steeper above.
void CColorAdjuster::SetBrightnessContrast(int brightness, int contrast) {
    const int slope = contrast - kNeutralLevel;
    const int shift = (brightness - kNeutralLevel) * 51 / 50;
    for (int i = 0; i < 256; ++i) {
        const int tone = i + shift;
        m_tones[i] =
            ToByte(slope < 0 ? (tone - 127) * slope / 5 / 50 + tone
                             : ((tone + 128) * 50 - 51 * slope) * 256 / (12800 - 51 * slope) - 128);
    }
}

void CColorAdjuster::SetColorBalance(int red, int green, int blue) {
    const auto offset = [](int own, int second, int third) {
        return (2 * own - second - third) * 16 / 50;
    };
    m_offsets = {offset(blue, red, green), offset(green, red, blue), offset(red, green, blue)};
}

Pixels CColorAdjuster::Apply(const Pixels& source) const {
    Pixels adjusted = source;
    const bool isColor = source.BytesPerPixel() == 3;
    for (int y = 0; y < source.GetSize().cy; ++y) {
        const std::span<BYTE> row = adjusted.GetRow(y);
        if (!isColor) {
            for (BYTE& gray : row) gray = m_tones[gray];
            continue;
        }
        for (std::size_t x = 0; x < row.size(); x += 3) {
            const int gray = ToGray(row[x], row[x + 1], row[x + 2]);
            for (int part = 0; part < 3; ++part) {
                const int tone = m_tones[row[x + part]];
                row[x + part] =
                    ToByte(tone + (tone - gray) * m_saturation / 50 / 5 + m_offsets[part]);
            }
        }
    }
    return adjusted;
}

}  // namespace PreviewFeature
