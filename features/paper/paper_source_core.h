// Data parts of the paper source and the paper type. Documents name the source twice, by a private
// and by a public feature; on some models the public one lists paper types too.
#pragma once

#include "framework/check_combo_core.h"

class CFeaturePaperSourceCore : public CFeatureCheckComboCore {
public:
    using CFeatureCheckComboCore::CFeatureCheckComboCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
};

class CFeaturePaperTypeCore : public CFeatureCheckComboCore {
public:
    using CFeatureCheckComboCore::CFeatureCheckComboCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
};
