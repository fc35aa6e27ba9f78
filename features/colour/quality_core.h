// Data part of the print quality: one of the model's qualities, and whether to print glossily.
#pragma once

#include "framework/feature_core.h"

class ConfigItem;
class CPSOption;
class CPSParser;

class CFeatureQualityCore : public CFeatureCore {
public:
    CFeatureQualityCore(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    std::u16string NameOf(const ConfigItem& quality) const;
    const ConfigItem* FindQuality(CPSParser& ticket) const;

    const bool m_hasGlossy;
    const bool m_hasOwnNamespace;
};
