// The configurator's answers for the device and for companion programs.
#include <cstring>

#include "core/arrays.h"
#include "host/buffer_text.h"
#include "host/host_windows.h"
#include "host/printer_configurator.h"

// --- Device ---

WORD PrinterConfigurator::QueryDeviceSupport(const ValueList& values, ValueList* responses) {
    constexpr LONGLONG kFree = 1;
    m_journal.Add(u"QueryDeviceSupport", values.GetSize());
    responses->RemoveAll();
    for (const LONGLONG value : values) {
        LONGLONG response = kFree;
        for (const auto& [kind, answer] : m_facts->responses)
            if (kind == value && m_facts->isConnected) response = answer;
        responses->Add(response);
    }
    return m_facts->isConnected ? m_facts->support : 0;
}

bool PrinterConfigurator::GetDeviceEcoSettings(EcoPrintingData* settings) {
    m_journal.Add(u"GetDeviceEcoSettings", m_facts->queue);
    if (!m_facts->isConnected || !m_facts->eco) return false;
    *settings = *m_facts->eco;
    return true;
}

int PrinterConfigurator::GetStapleMode() {
    return m_facts->isConnected ? m_facts->stapleMode : 0;
}

bool PrinterConfigurator::GetTrayFeedTable(TrayFeedEntry* entries, WORD* count) {
    const std::vector<TrayFeedEntry>& feeds = m_facts->trayFeeds;
    if (!m_facts->isConnected || feeds.empty()) return false;
    if (entries) std::copy_n(feeds.begin(), std::min<std::size_t>(*count, feeds.size()), entries);
    *count = static_cast<WORD>(feeds.size());
    return true;
}

bool PrinterConfigurator::GetDeviceModelInfo(LPWSTR buffer, DWORD room, bool* color) {
    m_journal.Add(u"GetDeviceModelInfo", m_facts->queue);
    if (!m_facts->isConnected) return false;
    PutText(m_facts->deviceId, buffer, room);
    *color = m_facts->isColorDevice;
    return true;
}

DWORD PrinterConfigurator::GetUserBoxes(UserBoxRecord* boxes, DWORD size) {
    m_journal.Add(u"GetUserBoxes", m_facts->queue);
    if (!m_facts->isConnected) return 0;
    const std::vector<UserBoxRecord>& known = m_facts->boxes;
    const std::size_t count = boxes ? std::min(size / sizeof(*boxes), known.size()) : known.size();
    if (boxes) std::copy_n(known.begin(), count, boxes);
    return static_cast<DWORD>(count * sizeof(*boxes));
}

bool PrinterConfigurator::GetEcoSimulationParameters(EcoSimulationParameters* parameters) {
    if (!m_facts->ecoSimulation) return false;
    *parameters = *m_facts->ecoSimulation;
    return true;
}

// --- Companions ---

HWND PrinterConfigurator::ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) {
    m_journal.Add(u"ShowHelp", topic, command);
    return m_windows ? m_windows->ShowHelp(owner, topic, command, data) : nullptr;
}

bool PrinterConfigurator::DescribeMonitor(LPWSTR textKey, DWORD room, bool* enabled) {
    PutText(u"Monivex", textKey, room);
    *enabled = m_facts->monitorState != u"greyed";
    return true;
}

// A monitor that was found but isn't registered is told by the second question alone.
bool PrinterConfigurator::GetStatusMonitorInfo(LPWSTR textKey, DWORD room, bool* enabled) {
    const std::u16string& state = m_facts->monitorState;
    return (state == u"enabled" || state == u"greyed") && DescribeMonitor(textKey, room, enabled);
}

bool PrinterConfigurator::FindStatusMonitor(LPWSTR textKey, DWORD room, bool* enabled) {
    return m_facts->monitorState == u"found" && DescribeMonitor(textKey, room, enabled);
}

bool PrinterConfigurator::LaunchStatusMonitor(bool show) {
    m_journal.Add(u"LaunchStatusMonitor", show);
    return m_facts->monitorStarts && (!m_windows || m_windows->ShowStatusMonitor(show));
}

void PrinterConfigurator::OnStatusMonitorFailed() {
    m_journal.Add(u"OnStatusMonitorFailed", m_facts->queue);
}

void PrinterConfigurator::GetColorManagerState(bool first, DWORD* firstState, bool second,
                                               DWORD* secondState) {
    m_journal.Add(u"GetColorManagerState", first, second);
    if (first) *firstState = m_facts->colorManagerState;
    if (second) *secondState = m_facts->colorManagerState;
}

void PrinterConfigurator::StartColorManager(bool fromLauncher) {
    m_journal.Add(u"StartColorManager", fromLauncher);
}
