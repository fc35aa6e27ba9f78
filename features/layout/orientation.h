// Page part of the orientation: portrait or landscape, turned and mirrored.
#pragma once

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "core/arrays.h"
#include "framework/picture_feature.h"

// The base class brings the pictures and the value; the overrides here supply the choices, the
// additional rows and the rules for them.
class CFeatureOrientation : public CPictureFeature<OrientationData> {
public:
    CFeatureOrientation(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    bool OnCreate(IDevMode* working) override;
    std::vector<PictureColumn::Choice> GetChoices(IDevMode* working) const override;
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    int GetRowsHeight() const override;

    WORD GetPicture(const OrientationData& value) const override;
    // For a list the row picks the rotation; the check boxes ignore it and flip the current value.
    OrientationData GetOffered(UINT id, int row) const override;
    void UpdateControls(IDevMode* settings) override;
    OrientationData FitToOffer(OrientationData value, IDevMode* settings) const override;
    void ShowValue(IDevMode* settings) override;
    void OnClicked(WORD code, WORD id, HWND control) override;

private:
    // Ids start at kFirstRow, where those of the base class leave off. HasRow treats an id that it
    // doesn't name like the list's rows, so a new row needs a case there.
    enum : BYTE { kRotate = kFirstRow, kRotateCaption, kRotateList, kDegrees, kMirror };

    void OnDropDown();
    void OnRotationChosen();

    // Decides both whether the mirror row exists and whether FitToOffer lets mirroring stand.
    const bool m_hasMirror;
    CCoreArrayEx<LONGLONG> m_rotations;  // in degrees: two make a check box, more of them a list
    CFCheckBox m_rotate;
    CFComboBox m_rotateList;
    CFCheckBox m_mirror;
};
