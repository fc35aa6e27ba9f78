// What a printer model offers of the page layout. Pages and documents read it here.
#pragma once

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
};

LayoutFlags ReadLayoutFlags(IConfigurator* configurator);
