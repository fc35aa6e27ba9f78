// A dialog with one control of every kind, for scripted and for real users.
#pragma once

#include <string>

#include "platform/controls/button.h"
#include "platform/controls/combo_box_ex.h"
#include "platform/controls/date_time_picker.h"
#include "platform/controls/edit.h"
#include "platform/controls/list_box.h"
#include "platform/controls/list_view.h"
#include "platform/controls/static_text.h"
#include "platform/controls/tab_control.h"
#include "platform/controls/track_bar.h"
#include "platform/controls/up_down.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/drawing/device_context.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"
#include "tests/support/template_bytes.h"

// Builds a dialog from a template in memory, fills its controls and, on OK or Cancel, writes their
// state into one line of text. Run is modal and passes the object to Procedure, which keeps the
// pointer in the window and needs it when a button closes the dialog. Fill sets the starting
// values by message; OnStep changes the number of copies when the arrows are used; Read gathers
// the result. The control ids in Id tie the template to these three.
class SampleDialog {
public:
    enum Id : DWORD {
        kName = 101,
        kPaper,
        kStaple,
        kPortrait,
        kLandscape,
        kCopies,
        kArrows,
        kDarkness,
        kPresets,
        kTabs,
        kTrays,
        kDate
    };

    // Runs until OK or Cancel. What the user has set then stands in `settings`.
    LONG_PTR Run(HWND owner = nullptr, DWORD exStyle = 0) {
        constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
        constexpr DWORD kStop = kShown | WS_TABSTOP;
        // The id of the controls that are not looked up later.
        const DWORD text = 0xFFFF;
        DialogTemplate layout;
        layout.exStyle = exStyle;
        layout.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_VISIBLE | DS_MODALFRAME;
        layout.x = 30, layout.y = 20, layout.cx = 260, layout.cy = 200;
        layout.title = u"Printing Preferences";
        layout.pointSize = 8;
        layout.face = u"MS Shell Dlg";
        // The order matters. The arrows take the control before them as their partner, so they
        // must follow the copies field directly. WS_GROUP on Portrait opens the group of radio
        // buttons and WS_GROUP on the copies field ends it, so Portrait and Landscape exclude each
        // other.
        layout.items = {
            {0, kShown, 10, 10, 60, 10, text, u"STATIC", u"&User name:"},
            {WS_EX_CLIENTEDGE, kStop | ES_AUTOHSCROLL, 75, 8, 80, 14, kName, u"EDIT", u""},
            {0, kShown, 10, 30, 60, 10, text, u"STATIC", u"Paper &size:"},
            {0, kStop | CBS_DROPDOWNLIST, 75, 28, 80, 14, kPaper, u"ComboBoxEx32", u""},
            {0, kShown | BS_GROUPBOX, 7, 48, 150, 62, text, u"BUTTON", u"Finishing"},
            {0, kStop | BS_AUTOCHECKBOX, 14, 60, 130, 12, kStaple, u"BUTTON", u"S&taple"},
            {0, kStop | WS_GROUP | BS_AUTORADIOBUTTON, 14, 76, 60, 12, kPortrait, u"BUTTON",
             u"&Portrait"},
            {0, kShown | BS_AUTORADIOBUTTON, 80, 76, 70, 12, kLandscape, u"BUTTON", u"&Landscape"},
            {WS_EX_CLIENTEDGE, kStop | WS_GROUP | ES_AUTOHSCROLL, 14, 92, 40, 14, kCopies, u"EDIT",
             u"1"},
            {0, kShown | UDS_ALIGNRIGHT | UDS_AUTOBUDDY | UDS_ARROWKEYS, 0, 0, 0, 0, kArrows,
             u"msctls_updown32", u""},
            {0, kShown, 60, 94, 60, 10, text, u"STATIC", u"copies"},
            {0, kShown, 10, 118, 50, 10, text, u"STATIC", u"Darkness:"},
            {0, kStop | TBS_AUTOTICKS, 60, 114, 95, 22, kDarkness, u"msctls_trackbar32", u""},
            {WS_EX_CLIENTEDGE, kStop | WS_VSCROLL | LBS_NOTIFY | LBS_HASSTRINGS, 168, 30, 84, 80,
             kPresets, u"LISTBOX", u""},
            {0, kStop, 165, 8, 90, 106, kTabs, u"SysTabControl32", u""},
            {0, kShown, 10, 144, 60, 10, text, u"STATIC", u"Print on:"},
            {0, kStop | DTS_UPDOWN, 75, 142, 80, 14, kDate, u"SysDateTimePick32", u""},
            {0, kStop | WS_BORDER | WS_VSCROLL | LVS_REPORT | LVS_SINGLESEL, 168, 120, 84, 50,
             kTrays, u"SysListView32", u""},
            {0, kStop | WS_GROUP | BS_DEFPUSHBUTTON, 146, 178, 50, 14, IDOK, u"BUTTON", u"OK"},
            {0, kStop, 203, 178, 50, 14, IDCANCEL, u"BUTTON", u"Cancel"},
        };
        // The temporary TemplateBytes lives until the whole statement ends, which is after the
        // dialog has closed.
        return DialogBoxIndirectParamW(nullptr, TemplateBytes(layout).Get(), owner, Procedure,
                                       reinterpret_cast<LPARAM>(this));
    }

