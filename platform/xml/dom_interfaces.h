// XML documents as the driver sees them. Nothing found is a success with a null pointer.
#pragma once

#include "platform/automation/variant.h"

struct IXMLDOMElement;
struct IXMLDOMNamedNodeMap;
struct IXMLDOMNodeList;

using DOMNodeType = LONG;
inline constexpr DOMNodeType NODE_ELEMENT = 1;
inline constexpr DOMNodeType NODE_ATTRIBUTE = 2;
inline constexpr DOMNodeType NODE_TEXT = 3;
inline constexpr DOMNodeType NODE_PROCESSING_INSTRUCTION = 7;
inline constexpr DOMNodeType NODE_COMMENT = 8;
inline constexpr DOMNodeType NODE_DOCUMENT = 9;

struct IXMLDOMNode : IDispatch {
    static constexpr IID kId = InterfaceId("IXMLDOMNode");

    virtual HRESULT get_nodeName(BSTR* name) = 0;
    virtual HRESULT get_nodeType(DOMNodeType* type) = 0;
    // VT_BSTR for texts, attributes and the like, VT_NULL for elements and documents.
    virtual HRESULT get_nodeValue(VARIANT* value) = 0;
    // Puts one text in the place of all that an element or attribute holds.
    virtual HRESULT put_text(BSTR text) = 0;

    virtual HRESULT get_firstChild(IXMLDOMNode** child) = 0;
    virtual HRESULT get_nextSibling(IXMLDOMNode** sibling) = 0;
    virtual HRESULT get_parentNode(IXMLDOMNode** parent) = 0;
    virtual HRESULT get_childNodes(IXMLDOMNodeList** children) = 0;
    // Null but for elements. xmlns declarations are attributes as well.
    virtual HRESULT get_attributes(IXMLDOMNamedNodeMap** attributes) = 0;

    // A node that stands elsewhere in the document moves. Nodes of other documents are refused:
    // content crosses documents as text. The out-pointer may be null.
    virtual HRESULT appendChild(IXMLDOMNode* child, IXMLDOMNode** appended) = 0;
    virtual HRESULT insertBefore(IXMLDOMNode* child, VARIANT before, IXMLDOMNode** inserted) = 0;
    virtual HRESULT removeChild(IXMLDOMNode* child, IXMLDOMNode** removed) = 0;
    // Attributes always come along; children only with deep.
    virtual HRESULT cloneNode(VARIANT_BOOL deep, IXMLDOMNode** clone) = 0;

    // Results stand in document order. Which expressions are understood: xpath_selection.h.
    virtual HRESULT selectSingleNode(BSTR expression, IXMLDOMNode** node) = 0;
    virtual HRESULT selectNodes(BSTR expression, IXMLDOMNodeList** nodes) = 0;

protected:
    ~IXMLDOMNode() = default;
};

struct IXMLDOMElement : IXMLDOMNode {
    static constexpr IID kId = InterfaceId("IXMLDOMElement");

    virtual HRESULT getAttributeNode(BSTR name, IXMLDOMNode** attribute) = 0;
    // Takes VT_BSTR and VT_I4.
    virtual HRESULT setAttribute(BSTR name, VARIANT value) = 0;

protected:
    ~IXMLDOMElement() = default;
};

struct IXMLDOMDocument : IXMLDOMNode {
    static constexpr IID kId = InterfaceId("IXMLDOMDocument");

    // The whole content is replaced. A text that does not parse, or that has a DOCTYPE, gives
    // VARIANT_FALSE, S_FALSE and an empty document. The declared encoding is ignored.
    virtual HRESULT loadXML(BSTR text, VARIANT_BOOL* loaded) = 0;
    virtual HRESULT get_xml(BSTR* text) = 0;
    // Writes UTF-8 to the path in a VT_BSTR. A declaration says so there, whatever it says here.
    virtual HRESULT save(VARIANT path) = 0;
    // Whether later loads keep texts of white space alone.
    virtual HRESULT put_preserveWhiteSpace(VARIANT_BOOL preserve) = 0;
    virtual HRESULT get_documentElement(IXMLDOMElement** element) = 0;
    // Elements only (NODE_ELEMENT). The new node belongs to the document but stands nowhere yet.
    virtual HRESULT createNode(VARIANT type, BSTR name, BSTR namespace_uri, IXMLDOMNode** node) = 0;
    virtual HRESULT createProcessingInstruction(BSTR target, BSTR data, IXMLDOMNode** node) = 0;

protected:
    ~IXMLDOMDocument() = default;
};

struct IXMLDOMDocument2 : IXMLDOMDocument {
    static constexpr IID kId = InterfaceId("IXMLDOMDocument2");

    // "SelectionLanguage" = "XPath"; "SelectionNamespaces" = "xmlns:p='uri'", which replaces what
    // was set before.
    virtual HRESULT setProperty(BSTR name, VARIANT value) = 0;

protected:
    ~IXMLDOMDocument2() = default;
};

// A snapshot of the nodes that were found.
struct IXMLDOMNodeList : IDispatch {
    static constexpr IID kId = InterfaceId("IXMLDOMNodeList");

    virtual HRESULT nextNode(IXMLDOMNode** node) = 0;  // null after the last one
    virtual HRESULT reset() = 0;
    virtual HRESULT get_length(LONG* length) = 0;

protected:
    ~IXMLDOMNodeList() = default;
};

struct IXMLDOMNamedNodeMap : IDispatch {
    static constexpr IID kId = InterfaceId("IXMLDOMNamedNodeMap");

    virtual HRESULT nextNode(IXMLDOMNode** node) = 0;
    virtual HRESULT reset() = 0;
    virtual HRESULT get_length(LONG* length) = 0;

protected:
    ~IXMLDOMNamedNodeMap() = default;
};
