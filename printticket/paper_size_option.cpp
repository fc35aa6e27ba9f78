#include "printticket/paper_size_option.h"

#include <algorithm>
#include <limits>

#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/feature_names.h"
#include "printer/paper_lists.h"
#include "printticket/keyword_map.h"
#include "printticket/option_name.h"
#include "printticket/scored_values.h"

namespace {

constexpr SHORT kUsualMargin = 50;  // dots of 1/300 inch
constexpr DWORD kLongestName = 64;

// Tickets can hold any number; dots end at 2.77 m.
int DotsFromMicrons(int microns) {
    constexpr LONGLONG kLimit = TenthsFromDots(std::numeric_limits<SHORT>::max(), false);
    const LONGLONG tenths = std::clamp(TenthsFromMicrons(microns), -kLimit, kLimit);
    return DotsFromTenths(static_cast<int>(tenths));
}

SIZE SizeOf(const PaperGeometry& geometry) {
    return {TenthsFromDots(geometry.Width, geometry.Metric),
            TenthsFromDots(geometry.Height, geometry.Metric)};
}

// Metric papers have whole millimetres.
LONG LengthFromMicrons(int microns, bool metric) {
    const auto tenths = static_cast<LONG>(TenthsFromMicrons(microns));
    return metric ? (tenths + 5) / 10 * 10 : tenths;
}

// Names that people gave to their papers can hold anything.
std::u16string GetCustomName(std::u16string_view name) {
    return EscapeToNCName(name, true);
}

PaperGeometry ReadPaperGeometry(const ConfigItem& item) {
    const auto read = [&](std::u16string_view name, int missing) {
        return static_cast<SHORT>(item.GetIntAttribute(name, missing));
    };
    PaperGeometry geometry = {};
    geometry.Left = read(u"LEFT", kUsualMargin);
    geometry.Top = read(u"TOP", kUsualMargin);
    geometry.Right = read(u"RIGHT", geometry.Left);
    geometry.Bottom = read(u"BOTTOM", geometry.Top);
    geometry.StartX = read(u"STARTPOSX", 0);
    geometry.StartY = read(u"STARTPOSY", 0);
    geometry.Width = read(u"WIDTH", 0);
    geometry.Height = read(u"HEIGHT", 0);
    SetFieldText(geometry.Name, item.GetDisplayName());
    geometry.Metric = item.GetBoolAttribute(u"METRIC");
    return geometry;
}

PaperSizeInfo DescribeModelPaper(IConfigurator* configurator, WORD value) {
    if (!configurator) return {};
    return PaperSizeInfo::InitFromItem(
        configurator, configurator->FindItem(kFeaturePaperSize, u"VALUE=%d", value));
}

PaperSizeInfo DescribeCustomPaper(const PaperSizeData& paper) {
    PaperSizeInfo info;
    info.value = paper.Value;
    info.geometry.Left = info.geometry.Right = kUsualMargin;
    info.geometry.Top = info.geometry.Bottom = kUsualMargin;
    info.size = {paper.Width, paper.Length};
    SetFieldText(info.geometry.Name, FieldText(paper.Name));
    info.printSchemaName.name = GetCustomName(FieldText(paper.Name));
    info.valid = true;
    return info;
}

std::optional<PaperSizeInfo> FindCustomPaperByName(IConfigurator* configurator,
                                                   std::u16string_view name) {
    for (bool device : {true, false}) {
        CustomPaperList papers;
        LoadCustomPaperList(configurator, &papers, device);
        for (const PaperSizeData* paper : papers)
            if (FieldText(paper->Name) == name || GetCustomName(FieldText(paper->Name)) == name)
                return DescribeCustomPaper(*paper);
    }
    return {};
}

const ConfigItem* FindItemByName(IConfigurator* configurator, std::u16string_view name) {
    const ConfigElement* element = configurator->GetFeatureNode(kFeaturePaperSize);
    if (!element) return nullptr;
    const bool digitPrefix = !IsPrivateNamespaceOff(configurator);
    for (const ConfigItem* item : element->GetItems())
        if (GetPrintSchemaNameText(item, digitPrefix) == name) return item;
    return nullptr;
}

// The paper that an option's name stands for.
PaperSizeInfo ResolveName(IConfigurator* configurator, const PrintSchemaName& name) {
    if (!configurator || name.name.empty()) return {};
    const CDMOptionConverter* converter = CPSMap::GetConverter(kFeaturePaperSize);
    if (const int value = converter->GetValue(name))
        return DescribeModelPaper(configurator, static_cast<WORD>(value));
    if (!name.isPrivate) return {};
    if (const ConfigItem* item = FindItemByName(configurator, name.name))
        return PaperSizeInfo::InitFromItem(configurator, item);
    return FindCustomPaperByName(configurator, name.name).value_or(PaperSizeInfo());
}

}  // namespace

