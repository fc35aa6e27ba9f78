// Data part of numbered copies: whether each copy bears its number, and where on the page.
#pragma once

#include "blocks/finishing_blocks.h"
#include "framework/feature_core.h"

// New settings don't have a position yet, and another model can lack theirs: such copies have their
// number at the bottom, or else at the first position that there is.
inline constexpr WORD kUsualNumberingPosition = 4;

class CFeatureCopySetNumberingCoreT : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    CopySetNumberingData ReadNumbering(IDevMode* settings) const;
};
