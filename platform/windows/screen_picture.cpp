// The picture of the whole screen, put together from the pictures of the top-level windows.
#include <algorithm>
#include <utility>

#include "platform/drawing/device_context.h"
#include "platform/drawing/surface.h"
#include "platform/drawing/theme.h"
#include "platform/machine/machine.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_record.h"

namespace {

constexpr COLORREF kGround = RGB(58, 110, 142);

struct ScreenPicture {
    Surface surface{1, 1, 32};
    RECT stale{};    // to be put together again
    RECT changed{};  // since the last TakeDesktopChanges
};

ScreenPicture& ThePicture() {
    static auto* picture = new ScreenPicture;
    const SIZE size = ThisMachine().screen.size;
    if (picture->surface.Width() != size.cx || picture->surface.Height() != size.cy) {
        picture->surface = Surface(std::max(1, size.cx), std::max(1, size.cy), 32);
        picture->stale = picture->surface.Bounds();
    }
    return *picture;
}

// Only once somebody looks at the screen is its picture made and kept up to date.
bool somebody_looks = false;

// A window that asks for more painting each time it paints would never come to an end.
void PaintAllWindows() {
    constexpr int kMostRounds = 8;
    for (int round = 0; round < kMostRounds && PaintWindows(); ++round) {
    }
}

void CopyWindow(const Window& window, Surface& target, const RECT& area) {
    if (!window.IsShown() || !window.picture) return;
    const RECT part = Common(Common(window.place, area), target.Bounds());
    if (IsEmpty(part)) return;
    CopyPixels(target, {part.left, part.top}, *window.picture,
               Moved(part, -window.place.left, -window.place.top));
}

}  // namespace

void ScreenChanged(const RECT& rect) {
    if (somebody_looks) ThePicture().stale = Bounds(ThePicture().stale, rect);
}

HDC GetScreenContext() {
    somebody_looks = true;
    ScreenPicture& picture = ThePicture();
    const RECT all = picture.surface.Bounds();
    return CreateSurfaceDC(picture.surface, {0, 0}, {all.right, all.bottom}, all);
}

const Surface& DesktopPicture() {
    somebody_looks = true;
    PaintAllWindows();
    ScreenPicture& picture = ThePicture();
    const RECT stale = Common(picture.stale, picture.surface.Bounds());
    picture.stale = {};
    if (IsEmpty(stale)) return picture.surface;
    Fill(picture.surface, stale, ToPixel(kGround));
    for (const Window* window : TheDesktop().stack) CopyWindow(*window, picture.surface, stale);
    picture.changed = Bounds(picture.changed, stale);
    return picture.surface;
}

bool TakeDesktopChanges(RECT* changed) {
    DesktopPicture();
    ScreenPicture& picture = ThePicture();
    if (changed) *changed = picture.changed;
    return !IsEmpty(std::exchange(picture.changed, {}));
}

Surface WindowPicture(HWND handle) {
    PaintAllWindows();
    Window* window = FindWindowRecord(handle);
    const RECT box = window ? BoxOnSurface(*window) : RECT{};
    Surface picture(std::max(1, Width(box)), std::max(1, Height(box)), 32);
    const auto& whole = window ? RootOf(*window).picture : nullptr;
    if (!whole) return picture;
    const RECT part = Common(box, whole->Bounds());
    CopyPixels(picture, {part.left - box.left, part.top - box.top}, *whole, part);
    return picture;
}