PaperSizeInfo PaperSizeInfo::InitFromItem(IConfigurator* configurator, const ConfigItem* item) {
    PaperSizeInfo info;
    if (!item) return info;
    info.value = static_cast<WORD>(item->GetValue());
    const auto name =
        FindOptionName(kFeaturePaperSize, info.value, item, !IsPrivateNamespaceOff(configurator));
    // Models give papers no prefix: their names are the driver's own.
    info.printSchemaName = {name->name, name->isModelName || name->isPrivate};
    info.geometry = ReadPaperGeometry(*item);
    info.size = SizeOf(info.geometry);
    info.offsetX = info.geometry.Left;
    info.offsetY = info.geometry.Top;
    info.valid = true;
    return info;
}

PaperSizeInfo PaperSizeInfo::InitFromValue(IConfigurator* configurator, WORD value) {
    PaperSizeInfo info = DescribeModelPaper(configurator, value);
    if (info.valid || !configurator || !configurator->GetPaperGeometry(value, &info.geometry))
        return info;
    info.value = value;
    info.geometry.Metric = false;
    info.size = SizeOf(info.geometry);
    info.printSchemaName.name = GetCustomName(FieldText(info.geometry.Name));
    info.offsetX = info.geometry.Left;
    info.offsetY = info.geometry.Top;
    info.valid = true;
    return info;
}

PaperSizeInfo PaperSizeInfo::InitFromDevMode(IConfigurator* configurator,
                                             const PaperSizeData& paper) {
    PaperSizeInfo info = DescribeModelPaper(configurator, paper.Value);
    return info.valid ? info : DescribeCustomPaper(paper);
}

SIZE PaperSizeInfo::GetSizeInMicrons() const {
    return {size.cx * 100, size.cy * 100};
}

std::u16string PaperSizeInfo::GetName() const {
    return std::u16string(FieldText(geometry.Name));
}

PaperSizeInfo ReadPaperSizeOption(IConfigurator* configurator, const CPSOption& option,
                                  const PaperSizeNames& names, bool resolveName) {
    PaperSizeInfo info;
    if (resolveName) info = ResolveName(configurator, option.GetName());
    bool isModelPaper = info.valid;
    const WORD value = GetScoredNumber<WORD>(option, names[0]).value_or(WORD{0});
    if (value != 0 && value != info.value) {
        // Papers can share a name, and options without one are known by the value alone.
        const PaperSizeInfo other = DescribeModelPaper(configurator, value);
        // A standard paper that the printer lacks is passed over, with its measures.
        if (!other.valid && value < kFreeCustomPaper) return info;
        if (other.valid) info = other;
        isModelPaper = other.valid;
        info.value = value;
    }
    if (info.value == 0) return info;

    PaperGeometry& geometry = info.geometry;
    if (const auto width = GetScoredNumber(option, names[1]))
        info.size.cx = LengthFromMicrons(*width, geometry.Metric);
    if (const auto height = GetScoredNumber(option, names[2]))
        info.size.cy = LengthFromMicrons(*height, geometry.Metric);
    if (const auto x = GetScoredNumber(option, names[4])) info.offsetX = DotsFromMicrons(*x);
    if (const auto y = GetScoredNumber(option, names[5])) info.offsetY = DotsFromMicrons(*y);
    if (const auto name = GetScoredText(option, names[3])) {
        if (name->find(u':') == name->npos) {
            info.printSchemaName.name = *name;
        } else {
            info.printSchemaName = option.GetParser().SplitName(*name);
            if (!isModelPaper)
                SetFieldText(geometry.Name, UnescapeNCName(info.printSchemaName.name));
        }
    }
    info.valid = true;
    return info;
}

