// Features, options, properties and values of a print-schema document.
//
// Each object is a light handle on one element, or on none: what a look-up doesn't find is an empty
// node, and questions about it find nothing. New elements stand nowhere until they are appended.
// The parser must outlive its nodes.
#pragma once

#include <initializer_list>
#include <optional>
#include <utility>

#include "printticket/ps_document.h"

template <class Node>
class CNodeBase {
public:
    explicit CNodeBase(CPSParser& parser, XmlNode element = {})
        : m_parser(&parser), m_element(std::move(element)) {}

    bool IsValid() const { return static_cast<bool>(m_element); }
    explicit operator bool() const { return IsValid(); }
    const XmlNode& GetNode() const { return m_element; }
    CPSParser& GetParser() const { return *m_parser; }

    template <class Child>
    bool AppendChild(const Child& child) const {
        return CDomParser::AppendChild(m_element, child.GetNode());
    }
    // Takes the element out of its place; it can be appended elsewhere.
    bool Remove() const { return static_cast<bool>(m_parser->RemoveNode(m_element)); }

protected:
    ~CNodeBase() = default;
    XmlNode FindChild(std::u16string_view element, PSKeyword name = {}) const {
        return m_parser->FindChild(m_element, element, name);
    }

private:
    CPSParser* m_parser;
    XmlNode m_element;
};

// A value as documents write it: "true", "2.500000", "7". Empty for what isn't a plain value.
std::u16string VariantToString(const VARIANT& value);

// The types of values.
inline constexpr std::u16string_view kIntegerType = u"integer";
inline constexpr std::u16string_view kStringType = u"string";
inline constexpr std::u16string_view kNameType = u"QName";

class CPSValue : public CNodeBase<CPSValue> {
public:
    using CNodeBase::CNodeBase;
    static CPSValue Create(CPSParser& parser, std::u16string_view type, const VARIANT& value);

    std::u16string GetValue() const;  // its first line

    // Every number of a document is read here. Nothing for a text that doesn't begin with a number,
    // nor for a number that a narrower type can't hold: cut off, it would be another one. An int
    // takes them all, the largest as its own limits, for readers that limit them further.
    template <class Number = int>
    std::optional<Number> GetNumber() const {
        const std::optional<int> number = ParseNumber();
        if (!number || !std::in_range<Number>(*number)) return {};
        return static_cast<Number>(*number);
    }
    int GetIntValue() const { return GetNumber().value_or(0); }

private:
    std::optional<int> ParseNumber() const;
};

// Properties that have one of a few values.
enum class PSChoice { PickOne, PickMany, ShowInUI, HideInUI, IdentityOption, NoIdentityOption };

class CPSProperty : public CNodeBase<CPSProperty> {
public:
    using CNodeBase::CNodeBase;
    static CPSProperty Create(CPSParser& parser, PSChoice choice);
    static CPSProperty CreateDisplayName(CPSParser& parser, std::u16string_view text);
    // The namespace is kKeywordNamespace or kFrameworkNamespace.
    static CPSProperty CreateNamed(CPSParser& parser, std::u16string_view name, int nameSpace);
    static CPSProperty CreateNamedWithValue(CPSParser& parser, std::u16string_view name,
                                            int nameSpace, std::u16string_view type,
                                            const VARIANT& value);
};

class CPSScoredProperty : public CNodeBase<CPSScoredProperty> {
public:
    using CNodeBase::CNodeBase;
    static CPSScoredProperty Create(CPSParser& parser, PSKeyword name);
    static CPSScoredProperty CreateWithValue(CPSParser& parser, PSKeyword name,
                                             std::u16string_view type, const VARIANT& value);

    // Its own value, or that of the parameter that it refers to.
    CPSValue GetValue() const;
};

// Why an option can't be chosen. The driver's capabilities list only options that can.
enum class PSConstrained { None, PrintTicketSettings, AdminSettings, DeviceSettings };

class CPSOption : public CNodeBase<CPSOption> {
public:
    using CNodeBase::CNodeBase;
    // Options that differ by their values alone have no name.
    static CPSOption Create(CPSParser& parser, PSKeyword name = {});
    static CPSOption CreateWithDisplayName(CPSParser& parser, PSKeyword name,
                                           std::u16string_view displayName);
    // For capabilities. An empty display name isn't written.
    static CPSOption CreateConstrained(CPSParser& parser, PSKeyword name,
                                       std::u16string_view displayName = {},
                                       PSConstrained constrained = PSConstrained::None);

    // Without prefix. A name without prefix counts as private, and so does a missing one.
    PrintSchemaName GetName() const;
    CPSScoredProperty GetScoredProperty(PSKeyword name = {}) const;
    // The first property of the driver's own, whatever it is called. Options that other programs
    // chose can have properties of their origin.
    CPSScoredProperty GetOwnProperty() const;
    CPSOption GetNextOption() const;
};

class CPSFeature : public CNodeBase<CPSFeature> {
public:
    using CNodeBase::CNodeBase;
    // An empty display name isn't written.
    static CPSFeature Create(CPSParser& parser, PSKeyword name,
                             std::u16string_view displayName = {});
    // A feature with the one option that a ticket chooses.
    static CPSFeature CreateChoice(CPSParser& parser, PSKeyword name, PSKeyword option);

    CPSOption GetOption(PSKeyword name = {}) const;
    CPSFeature GetSubFeature(PSKeyword name = {}) const;
    // The name is a keyword, or with kFrameworkNamespace one of the framework ("SelectionType").
    CPSProperty GetProperty(std::u16string_view name = {}, int nameSpace = kKeywordNamespace) const;

    // Appends options that can be chosen, without display names.
    void OfferOptions(std::initializer_list<PSKeyword> names) const;
};
