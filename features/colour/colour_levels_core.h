// Data part of the colour sliders: brightness, contrast, saturation and three balances.
#pragma once

#include "blocks/colour_blocks.h"
#include "framework/feature_core.h"
#include "printticket/ps_names.h"

struct ColorLevel {
    WORD AdjustmentLevelsData::*field;
    LPCWSTR control;
    PSKeyword property;
    PSKeyword parameter;
};

// In the order in which the page shows them. The first two suit printers without colour as well.
inline constexpr ColorLevel kColorLevels[] = {
    {&AdjustmentLevelsData::Brightness, u"BrightnessLevel", Private(u"Brightness"),
     Private(u"DocumentColorAdjustBrightness")},
    {&AdjustmentLevelsData::Contrast, u"ContrastLevel", Private(u"Contrast"),
     Private(u"DocumentColorAdjustContrast")},
    {&AdjustmentLevelsData::Saturation, u"SaturationLevel", Private(u"Saturation"),
     Private(u"DocumentColorAdjustSaturation")},
    {&AdjustmentLevelsData::Red, u"CyanRedLevel", Private(u"RedValue"),
     Private(u"DocumentColorAdjustRedValue")},
    {&AdjustmentLevelsData::Green, u"MagentaGreenLevel", Private(u"GreenValue"),
     Private(u"DocumentColorAdjustGreenValue")},
    {&AdjustmentLevelsData::Blue, u"YellowBlueLevel", Private(u"BlueValue"),
     Private(u"DocumentColorAdjustBlueValue")},
};

class CFeatureAdjustmentLevelsCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
