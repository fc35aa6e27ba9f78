/*
 * Builds the page for covers, inserted sheets and exception pages, and shows its list. m_pages
 * holds the records, and m_rows is the order of rows last put into the window, so that an index
 * from the window is looked up in m_rows. FillList has to follow a change of m_pages to keep the
 * two in step. OnCreate needs the controls first, then fills the combo boxes and the list, and
 * last gives the editor its starting values. Loading replaces the records only if they differ, and
 * saving writes them back as one block.
 */
#include "features/covers/special_pages.h"

#include <algorithm>
#include <cstring>

#include "core/arrays.h"
#include "framework/feature_core.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_format.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Dialog units. The lowest frame is as high as its rows need.
constexpr int kGap = 5;
// The top of the combo box for kinds in GetRows. CreateColumn passes the distance from here to
// kPlaceTop, 19 units, as a negative drop for the cover picture, so the three numbers have to
// change together.
constexpr int kKindTop = 117;
constexpr int kPlaceTop = 136;   // of what belongs to one kind alone
constexpr int kOptionTop = 247;  // of the lowest frame
constexpr int kResetHeight = 14;

constexpr LPCWSTR kListColumns[] = {u"PagesColumn", u"TypeColumn", u"SetupColumn"};
constexpr int kSetupColumn = 2;
constexpr int kShortColumnShare = 26;  // percent of the width, at least, for the others
constexpr int kCellMargin = 8;         // dialog units

std::u16string DescribeRange(const ExceptionRecord& exception) {
    const int first = exception.FirstPage;
    const int last = exception.LastPage;
    return first == last ? Format(u"%d", last) : Format(u"%d-%d", first, last);
}

}  // namespace

// The order matters: CreateRows takes the first entry for the covers, and CreateLowestFrames takes
// the other two for the lowest frame.
const CFeatureSpecialPages::Column CFeatureSpecialPages::kColumns[3] = {
    {kCovers, &CFeatureSpecialPages::m_covers, kFeatureCoverPage, PageKind::Cover,
     kFieldSpecialCoverMode},
    {kOptions, &CFeatureSpecialPages::m_options, kFeatureCoverOption, PageKind::Cover,
     kFieldSpecialCoverOption},
    {kDuplex, &CFeatureSpecialPages::m_duplex, kFeatureDuplex, PageKind::Exception,
     kFieldExceptionDuplex},
};

CFeatureSpecialPages::CFeatureSpecialPages(IConfigurator* configurator, DWORD featureId)
    : CFeature(configurator, featureId) {}

// --- Controls ---

std::span<const SettingRow> CFeatureSpecialPages::GetRows() const {
    using T = CFeatureSpecialPages;
    constexpr Edge right = kRight - kFrameMargin;
    constexpr Edge indent = kColumn + kGap;
    constexpr Edge deeper = kColumn + 2 * kGap;
    // The controls for inserts and for exceptions lie over each other from kPlaceTop down, since
    // they belong to different kinds. CreateRows also makes the picture columns when it reaches
    // kPaperFrame and kReset, so moving either of these rows moves the pictures in the Tab order
    // too.
    static constexpr SettingRow kRows[] = {
        {kList, u"SpecialPagesList", kPlain<ControlKind::ListView>, {0, 0, kRight, 80}},
        {kUp, u"UpButton", kButton, {0, 85, 46, 99}},
        {kDown, u"DownButton", kButton, {51, 85, 97, 99}},
        {kAdd, u"AddButton", kButton, {102, 85, 148, 99}},
        {kUpdate, u"UpdateButton", kButton, {153, 85, 199, 99}},
        {kDelete, u"DeleteButton", kButton, {204, 85, kRight, 99}},

        {kKindFrame, u"PageOptionsGroup", kGroup, {0, 104, kRight, 185}},
        {kKind, u"PageOptionsCombo", kInto<&T::m_kind>, {kColumn, 117, right, 131}},
        {kBefore, u"InsertBeforeRadio", kInto<&T::m_before>, {indent, kPlaceTop, right, 146}},
        {kAfter, u"InsertAfterRadio", kInto<&T::m_after>, {indent, 149, right, 159}},
        {kInsertPages,
         u"InsertPageEdit",
         kInto<&T::m_insertPages>,
         {deeper, 164, kRight - 68, 179}},
        {kInsertExample, u"InsertPageInfoStatic", kText, {kRight - 63, 167, right, 175}},
        {kExceptionCaption, u"ExceptionPageStatic", kText, {indent, kPlaceTop, right, 144}},
        {kExceptionPages,
         u"ExceptionPageEdit",
         kInto<&T::m_exceptionPages>,
         {indent, 149, kRight - 68, 164}},
        {kExceptionExample, u"ExceptionPageInfoStatic", kText, {kRight - 63, 152, right, 160}},

        {kPaperFrame, u"PaperOptionsGroup", kGroup, {0, 190, kRight, 242}},
        {kSource,
         u"PaperSourceCombo",
         kInto<&T::m_source>,
         {kColumn, 203, right, 217},
         {kSourceCaption, u"PaperSourceStatic", 12}},
        {kType,
         u"PaperTypeCombo",
         kInto<&T::m_type>,
         {kColumn, 222, right, 236},
         {kTypeCaption, u"PaperTypeStatic", 12}},

        {kReset, u"ResetButton", kButton, {kRight - 50, kBottom - kResetHeight}},
    };
    return kRows;
}

