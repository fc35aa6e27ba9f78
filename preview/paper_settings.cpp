/*
 * Copies the colour mode and orientation from the settings, and the border flag from the
 * configurator, into the shared object; a null argument skips its part.
 */
#include "preview/paper_settings.h"

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"

namespace PreviewFeature {

void CPaperSettings::Load(IDevMode* settings, IConfigurator* configurator) {
    if (settings) {
        m_isColor = ReadBlock<ColorModeData>(settings, kFeatureColorMode).Color != 0;
        ReadBlock(settings, kFeatureOrientation, m_orientation);
    }
    if (!configurator) return;
    // A model without this node keeps the flag from the load before.
    if (const ConfigElement* border = configurator->GetFeatureNode(kFeatureNupBorder))
        m_hasSinglePageBorder = border->GetBoolAttribute(u"SINGLEPAGE");
}

}  // namespace PreviewFeature
