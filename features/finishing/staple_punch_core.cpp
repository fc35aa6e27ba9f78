/*
 * Converts stapling and hole punching between the settings and print tickets, offers them in print
 * capabilities, and describes changes to them. Both settings share the handling of the position,
 * an optional second feature whose helpers do nothing and succeed when the model has none.
 * Stapling builds and matches its options itself, item by item from the model, because they carry
 * extra scored properties; hole punching leaves its kind to the general WORD conversions. Reading
 * a ticket changes a copy of the record, which is written back only after kind and position have
 * both been read.
 */
#include "features/finishing/staple_punch_core.h"

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/word_conversion.h"

namespace {

// Other drivers ask for stapling by this name.
constexpr PSKeyword kStapleAll = Public(u"JobStapleAllDocuments");

// The same number goes into every option with staples, whatever the kind or the model.
constexpr int kSheetCapacity = 200;

// Kind 0 stays a bare option. Kind 2, for example, gets a Value of 2, an Angle of 0 and this
// capacity. Tickets and capabilities both pass through here, so their options have the same
// properties.
CPSOption AddStaples(const CPSOption& option, int kind) {
    if (kind == 0) return option;
    AddScoredInt(option, Private(u"Value"), kind);
    AddScoredInt(option, Public(u"Angle"), 0);
    AddScoredInt(option, Public(u"SheetCapacity"), kSheetCapacity);
    return option;
}

}  // namespace

// Any id that isn't one of the stapler's two is taken for hole punching. kFeatureStapler2 gives
// {kFeatureStapler, 0}; kFeatureStapler gives kFeatureStaplePosition as well, provided the model
// has an element for it.
KindAndPosition FindKindAndPosition(IConfigurator* configurator, DWORD featureId) {
    const bool isStapler = featureId == kFeatureStapler || featureId == kFeatureStapler2;
    const bool isFirst = featureId == kFeatureStapler || featureId == kFeatureHolePunching;
    const DWORD position = isStapler ? kFeatureStaplePosition : kFeatureHolePunchingPosition;
    return {isStapler ? kFeatureStapler : kFeatureHolePunching,
            isFirst && GetModelElement(configurator, position) ? position : 0};
}

CFeatureKindAndPositionCore::CFeatureKindAndPositionCore(IConfigurator* configurator,
                                                         DWORD featureId)
    : CFeatureCore(configurator, FindKindAndPosition(configurator, featureId).kind),
      m_positionId(FindKindAndPosition(configurator, featureId).position) {}

// The position is a feature of our own, which other clients don't know: without it, it stays.
bool CFeatureKindAndPositionCore::ReadPosition(CPSParser* ticket, WORD& position) const {
    // Success here leaves the caller's position as it was read from the settings, so a ticket that
    // names only a kind doesn't reset the edge.
    if (m_positionId == 0 || !ticket->GetOption(*CPSMap::GetPrintSchemaName(m_positionId)))
        return true;
    return WORDCapConvertPTToWORD(GetConfigurator(), ticket, &position, m_positionId);
}

bool CFeatureKindAndPositionCore::WritePosition(WORD position, CPSParser* ticket) const {
    return m_positionId == 0 ||
           WORDCapConvertWORDToPT(GetConfigurator(), position, ticket, m_positionId);
}

bool CFeatureKindAndPositionCore::OfferPositions(CPSParser* capabilities) const {
    return m_positionId == 0 || WORDCapGetPC(GetConfigurator(), capabilities, m_positionId);
}

// Without a kind the position means nothing.
std::u16string CFeatureKindAndPositionCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    // Both settings are read as StaplerData here, while the hole punch conversions use PunchData,
    // so Kind and Position must agree in the two records.
    const auto old = ReadBlock<StaplerData>(first, GetFeatureId());
    const auto now = ReadBlock<StaplerData>(second, GetFeatureId());
    ChangeText text;
    // A new kind is named together with its position, even if the position is the same as before.
    // If only the position differs, it is named alone. Going from kind 1 to 0 names just the kind.
    if (now.Kind != old.Kind) {
        const std::u16string kind = DescribeValue(now.Kind);
        // A kind without a text ends the description at once: the position would say nothing
        // without it.
        if (kind.empty()) return DescribeMissingValue();
        text.Add(kind);
    } else if (now.Position == old.Position) {
        return {};
    }
    // Also reached when only the position differs; with kind 0 that change adds no text, since it
    // has no effect.
    if (now.Kind == 0 || m_positionId == 0) return text.Text();

    const std::u16string name = FeatureIdNameMap::GetName(m_positionId);
    const std::u16string position = GetValueText(GetConfigurator(), name.c_str(), now.Position);
    // The caption's key is the feature's name with Static appended, the same pattern as the
    // caption names in the page's rows.
    text.Add(GetControlText(name + u"Static"),
             position.empty() ? DescribeMissingValue() : position);
    return text.Text();
}

