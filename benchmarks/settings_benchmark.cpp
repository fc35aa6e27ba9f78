// What a list costs that tries each of its values before it shows them: one value is a copy of the
// settings and a whole validation.
#include <benchmark/benchmark.h>

#include "blocks/block_access.h"
#include "blocks/paper_blocks.h"
#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "host/core_host.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/values/value_store.h"

namespace {

struct Sample {
    Sample() {
        defaults->SetDefaultDevMode(defaults.Get());
        defaults->SetScratchDevMode(scratch.Get());
    }

    bool store = (ValueStore::Shared().UseMemory(), true);
    CoreHost host{PROJECT_FOLDER "/host/printers"};
    IConfigurator* printer = host.FindPrinter(u"c1");
    CDevModeHolder defaults{host.CreateDevMode(printer, nullptr, true)};
    CDevModeHolder scratch{host.CreateDevMode(printer, nullptr, false)};
};

void CopySettings(benchmark::State& state) {
    const Sample sample;
    for (auto _ : state) delete sample.defaults->Clone(sample.defaults.Get(), kPlainCopy);
}
BENCHMARK(CopySettings);

void TryValue(benchmark::State& state, DWORD id, LONGLONG value) {
    const Sample sample;
    for (auto _ : state)
        benchmark::DoNotOptimize(sample.defaults->TryFeatureValue(id, value, nullptr));
}

// Limits of a custom paper are looked up where the user's papers are stored.
void TryValueOnCustomPaper(benchmark::State& state) {
    const Sample sample;
    const PaperSizeData paper{kDeviceCustomPaper, 4500, 2100, u"Banner", 0};
    WriteBlock(sample.defaults.Get(), kFeaturePaperSize, paper);
    for (auto _ : state)
        benchmark::DoNotOptimize(sample.defaults->TryFeatureValue(kFeatureStapler, 1, nullptr));
}
BENCHMARK(TryValueOnCustomPaper)->Unit(benchmark::kMicrosecond);

BENCHMARK_CAPTURE(TryValue, DuplexLongEdge, kFeatureDuplex, 1)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TryValue, PaperLetter, kFeaturePaperSize, 1)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TryValue, Booklet, kFeatureLayoutOptions, 3)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TryValue, Stapler, kFeatureStapler, 1)->Unit(benchmark::kMicrosecond);

}  // namespace
