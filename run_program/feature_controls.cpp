/*
 * Tells the controls of the active page apart by the help topics that the driver has for them.
 * GetName sends a control's parent a request for help, and ShowHelp catches the topic while
 * m_isAsking is set; at other times the request goes on to HostMessages.
 */
#include "run_program/feature_controls.h"

#include <algorithm>

#include "host/core_host.h"
#include "platform/scripted_user/queries.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"
#include "run_program/window_controls.h"

FeatureControls::FeatureControls(CoreHost& host, PrinterConfigurator& configurator) : m_host(host) {
    // Set before the load, so that the description is read with names as topics.
    configurator.Source().helpNamesControls = true;
    configurator.LoadIfChanged();
    m_host.SetWindows(this);
}

FeatureControls::~FeatureControls() {
    // The host holds a pointer to this object and must not keep it longer.
    m_host.SetWindows(nullptr);
}

HWND FeatureControls::Find(const std::string& name, LPCWSTR windowClass) {
    // Some share a name, such as a hidden frame and the list in it.
    std::vector<HWND> controls = ListControls(ActivePage());
    // Visible controls come first, and those of either group keep their order.
    std::ranges::stable_partition(controls,
                                  [](HWND control) { return IsWindowVisible(control) != 0; });
    HWND found = nullptr;
    for (const HWND control : controls) {
        if (GetName(control) != name) continue;
        if (!windowClass || IsOfClass(control, windowClass)) return control;
        // The first namesake of another class is the answer only if none has the class asked for.
        if (!found) found = control;
    }
    return found;
}

std::vector<std::string> FeatureControls::GetNames() {
    std::vector<std::string> names;
    for (const HWND control : ListControls(ActivePage())) {
        std::string name = GetName(control);
        const bool isNew = std::ranges::find(names, name) == names.end();
        // A name needs a dot, as in "Duplex.DuplexCombo"; this also drops the empty ones.
        if (isNew && name.find('.') != name.npos) names.push_back(std::move(name));
    }
    return names;
}

HWND FeatureControls::ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) {
    if (!m_isAsking) return HostMessages::ShowHelp(owner, topic, command, data);
    m_topic = topic;
    return nullptr;
}

std::string FeatureControls::GetName(HWND control) {
    HELPINFO question{};
    question.cbSize = sizeof question;
    question.iContextType = HELPINFO_WINDOW;
    question.iCtrlId = GetDlgCtrlID(control);
    question.hItemHandle = control;
    // Otherwise a control without a topic would get the name of the one before it.
    m_topic.clear();
    m_isAsking = true;
    SendMessageW(GetParent(control), WM_HELP, 0, reinterpret_cast<LPARAM>(&question));
    m_isAsking = false;
    return ToUtf8(m_topic);
}
