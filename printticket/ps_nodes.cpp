/*
 * Builds and reads the elements of a print schema document through thin wrappers that pair a
 * parser with a node. Creation goes through the parser, which supplies the document's prefixes,
 * and children are put in at once, but the finished element stands nowhere until the caller
 * appends it. Look-ups hand back a wrapper too, around a null node if nothing fits. Values are
 * turned into text on the way in, and a scored property's value may have to be fetched from a
 * parameter elsewhere in the document.
 */
#include "printticket/ps_nodes.h"

#include "platform/text/wide_text.h"

namespace {

// One property with a fixed value. The namespace is that of the property's name; a value of type
// kNameType gets the keyword prefix when it is written.
struct ChoiceRow {
    std::u16string_view property;
    int nameSpace;
    std::u16string_view type;
    std::u16string_view value;  // a QName is a keyword
};

// In the order of PSChoice.
constexpr ChoiceRow kChoices[] = {
    {u"SelectionType", kFrameworkNamespace, kNameType, u"PickOne"},
    {u"SelectionType", kFrameworkNamespace, kNameType, u"PickMany"},
    {u"DisplayUI", kKeywordNamespace, kStringType, u"Show"},
    {u"DisplayUI", kKeywordNamespace, kStringType, u"Hide"},
    {u"IdentityOption", kKeywordNamespace, kStringType, u"True"},
    {u"IdentityOption", kKeywordNamespace, kStringType, u"False"},
};

// In the order of PSConstrained.
constexpr std::u16string_view kConstrained[] = {u"None", u"PrintTicketSettings", u"AdminSettings",
                                                u"DeviceSettings"};

// Without a colon, find gives npos, and adding 1 wraps it to 0, so the whole name is returned.
std::u16string_view LocalName(std::u16string_view name) {
    return name.substr(name.find(u':') + 1);
}

bool IsElement(const XmlNode& node, std::u16string_view localName) {
    return LocalName(CDomParser::GetNodeName(node)) == localName;
}

// Passes over white space, comments and other nodes that can stand before the first element.
XmlNode FirstChildElement(const XmlNode& parent) {
    for (XmlNode child = CDomParser::GetFirstChild(parent); child;
         child = CDomParser::GetNextSibling(child)) {
        DOMNodeType type = 0;
        child->get_nodeType(&type);
        if (type == NODE_ELEMENT) return child;
    }
    return nullptr;
}

}  // namespace

std::u16string VariantToString(const VARIANT& value) {
    switch (value.vt) {
        case VT_I2:
            return Format(u"%d", value.iVal);
        case VT_I4:
        case VT_INT:
            return Format(u"%d", value.lVal);
        case VT_I8:
            return Format(u"%I64d", value.llVal);
        case VT_UI2:
            return Format(u"%u", value.uiVal);
        case VT_UI4:
        case VT_UINT:
            return Format(u"%u", value.ulVal);
        case VT_UI8:
            return Format(u"%I64u", value.ullVal);
        // One-byte types are written as a character, not as a number: 65 gives "A".
        case VT_I1:
        case VT_UI1:
            return std::u16string(1, value.bVal);
        case VT_R4:
            return Format(u"%f", value.fltVal);
        case VT_R8:
            return Format(u"%f", value.dblVal);
        case VT_BOOL:
            return value.boolVal ? u"true" : u"false";
        // In COM a null BSTR means an empty string, but a string can't be built from a null
        // pointer, hence the test.
        case VT_BSTR:
            return value.bstrVal ? value.bstrVal : u"";  // up to the first terminator
        default:
            return {};
    }
}

// --- Values and properties ---

CPSValue CPSValue::Create(CPSParser& parser, std::u16string_view type, const VARIANT& value) {
    CPSValue node(parser, parser.CreateElement(u"Value"));
    // The type is a qualified name inside an attribute's value, so it needs the document's own
    // prefix as well. With the defaults, "integer" gives xsi:type="xs:integer".
    CDomParser::SetAttribute(
        node.GetNode(), std::u16string(parser.GetPrefix(kSchemaInstanceNamespace)).append(u"type"),
        std::u16string(parser.GetPrefix(kSchemaNamespace)).append(type));
    CDomParser::SetNodeText(node.GetNode(), VariantToString(value));
    return node;
}

