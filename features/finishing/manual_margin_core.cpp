/*
 * Translates the margin settings between the stored data block, print tickets and print
 * capabilities, and puts the difference between two settings into words. A ticket names one of two
 * kinds, binding or image shift, and carries the details in subfeatures; tables pair their
 * keywords with the fields, so that reading, writing and offering use the same names. Reading a
 * ticket starts from the block already stored and writes it back only once the parts were
 * understood. Lengths are tenths of a millimetre in the block and microns in tickets. A back side
 * left out of a ticket follows the front.
 */
#include "features/finishing/manual_margin_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "printer/change_text.h"
#include "printer/length_text.h"
#include "printer/model_records.h"
#include "printticket/option_converters.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

constexpr int kWidestShift = 250;  // unless the model says otherwise

constexpr PSKeyword kBindingOption = Private(u"Binding");
constexpr PSKeyword kShiftOption = Private(u"ImageShift");

constexpr PSKeyword kBinding = Private(u"DocumentMarginBinding");
constexpr PSKeyword kPosition = Private(u"DocumentMarginBindingPosition");
constexpr PSKeyword kReduction = Private(u"DocumentMarginBindingReduction");
constexpr PSKeyword kShift = Private(u"DocumentMarginImageShift");

// Front first, then back: WriteBinding takes the two rows apart in this order. The parameter is
// the name under which the capabilities define the range of the length.
constexpr struct {
    PSKeyword option;
    PSKeyword length;
    PSKeyword parameter;
} kSides[] = {
    {Private(u"FrontSide"), Private(u"FrontSideMargin"),
     Private(u"DocumentMarginBindingFrontSideMarginValue")},
    {Private(u"BackSide"), Private(u"BackSideMargin"),
     Private(u"DocumentMarginBindingBackSideMarginValue")},
};

constexpr DMOption kPositionOptions[] = {
    {kBindingLeft, Private(u"Left")},
    {kBindingRight, Private(u"Right")},
    {kBindingTop, Private(u"Top")},
};
constexpr DMOptionMap kPositions(kPositionOptions);
constexpr PSKeyword kAnyPosition = Private(u"Auto");  // leaves the chosen one

// By ShiftAxis. The options and radio buttons are those for the directions 0 and 1.
constexpr struct {
    // Options and labels are both indexed with direction != 0, so the one for the left or top has
    // to come first.
    PSKeyword options[2];
    PSKeyword length;
    PSKeyword parameter;
    std::u16string_view labels[2];
} kShifts[kShiftAxisCount] = {
    {{Private(u"FrontSideLeft"), Private(u"FrontSideRight")},
     Private(u"FrontSideHorizontal"),
     Private(u"DocumentMarginImageShiftFrontSideHorizontalValue"),
     {u"ShiftLeftRadio", u"ShiftRightRadio"}},
    {{Private(u"FrontSideTop"), Private(u"FrontSideBottom")},
     Private(u"FrontSideVertical"),
     Private(u"DocumentMarginImageShiftFrontSideVerticalValue"),
     {u"ShiftTopRadio", u"ShiftBottomRadio"}},
    {{Private(u"BackSideLeft"), Private(u"BackSideRight")},
     Private(u"BackSideHorizontal"),
     Private(u"DocumentMarginImageShiftBackSideHorizontalValue"),
     {u"ShiftBackLeftRadio", u"ShiftBackRightRadio"}},
    {{Private(u"BackSideTop"), Private(u"BackSideBottom")},
     Private(u"BackSideVertical"),
     Private(u"DocumentMarginImageShiftBackSideVerticalValue"),
     {u"ShiftBackTopRadio", u"ShiftBackBottomRadio"}},
};

// Any value above kBindingTop counts as kBindingTop, so that the lookups in kPositions find an
// entry.
WORD KnownPosition(WORD position) {
    return std::min<WORD>(position, kBindingTop);
}

// A ticket can hold any number.
std::optional<WORD> ReadLength(const CPSOption& option, int longest) {
    const auto microns = GetScoredNumber(option);
    if (!microns) return {};
    // The clamp works on the wide number, before it is narrowed: a negative one becomes 0 instead
    // of a huge WORD, and 60000 microns, which are 600 tenths, become 500 for a binding.
    return static_cast<WORD>(std::clamp<LONGLONG>(TenthsFromMicrons(*microns), 0, longest));
}

CPSOption CreateLength(CPSParser& ticket, PSKeyword name, PSKeyword property, WORD length) {
    const CPSOption option = CPSOption::Create(ticket, name);
    // Tenths of a millimetre to microns: 127 becomes 12700. The product is an int, so no WORD can
    // overflow it.
    AddScoredInt(option, property, length * 100);
    return option;
}

