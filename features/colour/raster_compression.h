// Page part of raster compression: a list of levels and, for the driver's own ones, a slider from
// speed to quality.
#pragma once

#include "blocks/colour_blocks.h"
#include "controls/combo_box.h"
#include "controls/picture_track_bar.h"
#include "framework/feature.h"

// One class serves two kinds of the feature, told apart by the feature id. The kind with the
// slider has the driver's own levels; the other shows just those that the settings offer.
class CFeatureRasterCompression : public CFeatureOf<RasterCompressionData> {
public:
    using CFeatureOf::CFeatureOf;

    bool Create(HWND parent, IXMLDOMNode* node, const RECT& rect, IDevMode* working,
                IFeaturePage* page, BYTE index) override;
    // The heights go with the rows in GetRows(): the slider ends at 60 and the list at 27, so a
    // moved row may need a new height.
    int GetHeight(IDevMode*) override { return HasTrackBar() ? 72 : 33; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    bool HasTrackBar() const { return GetFeatureId() == kFeatureRasterCompression; }
    void EnableTrackBar();
    // Common end of both handlers.
    void Take(LONGLONG value);
    void OnLevel() { Take(m_level.GetSelectedItemData()); }
    void OnSlide(WPARAM wParam, LPARAM);

    CFComboBox m_level;
    CFTrackBar m_slider;
};
