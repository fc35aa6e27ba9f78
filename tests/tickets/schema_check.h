// Reads a document as a strict client of the public print schema does, and lists what such a client
// would refuse.
#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/xml_document.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"

// Walks a ticket or capabilities document once and collects a text for each breach of the rules,
// without stopping at the first. The constructor does all the work: it takes the prefixes from the
// root, descends through CheckElement, which hands names and values to the other checks, and
// finally compares the references met on the way with the names that were defined. Faults then
// returns the list, which stays empty for a document that passes.
class SchemaCheck {
public:
    // The root is "PrintTicket" or "PrintCapabilities".
    SchemaCheck(IXMLDOMDocument2* document, std::string_view root) : m_root(root) {
        m_document.SetDocument(document, false);
        const XmlNode element = m_document.GetDocumentElement();
        if (!element) {
            Add("no root element", element);
            return;
        }
        for (const XmlNode& attribute : CDomParser::GetAttributes(element)) {
            const std::string name = ToUtf8(CDomParser::GetNodeName(attribute));
            // The key is what follows "xmlns:", so "xmlns:psf" is filed under "psf". Plain "xmlns"
            // has 5 characters, and the limit keeps substr within them and gives the empty key for
            // the default namespace. Declarations below the root aren't collected, so names that
            // use them count as unqualified.
            if (name == "xmlns" || name.starts_with("xmlns:"))
                m_uris[name.substr(std::min<std::size_t>(6, name.size()))] =
                    ToUtf8(CDomParser::GetNodeValue(attribute));
        }
        if (Attribute(element, u"version") != "1") Add("no version 1", element);
        CheckElement(element, "");
        // Has to wait until the walk is over, because a parameter can be defined after the element
        // that refers to it.
        for (const std::string& reference : m_references)
            if (!m_names.contains(reference)) m_faults.push_back("nothing defines " + reference);
    }

    std::vector<std::string> Faults() const { return m_faults; }

private:
    static constexpr std::string_view kFrame =
        "http://schemas.microsoft.com/windows/2003/08/printing/printschemaframework";
    static constexpr std::string_view kTypes = "http://www.w3.org/2001/XMLSchema";
    static constexpr std::string_view kTypeAttribute = "http://www.w3.org/2001/XMLSchema-instance";

    // What may stand in what.
    static bool MayHold(std::string_view parent, std::string_view child) {
        // The empty parent stands for the document itself. A ParameterInit inside a Feature, for
        // example, is misplaced.
        static const std::map<std::string_view, std::set<std::string_view>> kContent = {
            {"", {"PrintTicket", "PrintCapabilities"}},
            {"PrintTicket", {"Feature", "ParameterInit", "Property"}},
            {"PrintCapabilities", {"Feature", "ParameterDef", "Property"}},
            {"Feature", {"Feature", "Option", "Property"}},
            {"Option", {"ScoredProperty", "Property"}},
            {"ScoredProperty", {"Value", "ParameterRef", "ScoredProperty", "Property"}},
            {"Property", {"Value", "Property"}},
            {"ParameterDef", {"Property"}},
            {"ParameterInit", {"Value"}},
        };
        // A kind without a row, such as Value, may hold no elements.
        const auto content = kContent.find(parent);
        return content != kContent.end() && content->second.contains(child);
    }

    static std::string Attribute(const XmlNode& node, std::u16string_view name) {
        return ToUtf8(CDomParser::GetAttributeValue(node, name));
    }

    void Add(const std::string& fault, const XmlNode& node) {
        m_faults.push_back(fault + ": " + ToUtf8(CDomParser::GetNodeName(node)) + " " +
                           Attribute(node, u"name"));
    }

    // The address of a qualified name's prefix; empty when the name isn't one.
    std::string UriOf(const std::string& name) const {
        const std::size_t colon = name.find(':');
        // Only the first colon splits the name. In "a:b:c" the rest is "b:c", which IsName refuses
        // for its colon, so the result is empty.
        if (colon == name.npos || !IsName(name.substr(colon + 1))) return {};
        // An undeclared prefix gives the same empty result as a malformed name, so callers need a
        // single test for both.
        const auto uri = m_uris.find(name.substr(0, colon));
        return uri == m_uris.end() ? "" : uri->second;
    }

    static bool IsName(std::string_view name) {
        constexpr std::string_view kRefused = " ()/\\,&~@'\":<>";
        return !name.empty() && name.front() != '-' && name.front() != '.' &&
               name.find_first_of(kRefused) == name.npos;
    }

    static std::string LocalName(const std::string& name) {
        // Without a colon find returns npos, and npos + 1 wraps to 0, so the whole name comes
        // back.
        return name.substr(name.find(':') + 1);
    }

    // Features of which a ticket chooses any number of options.
    static bool IsList(const std::string& feature) {
        // Compared without the prefix, since a document may bind any prefix to the driver's
        // namespace.
        static const std::set<std::string_view> kLists = {
            "JobAdvancedTrayOptions", "JobSubstitutionTable",  "DocumentInsertPages",
            "DocumentExceptPages",    "DocumentMarginBinding", "DocumentMarginImageShift"};
        return kLists.contains(LocalName(feature));
    }

