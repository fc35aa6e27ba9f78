/*
 * Edits a list of custom papers in a dialog and stores it. EditedPapers reads the list and
 * remembers whether the reading was cut short; the dialog works on copies in m_entries, so Cancel
 * leaves the list as it was. The base class handles the list and its buttons, and the overrides
 * here supply showing, storing and deleting of one entry. OnOK puts the copies back into the list
 * and stores them if MayStore allows it. Load has to run before the dialog is made, since the
 * constructor copies the list.
 */
#include "features/paper/custom_papers_dialog.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/log.h"
#include "framework/questions.h"
#include "interfaces/configurator_interface.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "printer/paper_lists.h"

namespace {

enum : BYTE {
    kListFrame = 11,
    kList,
    kAdd,
    kUpdate,
    kDelete,
    kNameFrame,
    kName,
    kSizeFrame,
    kWidthText,
    // The numbers jump here and at kLength, and the names after each jump count on from it, so
    // kInches is 26.
    kWidth = 21,
    kMillimetres,
    kLengthText,
    kLength = 25,
    kInches,
    kWidthArrows,
    kLengthArrows,
};

constexpr LPCWSTR kDialog = u"CustomPapersDlg";
constexpr SIZE kSize = {250, 203};  // dialog units

}  // namespace

void EditedPapers::Load(IConfigurator* configurator) {
    if (isCut) return;
    CustomPaperList stored;
    LoadCustomPaperList(configurator, &stored, isOfDevice, &isCut);
    // A complete reading replaces the list. One that was cut short only fills an empty list: with
    // three papers held from before and two read now, the three stay.
    if (!isCut || list.IsEmpty()) list = std::move(stored);
}

bool EditedPapers::MayStore() const {
    if (isCut) LogLine(u"Custom papers are not stored: the stored ones could not all be read");
    return !isCut;
}

CCustomPapersDlg::CCustomPapersDlg(IConfigurator* configurator, EditedPapers& papers,
                                   PaperSizeData& current, IDevMode* defaults)
    : CListEditingDialog(configurator, FeatureIdNameMap::GetName(kFeaturePaperSize),
                         {kList, kAdd, kUpdate, kDelete, kName}),
      m_papers(papers),
      m_current(current),
      m_usual(ReadBlock<PaperSizeData>(defaults, kFeaturePaperSize)) {
    for (const PaperSizeData* paper : papers.list) m_entries.push_back(*paper);
}

bool CCustomPapersDlg::Run() {
    return DoModal(kSize, GetActiveWindow(), DialogButtons::OkCancelHelp) == IDOK;
}

std::span<const SettingRow> CCustomPapersDlg::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kListFrame, u"CustomPaperGroup", kGroup, {0, 0, kRight, 98}},
        {kList, u"CustomPaperList", kPlain<ControlKind::ListBox>, {12, 13, kRight - 6, 73}},
        {kAdd, u"AddButton", kButton, {kRight - 162, 78, kRight - 112, 92}},
        {kUpdate, u"UpdateButton", kButton, {kRight - 109, 78, kRight - 59, 92}},
        {kDelete, u"DeleteButton", kButton, {kRight - 56, 78, kRight - 6, 92}},
        {kNameFrame, u"CustomNameGroup", kGroup, {0, 103, kRight, 137}},
        {kName, u"CustomNameEdit", kPlain<ControlKind::Edit>, {12, 116, kRight - 6, 131}},
        {kSizeFrame, u"CustomDimensionGroup", kGroup, {0, 142, kRight, 196}},
        {kWidthText, u"WidthStatic", kText, {12, 158, 93, 166}},
        {kWidth,
         u"WidthSpin",
         kInto<&CCustomPapersDlg::m_width, kWidthArrows>,
         {93, 155, 137, 170}},
        {kLengthText, u"HeightStatic", kText, {12, 178, 93, 186}},
        {kLength,
         u"HeightSpin",
         kInto<&CCustomPapersDlg::m_length, kLengthArrows>,
         {93, 175, 137, 190}},
        {kMillimetres,
         u"MmRadio",
         kInto<&CCustomPapersDlg::m_millimetres>,
         {kRight - 59, 157, kRight - 6, 167}},
        {kInches,
         u"InchRadio",
         kInto<&CCustomPapersDlg::m_inches>,
         {kRight - 59, 177, kRight - 6, 187}},
    };
    return kRows;
}

bool CCustomPapersDlg::OnInitDialog() {
    CListEditingDialog::OnInitDialog();
    SetTitle(GetControlText(kDialog));
    // One character less than the array holds, which leaves room for the closing zero.
    CEdit(GetControl(kName)).SetLimitText(std::size(m_shown.Name) - 1);

    const CustomPaperLimits limits =
        GetCustomPaperLimits(GetConfigurator()->GetFeatureNode(kFeatureCustomPaper));
    m_width.SetRange(limits.minWidth, limits.maxWidth);
    m_length.SetRange(limits.minLength, limits.maxLength);
    for (LengthField* field : {&m_width, &m_length})
        field->SetBalloonTip(LoadMessageText(u"InchMMBaloonTitle"),
                             LoadMessageText(u"InchMMBaloonMessage"));

    std::vector<std::u16string> names;
    int chosen = m_entries.empty() ? -1 : 0;
    for (const PaperSizeData& paper : m_entries) {
        // names has as many entries as there are papers before this one, so its size is this
        // paper's index. Without a match the first entry is chosen, and -1 stands for an empty
        // list.
        if (paper.Value == m_current.Value) chosen = static_cast<int>(names.size());
        names.emplace_back(FieldText(paper.Name));
    }
    // Has to come before the list is filled, as ShowEntry takes the unit from this button when
    // there is no paper.
    m_inches.SetCheck(m_current.Inch != 0);
    FillList(names, chosen);
    return true;
}

