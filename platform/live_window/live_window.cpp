#include "platform/live_window/live_window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <string>
#include <string_view>
#include <utility>

#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"
#include "platform/live_window/key_codes.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/dismissal.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"
#include "platform/windows/timers.h"

namespace {

// Without a display SDL would paint out of everybody's sight, and a program that waits for its user
// would wait for ever.
bool HasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}
bool IsInSight() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

// SDL's video part, in use as long as this is.
struct SdlVideo {
    SdlVideo() : works(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {}
    ~SdlVideo() {
        if (works) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    SdlVideo(const SdlVideo&) = delete;
    SdlVideo& operator=(const SdlVideo&) = delete;

    const bool works;
};

template <auto destroy>
struct Destroyer {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};
using SdlWindow = std::unique_ptr<SDL_Window, Destroyer<SDL_DestroyWindow>>;
using SdlRenderer = std::unique_ptr<SDL_Renderer, Destroyer<SDL_DestroyRenderer>>;
using SdlTexture = std::unique_ptr<SDL_Texture, Destroyer<SDL_DestroyTexture>>;
using SdlCursor = std::unique_ptr<SDL_Cursor, Destroyer<SDL_FreeCursor>>;

SDL_SystemCursor CursorKind(HCURSOR cursor) {
    const struct {
        LPCWSTR id;
        SDL_SystemCursor kind;
    } kinds[] = {{IDC_IBEAM, SDL_SYSTEM_CURSOR_IBEAM},
                 {IDC_HAND, SDL_SYSTEM_CURSOR_HAND},
                 {IDC_WAIT, SDL_SYSTEM_CURSOR_WAIT}};
    for (const auto& known : kinds)
        if (LoadCursorW(nullptr, known.id) == cursor) return known.kind;
    return SDL_SYSTEM_CURSOR_ARROW;
}

void FeedButton(const SDL_MouseButtonEvent& event) {
    // A third quick click begins a new pair.
    const int clicks = event.clicks % 2 ? 1 : 2;
    const bool down = event.type == SDL_MOUSEBUTTONDOWN;
    FeedMouseMove({event.x, event.y});
    if (event.button == SDL_BUTTON_LEFT) FeedMouseButton(MouseButton::Left, down, clicks);
    if (event.button == SDL_BUTTON_RIGHT) FeedMouseButton(MouseButton::Right, down, clicks);
}

// Addresses go to the desktop's own programs. Whatever else the shell is asked for stays unopened:
// a live window runs nothing of the host system.
int OpenOnDesktop(const ShellStart& start) {
    constexpr int kOpened = 42, kNotFound = 2;
    for (const std::u16string_view scheme : {u"http://", u"https://", u"mailto:"})
        if (EqualNoCase(std::u16string_view(start.file).substr(0, scheme.size()), scheme))
            return SDL_OpenURL(ToUtf8(start.file).c_str()) == 0 ? kOpened : kNotFound;
    return kNotFound;
}

void FeedText(const char* text) {
    for (const char16_t character : ToWide(text)) FeedCharacter(character);
}

class SdlLiveWindow : public LiveWindow, private IdleSource {
public:
    SdlLiveWindow(std::unique_ptr<SdlVideo> video, SdlWindow window, SdlRenderer renderer)
        : video_(std::move(video)),
          window_(std::move(window)),
          renderer_(std::move(renderer)),
          earlier_(SetIdleSource(this)),
          earlierOpener_(std::exchange(ThisMachine().openByShell, OpenOnDesktop)) {
        SDL_StartTextInput();
        TakeClipboard();
    }
    ~SdlLiveWindow() override {
        SetIdleSource(earlier_);
        ThisMachine().openByShell = std::move(earlierOpener_);
    }

private:
    // Shows what has changed, then waits for the user or for the next timer.
    bool OnIdle() override {
        if (dismissals_ > 0) {
            --dismissals_;
            DismissActiveWindow();
            return true;
        }
        GiveClipboard();
        ShowCursor();
        if (RECT changed; TakeDesktopChanges(&changed)) Show(changed);
        SDL_Event event;
        if (!SDL_WaitEventTimeout(&event, TimeToNextTimer())) return true;
        do Take(event);
        while (SDL_PollEvent(&event));
        return true;
    }

    void Show(const RECT& changed) {
        const Surface& picture = DesktopPicture();
        if (!texture_)
            texture_.reset(SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_RGB888,
                                             SDL_TEXTUREACCESS_STREAMING, picture.Width(),
                                             picture.Height()));
        const SDL_Rect area{changed.left, changed.top, Width(changed), Height(changed)};
        SDL_UpdateTexture(texture_.get(), &area, picture.Row(changed.top) + changed.left * 4,
                          picture.RowBytes());
        Present();
    }

    void Present() {
        SDL_RenderCopy(renderer_.get(), texture_.get(), nullptr, nullptr);
        SDL_RenderPresent(renderer_.get());
    }

    void Take(const SDL_Event& event) {
        switch (event.type) {
            case SDL_MOUSEMOTION:
                FeedMouseMove({event.motion.x, event.motion.y});
                return;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                FeedButton(event.button);
                return;
            case SDL_MOUSEWHEEL:
                FeedMouseWheel(event.wheel.y * WHEEL_DELTA);
                return;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (const int key = KeyCodeOf(event.key.keysym))
                    FeedKey(key, event.type == SDL_KEYDOWN);
                return;
            case SDL_TEXTINPUT:
                FeedText(event.text.text);
                return;
            case SDL_CLIPBOARDUPDATE:
                TakeClipboard();
                return;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_EXPOSED && texture_) Present();
                return;
            case SDL_QUIT:
                // The real window stands for all that it shows.
                dismissals_ = kMostDismissals;
                return;
        }
    }

