#include <gmock/gmock.h>

#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;

namespace {

const std::map<UINT, std::string> kFocusMessages = {{WM_SETFOCUS, "gets focus"},
                                                    {WM_KILLFOCUS, "loses focus"}};

class Focus : public testing::Test {
protected:
    Focus() {
        first_.Open(desktop_.root, {0, 0, 100, 100}, 0x0D0B);
        second_.Open(desktop_.root, {100, 0, 200, 100}, 2);
        SetFocus(first_);
        for (ProbeWindow* window : {&desktop_.root, &first_, &second_, &dialog_})
            window->noting = kFocusMessages;
    }

    ProbeDesktop desktop_;
    ProbeWindow first_{"first"}, second_{"second"}, dialog_{"dialog"};
};

TEST_F(Focus, ReturnsToTheControlThatHadItWhenADialogIsClosed) {
    SetFocus(second_);
    dialog_.Open(desktop_.root, {50, 50, 150, 150}, 0, WS_POPUP | WS_VISIBLE);
    EXPECT_EQ(GetActiveWindow(), dialog_.m_hWnd);
    EXPECT_EQ(GetWindow(dialog_, GW_OWNER), desktop_.root.m_hWnd);
    DestroyWindow(dialog_);
    EXPECT_EQ(GetForegroundWindow(), desktop_.root.m_hWnd);
    EXPECT_EQ(GetFocus(), second_.m_hWnd);
    EXPECT_THAT(TakeHeard(),
                ElementsAre("first loses focus", "second gets focus", "second loses focus",
                            "dialog gets focus", "dialog loses focus", "second gets focus"));
}

TEST_F(Focus, IsNotKeptByADisabledWindowNorTakenByOne) {
    EnableWindow(first_, FALSE);
    EXPECT_EQ(GetFocus(), nullptr);
    EXPECT_EQ(SetFocus(first_), nullptr);
    EXPECT_EQ(GetFocus(), nullptr);
    SetFocus(second_);
    ShowWindow(second_, SW_HIDE);
    EXPECT_EQ(GetFocus(), desktop_.root.m_hWnd);
}

TEST_F(Focus, KeysCarryTheirScanCodeAndControlKeysTheirCharacter) {
    std::vector<std::pair<UINT, WPARAM>> keys;
    BYTE scanCode = 0;
    first_.answer = [&](UINT message, WPARAM wParam, LPARAM lParam) -> std::optional<LRESULT> {
        if (message < WM_KEYFIRST || message > WM_KEYLAST) return std::nullopt;
        keys.push_back({message, wParam});
        scanCode = static_cast<BYTE>(HIWORD(static_cast<ULONG_PTR>(lParam)));
        return 0;
    };
    FeedKey(VK_CONTROL, true);
    FeedKey('V', true);
    FeedKey('V', false);
    FeedKey(VK_CONTROL, false);
    DeliverMessages();
    EXPECT_THAT(keys, ElementsAre(std::pair{WM_KEYDOWN, VK_CONTROL}, std::pair{WM_KEYDOWN, 'V'},
                                  std::pair{WM_CHAR, 0x16}, std::pair{WM_KEYUP, 'V'},
                                  std::pair{WM_KEYUP, VK_CONTROL}));
    keys.clear();
    FeedKey(VK_MENU, true);
    DeliverMessages();
    EXPECT_EQ(keys.back().first, WM_SYSKEYDOWN);
    EXPECT_EQ(scanCode, MapVirtualKeyW(VK_LMENU, MAPVK_VK_TO_VSC));
    FeedKey(VK_MENU, false);
    FeedCharacter(u'é');
    DeliverMessages();
    EXPECT_EQ(keys.back(), (std::pair<UINT, WPARAM>{WM_CHAR, u'é'}));
}

TEST_F(Focus, F1AsksForTheHelpOfTheControlAndGoesOnToItsParent) {
    HELPINFO asked{};
    desktop_.root.answer = [&](UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
        if (message != WM_HELP) return std::nullopt;
        asked = *reinterpret_cast<const HELPINFO*>(lParam);
        return TRUE;
    };
    FeedKey(VK_F1, true);
    FeedKey(VK_F1, false);
    DeliverMessages();
    EXPECT_EQ(asked.cbSize, 40u);
    EXPECT_EQ(asked.iContextType, HELPINFO_WINDOW);
    EXPECT_EQ(asked.iCtrlId, 0x0D0B);
    EXPECT_EQ(asked.hItemHandle, first_.m_hWnd);
}

}  // namespace
