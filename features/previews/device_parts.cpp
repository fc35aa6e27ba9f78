/*
 * Loads one mask picture for each part of the printer and finds parts by setting or by pixel. Load
 * builds m_parts once from the model's configuration, in order from front to back, and both
 * searches keep that order. Whether a part counts depends on the settings passed with each search,
 * so a change of equipment needs no reload. The searches return pointers into m_parts, which hold
 * only as long as that vector isn't changed.
 */
#include "features/previews/device_parts.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/device_context.h"
#include "printer/model_records.h"

using namespace PreviewFeature;

namespace {

// Pictures name the value that they show: OUTPUTBIN="2". What lies in front comes first.
constexpr struct {
    DWORD featureId;
    LPCWSTR attribute;
} kKinds[] = {
    {kFeatureOutputBin, u"OUTPUTBIN"},
    {kFeaturePaperSource, u"PAPERSOURCE"},
    {kFeatureFinisher, u"FINISHER"},
};

// Whether the printer has the part as it is equipped now.
bool IsInstalled(const DevicePart& part, IDevMode& settings) {
    // A finisher value of 0 means that none is fitted. An output tray made for finisher 2 needs
    // exactly that one, while a tray with 0 goes with whatever is fitted; in both cases the inner
    // tray must match too.
    const WORD finisher = ReadBlock<WORD>(&settings, kFeatureFinisher);
    if (part.featureId == kFeatureFinisher) return finisher != 0 && part.value == finisher;
    if (part.featureId == kFeaturePaperSource) return true;
    return (part.finisher == 0 || part.finisher == finisher) &&
           part.innerOutputBin == ReadBlock<WORD>(&settings, kFeatureOptionalInnerOutputBin);
}

bool CanBeChosen(const DevicePart& part, IDevMode& settings) {
    if (part.featureId == kFeatureFinisher) return true;  // to read about it
    CCoreArrayEx<std::int64_t> values;
    // Only values that the settings offer at present can be taken, so a tray may be installed and
    // still not answer to the mouse.
    settings.GetVisibleOptions(part.featureId, &values);
    return std::ranges::find(values, part.value) != values.end();
}

bool CoversPixel(const CGraphicBitmap& picture, POINT pixel) {
    // The corner pixel gives the background colour, so no part may cover it. The pixel asked for
    // must lie inside the bitmap: GetPixel returns CLR_INVALID outside, which would pass for part
    // of the picture.
    return picture.GetBitmap() &&
           GetPixel(picture.GetDC(), pixel.x, pixel.y) != GetPixel(picture.GetDC(), 0, 0);
}

}  // namespace

void CBitmapMaskHelper::Load(IConfigurator& configurator) {
    const ConfigElement* pictures = configurator.GetFeatureNode(kFeatureDeviceImages);
    if (!pictures) return;
    // The outer loop runs over the kinds, not the pictures, and this alone gives m_parts its
    // front-to-back order. An item that names both an output tray and a finisher can enter twice,
    // first as the tray and later as part of the finisher.
    for (const auto& [id, attribute] : kKinds) {
        const ConfigElement* feature = configurator.GetFeatureNode(id);
        if (!feature || !feature->IsOn()) continue;
        for (const ConfigItem* item : pictures->GetItems()) {
            const ConfigAttribute* value = item->FindAttribute(attribute);
            // Pictures of values that this model's feature doesn't have are left out.
            if (!value || !feature->FindItemByValue(value->GetInt())) continue;
            const auto read = [item](LPCWSTR name) {
                return static_cast<WORD>(item->GetIntAttribute(name));
            };
            auto picture = std::make_unique<CGraphicBitmap>();
            picture->LoadFile(GetPicturePath(configurator, item->GetValueText() + u".bmp"));
            m_parts.push_back({id, read(attribute), read(u"FINISHER"),
                               read(u"OPTIONALINNEROUTPUTBIN"), std::move(picture)});
        }
    }
}

std::vector<const DevicePart*> CBitmapMaskHelper::FindParts(const PreviewDeviceData& trays,
                                                            IDevMode& settings) const {
    std::vector<const DevicePart*> found;
    for (const DevicePart& part : m_parts) {
        // The finisher is not among these, as it isn't a choice of tray.
        const bool isInUse =
            (part.featureId == kFeaturePaperSource && part.value == trays.Source) ||
            (part.featureId == kFeatureOutputBin && part.value == trays.OutputBin);
        if (isInUse && IsInstalled(part, settings)) found.push_back(&part);
    }
    return found;
}

const DevicePart* CBitmapMaskHelper::FindPartAt(POINT pixel, IDevMode& settings) const {
    // The first match wins. A tray that can't be chosen doesn't end the search, so the finisher
    // behind it can still be found.
    for (const DevicePart& part : m_parts)
        if (CoversPixel(*part.picture, pixel) && IsInstalled(part, settings) &&
            CanBeChosen(part, settings))
            return &part;
    return nullptr;
}
