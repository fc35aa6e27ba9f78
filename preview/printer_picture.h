// The previews that show the printer with what is installed on it.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "preview/bitmap_picture.h"
#include "preview/installed_options.h"
#include "preview/preview_buffer.h"
#include "preview/printer_geometry.h"

namespace PreviewFeature {

// The context must be set: it knows the pictures.
class CPreviewBufferPrinter : public CPreviewBuffer {
public:
    CPrnPreviewDims& GetDims() { return m_dims; }
    // At the preview rectangle of the geometry, which is calculated before.
    virtual void CreateInDims(HWND parent, UINT id, const std::u16string& logo);

    // A picture of the printer's size that shows one part of it.
    struct Part {
        const CGraphicBitmap* picture;
        int opacity = 100;

        bool operator==(const Part&) const = default;
    };
    void ShowImage(const InstalledOptions& options, std::span<const Part> parts = {});
    // The options as the choice under the mouse would make them shine through.
    void ShowImageWithGhost(const InstalledOptions& current, const InstalledOptions& hovered);

    // The pixel of the picture's file that a point of the preview shows; none beside the picture.
    std::optional<POINT> FindPixel(POINT point) const;

private:
    // False when the model has no picture of these options.
    bool LoadImage(const InstalledOptions& options, CGraphicBitmap& picture) const;
    void PlacePicture(SIZE picture);
    // Without the key colour.
    void DrawPicture(const CGraphicBitmap& picture, int opacity, std::span<const Part> parts = {});

    CPrnPreviewDims m_dims;
    struct Shown {
        InstalledOptions options;
        std::vector<Part> parts;

        bool operator==(const Shown&) const = default;
    };
    std::optional<Shown> m_shown;  // without a ghost
    SIZE m_pictureSize{};          // its own
    RECT m_pictureRect{};          // in the preview
};

// With a band for the printer's name, and a panel for a summary.
class CPreviewBufferPrinterHalcyra : public CPreviewBufferPrinter {
public:
    void CreateInDims(HWND parent, UINT id, const std::u16string& logo) override;
};

// Only the ground of the details of a preset.
class CPreviewBufferHalcyra : public CPreviewBuffer {
public:
    CPresetDetailPreviewDims& GetDims() { return m_dims; }
    // At the preview rectangle of the geometry, which is calculated before.
    void CreateInDetailDims(HWND parent, UINT id, const std::u16string& logo);

private:
    CPresetDetailPreviewDims m_dims;
};

}  // namespace PreviewFeature
