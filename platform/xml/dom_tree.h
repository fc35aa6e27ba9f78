// The nodes of one loaded text, with their memory.
#pragma once

#include <cstring>
#include <list>
#include <memory_resource>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"

class DomDocument;
class DomNode;

// Namespace addresses are kept once in a tree, so that two of them are the same when their pointers
// are. Null: none.
using NamespaceUri = const std::u16string_view*;

// Faster than the comparison of views, which goes unit by unit.
inline bool SameText(std::u16string_view a, std::u16string_view b) {
    return a.size() == b.size() &&
           (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof(WCHAR)) == 0);
}

struct QuickOrder {
    bool operator()(std::u16string_view a, std::u16string_view b) const {
        if (a.size() != b.size()) return a.size() < b.size();
        return std::memcmp(a.data(), b.data(), a.size() * sizeof(WCHAR)) < 0;
    }
};

// A prefix that selections may use.
struct SelectionPrefix {
    std::u16string prefix;
    NamespaceUri uri;
};

// Nodes are never freed one by one: a node that was taken out of its place can be put back as long
// as anybody holds any node of the tree. References on nodes are references on their tree.
class DomTree {
public:
    explicit DomTree(DomDocument* owner);
    DomTree(const DomTree&) = delete;
    DomTree& operator=(const DomTree&) = delete;

    // A node that stands nowhere yet. Name and value must be kept by the tree or be constants.
    DomNode* NewNode(LONG type, std::u16string_view name, std::u16string_view value);

    std::u16string_view Keep(std::u16string_view text);
    char16_t* NewText(std::size_t length);  // to be filled by the caller
    NamespaceUri KeepUri(std::u16string_view uri);

    // Parent of all that stands at the top: the document element, comments, instructions.
    DomNode& Top() { return *top_; }
    DomNode* DocumentElement();

    // All elements of this name without its prefix, or all texts, in document order. Tickets are
    // asked for each of their features in turn, so the lists stay while the document only grows.
    const std::vector<DomNode*>& NodesNamed(std::u16string_view local_name);
    void NodePlaced(DomNode& node);
    void NodeTaken() { lists_.clear(); }

    ULONG AddReference() { return ++references_; }
    ULONG DropReference();
    bool IsReferenced() const { return references_ > 0; }

    // Null after the document went on to another text.
    DomDocument* document;
    std::vector<SelectionPrefix> selectionPrefixes;

private:
    struct NamedNodes {
        std::u16string name;
        std::vector<DomNode*> nodes;

        void AddFrom(DomNode& top);  // the node and all below it
    };

    std::pmr::monotonic_buffer_resource memory_;
    std::pmr::set<std::u16string_view, QuickOrder> uris_{&memory_};
    DomNode* top_;
    std::list<NamedNodes> lists_;
    ULONG references_ = 0;
};
