// Booklets in documents: the binding, and what belongs to it.
#include <algorithm>

#include "blocks/block_access.h"
#include "features/layout/layout_options_core.h"
#include "printticket/keyword_map.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

// Bindings are finishings of a booklet, and this one for all other layouts.
constexpr int kNoBooklet = 255;
// How the bindings of booklets begin that the application has laid out.
constexpr std::u16string_view kPreformatted = u"PreFormatted";

constexpr PSKeyword kGutter = Public(u"BindingGutter");
constexpr PSKeyword kGutterParameter = Public(u"DocumentBindingGutter");
constexpr PSKeyword kFoldMethod = Private(u"DocumentFoldMethod");
constexpr PSKeyword kSheetsPerSet = Private(u"SheetsPerSet");
constexpr PSKeyword kSheetsPerSetParameter = Private(u"DocumentFoldMethodSheetsPerSet");
constexpr PSKeyword kNonReduced = Private(u"DocumentNoneReducedBooklet");
constexpr PSKeyword kRightBinding = Private(u"DocumentPassingRightPage");

constexpr DMOption kFoldMethods[] = {
    {kFoldAllAtOnce, Private(u"AllAtOnce")},
    {kFoldInSets, Private(u"DivideInToSets")},
};
constexpr DMOptionMap kFolds(kFoldMethods);

constexpr int kMaxGutter = 65536;  // microns

const CDMOptionConverter& Bindings() {
    return *CPSMap::GetConverter(kFeatureLayoutOptions);
}

PrintSchemaName PreformattedName(PSKeyword binding) {
    return {std::u16string(kPreformatted).append(binding.name), true};
}

// What a binding stands for; nothing for an unknown one.
struct BindingChoice {
    int value;
    bool isPreformatted;
};

std::optional<BindingChoice> FindBinding(PrintSchemaName name) {
    const bool isPreformatted = name.isPrivate && name.name.starts_with(kPreformatted);
    if (isPreformatted) name.name.erase(0, kPreformatted.size());
    int index = Bindings().IndexOf(name);
    if (index < 0 && isPreformatted) index = Bindings().IndexOf(Public(name.name));
    if (index < 0) return {};
    return BindingChoice{Bindings()[index].value, isPreformatted};
}

void ReadFoldMethod(const CPSOption& option, LayoutOptionsData& layout) {
    const int index = kFolds.IndexOf(option.GetName());
    if (!option || index < 0) return;
    layout.FoldMethod = static_cast<WORD>(kFolds[index].value);
    if (layout.FoldMethod != kFoldInSets) return;
    if (const auto sheets = GetScoredNumber(option, kSheetsPerSet))
        layout.SheetsPerSet = static_cast<WORD>(std::clamp<LONGLONG>(*sheets, 1, kMaxSheetsPerSet));
}

// What a booklet doesn't ask for is off. An option of another namespace says nothing of it.
WORD ReadDetail(const CPSFeature& detail, WORD stored) {
    if (!detail.GetOption()) return 0;
    const std::optional<bool> isOn = ReadSwitch(detail);
    return isOn ? WORD{*isOn} : stored;
}

CPSFeature CreateFoldMethod(CPSParser& ticket, const LayoutOptionsData& layout) {
    const CPSFeature feature = CPSFeature::Create(ticket, kFoldMethod);
    const CPSOption option = CPSOption::Create(ticket, kFolds.GetOption(layout.FoldMethod));
    if (layout.FoldMethod == kFoldInSets) AddScoredInt(option, kSheetsPerSet, layout.SheetsPerSet);
    feature.AppendChild(option);
    return feature;
}

CPSFeature OfferFoldMethods(CPSParser& capabilities) {
    const CPSFeature feature = CPSFeature::Create(capabilities, kFoldMethod);
    for (const DMOption& method : kFolds) {
        const CPSOption option = CPSOption::CreateConstrained(capabilities, method.keyword);
        if (method.value == kFoldInSets)
            AddScoredParameter(option, kSheetsPerSet, kSheetsPerSetParameter);
        feature.AppendChild(option);
    }
    return feature;
}

}  // namespace

