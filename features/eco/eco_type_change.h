// What a new type of eco printing does to the settings: switching it on takes over how the printer
// saves, switching it off brings the usual settings back.
#pragma once

#include <optional>

#include "blocks/eco_blocks.h"

class IConfigurator;

enum class EcoEffect : BYTE {
    Off,        // every setting goes back
    Fill,       // settings that save already stay, the others become the printer's
    GoBack,     // what the printer had saved goes back
    Prescribe,  // as the printer has it, whatever was set
};

// The printer's default can be either of the last two: the printer is asked anew.
EcoEffect ClassifyEcoType(IConfigurator* configurator, WORD type);
constexpr bool IsEcoInForce(EcoEffect effect) {
    return effect == EcoEffect::Fill || effect == EcoEffect::Prescribe;
}

// How the printer saves; nothing when it doesn't answer.
std::optional<EcoPrintingData> AskPrinterHowItSaves(IConfigurator* configurator);

// Type and password of `eco` stay. From a printer that didn't answer nothing is taken over.
void ApplyEcoType(IConfigurator* configurator, WORD type, bool hasDuplexUnit,
                  const std::optional<EcoPrintingData>& printer, EcoPrintingData& eco);
