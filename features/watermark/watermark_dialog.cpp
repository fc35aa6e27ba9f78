/*
 * Lets the user edit the list of watermarks and choose one, with a preview. The list is worked on
 * in m_entries, while m_edited holds what the fields show; ShowEntry copies an entry into it and
 * StoreEntry copies it back. Clicks, choices and typing each make a changed copy of m_edited and
 * pass it to Take, which redraws the preview and updates the buttons. The caller's watermark and
 * the stored list change only in OnOK. Entry 0 stands for no watermark, so the list that comes in
 * must not be empty.
 */
#include "features/watermark/watermark_dialog.h"

#include <algorithm>
#include <cstring>

#include "blocks/field_text.h"
#include "features/watermark/watermark_colours_core.h"
#include "features/watermark/watermark_core.h"
#include "features/watermark/watermark_list.h"
#include "framework/feature_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "platform/windows/painting.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

namespace {

// The order matters: the message map and CreateRows work with ranges of these numbers, so a new
// control has to go where its neighbours' handlers suit it.
enum : BYTE {
    kListFrame = 11,
    kList,
    kAdd,
    kUpdate,
    kDelete,
    kMessageFrame,
    kMessage,
    kFirstPage,
    kAngleFrame,
    kFlat,
    kUpright,
    kTurned,
    kAngle,
    kAngleArrows,
    kAngleUnit,
    kFontFrame,
    kFaceCaption,
    kFace,
    kStyleCaption,
    kStyle,
    kColorCaption,
    kColor,
    kSizeCaption,  // from here on rows move up where there are no colours
    kSize,
    kSizeArrows,
    kSizeRange,
    kShadeCaption,
    kShade,
};

constexpr LPCWSTR kDialog = u"WatermarkDlg";
// Dialog units.
constexpr SIZE kDialogSize = {339, 213};
// The distance from the colour row to the size row, 154 to 173, and so the height that falls free
// without colours.
constexpr int kRowDistance = 19;
constexpr RECT kPreview = {173, 0, 339, 98};

constexpr int kMinSize = 8;  // points
constexpr int kMaxSize = 400;
constexpr SHORT kMaxAngle = 90;

constexpr WORD kSwatches = 285;
constexpr int kSwatchWidth = 28;

constexpr LPCWSTR kUsualFace = u"Arial";

// Called by GDI for each font it finds. Other than TrueType fonts are passed over, and the answer
// is 1 in both cases because 0 would end the search.
int AddFace(const LOGFONTW* font, const TEXTMETRICW*, DWORD type, LPARAM list) {
    COMBOBOXEXITEMW face{};
    face.mask = CBEIF_TEXT;
    face.pszText = const_cast<LPWSTR>(font->lfFaceName);
    if (type == TRUETYPE_FONTTYPE) reinterpret_cast<CFComboBox*>(list)->InsertItemSorted(face);
    return 1;
}

}  // namespace

// m_entries is copied from m_given, not from the parameter, which is already moved from. This
// needs m_given to be declared first. It stays as it came, for OnOK to hand over beside the edited
// list.
CWatermarkDlg::CWatermarkDlg(IConfigurator* configurator, std::vector<WatermarkData> watermarks,
                             WatermarkData& current, IDevMode& settings)
    : CListEditingDialog(configurator, FeatureIdNameMap::GetName(kFeatureWatermark),
                         {kList, kAdd, kUpdate, kDelete, kMessage}),
      m_given(std::move(watermarks)),
      m_entries(m_given),
      m_current(current),
      m_settings(settings),
      m_hasColor(IsModelElementOn(configurator, kFeatureColorMode)) {}

// True only for OK. After a cancel the caller's watermark is still what it was, since OnOK alone
// writes to it.
bool CWatermarkDlg::Run() {
    return DoModal(kDialogSize, GetActiveWindow(), DialogButtons::OkCancelHelp) == IDOK;
}

// --- Controls ---