void WritePaperSizeOption(const CPSOption& option, const PaperSizeNames& names,
                          const PaperSizeInfo& paper, DWORD parts) {
    const SIZE size = paper.GetSizeInMicrons();
    if (parts & kPaperSizeID) AddScoredInt(option, names[0], paper.value);
    if (parts & kPaperSizeWidth) AddScoredInt(option, names[1], size.cx);
    if (parts & kPaperSizeHeight) AddScoredInt(option, names[2], size.cy);
    if (parts & kPaperSizeName)
        AddScoredText(option, names[3], option.GetParser().QualifyName(paper.printSchemaName));
    if (parts & kPaperSizeOffsetX) AddScoredInt(option, names[4], MicronsFromDots(paper.offsetX));
    if (parts & kPaperSizeOffsetY) AddScoredInt(option, names[5], MicronsFromDots(paper.offsetY));
}

void AddPaperSizeParameterRefs(const CPSOption& option, const PaperSizeNames& names,
                               const PaperSizeNames& parameters, DWORD parts) {
    for (std::size_t i = 0; i < names.size(); ++i)
        if (parts & (1u << i)) AddScoredParameter(option, names[i], parameters[i]);
}

void WritePaperSizeParameterDefs(CPSParser& capabilities, const PaperSizeNames& parameters,
                                 const PaperSizeInfo& paper, DWORD parts) {
    const auto replace = [&](int index, int defaultValue, std::u16string_view unit) {
        if (parts & (1u << index))
            CPSParameterDef::ReplaceInteger(capabilities,
                                            {.name = parameters[index],
                                             .defaultValue = defaultValue,
                                             .maxValue = std::numeric_limits<int>::max(),
                                             .minValue = 1,
                                             .unit = unit});
    };
    const SIZE size = paper.GetSizeInMicrons();
    replace(0, paper.value, kUnitID);
    replace(1, size.cx, kUnitMicrons);
    replace(2, size.cy, kUnitMicrons);
    if (parts & kPaperSizeName)
        CPSParameterDef::ReplaceString(capabilities, {.name = parameters[3],
                                                      .defaultValue = paper.printSchemaName.name,
                                                      .maxLength = kLongestName});
    replace(4, MicronsFromDots(paper.offsetX), kUnitMicrons);
    replace(5, MicronsFromDots(paper.offsetY), kUnitMicrons);
}

bool StorePaperSize(const PaperSizeInfo& paper, PaperSizeData& record) {
    const SIZE size = paper.GetSize();
    const auto isLength = [](LONG tenths) { return tenths > 0 && std::in_range<WORD>(tenths); };
    if (paper.value == 0 || !isLength(size.cx) || !isLength(size.cy)) return false;
    record.Value = paper.value;
    record.Length = static_cast<WORD>(size.cy);
    record.Width = static_cast<WORD>(size.cx);
    SetFieldText(record.Name, FieldText(paper.geometry.Name));
    return true;
}

bool IsSamePaper(const PaperSizeData& a, const PaperSizeData& b) {
    return a.Value == b.Value && a.Width == b.Width && a.Length == b.Length &&
           FieldText(a.Name) == FieldText(b.Name);
}
