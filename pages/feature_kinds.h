// What pages know of single features.
#pragma once

#include <string_view>

#include "platform/types/basic_types.h"

class CCommonPageData;
class IDevMode;

// Some settings come in pairs, such as "Stapler" and "Stapler2": both are described under the first
// one's name and kept in its block.
bool IsSecondOfPair(DWORD featureId);
DWORD GetBlockId(DWORD featureId);  // the first one's for the second, else its own
// The name without a single last digit: "Stapler2" gives "Stapler", and "CMS01" stays.
std::u16string_view GetFirstOfPair(std::u16string_view feature);

// With all that the feature's control changes: that of the page layout, and that of eco printing,
// decide how booklets are finished too.
void CopyControlData(DWORD featureId, IDevMode* target, IDevMode* source);

// A live picture, or the tabs between several.
bool IsPreviewFeature(DWORD featureId);
// It follows the mouse: pictures, and settings that are shown in them.
bool IsPreviewUpdatedFeature(DWORD featureId);

// Whether pages of this sheet can show a feature that the model has.
bool IsFeatureSupported(const CCommonPageData& data, DWORD featureId);