std::span<const SettingRow> CWatermarkDlg::GetRows() const {
    using T = CWatermarkDlg;
    constexpr Edge right = kRight - 6;
    static constexpr SettingRow kRows[] = {
        {kListFrame, u"CurrentWMGroup", kGroup, {0, 0, 168, 98}},
        {kList, u"CurrentWMListBox", kInto<&T::m_list>, {6, 13, 162, 73}},
        {kAdd, u"CurrentWMAddBtn", kButton, {6, 78, 56, 92}},
        {kUpdate, u"CurrentWMUpdateBtn", kButton, {59, 78, 109, 92}},
        {kDelete, u"CurrentWMDeleteBtn", kButton, {112, 78, 162, 92}},

        {kMessageFrame, u"WMMessageGroup", kGroup, {0, 103, 168, 152}},
        {kMessage, u"WMMessageEdit", kInto<&T::m_text>, {12, 116, 162, 131}},
        {kFirstPage, u"WMMessageCheckBox", kInto<&T::m_firstPage>, {12, 136, 162, 146}},

        {kAngleFrame, u"MessageAngleGroup", kGroup, {0, 157, 168, 212}},
        {kFlat, u"MessageAngleRadio1", kInto<&T::m_flat>, {12, 170, 162, 180}},
        {kUpright, u"MessageAngleRadio2", kInto<&T::m_upright>, {12, 183, 162, 193}},
        {kTurned, u"MessageAngleRadio3", kInto<&T::m_turned>, {12, 196, 68, 206}},
        {kAngle, u"MessageAngleEdit", kInto<&T::m_angle, kAngleArrows>, {69, 193, 113, 208}},
        {kAngleUnit, u"MessageAngleStatic", kText, {116, 197, 162, 205}},

        {kFontFrame, u"FontAttrGroup", kGroup, {173, 103, kRight, 212}},
        {kFaceCaption, u"FontAttrStatic1", kText, {185, 119, 229, 127}},
        {kFace, u"FontAttrNameCombo", kInto<&T::m_face>, {230, 116, right, 130}},
        {kStyleCaption, u"FontAttrStatic2", kText, {185, 138, 229, 146}},
        {kStyle, u"FontAttrStyleCombo", kInto<&T::m_style>, {230, 135, right, 149}},
        {kColorCaption, u"FontAttrStatic3", kText, {185, 157, 229, 165}},
        {kColor, u"FontAttrColorCombo", kInto<&T::m_color>, {230, 154, right, 168}},
        {kSizeCaption, u"FontAttrStatic4", kText, {185, 176, 229, 184}},
        {kSize, u"FontAttrSizeEdit", kInto<&T::m_size, kSizeArrows>, {230, 173, 274, 188}},
        {kSizeRange, u"FontAttrStatic6", kText, {277, 176, right, 184}},
        {kShadeCaption, u"FontAttrStatic5", kText, {185, 196, 229, 204}},
        {kShade, u"FontAttrShadeCombo", kInto<&T::m_shade>, {230, 193, right, 207}},
    };
    return kRows;
}

bool CWatermarkDlg::HasRow(BYTE id) const {
    return m_hasColor || (id != kColorCaption && id != kColor);
}

// Without colours the rows from the size on start from an area 19 units higher: the size field
// moves from 173 to 154, where the colours would have been, and the shades from 193 to 174.
void CWatermarkDlg::CreateRows(const RECT& area) {
    RECT below = area;
    if (!m_hasColor) below.top -= DLUToPixelsY(kRowDistance);
    for (const SettingRow& row : GetRows())
        if (HasRow(row.id)) CreateRow(row, row.id >= kSizeCaption ? below : area);
}

void CWatermarkDlg::FillLists() {
    // An empty face name together with DEFAULT_CHARSET asks for the fonts of all character sets.
    LOGFONTW request{};
    request.lfCharSet = DEFAULT_CHARSET;
    const HDC context = GetDC(m_face);
    EnumFontFamiliesExW(context, &request, AddFace, reinterpret_cast<LPARAM>(&m_face), 0);
    ReleaseDC(m_face, context);

    // The values count up with the rows, so a row of this list is the style itself: GetOffered
    // stores the row number as the style, and ShowEntry selects by its bits.
    int value = 0;
    for (const LPCWSTR style : kWatermarkStyles)
        m_style.AddItem(GetItemText(u"FontAttrStyleCombo", style), value++);
    value = 0;
    for (const LPCWSTR shade : kWatermarkShades)
        m_shade.AddItem(GetItemText(u"FontAttrShadeCombo", shade), value++);
    // The list of colours isn't created on such models, so there is nothing to fill.
    if (!m_hasColor) return;
    m_color.SetPictures(kSwatchWidth, kSwatches);
    value = 0;
    for (const LPCWSTR color : kWatermarkColors) {
        m_color.AddItemWithImage(GetItemText(u"FontAttrColorCombo", color), value, value);
        ++value;
    }
}

