#include "printer/feature_description.h"

#include "core/xml_document.h"
#include "interfaces/configurator_interface.h"
#include "printer/printer_texts.h"

// What the element says of the thing itself.
struct DescribedHead {
    std::u16string name;
    std::u16string tooltip;
    std::u16string help;
};

struct DescribedControl {
    std::u16string id;
    std::u16string textKey;
    std::u16string tooltipKey;
    std::u16string help;
    std::vector<ItemDescription> items;
};

struct DescribedMessage {
    std::u16string id;
    std::u16string text;
};

struct DescribedBody {
    std::vector<DescribedControl> controls;
    std::vector<DescribedMessage> messages;
};

namespace {

std::u16string FirstLine(const XmlNode& element) {
    return CDomParser::GetNodeText(element, true);
}

std::u16string Attribute(const XmlNode& element, std::u16string_view name) {
    return CDomParser::GetAttributeValue(element, name);
}

template <class Action>
void ForEachChild(const XmlNode& parent, Action action) {
    for (XmlNode child = CDomParser::GetFirstChild(parent); child;
         child = CDomParser::GetNextSibling(child))
        action(child, CDomParser::GetNodeName(child));
}

// Where an element is named twice the first one counts.
void TakeFirst(std::u16string& text, const XmlNode& element) {
    if (text.empty()) text = FirstLine(element);
}

DescribedHead ReadHead(const XmlNode& description) {
    DescribedHead head;
    head.name = Attribute(description, u"NAME");
    ForEachChild(description, [&](const XmlNode& child, const std::u16string& name) {
        if (name == u"Tooltip") TakeFirst(head.tooltip, child);
        if (name == u"Help") TakeFirst(head.help, child);
    });
    return head;
}

DescribedControl ReadControl(const XmlNode& element) {
    DescribedControl control;
    control.id = Attribute(element, u"ID");
    control.textKey = FirstLine(element);
    ForEachChild(element, [&](const XmlNode& child, const std::u16string& name) {
        if (name == u"Tooltip") TakeFirst(control.tooltipKey, child);
        if (name == u"Help") TakeFirst(control.help, child);
        if (name != u"Items") return;
        ForEachChild(child, [&](const XmlNode& item, const std::u16string& itemName) {
            if (itemName == u"Item")
                control.items.push_back(
                    {Attribute(item, u"ID"), FirstLine(item), Attribute(item, u"PSNAME")});
        });
    });
    return control;
}

DescribedBody ReadBody(const XmlNode& description) {
    DescribedBody body;
    ForEachChild(description, [&](const XmlNode& part, const std::u16string& partName) {
        if (partName != u"Controls" && partName != u"Messages") return;
        ForEachChild(part, [&](const XmlNode& child, const std::u16string& name) {
            if (partName == u"Controls" && name == u"Control")
                body.controls.push_back(ReadControl(child));
            if (partName == u"Messages" && name == u"Message")
                body.messages.push_back({Attribute(child, u"ID"), FirstLine(child)});
        });
    });
    return body;
}

template <class Entry>
const Entry* FindById(const std::vector<Entry>& entries, std::u16string_view id) {
    for (const Entry& entry : entries)
        if (entry.id == id) return &entry;
    return nullptr;
}

}  // namespace

CFeatureDescriptor::CFeatureDescriptor(IConfigurator* configurator, std::u16string_view id)
    : m_configurator(configurator), m_id(id) {}

CFeatureDescriptor::~CFeatureDescriptor() = default;

void CFeatureDescriptor::Initialize(std::u16string_view id) {
    LoadFromNode(nullptr);
    m_id = id;
}

void CFeatureDescriptor::LoadFromNode(IXMLDOMNode* node) {
    m_node = node;
    m_id = Attribute(m_node, u"ID");
    m_head.reset();
    m_body.reset();
}

ControlDesc CFeatureDescriptor::GetDescription() const {
    const DescribedHead& head = Head();
    return {GetID(), head.name, head.tooltip, LoadTextOf(head.name), LoadTextOf(head.tooltip)};
}

const std::u16string& CFeatureDescriptor::GetName() const {
    return Head().name;
}
const std::u16string& CFeatureDescriptor::GetTooltip() const {
    return Head().tooltip;
}
const std::u16string& CFeatureDescriptor::GetHelp() const {
    return Head().help;
}

