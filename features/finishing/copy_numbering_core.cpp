/*
 * Carries copy set numbering between the driver's settings and print tickets, lists the model's
 * positions as capabilities and words changes for the user. The positions come from the model's
 * profile. Settings are read through ReadNumbering, which replaces a position the model lacks, so
 * tickets and change texts name one it has. Option names are built with the same prefix rule in
 * both directions, or a ticket written here couldn't be read back.
 */
#include "features/finishing/copy_numbering_core.h"

#include "blocks/block_access.h"
#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/ps_nodes.h"
#include "printticket/switch_feature.h"

namespace {

// What change texts call the positions.
constexpr struct {
    WORD position;
    LPCWSTR key;
} kPositionTexts[] = {
    {1, u"Top"},    {2, u"TopLeft"},    {3, u"TopRight"},
    {7, u"Middle"}, {8, u"MiddleLeft"}, {9, u"MiddleRight"},
    {4, u"Bottom"}, {5, u"BottomLeft"}, {6, u"BottomRight"},
};

LPCWSTR FindPositionKey(WORD position) {
    for (const auto& row : kPositionTexts)
        if (row.position == position) return row.key;
    return u"";
}

// The last one of the items that share a name or a value.
template <class Condition>
const ConfigItem* FindLastItem(const ConfigElement& element, Condition fits) {
    // Goes on to the end of the list, so that a later duplicate wins; null when nothing fits.
    const ConfigItem* found = nullptr;
    for (const ConfigItem* item : element.GetItems())
        if (fits(*item)) found = item;
    return found;
}

const ConfigItem* FindPosition(const ConfigElement& element, WORD position) {
    return FindLastItem(element, [position](const ConfigItem& item) {
        // Narrowed in the same way as when an item's value is stored as a position, so both sides
        // compare alike.
        return static_cast<WORD>(item.GetValue()) == position;
    });
}

// Tries the given position, then the usual one, then takes the first item. For a model with only 1
// and 4, position 9 becomes the usual position if that is one of the two, otherwise the first
// item's. Without items the answer is 0.
WORD KnownPosition(const ConfigElement* element, WORD position) {
    if (!element || element->GetItems().IsEmpty()) return 0;
    for (const WORD known : {position, kUsualNumberingPosition})
        if (FindPosition(*element, known)) return known;
    return static_cast<WORD>(element->GetItems()[0]->GetValue());
}

}  // namespace

// Corrects only the copy it returns; the settings keep the position they had.
CopySetNumberingData CFeatureCopySetNumberingCoreT::ReadNumbering(IDevMode* settings) const {
    auto numbering = ReadBlock<CopySetNumberingData>(settings, GetFeatureId());
    numbering.Position = KnownPosition(GetProfile(), numbering.Position);
    return numbering;
}

bool CFeatureCopySetNumberingCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                IDevMode* target) {
    if (!ticket || !target || !GetProfile()) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    const PrintSchemaName name = option.GetName();
    // Tested before the model's items. The whole record is replaced, so an earlier position isn't
    // kept.
    if (name.name == kOff.name) return WriteBlock(target, GetFeatureId(), CopySetNumberingData{});
    const bool digitPrefix = !IsPrivateNamespaceOff(GetConfigurator());
    const ConfigItem* item = FindLastItem(*GetProfile(), [&](const ConfigItem& candidate) {
        // Names are compared as text, built with the prefix that the configurator's namespace
        // setting calls for.
        return GetPrintSchemaNameText(&candidate, digitPrefix) == name.name;
    });
    // A name that no item has gives false and leaves the target as it was.
    return item && WriteBlock(target, GetFeatureId(),
                              CopySetNumberingData{
                                  .OnOff = 1, .Position = static_cast<WORD>(item->GetValue())});
}

bool CFeatureCopySetNumberingCoreT::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const CopySetNumberingData numbering = ReadNumbering(source);
    // Off needs no position, so this works without a profile too.
    if (numbering.OnOff == 0) {
        feature.AppendChild(CPSOption::Create(*ticket, kOff));
        return ticket->AppendToRoot(feature);
    }
    const ConfigItem* item =
        GetProfile() ? FindPosition(*GetProfile(), numbering.Position) : nullptr;
    // ReadNumbering has already chosen a position from the list, so this happens only without a
    // profile or with an empty one.
    if (!item) return false;
    feature.AppendChild(CPSOption::Create(
        *ticket, ::GetPrintSchemaName(item, !IsPrivateNamespaceOff(GetConfigurator()))));
    return ticket->AppendToRoot(feature);
}

bool CFeatureCopySetNumberingCoreT::GetPrintCapabilities(IDevMode* source,
                                                         CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = capabilities->RecreateOffer(*GetPrintSchemaName());
    if (!GetProfile()) return false;
    const bool digitPrefix = !IsPrivateNamespaceOff(GetConfigurator());
    // The :: is needed because the class has a GetPrintSchemaName of its own, which would hide the
    // free function.
    for (const ConfigItem* item : GetProfile()->GetItems())
        feature.AppendChild(
            CPSOption::Create(*capabilities, ::GetPrintSchemaName(item, digitPrefix)));
    // Off isn't an item of the profile, so it is added by hand, after the positions.
    feature.AppendChild(CPSOption::Create(*capabilities, kOff));
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureCopySetNumberingCoreT::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const CopySetNumberingData old = ReadNumbering(first);
    const CopySetNumberingData now = ReadNumbering(second);
    const bool isNew = old.OnOff != now.OnOff;
    // A position means nothing once numbering is off, so only the switch is told.
    if (isNew && now.OnOff == 0) return GetOnOffText(false);
    ChangeText text;
    if (isNew) text.Add(GetOnOffText(true));
    // Switching on names the position even if it is the same as before. From off to on at position
    // 1 both texts appear; from 1 to 4 while on, only the position does.
    if (isNew || old.Position != now.Position)
        text.Add(GetControlText(u"PositionStatic"), LoadText(FindPositionKey(now.Position)));
    return text.Text();
}