bool CWatermarkDlg::OnInitDialog() {
    CListEditingDialog::OnInitDialog();
    SetTitle(GetControlText(kDialog));
    FillLists();
    // One character less than the field has, which leaves room for the terminating zero.
    m_text.SetLimitText(std::size(m_edited.Text) - 1);
    if (std::ranges::any_of(m_entries, [&](const auto& entry) { return IsPredefined(entry); }))
        m_text.AddHandler(&m_textRule);
    m_angle.SetRange(-kMaxAngle, kMaxAngle);
    m_angle.SetBalloonTip(LoadMessageText(u"AngleBaloonTitle"),
                          LoadMessageText(u"AngleBaloonMessage"));
    m_size.SetRange(kMinSize, kMaxSize);
    m_size.SetBalloonTip(LoadMessageText(u"SizeBaloonTitle"),
                         LoadMessageText(u"SizeBaloonMessage"));
    // The shown range comes from the field's rule, so it has to follow SetRange.
    SetWindowTextW(GetControl(kSizeRange),
                   m_size.GetRule().DescribeRange(GetControlText(u"FontAttrStatic6")).c_str());

    RECT preview = DLURectToPixels(kPreview);
    const RECT content = GetContentRect();
    m_preview.Create(m_hWnd, Moved(preview, content.left, content.top), m_settings,
                     *GetConfigurator());

    // A watermark that only the document has is listed too, or OK would take it from the document.
    m_ofDocument = FindWatermark(GetConfigurator(), m_entries, m_current);
    m_isVisitor = m_ofDocument < 0;
    if (m_isVisitor) {
        m_ofDocument = static_cast<int>(m_entries.size());
        m_entries.push_back(m_current);
    }
    // Entry 0 has no text and gets its name from the list's own caption; the others show theirs.
    std::vector<std::u16string> names = {GetControlText(u"CurrentWMListBox")};
    for (const WatermarkData& entry : std::span(m_entries).subspan(1))
        names.push_back(GetShownText(entry));
    FillList(names, m_ofDocument);
    return true;
}

void CWatermarkDlg::OnHelp() {
    ShowHelpOf(kDialog);
}

// --- The fields ---

bool CWatermarkDlg::IsPredefined(const WatermarkData& watermark) const {
    return GetConfigurator()->IsPredefinedWatermark(
        std::u16string(FieldText(watermark.Text)).c_str());
}

std::u16string CWatermarkDlg::GetShownText(const WatermarkData& watermark) const {
    return GetWatermarkText(GetConfigurator(), FieldText(watermark.Text));
}

// A font that isn't installed shows as another one, but stays until the user chooses.
void CWatermarkDlg::ShowEntry(int index) {
    m_edited = m_entries[index];
    m_text.SetText(GetShownText(m_edited));
    // A predefined text is a key that the configurator knows, so the user may change its looks but
    // not its words.
    EnableWindow(m_text, !IsPredefined(m_edited));
    m_firstPage.SetCheck(m_edited.FirstPageOnly != 0);

    // The field's answer goes back into the copy, so m_edited has the value that the field really
    // took, not one outside its range.
    m_edited.Angle = static_cast<SHORT>(m_angle.SetValue(m_edited.Angle));
    m_edited.FontSize = static_cast<WORD>(m_size.SetValue(m_edited.FontSize));
    m_flat.SetCheck(m_edited.Angle == 0);
    m_upright.SetCheck(m_edited.Angle == kMaxAngle);
    // Other angles than 0 and 90 fall to the third button, -90 among them.
    m_turned.SetCheck(m_edited.Angle != 0 && m_edited.Angle != kMaxAngle);

    // The search falls back from the watermark's font to Arial and then to the first row, but
    // changes only the list: m_edited keeps the name.
    int face = m_face.FindStringExact(-1, std::u16string(FieldText(m_edited.Face)).c_str());
    if (face < 0) face = m_face.FindStringExact(-1, kUsualFace);
    m_face.SetCurSel(std::max(face, 0));
    m_style.SetCurSel(m_edited.Style & (kWatermarkBold | kWatermarkItalic));
    const WatermarkTone tone = FindWatermarkTone(m_edited.Color);
    // A colour that isn't in the table gives -1 twice, which leaves both lists without a chosen
    // row.
    m_color.SetCurSel(tone.color);
    m_shade.SetCurSel(tone.shade);
    // Comes last, because Take reads the state of the turned button that was set above.
    Take(m_edited);
}

