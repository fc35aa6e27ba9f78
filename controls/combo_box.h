// The list in which most settings are chosen. Each row carries a value, a picture that tells
// whether the value can be chosen, and reports when the mouse rests on it in the open list.
#pragma once

#include <string_view>

#include "controls/control_creation.h"
#include "controls/pictures.h"
#include "interfaces/lists.h"
#include "platform/window_library/control_wrappers.h"

class CHoverHandler;
class IConfigurator;
class IDevMode;

class CComboBoxExt : public CComboBoxExT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    // The user can also type what the list doesn't have.
    HWND CreateEditable(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id);

    int AddItem(std::u16string_view text, LONGLONG data);
    int AddItemWithImage(std::u16string_view text, LONGLONG data, int image);
    void AddItems(const TextList& texts, const ValueList& data);
    // A row for each value of a feature, called as the printer calls it. Earlier rows go.
    void FillWithValues(IConfigurator* configurator, DWORD featureId, const ValueList& values);
    // By alphabet; a text that stands there already isn't added again.
    void InsertItemSorted(COMBOBOXEXITEMW& item);
    // Pictures of the module that rows show in place of their state: icons, or a bitmap cut at
    // that width.
    void SetPictures(SIZE size, std::span<const WORD> icons);
    void SetPictures(int width, WORD bitmap);

    int SelectItemByData(LONGLONG data);   // the row; -1, and no change, when no row has the data
    LONGLONG GetSelectedItemData() const;  // -1 when nothing is selected
    std::u16string GetRowText(int row) const;
    void SetDroppedItemCount(int count);  // 16 from the start

    // Pictures of the rows, by what the settings say to each value. `showLeaf` false leaves out the
    // mark of values that eco printing rules.
    void UpdateItemState(IDevMode* settings, DWORD featureId, int row, LONGLONG value,
                         bool showLeaf = true);
    void UpdateAllItemStates(IDevMode* settings, DWORD featureId, bool showLeaf = true);
    // The chosen row never shows the leaf.
    void UpdateSelectedItemState(IDevMode* settings, DWORD featureId);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    CHoverHandler* m_hoverHandler = nullptr;

private:
    HWND CreateOfKind(DWORD kind, const ControlParent& parent, const ControlDesc& description,
                      const RECT& rect, UINT id);
    void TakePictures(ImageListHolder images);
    void OnDrawItem(const DRAWITEMSTRUCT& item);
    void OnTimer();
    void LeaveRow(UINT row);
    void SetItemImage(int row, int image);

    ImageListHolder m_images;
    int m_closedSelection = -1;  // what was chosen when the list opened never counts as hovered
    bool m_hoverReported = false;
};

class CFComboBox : public CComboBoxExt {
public:
    // Hears of rows of the open list: the row in the high word, the control's id in the low one.
    void SetHoverHandler(CHoverHandler* handler) { m_hoverHandler = handler; }
};

// A value that the list doesn't offer becomes the first one that it does.
void SelectComboItemOrFirst(CComboBoxExt& list, WORD& value);
WORD GetSelectedWord(const CComboBoxExt& list);
