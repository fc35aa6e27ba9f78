/*
 * Carries out what callers ask of a document's nodes through the DOM interfaces: reading names,
 * values and neighbours, changing children and attributes, cloning and selecting. Changes to
 * children end in Insert and Unlink, which keep the links whole and tell the tree, so that its
 * lists of named nodes stay right; attributes hang in a chain of their own. Nodes and their texts
 * lie in the tree's memory, and a reference on a node counts on its tree. The interface methods
 * check what they are handed before they call Insert, Unlink or AppendAttribute, which check
 * little themselves.
 */
#include "platform/xml/dom_nodes.h"

#include <libxml/tree.h>

#include "platform/text/text_conversion.h"
#include "platform/xml/dom_document.h"
#include "platform/xml/node_sequence.h"
#include "platform/xml/xpath_selection.h"

namespace {

// Nothing found is a success as well, of the other kind.
HRESULT Give(IXMLDOMNode* node, IXMLDOMNode** receiver) {
    // Callers that don't want the node pass null; then no reference is taken either, since nobody
    // could release it. The result still tells whether there was a node.
    if (receiver) *receiver = node;
    if (node && receiver) node->AddRef();
    return node ? S_OK : S_FALSE;
}

// Null when it isn't one of ours. The caller holds a reference all the while.
DomNode* NodeOf(IUnknown* object) {
    void* node = nullptr;
    if (object && SUCCEEDED(object->QueryInterface(DomNode::kId, &node))) object->Release();
    return static_cast<DomNode*>(node);
}

// Knows ASCII only: digits, hyphen and dot may not begin a name. What it turns down may still be a
// letter of another script, which IsXmlName sorts out.
bool IsNameUnit(char16_t unit, bool first) {
    if ((unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z')) return true;
    if (unit == u'_' || unit == u':') return true;
    return !first && ((unit >= u'0' && unit <= u'9') || unit == u'-' || unit == u'.');
}

}  // namespace

// ASCII names are settled here without a conversion. "a b" fails at its blank; "für" stops at its
// second unit, and libxml2 then judges the whole name. An empty name skips the loop and is refused
// at the end.
bool IsXmlName(std::u16string_view name) {
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (IsNameUnit(name[i], i == 0)) continue;
        if (name[i] < 0x80) return false;
        return xmlValidateName(reinterpret_cast<const xmlChar*>(ToUtf8(name).c_str()), 0) == 0;
    }
    return !name.empty();
}

DomNode::DomNode(DomTree& tree, DOMNodeType type, std::u16string_view name,
                 std::u16string_view value)
    : tree(tree), type(type), localStart(0), name(name), value(value) {
    // For "a:b" the colon is at 1 and localStart becomes 2, so Prefix gives "a" and LocalName "b".
    // Without a colon it stays 0 and the whole name is local.
    const std::size_t colon = name.find(u':');
    if (colon != name.npos) localStart = static_cast<std::uint32_t>(colon + 1);
}

// Compares the whole name, prefix included, unlike IsNamed.
DomNode* DomNode::FindAttribute(std::u16string_view attribute) const {
    DomNode* found = firstAttribute;
    while (found && !SameText(found->name, attribute)) found = found->next;
    return found;
}

bool DomNode::DeclaresNamespace() const {
    return localStart ? name.starts_with(u"xmlns:") : name == u"xmlns";
}

// The child must stand nowhere: its old links are overwritten without repairing its former
// neighbours, so Place calls Unlink first.
void DomNode::Insert(DomNode& child, DomNode* before) {
    child.parent = this;
    child.next = before;
    child.previous = before ? before->previous : lastChild;
    (child.previous ? child.previous->next : firstChild) = &child;
    (before ? before->previous : lastChild) = &child;
    // Comes last, because NodePlaced walks the finished links.
    tree.NodePlaced(child);
}

// Expects a new attribute, whose next is still null. The tree isn't told, as its lists hold
// elements and texts only.
void DomNode::AppendAttribute(DomNode& attribute) {
    attribute.parent = this;
    attribute.previous = lastAttribute;
    (lastAttribute ? lastAttribute->next : firstAttribute) = &attribute;
    lastAttribute = &attribute;
}

// For children only: an attribute has a parent too, but the ends repaired here are those of the
// parent's children, so callers refuse attributes beforehand. A node without a parent returns
// early, which also spares the tree's lists.
void DomNode::Unlink() {
    if (!parent) return;
    (previous ? previous->next : parent->firstChild) = next;
    (next ? next->previous : parent->lastChild) = previous;
    parent = previous = next = nullptr;
    tree.NodeTaken();
}

// The clone shares the views of name, value and address. That works because put_text and
// setAttribute replace a view, not the text behind it. The clone has no parent, so NodePlaced
// passes over the children added to it.
DomNode& DomNode::Clone(bool deep) const {
    DomNode& clone = *tree.NewNode(type, name, value);
    clone.uri = uri;
    for (const DomNode* attribute = firstAttribute; attribute; attribute = attribute->next)
        clone.AppendAttribute(attribute->Clone(false));
    for (const DomNode* child = deep ? firstChild : nullptr; child; child = child->next)
        clone.Append(child->Clone(true));
    return clone;
}

// Only an element answers for IXMLDOMElement; other kinds give E_NOINTERFACE, though they share
// the class that derives from it.
HRESULT DomNode::QueryInterface(const IID& id, void** object) {
    const bool known = id == IXMLDOMNode::kId || id == kId || id == IDispatch::kId ||
                       id == IUnknown::kId || (id == IXMLDOMElement::kId && type == NODE_ELEMENT);
    *object = known ? this : nullptr;
    if (known) AddRef();
    return known ? S_OK : E_NOINTERFACE;
}

HRESULT DomNode::get_nodeName(BSTR* text) {
    *text = SysAllocStringLen(name.data(), static_cast<UINT>(name.size()));
    return S_OK;
}

HRESULT DomNode::get_nodeType(DOMNodeType* kind) {
    *kind = type;
    return S_OK;
}

// Elements and the document have no value of their own and give VT_NULL with S_FALSE. An empty
// value of another kind is an empty string instead.
HRESULT DomNode::get_nodeValue(VARIANT* variant) {
    VariantInit(variant);
    variant->vt = VT_NULL;
    if (type == NODE_ELEMENT || type == NODE_DOCUMENT) return S_FALSE;
    variant->vt = VT_BSTR;
    variant->bstrVal = SysAllocStringLen(value.data(), static_cast<UINT>(value.size()));
    return S_OK;
}

// An element gives up all its children for one text node, or for none when the text is empty.
// Those children remain usable for whoever holds them. Other kinds change their value only, so the
// tree's lists by name stay right.
HRESULT DomNode::put_text(BSTR text) {
    if (type == NODE_DOCUMENT) return E_FAIL;
    const std::u16string_view kept = tree.Keep(ViewOfBstr(text));
    if (type != NODE_ELEMENT) {
        value = kept;
        return S_OK;
    }
    while (firstChild) firstChild->Unlink();
    if (!kept.empty()) Append(*tree.NewNode(NODE_TEXT, kTextName, kept));
    return S_OK;
}

HRESULT DomNode::get_firstChild(IXMLDOMNode** child) {
    return Give(firstChild, child);
}

HRESULT DomNode::get_nextSibling(IXMLDOMNode** sibling) {
    // Attributes use next for their own chain, which callers see through get_attributes instead.
    return Give(type == NODE_ATTRIBUTE ? nullptr : next, sibling);
}

HRESULT DomNode::get_parentNode(IXMLDOMNode** node) {
    if (type == NODE_ATTRIBUTE) return Give(nullptr, node);
    // The top node stays internal: callers meet the document object in its place, or null with
    // S_FALSE once the tree has no document.
    if (parent == &tree.Top()) return Give(tree.document, node);
    return Give(parent, node);
}

HRESULT DomNode::get_childNodes(IXMLDOMNodeList** children) {
    *children = new NodeSequence<IXMLDOMNodeList>(tree, NodesFrom(firstChild));
    return S_OK;
}

HRESULT DomNode::get_attributes(IXMLDOMNamedNodeMap** attributes) {
    *attributes = nullptr;
    if (type != NODE_ELEMENT) return S_FALSE;
    *attributes = new NodeSequence<IXMLDOMNamedNodeMap>(tree, NodesFrom(firstAttribute));
    return S_OK;
}

HRESULT DomNode::appendChild(IXMLDOMNode* child, IXMLDOMNode** appended) {
    return Place(child, nullptr, appended);
}

HRESULT DomNode::insertBefore(IXMLDOMNode* child, VARIANT before, IXMLDOMNode** inserted) {
    // A variant without an object, such as VT_NULL, means the end. An object that isn't a child of
    // this node is an error instead.
    if (before.vt != VT_DISPATCH || !before.pdispVal) return Place(child, nullptr, inserted);
    DomNode* place = NodeOf(before.pdispVal);
    if (place && place->parent == this && place->type != NODE_ATTRIBUTE)
        return Place(child, place, inserted);
    Give(nullptr, inserted);
    return E_INVALIDARG;
}

HRESULT DomNode::Place(IXMLDOMNode* child, DomNode* before, IXMLDOMNode** placed) {
    // Cleared first, so that a refusal leaves null with the caller.
    Give(nullptr, placed);
    DomNode* node = NodeOf(child);
    if (!node || !MayHold(*node)) return E_INVALIDARG;
    // A node placed before itself stays where it is: after Unlink, Insert would make it its own
    // neighbour.
    if (node != before) {
        node->Unlink();
        Insert(*node, before);
    }
    return Give(node, placed);
}

// Nodes of other documents, and a place within the node itself, are refused; so is whatever would
// make a document that can't be read again.
bool DomNode::MayHold(const DomNode& child) const {
    if (&child.tree != &tree || child.type == NODE_ATTRIBUTE || child.type == NODE_DOCUMENT)
        return false;
    // Going up from here meets the child if it is this node or holds it; placing it would close a
    // ring that no walk could leave.
    for (const DomNode* node = this; node; node = node->parent)
        if (node == &child) return false;
    if (type == NODE_ELEMENT) return true;
    // At the top there is no text and at most one element. That element may be placed again, which
    // moves it among the comments and instructions.
    if (type != NODE_DOCUMENT || child.type == NODE_TEXT) return false;
    if (child.type != NODE_ELEMENT) return true;
    const DomNode* root = tree.DocumentElement();
    return !root || root == &child;
}

HRESULT DomNode::removeChild(IXMLDOMNode* child, IXMLDOMNode** removed) {
    Give(nullptr, removed);
    DomNode* node = NodeOf(child);
    if (!node || node->parent != this || node->type == NODE_ATTRIBUTE) return E_INVALIDARG;
    node->Unlink();
    return Give(node, removed);
}

// The document isn't cloned and gives null with S_FALSE. Any other clone stands nowhere until it
// is placed.
HRESULT DomNode::cloneNode(VARIANT_BOOL deep, IXMLDOMNode** clone) {
    return Give(type == NODE_DOCUMENT ? nullptr : &Clone(deep != VARIANT_FALSE), clone);
}

// An expression that isn't understood gives E_FAIL; one that is understood but finds nothing gives
// S_FALSE.
HRESULT DomNode::selectSingleNode(BSTR expression, IXMLDOMNode** node) {
    DomNode* found = nullptr;
    const bool understood = SelectFirst(*this, ViewOfBstr(expression), found);
    const HRESULT result = Give(found, node);
    return understood ? result : E_FAIL;
}

HRESULT DomNode::selectNodes(BSTR expression, IXMLDOMNodeList** nodes) {
    *nodes = nullptr;
    std::vector<DomNode*> found;
    if (!SelectAll(*this, ViewOfBstr(expression), found)) return E_FAIL;
    *nodes = new NodeSequence<IXMLDOMNodeList>(tree, std::move(found));
    return S_OK;
}

HRESULT DomNode::getAttributeNode(BSTR attribute, IXMLDOMNode** node) {
    return Give(FindAttribute(ViewOfBstr(attribute)), node);
}

// A bad name or an unfit variant returns before anything is changed. A VT_I4 of 42 becomes "42";
// text then points into digits, which must live until Keep has copied it. An attribute that exists
// keeps its node and its place and gets the new value.
HRESULT DomNode::setAttribute(BSTR attribute, VARIANT variant) {
    if (!IsXmlName(ViewOfBstr(attribute))) return E_FAIL;
    std::u16string_view text;
    std::u16string digits;
    if (variant.vt == VT_I4)
        text = digits = ToWide(std::to_string(variant.lVal));
    else if (variant.vt == VT_BSTR)
        text = ViewOfBstr(variant.bstrVal);
    else
        return E_INVALIDARG;

    DomNode* node = FindAttribute(ViewOfBstr(attribute));
    if (!node) {
        node = tree.NewNode(NODE_ATTRIBUTE, tree.Keep(ViewOfBstr(attribute)), {});
        AppendAttribute(*node);
    }
    node->value = tree.Keep(text);
    return S_OK;
}
