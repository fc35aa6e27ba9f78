/*
 * Finds the picture id that stands beside a word in a fixed table; the comparison is exact, so
 * "Eco" gives 2136 but "eco" gives 0.
 */
#include "presets/preset_icons.h"

namespace {

struct PresetIcon {
    std::u16string_view word;
    WORD id;
};

constexpr PresetIcon kPresetIcons[] = {
    {u"Normal", 2003},       {u"Landscape", 2004}, {u"Grayscale", 2117},  {u"QualityBest", 2067},
    {u"QualityDraft", 2069}, {u"TonerSave", 2075}, {u"DuplexLong", 2038}, {u"DuplexShort", 2039},
    {u"FoldPages", 2100},    {u"FoldSets", 2101},  {u"Eco", 2136},        {u"Secure", 2140},
};

}  // namespace

WORD GetPresetIconId(std::u16string_view word) {
    for (const PresetIcon& icon : kPresetIcons)
        if (icon.word == word) return icon.id;
    return 0;
}
