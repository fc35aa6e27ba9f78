// Base of dialogs in which the user keeps a list of named things, such as paper sizes: the list,
// its buttons, and below them the fields that show the chosen entry.
//
// What the user has typed becomes an entry by a button or, at the latest, by OK. The dialog on top
// has the entries and knows the fields; it takes the list over in OnOK, after this one's OnOK.
#pragma once

#include "framework/feature_dialog.h"

class CListEditingDialog : public CFeatureDialog {
public:
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    // Ids in the dialog's table.
    struct Controls {
        BYTE list;
        BYTE add;
        BYTE update;
        BYTE remove;
        BYTE name;
    };
    CListEditingDialog(IConfigurator* configurator, std::u16string_view id,
                       const Controls& controls);

    // --- What the dialog does with an entry, known by its place in the list ---
    virtual void ShowEntry(int index) = 0;  // in the fields; -1: there is none
    // From the fields, over the entry or behind the last one; its name.
    virtual std::u16string StoreEntry(int index) = 0;
    virtual int DeleteEntry(int index) = 0;  // which one is chosen then; -1: none is left
    // Whether the fields say something else than was shown. The name doesn't count.
    virtual bool AreFieldsChanged() = 0;
    // What no other entry may be called: usually the text of its row.
    virtual std::u16string GetEntryName(int index) const;

    // What the buttons can do now.
    struct Actions {
        bool add = false;
        bool update = false;
        bool remove = false;
    };
    virtual Actions GetActions();

    void FillList(const std::vector<std::u16string>& names, int chosen);
    int GetChosen() const;  // -1: none
    void UpdateButtons();
    bool IsListChanged() const { return m_isChanged; }

    bool OnOK() override;
    bool OnCancel() override;

private:
    void Choose(int index);
    void ChooseChanged(int index);
    void Store(int index);
    void OnChoose();
    void OnAdd();
    void OnUpdate();
    void OnDelete();

    const Controls m_controls;
    bool m_isChanged = false;
};
