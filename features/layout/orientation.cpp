/*
 * Offers portrait and landscape as pictures, with a check box or a list for turning the page and a
 * check box for mirroring it. GetHeight and OnCreate load m_rotations before anything else,
 * because HasRow, the row heights and the rotation controls all depend on it. GetOffered turns a
 * control, or a row of the list, into a complete OrientationData, and ShowValue brings the
 * controls in line with m_value. FitToOffer brings settings from elsewhere back to values that the
 * controls can show.
 */
#include "features/layout/orientation.h"

#include "platform/text/wide_format.h"
#include "platform/windows/input.h"

namespace {

// By the page's orientation and by how far it is turned.
constexpr WORD kPictures[][3] = {
    {2003, 2002, 2005},  // portrait
    {2004, 2001, 2006},  // landscape
};

// Pictures and documents know no more.
constexpr int kMostRotations = 3;

// Dialog units: rows below the two buttons, with the gap above them.
constexpr int kCheckHeight = 15;
constexpr int kListHeight = 19;

// Null settings add nothing to the list. The cut to three keeps each index within the columns of
// kPictures and the rows that the list is meant for.
void ListRotations(IDevMode* settings, CCoreArrayEx<LONGLONG>& rotations) {
    if (settings) settings->GetVisibleOptions(kFeatureOrientation, &rotations);
    while (rotations.GetSize() > kMostRotations) rotations.RemoveAt(kMostRotations);
}

}  // namespace

// The mirror flag is read once into a const member, so that row can't come or go during the
// object's life, while the rotation rows can.
CFeatureOrientation::CFeatureOrientation(IConfigurator* configurator, DWORD featureId)
    : CPictureFeature(configurator, featureId), m_hasMirror(HasModelFlag(u"MIRROR")) {}

std::vector<PictureColumn::Choice> CFeatureOrientation::GetChoices(IDevMode*) const {
    return {{GetControlDesc(u"Portrait"), kPortrait}, {GetControlDesc(u"Landscape"), kLandscape}};
}

// The check box and the list both start at 41 because HasRow lets at most one of them through. The
// table can be static, as it names members of the class and not the controls of one object.
std::span<const SettingRow> CFeatureOrientation::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kRotate,
         u"RotateCheck",
         kInto<&CFeatureOrientation::m_rotate>,
         {kColumn, 41, kRight - kFrameMargin, 51}},
        {kRotateCaption, u"Rotate", kText, {kColumn, 44, kColumn + 46, 54}},
        {kRotateList,
         u"RotateCombo",
         kInto<&CFeatureOrientation::m_rotateList>,
         {kColumn + 46, 41, kColumn + 96, 55}},
        {kDegrees, u"Degrees", kText, {kColumn + 98, 44, kRight - kFrameMargin, 54}},
        {kMirror,
         u"Mirror",
         kInto<&CFeatureOrientation::m_mirror>,
         {kColumn, kBottom - 16, kRight - kFrameMargin, kBottom - kFrameMargin}},
    };
    return kRows;
}

// Two rotations give the check box, three give the list, fewer give neither. The last line also
// answers for the caption and the degree sign, so these appear together with the list.
bool CFeatureOrientation::HasRow(BYTE id) const {
    if (id == kMirror) return m_hasMirror;
    return id == kRotate ? m_rotations.GetSize() == 2 : m_rotations.GetSize() > 2;
}

// Three rotations and a mirror give 0 + 19 + 15 = 34; two rotations without a mirror give 15.
int CFeatureOrientation::GetRowsHeight() const {
    return (HasRow(kRotate) ? kCheckHeight : 0) + (HasRow(kRotateList) ? kListHeight : 0) +
           (HasRow(kMirror) ? kCheckHeight : 0);
}

int CFeatureOrientation::GetHeight(IDevMode* working) {
    ListRotations(working, m_rotations);
    return CPictureFeature::GetHeight(working);
}

