/*
 * Translates a cover record to and from ticket features, one for each side, and offers the same
 * options in capabilities. The constructor gathers the sides that the printer can cover into
 * m_sides, and Read, Write and Offer pass over the others. Reading merges the sides into one mode,
 * one option and one paper; writing spreads the record over the sides again. Both directions share
 * the option names from GetName and the property names in kSize, kType and kSource. Which paper
 * properties take part depends on m_media.
 */
#include "features/covers/cover_options_core.h"

#include <algorithm>

#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/model_records.h"
#include "printticket/media_option.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kNone = Private(u"None");
constexpr PSKeyword kValue = Private(u"Value");

// Properties inside an option have these names on both sides. Only the parameters that they refer
// to in capabilities differ by side, and those are in the table of sides.
constexpr PaperSizeNames kSize = {
    Private(u"CoverMediaSizeID"),      Private(u"CoverMediaSizeWidth"),
    Private(u"CoverMediaSizeHeight"),  Private(u"CoverMediaSize"),
    Private(u"CoverMediaSizeXOffset"), Private(u"CoverMediaSizeYOffset"),
};
constexpr MediaNames kType = {Private(u"CoverMediaTypeID"), Private(u"CoverMediaType")};
constexpr MediaNames kSource = {Private(u"CoverMediaSourceID"), Private(u"CoverMediaSource")};

}  // namespace

// With the parameters that stand for its paper in capabilities. Front and back together are the
// mode for both.
struct CoverOptions::Side {
    // A single bit of the mode, so that sides can be tested with & and joined with |.
    CoverMode mode;
    PSKeyword feature;
    std::u16string_view displayName;
    PaperSizeNames size;
    MediaNames type;
    MediaNames source;
};
// The order counts when a ticket is read: Read takes the paper from the first side here that has a
// cover, so the front decides when both have one.
constexpr CoverOptions::Side CoverOptions::kSides[] = {
    {kCoverFront,
     Private(u"DocumentVMCFrontCover"),
     u"FrontCoverPage",
     {Private(u"DocumentVMCFrontCoverMediaSizeID"), Private(u"DocumentVMCFrontCoverMediaSizeWidth"),
      Private(u"DocumentVMCFrontCoverMediaSizeHeight"), Private(u"DocumentVMCFrontCoverMediaSize"),
      Private(u"DocumentVMCFrontCoverMediaSizeXOffset"),
      Private(u"DocumentVMCFrontCoverMediaSizeYOffset")},
     {Private(u"DocumentVMCFrontCoverMediaTypeID"), Private(u"DocumentVMCFrontCoverMediaType")},
     {Private(u"DocumentVMCFrontCoverMediaSourceID"),
      Private(u"DocumentVMCFrontCoverMediaSource")}},
    {kCoverBack,
     Private(u"DocumentVMCBackCover"),
     u"BackCoverPage",
     {Private(u"DocumentVMCBackCoverMediaSizeID"), Private(u"DocumentVMCBackCoverMediaSizeWidth"),
      Private(u"DocumentVMCBackCoverMediaSizeHeight"), Private(u"DocumentVMCBackCoverMediaSize"),
      Private(u"DocumentVMCBackCoverMediaSizeXOffset"),
      Private(u"DocumentVMCBackCoverMediaSizeYOffset")},
     {Private(u"DocumentVMCBackCoverMediaTypeID"), Private(u"DocumentVMCBackCoverMediaType")},
     {Private(u"DocumentVMCBackCoverMediaSourceID"), Private(u"DocumentVMCBackCoverMediaSource")}},
};
// Read builds the mode by joining the bits of the sides, and the constructor does likewise with
// the modes offered. Both need the joined bits to be the mode for both sides.
static_assert((kCoverFront | kCoverBack) == kCoverFrontAndBack);

CoverOptions::CoverOptions(IConfigurator* configurator, IDevMode* settings, CoverMedia media)
    : m_configurator(configurator), m_media(media) {
    CCoreArrayEx<std::int64_t> modes;
    settings->GetVisibleOptions(kFeatureCoverPage, &modes);
    // The values are modes, not sides. One value for front and back sets both bits, as would two
    // values for one side each.
    for (const LONGLONG mode : modes) m_sides |= static_cast<WORD>(mode);
}

bool CoverOptions::HasSide(const Side& side) const {
    return (m_sides & side.mode) != 0;
}

bool CoverOptions::AreIn(CPSParser& document) {
    return std::ranges::any_of(
        kSides, [&](const Side& side) { return document.GetFeature(side.feature).IsValid(); });
}

PrintSchemaName CoverOptions::GetName(const ConfigItem* item) const {
    // Write and Offer name options by this and ReadValue compares with it, so all three follow the
    // namespace setting together.
    return {GetPrintSchemaNameText(item, !IsPrivateNamespaceOff(m_configurator))};
}

// --- Tickets ---

// 0 for a side without a cover, -1 for an option that the model doesn't have.
int CoverOptions::ReadValue(const CPSOption& option) const {
    const PrintSchemaName name = option.GetName();
    // Only the name part is compared, here and for the items below. This test comes first, so that
    // a side without a cover is recognised even when the model has no list of options.
    if (name.name == kNone.name) return 0;
    if (const ConfigElement* options = m_configurator->GetFeatureNode(kFeatureCoverOption))
        for (const ConfigItem* item : options->GetItems())
            if (GetName(item).name == name.name) return item->GetValue();
    return -1;
}

