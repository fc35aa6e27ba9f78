#include "features/colour/colour_levels_core.h"

#include <algorithm>
#include <optional>

#include "blocks/block_access.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kAuto = Private(u"Auto");  // all levels in the middle
constexpr PSKeyword kManual = Private(u"Manual");

// Rows of kColorLevels: yellow to blue is told before magenta to green.
constexpr int kOrderInWords[] = {0, 1, 2, 3, 5, 4};
static_assert(std::size(kOrderInWords) == std::size(kColorLevels));

}  // namespace

bool CFeatureAdjustmentLevelsCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                               IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    const bool isManual = option.GetName().name == kManual.name;
    auto levels = ReadBlock<AdjustmentLevelsData>(target, GetFeatureId());
    for (const ColorLevel& level : kColorLevels) {
        // A level that the ticket doesn't give stays as it is.
        const std::optional<int> given =
            isManual ? GetScoredNumber(option, level.property) : kNeutralLevel;
        if (given) levels.*level.field = static_cast<WORD>(std::clamp<int>(*given, 0, kMaxLevel));
    }
    return WriteBlock(target, GetFeatureId(), levels);
}

bool CFeatureAdjustmentLevelsCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                               CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const CPSOption option = CPSOption::Create(*ticket, kManual);
    const auto levels = ReadBlock<AdjustmentLevelsData>(source, GetFeatureId());
    for (const ColorLevel& level : kColorLevels)
        AddScoredInt(option, level.property, levels.*level.field);
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

bool CFeatureAdjustmentLevelsCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    feature.OfferOptions({kAuto});
    const CPSOption manual = CPSOption::CreateConstrained(*capabilities, kManual);
    for (const ColorLevel& level : kColorLevels)
        AddScoredParameter(manual, level.property, level.parameter);
    feature.AppendChild(manual);
    if (!capabilities->AppendToRoot(feature)) return false;
    for (const ColorLevel& level : kColorLevels)
        CPSParameterDef::ReplaceInteger(
            *capabilities, {level.parameter, kNeutralLevel, kMaxLevel, 0, kUnitPercent});
    return true;
}

std::u16string CFeatureAdjustmentLevelsCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<AdjustmentLevelsData>(first, GetFeatureId());
    const auto now = ReadBlock<AdjustmentLevelsData>(second, GetFeatureId());
    ChangeText text;
    for (const int row : kOrderInWords) {
        const ColorLevel& level = kColorLevels[row];
        if (now.*level.field != old.*level.field)
            text.Add(GetControlText(level.control) + Format(u" %d", now.*level.field));
    }
    return text.Text();
}
