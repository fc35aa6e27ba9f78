// The lists that cross the border between driver and host. Their classes stand in core/arrays.h.
#pragma once

#include <cstdint>

#include "interfaces/feature_ids.h"
#include "interfaces/feature_reasons.h"

class CString;

template <class T>
class CSimpleArrayEx;

using FeatureIdList = CSimpleArrayEx<CapabilityType>;
using FeatureReasonList = CSimpleArrayEx<FeatureReason>;
using ValueList = CSimpleArrayEx<std::int64_t>;
using ByteList = CSimpleArrayEx<std::uint8_t>;
using TextList = CSimpleArrayEx<CString>;
