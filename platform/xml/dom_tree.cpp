/*
 * Owns the memory of a document's nodes and texts, counts references for the whole tree and
 * remembers nodes found by name. NewNode, Keep and KeepUri draw on one store that is given back
 * only with the tree. NodesNamed fills a list at the first request; Insert and Unlink keep the
 * lists right through NodePlaced and NodeTaken.
 */
#include "platform/xml/dom_tree.h"

#include <cstring>
#include <new>

#include "platform/xml/dom_document.h"
#include "platform/xml/dom_nodes.h"

DomTree::DomTree(DomDocument* owner)
    : document(owner), top_(NewNode(NODE_DOCUMENT, u"#document", {})) {}

// No destructor runs for a node, so DomNode may hold views and plain pointers, but nothing that
// owns memory.
DomNode* DomTree::NewNode(LONG type, std::u16string_view name, std::u16string_view value) {
    void* place = memory_.allocate(sizeof(DomNode), alignof(DomNode));
    return new (place) DomNode(*this, type, name, value);
}

std::u16string_view DomTree::Keep(std::u16string_view text) {
    if (text.empty()) return {};
    char16_t* copy = NewText(text.size());
    std::memcpy(copy, text.data(), text.size() * sizeof(char16_t));
    return {copy, text.size()};
}

char16_t* DomTree::NewText(std::size_t length) {
    return static_cast<char16_t*>(memory_.allocate(length * sizeof(char16_t), alignof(char16_t)));
}

NamespaceUri DomTree::KeepUri(std::u16string_view uri) {
    if (uri.empty()) return nullptr;
    // Looked up before Keep, so a known address takes no more memory. Elements of a set don't
    // move, so the pointers stay good.
    const auto known = uris_.find(uri);
    return known != uris_.end() ? &*known : &*uris_.insert(Keep(uri)).first;
}

DomNode* DomTree::DocumentElement() {
    DomNode* node = top_->firstChild;
    while (node && node->type != NODE_ELEMENT) node = node->next;
    return node;
}

void DomTree::NamedNodes::AddFrom(DomNode& top) {
    for (DomNode* node = &top; node; node = node->NextBelow(top))
        if (node->IsNamed(name)) nodes.push_back(node);
}

const std::vector<DomNode*>& DomTree::NodesNamed(std::u16string_view local_name) {
    for (const NamedNodes& list : lists_)
        if (SameText(list.name, local_name)) return list.nodes;
    // The list handed out holds until a change to the document clears or extends it.
    NamedNodes& list = lists_.emplace_back(std::u16string(local_name), std::vector<DomNode*>());
    list.AddFrom(*top_);
    return list.nodes;
}

// New nodes may go to the end of the lists only if nothing follows the node or any node above it.
// Otherwise document order would be lost, so the lists are dropped and NodesNamed makes them anew.
void DomTree::NodePlaced(DomNode& node) {
    if (lists_.empty()) return;
    bool is_last = true;
    const DomNode* above = &node;
    for (; above->parent; above = above->parent) is_last = is_last && !above->next;
    if (above != top_) return;  // a part that is still being made
    if (!is_last) return lists_.clear();
    for (NamedNodes& list : lists_) list.AddFrom(node);
}

ULONG DomTree::DropReference() {
    const ULONG left = --references_;
    if (left > 0) return left;
    // A tree without a document deletes itself, so it must stand on the heap once references are
    // taken.
    if (document)
        document->EndIfUnused();
    else
        delete this;
    return 0;
}
