/*
 * Builds the parameter elements of a print-schema document: definitions for capabilities, and
 * references and initial values that name them. A definition is an element filled property by
 * property through small helpers, while an initial value is an element with a single typed value
 * in it. The Create functions return elements that stand nowhere yet. The Replace functions look
 * up the old element by name, take it out and append a new one to the root, so the document itself
 * is the only state they work on.
 */
#include "printticket/ps_parameters.h"

#include <algorithm>

namespace {

// Indexed by the number of a PSMandatory, so the order here has to follow that enum: Conditional
// is 1 and picks the second text.
constexpr std::u16string_view kMandatory[] = {u"Unconditional", u"Conditional", u"Optional"};

void AddProperty(const CPSParameterDef& definition, std::u16string_view name,
                 std::u16string_view type, const VARIANT& value) {
    definition.AppendChild(CPSProperty::CreateNamedWithValue(definition.GetParser(), name,
                                                             kFrameworkNamespace, type, value));
}

void AddDataType(const CPSParameterDef& definition, std::u16string_view type) {
    // Prefix and type are joined with nothing between them. The prefix comes from the parser, so
    // the name resolves in the document that the definition is made for.
    const std::u16string_view prefix = definition.GetParser().GetPrefix(kSchemaNamespace);
    AddProperty(definition, u"DataType", kNameType,
                OwnedVariant(std::u16string(prefix).append(type)));
}

void AddMandatoryAndUnit(const CPSParameterDef& definition, PSMandatory mandatory,
                         std::u16string_view unit) {
    // These keywords belong to the public namespace, and the value is a qualified name, so
    // QualifyName has to add this document's prefix. The unit below is plain text and needs none.
    const PSKeyword keyword = Public(kMandatory[static_cast<int>(mandatory)]);
    AddProperty(definition, u"Mandatory", kNameType,
                OwnedVariant(definition.GetParser().QualifyName(keyword)));
    AddProperty(definition, u"UnitType", kStringType, OwnedVariant(unit));
}

void AddNumber(const CPSParameterDef& definition, std::u16string_view name, int number) {
    AddProperty(definition, name, kIntegerType, OwnedVariant(number));
}

CPSParameterInit CreateInit(CPSParser& parser, PSKeyword name, std::u16string_view type,
                            const VARIANT& value) {
    // The parameter is complete before it is returned, but the caller still has to append it.
    CPSParameterInit parameter(parser, parser.CreateElement(u"ParameterInit", name));
    parameter.AppendChild(CPSValue::Create(parser, type, value));
    return parameter;
}

}  // namespace

CPSParameterDef CPSParameterDef::CreateString(CPSParser& parser, const PSTextParameter& parameter) {
    CPSParameterDef definition(parser, parser.CreateElement(u"ParameterDef", parameter.name));
    AddDataType(definition, kStringType);
    AddProperty(definition, u"DefaultValue", kStringType, OwnedVariant(parameter.defaultValue));
    AddNumber(definition, u"MaxLength", parameter.maxLength);
    AddNumber(definition, u"MinLength", parameter.minLength);
    AddMandatoryAndUnit(definition, parameter.mandatory, parameter.unit);
    return definition;
}

// Clients refuse tickets with a value out of range, so the range has room for the printer's own.
CPSParameterDef CPSParameterDef::CreateInteger(CPSParser& parser,
                                               const PSNumberParameter& parameter) {
    CPSParameterDef definition(parser, parser.CreateElement(u"ParameterDef", parameter.name));
    AddDataType(definition, kIntegerType);
    AddNumber(definition, u"DefaultValue", parameter.defaultValue);
    // With a default of 5 and a range of 10 to 400, the limits written are 5 and 400; with a
    // default of 500 they are 10 and 500.
    AddNumber(definition, u"MaxValue", std::max(parameter.maxValue, parameter.defaultValue));
    AddNumber(definition, u"MinValue", std::min(parameter.minValue, parameter.defaultValue));
    AddNumber(definition, u"Multiple", parameter.multiple);
    AddMandatoryAndUnit(definition, parameter.mandatory, parameter.unit);
    return definition;
}

void CPSParameterDef::ReplaceString(CPSParser& parser, const PSTextParameter& parameter) {
    // The old definition goes first, since a look-up by name couldn't tell it from the new one.
    // The result of Remove is ignored: a parameter not defined before is simply appended.
    parser.GetParameterDef(parameter.name).Remove();
    parser.AppendToRoot(CreateString(parser, parameter));
}

void CPSParameterDef::ReplaceInteger(CPSParser& parser, const PSNumberParameter& parameter) {
    parser.GetParameterDef(parameter.name).Remove();
    parser.AppendToRoot(CreateInteger(parser, parameter));
}

CPSParameterRef CPSParameterRef::Create(CPSParser& parser, PSKeyword name) {
    return CPSParameterRef(parser, parser.CreateElement(u"ParameterRef", name));
}

CPSParameterInit CPSParameterInit::CreateString(CPSParser& parser, PSKeyword name,
                                                std::u16string_view text) {
    return CreateInit(parser, name, kStringType, OwnedVariant(text));
}

CPSParameterInit CPSParameterInit::CreateInteger(CPSParser& parser, PSKeyword name, int value) {
    return CreateInit(parser, name, kIntegerType, OwnedVariant(value));
}

void CPSParameterInit::ReplaceString(CPSParser& parser, PSKeyword name, std::u16string_view text) {
    // Only the name decides what is taken out, so a text also replaces a number that the ticket
    // held under this name.
    parser.GetParameterInit(name).Remove();
    parser.AppendToRoot(CreateString(parser, name, text));
}

void CPSParameterInit::ReplaceInteger(CPSParser& parser, PSKeyword name, int value) {
    parser.GetParameterInit(name).Remove();
    parser.AppendToRoot(CreateInteger(parser, name, value));
}

// Without a Value element this is an empty node, which a caller can test before reading it.
CPSValue CPSParameterInit::GetValue() const {
    return CPSValue(GetParser(), FindChild(u"Value"));
}
