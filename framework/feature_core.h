// Base of the data parts of features: what a setting is in tickets, in capabilities and in words.
//
// A core is made for one conversion or comparison and keeps no settings. All of them are made from
// a configurator and a feature id.
#pragma once

#include "interfaces/feature_core_interface.h"
#include "printer/feature_description.h"

class CPSFeature;
class ConfigElement;
struct PSKeyword;

// What the model says of a feature; null, or false, when it doesn't offer it. Page and data parts
// ask here.
const ConfigElement* GetModelElement(IConfigurator* configurator, DWORD featureId);
bool HasModelFlag(IConfigurator* configurator, DWORD featureId, std::u16string_view attribute);
bool IsModelElementOn(IConfigurator* configurator, DWORD featureId);

class CFeatureCore : public CFeatureDescriptor, public IFeatureCore {
public:
    // The description is that of the feature's name.
    CFeatureCore(IConfigurator* configurator, DWORD featureId);

    DWORD GetFeatureId() const { return m_featureId; }

    // As they stand here: a feature that documents don't know and that never differs.
    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
    bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                CPSParser* ticket) override;

protected:
    // The feature's name in documents, or null.
    const PSKeyword* GetPrintSchemaName() const;
    // Takes this feature out of the document and makes an empty one, which stands nowhere yet. Only
    // for features that have a name in documents.
    CPSFeature RecreatePSFeature(CPSParser* ticket) const;
    // The same for capabilities: with the feature's display name and one option to be picked.
    CPSFeature RecreatePSOffer(CPSParser* capabilities) const;

    const ConfigElement* GetProfile() const {
        return GetModelElement(GetConfigurator(), m_featureId);
    }
    bool HasModelFlag(std::u16string_view attribute) const {
        return ::HasModelFlag(GetConfigurator(), m_featureId, attribute);
    }

    // Words for Compare.
    bool IsOffered(IDevMode* settings, LONGLONG value) const;
    std::u16string DescribeValue(LONGLONG value) const;
    std::u16string GetOnOffText(bool on) const;
    std::u16string DescribeMissingValue() const;  // for one that isn't offered

private:
    const DWORD m_featureId;
};
