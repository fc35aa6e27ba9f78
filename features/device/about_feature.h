// Base of what the pages about the printer show: it has no setting.
#pragma once

#include "framework/feature.h"

class CAboutFeature : public CFeature {
public:
    using CFeature::CFeature;

    std::u16string Compare(IDevMode*, IDevMode*) override { return {}; }
    bool LoadFromSettings(IDevMode*) override { return false; }
    bool SaveToSettings(IDevMode*) override { return false; }
};
