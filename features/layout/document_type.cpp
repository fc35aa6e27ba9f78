#include "features/layout/document_type.h"

namespace {

// By value: standard, photo, business graphic, CAD, browser.
constexpr WORD kPictures[] = {2003, 2092, 2137, 2138, 2139};

}  // namespace

WORD CFeatureDocumentType::GetPicture(const WORD& value) const {
    return value < std::size(kPictures) ? kPictures[value] : 0;
}

// The picture steps on from a chosen type only.
void CFeatureDocumentType::OnClicked(WORD code, WORD id, HWND control) {
    const bool isRadio = !m_column.GetName(id).empty();
    if (isRadio || m_column.Find(m_value) >= 0) CPictureFeature::OnClicked(code, id, control);
}
