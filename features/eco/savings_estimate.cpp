/*
 * Turns the layout, duplex and toner settings into percentages saved. Paper follows from the pages
 * on a sheet and energy from the pages on a side; toner also depends on colour and quality. Carbon
 * dioxide is the mean of these three, weighted by the model's parameters for colour or grayscale.
 */
#include "features/eco/savings_estimate.h"

#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "framework/feature_core.h"
#include "printer/model_records.h"

namespace {

constexpr double kAll = 100;

// How many pages share a side and a sheet.
struct Sharing {
    int pagesPerSide = 1;
    int pagesPerSheet = 1;
};
// A booklet has two pages on both sides whatever duplex says. Otherwise two-sided printing doubles
// the pages per sheet: 4 pages per side give 8.
Sharing GetSharing(const DuplexData& duplex, const LayoutOptionsData& layout) {
    if (layout.Type == kLayoutBooklet) return {2, 4};
    const int pages = layout.Type == kLayoutNup ? PagesPerSide(layout.PagesPerSideIndex) : 1;
    return {pages, IsTwoSided(duplex.Mode) ? 2 * pages : pages};
}

// 1 page gives 0, 2 give 50, 4 give 75. The count must not be 0.
double GetSaving(int pagesTogether) {
    return kAll - kAll / pagesTogether;
}

// The best quality needs more toner than the others, the cheapest one less.
double GetQualityFactor(const ConfigElement* qualities, WORD quality,
                        const EcoSimulationParameters& model) {
    if (!qualities || qualities->GetItems().IsEmpty()) return 1;
    const ConfigItemList& items = qualities->GetItems();
    // Relies on the order of the model's list: best quality first, cheapest last. With a single
    // item the first test wins.
    if (quality == items[0]->GetValue()) return 1 + model.FirstQualityTonerIncrease;
    if (quality == items[items.GetSize() - 1]->GetValue()) return 1 - model.LastQualityTonerSaving;
    return 1;
}

double GetTonerSaving(IConfigurator* configurator, const EcoPrintingData& eco, int pagesPerSide,
                      const EcoSimulationParameters& model) {
    // Without toner saving the answer is 0, even when several pages share a side.
    if (eco.TonerSave != kTonerSaveOn) return 0;
    double used = kAll / pagesPerSide;
    // The grayscale saving is a percentage, while the quality values are fractions of 1. Two pages
    // per side use 50; a grayscale saving of 20 makes that 40, a last quality saving of 0.1 makes
    // it 36, so 64 is saved.
    if (eco.ColorMode == 0 && GetModelElement(configurator, kFeatureColorMode))
        used *= (kAll - model.GrayscaleTonerSaving) / kAll;
    used *= GetQualityFactor(GetModelElement(configurator, kFeatureQuality), eco.Quality, model);
    return kAll - used;
}

int Rounded(double percent) {
    return static_cast<int>(percent + 0.5);
}

}  // namespace

Savings EstimateSavings(IConfigurator* configurator, IDevMode* settings,
                        const EcoSimulationParameters& model) {
    if (!settings->IsEcoPrintingOn()) return {};
    const auto eco = ReadBlock<EcoPrintingData>(settings, kFeatureEcoPrinting);
    // Duplex comes from the eco block, but the layout from the block of the layout feature.
    const Sharing sharing =
        GetSharing(eco.Duplex, ReadBlock<LayoutOptionsData>(settings, kFeatureLayoutOptions));
    const double paper = GetSaving(sharing.pagesPerSheet);
    const double energy = GetSaving(sharing.pagesPerSide);
    const double toner = GetTonerSaving(configurator, eco, sharing.pagesPerSide, model);

    const bool isColor = eco.ColorMode != 0;
    const double tonerWeight = isColor ? model.ColorTonerWeight : model.GrayscaleTonerWeight;
    const double energyWeight = isColor ? model.ColorEnergyWeight : model.GrayscaleEnergyWeight;
    // With weights 2, 1 and 1 and savings of 50, 0 and 0, the result is 100 / 4 = 25. If all
    // weights are 0 there is nothing to divide by, and the value stays unknown.
    const double weights = model.PaperWeight + tonerWeight + energyWeight;
    const double sum = model.PaperWeight * paper + tonerWeight * toner + energyWeight * energy;
    return {weights != 0 ? std::optional(Rounded(sum / weights)) : std::nullopt, Rounded(energy),
            Rounded(paper)};
}
