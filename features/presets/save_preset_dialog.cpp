/*
 * Shows a modal dialog that collects a name, a description, a picture and a share flag, and stores
 * the page's working settings under them as a preset. GetRows lays out the controls, OnInitDialog
 * limits the name and fills the picture list, and OnOK checks the input before it touches the
 * preset store. FillPictures and OnOK share m_icons, which turns the index of a list item back
 * into the resource id of its icon.
 */
#include "features/presets/save_preset_dialog.h"

#include "features/presets/preset_control.h"
#include "pages/page.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"
#include "presets/preset_store.h"
#include "printer/feature_names.h"

namespace {

constexpr SIZE kDialogSize{250, 238};
constexpr UINT kLongestName = 26;

// Pictures of the resource library.
constexpr WORD kFirstIcon = 2001;
constexpr WORD kLastIcon = 2140;
constexpr int kPictureSize = 42;
constexpr int kPictureStep = 63;

// LVS_SHOWSELALWAYS keeps the chosen picture marked while the user types in another field, and
// LVS_SINGLESEL leaves OnOK a single index to read.
HWND CreatePictureList(CControlOwner&, const ControlParent& parent, const ControlDesc& description,
                       const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"SysListView32",
                                  WS_CHILD | WS_VISIBLE | WS_TABSTOP | WS_VSCROLL | LVS_ICON |
                                      LVS_SINGLESEL | LVS_SHOWSELALWAYS,
                                  WS_EX_CLIENTEDGE | WS_EX_NOPARENTNOTIFY};
    return CreateControl(kStyle, parent, description, rect, id);
}

}  // namespace

CSavePresetDlg::CSavePresetDlg(const CPresetControl& presets)
    : CFeatureDialog(presets.GetPage().GetConfigurator(),
                     FeatureIdNameMap::GetName(kFeaturePresets)),
      m_presets(presets) {}

bool CSavePresetDlg::Run() {
    return DoModal(kDialogSize, GetActiveWindow(), DialogButtons::OkCancel) == IDOK;
}

std::span<const SettingRow> CSavePresetDlg::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kNameCaption, u"PresetNameEditboxLabel", kText, {0, 0, kRight, 8}},
        {kName, u"PresetNameEditbox", kPlain<ControlKind::Edit>, {0, 11, kRight, 26}},
        {kDescriptionCaption, u"PresetDescriptionEditboxLabel", kText, {0, 31, kRight, 39}},
        {kDescription,
         u"PresetDescriptionEditbox",
         kPlain<ControlKind::MultiLineEditFramed>,
         {0, 42, kRight, 87}},
        {kPictureCaption, u"IconsListboxLabel", kText, {0, 92, kRight, 100}},
        {kPictures, nullptr, CreatePictureList, {0, 103, kRight, 223}},
        {kShare, u"ShareCheckbox", kInto<&CSavePresetDlg::m_share>, {0, 228, kRight, 238}},
    };
    return kRows;
}

bool CSavePresetDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"SavePresetDialogTitle"));
    CEdit(GetControl(kName)).SetLimitText(kLongestName);
    FillPictures();
    SetFocus(GetControl(kName));
    // The focus has just been set by hand; true would let the dialog manager move it to its own
    // default control.
    return false;
}

void CSavePresetDlg::FillPictures() {
    m_pictures.m_hWnd = GetControl(kPictures);
    m_images.reset(ImageList_Create(kPictureSize, kPictureSize, ILC_COLOR32, 0, 0));
    m_pictures.SetImageList(m_images.get(), LVSIL_NORMAL);
    // The scroll bar's width is taken off first, so that the last column doesn't end up beneath
    // it. A usable width of 250 gives 250 / 63 = 3 columns, and item 4 then lies in column 1 of
    // row 1, at (63, 63). The width must hold at least one step, as columns is a divisor below.
    const int width = Width(RectInParent(m_pictures)) - GetSystemMetrics(SM_CXVSCROLL);
    const int columns = width / kPictureStep;
    for (WORD id = kFirstIcon; id <= kLastIcon; ++id) {
        const IconHolder icon = LoadIconImage(id, IconStore::ResourceLibrary);
        // Ids without an icon are skipped, so item indexes follow the loaded icons and not the
        // ids: if 2002 is missing, 2003 becomes item 1.
        if (!icon) continue;
        const int index = static_cast<int>(m_icons.size());
        LVITEMW item{};
        item.mask = LVIF_IMAGE;
        item.iItem = index;
        item.iImage = ImageList_ReplaceIcon(m_images.get(), -1, icon.get());
        m_pictures.InsertItem(item);
        m_pictures.SetItemPosition(
            index, {index % columns * kPictureStep, index / columns * kPictureStep});
        m_icons.push_back(id);
    }
}

bool CSavePresetDlg::OnOK() {
    const std::u16string name = WindowText(GetControl(kName));
    if (!m_presets.CheckName(name, m_hWnd)) return false;
    CPresetData& presets = m_presets.GetPresets();
    const CPreset* namesake = presets.FindPreset(name);
    // A read-only namesake ends the attempt before the question about replacing, since no answer
    // could allow it.
    if (namesake && namesake->m_isReadOnly) {
        m_presets.ShowMessage(PresetMessage::NameExistsReadOnly, m_hWnd);
        return false;
    }
    if (namesake && m_presets.ShowMessage(PresetMessage::NameExists, m_hWnd) != IDYES) return false;
    // The picture is checked before anything changes, so a missing one leaves the old preset in
    // place even after a yes.
    const int picture = m_pictures.GetSelectedIndex();
    if (picture < 0) {
        m_presets.ShowMessage(PresetMessage::IconRequired, m_hWnd);
        return false;
    }

    auto preset = std::make_unique<CPreset>(name, m_presets.GetPage().GetWorkingDevMode());
    preset->m_description = preset->m_storedDescription = WindowText(GetControl(kDescription));
    preset->m_icon = m_icons[picture];
    preset->m_isShared = m_share.IsChecked();
    // The old preset goes before the new one comes, so the store doesn't hold two of the same
    // name. The namesake pointer must not be used after this.
    if (namesake) presets.Remove(*namesake);
    presets.Add(std::move(preset));
    return true;
}
