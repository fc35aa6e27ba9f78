// Data part of what the paper trays hold: a list with one entry for each tray that the user has
// told something about.
#pragma once

#include <string>
#include <vector>

#include "blocks/paper_blocks.h"
#include "framework/feature_core.h"

class CFeatureAdvancedTrayOptionsCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    std::u16string DescribeChange(const AdvancedTrayOptionEntry& old,
                                  const AdvancedTrayOptionEntry& now) const;
};

using TrayOptions = std::vector<AdvancedTrayOptionEntry>;
TrayOptions ReadTrayOptions(IDevMode* settings);
bool WriteTrayOptions(IDevMode* settings, const TrayOptions& trays);
// The first entry of the tray, or one that fixes nothing.
AdvancedTrayOptionEntry FindTray(const TrayOptions& trays, WORD source);

// An entry in words; `any` is the word for a size or type that isn't fixed.
std::u16string GetPaperSourceText(IConfigurator* configurator, WORD source);
std::u16string GetPaperSizeText(IConfigurator* configurator, WORD size, const std::u16string& any);
std::u16string GetPaperTypeText(IConfigurator* configurator, WORD type, const std::u16string& any);
