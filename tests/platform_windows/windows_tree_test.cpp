/*
 * Checks the tree of windows: the order of siblings, mirrored coordinates, calls on windows that
 * are gone, and the messages sent while windows are placed or destroyed. Each test builds its own
 * desktop and opens probe windows under it, then compares what the window calls report with pixels
 * of the picture or with the noted messages. A probe's answer can step into a message with a
 * result of its own, or return nothing to leave it to the usual handling.
 */
#include <gmock/gmock.h>

#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

COLORREF ColorAt(HWND root, int x, int y) {
    return ToColor(WindowPicture(root).At(x, y));
}

constexpr COLORREF kRed = RGB(200, 0, 0);
constexpr COLORREF kBlue = RGB(0, 0, 200);

TEST(WindowTree, LaterSiblingsLieAboveUntilAnotherIsRaisedAndStayInTheirOrder) {
    ProbeDesktop desktop;
    ProbeWindow first("first", kRed), second("second", kBlue);
    first.Open(desktop.root, {0, 0, 100, 100}, 7);
    second.Open(desktop.root, {50, 0, 150, 100}, 7);

    EXPECT_EQ(WindowFromPoint({60, 10}), second.m_hWnd);
    EXPECT_EQ(ColorAt(desktop.root, 60, 10), kBlue);

    BringWindowToTop(first);
    EXPECT_EQ(WindowFromPoint({60, 10}), first.m_hWnd);
    EXPECT_EQ(ColorAt(desktop.root, 60, 10), kRed);
    // Raising changes what lies on top but not the order of siblings, which still begins with
    // first, so GetDlgItem finds first among the two windows numbered 7.
    EXPECT_EQ(GetWindow(desktop.root, GW_CHILD), first.m_hWnd);
    EXPECT_EQ(GetWindow(first, GW_HWNDNEXT), second.m_hWnd);
    EXPECT_EQ(GetDlgItem(desktop.root, 7), first.m_hWnd);

    SetWindowPos(second, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    EXPECT_EQ(ColorAt(desktop.root, 60, 10), kBlue);

    // Here the order does change: first now comes after second, and the later sibling lies above,
    // so the overlap turns red.
    SetWindowPos(first, second, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    EXPECT_EQ(ColorAt(desktop.root, 60, 10), kRed);
    EXPECT_EQ(GetWindow(second, GW_HWNDNEXT), first.m_hWnd);
}

TEST(WindowTree, ChildrenOfAMirroredParentAreCountedFromTheRight) {
    ProbeDesktop desktop(WS_EX_LAYOUTRTL);
    ProbeWindow page("page"), control("control", kRed);
    page.Open(desktop.root, {10, 0, 210, 200});
    control.Open(page, {5, 20, 45, 40});

    RECT place{};
    GetWindowRect(page, &place);
    // The desktop is 400 wide, so the page spans 400 - 210 = 190 to 400 - 10 = 390.
    EXPECT_THAT((std::array{place.left, place.right}), ElementsAre(190, 390));
    GetWindowRect(control, &place);
    // The page is mirrored as well: the control spans 390 - 45 = 345 to 390 - 5 = 385.
    EXPECT_THAT((std::array{place.left, place.right}), ElementsAre(345, 385));
    EXPECT_EQ(ColorAt(desktop.root, 345, 20), kRed);
    EXPECT_NE(ColorAt(desktop.root, 344, 20), kRed);

    // Back into the parent's coordinates, as a rectangle and as the pixel under the mouse.
    MapWindowPoints(nullptr, page, &place);
    // The edges swap on the way, since 345 gives 45 and 385 gives 5; left must stay below right.
    EXPECT_THAT((std::array{place.left, place.right}), ElementsAre(5, 45));
    POINT mouse{384, 25};
    ScreenToClient(control, &mouse);
    // 384 is the control's rightmost pixel and thus its column 0. A pixel maps to 385 - 1 - x, one
    // less than an edge would.
    EXPECT_EQ(mouse.x, 0);
    EXPECT_EQ(ChildWindowFromPointEx(page, {5, 25}, CWP_ALL), control.m_hWnd);
}

TEST(WindowTree, DeadAndNullWindowsFailQuietly) {
    ProbeDesktop desktop;
    ProbeWindow probe("probe");
    // The handle is kept because the probe's m_hWnd is null once the window is destroyed.
    const HWND dead = probe.Open(desktop.root, {0, 0, 10, 10});
    DestroyWindow(dead);
    for (const HWND window : {dead, HWND{nullptr}}) {
        RECT rect{1, 2, 3, 4};
        EXPECT_FALSE(GetWindowRect(window, &rect));
        EXPECT_FALSE(ShowWindow(window, SW_SHOW));
        EXPECT_FALSE(EnableWindow(window, TRUE));
        EXPECT_FALSE(SetWindowPos(window, nullptr, 0, 0, 1, 1, 0));
        EXPECT_FALSE(PostMessageW(window, WM_USER, 0, 0));
        EXPECT_FALSE(DestroyWindow(window));
        EXPECT_EQ(SendMessageW(window, WM_GETTEXTLENGTH, 0, 0), 0);
        EXPECT_EQ(SetWindowLongPtrW(window, GWL_STYLE, 5), 0);
        EXPECT_EQ(GetDlgItem(window, 1), nullptr);
        EXPECT_EQ(rect.left, 1);
    }
    EXPECT_EQ(probe.m_hWnd, nullptr);
}

TEST(WindowTree, AHandlerMayEndItsOwnWindowAndItsParents) {
    const int before = WindowCount();
    {
        ProbeDesktop desktop;
        ProbeWindow page("page"), control("control");
        page.Open(desktop.root, {0, 0, 100, 100});
        control.Open(page, {0, 0, 10, 10});
        for (ProbeWindow* window : {&page, &control})
            window->noting = {{WM_DESTROY, "destroy"}, {WM_NCDESTROY, "end"}};
        control.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            // The parent takes control down with it while control is still inside its own handler,
            // which then has to return for a window that is gone.
            if (message == WM_USER) DestroyWindow(page);
            return std::nullopt;
        };
        SendMessageW(control, WM_USER, 0, 0);
        // WM_DESTROY goes from parent to child, WM_NCDESTROY from child to parent.
        EXPECT_THAT(TakeHeard(),
                    ElementsAre("page destroy", "control destroy", "control end", "page end"));
    }
    EXPECT_EQ(WindowCount(), before);
}

TEST(WindowTree, AWindowMayChangeThePlaceThatIsProposedToIt) {
    ProbeDesktop desktop;
    ProbeWindow page("page");
    page.Open(desktop.root, {0, 0, 100, 100});
    std::vector<UINT> flags;
    page.answer = [&](UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
        if (message != WM_WINDOWPOSCHANGING) return std::nullopt;
        auto& proposed = *reinterpret_cast<WINDOWPOS*>(lParam);
        flags.push_back(proposed.flags);
        // The caller goes on with this same struct, so what is written here gets applied: 20, 30,
        // 200, 150 becomes 0, 0, 200, 100, with the width untouched.
        if (proposed.flags == 0) proposed.x = proposed.y = 0, proposed.cy = 100;
        return 0;
    };
    SetWindowPos(page, nullptr, 20, 30, 200, 150, 0);
    const RECT place = RectInParent(page);
    EXPECT_THAT((std::array{place.left, place.top, place.right, place.bottom}),
                ElementsAre(0, 0, 200, 100));
    // MoveWindow sets flags, so the handler lets the proposed place stand.
    MoveWindow(page, 20, 30, 200, 150, TRUE);
    EXPECT_EQ(RectInParent(page).left, 20);
    // Only the placing of a page by its sheet comes with no flags at all.
    EXPECT_EQ(flags.front(), 0u);
    EXPECT_NE(flags.back(), 0u);
}

TEST(WindowTree, ParentsHearOfChildrenUnlessTheseAskForSilence) {
    ProbeDesktop desktop;
    desktop.root.noting = {{WM_PARENTNOTIFY, "notified"}};
    ProbeWindow quiet("quiet"), loud("loud");
    quiet.Open(desktop.root, {0, 0, 10, 10});
    DestroyWindow(quiet);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    // The extended style is WS_EX_CONTROLPARENT alone, without WS_EX_NOPARENTNOTIFY, so the parent
    // hears of creation and of destruction: two messages.
    loud.Open(desktop.root, {0, 0, 10, 10}, 1, WS_CHILD | WS_VISIBLE, WS_EX_CONTROLPARENT);
    DestroyWindow(loud);
    EXPECT_EQ(TakeHeard().size(), 2u);
}

}  // namespace
