#include "preview/preview_settings.h"

#include <cstring>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace PreviewFeature {

namespace {

// Predefined watermarks are stored by their keys.
void TakeDisplayText(WatermarkData& watermark, IConfigurator& configurator) {
    SetFieldText(watermark.Text, GetWatermarkText(&configurator, FieldText(watermark.Text)));
}

// The stored records have no gaps between their fields.
template <auto... fields>
bool AreEqual(const PreviewSettings& first, const PreviewSettings& second) {
    return (... && (std::memcmp(&(first.*fields), &(second.*fields), sizeof(first.*fields)) == 0));
}

bool IsOn(const ConfigElement* element) {
    return element && element->IsOn();
}

}  // namespace

bool PreviewSettings::operator==(const PreviewSettings& other) const {
    using Settings = PreviewSettings;
    return AreEqual<&Settings::colorMode, &Settings::layout, &Settings::scaling,
                    &Settings::watermark, &Settings::orientation, &Settings::paperSize,
                    &Settings::staple, &Settings::punch, &Settings::ecoMark,
                    &Settings::bookletFinishing, &Settings::duplex>(*this, other);
}

// Fitting to no paper, or to the page's own, changes nothing.
PageScaling PreviewSettings::GetPageScaling() const {
    if (scaling.Type == kScalingFitToPage)
        return scaling.Target.Value != 0 && scaling.Target.Value != paperSize.Value
                   ? PageScaling::ToOtherPaper
                   : PageScaling::None;
    return scaling.Percentage != 0 && scaling.Percentage != 100 ? PageScaling::ByPercentage
                                                                : PageScaling::None;
}

const PaperSizeData& PreviewSettings::GetSheetPaper() const {
    return GetPageScaling() == PageScaling::ToOtherPaper ? scaling.Target : paperSize;
}

SIZE PreviewSettings::GetPrintedSize(const PaperSizeData& paper) const {
    SIZE size = GetUprightSize(paper, orientation.Orientation);
    if (orientation.Rotation == 90) std::swap(size.cx, size.cy);
    return size;
}

PreviewSettings ReadPreviewSettings(IDevMode& settings, IConfigurator& configurator) {
    PreviewSettings read;
    read.colorMode = ReadBlock<ColorModeData>(&settings, kFeatureColorMode).Color;
    ReadBlock(&settings, kFeatureLayoutOptions, read.layout);
    // Pages per side count for no other layout, and eco printing clears them there.
    if (read.layout.Type != kLayoutNup) read.layout.PagesPerSideIndex = 0;
    ReadBlock(&settings, kFeatureScaling, read.scaling);
    ReadBlock(&settings, kFeatureWatermark, read.watermark);
    TakeDisplayText(read.watermark, configurator);
    ReadBlock(&settings, kFeatureOrientation, read.orientation);
    ReadBlock(&settings, kFeaturePaperSize, read.paperSize);
    ReadBlock(&settings, kFeatureHolePunching, read.punch);
    ReadBlock(&settings, settings.GetDuplexFeatureId(), read.duplex);
    read.ecoMark =
        settings.IsEcoPrintingOn() && configurator.GetFeatureNode(kFeatureEcoOptions) != nullptr;
    if (configurator.GetFeatureNode(kFeatureStaplePosition)) {
        ReadBlock(&settings, kFeatureStapler, read.staple);
        if (IsOn(configurator.GetFeatureNode(kFeatureBookletFinishing)))
            ReadBlock(&settings, kFeatureBookletFinishing, read.bookletFinishing);
    }
    return read;
}

SIZE GetUprightSize(const PaperSizeData& paper, WORD orientation) {
    if (orientation == kLandscape) return {paper.Length, paper.Width};
    return {paper.Width, paper.Length};
}

}  // namespace PreviewFeature
