// What a printer model offers of the page layout. Pages and documents read it here.
#pragma once

#include "platform/types/basic_types.h"

class IConfigurator;

// Unless the model says less; tenths of a millimetre.
inline constexpr int kWidestGutter = 2500;

struct LayoutFlags {
    bool foldMethodAvailable = false;  // booklets can be folded in sets
    bool preformattedBooklet = false;  // booklets that the application has laid out
    bool hasBookletFinishing = false;  // the printer folds and staples booklets
    bool hasGutter = false;
    bool nonReducedBooklet = false;
    bool rtlBookshelf = false;
    bool nupInBooklet = false;
    bool singlePageBorder = false;  // a border also for one page a side
    bool borderAsCheckBox = true;   // a border is only on or off
    WORD borderValues[2] = {0, 8};  // what is stored for off and on

    bool HasBookletOptions() const {
        return hasBookletFinishing || hasGutter || nonReducedBooklet || rtlBookshelf ||
               nupInBooklet;
    }
};

LayoutFlags ReadLayoutFlags(IConfigurator* configurator);
