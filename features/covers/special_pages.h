// Covers, sheets put between the pages, and pages on other paper: a list of them, and an editor
// below it for the next one or the chosen one.
//
// The settings always hold what the list shows. The editor holds what Add or Change would put
// there; it is tried on a copy of the settings, so that looking for a paper changes nothing.
#pragma once

#include <array>

#include "blocks/cover_blocks.h"
#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "controls/edit_rules.h"
#include "controls/parse_edit.h"
#include "core/dev_mode_holder.h"
#include "features/covers/special_pages_list.h"
#include "framework/feature.h"
#include "framework/picture_column.h"

class CFeatureSpecialPages : public CFeature {
public:
    CFeatureSpecialPages(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    std::u16string GetControlName(UINT id) const override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnCreate(IDevMode* working) override;

private:
    using Row = SpecialPagesList::Row;

    enum : BYTE {
        kList = 11,
        kUp,
        kDown,
        kAdd,
        kUpdate,
        kDelete,
        kReset,
        kKindFrame,
        kKind,
        kBefore,
        kAfter,
        kInsertPages,
        kInsertExample,
        kExceptionCaption,
        kExceptionPages,
        kExceptionExample,
        kPaperFrame,
        kSourceCaption,
        kSource,
        kTypeCaption,
        kType,
        kOptionFrame,
        kDuplexFrame,
        // Pictures, with the ids of their radio buttons behind them.
        kCovers = 40,
        kOptions = 60,
        kDuplex = 80,
        kEnd = 100,
    };

    struct Kind {
        PageKind kind;
        LPCWSTR name;
        DWORD source;  // by these ids the settings try its paper
        DWORD type;
    };
    static const Kind kKinds[3];  // as the editor lists them
    static const Kind& FindKind(PageKind kind);

    // Radio buttons beside a picture.
    struct Column {
        BYTE id;
        PictureColumn CFeatureSpecialPages::*column;
        CapabilityType feature;  // whose values it offers
        PageKind kind;
        DWORD tried;  // by this id the settings try them
    };
    static const Column kColumns[3];

    // --- special_pages.cpp: controls, and the list in its window ---
    std::vector<PictureColumn::Choice> GetChoices(const Column& column, IDevMode* working) const;
    void CreateColumn(const Column& column, IDevMode* working);
    void CreateLowestFrames(RECT area);
    void FillList();
    void FitColumns(const std::array<int, 3>& textWidths);
    std::array<std::u16string, 3> DescribeRow(const Row& row) const;  // a text for each column
    std::u16string DescribePages(const Row& row) const;
    std::u16string DescribePaper(const Row& row) const;
    int GetSelectedIndex() const;
    std::optional<Row> GetSelectedRow() const;
    void SelectRow(const std::optional<Row>& row);

    // --- special_pages_editor.cpp: from the editor to records and back ---
    PageKind GetKind() const;
    InsertRecord ReadInsert() const;        // of page 0
    ExceptionRecord ReadException() const;  // of no page
    CoverPageData ReadCover() const;
    std::vector<PageRange> ReadPages() const;
    void ShowKind(PageKind kind);
    void ShowPaper(WORD source, WORD type);
    void ShowInsert(const InsertRecord& insert);
    void ShowException(const ExceptionRecord& exception);
    void ShowCover(const CoverPageData& cover);
    void ShowSelectedPage();
    bool IsAtSelectedPages() const;
    bool CanAdd() const;
    bool CanUpdate() const;
    void UpdateButtons();

    // --- special_pages_panels.cpp: what shows, and what the settings allow ---
    CoverPageData GetUnusedCover() const;
    SpecialPagesData ReadTriedPage() const;
    CDevModeHolder CopyWithTriedPage() const;
    CDevModeHolder MakeTrial() const;
    void FitToSettings();
    WORD FindFreeValue(const Column& column, IDevMode* trial) const;
    bool CompleteCover();
    WORD FindKindPicture() const;
    bool CanEdit() const;
    std::vector<BYTE> GetRadios(const Column& column) const;
    void ShowPanels();
    void UpdateColumn(const Column& column, IDevMode* trial);
    void UpdateLists(IDevMode* trial);
    void UpdateEditor();

    // --- special_pages_commands.cpp: what the user does ---
    void OnAdd();
    void OnUpdate();
    void OnDelete();
    void OnReset();
    void OnMove(WORD code, WORD id, HWND);
    void OnRowChanged();
    void OnChosen();
    void OnDropDown(WORD code, WORD id, HWND);
    void OnPlaceChosen(WORD code, WORD id, HWND);
    void OnColumnClicked(WORD code, WORD id, HWND);
    void Commit(const std::optional<Row>& selected);

    SpecialPagesList m_pages;
    std::vector<Row> m_rows;  // as the window shows them
    bool m_isFilling = false;

    CFComboBox m_kind;
    PageKind m_shownKind{};  // whose panels show
    CFRadio m_before;
    CFRadio m_after;
    CFParseEdit m_insertPages;
    CFParseEdit m_exceptionPages;
    CPageRangeHandler m_pageRule;
    CFComboBox m_source;
    CFComboBox m_type;

    PictureColumn m_covers;
    PictureColumn m_options;
    PictureColumn m_duplex;
    CoverPageData m_cover{};     // as the editor has it; its paper stands in the lists
    bool m_isCoverFree = false;  // the editor's
    bool m_isAnyCoverFree = false;
    WORD m_duplexMode = kDuplexOff;
};
