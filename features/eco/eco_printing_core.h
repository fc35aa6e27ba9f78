// Data part of eco printing: whether jobs save paper and toner, and the administrator's password.
// What they save is said by the ordinary settings.
#pragma once

#include "framework/feature_core.h"
#include "printer/eco_options.h"

class CFeatureEcoPrintingCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

    // --- What the model lets eco printing change ---
    bool IsEcoFeature(DWORD id) const;
    // False for duplex while the printer has no unit for it.
    static bool IsEcoValueApplicable(DWORD id, IDevMode* settings);
    bool IsEcoOptionEnabled(std::u16string_view layout) const;  // kEcoNup, kEcoBooklet
    bool IsEcoLayoutSupported() const;
};

// Items of the list of types, by EcoType.
inline constexpr std::u16string_view kEcoTypeItems[] = {u"None", u"EcoPrinting", u"PrinterDefault"};
