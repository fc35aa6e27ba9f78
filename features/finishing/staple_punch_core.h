// Data part of stapling and hole punching: a kind, such as two staples, and the edge it is on.
#pragma once

#include "blocks/finishing_blocks.h"
#include "framework/feature_core.h"

// A model that lets the user choose the edge has a second feature for it.
struct KindAndPosition {
    DWORD kind;
    DWORD position;  // 0: the edge isn't asked for
};
// Each setting has a second id, under which pages show the kind alone.
KindAndPosition FindKindAndPosition(IConfigurator* configurator, DWORD featureId);

class CFeatureKindAndPositionCore : public CFeatureCore {
public:
    CFeatureKindAndPositionCore(IConfigurator* configurator, DWORD featureId);

    std::u16string Compare(IDevMode* first, IDevMode* second) override;

protected:
    // All three succeed at once for a model without positions.
    bool ReadPosition(CPSParser* ticket, WORD& position) const;
    bool WritePosition(WORD position, CPSParser* ticket) const;
    bool OfferPositions(CPSParser* capabilities) const;

private:
    const DWORD m_positionId;  // 0: the edge isn't asked for
};

class CFeatureStaplerCoreT : public CFeatureKindAndPositionCore {
public:
    using CFeatureKindAndPositionCore::CFeatureKindAndPositionCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                CPSParser* ticket) override;
};

class CFeatureHolePunchCoreT : public CFeatureKindAndPositionCore {
public:
    using CFeatureKindAndPositionCore::CFeatureKindAndPositionCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
};
