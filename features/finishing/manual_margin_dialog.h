// The details of margins: what kind, how wide, and a preview of the sheet beside them.
#pragma once

#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "controls/length_rule.h"
#include "features/finishing/manual_margin_core.h"
#include "framework/feature_dialog.h"
#include "framework/value_fields.h"
#include "preview/margin_preview.h"

// The members split the work between the caller's record, held by reference in m_result, and
// m_margin, the dialog's own record, from which the preview is drawn. Front and back can be kept
// the same separately for binding margins and for moved images, so each group has its own check
// box.
class CManualMarginDlg : public CFeatureDialog, public CHoverHandler {
public:
    // The order matters: binding controls run from kEdgeCaption up to kShiftSame, and those of
    // moved images from there on. A new control must go inside the range it belongs to, and
    // kShifts must stay last because ShiftId() counts on from it.
    enum Control : BYTE {
        kFrame = 11,
        kTypeCaption,
        kType,
        kEdgeCaption,  // those of binding margins begin here,
        kEdge,
        kReduction,
        kBindingSame,
        kFrontWidthCaption,
        kFrontWidth,
        kFrontWidthArrows,
        kFrontWidthRange,
        kBackWidthCaption,
        kBackWidth,
        kBackWidthArrows,
        kBackWidthRange,
        kShiftSame,  // and those of moved images here
        kFrontCaption,
        kBackCaption,
        kShifts,  // kShiftParts for each axis
    };
    // The values are offsets within the ids of one axis, and kShiftParts, being last, is their
    // number: 5.
    enum ShiftPart : BYTE {
        kToStart,
        kToEnd,
        kDistance,
        kDistanceArrows,
        kDistanceRange,
        kShiftParts
    };
    // Gives each axis a run of kShiftParts ids. With kShifts at 29, the distance of axis 1 is 29 +
    // 1 * 5 + 2 = 36.
    static constexpr BYTE ShiftId(int axis, ShiftPart part) {
        return static_cast<BYTE>(kShifts + axis * kShiftParts + part);
    }

    CManualMarginDlg(IConfigurator* configurator, ManualMarginData& margin, IDevMode* settings);

    bool Run(HWND parent);  // true: the margin is as the user wants it
    static bool HasDetails(IDevMode* settings);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    int GetColumn() const override { return kUsualColumn; }  // the ranges need the room behind it
    void CreateRows(const RECT& area) override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    // Numbers all lengths in one sequence: the shift distances take the axis as index, and the two
    // binding widths follow. m_lengths and kLengths both have this size, so one index serves for
    // both.
    enum { kFrontBinding = kShiftAxisCount, kBackBinding, kLengthCount };  // after the axes

    struct Length;
    static const Length kLengths[kLengthCount];

    // The signature has no room for an axis or a part, so each combination becomes a function of
    // its own that can stand in a row table.
    template <int axis, ShiftPart part>
    static HWND MakeDirection(CControlOwner& owner, const ControlParent& parent,
                              const ControlDesc& description, const RECT& rect, UINT id);
    template <int length>
    static HWND MakeLength(CControlOwner& owner, const ControlParent& parent,
                           const ControlDesc& description, const RECT& rect, UINT id);

    void ShowLengths();
    void ShowDirections();
    void ShowRowsOfType();
    void EnableBack();
    void ExplainSameSides();
    void ShowPreview() { m_preview.DrawMargins(m_margin); }

    void OnType();
    void OnEdge();
    void OnCheck();
    void OnDirection(WORD code, WORD id, HWND);
    void OnLength(WORD code, WORD id, HWND);

    // A reference, so the caller's record must outlive the dialog.
    ManualMarginData& m_result;
    ManualMarginData m_margin;
    IDevMode* const m_settings;
    const bool m_hasSameSides;  // whether the model lets the user part the sides
    bool m_isChangeable = true;

    CFComboBox m_type;
    CFComboBox m_edge;
    CFCheckBox m_reduction;
    CFCheckBox m_bindingSame;
    CFCheckBox m_shiftSame;
    // The first index is the axis; the second has room for kToStart and kToEnd, which are 0 and 1.
    CFRadio m_directions[kShiftAxisCount][2];
    CValueField<CEditHandlerInchMetric> m_lengths[kLengthCount];
    PreviewFeature::CPreviewMargin m_preview;
};
