// The previews that show the printer with what is installed on it.
#pragma once

#include <string>

#include "preview/bitmap_picture.h"
#include "preview/installed_options.h"
#include "preview/preview_buffer.h"

namespace PreviewFeature {

// The context must be set: it knows the pictures.
class CPreviewBufferPrinter : public CPreviewBuffer {
public:
    // At the preview rectangle of the printer geometry.
    virtual void CreateInDims(HWND parent, UINT id, const std::u16string& logo);

    void ShowImage(const InstalledOptions& options);
    // The options as the choice under the mouse would make them shine through.
    void ShowImageWithGhost(const InstalledOptions& current, const InstalledOptions& hovered);

    const RECT& GetPictureRect() const { return m_pictureRect; }  // in the preview

protected:
    // False when the model has no picture of these options.
    bool LoadImage(const InstalledOptions& options, CGraphicBitmap& picture) const;

    // At the place of the printer's picture, the key colour left out.
    void DrawPicture(const CGraphicBitmap& picture, int opacity);

private:
    void Show(const InstalledOptions& current, const InstalledOptions* hovered);
    void PlacePicture(SIZE picture);

    RECT m_pictureRect{};
};

// With a band for the printer's name, and a panel for a summary.
class CPreviewBufferPrinterHalcyra : public CPreviewBufferPrinter {
public:
    void CreateInDims(HWND parent, UINT id, const std::u16string& logo) override;
};

// Only the ground of the details of a preset.
class CPreviewBufferHalcyra : public CPreviewBuffer {
public:
    void CreateInDetailDims(HWND parent, UINT id, const std::u16string& logo);
};

}  // namespace PreviewFeature
