// What the user has changed since the sheet was opened or last applied, in words.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"

class ICompare;
class IConfigurator;
class IDevMode;

struct CChangesData {
    std::u16string name;   // "Paper size: "
    std::u16string value;  // "- A4"
    DWORD featureId = 0;

    bool operator==(const CChangesData&) const = default;
};
using ChangesList = std::vector<CChangesData>;

// "Paper size", and "Paper size: "
std::u16string GetFeatureTitle(IConfigurator* configurator, std::u16string_view feature);
std::u16string GetFeatureLabel(IConfigurator* configurator, std::u16string_view feature);

// The second object's setting; nothing when both hold the same, or when it has no words.
std::optional<CChangesData> ComposeChangesData(ICompare& feature, DWORD featureId,
                                               IConfigurator* configurator, IDevMode* first,
                                               IDevMode* second);

// Rows stay where they are while their setting differs; new ones come last.
void UpdateChangesList(ChangesList& changes, ChangesList present);
