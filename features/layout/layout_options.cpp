// The controls of the page layout.
#include "features/layout/layout_options.h"

#include "features/layout/layout_choices.h"
#include "framework/feature_core.h"
#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "printer/model_records.h"

namespace {

// Dialog units.
constexpr int kRowStep = 17;
constexpr int kIndent = 12;  // of what belongs to a type
// Both are measured from the top of the feature's area. Their difference of 14 units goes to the
// finishing column as the drop of its pictures.
constexpr int kRadioTop = 33;
constexpr int kPictureTop = 47;

}  // namespace

// m_border is built from m_flags. Members are initialised in the order the class declares them, so
// m_flags has to stay declared above m_border.
CFeatureLayoutOptions::CFeatureLayoutOptions(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId),
      m_flags(ReadLayoutFlags(configurator)),
      m_border(configurator, m_flags) {}

// Buttons, or the lists that a list of borders moves down, reach lower than a check box.
int CFeatureLayoutOptions::GetHeight(IDevMode*) {
    const bool isHigh = m_flags.hasBookletFinishing || m_flags.borderCount > 2 ||
                        GetModelElement(GetConfigurator(), kFeatureBookletOptions);
    return isHigh ? 86 : 82;
}

// The table is static and binds members by pointer, so all instances share it and nothing in it
// can depend on the model. HasRow sorts out what a model lacks. Rows of different types use the
// same rectangles: the page count, the poster and the fold method all stand at 30 to 44.
std::span<const SettingRow> CFeatureLayoutOptions::GetRows() const {
    using Self = CFeatureLayoutOptions;
    constexpr Edge kInner = kColumn + 12;
    constexpr Edge kInnerEnd = kColumn + 56;  // of short fields
    constexpr Edge kEnd = kRight - 6;
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kType,
         u"TypeCombo",
         kInto<&Self::m_type>,
         {kColumn, 13, kEnd, 27},
         {kTypeCaption, u"TypeStatic", 12}},
        {kBorderList,
         u"PrintPageBorderCombo",
         kInto<&Self::m_border>,
         {kInner, 30, kEnd, 44},
         {kBorderCaption, u"PrintPageBorderStatic", 24}},
        {kPageCount,
         u"PagesPSideCombo",
         kInto<&Self::m_pagesPerSide>,
         {kInner, 30, kInnerEnd, 44},
         {kPageCountCaption, u"PagesPSideStatic", 24}},
        {kOrder,
         u"PageOrderCombo",
         kInto<&Self::m_pageOrder>,
         {kInner, 47, kEnd, 61},
         {kOrderCaption, u"PageOrderStatic", 24}},
        {kBorderCheck, u"PrintPageBorderCheck", kInto<&Self::m_border>, {kInner, 64, kEnd, 78}},
        {kPoster,
         u"PagesLayoutCombo",
         kInto<&Self::m_poster>,
         {kInner, 30, kEnd, 44},
         {kPosterCaption, u"PagesLayoutStatic", 24}},
        {kOverlap,
         u"PosterOverlapEdit",
         kInto<&Self::m_overlap, kOverlapArrows>,
         {kInner, 47, kInnerEnd, 61},
         {kOverlapCaption, u"PosterOverlapStatic", 24}},
        {kOverlapRange, u"PosterOverlapLimitMmStatic", kText, {kColumn + 62, 50, kEnd, 58}},
        {kFold,
         u"FoldMethodCombo",
         kInto<&Self::m_fold>,
         {kInner, 30, kEnd, 44},
         {kFoldCaption, u"FoldMethodStatic", 24}},
        {kSheets,
         u"FoldMethodSpinEdit",
         kInto<&Self::m_sheets, kSheetsArrows>,
         {kInner, 47, kInnerEnd, 61}},
        {kSheetsRange, u"FoldMethodSpinEditStatic", kText, {kColumn + 62, 50, kEnd, 58}},
        {kUndo, u"Reset", kButton, {kRight - 151, 66, kRight - 101, 80}},
        {kOptions, u"Advanced", kButton, {kRight - 98, 66, kEnd, 80}},
        {kFinishingCaption, u"SaddleStitchStatic", kText, {24, 33, kColumn, 41}},
    };
    return kRows;
}

// The border list and the border check box both bind m_border, and exactly one of them exists.
// Code that touches an optional row has to ask here first, as FillLists and CreatePictures do for
// kFold.
bool CFeatureLayoutOptions::HasRow(BYTE id) const {
    switch (id) {
        case kBorderList:
            return !m_flags.borderAsCheckBox;
        case kBorderCheck:
            return m_flags.borderAsCheckBox;
        case kFold:
        case kSheets:
        case kSheetsRange:
            return m_flags.foldMethodAvailable;
        case kUndo:
        case kOptions:
            return m_flags.HasBookletOptions();
        default:
            return true;
    }
}

