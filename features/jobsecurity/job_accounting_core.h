// Data part of job accounting: the credentials by which the printer counts a job.
#pragma once

#include <optional>

#include "blocks/job_blocks.h"
#include "framework/feature_core.h"

// What the model offers for accounting.
struct AccountingOffer {
    explicit AccountingOffer(const ConfigElement* model);  // null: nothing

    // A way to identify, by AccountingMode.
    struct Way {
        bool isOffered = false;
        bool hasPermission = false;
    };
    Way ways[2];
    bool hasEncryption = false;
    bool hasConfirmation = false;
};

// The administrator's feature shows the same settings, with options of its own in the model, and
// leaves documents to the user's one.
class CFeatureJobAccountingCoreT : public CFeatureCore {
public:
    CFeatureJobAccountingCoreT(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    void ReadOption(const CPSFeature& feature, JobAccountingData& accounting) const;
    std::optional<std::u16string> GetOptionName(WORD mode, WORD permission) const;

    const bool m_isAdmin;
    const AccountingOffer m_offer;
};
