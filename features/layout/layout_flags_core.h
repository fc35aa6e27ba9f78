// What a printer model offers of the page layout. Pages and documents read it here.
#pragma once

#include "platform/types/basic_types.h"

class IConfigurator;

struct LayoutFlags {
    bool hasFoldMethod = false;           // booklets can be folded in sets
    bool hasPreformattedBooklet = false;  // booklets that the application has laid out
    bool hasBookletFinishing = false;     // the printer folds and staples booklets
    bool hasGutter = false;
    bool hasNonReducedBooklet = false;
    bool hasRightBinding = false;
    bool hasNupInBooklet = false;
    bool hasSinglePageBorder = false;  // a border also for one page a side
    bool isBorderCheckBox = true;      // a border is only on or off
    WORD checkBoxBorders[2] = {0, 8};  // what is stored for off and on

    bool HasBookletOptions() const {
        return hasBookletFinishing || hasGutter || hasNonReducedBooklet || hasRightBinding ||
               hasNupInBooklet;
    }
};

LayoutFlags ReadLayoutFlags(IConfigurator* configurator);
