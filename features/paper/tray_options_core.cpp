#include "features/paper/tray_options_core.h"

#include <algorithm>
#include <limits>

#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/media_option.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"

namespace {

constexpr std::size_t kEntrySize = sizeof(AdvancedTrayOptionEntry);
// The settings keep the length of the list in a word.
constexpr std::size_t kMostEntries = std::numeric_limits<WORD>::max() / kEntrySize;

constexpr PSKeyword kSource = Private(u"MediaSourceID");
constexpr PSKeyword kFeed = Private(u"ShortEdgeFeed");
constexpr std::u16string_view kOn = u"On";

constexpr PaperSizeNames kSizeNames = {Private(u"MediaSizeID"), {}, {}, Private(u"MediaSize")};
constexpr MediaNames kTypeNames = {Private(u"MediaTypeID"), Private(u"MediaType")};
constexpr DWORD kSizeParts = kPaperSizeID | kPaperSizeName;

// In capabilities: what all trays refer to.
constexpr PaperSizeNames kSizeParameters = {
    Private(u"JobAdvancedTrayOptionsMediaSizeID"),
    {},
    {},
    Private(u"JobAdvancedTrayOptionsMediaSize"),
};
constexpr MediaNames kTypeParameters = {Private(u"JobAdvancedTrayOptionsMediaTypeID"),
                                        Private(u"JobAdvancedTrayOptionsMediaType")};
constexpr PSTextParameter kFeedParameter = {.name = Private(u"JobAdvancedTrayOptionsShortEdgeFeed"),
                                            .defaultValue = u"Off",
                                            .maxLength = 10};

auto Find(const TrayOptions& trays, WORD source) {
    return std::ranges::find(trays, source, &AdvancedTrayOptionEntry::Source);
}

std::u16string DescribePaper(IConfigurator* configurator, CapabilityType feature, WORD value,
                             const std::u16string& any) {
    if (value == kAnyPaper) return any;
    return GetValueText(configurator, FeatureIdNameMap::GetName(feature), value);
}

// An option that names no tray has an empty entry.
AdvancedTrayOptionEntry ReadTray(const CPSOption& option) {
    const std::optional<WORD> source = GetScoredNumber<WORD>(option, kSource);
    if (!source) return {};
    return {*source, GetScoredNumber<WORD>(option, kSizeNames[0]).value_or(kAnyPaper),
            GetScoredNumber<WORD>(option, kTypeNames[0]).value_or(kAnyPaper),
            GetScoredText(option, kFeed) == kOn};
}

}  // namespace

// --- The list in the settings ---

TrayOptions ReadTrayOptions(IDevMode* settings) {
    const DWORD size = settings->GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0);
    TrayOptions trays(size / kEntrySize + 1);
    settings->GetFeatureData(kFeatureAdvancedTrayOptions, trays.data(), size);
    trays.resize(size / kEntrySize);
    return trays;
}

bool WriteTrayOptions(IDevMode* settings, const TrayOptions& trays) {
    const DWORD size = static_cast<DWORD>(trays.size() * kEntrySize);
    return settings->SetFeatureData(kFeatureAdvancedTrayOptions, trays.data(), size) == size;
}

AdvancedTrayOptionEntry FindTray(const TrayOptions& trays, WORD source) {
    const auto found = Find(trays, source);
    return found == trays.end() ? AdvancedTrayOptionEntry{source, kAnyPaper, kAnyPaper, 0} : *found;
}

// --- Tickets ---

bool CFeatureAdvancedTrayOptionsCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                  IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    if (!feature) return false;
    TrayOptions trays;
    for (CPSOption option = feature.GetOption(); option && trays.size() < kMostEntries;
         option = option.GetNextOption())
        trays.push_back(ReadTray(option));
    return WriteTrayOptions(target, trays);
}

bool CFeatureAdvancedTrayOptionsCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                  CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    for (const AdvancedTrayOptionEntry& tray : ReadTrayOptions(source)) {
        const MediaOptionInfo name = GetPaperSourceInfo(GetConfigurator(), tray.Source);
        if (!name.valid) continue;
        const CPSOption option = CPSOption::Create(*ticket, name.printSchemaName);
        AddScoredInt(option, kSource, tray.Source);
        const PaperSizeInfo size = PaperSizeInfo::InitFromValue(GetConfigurator(), tray.Size);
        if (size.valid) WritePaperSizeOption(option, kSizeNames, size, kSizeParts);
        const MediaOptionInfo type = GetPaperTypeInfo(GetConfigurator(), tray.Type);
        if (type.valid) WriteMediaOption(option, kTypeNames, type);
        if (tray.ShortEdgeFeed != 0) AddScoredText(option, kFeed, kOn);
        feature.AppendChild(option);
    }
    // A feature without an option is no valid one.
    return !feature.GetOption() || ticket->AppendToRoot(feature);
}

