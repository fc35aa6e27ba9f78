// What is on: duplex, colour, layout, scaling, eco printing.
#include <cstring>

#include "blocks/block_access.h"
#include "printer/eco_options.h"
#include "printer/model_records.h"
#include "settings/states/dev_mode_states.h"

bool CDevModeStates::HasModelFlag(DWORD id, LPCWSTR attribute) const {
    // A feature that the model doesn't describe has no flags; GetModelNumber likewise gives 0 for
    // it.
    const ConfigElement* element = m_configurator->GetFeatureNode(id);
    return element && element->GetBoolAttribute(attribute);
}

int CDevModeStates::GetModelNumber(DWORD id, LPCWSTR attribute) const {
    const ConfigElement* element = m_configurator->GetFeatureNode(id);
    return element ? element->GetIntAttribute(attribute) : 0;
}

bool CDevModeStates::IsFeatureSupported(DWORD) {
    return true;
}

// --- Duplex and stapling ---

bool CDevModeStates::IsDuplexUnitMissing() {
    return Value(kFeatureDuplexUnit) == 0;
}

// Manual duplex takes over only when the unit is missing and the model offers the manual way.
// Without either, the id is still kFeatureDuplex, so a caller can't conclude from it that a unit
// is there.
DWORD CDevModeStates::GetDuplexFeatureId() {
    return IsDuplexUnitMissing() && HasFeature(kFeatureDuplexManual) ? kFeatureDuplexManual
                                                                     : kFeatureDuplex;
}

bool CDevModeStates::IsDuplexOn(bool requireReverse) {
    // Both duplex features keep their data in the same form, so one read serves whichever is in
    // use.
    const auto duplex = ReadBlock<DuplexData>(this, GetDuplexFeatureId());
    return IsTwoSided(duplex.Mode) && (!requireReverse || duplex.Reverse != 0);
}

bool CDevModeStates::CanDuplex(bool ignoreFeaturesAttribute) {
    if (!IsDuplexUnitMissing()) return true;
    const ConfigElement* manual = GetConfigurator()->GetFeatureNode(kFeatureDuplexManual);
    // Without a unit everything depends on the manual feature. If its attribute is to be ignored,
    // it is enough that the model has the feature; otherwise FEATURES decides.
    if (!manual || ignoreFeaturesAttribute) return manual != nullptr;
    return manual->GetBoolAttribute(u"FEATURES", true);
}

bool CDevModeStates::CanStaple() {
    return HasFeature(kFeatureStapler) &&
           !IsConstrainedByFeature(kFeatureStapler, kFeatureFinisher);
}

// --- Layout ---

bool CDevModeStates::IsNormalLayout() {
    return Value(kFeatureLayoutOptions) == kLayoutSinglePage;
}
bool CDevModeStates::IsNupLayout() {
    return Value(kFeatureLayoutOptions) == kLayoutNup;
}
bool CDevModeStates::IsPosterLayout() {
    return Value(kFeatureLayoutOptions) == kLayoutPoster;
}
bool CDevModeStates::IsBookletLayout() {
    return Value(kFeatureLayoutOptions) == kLayoutBooklet;
}

bool CDevModeStates::IsPreformattedBookletLayout() {
    return Value(kFeatureLayoutOptions) == kLayoutPreformattedBooklet;
}

bool CDevModeStates::IsAnyBookletLayout() {
    const WORD type = Value(kFeatureLayoutOptions);
    return type == kLayoutBooklet || type == kLayoutPreformattedBooklet;
}

bool CDevModeStates::IsPageBorderOn() {
    const auto layout = ReadBlock<LayoutOptionsData>(this, kFeatureLayoutOptions);
    // A border may still be set in the block after a change to a poster or booklet, where it
    // doesn't count.
    return (layout.Type == kLayoutSinglePage || layout.Type == kLayoutNup) && layout.Border != 0;
}

// Two or six pages, and the halves of a booklet, fill a sheet that lies across.
WORD CDevModeStates::GetSheetOrientation() {
    const auto layout = ReadBlock<LayoutOptionsData>(this, kFeatureLayoutOptions);
    const bool turned = layout.Type == kLayoutBooklet ||
                        layout.Type == kLayoutPreformattedBooklet ||
                        (layout.Type == kLayoutNup &&
                         (layout.PagesPerSideIndex == 1 || layout.PagesPerSideIndex == 3));
    const bool portrait = Value(kFeatureOrientation) == kPortrait;
    // Turning swaps the two orientations. Portrait pages in a booklet give a sheet in landscape,
    // landscape pages in a booklet give one in portrait, and without turning the sheet lies as the
    // pages do.
    return portrait != turned ? kPortrait : kLandscape;
}

