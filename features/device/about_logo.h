// The picture of the printer's make, with its name on it.
#pragma once

#include "features/device/about_feature.h"
#include "preview/bitmap_picture.h"
#include "preview/preview_buffer.h"

class CFeatureAboutLogo : public CAboutFeature {
public:
    enum Control : BYTE { kLogo = 11 };

    CFeatureAboutLogo(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    int GetWidth(IDevMode*) override { return 384; }

protected:
    bool OnCreate(IDevMode* working) override;

private:
    // How the texts lie on the picture, by the model's attribute.
    enum Layout { kAllTexts = 1, kNoTexts = 2, kModelOnly = 3 };

    class CLogoPreview : public PreviewFeature::CFPreviewImpl {
    public:
        PreviewFeature::CGraphicBitmap picture;
        bool isRightAligned = false;

    protected:
        void DoPaint(HDC context) override;
    };

    std::u16string GetPicturePath() const;
    RECT GetLogoRect() const;
    void DrawTexts(SIZE window, HFONT font);

    const bool m_hasVersion;
    int m_layout = kAllTexts;
    CLogoPreview m_logo;
};
