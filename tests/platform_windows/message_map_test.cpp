#include <gmock/gmock.h>

#include "platform/window_library/window_object.h"
#include "platform/windows/hooks.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;

namespace {

struct StepRecord {
    NMHDR header;
    int delta;
};

class Base : public CWindowImpl {
public:
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        static constexpr MessageEntry kMap[] = {MessageTo<&Base::OnAnything>(WM_USER, WM_USER + 9)};
        return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
    }

    std::vector<std::string> heard;

protected:
    LRESULT OnAnything(UINT message, WPARAM, LPARAM) {
        heard.push_back("base " + std::to_string(message - WM_USER));
        return 100;
    }
};

class Derived : public Base {
public:
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        static constexpr MessageEntry kMap[] = {
            MessageTo<&Derived::OnOuter>(WM_USER),        MessageTo<&Derived::OnInner>(WM_USER + 1),
            MessageTo<&Derived::OnPassedOn>(WM_USER + 2), CommandTo<&Derived::OnButton>(5, 0),
            CommandTo<&Derived::OnAnyCommand>(6),         NotifyTo<&Derived::OnStep>(7, 42u),
            ReflectedNotifyTo<&Derived::OnOwnStep>(42),
        };
        return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
               Base::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
    }

private:
    // The message inside this one is passed on; this one stays handled.
    bool OnOuter() {
        heard.push_back("outer");
        SendMessageW(m_hWnd, WM_USER + 2, 0, 0);
        return IsMsgHandled() != 0;
    }
    void OnInner() { heard.push_back("inner"); }
    void OnPassedOn() {
        heard.push_back("passed on");
        SetMsgHandled(FALSE);
    }
    void OnButton() { heard.push_back("button"); }
    LRESULT OnAnyCommand(WORD code, WORD id, HWND control) {
        heard.push_back("command " + std::to_string(code) + " " + std::to_string(id));
        return control == m_hWnd;
    }
    int OnStep(StepRecord& step) { return step.delta * 2; }
    int OnOwnStep(StepRecord& step) { return step.delta * 3; }
};

TEST(MessageMap, HandlersAnswerOrPassOnAndNestedMessagesKeepTheirOwnFlag) {
    ProbeDesktop desktop;
    Derived window;
    window.SubclassWindow(desktop.root);
    const auto send = [&](UINT message, WPARAM wParam = 0, LPARAM lParam = 0) {
        return SendMessageW(window, message, wParam, lParam);
    };
    EXPECT_EQ(send(WM_USER), TRUE);
    EXPECT_EQ(send(WM_USER + 1), 0);
    EXPECT_EQ(send(WM_USER + 2), 100);
    EXPECT_EQ(send(WM_COMMAND, MAKELONG(5, 0)), 0);
    EXPECT_EQ(send(WM_COMMAND, MAKELONG(5, 3)), 0);
    EXPECT_EQ(send(WM_COMMAND, MAKELONG(6, 3), reinterpret_cast<LPARAM>(window.m_hWnd)), 1);
    EXPECT_THAT(window.heard, ElementsAre("outer", "passed on", "base 2", "inner", "passed on",
                                          "base 2", "button", "command 3 6"));

    StepRecord step{{window, 7, 42}, 5};
    EXPECT_EQ(send(WM_NOTIFY, 7, reinterpret_cast<LPARAM>(&step)), 10);
    LRESULT result = 0;
    EXPECT_TRUE(
        ReflectNotification(desktop.root, WM_NOTIFY, 7, reinterpret_cast<LPARAM>(&step), result));
    EXPECT_EQ(result, 15);
}

TEST(MessageMap, NotificationsAreReflectedToTheControlTheyNameAndToNoneForMenus) {
    ProbeDesktop desktop;
    ProbeWindow control("control");
    control.Open(desktop.root, {0, 0, 10, 10}, 0x0D0B);
    const auto handle = reinterpret_cast<LPARAM>(control.m_hWnd);
    NMHDR header{control, 0x0D0B, 1};
    DRAWITEMSTRUCT draw{};
    DELETEITEMSTRUCT removed{};
    COMPAREITEMSTRUCT compare{};
    draw.hwndItem = removed.hwndItem = compare.hwndItem = control;
    MEASUREITEMSTRUCT measure{};
    measure.CtlID = 0x0D0B;
    const auto record = [](auto& item) { return reinterpret_cast<LPARAM>(&item); };
    const struct {
        UINT message;
        WPARAM wParam;
        LPARAM lParam;
        bool reflected;
    } cases[] = {
        {WM_NOTIFY, 0, record(header), true},
        {WM_COMMAND, 0x0D0B, handle, true},
        {WM_COMMAND, 5, 0, false},
        {WM_DRAWITEM, 0x0D0B, record(draw), true},
        {WM_DRAWITEM, 0, record(draw), false},
        {WM_DELETEITEM, 0x0D0B, record(removed), true},
        {WM_COMPAREITEM, 0x0D0B, record(compare), true},
        {WM_MEASUREITEM, 0x0D0B, record(measure), true},
        {WM_MEASUREITEM, 0, record(measure), false},
        {WM_VSCROLL, 0, handle, true},
        {WM_VSCROLL, 0, 0, false},
        {WM_CTLCOLORSTATIC, 0, handle, true},
        {WM_PARENTNOTIFY, WM_CREATE, handle, true},
        {WM_PARENTNOTIFY, MAKELONG(WM_LBUTTONDOWN, 0x0D0B), 0, true},
        {WM_PAINT, 0, handle, false},
    };
    for (const auto& row : cases) {
        control.noting = {{row.message + OCM__BASE, "hears it"}};
        control.answer = [&](UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            if (message == row.message + OCM__BASE) return 77;
            return std::nullopt;
        };
        LRESULT result = 0;
        EXPECT_EQ(ReflectNotification(desktop.root, row.message, row.wParam, row.lParam, result),
                  row.reflected)
            << row.message;
        EXPECT_EQ(result, row.reflected ? 77 : 0);
        EXPECT_EQ(TakeHeard().size(), row.reflected ? 1u : 0u);
    }
}

TEST(WindowObject, EndsCleanlyWhetherItsWindowDiesFirstOrLast) {
    ProbeDesktop desktop;
    auto object = std::make_unique<Derived>();
    static constexpr ObjectClass kClass{.name = u"Titled", .base = u"Probe"};
    const RECT place{0, 0, 10, 10};
    const HWND window = object->Create(kClass, desktop.root, &place, u"title", 0, 0, 1);
    ASSERT_TRUE(IsWindow(window));
    EXPECT_TRUE(IsOfClass(window, u"titled"));
    EXPECT_EQ(SendMessageW(window, WM_USER + 5, 0, 0), 100);

    object.reset();
    EXPECT_TRUE(IsWindow(window));
    EXPECT_EQ(SendMessageW(window, WM_USER + 5, 0, 0), 0);
    EXPECT_EQ(WindowText(window), u"title");

    Derived second;
    EXPECT_TRUE(second.SubclassWindow(window));
    DestroyWindow(window);
    EXPECT_EQ(second.m_hWnd, nullptr);
}

}  // namespace
