#include "core/xml_document.h"

#include <algorithm>
#include <utility>

#include "platform/files/file_access.h"
#include "platform/machine/last_error.h"
#include "platform/text/text_conversion.h"

namespace {

constexpr std::size_t kLongestFileName = MAX_PATH - 1;

struct DocumentLibrary {
    LPCWSTR file;
    CLSID classId;
};

// Newest first.
constexpr DocumentLibrary kDocumentLibraries[] = {
    {u"msxml6.dll", CLSID_DOMDocument60},
    {u"msxml4.dll", CLSID_DOMDocument40},
    {u"msxml3.dll", CLSID_DOMDocument30},
    {u"msxml2.dll", CLSID_DOMDocument26},
};

template <class Document>
ComPtr<Document> CreateRegistered(const CLSID& classId) {
    ComPtr<Document> document;
    CoCreateInstance(classId, nullptr, CLSCTX_INPROC_SERVER, Document::kId,
                     reinterpret_cast<void**>(document.Receive()));
    return document;
}

template <class Document>
ComPtr<Document> CreateFromLibraries(CComHelper& helper) {
    ComPtr<Document> document;
    for (const DocumentLibrary& library : kDocumentLibraries) {
        helper.CreateInstance(library.file, library.classId, nullptr, Document::kId,
                              reinterpret_cast<void**>(document.Receive()));
        if (document) break;
    }
    return document;
}

bool LoadXml(IXMLDOMDocument* document, BSTR text) {
    VARIANT_BOOL loaded = VARIANT_FALSE;
    return SUCCEEDED(document->loadXML(text, &loaded)) && loaded != VARIANT_FALSE;
}

bool CopyContent(IXMLDOMDocument* source, IXMLDOMDocument* target) {
    OwnedBstr text;
    return source && target && SUCCEEDED(source->get_xml(text.Receive())) &&
           LoadXml(target, text.Get());
}

// The answer of a call that hands out a node, which can be a success without one.
template <class Call>
XmlNode Received(Call call) {
    XmlNode node;
    if (FAILED(call(node.Receive()))) return nullptr;
    return node;
}

std::u16string_view FirstLine(std::u16string_view text) {
    return text.substr(0, text.find_first_of(u"\r\n"));
}

}  // namespace

std::u16string XPathLiteral(std::u16string_view text) {
    if (text.find(u'\'') == text.npos) return Format(u"'%s'", text);
    if (text.find(u'"') == text.npos) return Format(u"\"%s\"", text);
    // A literal can't escape its own quote: the text is put together from pieces.
    std::u16string pieces = u"concat(";
    while (true) {
        const std::size_t quote = text.find(u'\'');
        pieces += Format(u"'%s'", text.substr(0, quote));
        if (quote == text.npos) return pieces + u')';
        pieces += u",\"'\",";
        text.remove_prefix(quote + 1);
    }
}

bool CDomParser::CreateDomDocument() {
    for (const CLSID& classId : {CLSID_DOMDocument60, CLSID_DOMDocument40, CLSID_DOMDocument30,
                                 CLSID_DOMDocument26, CLSID_DOMDocument}) {
        m_document2 = CreateRegistered<IXMLDOMDocument2>(classId);
        if (m_document2) break;
    }
    m_document = m_document2.Get();
    if (CLSID classId; !m_document && SUCCEEDED(CLSIDFromProgID(u"MSXML.DOMDocument", &classId)))
        m_document = CreateRegistered<IXMLDOMDocument>(classId);
    if (!m_document) {
        m_document2 = CreateFromLibraries<IXMLDOMDocument2>(m_helper);
        m_document = m_document2.Get();
    }
    if (!m_document) m_document = CreateFromLibraries<IXMLDOMDocument>(m_helper);
    return static_cast<bool>(m_document);
}

bool CDomParser::EnsureLoaded() {
    if (m_loaded && m_document) return true;
    if (!m_document && !CreateDomDocument()) return false;
    m_loaded = m_fileName.empty() || Load();
    return m_loaded;
}

bool CDomParser::Load() {
    const auto bytes = ReadWholeFile(m_fileName.c_str());
    if (!bytes) return false;
    const std::string_view content(reinterpret_cast<const char*>(bytes->data()), bytes->size());
    // A byte-order mark or blanks may stand in front.
    const std::size_t start = content.find('<');
    if (start == content.npos) return false;
    const OwnedBstr text(ToWide(content.substr(start)));
    m_document->put_preserveWhiteSpace(VARIANT_TRUE);
    return LoadXml(m_document.Get(), text.Get());
}

