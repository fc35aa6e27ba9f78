// Data part of the numbers of copies: of the job, and of those in colour and in grey.
#pragma once

#include <optional>

#include "framework/feature_core.h"
#include "interfaces/feature_ids.h"

// A job has at least one copy; those in colour, or in grey, can be none.
constexpr int GetMinCopies(DWORD featureId) {
    return featureId == kFeatureCopies ? 1 : 0;
}

class CFeatureCopiesCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
    bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                CPSParser* ticket) override;

private:
    bool IsWholeJob() const { return GetFeatureId() == kFeatureCopies; }
    bool StoreCopies(DWORD id, std::optional<int> copies, IDevMode* target) const;
};