std::u16string CPSValue::GetValue() const {
    return CDomParser::GetNodeText(GetNode(), true);
}

// White space around a number doesn't count, so it can stand on a line of its own.
std::optional<int> CPSValue::ParseNumber() const {
    std::u16string text = CDomParser::GetNodeText(GetNode(), false);
    LPWSTR end = text.data();
    const LONG number = wcstol(text.c_str(), &end, 10);
    // wcstol leaves the end at the beginning when it finds no digits, which tells "A4" or an empty
    // text from a real 0. Text after the number is ignored, so "600 dpi" gives 600.
    if (end == text.data()) return {};
    return number;
}

// With the default prefixes, PickOne gives a Property named psf:SelectionType whose Value is
// psk:PickOne, whereas Show is written as it stands, because its type is a string.
CPSProperty CPSProperty::Create(CPSParser& parser, PSChoice choice) {
    const ChoiceRow& row = kChoices[static_cast<int>(choice)];
    const std::u16string value =
        row.type == kNameType ? parser.QualifyName(Public(row.value)) : std::u16string(row.value);
    return CreateNamedWithValue(parser, row.property, row.nameSpace, row.type, OwnedVariant(value));
}

CPSProperty CPSProperty::CreateDisplayName(CPSParser& parser, std::u16string_view text) {
    return CreateNamedWithValue(parser, u"DisplayName", kKeywordNamespace, kStringType,
                                OwnedVariant(text));
}

// A PSKeyword can just tell public names from private ones, and SelectionType belongs to the
// framework. So the element is made without a name and gets it here, with the prefix of any
// namespace. The parser's index loses nothing by this, as it doesn't hold properties.
CPSProperty CPSProperty::CreateNamed(CPSParser& parser, std::u16string_view name, int nameSpace) {
    CPSProperty property(parser, parser.CreateElement(u"Property"));
    CDomParser::SetAttribute(property.GetNode(), u"name",
                             std::u16string(parser.GetPrefix(nameSpace)).append(name));
    return property;
}

CPSProperty CPSProperty::CreateNamedWithValue(CPSParser& parser, std::u16string_view name,
                                              int nameSpace, std::u16string_view type,
                                              const VARIANT& value) {
    CPSProperty property = CreateNamed(parser, name, nameSpace);
    property.AppendChild(CPSValue::Create(parser, type, value));
    return property;
}

CPSScoredProperty CPSScoredProperty::Create(CPSParser& parser, PSKeyword name) {
    return CPSScoredProperty(parser, parser.CreateElement(u"ScoredProperty", name));
}

CPSScoredProperty CPSScoredProperty::CreateWithValue(CPSParser& parser, PSKeyword name,
                                                     std::u16string_view type,
                                                     const VARIANT& value) {
    CPSScoredProperty property = Create(parser, name);
    property.AppendChild(CPSValue::Create(parser, type, value));
    return property;
}

// The first child element decides. A Value is returned itself; any other element is taken as a
// reference, and its name attribute leads to the ParameterInit of the same name, prefix included,
// anywhere in the document. Without a child, or without a parameter that has a value, the result
// wraps a null node.
CPSValue CPSScoredProperty::GetValue() const {
    XmlNode child = FirstChildElement(GetNode());
    if (!child || IsElement(child, u"Value")) return CPSValue(GetParser(), std::move(child));
    return CPSValue(GetParser(),
                    GetParser().FindParameterValue(CDomParser::GetAttributeValue(child, u"name")));
}

// --- Options ---

CPSOption CPSOption::Create(CPSParser& parser, PSKeyword name) {
    return CPSOption(parser, parser.CreateElement(u"Option", name));
}

