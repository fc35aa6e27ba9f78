#include "features/layout/copies_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/wide_format.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "settings/states/dev_mode_states.h"

namespace {

constexpr PSKeyword kCopies = Public(u"JobCopiesAllDocuments");
constexpr PSKeyword kOption = Private(u"CopiesSetting");

// The property that holds the copies in colour or in grey.
PSKeyword GetValueProperty(DWORD id) {
    return Private(CPSMap::GetConverter(id)->GetValueName());
}

// DEVMODEs of applications can hold 0, which no document may say of a job.
int ReadJobCopies(IDevMode* settings) {
    return std::max<int>(ReadBlock<WORD>(settings, kFeatureCopies), GetMinCopies(kFeatureCopies));
}

// Copies in colour and in grey share one option. It comes without the property.
CPSOption TakeOption(const CPSFeature& feature, PSKeyword property) {
    CPSOption option = feature.GetOption(kOption);
    if (!option) {
        option = CPSOption::Create(feature.GetParser(), kOption);
        feature.AppendChild(option);
    }
    option.GetScoredProperty(property).Remove();
    return option;
}

// All copies are of the colour mode's kind, so the number of the whole job says the same.
bool FollowColorMode(IDevMode* settings) {
    const auto count = [=](CapabilityType id) { return ReadBlock<WORD>(settings, id); };
    const bool isColor = settings->IsColorOn();
    return count(isColor ? kFeatureColorCopies : kFeatureGrayCopies) == count(kFeatureCopies) &&
           count(isColor ? kFeatureGrayCopies : kFeatureColorCopies) == 0;
}

}  // namespace

bool CFeatureCopiesCore::StoreCopies(DWORD id, std::optional<int> copies, IDevMode* target) const {
    if (!copies || *copies < GetMinCopies(id)) return false;
    return WriteBlock(target, id,
                      static_cast<WORD>(std::min(*copies, GetMaxCopies(GetConfigurator(), id))));
}

bool CFeatureCopiesCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const auto copies = ticket->GetParameterInit(kCopies).GetValue().GetNumber();
    if (!StoreCopies(kFeatureCopies, copies, target)) return false;
    if (IsWholeJob()) return true;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName(), kOption);
    return StoreCopies(GetFeatureId(), GetScoredNumber(option, GetValueProperty(GetFeatureId())),
                       target);
}

bool CFeatureCopiesCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    CPSParameterInit::ReplaceInteger(*ticket, kCopies, ReadJobCopies(source));
    if (IsWholeJob()) return true;

    CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    if (!feature) feature = CPSFeature::Create(*ticket, *GetPrintSchemaName());
    const PSKeyword property = GetValueProperty(GetFeatureId());
    AddScoredInt(TakeOption(feature, property), property, ReadBlock<WORD>(source, GetFeatureId()));
    return ticket->AppendToRoot(feature);
}

bool CFeatureCopiesCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    CPSParameterDef::ReplaceInteger(*capabilities,
                                    {.name = kCopies,
                                     .defaultValue = ReadJobCopies(source),
                                     .maxValue = GetMaxCopies(GetConfigurator(), kFeatureCopies),
                                     .minValue = 1,
                                     .unit = kUnitCopies,
                                     .mandatory = PSMandatory::Unconditional});
    if (IsWholeJob()) return true;

    const PSKeyword name = *GetPrintSchemaName();
    CPSFeature feature = capabilities->GetFeature(name);
    if (!feature) feature = capabilities->RecreateOffer(name);
    const PSKeyword property = GetValueProperty(GetFeatureId());
    const std::u16string parameter = std::u16string(name.name).append(property.name);
    AddScoredParameter(TakeOption(feature, property), property, Private(parameter));
    capabilities->AppendToRoot(feature);
    CPSParameterDef::ReplaceInteger(*capabilities,
                                    {.name = Private(parameter),
                                     .defaultValue = ReadBlock<WORD>(source, GetFeatureId()),
                                     .maxValue = GetMaxCopies(GetConfigurator(), GetFeatureId()),
                                     .minValue = GetFeatureId() == kFeatureColorCopies ? 0 : 1,
                                     .unit = kUnitCopies});
    return true;
}

// Copies also stand in tickets that don't know the feature's name.
bool CFeatureCopiesCore::ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                                CPSParser* ticket) {
    if (!tested || !source || !ticket) return false;
    if (!tested->GetFeature(*GetPrintSchemaName()) && !tested->GetParameterInit(kCopies))
        return false;
    return ConvertDevModeToPrintTicket(source, ticket);
}

std::u16string CFeatureCopiesCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    if (!IsWholeJob() && FollowColorMode(first) && FollowColorMode(second)) return {};
    const WORD copies = ReadBlock<WORD>(second, GetFeatureId());
    if (copies == ReadBlock<WORD>(first, GetFeatureId())) return {};
    return Format(u"%d", copies);
}
