#include "printer/eco_options.h"

#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"

bool HasEcoOption(IConfigurator* configurator, std::u16string_view layout) {
    if (!configurator) return false;
    const ConfigElement* options = configurator->GetFeatureNode(kFeatureEcoOptions);
    const ConfigItem* item = options ? options->FindItemByName(layout) : nullptr;
    return item && item->GetValueText() == u"TRUE";
}
