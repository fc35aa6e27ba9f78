// Makes settings consistent after a change and tells the user what that did.
#pragma once

#include <string>

#include "interfaces/lists.h"
#include "platform/types/basic_types.h"

class CDevModeHolder;
class IConfigurator;
class IDevMode;

// Corrects `work` in place; the source holds the defaults. With an id, the change of that feature
// against `target` is what the others give way to. Answers whether anything was corrected. The
// holders get copies from before the correction, the snapshot with the fields counted up that took
// part in a conflict.
bool ValidateDevModeChange(DWORD featureId, IDevMode* target, IDevMode* work, IDevMode* source,
                           FeatureIdList* changed = nullptr, FeatureIdList* corrected = nullptr,
                           FeatureIdList* conflicting = nullptr,
                           FeatureReasonList* reasons = nullptr, CDevModeHolder* snapshot = nullptr,
                           CDevModeHolder* copy = nullptr);

class UIValidationManager {
public:
    // False when the change fits. Else the message names what conflicts, what was corrected and
    // why; it stays empty when there is nothing to say. Its headings come from the section.
    static bool ValidateUI(IConfigurator* configurator, DWORD featureId, IDevMode* previous,
                           IDevMode* working, IDevMode* defaults, std::u16string* message,
                           bool shorten, FeatureIdList* changed, LPCWSTR section);
};
