// Page part of the document type.
#pragma once

#include "framework/picture_feature.h"

// Offers the document types as pictures in a column without a frame, and takes up no height while
// the settings offer no type.
class CFeatureDocumentType : public CPictureFeature<WORD> {
public:
    using CPictureFeature::CPictureFeature;

    int GetHeight(IDevMode* working) override {
        return GetChoices(working).empty() ? 0 : CPictureFeature::GetHeight(working);
    }

protected:
    bool HasFrame() const override { return false; }
    WORD GetPicture(const WORD& value) const override;
    void OnClicked(WORD code, WORD id, HWND control) override;
};
