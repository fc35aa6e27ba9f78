/*
 * Fits settings to a printer model by copying values from the defaults, in units of a whole block
 * or of a single field. Features with a block to themselves are handled by a loop over the feature
 * ids; the tables below name the fields that need a finer rule. ResetMissingFeatures deals with
 * what the model doesn't have, TakeModelFrom with what it has but offers with other values. Both
 * change only the settings and read the defaults.
 */
#include "host/missing_features.h"

#include <algorithm>
#include <iterator>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "core/dev_mode_services.h"
#include "host/queue_values.h"
#include "printer/model_records.h"
#include "settings/rules/field_copies.h"
#include "settings/states/dev_mode_states.h"

namespace {

// The block is read as a row of WORDs, so TrayField(1) lies at byte 2. In the table below the
// index is one less than the number in the feature's name.
constexpr ConstraintField TrayField(std::size_t tray) {
    return {kFeatureOptionalTray, tray * sizeof(WORD)};
}

// Features that have no block to themselves. A field stays while the model has one that uses it.
constexpr struct {
    ConstraintField field;
    CapabilityType feature;
    // A row that names no second feature repeats the first, so the test for two missing features
    // works for it unchanged.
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

// Parts of larger blocks, each offered by a feature of the model.
constexpr ConstraintField kOfferedFields[] = {
    kFeatureQuality,       kFeatureStapler,   field::kStaplePosition, kFeatureHolePunching,
    field::kPunchPosition, field::kCoverType, field::kCoverSource,
};

// The previews show other settings, and the unit of lengths is the user's. A printer that turns no
// sheets itself leaves "One-sided" and "Printer default" as they are for one that does.
bool HasOwnBlock(DWORD id) {
    // Blocks that the table splits up are left out here, because copying one whole would also
    // overwrite fields that a feature still present relies on.
    return id != kFeaturePreviewDevice && id != kFeaturePreviewLayout && id != kFeatureDuplex &&
           !IsKeptByDriver(id) &&
           std::ranges::none_of(kSharedFields, [id](const auto& row) { return row.feature == id; });
}

bool IsOffered(const ConfigElement& feature, IDevMode& settings, DWORD id) {
    return feature.FindItemByValue(ReadBlock<WORD>(&settings, id)) != nullptr;
}

}  // namespace

void TakeModelFrom(CDevModeStates& settings, IDevMode& defaults,
                   const std::vector<DWORD>& options) {
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id) {
        const ConfigElement* feature = settings.GetConfigurator()->GetFeatureNode(id);
        if (!feature || !HasOwnBlock(id)) continue;
        // With a null buffer the call only asks for the block's size. Blocks of another size than
        // a WORD can't be compared with the listed items, so they are copied only as options.
        const bool isValue = !feature->GetItems().IsEmpty() &&
                             settings.GetFeatureData(id, nullptr, 0) == sizeof(WORD);
        // An option is copied whatever its value. Another value is replaced only if the model
        // doesn't list it but does list the default: with items 1 and 2, a stored 5 gives way to a
        // default of 2, but stays if the default is 7.
        const bool isOption = std::ranges::find(options, id) != options.end();
        if (isOption ||
            (isValue && !IsOffered(*feature, settings, id) && IsOffered(*feature, defaults, id)))
            CopyFeatureData(id, &settings, &defaults);
    }
    // These fields are compared one by one, so a bad staple position is replaced without touching
    // its neighbours. A feature without items gives nothing to compare with and is skipped.
    for (const ConstraintField& field : kOfferedFields) {
        const ConfigElement* feature = settings.GetConfigurator()->GetFeatureNode(field.model);
        if (feature && !feature->GetItems().IsEmpty() &&
            !feature->FindItemByValue(settings.Value(field)))
            CopyFeatureField(&settings, &defaults, field);
    }
    // The driver names these levels itself, and has one for printers without colour alone.
    if (ReadBlock<WORD>(&settings, kFeatureRasterCompression) == kCompressionWithoutColor)
        CopyFeatureData(kFeatureRasterCompression, &settings, &defaults);
}

void ResetMissingFeatures(CDevModeStates& settings, IDevMode& defaults) {
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id)
        if (!settings.HasFeature(id) && HasOwnBlock(id)) CopyFeatureData(id, &settings, &defaults);
    // Both features must be missing. The print hold block, for example, stays as long as the model
    // has either print hold or print mode.
    for (const auto& row : kSharedFields)
        if (!settings.HasFeature(row.feature) && !settings.HasFeature(row.other))
            CopyFeatureField(&settings, &defaults, row.field);
}