// The finishing column creates its controls outside the table of rows, so it is asked first. An
// empty answer means that the id isn't one of its own.
std::u16string CFeatureLayoutOptions::GetControlName(UINT id) const {
    const std::u16string choice = m_finishingColumn.GetControlName(id);
    return choice.empty() ? CFeatureOf::GetControlName(id) : choice;
}

// A list of borders comes first and moves the rows of several pages down.
void CFeatureLayoutOptions::CreateRows(const RECT& area) {
    for (const SettingRow& row : GetRows()) {
        // The border list takes 30 to 44, so the page count moves from 30 to 47 and the order from
        // 47 to 64. That is the place of the border check box, which doesn't exist in this case.
        const bool isMoved =
            !m_flags.borderAsCheckBox && (row.id == kPageCount || row.id == kOrder);
        if (HasRow(row.id)) CreateRow(row, isMoved ? Moved(area, 0, DLUToPixelsY(kRowStep)) : area);
    }
}

// The order matters: the lists are filled before CreatePictures, which goes by the number of types
// in m_type, and the range of m_sheets is set before its text is made from it.
bool CFeatureLayoutOptions::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    FillLists();
    m_overlap.SetRange(0, kMaxPosterOverlap);
    m_overlap.SetBalloonTip(LoadMessageText(u"OverlapBaloonTitle"),
                            LoadMessageText(u"OverlapBaloonMessage"));
    m_sheets.SetRange(1, kMaxSheetsPerSet);
    // The static's own text serves as the pattern, and the limits come from the field's rule, so
    // the text shown can't drift from the range that the field has.
    const std::u16string range = GetControlText(u"FoldMethodSpinEditStatic");
    SetWindowTextW(GetControl(kSheetsRange), m_sheets.GetRule().DescribeRange(range).c_str());
    CreatePictures(working);
    return true;
}

// The types that the printer knows: booklets need both sides of the paper.
LayoutItems CFeatureLayoutOptions::GetTypes() const {
    // Types are numbered as kLayoutTypeItems lists them, so the number of a type is also the count
    // of those before it. Taking the first kLayoutBooklet items leaves single page, several pages
    // and poster. A new type in the middle would break this.
    const ConfigElement* duplex = GetModelElement(GetConfigurator(), kFeatureDuplex);
    const LayoutItems all = kLayoutTypeItems;
    if (!duplex || !duplex->IsOn()) return all.first(kLayoutBooklet);
    // A preformatted booklet is offered only if the printer can also finish it, as finishing is
    // the choice that belongs to this type.
    return m_flags.preformattedBooklet && m_flags.hasBookletFinishing
               ? all
               : all.first(kLayoutPreformattedBooklet);
}

void CFeatureLayoutOptions::FillLists() {
    FillLayoutCombo(m_type, *this, u"TypeCombo", GetTypes());
    FillPagesPerSideCombo(m_pagesPerSide, *this, false);
    FillLayoutCombo(m_poster, *this, u"PagesLayoutCombo", kPosterItems, 1);
    m_border.Fill();
    // The fold list exists only where CreateRows made its row, so the same test guards filling it.
    if (HasRow(kFold)) FillLayoutCombo(m_fold, *this, u"FoldMethodCombo", kFoldMethodItems);
}

// Pictures stand below the first caption, in line with those of the other features.
void CFeatureLayoutOptions::CreatePictures(IDevMode* working) {
    const RECT& area = GetArea();
    const int column = DLUToPixelsX(GetColumn());
    const int indent = DLUToPixelsX(kIndent);
    const std::u16string tip = GetFirstControlDesc().tooltip;
    if (HasRow(kFold)) {
        // Centres the icon between the left edge of the area and the column of the controls. With
        // edges at 20 and 180 and an icon of 32, it starts at 84 and ends at 116, around the
        // middle at 100.
        const int left = (area.left + column - CBlinkIcon::kSize) / 2;
        const int top = area.top + DLUToPixelsY(kPictureTop);
        m_foldPicture.Create(GetControlParent(), {.tooltip = tip},
                             {left, top, left + CBlinkIcon::kSize, top + CBlinkIcon::kSize},
                             GetFirstId() | kFoldPicture);
    }
    // The preformatted booklet is the last type, so it is in the list only if the count exceeds
    // its number: five items against 4. Without it the finishing column is never created.
    if (m_type.GetCount() <= kLayoutPreformattedBooklet) return;
    // The drop brings the pictures from 33 down to 47, the height of the fold picture, so that the
    // picture stays in place when the type changes.
    m_finishingColumn.Create({.parent = GetControlParent(),
                              .tip = tip,
                              .area = {area.left - indent, area.top + DLUToPixelsY(kRadioTop),
                                       area.right - DLUToPixelsX(kFrameMargin), area.bottom},
                              .column = column + indent,
                              .firstId = GetFirstId() | kFinishingPicture,
                              .hoverHandler = this,
                              .pictureDrop = DLUToPixelsY(kPictureTop - kRadioTop)},
                             *this, working);
}
