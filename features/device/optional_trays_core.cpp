#include "features/device/optional_trays_core.h"

#include "blocks/block_access.h"
#include "blocks/device_blocks.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/ps_nodes.h"

namespace {

constexpr PSKeyword kNoTray = Private(u"None");

static_assert(std::size(kOptionalTrayFeatures) == kOptionalTrays);

PrintSchemaName NameOfItem(IConfigurator* configurator, const ConfigItem* item) {
    return {GetPrintSchemaNameText(item, !IsPrivateNamespaceOff(configurator)), true};
}

PrintSchemaName NameOfTray(const OptionalTray& tray) {
    return {std::u16string(u"Document") + FeatureIdNameMap::GetName(tray.feature), true};
}

// The trays behind the first one stand within its feature.
template <class Function>
void ForEachFurtherTray(IConfigurator* configurator, Function function) {
    for (int i = 1; i < kOptionalTrays; ++i)
        if (const ConfigElement* element =
                GetModelElement(configurator, kOptionalTrayFeatures[i].feature))
            function(i, *element, NameOfTray(kOptionalTrayFeatures[i]));
}

// By the name that tickets get from here, else by the item's own. 0 for an option that no item has.
WORD ReadTray(IConfigurator* configurator, const ConfigElement& element, const CPSOption& option) {
    if (!option) return 0;
    const PrintSchemaName name = option.GetName();
    for (const ConfigItem* item : element.GetItems())
        if (NameOfItem(configurator, item) == name) return static_cast<WORD>(item->GetValue());
    if (!name.isPrivate) return 0;
    const ConfigItem* item = element.FindItemByName(UnescapePrintSchemaName(name.name));
    return item ? static_cast<WORD>(item->GetValue()) : WORD{0};
}

}  // namespace

bool CFeatureOptionalTrayCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetProfile()) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption first = feature.GetOption();
    if (!first || !first.GetName().isPrivate || first.GetName().name.empty()) return false;
    OptionalTrayData installed{};
    installed.Trays[0] = ReadTray(GetConfigurator(), *GetProfile(), first);
    ForEachFurtherTray(
        GetConfigurator(), [&](int tray, const ConfigElement& element, PSKeyword name) {
            installed.Trays[tray] =
                ReadTray(GetConfigurator(), element, feature.GetSubFeature(name).GetOption());
        });
    return WriteBlock(target, GetFeatureId(), installed);
}

bool CFeatureOptionalTrayCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetProfile()) return false;
    const auto installed = ReadBlock<OptionalTrayData>(source, GetFeatureId());
    const ConfigItem* first = GetProfile()->FindItemByValue(installed.Trays[0]);
    if (!first) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    feature.AppendChild(CPSOption::Create(*ticket, NameOfItem(GetConfigurator(), first)));
    ForEachFurtherTray(
        GetConfigurator(), [&](int tray, const ConfigElement& element, PSKeyword name) {
            const ConfigItem* item = element.FindItemByValue(installed.Trays[tray]);
            const PrintSchemaName option = NameOfItem(GetConfigurator(), item);
            feature.AppendChild(
                CPSFeature::CreateChoice(*ticket, name, item ? PSKeyword(option) : kNoTray));
        });
    return ticket->AppendToRoot(feature);
}

bool CFeatureOptionalTrayCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities || !GetProfile()) return false;
    const auto offerItems = [&](const CPSFeature& feature, const ConfigElement& element) {
        for (const ConfigItem* item : element.GetItems())
            feature.OfferOptions({NameOfItem(GetConfigurator(), item)});
    };
    const CPSFeature feature = RecreatePSOffer(capabilities);
    offerItems(feature, *GetProfile());
    ForEachFurtherTray(GetConfigurator(), [&](int, const ConfigElement& element, PSKeyword name) {
        const CPSFeature tray = capabilities->RecreateOffer(name);
        tray.OfferOptions({kNoTray});
        offerItems(tray, element);
        feature.AppendChild(tray);
    });
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureOptionalTrayCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<OptionalTrayData>(first, GetFeatureId());
    const auto now = ReadBlock<OptionalTrayData>(second, GetFeatureId());
    ChangeText text;
    if (now.Trays[0] != old.Trays[0] && IsOffered(second, now.Trays[0]))
        text.Add(DescribeValue(now.Trays[0]));
    ForEachFurtherTray(GetConfigurator(), [&](int tray, const ConfigElement&, PSKeyword) {
        const auto& [feature, caption, list] = kOptionalTrayFeatures[tray];
        if (now.Trays[tray] == old.Trays[tray]) return;
        const std::u16string value =
            GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(feature), now.Trays[tray]);
        text.Add(GetControlText(caption), value.empty() ? DescribeMissingValue() : value);
    });
    return text.Text();
}