// --- Scaling and rotation ---

OutputPaper CDevModeStates::GetOutputPaper() {
    const auto scaling = ReadBlock<ScalingData>(this, kFeatureScaling);
    const WORD size = Value(kFeaturePaperSize);
    // Fitting to the document's own paper doesn't count as fitted. With paper 9 and target 9 the
    // result is false and 9; with target 8 it is true and 8.
    const bool fitted = scaling.Type == kScalingFitToPage && scaling.Target.Value != size;
    return {fitted, fitted ? scaling.Target.Value : size};
}

bool CDevModeStates::IsFitToOtherPaper(WORD* paper) {
    const OutputPaper output = GetOutputPaper();
    // The size is given in both cases, fitted or not, and null is allowed for callers who only
    // want the answer.
    if (paper) *paper = output.size;
    return output.fitted;
}

bool CDevModeStates::IsPercentScaling() {
    const auto scaling = ReadBlock<ScalingData>(this, kFeatureScaling);
    // Scaling to 100 percent changes nothing and so counts as off.
    return scaling.Type == kScalingPercentage && scaling.Percentage != 100;
}

bool CDevModeStates::IsRotated90() {
    return Value(field::kRotation) == 90;
}

// --- Colour ---

bool CDevModeStates::IsColorOn() {
    return Value(kFeatureColorMode) != 0;
}

// --- Eco printing ---

bool CDevModeStates::IsEcoPrinterDefault() {
    return Value(kFeatureEcoPrinting) == kEcoPrinterDefault;
}

bool CDevModeStates::IsEcoPrintingOn() {
    const WORD type = Value(kFeatureEcoPrinting);
    // A choice made in the settings decides alone. The device is asked only when the choice is
    // left to the printer, and if its settings can't be had, eco printing counts as off.
    if (type != kEcoPrinterDefault) return type == kEcoPrinting;
    EcoPrintingData device{};
    return GetConfigurator()->GetDeviceEcoSettings(&device) && IsDeviceEcoOn(device.EcoType);
}

DWORD CDevModeStates::GetEcoPreview() {
    // A model without the preview feature gets 0, and its block isn't read.
    return HasFeature(kFeatureEcoPrintingPreview) ? Value(kFeatureEcoPrintingPreview) : 0;
}

// The values count only while eco printing is on; the password never does.
bool CDevModeStates::EcoDiffersFromDevice() {
    const auto settings = ReadBlock<EcoPrintingData>(this, kFeatureEcoPrinting);
    EcoPrintingData device{};
    GetConfigurator()->GetDeviceEcoSettings(&device);
    if (settings.DeviceStatus != device.DeviceStatus) return true;
    // The bytes from Duplex up to, but not including, Password are compared in one go. This relies
    // on the order of the members: a value placed before Duplex or behind Password would not be
    // noticed.
    constexpr std::size_t first = offsetof(EcoPrintingData, Duplex);
    constexpr std::size_t end = offsetof(EcoPrintingData, Password);
    const auto* mine = reinterpret_cast<const BYTE*>(&settings);
    const auto* others = reinterpret_cast<const BYTE*>(&device);
    // The two states are equal by now, so testing one of them covers both.
    return settings.DeviceStatus == 1 &&
           std::memcmp(mine + first, others + first, end - first) != 0;
}

// A user without rights can change nothing at all, which says nothing of eco printing.
bool CDevModeStates::IsEcoPrintingUnavailable() {
    // All three must hold: the model has eco options, the mode isn't one that blocks changes
    // anyway, and the setting itself isn't free.
    return HasFeature(kFeatureEcoOptions) && GetMode() == 0 && !IsFree(kFeatureEcoPrinting);
}

bool CDevModeStates::HasEcoOptionsOnly() const {
    return !HasFeature(kFeatureEcoPrinting) && HasFeature(kFeatureEcoOptions);
}

// The model names the layouts that save paper.
bool CDevModeStates::DoesEcoUseLayout(WORD layoutType) const {
    // Other layouts leave here, so that below whatever isn't n-up can only be a booklet.
    if (layoutType != kLayoutNup && layoutType != kLayoutBooklet) return false;
    return HasEcoOption(m_configurator, layoutType == kLayoutNup ? kEcoNup : kEcoBooklet);
}
