// Features that are a column of radio buttons beside a picture, in a frame.
#pragma once

#include "framework/picture_feature.h"

class CFeatureRadioCap : public CPictureFeature<WORD> {
public:
    using CPictureFeature::CPictureFeature;

    std::u16string GetControlName(UINT id) const override;

protected:
    WORD GetPicture(const WORD& value) const override;
};

// Its pictures depend on whether whole copies are printed one after the other.
class CFeatureSortOptions : public CFeatureRadioCap {
public:
    using CFeatureRadioCap::CFeatureRadioCap;

protected:
    WORD GetPicture(const WORD& value) const override;
    void ShowValue(IDevMode* settings) override;

private:
    bool m_isCollated = false;
};
