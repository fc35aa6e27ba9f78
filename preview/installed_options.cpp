#include "preview/installed_options.h"

#include <ranges>

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "platform/text/wide_format.h"
#include "preview/bitmap_picture.h"
#include "printer/model_records.h"
#include "printer/parameters.h"

namespace PreviewFeature {

namespace {

// In the order of the key.
constexpr struct {
    DWORD featureId;
    LPCWSTR attribute;
    WORD (*value)(const InstalledOptions& options);
} kOptions[] = {
    {kFeatureFinisher, u"OPTIONALFINISHER", [](auto& options) { return options.finisher; }},
    {kFeatureOptionalTray, u"OPTIONALTRAY", [](auto& options) { return options.trays[0]; }},
    {kFeatureOptionalTray2, u"OPTIONALTRAY2", [](auto& options) { return options.trays[1]; }},
    {kFeatureOptionalTray3, u"OPTIONALTRAY3", [](auto& options) { return options.trays[2]; }},
    {kFeatureOptionalTray4, u"OPTIONALTRAY4", [](auto& options) { return options.trays[3]; }},
    {kFeatureOptionalTray5, u"OPTIONALTRAY5", [](auto& options) { return options.trays[4]; }},
    {kFeatureOptionalTray6, u"OPTIONALTRAY6", [](auto& options) { return options.trays[5]; }},
    {kFeatureOptionalOutputBin, u"OPTIONALOUTPUTBIN",
     [](auto& options) { return options.outputBin; }},
    {kFeatureMailBox, u"MAILBOX", [](auto& options) { return options.mailBox; }},
    {kFeatureOptionalInnerOutputBin, u"OPTIONALINNEROUTPUTBIN",
     [](auto& options) { return options.innerOutputBin; }},
};

}  // namespace

InstalledOptions ReadInstalledOptions(IDevMode& settings) {
    InstalledOptions options{};
    ReadBlock(&settings, kFeatureOptionalTray, options.trays);
    ReadBlock(&settings, kFeatureFinisher, options.finisher);
    ReadBlock(&settings, kFeatureOptionalOutputBin, options.outputBin);
    ReadBlock(&settings, kFeatureMailBox, options.mailBox);
    ReadBlock(&settings, kFeatureOptionalInnerOutputBin, options.innerOutputBin);
    return options;
}

// What isn't installed is left out, except for the first tray.
std::u16string BuildOptionKey(const InstalledOptions& options, IConfigurator& configurator) {
    std::u16string key;
    const auto add = [&](LPCWSTR attribute, int value) {
        if (!key.empty()) key += u';';
        key += Format(u"%s=%d", attribute, value);
    };
    for (const auto& option : kOptions) {
        const WORD value = option.value(options);
        const bool isNamed = value != 0 || option.featureId == kFeatureOptionalTray;
        if (isNamed && configurator.GetFeatureNode(option.featureId)) add(option.attribute, value);
    }
    if (configurator.HasOptionalDADF()) add(u"OPTIONALDADF", 1);
    if (const int image = configurator.GetOptionalImage()) add(u"OPTIONALIMAGE", image);
    return key;
}

std::vector<std::u16string> GetPictureList(const InstalledOptions& options,
                                           IConfigurator& configurator) {
    const ConfigElement* pictures = configurator.GetFeatureNode(kFeaturePrinterImages);
    const ConfigItem* item =
        pictures ? FindItemBySpec(*pictures, BuildOptionKey(options, configurator)) : nullptr;
    std::vector<std::u16string> files;
    if (!item) return files;
    for (const auto name : std::views::split(item->GetValueText(), u'|'))
        files.push_back(
            GetPicturePath(configurator, std::u16string(name.begin(), name.end()) + u".bmp"));
    return files;
}

}  // namespace PreviewFeature
