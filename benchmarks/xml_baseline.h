// libxml2 alone as the measure for all work on XML documents: parsing a text and writing it again.
#pragma once

#include <benchmark/benchmark.h>
#include <libxml/parser.h>

#include <chrono>
#include <string>

inline void ParseAndWriteAlone(const std::string& xml) {
    xmlDoc* document =
        xmlReadMemory(xml.data(), static_cast<int>(xml.size()), nullptr, nullptr, XML_PARSE_NONET);
    xmlChar* text = nullptr;
    int length = 0;
    xmlDocDumpMemory(document, &text, &length);
    benchmark::DoNotOptimize(text);
    xmlFree(text);
    xmlFreeDoc(document);
}

// Times the work and, in turn with it, libxml2 on the document. The counter "times_libxml2" is the
// ratio of both; the benchmark itself needs UseManualTime().
template <class Work>
void CompareWithLibxml2(benchmark::State& state, const std::string& xml, Work work) {
    using Clock = std::chrono::steady_clock;
    Clock::duration own = {};
    Clock::duration baseline = {};
    for (auto _ : state) {
        const auto start = Clock::now();
        work();
        const auto middle = Clock::now();
        ParseAndWriteAlone(xml);
        own += middle - start;
        baseline += Clock::now() - middle;
        state.SetIterationTime(std::chrono::duration<double>(middle - start).count());
    }
    state.counters["bytes"] = static_cast<double>(xml.size());
    state.counters["times_libxml2"] = static_cast<double>(own.count()) / baseline.count();
}
