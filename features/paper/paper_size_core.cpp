#include "features/paper/paper_size_core.h"

#include <limits>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "printer/change_text.h"
#include "printer/length_text.h"
#include "printer/model_records.h"
#include "printer/paper_lists.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kCustomSize = Public(u"CustomMediaSize");
constexpr PaperSizeNames kNames = {
    Private(u"PaperID"),   Public(u"MediaSizeWidth"), Public(u"MediaSizeHeight"),
    Private(u"MediaSize"), Private(u"XOffset"),       Private(u"YOffset"),
};
constexpr DWORD kWrittenParts = kWholePaperSize & ~kPaperSizeName;  // the option itself is the name

// The lengths of a custom size, and how far they can go in dots of 1/300 inch if the model doesn't
// say.
struct CustomLength {
    PSKeyword property;
    PSKeyword parameter;
    WORD PaperSizeData::*field;
    std::u16string_view minimum;
    int usualMinimum;
    std::u16string_view maximum;
    int usualMaximum;
};
constexpr CustomLength kCustomLengths[] = {
    {kNames[1], Public(u"PageMediaSizeMediaSizeWidth"), &PaperSizeData::Width, u"MINWIDTH", 254,
     u"MAXWIDTH", 3120},
    {kNames[2], Public(u"PageMediaSizeMediaSizeHeight"), &PaperSizeData::Length, u"MINHEIGHT", 254,
     u"MAXHEIGHT", 4830},
};

// Nothing for a text, and for a length that no paper can have.
std::optional<WORD> ReadLength(const CPSValue& value) {
    const LONGLONG tenths = TenthsFromMicrons(value.GetNumber().value_or(0));
    if (tenths <= 0 || tenths > std::numeric_limits<WORD>::max()) return {};
    return static_cast<WORD>(tenths);
}

}  // namespace

// --- Tickets ---

// A length that the ticket doesn't give stays. A stored paper of this size is meant where tickets
// have the driver's own names.
bool CFeaturePSizeCore::ReadCustomSize(const CPSOption& option, PaperSizeData& paper) const {
    for (const CustomLength& length : kCustomLengths) {
        const CPSScoredProperty property = option.GetScoredProperty(length.property);
        if (!property) continue;
        CPSValue value = property.GetValue();
        if (!value) value = option.GetParser().GetParameterInit(length.parameter).GetValue();
        if (!value) continue;
        const auto read = ReadLength(value);
        if (!read) return false;
        paper.*length.field = *read;
    }
    if (!IsPrivateNamespaceOff(GetConfigurator())) {
        CustomPaperList stored;
        LoadCustomPaperList(GetConfigurator(), &stored, false);
        for (const PaperSizeData* known : stored) {
            if (known->Width != paper.Width || known->Length != paper.Length) continue;
            paper = *known;
            return true;
        }
    }
    paper.Value = kFreeCustomPaper;
    SetFieldText(paper.Name, u"Custom");
    return true;
}

bool CFeaturePSizeCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    auto paper = ReadBlock<PaperSizeData>(target, kFeaturePaperSize);
    const bool isRead =
        option.GetName() == kCustomSize
            ? ReadCustomSize(option, paper)
            : StorePaperSize(ReadPaperSizeOption(GetConfigurator(), option, kNames, true), paper);
    return isRead && WriteBlock(target, kFeaturePaperSize, paper);
}

// Whether tickets know the paper by a name. A size without a value can be that of one of the
// model's papers; the record then becomes that paper.
bool CFeaturePSizeCore::IsNamedPaper(PaperSizeData& paper, IDevMode* settings) const {
    if (paper.Value == 0) return settings->CheckCustomPaperSize(&paper);
    if (paper.Value < kFreeCustomPaper || paper.Value >= kUserCustomPaper) return true;
    const ConfigElement* papers = GetProfile();
    return paper.Value != kFreeCustomPaper && papers && papers->FindItemByValue(paper.Value);
}

bool CFeaturePSizeCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    auto record = ReadBlock<PaperSizeData>(source, kFeaturePaperSize);
    const bool isNamed = IsNamedPaper(record, source);
    const PaperSizeInfo paper = PaperSizeInfo::InitFromDevMode(GetConfigurator(), record);
    const CPSOption option = isNamed ? CPSOption::Create(*ticket, paper.printSchemaName)
                                     : CPSOption::CreateConstrained(*ticket, kCustomSize);
    WritePaperSizeOption(option, kNames, paper, kWrittenParts);
    const CPSFeature feature = RecreatePSFeature(ticket);
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

void CFeaturePSizeCore::OfferPapers(const CPSFeature& feature, const ConfigElement& element) const {
    const auto offer = [&](const PaperSizeInfo& paper, std::u16string_view displayName) {
        const CPSOption option = CPSOption::CreateWithDisplayName(
            feature.GetParser(), paper.printSchemaName, displayName);
        WritePaperSizeOption(option, kNames, paper, kWrittenParts);
        feature.AppendChild(option);
    };
    for (const ConfigItem* item : element.GetItems())
        offer(PaperSizeInfo::InitFromItem(GetConfigurator(), item), LoadText(item->GetName()));
    CustomPaperList stored;
    for (bool ofDevice : {true, false}) LoadCustomPaperList(GetConfigurator(), &stored, ofDevice);
    for (const PaperSizeData* paper : stored)
        offer(PaperSizeInfo::InitFromDevMode(GetConfigurator(), *paper), FieldText(paper->Name));
}

bool CFeaturePSizeCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const ConfigElement* element = GetProfile();
    if (!element || element->GetItems().IsEmpty()) return false;
    OfferPapers(feature, *element);

    const CPSOption custom = CPSOption::CreateConstrained(*capabilities, kCustomSize);
    for (const CustomLength& length : kCustomLengths) {
        AddScoredParameter(custom, length.property, length.parameter);
        const auto limit = [&](std::u16string_view attribute, int usual) {
            return 100 * TenthsFromDots(element->GetIntAttribute(attribute, usual), false);
        };
        const int minimum = limit(length.minimum, length.usualMinimum);
        CPSParameterDef::ReplaceInteger(*capabilities,
                                        {.name = length.parameter,
                                         .defaultValue = minimum,
                                         .maxValue = limit(length.maximum, length.usualMaximum),
                                         .minValue = minimum,
                                         .unit = kUnitMicrons,
                                         .mandatory = PSMandatory::Optional});
    }
    feature.AppendChild(custom);
    return capabilities->AppendToRoot(feature);
}

// --- Words ---

std::u16string CFeaturePSizeCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<PaperSizeData>(first, kFeaturePaperSize);
    const auto now = ReadBlock<PaperSizeData>(second, kFeaturePaperSize);
    if (IsSamePaper(now, old)) return {};
    ChangeText text;
    const std::u16string_view name = FieldText(now.Name);
    if (now.Value == kFreeCustomPaper && name.empty()) return DescribeMeasures(now);
    text.Add(name);
    if (now.Value < kUserCustomPaper) return text.Text();
    // The user gave these papers their names, which needn't tell the size.
    const bool inches = now.Inch != 0;
    if (now.Width != old.Width) text.Add(LoadText(u"Width"), FormatLength(now.Width, inches));
    if (now.Length != old.Length) text.Add(LoadText(u"Lenght"), FormatLength(now.Length, inches));
    return text.Text();
}
