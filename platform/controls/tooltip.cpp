#include "platform/controls/tooltip.h"

#include <algorithm>
#include <utility>

#include "platform/controls/control.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/screen.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"

namespace {

// Milliseconds until a tip shows, shows for the next tool, and goes by itself.
struct Delays {
    int initial = 500;
    int reshow = 100;
    int autopop = 5000;
};
constexpr UINT_PTR kShowTimer = 1;
constexpr UINT_PTR kHideTimer = 2;

// Lengths at 96 dpi.
constexpr int kMargin = 6;
constexpr int kTitleGap = 4;
constexpr int kBelowCursor = 20;

class Tip;
std::vector<Tip*>& AllTips() {
    static auto* tips = new std::vector<Tip*>;
    return *tips;
}

// The same font in bold, for titles.
class BoldFont {
public:
    explicit BoldFont(HFONT font) {
        LOGFONTW description{};
        GetObjectW(font, sizeof description, &description);
        description.lfWeight = FW_BOLD;
        bold_ = CreateFontIndirectW(&description);
    }
    ~BoldFont() { DeleteObject(bold_); }
    BoldFont(const BoldFont&) = delete;
    BoldFont& operator=(const BoldFont&) = delete;
    operator HFONT() const { return bold_; }

private:
    HFONT bold_;
};

class Tip : Control {
public:
    explicit Tip(HWND window) : Control(window) {
        AllTips().push_back(this);
        [[maybe_unused]] static const bool watching = (WatchInput(Watch), true);
    }
    ~Tip() { std::erase(AllTips(), this); }

    HWND Window() const { return window_; }
    const std::vector<TipTool>& Tools() const { return tools_; }
    std::optional<ShownTip> Shown() const {
        if (!IsShowing()) return std::nullopt;
        return ShownTip{title_, shown_->text, tracking_};
    }

    LRESULT OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        const auto* info = reinterpret_cast<const TOOLINFOW*>(lParam);
        switch (message) {
            case WM_PAINT:
                Paint(wParam);
                return 0;
            case WM_NCHITTEST:
                return HTTRANSPARENT;
            case WM_TIMER:
                KillTimer(window_, wParam);
                if (wParam == kShowTimer) ShowWaiting();
                if (wParam == kHideTimer) Hide();
                return 0;
            case TTM_ACTIVATE:
                active_ = wParam != 0;
                if (!active_) Hide();
                return 0;
            case TTM_SETDELAYTIME:
                SetDelay(wParam, static_cast<SHORT>(LOWORD(lParam)));
                return 0;
            case TTM_RELAYEVENT:
                Relay(*reinterpret_cast<const MSG*>(lParam));
                return 0;
            case TTM_GETTOOLCOUNT:
                return static_cast<LRESULT>(tools_.size());
            case TTM_ADDTOOLW:
                return Add(*info);
            case TTM_DELTOOLW:
                Remove(*info);
                return 0;
            case TTM_NEWTOOLRECTW:
                if (TipTool* tool = Find(*info)) {
                    tool->rect = info->rect;
                    HideIfShown(*tool);
                }
                return 0;
            case TTM_UPDATETIPTEXTW:
                if (TipTool* tool = Find(*info)) {
                    tool->text = info->lpszText ? info->lpszText : u"";
                    HideIfShown(*tool);
                }
                return 0;
            case TTM_TRACKPOSITION:
                trackPlace_ = PointIn(lParam);
                if (tracking_) Place(trackPlace_);
                return 0;
            case TTM_TRACKACTIVATE:
                Hide();
                if (const TipTool* tool = wParam && info ? Find(*info) : nullptr) {
                    tracking_ = true;
                    Show(*tool, trackPlace_);
                }
                return 0;
            case TTM_SETTIPBKCOLOR:
                ground_ = static_cast<COLORREF>(wParam);
                Repaint();
                return 0;
            case TTM_GETTIPBKCOLOR:
                return ground_.value_or(Colors().tip);
            case TTM_SETMAXTIPWIDTH:
                return std::exchange(maxWidth_, static_cast<int>(lParam));
            case TTM_SETTITLEW:
                icon_ = static_cast<int>(wParam);
                title_ = lParam ? reinterpret_cast<LPCWSTR>(lParam) : u"";
                return TRUE;
            case TTM_POP:
                Hide();
                return 0;
        }
        return OnCommonMessage(message, wParam, lParam);
    }

private:
    // ---- tools

    TipTool* Find(const TOOLINFOW& info) {
        const auto tool = std::find_if(tools_.begin(), tools_.end(), [&](const TipTool& known) {
            return known.window == info.hwnd && known.id == info.uId;
        });
        return tool == tools_.end() ? nullptr : &*tool;
    }

