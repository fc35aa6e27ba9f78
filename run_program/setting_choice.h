// Settings chosen on the command line: Duplex=LongEdge, Copies=3.
#pragma once

#include <map>
#include <string>

#include "interfaces/feature_ids.h"
#include "platform/types/basic_types.h"

class IDevMode;
class PrinterConfigurator;

// What goes wrong stands on standard error.
class SettingChoices {
public:
    explicit SettingChoices(PrinterConfigurator& printer) : m_printer(printer) {}

    // As on a page: other settings follow. Answers with an exit code.
    int Make(IDevMode* settings, const std::string& choice);
    // A later choice can take back an earlier one, and a ticket doesn't hold every number.
    bool HaveLasted(IDevMode* settings) const;

private:
    struct Choice {
        std::string text;
        WORD value;
    };

    PrinterConfigurator& m_printer;
    std::map<CapabilityType, Choice> m_choices;  // of several for one setting, the last
};