bool CFeatureSpecialPages::HasRow(BYTE id) const {
    const ConfigElement* model = GetModelElement(GetConfigurator(), GetFeatureId());
    // The button is left out only if the model has an element for this feature whose RESET says
    // so; a model without such an element keeps it.
    return id != kReset || !model || model->GetBoolAttribute(u"RESET", true);
}

std::u16string CFeatureSpecialPages::GetControlName(UINT id) const {
    // Each column knows the names of its own radio buttons. An empty answer from all three passes
    // the id on to the pictures and then to the base class.
    for (const Column& column : kColumns)
        if (const std::u16string name = (this->*column.column).GetName(id); !name.empty())
            return name;
    switch (LocalId(id)) {
        case kCovers:
            return u"PageOptionsIcon";
        case kOptions:
            return u"CoverOptIcon";
        case kDuplex:
            return u"DoubleSidedIcon";
        default:
            return CFeature::GetControlName(id);
    }
}

// "No cover" is no choice for a cover, and only some printers know a default for single pages.
std::vector<PictureColumn::Choice> CFeatureSpecialPages::GetChoices(const Column& column,
                                                                    IDevMode* working) const {
    const CFeatureDescriptor texts(GetConfigurator(), FeatureIdNameMap::GetName(column.feature));
    std::vector<PictureColumn::Choice> choices = DescribeChoices(texts, column.feature, working);
    const bool knowsDefault = GetConfigurator()->GetPrinterLanguage() == kLanguageWithDefaultDuplex;
    std::erase_if(choices, [&](const PictureColumn::Choice& choice) {
        return column.feature == kFeatureDuplex
                   ? choice.value == kDuplexPrinterDefault && !knowsDefault
                   : choice.value == 0;
    });
    return choices;
}

int CFeatureSpecialPages::GetHeight(IDevMode* working) {
    int rows = 0;
    // The covers stand higher up, in the frame for kinds, so they don't count here. The other two
    // share one place, so the taller one decides.
    for (const Column& column : kColumns)
        if (column.id != kCovers)
            rows = std::max(rows, PictureColumn::GetHeight(GetChoices(column, working).size()));
    // The part for the reset button is the same amount that CreateLowestFrames takes off the area;
    // change both together, or the frames and the button will no longer fit.
    return kOptionTop + kFrameTop + rows + kFrameMargin +
           (HasRow(kReset) ? kGap + kResetHeight : 0);
}

// The covers stand under the list of kinds and begin further to the right; the other two share the
// lowest frame.
void CFeatureSpecialPages::CreateColumn(const Column& column, IDevMode* working) {
    const bool isBelowKind = column.id == kCovers;
    const int indent = isBelowKind ? DLUToPixelsX(kGap) : 0;
    RECT area = GetArea();
    const int top = area.top;
    area.top = top + DLUToPixelsY(isBelowKind ? kPlaceTop : kOptionTop + kFrameTop);
    area.left -= indent;
    area.right -= DLUToPixelsX(kFrameMargin);
    (this->*column.column)
        .Create({.parent = GetControlParent(),
                 .tip = GetControlDesc(GetControlName(column.id)).tooltip,
                 .area = area,
                 .column = DLUToPixelsX(GetColumn()) + indent,
                 .firstId = GetFirstId() | column.id,
                 .hoverHandler = nullptr,
                 .pictureDrop = isBelowKind ? -DLUToPixelsY(kPlaceTop - kKindTop) : 0},
                GetChoices(column, working));
}

// The Tab key goes from control to control in the order in which they are made: from top to bottom.
void CFeatureSpecialPages::CreateRows(const RECT& area) {
    for (const SettingRow& row : GetRows()) {
        // Made just before the paper frame, so that Tab goes from the kind and its pages to the
        // covers and only then to the paper lists.
        if (row.id == kPaperFrame) CreateColumn(kColumns[0], GetWorkingDevMode());
        // This stands outside the HasRow test because kReset is in the table even for models
        // without the button. Inside it, such models would lose the lowest frames and their
        // pictures.
        if (row.id == kReset) CreateLowestFrames(area);
        if (HasRow(row.id)) CreateRow(row, area);
    }
}

