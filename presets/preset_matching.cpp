#include "presets/preset_matching.h"

#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/paper_blocks.h"
#include "core/arrays.h"
#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_core_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"

namespace {

// Where a block holds a value that the model has to offer, and the feature that offers it.
struct OfferedField {
    DWORD featureId;
    std::size_t offset;
    DWORD offeredBy;
    std::size_t size = sizeof(WORD);  // of all that goes back with it
    bool isDetail = false;            // it counts only while the first field is on
};

constexpr OfferedField kOfferedFields[] = {
    {kFeatureAdjustmentColorMatching, 0, kFeatureAdjustmentColorMatching},
    {kFeatureAdjustmentColorMatching, 2, kFeatureICMSetting},
    {kFeatureAdjustmentColorMatching, 6, kFeatureRegionalTable},
    {kFeatureAdjustmentColorMatching, 4, kFeatureRGBColor},
    {kFeatureAdjustmentColorMatching, 78, kFeatureRGBColorSimulator},
    {kFeatureCoverPage, 0, kFeatureCoverPage},
    {kFeatureCoverPage, 2, kFeatureCoverOption},
    {kFeatureDuplex, 0, kFeatureDuplex},
    {kFeatureDuplexManual, 0, kFeatureDuplexManual},
    {kFeatureJobAccounting, 0, kFeatureJobAccounting},
    {kFeatureLayoutOptions, 4, kFeatureNupBorder},
    {kFeatureOrientation, 2, kFeatureOrientation},
    {kFeatureOutputBin, 0, kFeatureOutputBin},
    {kFeaturePaperSize, 0, kFeaturePaperSize, sizeof(PaperSizeData)},
    {kFeaturePaperSource, 0, kFeaturePaperSource},
    {kFeaturePaperType, 0, kFeaturePaperType},
    {kFeaturePrintHold, 0, kFeaturePrintHold},
    {kFeaturePrintOrder, 0, kFeaturePrintOrder},
    {kFeatureQuality, 0, kFeatureQuality},
    {kFeatureStapler, 0, kFeatureStapler},
    {kFeatureStapler, 2, kFeatureStaplePosition, sizeof(WORD), true},
    {kFeatureTransparencySeparator, 0, kFeatureTransparencySeparator},
    {kFeatureBookletFinishing, 0, kFeatureBookletFinishing},
    {kFeatureHolePunching, 0, kFeatureHolePunching},
    {kFeatureHolePunching, 2, kFeatureHolePunchingPosition, sizeof(WORD), true},
    {kFeaturePrintMode, 0, kFeaturePrintMode},
    {kFeatureManualMargin, 2, kFeatureManualMargin, sizeof(WORD), true},
    {kFeatureCopySetNumbering, 2, kFeatureCopySetNumbering, sizeof(WORD), true},
};

// Their cores answer also for printers that don't have them.
constexpr DWORD kOnlyWhereOffered[] = {
    kFeatureDuplex,    kFeatureDuplexManual, kFeatureJobAccounting, kFeatureAdminJobAccounting,
    kFeaturePrintHold, kFeaturePrintMode,
};

bool Differs(IConfigurator* configurator, DWORD id, IDevMode* first, IDevMode* second) {
    const std::unique_ptr<IFeatureCore> core = CreateFeatureCore(configurator, id);
    return core && !core->Compare(first, second).empty();
}

bool IsOffered(IConfigurator* configurator, DWORD featureId, WORD value) {
    ValueList values;
    configurator->GetFeatureValues(&values, FeatureIdNameMap::GetName(featureId));
    if (values.Contains(value)) return true;
    // Papers that users make aren't the model's.
    PaperSizeData paper{.Value = value};
    return featureId == kFeaturePaperSize && value >= kFreeCustomPaper &&
           configurator->CompletePaperSize(&paper);
}

// Envelopes get a type of their own, which the model need not list.
bool IsTypeOfEnvelope(IConfigurator* configurator, DWORD featureId, IDevMode* settings) {
    if (featureId != kFeaturePaperType) return false;
    const WORD size = ReadBlock<PaperSizeData>(settings, kFeaturePaperSize).Value;
    const ConfigItem* paper = configurator->FindItem(kFeaturePaperSize, u"VALUE=%u", size);
    return paper && paper->GetBoolAttribute(u"ENVELOPE");
}

bool FitField(IConfigurator* configurator, const OfferedField& field, IDevMode* settings,
              IDevMode* defaults) {
    std::vector<BYTE> block = ReadFeatureBlock(field.featureId, settings);
    const std::vector<BYTE> usual = ReadFeatureBlock(field.featureId, defaults);
    if (std::min(block.size(), usual.size()) < field.offset + field.size) return true;
    if (field.isDetail && block[0] == 0 && block[1] == 0) return true;
    WORD value;
    std::memcpy(&value, &block[field.offset], sizeof(value));
    // Models don't list the position that is there by default.
    const bool isUsual = std::memcmp(&value, &usual[field.offset], sizeof(value)) == 0;
    if (isUsual || IsOffered(configurator, field.offeredBy, value) ||
        IsTypeOfEnvelope(configurator, field.featureId, settings))
        return true;

    std::memcpy(&block[field.offset], &usual[field.offset], field.size);
    settings->SetFeatureData(field.featureId, block.data(), static_cast<DWORD>(block.size()));
    return false;
}

}  // namespace

bool DevModesMatch(IConfigurator* configurator, IDevMode* first, IDevMode* second,
                   const FeatureIdList* ids) {
    if (!first || !second) return false;
    if (!ids) return IsSameDevMode(first, second);
    // A duplex setting that neither of them uses says nothing.
    const auto isUnused = [&](DWORD id) {
        return (id == kFeatureDuplex || id == kFeatureDuplexManual) &&
               id != first->GetDuplexFeatureId() && id != second->GetDuplexFeatureId();
    };
    return std::ranges::none_of(*ids, [&](DWORD id) {
        return id != kFeatureEcoPrintingConfirm && !isUnused(id) &&
               Differs(configurator, id, first, second);
    });
}

std::vector<DWORD> CollectDifferingFeatures(IConfigurator* configurator, IDevMode* first,
                                            IDevMode* second) {
    std::vector<DWORD> differing;
    if (!first || !second) return differing;
    for (DWORD id = 1; id <= kLastFeatureId; ++id) {
        if (std::ranges::find(kOnlyWhereOffered, id) != std::end(kOnlyWhereOffered) &&
            !configurator->GetFeatureNode(id))
            continue;
        if (Differs(configurator, id, first, second)) differing.push_back(id);
    }
    return differing;
}

bool FitDevModeToConfiguration(IConfigurator* configurator, IDevMode* settings,
                               IDevMode* defaults) {
    bool fits = true;
    for (const DWORD id : CollectDifferingFeatures(configurator, settings, defaults))
        for (const OfferedField& field : kOfferedFields)
            if (field.featureId == id && !FitField(configurator, field, settings, defaults))
                fits = false;
    return fits;
}
