// The nodes of a document.
#pragma once

#include "platform/xml/dom_interfaces.h"
#include "platform/xml/dom_tree.h"

inline constexpr std::u16string_view kTextName = u"#text";

// One class for all kinds of nodes, attributes too. The interface's members check what callers hand
// them; the others are for this folder and trust it.
class DomNode final : public IXMLDOMElement {
public:
    // Known to this folder alone: tells whether a caller's node is one of ours.
    static constexpr IID kId = InterfaceId("DomNode");

    DomNode(DomTree& tree, DOMNodeType type, std::u16string_view name, std::u16string_view value);

    std::u16string_view LocalName() const { return name.substr(localStart); }
    // Elements by the name without its prefix; texts as kTextName.
    bool IsNamed(std::u16string_view local_name) const {
        return SameText(LocalName(), local_name) && (type == NODE_ELEMENT || type == NODE_TEXT);
    }
    std::u16string_view Prefix() const { return name.substr(0, localStart ? localStart - 1 : 0); }
    DomNode* FindAttribute(std::u16string_view attribute) const;
    // "xmlns" or "xmlns:…"
    bool DeclaresNamespace() const;

    void Append(DomNode& child) { Insert(child, nullptr); }
    void Insert(DomNode& child, DomNode* before);  // null: as the last one
    void AppendAttribute(DomNode& attribute);
    void Unlink();
    DomNode& Clone(bool deep) const;

    // The nodes below `top`, in document order: the one after this; null after the last one.
    DomNode* NextBelow(const DomNode& top) const {
        if (firstChild) return firstChild;
        for (const DomNode* node = this; node != &top; node = node->parent)
            if (node->next) return node->next;
        return nullptr;
    }

    HRESULT QueryInterface(const IID& id, void** object) override;
    ULONG AddRef() override { return tree.AddReference(); }
    ULONG Release() override { return tree.DropReference(); }

    HRESULT get_nodeName(BSTR* text) override;
    HRESULT get_nodeType(DOMNodeType* kind) override;
    HRESULT get_nodeValue(VARIANT* variant) override;
    HRESULT put_text(BSTR text) override;
    HRESULT get_firstChild(IXMLDOMNode** child) override;
    HRESULT get_nextSibling(IXMLDOMNode** sibling) override;
    HRESULT get_parentNode(IXMLDOMNode** node) override;
    HRESULT get_childNodes(IXMLDOMNodeList** children) override;
    HRESULT get_attributes(IXMLDOMNamedNodeMap** attributes) override;
    HRESULT appendChild(IXMLDOMNode* child, IXMLDOMNode** appended) override;
    HRESULT insertBefore(IXMLDOMNode* child, VARIANT before, IXMLDOMNode** inserted) override;
    HRESULT removeChild(IXMLDOMNode* child, IXMLDOMNode** removed) override;
    HRESULT cloneNode(VARIANT_BOOL deep, IXMLDOMNode** clone) override;
    HRESULT selectSingleNode(BSTR expression, IXMLDOMNode** node) override;
    HRESULT selectNodes(BSTR expression, IXMLDOMNodeList** nodes) override;
    HRESULT getAttributeNode(BSTR attribute, IXMLDOMNode** node) override;
    HRESULT setAttribute(BSTR attribute, VARIANT variant) override;

    // What a walk through the document reads stands first and close together.
    DomTree& tree;
    const DOMNodeType type;
    std::uint32_t localStart;  // where the name goes on behind prefix and colon
    std::u16string_view name;
    DomNode* parent = nullptr;
    DomNode* next = nullptr;
    DomNode* firstChild = nullptr;

    DomNode* previous = nullptr;
    DomNode* lastChild = nullptr;
    DomNode* firstAttribute = nullptr;
    DomNode* lastAttribute = nullptr;
    std::u16string_view value;
    NamespaceUri uri = nullptr;

private:
    HRESULT Place(IXMLDOMNode* child, DomNode* before, IXMLDOMNode** placed);
    bool MayHold(const DomNode& child) const;
};

// Whether a name can stand in a document.
bool IsXmlName(std::u16string_view name);
