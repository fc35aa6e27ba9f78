// Data part of job accounting: the credentials by which the printer counts a job.
#pragma once

#include <optional>

#include "blocks/job_blocks.h"
#include "framework/feature_core.h"

// The administrator's feature shows the same settings, with options of its own in the model, and
// leaves documents to the user's one.
class CFeatureJobAccountingCore : public CFeatureCore {
public:
    CFeatureJobAccountingCore(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    // What the model offers for one way to identify.
    struct Way {
        bool isOffered = false;
        bool hasPermission = false;
    };

    void ReadModel(const ConfigElement& element);
    void ReadOption(const CPSFeature& feature, JobAccountingData& accounting) const;
    std::optional<std::u16string> GetOptionName(WORD mode, WORD permission) const;

    const bool m_isAdmin;
    Way m_ways[2];  // by AccountingMode
    bool m_hasEncryption = false;
    bool m_hasConfirmation = false;
};