void CWatermarkDlg::Take(const WatermarkData& watermark) {
    m_edited = watermark;
    // Goes by the button and not by the angle: who types 0 or 90 while the third button is checked
    // can go on typing.
    for (const BYTE id : {kAngle, kAngleArrows, kAngleUnit})
        EnableWindow(GetControl(id), m_turned.IsChecked());
    m_preview.Draw(m_edited);
    UpdateButtons();
}

// Computes what a click or a row would lead to and changes nothing itself. The preview uses it for
// hovering and the handlers for real choices, so both show the same result.
WatermarkData CWatermarkDlg::GetOffered(UINT id, int row) {
    // For row 0 of the list no case below applies, and the result is m_edited as it stands.
    if (id == kList && row > 0) return m_entries[row];
    WatermarkData watermark = m_edited;
    // Without colours the shades are those of row 0, Gray: shade row 2 then gives 0x808080.
    const int color = m_hasColor ? m_color.GetCurSel() : 0;
    switch (id) {
        case kFirstPage:
            // Flips the stored state, so that hovering over the box previews what a click would
            // bring.
            watermark.FirstPageOnly = watermark.FirstPageOnly == 0;
            break;
        case kFlat:
            watermark.Angle = 0;
            break;
        case kUpright:
            watermark.Angle = kMaxAngle;
            break;
        case kTurned:
            watermark.Angle = static_cast<SHORT>(m_angle.GetValue());
            break;
        case kFace:
            SetFieldText(watermark.Face, m_face.GetRowText(row));
            break;
        case kStyle:
            watermark.Style = static_cast<WORD>(row);
            break;
        case kColor:
            // A shade of -1 counts as the first: Red chosen with no shade gives 0x0000FF, after
            // which OnChosen shows ExtraDark.
            watermark.Color = GetWatermarkColor({row, m_shade.GetCurSel()});
            break;
        case kShade:
            watermark.Color = GetWatermarkColor({color, row});
            break;
    }
    return watermark;
}

// --- What the user does ---

