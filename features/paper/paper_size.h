// The list of paper sizes: papers or envelopes by tabs, then the stored custom papers, and a way to
// edit the user's.
#pragma once

#include <optional>

#include "blocks/paper_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "controls/tab_control.h"
#include "core/owned_lists.h"
#include "features/paper/custom_papers_dialog.h"
#include "framework/feature.h"

class CFeaturePaperSize : public CFeatureOf<PaperSizeData>, public CHoverHandler {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode* working) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool OnCreate(IDevMode* working) override;
    PaperSizeData FitToOffer(PaperSizeData paper, IDevMode* settings) const override;
    void ShowValue(IDevMode* settings) override;

private:
    enum Tab { kPapers, kEnvelopes, kTabCount };

    bool IsStored(const PaperSizeData& paper) const;
    Tab GetTabOf(const PaperSizeData& paper) const;
    void AddRow(const PaperSizeData& paper, std::u16string_view text);
    void ShowTab(Tab tab);
    int FindRow(const PaperSizeData& paper) const;
    void Select(const PaperSizeData& paper);
    void ChooseSelected();
    void EditPapers();
    void OnTab();
    void OnDropDown();
    void OnSelectionChanged();

    CFTabEx m_tabs;
    CFComboBox m_combo;
    bool m_hasTabs = false;
    Tab m_tab = kPapers;
    PaperSizeData m_lastOfTab[kTabCount]{};  // chosen when the tab was left
    std::vector<PaperSizeData> m_rows;       // of the list, without the one that edits

    CustomPaperList m_offered[kTabCount];
    CustomPaperList m_ofDevice;
    EditedPapers m_ofUser{.isOfDevice = false};
    std::optional<PaperSizeData> m_unlisted;  // a custom paper that came with the settings
    std::optional<DWORD> m_editedAt;
};
