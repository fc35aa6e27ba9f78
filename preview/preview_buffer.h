// A preview: its picture, the ground that the picture is drawn on, and the window that shows it.
#pragma once

#include <string>

#include "platform/window_library/control_wrappers.h"
#include "preview/off_screen_picture.h"

class IConfigurator;

namespace PreviewFeature {

// Where a preview lies in its parent, and in it the place of a caption near its lower edge.
struct PreviewFrame {
    int x;
    int y;
    int cx;
    int cy;
    RECT area;
};
PreviewFrame CalcBottomLabelRect(const RECT& area);

// A window that shows a picture and nothing else, also where windows are mirrored.
class CFPreviewImpl : public CStaticT<CWindowImpl> {
public:
    HWND Create(HWND parent, const RECT& area, UINT id);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    virtual void DoPaint(HDC context) = 0;

private:
    LRESULT OnEraseBackground(WPARAM context, LPARAM);
    void OnPaint(WPARAM context, LPARAM);
};

class CPreviewBuffer : public CGraphicPrimitive {
public:
    CPreviewBuffer() : m_window(*this) {}

    // The ground is one colour with a frame.
    void Create(HWND parent, const PreviewFrame& frame, UINT id, COLORREF fill,
                COLORREF frameColor);
    // The ground is a grey slope with a logo, a picture file, above the caption's place.
    void Create(HWND parent, const PreviewFrame& frame, UINT id, const std::u16string& logo);

    void SetContext(IConfigurator* configurator) { m_configurator = configurator; }
    HWND GetWindow() const { return m_window; }
    // For controls that lie over the preview: the ground under them, in the parent's pixels.
    DrawingHolder CreateGroundBrush(const RECT& control) const;
    bool IsCreated() const { return GetSize().cx != 0; }

protected:
    IConfigurator* GetConfigurator() const { return m_configurator; }
    CGraphicPrimitive& GetGround() { return m_ground; }
    void RestoreGround();  // takes away what was drawn
    // Bands of the ground, in the preview's own pixels.
    void DrawHeaderBand(const RECT& band);
    void DrawPanel(const RECT& panel);
    void Invalidate(const RECT& area) const;  // in the preview's own pixels

private:
    class CFPreview final : public CFPreviewImpl {
    public:
        explicit CFPreview(CPreviewBuffer& buffer) : m_buffer(buffer) {}

    protected:
        void DoPaint(HDC context) override;

    private:
        CPreviewBuffer& m_buffer;
    };

    void CreatePictures(HWND parent, const PreviewFrame& frame, UINT id);

    void DrawBevelled(const RECT& area, const COLORREF (&rim)[2], const COLORREF (&inside)[2]);

    CGraphicPrimitive m_ground;
    CFPreview m_window;
    IConfigurator* m_configurator = nullptr;
    POINT m_corner{};  // in the parent
};

}  // namespace PreviewFeature
