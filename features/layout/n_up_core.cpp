// Several pages a side in documents: how many, in which order, and the border around each.
#include "features/layout/layout_options_core.h"
#include "features/layout/own_feature_core.h"
#include "interfaces/configurator_interface.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/word_conversion.h"

namespace {

constexpr PSKeyword kNup = Public(u"DocumentNUp");
constexpr PSKeyword kPagesPerSheet = Public(u"PagesPerSheet");
constexpr PSKeyword kDirection = Public(u"PresentationDirection");

// One table serves reading by name, writing by order and the offer, so a direction added here
// takes part in all three.
constexpr DMOption kDirectionOptions[] = {
    {kOrderRightThenDown, Public(u"RightBottom")},
    {kOrderDownThenRight, Public(u"BottomRight")},
    {kOrderLeftThenDown, Public(u"LeftBottom")},
    {kOrderDownThenLeft, Public(u"BottomLeft")},
    {kOrderUp, Public(u"RightTop")},
};
constexpr DMOptionMap kDirections(kDirectionOptions);

// The page count is a scored value inside the option. Tickets and capabilities both use this
// helper, so they state the count in the same form.
CPSOption CreatePagesOption(CPSParser& document, WORD pages) {
    CPSOption option = CPSOption::Create(document);
    AddScoredInt(option, kPagesPerSheet, pages);
    return option;
}

}  // namespace

bool CFeatureLayoutOptionsCore::ConvertNupPTToDM(CPSParser& ticket,
                                                 LayoutOptionsData& layout) const {
    // Relies on the booklet part having run: layout.Type is the type found in this ticket, or
    // still undecided, and not the stored one.
    const NupFields& fields = HasNupInBooklet(layout) ? kBookletFields : kSheetFields;
    const auto pages = GetScoredNumber(ticket.GetOption(kNup), kPagesPerSheet);
    // An absent number becomes 0, which is no count of pages, so it ends like an unlisted count
    // such as 3: without an index.
    const auto index = FindPagesPerSideIndex(pages.value_or(0));
    // Without a private namespace the count is required, and this return comes before any field is
    // changed. Otherwise a direction alone can still be enough.
    if (!index && IsPrivateNamespaceOff(GetConfigurator())) return false;
    if (index) {
        layout.*fields.pagesPerSideIndex = *index;
        // Four pages make the type kLayoutNup and one page makes it a single page. A booklet keeps
        // its type, as the count then applies inside it.
        if (!IsBooklet(layout)) layout.Type = *index != 0 ? kLayoutNup : kLayoutSinglePage;
    }
    // The result isn't used, so a border alone doesn't make this part count as read.
    WORDCapConvertPTToWORD(GetConfigurator(), &ticket, &(layout.*fields.border), kFeatureNupBorder);
    // One page has no order. If the ticket gave no count, the stored index decides whether the
    // direction is looked at.
    if (layout.*fields.pagesPerSideIndex == 0) return index.has_value();

    const int direction = kDirections.IndexOf(ticket.GetOption(kDirection).GetName());
    // An unknown direction leaves the stored order alone.
    if (direction >= 0) layout.*fields.pageOrder = static_cast<WORD>(kDirections[direction].value);
    return index || direction >= 0;
}

bool CFeatureLayoutOptionsCore::ConvertNupDMToPT(const LayoutOptionsData& layout,
                                                 CPSParser& ticket) const {
    const bool isInBooklet = HasNupInBooklet(layout);
    const NupFields& fields = isInBooklet ? kBookletFields : kSheetFields;
    const CPSFeature nup = ticket.RecreateFeature(kNup);
    nup.AppendChild(CreatePagesOption(ticket, PagesPerSide(layout.*fields.pagesPerSideIndex)));

    const PSKeyword borderFeature = *CPSMap::GetPrintSchemaName(kFeatureNupBorder);
    // Removed before the ways out below, so that a layout written without a border doesn't keep
    // one the ticket held before.
    ticket.GetFeature(borderFeature).Remove();
    const bool isPrivateOff = IsPrivateNamespaceOff(GetConfigurator());
    const bool hasBorder =
        isInBooklet || layout.Type == kLayoutSinglePage || layout.Type == kLayoutNup;
    // A poster, or a booklet without pages per side of its own, then gets the page count alone.
    // With a private namespace the border is written for these too.
    if (isPrivateOff && !hasBorder) return ticket.AppendToRoot(nup);

    const ConfigElement* borders = GetConfigurator()->GetFeatureNode(kFeatureNupBorder);
    // A stored value that the model doesn't list gives null, and the ticket then names no border.
    const ConfigItem* border = borders ? borders->FindItemByValue(layout.*fields.border) : nullptr;
    // The name is formed with the same namespace test as in GetNupPC, so the ticket uses the names
    // that were offered.
    if (border)
        AppendOwnFeature(GetConfigurator(), nup,
                         CPSFeature::CreateChoice(ticket, borderFeature,
                                                  ::GetPrintSchemaName(border, !isPrivateOff)));
    // Index 0 is one page, which has no direction. Reading skips the direction in the same case.
    if (layout.*fields.pagesPerSideIndex != 0)
        nup.AppendChild(CPSFeature::CreateChoice(ticket, kDirection,
                                                 kDirections.GetOption(layout.*fields.pageOrder)));
    return ticket.AppendToRoot(nup);
}

bool CFeatureLayoutOptionsCore::GetNupPC(CPSParser& capabilities) const {
    const CPSFeature nup = capabilities.RecreateOffer(kNup, GetControlText(u"PagesPSideStatic"));
    // Counts and directions are offered in full, whatever the model. Only the borders come from
    // its records.
    for (WORD pages : kPagesPerSide) nup.AppendChild(CreatePagesOption(capabilities, pages));
    const CPSFeature directions = CPSFeature::Create(capabilities, kDirection);
    for (const DMOption& direction : kDirections)
        directions.AppendChild(CPSOption::Create(capabilities, direction.keyword));
    nup.AppendChild(directions);

    // A model without this record still gets a complete offer of counts and directions.
    if (const ConfigElement* borders = GetConfigurator()->GetFeatureNode(kFeatureNupBorder)) {
        const bool digitPrefix = !IsPrivateNamespaceOff(GetConfigurator());
        const CPSFeature feature =
            capabilities.RecreateFeature(*CPSMap::GetPrintSchemaName(kFeatureNupBorder));
        for (const ConfigItem* border : borders->GetItems())
            feature.AppendChild(
                CPSOption::Create(capabilities, ::GetPrintSchemaName(border, digitPrefix)));
        AppendOwnFeature(GetConfigurator(), nup, feature);
    }
    return capabilities.AppendToRoot(nup);
}