CPSOption OfferLength(CPSParser& capabilities, PSKeyword name, PSKeyword property,
                      PSKeyword parameter) {
    const CPSOption option = CPSOption::Create(capabilities, name);
    AddScoredParameter(option, property, parameter);
    return option;
}

CPSFeature CreateOffer(CPSParser& capabilities, PSKeyword name, PSChoice choice) {
    const CPSFeature feature = CPSFeature::Create(capabilities, name);
    feature.AppendChild(CPSProperty::Create(capabilities, choice));
    return feature;
}

// Gives the parameter its bounds in microns: 0 and 500 tenths become 0 and 50000. The default of
// 10000 is 10 mm, whatever the length is for.
void DefineLength(CPSParser& capabilities, PSKeyword name, int shortest, int longest) {
    CPSParameterDef::ReplaceInteger(capabilities, {.name = name,
                                                   .defaultValue = 10000,
                                                   .maxValue = longest * 100,
                                                   .minValue = shortest * 100,
                                                   .unit = kUnitMicrons});
}

// --- Binding margins ---

bool ReadBinding(const CPSFeature& feature, ManualMarginData& margin) {
    // The widths go by order and not by name: the first option is the front, a second one the
    // back.
    const CPSOption front = feature.GetSubFeature(kBinding).GetOption();
    const auto width = ReadLength(front, kWidestBinding);
    if (!width) return false;
    const CPSOption back = front.GetNextOption();
    margin.BindingFront = margin.BindingBack = *width;
    // One width alone stands for both sides, which is how WriteBinding stores equal ones.
    margin.BindingSame = !back;
    // A back without a readable number gets 0, while a front without one ends the reading.
    if (back) margin.BindingBack = ReadLength(back, kWidestBinding).value_or(WORD{0});

    const CPSOption position = feature.GetSubFeature(kPosition).GetOption();
    // An edge has to be named. A private name that isn't in kPositions, such as the one of
    // kAnyPosition, passes and keeps the stored edge.
    if (!position || !position.GetName().isPrivate) return false;
    if (const int index = kPositions.IndexOf(position.GetName()); index >= 0)
        margin.BindingPosition = static_cast<WORD>(kPositions[index].value);
    const auto reduction = ReadSwitch(feature.GetSubFeature(kReduction));
    // The reduction is required too. The false set here for a missing one is lost, because the
    // caller drops the margin on failure.
    margin.BindingReduction = reduction.value_or(false);
    return reduction.has_value();
}

void WriteBinding(CPSParser& ticket, const CPSFeature& feature, const ManualMarginData& margin) {
    const CPSFeature widths = CPSFeature::Create(ticket, kBinding);
    const auto& [front, back] = kSides;
    widths.AppendChild(CreateLength(ticket, front.option, front.length, margin.BindingFront));
    // Leaving the back out is what tells ReadBinding that both sides are the same.
    if (!margin.BindingSame)
        widths.AppendChild(CreateLength(ticket, back.option, back.length, margin.BindingBack));
    feature.AppendChild(CPSOption::Create(ticket, kBindingOption));
    feature.AppendChild(widths);
    feature.AppendChild(CPSFeature::CreateChoice(
        ticket, kPosition, kPositions.GetOption(KnownPosition(margin.BindingPosition))));
    feature.AppendChild(CreateSwitch(ticket, kReduction, margin.BindingReduction != 0));
}

void OfferBinding(CPSParser& capabilities, const CPSFeature& feature) {
    // Front and back can be chosen together, hence PickMany; an edge or a switch has one value.
    const CPSFeature widths = CreateOffer(capabilities, kBinding, PSChoice::PickMany);
    for (const auto& side : kSides) {
        widths.AppendChild(OfferLength(capabilities, side.option, side.length, side.parameter));
        DefineLength(capabilities, side.parameter, 0, kWidestBinding);
    }
    feature.AppendChild(widths);
    const CPSFeature positions = CreateOffer(capabilities, kPosition, PSChoice::PickOne);
    for (const DMOption& position : kPositions)
        positions.AppendChild(CPSOption::Create(capabilities, position.keyword));
    // Offered besides the real edges. It has no value in the block, so WriteBinding never puts it
    // into a ticket.
    positions.AppendChild(CPSOption::Create(capabilities, kAnyPosition));
    feature.AppendChild(positions);
    const CPSFeature reductions = CreateOffer(capabilities, kReduction, PSChoice::PickOne);
    for (PSKeyword option : {kOff, kOn})
        reductions.AppendChild(CPSOption::Create(capabilities, option));
    feature.AppendChild(reductions);
}