    bool Add(const TOOLINFOW& info) {
        if (info.cbSize < kToolInfoSize) return false;
        TipTool tool{info.hwnd, info.uId, info.uFlags, info.rect,
                     info.lpszText ? info.lpszText : u""};
        if (TipTool* known = Find(info)) {
            HideIfShown(*known);
            *known = std::move(tool);
        } else {
            tools_.push_back(std::move(tool));
        }
        return true;
    }

    void Remove(const TOOLINFOW& info) {
        TipTool* tool = Find(info);
        if (!tool) return;
        HideIfShown(*tool);
        tools_.erase(tools_.begin() + (tool - tools_.data()));
    }

    static bool IsSame(const std::optional<TipTool>& a, const TipTool* b) {
        return a ? b && a->window == b->window && a->id == b->id : !b;
    }

    static RECT PlaceOnScreen(const TipTool& tool) {
        RECT rect = tool.rect;
        if (tool.flags & TTF_IDISHWND)
            GetWindowRect(reinterpret_cast<HWND>(tool.id), &rect);
        else
            MapWindowPoints(tool.window, nullptr, &rect);
        return rect;
    }

    // Of the tools at a point the one that was added last. `target` is the window that the mouse
    // message goes to: what lies in other windows isn't under the mouse.
    const TipTool* ToolAt(HWND target, POINT screen) const {
        for (auto tool = tools_.rbegin(); tool != tools_.rend(); ++tool) {
            if (tool->text.empty()) continue;
            if (target != tool->window && !IsChild(tool->window, target)) continue;
            const HWND shown =
                tool->flags & TTF_IDISHWND ? reinterpret_cast<HWND>(tool->id) : tool->window;
            if (IsWindowVisible(shown) && Contains(PlaceOnScreen(*tool), screen)) return &*tool;
        }
        return nullptr;
    }

    // ---- the mouse

    static void Watch(const MSG& message) {
        const std::vector<Tip*> tips = AllTips();
        for (Tip* tip : tips)
            if (!tip->tools_.empty()) tip->OnInput(message, message.pt, false);
    }

    void Relay(const MSG& message) {
        POINT point = PointIn(message.lParam);
        ClientToScreen(message.hwnd, &point);
        OnInput(message, point, true);
    }

    void OnInput(const MSG& message, POINT screen, bool relayed) {
        if (!active_ || tracking_) return;
        if (message.message != WM_MOUSEMOVE) {
            // Who clicks or types has read enough, until the mouse is over something else.
            if (message.message != WM_LBUTTONUP && message.message != WM_KEYUP) Hide();
            return;
        }
        const TipTool* tool = ToolAt(message.hwnd, screen);
        if (IsSame(under_, tool)) return;
        // A tool that isn't watched shows only when its owner relays the mouse.
        if (tool && !relayed && !(tool->flags & TTF_SUBCLASS)) tool = nullptr;
        const bool wasShowing = IsShowing();
        Hide();
        under_ = tool ? std::optional(*tool) : std::nullopt;
        if (tool)
            SetTimer(window_, kShowTimer, wasShowing ? delays_.reshow : delays_.initial, nullptr);
    }

    void SetDelay(WPARAM which, int milliseconds) {
        if (which == TTDT_INITIAL) delays_.initial = milliseconds;
        if (which == TTDT_RESHOW) delays_.reshow = milliseconds;
        if (which == TTDT_AUTOPOP) delays_.autopop = milliseconds;
        if (which == TTDT_AUTOMATIC)
            delays_ = milliseconds < 0 ? Delays{}
                                       : Delays{milliseconds, milliseconds / 5, milliseconds * 10};
    }

    // ---- showing

    bool IsShowing() const { return shown_ && IsWindowVisible(window_); }

    // What stands at a point doesn't go for the sake of a tool that is only under the mouse.
    void HideIfShown(const TipTool& tool) {
        const bool isUnder = IsSame(under_, &tool);
        if (IsSame(shown_, &tool) || (isUnder && !tracking_)) Hide();
        if (isUnder) under_.reset();
    }

    void Hide() {
        KillTimer(window_, kShowTimer);
        KillTimer(window_, kHideTimer);
        tracking_ = false;
        if (!shown_) return;
        shown_.reset();
        ShowWindow(window_, SW_HIDE);
    }

    void ShowWaiting() {
        POINT cursor{};
        GetCursorPos(&cursor);
        if (!under_ || !IsWindow(under_->window)) return;
        Show(*under_, {cursor.x, cursor.y + Scaled(kBelowCursor)});
        SetTimer(window_, kHideTimer, static_cast<UINT>(delays_.autopop), nullptr);
    }

    void Show(const TipTool& tool, POINT place) {
        shown_ = tool;
        const SIZE size = MeasureAll();
        SetWindowPos(window_, HWND_TOP, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOACTIVATE);
        Place(place);
        ShowWindow(window_, SW_SHOWNOACTIVATE);
        Repaint();
    }

