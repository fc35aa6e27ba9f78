// Data part of the colour mode: colour or grey, and how black is printed.
#pragma once

#include "framework/feature_core.h"

class CFeatureColorModeCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
