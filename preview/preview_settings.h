// The settings that the previews of pages show.
#pragma once

#include "blocks/finishing_blocks.h"
#include "blocks/layout_blocks.h"
#include "blocks/watermark_blocks.h"

class IConfigurator;
class IDevMode;

namespace PreviewFeature {

enum class PageScaling { None, ToOtherPaper, ByPercentage };

struct PreviewSettings {
    WORD colorMode = 0;  // 0: grayscale
    LayoutOptionsData layout{};
    ScalingData scaling{};
    WatermarkData watermark{};  // with the text that people read
    OrientationData orientation{};
    PaperSizeData paperSize{};
    StaplerData staple{};  // none when the model has no positions for it
    PunchData punch{};
    bool ecoMark = false;
    WORD bookletFinishing = 0;
    DuplexData duplex{};

    bool operator==(const PreviewSettings& other) const;

    PageScaling GetPageScaling() const;
    const PaperSizeData& GetSheetPaper() const;  // what the pages come out on
    // Width and height of a paper as the pages lie on it, turned by orientation and rotation.
    SIZE GetPrintedSize(const PaperSizeData& paper) const;
};

PreviewSettings ReadPreviewSettings(IDevMode& settings, IConfigurator& configurator);

// Width and height of a paper as the orientation turns it.
SIZE GetUprightSize(const PaperSizeData& paper, WORD orientation);

}  // namespace PreviewFeature
