#include "features/paper/paper_source.h"

// Trays feed their paper in different directions, and staples then lie at different edges.
void CFeaturePaperSource::OnSelectionChanged() {
    CFeatureCheckCombo::OnSelectionChanged();
    ShowStaplePositionWarning();
}
