// Base of the features that show a live picture beside a page's settings.
#pragma once

#include <map>

#include "framework/feature.h"
#include "preview/preview_buffer.h"

class CFeaturePreview : public CFeature {
public:
    using CFeature::CFeature;

    // Most of them keep no setting.
    std::u16string Compare(IDevMode*, IDevMode*) override { return {}; }
    bool SaveToSettings(IDevMode*) override { return false; }
    int GetHeight(IDevMode*) override { return 294; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    static constexpr BYTE kPicture = 11;  // the window of the picture itself

    // Makes the controls of the table at these places of the page, over the picture, which shows
    // through them.
    void CreateOver(const PreviewFeature::CPreviewBuffer& picture,
                    std::initializer_list<RECT> places, COLORREF textColour = 0);

    // Over the picture, in its own pixels.
    virtual void OnMouseMove(WPARAM /*keys*/, POINT) {}
    virtual void OnLButtonDown(WPARAM /*keys*/, POINT) {}

private:
    struct Ground {
        PreviewFeature::DrawingHolder brush;
        COLORREF textColour;
    };
    HBRUSH OnCtlColor(WPARAM context, LPARAM control);
    void OnMouse(UINT message, WPARAM keys, LPARAM point);

    std::map<HWND, Ground> m_grounds;  // by control
};

// A line of text in the middle of its place; what is too long ends in dots.
HWND CreateCentredText(CControlOwner& owner, const ControlParent& parent,
                       const ControlDesc& description, const RECT& rect, UINT id);
inline constexpr ControlMaker kCentredText = CreateCentredText;
