// Further options of a booklet: how it is finished and bound, and the pages on each of its pages.
#pragma once

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "controls/length_rule.h"
#include "features/layout/booklet_finishing.h"
#include "features/layout/layout_flags_core.h"
#include "features/layout/page_border_choice.h"
#include "framework/feature_dialog.h"
#include "framework/value_fields.h"

// What the dialog changes besides the finishing. Its owners let the user undo it.
inline constexpr WORD LayoutOptionsData::*kBookletOptions[] = {
    &LayoutOptionsData::NonReducedBooklet, &LayoutOptionsData::Gutter,
    &LayoutOptionsData::PassRightPage,     &LayoutOptionsData::BookletPagesPerSideIndex,
    &LayoutOptionsData::BookletBorder,     &LayoutOptionsData::BookletPageOrder,
};

class CBookletFoldMethodDlg : public CFeatureDialog, public CHoverHandler {
public:
    enum Control : BYTE {
        kFinishing = 11,
        kGutterCaption,
        kGutter,
        kGutterArrows,
        kGutterRange,
        kFullSize,
        kRightBinding,
        kPages,
        kBorderCaption,
        kBorderList,
        kBorderCheck,
        kPageCountCaption,
        kPageCount,
        kOrderCaption,
        kOrder,
        kFinishingPicture,  // its radio buttons follow
    };

    // The settings tell what is possible. Layout and finishing change when the user presses OK.
    CBookletFoldMethodDlg(IConfigurator* configurator, IDevMode* settings,
                          LayoutOptionsData& layout, WORD& finishing);

    int Show(HWND parent);

    std::u16string GetControlName(UINT id) const override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    void CreateFinishing(const RECT& frame);
    void ShowGutter();
    void ShowPages();
    void ShowPageOrders(WORD order);
    void UpdateStates();

    void OnFinishing(WORD code, WORD id, HWND);
    void OnPagesPerSide();

    const LayoutFlags m_flags;
    IDevMode* const m_settings;
    LayoutOptionsData& m_layout;
    WORD& m_finishing;
    WORD m_chosenFinishing;

    BookletFinishingColumn m_finishingColumn;
    CValueField<CEditHandlerInchMetric> m_gutter;
    CFCheckBox m_fullSize;
    CFCheckBox m_rightBinding;
    PageBorderChoice m_border;
    CFComboBox m_pagesPerSide;
    CFComboBox m_pageOrder;
};
