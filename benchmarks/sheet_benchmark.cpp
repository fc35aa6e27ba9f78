// What the user waits for: the document's sheet, and its answer to a change. The goals are 100 ms
// to open and close the sheet, and 16 ms, one picture of the screen, for a change.
#include <benchmark/benchmark.h>

#include "core/module_state.h"
#include "entry/document_sheet.h"
#include "host/core_host.h"
#include "platform/machine/machine.h"
#include "platform/modules/module_table.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/values/value_store.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/window_tree.h"

namespace {

// Sets up a printer and the module's global handles for as long as it lives. The members are
// initialised before the constructor's body runs, and in the order of their declaration, which
// matters for the private ones.
class Sample {
public:
    Sample() {
        Module().instance = OpenPictures(u"C:\\Drivers\\tormixuc.dll", "module");
        Module().resourceLibrary = OpenPictures(u"C:\\Drivers\\tormixur.dll", "library");
    }
    ~Sample() {
        // The exchange clears the global handle before the library is freed, so Module() never
        // holds a handle that is already released.
        FreeLibrary(std::exchange(Module().instance, nullptr));
        FreeLibrary(std::exchange(Module().resourceLibrary, nullptr));
    }

    // Until the user, who has steps, closes it.
    void ShowDocument() {
        // The header can live on the stack, because the call below returns only when the sheet is
        // closed. The lambda captures nothing, as it has to convert to a plain function pointer;
        // the header's address travels through the LPARAM instead.
        DOCUMENTPROPERTYHEADER header{};
        header.cbSize = sizeof header;
        header.pszPrinterName = m_printer->GetQueueName();
        header.fMode = DM_IN_PROMPT;
        const auto callback = [](PROPSHEETUI_INFO* info, LPARAM parameter) {
            return CoreDocumentPropertySheets(info, parameter, 0, 0);
        };
        CommonPropertySheetUIW(nullptr, callback, reinterpret_cast<LPARAM>(&header), nullptr);
    }

    ScriptedUser user;

private:
    static HMODULE OpenPictures(LPCWSTR path, const char* folder) {
        // The folder has to be entered for this path before the library is loaded, since the
        // resources come from there.
        ThisMachine().libraries[path].resources =
            std::string(PROJECT_FOLDER "/resources/") + folder;
        return LoadLibraryExW(path, nullptr, LOAD_LIBRARY_AS_DATAFILE);
    }

    // The comma expression is there for its side effect; the value is just true. It stands before
    // m_host so that the store is in memory by the time the host is built, and m_printer follows
    // because it comes from m_host.
    const bool m_store = (ValueStore::Shared().UseMemory(), true);
    CoreHost m_host{PROJECT_FOLDER "/host/printers"};
    IConfigurator* const m_printer = m_host.FindPrinter(u"c1");
};

void OpenAndCloseDocumentSheet(benchmark::State& state) {
    Sample sample;
    for (auto _ : state) {
        // The step has to be queued first: ShowDocument blocks until the sheet closes, and this
        // step is what closes it.
        sample.user.Cancel();
        sample.ShowDocument();
    }
}
BENCHMARK(OpenAndCloseDocumentSheet)->Unit(benchmark::kMillisecond);

// From the key that changes a setting until the page is drawn again.
void ChangeOnPage(benchmark::State& state, LPCWSTR page, LPCWSTR caption, int key, int keyBack) {
    Sample sample;
    sample.user.PickTab(page);
    // The measuring loop runs as a step of the user, while ShowDocument below keeps the sheet
    // open. Opening and closing the sheet are therefore outside the measured time.
    sample.user.Do([&] {
        const HWND control = ControlName(caption).Find();
        // The space bar works on the captioned control itself. For other keys the caption belongs
        // to a label, and the control to operate is the next one in window order.
        SetFocus(key == VK_SPACE ? control : GetWindow(control, GW_HWNDNEXT));
        DeliverMessages();
        bool isChanged = false;
        for (auto _ : state) {
            // Iterations take turns in making the change and taking it back, so each one finds a
            // setting that it can really change.
            const int pressed = isChanged ? keyBack : key;
            FeedKey(pressed, true);
            FeedKey(pressed, false);
            DeliverMessages();
            isChanged = !isChanged;
            // CanApply has to follow the turns: true after the first key, false after the second,
            // when the page is back where it began. Otherwise the times would be those of keys
            // that did nothing.
            if (CanApply() != isChanged) state.SkipWithError("the page didn't take the change");
        }
    });
    sample.user.Cancel();
    sample.ShowDocument();
}
BENCHMARK_CAPTURE(ChangeOnPage, CheckBox, u"Paper", u"Collate copies", VK_SPACE, VK_SPACE)
    ->Unit(benchmark::kMillisecond);
// Down picks the next entry and Up returns to the former one, whereas the space bar above undoes
// itself.
BENCHMARK_CAPTURE(ChangeOnPage, List, u"Paper", u"Paper type", VK_DOWN, VK_UP)
    ->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(ChangeOnPage, Preview, u"Layout", u"Mirror image", VK_SPACE, VK_SPACE)
    ->Unit(benchmark::kMillisecond);

}  // namespace
