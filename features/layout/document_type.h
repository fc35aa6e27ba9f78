// Page part of the document type.
#pragma once

#include "framework/picture_feature.h"

class CFeatureDocumentType : public CPictureFeature<WORD> {
public:
    using CPictureFeature::CPictureFeature;

protected:
    bool HasFrame() const override { return false; }
    WORD GetPicture(const WORD& value) const override;
};
