#include "features/paper/paper_source_core.h"

#include "blocks/block_access.h"
#include "interfaces/configurator_interface.h"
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

// An input bin that is one of the capabilities' paper types.
bool ReadPaperTypeBin(IConfigurator* configurator, CPSParser* ticket, IDevMode* target) {
    WORD bin = 0;
    if (!WORDCapConvertPTToWORD(configurator, ticket, &bin, kFeaturePaperSource, &kInputBin) ||
        HasItem(configurator, kFeaturePaperSource, bin) ||
        !HasItem(configurator, kFeaturePaperType, bin - kPaperTypeOffset))
        return false;
    return WriteBlock(target, kFeaturePaperType, static_cast<WORD>(bin - kPaperTypeOffset));
}

}  // namespace

bool CFeaturePaperSourceCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    IConfigurator* configurator = GetConfigurator();
    if (!WORDCapConvertPTToDM(configurator, ticket, target, kFeaturePaperSource, &kDefaultSource))
        return false;
    const bool listsPaperTypes = HasModelFlag(u"PAPERTYPE");
    if (listsPaperTypes && ReadPaperTypeBin(configurator, ticket, target)) return true;
    // The public feature wins over the private one.
    if (WORDCapConvertPTToDM(configurator, ticket, target, kFeaturePaperSource, &kInputBin))
        return true;
    return listsPaperTypes &&
           WORDCapConvertPTToDM(configurator, ticket, target, kFeaturePaperType, &kInputBin);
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
