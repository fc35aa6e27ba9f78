// Base of the features that show a live picture beside a page's settings.
#pragma once

#include <map>

#include "blocks/paper_blocks.h"
#include "framework/feature.h"
#include "preview/preview_buffer.h"

class CFeaturePreview : public CFeature {
public:
    using CFeature::CFeature;

    // Most of them keep no setting.
    std::u16string Compare(IDevMode*, IDevMode*) override { return {}; }
    bool SaveToSettings(IDevMode*) override { return false; }
    int GetHeight(IDevMode*) override { return 294; }
    void ShowControls(bool show) override;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    static constexpr BYTE kPicture = 11;  // the window of the picture itself

    // Makes the controls of the table at these places of the page, over the picture, which shows
    // through them.
    void CreateOver(const PreviewFeature::CPreviewBuffer& picture,
                    std::initializer_list<RECT> places, COLORREF textColor = 0);
    void PutOver(const PreviewFeature::CPreviewBuffer& picture, HWND control,
                 COLORREF textColor = 0);
    // Of a control over the picture, which keeps it.
    void SetControlFont(BYTE id, PreviewFeature::DrawingHolder font);
    void FitControlFont(BYTE id);  // bold letters, as large as its text and its place allow
    // Over pictures of the printer: its name and, in the model's words, what kind of printer it is.
    void NamePrinter(BYTE nameId, BYTE kindId);
    // The model's word for a paper; papers of the user are named as the user likes.
    std::u16string GetPaperName(const PaperSizeData& paper) const;
    // Behind the tab of another preview there is nothing to draw: who shows it again loads it.
    bool IsHidden() const { return m_isHidden; }

    // Over the picture, in its own pixels.
    virtual void OnMouseMove(WPARAM /*keys*/, POINT) {}
    virtual void OnLButtonDown(WPARAM /*keys*/, POINT) {}
    virtual void OnMouseLeave() {}

private:
    struct Look {
        PreviewFeature::DrawingHolder ground;
        COLORREF textColor;
        PreviewFeature::DrawingHolder font;  // null: the page's
    };
    HBRUSH OnCtlColor(WPARAM context, LPARAM control);
    void OnMouse(UINT message, WPARAM keys, LPARAM point);

    std::map<HWND, Look> m_looks;  // by control
    bool m_isHidden = false;
};

// A line of text in the middle of its place; what is too long ends in dots.
HWND CreateCentredText(CControlOwner& owner, const ControlParent& parent,
                       const ControlDesc& description, const RECT& rect, UINT id);
inline constexpr ControlMaker kCentredText = CreateCentredText;