ControlDesc CFeatureDescriptor::GetControlDesc(std::u16string_view control) const {
    return Describe(FindControl(control));
}

ControlDesc CFeatureDescriptor::GetFirstControlDesc() const {
    const auto& controls = Body().controls;
    return Describe(controls.empty() ? nullptr : &controls.front());
}

std::vector<std::u16string> CFeatureDescriptor::GetControlIds() const {
    std::vector<std::u16string> ids;
    for (const DescribedControl& control : Body().controls)
        if (!control.id.empty()) ids.push_back(control.id);
    return ids;
}

std::u16string CFeatureDescriptor::GetControlText(std::u16string_view control) const {
    return LoadTextOf(GetControlTextKey(control));
}

std::u16string CFeatureDescriptor::GetControlTextKey(std::u16string_view control) const {
    const DescribedControl* found = FindControl(control);
    return found ? found->textKey : std::u16string();
}

std::u16string CFeatureDescriptor::GetControlHelp(std::u16string_view control) const {
    const DescribedControl* found = FindControl(control);
    return found ? found->help : std::u16string();
}

const std::vector<ItemDescription>& CFeatureDescriptor::GetItems(
    std::u16string_view control) const {
    static const std::vector<ItemDescription> none;
    const DescribedControl* found = FindControl(control);
    return found ? found->items : none;
}

ControlDesc CFeatureDescriptor::GetItemDesc(std::u16string_view control,
                                            std::u16string_view item) const {
    ControlDesc description;
    description.id = item;
    description.textKey = GetItemTextKey(control, item);
    description.text = LoadTextOf(description.textKey);
    return description;
}

std::u16string CFeatureDescriptor::GetItemText(std::u16string_view control,
                                               std::u16string_view item) const {
    return LoadTextOf(GetItemTextKey(control, item));
}

std::u16string CFeatureDescriptor::GetItemTextKey(std::u16string_view control,
                                                  std::u16string_view item) const {
    const ItemDescription* found = FindById(GetItems(control), item);
    return found ? found->textKey : std::u16string();
}

std::u16string CFeatureDescriptor::FindItemIdByText(std::u16string_view control,
                                                    std::u16string_view text) const {
    for (const ItemDescription& item : GetItems(control))
        if (item.textKey == text) return item.id;
    return {};
}

std::u16string CFeatureDescriptor::LoadText(std::u16string_view key) const {
    return LoadUiText(m_configurator, GetID(), key);
}

std::u16string CFeatureDescriptor::LookupMessageKey(std::u16string_view message) const {
    return LookUpMessageKey(m_configurator, GetID(), message);
}

std::u16string CFeatureDescriptor::LoadMessageText(std::u16string_view message) const {
    return LookUpMessage(m_configurator, GetID(), message);
}

std::u16string CFeatureDescriptor::GetMessage(std::u16string_view message) const {
    const DescribedMessage* found = FindById(Body().messages, message);
    return found ? found->text : std::u16string();
}

XmlNode CFeatureDescriptor::LoadDescription() const {
    const std::u16string id = GetID();
    XmlNode node;
    if (m_configurator && !id.empty()) m_configurator->GetLayoutNode(node.Receive(), id.c_str());
    return node;
}

const DescribedHead& CFeatureDescriptor::Head() const {
    if (!m_head) m_head = std::make_unique<DescribedHead>(ReadHead(Node()));
    return *m_head;
}

const DescribedBody& CFeatureDescriptor::Body() const {
    if (!m_body) m_body = std::make_unique<DescribedBody>(ReadBody(Node()));
    return *m_body;
}

const DescribedControl* CFeatureDescriptor::FindControl(std::u16string_view control) const {
    return FindById(Body().controls, control);
}

ControlDesc CFeatureDescriptor::Describe(const DescribedControl* control) const {
    if (!control) return {};
    return {control->id, control->textKey, control->tooltipKey, LoadTextOf(control->textKey),
            LoadTextOf(control->tooltipKey)};
}

std::u16string CFeatureDescriptor::LoadTextOf(const std::u16string& key) const {
    return key.empty() ? std::u16string() : LoadText(key);
}

XmlNode CFeatureDescriptor::Node() const {
    return m_node ? m_node : LoadDescription();
}
