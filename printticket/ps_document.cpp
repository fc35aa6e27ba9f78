/*
 * Reads and writes a print schema document in the prefixes that its root declares. Attach prepares
 * an existing document and CreateRoot a new one: both switch to XPath and bind the framework
 * prefix that the look-up paths use. Named features and parameters are found through an index,
 * built at the first such question and dropped when the tree is replaced; other look-ups search
 * the tree. New elements can enter the index before they are placed, so a hit is tested for
 * standing in the document.
 */
#include "printticket/ps_document.h"

#include <algorithm>

#include "printticket/ps_parameters.h"

namespace {

struct NamespaceRow {
    std::u16string_view prefix;
    std::u16string_view uri;
};

// The rows follow PSNamespaceIndex, which indexes them. The prefixes are defaults until a document
// declares others.
constexpr NamespaceRow kNamespaces[kNamespaceCount] = {
    {u"psf:", u"http://schemas.microsoft.com/windows/2003/08/printing/printschemaframework"},
    {u"xsi:", u"http://www.w3.org/2001/XMLSchema-instance"},
    {u"xs:", u"http://www.w3.org/2001/XMLSchema"},
    {u"ns0000:", u"http://schemas.velmora.example/windows/2003/08/printing/VELMORAPRINTER"},
    {u"psk:", u"http://schemas.microsoft.com/windows/2003/08/printing/printschemakeywords"},
};

constexpr std::u16string_view kDeclaration = u"xmlns:";
constexpr PSKeyword kSnapshot = Private(u"PageDevmodeSnapshot");

bool IsNamespace(int index) {
    return index >= 0 && index < kNamespaceCount;
}

// The kinds that are looked up by name.
constexpr std::u16string_view kIndexedKinds[] = {u"Feature", u"ParameterInit", u"ParameterDef"};

bool IsIndexed(std::u16string_view element) {
    return std::ranges::count(kIndexedKinds, element) != 0;
}

std::u16string IndexKey(std::u16string_view element, std::u16string_view name) {
    std::u16string key(element);
    return key.append(u" ").append(name);
}

// Climbs to the topmost ancestor and keeps its type. A node that was taken out or not yet appended
// ends at something other than the document; a null node leaves the type at 0 and gives false too.
bool StandsInDocument(XmlNode node) {
    DOMNodeType type = 0;
    while (node) {
        node->get_nodeType(&type);
        XmlNode parent;
        node->get_parentNode(parent.Receive());
        node = std::move(parent);
    }
    return type == NODE_DOCUMENT;
}

int KeywordNamespaceOf(PSKeyword name) {
    return name.isPrivate ? kPrivateNamespace : kKeywordNamespace;
}

}  // namespace

CPSParser::CPSParser(std::u16string_view privateNamespace) : m_privateNamespace(privateNamespace) {
    for (int i = 0; i < kNamespaceCount; ++i) m_prefixes[i] = kNamespaces[i].prefix;
    if (m_privateNamespace.empty()) m_privateNamespace = kNamespaces[kPrivateNamespace].uri;
}

void CPSParser::Attach(IXMLDOMDocument2* document, bool copy) {
    SetDocument(document, copy);
    m_elements.reset();
    RebindPrefixes();
}

ComPtr<IXMLDOMDocument2> CPSParser::DetachDocument() {
    ComPtr<IXMLDOMDocument2> document = GetDocument();
    MarkNotLoaded();
    return document;
}

std::u16string_view CPSParser::GetPrefix(int index) const {
    return IsNamespace(index) ? std::u16string_view(m_prefixes[index]) : std::u16string_view();
}

std::u16string_view CPSParser::GetNamespaceURI(int index) const {
    if (index == kPrivateNamespace) return m_privateNamespace;
    return IsNamespace(index) ? kNamespaces[index].uri : std::u16string_view();
}

// Turns "psk:" into "xmlns:psk". Without the early return, an index out of range would give a bare
// "xmlns:".
std::u16string CPSParser::GetNamespaceAttributeName(int index) const {
    const std::u16string_view prefix = GetPrefix(index);
    if (prefix.empty()) return {};
    return std::u16string(kDeclaration).append(prefix.substr(0, prefix.size() - 1));
}

int CPSParser::GetNamespaceIndex(std::u16string_view prefix) const {
    for (int index : {kFrameworkNamespace, kSchemaInstanceNamespace, kSchemaNamespace,
                      kKeywordNamespace, kPrivateNamespace})
        if (m_prefixes[index] == prefix) return index;
    return -1;
}

std::u16string CPSParser::QualifyName(PSKeyword name) const {
    return std::u16string(GetPrefix(KeywordNamespaceOf(name))).append(name.name);
}

