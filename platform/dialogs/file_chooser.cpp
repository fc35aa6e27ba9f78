#include "platform/dialogs/file_chooser.h"

#include "platform/controls/edit.h"
#include "platform/controls/list_box.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/files/file_access.h"
#include "platform/files/file_search.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

namespace {

enum Control : DWORD { kFolder = 100, kList, kName };

constexpr DWORD kChild = WS_CHILD | WS_VISIBLE;

DialogTemplate Layout(const OPENFILENAMEW& request, bool save) {
    DialogTemplate layout{};
    layout.title = request.lpstrTitle ? request.lpstrTitle : save ? u"Save As" : u"Open";
    layout.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | DS_MODALFRAME;
    layout.exStyle = WS_EX_DLGMODALFRAME;
    layout.cx = 260;
    layout.cy = 182;
    layout.items = {
        {0, kChild, 7, 7, 246, 10, kFolder, u"Static", u""},
        {WS_EX_CLIENTEDGE, kChild | WS_TABSTOP | WS_VSCROLL | LBS_NOTIFY | LBS_HASSTRINGS, 7, 20,
         246, 114, kList, u"ListBox", u""},
        {0, kChild, 7, 143, 50, 10, 0xFFFF, u"Static", u"File &name:"},
        {WS_EX_CLIENTEDGE, kChild | WS_TABSTOP | ES_AUTOHSCROLL, 60, 140, 193, 14, kName, u"Edit",
         u""},
        {0, kChild | WS_TABSTOP, 149, 161, 50, 14, IDOK, u"Button", save ? u"&Save" : u"&Open"},
        {0, kChild | WS_TABSTOP, 203, 161, 50, 14, IDCANCEL, u"Button", u"Cancel"},
    };
    return layout;
}

// The pattern of the chosen filter, "*.qtx" or several parted by semicolons.
std::u16string PatternOf(const OPENFILENAMEW& request) {
    LPCWSTR place = request.lpstrFilter;
    if (!place || !*place) return u"*";
    for (DWORD pair = 1; pair < request.nFilterIndex && *place; ++pair)
        for (int part = 0; part < 2; ++part) place += std::u16string_view(place).size() + 1;
    if (!*place) return u"*";
    return place + std::u16string_view(place).size() + 1;
}

bool IsFolder(const std::u16string& path) {
    const DWORD attributes = GetFileAttributesW(path.c_str());
    return attributes != INVALID_FILE_ATTRIBUTES && attributes & FILE_ATTRIBUTE_DIRECTORY;
}

class FileChooser {
public:
    explicit FileChooser(const OPENFILENAMEW& request) : pattern_(PatternOf(request)) {
        const std::u16string given = request.lpstrFile ? request.lpstrFile : u"";
        const std::size_t slash = given.rfind(u'\\');
        folder_ = request.lpstrInitialDir ? request.lpstrInitialDir : u"";
        if (slash != given.npos) folder_ = given.substr(0, slash);
        name_ = slash == given.npos ? given : given.substr(slash + 1);
        while (!folder_.empty() && folder_.back() == u'\\') folder_.pop_back();
        if (folder_.empty() || !IsFolder(folder_ + u"\\")) folder_ = u"C:";
    }

    std::optional<std::u16string> Run(const OPENFILENAMEW& request, bool save) {
        dialog_ = CreateDialogFrom(Layout(request, save), request.hwndOwner, Procedure,
                                   reinterpret_cast<LPARAM>(this));
        if (!dialog_ || RunDialog(dialog_, request.hwndOwner) != IDOK) return std::nullopt;
        return path_;
    }

private:
    static LONG_PTR Procedure(HWND dialog, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_INITDIALOG) {
            SetWindowLongPtrW(dialog, DWLP_USER, lParam);
            auto* self = reinterpret_cast<FileChooser*>(lParam);
            self->dialog_ = dialog;
            self->ShowFolder();
            SetWindowTextW(GetDlgItem(dialog, kName), self->name_.c_str());
            CenterWindow(dialog);
            FocusControl(GetDlgItem(dialog, kName));
            return FALSE;
        }
        auto* self = reinterpret_cast<FileChooser*>(GetWindowLongPtrW(dialog, DWLP_USER));
        if (!self || message != WM_COMMAND) return FALSE;
        if (LOWORD(wParam) == kList && HIWORD(wParam) == LBN_SELCHANGE) self->TakeRow();
        const bool isDoubleClick = LOWORD(wParam) == kList && HIWORD(wParam) == LBN_DBLCLK;
        if (LOWORD(wParam) == IDOK || isDoubleClick) self->TakeName();
        if (LOWORD(wParam) == IDCANCEL) EndDialog(dialog, IDCANCEL);
        return TRUE;
    }

