#include "platform/controls/edit.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "platform/controls/control.h"
#include "platform/controls/editable_text.h"
#include "platform/controls/tooltip.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/machine/clipboard.h"
#include "platform/machine/machine.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/visible_text.h"
#include "platform/windows/window_place.h"

namespace {

constexpr int kDefaultLimit = 30000;
constexpr int kNoLimit = 0x7FFFFFFE;
constexpr int kMargin = 3;  // at 96 dpi, left and right of the text
constexpr char16_t kPasswordDot = u'\u25CF';

// Control characters that keys with Ctrl send.
constexpr WPARAM kSelectAll = 0x01;
constexpr WPARAM kCopy = 0x03;
constexpr WPARAM kPaste = 0x16;
constexpr WPARAM kCut = 0x18;
constexpr WPARAM kUndo = 0x1A;

// Between the functions of the header and the control, also one of a derived class.
constexpr UINT kHideCaret = 0x15F0;
constexpr UINT kGetBalloon = 0x15F1;

// The balloon on the screen. It goes with the user's next key or click, wherever that is.
HWND openBalloon = nullptr;
HWND balloonEdit = nullptr;
void CloseBalloon() {
    DestroyWindow(std::exchange(openBalloon, nullptr));
}
void CloseBalloonOnInput(const MSG& message) {
    if (openBalloon && message.message != WM_MOUSEMOVE && message.message != WM_KEYUP &&
        message.message != WM_CHAR && message.message != WM_LBUTTONUP)
        CloseBalloon();
}

class Edit : Control {
public:
    explicit Edit(HWND window) : Control(window) {}

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        switch (message) {
            case WM_CREATE:
                if (const LPCWSTR text = reinterpret_cast<CREATESTRUCTW*>(lParam)->lpszName)
                    text_.SetText(text);
                break;
            case WM_DESTROY:
                if (balloonEdit == window_) CloseBalloon();
                break;
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_SETTEXT:
                SetText(reinterpret_cast<LPCWSTR>(lParam));
                return TRUE;
            case WM_GETTEXT:
                return CopyText(reinterpret_cast<LPWSTR>(lParam), static_cast<int>(wParam));
            case WM_GETTEXTLENGTH:
                return text_.Length();
            case WM_SETFONT:
            case WM_SIZE: {
                const LRESULT result = OnCommonMessage(message, wParam, lParam);
                LayOut();
                return result;
            }
            case WM_GETDLGCODE:
                return DialogCode(reinterpret_cast<const MSG*>(lParam));
            case WM_SETFOCUS:
                caretHidden_ = false;
                Repaint();
                SendCommand(EN_SETFOCUS);
                return 0;
            case WM_LBUTTONDOWN:
                if (TakePress()) MoveTo(PlaceAt(lParam), GetKeyState(VK_SHIFT) < 0);
                return 0;
            case WM_MOUSEMOVE:
                if (GetCapture() == window_) MoveTo(PlaceAt(lParam), true);
                break;
            case WM_LBUTTONUP:
                if (GetCapture() == window_) ReleaseCapture();
                return 0;
            case WM_LBUTTONDBLCLK: {
                const int place = PlaceAt(lParam);
                Select(text_.WordStart(place), text_.WordEnd(place));
                return 0;
            }
            case WM_KEYDOWN:
                balloon_.reset();
                if (OnKey(static_cast<int>(wParam))) return 0;
                break;
            case WM_CHAR:
                OnCharacter(wParam);
                return 0;
            case WM_CUT:
                SendMessageW(window_, WM_COPY, 0, 0);
                [[fallthrough]];
            case WM_CLEAR:
                if (text_.HasSelection()) Change([&] { return text_.Erase(true, false); });
                return 0;
            case WM_COPY:
                if (text_.HasSelection() && !HasStyle(ES_PASSWORD))
                    ThisMachine().clipboard.text = text_.Selected();
                return 0;
            case WM_PASTE:
                Paste();
                return 0;
            case WM_UNDO:
                Change([&] { return text_.Undo(); });
                return TRUE;
            case EM_GETSEL:
                return GetSelection(reinterpret_cast<DWORD*>(wParam),
                                    reinterpret_cast<DWORD*>(lParam));
            case EM_SETSEL:
                SetSelection(static_cast<int>(wParam), static_cast<int>(lParam));
                return 0;
            case EM_SCROLLCARET:
                ShowCaret();
                return TRUE;
            case EM_LIMITTEXT:
                limit_ = wParam ? static_cast<int>(std::min<WPARAM>(wParam, kNoLimit)) : kNoLimit;
                return 0;
            case EM_GETPASSWORDCHAR:
                return HasStyle(ES_PASSWORD) ? kPasswordDot : 0;
            case EM_GETLIMITTEXT:
                return limit_;
            case EM_SETREADONLY:
                SetWindowLongPtrW(window_, GWL_STYLE,
                                  wParam ? Style() | ES_READONLY : Style() & ~ES_READONLY);
                Repaint();
                return TRUE;
            case EM_SHOWBALLOONTIP:
                return ShowBalloon(*reinterpret_cast<const EDITBALLOONTIP*>(lParam));
            case EM_HIDEBALLOONTIP:
                balloon_.reset();
                CloseBalloon();
                return TRUE;
            case kHideCaret:
                caretHidden_ = true;
                Repaint();
                return TRUE;
            case kGetBalloon:
                return balloon_ ? reinterpret_cast<LRESULT>(&*balloon_) : 0;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    bool IsMultiLine() const { return HasStyle(ES_MULTILINE); }

    // Enter alone is the dialog's; with Ctrl it begins a new line.
    LRESULT DialogCode(const MSG* message) const {
        const bool isNewLine = IsMultiLine() && message && message->message == WM_KEYDOWN &&
                               message->wParam == VK_RETURN && GetKeyState(VK_CONTROL) < 0;
        return DLGC_WANTCHARS | DLGC_HASSETSEL | DLGC_WANTARROWS |
               (isNewLine ? DLGC_WANTALLKEYS : 0);
    }

    // ---- changing the text

    void SetText(LPCWSTR text) {
        text_.SetText(text ? text : u"");
        scroll_ = {};
        LayOut();
        if (!IsMultiLine()) NotifyChange();
    }

    void NotifyChange() {
        SendCommand(EN_UPDATE);
        SendCommand(EN_CHANGE);
    }

    // Does the user's change unless the text is read-only, and tells the parent.
    template <class Work>
    void Change(Work work) {
        if (HasStyle(ES_READONLY) || !work()) return;
        LayOut();
        ShowCaret();
        NotifyChange();
    }

    void Insert(std::u16string_view text) {
        Change([&] { return text_.Insert(text, limit_); });
    }

    void OnCharacter(WPARAM character) {
        switch (character) {
            case kSelectAll:
                return Select(0, text_.Length());
            case kCopy:
                SendMessageW(window_, WM_COPY, 0, 0);
                return;
            case kPaste:
                SendMessageW(window_, WM_PASTE, 0, 0);
                return;
            case kCut:
                SendMessageW(window_, WM_CUT, 0, 0);
                return;
            case kUndo:
                SendMessageW(window_, WM_UNDO, 0, 0);
                return;
            case VK_BACK:
                return Change([&] { return text_.Erase(false, false); });
            case VK_RETURN:
                if (IsMultiLine()) Insert(u"\r\n");
                return;
        }
        const auto unit = static_cast<WCHAR>(character);
        if (iswprint(unit)) Insert({&unit, 1});
    }

    void Paste() {
        if (!OpenClipboard(window_)) return;
        const auto text = static_cast<LPCWSTR>(GetClipboardData(CF_UNICODETEXT));
        std::u16string copy = text ? text : u"";
        CloseClipboard();
        // A single line takes what stands before the first line's end.
        if (!IsMultiLine()) copy.resize(std::min(copy.size(), copy.find_first_of(u"\r\n")));
        if (!copy.empty()) Insert(copy);
    }

    LRESULT CopyText(LPWSTR buffer, int room) const {
        if (!buffer || room <= 0) return 0;
        const std::size_t length = text_.Text().copy(buffer, static_cast<std::size_t>(room) - 1);
        buffer[length] = 0;
        return static_cast<LRESULT>(length);
    }

    // ---- caret and selection

    bool OnKey(int key) {
        const bool extend = GetKeyState(VK_SHIFT) < 0;
        const bool word = GetKeyState(VK_CONTROL) < 0;
        switch (key) {
            case VK_LEFT:
            case VK_RIGHT: {
                const bool forwards = (key == VK_RIGHT) != IsMirrored();
                const int caret = text_.Caret();
                if (text_.HasSelection() && !extend)
                    MoveTo(forwards ? text_.End() : text_.Start(), false);
                else
                    MoveTo(forwards ? text_.Next(caret, word) : text_.Previous(caret, word),
                           extend);
                return true;
            }
            case VK_HOME:
                MoveTo(word ? 0 : lines_[CaretLine()].start, extend);
                return true;
            case VK_END: {
                const TextLine& line = lines_[CaretLine()];
                MoveTo(word ? text_.Length() : line.start + line.length, extend);
                return true;
            }
            case VK_UP:
            case VK_DOWN:
                if (IsMultiLine()) MoveByLine(key == VK_UP ? -1 : 1, extend);
                return true;
            case VK_PRIOR:
            case VK_NEXT:
                if (IsMultiLine())
                    MoveByLine(key == VK_PRIOR ? -ShownLines() : ShownLines(), extend);
                return true;
            case VK_DELETE:
                Change([&] { return text_.Erase(true, word); });
                return true;
        }
        return false;
    }

    void MoveByLine(int lines, bool extend) {
        const int line = std::clamp(CaretLine() + lines, 0, static_cast<int>(lines_.size()) - 1);
        if (line == CaretLine()) return;
        MoveTo(PlaceInLine(lines_[line], XOf(lines_[CaretLine()], text_.Caret())), extend);
    }

    void MoveTo(int place, bool extend) {
        text_.MoveTo(place, extend);
        ShowCaret();
        Repaint();
    }

    void Select(int anchor, int caret) {
        text_.Select(anchor, caret);
        ShowCaret();
        Repaint();
    }

    LRESULT GetSelection(DWORD* start, DWORD* end) const {
        if (start) *start = static_cast<DWORD>(text_.Start());
        if (end) *end = static_cast<DWORD>(text_.End());
        return static_cast<LRESULT>(MAKELONG(text_.Start(), text_.End()));
    }

    // An end of -1 is the text's end; a start of -1 takes the selection away.
    void SetSelection(int start, int end) {
        if (start < 0)
            text_.MoveTo(text_.Caret(), false);
        else
            text_.Select(start, end < 0 ? text_.Length() : end);
        Repaint();
    }

    // ---- lines and places

    bool IsFramed() const { return WindowExStyle(window_) & WS_EX_CLIENTEDGE; }
    bool IsMirrored() const { return WindowExStyle(window_) & WS_EX_LAYOUTRTL; }

    RECT TextArea() const {
        // Text without a frame lines up with the texts around it.
        RECT area = Shrunk(ClientRect(), IsFramed() ? Scaled(kMargin) : 0, 0);
        const int height = LineHeight(Font());
        if (!IsMultiLine())
            area.top = std::max(0L, static_cast<long>(area.bottom - height) / 2);
        else if (IsFramed())
            area.top += Scaled(1);
        return area;
    }

    // Whole ones; the last line is never cut through.
    int ShownLines() const {
        return std::max(1, Height(TextArea()) / std::max(1, LineHeight(Font())));
    }

    void LayOut() {
        const bool wraps = IsMultiLine() && !HasStyle(ES_AUTOHSCROLL);
        if (IsMultiLine())
            lines_ = BreakLines(Font(), text_.Text(), Width(TextArea()),
                                DT_EDITCONTROL | (wraps ? DT_WORDBREAK : 0));
        else
            lines_ = {{0, text_.Length(), text_.Length()}};
        if (lines_.empty()) lines_ = {{0, 0, 0}};
        // No room stays empty below while there are lines above.
        const int last = std::max(0, static_cast<int>(lines_.size()) - ShownLines());
        scroll_.y = std::min<LONG>(scroll_.y, last);
        Repaint();
    }

    std::u16string ShownText(const TextLine& line) const {
        if (HasStyle(ES_PASSWORD)) return std::u16string(line.length, kPasswordDot);
        return text_.Text().substr(line.start, line.length);
    }

    int CaretLine() const {
        int line = 0;
        while (line + 1 < static_cast<int>(lines_.size()) &&
               text_.Caret() >= lines_[line + 1].start)
            ++line;
        return line;
    }

    // Distance of a place in the text from the start of its line.
    int XOf(const TextLine& line, int place) const {
        const std::vector<int> places = CaretPositions(Font(), ShownText(line));
        const int x = places[std::clamp(place - line.start, 0, line.length)];
        // In a mirrored window distances count from the right, those of characters from the left.
        return IsMirrored() ? TextWidth(Font(), ShownText(line)) - x : x;
    }

    int PlaceInLine(const TextLine& line, int x) const {
        int best = line.start;
        int distance = INT32_MAX;
        for (int place = line.start; place <= line.start + line.length; ++place) {
            const int away = std::abs(XOf(line, place) - x);
            if (away < distance) best = place;
            distance = std::min(distance, away);
        }
        return best;
    }

    int PlaceAt(LPARAM point) const {
        const RECT area = TextArea();
        const int x = static_cast<SHORT>(LOWORD(point)) - area.left + scroll_.x;
        const int y = static_cast<SHORT>(HIWORD(point)) - area.top;
        const int line = y / std::max(1, LineHeight(Font())) + scroll_.y;
        return PlaceInLine(lines_[std::clamp(line, 0, static_cast<int>(lines_.size()) - 1)], x);
    }

    // Scrolls as far as the caret needs it: by pixels sideways, by lines up and down.
    void ShowCaret() {
        const RECT area = TextArea();
        const int line = CaretLine();
        const int x = XOf(lines_[line], text_.Caret());
        const int width = std::max(1, Width(area) - Scaled(1));
        const POINT before = scroll_;
        const int end = TextWidth(Font(), ShownText(lines_[line]));
        scroll_.x =
            std::min<LONG>(std::clamp<LONG>(scroll_.x, x - width, x), std::max(0, end - width));
        if (IsMultiLine()) scroll_.y = std::clamp<LONG>(scroll_.y, line - ShownLines() + 1, line);
        if (scroll_.x != before.x || scroll_.y != before.y) Repaint();
    }

    // ---- painting

    HBRUSH Ground(HDC context) const {
        const bool fixed = IsDisabled() || HasStyle(ES_READONLY);
        const HBRUSH brush =
            AskColors(window_, fixed ? WM_CTLCOLORSTATIC : WM_CTLCOLOREDIT, context);
        return fixed && IsFramed() && brush == StockSolidBrush(Colors().window)
                   ? StockSolidBrush(Colors().disabled_face)
                   : brush;
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const HBRUSH ground = Ground(context);
        SetFieldGround(window_, ground);
        const RECT client = ClientRect();
        FillRect(context, &client, ground);
        const RECT area = TextArea();
        IntersectClipRect(context, area.left - Scaled(1), 0, area.right + Scaled(1), client.bottom);
        const int height = LineHeight(Font());
        const int end = std::min(static_cast<int>(lines_.size()), scroll_.y + ShownLines());
        for (int i = scroll_.y; i < end; ++i)
            PaintLine(context, lines_[i], area.left - scroll_.x,
                      area.top + (i - scroll_.y) * height, height);
        if (!IsFocused() || caretHidden_ || IsDisabled()) return;
        const int line = CaretLine();
        const int x = area.left - scroll_.x + XOf(lines_[line], text_.Caret());
        const int top = area.top + (line - scroll_.y) * height;
        const RECT caret{x, top, x + Scaled(1), top + height};
        FillRect(context, &caret, StockSolidBrush(Colors().text));
    }

    void PaintLine(HDC context, const TextLine& line, int left, int top, int height) const {
        const int from = std::max(text_.Start(), line.start);
        const int to = std::min(text_.End(), line.start + line.length);
        if (IsFocused() && from < to) {
            const auto [start, end] = std::minmax({XOf(line, from), XOf(line, to)});
            const RECT selected{left + start, top, left + end, top + height};
            FillRect(context, &selected, StockSolidBrush(Colors().selection));
        }
        const std::u16string text = ShownText(line);
        TextOutW(context, left, top, text.c_str(), static_cast<int>(text.size()));
    }

    // ---- balloon

    bool ShowBalloon(const EDITBALLOONTIP& request) {
        balloon_ = {request.pszTitle ? request.pszTitle : u"",
                    request.pszText ? request.pszText : u"", request.ttiIcon};
        [[maybe_unused]] static const bool watching = (WatchInput(CloseBalloonOnInput), true);
        CloseBalloon();
        balloonEdit = window_;
        openBalloon = CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE, u"tooltips_class32",
                                      nullptr, WS_POPUP | TTS_NOPREFIX, 0, 0, 0, 0, window_,
                                      nullptr, nullptr, nullptr);
        TOOLINFOW tool{};
        tool.cbSize = kToolInfoSize;
        tool.uFlags = TTF_TRACK | TTF_ABSOLUTE | TTF_TRANSPARENT;
        tool.hwnd = window_;
        tool.lpszText = balloon_->text.c_str();
        POINT below{Scaled(8), ClientRect().bottom + Scaled(4)};
        ClientToScreen(window_, &below);
        SendMessageW(openBalloon, TTM_SETMAXTIPWIDTH, 0, Scaled(300));
        SendMessageW(openBalloon, TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&tool));
        SendMessageW(openBalloon, TTM_SETTITLEW, static_cast<WPARAM>(balloon_->icon),
                     reinterpret_cast<LPARAM>(balloon_->title.c_str()));
        SendMessageW(openBalloon, TTM_TRACKPOSITION, 0, MAKELPARAM(below.x, below.y));
        SendMessageW(openBalloon, TTM_TRACKACTIVATE, TRUE, reinterpret_cast<LPARAM>(&tool));
        return true;
    }

    EditableText text_;
    std::vector<TextLine> lines_{{0, 0, 0}};
    POINT scroll_{};  // pixels sideways, lines down
    int limit_ = kDefaultLimit;
    bool caretHidden_ = false;
    std::optional<BalloonTip> balloon_;
};

const bool registered = RegisterControl<Edit>(u"Edit", CS_DBLCLKS);

}  // namespace

BOOL HideCaret(HWND edit) {
    return SendMessageW(edit, kHideCaret, 0, 0) != 0;
}

const BalloonTip* ShownBalloonTip(HWND edit) {
    return reinterpret_cast<const BalloonTip*>(SendMessageW(edit, kGetBalloon, 0, 0));
}
