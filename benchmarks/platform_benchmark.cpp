// The platform layer on its own. A page has to stand well within a frame of 16 ms; an event costs
// what it changes, not what the page holds.
#include <benchmark/benchmark.h>

#include "benchmarks/xml_baseline.h"
#include "platform/automation/class_factory.h"
#include "platform/controls/button.h"
#include "platform/controls/combo_box.h"
#include "platform/controls/edit.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/input_events.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"
#include "platform/xml/dom_interfaces.h"

namespace {

constexpr int kRows = 15;
constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;

// One row of the page; 60 controls are fifteen of them.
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

DialogTemplate PageOf60Controls() {
    DialogTemplate page{.style = WS_POPUP | WS_VISIBLE, .cx = 300, .cy = kRows * 18 + 14};
    DWORD id = 0;
    for (SHORT row = 0; row < kRows; ++row)
        for (const auto& control : kRow)
            page.items.push_back({control.exStyle, control.style, control.x,
                                  static_cast<SHORT>(7 + row * 18), control.width, 14, ++id,
                                  control.className, control.text});
    return page;
}

LONG_PTR NoAnswers(HWND, UINT, WPARAM, LPARAM) {
    return FALSE;
}

void PageCreatedAndPainted(benchmark::State& state) {
    const DialogTemplate layout = PageOf60Controls();
    for (auto _ : state) {
        const HWND page = CreateDialogFrom(layout, nullptr, NoAnswers, 0);
        DeliverMessages();
        DestroyWindow(page);
    }
}
BENCHMARK(PageCreatedAndPainted)->Unit(benchmark::kMicrosecond);

// The mouse goes from one check box to the next: both show it.
void MouseEvent(benchmark::State& state) {
    const HWND page = CreateDialogFrom(PageOf60Controls(), nullptr, NoAnswers, 0);
    int row = 0;
    for (auto _ : state) {
        RECT place{};
        GetWindowRect(GetDlgItem(page, ++row % kRows * 4 + 4), &place);
        FeedMouseMove({place.left + 1, place.top + 1});
        DeliverMessages();
    }
    DestroyWindow(page);
}
BENCHMARK(MouseEvent)->Unit(benchmark::kMicrosecond);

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
    const OwnedBstr ticket(Ticket());
    ComPtr<IXMLDOMDocument2> document;
    CoCreateInstance(CLSID_DOMDocument60, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                     reinterpret_cast<void**>(document.Receive()));
    CompareWithLibxml2(state, ToUtf8(ticket.View()), [&] {
        VARIANT_BOOL loaded = VARIANT_FALSE;
        document->loadXML(ticket.Get(), &loaded);
        OwnedBstr written;
        document->get_xml(written.Receive());
    });
}
BENCHMARK(TicketReadAndWritten)->Unit(benchmark::kMicrosecond)->UseManualTime();

}  // namespace
