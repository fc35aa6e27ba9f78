// Data part of the trays that can be added to the printer. One setting holds them all.
#pragma once

#include "framework/feature_core.h"
#include "interfaces/feature_ids.h"

// Each tray is a feature of the model, but only the first one has a setting of its own.
struct OptionalTray {
    DWORD feature;
    LPCWSTR caption;
    LPCWSTR list;
};
inline constexpr OptionalTray kOptionalTrayFeatures[] = {
    {kFeatureOptionalTray, u"OptionalTrayStatic", u"OptionalTrayCombo"},
    {kFeatureOptionalTray2, u"Tray2Static", u"Tray2Combo"},
    {kFeatureOptionalTray3, u"Tray3Static", u"Tray3Combo"},
    {kFeatureOptionalTray4, u"Tray4Static", u"Tray4Combo"},
    {kFeatureOptionalTray5, u"Tray5Static", u"Tray5Combo"},
    {kFeatureOptionalTray6, u"Tray6Static", u"Tray6Combo"},
};

class CFeatureOptionalTrayCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};
