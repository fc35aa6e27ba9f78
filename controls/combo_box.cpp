#include "controls/combo_box.h"

#include <algorithm>
#include <utility>

#include "controls/control_interfaces.h"
#include "core/arrays.h"
#include "core/owned_lists.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/wide_string.h"
#include "platform/text/wide_text.h"
#include "platform/windows/screen.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"

namespace {

constexpr int kRowsShown = 16;
constexpr UINT_PTR kHoverTimer = 1;

// Pictures of the rows, in this order in the image list.
constexpr SIZE kStateSize = {20, 16};
constexpr WORD kStateIcons[] = {kRefusedIcon, kChangesOthersIcon, kEcoLeafIcon};
enum StateImage { kNone = -1, kRefused, kChangesOthers, kLeaf };

StateImage ImageOf(IDevMode* settings, DWORD featureId, LONGLONG value) {
    switch (settings ? settings->TryFeatureValue(featureId, value, nullptr) : kValueFree) {
        case kValueChangesOthers:
            return kChangesOthers;
        case kValueRefused:
            return kRefused;
        case kValueRuledByEco:
            return kLeaf;
    }
    return kNone;
}

}  // namespace

HWND CComboBoxExt::Create(const ControlParent& parent, const ControlDesc& description,
                          const RECT& rect, UINT id) {
    return CreateOfKind(CBS_DROPDOWNLIST, parent, description, rect, id);
}

HWND CComboBoxExt::CreateEditable(const ControlParent& parent, const ControlDesc& description,
                                  const RECT& rect, UINT id) {
    return CreateOfKind(CBS_DROPDOWN, parent, description, rect, id);
}

HWND CComboBoxExt::CreateOfKind(DWORD kind, const ControlParent& parent,
                                const ControlDesc& description, const RECT& rect, UINT id) {
    const ControlStyle style{u"ComboBoxEx32", WS_CHILD | WS_VISIBLE | WS_TABSTOP | kind,
                             WS_EX_NOPARENTNOTIFY};
    if (!CreateControl(*this, style, parent, description, rect, id)) return nullptr;
    SetPictures(kStateSize, kStateIcons);
    SetDroppedItemCount(kRowsShown);
    return m_hWnd;
}

void CComboBoxExt::SetPictures(SIZE size, std::span<const WORD> icons) {
    TakePictures(CreateImageListFromIcons(size, icons));
}

void CComboBoxExt::SetPictures(int width, WORD bitmap) {
    TakePictures(CreateImageListFromStrip(bitmap, width));
}

void CComboBoxExt::TakePictures(ImageListHolder images) {
    SetImageList(images.get());
    m_images = std::move(images);
}

int CComboBoxExt::AddItem(std::u16string_view text, LONGLONG data) {
    return AddItemWithImage(text, data, kNone);
}

int CComboBoxExt::AddItemWithImage(std::u16string_view text, LONGLONG data, int image) {
    std::u16string copy(text);
    COMBOBOXEXITEMW item{};
    item.mask = CBEIF_TEXT | CBEIF_LPARAM | CBEIF_IMAGE | CBEIF_SELECTEDIMAGE;
    item.iItem = -1;
    item.pszText = copy.data();
    item.lParam = data;
    item.iImage = item.iSelectedImage = image;
    return InsertItem(item);
}

void CComboBoxExt::AddItems(const TextList& texts, const ValueList& data) {
    const int count = std::min(texts.GetSize(), data.GetSize());
    for (int i = 0; i < count; ++i) AddItem(texts[i], data[i]);
}

void CComboBoxExt::FillWithValues(IConfigurator* configurator, DWORD featureId,
                                  const ValueList& values) {
    ResetContent();
    AutoTextList texts(configurator);
    configurator->GetValueTexts(texts.Receive(), FeatureIdNameMap::GetName(featureId), values);
    if (texts) AddItems(*texts.Get(), values);
}

std::u16string CComboBoxExt::GetRowText(int row) const {
    WCHAR text[MAX_PATH] = {};
    COMBOBOXEXITEMW item{};
    item.mask = CBEIF_TEXT;
    item.iItem = row;
    item.pszText = text;
    item.cchTextMax = MAX_PATH;
    return GetItem(item) ? text : u"";
}

