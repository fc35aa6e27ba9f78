// Posters in documents: how many sheets make up a page, and how far they overlap.
#include <algorithm>

#include "blocks/block_access.h"
#include "features/layout/layout_options_core.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kPoster = Public(u"PagePoster");
constexpr PSKeyword kSheetsPerPage = Public(u"SheetsPerPage");
// Names the overlap within an option; the next name is that of the parameter which supplies its
// value in the capabilities.
constexpr PSKeyword kOverlap = Private(u"PosterOverlap");
constexpr PSKeyword kOverlapParameter = Private(u"PagePosterOverlapValue");

}  // namespace

// True means that both the sheets and the overlap were found. The index may already be set when a
// missing overlap gives false.
bool CFeatureLayoutOptionsCore::ConvertPosterPTToDM(CPSParser& ticket,
                                                    LayoutOptionsData& layout) const {
    const CPSOption option = ticket.GetOption(kPoster);
    const auto sheets = GetScoredNumber(option, kSheetsPerPage);
    if (!sheets) return false;
    // A number of sheets that isn't in the table leaves index and type as they were.
    if (const auto index = FindPosterIndex(*sheets)) {
        layout.PosterIndex = *index;
        // A booklet keeps its type even if the ticket asks for a poster, and index 0 turns no
        // other layout into one.
        if (*index != 0 && !IsBooklet(layout)) layout.Type = kLayoutPoster;
    }
    const auto overlap = GetScoredNumber(option, kOverlap);
    if (!overlap) return false;
    // Clamped as an int before the cast, because a negative number would otherwise wrap: -1 would
    // become 65535 and end up as the largest overlap.
    layout.PosterOverlap = static_cast<WORD>(std::clamp<int>(*overlap, 0, kMaxPosterOverlap));
    return true;
}

// Also for other layouts: these print a page on one sheet.
bool CFeatureLayoutOptionsCore::ConvertPosterDMToPT(const LayoutOptionsData& layout,
                                                    CPSParser& ticket) const {
    const CPSFeature feature = ticket.RecreateFeature(kPoster);
    const CPSOption option = CPSOption::Create(ticket);
    // The ticket holds the number of sheets and not the index, matching the lookup when it is read
    // back.
    AddScoredInt(option, kSheetsPerPage, PosterSheets(layout.PosterIndex));
    AddScoredInt(option, kOverlap, layout.PosterOverlap);
    feature.AppendChild(option);
    return ticket.AppendToRoot(feature);
}

bool CFeatureLayoutOptionsCore::GetPosterPC(CPSParser& capabilities, IDevMode* source) const {
    const CPSFeature feature = capabilities.RecreateOffer(kPoster);
    for (WORD sheets : kPosterSheets) {
        const CPSOption option = CPSOption::Create(capabilities);
        AddScoredInt(option, kSheetsPerPage, sheets);
        // All options refer to the same parameter by name, so it is defined once, after the loop.
        AddScoredParameter(option, kOverlap, kOverlapParameter);
        feature.AppendChild(option);
    }
    capabilities.AppendToRoot(feature);

    const auto layout = ReadBlock<LayoutOptionsData>(source, kFeatureLayoutOptions);
    // The default is the overlap in the source settings. Values count tenths of a millimetre, so
    // 15 means 1.5 mm.
    CPSParameterDef::ReplaceInteger(capabilities, {.name = kOverlapParameter,
                                                   .defaultValue = layout.PosterOverlap,
                                                   .maxValue = kMaxPosterOverlap,
                                                   .minValue = 0,
                                                   .unit = u"One tenth of mm"});
    return true;
}
