#include "features/device/power_save_core.h"

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "printer/model_records.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kNever = Public(u"Off");

}  // namespace

bool CFeaturePowerSaveCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    const std::u16string name = option.GetName().name;
    if (name == kNever.name) return WriteBlock(target, GetFeatureId(), WORD{0});
    if (!GetProfile()) return false;
    for (const ConfigItem* item : GetProfile()->GetItems())
        if (GetPrintSchemaNameText(item, false) == name)
            return WriteBlock(target, GetFeatureId(), static_cast<WORD>(item->GetValue()));
    return false;
}

bool CFeaturePowerSaveCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetConfigurator()) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const WORD delay = ReadBlock<WORD>(source, GetFeatureId());
    if (delay == 0) {
        feature.AppendChild(CPSOption::Create(*ticket, kNever));
        return ticket->AppendToRoot(feature);
    }
    const ConfigItem* item = GetConfigurator()->FindItem(GetFeatureId(), u"VALUE=%d", delay);
    if (!item) return false;
    feature.AppendChild(CPSOption::Create(*ticket, ::GetPrintSchemaName(item, false)));
    return ticket->AppendToRoot(feature);
}

bool CFeaturePowerSaveCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetProfile()) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    feature.OfferOptions({kNever});
    for (const ConfigItem* item : GetProfile()->GetItems()) {
        const CPSOption option =
            CPSOption::CreateConstrained(*capabilities, ::GetPrintSchemaName(item, false));
        AddScoredInt(option, Private(u"PowerSaveID"), item->GetValue());
        feature.AppendChild(option);
    }
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeaturePowerSaveCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const WORD delay = ReadBlock<WORD>(second, GetFeatureId());
    if (delay == ReadBlock<WORD>(first, GetFeatureId())) return {};
    if (delay == 0) return GetOnOffText(false);
    return IsOffered(second, delay) ? DescribeValue(delay) : std::u16string();
}
