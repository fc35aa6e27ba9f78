/*
 * Shows how the colour settings change a sample picture, which the user can replace, reset or
 * drag. m_settings holds the chosen values: LoadFromSettings sets them, and UpdateFromSettings
 * compares pending values with them to decide between the plain picture and a comparison.
 * Importing or resetting a picture ends in LoadFromSettings, so the new picture gets the current
 * adjustments. On models that compare all the time, each redraw is a comparison and dragging is
 * off.
 */
#include "features/previews/adjustment_preview.h"

#include <cstring>

#include "core/dev_mode_holder.h"
#include "platform/dialogs/file_dialogs.h"
#include "platform/windows/input.h"

using namespace PreviewFeature;

namespace {

constexpr COLORREF kGround = 0x626262;
// Pairs of a label and its patterns, each ended by a null. The literal's own final null supplies
// the second one that closes the list.
constexpr WCHAR kPictureFiles[] =
    u"All Supported Files (*.bmp, *.jpg, *.gif)\0*.bmp; *.jpg; *.gif\0";

// Empty when the user cancels.
std::u16string AskForPicture() {
    // Must start with a null, as the file dialog reads this buffer for a name to begin with.
    WCHAR path[MAX_PATH] = {};
    OPENFILENAMEW request{};
    request.lStructSize = sizeof request;
    request.hwndOwner = GetActiveWindow();
    request.lpstrFilter = kPictureFiles;
    request.lpstrFile = path;
    request.nMaxFile = MAX_PATH;
    request.Flags = OFN_HIDEREADONLY | OFN_FILEMUSTEXIST;
    return GetOpenFileNameW(&request) ? path : u"";
}

}  // namespace

std::span<const SettingRow> CFeaturePreviewAdjustment::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kImport, u"ImportImage", kButton, {}},
        {kDefault, u"DefaultImage", kButton, {}},
    };
    return kRows;
}

bool CFeaturePreviewAdjustment::OnCreate(IDevMode*) {
    CAdjPreviewDims& dims = m_picture.GetDims();
    // The sizes come first: the picture is created from them, and the two buttons, whose rows have
    // empty rectangles, get their places from them below.
    dims.Calculate(GetArea());
    m_picture.SetContext(GetConfigurator());
    m_picture.CreateInDims(GetOwnerWindow(), GetFirstId() | kPicture, kGround);
    if (m_comparesAlways)
        m_picture.SetCaptions(GetControlText(u"OriginalImage"), GetControlText(u"ModifiedImage"),
                              GetControlParent().font);
    CreateOver(m_picture, {dims.importButtonRect, dims.defaultButtonRect});
    return true;
}

bool CFeaturePreviewAdjustment::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    m_settings = ReadAdjustmentSettings(*settings);
    m_picture.Update(m_settings, *settings);
    ShowChosen();  // also when the picture is the same: it may have been shown as a pending one
    EnableWindow(GetControl(kDefault), !m_picture.IsDefaultPicture());
    return true;
}

// What isn't chosen yet shows below the picture as it was.
bool CFeaturePreviewAdjustment::UpdateFromSettings(IDevMode* settings) {
    if (!settings) return false;
    const AdjustmentSettings pending = ReadAdjustmentSettings(*settings);
    // No difference in the picture means nothing to redraw, which still counts as success.
    if (!m_picture.Update(pending, *settings)) return true;
    // Pending values can return to the chosen ones, for instance when a slider is moved back; the
    // comparison then gives way to the normal view.
    const bool isChosen = std::memcmp(&pending, &m_settings, sizeof pending) == 0;
    isChosen ? ShowChosen() : m_picture.DrawComparison();
    return true;
}

void CFeaturePreviewAdjustment::ShowChosen() {
    m_comparesAlways ? m_picture.DrawComparison() : m_picture.RefreshImage();
}

bool CFeaturePreviewAdjustment::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeaturePreview::UpdateState(settings);
    // Being enabled as a whole isn't enough for this button: it also needs an imported picture to
    // go back from, so it is set again after the base class.
    if (GetState() == kStateEnabled)
        EnableWindow(GetControl(kDefault), !m_picture.IsDefaultPicture());
    return hasChanged;
}

void CFeaturePreviewAdjustment::OnImport() {
    const std::u16string path = AskForPicture();
    // A cancelled dialog or a file that can't be imported leaves the picture and the button as
    // they are.
    if (!path.empty() && m_picture.ImportImage(path)) LoadFromSettings(GetWorkingDevMode());
}

void CFeaturePreviewAdjustment::OnDefault() {
    m_picture.ReturnToDefaultImage();
    LoadFromSettings(GetWorkingDevMode());
}

void CFeaturePreviewAdjustment::OnLButtonDown(WPARAM keys, POINT point) {
    // The comparison is exact, so a press with Shift, Ctrl or another mouse button held doesn't
    // start a drag.
    if (keys == MK_LBUTTON) m_dragged = point;
}

void CFeaturePreviewAdjustment::OnMouseMove(WPARAM keys, POINT point) {
    if (keys != MK_LBUTTON || m_comparesAlways) return;
    // The offset is the old point minus the new one, the way a view scrolls: from (100, 80) to
    // (90, 85) it is (10, -5). The point is then stored, so each move passes on only its own step.
    m_picture.MoveImage({m_dragged.x - point.x, m_dragged.y - point.y});
    m_dragged = point;
}

BOOL CFeaturePreviewAdjustment::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                     LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePreviewAdjustment::OnImport>(kImport, BN_CLICKED),
        CommandTo<&CFeaturePreviewAdjustment::OnDefault>(kDefault, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeaturePreview::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
