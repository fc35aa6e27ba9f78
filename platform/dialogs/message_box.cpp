#include "platform/dialogs/message_box.h"

#include <algorithm>
#include <utility>

#include "platform/controls/button.h"
#include "platform/dialogs/dialog_record.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/drawing/theme.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

MessageBoxAnswers* answerSource = nullptr;

struct BoxButton {
    int id;
    LPCWSTR text;
};
constexpr BoxButton kOk{IDOK, u"OK"};
constexpr BoxButton kCancel{IDCANCEL, u"Cancel"};
constexpr BoxButton kYes{IDYES, u"&Yes"};
constexpr BoxButton kNo{IDNO, u"&No"};

std::vector<BoxButton> ButtonsOf(UINT type) {
    switch (type & MB_TYPEMASK) {
        case MB_OKCANCEL:
            return {kOk, kCancel};
        case MB_YESNOCANCEL:
            return {kYes, kNo, kCancel};
        case MB_YESNO:
            return {kYes, kNo};
    }
    return {kOk};
}

std::optional<Symbol> SymbolOf(UINT type) {
    switch (type & MB_ICONMASK) {
        case MB_ICONERROR:
            return Symbol::error;
        case MB_ICONQUESTION:
            return Symbol::question;
        case MB_ICONEXCLAMATION:
            return Symbol::warning;
        case MB_ICONINFORMATION:
            return Symbol::information;
    }
    return std::nullopt;
}

// Dialog units.
constexpr int kMargin = 9;
constexpr int kWidestText = 240;
constexpr int kButtonWidth = 50;
constexpr int kButtonHeight = 14;
constexpr int kButtonGap = 4;
constexpr int kIconSize = 32;  // pixels at 96 dpi

// The box drawn with controls of our own.
class DrawnBox {
public:
    explicit DrawnBox(const MessageBoxRequest& request)
        : request_(request), buttons_(ButtonsOf(request.type)), symbol_(SymbolOf(request.type)) {}

    int Run() {
        DialogTemplate layout{};
        layout.title = request_.caption;
        layout.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | DS_MODALFRAME;
        layout.exStyle = WS_EX_DLGMODALFRAME;
        if (request_.type & MB_RTLREADING) layout.exStyle |= WS_EX_LAYOUTRTL;
        if (request_.type & (MB_SYSTEMMODAL | MB_SERVICE_NOTIFICATION))
            layout.exStyle |= WS_EX_TOPMOST;
        const HWND box =
            CreateDialogFrom(layout, request_.owner, Procedure, reinterpret_cast<LPARAM>(this));
        return box ? static_cast<int>(RunDialog(box, request_.owner)) : 0;
    }

private:
    static LONG_PTR Procedure(HWND box, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_INITDIALOG) {
            SetWindowLongPtrW(box, DWLP_USER, lParam);
            reinterpret_cast<DrawnBox*>(lParam)->CreateChildren(box);
            return TRUE;
        }
        const auto* self = reinterpret_cast<const DrawnBox*>(GetWindowLongPtrW(box, DWLP_USER));
        if (!self) return FALSE;
        if (message == WM_PAINT && self->symbol_) {
            PAINTSTRUCT paint{};
            DrawSymbol(BeginPaint(box, &paint), self->symbolPlace_, *self->symbol_);
            EndPaint(box, &paint);
            return TRUE;
        }
        if (message == WM_COMMAND) self->OnCommand(box, LOWORD(wParam));
        return message == WM_COMMAND;
    }

    // A box with one button takes Esc for it; one without Cancel must be answered.
    void OnCommand(HWND box, int id) const {
        if (id == IDCANCEL && buttons_.size() == 1) id = buttons_.front().id;
        for (const BoxButton& button : buttons_)
            if (button.id == id) EndDialog(box, id);
    }

    void CreateChildren(HWND box) {
        const DialogRecord& record = *FindDialog(box);
        const RECT margins = ToPixels({kMargin, kMargin, kButtonGap, 0}, record.units);
        const RECT button = ToPixels({0, 0, kButtonWidth, kButtonHeight}, record.units);
        const RECT text = MeasureText(record);
        const int icon = symbol_ ? Scaled(kIconSize) : 0;
        const int left = margins.left + (icon ? icon + margins.left : 0);
        const int height = std::max<int>(text.bottom, icon);
        symbolPlace_ = {margins.left, margins.top, margins.left + icon, margins.top + icon};

        const auto font = reinterpret_cast<WPARAM>(record.font);
        const HWND label =
            CreateWindowExW(WS_EX_NOPARENTNOTIFY, u"Static", request_.text.c_str(),
                            WS_CHILD | WS_VISIBLE, left, margins.top + (height - text.bottom) / 2,
                            text.right, text.bottom, box, ChildId(0xFFFF), nullptr, nullptr);
        SendMessageW(label, WM_SETFONT, font, FALSE);

        const int count = static_cast<int>(buttons_.size());
        const int row = count * button.right + (count - 1) * margins.right;
        const int width = std::max<int>(left + text.right, margins.left + row) + margins.left;
        const int top = 2 * margins.top + height;
        int x = width - margins.left - row;
        for (const BoxButton& each : buttons_) {
            const HWND window = CreateWindowExW(
                WS_EX_NOPARENTNOTIFY, u"Button", each.text,
                WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_PUSHBUTTON, x, top, button.right,
                button.bottom, box, ChildId(static_cast<UINT>(each.id)), nullptr, nullptr);
            SendMessageW(window, WM_SETFONT, font, FALSE);
            x += button.right + margins.right;
        }
        SetDefaultButton(box, buttons_.front().id);
        Resize(box, width, top + button.bottom + margins.top);
    }

    RECT MeasureText(const DialogRecord& record) const {
        RECT rect = ToPixels({0, 0, kWidestText, 0}, record.units);
        const HDC context = CreateCompatibleDC(nullptr);
        SelectObject(context, record.font);
        DrawTextW(context, request_.text.c_str(), static_cast<int>(request_.text.size()), &rect,
                  DT_CALCRECT | DT_WORDBREAK);
        DeleteDC(context);
        return rect;
    }

    static void Resize(HWND box, int width, int height) {
        RECT frame{0, 0, width, height};
        AdjustWindowRectEx(&frame, WindowStyle(box), FALSE, WindowExStyle(box));
        SetWindowPos(box, nullptr, 0, 0, Width(frame), Height(frame),
                     SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
        CenterWindow(box);
    }

    const MessageBoxRequest& request_;
    const std::vector<BoxButton> buttons_;
    const std::optional<Symbol> symbol_;
    RECT symbolPlace_{};
};

}  // namespace

MessageBoxAnswers* SetMessageBoxAnswers(MessageBoxAnswers* answers) {
    return std::exchange(answerSource, answers);
}

int MessageBoxW(HWND owner, LPCWSTR text, LPCWSTR caption, UINT type) {
    const MessageBoxRequest request{owner, text ? text : u"", caption ? caption : u"Error", type};
    const int answer = answerSource ? answerSource->Answer(request) : 0;
    return answer ? answer : DrawnBox(request).Run();
}