BOOL CCustomPapersDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                            LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CCustomPapersDlg::OnUnit>(kMillimetres, BN_CLICKED),
        CommandTo<&CCustomPapersDlg::OnUnit>(kInches, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CListEditingDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// --- The fields ---

void CCustomPapersDlg::ShowInches(bool inches) {
    m_millimetres.SetCheck(!inches);
    m_inches.SetCheck(inches);
    const struct {
        LengthField& field;
        BYTE text;
        LPCWSTR name;
    } kLengths[] = {
        {m_width, kWidthText, inches ? u"WidthInchStatic" : u"WidthStatic"},
        {m_length, kLengthText, inches ? u"HeightInchStatic" : u"HeightStatic"},
    };
    for (const auto& [field, text, name] : kLengths) {
        // The value is read under the old rule and set again under the new one, so that the field
        // shows the same length in the other unit.
        const int value = field.GetValue();
        field.GetRule().SetInches(inches);
        field.UpdateTextLimit();
        field.SetValue(value);
        SetWindowTextW(GetControl(text),
                       field.GetRule().DescribeRange(GetControlText(name)).c_str());
    }
}

void CCustomPapersDlg::OnUnit() {
    ShowInches(m_inches.IsChecked());
    UpdateButtons();
}

// Without papers the fields offer the usual one.
void CCustomPapersDlg::ShowEntry(int index) {
    // Length stands before width in this record.
    PaperSizeData paper{0, m_usual.Length, m_usual.Width, u"", m_inches.IsChecked()};
    if (index >= 0) paper = m_entries[index];
    ShowInches(paper.Inch != 0);
    m_width.SetValue(paper.Width);
    m_length.SetValue(paper.Length);
    SetWindowTextW(GetControl(kName), std::u16string(FieldText(paper.Name)).c_str());
    // Read back from the fields instead of copied from the paper, so that whatever the fields do
    // to a value when it is set doesn't count as the user's change.
    m_shown = ReadFields();
}

PaperSizeData CCustomPapersDlg::ReadFields() {
    // Value stays 0 here; StoreEntry gives the paper its own.
    PaperSizeData paper{};
    paper.Width = static_cast<WORD>(m_width.GetValue());
    paper.Length = static_cast<WORD>(m_length.GetValue());
    paper.Inch = m_inches.IsChecked();
    SetFieldText(paper.Name, WindowText(GetControl(kName)));
    return paper;
}

bool CCustomPapersDlg::AreFieldsChanged() {
    const PaperSizeData now = ReadFields();
    // A change of the unit alone counts too, which is why OnUnit updates the buttons.
    return now.Width != m_shown.Width || now.Length != m_shown.Length || now.Inch != m_shown.Inch;
}

// Some printers take custom paper with the short edge first only.
void CCustomPapersDlg::TurnUpright() {
    const int width = m_width.GetValue();
    const int length = m_length.GetValue();
    // Equal edges count as upright. 2970 by 2100 becomes 2100 by 2970, and the message, with just
    // an OK button, tells the user afterwards.
    if (width <= length || !GetConfigurator()->RequiresPortraitCustomSize()) return;
    m_width.SetValue(length);
    m_length.SetValue(width);
    AskQuestion(*this, u"SwitchSizesMessageText", u"SwitchSizesMessageTitle", MB_OK);
}

// --- The papers ---

// Papers are known by their value, also after others were deleted.
WORD CCustomPapersDlg::GetFreeValue() const {
    // Takes the lowest free number from the start value up: with start and start + 2 in use it
    // returns start + 1, so the number of a deleted paper can be used again.
    WORD value = m_papers.isOfDevice ? kDeviceCustomPaper : kUserCustomPaper;
    while (std::ranges::count(m_entries, value, &PaperSizeData::Value) > 0) ++value;
    return value;
}

std::u16string CCustomPapersDlg::StoreEntry(int index) {
    // Comes first, so that ReadFields gets the turned measures.
    TurnUpright();
    PaperSizeData paper = ReadFields();
    // An index one past the end means a new paper. An existing one keeps its value, so that
    // settings which refer to it by value still find it.
    if (index == static_cast<int>(m_entries.size())) {
        paper.Value = GetFreeValue();
        m_entries.push_back(paper);
    } else {
        paper.Value = m_entries[index].Value;
        m_entries[index] = paper;
    }
    return std::u16string(FieldText(paper.Name));
}

int CCustomPapersDlg::DeleteEntry(int index) {
    m_entries.erase(m_entries.begin() + index);
    // The index returned is that of the last entry left, or -1 when the list is now empty.
    return static_cast<int>(m_entries.size()) - 1;
}

bool CCustomPapersDlg::OnOK() {
    CListEditingDialog::OnOK();
    // With nothing chosen, the caller's paper stays as it was.
    if (GetChosen() >= 0) m_current = m_entries[GetChosen()];
    m_papers.list.RemoveAll();
    for (const PaperSizeData& paper : m_entries)
        m_papers.list.Add(std::make_unique<PaperSizeData>(paper));
    // The list already has the edits here, so the caller goes on with them even when they aren't
    // stored.
    if (!m_papers.MayStore()) return true;
    GetConfigurator()->StoreCustomPaperList(&m_papers.list, m_papers.isOfDevice);
    GetConfigurator()->StoreCustomPaperData(&m_papers.list, m_papers.isOfDevice);
    return true;
}

void CCustomPapersDlg::OnHelp() {
    ShowHelpOf(kDialog);
}