// "psk:ISOA4" becomes ISOA4 and public. Whatever isn't in the keyword namespace counts as private,
// so a framework name or one without a colon does too.
PrintSchemaName CPSParser::SplitName(std::u16string_view qualified) const {
    const std::size_t colon = qualified.find(u':');
    if (colon == qualified.npos) return {std::u16string(qualified), true};
    const int index = GetNamespaceIndex(qualified.substr(0, colon + 1));
    return {std::u16string(qualified.substr(colon + 1)), index != kKeywordNamespace};
}

// --- Look-ups ---

// Every feature looks for its elements, so the path is put together without the formatter.
std::u16string CPSParser::PathOf(std::u16string_view start, std::u16string_view element,
                                 int nameSpace, std::u16string_view name) const {
    // With "//", Feature and the keyword PageMediaSize, the default prefixes give
    // //psf:Feature[./@name=...] with psk:PageMediaSize as the quoted literal. An empty name
    // leaves out the condition, so the path fits any element of that kind.
    std::u16string path(start);
    path.append(GetPrefix(kFrameworkNamespace)).append(element);
    if (name.empty()) return path;
    const std::u16string qualified = std::u16string(GetPrefix(nameSpace)).append(name);
    return path.append(u"[./@name=").append(XPathLiteral(qualified)).append(u"]");
}

XmlNode CPSParser::SelectElement(std::u16string_view element, PSKeyword name) {
    return SelectSingleNode(GetDocument().Get(),
                            PathOf(u"//", element, KeywordNamespaceOf(name), name.name));
}

void CPSParser::IndexElements() {
    // The map's emplace below leaves an existing key alone, so of several elements with one kind
    // and name the first in document order stays, as in SelectElement.
    m_elements.emplace();
    for (std::u16string_view kind : kIndexedKinds)
        for (const XmlNode& node :
             SelectDocumentNodes(u"//%s%s", GetPrefix(kFrameworkNamespace), kind))
            m_elements->emplace(IndexKey(kind, GetAttributeValue(node, u"name")), node);
}

// A miss in the index ends the look-up without a search of the tree. While the index exists, it
// therefore has to learn of indexed elements that are added; CreateElement enters the ones it
// makes.
XmlNode CPSParser::FindElement(std::u16string_view element, PSKeyword name) {
    if (element.empty()) return nullptr;
    if (name.name.empty() || !IsIndexed(element)) return SelectElement(element, name);
    if (!m_elements) IndexElements();
    const auto known = m_elements->find(IndexKey(element, QualifyName(name)));
    if (known == m_elements->end()) return nullptr;
    // One that was taken out, or isn't in yet, can stand for others of its name.
    return StandsInDocument(known->second) ? known->second : SelectElement(element, name);
}

XmlNode CPSParser::FindChild(const XmlNode& parent, std::u16string_view element, int nameSpace,
                             std::u16string_view name) const {
    return SelectSingleNode(parent, PathOf(u"./", element, nameSpace, name));
}

XmlNode CPSParser::FindChild(const XmlNode& parent, std::u16string_view element,
                             PSKeyword name) const {
    return FindChild(parent, element, KeywordNamespaceOf(name), name.name);
}

CPSFeature CPSParser::GetFeature(PSKeyword name) {
    return CPSFeature(*this, FindElement(u"Feature", name));
}

CPSOption CPSParser::GetOption(PSKeyword feature, PSKeyword option) {
    return GetFeature(feature).GetOption(option);
}

CPSParameterInit CPSParser::GetParameterInit(PSKeyword name) {
    return CPSParameterInit(*this, FindElement(u"ParameterInit", name));
}

CPSParameterDef CPSParser::GetParameterDef(PSKeyword name) {
    return CPSParameterDef(*this, FindElement(u"ParameterDef", name));
}

CPSProperty CPSParser::GetProperty(PSKeyword name) {
    return CPSProperty(*this, FindElement(u"Property", name));
}

// The name comes from the document and is only compared.
XmlNode CPSParser::FindParameterValue(std::u16string_view qualifiedName) {
    const std::u16string_view frame = GetPrefix(kFrameworkNamespace);
    for (const XmlNode& parameter : SelectDocumentNodes(u"//%sParameterInit", frame)) {
        if (GetAttributeValue(parameter, u"name") != qualifiedName) continue;
        // A parameter of the right name without a Value doesn't end the search; a later one of
        // that name can still supply it.
        if (XmlNode value = FindChild(parameter, u"Value")) return value;
    }
    return nullptr;
}

// --- Writing ---

XmlNode CPSParser::CreateElement(std::u16string_view element, PSKeyword name) {
    XmlNode node = CreateNode(std::u16string(GetPrefix(kFrameworkNamespace)).append(element),
                              GetNamespaceURI(kFrameworkNamespace));
    if (name.name.empty()) return node;
    const std::u16string qualified = QualifyName(name);
    SetAttribute(node, u"name", qualified);
    // The node stands nowhere yet, but takes the place of an older one of its name. Until it is
    // appended, FindElement notices this and searches the tree, so an older one still in place is
    // found.
    if (m_elements && IsIndexed(element))
        m_elements->insert_or_assign(IndexKey(element, qualified), node);
    return node;
}

