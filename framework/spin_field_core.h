// Data part of the features that are a number typed or stepped by the user.
#pragma once

#include <optional>

#include "framework/feature_core.h"

class CFeatureSpinEditCoreT : public CFeatureCore {
public:
    CFeatureSpinEditCoreT(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

    // The number as the user sees it; nothing when the settings don't hold it.
    virtual std::optional<int> ReadValue(IDevMode* settings) const;
    virtual bool StoreValue(IDevMode* settings, int value) const;

    int GetMinimum() const { return m_minimum; }
    virtual int GetMaximum(IDevMode*) const { return m_maximum; }

private:
    int m_minimum;
    int m_maximum;
};

// Shown in megabytes, kept in kilobytes, and limited by what the model can have.
class CFeatureAvailableMemoryCore : public CFeatureSpinEditCoreT {
public:
    using CFeatureSpinEditCoreT::CFeatureSpinEditCoreT;

    std::optional<int> ReadValue(IDevMode* settings) const override;
    bool StoreValue(IDevMode* settings, int value) const override;
    int GetMaximum(IDevMode* settings) const override;
};