    void AddRows(const std::u16string& pattern, bool folders) const {
        WIN32_FIND_DATAW found{};
        const HANDLE search = FindFirstFileW((folder_ + u"\\" + pattern).c_str(), &found);
        if (search == INVALID_HANDLE_VALUE) return;
        do {
            const std::u16string name = found.cFileName;
            const bool isFolder = found.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
            if (isFolder != folders || name == u"." || name == u"..") continue;
            AddRow(isFolder ? u"[" + name + u"]" : name);
        } while (FindNextFileW(search, &found));
        FindClose(search);
    }

    void AddRow(const std::u16string& text) const {
        SendMessageW(GetDlgItem(dialog_, kList), LB_ADDSTRING, 0,
                     reinterpret_cast<LPARAM>(text.c_str()));
    }

    void ShowFolder() const {
        SetWindowTextW(GetDlgItem(dialog_, kFolder), (folder_ + u"\\").c_str());
        SendMessageW(GetDlgItem(dialog_, kList), LB_RESETCONTENT, 0, 0);
        if (folder_.find(u'\\') != folder_.npos) AddRow(u"[..]");
        AddRows(u"*", true);
        // "*.bmp; *.jpg", with blanks or without.
        for (std::size_t start = 0; start < pattern_.size();) {
            start = std::min(pattern_.find_first_not_of(u"; ", start), pattern_.size());
            const std::size_t end = std::min(pattern_.find(u';', start), pattern_.size());
            if (start < end) AddRows(pattern_.substr(start, end - start), false);
            start = end;
        }
    }

    // A row's name goes into the field; folders keep their brackets there.
    void TakeRow() const {
        const HWND list = GetDlgItem(dialog_, kList);
        const auto row = static_cast<WPARAM>(SendMessageW(list, LB_GETCURSEL, 0, 0));
        std::u16string text(static_cast<std::size_t>(SendMessageW(list, LB_GETTEXTLEN, row, 0)), 0);
        SendMessageW(list, LB_GETTEXT, row, reinterpret_cast<LPARAM>(text.data()));
        SetWindowTextW(GetDlgItem(dialog_, kName), text.c_str());
    }

    void TakeName() {
        std::u16string name = WindowText(GetDlgItem(dialog_, kName));
        if (name.empty()) return;
        if (name == u"[..]") return GoTo(folder_.substr(0, folder_.rfind(u'\\')));
        if (name.front() == u'[' && name.back() == u']') name = name.substr(1, name.size() - 2);
        path_ = name.find(u':') == name.npos ? folder_ + u"\\" + name : name;
        if (IsFolder(path_)) return GoTo(path_);
        EndDialog(dialog_, IDOK);
    }

    void GoTo(std::u16string folder) {
        while (!folder.empty() && folder.back() == u'\\') folder.pop_back();
        folder_ = std::move(folder);
        ShowFolder();
        SetWindowTextW(GetDlgItem(dialog_, kName), u"");
    }

    const std::u16string pattern_;
    std::u16string folder_;  // without a backslash at the end
    std::u16string name_;
    std::u16string path_;
    HWND dialog_ = nullptr;
};

}  // namespace

std::optional<std::u16string> ChooseFile(const OPENFILENAMEW& request, bool save) {
    return FileChooser(request).Run(request, save);
}
