// Data part of overlays: pages printed over a stored file, or a job that becomes such a file.
#pragma once

#include "framework/feature_core.h"

class CFeatureOverlayCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;
};

// Behind the last backslash.
std::u16string GetFileNameFromPath(std::u16string_view path);
