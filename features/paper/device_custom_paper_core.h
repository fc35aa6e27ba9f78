// Data part of the custom papers that are kept for the device. They are no setting of a document.
#pragma once

#include "framework/feature_core.h"

class CFeatureDeviceCustomPaperCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;
};
