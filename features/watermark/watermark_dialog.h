// The dialog in which the user keeps a list of watermarks and chooses that of the document.
#pragma once

#include <vector>

#include "blocks/watermark_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "controls/hover_buttons.h"
#include "controls/hover_list_box.h"
#include "controls/parse_edit.h"
#include "features/watermark/watermark_preview.h"
#include "framework/list_editing.h"
#include "framework/value_fields.h"

class CWatermarkDlg : public CListEditingDialog, public CHoverHandler {
public:
    // The list begins with "no watermark", from which new ones start. `current` is chosen first.
    CWatermarkDlg(IConfigurator* configurator, std::vector<WatermarkData> watermarks,
                  WatermarkData& current, IDevMode& settings);

    // After OK the list is stored, and `current` is the one chosen in it.
    bool Run();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT) override { m_preview.Draw(m_edited); }

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnInitDialog() override;
    bool OnOK() override;
    bool OnCancel() override;
    void OnHelp() override;

    void ShowEntry(int index) override;
    std::u16string StoreEntry(int index) override;
    int DeleteEntry(int index) override;
    bool AreFieldsChanged() override;
    std::u16string GetEntryName(int index) const override;
    Actions GetActions() override;

private:
    void FillLists();
    bool IsPredefined(const WatermarkData& watermark) const;
    std::u16string GetShownText(const WatermarkData& watermark) const;

    // What a click on a button, or on that row of a list, gives.
    WatermarkData GetOffered(UINT id, int row);
    void Take(const WatermarkData& watermark);
    void OnClicked(WORD code, WORD id, HWND);
    void OnChosen(WORD code, WORD id, HWND);
    void OnTyped(WORD code, WORD id, HWND);

    const std::vector<WatermarkData> m_given;
    std::vector<WatermarkData> m_entries;
    int m_ofDocument = 0;      // the entry that the document has
    bool m_isVisitor = false;  // which nobody else has, until the user updates it
    WatermarkData& m_current;
    IDevMode& m_settings;
    const bool m_hasColor;
    WatermarkData m_edited{};  // as the fields say

    CFListBoxEx m_list;
    CFParseEdit m_text;
    CRestrictedSymbolsHandler m_textRule{u"<>"};  // keys have these signs
    CFCheckBox m_firstPage;
    CFRadio m_flat;
    CFRadio m_upright;
    CFRadio m_turned;
    CValueField<CEditHandlerAngle> m_angle;
    CFComboBox m_face;
    CFComboBox m_style;
    CFComboBox m_color;
    CValueField<> m_size;
    CFComboBox m_shade;
    CPreviewWatermark m_preview;
};
