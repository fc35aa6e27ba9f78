// A plain window of one colour that writes down what it hears.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/surface.h"
#include "platform/window_library/window_object.h"
#include "platform/windows/input_events.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_class.h"
#include "platform/windows/window_place.h"

// Paints itself in one colour and logs chosen messages under its name, so that tests can check
// which window heard what, and in which order. A message passes first through `noting`, which may
// log it, then through `answer`, which may settle it, and then to the background painting. The log
// is shared by all probes; ProbeDesktop clears it before opening its root window, and TakeHeard
// empties it while reading.
class ProbeWindow : public CWindowImpl {
public:
    explicit ProbeWindow(std::string name, COLORREF color = RGB(255, 255, 255))
        : name(std::move(name)), color(color) {}
    // Destroying the window here, while `noting` and `answer` still exist, lets the last messages
    // be handled as usual.
    ~ProbeWindow() { DestroyWindow(m_hWnd); }

    HWND Open(HWND parent, const RECT& place, UINT id = 0, DWORD style = WS_CHILD | WS_VISIBLE,
              DWORD exStyle = WS_EX_NOPARENTNOTIFY) {
        // Without CS_DBLCLKS a second quick press would arrive as another WM_LBUTTONDOWN and not
        // as WM_LBUTTONDBLCLK.
        static constexpr ObjectClass kClass{.name = u"Probe", .style = CS_DBLCLKS};
        return Create(kClass, parent, &place, u"", style, exStyle, id);
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD) override {
        // Logging comes before `answer`, so a message that the test settles itself is logged too.
        if (const auto noted = noting.find(message); noted != noting.end())
            Heard().push_back(name + " " + noted->second);
        // An empty optional means that the test has no answer, and the message goes on.
        if (answer)
            if (const std::optional<LRESULT> own = answer(message, wParam, lParam)) {
                result = *own;
                return TRUE;
            }
        if (message != WM_ERASEBKGND) return FALSE;
        RECT client{};
        GetClientRect(window, &client);
        FillRect(reinterpret_cast<HDC>(wParam), &client, StockSolidBrush(color));
        result = TRUE;
        return TRUE;
    }

    // What all probes have heard, in order.
    static std::vector<std::string>& Heard() {
        static std::vector<std::string> heard;
        return heard;
    }

    std::string name;
    COLORREF color;
    std::map<UINT, std::string> noting;
    std::function<std::optional<LRESULT>(UINT, WPARAM, LPARAM)> answer;
};

// The names of the messages in `noting` are the same in all tests.
inline const std::map<UINT, std::string> kMouseMessages = {
    {WM_MOUSEMOVE, "move"},   {WM_LBUTTONDOWN, "down"},
    {WM_LBUTTONUP, "up"},     {WM_LBUTTONDBLCLK, "double"},
    {WM_MOUSEWHEEL, "wheel"}, {WM_MOUSEHOVER, "hover"},
    {WM_MOUSELEAVE, "leave"}, {WM_CAPTURECHANGED, "capture changed"}};

// A top-level window at (0, 0) without a frame.
struct ProbeDesktop {
    ProbeDesktop(DWORD exStyle = 0) : root("root") {
        ResetInput();
        ProbeWindow::Heard().clear();
        root.Open(nullptr, {0, 0, 400, 300}, 0, WS_POPUP | WS_VISIBLE, exStyle);
    }
    ProbeWindow root;
};

// Leaves an empty log, so the next call returns just what was heard since this one.
inline std::vector<std::string> TakeHeard() {
    return std::exchange(ProbeWindow::Heard(), std::vector<std::string>());
}
