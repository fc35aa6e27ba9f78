/*
 * Attaches a feature to its owner or to the root, depending on the printer's namespace.
 */
#include "features/layout/own_feature_core.h"

void AppendOwnFeature(IConfigurator* configurator, const CPSFeature& owner,
                      const CPSFeature& feature) {
    if (IsPrivateNamespaceOff(configurator))
        owner.AppendChild(feature);
    else
        owner.GetParser().AppendToRoot(feature);
}
