/*
 * Loads XML text into a tree of nodes, writes the tree back to a string or a file, creates nodes
 * and keeps the prefixes for selections. A load does not clear the tree but puts a new one in its
 * place, so that nodes still held from the old content stay usable. The object deletes itself once
 * neither it nor its present tree is referenced. Selection prefixes are stored in the tree and
 * therefore have to be carried over at each replacement.
 */
#include "platform/xml/dom_document.h"

#include <cerrno>
#include <fstream>

#include "platform/automation/class_factory.h"
#include "platform/files/path_map.h"
#include "platform/text/text_conversion.h"
#include "platform/xml/xml_reading.h"
#include "platform/xml/xml_writing.h"

namespace {

// "xmlns:a='uri' xmlns:b='uri'"
std::vector<SelectionPrefix> ReadPrefixes(DomTree& tree, std::u16string_view text) {
    // Each round cuts the text behind the declaration it has read. For "xmlns:a='u1'" the rest
    // after the colon is "a='u1'": equals is 1, end is 5, and the two characters from 3 on are the
    // URI. The first malformed declaration ends the reading, and those before it are kept.
    std::vector<SelectionPrefix> prefixes;
    for (;;) {
        const std::size_t name = text.find(u"xmlns:");
        if (name == text.npos) return prefixes;
        text.remove_prefix(name + 6);
        const std::size_t equals = text.find(u'=');
        if (equals == text.npos || equals + 1 == text.size()) return prefixes;
        // The character after the equals sign is taken as the quote, so single and double quotes
        // both work.
        const std::size_t end = text.find(text[equals + 1], equals + 2);
        if (end == text.npos) return prefixes;
        prefixes.push_back({std::u16string(text.substr(0, equals)),
                            tree.KeepUri(text.substr(equals + 2, end - equals - 2))});
        text.remove_prefix(end + 1);
    }
}

// A declaration may tell of the encoding that the document once had. Other readers of the file
// would believe it.
std::u16string DeclaredAsUtf8(std::u16string xml) {
    constexpr std::u16string_view kEncoding = u"encoding";
    // Limited to the declaration, so that the word "encoding" in the content is left alone.
    const std::u16string_view declaration =
        xml.starts_with(u"<?xml ") ? std::u16string_view(xml).substr(0, xml.find(u"?>")) : u"";
    // A failed search hands npos on to the next step, so a text without a declaration or an
    // encoding comes back unchanged. Otherwise encoding="UTF-16" becomes encoding="UTF-8".
    const std::size_t key = declaration.find(kEncoding);
    const std::size_t start =
        key == xml.npos ? key : declaration.find_first_of(u"\"'", key + kEncoding.size());
    const std::size_t end = start == xml.npos ? start : declaration.find(xml[start], start + 1);
    // Has to come last: it may move the characters that the view points to.
    if (end != xml.npos) xml.replace(start + 1, end - start - 1, u"UTF-8");
    return xml;
}

}  // namespace

HRESULT CreateXmlDocument(const IID& id, void** object) {
    DomDocument* document = new DomDocument;
    // The count starts at 0, and this reference keeps the object alive during the query. On
    // success it goes 1, 2, 1 and the caller holds the last one; if the interface is refused it
    // falls back to 0 and the document is deleted.
    document->AddRef();
    const HRESULT result = document->QueryInterface(id, object);
    document->Release();
    return result;
}

HRESULT DomDocument::QueryInterface(const IID& id, void** object) {
    const bool known = id == IXMLDOMDocument2::kId || id == IXMLDOMDocument::kId ||
                       id == IXMLDOMNode::kId || id == IDispatch::kId || id == IUnknown::kId;
    *object = known ? this : nullptr;
    if (known) AddRef();
    return known ? S_OK : E_NOINTERFACE;
}

ULONG DomDocument::Release() {
    // Kept in a local variable because the object may be gone after EndIfUnused.
    const ULONG left = --references_;
    if (left == 0) EndIfUnused();
    return left;
}

void DomDocument::EndIfUnused() {
    if (references_ == 0 && !tree_->IsReferenced()) delete this;
}