    void ShowCursor() {
        const SDL_SystemCursor kind = CursorKind(GetCursor());
        if (cursor_ && kind == cursorKind_) return;
        SdlCursor next(SDL_CreateSystemCursor(kind));
        SDL_SetCursor(next.get());
        cursor_ = std::move(next);
        cursorKind_ = kind;
    }

    // The machine's clipboard is that of the display.
    void TakeClipboard() {
        char* text = SDL_GetClipboardText();
        if (text && *text) ThisMachine().clipboard.text = ToWide(text);
        SDL_free(text);
        clipboard_ = ThisMachine().clipboard.text;
    }

    void GiveClipboard() {
        const auto& text = ThisMachine().clipboard.text;
        if (text == clipboard_) return;
        clipboard_ = text;
        SDL_SetClipboardText(text ? ToUtf8(*text).c_str() : "");
    }

    std::unique_ptr<SdlVideo> video_;
    SdlWindow window_;
    SdlRenderer renderer_;
    SdlTexture texture_;
    SdlCursor cursor_;
    SDL_SystemCursor cursorKind_ = SDL_SYSTEM_CURSOR_ARROW;
    std::optional<std::u16string> clipboard_;
    int dismissals_ = 0;  // still to come
    IdleSource* earlier_;
    std::function<int(const ShellStart&)> earlierOpener_;
};

// Makes the desktop no larger than the display can show inside a window's frame, and tells where it
// goes. How large the frame is can be asked only once the window shows, and window managers differ
// in whether a place means the frame's corner or the window's: a title bar's height stays free on
// both sides.
POINT FitDesktop() {
    constexpr SIZE kLargestFrame{8, 40};
    SDL_Rect usable{};
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED};
    SIZE& size = ThisMachine().screen.size;
    size = {std::min(size.cx, usable.w - 2 * kLargestFrame.cx),
            std::min(size.cy, usable.h - 2 * kLargestFrame.cy)};
    return {usable.x + (usable.w - size.cx) / 2, usable.y + (usable.h - size.cy) / 2};
}

}  // namespace

std::unique_ptr<LiveWindow> LiveWindow::Open(const char* title) {
    if (!HasDisplay()) return nullptr;
    // SDL takes two clicks on neighbouring rows for a double click unless told how near is near.
    SDL_SetHint(SDL_HINT_MOUSE_DOUBLE_CLICK_RADIUS,
                std::to_string(GetSystemMetrics(SM_CXDOUBLECLK)).c_str());
    // SDL would turn signals into requests to close a window.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    auto video = std::make_unique<SdlVideo>();
    if (!video->works || !IsInSight()) return nullptr;
    const POINT place = FitDesktop();
    const SIZE size = ThisMachine().screen.size;
    // Hidden at first: making the renderer can replace the window by another one.
    SdlWindow window(
        SDL_CreateWindow(title, place.x, place.y, size.cx, size.cy, SDL_WINDOW_HIDDEN));
    SdlRenderer renderer(window ? SDL_CreateRenderer(window.get(), -1, SDL_RENDERER_SOFTWARE)
                                : nullptr);
    if (!renderer) return nullptr;
    SDL_ShowWindow(window.get());
    return std::make_unique<SdlLiveWindow>(std::move(video), std::move(window),
                                           std::move(renderer));
}