CPSOption CPSOption::CreateWithDisplayName(CPSParser& parser, PSKeyword name,
                                           std::u16string_view displayName) {
    CPSOption option = Create(parser, name);
    if (!displayName.empty())
        option.AppendChild(CPSProperty::CreateDisplayName(parser, displayName));
    return option;
}

CPSOption CPSOption::CreateConstrained(CPSParser& parser, PSKeyword name,
                                       std::u16string_view displayName, PSConstrained constrained) {
    CPSOption option = CreateWithDisplayName(parser, name, displayName);
    // The constraint is a public keyword and so carries the document's prefix, "psk:None" by
    // default.
    CDomParser::SetAttribute(
        option.GetNode(), u"constrained",
        parser.QualifyName(Public(kConstrained[static_cast<int>(constrained)])));
    return option;
}

// The prefix is reduced to public or private, so the result can be compared with a PSKeyword
// whatever prefixes the document uses.
PrintSchemaName CPSOption::GetName() const {
    return GetParser().SplitName(CDomParser::GetAttributeValue(GetNode(), u"name"));
}

CPSScoredProperty CPSOption::GetScoredProperty(PSKeyword name) const {
    return CPSScoredProperty(GetParser(), FindChild(u"ScoredProperty", name));
}

CPSScoredProperty CPSOption::GetOwnProperty() const {
    for (XmlNode child = CDomParser::GetFirstChild(GetNode()); child;
         child = CDomParser::GetNextSibling(child)) {
        const std::u16string name = CDomParser::GetAttributeValue(child, u"name");
        // The prefix includes its colon, so a longer prefix that begins with the same letters
        // doesn't match. The first such property is taken.
        if (IsElement(child, u"ScoredProperty") &&
            name.starts_with(GetParser().GetPrefix(kPrivateNamespace)))
            return CPSScoredProperty(GetParser(), std::move(child));
    }
    return CPSScoredProperty(GetParser());
}

// Starting from a feature's first option, repeated calls go through its options in document order.
// Properties and white space in between are skipped, and a null node marks the end.
CPSOption CPSOption::GetNextOption() const {
    XmlNode sibling = CDomParser::GetNextSibling(GetNode());
    while (sibling && !IsElement(sibling, u"Option")) sibling = CDomParser::GetNextSibling(sibling);
    return CPSOption(GetParser(), std::move(sibling));
}

// --- Features ---

CPSFeature CPSFeature::Create(CPSParser& parser, PSKeyword name, std::u16string_view displayName) {
    // If the parser has an index, the feature is in it from here on, although it isn't placed yet.
    CPSFeature feature(parser, parser.CreateElement(u"Feature", name));
    if (!displayName.empty())
        feature.AppendChild(CPSProperty::CreateDisplayName(parser, displayName));
    return feature;
}

CPSFeature CPSFeature::CreateChoice(CPSParser& parser, PSKeyword name, PSKeyword option) {
    CPSFeature feature = Create(parser, name);
    feature.AppendChild(CPSOption::Create(parser, option));
    return feature;
}

CPSOption CPSFeature::GetOption(PSKeyword name) const {
    return CPSOption(GetParser(), FindChild(u"Option", name));
}

CPSFeature CPSFeature::GetSubFeature(PSKeyword name) const {
    return CPSFeature(GetParser(), FindChild(u"Feature", name));
}

// Takes the namespace as an index because framework names such as SelectionType don't fit into a
// PSKeyword. Direct children alone count, so a property inside an option isn't mistaken for the
// feature's own.
CPSProperty CPSFeature::GetProperty(std::u16string_view name, int nameSpace) const {
    return CPSProperty(GetParser(), GetParser().FindChild(GetNode(), u"Property", nameSpace, name));
}

void CPSFeature::OfferOptions(std::initializer_list<PSKeyword> names) const {
    // The options are added in the order of the list. Existing ones aren't looked for, so a name
    // that is already there would stand twice.
    for (PSKeyword name : names) AppendChild(CPSOption::CreateConstrained(GetParser(), name));
}
