// The document object: it stays while its content comes and goes.
#pragma once

#include <memory>

#include "platform/xml/dom_nodes.h"

// Callers keep one pointer across loads: the node methods below ask for the top of the current
// tree at each call, so they act on the new content right after loadXML.
class DomDocument final : public IXMLDOMDocument2 {
public:
    // The tree exists from the start and is only ever swapped for another, so tree_ is not null in
    // any method. The reference count is still 0; whoever creates a document must call AddRef.
    DomDocument() : tree_(new DomTree(this)) {}

    // A document lives as long as anybody holds it or a node of its present content.
    void EndIfUnused();

    HRESULT QueryInterface(const IID& id, void** object) override;
    ULONG AddRef() override { return ++references_; }
    // May delete the object, which must not be touched afterwards unless another reference is
    // held.
    ULONG Release() override;

    HRESULT loadXML(BSTR text, VARIANT_BOOL* loaded) override;
    HRESULT get_xml(BSTR* text) override;
    HRESULT save(VARIANT path) override;
    HRESULT put_preserveWhiteSpace(VARIANT_BOOL preserve) override;
    HRESULT get_documentElement(IXMLDOMElement** element) override;
    HRESULT createNode(VARIANT type, BSTR name, BSTR namespace_uri, IXMLDOMNode** node) override;
    HRESULT createProcessingInstruction(BSTR target, BSTR data, IXMLDOMNode** node) override;
    HRESULT setProperty(BSTR name, VARIANT value) override;

    // As a node the document is the top of its tree.
    HRESULT get_nodeName(BSTR* name) override { return Top().get_nodeName(name); }
    HRESULT get_nodeType(DOMNodeType* type) override { return Top().get_nodeType(type); }
    HRESULT get_nodeValue(VARIANT* value) override { return Top().get_nodeValue(value); }
    HRESULT put_text(BSTR text) override { return Top().put_text(text); }
    HRESULT get_firstChild(IXMLDOMNode** child) override { return Top().get_firstChild(child); }
    HRESULT get_nextSibling(IXMLDOMNode** node) override { return Top().get_nextSibling(node); }
    HRESULT get_parentNode(IXMLDOMNode** node) override { return Top().get_parentNode(node); }
    HRESULT get_childNodes(IXMLDOMNodeList** nodes) override { return Top().get_childNodes(nodes); }
    HRESULT get_attributes(IXMLDOMNamedNodeMap** attributes) override {
        return Top().get_attributes(attributes);
    }
    HRESULT appendChild(IXMLDOMNode* child, IXMLDOMNode** appended) override {
        return Top().appendChild(child, appended);
    }
    HRESULT insertBefore(IXMLDOMNode* child, VARIANT before, IXMLDOMNode** inserted) override {
        return Top().insertBefore(child, before, inserted);
    }
    HRESULT removeChild(IXMLDOMNode* child, IXMLDOMNode** removed) override {
        return Top().removeChild(child, removed);
    }
    HRESULT cloneNode(VARIANT_BOOL deep, IXMLDOMNode** clone) override {
        return Top().cloneNode(deep, clone);
    }
    HRESULT selectSingleNode(BSTR expression, IXMLDOMNode** node) override {
        return Top().selectSingleNode(expression, node);
    }
    HRESULT selectNodes(BSTR expression, IXMLDOMNodeList** nodes) override {
        return Top().selectNodes(expression, nodes);
    }

private:
    // Private, so that a document can be neither placed on the stack nor deleted from outside;
    // EndIfUnused does that.
    ~DomDocument() = default;

    // The reference is good only until the next StartTree, so it should not be stored.
    DomNode& Top() { return tree_->Top(); }
    void StartTree();

    // Owns the present content alone. StartTree gives up ownership of an old tree while its nodes
    // are still held.
    std::unique_ptr<DomTree> tree_;
    // Counts holders of the document itself. Held nodes are asked for through the tree's
    // IsReferenced, so 0 here does not yet mean the end.
    ULONG references_ = 0;
    // Handed to ReadXml at each load, so a change does not touch content that is already there.
    bool keepBlanks_ = false;
};
