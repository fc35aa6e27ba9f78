/*
 * Lets a test change how printers are described, and reports what the driver has left behind.
 * Model changes gather in m_changes, which goes to the host as a whole after each addition, while
 * overrides and variants are set at a single printer. The names of printers touched that way are
 * remembered, so that Reset can find them again. Leaks compares the journal's counters with a copy
 * taken by the constructor, so objects that existed before don't count.
 */
#include "host/host_control.h"

#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "host/change_stamp.h"
#include "host/host_dev_mode.h"
#include "interfaces/feature_ids.h"
#include "printer/feature_names.h"

namespace {

// Pairs the text of a report line with a pointer to member, so that Leaks can read the same
// counter from the present state and from m_start.
struct CounterName {
    LPCWSTR name;
    int HostCounters::*counter;
};

constexpr CounterName kCounterNames[] = {
    {u"configurator locks", &HostCounters::locks},
    {u"settings objects", &HostCounters::devModes},
    {u"registry handlers", &HostCounters::registryHandlers},
    {u"memory blocks", &HostCounters::memoryBlocks},
    {u"text lists", &HostCounters::textLists},
    {u"active sheets", &HostCounters::activeSheets},
};

ConfigNode Element(std::u16string_view name, std::u16string_view named) {
    return {std::u16string(name), {}, {{u"name", std::u16string(named)}}, {}};
}

}  // namespace

HostControl::HostControl(CoreHost& host) : m_host(host), m_start(host.GetJournal().counters) {}

void HostControl::Override(std::u16string_view printer, std::u16string_view path,
                           std::u16string_view value) {
    PrinterConfigurator* found = m_host.FindPrinter(printer);
    // Unknown printers leave no trace in m_overrides; Reset relies on that when it uses the result
    // of FindPrinter without a test. Variant keeps the same rule for m_varied.
    if (!found) return;
    std::vector<FactOverride>& overrides = m_overrides[std::u16string(printer)];
    overrides.push_back({std::u16string(path), std::u16string(value)});
    found->SetOverrides(overrides);
}

void HostControl::Variant(std::u16string_view printer, std::u16string_view name) {
    PrinterConfigurator* found = m_host.FindPrinter(printer);
    if (!found) return;
    m_varied.insert(std::u16string(printer));
    // A new variant replaces the one before, so a printer has at most one from here.
    found->Source().variants.clear();
    if (!name.empty()) found->Source().variants.emplace_back(name);
}

void HostControl::Language(std::u16string_view tag) {
    m_host.SetLanguage(tag);
}

void HostControl::ChangeModel(const ConfigNode& element) {
    std::vector<ConfigNode>& changes = m_changes.Child(u"model").children;
    // The last word counts: of constraints that is the first entry, of all others the last one.
    const bool isConstraint = element.name == u"forbid" || element.name == u"allow";
    // With constraints the table takes the first entry that fits: after adding X and then Y the
    // list starts with Y, X, and Y decides.
    changes.insert(isConstraint ? changes.begin() : changes.end(), element);
    m_host.SetChanges(m_changes);
}

void HostControl::SetAttribute(std::u16string_view feature, std::u16string_view item,
                               std::u16string_view name, std::u16string_view value) {
    ConfigNode change = Element(u"feature", feature);
    change.Set(u"merge", u"true");
    ConfigNode* holder = &change;
    // The pointer into the children stays valid because no further child is added before it is
    // used.
    if (!item.empty()) holder = &change.children.emplace_back(Element(u"item", item));
    holder->Set(name, value);
    ChangeModel(change);
}

void HostControl::AddConstraint(std::u16string_view xml) {
    // Text that can't be read as an element changes nothing.
    if (const auto entry = ReadConfigText(xml)) ChangeModel(*entry);
}

void HostControl::RemoveFeature(std::u16string_view feature) {
    ChangeModel(Element(u"remove", feature));
}

void HostControl::Reset() {
    m_changes = {};
    m_host.SetChanges(m_changes);
    m_host.SetLanguage(u"en");
    for (const std::u16string& printer : m_varied)
        m_host.FindPrinter(printer)->Source().variants.clear();
    m_varied.clear();
    for (const auto& [printer, overrides] : m_overrides)
        m_host.FindPrinter(printer)->SetOverrides({});
    m_overrides.clear();
    // Last, so that whatever the steps above put into the journal goes as well.
    m_host.GetJournal().Clear();
}

std::vector<std::u16string> HostControl::Leaks() const {
    const HostJournal& journal = m_host.GetJournal();
    std::vector<std::u16string> leaks;
    // A difference in either direction is reported: 5 at the start and 3 now gives -2. Unlocks
    // without a lock are faults in themselves and are compared with 0 instead.
    for (const auto& [name, counter] : kCounterNames)
        if (const int left = journal.counters.*counter - m_start.*counter)
            leaks.push_back(Format(u"%s: %d", name, left));
    if (journal.unlocksWithoutLock != 0)
        leaks.push_back(Format(u"unlocks without a lock: %d", journal.unlocksWithoutLock));
    return leaks;
}

std::vector<std::u16string> HostControl::Dump(IDevMode& settings) {
    std::vector<std::u16string> lines;
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id) {
        const std::vector<BYTE> block = ReadFeatureBlock(id, &settings);
        if (block.empty()) continue;
        // A fresh stamp for each block makes its line depend on that feature's bytes alone, so two
        // dumps differ just in the lines of features that changed.
        ChangeStamp stamp;
        for (const BYTE byte : block) stamp.Add(ULONGLONG{byte});
        lines.push_back(Format(u"%s: %.8x", FeatureIdNameMap::GetName(id), stamp.Get()));
    }
    return lines;
}

std::vector<BYTE> HostControl::MakeForeign(std::u16string_view printer, ForeignDevMode kind) {
    // An unknown printer passes null on to CreateDevMode, which answers null, and the result is an
    // empty vector. A failure ordered for CreateDevMode ends the same way.
    const CDevModeHolder settings(m_host.CreateDevMode(m_host.FindPrinter(printer), nullptr, true));
    return settings ? MakeForeignDevMode(*settings.Get(), kind) : std::vector<BYTE>();
}
