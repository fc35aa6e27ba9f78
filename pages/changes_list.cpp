#include "pages/changes_list.h"

#include <algorithm>

#include "interfaces/feature_core_interface.h"
#include "printer/feature_description.h"
#include "printer/feature_names.h"

std::u16string GetFeatureTitle(IConfigurator* configurator, std::u16string_view feature) {
    return CFeatureDescriptor(configurator, feature).GetDescription().text;
}

std::u16string GetFeatureLabel(IConfigurator* configurator, std::u16string_view feature) {
    return GetFeatureTitle(configurator, feature) + u": ";
}

std::optional<CChangesData> ComposeChangesData(ICompare& feature, DWORD featureId,
                                               IConfigurator* configurator, IDevMode* first,
                                               IDevMode* second) {
    const std::u16string text = feature.Compare(first, second);
    if (text.empty() || text == kChangedWithoutText) return std::nullopt;
    const LPCWSTR name = FeatureIdNameMap::GetName(featureId);
    return CChangesData{GetFeatureLabel(configurator, name), u"- " + text, featureId};
}

void UpdateChangesList(ChangesList& changes, ChangesList present) {
    const auto findIn = [](ChangesList& list, const CChangesData& row) {
        return std::ranges::find(list, row.featureId, &CChangesData::featureId);
    };
    std::erase_if(changes,
                  [&](const CChangesData& row) { return findIn(present, row) == present.end(); });
    for (CChangesData& row : present) {
        const auto known = findIn(changes, row);
        if (known == changes.end())
            changes.push_back(std::move(row));
        else
            *known = std::move(row);
    }
}
