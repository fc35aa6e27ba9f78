// Data part of the features that are a column of radio buttons: one number.
#pragma once

#include "framework/feature_core.h"

class CFeatureRadioCapCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
