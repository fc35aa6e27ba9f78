#include "pages/feature_kinds.h"

#include <algorithm>

#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/sheet_data.h"

namespace {

constexpr DWORD kPreviews[] = {
    kFeaturePreviewLayout,  kFeaturePreviewPrinter,        kFeaturePreviewAdjustment,
    kFeaturePreviewManager, kFeaturePreviewManager2,       kFeaturePreviewDevice,
    kFeaturePreviewPreset,  kFeaturePreviewPresetDetailes,
};
constexpr DWORD kShownInPreviews[] = {
    kFeatureStapler,     kFeatureHolePunching,         kFeaturePrintMode,
    kFeatureEcoPrinting, kFeatureEcoPrintingSimulator, kFeaturePresets,
};

}  // namespace

bool IsSecondOfPair(DWORD featureId) {
    return GetBlockId(featureId) != featureId;
}

DWORD GetBlockId(DWORD featureId) {
    if (featureId == kFeatureStapler2) return kFeatureStapler;
    if (featureId == kFeatureHolePunching2) return kFeatureHolePunching;
    return featureId;
}

std::u16string_view GetFirstOfPair(std::u16string_view feature) {
    const auto isDigit = [](WCHAR unit) { return unit >= u'0' && unit <= u'9'; };
    const std::size_t length = feature.size();
    const bool isNumbered =
        length > 1 && isDigit(feature[length - 1]) && !isDigit(feature[length - 2]);
    return isNumbered ? feature.substr(0, length - 1) : feature;
}

void CopyControlData(DWORD featureId, IDevMode* target, IDevMode* source) {
    CopyFeatureData(featureId, target, source);
    if (featureId == kFeatureLayoutOptions || featureId == kFeatureEcoPrinting)
        CopyFeatureData(kFeatureBookletFinishing, target, source);
}

bool IsPreviewFeature(DWORD featureId) {
    return std::ranges::find(kPreviews, featureId) != std::end(kPreviews);
}

bool IsPreviewUpdatedFeature(DWORD featureId) {
    return IsPreviewFeature(featureId) ||
           std::ranges::find(kShownInPreviews, featureId) != std::end(kShownInPreviews);
}

bool IsFeatureSupported(const CCommonPageData& data, DWORD featureId) {
    IConfigurator* configurator = data.GetConfigurator();
    const bool isLockMode = configurator->GetCapabilityFlags() & kCapabilityLockMode;
    switch (featureId) {
        case kFeatureDuplex:
            return isLockMode || !data.GetWorking()->IsDuplexUnitMissing();
        case kFeatureLiveUpdate:
        case kFeatureAMPVCollector:
            return isLockMode;
        case kFeatureXLDPrinterModel:
            return !isLockMode && !CPrinterRegistryHandler(configurator, false).IsStatic();
    }
    return true;
}