bool CFeatureLayoutOptionsCore::ConvertBookletPTToDM(CPSParser& ticket, LayoutOptionsData& layout,
                                                     IDevMode* target) const {
    const CPSFeature feature = ticket.GetFeature(*GetPrintSchemaName());
    const CPSOption option = feature.GetOption();
    if (!option) return false;
    const auto binding = FindBinding(option.GetName());
    if (!binding || binding->value == kNoBooklet) return true;

    layout.Type = binding->isPreformatted ? kLayoutPreformattedBooklet : kLayoutBooklet;
    if (m_flags.hasGutter)
        if (const auto microns = GetScoredNumber(option, kGutter))
            layout.Gutter = static_cast<WORD>(
                std::clamp<LONGLONG>(TenthsFromMicrons(*microns), 0, m_flags.widestGutter));
    if (m_flags.hasBookletFinishing)
        WriteBlock(target, kFeatureBookletFinishing, static_cast<WORD>(binding->value));
    if (m_flags.foldMethodAvailable)
        ReadFoldMethod(feature.GetSubFeature(kFoldMethod).GetOption(), layout);
    if (m_flags.nonReducedBooklet)
        layout.NonReducedBooklet =
            ReadDetail(feature.GetSubFeature(kNonReduced), layout.NonReducedBooklet);
    if (m_flags.rtlBookshelf)
        layout.PassRightPage =
            ReadDetail(feature.GetSubFeature(kRightBinding), layout.PassRightPage);
    return true;
}

bool CFeatureLayoutOptionsCore::ConvertBookletDMToPT(const LayoutOptionsData& layout,
                                                     CPSParser& ticket, IDevMode* source) const {
    const CPSFeature feature = RecreatePSFeature(&ticket);
    if (!IsBooklet(layout)) {
        feature.AppendChild(CPSOption::Create(ticket, Bindings().GetOption(kNoBooklet)));
        return ticket.AppendToRoot(feature);
    }

    const WORD finishing =
        m_flags.hasBookletFinishing ? ReadBlock<WORD>(source, kFeatureBookletFinishing) : 0;
    const PSKeyword binding = Bindings().GetOption(KnownBookletFinishing(finishing));
    if (layout.Type == kLayoutPreformattedBooklet) {
        feature.AppendChild(CPSOption::Create(ticket, PreformattedName(binding)));
        return ticket.AppendToRoot(feature);
    }

    const CPSOption option = CPSOption::Create(ticket, binding);
    if (m_flags.hasGutter) AddScoredInt(option, kGutter, layout.Gutter * 100);
    feature.AppendChild(option);
    if (m_flags.foldMethodAvailable) feature.AppendChild(CreateFoldMethod(ticket, layout));
    if (m_flags.nonReducedBooklet)
        feature.AppendChild(CreateSwitch(ticket, kNonReduced, layout.NonReducedBooklet != 0));
    if (m_flags.rtlBookshelf)
        feature.AppendChild(CreateSwitch(ticket, kRightBinding, layout.PassRightPage != 0));
    return ticket.AppendToRoot(feature);
}

bool CFeatureLayoutOptionsCore::GetBookletPC(CPSParser& capabilities) const {
    const CPSFeature feature = capabilities.RecreateOffer(*GetPrintSchemaName());
    for (const DMOption& binding : Bindings()) {
        const bool isBooklet = binding.value != kNoBooklet;
        if (!isBooklet && !m_flags.hasBookletFinishing) continue;
        const CPSOption option = CPSOption::CreateConstrained(capabilities, binding.keyword);
        if (isBooklet && m_flags.hasGutter) AddScoredParameter(option, kGutter, kGutterParameter);
        feature.AppendChild(option);
    }
    if (m_flags.preformattedBooklet)
        for (const DMOption& binding : Bindings())
            if (binding.value != kNoBooklet)
                feature.OfferOptions({PreformattedName(binding.keyword)});
    if (m_flags.foldMethodAvailable) feature.AppendChild(OfferFoldMethods(capabilities));
    if (m_flags.nonReducedBooklet)
        feature.AppendChild(CreateSwitchOffer(capabilities, kNonReduced));
    if (m_flags.rtlBookshelf) feature.AppendChild(CreateSwitchOffer(capabilities, kRightBinding));
    capabilities.AppendToRoot(feature);

    if (m_flags.hasGutter)
        CPSParameterDef::ReplaceInteger(capabilities, {.name = kGutterParameter,
                                                       .defaultValue = 0,
                                                       .maxValue = kMaxGutter,
                                                       .minValue = 0,
                                                       .unit = kUnitMicrons});
    if (m_flags.foldMethodAvailable)
        CPSParameterDef::ReplaceInteger(capabilities, {.name = kSheetsPerSetParameter,
                                                       .defaultValue = 1,
                                                       .maxValue = kMaxSheetsPerSet,
                                                       .minValue = 1,
                                                       .unit = kUnitCopies});
    return true;
}
