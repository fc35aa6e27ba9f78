// Data part of special pages: covers, sheets put between the pages, and pages printed on other
// paper.
#pragma once

#include "framework/feature_core.h"

class CFeatureSpecialPagesCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    // Of covers only: the print schema has no words for lists.
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                CPSParser* ticket) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
