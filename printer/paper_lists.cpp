#include "printer/paper_lists.h"

#include <algorithm>
#include <functional>

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/wide_format.h"
#include "platform/types/result_codes.h"
#include "printer/feature_names.h"
#include "printer/length_text.h"
#include "printer/printer_texts.h"

namespace {

constexpr const char16_t* kSubPath = u"UI";

LPCWSTR PaperSizeSection() {
    return FeatureIdNameMap::GetName(kFeaturePaperSize);
}

// The section of the registry store; in the printer's data it is a part of the value names.
LPCWSTR StoreSection(bool device) {
    return device ? u"PaperSizeDeviceCustom" : u"PaperSizeCustom";
}

using ReadPaper = std::function<LONG(int index, PaperSizeData* paper, DWORD size)>;

// A stored list has no count: it ends where nothing can be read.
int AppendStoredPapers(CustomPaperList* papers, bool* isCut, const ReadPaper& read) {
    for (int count = 0;; ++count) {
        auto paper = std::make_unique<PaperSizeData>();
        if (const LONG error = read(count, paper.get(), sizeof(*paper))) {
            if (isCut && error != ERROR_FILE_NOT_FOUND) *isCut = true;
            return count;
        }
        SetFieldText(paper->Name, std::u16string(FieldText(paper->Name)));
        papers->Add(std::move(paper));
    }
}

// The model's papers that can be chosen now; nothing when the settings offer none at all.
std::optional<ConfigItemList> GetOfferedPapers(IConfigurator* configurator, IDevMode* settings) {
    if (!configurator || !settings) return std::nullopt;
    CCoreArrayEx<std::int64_t> values;
    settings->GetVisibleOptions(kFeaturePaperSize, &values);
    const ConfigElement* element = configurator->GetProfile(PaperSizeSection());
    if (!element || values.IsEmpty()) return std::nullopt;
    return FilterItemsByValues(*element, values);
}

std::unique_ptr<PaperSizeData> MakePaper(IConfigurator* configurator, const ConfigItem& item) {
    const bool metric = item.GetBoolAttribute(u"METRIC");
    const auto length = [&](std::u16string_view name) {
        return static_cast<WORD>(TenthsFromDots(item.GetIntAttribute(name), metric));
    };
    auto paper = std::make_unique<PaperSizeData>();
    paper->Value = static_cast<WORD>(item.GetValue());
    paper->Width = length(u"WIDTH");
    paper->Length = length(u"HEIGHT");
    SetFieldText(paper->Name, LoadUiText(configurator, PaperSizeSection(), item.GetName()));
    return paper;
}

}  // namespace

ConfigItemList FilterItemsByValues(const ConfigElement& element, const ValueList& values) {
    ConfigItemList found;
    found.SetOwns(false);
    for (ConfigItem* item : element.GetItems())
        if (values.Contains(item->GetValue())) found.Add(item);
    return found;
}

bool BuildPaperSizeLists(IConfigurator* configurator, IDevMode* settings, CustomPaperList* papers,
                         CustomPaperList* envelopes, bool dropLarge) {
    if (!papers) return false;
    const auto offered = GetOfferedPapers(configurator, settings);
    if (!offered) return false;
    for (const ConfigItem* item : *offered) {
        if (envelopes && item->GetBoolAttribute(u"ENVELOPE"))
            envelopes->Add(MakePaper(configurator, *item));
        else if (envelopes || !dropLarge || !item->GetBoolAttribute(u"LARGE"))
            papers->Add(MakePaper(configurator, *item));
    }
    return true;
}

bool HasVisibleEnvelopes(IConfigurator* configurator, IDevMode* settings) {
    const auto offered = GetOfferedPapers(configurator, settings);
    if (!offered) return false;
    return std::any_of(offered->begin(), offered->end(),
                       [](const ConfigItem* item) { return item->GetBoolAttribute(u"ENVELOPE"); });
}

int LoadCustomPaperList(IConfigurator* configurator, CustomPaperList* papers, bool device,
                        bool* isCut) {
    CRegistryHandler store(configurator, kSubPath, 0, nullptr);
    store.SetSection(StoreSection(device));
    const int count =
        AppendStoredPapers(papers, isCut, [&](int index, PaperSizeData* paper, DWORD size) {
            return store.GetBinary(u"Data", paper, &size, index);
        });
    const bool userOnly =
        configurator && (configurator->GetCapabilityFlags() & kCapabilityLockMode);
    if (count > 0 || userOnly) return count;
    return LoadCustomPaperListFromPrinterData(configurator, papers, device, isCut);
}

int LoadCustomPaperListFromPrinterData(IConfigurator* configurator, CustomPaperList* papers,
                                       bool device, bool* isCut) {
    if (!configurator) return 0;
    CPrinterRegistryHandler store(configurator, false);
    return AppendStoredPapers(papers, isCut, [&](int index, PaperSizeData* paper, DWORD size) {
        const std::u16string name = Format(u"%s%sData%d", kSubPath, StoreSection(device), index);
        DWORD type = 0;
        DWORD needed = 0;
        return static_cast<LONG>(store.GetData(name.c_str(), &type, paper, size, &needed));
    });
}

std::optional<PaperSizeData> FindCustomPaper(IConfigurator* configurator, WORD value) {
    for (const bool device : {true, false}) {
        CustomPaperList papers;
        LoadCustomPaperList(configurator, &papers, device);
        for (const PaperSizeData* paper : papers)
            if (paper->Value == value) return *paper;
    }
    return std::nullopt;
}

std::u16string DescribeMeasures(const PaperSizeData& paper) {
    const bool inches = paper.Inch != 0;
    return Format(u"%s x %s %s", FormatLength(paper.Width, inches),
                  FormatLength(paper.Length, inches), inches ? u"in" : u"mm");
}

CustomPaperLimits GetCustomPaperLimits(const ConfigElement* element, const ConfigItem* item) {
    const auto limit = [&](std::u16string_view name, int usual) {
        const int ofElement = element ? element->GetIntAttribute(name, usual) : usual;
        return item ? item->GetIntAttribute(name, ofElement) : ofElement;
    };
    return {limit(u"MINWIDTH", 254), limit(u"MAXWIDTH", 3120), limit(u"MINHEIGHT", 254),
            limit(u"MAXHEIGHT", 4830)};
}
