// A changed watermark in words, as the watermark dialog calls its parts.
#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "features/watermark/watermark_colours_core.h"
#include "features/watermark/watermark_core.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/printer_texts.h"

// A colour that the lists don't have is told by their first rows.
std::u16string CFeatureWatermarkCore::DescribeColor(COLORREF color) const {
    // The tone holds rows of two tables, and a negative row is raised to 0 so that neither is
    // indexed before its start. Color 2 with shade -1 is told as the third colour and the first
    // shade.
    const WatermarkTone tone = FindWatermarkTone(color);
    ChangeText text;
    text.Add(GetControlText(u"FontAttrColorCombo"),
             GetItemText(u"FontAttrColorCombo", kWatermarkColors[std::max(tone.color, 0)]));
    text.Add(GetControlText(u"FontAttrShadeCombo"),
             GetItemText(u"FontAttrShadeCombo", kWatermarkShades[std::max(tone.shade, 0)]));
    return text.Text();
}

// A new text is told with all that belongs to it.
std::u16string CFeatureWatermarkCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<WatermarkData>(first, GetFeatureId());
    const auto now = ReadBlock<WatermarkData>(second, GetFeatureId());
    // Compared as printed, so that a key and a written text that print the same don't count as a
    // new watermark.
    const bool isNew = GetPrintedText(now) != GetPrintedText(old);
    // Without a text nothing is printed, so changes of colour, angle or font aren't told. Only the
    // removal itself is.
    if (FieldText(now.Text).empty())
        return isNew ? GetItemText(u"WatermarkCombo", u"None") : std::u16string();

    ChangeText text;
    if (isNew) text.Add(GetWatermarkText(GetConfigurator(), FieldText(now.Text)));
    // From here on a part is told when it differs or when the text is new. If only the angle goes
    // from 45 to 30, the angle is the single entry.
    if (isNew || now.Color != old.Color) text.Add(DescribeColor(now.Color));
    if (isNew || now.FirstPageOnly != old.FirstPageOnly)
        text.Add(GetControlText(u"WMMessageCheckBox"),
                 FindItemIdByText(u"WMMessageCheckBox", now.FirstPageOnly != 0 ? u"On" : u"Off"));
    if (isNew || now.Angle != old.Angle)
        text.Add(GetControlText(u"MessageAngleRadio3"),
                 Format(u"%d %s", now.Angle, GetControlText(u"MessageAngleStatic")));
    if (isNew || now.FontSize != old.FontSize)
        text.Add(GetControlText(u"FontAttrSizeEdit"), Format(u"%d", now.FontSize));
    // The mask keeps the row within 0 to 3, so a style of 5 is told as row 1.
    if (isNew || now.Style != old.Style)
        text.Add(GetControlText(u"FontAttrStatic2"),
                 GetItemText(u"FontAttrStyleCombo", kWatermarkStyles[now.Style & 3]));
    const std::u16string_view face = FieldText(now.Face);
    // A new watermark without a font name is told without one, but for an unchanged text even the
    // change to an empty name counts.
    if (isNew ? !face.empty() : face != FieldText(old.Face))
        text.Add(GetControlText(u"FontAttrNameCombo"), face);
    return text.Text();
}
