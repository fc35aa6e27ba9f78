// What documents and change texts say of jobs that the printer keeps. Print hold, and print mode,
// which knows boxes too, write the same part of a ticket.
#pragma once

#include "blocks/job_blocks.h"
#include "framework/feature_core.h"
#include "printticket/ps_names.h"

class ChangeText;
class CPSOption;

// How many characters a job's password has. What the record couldn't hold is never asked for.
struct PasswordLength {
    int least;
    int most;
};
PasswordLength GetJobPasswordLength(IConfigurator* configurator, DWORD featureId);

constexpr bool IsKeptInBox(WORD kind) {
    return kind == kJobStore || kind == kJobStorePrint;
}

// How the option of a kind is called whose job also stays on the printer's disk; empty for kinds
// that can't.
PSKeyword GetStoreKeyword(WORD kind);

// In all fields, also those that their kind doesn't use.
bool IsSameJob(const PrintModeData& a, const PrintModeData& b);

// Both blocks are read and written as the larger one. For print hold the box counts as zero.
//
// No detail of a job makes a conversion give up: nobody would hear of it, and a job that is left
// out of settings or ticket prints at once, for all to see.
class CJobRetentionCore : public CFeatureCore {
public:
    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

protected:
    // The controls whose texts name the fields.
    struct Labels {
        std::u16string_view jobName;
        std::u16string_view userName;
    };
    CJobRetentionCore(IConfigurator* configurator, DWORD featureId, Labels labels)
        : CFeatureCore(configurator, featureId), m_labels(labels) {}

    virtual bool HasPassword(WORD kind) const = 0;
    virtual bool IsKnown(IDevMode* settings, WORD kind) const = 0;

    // --- What only one of the features says ---
    // Options of jobs that are also stored have names of their own.
    virtual void ReadMore(const CPSFeature& feature, bool isStored, PrintModeData& job) const = 0;
    virtual PSKeyword GetOptionName(const PrintModeData& job) const;
    virtual void WriteMore(const CPSFeature&, const CPSOption&, const PrintModeData&) const {}
    virtual void OfferKind(const CPSFeature& feature, WORD kind, const PrintModeData& job) const;
    virtual void OfferMore(const CPSFeature&) const {}
    virtual void DescribeStoring(ChangeText& text, const PrintModeData& old,
                                 const PrintModeData& now) const = 0;

    static bool NamesPassword(const CPSOption& option);
    // The option of a kind, with a parameter for each of its texts.
    CPSOption CreateOffer(CPSParser& capabilities, PSKeyword name, WORD kind) const;

private:
    const Labels m_labels;
};
