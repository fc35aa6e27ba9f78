#include "features/layout/document_type.h"

namespace {

// By value: standard, photo, business graphic, CAD, browser.
constexpr WORD kPictures[] = {2003, 2092, 2137, 2138, 2139};

}  // namespace

WORD CFeatureDocumentType::GetPicture(const WORD& value) const {
    return value < std::size(kPictures) ? kPictures[value] : 0;
}
