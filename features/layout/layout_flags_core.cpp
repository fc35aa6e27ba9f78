#include "features/layout/layout_flags_core.h"

#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"

LayoutFlags ReadLayoutFlags(IConfigurator* configurator) {
    LayoutFlags flags;
    if (!configurator) return flags;
    if (const ConfigElement* layout = configurator->GetFeatureNode(kFeatureLayoutOptions)) {
        flags.hasFoldMethod = layout->GetBoolAttribute(u"FOLDMETHOD");
        flags.hasPreformattedBooklet = layout->GetBoolAttribute(u"PREBOOKLET");
    }
    if (const ConfigElement* booklet = configurator->GetFeatureNode(kFeatureBookletOptions)) {
        flags.hasGutter = booklet->GetBoolAttribute(u"GUTTER");
        flags.hasNonReducedBooklet = booklet->GetBoolAttribute(u"NONREDUCEDBOOKLET");
        flags.hasRightBinding = booklet->GetBoolAttribute(u"RTLBOOKSHELF");
        flags.hasNupInBooklet = booklet->GetBoolAttribute(u"NUPLAYOUT");
    }
    if (const ConfigElement* border = configurator->GetFeatureNode(kFeatureNupBorder)) {
        flags.hasSinglePageBorder = border->GetBoolAttribute(u"SINGLEPAGE");
        const ConfigItemList& lines = border->GetItems();
        flags.isBorderCheckBox = lines.GetSize() <= 2 || !border->IsOn();
        if (lines.GetSize() == 2 && border->IsOn())
            for (int i = 0; i < 2; ++i)
                flags.checkBoxBorders[i] = static_cast<WORD>(lines[i]->GetValue());
    }
    flags.hasBookletFinishing = configurator->GetFeatureNode(kFeatureBookletFinishing) != nullptr;
    return flags;
}
