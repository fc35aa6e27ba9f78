// Data part of the paper size.
#pragma once

#include "framework/feature_core.h"

class CPSOption;
struct PaperSizeData;

class CFeaturePSizeCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    bool ReadCustomSize(const CPSOption& option, PaperSizeData& paper) const;
    bool IsNamedPaper(PaperSizeData& paper, IDevMode* settings) const;
    void OfferPapers(const CPSFeature& feature, const ConfigElement& element) const;
};
