// Data part of the watermark: a text across the pages.
#pragma once

#include "blocks/watermark_blocks.h"
#include "framework/feature_core.h"

// Items of the list of styles, by their value.
inline constexpr LPCWSTR kWatermarkStyles[] = {u"Regular", u"Bold", u"Italic", u"BoldItalic"};

class CFeatureWatermarkCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    WatermarkData GetNoWatermark() const;
    std::u16string GetPrintedText(const WatermarkData& watermark) const;
    std::u16string DescribeColor(COLORREF color) const;
};
