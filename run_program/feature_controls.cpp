#include "run_program/feature_controls.h"

#include <algorithm>

#include "core/xml_document.h"
#include "host/core_host.h"
#include "platform/scripted_user/queries.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"
#include "printer/feature_names.h"
#include "run_program/window_controls.h"

namespace {

// The element that holds all descriptions.
XmlNode FindDescriptions(IConfigurator& configurator) {
    XmlNode description;
    for (DWORD id = 1; id <= 0xFF && !description; ++id)
        configurator.GetLayoutNode(description.Receive(), FeatureIdNameMap::GetName(id));
    XmlNode all;
    if (description) description->get_parentNode(all.Receive());
    return all;
}

void SetHelp(const XmlNode& node, const XmlNode& anyHelp, const std::u16string& topic) {
    XmlNode help = CDomParser::SelectSingleNode(node, u"Help");
    if (!help) {
        help = CDomParser::CloneNode(anyHelp, true);
        CDomParser::AppendChild(node, help);
    }
    CDomParser::SetNodeText(help, topic);
}

// A control that isn't described by itself goes by the name of its setting: "Collate.Collate".
void NameHelpTopics(IConfigurator& configurator) {
    const XmlNode all = FindDescriptions(configurator);
    const XmlNode anyHelp = CDomParser::SelectSingleNode(all, u"Feature/Help");
    for (const XmlNode& feature : CDomParser::SelectNodes(all, u"Feature")) {
        const std::u16string name = CDomParser::GetAttributeValue(feature, u"ID") + u".";
        SetHelp(feature, anyHelp, name + CDomParser::GetAttributeValue(feature, u"ID"));
        for (const XmlNode& control : CDomParser::SelectNodes(feature, u"Controls/Control"))
            SetHelp(control, anyHelp, name + CDomParser::GetAttributeValue(control, u"ID"));
    }
}

}  // namespace

FeatureControls::FeatureControls(CoreHost& host, IConfigurator& configurator) : m_host(host) {
    NameHelpTopics(configurator);
    m_host.SetWindows(this);
}

FeatureControls::~FeatureControls() {
    m_host.SetWindows(nullptr);
}

HWND FeatureControls::Find(const std::string& name, LPCWSTR windowClass) {
    HWND found = nullptr;
    for (const HWND control : ListControls(ActivePage())) {
        if (GetName(control) != name) continue;
        if (!windowClass || IsOfClass(control, windowClass)) return control;
        if (!found) found = control;
    }
    return found;
}

std::vector<std::string> FeatureControls::GetNames() {
    std::vector<std::string> names;
    for (const HWND control : ListControls(ActivePage())) {
        std::string name = GetName(control);
        const bool isNew = std::ranges::find(names, name) == names.end();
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
    m_topic.clear();
    m_isAsking = true;
    SendMessageW(GetParent(control), WM_HELP, 0, reinterpret_cast<LPARAM>(&question));
    m_isAsking = false;
    return ToUtf8(m_topic);
}
