#include "platform/controls/combo_box_ex.h"

#include <algorithm>

#include "platform/controls/combo_rows.h"
#include "platform/controls/control.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kRowMargin = 4;  // at 96 dpi, round texts and pictures

class ComboBoxEx : Control {
public:
    explicit ComboBoxEx(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_CREATE:
                OnCreate();
                return 0;
            case WM_SIZE:
                PlaceCombo();
                return 0;
            case WM_SETFONT:
                OnCommonMessage(message, wParam, lParam);
                SendMessageW(combo_, message, wParam, lParam);
                SetRowHeight();
                return 0;
            case WM_ENABLE:
                EnableWindow(combo_, wParam != 0);
                return 0;
            case WM_SETFOCUS:
                SetFocus(combo_);
                return 0;
            case WM_KILLFOCUS:
            case WM_MOUSEMOVE:
            case WM_MOUSELEAVE:
                return DefWindowProcW(window_, message, wParam, lParam);
            case WM_COMMAND:
                return SendCommand(HIWORD(wParam));
            case WM_DRAWITEM:
                PaintRow(*reinterpret_cast<const DRAWITEMSTRUCT*>(lParam));
                return TRUE;
            case WM_GETDLGCODE:
            case WM_GETTEXT:
            case WM_GETTEXTLENGTH:
                return SendMessageW(combo_, message, wParam, lParam);
            case WM_SETTEXT:
                return SendMessageW(combo_, message, wParam, lParam);

            case CBEM_GETCOMBOCONTROL:
                return reinterpret_cast<LRESULT>(combo_);
            case CBEM_GETEDITCONTROL:
                return reinterpret_cast<LRESULT>(GetWindow(combo_, GW_CHILD));
            case CBEM_GETIMAGELIST:
                return reinterpret_cast<LRESULT>(images_);
            case CBEM_SETIMAGELIST: {
                const HIMAGELIST earlier = images_;
                images_ = reinterpret_cast<HIMAGELIST>(lParam);
                SetRowHeight();
                return reinterpret_cast<LRESULT>(earlier);
            }
            case CBEM_INSERTITEMW:
                return InsertItem(*reinterpret_cast<const COMBOBOXEXITEMW*>(lParam));
            case CBEM_SETITEMW:
                return SetItem(*reinterpret_cast<const COMBOBOXEXITEMW*>(lParam));
            case CBEM_GETITEMW:
                return GetItem(*reinterpret_cast<COMBOBOXEXITEMW*>(lParam));
        }
        if (message >= CB_GETEDITSEL && message <= CB_FINDSTRINGEXACT)
            return SendMessageW(combo_, message, wParam, lParam);
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    void OnCreate() {
        const DWORD kind = Style() & CBS_DROPDOWNLIST;
        // The same id, so that help for the inner window names the control.
        combo_ =
            CreateWindowExW(WS_EX_NOPARENTNOTIFY, u"ComboBox", nullptr,
                            WS_CHILD | WS_VISIBLE | CBS_OWNERDRAWFIXED | kind, 0, 0, 0, 0, window_,
                            ChildId(static_cast<UINT>(GetDlgCtrlID(window_))), nullptr, nullptr);
        if (IsDisabled()) EnableWindow(combo_, FALSE);
        SetRowHeight();
        PlaceCombo();
    }

    void PlaceCombo() const {
        const RECT client = ClientRect();
        SendMessageW(combo_, CB_SETITEMHEIGHT, static_cast<WPARAM>(-1), client.bottom);
        MoveWindow(combo_, 0, 0, client.right, client.bottom, TRUE);
    }

    void SetRowHeight() const {
        int width = 0, height = 0;
        ImageList_GetIconSize(images_, &width, &height);
        SendMessageW(combo_, CB_SETITEMHEIGHT, 0,
                     std::max(LineHeight(Font()) + Scaled(kRowMargin), height + 2));
    }

    // ---- items

    ComboRow* Find(LONG_PTR index) const {
        auto* rows = reinterpret_cast<ComboRows*>(SendMessageW(combo_, kGetComboRows, 0, 0));
        const bool exists = rows && index >= 0 && index < static_cast<LONG_PTR>(rows->size());
        return exists ? &(*rows)[index] : nullptr;
    }