bool CPSParser::Reload() {
    m_elements.reset();
    return CDomParser::Reload();
}

CPSFeature CPSParser::RecreateFeature(PSKeyword name) {
    GetFeature(name).Remove();
    return CPSFeature::Create(*this, name);
}

CPSFeature CPSParser::RecreateOffer(PSKeyword name, std::u16string_view displayName) {
    GetFeature(name).Remove();
    CPSFeature feature = CPSFeature::Create(*this, name, displayName);
    feature.AppendChild(CPSProperty::Create(*this, PSChoice::PickOne));
    return feature;
}

bool CPSParser::AppendElement(const XmlNode& element) {
    return AppendChild(GetDocumentElement(), element);
}

// A new document has no declarations for Attach to read, so XPath and the default framework prefix
// are set up here. DeclareNamespaces comes afterwards, for it writes to the root.
bool CPSParser::CreateRoot(std::u16string_view element) {
    UseXPath();
    BindSelection();
    return AppendToDocument(CreateElement(element));
}

void CPSParser::DeclareNamespaces() {
    const XmlNode root = GetDocumentElement();
    const auto add = [&](std::u16string_view name, std::u16string_view value) {
        // An attribute that is there keeps its value. A prefix bound to somebody else's namespace
        // must therefore have been given up before, which Attach does through
        // AvoidForeignPrefixes.
        if (!GetAttributeNode(root, name)) SetAttribute(root, name, value);
    };
    for (int i = 0; i < kNamespaceCount; ++i) add(GetNamespaceAttributeName(i), GetNamespaceURI(i));
    add(u"version", u"1");
}

void CPSParser::ClearContent(bool keepSnapshot) {
    const XmlNode root = GetDocumentElement();
    const XmlNode emptied = CloneNode(root, false);
    // The snapshot is searched for in the document, so it has to move into the copy while the old
    // root still stands there. The old root then goes before the copy comes in, because a document
    // holds one root element.
    if (keepSnapshot) AppendChild(emptied, SelectElement(u"ParameterInit", kSnapshot));
    RemoveNode(root);
    AppendToDocument(emptied);
    m_elements.reset();
}

// --- Prefixes ---

bool CPSParser::BindSelection() {
    // XPath doesn't take over the document's prefixes, so the one used in paths is bound here,
    // without its colon, and again after it changes. The others occur in paths just inside quoted
    // names, which are compared as text.
    const std::u16string_view prefix = GetPrefix(kFrameworkNamespace);
    const std::u16string_view uri = GetNamespaceURI(kFrameworkNamespace);
    return SetSelectionNamespace(std::u16string(prefix.substr(0, prefix.size() - 1)).c_str(),
                                 std::u16string(uri).c_str());
}

// Takes the prefixes that the document declares for our namespaces.
void CPSParser::RebindPrefixes() {
    UseXPath();
    const XmlNode root = GetDocumentElement();
    for (const XmlNode& attribute : GetAttributes(root)) {
        const std::u16string name = GetNodeName(attribute);
        if (!name.starts_with(kDeclaration) || name.find(u':', kDeclaration.size()) != name.npos)
            continue;
        const std::u16string uri = GetNodeValue(attribute, true);
        int index = 0;
        while (index < kNamespaceCount && GetNamespaceURI(index) != uri) ++index;
        // An attribute xmlns:kw with the keywords' URI gives "kw:". If the root binds one
        // namespace to two prefixes, the later attribute wins.
        if (index < kNamespaceCount) m_prefixes[index] = name.substr(kDeclaration.size()) + u':';
    }
    // Comes after the loop, when it is settled which defaults remain in use, and before
    // BindSelection, because the framework prefix can change here too.
    AvoidForeignPrefixes(root);
    BindSelection();
}

// A document can use one of our prefixes for a namespace of somebody else. Then ours needs another
// one, or we would take the other's settings for our own and write ours into its namespace.
void CPSParser::AvoidForeignPrefixes(const XmlNode& root) {
    int number = 0;
    for (int i = 0; i < kNamespaceCount; ++i) {
        const XmlNode declared = GetAttributeNode(root, GetNamespaceAttributeName(i));
        if (!declared || GetNodeValue(declared, true) == GetNamespaceURI(i)) continue;
        std::u16string prefix;
        do {
            // The count runs on from one namespace to the next, and names that we use or the root
            // declares are skipped: with ns0001 declared there, the first replacement is
            // "ns0002:".
            prefix = Format(u"ns%04d:", ++number);
        } while (GetNamespaceIndex(prefix) >= 0 ||
                 GetAttributeNode(root, Format(u"xmlns:ns%04d", number)));
        m_prefixes[i] = prefix;
    }
}
