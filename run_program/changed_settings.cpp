#include "run_program/changed_settings.h"

#include <memory>

#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/feature_core_interface.h"
#include "interfaces/feature_ids.h"
#include "platform/text/wide_format.h"
#include "printer/feature_description.h"
#include "printer/feature_names.h"
#include "printer/model_list.h"

namespace {

// Second ids of settings that have a first one.
bool IsSecondId(DWORD id) {
    return id == kFeatureStapler2 || id == kFeatureHolePunching2 ||
           id == kFeatureAdminJobAccounting;
}

std::u16string GetLabel(IConfigurator* configurator, DWORD id) {
    const CFeatureDescriptor feature(configurator, FeatureIdNameMap::GetName(id));
    return feature.LoadText(feature.GetName());
}

// Of a universal queue; only pages can compare it.
std::u16string DescribeModel(IConfigurator* configurator, const std::u16string& model) {
    XldModelList models;
    LoadXldModelList(configurator, &models);
    const std::u16string& name = models[model].DrvName;
    return GetLabel(configurator, kFeatureXLDPrinterModel) + u": " + (name.empty() ? model : name);
}

}  // namespace

std::vector<ChangedSetting> ListChanges(IConfigurator* configurator, IDevMode* before,
                                        IDevMode* after) {
    std::vector<ChangedSetting> changes;
    const std::u16string model = GetModelFromDevMode(after);
    if (model != GetModelFromDevMode(before))
        changes.push_back({kFeatureXLDPrinterModel, DescribeModel(configurator, model)});
    for (DWORD id = 1; id <= kLastSettingId; ++id) {
        // A printer has one of print hold and print mode; both read the same block.
        if (IsSecondId(id) || !configurator->GetFeatureNode(id)) continue;
        const std::unique_ptr<IFeatureCore> core = CreateFeatureCore(configurator, id);
        if (!core) continue;
        const std::u16string words = core->Compare(before, after);
        if (words.empty() || words == kChangedWithoutText) continue;
        changes.push_back({id, GetLabel(configurator, id) + u": " + words});
    }
    return changes;
}

std::u16string DescribeBlock(DWORD id, IDevMode* settings) {
    const std::unique_ptr<IDevMode> copy(settings->Clone(settings, kPlainCopy));
    ClearSecretFields(copy.get());
    std::u16string text = FeatureIdNameMap::GetName(id);
    for (const BYTE byte : ReadFeatureBlock(id, copy.get())) text += Format(u" %02x", byte);
    return text;
}
