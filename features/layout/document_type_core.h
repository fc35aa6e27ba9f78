// Data part of the document type: what quality and colours are to suit.
#pragma once

#include "framework/radio_core.h"

class CFeatureDocumentTypeCore : public CFeatureRadioCapCore {
public:
    using CFeatureRadioCapCore::CFeatureRadioCapCore;

    // Lists all types of the model, also those that other settings exclude now.
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
};
