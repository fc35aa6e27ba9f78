#include "host/missing_features.h"

#include <algorithm>
#include <iterator>

#include "core/dev_mode_services.h"
#include "host/queue_values.h"
#include "settings/rules/field_copies.h"
#include "settings/states/dev_mode_states.h"

namespace {

constexpr ConstraintField TrayField(std::size_t tray) {
    return {kFeatureOptionalTray, tray * sizeof(WORD)};
}

// Features that have no block to themselves. A field stays while the model has one that uses it.
constexpr struct {
    ConstraintField field;
    CapabilityType feature;
    CapabilityType other = feature;
} kSharedFields[] = {
    {WholeBlock<PrintHoldData>(kFeaturePrintHold), kFeaturePrintHold, kFeaturePrintMode},
    {field::kUserBox, kFeaturePrintMode},
    {field::kConfirmPrint, kFeaturePrintMode},
    {WholeBlock<JobAccountingData>(kFeatureJobAccounting), kFeatureJobAccounting,
     kFeatureAdminJobAccounting},
    {WholeBlock<JobAccountingData>(kFeatureAdminJobAccounting), kFeatureAdminJobAccounting,
     kFeatureJobAccounting},
    {WholeBlock<CoverPageData>(kFeatureCoverPage), kFeatureCoverPage, kFeatureSpecialPages},
    {{kFeatureSpecialPages, 0, offsetof(SpecialPagesData, Cover)}, kFeatureSpecialPages},
    {kFeatureEcoPrinting, kFeatureEcoPrinting},
    {{kFeatureEcoPrinting, offsetof(EcoPrintingData, Password), sizeof(EcoPrintingData::Password)},
     kFeatureEcoPrinting},
    {field::kGlossy, kFeatureGlossyPrinting},
    {field::kStaplePosition, kFeatureStaplePosition},
    {field::kPunchPosition, kFeatureHolePunchingPosition},
    {TrayField(1), kFeatureOptionalTray2},
    {TrayField(2), kFeatureOptionalTray3},
    {TrayField(3), kFeatureOptionalTray4},
    {TrayField(4), kFeatureOptionalTray5},
    {TrayField(5), kFeatureOptionalTray6},
};

// The previews show other settings, and the unit of lengths is the user's. A printer that turns no
// sheets itself leaves "One-sided" and "Printer default" as they are for one that does.
bool HasOwnBlock(DWORD id) {
    return id != kFeaturePreviewDevice && id != kFeaturePreviewLayout && id != kFeatureDuplex &&
           !IsKeptByDriver(id) &&
           std::ranges::none_of(kSharedFields, [id](const auto& row) { return row.feature == id; });
}

}  // namespace

void ResetMissingFeatures(CDevModeStates& settings, IDevMode& defaults) {
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id)
        if (!settings.HasFeature(id) && HasOwnBlock(id)) CopyFeatureData(id, &settings, &defaults);
    for (const auto& row : kSharedFields)
        if (!settings.HasFeature(row.feature) && !settings.HasFeature(row.other))
            CopyFeatureField(&settings, &defaults, row.field);
}
