// The preview of the colour adjustment: a picture as it prints with the present settings, alone or
// below another one to compare it with.
#pragma once

#include <string>

#include "blocks/colour_blocks.h"
#include "preview/adjustment_geometry.h"
#include "preview/bitmap_picture.h"
#include "preview/pixels.h"
#include "preview/preview_buffer.h"

class IDevMode;

namespace PreviewFeature {

struct AdjustmentSettings {
    AdjustmentLevelsData levels;  // Mode 0: the picture is grey
    ColorMatchingData matching;
};
AdjustmentSettings ReadAdjustmentSettings(IDevMode& settings);

class CAdjPreviewBuffer : public CPreviewBuffer {
public:
    ~CAdjPreviewBuffer() override;

    // Above the two pictures of the comparison. The font is taken over in bold.
    void SetCaptions(std::u16string_view upper, std::u16string_view lower, HFONT font);
    CAdjPreviewDims& GetDims() { return m_dims; }
    // At the preview rectangle of the geometry, which is calculated before.
    void CreateInDims(HWND parent, UINT id, COLORREF fill);

    // Computes the adjusted picture anew; false when nothing about it has changed.
    bool Update(const AdjustmentSettings& next, IDevMode& settings);
    void RefreshImage();          // shows the adjusted picture
    void DrawComparison();        // below the one last shown alone, or else the original
    void MoveImage(POINT delta);  // only where the picture is larger than its pane

    // The user's own picture, remembered for this printer, or the driver's. Both show at the next
    // update. False for a file that is no picture.
    bool ImportImage(const std::u16string& path);
    void ReturnToDefaultImage();
    bool IsDefaultPicture() const { return m_isDefaultPicture; }

    const RECT& GetPictureRect() const { return m_pictureRect; }  // inside the preview

private:
    void LoadChosenImage();
    bool LoadImage(const std::u16string& path);
    void MatchColors(IDevMode& settings);
    void StopProofing();
    void DrawImage();
    void DrawArrows();

    CAdjPreviewDims m_dims;
    AdjustmentSettings m_settings{};
    Pixels m_source;   // as loaded
    Pixels m_matched;  // as the colour library has it; empty without
    Pixels m_adjusted;
    CGraphicPrimitive m_picture;  // what was last shown alone
    bool m_isDefaultPicture = true;

    RECT m_pictureRect{};
    POINT m_offset{};  // of the part that is shown
    SIZE m_hidden{};   // by how much the picture is larger than its pane

    std::u16string m_upperCaption;
    std::u16string m_lowerCaption;
    DrawingHolder m_captionFont;
    HDC m_printerContext = nullptr;
};

}  // namespace PreviewFeature
