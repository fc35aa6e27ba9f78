// What a printer model offers of the page layout. Pages and documents read it here.
#pragma once

#include "platform/types/basic_types.h"

class IConfigurator;

struct LayoutFlags {
    bool foldMethodAvailable = false;  // booklets can be folded in sets
    bool preformattedBooklet = false;  // booklets that the application has laid out
    bool hasBookletFinishing = false;  // the printer folds and staples booklets
    bool hasGutter = false;
    int narrowestGutter = 0;  // tenths of a millimetre
    int widestGutter = 2500;
    bool nonReducedBooklet = false;
    bool rtlBookshelf = false;
    bool nupInBooklet = false;
    bool offersPagesInBooklet = false;  // the user can choose them: only together with a border
    bool singlePageBorder = false;      // a border also for one page a side
    int borderCount = 0;                // of the model's kinds of border, "none" among them
    bool borderAsCheckBox = true;       // a border is only on or off
    WORD borderValues[2] = {0, 8};      // what is stored for off and on

    // Whether the dialog of further booklet options has anything to show.
    bool HasBookletOptions() const {
        return hasBookletFinishing || hasGutter || nonReducedBooklet || rtlBookshelf ||
               offersPagesInBooklet;
    }
};

// A model can list kinds of border without switching them on. Pages and documents then know only
// the usual line; dialogs go by the list alone.
enum class BorderRule : BYTE { IfSwitchedOn, AsListed };

LayoutFlags ReadLayoutFlags(IConfigurator* configurator,
                            BorderRule rule = BorderRule::IfSwitchedOn);