// --- Capabilities ---

bool CFeatureAdvancedTrayOptionsCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const PSKeyword name = *GetPrintSchemaName();
    capabilities->GetFeature(name).Remove();
    const ConfigElement* sources = GetConfigurator()->GetFeatureNode(kFeaturePaperSource);
    if (!sources) return false;
    const CPSFeature feature = CPSFeature::Create(*capabilities, name, GetName());
    feature.AppendChild(CPSProperty::Create(*capabilities, PSChoice::PickMany));
    for (const ConfigItem* item : sources->GetItems()) {
        const MediaOptionInfo source = GetPaperSourceInfo(item);
        const CPSOption option =
            CPSOption::CreateConstrained(*capabilities, source.printSchemaName);
        AddScoredInt(option, kSource, source.value);
        AddPaperSizeParameterRefs(option, kSizeNames, kSizeParameters, kSizeParts);
        AddMediaParameterRefs(option, kTypeNames, kTypeParameters);
        AddScoredParameter(option, kFeed, kFeedParameter.name);
        feature.AppendChild(option);
    }
    capabilities->AppendToRoot(feature);

    // What nobody has fixed is the default.
    PaperSizeInfo anySize;
    anySize.value = kAnyPaper;
    WritePaperSizeParameterDefs(*capabilities, kSizeParameters, anySize, kSizeParts);
    MediaOptionInfo anyType;
    anyType.value = kAnyPaper;
    WritePaperTypeParameterDefs(*capabilities, kTypeParameters, anyType);
    CPSParameterDef::ReplaceString(*capabilities, kFeedParameter);
    return true;
}

// --- Words ---

std::u16string GetPaperSourceText(IConfigurator* configurator, WORD source) {
    return GetValueText(configurator, FeatureIdNameMap::GetName(kFeaturePaperSource), source);
}

std::u16string GetPaperSizeText(IConfigurator* configurator, WORD size, const std::u16string& any) {
    return DescribePaper(configurator, kFeaturePaperSize, size, any);
}

std::u16string GetPaperTypeText(IConfigurator* configurator, WORD type, const std::u16string& any) {
    return DescribePaper(configurator, kFeaturePaperType, type, any);
}

// "Tray: Tray 2, Paper size: A4"; empty when both say the same.
std::u16string CFeatureAdvancedTrayOptionsCore::DescribeChange(
    const AdvancedTrayOptionEntry& old, const AdvancedTrayOptionEntry& now) const {
    constexpr std::u16string_view kList = u"AdvancedTrayOptionsTrayInfoList";
    IConfigurator* configurator = GetConfigurator();
    const bool isFed = now.ShortEdgeFeed != 0;
    const bool hasOtherFeed = isFed != (old.ShortEdgeFeed != 0);
    if (now.Size == old.Size && now.Type == old.Type && !hasOtherFeed) return {};

    ChangeText text;
    text.Add(GetItemText(kList, u"PaperSource"), GetPaperSourceText(configurator, now.Source));
    if (now.Size != old.Size)
        text.Add(GetItemText(kList, u"PaperSize"),
                 GetPaperSizeText(configurator, now.Size,
                                  GetItemText(u"AdvancedTrayOptionsTrayOptionsPSCombo", u"PSAny")));
    if (now.Type != old.Type)
        text.Add(GetItemText(kList, u"PaperType"),
                 GetPaperTypeText(configurator, now.Type,
                                  GetItemText(u"AdvancedTrayOptionsTrayOptionsPTCombo", u"PTAny")));
    if (hasOtherFeed)
        text.Add(GetControlText(u"AdvancedTrayOptionsTrayOptionsFeedCheck"), GetOnOffText(isFed));
    return text.Text();
}

std::u16string CFeatureAdvancedTrayOptionsCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const TrayOptions before = ReadTrayOptions(first);
    const TrayOptions after = ReadTrayOptions(second);
    std::u16string words;
    const auto add = [&](const AdvancedTrayOptionEntry& old, const AdvancedTrayOptionEntry& now) {
        const std::u16string change = DescribeChange(old, now);
        if (!words.empty() && !change.empty()) words += u"    ";
        words += change;
    };
    for (const AdvancedTrayOptionEntry& tray : before) add(tray, FindTray(after, tray.Source));
    for (const AdvancedTrayOptionEntry& tray : after)
        if (Find(before, tray.Source) == before.end()) add(FindTray(before, tray.Source), tray);
    return words;
}
