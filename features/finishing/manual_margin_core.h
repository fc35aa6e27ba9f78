// Data part of margins: room for a binding, or the image moved on the paper.
#pragma once

#include "blocks/finishing_blocks.h"
#include "framework/feature_core.h"

// Lengths are tenths of a millimetre.
inline constexpr WORD kWidestBinding = 500;

struct ShiftRange {
    int min;
    int max;
};
ShiftRange GetShiftRange(IConfigurator* configurator);

// The image moves on each side of the paper, across and along it.
enum ShiftAxis { kFrontAcross, kFrontAlong, kBackAcross, kBackAlong, kShiftAxisCount };
struct ShiftFields {
    WORD ManualMarginData::*direction;  // 0: to the left or top
    WORD ManualMarginData::*length;
};
inline constexpr ShiftFields kShiftFields[kShiftAxisCount] = {
    {&ManualMarginData::FrontHorizontalDirection, &ManualMarginData::FrontHorizontal},
    {&ManualMarginData::FrontVerticalDirection, &ManualMarginData::FrontVertical},
    {&ManualMarginData::BackHorizontalDirection, &ManualMarginData::BackHorizontal},
    {&ManualMarginData::BackVerticalDirection, &ManualMarginData::BackVertical},
};
void CopyShiftToBack(ManualMarginData& margin);

class CFeatureManualMarginCoreT : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    bool ReadShift(const CPSFeature& feature, ManualMarginData& margin) const;
    void OfferShift(CPSParser& capabilities, const CPSFeature& feature) const;
};
