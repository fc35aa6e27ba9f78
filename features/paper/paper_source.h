// The list of trays.
#pragma once

#include "framework/check_combo.h"

class CFeaturePaperSource : public CFeatureCheckCombo {
public:
    using CFeatureCheckCombo::CFeatureCheckCombo;

protected:
    void OnSelectionChanged() override;
};