BOOL CWatermarkDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    // The ranges also cover captions and frames, but the notification code narrows them to the
    // controls that send it.
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&CWatermarkDlg::OnClicked>(kFirstPage, kTurned, BN_CLICKED),
        CommandRangeTo<&CWatermarkDlg::OnChosen>(kFace, kShade, CBN_SELCHANGE),
        CommandRangeTo<&CWatermarkDlg::OnTyped>(kMessage, kSize, EN_CHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CListEditingDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CWatermarkDlg::OnHover(UINT code) {
    // The code has the control in its low word and the row in its high word, the order in which
    // GetOffered takes them.
    const WatermarkData hovered = GetOffered(LOWORD(code), HIWORD(code));
    const bool isNew = std::memcmp(&hovered, &m_edited, sizeof(hovered)) != 0;
    // Without a difference there is no second watermark to show, and the preview draws just the
    // edited one.
    m_preview.Draw(m_edited, isNew ? &hovered : nullptr);
}

void CWatermarkDlg::OnClicked(WORD, WORD id, HWND) {
    Take(GetOffered(id, 0));
}

void CWatermarkDlg::OnChosen(WORD, WORD id, HWND list) {
    const CComboBoxEx combo(list);
    Take(GetOffered(id, combo.GetCurSel()));
    // A colour that wasn't in the lists now is.
    const WatermarkTone tone = FindWatermarkTone(m_edited.Color);
    m_color.SetCurSel(tone.color);
    m_shade.SetCurSel(tone.shade);
}

void CWatermarkDlg::OnTyped(WORD, WORD id, HWND) {
    WatermarkData watermark = m_edited;
    if (id == kAngle && m_angle.TakeChange())
        watermark.Angle = static_cast<SHORT>(m_angle.GetValue());
    if (id == kSize && m_size.TakeChange())
        watermark.FontSize = static_cast<WORD>(m_size.GetValue());
    // The field shows a predefined watermark's text in its readable form. Taking that over would
    // replace the key by plain words, and the entry would no longer count as predefined.
    if (id == kMessage && !IsPredefined(m_edited)) SetFieldText(watermark.Text, m_text.GetText());
    Take(watermark);
}

// --- The watermarks ---

bool CWatermarkDlg::AreFieldsChanged() {
    // The text isn't compared, as GetActions asks this for predefined watermarks, which keep
    // theirs. The font's name is compared as text, so bytes after its end don't count.
    const WatermarkData& entry = m_entries[GetChosen()];
    return entry.FontSize != m_edited.FontSize || entry.Angle != m_edited.Angle ||
           entry.FirstPageOnly != m_edited.FirstPageOnly || entry.Style != m_edited.Style ||
           entry.Color != m_edited.Color || FieldText(entry.Face) != FieldText(m_edited.Face);
}

// Not what the rows show: a user's "Draft" is another one than the predefined, and "None" is a
// text.
std::u16string CWatermarkDlg::GetEntryName(int index) const {
    return std::u16string(FieldText(m_entries[index].Text));
}

// The first entry stays what it is, and predefined ones keep their text.
CListEditingDialog::Actions CWatermarkDlg::GetActions() {
    if (IsPredefined(m_edited)) return {.update = AreFieldsChanged()};
    Actions actions = CListEditingDialog::GetActions();
    // Entry 0 can serve as a start for a new watermark, but must stay in place itself: the list's
    // names and what OnOK saves both count on it.
    if (GetChosen() == 0) actions.update = actions.remove = false;
    return actions;
}

std::u16string CWatermarkDlg::StoreEntry(int index) {
    // An index just past the end means a new entry. It takes the font that the list shows, while
    // an update keeps the stored name even if that font isn't installed.
    if (index == static_cast<int>(m_entries.size())) {
        SetFieldText(m_edited.Face, m_face.GetRowText(m_face.GetCurSel()));
        m_entries.push_back(m_edited);
    }
    m_entries[index] = m_edited;
    // Once the user has stored it, the document's watermark is an ordinary entry, and OnOK keeps
    // it whichever one is chosen.
    if (index == m_ofDocument) m_isVisitor = false;
    return GetShownText(m_edited);
}

// Tidying the list is no choice: the document keeps what it has, or has none.
int CWatermarkDlg::DeleteEntry(int index) {
    m_entries.erase(m_entries.begin() + index);
    // m_ofDocument has to follow the erased row: if it is 3, deleting entry 1 makes it 2, and
    // deleting entry 3 itself makes it 0, no watermark.
    if (index == m_ofDocument) {
        m_ofDocument = 0;
        m_isVisitor = false;
    } else if (index < m_ofDocument) {
        --m_ofDocument;
    }
    return m_ofDocument;
}

bool CWatermarkDlg::OnOK() {
    CListEditingDialog::OnOK();
    m_current = m_entries[GetChosen()];
    std::vector<WatermarkData> kept = m_entries;
    // A watermark that came with the document goes into the user's list only if it is the chosen
    // one. It was needed in m_entries until here, so it is taken out of a copy.
    if (m_isVisitor && m_ofDocument != GetChosen()) kept.erase(kept.begin() + m_ofDocument);
    // Entry 0 is left out, since the page puts its own in front whenever it lists the watermarks.
    SaveWatermarkList(GetConfigurator(), std::span(kept).subspan(1), m_given);
    return true;
}

// What was only typed is no loss.
bool CWatermarkDlg::OnCancel() {
    // The base class is asked only after a change to the list; otherwise the dialog closes at
    // once.
    return !IsListChanged() || CListEditingDialog::OnCancel();
}
