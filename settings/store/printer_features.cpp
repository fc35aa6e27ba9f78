/*
 * Answers whether a feature id stands in a fixed table, by a linear search that gives false for an
 * id the table lacks.
 */
#include "settings/store/printer_features.h"

#include <algorithm>
#include <iterator>

#include "interfaces/feature_ids.h"

namespace {

// The search asks only whether an id is here, so the order of the rows has no meaning.
constexpr CapabilityType kPrinterFeatures[] = {
    kFeatureDuplexUnit,
    kFeatureEmulationLanguage,
    kFeatureFinisher,
    kFeatureHighAltitude,
    kFeatureJobAccounting,
    kFeatureAdminJobAccounting,
    kFeatureOptionalHDD,
    kFeatureOptionalTray,
    kFeaturePowerSave,
    kFeatureOptionalOutputBin,
    kFeatureOptionalInnerOutputBin,
    kFeaturePrinterMemory,
    kFeatureSubstitutionTable,
    kFeatureAvailableMemory,
    kFeatureOutputProtocol,
    kFeatureJobTimeout,
    kFeatureWaitTimeout,
    kFeatureMaxFontSize,
    kFeatureMinFontSize,
    kFeatureSendCTRLDBefore,
    kFeatureSendCTRLDAfter,
    kFeatureConvertGrayText,
    kFeatureConvertGrayGraphics,
    kFeatureAddEuroCurrency,
    kFeatureOptionalHolePunch,
    kFeatureHalftoneScreen,
    kFeatureSkipBlankPages,
    kFeatureAdvancedTrayOptions,
    kFeatureDriverTonerSave,
    kFeatureMailBox,
    kFeatureRAMDisk,
    kFeatureInternalUSBMemory,
    kFeatureEcoPrintingPreview,
    kFeatureEcoPrintingConfirm,
    kFeatureOptionalTray2,
    kFeatureOptionalTray3,
    kFeatureOptionalTray4,
    kFeatureOptionalTray5,
    kFeatureOptionalTray6,
};
// The array takes its length from its rows, so a row added or dropped stops the build until the
// number here is changed too. A row swapped for another goes unnoticed.
static_assert(std::size(kPrinterFeatures) == 39);

}  // namespace

bool IsPrinterFeature(DWORD id) {
    return std::find(std::begin(kPrinterFeatures), std::end(kPrinterFeatures), id) !=
           std::end(kPrinterFeatures);
}
