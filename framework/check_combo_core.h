// Data part of the features that most settings are: one number, shown as a check box or as a list.
#pragma once

#include <optional>

#include "core/arrays.h"
#include "framework/feature_core.h"

// More than two values need a list; none at all, a check box. Between them the model decides. Page
// and data part must agree, because the two forms are written differently.
bool ShowsAsComboBox(int valueCount, bool checkBoxWanted);
// What the model's attribute CHECKBOX says.
bool IsCheckBoxWanted(IConfigurator* configurator, DWORD featureId);

class CFeatureCheckComboCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

protected:
    virtual bool UseComboBox(IDevMode* settings);

private:
    // Asked once: the values that were offered first count for the core's whole life.
    std::optional<CCoreArrayEx<std::int64_t>> m_offered;
};

// Always a check box.
class CFeatureCheckCore : public CFeatureCheckComboCore {
public:
    using CFeatureCheckComboCore::CFeatureCheckComboCore;

protected:
    bool UseComboBox(IDevMode*) override { return false; }
};
