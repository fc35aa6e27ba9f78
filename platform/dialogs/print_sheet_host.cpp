#include "platform/dialogs/print_sheet_host.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "platform/dialogs/property_sheet.h"
#include "platform/dialogs/sheet_window.h"
#include "platform/drawing/icons.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/screen.h"

namespace {

class PrintSheet {
public:
    PrintSheet(HWND owner, PFNPROPSHEETUI callback, LPARAM parameter, LPCWSTR title)
        : owner_(owner), callback_(callback), title_(title ? title : u"") {
        info_.cbSize = sizeof info_;
        info_.Version = kVersion;
        info_.hComPropSheet = this;
        info_.pfnComPropSheet = Call;
        info_.lParamInit = parameter;
    }
    // Whatever happened, the callback gets the chance to put things back.
    ~PrintSheet() {
        Ask(PROPSHEETUI_REASON_DESTROY, LPARAM{0});
        for (const auto& page : pages_) DestroyPropertySheetPage(page->handle);
        if (header_.Flags & PSUIHDRF_USEHICON) DestroyIcon(header_.hIcon);
        DestroyIcon(smallIcon_);
    }
    PrintSheet(const PrintSheet&) = delete;
    PrintSheet& operator=(const PrintSheet&) = delete;

    LONG Run() {
        const LONG answer = Ask(PROPSHEETUI_REASON_INIT, info_.lParamInit);
        if (answer <= 0 || pages_.empty()) return answer;
        AskForHeader();
        ShowSheet();
        return answer;
    }
    DWORD Result() const { return static_cast<DWORD>(result_); }

private:
    static constexpr WORD kVersion = 0x100;

    // What a callback knows as the handle of its page.
    struct Page {
        HPROPSHEETPAGE handle;
    };

    LONG Ask(WORD reason, LPARAM parameter) {
        info_.Reason = reason;
        return callback_(&info_, parameter);
    }
    LONG Ask(WORD reason, void* record) { return Ask(reason, reinterpret_cast<LPARAM>(record)); }

    void AskForHeader() {
        header_.cbSize = sizeof header_;
        header_.pTitle = title_.data();
        header_.hWndParent = owner_;
        Ask(PROPSHEETUI_REASON_GET_INFO_HEADER, &header_);
        PROPSHEETUI_GETICON_INFO icon{};
        icon.cbSize = sizeof icon;
        icon.cxIcon = static_cast<WORD>(GetSystemMetrics(SM_CXSMICON));
        icon.cyIcon = static_cast<WORD>(GetSystemMetrics(SM_CYSMICON));
        if (Ask(PROPSHEETUI_REASON_GET_ICON, &icon) > 0) smallIcon_ = icon.hIcon;
    }

    void ShowSheet() {
        std::vector<SheetWindow::Page> pages;
        for (const auto& page : pages_)
            if (auto taken = TakeSheetPage(page->handle)) pages.push_back(std::move(taken));
        if (pages.empty()) return;
        PROPSHEETHEADERW sheet{};
        sheet.dwSize = sizeof sheet;
        sheet.hwndParent = owner_;
        // Drivers may clear the record that they fill.
        sheet.pszCaption = header_.pTitle ? header_.pTitle : title_.c_str();
        sheet.nPages = static_cast<UINT>(pages.size());
        sheet.nStartPage = start_;
        if (header_.Flags & PSUIHDRF_NOAPPLYNOW) sheet.dwFlags |= PSH_NOAPPLYNOW;
        sheet.hIcon = smallIcon_                          ? smallIcon_
                      : header_.Flags & PSUIHDRF_USEHICON ? header_.hIcon
                                                          : nullptr;
        if (sheet.hIcon) sheet.dwFlags |= PSH_USEHICON;

        SheetWindow window(sheet, std::move(pages));
        open_ = window.Handle();
        window.Run();
        open_ = nullptr;
    }

    // ---- functions for the callback and its pages

    static LONG_PTR Call(HANDLE sheet, UINT function, LPARAM first, LPARAM second) {
        auto* self = static_cast<PrintSheet*>(sheet);
        if (!self) return 0;
        switch (function) {
            case CPSFUNC_ADD_HPROPSHEETPAGE:
                return self->AddPage(reinterpret_cast<HPROPSHEETPAGE>(first));
            case CPSFUNC_DELETE_HCOMPROPSHEET:
                return self->DeletePage(first);
            case CPSFUNC_SET_HSTARTPAGE:
                return self->SetStartPage(first);
            case CPSFUNC_SET_RESULT:
                return self->SetResult(first, second);
        }
        return 0;
    }

    int Find(LPARAM page) const {
        const auto found = std::find_if(pages_.begin(), pages_.end(), [&](const auto& known) {
            return reinterpret_cast<LPARAM>(known.get()) == page;
        });
        return found == pages_.end() ? -1 : static_cast<int>(found - pages_.begin());
    }

    LONG_PTR AddPage(HPROPSHEETPAGE handle) {
        if (!handle) return 0;
        if (open_ && !SendMessageW(open_, PSM_ADDPAGE, 0, reinterpret_cast<LPARAM>(handle)))
            return 0;
        pages_.push_back(std::make_unique<Page>(Page{handle}));
        return reinterpret_cast<LONG_PTR>(pages_.back().get());
    }

    LONG_PTR DeletePage(LPARAM page) {
        const int index = Find(page);
        if (index < 0) return 0;
        const HPROPSHEETPAGE handle = pages_[index]->handle;
        pages_.erase(pages_.begin() + index);
        if (open_)
            SendMessageW(open_, PSM_REMOVEPAGE, 0, reinterpret_cast<LPARAM>(handle));
        else
            DestroyPropertySheetPage(handle);
        return 1;
    }

    LONG_PTR SetStartPage(LPARAM page) {
        const int index = Find(page);
        if (index < 0) return 0;
        start_ = static_cast<UINT>(index);
        return 1;
    }

    // The first argument names a page or is 0; the callback is told at once.
    LONG_PTR SetResult(LPARAM page, LPARAM result) {
        result_ = static_cast<DWORD_PTR>(result);
        SETRESULT_INFO record{sizeof record, 0, reinterpret_cast<HANDLE>(page), result};
        return Ask(PROPSHEETUI_REASON_SET_RESULT, &record) > 0 ? 1 : 0;
    }

    const HWND owner_;
    const PFNPROPSHEETUI callback_;
    std::u16string title_;
    PROPSHEETUI_INFO info_{};
    PROPSHEETUI_INFO_HEADER header_{};
    HICON smallIcon_ = nullptr;
    std::vector<std::unique_ptr<Page>> pages_;
    UINT start_ = 0;
    HWND open_ = nullptr;  // the sheet while it runs
    DWORD_PTR result_ = CPSUI_CANCEL;
};

}  // namespace

LONG CommonPropertySheetUIW(HWND owner, PFNPROPSHEETUI callback, LPARAM parameter, DWORD* result,
                            LPCWSTR title) {
    PrintSheet sheet(owner, callback, parameter, title);
    const LONG answer = sheet.Run();
    if (result) *result = sheet.Result();
    return answer;
}