// Nodes of the old content that somebody holds keep it, without a document.
void DomDocument::StartTree() {
    // The URIs are kept anew in the new tree, since the old pointers belong to a tree that may be
    // about to end.
    auto tree = std::make_unique<DomTree>(this);
    for (const SelectionPrefix& known : tree_->selectionPrefixes)
        tree->selectionPrefixes.push_back(
            {known.prefix, known.uri ? tree->KeepUri(*known.uri) : nullptr});
    // From here on `tree` is the old content. If nobody holds a node of it, it is deleted on
    // return.
    tree_.swap(tree);
    if (!tree->IsReferenced()) return;
    // The old tree may outlive this document and must not point back to it. Giving up the pointer
    // afterwards keeps the nodes that are still held from being deleted here.
    tree->document = nullptr;
    tree.release();
}

HRESULT DomDocument::loadXML(BSTR text, VARIANT_BOOL* loaded) {
    StartTree();
    const bool read = ReadXml(ViewOfBstr(text), keepBlanks_, *tree_);
    // A failed parse may have left part of the content in the tree, so another fresh one replaces
    // it. S_FALSE passes a SUCCEEDED test, so callers must look at `loaded` or compare with S_OK.
    if (!read) StartTree();
    if (loaded) *loaded = read ? VARIANT_TRUE : VARIANT_FALSE;
    return read ? S_OK : S_FALSE;
}

HRESULT DomDocument::get_xml(BSTR* text) {
    const std::u16string xml = WriteXml(Top());
    *text = SysAllocStringLen(xml.data(), static_cast<UINT>(xml.size()));
    return S_OK;
}

HRESULT DomDocument::save(VARIANT path) {
    if (path.vt != VT_BSTR) return E_INVALIDARG;
    // Opening empties an existing file, so its earlier content is lost even if the writing then
    // fails.
    std::ofstream file(HostPath(ViewOfBstr(path.bstrVal)), std::ios::binary);
    if (!file)
        return HRESULT_FROM_WIN32(errno == ENOENT || errno == ENOTDIR ? ERROR_PATH_NOT_FOUND
                                                                      : ERROR_ACCESS_DENIED);
    file << ToUtf8(DeclaredAsUtf8(WriteXml(Top())));
    // Closed before the test because buffered data may fail to be written only now.
    file.close();
    return file ? S_OK : HRESULT_FROM_WIN32(ERROR_WRITE_FAULT);
}

HRESULT DomDocument::put_preserveWhiteSpace(VARIANT_BOOL preserve) {
    keepBlanks_ = preserve != VARIANT_FALSE;
    return S_OK;
}

HRESULT DomDocument::get_documentElement(IXMLDOMElement** element) {
    *element = tree_->DocumentElement();
    if (!*element) return S_FALSE;
    (*element)->AddRef();
    return S_OK;
}

HRESULT DomDocument::createNode(VARIANT type, BSTR name, BSTR namespace_uri, IXMLDOMNode** node) {
    *node = nullptr;
    // The variant's type is tested first, since lVal is meaningful only for VT_I4.
    if (type.vt != VT_I4 || type.lVal != NODE_ELEMENT) return E_INVALIDARG;
    if (!IsXmlName(ViewOfBstr(name))) return E_FAIL;
    DomNode* element = tree_->NewNode(NODE_ELEMENT, tree_->Keep(ViewOfBstr(name)), {});
    element->uri = tree_->KeepUri(ViewOfBstr(namespace_uri));
    // This reference is the caller's; the node has no parent until it is inserted.
    element->AddRef();
    *node = element;
    return S_OK;
}

HRESULT DomDocument::createProcessingInstruction(BSTR target, BSTR data, IXMLDOMNode** node) {
    *node = nullptr;
    // A "?>" within the data would end the instruction too early when the document is written.
    if (!IsXmlName(ViewOfBstr(target)) || ViewOfBstr(data).find(u"?>") != std::u16string_view::npos)
        return E_FAIL;
    *node = tree_->NewNode(NODE_PROCESSING_INSTRUCTION, tree_->Keep(ViewOfBstr(target)),
                           tree_->Keep(ViewOfBstr(data)));
    (*node)->AddRef();
    return S_OK;
}

HRESULT DomDocument::setProperty(BSTR name, VARIANT value) {
    if (value.vt != VT_BSTR) return E_INVALIDARG;
    // Nothing is stored for the language: XPath is accepted and anything else refused.
    if (ViewOfBstr(name) == u"SelectionLanguage")
        return ViewOfBstr(value.bstrVal) == u"XPath" ? S_OK : E_INVALIDARG;
    if (ViewOfBstr(name) != u"SelectionNamespaces") return E_INVALIDARG;
    // Replaces the whole list, so a text without any declaration clears it.
    tree_->selectionPrefixes = ReadPrefixes(*tree_, ViewOfBstr(value.bstrVal));
    return S_OK;
}