void CFeatureSpecialPages::CreateLowestFrames(RECT area) {
    // Both frames have the same place, one for cover options and one for duplex, which belong to
    // different kinds.
    static constexpr SettingRow kFrames[] = {
        {kOptionFrame, u"CoverOptGroup", kGroup, {0, kOptionTop}},
        {kDuplexFrame, u"DoubleSidedGroup", kGroup, {0, kOptionTop}},
    };
    // The frames name only their left and top edges, so the area has to end above the reset button
    // before they are made.
    if (HasRow(kReset)) area.bottom -= DLUToPixelsY(kGap + kResetHeight);
    for (const SettingRow& frame : kFrames) CreateRow(frame, area);
    for (const Column& column : {kColumns[1], kColumns[2]})
        CreateColumn(column, GetWorkingDevMode());
}

bool CFeatureSpecialPages::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    for (CFParseEdit* edit : {&m_insertPages, &m_exceptionPages}) {
        edit->AddHandler(&m_pageRule);
        edit->SetBalloonTip(LoadMessageText(u"BaloonTitle"), LoadMessageText(u"BaloonMessage"));
    }

    for (const Kind& kind : kKinds)
        m_kind.AddItem(GetItemText(u"PageOptionsCombo", kind.name), static_cast<int>(kind.kind));
    for (const auto& [list, feature] :
         {std::pair(&m_source, kFeaturePaperSource), std::pair(&m_type, kFeaturePaperType)}) {
        CCoreArrayEx<std::int64_t> values;
        working->GetVisibleOptions(feature, &values);
        list->FillWithValues(GetConfigurator(), feature, values);
    }

    CListViewCtrl list(GetControl(kList));
    list.AddExtendedStyle(LVS_EX_FULLROWSELECT);
    // The columns start with no width; FitColumns sets it as soon as FillList has measured the
    // texts.
    for (int i = 0; i <= kSetupColumn; ++i)
        list.InsertColumn(i, GetItemText(u"SpecialPagesList", kListColumns[i]).c_str(), 0);
    FillList();

    // Sheets begin with the paper of the document, covers as the printer has them by default.
    const WORD source = ReadBlock<WORD>(working, kFeaturePaperSource);
    const WORD type = ReadBlock<WORD>(working, kFeaturePaperType);
    m_duplexMode = ReadBlock<DuplexData>(working, kFeatureDuplex).Mode;
    // The braces follow the fields of the records, with the type before the source, while
    // ShowPaper takes the source first. Both are WORDs, so a swap would compile unnoticed.
    ShowInsert({type, source, 0});
    ShowException({type, source, 0, 0, static_cast<BYTE>(m_duplexMode)});
    ShowCover(ReadBlock<SpecialPagesData>(GetPage()->GetDefaultDevMode(), GetFeatureId()).Cover);
    return true;
}

// --- The list in its window ---

std::u16string CFeatureSpecialPages::DescribePaper(const Row& row) const {
    ChangeText text;
    const auto add = [&](LPCWSTR label, CapabilityType feature, WORD value) {
        const std::u16string name =
            GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(feature), value);
        // A value without a name is left out together with its label, so that no label stands
        // alone.
        if (!name.empty()) text.Add(GetControlText(label), name);
    };
    const auto addPaper = [&](WORD source, WORD type) {
        add(u"PaperSourceStatic", kFeaturePaperSource, source);
        add(u"PaperTypeStatic", kFeaturePaperType, type);
    };
    if (row.kind == PageKind::Insert) {
        const InsertRecord& insert = m_pages.GetInsert(row);
        addPaper(insert.Source, insert.Type);
    } else if (row.kind == PageKind::Exception) {
        const ExceptionRecord& exception = m_pages.GetException(row);
        addPaper(exception.Source, exception.Type);
        add(u"DoubleSidedGroup", kFeatureDuplex, exception.Duplex);
    } else {
        const CoverPageData& cover = m_pages.GetCover();
        addPaper(cover.Source, cover.Type);
        add(u"CoverOptGroup", kFeatureCoverOption, cover.Option);
    }
    return text.Text();
}

std::u16string CFeatureSpecialPages::DescribePages(const Row& row) const {
    // For a cover, the index of the row is itself the value of the cover page feature. The other
    // kinds use the row to look up their record.
    if (row.kind == PageKind::Cover)
        return GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeatureCoverPage),
                            row.index);
    if (row.kind == PageKind::Exception) return DescribeRange(m_pages.GetException(row));
    const WORD page = m_pages.GetInsert(row).Page;
    // Page 0 means before the first page, so the row borrows the text of that radio button instead
    // of showing a 0.
    return page == 0 ? GetControlText(u"InsertBeforeRadio") : Format(u"%d", page);
}

std::array<std::u16string, 3> CFeatureSpecialPages::DescribeRow(const Row& row) const {
    return {DescribePages(row), GetItemText(u"PageOptionsCombo", FindKind(row.kind).name),
            DescribePaper(row)};
}

