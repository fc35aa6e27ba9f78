// The platform layer on its own. A page has to stand well within a frame of 16 ms, and an event
// must not paint what it leaves as it was.
#include <benchmark/benchmark.h>

#include "benchmarks/xml_baseline.h"
#include "platform/automation/class_factory.h"
#include "platform/controls/button.h"
#include "platform/controls/combo_box.h"
#include "platform/controls/edit.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"
#include "platform/xml/dom_interfaces.h"

namespace {

constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;

// One row of a page; 60 controls are fifteen of them.
struct {
    LPCWSTR className;
    DWORD style;
    DWORD exStyle;
    SHORT x, width;
    LPCWSTR text;
} constexpr kRow[] = {
    {u"Static", kShown, 0, 7, 60, u"Paper source:"},
    {u"ComboBoxEx32", kShown | CBS_DROPDOWNLIST, 0, 70, 90, u""},
    {u"Edit", kShown | ES_AUTOHSCROLL, WS_EX_CLIENTEDGE, 165, 40, u"100"},
    {u"Button", kShown | BS_AUTOCHECKBOX, 0, 210, 80, u"Skip blank pages"},
};

// Builds rows of four controls. The division drops a remainder, so the count should be a multiple
// of four: 60 controls give 15 rows and a height of 15 * 18 + 14 = 284, and 240 give 60 rows and
// 1094.
DialogTemplate PageOf(int controls) {
    const int rows = controls / static_cast<int>(std::size(kRow));
    DialogTemplate page{
        .style = WS_POPUP | WS_VISIBLE, .cx = 300, .cy = static_cast<SHORT>(rows * 18 + 14)};
    // Identifiers count from 1 along the rows, so the control in column c of row r, both from 0,
    // has r * 4 + c + 1. The benchmarks below rely on this: 3 is the edit field of the first row,
    // 4 and 8 are the check boxes of the first two. A change to the order or number of entries in
    // kRow moves them.
    DWORD id = 0;
    for (int row = 0; row < rows; ++row)
        for (const auto& control : kRow)
            page.items.push_back({control.exStyle, control.style, control.x,
                                  static_cast<SHORT>(7 + row * 18), control.width, 14, ++id,
                                  control.className, control.text});
    return page;
}

// FALSE tells the dialog manager that the message wasn't handled, so its default processing goes
// on for each message.
LONG_PTR NoAnswers(HWND, UINT, WPARAM, LPARAM) {
    return FALSE;
}

void PageCreatedAndPainted(benchmark::State& state) {
    // Built before the loop, so that the time covers the windows and not the making of the
    // template.
    const DialogTemplate layout = PageOf(60);
    for (auto _ : state) {
        const HWND page = CreateDialogFrom(layout, nullptr, NoAnswers, 0);
        // Painting comes with the delivered messages; without this call the page would be
        // destroyed before its paint messages were handled.
        DeliverMessages();
        DestroyWindow(page);
    }
}
BENCHMARK(PageCreatedAndPainted)->Unit(benchmark::kMicrosecond);

// The mouse goes to and fro between two check boxes, and both show it. The other controls of the
// page are looked at, but not painted.
void MouseEvent(benchmark::State& state) {
    const HWND page =
        CreateDialogFrom(PageOf(static_cast<int>(state.range(0))), nullptr, NoAnswers, 0);
    int box = 4;
    for (auto _ : state) {
        // Changes between 8 and 4: 12 - 4 = 8, then 12 - 8 = 4. Each iteration therefore leaves
        // one check box and enters another, where a move within the same box would change nothing.
        box = 12 - box;
        RECT place{};
        GetWindowRect(GetDlgItem(page, box), &place);
        // GetWindowRect gives screen coordinates. One pixel in from the corner is inside the check
        // box.
        FeedMouseMove({place.left + 1, place.top + 1});
        DeliverMessages();
    }
    DestroyWindow(page);
}
BENCHMARK(MouseEvent)->ArgName("controls")->Arg(60)->Arg(240)->Unit(benchmark::kMicrosecond);

// A letter typed into one field.
void KeyEvent(benchmark::State& state) {
    const HWND page = CreateDialogFrom(PageOf(60), nullptr, NoAnswers, 0);
    // Characters go to the window with the focus, here the edit field of the first row.
    SetFocus(GetDlgItem(page, 3));
    for (auto _ : state) {
        // The backspace removes the letter again, so the text doesn't grow with the number of
        // iterations. One iteration is thus two characters, each with its own delivery of
        // messages.
        for (const char16_t character : {u'a', static_cast<char16_t>(VK_BACK)}) {
            FeedCharacter(character);
            DeliverMessages();
        }
    }
    DestroyWindow(page);
}
BENCHMARK(KeyEvent)->Unit(benchmark::kMicrosecond);

// Repeats one feature 150 times, which gives a long document with a plain, regular structure.
std::u16string Ticket() {
    std::u16string text =
        u"<psf:PrintTicket xmlns:psf=\"http://example.com/framework\""
        u" xmlns:psk=\"http://example.com/keywords\" version=\"1\">";
    for (int i = 0; i < 150; ++i)
        text +=
            u"<psf:Feature name=\"psk:PageMediaSize\"><psf:Option name=\"psk:ISOA4\">"
            u"<psf:ScoredProperty name=\"psk:MediaSizeWidth\"><psf:Value>210000</psf:Value>"
            u"</psf:ScoredProperty></psf:Option></psf:Feature>";
    return text + u"</psf:PrintTicket>";
}

void TicketReadAndWritten(benchmark::State& state) {
    // Text and document object are made once, outside the measured work. Each run loads the same
    // text into the same object again.
    const OwnedBstr ticket(Ticket());
    ComPtr<IXMLDOMDocument2> document;
    CoCreateInstance(CLSID_DOMDocument60, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                     reinterpret_cast<void**>(document.Receive()));
    // libxml2 parses bytes, so it gets the same text as UTF-8. This conversion happens before the
    // timing starts.
    CompareWithLibxml2(state, ToUtf8(ticket.View()), [&] {
        VARIANT_BOOL loaded = VARIANT_FALSE;
        document->loadXML(ticket.Get(), &loaded);
        OwnedBstr written;
        document->get_xml(written.Receive());
    });
}
BENCHMARK(TicketReadAndWritten)->Unit(benchmark::kMicrosecond)->UseManualTime();

}  // namespace
