// Tabs above a page's live pictures, of which one shows at a time.
#pragma once

#include "controls/pictures.h"
#include "controls/tab_control.h"
#include "framework/feature.h"

// The pictures are features of their own, named by the items of this one's description. The tab
// that the user chose is the same on all pages and in all later sheets.
class CTabbedPreviewMngr final : public CFeature {
public:
    using CFeature::CFeature;

    // Tabs are no setting.
    std::u16string Compare(IDevMode*, IDevMode*) override { return {}; }
    int GetHeight(IDevMode*) override { return 306; }
    bool LoadFromSettings(IDevMode* settings) override;  // shows the chosen tab, once
    // The page is left, and shows the chosen tab when it comes back.
    bool SaveToSettings(IDevMode* settings) override;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    void AddTab(std::u16string text, int icon);
    RECT GetPictureArea();
    void AddPreview(std::unique_ptr<IFeature> preview, const RECT& area, IDevMode* working);
    IFeature* ShowTab(int index);
    void OnTabSelChange();

    std::vector<IFeature*> m_previews;  // by tab; the page owns them
    ImageListHolder m_icons;
    CFTabEx m_tabs;
    bool m_isRestored = false;
};
