// The page layout: one page a side, several, a poster or a booklet. What belongs to each of these
// types stands in the same place, and shows while the type is chosen.
#pragma once

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "features/layout/booklet_finishing.h"
#include "features/layout/layout_flags_core.h"
#include "features/layout/layout_items_core.h"
#include "features/layout/page_border_choice.h"
#include "framework/feature.h"
#include "framework/value_fields.h"

class CFeatureLayoutOptions : public CFeatureOf<LayoutOptionsData>, public CHoverHandler {
public:
    // Ids of the controls, without the feature's index.
    enum : BYTE {
        kFrame = 11,
        kTypeCaption,
        kType,
        kBorderCaption,
        kBorderList,
        kBorderCheck,
        // Several pages a side
        kPageCountCaption,
        kPageCount,
        kOrderCaption,
        kOrder,
        // Poster
        kPosterCaption,
        kPoster,
        kOverlapCaption,
        kOverlap,
        kOverlapArrows,
        kOverlapRange,
        // Booklet
        kFoldCaption,
        kFold,
        kSheets,
        kSheetsArrows,
        kSheetsRange,
        kFoldPicture,
        kUndo,
        kOptions,
        // Booklet that the application has arranged
        kFinishingCaption,
        kFinishingPicture,  // the column gives its radio buttons the next ids
        kFirstFinishing,
        kSecondFinishing,
        kLastFinishing,
    };

    CFeatureLayoutOptions(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode*) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;
    std::u16string GetControlName(UINT id) const override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnCreate(IDevMode* working) override;
    LayoutOptionsData FitToOffer(LayoutOptionsData value, IDevMode* settings) const override;
    void ShowValue(IDevMode* settings) override;

private:
    // Lists that show and change one field of the value each.
    struct ListField {
        BYTE id;
        CFComboBox CFeatureLayoutOptions::*list;
        WORD LayoutOptionsData::*field;
    };
    static const ListField kLists[];

    LayoutItems GetTypes() const;
    bool HasBorder(WORD type) const;
    void FillLists();
    void CreatePictures(IDevMode* working);

    // What is chosen, in the controls. A choice that isn't offered becomes the first one that is.
    void ShowChoices();
    void ShowNumbers();
    void ShowPictures();
    void ShowRows();
    void EnableRows();
    bool HasNewOptions() const;

    LayoutOptionsData GetOffered(UINT id, int row) const;
    void Take(const LayoutOptionsData& value);
    void OnTypeDropDown();
    void OnListChosen(WORD, WORD id, HWND);
    void OnBorderClicked();
    void OnOverlap();
    void OnSheets();
    void OnFinishing(WORD, WORD id, HWND);
    void OnUndo();
    void OnOptions();

    const LayoutFlags m_flags;
    WORD m_orientation = 0;
    WORD m_finishing = 0;  // of booklets: a setting of its own that is changed here too

    // What the options of booklets were before the user changed them.
    LayoutOptionsData m_loadedValue{};
    WORD m_loadedFinishing = 0;

    CFComboBox m_type;
    PageBorderChoice m_border;
    CFComboBox m_pagesPerSide;
    CFComboBox m_pageOrder;
    CFComboBox m_poster;
    CValueField<CEditHandlerInchMetric> m_overlap;
    CFComboBox m_fold;
    CValueField<> m_sheets;
    CFBlinkIcon m_foldPicture;
    BookletFinishingColumn m_finishingColumn;
};