void CoverOptions::ReadMedia(const CPSOption& option, CoverPageData& cover) const {
    const PaperSizeInfo size = ReadPaperSizeOption(m_configurator, option, kSize, false);
    // A size that can't be read leaves the one in the record. A valid one replaces just the value,
    // and the configurator then completes the rest of the size record to match.
    if (m_media.size && size.valid) {
        cover.Size.Value = size.value;
        m_configurator->CompletePaperSize(&cover.Size);
    }
    if (m_media.type)
        cover.Type = ReadMediaOption(m_configurator, kFeaturePaperType, option, kType, cover.Type);
    if (m_media.source)
        cover.Source =
            ReadMediaOption(m_configurator, kFeaturePaperSource, option, kSource, cover.Source);
}

// Both sides have the same cover, or one has none. A printer that puts covers on one side only
// leaves the other without.
bool CoverOptions::Read(CPSParser& ticket, CoverPageData& cover) const {
    if (m_sides == kCoverNone) return false;
    WORD mode = kCoverNone;
    int value = 0;
    // Becomes false when a side has an option that the model lacks. It matters only if no side
    // turns out to have a known cover.
    bool isKnown = true;
    CPSOption chosen(ticket);
    for (const Side& side : kSides) {
        if (!HasSide(side)) continue;
        const CPSOption option = ticket.GetOption(side.feature);
        // Each side that the printer can cover must have an option. One missing side ends the
        // reading, even if the other would be clear.
        if (!option) return false;
        const int sideValue = ReadValue(option);
        if (sideValue < 0) isKnown = false;
        if (sideValue <= 0) continue;
        // With front 1 and back 2 the record can't hold both, so the result is false. Front 1 and
        // back 0 gives a front cover with option 1. Front -1 and back 1 gives a back cover, the
        // unknown front counting as none.
        if (mode != kCoverNone && sideValue != value) return false;
        if (mode == kCoverNone) chosen = option;
        mode |= side.mode;
        value = sideValue;
    }
    // Front -1 and back 0 ends here: the ticket wanted something unknown, which must not be taken
    // for a wish to have no covers.
    if (mode == kCoverNone && !isKnown) return false;
    // The record is changed from here on, after the last return of false. Without covers only the
    // mode is set; option and paper stay as they were.
    cover.Mode = mode;
    if (mode == kCoverNone) return true;
    cover.Option = static_cast<WORD>(value);
    ReadMedia(chosen, cover);
    return true;
}

bool CoverOptions::Write(const CoverPageData& cover, CPSParser& ticket) const {
    // Comes before the option is checked, and covers sides that the printer lacks too, so no older
    // cover feature outlives a failed call.
    for (const Side& side : kSides) ticket.GetFeature(side.feature).Remove();
    const ConfigItem* item =
        m_configurator->FindItem(kFeatureCoverOption, u"VALUE=%u", cover.Option);
    // Without covers a missing item does no harm, as its name is then never asked for. With any
    // side set it is needed below.
    if (cover.Mode != kCoverNone && !item) return false;
    for (const Side& side : kSides) {
        if (!HasSide(side)) continue;
        // On a printer with both sides, a record for the front alone still writes the back
        // feature, with the option None. Read depends on that, since it wants an option for each
        // side.
        const bool hasCover = (cover.Mode & side.mode) != 0;
        const CPSOption option = CPSOption::Create(ticket, hasCover ? GetName(item) : kNone);
        if (hasCover) {
            AddScoredInt(option, kValue, cover.Option);
            if (m_media.size)
                WritePaperSizeOption(option, kSize,
                                     PaperSizeInfo::InitFromDevMode(m_configurator, cover.Size));
            if (m_media.type)
                WriteMediaOption(option, kType, GetPaperTypeInfo(m_configurator, cover.Type));
            if (m_media.source)
                WriteMediaOption(option, kSource, GetPaperSourceInfo(m_configurator, cover.Source));
        }
        const CPSFeature feature = CPSFeature::Create(ticket, side.feature);
        feature.AppendChild(option);
        ticket.AppendToRoot(feature);
    }
    return true;
}

// --- Capabilities ---

bool CoverOptions::Offer(const CoverPageData& cover, CPSParser& capabilities) const {
    const ConfigElement* options = m_configurator->GetFeatureNode(kFeatureCoverOption);
    for (const Side& side : kSides) {
        if (!HasSide(side)) continue;
        const CPSFeature feature = capabilities.RecreateOffer(side.feature, side.displayName);
        // Without options for the model the feature is not appended and no parameters are defined;
        // the final result is then false.
        if (!options) continue;
        feature.AppendChild(CPSOption::Create(capabilities, kNone));
        for (const ConfigItem* item : options->GetItems()) {
            const CPSOption option = CPSOption::CreateConstrained(capabilities, GetName(item));
            AddScoredInt(option, kValue, item->GetValue());
            // The option holds references instead of sizes. They point to this side's parameters,
            // which are defined once below and serve all its options.
            if (m_media.size) AddPaperSizeParameterRefs(option, kSize, side.size);
            if (m_media.type) AddMediaParameterRefs(option, kType, side.type);
            if (m_media.source) AddMediaParameterRefs(option, kSource, side.source);
            feature.AppendChild(option);
        }
        capabilities.AppendToRoot(feature);
        if (m_media.size)
            WritePaperSizeParameterDefs(capabilities, side.size,
                                        PaperSizeInfo::InitFromDevMode(m_configurator, cover.Size));
        if (m_media.type)
            WritePaperTypeParameterDefs(capabilities, side.type,
                                        GetPaperTypeInfo(m_configurator, cover.Type));
        if (m_media.source)
            WritePaperSourceParameterDefs(capabilities, side.source,
                                          GetPaperSourceInfo(m_configurator, cover.Source));
    }
    return options != nullptr;
}
