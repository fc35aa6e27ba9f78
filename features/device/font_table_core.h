// Data part of the fonts that the printer has itself: which of them to print in place of a font of
// the computer.
#pragma once

#include <vector>

#include "framework/feature_core.h"

struct FontSubstitution {
    std::u16string face;  // of the computer
    std::u16string deviceFont;

    bool operator==(const FontSubstitution&) const = default;
};
using SubstitutionTable = std::vector<FontSubstitution>;

SubstitutionTable ReadSubstitutionTable(IDevMode* settings);
bool WriteSubstitutionTable(IDevMode* settings, const SubstitutionTable& table);

// The fonts of the printer that these settings let the user choose.
std::vector<std::u16string> GetDeviceFonts(IConfigurator* configurator, IDevMode* settings);
// Empty for a face that is printed as it is; so is one whose device font isn't there.
std::u16string_view FindDeviceFont(const SubstitutionTable& table,
                                   const std::vector<std::u16string>& deviceFonts,
                                   std::u16string_view face);

class CFeatureSubstitutionTableCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    // Capabilities are the printer's, and the fonts are the computer's.
    bool GetPrintCapabilities(IDevMode*, CPSParser*) override { return true; }
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
