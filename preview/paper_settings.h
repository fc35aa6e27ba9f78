// What all sample pages share, whichever preview shows them.
#pragma once

#include "blocks/layout_blocks.h"
#include "core/owned_lists.h"

class IConfigurator;
class IDevMode;

namespace PreviewFeature {

// Loaded before a preview draws. What a call doesn't give stays as it was.
class CPaperSettings : public CSingleton<CPaperSettings> {
public:
    void Load(IDevMode* settings, IConfigurator* configurator);

    bool IsColor() const { return m_isColor; }
    const OrientationData& GetOrientationData() const { return m_orientation; }
    // The model draws page borders also around single pages.
    bool HasSinglePageBorder() const { return m_hasSinglePageBorder; }

private:
    bool m_isColor = false;
    OrientationData m_orientation{};
    bool m_hasSinglePageBorder = false;
};

}  // namespace PreviewFeature
