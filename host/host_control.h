// What a test can switch at the host, and what it can ask of it. The driver sees none of it.
#pragma once

#include <set>

#include "host/core_host.h"
#include "host/foreign_dev_modes.h"

// Printers are named by folder or queue. Companion programs, registry, spooler, clock and locale
// are switched in the platform layer.
class HostControl {
public:
    explicit HostControl(CoreHost& host);

    // --- Answers ---
    // A value of printer.xml, from now on: Override(u"c1", u"device/eco@status", u"3"). A path
    // without "@" stands for all elements of its name and takes others as XML.
    void Override(std::u16string_view printer, std::u16string_view path, std::u16string_view value);
    // These take effect at the printer's next Load.
    void Variant(std::u16string_view printer, std::u16string_view name);  // empty: none
    void Language(std::u16string_view tag);

    // --- Model of all printers, at once ---
    // Without an item the attribute is the feature's own.
    void SetAttribute(std::u16string_view feature, std::u16string_view item,
                      std::u16string_view name, std::u16string_view value);
    // An element of model.xml, such as <forbid name="Duplex" by="PaperType" when="3"/>.
    void AddConstraint(std::u16string_view xml);
    void RemoveFeature(std::u16string_view feature);

    // Takes back all of the above, failures and recorded calls too.
    void Reset();

    // --- Failures: GetConfigurator, Load, AreCapabilitiesAvailable, CreateDevMode,
    // CreateRegistryHandler, Realloc, GetLayoutNode, GetPageNode, GetValueTexts,
    // ModelChanged, Controller ---
    void FailNext(std::u16string_view operation, int count = 1, int after = 0) {
        m_host.GetJournal().FailNext(operation, count, after);
    }
    // Whether some of them are still to come.
    bool HasFailures() const { return m_host.GetJournal().HasFailures(); }

    // --- Questions ---
    // What isn't back as it was when this object was made; one line for each kind.
    std::vector<std::u16string> Leaks() const;
    void Record(bool on = true) { m_host.GetJournal().Record(on); }
    std::vector<std::u16string> GetCalls(std::u16string_view operation = {}) const {
        return m_host.GetJournal().GetCalls(operation);
    }
    // A line for each feature that the settings hold, with a number in place of the value: blocks
    // hold passwords.
    static std::vector<std::u16string> Dump(IDevMode& settings);
    std::vector<BYTE> MakeForeign(std::u16string_view printer, ForeignDevMode kind);

private:
    void ChangeModel(const ConfigNode& element);

    CoreHost& m_host;
    HostCounters m_start;
    ConfigNode m_changes;
    std::set<std::u16string> m_varied;
    std::map<std::u16string, std::vector<FactOverride>, std::less<>> m_overrides;
};
