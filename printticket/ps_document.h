// A print ticket or print-capabilities document.
//
// It speaks with the prefixes that the document declares on its root, so documents of any origin
// are read and extended in their own words. Names are compared as they are written, prefix
// included.
#pragma once

#include <optional>
#include <unordered_map>

#include "core/xml_document.h"
#include "printticket/ps_names.h"

class CPSFeature;
class CPSOption;
class CPSParameterDef;
class CPSParameterInit;
class CPSProperty;

enum PSNamespaceIndex {
    kFrameworkNamespace,       // psf: the document's structure
    kSchemaInstanceNamespace,  // xsi: the attribute that names a value's type
    kSchemaNamespace,          // xs: the types
    kPrivateNamespace,         // ns0000: the driver's own keywords
    kKeywordNamespace,         // psk: the public keywords
    kNamespaceCount,
};

class CPSParser : public CDomParser {
public:
    // Printers can have a private namespace of their own; without one the driver's is used.
    explicit CPSParser(std::u16string_view privateNamespace = {});

    // Works in the caller's document, or in a copy of it.
    void Attach(IXMLDOMDocument2* document, bool copy = false);
    // The document with a reference for the caller. This object has done its work then.
    ComPtr<IXMLDOMDocument2> DetachDocument();

    // --- Names ---
    std::u16string_view GetPrefix(int index) const;  // with its colon
    std::u16string_view GetNamespaceURI(int index) const;
    std::u16string GetNamespaceAttributeName(int index) const;       // xmlns:psk
    int GetNamespaceIndex(std::u16string_view prefix) const;         // with its colon; -1: unknown
    std::u16string QualifyName(PSKeyword name) const;                // psk:PageMediaSize
    PrintSchemaName SplitName(std::u16string_view qualified) const;  // unknown prefixes: private

    // --- Look-ups: anywhere in the document, the first one. An empty name finds any ---
    CPSFeature GetFeature(PSKeyword name = {});
    // The option of a feature that a ticket chooses, or the one of that name.
    CPSOption GetOption(PSKeyword feature, PSKeyword option = {});
    CPSParameterInit GetParameterInit(PSKeyword name = {});
    CPSParameterDef GetParameterDef(PSKeyword name = {});
    CPSProperty GetProperty(PSKeyword name = {});
    XmlNode FindElement(std::u16string_view element, PSKeyword name = {});
    // The first child of that kind and name.
    XmlNode FindChild(const XmlNode& parent, std::u16string_view element,
                      PSKeyword name = {}) const;
    XmlNode FindChild(const XmlNode& parent, std::u16string_view element, int nameSpace,
                      std::u16string_view name) const;
    // The value that a ticket gives to a parameter, by the name as it is written there.
    XmlNode FindParameterValue(std::u16string_view qualifiedName);

    // --- Writing ---
    // Takes out the feature of this name and makes an empty one, which stands nowhere yet.
    CPSFeature RecreateFeature(PSKeyword name);
    // The same for capabilities: with its display name, if any, and one option to be picked.
    CPSFeature RecreateOffer(PSKeyword name, std::u16string_view displayName = {});
    // As the last child of the document element; a node that stands elsewhere moves there.
    template <class Node>
    bool AppendToRoot(const Node& node) {
        return AppendElement(node.GetNode());
    }
    XmlNode CreateElement(std::u16string_view element, PSKeyword name = {});

    // Parses the document's own text. Nodes found before belong to it no more.
    bool Reload();

    // For a document that has nothing yet.
    bool CreateRoot(std::u16string_view element);
    // Declares on the root whatever prefix isn't declared there, and the schema's version.
    void DeclareNamespaces();
    // Leaves of the root its attributes, and the settings snapshot that an older driver may have
    // left in a ticket.
    void ClearContent(bool keepSnapshot);

private:
    std::u16string PathOf(std::u16string_view start, std::u16string_view element, int nameSpace,
                          std::u16string_view name) const;
    void IndexElements();
    XmlNode SelectElement(std::u16string_view element, PSKeyword name);
    void RebindPrefixes();
    void AvoidForeignPrefixes(const XmlNode& root);
    bool BindSelection();
    bool AppendElement(const XmlNode& element);

    std::u16string m_prefixes[kNamespaceCount];
    std::u16string m_privateNamespace;
    // Features and parameters by kind and name. Each core asks for its own, so that the document
    // would otherwise be walked through a hundred times. Unset until the next question.
    std::optional<std::unordered_map<std::u16string, XmlNode>> m_elements;
};
