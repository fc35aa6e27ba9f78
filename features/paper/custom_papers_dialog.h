// The dialog in which the user keeps custom paper sizes: his own, or those of the device.
#pragma once

#include "blocks/paper_blocks.h"
#include "controls/hover_buttons.h"
#include "core/owned_lists.h"
#include "framework/list_editing.h"
#include "framework/value_fields.h"

// The custom papers of the user, or those of the device, as they were read for editing.
struct EditedPapers {
    // Again for each dialog, since other programs store papers too; but not once some couldn't be
    // read: edits are then nowhere else.
    void Load(IConfigurator* configurator);
    // What couldn't be read isn't overwritten: edits then last as long as the sheet.
    bool MayStore() const;

    const bool isOfDevice;
    CustomPaperList list{};
    bool isCut = false;
};

class CCustomPapersDlg : public CListEditingDialog {
public:
    // `current` is chosen first, if the list has it. `defaults` give the size that a first paper
    // starts from.
    CCustomPapersDlg(IConfigurator* configurator, EditedPapers& papers, PaperSizeData& current,
                     IDevMode* defaults);

    // After OK the list is edited and stored, and `current` is the paper chosen in it.
    bool Run();

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;
    void OnHelp() override;

    void ShowEntry(int index) override;
    std::u16string StoreEntry(int index) override;
    int DeleteEntry(int index) override;
    bool AreFieldsChanged() override;

private:
    using LengthField = CValueField<CEditHandlerInchMetric>;

    PaperSizeData ReadFields();
    void ShowInches(bool inches);
    void OnUnit();
    void TurnUpright();
    WORD GetFreeValue() const;

    EditedPapers& m_papers;
    PaperSizeData& m_current;
    const PaperSizeData m_usual;

    std::vector<PaperSizeData> m_entries;
    PaperSizeData m_shown{};  // what the fields said first
    LengthField m_width;
    LengthField m_length;
    CFRadio m_millimetres;
    CFRadio m_inches;
};