    // As near to the point as the screen has room.
    void Place(POINT point) const {
        RECT rect{};
        GetWindowRect(window_, &rect);
        const LONG right = GetSystemMetrics(SM_CXSCREEN) - Width(rect);
        const LONG bottom = GetSystemMetrics(SM_CYSCREEN) - Height(rect);
        SetWindowPos(window_, nullptr, std::max(0L, long{std::min(point.x, right)}),
                     std::max(0L, long{std::min(point.y, bottom)}), 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    }

    UINT TextFormat() const {
        return (maxWidth_ > 0 ? DT_WORDBREAK : DT_LEFT) |
               (WindowStyle(window_) & TTS_NOPREFIX ? DT_NOPREFIX : 0);
    }

    static SIZE Measure(HDC context, const std::u16string& text, int width, UINT format) {
        if (text.empty()) return {};
        RECT rect{0, 0, width, 0};
        DrawTextW(context, text.c_str(), static_cast<int>(text.size()), &rect,
                  format | DT_CALCRECT);
        return {rect.right, rect.bottom};
    }

    int IconWidth() const { return icon_ ? GetSystemMetrics(SM_CXSMICON) + Scaled(kTitleGap) : 0; }

    // The title, bold and with its icon, and how much higher it makes the tip.
    SIZE MeasureTitle(HDC context) const {
        if (title_.empty()) return {};
        const BoldFont bold(Font());
        const HGDIOBJ earlier = SelectObject(context, bold);
        const SIZE size = Measure(context, title_, 0, DT_SINGLELINE | DT_NOPREFIX);
        SelectObject(context, earlier);
        const LONG height =
            icon_ ? std::max<LONG>(size.cy, GetSystemMetrics(SM_CYSMICON)) : size.cy;
        return {size.cx + IconWidth(), height + Scaled(kTitleGap)};
    }

    SIZE MeasureAll() const {
        const HDC context = CreateCompatibleDC(nullptr);
        SelectObject(context, Font());
        const SIZE title = MeasureTitle(context);
        const SIZE text = Measure(context, shown_->text, std::max(0, maxWidth_), TextFormat());
        DeleteDC(context);
        return {std::max(title.cx, text.cx) + 2 * Scaled(kMargin),
                title.cy + text.cy + 2 * Scaled(kMargin)};
    }

    void Paint(WPARAM given) const {
        const ControlPaint context(window_, given, Font());
        const RECT client = ClientRect();
        DrawTipFrame(context, client);
        if (ground_) {
            const RECT inside = Shrunk(client, Scaled(2));
            FillRect(context, &inside, StockSolidBrush(*ground_));
        }
        if (!shown_) return;
        SetTextColor(context, Colors().text);
        RECT place = Shrunk(client, Scaled(kMargin));
        if (!title_.empty()) place.top += PaintTitle(context, place);
        DrawTextW(context, shown_->text.c_str(), static_cast<int>(shown_->text.size()), &place,
                  TextFormat());
    }

    int PaintTitle(HDC context, RECT place) const {
        const int height = MeasureTitle(context).cy;
        place.bottom = place.top + height - Scaled(kTitleGap);
        if (icon_) {
            const int size = GetSystemMetrics(SM_CXSMICON);
            DrawSymbol(context, {place.left, place.top, place.left + size, place.top + size},
                       icon_ == TTI_INFO      ? Symbol::information
                       : icon_ == TTI_WARNING ? Symbol::warning
                                              : Symbol::error);
            place.left += IconWidth();
        }
        const BoldFont bold(Font());
        const HGDIOBJ earlier = SelectObject(context, bold);
        DrawTextW(context, title_.c_str(), static_cast<int>(title_.size()), &place,
                  DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
        SelectObject(context, earlier);
        return height;
    }

    std::vector<TipTool> tools_;
    std::optional<TipTool> under_;  // the tool under the mouse, whether its tip shows or not
    std::optional<TipTool> shown_;
    std::u16string title_;
    int icon_ = TTI_NONE;
    std::optional<COLORREF> ground_;
    Delays delays_;
    POINT trackPlace_{};
    int maxWidth_ = -1;
    bool active_ = true;
    bool tracking_ = false;
};

const bool registered = RegisterControl<Tip>(u"tooltips_class32");

const Tip* FindTip(HWND window) {
    for (const Tip* tip : AllTips())
        if (tip->Window() == window) return tip;
    return nullptr;
}

}  // namespace

std::vector<TipTool> TipTools(HWND window) {
    const Tip* tip = FindTip(window);
    return tip ? tip->Tools() : std::vector<TipTool>{};
}

std::optional<ShownTip> ShownTipOf(HWND window) {
    const Tip* tip = FindTip(window);
    return tip ? tip->Shown() : std::nullopt;
}

std::vector<HWND> TipWindows() {
    std::vector<HWND> windows;
    for (const Tip* tip : AllTips()) windows.push_back(tip->Window());
    return windows;
}
