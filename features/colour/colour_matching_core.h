// Data part of colour matching: how the document's colours become the printer's.
#pragma once

#include "blocks/colour_blocks.h"
#include "framework/feature_core.h"

// Whether the user can choose who converts by colour profiles.
bool IsIcmMethodOffered(IConfigurator* configurator);

class CFeatureAdjustmentColorMatchingCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    bool HasSetting(DWORD id) const { return GetModelElement(GetConfigurator(), id) != nullptr; }
    std::u16string DescribeSetting(DWORD id, WORD value) const;
};
