// An XML document, and small questions about its nodes.
//
// Nothing here fails loudly: what isn't there is an empty node or an empty text, and questions
// about an empty node find nothing. A text that stands between quotes in an XPath goes through
// XPathLiteral; all others are part of the path.
#pragma once

#include <string>
#include <string_view>

#include "core/xml_library.h"
#include "platform/text/wide_format.h"
#include "platform/xml/dom_interfaces.h"

using XmlNode = ComPtr<IXMLDOMNode>;
using XmlNodeList = ComPtr<IXMLDOMNodeList>;
using XmlAttributeMap = ComPtr<IXMLDOMNamedNodeMap>;

// The text with the quotes around it, whatever quotes it holds.
std::u16string XPathLiteral(std::u16string_view text);

class CDomParser {
public:
    CDomParser() = default;
    virtual ~CDomParser() = default;
    CDomParser(const CDomParser&) = delete;
    CDomParser& operator=(const CDomParser&) = delete;

    // The document, from its file when a name is set. All operations below call it.
    bool EnsureLoaded();
    bool CreateDomDocument();
    bool SetFileName(LPCWSTR path);     // the next operation reads it, as UTF-8
    bool Save(LPCWSTR path = nullptr);  // the last error tells why not
    bool Reload();                      // from its own text
    // Takes the document itself, or its content into a document of its own.
    void SetDocument(IXMLDOMDocument2* document, bool copy);
    bool CopyToDocument(IXMLDOMDocument2* target);
    bool UseXPath();
    // The one prefix that paths can use; each call replaces the one before.
    bool SetSelectionNamespace(LPCWSTR prefix, LPCWSTR uri);
    ComPtr<IXMLDOMDocument2> GetDocument();

    XmlNode GetDocumentElement();
    XmlNode GetDocumentFirstChild();  // loads nothing
    template <class... Arguments>
    XmlNode SelectDocumentNode(std::u16string_view format, const Arguments&... arguments) {
        return EnsureLoaded() ? SelectSingleNode(m_document.Get(), Format(format, arguments...))
                              : nullptr;
    }
    template <class... Arguments>
    XmlNodeList SelectDocumentNodes(std::u16string_view format, const Arguments&... arguments) {
        return EnsureLoaded() ? SelectNodes(m_document.Get(), Format(format, arguments...))
                              : nullptr;
    }

    // New nodes stand nowhere yet.
    XmlNode CreateNode(std::u16string_view name, std::u16string_view namespaceUri = {});
    XmlNode CreateProcessingInstruction(std::u16string_view target, std::u16string_view data);
    XmlNode FindProcessingInstruction(std::u16string_view target);
    bool AppendToDocument(const XmlNode& node);
    bool InsertBefore(const XmlNode& node, const XmlNode& reference);
    XmlNode RemoveNode(const XmlNode& node);

    static XmlNode GetEmptyNode() { return nullptr; }
    static XmlNode SelectSingleNode(const XmlNode& node, std::u16string_view path);
    static XmlNodeList SelectNodes(const XmlNode& node, std::u16string_view path);
    template <class... Arguments>
    static XmlNode SelectSingleNodeFormat(const XmlNode& node, std::u16string_view format,
                                          const Arguments&... arguments) {
        return SelectSingleNode(node, Format(format, arguments...));
    }
    template <class... Arguments>
    static XmlNodeList SelectNodesFormat(const XmlNode& node, std::u16string_view format,
                                         const Arguments&... arguments) {
        return SelectNodes(node, Format(format, arguments...));
    }

    static XmlNode GetFirstChild(const XmlNode& node);
    static XmlNode GetNextSibling(const XmlNode& node);
    static XmlNodeList GetChildNodes(const XmlNode& node);
    static XmlNode GetNextNode(const XmlNodeList& nodes);  // empty after the last
    static bool ResetNodes(const XmlNodeList& nodes);
    static int GetNodeCount(const XmlNodeList& nodes);

    static XmlAttributeMap GetAttributes(const XmlNode& node);
    static XmlNode GetNextAttribute(const XmlAttributeMap& attributes);
    static bool ResetAttributes(const XmlAttributeMap& attributes);
    static XmlNode GetAttributeNode(const XmlNode& node, std::u16string_view name);
    static std::u16string GetAttributeValue(const XmlNode& attribute);
    static std::u16string GetAttributeValue(const XmlNode& node, std::u16string_view name);
    static bool SetAttribute(const XmlNode& node, std::u16string_view name,
                             std::u16string_view text);
    static bool SetAttributeLong(const XmlNode& node, std::u16string_view name, LONG value);

    static std::u16string GetNodeName(const XmlNode& node);
    // Of a text or an attribute.
    static std::u16string GetNodeValue(const XmlNode& node, bool firstLineOnly = false);
    // The first text inside an element.
    static std::u16string GetNodeText(const XmlNode& node, bool firstLineOnly = false);
    static bool SetNodeText(const XmlNode& node, std::u16string_view text);
    static bool AppendChild(const XmlNode& parent, const XmlNode& child);
    static XmlNode CloneNode(const XmlNode& node, bool deep);

protected:
    void MarkNotLoaded() { m_loaded = false; }

private:
    bool Load();

    CComHelper m_helper;  // outlives the documents made by it
    ComPtr<IXMLDOMDocument2> m_document2;
    ComPtr<IXMLDOMDocument> m_document;  // the same one, or an older kind without XPath
    std::u16string m_fileName;
    bool m_loaded = false;
};

// for (const XmlNode& page : CDomParser::SelectNodes(node, u"./Page"))
template <class List>
class XmlNodeIterator {
public:
    explicit XmlNodeIterator(List* list) : m_list(list) { ++*this; }
    const XmlNode& operator*() const { return m_node; }
    XmlNodeIterator& operator++() {
        if (m_list) m_list->nextNode(m_node.Receive());
        return *this;
    }
    bool operator!=(std::nullptr_t) const { return static_cast<bool>(m_node); }

private:
    List* m_list;
    XmlNode m_node;
};

inline auto begin(const XmlNodeList& nodes) {
    CDomParser::ResetNodes(nodes);
    return XmlNodeIterator(nodes.Get());
}
inline std::nullptr_t end(const XmlNodeList&) {
    return nullptr;
}
inline auto begin(const XmlAttributeMap& attributes) {
    CDomParser::ResetAttributes(attributes);
    return XmlNodeIterator(attributes.Get());
}
inline std::nullptr_t end(const XmlAttributeMap&) {
    return nullptr;
}
