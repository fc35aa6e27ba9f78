// How much the present settings save, against printing each page on a side of its own.
#pragma once

class IConfigurator;
class IDevMode;
struct EcoSimulationParameters;

struct Savings {  // percent
    int carbonDioxide = 0;
    int energy = 0;
    int paper = 0;
};

Savings EstimateSavings(IConfigurator* configurator, IDevMode* settings,
                        const EcoSimulationParameters& model);