    void CheckElement(const XmlNode& node, const std::string& parent) {
        const std::string element = ToUtf8(CDomParser::GetNodeName(node));
        const std::string kind = LocalName(element);
        // Elements can do without a prefix, names in attributes can't.
        const bool hasPrefix = element != kind;
        // An undeclared prefix gets an empty address here, which differs from the framework's and
        // is thus reported.
        if (m_uris[hasPrefix ? element.substr(0, element.find(':')) : ""] != kFrame)
            Add("not of the framework", node);
        // The table allows both roots at the top, so the root's kind is compared with the expected
        // one as well.
        if (!MayHold(parent, kind) || (parent.empty() && kind != m_root)) Add("misplaced", node);
        CheckName(node, kind);
        const std::string constrained = Attribute(node, u"constrained");
        if (!constrained.empty() && UriOf(constrained).empty()) Add("constrained", node);
        // Must come before the loop over the children, which would report the text of a value as a
        // fault.
        if (kind == "Value") return CheckValue(node);

        std::set<std::string> siblings;
        int options = 0;
        for (const XmlNode& child : CDomParser::GetChildNodes(node)) {
            DOMNodeType type = 0;
            child->get_nodeType(&type);
            // Anything but an element is refused here, comments included, and reported under the
            // parent's name.
            if (type != NODE_ELEMENT) {
                Add("text", node);
                continue;
            }
            CheckElement(child, kind);
            const std::string childKind = LocalName(ToUtf8(CDomParser::GetNodeName(child)));
            const std::string name = Attribute(child, u"name");
            if (childKind == "Option") ++options;
            // Kind and name together form the key, so a Property and a ScoredProperty may share a
            // name. A Value usually has no name, which makes a second one in the same parent a
            // duplicate. Options are exempt, as a list can hold the same one several times.
            if (childKind != "Option" && !siblings.insert(childKind + name).second)
                Add("defined twice", child);
        }
        if (kind == "ParameterDef") CheckRange(node);
        // A feature in a ticket needs exactly one option, unless it is a list. Lists and the
        // features of capabilities need at least one.
        const bool isChoice = m_root == "PrintTicket" && !IsList(Attribute(node, u"name"));
        if (kind == "Feature" && (isChoice ? options != 1 : options == 0))
            Add(std::to_string(options) + " options", node);
    }

    // Texts have no range.
    void CheckRange(const XmlNode& parameter) {
        std::map<std::string, int> numbers;
        // Files each property's number under its local name, read from the first child, which is
        // the Value. Text that isn't a number gives 0.
        for (const XmlNode& property : CDomParser::GetChildNodes(parameter))
            numbers[LocalName(Attribute(property, u"name"))] =
                _wtoi(CDomParser::GetNodeText(CDomParser::GetFirstChild(property)).c_str());
        // Without a MinValue there is nothing to check. If there is one, a missing default or
        // maximum is taken as 0, since the map creates what it is asked for.
        if (numbers.contains("MinValue") && (numbers["DefaultValue"] < numbers["MinValue"] ||
                                             numbers["DefaultValue"] > numbers["MaxValue"]))
            Add("default out of range", parameter);
    }

    void CheckName(const XmlNode& node, const std::string& kind) {
        const std::string name = Attribute(node, u"name");
        // Options, values and the root can go without a name, but one that they do have must be
        // qualified.
        const bool needsName = kind != "Option" && kind != "Value" && kind != m_root;
        if ((needsName || !name.empty()) && UriOf(name).empty()) Add("unqualified name", node);
        if (kind == "ParameterRef") m_references.insert(name);
        // A feature of one name can't stand anywhere else either: readers search the whole
        // document.
        const bool isUnique =
            kind == "Feature" || kind == "ParameterDef" || kind == "ParameterInit";
        // The three kinds share one set over the whole document, so a feature and a parameter of
        // the same name clash too, however far apart they stand.
        if (isUnique && !m_names.insert(name).second) Add("defined twice", node);
    }

    void CheckValue(const XmlNode& node) {
        std::string type;
        for (const XmlNode& attribute : CDomParser::GetAttributes(node)) {
            const std::string name = ToUtf8(CDomParser::GetNodeName(attribute));
            // The attribute is recognised by its namespace, so its prefix needn't be xsi.
            if (LocalName(name) == "type" && UriOf(name) == kTypeAttribute)
                type = ToUtf8(CDomParser::GetNodeValue(attribute));
        }
        const std::string text = ToUtf8(CDomParser::GetNodeText(node));
        // A missing type or one from another namespace leaves the kind empty, which no branch
        // below accepts.
        const std::string kind = UriOf(type) == kTypes ? LocalName(type) : "";
        const bool isNumber =
            !text.empty() && text.find_first_not_of("0123456789", text[0] == '-') == text.npos;
        // A string may be anything, even empty; an integer needs digits; a QName has to use a
        // prefix that the root declares.
        if (kind != "string" && !(kind == "integer" && isNumber) &&
            !(kind == "QName" && !UriOf(text).empty()))
            Add("value '" + text + "' of type '" + type + "'", node);
    }

    const std::string m_root;
    CDomParser m_document;
    std::map<std::string, std::string> m_uris;  // by prefix
    std::set<std::string> m_names;
    std::set<std::string> m_references;
    std::vector<std::string> m_faults;
};

// The check is a temporary, so the list is handed out as a copy. Callers compare it with an empty
// one, and a failing test then prints the faults themselves.
inline std::vector<std::string> SchemaFaults(IXMLDOMDocument2* document, std::string_view root) {
    return SchemaCheck(document, root).Faults();
}