// --- Stapling ---

bool CFeatureStaplerCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetProfile()) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    const PrintSchemaName name = option.GetName();
    // Names must be built with the same prefix rule as in the other two conversions, or options
    // written by this driver would not be found again here.
    const bool digitPrefix = !IsPrivateNamespaceOff(GetConfigurator());
    for (const ConfigItem* item : GetProfile()->GetItems()) {
        if (::GetPrintSchemaName(item, digitPrefix) != name) continue;
        // Reads the whole record first, so members the ticket doesn't mention survive. If the
        // position can't be read, the settings stay untouched.
        auto stapler = ReadBlock<StaplerData>(target, GetFeatureId());
        stapler.Kind = static_cast<WORD>(item->GetValue());
        return ReadPosition(ticket, stapler.Position) &&
               WriteBlock(target, GetFeatureId(), stapler);
    }
    // The ticket names an option that no item of this model has; the settings keep their kind.
    return false;
}

bool CFeatureStaplerCoreT::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetConfigurator()) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto stapler = ReadBlock<StaplerData>(source, GetFeatureId());
    // The model's item supplies the option's name. For kind 1 the search is for VALUE=1.
    const ConfigItem* item = GetConfigurator()->FindItem(GetFeatureId(), u"VALUE=%d", stapler.Kind);
    if (item) {
        const auto name = ::GetPrintSchemaName(item, !IsPrivateNamespaceOff(GetConfigurator()));
        feature.AppendChild(AddStaples(CPSOption::Create(*ticket, name), stapler.Kind));
        ticket->AppendToRoot(feature);
    }
    // The position is written before the item is tested, so it reaches the ticket even for a kind
    // the model doesn't list; the result is then still false.
    return WritePosition(stapler.Position, ticket) && item;
}

bool CFeatureStaplerCoreT::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetConfigurator()) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    if (!GetProfile()) return false;
    const bool digitPrefix = !IsPrivateNamespaceOff(GetConfigurator());
    // Each item of the profile becomes an option, kind 0 included, which AddStaples() leaves bare.
    for (const ConfigItem* item : GetProfile()->GetItems()) {
        const auto name = ::GetPrintSchemaName(item, digitPrefix);
        feature.AppendChild(
            AddStaples(CPSOption::CreateConstrained(*capabilities, name), item->GetValue()));
    }
    return capabilities->AppendToRoot(feature) && OfferPositions(capabilities);
}

bool CFeatureStaplerCoreT::ConvertDevModeToPrintTicketIfSupported(CPSParser* tested,
                                                                  IDevMode* source,
                                                                  CPSParser* ticket) {
    // The tested ticket only decides whether to write. A request under either name is answered
    // with the feature's own name, as ConvertDevModeToPrintTicket() knows no other.
    if (!tested || !(tested->GetFeature(*GetPrintSchemaName()) || tested->GetFeature(kStapleAll)))
        return false;
    return ConvertDevModeToPrintTicket(source, ticket);
}

// --- Hole punching ---

bool CFeatureHolePunchCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    auto punch = ReadBlock<PunchData>(target, GetFeatureId());
    // The steps depend on each other: a kind or position that can't be converted stops the chain
    // before the block is written.
    return WORDCapConvertPTToWORD(GetConfigurator(), ticket, &punch.Kind, GetFeatureId()) &&
           ReadPosition(ticket, punch.Position) && WriteBlock(target, GetFeatureId(), punch);
}

bool CFeatureHolePunchCoreT::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const auto punch = ReadBlock<PunchData>(source, GetFeatureId());
    // Unlike with stapling, a kind that can't be written keeps the position out of the ticket too.
    return WORDCapConvertWORDToPT(GetConfigurator(), punch.Kind, ticket, GetFeatureId()) &&
           WritePosition(punch.Position, ticket);
}

bool CFeatureHolePunchCoreT::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    return WORDCapGetPC(GetConfigurator(), capabilities, GetFeatureId()) &&
           OfferPositions(capabilities);
}
