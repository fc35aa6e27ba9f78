/*
 * Turns the printer model's records for layout, booklets, borders and booklet finishing into one
 * LayoutFlags value. A null configurator or an absent record leaves the defaults of the struct in
 * place. The booklet record has to be read before the border's, because the border block copies
 * nupInBooklet.
 */
#include "features/layout/layout_flags_core.h"

#include <algorithm>
#include <limits>

#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"

LayoutFlags ReadLayoutFlags(IConfigurator* configurator, BorderRule rule) {
    LayoutFlags flags;
    if (!configurator) return flags;
    if (const ConfigElement* layout = configurator->GetFeatureNode(kFeatureLayoutOptions)) {
        flags.foldMethodAvailable = layout->GetBoolAttribute(u"FOLDMETHOD");
        flags.preformattedBooklet = layout->GetBoolAttribute(u"PREBOOKLET");
    }
    if (const ConfigElement* booklet = configurator->GetFeatureNode(kFeatureBookletOptions)) {
        flags.hasGutter = booklet->GetBoolAttribute(u"GUTTER");
        flags.narrowestGutter = booklet->GetIntAttribute(u"MINGUTTER");
        // A maximum of zero or less keeps the default 2500. A larger one is cut to 65535, the most
        // a WORD holds.
        if (const int widest = booklet->GetIntAttribute(u"MAXGUTTER"); widest > 0)
            flags.widestGutter = std::min<int>(widest, std::numeric_limits<WORD>::max());
        flags.nonReducedBooklet = booklet->GetBoolAttribute(u"NONREDUCEDBOOKLET");
        flags.rtlBookshelf = booklet->GetBoolAttribute(u"RTLBOOKSHELF");
        flags.nupInBooklet = booklet->GetBoolAttribute(u"NUPLAYOUT");
    }
    if (const ConfigElement* border = configurator->GetFeatureNode(kFeatureNupBorder)) {
        flags.singlePageBorder = border->GetBoolAttribute(u"SINGLEPAGE");
        const ConfigItemList& lines = border->GetItems();
        const bool isListUsed = rule == BorderRule::AsListed || border->IsOn();
        flags.offersPagesInBooklet = flags.nupInBooklet;
        flags.borderCount = lines.GetSize();
        // Three kinds in a used list give a list box. Two give a check box, and their values
        // replace 0 and 8, the first line being off and the second on.
        flags.borderAsCheckBox = flags.borderCount <= 2 || !isListUsed;
        if (flags.borderCount == 2 && isListUsed)
            for (int i = 0; i < 2; ++i)
                flags.borderValues[i] = static_cast<WORD>(lines[i]->GetValue());
    }
    flags.hasBookletFinishing = configurator->GetFeatureNode(kFeatureBookletFinishing) != nullptr;
    return flags;
}