void CComboBoxExt::InsertItemSorted(COMBOBOXEXITEMW& item) {
    const std::u16string_view added = item.pszText;
    int row = 0;
    for (int end = GetCount(); row < end;) {
        const int middle = (row + end) / 2;
        if (CompareNoCase(GetRowText(middle), added) < 0)
            row = middle + 1;
        else
            end = middle;
    }
    for (; row < GetCount(); ++row) {
        const std::u16string text = GetRowText(row);
        if (text == added) return;
        if (!EqualNoCase(text, added)) break;
    }
    item.iItem = row;
    InsertItem(item);
}

int CComboBoxExt::SelectItemByData(LONGLONG data) {
    for (int row = 0; row < GetCount(); ++row)
        if (GetItemData(row) == data) return SetCurSel(row);
    return -1;
}

LONGLONG CComboBoxExt::GetSelectedItemData() const {
    const int row = GetCurSel();
    return row < 0 ? -1 : GetItemData(row);
}

// The inner window's height is that of the field with the open list below it.
void CComboBoxExt::SetDroppedItemCount(int count) {
    const RECT field = RectInParent(m_hWnd);
    SetWindowPos(GetComboCtrl(), nullptr, 0, 0, field.right - field.left,
                 field.bottom - field.top + count * GetItemHeight(0),
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CComboBoxExt::SetItemImage(int row, int image) {
    COMBOBOXEXITEMW item{};
    item.mask = CBEIF_IMAGE | CBEIF_SELECTEDIMAGE;
    item.iItem = row;
    item.iImage = item.iSelectedImage = image;
    SetItem(item);
}

void CComboBoxExt::UpdateItemState(IDevMode* settings, DWORD featureId, int row, LONGLONG value,
                                   bool showLeaf) {
    const StateImage image = ImageOf(settings, featureId, value);
    SetItemImage(row, image == kLeaf && !showLeaf ? kNone : image);
}

void CComboBoxExt::UpdateAllItemStates(IDevMode* settings, DWORD featureId, bool showLeaf) {
    for (int row = 0; row < GetCount(); ++row)
        UpdateItemState(settings, featureId, row, GetItemData(row), showLeaf);
}

void CComboBoxExt::UpdateSelectedItemState(IDevMode* settings, DWORD featureId) {
    if (GetCurSel() >= 0)
        UpdateItemState(settings, featureId, GetCurSel(), GetSelectedItemData(), false);
}

BOOL CComboBoxExt::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                        LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CComboBoxExt::OnDrawItem>(WM_DRAWITEM),
        MessageTo<&CComboBoxExt::OnTimer>(WM_TIMER),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

// The open list tells which row is highlighted by drawing it: first the one that is left, then the
// new one.
void CComboBoxExt::OnDrawItem(const DRAWITEMSTRUCT& item) {
    SetMsgHandled(FALSE);
    const int selection = GetCurSel();
    if (!GetDroppedState()) {
        m_closedSelection = selection;
        // Without a choice, what was shown of the row under the mouse must go.
        LeaveRow(item.itemID);
        return;
    }
    if (item.itemState & ODS_FOCUS) return;
    if (item.itemState & ODS_SELECTED && !m_hoverReported && selection != m_closedSelection) {
        UINT delay = 0;
        SystemParametersInfoW(SPI_GETMOUSEHOVERTIME, 0, &delay, 0);
        SetTimer(m_hWnd, kHoverTimer, delay, nullptr);
    } else if (item.itemAction & ODA_SELECT) {
        LeaveRow(item.itemID);
    }
}

void CComboBoxExt::LeaveRow(UINT row) {
    KillTimer(m_hWnd, kHoverTimer);
    if (!std::exchange(m_hoverReported, false) || !m_hoverHandler) return;
    m_hoverHandler->OnHoverLeave(MAKELONG(GetDlgCtrlID(m_hWnd), row));
}

void CComboBoxExt::OnTimer() {
    KillTimer(m_hWnd, kHoverTimer);
    m_hoverReported = true;
    const int selection = GetCurSel();
    if (m_hoverHandler && selection >= 0)
        m_hoverHandler->OnHover(MAKELONG(GetDlgCtrlID(m_hWnd), selection));
}

void SelectComboItemOrFirst(CComboBoxExt& list, WORD& value) {
    if (list.GetCount() == 0 || list.SelectItemByData(value) >= 0) return;
    list.SetCurSel(0);
    value = static_cast<WORD>(list.GetItemData(0));
}

WORD GetSelectedWord(const CComboBoxExt& list) {
    return static_cast<WORD>(list.GetSelectedItemData());
}