// --- Moved images ---

void WriteShift(CPSParser& ticket, const CPSFeature& feature, const ManualMarginData& margin) {
    const CPSFeature shifts = CPSFeature::Create(ticket, kShift);
    // Equal sides give two options, different ones four; ReadShift takes the missing pair as
    // equality.
    const int last = margin.ShiftSame ? kFrontAlong : kBackAlong;
    for (int axis = kFrontAcross; axis <= last; ++axis) {
        const auto& [direction, length] = kShiftFields[axis];
        // The direction picks the option's name and the length is its number: direction 1 with
        // length 30 on kFrontAcross gives FrontSideRight with 3000 microns.
        shifts.AppendChild(CreateLength(ticket, kShifts[axis].options[margin.*direction != 0],
                                        kShifts[axis].length, margin.*length));
    }
    feature.AppendChild(CPSOption::Create(ticket, kShiftOption));
    feature.AppendChild(shifts);
}

}  // namespace

// Without a record of the model the range is 0 to 250. A maximum of 0 counts as not given.
ShiftRange GetShiftRange(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeatureManualMargin);
    const int max = element ? element->GetIntAttribute(u"MAXRANGE") : 0;
    return {element ? element->GetIntAttribute(u"MINRANGE") : 0, max != 0 ? max : kWidestShift};
}

// The back's fields stand two places behind the front's in kShiftFields, so kFrontAcross (0) goes
// to kBackAcross (2) and kFrontAlong (1) to kBackAlong (3).
void CopyShiftToBack(ManualMarginData& margin) {
    for (int axis = kFrontAcross; axis <= kFrontAlong; ++axis) {
        const ShiftFields& front = kShiftFields[axis];
        const ShiftFields& back = kShiftFields[axis + kBackAcross];
        margin.*back.direction = margin.*front.direction;
        margin.*back.length = margin.*front.length;
    }
}

// Each side moves both ways; without the back it moves like the front.
bool CFeatureManualMarginCoreT::ReadShift(const CPSFeature& feature,
                                          ManualMarginData& margin) const {
    const int longest = GetShiftRange(GetConfigurator()).max;
    // Notes which axes came, as the options may stand in any order; of a repeated axis the last
    // option counts.
    bool isRead[kShiftAxisCount] = {};
    for (CPSOption option = feature.GetSubFeature(kShift).GetOption(); option;
         option = option.GetNextOption()) {
        const PrintSchemaName name = option.GetName();
        const auto shift = std::ranges::find_if(kShifts, [&](const auto& row) {
            return name == row.options[0] || name == row.options[1];
        });
        const auto length = ReadLength(option, longest);
        // One unknown name or a missing number fails the whole shift, rather than leaving it half
        // read.
        if (shift == std::end(kShifts) || !length) return false;
        const auto axis = shift - kShifts;
        margin.*kShiftFields[axis].direction = name == shift->options[1];
        margin.*kShiftFields[axis].length = *length;
        isRead[axis] = true;
    }
    if (!isRead[kFrontAcross] || !isRead[kFrontAlong]) return false;
    // A back with only one axis fits neither case: it isn't like the front, and half of it is
    // unknown.
    if (isRead[kBackAcross] != isRead[kBackAlong]) return false;
    margin.ShiftSame = !isRead[kBackAcross];
    if (margin.ShiftSame) CopyShiftToBack(margin);
    return true;
}

bool CFeatureManualMarginCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption option = feature.GetOption();
    if (!option || !option.GetName().isPrivate) return false;
    // Starts from the stored margin, so what the ticket doesn't carry stays, such as Inch and the
    // fields of the other kind.
    auto margin = ReadBlock<ManualMarginData>(target, GetFeatureId());
    const bool isBinding = option.GetName() == kBindingOption;
    // Any other private option turns the margin off and leaves its kind and lengths as they were.
    margin.OnOff = isBinding || option.GetName() == kShiftOption;
    if (margin.OnOff) {
        margin.MarginType = isBinding ? kMarginBinding : kMarginImageShift;
        // Nothing has been written yet, so a failure leaves the target unchanged.
        if (!(isBinding ? ReadBinding(feature, margin) : ReadShift(feature, margin))) return false;
    }
    return WriteBlock(target, GetFeatureId(), margin);
}

bool CFeatureManualMarginCoreT::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto margin = ReadBlock<ManualMarginData>(source, GetFeatureId());
    // Off is tested first, because the kind in the block doesn't matter then. With the margin on,
    // an unknown kind fails before the feature is appended.
    if (margin.OnOff == 0)
        feature.AppendChild(CPSOption::Create(*ticket, kOff));
    else if (margin.MarginType == kMarginBinding)
        WriteBinding(*ticket, feature, margin);
    else if (margin.MarginType == kMarginImageShift)
        WriteShift(*ticket, feature, margin);
    else
        return false;
    return ticket->AppendToRoot(feature);
}

