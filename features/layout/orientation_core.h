// Data part of the orientation: portrait or landscape, turned and mirrored.
#pragma once

#include "framework/feature_core.h"
#include "printticket/ps_names.h"

class CFeatureOrientationCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    bool OffersRotation(int degrees) const;

    // Printers with a namespace of their own turn the page by a feature of its own; for others
    // each combination is an orientation.
    const bool m_privateRotate = !IsPrivateNamespaceOff(GetConfigurator());
};
