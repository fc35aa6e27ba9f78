// Page part of eco printing: its type, and below it a list for each setting that it can change.
#pragma once

#include <optional>

#include "blocks/eco_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "features/eco/eco_printing_core.h"
#include "framework/feature.h"

struct EcoList;

class CFeatureEcoPrinting : public CFeatureOf<EcoPrintingData>, public CHoverHandler {
public:
    enum Control : BYTE {
        kTypeCaption = 11,
        kType,
        kDuplexCaption,
        kDuplex,
        kLayoutCaption,
        kLayout,
        kLayoutButton,
        kColorCaption,
        kColor,
        kQualityCaption,
        kQuality,
        kSkipBlanksCaption,
        kSkipBlanks,
        kTonerCaption,
        kToner,
        kPasswordButton,
    };

    CFeatureEcoPrinting(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    void CreateRows(const RECT& area) override;
    bool OnCreate(IDevMode* working) override;
    EcoPrintingData FitToOffer(EcoPrintingData value, IDevMode*) const override;
    void ShowValue(IDevMode* settings) override;

private:
    struct ListRow {
        BYTE id;
        BYTE caption;
        CFComboBox CFeatureEcoPrinting::*list;
        const EcoList& offers;
    };
    static const ListRow kLists[];

    bool CanHaveDetails() const;  // of the layout
    void UpdateLists(IDevMode* settings);
    void UpdatePasswordButton(IDevMode* settings);
    void Take(const EcoPrintingData& eco);

    EcoPrintingData GetOffered(UINT id, int row) const;
    void OnType();
    void OnListChosen(WORD code, WORD id, HWND);
    void OnDuplexDropDown();
    void OnLayoutDropDown();
    void OnLayoutDetails();
    void OnPassword();

    const CFeatureEcoPrintingCore m_core;
    const bool m_hasFoldMethod;
    const bool m_hasBookletFinishing;
    const bool m_hasPassword;
    bool m_hasDuplexUnit = false;
    std::optional<EcoPrintingData> m_printer;  // how the printer saves
    WORD m_finishing = 0;  // of booklets: a setting of its own that is changed here too

    CFComboBox m_type;
    CFComboBox m_duplex;
    CFComboBox m_layout;
    CFComboBox m_color;
    CFComboBox m_quality;
    CFComboBox m_skipBlanks;
    CFComboBox m_toner;
};
