// How much the present settings save, against printing each page on a side of its own.
#pragma once

#include <optional>

class IConfigurator;
class IDevMode;
struct EcoSimulationParameters;

struct Savings {                           // percent
    std::optional<int> carbonDioxide = 0;  // unknown when the model gives nothing a weight
    int energy = 0;
    int paper = 0;
};

Savings EstimateSavings(IConfigurator* configurator, IDevMode* settings,
                        const EcoSimulationParameters& model);
