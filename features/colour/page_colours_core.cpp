/*
 * Carries a colour mode and its page range between the device settings and a ticket, offers both
 * in the capabilities and puts changes into words. In documents the mode is the name of the
 * option, and the range is a scored property within it. Reading and writing share the table of
 * modes, so an unknown mode fails in either direction.
 */
#include "features/colour/page_colours_core.h"

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kRange = Private(u"Range");
constexpr PSKeyword kRangeParameter = Private(u"PageColorMonoRange");

// The options are called as those of the document's colour, yet are the driver's own.
constexpr DMOption kModes[] = {
    {1, Private(u"Color")},
    {0, Private(u"Grayscale")},
};
constexpr DMOptionMap kModeOptions{kModes};

}  // namespace

bool CFeaturePageColorMonoCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    // Only the name part of the option is looked up; the namespace it came with plays no part.
    const int mode = kModeOptions.IndexOf(Private(option.GetName().name));
    if (mode < 0) return false;
    PageColorMonoData pages{static_cast<WORD>(kModeOptions[mode].value)};
    // An option without the property is valid and leaves the range empty. A property without
    // readable text makes the conversion fail before anything is written.
    if (option.GetScoredProperty()) {
        const auto range = GetScoredText(option);
        if (!range) return false;
        SetFieldText(pages.Range, *range);
    }
    return WriteBlock(target, GetFeatureId(), pages);
}

bool CFeaturePageColorMonoCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto pages = ReadBlock<PageColorMonoData>(source, GetFeatureId());
    const PSKeyword mode = kModeOptions.GetOption(pages.Mode);
    if (mode.name.empty()) return false;
    const CPSOption option = CPSOption::Create(*ticket, mode);
    const std::u16string_view range = FieldText(pages.Range);
    // An empty range is left out, which the reading side takes as an empty range again.
    if (!range.empty()) AddScoredText(option, kRange, range);
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

bool CFeaturePageColorMonoCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    for (const DMOption& mode : kModeOptions) {
        const CPSOption option = CPSOption::CreateConstrained(*capabilities, mode.keyword);
        // Both modes refer to the same parameter, which is why it is defined just once, after the
        // loop.
        AddScoredParameter(option, kRange, kRangeParameter);
        feature.AppendChild(option);
    }
    constexpr DWORD kMaxLength = std::size(PageColorMonoData{}.Range) - 1;
    CPSParameterDef::ReplaceString(
        *capabilities, {.name = kRangeParameter, .defaultValue = u"", .maxLength = kMaxLength});
    return capabilities->AppendToRoot(feature);
}

// Tells only what differs in the second settings. If just the range became "2-5", the result is
// "2-5"; if the mode changed too, its text and a colon come before that. A range that became empty
// is told as the message for all pages, and equal settings give an empty text.
std::u16string CFeaturePageColorMonoCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<PageColorMonoData>(first, GetFeatureId());
    const auto now = ReadBlock<PageColorMonoData>(second, GetFeatureId());
    const std::u16string_view range = FieldText(now.Range);
    const std::u16string mode =
        now.Mode != old.Mode ? GetControlText(now.Mode != 0 ? u"ColorRadio" : u"GrayscaleRadio")
                             : std::u16string();
    if (range == FieldText(old.Range)) return mode;
    const std::u16string pages =
        range.empty() ? LoadText(u"AllPagesMessage") : std::u16string(range);
    return mode.empty() ? pages : mode + u": " + pages;
}
