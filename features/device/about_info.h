// The printer's name, the driver's version and the legal notice.
#pragma once

#include "features/device/about_feature.h"

// The version with the day on which it was built, in the user's way of writing days. The texts are
// those of the feature "AboutInfo", which `texts` must be.
std::u16string DescribeVersion(const CFeatureDescriptor& texts);

class CFeatureAboutInfo : public CAboutFeature {
public:
    using CAboutFeature::CAboutFeature;

    int GetHeight(IDevMode*) override { return 32; }

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
};
