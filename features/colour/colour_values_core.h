// Data part of the model's colour-management settings. In documents all of them share one feature.
#pragma once

#include <array>

#include "framework/check_combo_core.h"

class CFeatureCMSCore : public CFeatureCheckComboCore {
public:
    using CFeatureCheckComboCore::CFeatureCheckComboCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;

    // Each setting has two bits of these words for colour, and two for grey. As text they are 20
    // hexadecimal digits; a text of another length counts as zeros.
    using Words = std::array<WORD, 5>;
    static Words ParseArray(std::u16string_view text);
    static std::u16string FormatArray(const Words& words);
};
