// The parts of the printer that can be pointed at in its picture: finisher, output trays and paper
// trays.
#pragma once

#include <memory>
#include <vector>

#include "blocks/device_blocks.h"
#include "preview/bitmap_picture.h"

class IDevMode;

struct DevicePart {
    DWORD featureId;  // whose value it is: Finisher, OutputBin or PaperSource
    WORD value;
    // An output tray belongs to one finisher, or with 0 to all, and to one inner tray.
    WORD finisher;
    WORD innerOutputBin;
    // As large as the printer's own. Whatever isn't in the colour of its first pixel is the part.
    std::unique_ptr<PreviewFeature::CGraphicBitmap> picture;
};

class CBitmapMaskHelper {
public:
    void Load(IConfigurator& configurator);

    // The tray that paper comes from, and the one that it goes to.
    std::vector<const DevicePart*> FindParts(const PreviewDeviceData& trays,
                                             IDevMode& settings) const;
    // What lies at a pixel of the picture; null for nothing that could be chosen. Trays lie in
    // front of the finisher.
    const DevicePart* FindPartAt(POINT pixel, IDevMode& settings) const;

private:
    std::vector<DevicePart> m_parts;
};
