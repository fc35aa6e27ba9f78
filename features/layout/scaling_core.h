// Data part of scaling: a percentage, or another paper that pages are fitted to.
#pragma once

#include "framework/feature_core.h"

class CPSOption;
struct PaperSizeData;
struct ScalingData;

// Unless the model says otherwise.
bool IsFitToPageOffered(IConfigurator* configurator);

class CFeatureScalingOptionsCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    bool ReadOption(const CPSOption& option, ScalingData& scaling) const;
    bool ReadTarget(const CPSOption& option, ScalingData& scaling) const;
    std::u16string DescribeTarget(const PaperSizeData& target, IDevMode* settings) const;

    const bool m_fitToPageOffered = IsFitToPageOffered(GetConfigurator());
};
