/*
 * Picks the picture that stands beside a column of radio buttons, and the name under which a
 * button's help is looked up. Plain features find their picture by feature and value in one table.
 * The sorting feature goes by the choice's position in the column and by the collation it read
 * when its value was last shown.
 */
#include "framework/radio.h"

#include "interfaces/feature_ids.h"

namespace {

constexpr struct {
    CapabilityType feature;
    WORD value;
    WORD picture;
} kPictures[] = {
    {kFeaturePrintDensity, 0, 2073},   {kFeaturePrintDensity, 1, 2074},
    {kFeaturePrintDensity, 2, 2072},   {kFeatureTonerSave, 0, 2077},
    {kFeatureTonerSave, 1, 2076},      {kFeatureTonerSave, 2, 2075},
    {kFeatureTrueTypeMode, 0, 2071},   {kFeatureTrueTypeMode, 1, 2070},
    {kFeatureTrueTypeMode, 2, 2107},   {kFeatureTrueTypeMode, 3, 2104},
    {kFeatureTrueTypeMode, 4, 2071},   {kFeatureTrueTypeMode, 5, 2070},
    {kFeatureTrueTypeMode, 6, 2107},   {kFeatureTrueTypeMode, 7, 2106},
    {kFeatureTrueTypeMode, 8, 2105},   {kFeatureHalftoneScreen, 0, 2090},
    {kFeatureHalftoneScreen, 1, 2091}, {kFeatureHalftoneScreen, 2, 2092},
    {kFeatureHalftoneScreen, 3, 2093},
};

// Of the first three choices, whatever their values: copies page by page, and whole copies.
constexpr WORD kSortPictures[2][3] = {{2095, 2098, 2099}, {2094, 2096, 2097}};

}  // namespace

// A button without a help topic of its own has that of frame and picture.
std::u16string CFeatureRadioCap::GetControlName(UINT id) const {
    const std::u16string name = CPictureFeature::GetControlName(id);
    return GetControlHelp(name).empty() ? GetID() : name;
}

WORD CFeatureRadioCap::GetPicture(const WORD& value) const {
    // A pair that isn't in the table gives 0. Different values may share a picture, as 0 and 4 of
    // kFeatureTrueTypeMode share 2071.
    for (const auto& known : kPictures)
        if (known.feature == GetFeatureId() && known.value == value) return known.picture;
    return 0;
}

void CFeatureSortOptions::ShowValue(IDevMode* settings) {
    // Read before the base class shows the value, so that a picture chosen on the way comes from
    // the right row.
    m_isCollated = ReadBlock<WORD>(settings, kFeatureCollate) != 0;
    CFeatureRadioCap::ShowValue(settings);
}

WORD CFeatureSortOptions::GetPicture(const WORD& value) const {
    // The second choice in the column has index 1: collated it gives 2096, otherwise 2098. A value
    // that isn't found, or a fourth choice, gives 0.
    const int index = m_column.Find(value);
    const bool hasPicture = index >= 0 && index < static_cast<int>(std::size(kSortPictures[0]));
    return hasPicture ? kSortPictures[m_isCollated][index] : 0;
}
