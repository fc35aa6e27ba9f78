// Data part of two-sided printing: by the duplex unit, or by hand.
#pragma once

#include "framework/feature_core.h"

class CFeatureDuplexCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    // A printer has one of both features; the other one is hidden and keeps out of documents.
    bool TakesPart(IDevMode* settings) const;
    bool HasPrinterDefault() const;
    std::u16string_view GetModeText() const;
};
