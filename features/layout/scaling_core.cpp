/*
 * Carries the scaling setting between the driver's settings and the print ticket in both
 * directions, announces it in the print capabilities and puts changes to it into words. The
 * conversions work on the ScalingData block: a ticket fills it through ReadOption and ReadTarget,
 * and its Type picks the option that is written. The name tables are shared by the ticket and
 * capability code, so that both use the same names. m_fitToPageOffered decides in both whether
 * fitting to a paper takes part.
 */
#include "features/layout/scaling_core.h"

#include <algorithm>
#include <limits>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/layout_blocks.h"
#include "core/arrays.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/paper_lists.h"
#include "printer/printer_texts.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kNone = Public(u"None");
constexpr PSKeyword kCustomSquare = Public(u"CustomSquare");
constexpr PSKeyword kFitToPage = Private(u"FitToPage");

// The lower bound is written as -kAnyOffset - 1, which gives -2147483648 for a 32-bit int;
// negating the smallest int itself would overflow.
constexpr int kAnyOffset = std::numeric_limits<int>::max();

// What the option of a percentage holds.
constexpr struct {
    PSKeyword property;
    PSNumberParameter parameter;
} kSquareValues[] = {
    {Public(u"OffsetWidth"),
     {Public(u"PageScalingOffsetWidth"), 0, kAnyOffset, -kAnyOffset - 1, kUnitMicrons}},
    {Public(u"OffsetHeight"),
     {Public(u"PageScalingOffsetHeight"), 0, kAnyOffset, -kAnyOffset - 1, kUnitMicrons}},
    {Public(u"Scale"),
     {Public(u"PageScalingScale"), 100, kMaxScalingPercentage, kMinScalingPercentage,
      kUnitPercent}},
};
// Taken by position: an entry put before Scale in the table has to move this index too, or the
// percentage would be written to an offset.
constexpr PSKeyword kScale = kSquareValues[2].property;

constexpr PaperSizeNames kTargetNames = {
    Private(u"TargetMediaSizeId"),      Private(u"TargetMediaSizeWidth"),
    Private(u"TargetMediaSizeHeight"),  Private(u"TargetMediaSizeName"),
    Private(u"TargetMediaSizeXOffset"), Private(u"TargetMediaSizeYOffset"),
};
// Keeps the order of kTargetNames, since the capabilities use the two lists together.
constexpr PaperSizeNames kTargetParameters = {
    Private(u"PageScalingTargetMediaSizeId"),      Private(u"PageScalingTargetMediaSizeWidth"),
    Private(u"PageScalingTargetMediaSizeHeight"),  Private(u"PageScalingTargetMediaSizeName"),
    Private(u"PageScalingTargetMediaSizeXOffset"), Private(u"PageScalingTargetMediaSizeYOffset"),
};

constexpr PSKeyword kAlignment = Public(u"ScaleOffsetAlignment");
constexpr PSKeyword kCenter = Public(u"Center");
constexpr PSKeyword kTopLeft = Public(u"TopLeft");
constexpr PSKeyword kAlignments[] = {
    Public(u"BottomCenter"), Public(u"BottomLeft"),  Public(u"BottomRight"), kCenter,
    Public(u"LeftCenter"),   Public(u"RightCenter"), Public(u"TopCenter"),   kTopLeft,
    Public(u"TopRight")};

// Custom papers aren't in the model: the settings' own record describes them.
PaperSizeInfo DescribePaper(IConfigurator* configurator, const PaperSizeData& paper) {
    const PaperSizeInfo known = PaperSizeInfo::InitFromValue(configurator, paper.Value);
    return known.valid ? known : PaperSizeInfo::InitFromDevMode(configurator, paper);
}

}  // namespace

// A model without a scaling element counts as offering it, and so does an element that lacks
// FITPAGE.
bool IsFitToPageOffered(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeatureScaling);
    return !element || element->GetBoolAttribute(u"FITPAGE", true);
}

