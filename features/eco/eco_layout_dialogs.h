// Details of the layout with which eco printing saves paper: of several pages a side, and of
// booklets. They are named as those of the page layout.
#pragma once

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "controls/status_icon.h"
#include "features/layout/layout_flags_core.h"
#include "features/layout/page_border_choice.h"
#include "framework/feature_dialog.h"
#include "framework/value_fields.h"

// What both have in common. The layout changes when the user presses OK.
class CEcoDetailsDialog : public CFeatureDialog {
public:
    bool Run(HWND parent);

protected:
    // Names of controls in the description of eco printing.
    struct Titles {
        std::u16string_view dialog;
        std::u16string_view frame;
    };
    CEcoDetailsDialog(IConfigurator* configurator, const Titles& titles, IDevMode* settings,
                      LayoutOptionsData& layout);

    static constexpr BYTE kFrame = 11;

    virtual int GetHeight() const = 0;  // dialog units
    bool OnInitDialog() override;

    const LayoutFlags m_flags;
    IDevMode* const m_settings;
    LayoutOptionsData& m_layout;

private:
    const Titles m_titles;
};

class CEcoLayoutDialog : public CEcoDetailsDialog {
public:
    enum Control : BYTE { kBorderCaption = 12, kBorderList, kBorderCheck, kOrderCaption, kOrder };

    CEcoLayoutDialog(IConfigurator* configurator, IDevMode* settings, LayoutOptionsData& layout);

protected:
    std::span<const SettingRow> GetRows() const override;
    int GetHeight() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    PageBorderChoice m_border;
    CFComboBox m_pageOrder;
};

class CEcoBookletDialog : public CEcoDetailsDialog, public CHoverHandler {
public:
    enum Control : BYTE {
        kFoldCaption = 12,
        kFold,
        kPicture,
        kSheets,
        kSheetsArrows,
        kSheetsRange,
        kUndo,
        kOptions,
    };

    // The finishing of booklets is a setting of its own.
    CEcoBookletDialog(IConfigurator* configurator, IDevMode* settings, LayoutOptionsData& layout,
                      bool hasFinishing, WORD& finishing);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    int GetHeight() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    void CreatePicture();
    void TakeFold();
    void ShowFold();
    void ShowUndo();
    void OnFold();
    void OnUndo();
    void OnOptions();

    const bool m_hasFinishing;
    WORD& m_finishing;
    LayoutOptionsData m_changed;
    WORD m_changedFinishing;

    CFComboBox m_fold;
    CValueField<> m_sheets;
    CFBlinkIcon m_picture;
};
