// The controls of the driver's settings by name: "Duplex.DuplexCombo".
//
// The driver numbers its controls, and the numbers are its own business. But it looks up the help
// topic of each one in the description of its setting. So the host gives names as topics, and
// asking for help about a window tells which control it is.
#pragma once

#include <string>
#include <vector>

#include "run_program/host_messages.h"

class CoreHost;
class PrinterConfigurator;

class FeatureControls final : public HostMessages {
public:
    // Before the sheet opens: the driver reads a description once.
    FeatureControls(CoreHost& host, PrinterConfigurator& configurator);
    ~FeatureControls();
    FeatureControls(const FeatureControls&) = delete;
    FeatureControls& operator=(const FeatureControls&) = delete;

    // On the page or dialog that is in use; null when there is none. A caption, a slider and its
    // number can share a name: the one of that class is then meant.
    HWND Find(const std::string& name, LPCWSTR windowClass = nullptr);
    std::vector<std::string> GetNames();

    HWND ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) override;

private:
    std::string GetName(HWND control);  // empty for one without a name

    CoreHost& m_host;
    std::u16string m_topic;
    bool m_isAsking = false;
};