bool CDomParser::SetFileName(LPCWSTR path) {
    const std::u16string name = std::u16string(path ? path : u"").substr(0, kLongestFileName);
    if (path && !name.empty() && name == m_fileName) return true;
    m_fileName = name;
    m_loaded = false;
    return path != nullptr;
}

bool CDomParser::Save(LPCWSTR path) {
    const std::u16string_view target = path ? path : std::u16string_view(m_fileName);
    const HRESULT result =
        EnsureLoaded() && !target.empty() ? m_document->save(OwnedVariant(target)) : E_INVALIDARG;
    if (FAILED(result)) SetLastError(HRESULT_CODE(result));
    return SUCCEEDED(result);
}

bool CDomParser::Reload() {
    return EnsureLoaded() && CopyContent(m_document.Get(), m_document.Get());
}

void CDomParser::SetDocument(IXMLDOMDocument2* document, bool copy) {
    if (copy) {
        if (EnsureLoaded()) m_loaded = CopyContent(document, m_document.Get());
        return;
    }
    m_document2 = document;
    m_document = document;
    m_loaded = true;
}

bool CDomParser::CopyToDocument(IXMLDOMDocument2* target) {
    return EnsureLoaded() && CopyContent(m_document.Get(), target);
}

bool CDomParser::UseXPath() {
    return EnsureLoaded() && m_document2 &&
           SUCCEEDED(m_document2->setProperty(OwnedBstr(u"SelectionLanguage").Get(),
                                              OwnedVariant(std::u16string_view(u"XPath"))));
}

bool CDomParser::SetSelectionNamespace(LPCWSTR prefix, LPCWSTR uri) {
    if (!prefix || !uri || !EnsureLoaded() || !m_document2) return false;
    const std::u16string declaration = Format(u"xmlns:%s='%s'", prefix, uri);
    return SUCCEEDED(m_document2->setProperty(OwnedBstr(u"SelectionNamespaces").Get(),
                                              OwnedVariant(declaration)));
}

ComPtr<IXMLDOMDocument2> CDomParser::GetDocument() {
    return EnsureLoaded() ? m_document2 : nullptr;
}

XmlNode CDomParser::GetDocumentElement() {
    ComPtr<IXMLDOMElement> element;
    if (!EnsureLoaded() || FAILED(m_document->get_documentElement(element.Receive())))
        return nullptr;
    return element.Get();
}

XmlNode CDomParser::GetDocumentFirstChild() {
    return m_loaded ? GetFirstChild(m_document.Get()) : nullptr;
}

XmlNode CDomParser::CreateNode(std::u16string_view name, std::u16string_view namespaceUri) {
    if (!EnsureLoaded()) return nullptr;
    return Received([&](IXMLDOMNode** node) {
        return m_document->createNode(OwnedVariant(NODE_ELEMENT), OwnedBstr(name).Get(),
                                      OwnedBstr(namespaceUri).Get(), node);
    });
}

XmlNode CDomParser::CreateProcessingInstruction(std::u16string_view target,
                                                std::u16string_view data) {
    if (!EnsureLoaded()) return nullptr;
    return Received([&](IXMLDOMNode** node) {
        return m_document->createProcessingInstruction(OwnedBstr(target).Get(),
                                                       OwnedBstr(data).Get(), node);
    });
}

XmlNode CDomParser::FindProcessingInstruction(std::u16string_view target) {
    if (!EnsureLoaded()) return nullptr;
    for (const XmlNode& child : GetChildNodes(m_document.Get())) {
        DOMNodeType type = 0;
        child->get_nodeType(&type);
        if (type == NODE_PROCESSING_INSTRUCTION && GetNodeName(child) == target) return child;
    }
    return nullptr;
}

bool CDomParser::AppendToDocument(const XmlNode& node) {
    return EnsureLoaded() && AppendChild(m_document.Get(), node);
}

bool CDomParser::InsertBefore(const XmlNode& node, const XmlNode& reference) {
    if (!node || !EnsureLoaded()) return false;
    return static_cast<bool>(Received([&](IXMLDOMNode** inserted) {
        return m_document->insertBefore(node.Get(), OwnedVariant(reference.Get()), inserted);
    }));
}

XmlNode CDomParser::RemoveNode(const XmlNode& node) {
    if (!node) return nullptr;
    const XmlNode parent =
        Received([&](IXMLDOMNode** found) { return node->get_parentNode(found); });
    if (!parent) return nullptr;
    return Received(
        [&](IXMLDOMNode** removed) { return parent->removeChild(node.Get(), removed); });
}

XmlNode CDomParser::SelectSingleNode(const XmlNode& node, std::u16string_view path) {
    if (!node) return nullptr;
    return Received(
        [&](IXMLDOMNode** found) { return node->selectSingleNode(OwnedBstr(path).Get(), found); });
}

