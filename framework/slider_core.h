// Data part of the features that are a slider: a number within a range, or "Auto".
#pragma once

#include "framework/feature_core.h"

struct SliderRange {
    int minimum;
    int maximum;
    int autoValue;  // the number that stands for "Auto"; -1: the feature doesn't have it

    bool HasAuto() const { return autoValue >= 0; }
};

// The same for the page and the data part.
SliderRange GetSliderRange(IConfigurator* configurator, DWORD featureId);

class CFeatureTrackBarCore : public CFeatureCore {
public:
    CFeatureTrackBarCore(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    const SliderRange m_range;
};