// --- Documents ---

bool CFeatureScalingOptionsCore::ReadTarget(const CPSOption& option, ScalingData& scaling) const {
    const PaperSizeInfo paper = ReadPaperSizeOption(GetConfigurator(), option, kTargetNames, false);
    // Type changes only after the target has been stored, so a paper that can't be used doesn't
    // turn the setting into fitting.
    if (!StorePaperSize(paper, scaling.Target)) return false;
    scaling.Type = kScalingFitToPage;
    // A ticket of another user can mean another paper by the value of a stored one.
    const auto stored = FindCustomPaper(GetConfigurator(), paper.value);
    // The measures have to agree too. With a stored paper of 2100 by 2970 and a ticket that gives
    // the same value but 2100 by 2800, the ticket's paper stays. Otherwise the stored record
    // replaces it, with its own name and unit.
    if (stored && stored->Width == scaling.Target.Width && stored->Length == scaling.Target.Length)
        scaling.Target = *stored;
    return true;
}

bool CFeatureScalingOptionsCore::ReadOption(const CPSOption& option, ScalingData& scaling) const {
    const std::u16string name = option.GetName().name;
    if (name == kFitToPage.name) return m_fitToPageOffered && ReadTarget(option, scaling);
    // None leaves this at 100, so it means full size and not a missing number.
    int percentage = 100;
    if (name == kCustomSquare.name)
        percentage = GetScoredNumber(option, kScale).value_or(0);
    else if (name != kNone.name)
        return false;
    // Catches a CustomSquare without a readable Scale, which became 0 above, as well as zero and
    // negative numbers.
    if (percentage <= 0) return false;
    scaling.Type = kScalingPercentage;
    // Clamped while still an int: 70000 cast to a 16-bit WORD first would become 4464 before the
    // limits saw it.
    scaling.Percentage = static_cast<WORD>(
        std::clamp<int>(percentage, kMinScalingPercentage, kMaxScalingPercentage));
    return true;
}

bool CFeatureScalingOptionsCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    // Starts from the block already in the settings, so that members the option doesn't carry,
    // such as MinimizeMargins and Automatic, keep their values. If the option can't be read,
    // nothing is written back.
    auto scaling = ReadBlock<ScalingData>(target, kFeatureScaling);
    return ReadOption(ticket->GetOption(*GetPrintSchemaName()), scaling) &&
           WriteBlock(target, kFeatureScaling, scaling);
}

bool CFeatureScalingOptionsCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto scaling = ReadBlock<ScalingData>(source, kFeatureScaling);
    const bool isFitted = scaling.Type == kScalingFitToPage;
    // Fitting needs to be offered and needs a target with a value; a setting that isn't fitted has
    // to be a percentage. Any other Type ends here with false.
    if (isFitted ? !m_fitToPageOffered || scaling.Target.Value == 0
                 : scaling.Type != kScalingPercentage)
        return false;

    if (isFitted) {
        const CPSOption option = CPSOption::Create(*ticket, kFitToPage);
        WritePaperSizeOption(option, kTargetNames,
                             DescribePaper(GetConfigurator(), scaling.Target));
        feature.AppendChild(option);
    } else if (scaling.Percentage == 100) {
        // The counterpart of ReadOption, which turns None back into 100.
        feature.AppendChild(CPSOption::Create(*ticket, kNone));
    } else {
        const CPSOption option = CPSOption::Create(*ticket, kCustomSquare);
        // For 75 percent this writes OffsetWidth 0, OffsetHeight 0 and Scale 75.
        for (const auto& value : kSquareValues)
            AddScoredInt(option, value.property, value.property == kScale ? scaling.Percentage : 0);
        feature.AppendChild(option);
    }
    // The alignment is nested in the scaling feature. It follows from the kind of scaling alone,
    // and ReadOption doesn't take it back.
    feature.AppendChild(
        CPSFeature::CreateChoice(*ticket, kAlignment, isFitted ? kCenter : kTopLeft));
    return ticket->AppendToRoot(feature);
}

bool CFeatureScalingOptionsCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    feature.AppendChild(CPSOption::Create(*capabilities, kNone));
    const CPSOption square = CPSOption::CreateConstrained(*capabilities, kCustomSquare);
    // Here the option only names its parameters; their definitions with the ranges are added
    // further down and have to cover the same table.
    for (const auto& value : kSquareValues)
        AddScoredParameter(square, value.property, value.parameter.name);
    feature.AppendChild(square);
    if (m_fitToPageOffered) {
        const CPSOption fitted = CPSOption::CreateConstrained(*capabilities, kFitToPage);
        AddPaperSizeParameterRefs(fitted, kTargetNames, kTargetParameters);
        feature.AppendChild(fitted);
    }
    const CPSFeature alignment = CPSFeature::Create(*capabilities, kAlignment);
    for (PSKeyword name : kAlignments)
        alignment.AppendChild(CPSOption::Create(*capabilities, name));
    feature.AppendChild(alignment);
    capabilities->AppendToRoot(feature);

    for (const auto& value : kSquareValues)
        CPSParameterDef::ReplaceInteger(*capabilities, value.parameter);
    if (m_fitToPageOffered)
        WritePaperSizeParameterDefs(
            *capabilities, kTargetParameters,
            PaperSizeInfo::InitFromDevMode(GetConfigurator(),
                                           ReadBlock<PaperSizeData>(source, kFeaturePaperSize)));
    return true;
}

// --- Words ---

// Empty for a paper that can't be chosen.
std::u16string CFeatureScalingOptionsCore::DescribeTarget(const PaperSizeData& target,
                                                          IDevMode* settings) const {
    // A custom paper is looked up by value but named from the target itself, so the text shows the
    // name that the settings carry.
    if (HasModelFlag(u"CUSTOMPAPER") && FindCustomPaper(GetConfigurator(), target.Value))
        return std::u16string(FieldText(target.Name));
    CCoreArrayEx<std::int64_t> offered;
    settings->GetVisibleOptions(kFeaturePaperSize, &offered);
    if (!offered.Contains(target.Value)) return {};
    return GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeaturePaperSize),
                        target.Value);
}

std::u16string CFeatureScalingOptionsCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<ScalingData>(first, kFeatureScaling);
    const auto now = ReadBlock<ScalingData>(second, kFeatureScaling);
    // A switch of type counts as a change even when the number is the same: going from fitting
    // with a leftover 75 to a percentage of 75 gives a line with 75. Only the new state is
    // described.
    const bool hasNewType = now.Type != old.Type;
    ChangeText text;
    if (now.Type == kScalingPercentage && (hasNewType || now.Percentage != old.Percentage))
        text.Add(GetControlText(u"PercentageStatic"), Format(u"%d", now.Percentage));
    if (now.Type == kScalingFitToPage && (hasNewType || !IsSamePaper(now.Target, old.Target)))
        if (const std::u16string target = DescribeTarget(now.Target, second); !target.empty())
            text.Add(GetControlText(u"FitToPageStatic"), target);

    // The member pointer lets one lambda serve both switches. A switch that the model doesn't have
    // is passed over even if its stored values differ.
    const auto addSwitch = [&](std::u16string_view attribute, std::u16string_view control,
                               WORD ScalingData::*field) {
        if (HasModelFlag(attribute) && now.*field != old.*field)
            text.Add(GetControlText(control),
                     GetItemText(control, now.*field != 0 ? u"On" : u"Off"));
    };
    addSwitch(u"MINMARGIN", u"MinimizeMarginCheck", &ScalingData::MinimizeMargins);
    addSwitch(u"AUTOCHANGE", u"AutoSettingsCheck", &ScalingData::Automatic);
    return text.Text();
}