void CFeatureSpecialPages::FillList() {
    // Deleting and inserting items makes the window send notifications just as the user's clicks
    // do; the flag tells the two apart.
    m_isFilling = true;
    m_rows = m_pages.GetRows();
    CListViewCtrl list(GetControl(kList));
    SendMessageW(list, WM_SETREDRAW, FALSE, 0);
    // The selection goes with the items, so a caller that wants one has to set it again, as
    // LoadFromSettings does with SelectRow.
    list.DeleteAllItems();
    std::array<int, 3> textWidths{};
    for (int i = 0; i < static_cast<int>(m_rows.size()); ++i) {
        // Not const, because LVITEMW takes a pointer to writable text.
        auto cells = DescribeRow(m_rows[i]);
        LVITEMW item{};
        item.mask = LVIF_TEXT;
        item.iItem = i;
        item.pszText = cells[0].data();
        list.InsertItem(item);
        for (int column = 0; column <= kSetupColumn; ++column) {
            // The first cell came with InsertItem; the others can be set only once the item
            // exists.
            if (column > 0) list.SetItemText(i, column, cells[column].c_str());
            textWidths[column] =
                std::max(textWidths[column], TextWidth(GetControlParent().font, cells[column]));
        }
    }
    // Done while redrawing is still off, so that the new widths and texts appear at once.
    FitColumns(textWidths);
    SendMessageW(list, WM_SETREDRAW, TRUE, 0);
    m_isFilling = false;
}

// No text is cut, and the last column has the rest at least: the list may then scroll.
void CFeatureSpecialPages::FitColumns(const std::array<int, 3>& textWidths) {
    CListViewCtrl list(GetControl(kList));
    RECT client{};
    GetClientRect(list, &client);
    int rest = Width(client);
    for (int column = 0; column <= kSetupColumn; ++column) {
        // In a list 200 pixels wide the first two columns get at least 52 each, which leaves 96
        // for the last. If the first needs 80 for its text, the last gets 68, or more if its own
        // text is longer.
        const int least = column == kSetupColumn ? rest : Width(client) * kShortColumnShare / 100;
        const int width = std::max(least, textWidths[column] + DLUToPixelsX(kCellMargin));
        list.SetColumnWidth(column, width);
        rest -= width;
    }
}

int CFeatureSpecialPages::GetSelectedIndex() const {
    const int index = CListViewCtrl(GetControl(kList)).GetSelectedIndex();
    // While FillList replaces the rows, the window can briefly hold more items than m_rows. Such
    // an index counts as no selection, so that GetSelectedRow never reads past the end.
    return index < static_cast<int>(m_rows.size()) ? index : -1;
}

std::optional<SpecialPagesList::Row> CFeatureSpecialPages::GetSelectedRow() const {
    const int index = GetSelectedIndex();
    if (index < 0) return {};
    return m_rows[index];
}

void CFeatureSpecialPages::SelectRow(const std::optional<Row>& row) {
    // With no row given, or one that the list doesn't hold, the selection stays as it is.
    const auto found = row ? std::ranges::find(m_rows, *row) : m_rows.end();
    if (found != m_rows.end())
        CListViewCtrl(GetControl(kList)).SelectItem(static_cast<int>(found - m_rows.begin()));
}

// --- Settings ---

// What stands in the editor stays when the list does.
bool CFeatureSpecialPages::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    const auto block = ReadBlock<SpecialPagesData>(settings, GetFeatureId());
    const SpecialPagesList pages(block);
    // Both sides of the comparison come from ToBlock, so the block as stored is never compared
    // directly with one that the list wrote.
    const SpecialPagesData now = pages.ToBlock();
    const SpecialPagesData before = m_pages.ToBlock();
    // Equal records end the work here, which spares the user's selection, since filling the list
    // again would clear it.
    if (std::memcmp(&now, &before, sizeof(now)) == 0) return true;
    // Read before FillList clears the selection. If index 4 was selected and three rows are left,
    // index 2 is selected below; without a selection it is the first row.
    const int selected = std::max(GetSelectedIndex(), 0);
    const bool hadRows = !m_rows.empty();
    m_pages = pages;
    // Settings without a cover leave the editor's last cover alone, so its mode never becomes "no
    // cover" from here.
    if (block.Cover.Mode != kCoverNone) m_cover = block.Cover;
    FillList();
    if (!m_rows.empty())
        SelectRow(m_rows[std::min<std::size_t>(selected, m_rows.size() - 1)]);
    else if (hadRows)
        ShowCover(GetUnusedCover());
    return true;
}

bool CFeatureSpecialPages::SaveToSettings(IDevMode* settings) {
    return WriteBlock(settings, GetFeatureId(), m_pages.ToBlock());
}