bool CFeatureOrientation::OnCreate(IDevMode* working) {
    // Has to come before the base class creates the controls, since HasRow decides by this list
    // which rows exist.
    ListRotations(working, m_rotations);
    CPictureFeature::OnCreate(working);
    if (HasRow(kRotateList))
        for (const LONGLONG degrees : m_rotations)
            m_rotateList.AddItem(Format(u"%d", static_cast<int>(degrees)), degrees);
    return true;
}

// Landscape turned by 180 takes row 1 and column 180 / 90 = 2, so picture 2006; a mirrored page
// adds a fixed step to that.
WORD CFeatureOrientation::GetPicture(const OrientationData& value) const {
    const bool isLandscape = KnownOrientation(value.Orientation) == kLandscape;
    const WORD picture = kPictures[isLandscape][KnownRotation(value.Rotation) / 90];
    return value.Mirror != 0 ? picture + kMirroredPictureStep : picture;
}

OrientationData CFeatureOrientation::GetOffered(UINT id, int row) const {
    OrientationData value = CPictureFeature::GetOffered(id, row);
    switch (LocalId(id)) {
        case kRotate:
            // The comparison serves as the index: with rotations 0 and 90, a page at 0 gets entry
            // 1, which is 90, and a page at 90 gets entry 0. A rotation outside the list also goes
            // to the first.
            value.Rotation = static_cast<WORD>(m_rotations[value.Rotation == m_rotations[0]]);
            break;
        case kRotateList:
            value.Rotation = static_cast<WORD>(m_rotateList.GetItemData(row));
            break;
        case kMirror:
            value.Mirror = value.Mirror == 0;
            break;
    }
    return value;
}

// Either orientation is always free, but a turned page needs a fitting paper and layout.
void CFeatureOrientation::UpdateControls(IDevMode* settings) {
    // Entry 1 of the list exists just when this row does, so the check has to come first.
    if (HasRow(kRotate))
        EnableWindow(m_rotate, GetState() == kStateEnabled &&
                                   settings->TryFeatureValue(GetFeatureId(), m_rotations[1],
                                                             nullptr) != kValueRefused);
    if (HasRow(kRotateList)) m_rotateList.UpdateAllItemStates(settings, GetFeatureId());
}

// Settings of other printers and of applications can hold what no control here could take back.
OrientationData CFeatureOrientation::FitToOffer(OrientationData value, IDevMode* settings) const {
    // A list of its own, because the settings given here needn't be those that m_rotations was
    // loaded from.
    CCoreArrayEx<LONGLONG> rotations;
    ListRotations(settings, rotations);
    value.Orientation = KnownOrientation(value.Orientation);
    // With fewer than two rotations there is no control to correct, and the value stays as it is.
    if (rotations.GetSize() >= 2 && !rotations.Contains(value.Rotation))
        value.Rotation = static_cast<WORD>(rotations[0]);
    // Becomes 0 or 1, and 0 for models without mirroring.
    value.Mirror = m_hasMirror && value.Mirror != 0;
    return value;
}

void CFeatureOrientation::ShowValue(IDevMode* settings) {
    CPictureFeature::ShowValue(settings);
    m_mirror.SetCheck(m_value.Mirror != 0);
    if (HasRow(kRotate)) m_rotate.SetCheck(m_value.Rotation == m_rotations[1]);
    if (!HasRow(kRotateList)) return;
    m_rotateList.SelectItemByData(m_value.Rotation);
    m_rotateList.UpdateSelectedItemState(settings, GetFeatureId());
}

BOOL CFeatureOrientation::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                               LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureOrientation::OnDropDown>(kRotateList, CBN_DROPDOWN),
        CommandTo<&CFeatureOrientation::OnRotationChosen>(kRotateList, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CPictureFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureOrientation::OnDropDown() {
    m_rotateList.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

// The list's row goes through GetOffered, so orientation and mirroring are carried over unchanged.
void CFeatureOrientation::OnRotationChosen() {
    Take(GetOffered(kRotateList, m_rotateList.GetCurSel()));
}

void CFeatureOrientation::OnClicked(WORD code, WORD id, HWND control) {
    // The base class handles the click first; the warning about staples follows it.
    CPictureFeature::OnClicked(code, id, control);
    ShowStaplePositionWarning();
}
