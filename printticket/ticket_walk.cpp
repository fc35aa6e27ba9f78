#include "printticket/ticket_walk.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/feature_core_interface.h"
#include "printticket/ps_document.h"

namespace {

// Second front ends: the first one writes the setting.
constexpr DWORD kSecondFrontEnds[] = {kFeatureStapler2, kFeatureHolePunching2};

constexpr DWORD kInstalledOptions[] = {kFeatureOptionalTray, kFeatureOptionalInnerOutputBin};

template <std::size_t count>
bool IsIn(const DWORD (&ids)[count], DWORD id) {
    return std::find(ids, ids + count, id) != ids + count;
}

bool IsConvertibleFeature(IConfigurator* configurator, IDevMode* settings, DWORD id) {
    if (!configurator->GetFeatureNode(id)) {
        // What every ticket has to say, whatever the model.
        if (id == kFeatureColorMode) return true;
        return id == kFeatureCollate && settings && settings->GetDevModePtr() &&
               settings->GetDevModePtr()->dmCollate != 0;
    }
    // The layout writes the finishing of booklets too.
    if (id == kFeatureBookletFinishing) return !configurator->GetFeatureNode(kFeatureLayoutOptions);
    return !IsIn(kSecondFrontEnds, id);
}

template <class Conversion>
void ForEachFeature(IConfigurator* configurator, IDevMode* settings, TicketScope scope,
                    Conversion convert) {
    const bool hasOwnNamespace = !IsPrivateNamespaceOff(configurator);
    const bool skipsOptions = hasOwnNamespace && scope == TicketScope::Conversion;
    for (DWORD id = 1; id <= kLastSettingId; ++id) {
        if (!IsConvertibleFeature(configurator, settings, id)) continue;
        if (skipsOptions && IsIn(kInstalledOptions, id)) continue;
        if (const auto core = CreateFeatureCore(configurator, id)) convert(*core);
    }
}

}  // namespace

void ReadPrintTicketFeatures(IConfigurator* configurator, CPSParser& ticket, IDevMode* target,
                             TicketScope scope) {
    // While a job must print in grey, its colours are written in another way. So the ticket says
    // first whether this one still must.
    if (configurator->GetFeatureNode(kFeatureGrayscaleAlways) &&
        ReadBlock<WORD>(target, kFeatureGrayscaleAlways) != 0)
        if (const auto core = CreateFeatureCore(configurator, kFeatureGrayscaleAlways))
            core->ConvertPrintTicketToDevMode(&ticket, target);
    ForEachFeature(configurator, target, scope,
                   [&](IFeatureCore& core) { core.ConvertPrintTicketToDevMode(&ticket, target); });
}

void WriteFeatures(IConfigurator* configurator, IDevMode* source, CPSParser& ticket,
                   TicketScope scope) {
    ForEachFeature(configurator, source, scope,
                   [&](IFeatureCore& core) { core.ConvertDevModeToPrintTicket(source, &ticket); });
}

void WriteCapabilities(IConfigurator* configurator, IDevMode* source, CPSParser& capabilities) {
    ForEachFeature(configurator, source, TicketScope::Conversion,
                   [&](IFeatureCore& core) { core.GetPrintCapabilities(source, &capabilities); });
}