    LRESULT InsertItem(const COMBOBOXEXITEMW& item) const {
        const LPCWSTR text = item.mask & CBEIF_TEXT ? item.pszText : nullptr;
        const LRESULT index = SendMessageW(combo_, CB_INSERTSTRING, static_cast<WPARAM>(item.iItem),
                                           reinterpret_cast<LPARAM>(text));
        if (ComboRow* row = Find(index)) Fill(*row, item);
        return index;
    }

    LRESULT SetItem(const COMBOBOXEXITEMW& item) const {
        ComboRow* row = Find(item.iItem);
        if (!row) return FALSE;
        if (item.mask & CBEIF_TEXT) row->text = item.pszText ? item.pszText : u"";
        Fill(*row, item);
        InvalidateRect(combo_, nullptr, TRUE);
        return TRUE;
    }

    static void Fill(ComboRow& row, const COMBOBOXEXITEMW& item) {
        if (item.mask & CBEIF_IMAGE) row.image = item.iImage;
        if (item.mask & CBEIF_SELECTEDIMAGE) row.selectedImage = item.iSelectedImage;
        if (item.mask & CBEIF_LPARAM) row.data = item.lParam;
    }

    LRESULT GetItem(COMBOBOXEXITEMW& item) const {
        const ComboRow* row = Find(item.iItem);
        if (!row) return FALSE;
        if (item.mask & CBEIF_TEXT && item.pszText && item.cchTextMax > 0) {
            const auto room = static_cast<std::size_t>(item.cchTextMax) - 1;
            item.pszText[row->text.copy(item.pszText, room)] = 0;
        }
        if (item.mask & CBEIF_IMAGE) item.iImage = row->image;
        if (item.mask & CBEIF_SELECTEDIMAGE) item.iSelectedImage = row->selectedImage;
        if (item.mask & CBEIF_LPARAM) item.lParam = row->data;
        return TRUE;
    }

    // ---- drawing

    void PaintRow(const DRAWITEMSTRUCT& item) const {
        const bool isField = item.itemState & ODS_COMBOBOXEDIT;
        const bool selected = item.itemState & ODS_SELECTED;
        if (!isField) {
            FillRect(item.hDC, &item.rcItem, StockSolidBrush(Colors().field));
            if (selected) DrawRow(item.hDC, item.rcItem, true, {.focused = true});
        }
        const ComboRow* row = Find(static_cast<int>(item.itemID));
        if (!row) return;
        RECT text = Shrunk(item.rcItem, Scaled(kRowMargin), 0);
        const int image = selected ? row->selectedImage : row->image;
        if (image >= 0 || (!isField && HasImages())) PaintImage(item.hDC, image, text);
        SetBkMode(item.hDC, TRANSPARENT);
        SetTextColor(item.hDC,
                     item.itemState & ODS_DISABLED ? Colors().disabled_text : Colors().text);
        DrawTextW(item.hDC, row->text.c_str(), static_cast<int>(row->text.size()), &text,
                  DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
    }

    // Then rows without a picture begin where the others' texts do.
    bool HasImages() const {
        const auto* rows = reinterpret_cast<ComboRows*>(SendMessageW(combo_, kGetComboRows, 0, 0));
        return std::any_of(rows->begin(), rows->end(),
                           [](const ComboRow& row) { return row.image >= 0; });
    }

    void PaintImage(HDC context, int image, RECT& place) const {
        int width = 0, height = 0;
        if (!ImageList_GetIconSize(images_, &width, &height)) return;
        if (image >= 0)
            ImageList_Draw(images_, image, context, place.left,
                           (place.top + place.bottom - height) / 2, ILD_NORMAL);
        place.left += width + Scaled(kRowMargin);
    }

    HWND combo_ = nullptr;
    HIMAGELIST images_ = nullptr;  // the caller's
};

const bool registered = RegisterControl<ComboBoxEx>(u"ComboBoxEx32", CS_DBLCLKS);

}  // namespace