XmlNodeList CDomParser::SelectNodes(const XmlNode& node, std::u16string_view path) {
    XmlNodeList nodes;
    if (node) node->selectNodes(OwnedBstr(path).Get(), nodes.Receive());
    return nodes;
}

XmlNode CDomParser::GetFirstChild(const XmlNode& node) {
    if (!node) return nullptr;
    return Received([&](IXMLDOMNode** child) { return node->get_firstChild(child); });
}

XmlNode CDomParser::GetNextSibling(const XmlNode& node) {
    if (!node) return nullptr;
    return Received([&](IXMLDOMNode** sibling) { return node->get_nextSibling(sibling); });
}

XmlNodeList CDomParser::GetChildNodes(const XmlNode& node) {
    XmlNodeList children;
    if (node) node->get_childNodes(children.Receive());
    return children;
}

XmlNode CDomParser::GetNextNode(const XmlNodeList& nodes) {
    if (!nodes) return nullptr;
    return Received([&](IXMLDOMNode** next) { return nodes->nextNode(next); });
}

bool CDomParser::ResetNodes(const XmlNodeList& nodes) {
    return nodes && SUCCEEDED(nodes->reset());
}

int CDomParser::GetNodeCount(const XmlNodeList& nodes) {
    LONG length = 0;
    return nodes && SUCCEEDED(nodes->get_length(&length)) ? length : 0;
}

XmlAttributeMap CDomParser::GetAttributes(const XmlNode& node) {
    XmlAttributeMap attributes;
    if (node) node->get_attributes(attributes.Receive());
    return attributes;
}

XmlNode CDomParser::GetNextAttribute(const XmlAttributeMap& attributes) {
    if (!attributes) return nullptr;
    return Received([&](IXMLDOMNode** next) { return attributes->nextNode(next); });
}

bool CDomParser::ResetAttributes(const XmlAttributeMap& attributes) {
    return attributes && SUCCEEDED(attributes->reset());
}

XmlNode CDomParser::GetAttributeNode(const XmlNode& node, std::u16string_view name) {
    const auto element = node.As<IXMLDOMElement>();
    if (!element) return nullptr;
    return Received([&](IXMLDOMNode** attribute) {
        return element->getAttributeNode(OwnedBstr(name).Get(), attribute);
    });
}

std::u16string CDomParser::GetAttributeValue(const XmlNode& attribute) {
    return GetNodeValue(attribute);
}

std::u16string CDomParser::GetAttributeValue(const XmlNode& node, std::u16string_view name) {
    return GetNodeValue(GetAttributeNode(node, name));
}

bool CDomParser::SetAttribute(const XmlNode& node, std::u16string_view name,
                              std::u16string_view text) {
    const auto element = node.As<IXMLDOMElement>();
    return element && SUCCEEDED(element->setAttribute(OwnedBstr(name).Get(), OwnedVariant(text)));
}

bool CDomParser::SetAttributeLong(const XmlNode& node, std::u16string_view name, LONG value) {
    const auto element = node.As<IXMLDOMElement>();
    return element && SUCCEEDED(element->setAttribute(OwnedBstr(name).Get(), OwnedVariant(value)));
}

std::u16string CDomParser::GetNodeName(const XmlNode& node) {
    OwnedBstr name;
    if (node) node->get_nodeName(name.Receive());
    return std::u16string(name.View());
}

std::u16string CDomParser::GetNodeValue(const XmlNode& node, bool firstLineOnly) {
    OwnedVariant value;
    if (!node || FAILED(node->get_nodeValue(value.Receive())) || value.vt != VT_BSTR) return {};
    const std::u16string_view text(value.bstrVal, SysStringLen(value.bstrVal));
    return std::u16string(firstLineOnly ? FirstLine(text) : text);
}

std::u16string CDomParser::GetNodeText(const XmlNode& node, bool firstLineOnly) {
    return GetNodeValue(SelectSingleNode(node, u"./text()"), firstLineOnly);
}

bool CDomParser::SetNodeText(const XmlNode& node, std::u16string_view text) {
    return node && SUCCEEDED(node->put_text(OwnedBstr(text).Get()));
}

bool CDomParser::AppendChild(const XmlNode& parent, const XmlNode& child) {
    if (!parent || !child) return false;
    return static_cast<bool>(Received(
        [&](IXMLDOMNode** appended) { return parent->appendChild(child.Get(), appended); }));
}

XmlNode CDomParser::CloneNode(const XmlNode& node, bool deep) {
    if (!node) return nullptr;
    return Received([&](IXMLDOMNode** clone) {
        return node->cloneNode(deep ? VARIANT_TRUE : VARIANT_FALSE, clone);
    });
}
