/*
 * Holds a layout in two forms: the tree, which answers questions about sheets, pages and features,
 * and an XML document written from it, whose nodes are handed out by ID. Text keys and names must
 * be filled in before the XML is written, since later changes to the tree wouldn't reach it. For
 * the same reason NameControlsByHelp has to run before the layout is given to the constructor.
 * Views and message pointers returned here point into the tree and last no longer than it does.
 */
#include "host/page_layout.h"

#include <algorithm>

namespace {

// An explicit key replaces the node's text and then disappears as an attribute. Without one, a
// control, item or message with empty text takes its ID; other kinds of node stay as they are.
void FillTextKeys(ConfigNode& node) {
    const bool hasKey = node.name == u"Control" || node.name == u"Item" || node.name == u"Message";
    if (const std::u16string* key = node.Find(u"key")) {
        node.text = *key;
        node.Remove(u"key");
    } else if (hasKey && node.text.empty()) {
        node.text = node.Get(u"ID");
    }
    for (ConfigNode& child : node.children) FillTextKeys(child);
}

}  // namespace

void NameControlsByHelp(ConfigNode& layout) {
    for (ConfigNode& feature : layout.children) {
        if (feature.name != u"Feature") continue;
        const auto setHelp = [&](ConfigNode& node) {
            node.Child(u"Help").text =
                std::u16string(feature.Get(u"ID")).append(u".").append(node.Get(u"ID"));
        };
        setHelp(feature);
        for (ConfigNode& control : feature.Child(u"Controls").children) setHelp(control);
    }
}

PageLayout::PageLayout(ConfigNode layout) : m_layout(std::move(layout)) {
    for (ConfigNode& node : m_layout.children) {
        FillTextKeys(node);
        // Only the top level gets a NAME from its ID, and one that is already there is kept.
        if (node.Find(u"ID") && !node.Find(u"NAME")) node.Set(u"NAME", node.Get(u"ID"));
    }

    const auto document = m_document.GetDocument();
    VARIANT_BOOL loaded = VARIANT_FALSE;
    document->loadXML(OwnedBstr(WriteConfigText(m_layout)).Get(), &loaded);
    m_document.UseXPath();
    for (const XmlNode& node : CDomParser::GetChildNodes(m_document.GetDocumentElement())) {
        // Whatever isn't a Page lands among the descriptions, sheets included. If two nodes in one
        // map share an ID, emplace keeps the first.
        Nodes& nodes = CDomParser::GetNodeName(node) == u"Page" ? m_pages : m_descriptions;
        nodes.emplace(CDomParser::GetAttributeValue(node, u"ID"), node);
    }
}

XmlNode PageLayout::Find(const Nodes& nodes, std::u16string_view id) {
    const auto found = nodes.find(id);
    return found == nodes.end() ? nullptr : found->second;
}

// Looks at the top level only and takes the first match, so a Page node nested in another page is
// never the result.
const ConfigNode* PageLayout::FindElement(std::u16string_view element,
                                          std::u16string_view id) const {
    for (const ConfigNode& node : m_layout.children)
        if (node.name == element && node.Get(u"ID") == id) return &node;
    return nullptr;
}

// The text is the key left by FillTextKeys, so a message written without text yields its ID.
const std::u16string* PageLayout::FindMessage(std::u16string_view description,
                                              std::u16string_view id) const {
    const ConfigNode* node = FindElement(u"Feature", description);
    const ConfigNode* messages = node ? node->FindChild(u"Messages") : nullptr;
    if (!messages) return nullptr;
    for (const ConfigNode& message : messages->children)
        if (message.Get(u"ID") == id) return &message.text;
    return nullptr;
}

std::vector<std::u16string> PageLayout::ListPages(std::u16string_view kind, bool selector) const {
    std::vector<std::u16string> pages;
    for (const ConfigNode& sheet : m_layout.children) {
        if (sheet.name != u"sheet" || sheet.Get(u"kind") != kind) continue;
        // A page without the selector attribute belongs to both lists; one that has it appears
        // only where its flag equals the argument.
        for (const ConfigNode& page : sheet.children)
            if (!page.Find(u"selector") || page.GetFlag(u"selector") == selector)
                pages.push_back(page.text);
    }
    return pages;
}

std::u16string_view PageLayout::GetStartPage() const {
    for (const ConfigNode& sheet : m_layout.children)
        if (sheet.name == u"sheet" && sheet.Get(u"kind") == u"document") return sheet.Get(u"start");
    return {};
}

std::vector<std::u16string> PageLayout::ListFeatures(std::u16string_view page,
                                                     bool withPopups) const {
    // One list of visited pages serves the whole search, so a page reached by two buttons adds its
    // features once, at the first.
    std::vector<std::u16string_view> seen;
    std::vector<std::u16string> features;
    AddPage(page, withPopups, seen, features);
    return features;
}

void PageLayout::AddPage(std::u16string_view id, bool withPopups,
                         std::vector<std::u16string_view>& seen,
                         std::vector<std::u16string>& features) const {
    const ConfigNode* page = FindElement(u"Page", id);
    if (!page || std::find(seen.begin(), seen.end(), id) != seen.end()) return;
    // Marked before its items are read: a popup with a button back to this page would otherwise
    // recurse without end.
    seen.push_back(page->Get(u"ID"));
    AddItems(*page, withPopups, seen, features);
}

void PageLayout::AddItems(const ConfigNode& holder, bool withPopups,
                          std::vector<std::u16string_view>& seen,
                          std::vector<std::u16string>& features) const {
    for (const ConfigNode& node : holder.children) {
        // Features are added depth first, so those of a group or popup stand where the group or
        // button stands on the page.
        if (node.name == u"Feature") features.emplace_back(node.Get(u"ID"));
        if (node.name == u"Group") AddItems(node, withPopups, seen, features);
        // A button opens one page, or a list of pages.
        if (node.name == u"Button" && withPopups)
            AddPage(node.Get(u"POPUP"), withPopups, seen, features);
        // This node only names a page; its content comes from the top-level Page with that ID. It
        // is followed even without popups, and an unknown ID adds nothing.
        if (node.name == u"Page") AddPage(node.Get(u"ID"), withPopups, seen, features);
    }
}

std::u16string_view PageLayout::FindPageOf(std::u16string_view feature) const {
    for (const ConfigNode& sheet : m_layout.children) {
        if (sheet.name != u"sheet") continue;
        for (const ConfigNode& page : sheet.children) {
            // Popups are searched too, but the sheet's own page is returned: a feature in a popup
            // of page A gives A. If several pages lead to it, the first in sheet order wins.
            const std::vector<std::u16string> features = ListFeatures(page.text, true);
            if (std::find(features.begin(), features.end(), feature) != features.end())
                return page.text;
        }
    }
    return {};
}
