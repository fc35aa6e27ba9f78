// Nodes that were found, handed out one by one.
#pragma once

#include <vector>

#include "platform/xml/dom_nodes.h"

// A node with all its following siblings.
inline std::vector<DomNode*> NodesFrom(DomNode* node) {
    // The pointers are collected at once, so later changes to the document neither lengthen nor
    // shorten the list.
    std::vector<DomNode*> nodes;
    for (; node; node = node->next) nodes.push_back(node);
    return nodes;
}

// Both of the interfaces' lists, which differ in name only.
template <class Interface>
class NodeSequence final : public Interface {
public:
    NodeSequence(DomTree& tree, std::vector<DomNode*> nodes)
        : tree_(tree), nodes_(std::move(nodes)) {
        // Without this reference the nodes could go away while the list still points to them.
        tree_.AddReference();
    }

    HRESULT QueryInterface(const IID& id, void** object) override {
        const bool known = id == Interface::kId || id == IDispatch::kId || id == IUnknown::kId;
        *object = known ? this : nullptr;
        if (known) AddRef();
        return known ? S_OK : E_NOINTERFACE;
    }
    ULONG AddRef() override { return ++references_; }
    ULONG Release() override {
        const ULONG left = --references_;
        if (left > 0) return left;
        // Taken before the delete, because the member goes with the object. The tree's reference
        // is dropped last, as that may end the tree itself.
        DomTree& tree = tree_;
        delete this;
        tree.DropReference();
        return 0;
    }

    // After the last node the position stays at the end, so further calls give null and S_FALSE
    // until reset.
    HRESULT nextNode(IXMLDOMNode** node) override {
        *node = position_ < nodes_.size() ? nodes_[position_++] : nullptr;
        if (!*node) return S_FALSE;
        (*node)->AddRef();
        return S_OK;
    }
    HRESULT reset() override {
        position_ = 0;
        return S_OK;
    }
    HRESULT get_length(LONG* length) override {
        *length = static_cast<LONG>(nodes_.size());
        return S_OK;
    }

private:
    DomTree& tree_;
    std::vector<DomNode*> nodes_;
    std::size_t position_ = 0;
    // The creator owns the first reference.
    ULONG references_ = 1;
};
