// Parameters: what a capabilities document says of a free value, and what a ticket sets it to.
#pragma once

#include "printticket/ps_nodes.h"

// Whether a ticket has to set a parameter.
enum class PSMandatory { Unconditional, Conditional, Optional };

// Units of texts and of numbers.
inline constexpr std::u16string_view kUnitCharacters = u"characters";
inline constexpr std::u16string_view kUnitSRGB = u"sRGB";
inline constexpr std::u16string_view kUnitCopies = u"copies";
inline constexpr std::u16string_view kUnitMicrons = u"microns";
inline constexpr std::u16string_view kUnitPercent = u"percent";
inline constexpr std::u16string_view kUnitPoints = u"points";
inline constexpr std::u16string_view kUnitDegrees = u"degrees";
inline constexpr std::u16string_view kUnitID = u"ID";

struct PSTextParameter {
    PSKeyword name;
    std::u16string_view defaultValue;
    DWORD maxLength;
    DWORD minLength = 0;
    PSMandatory mandatory = PSMandatory::Conditional;
    std::u16string_view unit = kUnitCharacters;
};

struct PSNumberParameter {
    PSKeyword name;
    int defaultValue;
    int maxValue;
    int minValue;
    std::u16string_view unit;
    PSMandatory mandatory = PSMandatory::Conditional;
    int multiple = 1;
};

// Documents define a parameter once:
//
//   CPSParameterDef::ReplaceInteger(capabilities, {.name = Public(u"PageScalingScale"), …});
class CPSParameterDef : public CNodeBase<CPSParameterDef> {
public:
    using CNodeBase::CNodeBase;
    static CPSParameterDef CreateString(CPSParser& parser, const PSTextParameter& parameter);
    static CPSParameterDef CreateInteger(CPSParser& parser, const PSNumberParameter& parameter);

    // Takes out the definition of that name and appends the new one to the root.
    static void ReplaceString(CPSParser& parser, const PSTextParameter& parameter);
    static void ReplaceInteger(CPSParser& parser, const PSNumberParameter& parameter);
};

class CPSParameterRef : public CNodeBase<CPSParameterRef> {
public:
    using CNodeBase::CNodeBase;
    static CPSParameterRef Create(CPSParser& parser, PSKeyword name);
};

class CPSParameterInit : public CNodeBase<CPSParameterInit> {
public:
    using CNodeBase::CNodeBase;
    static CPSParameterInit CreateString(CPSParser& parser, PSKeyword name,
                                         std::u16string_view text);
    static CPSParameterInit CreateInteger(CPSParser& parser, PSKeyword name, int value);

    // Take out what the ticket sets the parameter to and append the new value to the root.
    static void ReplaceString(CPSParser& parser, PSKeyword name, std::u16string_view text);
    static void ReplaceInteger(CPSParser& parser, PSKeyword name, int value);

    CPSValue GetValue() const;
};