void CFeatureManualMarginCoreT::OfferShift(CPSParser& capabilities,
                                           const CPSFeature& feature) const {
    const auto [min, max] = GetShiftRange(GetConfigurator());
    const CPSFeature shifts = CreateOffer(capabilities, kShift, PSChoice::PickMany);
    for (const auto& shift : kShifts) {
        // Both directions of an axis refer to one parameter, so its range is defined once per
        // axis.
        for (PSKeyword option : shift.options)
            shifts.AppendChild(OfferLength(capabilities, option, shift.length, shift.parameter));
        DefineLength(capabilities, shift.parameter, min, max);
    }
    feature.AppendChild(shifts);
}

bool CFeatureManualMarginCoreT::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities || !GetConfigurator()) return false;
    const bool hasBinding = IsOffered(source, kMarginBinding);
    const bool hasShift = IsOffered(source, kMarginImageShift);
    const CPSFeature feature = capabilities->RecreateOffer(*GetPrintSchemaName());
    feature.AppendChild(CPSOption::Create(*capabilities, kOff));
    if (hasBinding) feature.AppendChild(CPSOption::Create(*capabilities, kBindingOption));
    if (hasShift) feature.AppendChild(CPSOption::Create(*capabilities, kShiftOption));
    if (hasShift) OfferShift(*capabilities, feature);
    if (hasBinding) OfferBinding(*capabilities, feature);
    return capabilities->AppendToRoot(feature);
}

// --- Words ---

std::u16string CFeatureManualMarginCoreT::Compare(IDevMode* first, IDevMode* second) {
    using Field = WORD ManualMarginData::*;
    if (!first || !second || !GetConfigurator()) return {};
    const auto old = ReadBlock<ManualMarginData>(first, GetFeatureId());
    const auto now = ReadBlock<ManualMarginData>(second, GetFeatureId());
    const bool isNew = old.OnOff != now.OnOff;  // then all of it is told
    if (isNew && now.OnOff == 0) return GetOnOffText(false);

    ChangeText text;
    const auto isTold = [&](Field field) { return isNew || old.*field != now.*field; };
    const auto addSwitch = [&](Field field, std::u16string_view label) {
        if (isTold(field)) text.Add(GetControlText(label), GetOnOffText(now.*field != 0));
    };
    const auto addLength = [&](Field field, std::u16string_view label) {
        text.Add(GetControlText(label), FormatLength(now.*field, now.Inch != 0));
    };

    if (isNew) text.Add(GetOnOffText(true));
    if (isTold(&ManualMarginData::MarginType)) {
        const std::u16string type = DescribeValue(now.MarginType);
        text.Add(GetControlText(u"MarginStatic"), type.empty() ? DescribeMissingValue() : type);
        // The details depend on the kind, so with an unknown one there is nothing more to tell.
        if (type.empty()) return text.Text();
    }
    if (now.MarginType == kMarginBinding) {
        if (isTold(&ManualMarginData::BindingPosition))
            text.Add(GetControlText(u"BindStatic"),
                     LoadText(kPositions.GetOption(KnownPosition(now.BindingPosition)).name));
        addSwitch(&ManualMarginData::BindingReduction, u"BindReduction");
        addSwitch(&ManualMarginData::BindingSame, u"BindSameCheck");
        if (isTold(&ManualMarginData::BindingFront))
            addLength(&ManualMarginData::BindingFront, u"BindFrontStatic");
        // A back that follows the front changes with it and is left out, unless the margin was
        // just switched on.
        if (isNew || (!now.BindingSame && isTold(&ManualMarginData::BindingBack)))
            addLength(&ManualMarginData::BindingBack, u"BindBackStatic");
    }
    if (now.MarginType == kMarginImageShift) {
        addSwitch(&ManualMarginData::ShiftSame, u"ShiftSameCheck");
        for (int axis = kFrontAcross; axis < kShiftAxisCount; ++axis) {
            const auto& [direction, length] = kShiftFields[axis];
            const bool isFollowing = axis >= kBackAcross && now.ShiftSame;
            // Direction and length share one entry: the label tells the direction, the value the
            // length. Changing only the direction from 0 to 1 gives the right or bottom label with
            // the old length.
            if (isNew || (!isFollowing && (isTold(direction) || isTold(length))))
                addLength(length, kShifts[axis].labels[now.*direction != 0]);
        }
    }
    return text.Text();
}
