#include "host/config_tree.h"

#include <algorithm>

#include "core/xml_document.h"
#include "platform/text/wide_text.h"

namespace {

struct ElementKind {
    std::u16string_view element;
    std::u16string_view key;  // the attribute that names it; empty: nothing does
    bool isWhole = false;     // replaced as a whole, unless it says merge="true"
};

// An element that isn't here stands alone among its siblings.
constexpr ElementKind kElementKinds[] = {
    // printer.xml
    {u"response", u"kind"},
    {u"feed", u""},
    {u"box", u"number"},
    {u"registry", u"key"},
    {u"v", u"name", true},
    // model.xml
    {u"feature", u"name", true},
    {u"item", u"name"},
    {u"default", u"name"},
    {u"forbid", u""},
    {u"allow", u""},
    {u"paper", u"code", true},
    {u"watermark", u"text", true},
    // layout.xml
    {u"sheet", u"kind", true},
    {u"page", u""},
    {u"Page", u"ID", true},
    {u"Group", u"NAME"},
    {u"Button", u"NAME"},
    {u"Feature", u"ID", true},
    {u"Control", u"ID", true},
    {u"Item", u"ID", true},
    {u"Message", u"ID", true},
    // texts
    {u"section", u"name"},
    {u"t", u"k", true},
};

constexpr ElementKind kSingleElement{u"", u""};

const ElementKind& KindOf(const ConfigNode& node) {
    for (const ElementKind& kind : kElementKinds)
        if (kind.element == node.name) return kind;
    return kSingleElement;
}

bool HasNoName(const ElementKind& kind) {
    return kind.key.empty() && !kind.element.empty();
}

ConfigNode* FindSame(ConfigNode& parent, const ConfigNode& node, const ElementKind& kind) {
    if (HasNoName(kind)) return nullptr;
    for (ConfigNode& child : parent.children) {
        if (child.name != node.name) continue;
        if (kind.key.empty() || child.Get(kind.key) == node.Get(kind.key)) return &child;
    }
    return nullptr;
}

void RemoveNamed(ConfigNode& parent, std::u16string_view name) {
    std::erase_if(parent.children, [&](const ConfigNode& child) {
        const ElementKind& kind = KindOf(child);
        return !kind.key.empty() && child.Get(kind.key) == name;
    });
}

ConfigNode ReadNode(const XmlNode& element) {
    ConfigNode node;
    node.name = CDomParser::GetNodeName(element);
    for (const XmlNode& attribute : CDomParser::GetAttributes(element))
        node.attributes.push_back(
            {CDomParser::GetNodeName(attribute), CDomParser::GetNodeValue(attribute)});
    for (XmlNode child = CDomParser::GetFirstChild(element); child;
         child = CDomParser::GetNextSibling(child)) {
        DOMNodeType type = 0;
        child->get_nodeType(&type);
        if (type == NODE_ELEMENT) node.children.push_back(ReadNode(child));
        if (type == NODE_TEXT) node.text += CDomParser::GetNodeValue(child);
    }
    return node;
}

void WriteEscaped(std::u16string_view text, std::u16string& xml) {
    for (const char16_t unit : text) {
        switch (unit) {
            case u'<':
                xml += u"&lt;";
                break;
            case u'&':
                xml += u"&amp;";
                break;
            case u'"':
                xml += u"&quot;";
                break;
            default:
                xml += unit;
        }
    }
}

void WriteNode(const ConfigNode& node, std::u16string& xml) {
    xml.append(u"<").append(node.name);
    for (const ConfigAttributeText& attribute : node.attributes) {
        xml.append(u" ").append(attribute.name).append(u"=\"");
        WriteEscaped(attribute.value, xml);
        xml += u'"';
    }
    xml += u'>';
    WriteEscaped(node.text, xml);
    for (const ConfigNode& child : node.children) WriteNode(child, xml);
    xml.append(u"</").append(node.name).append(u">");
}

}  // namespace

const std::u16string* ConfigNode::Find(std::u16string_view attribute) const {
    for (const ConfigAttributeText& candidate : attributes)
        if (candidate.name == attribute) return &candidate.value;
    return nullptr;
}

std::u16string_view ConfigNode::Get(std::u16string_view attribute) const {
    const std::u16string* value = Find(attribute);
    return value ? std::u16string_view(*value) : std::u16string_view();
}

int ConfigNode::GetInt(std::u16string_view attribute, int missing) const {
    const std::u16string* value = Find(attribute);
    return value ? _wtoi(value->c_str()) : missing;
}

void ConfigNode::Set(std::u16string_view attribute, std::u16string_view value) {
    for (ConfigAttributeText& candidate : attributes) {
        if (candidate.name != attribute) continue;
        candidate.value = value;
        return;
    }
    attributes.push_back({std::u16string(attribute), std::u16string(value)});
}

void ConfigNode::Remove(std::u16string_view attribute) {
    std::erase_if(attributes, [&](const ConfigAttributeText& candidate) {
        return candidate.name == attribute;
    });
}

const ConfigNode* ConfigNode::FindChild(std::u16string_view element) const {
    for (const ConfigNode& child : children)
        if (child.name == element) return &child;
    return nullptr;
}

ConfigNode& ConfigNode::Child(std::u16string_view element) {
    for (ConfigNode& child : children)
        if (child.name == element) return child;
    children.push_back({std::u16string(element), {}, {}, {}});
    return children.back();
}

std::optional<ConfigNode> ReadConfigText(std::u16string_view xml) {
    CDomParser parser;
    const auto document = parser.GetDocument();
    VARIANT_BOOL loaded = VARIANT_FALSE;
    if (!document) return std::nullopt;
    document->loadXML(OwnedBstr(xml).Get(), &loaded);
    if (!loaded) return std::nullopt;
    return ReadNode(parser.GetDocumentElement());
}

std::u16string WriteConfigText(const ConfigNode& node) {
    std::u16string xml;
    WriteNode(node, xml);
    return xml;
}

void LayOver(ConfigNode& lower, const ConfigNode& upper) {
    for (const ConfigAttributeText& attribute : upper.attributes)
        if (attribute.name != u"merge") lower.Set(attribute.name, attribute.value);
    if (!upper.text.empty()) lower.text = upper.text;

    std::vector<ConfigNode> nameless;
    for (const ConfigNode& node : upper.children) {
        if (node.name == u"remove") {
            RemoveNamed(lower, node.Get(u"name"));
            continue;
        }
        const ElementKind& kind = KindOf(node);
        if (HasNoName(kind)) {
            nameless.push_back(node);
            continue;
        }
        ConfigNode* same = FindSame(lower, node, kind);
        if (!same) {
            lower.children.push_back(node);
            lower.children.back().Remove(u"merge");
        } else if (kind.isWhole && node.Get(u"merge") != u"true") {
            *same = node;
        } else {
            LayOver(*same, node);
        }
    }
    lower.children.insert(lower.children.begin(), nameless.begin(), nameless.end());
}
