// Data part of the first and the last page: a paper source of their own and, on some printers, a
// paper type.
#pragma once

#include "framework/feature_core.h"

class CPSOption;

class CFeatureFirstLastPageCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    WORD ReadSource(const CPSOption& option) const;
    std::u16string GetNoneKey() const;
    bool HasOwnType() const { return HasModelFlag(u"PAPERTYPE"); }
};
