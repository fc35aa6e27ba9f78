#include "features/paper/paper_source_core.h"

#include <optional>

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
#include "printticket/scored_values.h"
#include "printticket/word_conversion.h"

namespace {

constexpr PSKeyword kDefaultSource = Private(u"PageDefaultSource");
constexpr PSKeyword kDefaultSourceID = Private(u"PageDefaultSourceID");
constexpr PSKeyword kInputBin = Public(u"PageInputBin");
constexpr PSKeyword kInputBinID = Private(u"PageInputBinID");

// Paper types among the input bins are told from sources by this much.
constexpr int kPaperTypeOffset = 272;

bool HasItem(IConfigurator* configurator, DWORD id, int value) {
    return configurator->FindItem(id, u"VALUE=%d", value) != nullptr;
}

// The paper type that the ticket chooses as input bin, if it does. A source can have the same name.
std::optional<WORD> FindPaperTypeBin(IConfigurator* configurator, CPSParser* ticket) {
    if (!HasModelFlag(configurator, kFeaturePaperSource, u"PAPERTYPE")) return {};
    const int bin = GetScoredNumber(ticket->GetOption(kInputBin), kInputBinID).value_or(0);
    if (bin >= kPaperTypeOffset && !HasItem(configurator, kFeaturePaperSource, bin) &&
        HasItem(configurator, kFeaturePaperType, bin - kPaperTypeOffset))
        return static_cast<WORD>(bin - kPaperTypeOffset);
    WORD value = 0;
    if (WORDCapConvertPTToWORD(configurator, ticket, &value, kFeaturePaperSource, &kInputBin) ||
        !WORDCapConvertPTToWORD(configurator, ticket, &value, kFeaturePaperType, &kInputBin))
        return {};
    return value;
}

}  // namespace

bool CFeaturePaperSourceCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    IConfigurator* configurator = GetConfigurator();
    if (!WORDCapConvertPTToDM(configurator, ticket, target, kFeaturePaperSource, &kDefaultSource))
        return false;
    if (const auto type = FindPaperTypeBin(configurator, ticket))
        return WriteBlock(target, kFeaturePaperType, *type);
    // The public feature wins over the private one.
    return WORDCapConvertPTToDM(configurator, ticket, target, kFeaturePaperSource, &kInputBin);
}

// Who chose a bin for its paper means that paper, whatever type the ticket held before.
bool CFeaturePaperTypeCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (ticket && ticket->GetFeature(kDefaultSource))
        if (const auto type = FindPaperTypeBin(GetConfigurator(), ticket))
            return WriteBlock(target, GetFeatureId(), *type);
    return CFeatureCheckComboCore::ConvertPrintTicketToDevMode(ticket, target);
}

bool CFeaturePaperSourceCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    IConfigurator* configurator = GetConfigurator();
    return WORDCapConvertDMToPT(configurator, source, ticket, kFeaturePaperSource,
                                &kDefaultSource) &&
           WORDCapConvertDMToPT(configurator, source, ticket, kFeaturePaperSource, &kInputBin);
}

bool CFeaturePaperSourceCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    IConfigurator* configurator = GetConfigurator();
    if (!WORDCapGetPC(configurator, capabilities, kFeaturePaperSource, source, &kDefaultSource,
                      &kDefaultSourceID))
        return false;
    capabilities->GetFeature(Public(u"JobInputBin")).Remove();
    if (!WORDCapGetPC(configurator, capabilities, kFeaturePaperSource, source, &kInputBin,
                      &kInputBinID))
        return false;
    return !HasModelFlag(u"PAPERTYPE") ||
           AppendValueOptions(configurator, capabilities->GetFeature(kInputBin), kFeaturePaperType,
                              source, &kInputBinID, kPaperTypeOffset);
}
