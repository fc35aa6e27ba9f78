// Papers that the user can choose: those of the model, and custom ones that were stored.
#pragma once

#include <optional>
#include <string>

#include "blocks/paper_blocks.h"
#include "core/owned_lists.h"
#include "printer/model_records.h"

// The element's items whose value is in the list, in the element's order.
ConfigItemList FilterItemsByValues(const ConfigElement& element, const ValueList& values);

// Appends the papers that are offered now. With an envelope list the envelopes go there; without
// one they stay among the others, and large papers can be left out. False when there are none.
bool BuildPaperSizeLists(IConfigurator* configurator, IDevMode* settings, CustomPaperList* papers,
                         CustomPaperList* envelopes, bool dropLarge);
bool HasVisibleEnvelopes(IConfigurator* configurator, IDevMode* settings);

// Appends the stored custom papers, of the user or for the device; the count of them. `isCut` is
// set when a value couldn't be read: storing such a list would destroy what it lacks.
int LoadCustomPaperList(IConfigurator* configurator, CustomPaperList* papers, bool device,
                        bool* isCut = nullptr);
int LoadCustomPaperListFromPrinterData(IConfigurator* configurator, CustomPaperList* papers,
                                       bool device, bool* isCut = nullptr);
// The stored paper of this value; papers are known by it, not by their place.
std::optional<PaperSizeData> FindCustomPaper(IConfigurator* configurator, WORD value);

// "150 x 200 mm", or in inches where the paper has them.
std::u16string DescribeMeasures(const PaperSizeData& paper);

// What a custom paper may measure, in tenths of a millimetre. Each limit is the item's, else the
// element's, else a usual one; both may be missing.
struct CustomPaperLimits {
    int minWidth;
    int maxWidth;
    int minLength;
    int maxLength;

    bool Allow(const PaperSizeData& paper) const {
        return paper.Width >= minWidth && paper.Width <= maxWidth && paper.Length >= minLength &&
               paper.Length <= maxLength;
    }
};
CustomPaperLimits GetCustomPaperLimits(const ConfigElement* element,
                                       const ConfigItem* item = nullptr);
