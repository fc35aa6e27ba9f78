// Data part of the covers of a document, on printers that have no other special pages.
#pragma once

#include "framework/feature_core.h"

class CoverOptions;

class CFeatureFrontBackCoverCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                CPSParser* ticket) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    CoverOptions GetOptions(IDevMode* settings) const;
};