    std::string settings;

private:
    static LONG_PTR Procedure(HWND dialog, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_INITDIALOG) {
            // The pointer is stored before anything else, since the later messages don't carry it.
            SetWindowLongPtrW(dialog, DWLP_USER, lParam);
            Fill(dialog);
            return TRUE;
        }
        // The cast comes before the kind of notification is known. OnStep therefore reads just the
        // common header until the code has proved to be UDN_DELTAPOS.
        if (message == WM_NOTIFY) return OnStep(dialog, *reinterpret_cast<const NMUPDOWN*>(lParam));
        if (message != WM_COMMAND || HIWORD(wParam) != BN_CLICKED) return FALSE;
        const WORD id = LOWORD(wParam);
        if (id != IDOK && id != IDCANCEL) return FALSE;
        // The controls must be read before EndDialog, as they are gone once Run returns. Cancel
        // records them just as OK does; the result of Run tells the two apart.
        reinterpret_cast<SampleDialog*>(GetWindowLongPtrW(dialog, DWLP_USER))->settings =
            Read(dialog);
        EndDialog(dialog, id);
        return TRUE;
    }

    static LRESULT Send(HWND dialog, Id id, UINT message, WPARAM wParam = 0,
                        const void* lParam = nullptr) {
        return SendMessageW(GetDlgItem(dialog, id), message, wParam,
                            reinterpret_cast<LPARAM>(lParam));
    }

    static void Fill(HWND dialog) {
        for (const char16_t* paper : {u"A3", u"A4", u"A5", u"Letter"}) {
            COMBOBOXEXITEMW item{};
            item.mask = CBEIF_TEXT;
            // An index of -1 appends, so the sizes keep the order of the list and the selection of
            // 1 below is A4.
            item.iItem = -1;
            item.pszText = const_cast<LPWSTR>(paper);
            Send(dialog, kPaper, CBEM_INSERTITEMW, 0, &item);
        }
        Send(dialog, kPaper, CB_SETCURSEL, 1);
        for (int i = 1; i <= 20; ++i) {
            const std::u16string text = u"Preset " + ToWide(std::to_string(i));
            Send(dialog, kPresets, LB_ADDSTRING, 0, text.c_str());
        }
        Send(dialog, kPresets, LB_SETCURSEL, 0);
        for (const char16_t* tab : {u"Presets", u"Changes"}) {
            TCITEMW item{};
            item.mask = TCIF_TEXT;
            item.pszText = const_cast<LPWSTR>(tab);
            // An index beyond the last tab appends. The pointer needs the cast because the
            // structure serves for reading text as well.
            Send(dialog, kTabs, TCM_INSERTITEMW, 99, &item);
        }
        FillTrays(dialog);
        // The third field is the day of the week, which is left at 0; the date is 30 May 2024, and
        // Read reports day 30 if the user leaves it.
        const SYSTEMTIME date{2024, 5, 0, 30, 0, 0, 0, 0};
        Send(dialog, kDate, DTM_SETSYSTEMTIME, GDT_VALID, &date);
        Send(dialog, kPortrait, BM_SETCHECK, BST_CHECKED);
        // Sent directly because Send takes a pointer as its last argument, while these messages
        // carry numbers there.
        SendMessageW(GetDlgItem(dialog, kDarkness), TBM_SETRANGE, TRUE, MAKELPARAM(0, 10));
        SendMessageW(GetDlgItem(dialog, kDarkness), TBM_SETPOS, TRUE, 5);
        // The list lies within the tab control: it spans 168 to 252 across and 30 to 110 down, the
        // tabs 165 to 255 and 8 to 114. It has to stand in front to be seen and clicked.
        BringWindowToTop(GetDlgItem(dialog, kPresets));
    }

    static void FillTrays(HWND dialog) {
        for (const char16_t* title : {u"Tray", u"Paper"}) {
            LVCOLUMNW column{};
            column.mask = LVCF_TEXT | LVCF_WIDTH;
            // Column widths are in pixels, so they are scaled: 62 at 96 dpi, 93 at 144 dpi.
            // Multiplying first matters, since 144 / 96 alone would be cut to 1.
            column.cx = 62 * ScreenDpi() / 96;
            column.pszText = const_cast<LPWSTR>(title);
            Send(dialog, kTrays, LVM_INSERTCOLUMNW, 99, &column);
        }
        for (int i = 0; i < 4; ++i) {
            std::u16string text = u"Tray " + ToWide(std::to_string(i + 1));
            LVITEMW item{};
            item.mask = LVIF_TEXT;
            item.iItem = i;
            item.pszText = text.data();
            Send(dialog, kTrays, LVM_INSERTITEMW, 0, &item);
            // The same item now addresses the second column of the row just inserted; the row must
            // exist before its text can be set. Trays 1 and 3 get A4, trays 2 and 4 get A3.
            item.iSubItem = 1;
            item.pszText = const_cast<LPWSTR>(i % 2 ? u"A3" : u"A4");
            Send(dialog, kTrays, LVM_SETITEMTEXTW, static_cast<WPARAM>(i), &item);
        }
    }

    static LONG_PTR OnStep(HWND dialog, const NMUPDOWN& step) {
        if (step.hdr.code != UDN_DELTAPOS) return FALSE;
        // The template doesn't ask the arrows to write the number themselves, so the new value is
        // made from the text in the field and the step. From 1, a step of -1 gives 0, which is
        // raised to 1 again.
        const int copies = std::stoi(ToUtf8(WindowText(GetDlgItem(dialog, kCopies)))) + step.iDelta;
        SetWindowTextW(GetDlgItem(dialog, kCopies),
                       ToWide(std::to_string(std::max(1, copies))).c_str());
        // FALSE lets the arrows take the step.
        return FALSE;
    }

    static std::string Read(HWND dialog) {
        const auto text = [&](Id id) { return ToUtf8(WindowText(GetDlgItem(dialog, id))); };
        const auto number = [&](Id id, UINT message) {
            // Choices are reported as indexes, not texts, and -1 stands for no selection.
            // Untouched, the dialog gives paper 1, staple 0, landscape 0, darkness 5 and preset 0.
            return std::to_string(Send(dialog, id, message));
        };
        SYSTEMTIME date{};
        Send(dialog, kDate, DTM_GETSYSTEMTIME, 0, &date);
        return "name " + text(kName) + ", paper " + number(kPaper, CB_GETCURSEL) + ", staple " +
               number(kStaple, BM_GETCHECK) + ", landscape " + number(kLandscape, BM_GETCHECK) +
               ", copies " + text(kCopies) + ", darkness " + number(kDarkness, TBM_GETPOS) +
               ", preset " + number(kPresets, LB_GETCURSEL) + ", tab " +
               number(kTabs, TCM_GETCURSEL) + ", tray " +
               std::to_string(
                   SendMessageW(GetDlgItem(dialog, kTrays), LVM_GETNEXTITEM, -1, LVNI_SELECTED)) +
               ", day " + std::to_string(date.wDay);
    }
};
